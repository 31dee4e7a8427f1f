/*
 * Carries a strike from launch to landed hit on behalf of the strike classes. InitSpecialStrike
 * stores the fighter and the values that the other methods read. PreHitSetup then fills
 * InstanceAttackMod, PerformHit passes those modifiers into the attack, and OnHitSuccess books the
 * damage and queues its effects. A strike has to call PreHitSetup before its first hit, or the hit
 * runs with the modifiers of the launch before. Apart from this, a check of the strike table logs
 * bad ids.
 */
#include "battle/strikes/SpecialStrikeRuntime.h"

#include <algorithm>

#include "battle/AttackLooks.h"
#include "battle/BattleModule.h"
#include "battle/BattlePresentation.h"
#include "battle/Battlef.h"
#include "battle/effects/StatusEffectHub.h"

namespace sorvane {

void SpecialStrikeRuntime::InitSpecialStrike(CombatantRuntime& attacker, const sorvane::SStrikeValues& values) {
    // Held but not owned. Battle() goes through this pointer, so nothing can be launched before it
    // is set.
    Attacker = &attacker;
    SStrikeValues = values;
    SStrikeName = values.SStrikeName;
    SpecialStrikeID = values.SStrikeID;
    // The modifier is a share of the table's cost: 50 with -0.2 gives 40. It is read once, so a
    // later change to it does not reach ManaCost.
    ManaCost = values.ManaCost + values.ManaCost * Battlef::SStrikeManaCostMod(attacker, values.Style);
    attacker.Note(LogLevel::Info, "[", attacker.DisplayName, "] [", SStrikeName, " ID:", SpecialStrikeID, "] ManaCost", ManaCost);
}

void SpecialStrikeRuntime::PreHitSetup(CombatantRuntime& currentOpponent, bool isHelperStrike,
                                       const std::function<void()>& preManaExpendAction) {
    const CombatStyle style = SStrikeValues.Style;
    BattleFxEntries fx = Battle().NewFxEntries();
    Attacker->Note(LogLevel::Info, Attacker->DisplayName, "向", currentOpponent.DisplayName, "施展", SStrikeName, "]!");
    // Techniques add to these fields, so without the reset a bonus of 0.1 would stand at 0.2 on
    // the second launch.
    InstanceAttackMod = {};
    Battle().OnSStrikeBGEffect(style, InstanceAttackMod);
    Battlef::ProcessSStrikeFTMod(*Attacker, style, InstanceAttackMod, fx);
    Attacker->OnAttackPreHit(InstanceAttackMod, fx);
    // Has to stay ahead of the payment. A strike worth 50 percent of one's mana, launched with 100
    // mana and paying 30, takes 50 as its base here; one line later it would take 35.
    if (preManaExpendAction) preManaExpendAction();
    if (!isHelperStrike) Battlef::ApplyManaExpenditure(*Attacker, ManaCost, InstanceAttackMod, fx);
    Attacker->Note(LogLevel::Info, "Instand Mod [UDM: ", InstanceAttackMod.UniversalDamageMod, "][FTM <", style, "> ",
                   InstanceAttackMod.FTDamageMod, "][Pene ", InstanceAttackMod.Penetration, "]");
    Battle().QueueFx(fx);
    Battle().Presentation().AddSStrikeDimScreenFadeIn();
    Battle().Presentation().AddSStrikeAnim(Attacker->IsPlayerFaction, SStrikeValues.SStrikeID, Attacker->CharacterSpriteID);
}

std::optional<DamageData> SpecialStrikeRuntime::PerformHit(CombatantRuntime& target, float damageBase, float startDelay) {
    return Battlef::PerformAttack(*Attacker, target,
                                  {.DamageBase = damageBase,
                                   .Style = SStrikeValues.Style,
                                   .Type = SStrikeValues.DMG,
                                   .Fx = GetHitFx(SStrikeValues.AnimID, Battle().Unseeded),
                                   .Animation = SStrikeValues.AnimID,
                                   .StartDelay = startDelay,
                                   .Source = SStrikeName},
                                  InstanceAttackMod);
}

// Changes are signed, so damage of 30 goes in as -30. The damage entry is added before the events
// that answer the hit, which keeps it ahead of theirs in the list.
void SpecialStrikeRuntime::OnHitSuccess(DamageData& damage, CombatantRuntime& currentOpponent) {
    BattleFxEntries fx = Battle().NewFxEntries();
    BattleFxEntry entry =
        Battlef::ApplyHealthManaChange(Attacker, currentOpponent, -damage.HealthDamage, -damage.ManaDamage, damage.TextType());
    entry.StartDelay = 0.4f;
    entry.BattleSFX = GetOnHitSFX(SStrikeValues.Style, damage.IsCritHit);
    fx.Add(std::move(entry));
    Battlef::PostHitEvents(SStrikeValues.Style, *Attacker, currentOpponent, damage, fx);
    Battle().QueueFx(fx);
}

CombatantRuntime& SpecialStrikeRuntime::GetTarget(int t) const {
    // An enemy attacker with t 2 asks for false, its own side; with t 1 or 0 it asks for true, the
    // player's.
    return Battle().CurrentCombatant(t == 2 ? Attacker->IsPlayerFaction : !Attacker->IsPlayerFaction);
}

void SpecialStrikeRuntime::ApplyStatusEffect(int targetType, int battleStatusID, const BattleParamOverride& bpOverride,
                                             BattleFxEntries& fx) {
    StatusEffectHub::AddBattleStatus(*Attacker, GetTarget(targetType), battleStatusID, &bpOverride, fx);
}

void SStrikeEffect::Apply(int, const BattleParam&, DamageData&, BattleFxEntries&) { LogInfo("Undefined OnHitEffectID"); }

void SpecialStrikeDB::CheckInvalidEntries(const std::vector<SpecialStrikeData>& specialStrikeDatas) {
    for (size_t i = 0; i < specialStrikeDatas.size(); ++i) {
        const int id = specialStrikeDatas[i].SpecialStrikeID;
        if (id < 1) LogInfo(LogText("Entry #", static_cast<int>(i), ": Invalid ID ", id));
        int count = 0;
        std::string entries;
        // The scan meets the row itself too, so a count of 1 means a unique id. Ids 5, 7, 5 are
        // reported twice, from entry 0 and from entry 2, both times listing the two.
        for (size_t other = 0; other < specialStrikeDatas.size(); ++other) {
            const SpecialStrikeData& row = specialStrikeDatas[other];
            if (row.SpecialStrikeID != id) continue;
            ++count;
            entries +=
                LogText("[", static_cast<int>(other), "]", row.SpecialStrikeName.empty() ? "null name" : row.SpecialStrikeName, ", ");
        }
        if (count > 1) LogInfo(LogText(count, " duplicate ID (", id, ") Entries: ", entries));
    }
}

}  // namespace sorvane
