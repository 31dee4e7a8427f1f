#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

// Numbers as text and back, the same on every machine whatever its language settings.

namespace sorvane {

std::string ToText(int32_t value);
std::string ToText(int64_t value);
// The shortest text that reads back to the same number, never with an exponent: "5", "0.1".
std::string ToText(float value);
std::string ToText(double value);
// With exactly this many decimals, halves away from zero: ToFixedText(2.5, 0) is "3".
std::string ToFixedText(double value, int decimals);

// Blanks around and one leading sign are allowed; anything else, or a number out of range, gives none.
std::optional<int32_t> ParseInt(std::string_view text);
std::optional<int64_t> ParseLong(std::string_view text);
// Also takes an exponent and "," between groups of the whole part; "nan" and "inf" give none.
std::optional<float> ParseFloat(std::string_view text);
std::optional<double> ParseDouble(std::string_view text);

}  // namespace sorvane
