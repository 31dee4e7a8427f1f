/*
 * Calls an action each frame with the time left, worked out anew from the clock.
 */
#include "engine/UIElementTimer.h"

#include "engine/Engine.h"

namespace sorvane {

void UIElementTimer::SetTimerUpdateAction(TimerAction action, TimeSpan refTime) {
    timerUpdateAction_ = std::move(action);
    refTime_ = refTime;
    SetStepping(true);
}

void UIElementTimer::OnStep(float) {
    if (const TimerAction action = timerUpdateAction_)
        action(*this, {refTime_.Ticks - TimeSpan::FromSeconds(TheEngine().RealTime()).Ticks});
    else
        SetStepping(false);
}

void UIElementTimer::Relink(const CopiedObjects& copied) {
    UIElement::Relink(copied);
    timerUpdateAction_ = nullptr;
}

}  // namespace sorvane
