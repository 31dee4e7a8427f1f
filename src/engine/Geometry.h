#pragma once

#include <initializer_list>

#include "foundation/Vector.h"

namespace sorvane {

// An upright rectangle, given by its lower left corner and its size.
struct Rect {
    float x = 0, y = 0, width = 0, height = 0;

    bool operator==(const Rect&) const = default;
    bool Contains(Vector2 point) const { return point.x >= x && point.x < x + width && point.y >= y && point.y < y + height; }
    Vector2 Center() const { return {x + width / 2, y + height / 2}; }
    bool IsEmpty() const { return width <= 0 || height <= 0; }
};

// What lies in both; of no width or height when that is nothing.
Rect Overlap(const Rect& a, const Rect& b);
// The smallest that holds all of the points.
Rect BoxAround(std::initializer_list<Vector2> points);

// Moves, turns and scales points: x' = a x + c y + tx, y' = b x + d y + ty.
struct Transform {
    float a = 1, b = 0, c = 0, d = 1, tx = 0, ty = 0;

    bool operator==(const Transform&) const = default;
    bool IsUpright() const { return b == 0 && c == 0; }
    Vector2 operator()(Vector2 point) const { return {a * point.x + c * point.y + tx, b * point.x + d * point.y + ty}; }
    // First the inner one, then this.
    Transform operator*(const Transform& inner) const;
    // The way back; the zero transform when a scale of zero has lost the way.
    Transform Inverse() const;
};

}  // namespace sorvane
