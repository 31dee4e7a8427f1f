#pragma once

#include "foundation/Enumeration.h"

namespace sorvane {

// How a change runs its course: Smooth starts and ends gently, Step waits and then jumps.
SORVANE_ENUM(Easing, Linear, QuadOut, SineIn, SineOut, Smooth, Step)

// Progress 0..1 along the curve.
float Eased(Easing easing, float progress);

// So much of the way from one number, point or colour to another.
template <class Value>
Value Between(const Value& from, const Value& to, float part) {
    return from + (to - from) * part;
}

}  // namespace sorvane
