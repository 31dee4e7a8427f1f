/*
 * Turns the raw text of table cells into numbers, lists and stripped strings. Lists are cut at "~"
 * by one shared walker, to which the list parsers and the list filter each hand a small action.
 * CSVFilter reads the first record as one operation a column, then runs the cells of later records
 * through the matching filter and joins the results into new table text.
 */
#include "tables/TableText.h"

#include <algorithm>

#include "foundation/NumberText.h"
#include "tables/CsvRecords.h"

namespace sorvane::CSVReader {

namespace {

bool IsDigit(char c) { return c >= '0' && c <= '9'; }

// Calls use at least once: text without a mark is one piece, and empty text is one empty piece.
void ForEachPiece(std::string_view text, auto&& use) {
    for (size_t end; (end = text.find('~')) != std::string_view::npos; text.remove_prefix(end + 1)) use(text.substr(0, end));
    use(text);
}

// UTF-16 units: one a character, two for those of four bytes.
size_t Utf16Length(std::string_view text) {
    return std::count_if(text.begin(), text.end(), [](char c) { return (c & 0xC0) != 0x80; }) +
           std::count_if(text.begin(), text.end(), [](char c) { return (c & 0xF8) == 0xF0; });
}

std::string Filter(std::string_view cell, FilterOperation operation) {
    switch (operation) {
        case FilterOperation::IntRegex: return std::string(IntFilter(cell));
        case FilterOperation::IntArrayRegex: return IntArrayFilter(cell);
        default: return std::string(cell);
    }
}

}  // namespace

std::string_view IntFilter(std::string_view input) {
    auto digit = std::find_if(input.begin(), input.end(), IsDigit);
    // The end is sought before the step back over the minus, because a search from "-" would stop
    // at once. "a-12b" gives "-12".
    auto end = std::find_if_not(digit, input.end(), IsDigit);
    if (digit != input.begin() && digit != input.end() && digit[-1] == '-') --digit;
    return {digit, end};
}

std::vector<std::string> ParseStringList(std::string_view input) {
    std::vector<std::string> pieces;
    ForEachPiece(input, [&](std::string_view piece) { pieces.emplace_back(piece); });
    return pieces;
}

std::vector<int> ParseIntList(std::string_view input) {
    std::vector<int> numbers;
    // A piece that is no number leaves no gap, so positions here need not match those of
    // ParseStringList.
    ForEachPiece(input, [&](std::string_view piece) {
        if (std::optional<int> number = ParseInt(piece)) numbers.push_back(*number);
    });
    return numbers;
}

std::string IntArrayFilter(std::string_view input) {
    std::string filtered;
    ForEachPiece(input, [&](std::string_view piece) { filtered.append(IntFilter(piece)) += '~'; });
    // Takes off the last mark. There is one even for empty input, which still makes a piece.
    filtered.pop_back();
    return filtered;
}

std::vector<std::string> SortByLength(std::vector<std::string> texts) {
    std::stable_sort(texts.begin(), texts.end(),
                     [](const std::string& a, const std::string& b) { return Utf16Length(a) > Utf16Length(b); });
    return texts;
}

std::string CSVFilter(std::string_view input) {
    CsvRecords records{std::string(input)};
    if (!records.Next()) return {};
    std::vector<FilterOperation> operations;
    // A heading cell that is no number counts as None.
    for (std::string_view cell : records.Cells()) operations.push_back(static_cast<FilterOperation>(ParseInt(cell).value_or(0)));

    std::string filtered;
    while (records.Next()) {
        const auto& cells = records.Cells();
        // Cells beyond the last operation are dropped.
        for (size_t i = 0; i < std::min(cells.size(), operations.size()); ++i) {
            filtered += QuotedCell(Filter(cells[i], operations[i]));
            if (i + 1 < operations.size()) filtered += ',';
        }
        filtered += '\n';
    }
    return filtered;
}

}  // namespace sorvane::CSVReader
