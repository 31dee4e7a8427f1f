/*
 * Bends linear progress along a curve, after holding it to 0..1.
 */
#include "engine/Easing.h"

#include <algorithm>
#include <cmath>
#include <numbers>

namespace sorvane {

float Eased(Easing easing, float progress) {
    constexpr float quarter = std::numbers::pi_v<float> / 2;
    const float t = std::clamp(progress, 0.0f, 1.0f);
    // The ends return exactly, without rounding from the sines. Step gives 0 everywhere else and
    // reaches its 1 only here.
    if (t == 0 || t == 1) return t;
    switch (easing) {
        case Easing::QuadOut: return t * (2 - t);
        case Easing::SineIn: return 1 - std::cos(t * quarter);
        case Easing::SineOut: return std::sin(t * quarter);
        case Easing::Smooth: return t * t * (3 - 2 * t);
        case Easing::Step: return 0;
        default: return t;
    }
}

}  // namespace sorvane
