#include "foundation/Color.h"

#include <algorithm>
#include <charconv>
#include <cstdint>
#include <string>

namespace sorvane {

namespace {

const struct {
    std::string_view Name;
    Color Value;
} kNames[] = {
    {"white", {1, 1, 1, 1}},         {"black", {0, 0, 0, 1}},
    {"grey", {0.5f, 0.5f, 0.5f, 1}}, {"gray", {0.5f, 0.5f, 0.5f, 1}},
    {"red", {1, 0, 0, 1}},           {"green", {0, 0.5f, 0, 1}},
    {"blue", {0, 0, 1, 1}},          {"yellow", {1, 1, 0, 1}},
    {"orange", {1, 0.65f, 0, 1}},    {"brown", {0.65f, 0.16f, 0.16f, 1}},
    {"purple", {0.5f, 0, 0.5f, 1}},  {"cyan", {0, 1, 1, 1}},
    {"magenta", {1, 0, 1, 1}},       {"lime", {0, 1, 0, 1}},
};

}  // namespace

std::optional<Color> Color::Parse(std::string_view text) {
    if (text.starts_with('#')) {
        uint32_t bits = 0;
        auto [end, error] = std::from_chars(text.data() + 1, text.data() + text.size(), bits, 16);
        if (error != std::errc() || end != text.data() + text.size()) return std::nullopt;
        if (text.size() == 7)
            bits = bits << 8 | 0xFF;
        else if (text.size() != 9)
            return std::nullopt;
        auto part = [bits](int shift) { return static_cast<float>(bits >> shift & 0xFF) / 255; };
        return Color{part(24), part(16), part(8), part(0)};
    }
    std::string name(text);
    std::transform(name.begin(), name.end(), name.begin(), [](char c) { return c >= 'A' && c <= 'Z' ? static_cast<char>(c + 32) : c; });
    for (const auto& entry : kNames)
        if (entry.Name == name) return entry.Value;
    return std::nullopt;
}

}  // namespace sorvane
