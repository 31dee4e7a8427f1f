// Draws each SVG below content/artwork/ as the picture of the same name below content/pictures/.
#include <fstream>
#include <iostream>
#include <sstream>
#include <string>
#include <vector>

#include "../common/Making.h"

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
        const char* type = isWhole ? ".jpg" : ".png";
        making::DrawSvg(svg.str(), (content / "pictures" / drawings[i]).replace_extension(type));
    });
} catch (const std::exception& error) {
    std::cerr << error.what() << '\n';
    return 1;
}
