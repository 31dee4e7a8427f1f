#include "engine/FadeGroup.h"

#include "engine/Engine.h"
#include "engine/SceneObject.h"

namespace sorvane {

void FadeGroup::SetAlpha(float alpha) {
    if (alpha == alpha_) return;
    alpha_ = alpha;
    if (Object().ShownInTree()) TheEngine().PageChanged();
}

bool FadeGroup::LetAnswer(const SceneObject& object) {
    for (const SceneObject* above = &object; above; above = above->Parent())
        if (const auto* group = above->Get<FadeGroup>(); group && !group->Interactable()) return false;
    return true;
}

}  // namespace sorvane
