/*
 * Reads colours from text and changes their brightness or saturation. The changes go through hue,
 * saturation and value: ToHsv splits the colour, one part is replaced, and FromHsv puts it
 * together with the old opacity.
 */
#include "foundation/Color.h"

#include <algorithm>
#include <charconv>
#include <cmath>
#include <cstdint>
#include <string>

#include "foundation/Utf8.h"

namespace sorvane {

namespace {

const struct {
    std::string_view Name;
    Color Value;
} kNames[] = {
    {"white", {1, 1, 1}},         {"black", {0, 0, 0}},
    {"grey", {0.5f, 0.5f, 0.5f}}, {"gray", {0.5f, 0.5f, 0.5f}},
    {"red", {1, 0, 0}},           {"green", {0, 0.5f, 0}},
    {"blue", {0, 0, 1}},          {"yellow", {1, 1, 0}},
    {"orange", {1, 0.65f, 0}},    {"brown", {0.65f, 0.16f, 0.16f}},
    {"purple", {0.5f, 0, 0.5f}},  {"cyan", {0, 1, 1}},
    {"magenta", {1, 0, 1}},       {"lime", {0, 1, 0}},
};

}  // namespace

std::optional<Color> ParseColor(std::string_view text) {
    if (text.starts_with('#')) {
        uint32_t bits = 0;
        auto [end, error] = std::from_chars(text.data() + 1, text.data() + text.size(), bits, 16);
        // The number must reach the end of the text, which rules out stray characters, and the
        // length must be that of six or eight digits.
        if (error != std::errc() || end != text.data() + text.size() || (text.size() != 7 && text.size() != 9)) return std::nullopt;
        // Six digits get full opacity, so both forms are read alike: "#FF8000" becomes 0xFF8000FF,
        // giving red 1, green 0.502, blue 0 and opacity 1.
        if (text.size() == 7) bits = bits << 8 | 0xFF;
        auto part = [bits](int shift) { return static_cast<float>(bits >> shift & 0xFF) / 255; };
        return Color{part(24), part(16), part(8), part(0)};
    }
    const std::string name = LowerCase(text);
    for (const auto& entry : kNames)
        if (entry.Name == name) return entry.Value;
    return std::nullopt;
}

namespace ColorExtension {

namespace {

// Hue, saturation and value from 0 to 1; a grey has hue 0 and saturation 0.
struct Hsv {
    float hue = 0, saturation = 0, value = 0;
};

Hsv ToHsv(Color color) {
    float value = std::max({color.r, color.g, color.b});
    float range = value - std::min({color.r, color.g, color.b});
    // A grey has no strongest channel, and the divisions by range below would be by zero.
    if (range <= 0) return {0, 0, value};
    // The strongest channel picks the third of the colour circle, the other two the place in it.
    // {0, 0.5, 0} gives 0 + 2 = 2 sixths, hue 1/3. Between red and magenta the result is negative
    // and is turned once round.
    float sixths = value == color.r   ? (color.g - color.b) / range
                   : value == color.g ? (color.b - color.r) / range + 2
                                      : (color.r - color.g) / range + 4;
    return {(sixths < 0 ? sixths + 6 : sixths) / 6, range / value, value};
}

Color FromHsv(Hsv color, float alpha) {
    // The offsets 5, 3 and 1 shift one curve for red, green and blue. At hue 1/3 the places are 1,
    // 5 and 3, so green keeps the full value and the others drop by the saturation.
    auto channel = [&](float offset) {
        float place = std::fmod(offset + color.hue * 6, 6.f);
        return color.value * (1 - color.saturation * std::clamp(std::min(place, 4 - place), 0.f, 1.f));
    };
    return {channel(5), channel(3), channel(1), alpha};
}

}  // namespace

Color SetBrightness(Color origin, float brightness) {
    Hsv color = ToHsv(origin);
    color.value = brightness;
    return FromHsv(color, origin.a);
}

Color SetBrightnessPercentage(Color origin, float mod) { return SetBrightness(origin, ToHsv(origin).value * mod); }

Color SetSaturation(Color origin, float value) {
    Hsv color = ToHsv(origin);
    // A grey arrives with hue 0, so giving it saturation tints it red.
    color.saturation = value;
    return FromHsv(color, origin.a);
}

}  // namespace ColorExtension

}  // namespace sorvane
