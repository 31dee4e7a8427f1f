/*
 * Converts between bytes and Base64 text, three bytes to four digits of six bits. Encoding sizes
 * the text beforehand and fills it from the front. Decoding takes whole groups in a fast loop and
 * falls back to one character at a time around blanks, padding and bad characters, returning to
 * the fast loop once a group is complete.
 */
#include "foundation/Base64.h"

#include <array>
#include <cstdint>

namespace sorvane {

namespace {

constexpr char kDigits[] = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789+/";
// Both marks have the top bit set, which no digit value from 0 to 63 has, so one test on several
// values joined by OR finds either.
constexpr uint8_t kOther = 0x80, kBlank = 0x81;

// The value of each digit; kBlank or kOther for the rest.
constexpr std::array<uint8_t, 256> kValues = [] {
    std::array<uint8_t, 256> values{};
    values.fill(kOther);
    for (uint8_t i = 0; i < 64; ++i) values[static_cast<uint8_t>(kDigits[i])] = i;
    for (char blank : {' ', '\t', '\r', '\n'}) values[static_cast<uint8_t>(blank)] = kBlank;
    return values;
}();

}  // namespace

std::string ToBase64(std::string_view bytes) {
    // The text starts out as all "=", so the tail below writes only its digits and the padding is
    // already there. Four bytes give (4 + 2) / 3 * 4 = 8 characters, the last two of them "=".
    std::string text((bytes.size() + 2) / 3 * 4, '=');
    char* out = text.data();
    auto byte = [&](size_t at) { return static_cast<uint32_t>(static_cast<uint8_t>(bytes[at])); };
    size_t i = 0;
    for (; i + 3 <= bytes.size(); i += 3) {
        uint32_t group = byte(i) << 16 | byte(i + 1) << 8 | byte(i + 2);
        for (int shift = 18; shift >= 0; shift -= 6) *out++ = kDigits[group >> shift & 63];
    }
    if (i < bytes.size()) {
        bool two = i + 2 == bytes.size();
        uint32_t group = byte(i) << 16 | (two ? byte(i + 1) << 8 : 0);
        *out++ = kDigits[group >> 18];
        *out++ = kDigits[group >> 12 & 63];
        if (two) *out++ = kDigits[group >> 6 & 63];
    }
    return text;
}

std::optional<std::string> FromBase64(std::string_view text) {
    std::string bytes(text.size() / 4 * 3 + 3, '\0');
    char* out = bytes.data();
    auto value = [&](size_t at) { return static_cast<uint32_t>(kValues[static_cast<uint8_t>(text[at])]); };
    auto put = [&](uint32_t group, int count) {
        for (int shift = 16; count-- > 0; shift -= 8) *out++ = static_cast<char>(group >> shift);
    };
    size_t i = 0;
    uint32_t group = 0;
    int digits = 0, fills = 0;
    while (i < text.size()) {
        // Whole groups of four digits, until something else turns up.
        for (; digits == 0 && i + 4 <= text.size(); i += 4) {
            uint32_t a = value(i), b = value(i + 1), c = value(i + 2), d = value(i + 3);
            // Leaves i at the start of the group, so the slow path below sees the same four
            // characters again.
            if ((a | b | c | d) & kOther) break;
            put(a << 18 | b << 12 | c << 6 | d, 3);
        }
        if (i == text.size()) break;
        uint32_t next = value(i);
        if (text[i++] == '=') {
            // Padding needs at least two digits before it, since one digit holds less than a byte.
            // The digit count is not reset after padding, so only blanks may follow a padded
            // group.
            if (digits + ++fills > 4 || digits < 2) return std::nullopt;
        } else if (next != kBlank) {
            if (next == kOther || fills > 0) return std::nullopt;
            group = group << 6 | next;
            if (++digits == 4) {
                put(group, 3);
                group = digits = 0;
            }
        }
    }
    if (digits + fills != 0 && digits + fills != 4) return std::nullopt;
    // Moves a short group to where a full one would stand. "TQ==" has the digits 19 and 16, so
    // group is 0x4D0; shifted by 12 it is 0x4D0000, and the one byte put is 0x4D, "M".
    if (digits > 0) put(group << 6 * fills, digits - 1);
    bytes.resize(out - bytes.data());
    return bytes;
}

}  // namespace sorvane
