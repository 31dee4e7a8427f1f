#pragma once

#include <cstdint>
#include <initializer_list>
#include <string>
#include <string_view>
#include <vector>

#include "foundation/Base64.h"
#include "foundation/DateTime.h"
#include "foundation/Enumeration.h"
#include "foundation/NumberText.h"

// Text conversions for messages, tables and stored files.

namespace sorvane::StringExtension {

// "2026/1/5", "2026-01-05 8:30", "1/5/2026 8:30:00 AM" or the form in which dates travel; the smallest date for anything else.
DateTime ToDateTime(std::string_view str);

// A number, or one or more member names in exact letter case joined by "," whose values are combined bit by
// bit. None for anything else.
std::optional<int32_t> ToEnum(std::string_view str, const EnumNames& names);
template <NamedEnum E>
E ToEnum(std::string_view str) {
    return static_cast<E>(ToEnum(str, NamesOf(E{})).value_or(0));
}

// ---- lists of numbers ----

// One number for every piece between any of the separators.
std::vector<int> ToIntList(std::string_view str, std::initializer_list<std::string_view> splits, int defaultValue, bool keepsEmptyPieces);
// Ids and ranges of ids: "1,3-5,4,9" gives 1, 3, 4, 5, 9. What is malformed adds nothing.
std::vector<int> ToIntList(std::string_view str);
// Throws std::invalid_argument when a piece is no number.
std::vector<int> ToIntArray(std::string_view str, char split);

// ---- encodings ----

inline std::string Base64Encode(std::string_view str) { return ToBase64(str); }
// Throws std::invalid_argument for malformed text. For raw bytes use FromBase64.
std::string Base64Decode(std::string_view str);

// The form in which names travel: every UTF-8 byte as two upper-case hexadecimal digits, joined by "-".
std::string UTF8Encode(std::string_view s);
// The text, or the fallback for a text that is not in this form. Names pass themselves as fallback.
std::string TryUTF8Decode(std::string_view s, std::string_view fallback, char split = '-');
inline std::string UTF8Decode(std::string_view s, char split = '-') { return TryUTF8Decode(s, "", split); }

// 32 lower-case hexadecimal digits.
std::string MD5(std::string_view str);

// ---- pieces of text ----

// What stands between the separators, empty pieces too: always one piece more than there are separators.
std::vector<std::string_view> SplitAt(std::string_view str, char separator);

// Fills "{0}", "{1}" and so on, one index after the other.
std::string Interpolate(std::string str, const std::vector<std::string>& parameters);
std::string Replace(std::string str, std::string_view oldValue, std::string_view newValue);
std::string ReplaceAny(std::string str, const std::vector<std::string>& oldValues, std::string_view newValue);
bool ContainsAny(std::string_view str, const std::vector<std::string>& values);

// A pass phrase that nobody can guess.
std::string RandomString(int length);

// ---- nothing calls these: a number is read by ParseInt and its like in NumberText.h ----

// "True" or "False" in any letter case, blanks around.
bool ToBool(std::string_view str, bool defVal);
char ToChar(std::string_view str, char defVal);
uint8_t ToByte(std::string_view str, uint8_t defVal);
int16_t ToInt16(std::string_view str, int16_t defVal);
inline int32_t ToInt32(std::string_view str, int32_t defVal) { return ParseInt(str).value_or(defVal); }
inline int64_t ToInt64(std::string_view str, int64_t defVal) { return ParseLong(str).value_or(defVal); }
inline float ToFloat(std::string_view str, float defVal) { return ParseFloat(str).value_or(defVal); }
inline double ToDouble(std::string_view str, double defVal) { return ParseDouble(str).value_or(defVal); }

}  // namespace sorvane::StringExtension

namespace sorvane::StringCustomExtension {

// Replaces line breaks of every kind, and blanks too.
std::string RemoveLineEndings(std::string value, std::string_view replacement = {});
// True when either text ends (begins) with the other.
bool CustomEndsWith(std::string_view a, std::string_view b);
bool CustomStartsWith(std::string_view a, std::string_view b);

}  // namespace sorvane::StringCustomExtension
