/*
 * Keeps an on/off value and the child "Mark" in step; a click flips both before the player's
 * action gets the new value.
 */
#include "engine/Toggle.h"

#include "engine/PointerEvent.h"
#include "engine/SceneObject.h"

namespace sorvane {

void Toggle::SetOn(bool on) {
    on_ = on;
    if (SceneObject* mark = Object().Child("Mark")) mark->SetShown(on);
}

bool Toggle::OnPointer(const PointerEvent& event) {
    // A press is claimed as well, though it changes nothing.
    if (event.Action != PointerAction::Down && event.Action != PointerAction::Click) return false;
    if (event.Action == PointerAction::Click && Answers()) {
        SetOn(!on_);
        Report("a toggle's change", onChange_, on_);
    }
    return true;
}

std::unique_ptr<Behaviour> Toggle::Copy() const {
    auto copy = std::make_unique<Toggle>(*this);
    copy->onChange_ = nullptr;
    return copy;
}

}  // namespace sorvane
