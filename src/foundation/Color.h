#pragma once

#include <optional>
#include <string_view>

namespace sorvane {

// Red, green, blue and opacity, each from 0 to 1.
struct Color {
    float r = 0, g = 0, b = 0, a = 1;

    bool operator==(const Color&) const = default;
    friend Color operator+(const Color& a, const Color& b) { return {a.r + b.r, a.g + b.g, a.b + b.b, a.a + b.a}; }
    friend Color operator-(const Color& a, const Color& b) { return {a.r - b.r, a.g - b.g, a.b - b.b, a.a - b.a}; }
    friend Color operator*(const Color& a, float scale) { return {a.r * scale, a.g * scale, a.b * scale, a.a * scale}; }
    // As light through tinted glass.
    friend Color operator*(const Color& a, const Color& b) { return {a.r * b.r, a.g * b.g, a.b * b.b, a.a * b.a}; }
};

// "#RRGGBB", "#RRGGBBAA" or a name such as "yellow", in either letter case.
std::optional<Color> ParseColor(std::string_view text);

namespace ColorExtension {

// The same colour with another opacity; for fades and highlights.
inline Color Alpha(Color color, float alpha) { return {color.r, color.g, color.b, alpha}; }

// These keep hue and opacity.
Color SetBrightness(Color origin, float brightness);
Color SetBrightnessPercentage(Color origin, float mod);
Color SetSaturation(Color origin, float value);

}  // namespace ColorExtension

}  // namespace sorvane
