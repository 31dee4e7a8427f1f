#pragma once

#include <utility>

#include "battle/effects/InnerStrengthEffect.h"

namespace sorvane {

// An inner strength that holds a change of a few stats, on its host or on the fighter across, while it is switched on.
class HoldingInnerStrength : public InnerStrengthEffect {
public:
    void OnEffectHostRetreat(BattleFxEntries&) override { SwitchOff(); }
    void OnInnerStrengthNullified(BattleFxEntries&) override { SwitchOff(); }
    // Coming back on stage switches it on even under a ban.
    void OnEffectHostStageReentry(BattleFxEntries&) override { SwitchOn(); }
    void OnInnerStrengthResume(BattleFxEntries&) override { SwitchOn(); }
    void OnHealthManaChange(BattleFxEntries&) override {
        // Where the held stat is health itself, it would switch itself on and off without end.
        if (!isChanging_) CheckCondition();
    }

protected:
    // Holds the class's change.
    virtual void Apply() = 0;
    // For those that hold it only while something is so: tells SetCondition after every change of health or mana.
    virtual void CheckCondition() {}
    void SetCondition(bool isMet);
    bool IsConditionMet() const { return isMet_; }

    void SwitchOn();
    void SwitchOff();

    // Changes stats by a percentage of their bases; nothing while inactive or while a change is held already.
    void Hold(CombatantRuntime& target, float percentage, const CombatStats& stats);
    // Gives back exactly what was changed.
    void TakeBack();

private:
    void Change(float sign);

    bool isMet_ = true, isChanging_ = false;
    ShortList<std::pair<CombatStat, float>, 4> changes_;
};

}  // namespace sorvane
