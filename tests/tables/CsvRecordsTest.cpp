/*
 * Checks the text layer under the table parsers: cutting CSV text into records and cells, quoting
 * cells, and filtering numbers and lists out of cell text. Read drives a CsvRecords to its end by
 * calling Next until it returns false and gathers the cells of each record for comparison. The
 * TableText tests call the CSVReader helpers directly on strings.
 */
#include "tables/CsvRecords.h"

#include <gtest/gtest.h>

#include "tables/TableText.h"

namespace sorvane {

using Records = std::vector<std::vector<std::string>>;

Records Read(std::string text) {
    Records all;
    CsvRecords records(std::move(text));
    while (records.Next()) all.emplace_back(records.Cells().begin(), records.Cells().end());
    return all;
}

// An opening ¡ counts as a quote just at the start of a cell, and ¢ escapes a following mark:
// ¡a¢¡b¢¢¡ reads as a¡b¢. Empty lines give no record, while ,a,, gives four cells.
TEST(CsvRecords, CutsRecordsAndCells) {
    const struct {
        const char* name;
        std::string text;
        Records records;
    } cases[] = {
        {"nothing", "", {}},
        {"every kind of line end", "a\nb\r\nc\rd", {{"a"}, {"b"}, {"c"}, {"d"}}},
        {"empty lines", "\n\r\na\n\n\nb\n\n", {{"a"}, {"b"}}},
        {"empty cells", ",a,,", {{"", "a", "", ""}}},
        {"blanks are kept", " a , b", {{" a ", " b"}}},
        {"byte order mark",
         "\xEF\xBB\xBF"
         "a,b",
         {{"a", "b"}}},
        {"ordinary quotes are text", "\"a,b\"", {{"\"a", "b\""}}},
        {"comma and line break in marks", "¡a,b\r\nc¡,d\ne", {{"a,b\r\nc", "d"}, {"e"}}},
        {"escaped marks", "¡a¢¡b¢¢¡,c", {{"a¡b¢", "c"}}},
        {"an escape before anything else is text", "¡a¢b¡,¢c", {{"a¢b", "¢c"}}},
        {"nothing between the marks", "¡¡,a", {{"", "a"}}},
        {"text after the closing mark", "¡a,¡b,c", {{"a,b", "c"}}},
        {"a mark inside a cell is text", "a¡b,c¡", {{"a¡b", "c¡"}}},
        {"a mark that is never closed costs its cell only", "¡a,b\nc,d", {{"¡a", "b"}, {"c", "d"}}},
        {"zero bytes", std::string("a\0b,c\0", 6), {{std::string("a\0b", 3), std::string("c\0", 2)}}},
        {"half a mark", "\xC2,\xC2", {{"\xC2", "\xC2"}}},
    };
    for (const auto& c : cases) EXPECT_EQ(Read(c.text), c.records) << c.name;
}

TEST(CsvRecords, CountsTextLines) {
    CsvRecords records("a\n\n¡b\nb\r\nb¡\r\nc");
    std::vector<int> lines;
    while (records.Next()) lines.push_back(records.RawRow());
    EXPECT_EQ(lines, (std::vector{1, 5, 6}));
}

TEST(CsvRecords, ReadsBackWhatIsQuoted) {
    for (std::string cell : {"a", "a,b", "a\r\nb", "¡a", "¡a¢¡¢,b¢", "a¢", "a¡b", ""}) {
        EXPECT_EQ(Read(QuotedCell(cell) + ",end"), (Records{{cell, "end"}})) << cell;
    }
}

TEST(TableText, FindsNumbersInTexts) {
    const struct {
        std::string_view text, number;
    } cases[] = {{"3~7", "3"}, {"--2", "-2"}, {"1.5", "1"}, {"+15%", "15"}, {"5-3", "5"},    {"a-", ""},
                 {"-a7", "7"}, {"", ""},      {"-", ""},    {"７", ""},     {"x-12y", "-12"}};
    for (const auto& c : cases) EXPECT_EQ(CSVReader::IntFilter(c.text), c.number) << c.text;
}

TEST(TableText, SplitsLists) {
    EXPECT_EQ(CSVReader::ParseIntList("5~x~-2"), (std::vector{5, -2}));
    // 99999999999 does not fit an int and is left out, as are the empty pieces.
    EXPECT_EQ(CSVReader::ParseIntList(" 5 ~+6~~99999999999"), (std::vector{5, 6}));
    EXPECT_EQ(CSVReader::ParseIntList(""), std::vector<int>());
    EXPECT_EQ(CSVReader::ParseStringList("a~~b~"), (std::vector<std::string>{"a", "", "b", ""}));
    // Here a piece without a number stays as an empty slot, so later pieces keep their positions.
    EXPECT_EQ(CSVReader::IntArrayFilter("1~abc~x3"), "1~~3");
}

// Longest first, and equal lengths keep their input order, as 歐陽, 𠮷 and Wu show.
TEST(TableText, SortsByLengthInCharacters) {
    // Two Chinese characters are shorter than three letters, and one beyond the basic plane counts as two.
    EXPECT_EQ(CSVReader::SortByLength({"Lee", "歐陽", "Ouyang", "𠮷", "王", "Wu"}),
              (std::vector<std::string>{"Ouyang", "Lee", "歐陽", "𠮷", "Wu", "王"}));
}

TEST(TableText, FiltersWholeTables) {
    // The first record gives the kind of each column and is not copied: 1 reduces a cell to its
    // number, 2 to a number list. The fifth cell of the last record has no column there and is
    // dropped.
    EXPECT_EQ(CSVReader::CSVFilter("1,2,x,3\nid 7,1 one~two 2,¡a,b¡,c\nno,\nlast 1,2,3,4,5"), "7,1~2,¡a,b¡,c\n,,\n1,2,3,4\n");
}

}  // namespace sorvane
