#pragma once

#include "engine/Ref.h"
#include "foundation/Enumeration.h"
#include "foundation/Vector.h"

namespace sorvane {

class SceneObject;

// In the order of a touch. A touch that moves more than a little becomes a drag, and then is no click.
SORVANE_ENUM(PointerAction, Down, BeginDrag, Drag, EndDrag, Drop, Up, Click, Wheel)

// One step of a finger or the mouse. Down and BeginDrag go to the nearest object above the pointer
// that takes them; whoever took BeginDrag gets Drag and EndDrag wherever the finger goes, and Up and
// Click go to who took Down. Drop goes to what lies under the finger at the end of a drag.
struct PointerEvent {
    PointerAction Action = PointerAction::Down;
    Vector2 Position;       // on the page
    Vector2 Delta;          // since the last event; of the wheel, in notches
    Ref<SceneObject> Over;  // the topmost object now under the pointer
    Ref<SceneObject> Dragged;
};

}  // namespace sorvane
