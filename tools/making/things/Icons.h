#pragma once

#include <filesystem>
#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "Brush.h"
#include "model/LanguageE.h"

namespace making {

// A picture still to be drawn: its path below content/, and its SVG.
struct Drawing {
    std::string Path, Svg;
};
using Drawings = std::vector<Drawing>;

// An id of a table or an enumeration, the sign that stands for it and the two colours of that sign. A second sign may stand on the first,
// as on the cover of a book.
struct Icon {
    int Id;
    const char* Sign;
    const char *A = "red", *B = "gold";
    const char* Emblem = nullptr;
    const char* EmblemA = "gold";
};

// Columns of a game table by their titles, line by line. A missing column throws.
using Rows = std::vector<std::vector<std::string>>;
Rows ReadTable(const std::filesystem::path& content, const std::string& table, const std::vector<std::string_view>& columns,
               sorvane::LanguageE language = sorvane::LanguageE::ZH);

// A picture with words on it is drawn once for each language: where it lies, and the letters of its words.
std::string Written(const std::string& path, sorvane::LanguageE language);
std::string SerifOf(sorvane::LanguageE language);

// Shapes in a square of 128 units, as a whole SVG of so many pixels.
std::string Svg(int pixels, std::string_view shapes);
// The same for any other shape.
std::string Svg(int width, int height, std::string_view viewBox, std::string_view shapes);

// The sign of an icon with its emblem, in the middle of the square of 128 units.
std::string Figure(const Icon& icon, double scale, double x = 64, double y = 64);

// Material of a rank from 1 to 5.
const char* RankMaterial(int rank);

// The families.
void DrawItems(Drawings& drawings);
void DrawSkills(Drawings& drawings, const std::filesystem::path& content);
void DrawTalents(Drawings& drawings, const std::filesystem::path& content);
void DrawStatuses(Drawings& drawings);
void DrawActions(Drawings& drawings);
void DrawPossessions(Drawings& drawings);
void DrawMarks(Drawings& drawings);
void DrawGuild(Drawings& drawings);
void DrawStore(Drawings& drawings);

}  // namespace making
