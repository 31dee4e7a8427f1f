/*
 * Holds the helpers that the families of pictures share: reading columns of a table, choosing
 * paths and fonts by language, wrapping shapes into a whole SVG and putting an icon together.
 * Figure gives shapes only; a caller passes them on to Svg, often with a shadow or a plate
 * beneath, and Svg adds the size, the view and the Materials. ReadTable stands apart from the
 * drawing and gives plain rows of text.
 */
#include "Icons.h"

#include <algorithm>
#include <stdexcept>

#include "tables/CsvRecords.h"
#include "tables/TableFolder.h"

namespace making {

// Takes the first record as the titles and finds the place of each wanted column there, then
// copies only those cells from the records that follow. With the titles Id, Name, Price and the
// wanted columns Price, Id the places are 2 and 0, so each row holds the price first. A table with
// nothing below its titles gives no rows, while one without titles throws.
Rows ReadTable(const std::filesystem::path& content, const std::string& table, const std::vector<std::string_view>& columns,
               sorvane::LanguageE language) {
    sorvane::CsvRecords records(sorvane::ReadTable(content / "tables", table, language));
    if (!records.Next()) throw std::runtime_error("The table " + table + " can't be read");
    std::vector<size_t> places;
    for (const std::string_view column : columns) {
        const auto found = std::ranges::find(records.Cells(), column);
        if (found == records.Cells().end()) throw std::runtime_error("The table " + table + " has no column " + std::string(column));
        places.push_back(found - records.Cells().begin());
    }
    Rows rows;
    while (records.Next()) {
        std::vector<std::string>& row = rows.emplace_back();
        // A record may be shorter than the titles. An empty text then takes the place of the
        // missing cell, so each row has as many cells as columns were asked for, and a caller can
        // index it by their order.
        for (const size_t place : places) row.emplace_back(place < records.Cells().size() ? records.Cells()[place] : "");
    }
    return rows;
}

std::string Written(const std::string& path, sorvane::LanguageE language) {
    // Pictures for ZH lie in pictures/ itself, those for another language in a folder with its
    // Name, so the path given here starts below both.
    return "pictures/" + (language == sorvane::LanguageE::ZH ? "" : Name(language) + "/") + path;
}

std::string SerifOf(sorvane::LanguageE language) {
    return language == sorvane::LanguageE::CN ? "Noto Serif CJK SC, serif" : "Noto Serif CJK TC, serif";
}

std::string Svg(int width, int height, std::string_view viewBox, std::string_view shapes) {
    return "<svg xmlns=\"http://www.w3.org/2000/svg\" width=\"" + std::to_string(width) + "\" height=\"" + std::to_string(height) +
           "\" viewBox=\"" + std::string(viewBox) + "\">" + Materials() + std::string(shapes) + "</svg>";
}

std::string Svg(int pixels, std::string_view shapes) { return Svg(pixels, pixels, "0 0 128 128", shapes); }

std::string Figure(const Icon& icon, double scale, double x, double y) {
    std::string figure = Sign(icon.Sign, x, y, scale, {icon.A, icon.B});
    if (icon.Emblem) {
        // The emblem sits a little right of the middle, and higher on a Book than on other signs.
        // Its offsets grow with the scale, so it keeps its place on the sign: at 64, 62 and scale
        // .92 a Book gets it at 68.6, 52.8, another sign at 68.6, 67.52, both at scale .3864. The
        // string_view is needed because == on two char pointers would compare addresses and not
        // letters.
        const double down = std::string_view(icon.Sign) == "Book" ? -10 : 6;
        figure += Sign(icon.Emblem, x + 5 * scale, y + down * scale, scale * .42, {icon.EmblemA, "cream", false, 5});
    }
    return figure;
}

const char* RankMaterial(int rank) {
    static const char* const kMaterials[] = {"iron", "jade", "blue", "purple", "gold"};
    // A rank out of range takes the nearest end, so 0 gives iron and 9 gives gold. The clamp comes
    // before the 1 is taken off, which keeps the index within the five names.
    return kMaterials[std::clamp(rank, 1, 5) - 1];
}

}  // namespace making
