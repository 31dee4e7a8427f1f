/*
 * Shrinks and shifts the object at each step by as much as the screen's safe margins have changed
 * since the last.
 */
#include "engine/SafeArea.h"

#include "engine/Engine.h"
#include "engine/SceneObject.h"
#include "engine/Screen.h"

namespace sorvane {

// The object keeps its own margins besides.
void SafeArea::OnStep(float) {
    const Vector2 page = TheEngine().Screen.Size();
    const Rect safe = TheEngine().Screen.SafeArea();
    const std::array<float, 4> margins{safe.x, page.y - safe.y - safe.height, page.x - safe.x - safe.width, safe.y};
    if (margins == kept_) return;
    const auto change = [&](int side) { return margins[side] - kept_[side]; };
    const float left = change(0), top = change(1), right = change(2), bottom = change(3);
    const Vector2 pivot = Object().Pivot();
    Object().SetSizeDelta(Object().SizeDelta() - Vector2{left + right, top + bottom});
    // With pivot 0.5 and a left margin growing from 0 to 40, the width loses 40 and the pivot
    // moves by 40 - 0.5 * 40 = 20, so the right edge stays.
    Object().SetAnchoredPosition(Object().AnchoredPosition() + Vector2{left - pivot.x * (left + right), bottom - pivot.y * (top + bottom)});
    kept_ = margins;
}

}  // namespace sorvane
