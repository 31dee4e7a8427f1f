#pragma once

#include <functional>

#include "engine/Behaviour.h"
#include "foundation/Vector.h"

namespace sorvane {

// A window onto its child "Content", which is moved by a finger, a wheel or code. Let go, it runs on
// and slows down; beyond its ends it gives way and springs back. Rows out of sight cost nothing.
class ScrollView : public Behaviour {
public:
    ScrollView(bool horizontal, bool vertical) : horizontal_(horizontal), vertical_(vertical) {}

    SceneObject& Content() const;
    // Where the content stands: (0, 0) at the top left, y growing as the list is scrolled down.
    Vector2 Position() const;
    // At once, within the ends; any movement stops.
    void SetPosition(Vector2 position);
    void ScrollToTop() { SetPosition({}); }

    // Whenever the content moved, whoever moved it.
    void SetOnScroll(std::function<void()> action) { onScroll_ = std::move(action); }

    void OnAnimate(float seconds) override;
    bool OnPointer(const PointerEvent& event) override;
    std::unique_ptr<Behaviour> Copy() const override;

private:
    bool horizontal_, vertical_, dragging_ = false;
    Vector2 velocity_, reported_;
    std::function<void()> onScroll_;
};

// Shows, in its child "Handle", which part of a scroll view is in sight.
class ScrollBar : public Behaviour {
public:
    explicit ScrollBar(bool vertical) : vertical_(vertical) {}

    void SetView(ScrollView* view) { view_ = view; }

    void OnLateStep(float seconds) override;
    std::unique_ptr<Behaviour> Copy() const override { return std::make_unique<ScrollBar>(*this); }
    void Relink(const CopiedObjects& copied) override;

private:
    Ref<ScrollView> view_;
    bool vertical_;
};

}  // namespace sorvane
