#pragma once

#include <functional>

#include "engine/Behaviour.h"
#include "foundation/Color.h"

namespace sorvane {

// Answers to taps on this object and on the pictures and texts below it. A layout gives it an action
// id (button="0" action="1"); a tap calls OnClick with that id on the nearest element above.
class Button : public Behaviour {
public:
    explicit Button(int actionId = 0) : actionId_(actionId) {}

    // Off: it takes the disabled tint and does nothing.
    bool Interactable() const { return interactable_; }
    void SetInteractable(bool interactable);
    void SetDisabledTint(const Color& tint);
    // Takes the place of the call to the element.
    void SetOnClick(std::function<void()> action) { onClick_ = std::move(action); }
    void SetActionId(int actionId) { actionId_ = actionId; }
    // Does what a tap does, interactable or not.
    void Click();

    // How it shows its state, for the painter: everything on it is tinted, and gives way to the finger.
    Color Tint() const;
    float PressScale() const { return 1 - 0.05f * press_; }

    bool OnPointer(const PointerEvent& event) override;
    void OnHidden() override { press_ = 0; }
    // The copy has the action id, not what code has set.
    std::unique_ptr<Behaviour> Copy() const override;

private:
    void PressTo(float press, float seconds);

    int actionId_;
    std::function<void()> onClick_;
    Color disabledTint_{0.6f, 0.6f, 0.6f, 0.8f};
    bool interactable_ = true;
    float press_ = 0;  // 1 while a finger holds it down
};

}  // namespace sorvane
