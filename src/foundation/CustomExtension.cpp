/*
 * Turns whole numbers into hexadecimal text and back, reads plain decimal digits, and adds with
 * limits. The 32-bit and 64-bit forms share one template each, which works on the unsigned type of
 * the same width so that negative numbers need no special cases.
 */
#include "foundation/CustomExtension.h"

#include <charconv>
#include <type_traits>

#include "foundation/Utf8.h"

namespace sorvane::CustomExtension {

namespace {

template <class Number>
std::string WriteHex(Number value) {
    using Digits = std::make_unsigned_t<Number>;
    // Negating in the unsigned type also works for the smallest number, which has no positive
    // counterpart: -2147483648 gives "-80000000".
    Digits magnitude = value < 0 ? Digits{0} - static_cast<Digits>(value) : static_cast<Digits>(value);
    char buffer[20];
    std::string text(buffer, std::to_chars(buffer, buffer + sizeof buffer, magnitude, 16).ptr);
    for (char& c : text)
        if (c >= 'a') c -= 'a' - 'A';
    return (value < 0 ? "-" : "") + text;
}

template <class Number>
std::optional<Number> ReadHex(std::string_view text) {
    bool negative = text.starts_with('-');
    if (negative) text.remove_prefix(1);
    text = Trim(text);
    const char* end = text.data() + text.size();
    std::make_unsigned_t<Number> digits;
    auto [stop, error] = std::from_chars(text.data(), end, digits, 16);
    // Refuses an empty text, trailing characters and a number too large for the width.
    if (error != std::errc() || stop != end) return std::nullopt;
    // "FFFFFFFF" becomes -1 as 32 bits, and "-FF" becomes -255.
    return static_cast<Number>(negative ? 0 - digits : digits);
}

}  // namespace

std::optional<int32_t> IntParseFast(std::string_view s) {
    uint32_t value = 0;
    for (char c : s) {
        if (c < '0' || c > '9') return std::nullopt;
        // Unsigned arithmetic makes the overflow well defined: "4294967297" comes out as 1.
        value = value * 10 + static_cast<uint32_t>(c - '0');
    }
    return static_cast<int32_t>(value);
}

float Clamp(float org, float change, float min, float max) {
    float value = org + change;
    return value > max ? max : value < min ? min : value;
}

std::string ToHexString(int32_t value) { return WriteHex(value); }
std::string ToHexString(int64_t value) { return WriteHex(value); }
std::optional<int32_t> HexToInt(std::string_view hexValue) { return ReadHex<int32_t>(hexValue); }
std::optional<int64_t> HexToLong(std::string_view hexValue) { return ReadHex<int64_t>(hexValue); }

}  // namespace sorvane::CustomExtension
