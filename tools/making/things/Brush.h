#pragma once

#include <string>
#include <string_view>

// Draws signs, the small things of which icons and scenes are made. A sign is a text of lines (or parts between semicolons), each one shape
// in a square of 128 units, the later above the earlier:
//
//     COLOUR M10 20L...           a closed path, as in SVG
//     COLOUR o X Y R [R2]         a circle or an ellipse
//     COLOUR b X Y W H [R]        a box, with round corners
//     COLOUR l WIDTH M10 20...    a line
//     COLOUR t X Y SIZE TEXT      a text around X
//     put NAME X Y SCALE [ANGLE]  another sign with its middle there
//     turn ANGLE X Y ... end      what stands between them, turned
//
// A colour is a material ("gold"), its light or dark tone ("gold+", "gold-"), and may end in an opacity ("white+.5"). The materials "a" and
// "b" are given by whoever uses the sign.
namespace making {

struct Look {
    std::string_view A = "red";
    std::string_view B = "gold";
    // White and grey only, for icons that the game tints.
    bool IsWhite = false;
    // How broad the dark line around the whole sign is, and that of each shape.
    double Rim = 4, Line = 2;
};

// The gradients that signs refer to, and a round "glow"; they stand once in each SVG.
const std::string& Materials();

// A tone of a material: '+' light, '-' dark, '1' and '2' the ends of its gradient, 'o' its outline.
std::string Tone(std::string_view material, char tone);

// The sign as an SVG group. A name or notation that doesn't exist throws.
std::string Sign(std::string_view name, const Look& look = {});
// The same with its middle at (x, y).
std::string Sign(std::string_view name, double x, double y, double scale, const Look& look = {}, double angle = 0);

// Draws a text in the notation above.
std::string Paint(std::string_view shapes, const Look& look = {});

// The shapes of a sign; none when there is no such sign.
const char* FindSign(std::string_view name);

// A number with two digits at the most.
std::string Number(double value);

}  // namespace making
