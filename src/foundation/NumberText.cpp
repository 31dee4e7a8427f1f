#include "foundation/NumberText.h"

#include <charconv>
#include <cmath>

#include "foundation/Utf8.h"

namespace sorvane {

namespace {

template <class T>
std::string Shortest(T value) {
    if (std::isnan(value)) return "NaN";
    if (std::isinf(value)) return value > 0 ? "Infinity" : "-Infinity";
    if (value == 0) return "0";
    char buffer[400];
    auto end = std::to_chars(buffer, buffer + sizeof buffer, value, std::chars_format::fixed).ptr;
    return {buffer, end};
}

// Removes blanks around the text and a leading plus sign; empty when another sign follows.
std::string_view Digits(std::string_view text) {
    text = Trim(text);
    if (!text.starts_with('+')) return text;
    text.remove_prefix(1);
    return text.starts_with('-') ? std::string_view() : text;
}

// Reads a number that takes up the whole text.
template <class T>
std::optional<T> Read(std::string_view digits) {
    T value{};
    auto [end, error] = std::from_chars(digits.data(), digits.data() + digits.size(), value);
    return error == std::errc() && end == digits.data() + digits.size() ? std::optional(value) : std::nullopt;
}

template <class T>
std::optional<T> Fraction(std::string_view text) {
    std::string_view digits = Digits(text);
    std::string joined;
    if (digits.find(',') != std::string_view::npos) {
        size_t wholePart = digits.find_first_of(".eE");
        if (digits.starts_with(',') || digits.find(',', wholePart) != std::string_view::npos) return std::nullopt;
        joined = digits;
        std::erase(joined, ',');
        digits = joined;
    }
    std::optional<T> value = Read<T>(digits);
    return value && std::isfinite(*value) ? value : std::nullopt;
}

}  // namespace

std::string ToText(int32_t value) { return std::to_string(value); }
std::string ToText(int64_t value) { return std::to_string(value); }
std::string ToText(float value) { return Shortest(value); }
std::string ToText(double value) { return Shortest(value); }

std::string ToFixedText(double value, int decimals) {
    if (!std::isfinite(value)) return Shortest(value);
    // The nearest double of a tie such as 0.125 is exact, so only true ties need the push away from zero.
    double scale = std::pow(10.0, decimals);
    double scaled = value * scale;
    if (std::fabs(scaled) < 1e15) value = std::round(scaled) / scale;
    char buffer[400];
    auto end = std::to_chars(buffer, buffer + sizeof buffer, value, std::chars_format::fixed, decimals).ptr;
    return {buffer, end};
}

std::optional<int32_t> ParseInt(std::string_view text) { return Read<int32_t>(Digits(text)); }
std::optional<int64_t> ParseLong(std::string_view text) { return Read<int64_t>(Digits(text)); }
std::optional<float> ParseFloat(std::string_view text) { return Fraction<float>(text); }
std::optional<double> ParseDouble(std::string_view text) { return Fraction<double>(text); }

}  // namespace sorvane
