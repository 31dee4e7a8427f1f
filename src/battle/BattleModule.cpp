#include "battle/BattleModule.h"

#include "battle/AttackLooks.h"
#include "battle/BattleHost.h"
#include "battle/BattlePresentation.h"
#include "battle/Battlef.h"
#include "battle/EffectWalk.h"
#include "battle/effects/StatusEffectRuntime.h"

namespace sorvane {

BattleModule::BattleModule(std::shared_ptr<const GameData> data, UnseededRandom& unseeded, BattlePresentation* presentation,
                           BattleHost* host)
    : Unseeded(unseeded), Data(std::move(data)), presentation_(presentation), host_(host) {}

BattleModule::~BattleModule() = default;

BattlePresentation& BattleModule::Presentation() const {
    static BattlePresentation nobody;
    return IsWatched() ? *presentation_ : nobody;
}

void BattleModule::QueueFx(BattleFxEntries& fx) {
    if (!fx.IsEmpty()) Presentation().AddBattleFxEvent(fx.Take());
}

CombatantRuntime& BattleModule::CurrentCombatant(bool isPlayer) const {
    CombatantRuntime* combatant = GetCombatant(isPlayer ? CurrentPlayerCombatantID : CurrentOpponentCombatantID);
    if (!combatant) throw RuleError("No fighter on stage");
    return *combatant;
}

CombatantRuntime* BattleModule::GetCombatant(int ID) const {
    return ID >= 0 && ID < static_cast<int>(CombatantDict.size()) ? CombatantDict[ID].get() : nullptr;
}

std::vector<CombatantRuntime*> BattleModule::GetCombatantRuntime(bool isPlayer, TargetType targetType, bool IncludeDeadPeople) const {
    auto group = [&](bool ofPlayer) {
        std::vector<CombatantRuntime*> members;
        for (const auto& combatant : CombatantDict)
            if (combatant->IsPlayerFaction == ofPlayer && (IncludeDeadPeople || combatant->HealthCurrent > 0))
                members.push_back(combatant.get());
        return members;
    };
    switch (targetType) {
        case TargetType::OpponentSingle: return {&CurrentCombatant(!isPlayer)};
        case TargetType::Self: return {&CurrentCombatant(isPlayer)};
        case TargetType::OpponentGroup: return group(!isPlayer);
        case TargetType::Allies: return group(isPlayer);
        default: return {};
    }
}

bool BattleModule::IsOnStage(const CombatantRuntime& combatant) const {
    return combatant.CombatantID == (combatant.IsPlayerFaction ? CurrentPlayerCombatantID : CurrentOpponentCombatantID);
}

void BattleModule::OnHPMPChangeStatusEvent() {
    BattleFxEntries fx = NewFxEntries();
    for (int ID : {CurrentPlayerCombatantID, CurrentOpponentCombatantID})
        if (CombatantRuntime* combatant = GetCombatant(ID))
            TellOldestFirst(combatant->BattleStatus, [&](auto& effect) { effect.OnHealthManaChange(fx); });
    QueueFx(fx);
}

}  // namespace sorvane
