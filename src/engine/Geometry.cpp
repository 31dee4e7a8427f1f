#include "engine/Geometry.h"

namespace sorvane {

Transform Transform::operator*(const Transform& inner) const {
    const Vector2 origin = (*this)({inner.tx, inner.ty});
    return {a * inner.a + c * inner.b, b * inner.a + d * inner.b, a * inner.c + c * inner.d, b * inner.c + d * inner.d, origin.x, origin.y};
}

Transform Transform::Inverse() const {
    const float area = a * d - b * c;
    if (area == 0) return {0, 0, 0, 0, 0, 0};
    const Transform turned{d / area, -b / area, -c / area, a / area, 0, 0};
    const Vector2 origin = turned({-tx, -ty});
    return {turned.a, turned.b, turned.c, turned.d, origin.x, origin.y};
}

}  // namespace sorvane
