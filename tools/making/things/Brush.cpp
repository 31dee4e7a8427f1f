/*
 * Translates the notation of signs into pieces of SVG. Paint reads a text up to twice, first for
 * the dark rim and then for the colours on top; each time a Painting splits it into words and
 * appends one element a shape, going into other signs by "put". Colours are looked up in one table
 * of materials, whose names are also the ids of the gradients. The pieces therefore only show
 * their colours in an SVG that also holds the text of Materials().
 */
#include "Brush.h"

#include <cstdio>
#include <stdexcept>
#include <vector>

namespace making {

namespace {

// Top and Bottom are the ends of the gradient, Light and Dark the tones '+' and '-'; Dark also
// outlines the shapes.
struct Material {
    const char *Name, *Light, *Top, *Bottom, *Dark;
};
const Material kMaterials[] = {
    {"gold", "#ffefb8", "#ffd661", "#ee9a20", "#9c5410"},   {"red", "#ffab92", "#f4644c", "#c32d1e", "#7a1711"},
    {"jade", "#b6f5de", "#55d3aa", "#1a8a70", "#0d5146"},   {"blue", "#b4e2ff", "#5cadf5", "#2a5fd0", "#173a86"},
    {"purple", "#dfc4ff", "#a47fea", "#5b3cb0", "#36216c"}, {"pink", "#ffdce5", "#fa9fb6", "#dc5c84", "#932e4d"},
    {"green", "#d8f5a6", "#8ccd54", "#478c32", "#285620"},  {"wood", "#ecbd88", "#c08048", "#854b23", "#4d2911"},
    {"brown", "#cc9163", "#985832", "#643119", "#3a1b0d"},  {"cream", "#fffcf4", "#fff4dc", "#efd4a6", "#b38650"},
    {"white", "#ffffff", "#ffffff", "#dde5f0", "#8e9eb5"},  {"steel", "#f6faff", "#d5e0ee", "#8fa3bf", "#4f617d"},
    {"iron", "#aab4c4", "#737e91", "#444d5f", "#252b39"},   {"ink", "#75639a", "#4a3a68", "#2a1e44", "#170f29"},
    {"skin", "#fff0dc", "#ffdbb6", "#f1b07f", "#b46c3c"},   {"orange", "#ffd9a8", "#ffa54c", "#e6661a", "#98390b"},
    {"tea", "#e0a45e", "#bd7830", "#7d4312", "#4a2509"},    {"glass", "#f0fdff", "#c6edf8", "#8ac9e2", "#4086a8"},
    {"sun", "#fffbe0", "#fff0a8", "#ffd25e", "#e09a2a"},    {"night", "#5a62b8", "#343a8c", "#171b4c", "#0d1030"},
};

// The reference points into the constant table, so it stays valid.
const Material& FindMaterial(std::string_view name) {
    for (const Material& material : kMaterials)
        if (material.Name == name) return material;
    throw std::runtime_error("No material " + std::string(name));
}

// How bright a material reads when its sign is white.
const char* Grey(const Material& material, char tone) {
    // Searches the name as a piece of this text: "iron" is found, "pink" isn't. A new material
    // whose name is part of it would count as deep too.
    const bool isDeep = std::string_view("ink iron brown night tea").find(material.Name) != std::string_view::npos;
    if (isDeep) return tone == '+' ? "#b9bdc6" : tone == '-' ? "#34373f" : "#6f747f";
    return tone == '-' ? "#6a6f7a" : tone == '2' ? "#dfe3ea" : "#ffffff";
}

// The words are views into the line, which must outlive them. Several blanks in a row give no
// empty words.
std::vector<std::string_view> Words(std::string_view line) {
    std::vector<std::string_view> words;
    for (size_t at = 0; at < line.size();) {
        const size_t begin = line.find_first_not_of(" \n", at);
        if (begin == std::string_view::npos) break;
        const size_t end = std::min(line.find(' ', begin), line.size());
        words.push_back(line.substr(begin, end - begin));
        at = end;
    }
    return words;
}

double ToNumber(std::string_view word) { return std::stod(std::string(word)); }

// A colour of the notation as SVG attributes.
struct Colour {
    // Opacity is a whole attribute with its leading blank, or empty, so it can be appended as it
    // is. IsFlat means no outline.
    std::string Fill, Line;
    std::string Opacity;
    bool IsFlat;
};

// Takes the word apart from its end: "white+.5" first gives up ".5" as opacity, then "+" as tone,
// and "white" is left. Only then are "a" and "b" replaced, so "a-" is the dark tone of the look's
// A. Something must stand before the point, since back() needs a character.
Colour ReadColour(std::string_view word, const Look& look) {
    Colour colour{};
    const size_t point = word.find('.');
    if (point != std::string_view::npos) {
        colour.Opacity = " opacity=\"" + std::string(word.substr(point)) + '"';
        word = word.substr(0, point);
    }
    char tone = 0;
    if (word.back() == '+' || word.back() == '-') {
        tone = word.back();
        word.remove_suffix(1);
    }
    if (word == "a") word = look.A;
    if (word == "b") word = look.B;
    const Material& material = FindMaterial(word);
    colour.IsFlat = tone || !colour.Opacity.empty();
    // Without a tone, a coloured shape refers to the gradient of its material, even when it is
    // see-through.
    if (look.IsWhite)
        colour.Fill = Grey(material, tone);
    else
        colour.Fill = tone ? Tone(word, tone) : "url(#" + std::string(word) + ")";
    colour.Line = look.IsWhite ? "#6a6f7a" : material.Dark;
    return colour;
}

constexpr char kRimColour[] = "#35192b";

// Puts the shapes of a text one after another, either as themselves or as the dark line around them all.
class Painting {
public:
    // Keeps only a reference to the look, which must outlive the Painting.
    Painting(const Look& look, bool isRim) : look_(look), isRim_(isRim) {}

