/*
 * Supplies what the effects have in common: switching on and off with their host, texts, targets,
 * stat changes, icons and the round count. Lasting changes split in PermaStatChange, where health
 * and mana go through Battlef into fx and other stats go straight to StatDelta. Toggles keep their
 * amounts in toggleChanges_, apply ordinary stats at once, and leave health and mana to
 * ToggleStatRoundEndUpdate until ToggleStatOff drops them. InitStatusEffect has to come first, as
 * the rest relies on the host and values it stores.
 */
#include "battle/effects/StatusEffectRuntime.h"

#include <algorithm>
#include <cmath>

#include "battle/BattleModule.h"
#include "battle/BattlePresentation.h"
#include "battle/Battlef.h"
#include "battle/effects/StatusEffectHub.h"
#include "foundation/Rounding.h"
#include "model/BattleStatusData.h"
#include "model/GameData.h"
#include "tables/GameText.h"

namespace sorvane {

namespace {

// Health and mana, and the two names of damage reduction, share one record of what was changed.
CombatStat ToggleKey(CombatStat stat) {
    // Naming both Health and HealthCurrent therefore leads to one record under HealthCurrent, and
    // the second name is refused as a duplicate.
    switch (stat) {
        case CombatStat::Health: return CombatStat::HealthCurrent;
        case CombatStat::Mana: return CombatStat::ManaCurrent;
        case CombatStat::DamageReductionBase: return CombatStat::DamageReductionCurrent;
        default: return stat;
    }
}

}  // namespace

// The maximum never falls: after counts of 3, 2 and 5 it is 5, while the remaining count follows
// each call.
void StatusEffectRuntime::SetRoundRemaining(int rounds) {
    roundMax_ = std::max(roundMax_, rounds);
    roundRemaining_ = rounds;
}

// Does not put the effect on the host's BattleStatus; derived classes call JoinHost for that.
// AutoID tells apart two effects that share a BattleStatusID.
void StatusEffectRuntime::InitStatusEffect(CombatantRuntime& effectHost, const BattleParam& values, BattleFxEntries&) {
    EffectHost = &effectHost;
    AutoID = Battle().NextEffectID();
    SEValues = values;
    StatusEffectName = values.StatusEffectName;
    BattleStatusID = values.BattleStatusID;
    StatusEffectNature = values.SENature;
}

// ---- The host's way through the battle

void StatusEffectRuntime::OnEffectHostStageReentry(BattleFxEntries&) { IsActive = !IsInnerStrength || !EffectHost->HasInnerStrengthBan(); }

// Inner strengths stay off if a ban still holds; other effects become active again. The log line
// is built just when the battle is noted, which spares the work otherwise.
void StatusEffectRuntime::OnEffectHostRevived(BattleFxEntries&) {
    IsActive = !IsInnerStrength || !EffectHost->HasInnerStrengthBan();
    if (Battle().IsNoted()) LogInfo("[OnRevive " + EffectHost->DisplayName + "] " + LogStatus());
}

// The effect stays on its host, merely inactive, so that a revival can switch it on again. Stat
// changes are not given back here.
void StatusEffectRuntime::OnEffectHostDeath(BattleFxEntries&) {
    IsActive = false;
    RemoveStatusIcon();
}

// A ban and its end concern inner strengths alone; other effects pass through both hooks
// unchanged.
void StatusEffectRuntime::OnInnerStrengthNullified(BattleFxEntries&) {
    if (IsInnerStrength) IsActive = false;
}

void StatusEffectRuntime::OnInnerStrengthResume(BattleFxEntries&) {
    if (IsInnerStrength) IsActive = true;
}

bool StatusEffectRuntime::LeaveHost() { return std::erase(EffectHost->BattleStatus, this) > 0; }

// ---- Texts

std::string StatusEffectRuntime::LogStatus() const {
    const BattleParam& v = SEValues;
    std::string line = LogText("<", StatusEffectName, " (", AutoID, ")>[Arch ", v.ArchTypeID, "][ID ", BattleStatusID,
                               "][R:", LastUpdateRound ? ToText(*LastUpdateRound) : "", "][X ", v.X, "][Y ", v.Y, "][Z ", v.Z, "][W ", v.W,
                               "][S1 ", v.S1, "][S2 ", v.S2, "][S3 ", v.S3, "][S4 ", v.S4, "]");
    if (IsInnerStrength) line += LogText("[Active ", IsActive, "]");
    return line;
}

// The wording comes from the table by id, but the numbers come from SEValues, so the text shows
// overridden values.
std::string StatusEffectRuntime::SEDescription() const {
    const BattleStatusData* row = Battle().Data->GetBattleStatus(BattleStatusID);
    return row ? GameText::InsertBattleSkillValues(row->Description, SEValues) : "Invalid ID:" + ToText(BattleStatusID);
}

std::string StatusEffectRuntime::SEValuesLog() const {
    const BattleParam& v = SEValues;
    return LogText("X:", v.X, "\nY: ", v.Y, "\nZ: ", v.Z, "\nW: ", v.W, "\nS1: ", v.S1, "\nS2: ", v.S2, "\n");
}

// Rounds half to even, so 2.5 is shown as 2.
std::string StatusEffectRuntime::_int(float value) { return ToText(RoundHalfToEven(value)); }
// Expects a share: 0.125 becomes 12.5%.
std::string StatusEffectRuntime::_percent(float value) { return ToFixedText(value * 100, 1) + "%"; }
std::string StatusEffectRuntime::_stat(CombatStat value) { return "[" + Name(value) + "]"; }

// ---- Targets and single changes

TargetType StatusEffectRuntime::GetTargetType(int targetValue) { return targetValue == 1 ? TargetType::OpponentSingle : TargetType::Self; }

// Sides are counted from the host: 1 is the opposing side, and other values are its own. Self
// gives the current fighter of that side, looked up through the battle, and not EffectHost
// directly.
CombatantRuntime& StatusEffectRuntime::GetCombatantTarget(int targetValue) const {
    return Battle().CurrentCombatant(GetTargetType(targetValue) == TargetType::Self ? IsHostPlayer() : !IsHostPlayer());
}

// The two factors are multiplied, so percent comes in as a value with 0.01: a base of 200, 15 and
// 0.01 give 30. Nothing is recorded; a caller that wants to undo it must keep the result.
float StatusEffectRuntime::EffectHostStatDelta(CombatStat statType, float value, float percentage) {
    const float amount = EffectHost->GetStatBase(statType) * value * percentage;
    EffectHost->StatDelta(statType, amount);
    return amount;
}

// All three numbers are percentages, and the cap takes the sign of the increment. With 18 reached,
// an increment of 5 and a cap of 20, the step is 2: a base of 300 gains 6, and 20 is returned.
// From -18 with -5 it goes to -20 in the same way. The caller must store the result and pass it in
// next time, or the cap has no hold.
float StatusEffectRuntime::IncrementToCap(CombatantRuntime& target, float currentValue, float increment, float incrementCap,
                                          const CombatStats& combatStats) {
    const float cap = std::copysign(incrementCap, increment);
    if (std::abs(currentValue) >= std::abs(cap)) return currentValue;
    const float step = std::abs(currentValue + increment) > std::abs(cap) ? cap - currentValue : increment;
    for (CombatStat stat : combatStats)
        if (stat != CombatStat::None) target.StatDelta(stat, step * target.GetStatBase(stat) * 0.01f);
    return currentValue + step;
}

// The sign of the requirement picks the direction: 30 asks for at least 30, -30 for at most 30,
// and 0 for at most 0.
bool StatusEffectRuntime::ComparisonCheck(float currentValue, float requiredValue) {
    return requiredValue > 0 ? currentValue >= requiredValue : currentValue <= std::abs(requiredValue);
}

// Returns how many whole counts the sum has gained, so that fractions add up over several stacks:
// 1.0 plus 0.4 gives 0, and the next 0.4 makes 1.8 and gives 1.
int StatusEffectRuntime::AddStackLevelCount(float& originSEValue, float stackSEValue) {
    const int before = RoundHalfToEven(originSEValue);
    originSEValue += stackSEValue;
    return RoundHalfToEven(originSEValue) - before;
}

// The giver of the status is passed as the source of the change, not its host. The deltas are
// signed.
void StatusEffectRuntime::ChangeHealthMana(CombatantRuntime& target, float healthDelta, float manaDelta, BattleFxEntries& fx, float delay) {
    fx.Add(Battlef::ApplyHealthManaChange(SEValues.Giver, target, healthDelta, manaDelta, DamageType::StatusEffect, {}, delay));
}

// For good: no record is kept, so ToggleStatOff does not bring it back. Zero makes no entry in fx.
void StatusEffectRuntime::PermaStatChange(CombatantRuntime& target, CombatStat stat, float changeValue, BattleFxEntries& fx, float delay) {
    if (changeValue == 0) return;
    if (IsHPMPStat(stat))
        Update_HPMPChange(target, stat, changeValue, fx, delay);
    else
        target.StatDelta(stat, changeValue);
}

// With a base of 400, 5 gives 20. The amount is returned so that the caller can use or keep it.
float StatusEffectRuntime::PermaStatChangePercentage(CombatantRuntime& target, CombatStat stat, float percentageValue, BattleFxEntries& fx,
                                                     float delay) {
    const float amount = target.GetStatBase(stat) * percentageValue * 0.01f;
    PermaStatChange(target, stat, amount, fx, delay);
    return amount;
}

// Whatever is not health is taken as mana, so callers pass ordinary stats elsewhere first. The
// delay is handed on for mana but not for health.
void StatusEffectRuntime::Update_HPMPChange(CombatantRuntime& target, CombatStat stat, float valueChange, BattleFxEntries& fx,
                                            float delay) {
    if (valueChange == 0) return;
    if (stat == CombatStat::Health || stat == CombatStat::HealthCurrent)
        ChangeHealthMana(target, valueChange, 0, fx);
    else
        ChangeHealthMana(target, 0, valueChange, fx, delay);
}

// ---- Toggles

bool StatusEffectRuntime::HasToggleChange(CombatStat stat, LogLevel level) {
    // Compares with the recorded keys as they are, so a caller that uses ToggleKey must convert
    // the stat before asking.
    for (const auto& [changed, amount] : toggleChanges_) {
        if (changed != stat) continue;
        EffectHost->Note(level, "cannot have multi instance of same stat [", stat, "] toggle changes");
        return true;
    }
    return false;
}

// While a change is held, a further call does nothing. A caller that wants to add a second set
// with another increment has to clear EffectActive in between, as DurationStatus does.
void StatusEffectRuntime::ToggleStatOn(CombatantRuntime& target, float increment, const CombatStats& combatStats) {
    if (EffectActive) return;
    CurrentTarget = &target;
    for (CombatStat named : combatStats) {
        const CombatStat stat = ToggleKey(named);
        if (stat == CombatStat::None || HasToggleChange(stat, LogLevel::Warning)) continue;
        // Damage reduction takes the increment as points, other stats as a percentage of their
        // base: 15 adds 15 to the former and 30 to a stat with a base of 200. The finished amount
        // is recorded, so a base that moves later does not change what is given back.
        const float amount = stat == CombatStat::DamageReductionCurrent ? increment : target.GetStatBase(stat) * increment * 0.01f;
        toggleChanges_.push_back({stat, amount});
        // Health and mana are just written down here; applying them now as well would count them
        // once more than the round ends do.
        if (!IsHPMPStat(stat)) target.StatDelta(stat, amount);
    }
    EffectActive = true;
}

// Like ToggleStatOn, but each stat gets the same number of points, whatever its base. A repeated
// stat is noted as an error rather than a warning.
void StatusEffectRuntime::ToggleStatOnFixed(CombatantRuntime& target, float fixedValue, const CombatStats& combatStats) {
    if (EffectActive) return;
    CurrentTarget = &target;
    for (CombatStat stat : combatStats) {
        if (stat == CombatStat::None || HasToggleChange(stat, LogLevel::Error)) continue;
        toggleChanges_.push_back({stat, fixedValue});
        if (!IsHPMPStat(stat)) target.StatDelta(stat, fixedValue);
    }
    EffectActive = true;
}

// Without a target it falls back on the one of the last toggle, and an empty list of stats means
// all of them. A stat may be named by either of its names, since ToggleKey is applied to the names
// as well.
void StatusEffectRuntime::ToggleStatOff(CombatantRuntime* target, const CombatStats& combatStats) {
    if (!EffectActive) return;
    if (!target) target = CurrentTarget;
    auto isNamed = [&](CombatStat recorded) {
        return combatStats.empty() || combatStats.contains(recorded) ||
               std::any_of(combatStats.begin(), combatStats.end(), [&](CombatStat stat) { return ToggleKey(stat) == recorded; });
    };
    ShortList<ToggleChange, 8> kept, reverted;
    for (const ToggleChange& change : toggleChanges_) (isNamed(change.first) ? reverted : kept).push_back(change);
    // The record and the flag are brought up to date before the first StatDelta, so code reached
    // from there already finds the toggle off. Health and mana gained or lost at earlier round
    // ends are not returned.
    toggleChanges_ = kept;
    EffectActive = false;
    for (const auto& [stat, amount] : reverted)
        if (!IsHPMPStat(stat)) target->StatDelta(stat, -amount);
}

// Uses the amount fixed when the toggle went on: a base of 400 with -5 percent costs 20 at each
// round end. A stat without a record stays at 0, which Update_HPMPChange drops.
void StatusEffectRuntime::ToggleStatRoundEndUpdate(CombatantRuntime& target, BattleFxEntries& fx) {
    for (CombatStat stat : {CombatStat::HealthCurrent, CombatStat::ManaCurrent}) {
        float amount = 0;
        for (const ToggleChange& change : toggleChanges_)
            if (change.first == stat) amount = change.second;
        Update_HPMPChange(target, stat, amount, fx, 0);
    }
}

// Places a separate status on the target instead of using this effect's own toggle record, so it
// ends by its own count. None and repeated stats are left out first, and at most four of the rest
// are passed on.
void StatusEffectRuntime::PermaToggleSwitch(int targetType, float increment, BattleFxEntries& fx, const CombatStats& combatStats) {
    CombatStats distinct;
    for (CombatStat stat : combatStats)
        if (stat != CombatStat::None && !distinct.contains(stat)) distinct.push_back(stat);
    if (distinct.empty()) return;
    // A missing stat becomes an unset override, for which AddBattleStatus keeps the value of the
    // status's row.
    auto stat = [&](size_t i) { return i < distinct.size() ? std::optional(distinct[i]) : std::nullopt; };
    const BattleParamOverride values{.StatusEffectName = SEValues.StatusEffectName,
                                     .X = increment,
                                     .Y = 1.0f,
                                     .S1 = stat(0),
                                     .S2 = stat(1),
                                     .S3 = stat(2),
                                     .S4 = stat(3),
                                     .SENature = sorvane::StatusEffectNature::Irremovable};
    StatusEffectHub::AddBattleStatus(*EffectHost, GetCombatantTarget(targetType), ToggleStatBattleStatusID, &values, fx);
}

// ---- Icon and rounds

void StatusEffectRuntime::ShowStatusIcon(bool queueEvent) {
    StatusIcon = Battle().Presentation().AddStatusEffectIcon(IsHostPlayer(), StatusEffectName, StatusEffectNature, SEValues.SpriteID,
                                                             RoundRemaining(), queueEvent);
}

// The handle is cleared afterwards, and 0 means no icon, so a second call is harmless, for example
// when a host's death has already taken the icon away.
void StatusEffectRuntime::RemoveStatusIcon(bool withNotice) {
    if (StatusIcon) Battle().Presentation().AddStatusIconRemoveEvent(StatusIcon, withNotice ? this : nullptr);
    StatusIcon = 0;
}

void StatusEffectRuntime::UpdateStatusIcon(int displayValue) {
    if (StatusIcon) Battle().Presentation().SetStatusIconCount(StatusIcon, displayValue);
}

// Refreshes the count of an icon that is there, or else creates one without queueing an event for
// it.
void StatusEffectRuntime::InstaIcon() {
    if (StatusIcon)
        UpdateStatusIcon(RoundRemaining());
    else
        ShowStatusIcon(false);
}

// Asking changes the answer: true marks the round as counted, so a second call in that round gives
// false. An effect that sets LastUpdateRound when it begins, as SS8001 does, is thereby skipped at
// the end of that round. If it is unset in round 1, the first call stores -1, the second still
// gives true and stores 1, and the third gives false; first asked in round 4, it stores 4 at once.
bool StatusEffectRuntime::IsNewRound() {
    const int round = Battle().RoundNumber;
    if (LastUpdateRound == round) return false;
    // The first count in round 1 leaves room for another one in it.
    LastUpdateRound = !LastUpdateRound && round == 1 ? -1 : round;
    return true;
}

}  // namespace sorvane
