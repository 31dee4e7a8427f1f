/*
 * Checks, repairs and measures UTF-8 text. FirstSequence judges one character at a time, and
 * FirstCharacterLength, TakeLetter and ReadUtf8 build on its verdict; it reads the first byte
 * unasked, so the text handed to it must not be empty.
 */
#include "foundation/Utf8.h"

#include <cstdint>
#include <cstring>

namespace sorvane {

namespace {

// The length is at least 1 even for a malformed piece, so a loop that skips by it always moves on.
struct Sequence {
    size_t length;
    bool isWhole;
};

// The first character, or the longest piece of one that something malformed cuts short.
Sequence FirstSequence(std::string_view text) {
    auto byte = [&](size_t at) { return static_cast<uint8_t>(text[at]); };
    uint8_t first = byte(0);
    if (first < 0x80) return {1, true};
    // 0x80 to 0xC1 and 0xF5 to 0xFF cannot begin a character and give 0.
    size_t length = first >= 0xC2 && first < 0xE0 ? 2 : first >= 0xE0 && first < 0xF0 ? 3 : first >= 0xF0 && first < 0xF5 ? 4 : 0;
    if (length == 0) return {1, false};
    // The second byte keeps out longer forms than needed, surrogates, and numbers beyond the last character.
    uint8_t low = first == 0xE0 ? 0xA0 : first == 0xF0 ? 0x90 : 0x80;
    uint8_t high = first == 0xED ? 0x9F : first == 0xF4 ? 0x8F : 0xBF;
    // The narrower limits hold for the second byte only; the step resets them. E2 82 41 stops at
    // the third byte and gives a malformed piece of length 2.
    for (size_t i = 1; i < length; ++i, low = 0x80, high = 0xBF)
        if (i >= text.size() || byte(i) < low || byte(i) > high) return {i, false};
    return {length, true};
}

// How many bytes from a place on are plain ASCII, in steps of eight.
size_t AsciiRun(std::string_view text, size_t from) {
    // Stops before the first block of eight with a high bit, or when fewer than eight bytes
    // remain. A result of 0 therefore does not mean that the next byte is no ASCII.
    size_t at = from;
    for (uint64_t eight; at + 8 <= text.size(); at += 8) {
        // Copied because the place may not be aligned for a 64-bit read.
        std::memcpy(&eight, text.data() + at, 8);
        if (eight & 0x8080808080808080u) break;
    }
    return at - from;
}

}  // namespace

size_t FirstCharacterLength(std::string_view text) {
    Sequence sequence = FirstSequence(text);
    return sequence.isWhole ? sequence.length : 0;
}

char32_t TakeLetter(std::string_view& text) {
    const auto [length, isWhole] = FirstSequence(text);
    const auto first = static_cast<uint8_t>(text[0]);
    // Strips the length marks from the first byte; each further byte adds six bits. E2 82 AC gives
    // 2, then 0x82, then 0x20AC.
    char32_t letter = length == 1 ? first : first & (0xFF >> (length + 1));
    for (size_t i = 1; i < length; ++i) letter = letter << 6 | (static_cast<uint8_t>(text[i]) & 0x3F);
    text.remove_prefix(length);
    return isWhole ? letter : 0xFFFD;
}

// Continuation bytes count nothing, and a four-byte character counts two, for its surrogate pair.
// Expects well-formed text.
size_t Utf16Length(std::string_view text) {
    size_t units = 0;
    for (char c : text) {
        const auto byte = static_cast<uint8_t>(c);
        units += (byte & 0xC0) == 0x80 ? 0 : byte >= 0xF0 ? 2 : 1;
    }
    return units;
}

// Puts one U+FFFD in place of each malformed piece and copies the good stretches between them:
// "a", 0xFF, "b" becomes "a", U+FFFD, "b".
std::string ReadUtf8(std::string bytes) {
    std::string text;
    size_t copied = 0;
    for (size_t at = 0; at < bytes.size();) {
        if (size_t run = AsciiRun(bytes, at)) {
            at += run;
            continue;
        }
        Sequence sequence = FirstSequence(std::string_view(bytes).substr(at));
        if (!sequence.isWhole) {
            text.append(bytes, copied, at - copied);
            text += "\uFFFD";
            copied = at + sequence.length;
        }
        at += sequence.length;
    }
    // Still 0 only if nothing was replaced, so the text goes back without a copy being built.
    if (copied == 0) return bytes;
    text.append(bytes, copied);
    return text;
}

// Changes ASCII letters only; bytes of longer characters stay as they are.
std::string LowerCase(std::string_view text) {
    std::string lower(text);
    for (char& c : lower)
        if (c >= 'A' && c <= 'Z') c = static_cast<char>(c + 32);
    return lower;
}

// The result points into the given text, which must outlive it.
std::string_view Trim(std::string_view text, std::string_view blanks) {
    size_t first = text.find_first_not_of(blanks);
    if (first == std::string_view::npos) return {};
    return text.substr(first, text.find_last_not_of(blanks) - first + 1);
}

}  // namespace sorvane
