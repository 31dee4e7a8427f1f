/*
 * Passes pointer events to the action set for their kind, then, for drags and drops, to the one
 * set for the object under the finger. Except for the wheel, events are claimed even without an
 * action.
 */
#include "engine/UIElementTouch.h"

#include "engine/SceneObject.h"

namespace sorvane {

void UIElementTouch::SetOnDragAction(SceneObject& target, std::function<void()> action) {
    actions_.OnDragOver.emplace(target.InstanceId(), std::move(action));
}

void UIElementTouch::SetOnDropAction(SceneObject& target, std::function<void()> action) {
    actions_.OnDropOn.emplace(target.InstanceId(), std::move(action));
}

bool UIElementTouch::OnPointer(const PointerEvent& event) {
    if (event.Action == PointerAction::Wheel) return false;
    // The action may destroy this element; then `actions_` is gone too and must not be read.
    const Ref<UIElementTouch> self = this;
    if (const auto found = actions_.OnTouch.find(event.Action); found != actions_.OnTouch.end())
        if (const TouchAction action = found->second) action(*this, event);
    if (!self || (event.Action != PointerAction::Drag && event.Action != PointerAction::Drop)) return true;

    const bool isDrag = event.Action == PointerAction::Drag;
    const Targets& targets = isDrag ? actions_.OnDragOver : actions_.OnDropOn;
    const auto target = event.Over ? targets.find(event.Over->InstanceId()) : targets.end();
    // Copied before the call, since the action may change the maps. Only drags fall back to a
    // default; a drop elsewhere does nothing more.
    const std::function<void()> action = target != targets.end() ? target->second : isDrag ? actions_.DragDefault : nullptr;
    if (action) action();
    return true;
}

void UIElementTouch::Relink(const CopiedObjects& copied) {
    UIElement::Relink(copied);
    actions_ = {};
}

}  // namespace sorvane
