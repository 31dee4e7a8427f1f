#pragma once

#include <limits>
#include <optional>
#include <string_view>
#include <vector>

#include "foundation/Color.h"
#include "foundation/Vector.h"

namespace sorvane {

// A text broken into lines, in page units: where each of its letters stands.
struct TextLayout {
    struct Letter {
        char32_t Code;
        float X;  // of its pen, from the beginning of its line
        float Size;
        bool Bold;
        std::optional<sorvane::Color> Color;  // of a tag; none: the label's
    };
    struct Line {
        size_t End;             // behind its last letter
        float Width, Baseline;  // from the top of the text, downwards
        bool Wraps;             // the next one goes on with its sentence
    };

    std::vector<Letter> Letters;
    std::vector<Line> Lines;
    Vector2 Size;
};

struct TextStyle {
    float Size = 40;
    bool Bold = false;
    bool Tags = true;  // off: they are letters like any others
    float WrapWidth = std::numeric_limits<float>::infinity();
    bool Even = false;  // lines of about the same length, for what stands in the middle; else they are as full as can be
};

// How a tag's colour looks among letters of this one. Dark letters stand on a bright ground, where yellow could not be read,
// and bright ones on a dark ground, where green could not: it deepens, or brightens.
Color TagColor(const Color& tag, const Color& letters);

// Lines break at blanks, and between Chinese letters but not before a mark that ends something. No last line has a letter alone.
TextLayout LayOutText(std::string_view text, const TextStyle& style);

}  // namespace sorvane
