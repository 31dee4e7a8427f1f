#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace sorvane {

// Cuts the text of a game table into records of cells. A record ends at a line end, a cell at ",". A
// cell may stand between two "¡", and then holds both as text; "¢" lets a "¡" or a "¢" into it.
// Ordinary quotes are text, blanks are kept, empty lines are passed over. No text is refused: a mark
// that is never closed is text too.
class CsvRecords {
public:
    static constexpr std::string_view Quote = "¡", Escape = "¢";

    explicit CsvRecords(std::string text);
    CsvRecords(const CsvRecords&) = delete;

    // Goes to the next record; false at the end of the text.
    bool Next();

    // The cells of the current record. They are gone after the next call of Next.
    const std::vector<std::string_view>& Cells() const { return cells_; }
    // The text line on which the current record ends, counted from 1.
    int RawRow() const { return rawRow_; }

private:
    std::string_view ReadCell();
    std::string_view ReadQuotedCell(char* closing);
    char* FindClosingQuote(char* from) const;
    void EndLine();

    std::string text_;  // escapes are resolved in place
    char* at_;
    char* end_;
    int line_ = 1, rawRow_ = 0;
    std::vector<std::string_view> cells_;
};

// The cell as it has to stand in a table so that it reads back unchanged.
std::string QuotedCell(std::string_view cell);

}  // namespace sorvane
