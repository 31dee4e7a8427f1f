/*
 * Builds scenes as SVG markup, piece by piece. The drawing methods append to svg_, so a later call
 * covers an earlier one and a backdrop has to come first. Plain shapes are tinted by hour and
 * distance through Lit, and the larger pieces, such as houses, streets and rooms, are put together
 * from those shapes and from markup of their own. Glows are gathered apart in lights_ and so stay
 * out of that paint order. Chance comes from the one seed that Any moves on, so an added or
 * dropped draw changes what follows it. The layout takes a picture about 1000 units wide with its
 * lower edge at y 1000.
 */
#include "Scenery.h"

#include <algorithm>
#include <cmath>
#include <cstdio>
#include <vector>

#include "../people/Figure.h"

namespace making {

namespace {

// The colours of an hour: the sky from above to the horizon, what its light leaves of a colour, and the air far away.
struct Air {
    const char* Sky[4];
    // Factors for red, green and blue. They may go above 1, as in the second row, because Text
    // clamps the result.
    double Light[3];
    const char* Far;
};
// AirOf uses the hour's number as the index, so the rows have to stay in the order of Hour's
// values, and a new hour needs its row at the same place.
const Air kAirs[] = {
    {{"#6d8fd0", "#b5b6e2", "#ffd3b0", "#ffe9c4"}, {1.0, .93, .88}, "#f0cdbd"},
    {{"#3f9be8", "#7cc4f4", "#c3e8fa", "#f4fbf0"}, {1.03, 1.02, .98}, "#c4e2f2"},
    {{"#2b2a6c", "#7a4f9c", "#e9806e", "#ffc67a"}, {.93, .74, .76}, "#b8718c"},
    {{"#0f1440", "#262c74", "#57489a", "#b26c92"}, {.52, .52, .82}, "#4a4a92"},
    {{"#b9cbd2", "#cfdcdd", "#e2e9e4", "#eef1e8"}, {.88, .94, .94}, "#dbe6e4"},
    {{"#2f4158", "#4f677e", "#8399a6", "#b4c2c2"}, {.72, .8, .9}, "#8ba0ae"},
};
const Air& AirOf(Hour hour) { return kAirs[static_cast<int>(hour)]; }

struct Rgb {
    double Parts[3];
};
// Drops the first character and reads the rest as one hexadecimal number, so a colour needs all
// six digits: "#ffd3b0" gives 255, 211, 176, but "#fff" would be read as 000fff and give 0, 15,
// 255. A colour name makes stoul throw or gives a wrong number.
Rgb Parse(std::string_view colour) {
    const unsigned long number = std::stoul(std::string(colour.substr(1)), nullptr, 16);
    return {{double(number >> 16 & 255), double(number >> 8 & 255), double(number & 255)}};
}
std::string Text(const Rgb& rgb) {
    // Exactly the hash, six digits and the closing null.
    char text[8];
    // Rounds first and then clamps, so each part fits two digits: 255 brightened by 1.03 is
    // 262.65, rounds to 263 and is held at 255.
    const auto part = [&](int i) { return static_cast<unsigned>(std::clamp(std::lround(rgb.Parts[i]), 0L, 255L)); };
    std::snprintf(text, sizeof text, "#%02x%02x%02x", part(0), part(1), part(2));
    return text;
}

// Leaves a space after each number, the last one too, so a path command or another number can
// follow directly.
std::string Points(std::initializer_list<double> numbers) {
    std::string text;
    for (const double number : numbers) text += Number(number) + ' ';
    return text;
}

}  // namespace

// Mixes the colour, dimmed by the hour's light, with the hour's far air. Distance runs from 0, the
// lit colour alone, to 1, the far air alone. White at night and distance 0 becomes 133, 133, 209.
// The far colour is not dimmed, as it already belongs to the hour.
std::string Scenery::Lit(std::string_view colour, double distance) const {
    Rgb rgb = Parse(colour);
    const Rgb far = Parse(AirOf(hour_).Far);
    for (int i = 0; i < 3; i++) rgb.Parts[i] = rgb.Parts[i] * AirOf(hour_).Light[i] * (1 - distance) + far.Parts[i] * distance;
    return Text(rgb);
}

// Steps a linear congruential generator and scales its upper bits by 2 to the 24th. With a 32-bit
// seed the fraction stays below 1, so max itself is not reached; that is why int(Any(0, 4)) can
// pick from an array of four without running past its end.
double Scenery::Any(double min, double max) {
    seed_ = seed_ * 1664525u + 1013904223u;
    return min + (max - min) * (seed_ >> 8) / 16777216.;
}

void Scenery::Box(double x, double y, double width, double height, std::string_view colour, double corner, double distance) {
    svg_ += "<rect x=\"" + Number(x) + "\" y=\"" + Number(y) + "\" width=\"" + Number(width) + "\" height=\"" + Number(height) +
            "\" rx=\"" + Number(corner) + "\" fill=\"" + Lit(colour, distance) + "\"/>";
}

void Scenery::Shape(std::string_view path, std::string_view colour, double distance) {
    svg_ += "<path d=\"" + std::string(path) + "\" fill=\"" + Lit(colour, distance) + "\"/>";
}

void Scenery::Line(std::string_view path, std::string_view colour, double width) {
    svg_ += "<path d=\"" + std::string(path) + "\" fill=\"none\" stroke-linecap=\"round\" stroke-linejoin=\"round\" stroke=\"" +
            Lit(colour) + "\" stroke-width=\"" + Number(width) + "\"/>";
}

void Scenery::Round(double x, double y, double radius, double height, std::string_view colour) {
    svg_ += "<ellipse cx=\"" + Number(x) + "\" cy=\"" + Number(y) + "\" rx=\"" + Number(radius) + "\" ry=\"" + Number(height) +
            "\" fill=\"" + Lit(colour) + "\"/>";
}

// Lays a vertical fade of one colour over a rectangle, from the opacity above to the opacity
// below. The colour goes in as given, without Lit, so a veil darkens by the same amount at each
// hour.
void Scenery::Veil(double x, double y, double width, double height, std::string_view colour, double above, double below) {
    const std::string id = Id();
    svg_ += "<linearGradient id=\"" + id + "\" x2=\"0\" y2=\"1\"><stop offset=\"0\" stop-color=\"" + std::string(colour) +
            "\" stop-opacity=\"" + Number(above) + "\"/><stop offset=\"1\" stop-color=\"" + std::string(colour) + "\" stop-opacity=\"" +
            Number(below) + "\"/></linearGradient><rect x=\"" + Number(x) + "\" y=\"" + Number(y) + "\" width=\"" + Number(width) +
            "\" height=\"" + Number(height) + "\" fill=\"url(#" + id + ")\"/>";
}

// Stands a sign on the floor line: a flat shadow just above it, then the sign, centred 58 units
// times scale higher.
void Scenery::Thing(std::string_view sign, double x, double floor, double scale, const Look& look, double angle) {
    Look thin = look;
    thin.Rim = std::min(look.Rim, 3.6 / scale);
    thin.Line = 2.2 / scale;
    svg_ += "<ellipse cx=\"" + Number(x) + "\" cy=\"" + Number(floor - 2 * scale) + "\" rx=\"" + Number(52 * scale) + "\" ry=\"" +
            Number(7 * scale) + "\" fill=\"#1a0f2c\" opacity=\".28\"/>" + Sign(sign, x, floor - 58 * scale, scale, thin, angle);
}

// Places a figure so that its own point 450, 1372 lands on x and floor. At height 650 the scale is
// .5 and the shift is x - 225 and floor - 686, which the scaled point makes up exactly.
void Scenery::Person(std::string_view words, double x, double floor, double height) {
    const double scale = height / 1300;
    Add("<ellipse cx=\"" + Number(x) + "\" cy=\"" + Number(floor - 4) + "\" rx=\"" + Number(height * .2) + "\" ry=\"" +
        Number(height * .026) + "\" fill=\"#1a0f2c\" opacity=\".34\"/><g transform=\"translate(" + Number(x - 450 * scale) + ' ' +
        Number(floor - 1372 * scale) + ") scale(" + std::to_string(scale) + ")\">" +
        people::Figure(words, "p" + std::to_string(people_++)) + "</g>");
}

void Scenery::Write(double x, double y, double size, std::string_view words, std::string_view colour) {
    svg_ += "<text x=\"" + Number(x) + "\" y=\"" + Number(y) + "\" font-size=\"" + Number(size) +
            "\" text-anchor=\"middle\" font-weight=\"bold\" font-family=\"Noto Serif CJK TC, serif\" fill=\"" + std::string(colour) +
            "\">" + std::string(words) + "</text>";
}

// Returns the markup instead of appending it, so the caller chooses where it goes. The opacity
// falls fast and then slowly: .5 in the middle, .21 at two fifths of the radius and 0 at the edge,
// which leaves no visible rim.
std::string Scenery::Light(double x, double y, double radius, std::string_view colour, double opacity) {
    const std::string id = Id();
    return "<radialGradient id=\"" + id + "\"><stop offset=\"0\" stop-color=\"" + std::string(colour) + "\" stop-opacity=\"" +
           Number(opacity) + "\"/><stop offset=\".4\" stop-color=\"" + std::string(colour) + "\" stop-opacity=\"" + Number(opacity * .42) +
           "\"/><stop offset=\"1\" stop-color=\"" + std::string(colour) + "\" stop-opacity=\"0\"/></radialGradient><circle cx=\"" +
           Number(x) + "\" cy=\"" + Number(y) + "\" r=\"" + Number(radius) + "\" fill=\"url(#" + id + ")\"/>";
}

void Scenery::Glow(double x, double y, double radius, std::string_view colour, double opacity) {
    lights_ += Light(x, y, radius, colour, opacity);
}

// Paints the backdrop, so it belongs before anything else in the scene. The rectangle reaches well
// past the picture on the left, right and top.
void Scenery::Sky() {
    const Air& air = AirOf(hour_);
    const std::string id = Id();
    svg_ += "<linearGradient id=\"" + id + "\" x2=\"0\" y2=\"1\">";
    // The stops sit at 0, .23, .46 and .69, and below the last one its colour simply goes on. Over
    // the 1400 units from y -400 that puts the horizon colour at about y 566.
    for (int i = 0; i < 4; i++) svg_ += "<stop offset=\"" + Number(i * .23) + "\" stop-color=\"" + air.Sky[i] + "\"/>";
    svg_ += "</linearGradient><rect x=\"-200\" y=\"-400\" width=\"1400\" height=\"1400\" fill=\"url(#" + id + ")\"/>";
    // Night gets stars and a moon, dusk and dawn share a low sun, and day gets only a glow. The
    // remaining hours get neither a disc nor a glow, just the clouds below.
    if (hour_ == Hour::Night) {
        svg_ += "<g fill=\"#fff\">";
        for (int i = 0; i < 70; i++)
            svg_ += "<circle cx=\"" + Number(Any(0, 1000)) + "\" cy=\"" + Number(Any(-60, 460)) + "\" r=\"" + Number(Any(.8, 2.4)) +
                    "\" opacity=\"" + Number(Any(.3, .9)) + "\"/>";
        svg_ +=
            "</g><circle cx=\"690\" cy=\"190\" r=\"50\" fill=\"#fff3d0\"/><circle cx=\"676\" cy=\"178\" r=\"9\" fill=\"#f0dba8\"/><circle "
            "cx=\"706\" cy=\"206\" r=\"12\" fill=\"#f0dba8\"/>";
        Glow(690, 190, 190, "#ffeec0", .5);
    } else if (hour_ == Hour::Dusk || hour_ == Hour::Dawn) {
        svg_ += "<circle cx=\"660\" cy=\"430\" r=\"62\" fill=\"#fff1c4\"/>";
        Glow(660, 430, 330, "#ffd58a", .6);
    } else if (hour_ == Hour::Day) {
        Glow(760, 150, 330, "#fffbe0", .7);
    }
    const char* const cloud = hour_ == Hour::Night ? "#8f9ae0" : hour_ == Hour::Dusk ? "#ffb7a0" : "#ffffff";
    for (int i = 0; i < 5; i++) {
        const double x = Any(0, 1000), y = Any(60, 400), size = Any(.6, 1.5);
        svg_ += "<g fill=\"" + std::string(cloud) + "\" opacity=\"" + Number(hour_ == Hour::Day ? .85 : .35) + "\" transform=\"translate(" +
                Number(x) + ' ' + Number(y) + ") scale(" + Number(size) +
                ")\"><ellipse rx=\"96\" ry=\"15\"/><ellipse cx=\"-26\" cy=\"-15\" rx=\"40\" ry=\"20\"/><ellipse cx=\"20\" cy=\"-21\" "
                "rx=\"44\" ry=\"28\"/></g>";
    }
}

// Sets buildings side by side from left to right until the row has passed the right edge. Each is
// between .45 and 1 times height tall.
void Scenery::Skyline(double ground, double height, double distance) {
    // The step is at the end of the body, since it depends on the width drawn for this building.
    for (double x = -40; x < 1030;) {
        const double width = Any(44, 104), tall = height * Any(.45, 1);
        const std::string_view colours[] = {"#8d8fb0", "#a0929f", "#7f93ad", "#9a8a9c"};
        Box(x, ground - tall, width, tall, colours[int(Any(0, 4))], 2, distance);
        if (Any(0, 1) < .3) Box(x + width * .42, ground - tall - height * .1, 5, height * .1, "#8d8fb0", 0, distance);
        // The block is 14 tall but starts 12 above the roof, so it sinks 2 into the building and
        // leaves no gap.
        if (Any(0, 1) < .35) Box(x + width * .2, ground - tall - 12, width * .5, 14, "#8d8fb0", 0, distance);
        // The windows of one building are collected into a single path, so they share one colour
        // and opacity and add one element instead of dozens.
        std::string windows;
        for (double y = ground - tall + 14; y < ground - 10; y += 19)
            for (double at = x + 8; at < x + width - 10; at += 15)
                if (Any(0, 1) < (IsDark() ? .5 : .7)) windows += "M" + Points({at, y}) + "h7v9h-7Z";
        // In the dark the window colour skips Lit, or the night would dim the lamps with the
        // walls. Distance only thins them: at .45 the opacity is .625.
        if (IsDark())
            svg_ += "<path d=\"" + windows + "\" fill=\"" + (Any(0, 1) < .7 ? "#ffd98a" : "#a9dcff") + "\" opacity=\"" +
                    Number(.85 - distance * .5) + "\"/>";
        else
            svg_ += "<path d=\"" + windows + "\" fill=\"#fff\" opacity=\".22\"/>";
        // The gap may be negative, which lets neighbours overlap by up to 8. As a building is at
        // least 44 wide, x still grows by 36 or more and the loop ends.
        x += width + Any(-8, 14);
    }
}

// Draws one closed outline: up the left side, over a chain of curves, then down to the ground and
// back.
void Scenery::Hills(double ground, double height, std::string_view colour, double distance) {
    std::string path = "M-20 " + Number(ground);
    double x = -20;
    path += "L-20 " + Number(ground - height * Any(.3, .8));
    while (x < 1020) {
        const double step = Any(130, 240), top = ground - height * Any(.35, 1);
        // The second control point is level with the curve's end, so each curve arrives flat at
        // its top; the first lies a little lower than that top and gives the rise its bend.
        path += "C" + Points({x + step * .4, top + height * .1, x + step * .6, top, x + step, top});
        x += step;
    }
    path += "V" + Number(ground) + "Z";
    Shape(path, colour, distance);
}

// Fills the band with a lit gradient and strews glints over it.
void Scenery::Water(double top, double bottom) {
    const bool isDark = IsDark();
    const std::string id = Id();
    svg_ += "<linearGradient id=\"" + id + "\" x2=\"0\" y2=\"1\"><stop offset=\"0\" stop-color=\"" + Lit("#9fd8ea") +
            "\"/><stop offset=\"1\" stop-color=\"" + Lit("#2f7fae") + "\"/></linearGradient><rect x=\"-20\" y=\"" + Number(top) +
            "\" width=\"1040\" height=\"" + Number(bottom - top) + "\" fill=\"url(#" + id + ")\"/>";
    for (int i = 0; i < 46; i++) {
        // Squaring depth crowds the glints towards the far edge, where they are also narrower.
        // With top 600 and bottom 1000, a depth of .5 gives y 703.5 instead of the middle, and a
        // half width of 49.
        const double depth = Any(0, 1), y = top + 6 + (bottom - top - 10) * depth * depth, width = 14 + 70 * depth;
        svg_ += "<ellipse cx=\"" + Number(Any(0, 1000)) + "\" cy=\"" + Number(y) + "\" rx=\"" + Number(width) + "\" ry=\"" +
                Number(1.2 + 2 * depth) + "\" fill=\"" + (isDark ? (i % 3 ? "#ffd08a" : "#b9a6f0") : "#ffffff") + "\" opacity=\"" +
                Number(isDark ? .4 : .5) + "\"/>";
    }
}

// Spreads count trees between from and to. Size is the rough height; each tree varies from .75 to
// 1.2 of it.
void Scenery::Trees(double ground, double from, double to, double size, int count, double distance) {
    for (int i = 0; i < count; i++) {
        // Each tree has a slot of its own and stands in the middle three fifths of it, so they
        // look scattered without bunching up. With five trees from 0 to 1000, the first falls
        // between 40 and 160.
        const double x = from + (to - from) * (i + Any(.2, .8)) / count, s = size * Any(.75, 1.2);
        // The trunk runs .02 of the size below the ground line, so that it does not seem to float.
        Box(x - s * .07, ground - s * .6, s * .14, s * .62, "#6d4a34", 2, distance);
        const std::string_view greens[] = {"#4f9a52", "#5fae57", "#3f8a56"};
        const std::string_view green = greens[int(Any(0, 3))];
        // Sideways offset, height above the ground and radius of each leaf circle, as parts of the
        // tree's size.
        const double crowns[4][3] = {{-.24, .62, .28}, {.25, .6, .27}, {0, .82, .33}, {0, .55, .3}};
        for (const double(&crown)[3] : crowns)
            svg_ += "<circle cx=\"" + Number(x + crown[0] * s) + "\" cy=\"" + Number(ground - crown[1] * s) + "\" r=\"" +
                    Number(crown[2] * s) + "\" fill=\"" + Lit(green, distance) + "\"/>";
        svg_ += "<ellipse cx=\"" + Number(x - s * .1) + "\" cy=\"" + Number(ground - s * .96) + "\" rx=\"" + Number(s * .15) + "\" ry=\"" +
                Number(s * .09) + "\" fill=\"" + Lit("#a9dc7c", distance) + "\" opacity=\".7\"/>";
    }
}

// Draws the wall, then rows of windows, then the shop over the lower part. An empty shop name
// means a plain house with windows down to the ground.
void Scenery::House(double x, double ground, double width, double height, std::string_view colour, std::string_view shop) {
    // The shop takes two fifths of the height but no more than 190: a house of 400 gets 160, one
    // of 500 gets 190.
    const double shopHeight = shop.empty() ? 0 : std::min(190., height * .4), top = ground - height;
    const std::string edge = Lit("#3a2436");
    Box(x, top, width, height, colour, 3);
    Veil(x, top, width, height, "#20103a", 0, .22);
    Box(x - 6, top - 10, width + 12, 16, "#efe2cc", 3);
    svg_ += "<rect x=\"" + Number(x) + "\" y=\"" + Number(top) + "\" width=\"" + Number(width) + "\" height=\"" + Number(height) +
            "\" rx=\"3\" fill=\"none\" stroke=\"" + edge + "\" stroke-width=\"3\"/>";
    // At least one column, or a house narrower than 78 would divide by zero on the next line. A
    // width of 240 gives three columns 80 apart, each with a pane 51.2 wide.
    const int columns = std::max(1, int(width / 78));
    const double step = width / columns, floor = 92;
    int row = 0;
    // The frame ends 58 below y, so the test on y + 62 admits only rows whose windows fit wholly
    // above the shop or the ground.
    for (double y = top + 26; y + 62 < ground - shopHeight; y += floor, row++) {
        Box(x, y + 70, width, 6, "#efe2cc", 0);
        for (int column = 0; column < columns; column++) {
            const double at = x + column * step + step * .18, w = step * .64;
            // By day Any is not called here, because IsDark is asked first. The same seed
            // therefore deals out different extras below by day than in the dark.
            const bool isLit = IsDark() && Any(0, 1) < .62;
            svg_ += "<rect x=\"" + Number(at - 4) + "\" y=\"" + Number(y - 4) + "\" width=\"" + Number(w + 8) + "\" height=\"62\" fill=\"" +
                    Lit("#f4ead6") + "\"/><rect x=\"" + Number(at) + "\" y=\"" + Number(y) + "\" width=\"" + Number(w) +
                    "\" height=\"54\" fill=\"" + (isLit ? "#ffd98c" : Lit("#6f93ad")) + "\"/>";
            svg_ += "<path d=\"M" + Points({at + w / 2, y}) + "v54M" + Points({at, y + 20}) + "h" + Number(w) + "\" stroke=\"" +
                    Lit("#4b6a62") + "\" stroke-width=\"4\" fill=\"none\"/>";
            if (isLit) Glow(at + w / 2, y + 26, 60, "#ffc766", .28);
            // One draw decides the extra for this window: a quarter get the first kind, 23 in a
            // hundred the second, 14 the third, and the rest stay bare.
            const double kind = Any(0, 1);
            if (kind < .25) {  // an air conditioner
                Box(at + 6, y + 50, w * .66, 22, "#dfe4ea", 2);
                Box(at + 10, y + 55, w * .46, 3, "#8f9aa8");
                Box(at + 10, y + 61, w * .46, 3, "#8f9aa8");
            } else if (kind < .48) {  // the washing
                const std::string_view cloths[] = {"#f4f0ff", "#e86a5c", "#5f9fe0", "#f2c14e", "#57b893"};
                Line("M" + Points({at - 6, y + 50}) + "h" + Number(w + 12), "#c9a064", 3);
                for (int i = 0; i < 3; i++) Box(at + i * w * .34, y + 50, w * .26, Any(18, 32), cloths[int(Any(0, 5))], 2);
            } else if (kind < .62) {  // plants
                Box(at - 2, y + 48, w + 4, 9, "#8c5a3a", 2);
                for (int i = 0; i < 4; i++) Round(at + 6 + i * w * .27, y + 45, 9, 8, "#5aa356");
            }
        }
    }
    if (shop.empty()) return;
    const double shopTop = ground - shopHeight;
    const std::string_view boards[] = {"#b3261e", "#1d6f5c", "#20408f", "#8a4b12"};
    Box(x + 8, shopTop + 40, width - 16, shopHeight - 40, "#5b3a2a");
    svg_ += "<rect x=\"" + Number(x + 16) + "\" y=\"" + Number(shopTop + 48) + "\" width=\"" + Number(width - 32) + "\" height=\"" +
            Number(shopHeight - 52) + "\" fill=\"" + (IsDark() ? "#ffcf7a" : Lit("#f0d9a4")) + "\"/>";
    // Shelves are 36 apart and 5 thick, and the goods are at most 26 tall, so they do not touch
    // the shelf above. A shop 160 high gets two shelves.
    for (double shelf = shopTop + 82; shelf < ground - 20; shelf += 36) {
        Box(x + 16, shelf, width - 32, 5, "#8c5a34");
        // The step is at least 15 and an item is 13 wide, so neighbours never overlap; the limit
        // keeps the last one inside the shop window.
        for (double at = x + 22; at < x + width - 34; at += Any(15, 25)) {
            const std::string_view goods[] = {"#d9534a", "#3c9a80", "#f0b03c", "#4f7fd0", "#f4efe2", "#b573c9"};
            const double tall = Any(12, 26);
            svg_ += "<rect x=\"" + Number(at) + "\" y=\"" + Number(shelf - tall) + "\" width=\"13\" height=\"" + Number(tall) +
                    "\" rx=\"3\" fill=\"" + std::string(goods[int(Any(0, 6))]) + "\"/>";
        }
    }
    Box(x - 4, shopTop, width + 8, 44, boards[int(Any(0, 4))], 4);
    svg_ += "<rect x=\"" + Number(x) + "\" y=\"" + Number(shopTop + 4) + "\" width=\"" + Number(width) +
            "\" height=\"36\" rx=\"3\" fill=\"none\" stroke=\"#f3c768\" stroke-width=\"2.500\"/>"
            "<text x=\"" +
            Number(x + width / 2) + "\" y=\"" + Number(shopTop + 33) +
            "\" font-size=\"30\" text-anchor=\"middle\" font-weight=\"bold\" font-family=\"Noto Serif CJK TC, serif\" fill=\"#ffe7a8\">" +
            std::string(shop) + "</text>";
    std::string awning;
    // Each piece is a stripe 20 wide with a rounded lower end, repeated every 40. The pale box has
    // to be drawn first, as it shows through the gaps as the other stripes.
    for (double at = x - 8; at < x + width; at += 40) awning += "M" + Points({at, shopTop + 44}) + "h20v26a10 8 0 0 1-20 0Z";
    Box(x - 8, shopTop + 44, width + 16, 26, "#fff4dc");
    Shape(awning, "#d5483a");
    if (IsDark()) Glow(x + width / 2, ground - shopHeight * .4, width * .8, "#ffc25e", .42);
}

// Draws a sign with one text element per letter, running across or, if upright, downwards. Here x
// is the middle of the sign and y its top.
void Scenery::Neon(double x, double y, std::string_view text, std::string_view colour, double size, bool isUpright) {
    std::vector<std::string_view> letters;
    // Splits UTF-8 text into characters. Bytes of the form 10xxxxxx continue a character, so they
    // are taken along with the byte before them; cutting between them would give broken text. The
    // first byte is always taken, so the loop moves on whatever it is.
    for (size_t at = 0; at < text.size();) {
        size_t end = at + 1;
        while (end < text.size() && (text[end] & 0xC0) == 0x80) end++;
        letters.push_back(text.substr(at, end - at));
        at = end;
    }
    // Each letter gets 1.12 times size, plus a quarter of size as margin at both ends. Three
    // letters at size 40 make 154.4 long and 64 across.
    const double long_ = size * 1.12 * letters.size() + size * .5, width = isUpright ? size * 1.6 : long_,
                 height = isUpright ? long_ : size * 1.6;
    const bool isLit = IsDark();
    std::string sign = "<rect x=\"" + Number(x - width / 2) + "\" y=\"" + Number(y) + "\" width=\"" + Number(width) + "\" height=\"" +
                       Number(height) + "\" rx=\"" + Number(size * .22) + "\" fill=\"" + (isLit ? "#1d1434" : Lit("#3a2a52")) +
                       "\" stroke=\"#150d24\" stroke-width=\"3\"/><rect x=\"" + Number(x - width / 2 + size * .12) + "\" y=\"" +
                       Number(y + size * .12) + "\" width=\"" + Number(width - size * .24) + "\" height=\"" + Number(height - size * .24) +
                       "\" rx=\"" + Number(size * .16) + "\" fill=\"none\" stroke=\"" + std::string(colour) + "\" stroke-width=\"" +
                       Number(size * .07) + "\"/><g font-size=\"" + Number(size) +
                       "\" text-anchor=\"middle\" font-weight=\"bold\" font-family=\"Noto Sans CJK TC, sans-serif\" fill=\"" +
                       (isLit ? "#fffdf4" : std::string(colour)) + "\" stroke=\"" + std::string(colour) + "\" stroke-width=\"" +
                       Number(size * .07) + "\" paint-order=\"stroke\">";
    for (size_t i = 0; i < letters.size(); i++) {
        // The middle of the letter's cell, measured from the start of the sign: at size 40 the
        // first is at 32.4. Across, text-anchor centres the letter on it; upright, the added .37
        // of size moves the baseline down so the letter looks centred.
        const double along = size * .25 + size * 1.12 * (i + .5);
        sign += "<text x=\"" + Number(isUpright ? x : x - width / 2 + along) + "\" y=\"" +
                Number(isUpright ? y + along + size * .37 : y + size * 1.15) + "\">" + std::string(letters[i]) + "</text>";
    }
    svg_ += sign + "</g>";
    if (isLit) Glow(x, y + height / 2, std::max(width, height) * .95, colour, .4);
}

// Paints the ground from top to the lower edge of the picture, with a kerb along its far side.
void Scenery::Street(double top, std::string_view colour) {
    const std::string id = Id();
    svg_ += "<linearGradient id=\"" + id + "\" x2=\"0\" y2=\"1\"><stop offset=\"0\" stop-color=\"" + Lit(colour, .25) +
            "\"/><stop offset=\"1\" stop-color=\"" + Lit(colour) + "\"/></linearGradient><rect x=\"-20\" y=\"" + Number(top) +
            "\" width=\"1040\" height=\"" + Number(1000 - top) + "\" fill=\"url(#" + id + ")\"/>";
    Box(-20, top, 1040, 15, "#c7bfb4");
    Box(-20, top + 15, 1040, 5, "#8d8489");
    // Seven faint strips, 130 apart at the top and 260 at the bottom, fan out to give depth. The
    // one for i = 1 goes from 622 to 638 above and widens to 736 to 784 below.
    for (double i = -3; i < 4; i++)
        svg_ += "<path d=\"M" +
                Points({500 + i * 130 - 8, top + 60, 500 + i * 130 + 8, top + 60, 500 + i * 260 + 24, 1000, 500 + i * 260 - 24, 1000}) +
                "Z\" fill=\"#fff\" opacity=\".05\"/>";
    if (IsDark())
        for (int i = 0; i < 12; i++) {
            const char* const colours[] = {"#ff7fb0", "#ffce6a", "#6fe6d0", "#8fb6ff"};
            svg_ += "<ellipse cx=\"" + Number(Any(30, 970)) + "\" cy=\"" + Number(Any(top + 40, 990)) + "\" rx=\"" + Number(Any(30, 110)) +
                    "\" ry=\"" + Number(Any(3, 9)) + "\" fill=\"" + colours[i % 4] + "\" opacity=\".2\"/>";
        }
    for (int i = 0; i < 30; i++)
        svg_ += "<ellipse cx=\"" + Number(Any(0, 1000)) + "\" cy=\"" + Number(Any(top + 30, 1000)) + "\" rx=\"" + Number(Any(3, 12)) +
                "\" ry=\"1.500\" fill=\"#1a1230\" opacity=\".22\"/>";
}

// Hangs a cord between two spots and spaces the lanterns along it.
void Scenery::Lanterns(Spot from, Spot to, int count, double size) {
    // This is the control point, not a point on the cord. A quadratic curve passes only halfway to
    // it, so at size 40 it lies 56 below the straight middle and the cord sags 28.
    const Spot middle{(from.X + to.X) / 2, (from.Y + to.Y) / 2 + size * 1.4};
    Line("M" + Points({from.X, from.Y}) + "Q" + Points({middle.X, middle.Y, to.X, to.Y}), "#5b3a2a", 3);
    for (int i = 0; i < count; i++) {
        // Half steps keep the ends of the cord free: four lanterns sit at .125, .375, .625 and
        // .875. The next line works out the same curve that the cord was drawn with, so the two
        // must be changed together.
        const double t = (i + .5) / count, u = 1 - t;
        const double x = u * u * from.X + 2 * u * t * middle.X + t * t * to.X, y = u * u * from.Y + 2 * u * t * middle.Y + t * t * to.Y;
        svg_ += Sign("Lantern", x, y + size * .5, size / 128, {"red", "gold", false, 2, 1.5});
        if (IsDark()) Glow(x, y + size * .5, size * 1.6, "#ff9a4a", .45);
    }
}

// A post with an arm to the right; the head and its light are centred on x + 46, not on x.
void Scenery::Lamp(double x, double ground, double height) {
    Box(x - 5, ground - height, 10, height, "#38424a", 3);
    Box(x - 14, ground - 12, 28, 14, "#38424a", 3);
    Line("M" + Points({x, ground - height + 6}) + "Q" + Points({x, ground - height - 30, x + 44, ground - height - 26}), "#38424a", 8);
    Shape("M" + Points({x + 24, ground - height - 18}) + "h44l-8-16h-28Z", "#38424a");
    svg_ += "<ellipse cx=\"" + Number(x + 46) + "\" cy=\"" + Number(ground - height - 16) + "\" rx=\"17\" ry=\"6\" fill=\"#fff0b0\"/>";
    // The lamp itself is drawn at each hour, but only in the dark does it shine, once around the
    // head and once as a pool on the ground.
    if (!IsDark()) return;
    Glow(x + 46, ground - height - 10, 150, "#ffdf90", .7);
    Glow(x + 46, ground, 120, "#ffdf90", .25);
}

// Covers the whole picture with wall above ground and floor below it, so it has to come before
// windows, lamps and people.
void Scenery::Room(std::string_view wall, std::string_view panel, std::string_view floor, double ground) {
    Box(-20, -400, 1040, ground + 400, wall);
    Veil(-20, -20, 1040, 260, "#1c0f30", .35, 0);
    Box(-20, ground - 120, 1040, 120, panel);
    Box(-20, ground - 126, 1040, 9, "#f0dfc0");
    for (double x = 30; x < 1000; x += 120)
        svg_ += "<rect x=\"" + Number(x) + "\" y=\"" + Number(ground - 100) +
                "\" width=\"88\" height=\"76\" rx=\"3\" fill=\"#000\" opacity=\".09\"/>";
    Box(-20, ground - 12, 1040, 14, "#5a3b2a");
    const std::string id = Id();
    svg_ += "<linearGradient id=\"" + id + "\" x2=\"0\" y2=\"1\"><stop offset=\"0\" stop-color=\"" + Lit(floor, .12) +
            "\"/><stop offset=\"1\" stop-color=\"" + Lit(floor) + "\"/></linearGradient><rect x=\"-20\" y=\"" + Number(ground) +
            "\" width=\"1040\" height=\"" + Number(1000 - ground) + "\" fill=\"url(#" + id + ")\"/>";
    std::string boards;
    for (int i = -8; i <= 8; i++) boards += "M" + Points({500 + i * 90., ground}) + "L" + Points({500 + i * 210., 1000});
    // The gaps grow by 1.35 towards the viewer. With ground at 700 the lines fall at 726, 760,
    // about 806, 868 and 952.
    for (double y = ground + 26, step = 34; y < 1000; y += step, step *= 1.35) boards += "M0 " + Number(y) + "H1000";
    svg_ += "<path d=\"" + boards + "\" stroke=\"#2a1420\" stroke-width=\"2.500\" opacity=\".2\" fill=\"none\"/>";
}

// Cuts a small outdoor scene of the same hour into a frame on the wall.
void Scenery::Window(double x, double y, double width, double height, std::string_view frame) {
    const std::string id = Id();
    svg_ += "<clipPath id=\"" + id + "\"><rect x=\"" + Number(x) + "\" y=\"" + Number(y) + "\" width=\"" + Number(width) + "\" height=\"" +
            Number(height) + "\"/></clipPath>";
    Box(x - 16, y - 16, width + 32, height + 32, frame, 6);
    Scenery outside(hour_, seed_, true);
    // Ids are shared across one SVG document, so the view numbers its own from far beyond the
    // room's. Otherwise a gradient outside could be taken for one inside.
    outside.ids_ = ids_ + 1000 + int(x);
    outside.Sky();
    // The hazy far row goes first, so that the nearer one covers it.
    outside.Skyline(820, 420, .45);
    outside.Skyline(900, 330, .1);
    // The view is scaled to 1.25 times the longer side and shifted up and left, and the clip cuts
    // off what sticks out. For a window of 300 by 200 the scale is .375 and the shift 30 each way.
    svg_ += "<g clip-path=\"url(#" + id + ")\"><g transform=\"translate(" + Points({x - width * .1, y - height * .15}) + ") scale(" +
            Number(std::max(width, height) * 1.25 / 1000) + ")\">" + outside.Svg() + "</g></g>";
    svg_ += "<path d=\"M" + Points({x + width / 2, y}) + "v" + Number(height) + "M" + Points({x, y + height * .36}) + "h" + Number(width) +
            "\" stroke=\"" + Lit(frame) +
            "\" stroke-width=\"9\"/>"
            "<path d=\"M" +
            Points({x + width * .06, y + height * .9}) + "L" + Points({x + width * .3, y + height * .42}) + "h" + Number(width * .09) +
            "L" + Points({x + width * .15, y + height * .9}) + "Z\" fill=\"#fff\" opacity=\".16\"/>";
    Box(x - 26, y + height + 12, width + 52, 14, "#f0dfc0", 3);
    // By day a pale patch falls from under the sill and widens to the lower edge of the picture.
    if (!IsDark())
        svg_ += "<path d=\"M" + Points({x, y + height + 30, x + width, y + height + 30, x + width + 130, 1000, x - 90, 1000}) +
                "Z\" fill=\"#fff3c4\" opacity=\".12\"/>";
}

// The cord starts at y -400, where Room's wall begins, so it has no visible end. Unlike Lamp it
// also glows by day, only smaller and weaker.
void Scenery::HangingLamp(double x, double y, std::string_view colour) {
    Line("M" + Points({x, -400}) + "V" + Number(y), "#30242c", 4);
    Shape("M" + Points({x - 16, y}) + "h32l38 42h-108Z", colour);
    svg_ += "<ellipse cx=\"" + Number(x) + "\" cy=\"" + Number(y + 42) + "\" rx=\"50\" ry=\"9\" fill=\"#fff2b4\"/>";
    Glow(x, y + 60, IsDark() ? 330 : 170, "#ffdf92", IsDark() ? .55 : .35);
}

}  // namespace making
