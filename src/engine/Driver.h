#pragma once

#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/Picture.h"
#include "engine/UIElement.h"
#include "foundation/Vector.h"

namespace sorvane {

class SceneObject;

// Plays the game for a test: a finger, a keyboard and a pair of eyes.
class Driver {
public:
    void Frames(int count = 1);
    void Wait(float seconds);
    // Frames until the condition holds; false when it does not within the time.
    [[nodiscard]] bool WaitUntil(const std::function<bool()>& condition, float seconds = 10);
    // The same for what must come. Throws otherwise, and says what was awaited and what is in sight instead.
    void Await(std::string_view what, const std::function<bool()>& condition, float seconds = 10);

    // Seconds that a frame takes. With up to a tenth, as on a slow phone, years go by faster.
    float FrameTime = 1.0f / 60;
    // Runs before every frame, as a wait for a server that works in real time.
    std::function<void()> BetweenFrames;
    std::function<void()> AfterFrame;

    // A finger on the page.
    void Tap(Vector2 point);
    // In the middle of an object, of the page or of the world that a camera shows. A row that is scrolled out
    // of its list is brought into view first. Throws when a player could not tap it: it is hidden, beyond
    // the page, or something else covers it.
    void Tap(const SceneObject& object);
    // What shows this text, as soon as a finger can reach it: while the screen fades or a dialog covers it, it waits.
    void Tap(std::string_view text);
    void TapButton(const UIElement& element, Slot<Button> button = {&UIElement::Buttons, "Button"});
    void Drag(Vector2 from, Vector2 to, float seconds = 0.2f);
    void Type(const std::string& text);
    void Back();

    // By a path of names from anywhere in the tree: "UIOfficeScene/Office". Throws when there is none.
    SceneObject& Find(std::string_view path) const;
    // Texts of the labels in sight, in drawing order, and whether one of them contains this.
    std::vector<std::string> Texts() const;
    bool Sees(std::string_view text) const;
    // The object in sight that shows this text and is not covered; none when there is none.
    SceneObject* Reach(std::string_view text) const;
    // The page as it looks now.
    Picture TakePicture() const;
};

}  // namespace sorvane
