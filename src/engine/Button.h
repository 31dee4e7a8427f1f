#pragma once

#include <functional>

#include "engine/Control.h"
#include "foundation/Color.h"

namespace sorvane {

// Answers to taps on this object and on the pictures and texts below it. Its action id is 0 when the
// layout gives none.
class Button : public Control {
public:
    explicit Button(int actionId = 0) { SetAction(actionId); }

    // Of all that is on it, while it is not interactable.
    void SetDisabledTint(const Color& tint);
    void SetOnClick(std::function<void()> action) { onClick_ = std::move(action); }
    // Does what a tap does, interactable or not.
    void Click();

    // How it shows its state, for the painter: everything on it is tinted, and gives way to the finger.
    Color Tint() const;
    float PressScale() const { return 1 - 0.05f * press_.Depth; }

    bool OnPointer(const PointerEvent& event) override;
    void OnHidden() override;
    // The copy has the layout's action, not that of code.
    std::unique_ptr<Behaviour> Copy() const override;

private:
    // A target of its own, so that tweens of the button can be stopped without it.
    struct Press : Tracked {
        float Depth = 0;  // 1 while a finger holds it down
    };
    void PressTo(float depth, float seconds);

    std::function<void()> onClick_;
    Color disabledTint_{0.72f, 0.72f, 0.72f, 1};
    Press press_;
    Ref<Sequence> pressing_;
};

}  // namespace sorvane
