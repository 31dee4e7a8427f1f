/*
 * Lets a control refuse input while it or a FadeGroup above it is off, and passes a click up the
 * tree to the object that handles it.
 */
#include "engine/Control.h"

#include "engine/FadeGroup.h"
#include "engine/SceneObject.h"
#include "foundation/Log.h"

namespace sorvane {

void Control::SetInteractable(bool interactable) {
    if (interactable == interactable_) return;
    interactable_ = interactable;
    Changed();
}

void Control::SetAction(int actionId, std::string element) {
    actionId_ = actionId;
    element_ = std::move(element);
}

bool Control::Answers() const {
    for (const SceneObject* above = &Object(); above; above = above->Parent())
        if (const auto* group = above->Get<FadeGroup>(); group && !group->Interactable()) return false;
    return interactable_;
}

void Control::CallElement() const {
    if (!actionId_) return;
    // Without an element name the walk stays on this object, and Call starts from here.
    SceneObject* object = &Object();
    while (object && !element_.empty() && object->Name() != element_) object = object->Parent();
    if (object)
        object->Call("OnClick", *actionId_);
    else
        LogWarning("no " + element_ + " is above " + Object().FullName());
}

}  // namespace sorvane
