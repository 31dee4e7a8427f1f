/*
 * Sets the softness of each mask edge from how much content lies beyond it, renewed in each late
 * step.
 */
#include "ui/ScrollWindowFadeControl.h"

#include <algorithm>

#include "engine/Mask.h"
#include "engine/SceneObject.h"
#include "engine/ScrollView.h"

namespace sorvane {

void ScrollWindowFadeControl::OnScrollValueChange() {
    const ScrollView* view = Object().Get<ScrollView>();
    Mask* mask = Object().Get<Mask>();
    if (!view || !mask) return;
    // With the default values, 50 units out of sight give 0.015, 100 or more give 0.03, and a
    // negative distance gives 0.
    const auto softness = [this](float beyond) { return SoftnessMax * std::clamp(FactorY * beyond, 0.0f, 1.0f); };
    const Vector2 at = view->Position(), all = view->Content().Size(), window = Object().Size();
    mask->SetSoftness({softness(at.x), softness(at.y), softness(all.x - at.x - window.x), softness(all.y - at.y - window.y)});
}

}  // namespace sorvane
