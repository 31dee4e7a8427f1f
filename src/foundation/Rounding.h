#pragma once

#include <cmath>
#include <cstdint>

// The ways in which the rules turn a fraction into a whole number. Each has a result at every
// input: beyond the range of int the nearest int, and 0 for what is not a number.

namespace sorvane {

inline int ToIntSaturated(double whole) {
    if (std::isnan(whole)) return 0;
    if (whole <= INT32_MIN) return INT32_MIN;
    if (whole >= INT32_MAX) return INT32_MAX;
    return static_cast<int>(whole);
}

// Toward minus infinity: -3.5 gives -4.
inline int FloorToInt(float value) { return ToIntSaturated(std::floor(value)); }
inline int FloorToInt(double value) { return ToIntSaturated(std::floor(value)); }
// Toward plus infinity: 3.2 gives 4.
inline int CeilToInt(float value) { return ToIntSaturated(std::ceil(value)); }
inline int CeilToInt(double value) { return ToIntSaturated(std::ceil(value)); }
// Toward zero: -3.5 gives -3.
inline int TruncateToInt(float value) { return ToIntSaturated(std::trunc(value)); }
inline int TruncateToInt(double value) { return ToIntSaturated(std::trunc(value)); }

// To the nearest, halves to the even neighbour: 2.5 gives 2, 3.5 gives 4.
inline int RoundHalfToEven(double value) {
    double below = std::floor(value);
    double rest = value - below;
    if (rest > 0.5 || (rest == 0.5 && std::fmod(below, 2.0) != 0.0)) below += 1;
    return ToIntSaturated(below);
}

// To the nearest, halves away from zero: 2.5 gives 3, -2.5 gives -3.
inline int RoundHalfAway(double value) { return ToIntSaturated(std::round(value)); }

// Limits a value to low..high; high wins nothing when the two cross: below low is always low.
template <class T>
constexpr T Clamp(T value, T low, T high) {
    return value < low ? low : value > high ? high : value;
}

}  // namespace sorvane
