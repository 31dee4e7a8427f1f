#include "Icons.h"

#include <algorithm>
#include <fstream>
#include <stdexcept>

namespace making {

namespace {

// Cells are separated by commas; between two "¡" they may hold some.
std::vector<std::string> Cells(const std::string& line) {
    std::vector<std::string> cells(1);
    bool isQuoted = false;
    for (size_t i = 0; i < line.size(); i++) {
        if (line.compare(i, 2, "¡") == 0) {
            isQuoted = !isQuoted;
            i++;
        } else if (line[i] == ',' && !isQuoted) {
            cells.emplace_back();
        } else if (line[i] != '\r') {
            cells.back() += line[i];
        }
    }
    return cells;
}

}  // namespace

Rows ReadTable(const std::filesystem::path& content, std::string_view table, const std::vector<std::string_view>& columns) {
    const std::filesystem::path path = content / "tables" / (std::string(table) + ".csv");
    std::ifstream file(path);
    std::string line;
    if (!std::getline(file, line)) throw std::runtime_error(path.string() + " can't be read");
    if (line.starts_with("\xEF\xBB\xBF")) line.erase(0, 3);
    const std::vector<std::string> titles = Cells(line);
    std::vector<size_t> places;
    for (const std::string_view column : columns) {
        const auto found = std::find(titles.begin(), titles.end(), column);
        if (found == titles.end()) throw std::runtime_error(path.string() + " has no column " + std::string(column));
        places.push_back(found - titles.begin());
    }
    Rows rows;
    while (std::getline(file, line)) {
        const std::vector<std::string> cells = Cells(line);
        std::vector<std::string>& row = rows.emplace_back();
        for (const size_t place : places) row.push_back(place < cells.size() ? cells[place] : "");
    }
    return rows;
}

std::string Svg(int width, int height, std::string_view viewBox, std::string_view shapes) {
    return "<svg xmlns=\"http://www.w3.org/2000/svg\" width=\"" + std::to_string(width) + "\" height=\"" + std::to_string(height) +
           "\" viewBox=\"" + std::string(viewBox) + "\">" + Materials() + std::string(shapes) + "</svg>";
}

std::string Svg(int pixels, std::string_view shapes) { return Svg(pixels, pixels, "0 0 128 128", shapes); }

std::string Figure(const Icon& icon, double scale, double x, double y) {
    std::string figure = Sign(icon.Sign, x, y, scale, {icon.A, icon.B});
    if (icon.Emblem) {
        const double down = std::string_view(icon.Sign) == "Book" ? -10 : 6;
        figure += Sign(icon.Emblem, x + 5 * scale, y + down * scale, scale * .42, {icon.EmblemA, "cream", false, 5});
    }
    return figure;
}

const char* RankMaterial(int rank) {
    static const char* const kMaterials[] = {"iron", "jade", "blue", "purple", "gold"};
    return kMaterials[std::clamp(rank, 1, 5) - 1];
}

}  // namespace making
