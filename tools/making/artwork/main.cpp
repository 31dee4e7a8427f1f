// Draws each SVG below content/artwork/ as the picture of the same name below content/pictures/. One with "{}" in its name
// is drawn once in each language, whose name stands for "{}" there and in the drawing.
#include <fstream>
#include <iostream>
#include <sstream>
#include <string>
#include <vector>

#include "../common/Making.h"

namespace {

std::string InLanguage(std::string text, const std::string& language) {
    for (size_t at = 0; (at = text.find("{}", at)) != text.npos; at += language.size()) text.replace(at, 2, language);
    return text;
}

}  // namespace

int main(int, char** arguments) try {
    const std::filesystem::path content = arguments[1], artwork = content / "artwork";
    std::vector<std::filesystem::path> drawings;
    for (const auto& file : std::filesystem::recursive_directory_iterator(artwork))
        if (file.path().extension() == ".svg") drawings.push_back(file.path().lexically_relative(artwork));
    making::InParallel(static_cast<int>(drawings.size()), [&](int i) {
        std::ostringstream svg;
        svg << std::ifstream(artwork / drawings[i]).rdbuf();
        // These leave nothing open. The game reads them as JPEG in a small part of the time.
        const bool isWhole = drawings[i].stem() == "Ground" || drawings[i].stem() == "Night";
        const std::string picture = (content / "pictures" / drawings[i]).replace_extension(isWhole ? ".jpg" : ".png");
        if (picture.find("{}") == picture.npos) return making::DrawSvg(svg.str(), picture);
        for (const char* language : {"ZH", "CN", "EN"}) making::DrawSvg(InLanguage(svg.str(), language), InLanguage(picture, language));
    });
} catch (const std::exception& error) {
    std::cerr << error.what() << '\n';
    return 1;
}