    // Also called by AddShape for the shapes of a sign that is "put", so a sign must not contain
    // itself, not even through others.
    void Add(std::string_view shapes) {
        for (size_t at = 0; at < shapes.size();) {
            const size_t end = std::min(shapes.find_first_of(";\n", at), shapes.size());
            const std::vector<std::string_view> words = Words(shapes.substr(at, end - at));
            if (!words.empty()) AddShape(words);
            at = end + 1;
        }
    }

    std::string Svg;

private:
    void AddShape(const std::vector<std::string_view>& words) {
        if (words[0] == "end") {
            // Closes the group that "turn" opened; nothing counts them, so each "turn" in a text
            // needs its "end".
            Svg += "</g>";
        } else if (words[0] == "turn") {
            Svg += "<g transform=\"rotate(" + Join(words, 1, words.size()) + ")\">";
        } else if (words[0] == "put") {
            const char* shapes = FindSign(words.at(1));
            if (!shapes) throw std::runtime_error("No sign " + std::string(words[1]));
            const std::string angle(words.size() > 5 ? words[5] : "0");
            // SVG applies these from right to left: the middle of the sign moves to 0, is scaled
            // and turned there, then goes to its place. "put NAME 32 32 .5" fills the square from
            // 0 to 64. The rim shrinks along, here from 4 to 2.
            Svg += "<g transform=\"translate(" + Join(words, 2, 4) + ") rotate(" + angle + ") scale(" + std::string(words.at(4)) +
                   ") translate(-64 -64)\">";
            Add(shapes);
            Svg += "</g>";
        } else {
            AddDrawn(words, ReadColour(words[0], look_));
        }
    }

    // Missing words throw through at(). Lines and texts write their element and return; the other
    // kinds only begin theirs in shape, and the end of the method adds the paint.
    void AddDrawn(const std::vector<std::string_view>& words, const Colour& colour) {
        const std::string_view kind = words.at(1);
        // See-through shapes get no rim, because its dark fill would show through them.
        if (isRim_ && !colour.Opacity.empty()) return;
        if (kind == "l") {
            // The rim must stand out on both sides of the line: a width of 6 with a Rim of 4 gives
            // 14.
            const double width = ToNumber(words.at(2)) + (isRim_ ? look_.Rim * 2 : 0);
            Svg += "<path d=\"" + Join(words, 3, words.size()) +
                   "\" fill=\"none\" stroke-linecap=\"round\" stroke-linejoin=\"round\" stroke-width=\"" + Number(width) + "\" stroke=\"" +
                   (isRim_ ? kRimColour : LineColour(words[0])) + '"' + colour.Opacity + "/>";
            return;
        }
        std::string shape;
        if (kind == "o") {
            shape = "<ellipse cx=\"" + std::string(words.at(2)) + "\" cy=\"" + std::string(words.at(3)) + "\" rx=\"" +
                    std::string(words.at(4)) + "\" ry=\"" + std::string(words.size() > 5 ? words[5] : words[4]) + '"';
        } else if (kind == "b") {
            shape = "<rect x=\"" + std::string(words.at(2)) + "\" y=\"" + std::string(words.at(3)) + "\" width=\"" +
                    std::string(words.at(4)) + "\" height=\"" + std::string(words.at(5)) + "\" rx=\"" +
                    std::string(words.size() > 6 ? words[6] : "0") + '"';
        } else if (kind == "t") {
            if (isRim_) return;
            Svg += "<text x=\"" + std::string(words.at(2)) + "\" y=\"" + std::string(words.at(3)) + "\" font-size=\"" +
                   std::string(words.at(4)) +
                   "\" text-anchor=\"middle\" font-weight=\"bold\" font-family=\"Noto Serif CJK TC, serif\" fill=\"" + colour.Fill + '"' +
                   colour.Opacity + '>' + Join(words, 5, words.size()) + "</text>";
            return;
        } else if (kind[0] == 'M') {
            shape = "<path d=\"" + Join(words, 1, words.size()) + '"';
        } else {
            throw std::runtime_error("No shape " + std::string(kind));
        }
        // Half of a stroke lies inside the shape, so Rim * 2 leaves Rim outside. The coloured pass
        // covers the inner half.
        if (isRim_)
            Svg += shape + " fill=\"" + kRimColour + "\" stroke=\"" + kRimColour + "\" stroke-width=\"" + Number(look_.Rim * 2) +
                   "\" stroke-linejoin=\"round\"/>";
        else if (colour.IsFlat)
            Svg += shape + " fill=\"" + colour.Fill + '"' + colour.Opacity + "/>";
        else
            Svg += shape + " fill=\"" + colour.Fill + "\" stroke=\"" + colour.Line + "\" stroke-width=\"" + Number(look_.Line) +
                   "\" stroke-linejoin=\"round\"/>";
    }

