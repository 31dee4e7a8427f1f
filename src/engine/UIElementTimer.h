#pragma once

#include "engine/UIElement.h"
#include "foundation/DateTime.h"

namespace sorvane {

// An element that counts down to a moment of the engine's countdown clock (Engine::RealTime), a step
// each frame while its stepping is on.
class UIElementTimer : public UIElement {
public:
    using TimerAction = std::function<void(UIElementTimer& element, TimeSpan remaining)>;

    UIElementTimer() { SetStepping(false); }

    // Switches its stepping on. Without an action it goes off again by itself.
    void SetTimerUpdateAction(TimerAction action, TimeSpan refTime);
    TimeSpan GetRefTime() const { return refTime_; }

    void OnStep(float seconds) override;
    std::unique_ptr<Behaviour> Copy() const override { return std::make_unique<UIElementTimer>(*this); }
    void Relink(const CopiedObjects& copied) override;

private:
    TimeSpan refTime_;
    TimerAction timerUpdateAction_;
};

}  // namespace sorvane
