#include "engine/Button.h"

#include "engine/Engine.h"
#include "engine/FadeGroup.h"
#include "engine/PointerEvent.h"
#include "engine/RunStep.h"
#include "engine/SceneObject.h"
#include "engine/Sequence.h"

namespace sorvane {

void Button::SetInteractable(bool interactable) {
    if (interactable == interactable_) return;
    interactable_ = interactable;
    if (Object().ShownInTree()) TheEngine().PageChanged();
}

void Button::SetDisabledTint(const Color& tint) {
    disabledTint_ = tint;
    if (Object().ShownInTree()) TheEngine().PageChanged();
}

// The action may replace itself or destroy the button: a copy runs.
void Button::Click() {
    const std::function<void()> action = onClick_;
    RunStep("a click", &Object(), [&] {
        if (action)
            action();
        else
            Object().Call("OnClick", actionId_);
    });
}

Color Button::Tint() const {
    if (!interactable_) return disabledTint_;
    const float light = 1 - 0.15f * press_;
    return {light, light, light, 1};
}

bool Button::OnPointer(const PointerEvent& event) {
    const bool answers = interactable_ && FadeGroup::LetAnswer(Object());
    switch (event.Action) {
        case PointerAction::Down:
            if (answers) PressTo(1, 0.05f);
            return true;
        case PointerAction::Up: PressTo(0, 0.12f); return true;
        case PointerAction::Click:
            if (answers) Click();
            return true;
        default: return false;
    }
}

void Button::PressTo(float press, float seconds) {
    StartTween(Tween(*this, seconds, [this, press] {
        return [this, from = press_, press](float progress) {
            press_ = from + (press - from) * progress;
            TheEngine().PageChanged();
        };
    }));
}

std::unique_ptr<Behaviour> Button::Copy() const {
    auto copy = std::make_unique<Button>(*this);
    copy->onClick_ = nullptr;
    copy->press_ = 0;
    return copy;
}

}  // namespace sorvane
