#include "foundation/NumberText.h"

#include <charconv>
#include <cmath>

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

// Removes blanks around the text and a leading plus sign. None when nothing sound is left.
std::optional<std::string_view> Digits(std::string_view text) {
    constexpr std::string_view kBlanks = " \t\r\n\v\f";
    size_t first = text.find_first_not_of(kBlanks);
    if (first == std::string_view::npos) return std::nullopt;
    text = text.substr(first, text.find_last_not_of(kBlanks) - first + 1);
    if (text.front() == '+') {
        text.remove_prefix(1);
        if (text.empty() || text.front() == '-') return std::nullopt;
    }
    return text;
}

template <class T>
std::optional<T> Whole(std::string_view text) {
    std::optional<std::string_view> digits = Digits(text);
    if (!digits) return std::nullopt;
    T value{};
    auto [end, error] = std::from_chars(digits->data(), digits->data() + digits->size(), value);
    if (error != std::errc() || end != digits->data() + digits->size()) return std::nullopt;
    return value;
}

template <class T>
std::optional<T> Fraction(std::string_view text) {
    std::optional<std::string_view> digits = Digits(text);
    if (!digits) return std::nullopt;
    std::string joined;
    if (digits->find(',') != std::string_view::npos) {
        size_t wholePart = digits->find_first_of(".eE");
        if (digits->front() == ',' || digits->find(',', wholePart) != std::string_view::npos) return std::nullopt;
        for (char c : *digits)
            if (c != ',') joined += c;
        digits = joined;
    }
    T value{};
    auto [end, error] = std::from_chars(digits->data(), digits->data() + digits->size(), value);
    if (error != std::errc() || end != digits->data() + digits->size() || !std::isfinite(value)) return std::nullopt;
    return value;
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

std::optional<int32_t> ParseInt(std::string_view text) { return Whole<int32_t>(text); }
std::optional<int64_t> ParseLong(std::string_view text) { return Whole<int64_t>(text); }
std::optional<float> ParseFloat(std::string_view text) { return Fraction<float>(text); }
std::optional<double> ParseDouble(std::string_view text) { return Fraction<double>(text); }

}  // namespace sorvane
