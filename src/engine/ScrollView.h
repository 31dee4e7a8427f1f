#pragma once

#include <functional>

#include "engine/Control.h"
#include "foundation/Vector.h"

namespace sorvane {

// A window onto its first child, the content, which is moved by a finger, a wheel or code. Let go, it
// runs on and slows down; beyond its ends it gives way and springs back. Rows out of sight cost nothing.
class ScrollView : public Control {
public:
    ScrollView(bool horizontal, bool vertical) : horizontal_(horizontal), vertical_(vertical) {}

    SceneObject& Content() const;
    // How far the content was scrolled: (0, 0) at the top left, growing to the right and downwards.
    Vector2 Position() const;
    // At once, within the ends; any movement stops.
    void SetPosition(Vector2 position);
    void ScrollToTop() { SetPosition({}); }
    // Scrolls every list around the object that doesn't show its middle. False when all did.
    static bool BringIntoView(const SceneObject& object);
    // Scrolls the list around a row no further than it takes to see all of that.
    static void ShowWhole(const SceneObject& row);
    // False when it was not running, or so slowly that a player means the row below the finger.
    bool StopRun();

    // Whenever the content moved, whoever moved it.
    void SetOnScroll(std::function<void()> action) { onScroll_ = std::move(action); }

    void OnAnimate(float seconds) override;
    void OnHidden() override;
    bool OnPointer(const PointerEvent& event) override;
    // The copy has the layout's action, not that of code.
    std::unique_ptr<Behaviour> Copy() const override;

private:
    // One direction of movement.
    struct Axis {
        float At = 0;        // where the content stands, to a part of a pixel
        float Finger = 0;    // where it would stand if it did not give way
        float Velocity = 0;  // units a second
        float Wheel = 0;     // still to go
        float End = 0;       // of the content, when it was last moved
    };
    void Animate(Axis& axis, float end, float length, float seconds) const;
    Vector2 End() const;
    void Place(Vector2 position);

    bool horizontal_, vertical_, dragging_ = false;
    Axis x_, y_;
    Vector2 placed_, reported_;
    std::function<void()> onScroll_;
};

// Shows, in its child "Handle", which part of the scroll view above it is in sight.
class ScrollBar : public Behaviour {
public:
    explicit ScrollBar(bool vertical) : vertical_(vertical) {}

    void OnCreated() override;
    void OnLateStep(float seconds) override;
    std::unique_ptr<Behaviour> Copy() const override { return std::make_unique<ScrollBar>(*this); }
    void Relink(const CopiedObjects& copied) override;

private:
    Ref<ScrollView> view_;
    bool vertical_;
};

}  // namespace sorvane
