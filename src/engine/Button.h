#pragma once

#include <functional>

#include "engine/Behaviour.h"

namespace sorvane {

// Answers to taps on this object and on the pictures and texts below it. A layout gives it an action
// id (button="0" action="1"); a tap calls OnClick with that id on the nearest element above.
class Button : public Behaviour {
public:
    explicit Button(int actionId = 0) : actionId_(actionId) {}

    // Off: it takes the disabled tint and does nothing.
    bool Interactable() const { return interactable_; }
    void SetInteractable(bool interactable);
    // Takes the place of the call to the element.
    void SetOnClick(std::function<void()> action) { onClick_ = std::move(action); }
    // Does what a tap does, interactable or not.
    void Click();

    bool OnPointer(const PointerEvent& event) override;
    // The copy has the action id, not what code has set.
    std::unique_ptr<Behaviour> Copy() const override;

private:
    int actionId_;
    std::function<void()> onClick_;
    bool interactable_ = true, pressed_ = false;
};

}  // namespace sorvane
