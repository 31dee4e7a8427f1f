/*
 * Applies a percentage change to a fighter's stats and later reverses it. Hold stores the amounts
 * worked out from the base stats, and TakeBack subtracts those same amounts, even if the base has
 * changed since.
 */
#include "battle/effects/HoldingInnerStrength.h"

namespace sorvane {

void HoldingInnerStrength::SetCondition(bool isMet) {
    isMet_ = isMet;
    isMet ? Apply() : TakeBack();
}

void HoldingInnerStrength::SwitchOn() {
    IsActive = true;
    if (isMet_) Apply();
}

void HoldingInnerStrength::SwitchOff() {
    // Must come before IsActive is cleared, since TakeBack does nothing while inactive.
    TakeBack();
    IsActive = false;
}

void HoldingInnerStrength::Hold(CombatantRuntime& target, float percentage, const CombatStats& stats) {
    if (!IsActive || EffectActive) return;
    EffectActive = true;
    CurrentTarget = &target;
    changes_.clear();
    for (CombatStat stat : stats) changes_.push_back({stat, target.GetStatBase(stat) * percentage * 0.01f});
    Change(1);
}

void HoldingInnerStrength::TakeBack() {
    if (!IsActive || !EffectActive) return;
    EffectActive = false;
    Change(-1);
}

void HoldingInnerStrength::Change(float sign) {
    isChanging_ = true;
    for (const auto& [stat, amount] : changes_) CurrentTarget->StatDelta(stat, sign * amount);
    isChanging_ = false;
}

}  // namespace sorvane
