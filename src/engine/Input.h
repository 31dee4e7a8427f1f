#pragma once

#include <functional>
#include <optional>
#include <string>
#include <string_view>
#include <unordered_set>
#include <vector>

#include "engine/Geometry.h"
#include "engine/PointerEvent.h"

union SDL_Event;

namespace sorvane {

class Behaviour;
class SceneObject;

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
    std::vector<Key> Keys;    // pressed after them
};

// What the player's hands did, as it stands for the whole of a frame. At the start of a frame taps
// and drags go out as pointer events. A finger on the interface belongs to one object: a second one
// does not tap until the first is up.
class Input {
public:
    // Fingers in the order in which they came down. The left mouse button is a finger too.
    const std::vector<Touch>& Touches() const { return touches_; }
    // In the engine's real time.
    double LastTouched() const { return lastTouched_; }
    // The mouse, or the first finger.
    Vector2 PointerPosition() const { return pointer_; }
    // Mouse buttons: 0 left, or the first finger; 1 right.
    bool ButtonHeld(int button) const;
    bool ButtonPressed(int button) const;
    bool ButtonReleased(int button) const;
    // It went down in this frame, and no field took it as typing.
    bool KeyPressed(Key key) const;
    // "Horizontal" and "Vertical" from the arrow keys, "PanX" and "PanY" from A, D, S and W, and "Mouse
    // ScrollWheel", a tenth for each notch; -1..1.
    float Axis(std::string_view name) const;

    // The topmost object that takes touches at this point, or none. One of them may be passed over.
    SceneObject* ObjectAt(Vector2 point, const SceneObject* except = nullptr) const;
    // Off: no object hears of fingers, as while a dialog of the phone lies over the game.
    void SetEnabled(bool enabled) { enabled_ = enabled; }

    // Opens the keyboard for a field at this place on the page. One field types at a time; it gets the
    // keys too, until it stops.
    void StartTyping(const Rect& area, std::function<void(const TypedText&)> receiver);
    void StopTyping();

    // From the window; tests use the driver.
    void Take(const SDL_Event& event);
    void TakeTouch(int finger, TouchPhase phase, Vector2 position);
    void TakeKey(Key key);
    void TakeText(const std::string& text);

    // The player has left: fingers and keys that are down now will never be told to have gone up.
    void CancelTouches();
    // From the tree: the object was hidden, or moved to another parent. What comes back may mean something
    // else, so a finger that is down on it is no tap any more. Who is dragged may be lifted elsewhere.
    void Lose(const SceneObject& object);

private:
    friend class Engine;

    struct Contact {
        int Finger;
        TouchPhase Phase;
        Vector2 Position;
    };
    // The finger that is on the interface.
    struct Press {
        int Finger;
        Vector2 Start, Last;
        Ref<SceneObject> Hit;
        bool IsDrag = false, IsLost = false;
        Ref<Behaviour> Taker, Dragger;
    };

    void Step();
    void ReadContacts();
    void SendTyped();
    void Begin(const Touch& touch);
    void Follow(Press& press, const Touch& touch);
    void End(const Press& press, const Touch& touch);
    const Touch* FirstFinger() const;
    TypedText& Typing();
    void TakeComposition(const std::string& text);
    void TakeKeyDown(int code, int modifiers, bool isRepeated);

    // What came in since the last frame.
    struct Change {
        std::vector<Contact> Contacts;
        Vector2 Wheel;
        std::vector<Key> Keys;
        bool RightPressed = false, RightReleased = false;
    };
    Change next_, now_;
    std::vector<Touch> touches_;
    std::optional<int> firstFinger_;
    double lastTouched_ = 0;
    Vector2 mouse_, pointer_;
    bool rightHeld_ = false, enabled_ = true;
    std::unordered_set<int> heldKeys_;
    std::optional<Press> press_;

    std::function<void(const TypedText&)> typist_;
    std::vector<TypedText> typed_;
    std::string composition_;
};

}  // namespace sorvane