    // A gradient doesn't fit a straight line, which has no height; so lines take one tone.
    std::string LineColour(std::string_view word) const {
        // Gets the word as written, with tone and opacity, so both are cut off again here; the
        // opacity is added by the caller.
        word = word.substr(0, word.find('.'));
        const char tone = word.back() == '+' || word.back() == '-' ? word.back() : '1';
        if (tone != '1') word.remove_suffix(1);
        if (word == "a") word = look_.A;
        if (word == "b") word = look_.B;
        return look_.IsWhite ? Grey(FindMaterial(word), tone) : Tone(word, tone);
    }

    // Joins the words from "from" up to but without "to", with one blank between them; at() throws
    // if the notation has too few.
    static std::string Join(const std::vector<std::string_view>& words, size_t from, size_t to) {
        std::string joined;
        for (size_t i = from; i < to; i++) joined += (i > from ? " " : "") + std::string(words.at(i));
        return joined;
    }

    const Look& look_;
    const bool isRim_;
};

}  // namespace

// Always prints two decimals first, so that cutting zeros stops at the point: 12.50 becomes 12.5,
// and 100.00 becomes 100 and not 1.
std::string Number(double value) {
    char text[32];
    std::snprintf(text, sizeof text, "%.2f", value);
    std::string number = text;
    number.erase(number.find_last_not_of('0') + 1);
    if (number.back() == '.') number.pop_back();
    return number;
}

const std::string& Materials() {
    // Built on the first call and kept; C++ makes sure that threads calling at once build it only
    // once.
    static const std::string defs = [] {
        std::string text = "<defs>";
        for (const Material& material : kMaterials)
            text += std::string("<linearGradient id=\"") + material.Name +
                    "\" x1=\"0\" y1=\"0\" x2=\".35\" y2=\"1\"><stop offset=\"0\" stop-color=\"" + material.Top +
                    "\"/><stop offset=\"1\" stop-color=\"" + material.Bottom + "\"/></linearGradient>";
        // "glow" isn't in the table, so the notation can't use it as a colour; other SVG can refer
        // to it by its id.
        return text +
               "<radialGradient id=\"glow\"><stop offset=\"0\" stop-color=\"#ffeaa0\"/><stop offset=\".5\" stop-color=\"#ffd35e\" "
               "stop-opacity=\".55\"/>"
               "<stop offset=\"1\" stop-color=\"#ffc03c\" stop-opacity=\"0\"/></radialGradient></defs>";
    }();
    return defs;
}

std::string Tone(std::string_view name, char tone) {
    const Material& material = FindMaterial(name);
    // The '1' that LineColour passes for a word without a tone ends in the last case, Top.
    return tone == '+' ? material.Light : tone == '-' ? material.Dark : tone == '2' ? material.Bottom : material.Top;
}

std::string Paint(std::string_view shapes, const Look& look) {
    std::string svg;
    // The rim of all shapes comes before the first coloured one, so it surrounds the sign as a
    // whole and doesn't cut through where shapes overlap. A Rim of 0 leaves this pass out.
    if (look.Rim > 0) {
        Painting rim(look, true);
        rim.Add(shapes);
        svg = std::move(rim.Svg);
    }
    Painting painting(look, false);
    painting.Add(shapes);
    return svg + painting.Svg;
}

std::string Sign(std::string_view name, const Look& look) {
    const char* shapes = FindSign(name);
    if (!shapes) throw std::runtime_error("No sign " + std::string(name));
    return "<g>" + Paint(shapes, look) + "</g>";
}

// Places the sign as "put" does: at (100, 100) with a scale of 0.5 it covers 68 to 132 both ways.
// Number rounds to two decimals, so a scale below 0.005 becomes 0.
std::string Sign(std::string_view name, double x, double y, double scale, const Look& look, double angle) {
    return "<g transform=\"translate(" + Number(x) + ' ' + Number(y) + ") rotate(" + Number(angle) + ") scale(" + Number(scale) +
           ") translate(-64 -64)\">" + Sign(name, look) + "</g>";
}

}  // namespace making
