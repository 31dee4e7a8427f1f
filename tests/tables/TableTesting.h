#pragma once

#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "tables/CSVReader.h"

namespace sorvane {

// A good record of a table with some of its cells changed; a shorter one is cut off before a column.
inline std::string Line(std::string_view good, std::initializer_list<std::pair<size_t, std::string_view>> changes = {},
                        size_t columns = SIZE_MAX) {
    std::vector<std::string> cells{""};
    for (char c : good)
        if (c == ',')
            cells.emplace_back();
        else
            cells.back() += c;
    for (auto [column, text] : changes) cells.at(column) = text;
    cells.resize(std::min(columns, cells.size()));
    std::string line;
    for (size_t i = 0; i < cells.size(); ++i) line += (i ? "," : "") + cells[i];
    return line + "\n";
}

// Hears of every row that a parser leaves out.
struct Dropped {
    std::vector<DroppedRow> Rows;
    DroppedRowSink Sink = [this](const DroppedRow& row) { Rows.push_back(row); };

    Dropped() = default;
    Dropped(const Dropped&) = delete;
    // The error lines that the tables write.
    std::vector<std::string> LogLines() const {
        std::vector<std::string> lines;
        for (const DroppedRow& row : Rows)
            if (!row.LogLine.empty()) lines.push_back(row.LogLine);
        return lines;
    }
};

}  // namespace sorvane
