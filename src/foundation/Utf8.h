#pragma once

#include <cstddef>
#include <string>
#include <string_view>

namespace sorvane {

// The length in bytes of the first character of a text that is not empty. Zero when the text does
// not begin with a whole, well-formed character.
size_t FirstCharacterLength(std::string_view text);

// Takes the first character off a text that is not empty: U+FFFD where that is malformed.
char32_t TakeLetter(std::string_view& text);

// Bytes from outside as text: every malformed sequence becomes U+FFFD.
std::string ReadUtf8(std::string bytes);

// How many 16-bit units a well-formed text takes in UTF-16, which the game's limits of length count.
size_t Utf16Length(std::string_view text);

// The letters A to Z become small, all else stays: for names compared without regard to letter case.
std::string LowerCase(std::string_view text);

// The text without the blanks at its ends.
std::string_view Trim(std::string_view text, std::string_view blanks = " \t\r\n\v\f");

}  // namespace sorvane
