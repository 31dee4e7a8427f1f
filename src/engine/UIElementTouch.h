#pragma once

#include "engine/PointerEvent.h"
#include "engine/UIElement.h"

namespace sorvane {

// An element that also tells what a finger does on it. Every touch that begins on it is its own.
class UIElementTouch : public UIElement {
public:
    using TouchAction = std::function<void(UIElement& element, const PointerEvent& event)>;

    void SetOnBeginDragAction(TouchAction action) { actions_.OnTouch[PointerAction::BeginDrag] = std::move(action); }
    void SetOnDragAction(TouchAction action) { actions_.OnTouch[PointerAction::Drag] = std::move(action); }
    void SetOnDropAction(TouchAction action) { actions_.OnTouch[PointerAction::Drop] = std::move(action); }
    void SetOnPointerDownAction(TouchAction action) { actions_.OnTouch[PointerAction::Down] = std::move(action); }
    void SetOnPointerUpAction(TouchAction action) { actions_.OnTouch[PointerAction::Up] = std::move(action); }
    void SetOnPointerClickAction(TouchAction action) { actions_.OnTouch[PointerAction::Click] = std::move(action); }

    // After those: what happens while the finger drags over a target, or drops something there. The first
    // action that a target gets stays.
    void SetOnDragAction(SceneObject& target, std::function<void()> action);
    void SetOnDropAction(SceneObject& target, std::function<void()> action);
    // While it drags over anything else.
    void SetDragDefault(std::function<void()> action) { actions_.DragDefault = std::move(action); }

    bool OnPointer(const PointerEvent& event) override;
    std::unique_ptr<Behaviour> Copy() const override { return std::make_unique<UIElementTouch>(*this); }
    void Relink(const CopiedObjects& copied) override;

private:
    using Targets = std::map<int64_t, std::function<void()>>;  // by the target's instance id

    struct {
        std::map<PointerAction, TouchAction> OnTouch;
        Targets OnDragOver, OnDropOn;
        std::function<void()> DragDefault;
    } actions_;
};

}  // namespace sorvane
