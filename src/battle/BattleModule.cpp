#include "battle/BattleModule.h"

#include <algorithm>

#include "battle/BattleHost.h"
#include "battle/BattlePresentation.h"
#include "battle/effects/StatusEffectRuntime.h"

namespace sorvane {

namespace {

// Stand-ins for a battle without anybody around.
BattlePresentation nobodyWatches;
BattleHost nobodyAround;

}  // namespace

BattleModule::BattleModule(std::shared_ptr<const GameData> data, UnseededRandom& unseeded, BattlePresentation* presentation,
                           BattleHost* host)
    : Unseeded(unseeded), Data(std::move(data)), presentation_(presentation), host_(host ? *host : nobodyAround) {}

BattleModule::~BattleModule() {
    // A battle that never turned its log on leaves the channel's action alone.
    if (isBattleLogOn_) DebugHub::ClearLogAction(kLogChannel);
}

BattlePresentation& BattleModule::Display() const { return presentation_ ? *presentation_ : nobodyWatches; }
BattlePresentation& BattleModule::Presentation() const { return IsWatched() ? *presentation_ : nobodyWatches; }

void BattleModule::QueueFx(BattleFxEntries& fx) {
    if (!fx.IsEmpty()) Presentation().AddBattleFxEvent(fx.Take());
}

std::function<void()> BattleModule::WhileAlive(std::function<void()> action) const {
    // The action holds only a weak reference to alive_, so the token dies with this object and a
    // late call does nothing.
    return [alive = std::weak_ptr(alive_), action = std::move(action)] {
        if (!alive.expired()) action();
    };
}

int BattleModule::RemainingSlot() const {
    return static_cast<int>(std::count(MatrixStateDict.begin(), MatrixStateDict.end(), MatrixState::Neutral));
}

// An ID outside the list, such as the initial -1, gives null; CurrentCombatant turns that into a
// RuleError.
CombatantRuntime* BattleModule::GetCombatant(int id) const {
    return id >= 0 && id < static_cast<int>(CombatantDict.size()) ? CombatantDict[id].get() : nullptr;
}

const CombatCharData* BattleModule::GetCombatCharData(int id) const {
    return id >= 0 && id < static_cast<int>(CombatCharDict.size()) ? &CombatCharDict[id] : nullptr;
}

CombatantRuntime& BattleModule::CurrentCombatant(bool isPlayer) const {
    CombatantRuntime* combatant = GetCombatant(isPlayer ? CurrentPlayerCombatantID : CurrentOpponentCombatantID);
    if (!combatant) throw RuleError("No fighter on stage");
    return *combatant;
}

bool BattleModule::IsOnStage(const CombatantRuntime& combatant) const {
    return combatant.CombatantID == (combatant.IsPlayerFaction ? CurrentPlayerCombatantID : CurrentOpponentCombatantID);
}

// Sides are seen from isPlayer: with false, OpponentGroup gives the player's fighters. Groups keep
// the order of CombatantDict and may be empty, while the single targets throw when nobody is on
// stage.
std::vector<CombatantRuntime*> BattleModule::GetCombatantRuntime(bool isPlayer, TargetType targetType, bool includeDeadPeople) const {
    auto group = [&](bool ofPlayer) {
        std::vector<CombatantRuntime*> members;
        for (const auto& combatant : CombatantDict)
            if (combatant->IsPlayerFaction == ofPlayer && (includeDeadPeople || combatant->HealthCurrent > 0))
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

}  // namespace sorvane
