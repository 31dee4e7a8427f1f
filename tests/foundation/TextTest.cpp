/*
 * Feeds text conversions with sound, borderline and malformed input and fixes what each gives
 * back. They fail in different ways: some return nothing, some a fallback handed in by the caller,
 * some a default value, and some throw. Callers depend on that difference, so a change from one
 * way to another is a change of behaviour. The later tests cover enumeration cells, time stamps
 * counted from 2020, time zones and hexadecimal numbers.
 */
#include <gtest/gtest.h>

#include <set>

#include "foundation/Base64.h"
#include "foundation/CustomExtension.h"
#include "foundation/DateTimeExtension.h"
#include "foundation/EnumExtension.h"
#include "foundation/StringExtension.h"
#include "foundation/Utf8.h"

namespace sorvane {

using namespace StringExtension;
using namespace StringCustomExtension;

TEST(Base64, ReadsAndWritesEveryLength) {
    // The lengths 1, 2 and 3 cover both amounts of padding and none. The last pair needs + and /,
    // the two characters that the form with - and _ replaces.
    for (auto [bytes, text] :
         {std::pair("", ""), {"f", "Zg=="}, {"fo", "Zm8="}, {"foo", "Zm9v"}, {"player", "cGxheWVy"}, {"\xFB\xFF", "+/8="}}) {
        EXPECT_EQ(ToBase64(bytes), text);
        EXPECT_EQ(FromBase64(text), bytes);
    }
    // White space is skipped wherever it stands, even between the padding signs: two groups give
    // "foo" and Zg== gives "f".
    EXPECT_EQ(FromBase64(" Zm9v\r\nZm 9v\tZg = =\n"), "foofoof");
    // What counts is whole groups of four with the padding at the very end, so joined texts such
    // as Zg==Zg== are refused.
    for (std::string_view text : {"Z", "Zg", "Zg=", "Zg===", "Z===", "=", "====", "Zg==Zg==", "Zg=a", "Zm9v!", "Zm-_"})
        EXPECT_EQ(FromBase64(text), std::nullopt) << text;
    EXPECT_THROW(Base64Decode("?"), std::invalid_argument);
    // "/" is 63 and "w" is 48, which makes 63 * 4 + 3 = 255, a byte that cannot stand in UTF-8 and
    // is replaced.
    EXPECT_EQ(Base64Decode("/w=="), "\uFFFD");
}

// The start of a sound character that breaks off is replaced as a whole, so F0 9F 98 gives one
// U+FFFD. Where the second byte already rules the character out, each byte gives its own, as with
// the surrogate's three.
TEST(Utf8, ReplacesWhatIsMalformed) {
    const struct {
        const char* name;
        std::string_view bytes, text;
    } cases[] = {
        {"sound", "a é 林 😀 and much more", "a é 林 😀 and much more"},
        {"cut short", "abcdefgh\xE6\x9E", "abcdefgh\uFFFD"},
        {"stray byte", "a\x80z", "a\uFFFDz"},
        {"cut short in the middle", "\xF0\x9F\x98z", "\uFFFDz"},
        {"longer than needed", "\xC0\xAF", "\uFFFD\uFFFD"},
        {"surrogate", "\xED\xA0\x80", "\uFFFD\uFFFD\uFFFD"},
        {"beyond the last character", "\xF4\x90\x80\x80", "\uFFFD\uFFFD\uFFFD\uFFFD"},
    };
    for (const auto& c : cases) EXPECT_EQ(ReadUtf8(std::string(c.bytes)), c.text) << c.name;
}

// Each byte becomes two hexadecimal digits. Text that is not in this form gives the fallback,
// which is the text itself here, so plain names pass through; a plain "41" reads as a byte and
// becomes "A".
TEST(StringExtension, NamesTravelAsHexadecimalBytes) {
    EXPECT_EQ(UTF8Encode("Tom"), "54-6F-6D");
    EXPECT_EQ(UTF8Encode("林"), "E6-9E-97");
    EXPECT_EQ(UTF8Decode("E6-9E-97"), "林");
    const struct {
        const char* name;
        std::string_view text, decoded;
    } cases[] = {
        {"letters beyond F", "Tom", "Tom"},
        {"too large for a byte", "Abba", "Abba"},
        {"one byte", "41", "A"},
        {"one digit", "9", "\t"},
        {"empty piece", "41--42", "41--42"},
        {"empty", "", ""},
        {"sign", "+41", "+41"},
        {"malformed character", "FF", "\uFFFD"},
    };
    for (const auto& c : cases) EXPECT_EQ(TryUTF8Decode(c.text, c.text), c.decoded) << c.name;
    EXPECT_EQ(UTF8Decode("Tom"), "");
}

TEST(StringExtension, ReadsNumbersAndListsOfThem) {
    EXPECT_EQ(ToInt32(" 42 ", 7), 42);
    EXPECT_EQ(ToInt32("4 2", 7), 7);
    EXPECT_EQ(ToByte("256", 7), 7);
    EXPECT_EQ(ToInt16("-32768", 7), -32768);
    EXPECT_TRUE(ToBool(" TRUE ", false));
    EXPECT_FALSE(ToBool("False", true));
    EXPECT_TRUE(ToBool("yes", true));
    EXPECT_EQ(ToChar("ab", 'x'), 'x');

    using Ints = std::vector<int>;
    // The range 3-5 becomes 3, 4, 5, and the later 4 is dropped as a repeat.
    EXPECT_EQ(ToIntList("1,3-5,4,9"), (Ints{1, 3, 4, 5, 9}));
    // Backward and open ranges are skipped, and "-3" counts as a range without a start, not as a
    // negative number. "+2" gives the 2 that makes the last piece a repeat.
    EXPECT_EQ(ToIntList("5-3,x,3-,-3,, +2 ,2"), Ints{2});
    // With a fallback, unreadable pieces become 9 and repeats stay. The flag decides only about
    // empty pieces: x becomes 9 either way.
    EXPECT_EQ(ToIntList("1;;x|3", {";", "|"}, 9, true), (Ints{1, 9, 9, 3}));
    EXPECT_EQ(ToIntList("1;;x|3", {";", "|"}, 9, false), (Ints{1, 9, 3}));
    EXPECT_EQ(ToIntArray("1~2", '~'), (Ints{1, 2}));
    EXPECT_THROW(ToIntArray("1~~2", '~'), std::invalid_argument);
}

TEST(StringExtension, ReadsDatesInTheirUsualForms) {
    // A year in front means year, month, day; a year at the end means month first. 12:00:00 AM is
    // midnight, and the Chinese word for morning may stand before the time.
    for (std::string_view text : {"2026/1/5", " 2026-01-05 ", "2026-1-5 0:00", "2026/01/05 0:0:00", "2026-01-05T00:00:00", "1/5/2026",
                                  "01/05/2026 00:00:00", "1/5/2026 12:00:00 AM", "2026/1/5 上午 12:00:00"})
        EXPECT_EQ(ToDateTime(text), DateTime::FromCivil(2026, 1, 5)) << text;
    EXPECT_EQ(ToDateTime("2026/12/31 8:05"), DateTime::FromCivil(2026, 12, 31, 8, 5));
    EXPECT_EQ(ToDateTime("12/31/2026 8:05:06 PM"), DateTime::FromCivil(2026, 12, 31, 20, 5, 6));
    // What cannot be read gives the default DateTime, so a caller has to compare with that to
    // notice a failure.
    for (std::string_view text :
         {"", "30", "2026/13/1", "13/1/2026", "2026/1/5 x", "1/5/2026 x:05 PM", "1/5/2026 99:05 PM", "PM", "1/5", "2026/1/5 1:2:3:4"})
        EXPECT_EQ(ToDateTime(text), DateTime{}) << text;
}

TEST(StringExtension, ChangesPiecesOfText) {
    EXPECT_EQ(SplitAt("a##b#", '#'), (std::vector<std::string_view>{"a", "", "b", ""}));
    EXPECT_EQ(SplitAt("", '#').size(), 1u);
    // Values are put in one after the other: {0} turns into {1}, which the next step turns into b.
    // {2} has no value and stays.
    EXPECT_EQ(Interpolate("{0}+{1}={2}{0}", {"{1}", "b"}), "b+b={2}b");
    EXPECT_EQ(Interpolate("{0}", {"{0}"}), "{0}");
    // Replacing ab first gives "cccc", and replacing cc in that gives "cc", so the order of the
    // list matters.
    EXPECT_EQ(ReplaceAny("abcabc", {"ab", "cc"}, "c"), "cc");
    EXPECT_TRUE(ContainsAny("abc", {"x", "bc"}));
    EXPECT_FALSE(ContainsAny("abc", {}));
    EXPECT_EQ(RemoveLineEndings("a\r\nb c\u2028d\re"), "abcde");
    // A carriage return with its line feed counts as one line ending, hence a single dash.
    EXPECT_EQ(RemoveLineEndings("a\r\nb", "-"), "a-b");
    // The comparison stops where the shorter text ends, so a text that is itself the beginning of
    // the prefix matches.
    EXPECT_TRUE(CustomStartsWith("ab", "abc"));
    EXPECT_FALSE(CustomStartsWith("ab", "ac"));
    EXPECT_TRUE(CustomEndsWith("xbc", "bc"));
}

TEST(StringExtension, PassPhrasesUseTheirWholePool) {
    std::string many = RandomString(20000);
    EXPECT_EQ(many.size(), 20000u);
    EXPECT_EQ(many.find_first_of("IO\"' "), std::string::npos);
    std::set<char> seen;
    for (char c : many) seen.insert(c);
    // The 95 printable ASCII characters less I, O, both quotes and the blank are 90. With 20000
    // draws each comes up about 222 times, so a missing one points to the pool and not to chance.
    EXPECT_EQ(seen.size(), 90u);
    EXPECT_EQ(RandomString(-1), "");
    EXPECT_NE(RandomString(15), RandomString(15));
}

SORVANE_ENUM(Cell, None = 0, Office = 1, DayEvent = 6, All = 99, Below = -1)
SORVANE_ENUM(Doubled, One = 1, Another = 1)

TEST(EnumExtension, FindsMembersByTableCells) {
    EnumParser<Cell> parser;
    for (auto [text, value] : {std::pair("office", Cell::Office),
                               {"OFFICE", Cell::Office},
                               {"1", Cell::Office},
                               {"dayEvent", Cell::DayEvent},
                               {"99", Cell::All},
                               {"-1", Cell::Below}})
        EXPECT_EQ(parser.TryParse(text), value) << text;
    // A number must be written just as the member's value is, without sign, zero or blank in
    // front, and must belong to a member.
    for (std::string_view text : {"", "01", "+1", " 1", "1 ", "8", "offices"}) EXPECT_EQ(parser.TryParse(text), std::nullopt) << text;
    // Two names for one number are refused when the parser is built.
    EXPECT_THROW(EnumParser<Doubled>(), std::invalid_argument);

    EXPECT_EQ(EnumExtension::ToInt(Cell::All), 99);
    EXPECT_EQ(EnumExtension::EnumToByte(Cell::All), 99);
    EXPECT_THROW(EnumExtension::EnumToByte(Cell::Below), std::out_of_range);
    // ToEnum is a different reader: it trims, combines 6 and 1 to 7, accepts numbers without a
    // member and minds the case of letters, so "office" gives None.
    EXPECT_EQ(ToEnum<Cell>(" DayEvent , Office "), static_cast<Cell>(7));
    EXPECT_EQ(ToEnum<Cell>("42"), static_cast<Cell>(42));
    EXPECT_EQ(ToEnum<Cell>("office"), Cell::None);
}

TEST(DateTimeExtension, CountsOnTheServersClock) {
    using namespace DateTimeExtension;
    const DateTime epoch = DateTime::FromCivil(2020, 1, 1);
    EXPECT_EQ(GetTimeStamp(epoch + TimeSpan::FromDays(1)), 86400);
    // Fractions are cut towards zero, so half a second before the epoch is 0 and not -1.
    EXPECT_EQ(GetTimeStamp(epoch - TimeSpan::FromSeconds(0.5)), 0);
    EXPECT_EQ(GetTimeStamp(epoch - TimeSpan::FromSeconds(1)), -1);
    EXPECT_EQ(FromTimeStamp(86400), epoch + TimeSpan::FromDays(1));
    // 300'000'000'000 seconds are about 9500 years; the other two are the ends of the integer
    // type.
    for (int64_t far : {INT64_MAX, INT64_MIN, int64_t{300'000'000'000}}) EXPECT_THROW(FromTimeStamp(far), std::out_of_range);

    const DateTime moment = DateTime::FromCivil(2026, 5, 6, 10, 47, 13, DateTimeKind::Utc);
    const TimeSpan hour{3600 * TimeSpan::kTicksPerSecond};
    EXPECT_EQ(Truncate(moment, hour).ToText(), "2026-05-06T10:00:00Z");
    EXPECT_EQ(Truncate(moment, {}), moment);
    // This is the time left until the next full hour: 47:13 plus 12:47 makes 60 minutes. On the
    // hour itself a whole hour is left, and an empty span gives zero instead of a division by it.
    EXPECT_EQ(GetDeltaTime(moment, hour).ToText(), "00:12:47");
    EXPECT_EQ(GetDeltaTime(Truncate(moment, hour), hour), hour);
    EXPECT_EQ(GetDeltaTime(moment, {}), TimeSpan{});

    ManualClock clock(DateTime::FromCivil(2026, 5, 6, 16, 0, 0, DateTimeKind::Utc));
    // 16:00 plus eight hours is midnight of the next day. The text ends in Z although the time is
    // shifted, so it must not be converted again.
    EXPECT_EQ(DateTimeWithZoneHK::Now(clock).ToText(), "2026-05-07T00:00:00Z");
    DateTimeWithZone zoned(moment, hour);
    // The moment passed in is taken as local time, so the offset of one hour is subtracted to get
    // the universal time.
    EXPECT_EQ(zoned.UniversalTime().ToText(), "2026-05-06T09:47:13Z");
    EXPECT_EQ(zoned.LocalTime().ToText(), "2026-05-06T10:47:13");
}

TEST(CustomExtension, ConvertsNumbers) {
    using namespace CustomExtension;
    EXPECT_EQ(IntParseFast("007"), 7);
    EXPECT_EQ(IntParseFast(""), 0);
    // The value wraps at 32 bits: 4294967297 - 4294967296 = 1. Only a character that is not a
    // digit gives nothing.
    EXPECT_EQ(IntParseFast("4294967297"), 1);
    EXPECT_EQ(IntParseFast("-7"), std::nullopt);
    EXPECT_EQ(ToHexString(255), "FF");
    EXPECT_EQ(ToHexString(-255), "-FF");
    EXPECT_EQ(ToHexString(0), "0");
    // The digits show the magnitude behind a minus sign; for this value the magnitude does not fit
    // into a 32-bit int.
    EXPECT_EQ(ToHexString(INT32_MIN), "-80000000");
    EXPECT_EQ(ToHexString(INT64_MAX), "7FFFFFFFFFFFFFFF");
    // Eight digits are taken as the bits of an int, so FFFFFFFF is -1, while a minus sign negates
    // the number behind it. Nine digits are too many here.
    const struct {
        std::string_view text;
        std::optional<int> value;
    } cases[] = {{"-ff", -255},          {" fF ", 255},      {"FFFFFFFF", -1},   {"100000000", std::nullopt},
                 {"0x10", std::nullopt}, {"", std::nullopt}, {"-", std::nullopt}};
    for (const auto& c : cases) EXPECT_EQ(HexToInt(c.text), c.value) << c.text;
    EXPECT_EQ(HexToLong("-80000000"), -2147483648);
    // The second number is added before limiting: 5 + 10 = 15 is held at 12, and 5 - 10 = -5 at 0.
    EXPECT_EQ(Clamp(5, 10, 0, 12), 12);
    EXPECT_EQ(Clamp(5, -10, 0, 12), 0);
}

}  // namespace sorvane
