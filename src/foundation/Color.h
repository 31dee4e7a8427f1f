#pragma once

#include <optional>
#include <string_view>

namespace sorvane {

// Red, green, blue and opacity, each from 0 to 1.
struct Color {
    float r = 1, g = 1, b = 1, a = 1;

    bool operator==(const Color&) const = default;

    // "#RRGGBB", "#RRGGBBAA" or a name such as "yellow", in either letter case.
    static std::optional<Color> Parse(std::string_view text);
};

}  // namespace sorvane
