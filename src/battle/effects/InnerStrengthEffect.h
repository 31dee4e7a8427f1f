#pragma once

#include "battle/effects/StatusEffectRuntime.h"

namespace sorvane {

// A fighter's one inner strength. It comes when the fighter first enters the stage, has no icon and never leaves; while
// its host is off stage, dead or under a ban it is only switched off.
class InnerStrengthEffect : public StatusEffectRuntime {
public:
    void InitStatusEffect(CombatantRuntime& effectHost, const BattleParam& values, BattleFxEntries& fx) override {
        StatusEffectRuntime::InitStatusEffect(effectHost, values, fx);
        JoinHost();
        StatusEffectNature = sorvane::StatusEffectNature::Irremovable;
        Begin(fx);
    }

protected:
    virtual void Begin(BattleFxEntries& fx) = 0;

    CombatantRuntime& FacingFighter() const { return GetCombatantTarget(1); }
    // By a percentage of their bases, for good.
    void ChangeHostStats(float percentage, const CombatStats& stats) {
        if (percentage == 0) return;
        for (CombatStat stat : stats) EffectHostStatDelta(stat, percentage, 0.01f);
    }
    // A cycle of 0 comes round only at the very start.
    static bool IsOnCycle(int count, int cycle) { return cycle == 0 ? count == 0 : count % cycle == 0; }
};

}  // namespace sorvane
