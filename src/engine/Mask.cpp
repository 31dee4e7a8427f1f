/*
 * Takes a mask's new softness and calls Changed() only when it differs.
 */
#include "engine/Mask.h"

namespace sorvane {

void Mask::SetSoftness(const MaskSoftness& softness) {
    if (softness == softness_) return;
    softness_ = softness;
    Changed();
}

}  // namespace sorvane
