/*
 * Turns pointer events into a press depth, 1 when held and 0 at rest, from which the tint and the
 * scale follow. PressTo moves the depth with a tween and stops the one before, so that two never
 * pull at it together.
 */
#include "engine/Button.h"

#include <algorithm>

#include "engine/Easing.h"
#include "engine/Engine.h"
#include "engine/PointerEvent.h"
#include "engine/Sequence.h"

namespace sorvane {

namespace {

// Let go, a button springs back a little further than it rests: from 1 over -0.5 to 0.
float SpringBack(float progress) {
    constexpr float turn = 0.45f, beyond = -0.5f;
    return progress < turn ? Between(1.0f, beyond, progress / turn) : Between(beyond, 0.0f, (progress - turn) / (1 - turn));
}

}  // namespace

void Button::SetDisabledTint(const Color& tint) {
    disabledTint_ = tint;
    Changed();
}

void Button::Click() { Report("a click", onClick_); }

Color Button::Tint() const {
    if (!Interactable()) return disabledTint_;
    // The spring back takes the depth below 0; without the limit the tint would rise above 1. Held
    // down fully, light is 0.85.
    const float light = 1 - 0.15f * std::max(press_.Depth, 0.0f);
    return {light, light, light, 1};
}

bool Button::OnPointer(const PointerEvent& event) {
    switch (event.Action) {
        case PointerAction::Down:
            if (Answers()) PressTo(1, 0.05f);
            return true;
        // Not bound to Answers(), so a button that is disabled under the finger still comes up.
        case PointerAction::Up: PressTo(0, 0.22f); return true;
        case PointerAction::Click:
            if (Answers()) Click();
            return true;
        default: return false;
    }
}

void Button::OnHidden() {
    if (pressing_) pressing_->Stop();
    press_.Depth = 0;
}

void Button::PressTo(float depth, float seconds) {
    if (pressing_) pressing_->Stop();
    pressing_ = StartTween(Tween(press_, seconds, [this, depth] {
        return [this, from = press_.Depth, depth](float progress) {
            // Released at 0.4, the depth swings to 0.4 * -0.5 = -0.2 and then to 0.
            press_.Depth = depth + (from - depth) * (depth == 0 ? SpringBack(progress) : 1 - progress);
            TheEngine().PageChanged();
        };
    }));
}

std::unique_ptr<Behaviour> Button::Copy() const {
    auto copy = std::make_unique<Button>(*this);
    // The copied handle would let the copy stop the original's tween.
    copy->onClick_ = nullptr;
    copy->press_.Depth = 0;
    copy->pressing_ = nullptr;
    return copy;
}

}  // namespace sorvane
