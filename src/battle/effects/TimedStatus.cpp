/*
 * Carries a status through a limited number of rounds: it joins its host, counts down only while
 * active, and undoes itself at zero.
 */
#include "battle/effects/TimedStatus.h"

#include "foundation/Rounding.h"

namespace sorvane {

void TimedStatus::InitStatusEffect(CombatantRuntime& effectHost, const BattleParam& values, BattleFxEntries& fx) {
    StatusEffectRuntime::InitStatusEffect(effectHost, values, fx);
    JoinHost();
    Begin(fx);
    ShowStatusIcon();
    // Comes last because a count of 1 ends here at once, and removal needs the effect in the
    // host's list.
    if (actsAtOnce_) CountDown(fx);
}

void TimedStatus::Begin(BattleFxEntries&) { SetRoundRemaining(RoundHalfToEven(SEValues.W)); }

void TimedStatus::OnEffectHostRetreat(BattleFxEntries&) {
    IsActive = false;
    RemoveStatusIcon(tellsOfRetreat_);
}

void TimedStatus::OnEffectHostStageReentry(BattleFxEntries&) {
    IsActive = true;
    ShowStatusIcon();
}

void TimedStatus::CountDown(BattleFxEntries& fx) {
    if (!IsActive) return;
    SetRoundRemaining(RoundRemaining() - 1);
    // The round that reaches 0 skips EachRound: a count of 3 acts at 2 and 1, then ends.
    if (RoundRemaining() <= 0) return RemoveEffect(fx);
    UpdateStatusIcon(RoundRemaining());
    EachRound(fx);
}

void TimedStatus::RemoveEffect(BattleFxEntries& fx) {
    // A repeated removal stops here, so Undo does not run twice.
    if (!LeaveHost()) return;
    Undo(fx);
    RemoveStatusIcon(tellsOfRemoval_);
}

void TimedStatus::NoteTriggered() const { EffectHost->Note(LogLevel::Info, EffectHost->DisplayName, "[", StatusEffectName, "]狀態觸發"); }

}  // namespace sorvane
