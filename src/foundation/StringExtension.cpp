/*
 * Converts texts to numbers, lists, dates and encodings, and cuts or replaces pieces of them.
 * Split and SplitAt return views into the caller's text, which must outlive the pieces. Replace
 * also does the work of Interpolate, ReplaceAny and RemoveLineEndings, and Hex that of UTF8Encode
 * and MD5. Bad input is answered in different ways, by a fallback, by an empty result or by
 * std::invalid_argument, so callers must know which one they get.
 */
#include "foundation/StringExtension.h"

#include <algorithm>
#include <charconv>
#include <limits>
#include <stdexcept>

#include "foundation/Crypto.h"
#include "foundation/OrderedSet.h"
#include "foundation/Utf8.h"

namespace sorvane::StringExtension {

namespace {

// 24 capitals without I and O, 26 small letters, punctuation without quotes but with ":" twice, 10 digits.
constexpr std::string_view Password_Characters =
    "ABCDEFGHJKLMNPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz!#$%&()*+,-./::;<=>?@[\\]^_`{|}~0123456789";
// RandomString draws from twice this number of byte values, so the set may grow to 128 characters
// at most before the double exceeds a byte.
static_assert(Password_Characters.size() == 91);

// At each place the first matching separator in list order wins, so a longer one must stand before
// one that it begins with. "a,,b" cut at "," gives "a", "", "b", or "a", "b" without empty pieces.
std::vector<std::string_view> Split(std::string_view text, std::initializer_list<std::string_view> separators, bool keepsEmptyPieces) {
    std::vector<std::string_view> pieces;
    auto add = [&](std::string_view piece) {
        if (keepsEmptyPieces || !piece.empty()) pieces.push_back(piece);
    };
    size_t begin = 0;
    for (size_t at = 0; at < text.size();) {
        // An empty separator is passed over; it would match everywhere and never move the scan on.
        auto separator = std::find_if(separators.begin(), separators.end(),
                                      [&](std::string_view s) { return !s.empty() && text.substr(at).starts_with(s); });
        if (separator == separators.end()) {
            ++at;
            continue;
        }
        add(text.substr(begin, at - begin));
        begin = at += separator->size();
    }
    // What follows the last separator, or the whole text when there is none.
    add(text.substr(begin));
    return pieces;
}

std::string Hex(std::string_view bytes, const char* digits, std::string_view between) {
    std::string text;
    text.reserve(bytes.size() * (2 + between.size()));
    for (char c : bytes) {
        if (!text.empty()) text += between;
        // The cast keeps a byte from 0x80 on from being a negative index where char is signed:
        // 0xC3 gives digits 12 and 3.
        text += digits[static_cast<uint8_t>(c) >> 4];
        text += digits[c & 15];
    }
    return text;
}

// Reads a full 32-bit number first and then checks the range, so "300" as uint8_t gives the
// fallback and not 44.
template <class Number>
Number Narrow(std::string_view text, Number fallback) {
    std::optional<int32_t> value = ParseInt(text);
    bool fits = value && *value >= std::numeric_limits<Number>::min() && *value <= std::numeric_limits<Number>::max();
    return fits ? static_cast<Number>(*value) : fallback;
}

}  // namespace

// Only the two words decide; for another text, such as "yes", the default stands.
bool ToBool(std::string_view str, bool defVal) {
    const std::string word = LowerCase(Trim(str));
    return word == "true" || (word != "false" && defVal);
}

// Counts bytes, so a letter outside ASCII gives the default.
char ToChar(std::string_view str, char defVal) { return str.size() == 1 ? str.front() : defVal; }
uint8_t ToByte(std::string_view str, uint8_t defVal) { return Narrow(str, defVal); }
int16_t ToInt16(std::string_view str, int16_t defVal) { return Narrow(str, defVal); }

DateTime ToDateTime(std::string_view str) {
    str = Trim(str);
    if (std::optional<DateTime> value = DateTime::Parse(str)) return *value;
    // Brings other forms to that of Parse: the year first, two digits everywhere, 24 hours, and seconds.
    std::vector<std::string_view> pieces = Split(str, {" ", "T"}, false);
    int half = -1;  // of the day, in hours; it stands before or after the clock
    std::erase_if(pieces, [&](std::string_view piece) {
        const int named = piece == "AM" || piece == "上午" ? 0 : piece == "PM" || piece == "下午" ? 12 : -1;
        // The maximum keeps a half already found when later pieces yield -1.
        half = std::max(half, named);
        return named >= 0;
    });
    if (pieces.empty() || pieces.size() > 2) return {};
    // Empty pieces are kept so that "1/5//2026" has four parts and is rejected below.
    std::vector<std::string_view> parts = Split(pieces[0], {"/", "-"}, true);
    std::vector<std::string_view> clock = pieces.size() == 2 ? Split(pieces[1], {":"}, true) : std::vector<std::string_view>{"0", "0"};
    if (parts.size() != 3 || clock.size() < 2 || clock.size() > 3) return {};
    // A four-digit last part means month, day, year: 1, 5, 2026 becomes 2026, 1, 5.
    if (parts[2].size() == 4) std::ranges::rotate(parts, parts.begin() + 2);
    std::string hour(clock[0]);
    // 12 AM gives 12 % 12 + 0 = 0, 12 PM gives 12 and 1 PM gives 13. An hour above 12 is taken as
    // a 24-hour one and stays.
    if (const int number = ParseInt(hour).value_or(-1); half >= 0 && number >= 0 && number <= 12) hour = ToText(number % 12 + half);
    auto two = [](std::string_view digits) { return (digits.size() == 1 ? "0" : "") + std::string(digits); };
    // "1/5/2026 8:30:00 AM" arrives here as "2026-01-05T08:30:00". Parts that are no digits pass
    // through and are left for Parse to judge.
    std::string text = std::string(parts[0]) + "-" + two(parts[1]) + "-" + two(parts[2]) + "T" + two(hour) + ":" + two(clock[1]) + ":" +
                       (clock.size() == 3 ? two(clock[2]) : "00");
    return DateTime::Parse(text).value_or(DateTime{});
}

std::optional<int32_t> ToEnum(std::string_view str, const EnumNames& names) {
    str = Trim(str);
    // A number is returned as it stands, without a look at the names.
    if (std::optional<int32_t> number = ParseInt(str)) return number;
    int32_t combined = 0;
    for (std::string_view piece : SplitAt(str, ',')) {
        std::optional<int32_t> value = names.Find(Trim(piece));
        // One unknown name spoils the whole text; names with the values 1 and 4 together give 5.
        if (!value) return std::nullopt;
        combined |= *value;
    }
    return combined;
}

// A piece that is no number still takes its place: "1,x,3" with default 0 gives 1, 0, 3.
std::vector<int> ToIntList(std::string_view str, std::initializer_list<std::string_view> splits, int defaultValue, bool keepsEmptyPieces) {
    std::vector<int> numbers;
    for (std::string_view piece : Split(str, splits, keepsEmptyPieces)) numbers.push_back(ParseInt(piece).value_or(defaultValue));
    return numbers;
}

std::vector<int> ToIntList(std::string_view str) {
    OrderedSet<int> ids;
    for (std::string_view piece : Split(str, {","}, false)) {
        std::vector<std::string_view> ends = Split(piece, {"-"}, false);
        bool isRange = piece.find('-') != std::string_view::npos;
        // Drops a range that lacks an end, such as "5-", and also "-5", whose dash is read as a
        // range and not as a sign.
        if (ends.size() < (isRange ? 2u : 1u)) continue;
        std::optional<int> first = ParseInt(ends[0]), last = isRange ? ParseInt(ends[1]) : first;
        if (!first || !last) continue;
        // Counts in 64 bits, as an int could not step past a range that ends at its largest value.
        // A range that runs backwards, such as "5-3", adds nothing.
        for (int64_t id = *first; id <= *last; ++id) ids.insert(static_cast<int>(id));
    }
    return ids.values_container();
}

std::vector<int> ToIntArray(std::string_view str, char split) {
    std::vector<int> numbers;
    for (std::string_view piece : SplitAt(str, split)) {
        std::optional<int> number = ParseInt(piece);
        if (!number) throw std::invalid_argument("a piece of the list is no number");
        numbers.push_back(*number);
    }
    return numbers;
}

// ReadUtf8 replaces malformed sequences, so bytes that are no text would come back changed.
std::string Base64Decode(std::string_view str) {
    std::optional<std::string> bytes = FromBase64(str);
    if (!bytes) throw std::invalid_argument("the text is not Base64");
    return ReadUtf8(std::move(*bytes));
}

std::string UTF8Encode(std::string_view s) { return Hex(s, "0123456789ABCDEF", "-"); }

std::string TryUTF8Decode(std::string_view s, std::string_view fallback, char split) {
    // Without this, SplitAt would give one empty piece, which is no number, and the fallback would
    // be returned.
    if (s.empty()) return "";
    std::string bytes;
    for (std::string_view piece : SplitAt(s, split)) {
        uint32_t value = 0;
        auto [end, error] = std::from_chars(piece.data(), piece.data() + piece.size(), value, 16);
        // The piece must be hexadecimal to its end and fit one byte. "41-6E" gives "An"; a single
        // bad piece turns the whole result into the fallback.
        if (error != std::errc() || end != piece.data() + piece.size() || value > 0xFF) return std::string(fallback);
        bytes += static_cast<char>(value);
    }
    return ReadUtf8(std::move(bytes));
}

std::string MD5(std::string_view str) { return Hex(Md5(str), "0123456789abcdef", ""); }

// "a,b," gives "a", "b" and "", and an empty text gives one empty piece.
std::vector<std::string_view> SplitAt(std::string_view str, char separator) {
    std::vector<std::string_view> pieces;
    for (size_t end; (end = str.find(separator)) != std::string_view::npos; str.remove_prefix(end + 1))
        pieces.push_back(str.substr(0, end));
    pieces.push_back(str);
    return pieces;
}

// Later indices also search what earlier ones put in: "{0}" with the parameters "{1}" and "x" ends
// as "x".
std::string Interpolate(std::string str, const std::vector<std::string>& parameters) {
    for (size_t i = 0; i < parameters.size(); ++i) str = Replace(std::move(str), "{" + std::to_string(i) + "}", parameters[i]);
    return str;
}

// Searches only the original text, never what it has inserted: "aaa" with "aa" replaced by "a"
// gives "aa".
std::string Replace(std::string str, std::string_view oldValue, std::string_view newValue) {
    // An empty text is found at every place without moving on, so the loop below would not end.
    if (oldValue.empty()) throw std::invalid_argument("the text to replace is empty");
    size_t at = str.find(oldValue);
    if (at == std::string::npos) return str;
    std::string replaced;
    size_t copied = 0;
    for (; at != std::string::npos; at = str.find(oldValue, copied)) {
        replaced.append(str, copied, at - copied).append(newValue);
        copied = at + oldValue.size();
    }
    replaced.append(str, copied);
    return replaced;
}

// Works through the list in order, so a later entry can also match a newValue put in by an earlier
// one.
std::string ReplaceAny(std::string str, const std::vector<std::string>& oldValues, std::string_view newValue) {
    for (const std::string& oldValue : oldValues) str = Replace(std::move(str), oldValue, newValue);
    return str;
}

// An empty value is found in every text; an empty list gives false.
bool ContainsAny(std::string_view str, const std::vector<std::string>& values) {
    return std::any_of(values.begin(), values.end(), [&](const std::string& value) { return str.find(value) != std::string_view::npos; });
}

// Draws 64 random bytes at a time until the text is long enough; a length of zero or less gives an
// empty text.
std::string RandomString(int length) {
    std::string text;
    while (static_cast<int>(text.size()) < length)
        for (char byte : RandomBytes(64)) {
            // Bytes from 182 on would make the first characters likelier than the rest.
            auto draw = static_cast<uint8_t>(byte);
            // Each character is hit by exactly two byte values, "A" by 0 and 91. The length is
            // checked again because a batch usually yields more than is still needed.
            if (draw < 2 * Password_Characters.size() && static_cast<int>(text.size()) < length)
                text += Password_Characters[draw % Password_Characters.size()];
        }
    return text;
}

}  // namespace sorvane::StringExtension

namespace sorvane::StringCustomExtension {

// "\r\n" comes first, so that the pair becomes one replacement and not two.
std::string RemoveLineEndings(std::string value, std::string_view replacement) {
    for (std::string_view ending : {"\r\n", "\n", "\r", " ", "\u2028", "\u2029"})
        value = StringExtension::Replace(std::move(value), ending, replacement);
    return value;
}

// An empty text on either side gives true, here and below.
bool CustomEndsWith(std::string_view a, std::string_view b) { return a.ends_with(b) || b.ends_with(a); }
bool CustomStartsWith(std::string_view a, std::string_view b) { return a.starts_with(b) || b.starts_with(a); }

}  // namespace sorvane::StringCustomExtension
