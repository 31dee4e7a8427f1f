/*
 * Turns a scene told in words into one SVG picture. Compose lets BuildPlace draw the place first,
 * cuts the words at semicolons, moves the lights to the start of the list and hands the parts to
 * AddPart, so later parts cover earlier ones. AddPart reads a part from one stream, where numbers
 * and colours that are left out fall back to defaults. All drawing gathers in a single Scenery,
 * whose SVG is wrapped in the chosen view at the end.
 */
#include "Composition.h"

#include <algorithm>
#include <cctype>
#include <sstream>
#include <stdexcept>

#include "../people/Cast.h"
#include "Passers.h"
#include "Places.h"

namespace making {

namespace {

double ReadNumber(std::istream& words, double otherwise) {
    double number = otherwise;
    if (!(words >> number)) {
        // Without this the stream would stay failed and the colours after a missing number could
        // not be read. The default is returned instead of number, as a failed parse stores zero
        // there.
        words.clear();
        return otherwise;
    }
    return number;
}

std::string ReadWord(std::istream& words, const char* otherwise) {
    std::string word;
    return words >> word ? word : otherwise;
}

// Somebody by number or name, as "2011:guard" with a pose.
std::string WordsOf(const std::string& who, const people::Cast& cast) {
    // Only the first colon splits, so clerk:hold,eyes:closed becomes the looks of clerk plus
    // pose:hold eyes:closed once the commas are blanks.
    const size_t colon = who.find(':');
    const std::string name = who.substr(0, colon);
    std::string words(WordsOfPasser(name));
    // The table of passers comes first; only a name that isn't in it and starts with a digit is
    // looked up in the cast.
    if (words.empty() && !name.empty() && std::isdigit(name[0])) words = cast.Words(std::stoi(name));
    if (words.empty()) throw std::runtime_error("Nobody is called " + name);
    if (colon != std::string::npos) words += " pose:" + who.substr(colon + 1);
    std::ranges::replace(words, ',', ' ');
    return words;
}

void AddPart(Scenery& scenery, const people::Cast& cast, const std::string& part) {
    std::istringstream words(part);
    std::string name;
    if (!(words >> name)) return;
    const char kind = name[0];
    if (std::string_view("^@!=").find(kind) != std::string_view::npos) name.erase(0, 1);
    // The numbers are read strictly in this order. For a person the second is the height and the
    // third the floor, so @2201:crossed 290 610 is 610 high on the default floor of 890.
    const double x = ReadNumber(words, 500), y = ReadNumber(words, kind == '@' ? 560 : 880),
                 size = ReadNumber(words, kind == '@' ? 890 : 1);
    if (kind == '@') {
        scenery.Person(WordsOf(name, cast), x, size, y);
    } else if (kind == '!') {
        scenery.Add(scenery.Light(x, y, size, Tone(name, '1'), .75));
    } else if (kind == '=') {
        scenery.Add("<text x=\"" + Number(x) + "\" y=\"" + Number(y) + "\" font-size=\"" + Number(size) +
                    "\" text-anchor=\"middle\" font-weight=\"bold\" font-family=\"Noto Serif CJK TC, serif\" fill=\"#fffbe6\" "
                    "stroke=\"#5a1712\" stroke-width=\"" +
                    Number(size * .16) + "\" stroke-linejoin=\"round\" paint-order=\"stroke\">" + name + "</text>");
    } else {
        // Only a sign in the air has an angle before its colours: ^Invoices 500 330 1 8 is turned
        // by 8 and takes red and gold.
        const double angle = kind == '^' ? ReadNumber(words, 0) : 0;
        const std::string a = ReadWord(words, "red"), b = ReadWord(words, "gold");
        if (kind == '^')
            scenery.Add(Sign(name, x, y, size, {a, b, false, 3.6 / size, 2.2 / size}, angle));
        else
            scenery.Thing(name, x, y, size, {a, b});
    }
}

}  // namespace

std::string Compose(const Scene& scene, const people::Cast& cast, Cut cut, int pixels) {
    // Words must not be null: its first character is handed on here, which is zero for a scene
    // without words.
    Scenery scenery(scene.At, scene.Id, *scene.Words);
    BuildPlace(scenery, scene.Place);
    std::vector<std::string> parts;
    std::istringstream words(scene.Words);
    for (std::string part; std::getline(words, part, ';');) parts.push_back(part);
    // Lights stand behind everybody.
    std::stable_partition(parts.begin(), parts.end(), [](const std::string& part) { return part.find('!') != std::string::npos; });
    for (const std::string& part : parts) AddPart(scenery, cast, part);
    const char* view = cut == Cut::Square ? "0 0 1000 1000" : cut == Cut::Wide ? "0 250 1000 660" : "219 0 562 1000";
    // Height over width of the view above, and it has to change with it, or the picture no longer
    // fills its size. 1000 pixels of the tall cut become 1779 high.
    const double ratio = cut == Cut::Square ? 1 : cut == Cut::Wide ? .66 : 1000. / 562;
    return "<svg xmlns=\"http://www.w3.org/2000/svg\" width=\"" + std::to_string(pixels) + "\" height=\"" +
           std::to_string(int(pixels * ratio)) + "\" viewBox=\"" + view + "\">" + Materials() + scenery.Svg() + "</svg>";
}

}  // namespace making
