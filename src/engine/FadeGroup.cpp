/*
 * Changes a group's opacity and reports it only when the value differs.
 */
#include "engine/FadeGroup.h"

namespace sorvane {

void FadeGroup::SetAlpha(float alpha) {
    if (alpha == alpha_) return;
    alpha_ = alpha;
    Changed();
}

}  // namespace sorvane
