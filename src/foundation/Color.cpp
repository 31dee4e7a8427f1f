#include "foundation/Color.h"

#include <algorithm>
#include <cmath>

namespace sorvane::ColorExtension {

namespace {

// Hue, saturation and value from 0 to 1; a grey has hue 0 and saturation 0.
struct Hsv {
    float hue = 0, saturation = 0, value = 0;
};

Hsv ToHsv(Color color) {
    float value = std::max({color.r, color.g, color.b});
    float range = value - std::min({color.r, color.g, color.b});
    if (range <= 0) return {0, 0, value};
    float sixths = value == color.r   ? (color.g - color.b) / range
                   : value == color.g ? (color.b - color.r) / range + 2
                                      : (color.r - color.g) / range + 4;
    return {(sixths < 0 ? sixths + 6 : sixths) / 6, range / value, value};
}

Color FromHsv(Hsv color, float alpha) {
    auto channel = [&](float offset) {
        float place = std::fmod(offset + color.hue * 6, 6.f);
        return color.value * (1 - color.saturation * std::clamp(std::min(place, 4 - place), 0.f, 1.f));
    };
    return {channel(5), channel(3), channel(1), alpha};
}

}  // namespace

Color SetBrightness(Color origin, float Brightness) {
    Hsv color = ToHsv(origin);
    color.value = Brightness;
    return FromHsv(color, origin.a);
}

Color SetBrightnessPercentage(Color origin, float mod) { return SetBrightness(origin, ToHsv(origin).value * mod); }

Color SetSaturation(Color origin, float value) {
    Hsv color = ToHsv(origin);
    color.saturation = value;
    return FromHsv(color, origin.a);
}

}  // namespace sorvane::ColorExtension
