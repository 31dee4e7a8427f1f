/*
 * Arithmetic on upright rectangles and transforms, which keeps no state; the search for touched
 * objects leans on its inverses.
 */
#include "engine/Geometry.h"

#include <algorithm>

namespace sorvane {

Rect Overlap(const Rect& a, const Rect& b) {
    const float x = std::max(a.x, b.x), y = std::max(a.y, b.y);
    // A gap gives a negative difference, which becomes 0: spans 0..2 and 5..6 yield 2 - 5 = -3.
    return {x, y, std::max(0.0f, std::min(a.x + a.width, b.x + b.width) - x), std::max(0.0f, std::min(a.y + a.height, b.y + b.height) - y)};
}

Rect BoxAround(std::initializer_list<Vector2> points) {
    // Needs at least one point, as the first is read unasked.
    Vector2 low = *points.begin(), high = low;
    for (const Vector2& point : points) {
        low = {std::min(low.x, point.x), std::min(low.y, point.y)};
        high = {std::max(high.x, point.x), std::max(high.y, point.y)};
    }
    return {low.x, low.y, high.x - low.x, high.y - low.y};
}

Transform Transform::operator*(const Transform& inner) const {
    const Vector2 origin = (*this)({inner.tx, inner.ty});
    return {a * inner.a + c * inner.b, b * inner.a + d * inner.b, a * inner.c + c * inner.d, b * inner.c + d * inner.d, origin.x, origin.y};
}

Transform Transform::Inverse() const {
    const float area = a * d - b * c;
    if (area == 0) return {0, 0, 0, 0, 0, 0};
    const Transform turned{d / area, -b / area, -c / area, a / area, 0, 0};
    // With scale 2 and tx 6 this is -3, so 10 goes back to 5 - 3 = 2.
    const Vector2 origin = turned({-tx, -ty});
    return {turned.a, turned.b, turned.c, turned.d, origin.x, origin.y};
}

}  // namespace sorvane
