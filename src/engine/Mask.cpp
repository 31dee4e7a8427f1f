#include "engine/Mask.h"

#include "engine/Engine.h"
#include "engine/SceneObject.h"

namespace sorvane {

void Mask::SetSoftness(const MaskSoftness& softness) {
    if (softness == softness_) return;
    softness_ = softness;
    if (Object().ShownInTree()) TheEngine().PageChanged();
}

}  // namespace sorvane
