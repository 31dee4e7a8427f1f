#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "foundation/Enumeration.h"
#include "foundation/NumberText.h"

namespace sorvane {

struct ItemData;
struct Talent;

// One line of a table exported by a tool that uses ordinary double quotes. Cells beyond its end are absent.
struct GridRow {
    std::vector<std::string> Cells;

    std::string Text(size_t column) const { return column < Cells.size() ? Cells[column] : std::string(); }
    std::optional<int> Int(size_t column) const { return column < Cells.size() ? ParseInt(Cells[column]) : std::nullopt; }
    // A number that the enumeration knows.
    template <NamedEnum E>
    std::optional<E> Member(size_t column) const {
        std::optional<int> number = Int(column);
        return number && IsDefined(static_cast<E>(*number)) ? std::optional<E>(static_cast<E>(*number)) : std::nullopt;
    }
};
using TextGrid = std::vector<GridRow>;

namespace CSVReader {

// The cells of one line. A quoted cell may hold commas; its doubled quotes stay doubled.
std::vector<std::string> SplitCsvLine(std::string_view line);
// The cells of every line, with doubled quotes made single.
TextGrid SplitCsvGrid(std::string_view csvText);
// Writes the grid to the log, each cell followed by "|".
void DebugOutputGrid(const TextGrid& grid);

// Items and talents from a grid. Unlike the downloaded tables these take only numbers that their enumerations
// know, one value an effect, and no notes beside numbers.
std::vector<ItemData> ParseItemGrid(const TextGrid& grid);
std::vector<Talent> ParseTalentGrid(const TextGrid& grid);

}  // namespace CSVReader

}  // namespace sorvane
