#pragma once

#include "engine/Ref.h"
#include "foundation/Enumeration.h"
#include "foundation/Vector.h"

namespace sorvane {

class SceneObject;

// In the order of a touch.
SORVANE_ENUM(PointerAction, Down, BeginDrag, Drag, EndDrag, Drop, Up, Click, Wheel)

// One step of a finger or the mouse. Down goes to the nearest object above the pointer that takes it,
// and so do Up and, when the finger leaves from there, Click.
//
// A finger that moves more than a little begins a drag, from where it came down. Whoever takes
// BeginDrag gets Drag and EndDrag wherever the finger goes; the touch is then no click, and Up comes at
// once to another who took Down. Drop goes to what lies under the finger at the end.
struct PointerEvent {
    PointerAction Action = PointerAction::Down;
    Vector2 Position;       // on the page
    Vector2 Delta;          // since the last event; of the wheel, in notches
    Ref<SceneObject> Over;  // the topmost object now under the pointer, but for what is dragged
    Ref<SceneObject> Dragged;
};

}  // namespace sorvane
