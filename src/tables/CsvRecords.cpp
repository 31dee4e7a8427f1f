/*
 * Walks a text once from front to back; cells are views into text_, which is rewritten in place
 * where escapes are resolved. Next calls ReadCell for each cell, and that turns to ReadQuotedCell
 * only when the cell opens with a mark that is also closed. The scans rely on the closing zero of
 * the string as a stop. QuotedCell is the way back.
 */
#include "tables/CsvRecords.h"

#include <algorithm>
#include <array>
#include <cstring>

namespace sorvane {

namespace {

// In UTF-8 the two marks are C2 A1 and C2 A2, so one search for the shared first byte finds
// either.
constexpr char kLead = CsvRecords::Quote[0];
static_assert(CsvRecords::Quote.size() == 2 && CsvRecords::Escape.size() == 2 && CsvRecords::Escape[0] == kLead);

bool IsMark(const char* at, std::string_view mark) { return at[0] == mark[0] && at[1] == mark[1]; }

// The first "," or line end, or the end of the text, which the closing zero of a std::string marks.
char* FindCellEnd(char* at, const char* end) {
    static constexpr auto isStop = [] {
        std::array<bool, 256> stops{};
        for (unsigned char stop : {',', '\r', '\n', '\0'}) stops[stop] = true;
        return stops;
    }();
    for (;; ++at) {
        while (!isStop[static_cast<unsigned char>(*at)]) ++at;
        if (*at != '\0' || at == end) return at;
    }
}

int CountLineEnds(std::string_view text) {
    int count = 0;
    for (size_t i = 0; i < text.size(); ++i) count += text[i] == '\n' || (text[i] == '\r' && (i + 1 == text.size() || text[i + 1] != '\n'));
    return count;
}

}  // namespace

CsvRecords::CsvRecords(std::string text) : text_(std::move(text)), at_(text_.data()), end_(at_ + text_.size()) {
    if (text_.starts_with("\xEF\xBB\xBF")) at_ += 3;
}

bool CsvRecords::Next() {
    while (*at_ == '\r' || *at_ == '\n') EndLine();
    if (at_ == end_) return false;
    cells_.clear();
    cells_.push_back(ReadCell());
    while (*at_ == ',') {
        ++at_;
        cells_.push_back(ReadCell());
    }
    rawRow_ = line_;
    if (at_ != end_) EndLine();
    return true;
}

void CsvRecords::EndLine() {
    at_ += at_[0] == '\r' && at_[1] == '\n' ? 2 : 1;
    ++line_;
}

std::string_view CsvRecords::ReadCell() {
    if (IsMark(at_, Quote))
        if (char* closing = FindClosingQuote(at_ + Quote.size())) return ReadQuotedCell(closing);
    char* start = at_;
    at_ = FindCellEnd(at_, end_);
    return {start, at_};
}

// What stands between the marks and, should the table have it, what follows the closing one.
std::string_view CsvRecords::ReadQuotedCell(char* closing) {
    char* start = at_ + Quote.size();
    // Counted before the loop below overwrites the text it looks at.
    line_ += CountLineEnds({start, closing});
    char* written = start;
    for (char* read = start; read != closing;) {
        // The search from read + 1 steps over the mark that was kept, so it cannot act as an
        // escape in turn: a¢¡b becomes a¡b.
        if (IsMark(read, Escape) && (IsMark(read + 2, Quote) || IsMark(read + 2, Escape))) read += 2;
        char* next = std::find(read + 1, closing, kLead);
        if (written != read) std::memmove(written, read, next - read);
        written += next - read;
        read = next;
    }
    // The tail slides up to the resolved text: ¡a,b¡cd reads as a,bcd.
    char* rest = closing + Quote.size();
    at_ = FindCellEnd(rest, end_);
    if (rest != at_) std::memmove(written, rest, at_ - rest);
    return {start, written + (at_ - rest)};
}

char* CsvRecords::FindClosingQuote(char* from) const {
    while ((from = static_cast<char*>(std::memchr(from, kLead, end_ - from)))) {
        if (IsMark(from, Quote)) return from;
        // An escape and its mark are four bytes and are jumped whole, by the same test as in
        // ReadQuotedCell; the two must agree on what an escape is.
        from += IsMark(from, Escape) && (IsMark(from + 2, Quote) || IsMark(from + 2, Escape)) ? 4 : 1;
    }
    return nullptr;
}

std::string QuotedCell(std::string_view cell) {
    // A mark further inside needs no quoting, as only one at the start opens a quoted cell.
    if (cell.find_first_of(",\r\n") == std::string_view::npos && !cell.starts_with(CsvRecords::Quote)) return std::string(cell);
    std::string quoted(CsvRecords::Quote);
    for (size_t i = 0; i < cell.size(); ++i) {
        std::string_view rest = cell.substr(i);
        // Each mark inside gets its own escape: a,¡ is written as ¡a,¢¡¡.
        if (rest.starts_with(CsvRecords::Quote) || rest.starts_with(CsvRecords::Escape)) quoted += CsvRecords::Escape;
        quoted += cell[i];
    }
    return quoted.append(CsvRecords::Quote);
}

}  // namespace sorvane
