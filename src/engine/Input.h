#pragma once

#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/Geometry.h"
#include "engine/PointerEvent.h"

union SDL_Event;

namespace sorvane {

// Back is the phone's back key, and escape on a keyboard.
SORVANE_ENUM(Key, Back, Return, Backspace, Delete, Left, Right, Home, End, Up, Down, Tab)
SORVANE_ENUM(TouchPhase, Began, Moved, Stationary, Ended, Canceled)

struct Touch {
    int Id = 0;
    TouchPhase Phase = TouchPhase::Began;
    Vector2 Position, Delta;  // on the page; since the last frame
};

// What the player typed since the last frame, for who asked for typing.
struct TypedText {
    std::string Text;         // finished letters
    std::string Composition;  // still being composed, as Chinese is
    std::vector<Key> Keys;
};

// What the player's hands did, as it stands for the whole of a frame. At the start of a frame taps
// and drags go out as pointer events. A finger on the interface belongs to one object: a second one
// does not tap until the first is up.
class Input {
public:
    const std::vector<Touch>& Touches() const { return touches_; }
    // The mouse, or the first finger.
    Vector2 PointerPosition() const { return pointer_; }
    // Mouse buttons: 0 left, 1 right.
    bool ButtonHeld(int button) const;
    bool ButtonPressed(int button) const;
    bool ButtonReleased(int button) const;
    bool KeyPressed(Key key) const;
    // "Horizontal" and "Vertical" from the arrow keys, "PanX" and "PanY", "Mouse ScrollWheel"; -1..1.
    float Axis(std::string_view name) const;

    // The topmost object that takes touches at this point, or none.
    SceneObject* ObjectAt(Vector2 point) const;

    // Opens the keyboard for a field at this place on the page. One field types at a time.
    void StartTyping(const Rect& area, std::function<void(const TypedText&)> receiver);
    void StopTyping();

    // From the window; tests use the driver.
    void Take(const SDL_Event& event);
    void TakeTouch(int finger, TouchPhase phase, Vector2 position);
    void TakeKey(Key key);
    void TakeText(const std::string& text);

private:
    friend class Engine;
    void Step();

    std::vector<Touch> touches_;
    Vector2 pointer_;
};

}  // namespace sorvane
