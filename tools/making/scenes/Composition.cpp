#include "Composition.h"

#include <sstream>
#include <stdexcept>

#include "Places.h"

namespace making {

namespace {

double ReadNumber(std::istream& words, double otherwise) {
    double number = otherwise;
    if (!(words >> number)) {
        words.clear();
        return otherwise;
    }
    return number;
}

std::string ReadWord(std::istream& words, const char* otherwise) {
    std::string word;
    return words >> word ? word : otherwise;
}

void AddPart(Scenery& scenery, const std::string& part, int index) {
    std::istringstream words(part);
    std::string name;
    if (!(words >> name)) return;
    const char kind = name[0];
    if (std::string_view("^@!=").find(kind) != std::string_view::npos) name.erase(0, 1);
    const double x = ReadNumber(words, 500), y = ReadNumber(words, kind == '@' ? 560 : 880),
                 size = ReadNumber(words, kind == '@' ? 890 : 1);
    if (kind == '@') {
        (void)index;
    } else if (kind == '!') {
        scenery.Glow(x, y, size, Tone(name, '1'), .6);
    } else if (kind == '=') {
        scenery.Add("<text x=\"" + Number(x) + "\" y=\"" + Number(y) + "\" font-size=\"" + Number(size) +
                    "\" text-anchor=\"middle\" font-weight=\"bold\" font-family=\"Noto Serif CJK TC, serif\" fill=\"#fffbe6\" "
                    "stroke=\"#5a1712\" stroke-width=\"" +
                    Number(size * .16) + "\" stroke-linejoin=\"round\" paint-order=\"stroke\">" + name + "</text>");
    } else {
        const double angle = kind == '^' ? ReadNumber(words, 0) : 0;
        const std::string a = ReadWord(words, "red"), b = ReadWord(words, "gold");
        if (kind == '^')
            scenery.Add(Sign(name, x, y, size, {a, b, false, 3.6 / size, 2.2 / size}, angle));
        else
            scenery.Thing(name, x, y, size, {a, b});
    }
}

}  // namespace

std::string Compose(const Scene& scene, Cut cut, int pixels) {
    Scenery scenery(scene.At, scene.Id);
    BuildPlace(scenery, scene.Place);
    std::istringstream parts(scene.Words);
    int index = 0;
    for (std::string part; std::getline(parts, part, ';');) AddPart(scenery, part, index++);
    const char* view = cut == Cut::Square ? "0 0 1000 1000" : cut == Cut::Wide ? "0 250 1000 660" : "219 0 562 1000";
    const double ratio = cut == Cut::Square ? 1 : cut == Cut::Wide ? .66 : 1000. / 562;
    return "<svg xmlns=\"http://www.w3.org/2000/svg\" width=\"" + std::to_string(pixels) + "\" height=\"" +
           std::to_string(int(pixels * ratio)) + "\" viewBox=\"" + view + "\">" + Materials() + scenery.Svg() + "</svg>";
}

}  // namespace making
