#pragma once

#include "battle/effects/StatusEffectRuntime.h"

namespace sorvane {

// A status with an icon that lasts for some rounds and then takes back what it changed. While its host is off stage
// the changes stay and the rounds do not count.
class TimedStatus : public StatusEffectRuntime {
public:
    void InitStatusEffect(CombatantRuntime& effectHost, const BattleParam& values, BattleFxEntries& fx) override;
    void OnRoundEnd(BattleFxEntries& fx) override { CountDown(fx); }
    void OnEffectHostRetreat(BattleFxEntries& fx) override;
    void OnEffectHostStageReentry(BattleFxEntries& fx) override;
    void ForceEffectRemoval(BattleFxEntries& fx) override { RemoveEffect(fx); }
    void LoadStatusIconInstant() override { InstaIcon(); }

protected:
    // Sets the rounds, W unless a status says otherwise, and makes the status's change; the icon comes next.
    virtual void Begin(BattleFxEntries& fx);
    // What it does at the end of every round but the last.
    virtual void EachRound(BattleFxEntries&) {}
    virtual void Undo(BattleFxEntries&) {}

    void CountDown(BattleFxEntries& fx);
    // Does nothing to a status that is gone.
    void RemoveEffect(BattleFxEntries& fx);
    void NoteTriggered() const;

    // Some statuses act as soon as they are given, which counts as their first round.
    bool actsAtOnce_ = false;
    // When the icon goes, the player can also be told that the status is lost.
    bool tellsOfRemoval_ = true, tellsOfRetreat_ = false;
};

}  // namespace sorvane
