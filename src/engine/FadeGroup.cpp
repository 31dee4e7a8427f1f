#include "engine/FadeGroup.h"

#include "engine/Engine.h"
#include "engine/SceneObject.h"

namespace sorvane {

void FadeGroup::SetAlpha(float alpha) {
    if (alpha == alpha_) return;
    alpha_ = alpha;
    if (Object().ShownInTree()) TheEngine().PageChanged();
}

}  // namespace sorvane
