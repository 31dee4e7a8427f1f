#include "tables/TextGrid.h"

#include <algorithm>

#include "foundation/Log.h"
#include "foundation/StringExtension.h"

namespace sorvane {

namespace {

constexpr size_t kNone = std::string_view::npos;

// Where the quoted cell that opens at `open` closes, or kNone when it is no quoted cell. A doubled quote
// belongs to the cell, unless no single one is left to close it. An empty cell is not quoted.
size_t FindClosingQuote(std::string_view line, size_t open) {
    size_t lastDoubled = kNone;
    for (size_t i = open + 1; i < line.size(); ++i) {
        if (line[i] != '"') continue;
        const bool isFirst = i == open + 1;
        if (i + 1 == line.size() || line[i + 1] != '"') return isFirst ? kNone : i;
        if (!isFirst) lastDoubled = i;
        ++i;
    }
    return lastDoubled;
}

}  // namespace

std::vector<std::string> CSVReader::SplitCsvLine(std::string_view line) {
    std::vector<std::string> cells;
    for (size_t at = 0; at < line.size();) {
        size_t closing = line[at] == '"' ? FindClosingQuote(line, at) : kNone;
        const bool isQuoted = closing != kNone;
        size_t start = isQuoted ? at + 1 : at;
        size_t end = isQuoted ? closing : std::min(line.find_first_of(",\r\n", at), line.size());
        cells.emplace_back(line.substr(start, end - start));
        at = isQuoted ? closing + 1 : end;
        // The comma after a cell belongs to it. A line end is an empty cell of its own.
        if (at < line.size() && (line[at] == ',' || (!isQuoted && start == end))) ++at;
    }
    return cells;
}

TextGrid CSVReader::SplitCsvGrid(std::string_view csvText) {
    TextGrid grid;
    for (size_t end = 0; end != kNone; csvText.remove_prefix(end == kNone ? 0 : end + 1)) {
        end = csvText.find('\n');
        grid.push_back({SplitCsvLine(csvText.substr(0, end))});
        for (std::string& cell : grid.back().Cells) cell = StringExtension::Replace(std::move(cell), "\"\"", "\"");
    }
    return grid;
}

void CSVReader::DebugOutputGrid(const TextGrid& grid) {
    size_t width = 0;
    for (const GridRow& row : grid) width = std::max(width, row.Cells.size());
    std::string text;
    for (const GridRow& row : grid) {
        for (size_t column = 0; column < width; ++column) text += row.Text(column) + "|";
        text += "\n";
    }
    LogInfo(text);
}

}  // namespace sorvane
