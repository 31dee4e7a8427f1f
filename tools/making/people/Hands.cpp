/*
 * Draws one hand in the pose that `kind` names, in coordinates of its own, with the fingers
 * reaching towards positive x. Each pose is a stack of outlines in which later shapes cover
 * earlier ones, so the order of the calls decides which finger lies over the palm and which under
 * it. Bar and Straight build the stretched fingers; DrawHand picks the pose and adds creases in
 * the ink of the skin.
 */
#include <cmath>

#include "Body.h"

namespace people {

namespace {

// A finger, or any other round bar.
Path Bar(Point from, Point to, float width, float end) {
    // `side` is `unit` after a quarter turn, so adding and taking it gives the two long edges. The
    // two points must differ, as the length divides. The bar ends round, reaching beyond `to` by
    // `end`.
    const Point way = to - from, unit = way * (1 / Length(way)), side{-unit.Y, unit.X};
    Path bar;
    bar.Add(from + side * width);
    bar.Add(from + way * 0.5f + side * width);
    bar.Add(to + side * end);
    bar.Add(to + unit * end);
    bar.Add(to - side * end);
    bar.Add(from + way * 0.5f - side * width);
    bar.Add(from - side * width);
    bar.Close();
    return bar;
}

struct Finger {
    Point From, To;
};

// Straight fingers; the palm lies over their roots.
void Straight(Canvas& c, Tint skin, std::initializer_list<Finger> fingers, const char* palm) {
    for (const Finger& finger : fingers) c.Solid(Bar(finger.From, finger.To, 8.2f, 6.6f), skin, 0.3f);
    c.Solid(Path(palm), skin, 0.5f);
    // The palm's line would cut across the fingers. These spots of plain skin, a tenth of the way
    // along each finger, cover it there and join both.
    for (const Finger& finger : fingers) c.Fill(Path::Ellipse(finger.From + (finger.To - finger.From) * 0.1f, 6.2f, 6.2f), skin);
}

}  // namespace

void DrawHand(Canvas& c, std::string_view kind, Tint skin) {
    const Tint line = Ink(skin);
    if (kind == "fist" || kind == "grip") {
        c.Solid(Path("-8 -15  12 -21  32 -25  47 -17  50 2  45 20  28 25  10 20  -8 15"), skin, 0.7f);
        // One crease, moved down to three heights, parts the bent fingers.
        for (const float y : {-9.0f, 2.0f, 13.0f})
            c.Stroke(Path::Line("27 0 38 1 49 -1").Changed([y](Point p) { return Point{p.X, p.Y + y}; }), 4.5f, line);
        c.Solid(Path("8 -19  22 -32  38 -30  43 -20  34 -13  20 -12"), skin, 0.3f);
    } else if (kind == "palm") {
        Straight(c, skin, {{{34, -15}, {64, -24}}, {{37, -5}, {72, -8}}, {{37, 6}, {70, 8}}, {{33, 16}, {60, 24}}, {{12, -16}, {34, -40}}},
                 "-8 -14  10 -22  32 -23  42 -8  42 10  34 23  14 21  -8 14");
        c.Stroke(Path::Line("14 -12 24 -2 22 12"), 4, Mix(skin, line, 0.5f));
    } else if (kind == "point") {
        c.Solid(Bar({30, -12}, {76, -16}, 8.4f, 6.6f), skin, 0.3f);
        c.Solid(Path("-8 -15  12 -21  34 -22  46 -8  46 8  40 21  26 24  10 20  -8 15"), skin, 0.6f);
        // Covers the palm's line where the stretched finger grows out of it.
        c.Fill(Path::Ellipse({36, -12}, 8, 6.4f), skin);
        for (const float y : {1.0f, 12.0f})
            c.Stroke(Path::Line("26 0 36 1 46 -1").Changed([y](Point p) { return Point{p.X, p.Y + y}; }), 4.5f, line);
        c.Solid(Path("10 -12  22 -18  36 -8  38 4  28 4  18 -2"), skin, 0.3f);
    } else if (kind == "sword") {
        c.Solid(Bar({30, -13}, {76, -14}, 8, 6.4f), skin, 0.3f);
        c.Solid(Bar({32, 0}, {78, -3}, 8, 6.4f), skin, 0.3f);
        c.Solid(Path("-8 -15  12 -21  34 -22  44 -8  46 8  40 21  26 24  10 20  -8 15"), skin, 0.6f);
        c.Fill(Path::Ellipse({37, -9}, 8, 10), skin);
        c.Stroke(Path::Line("26 10 36 11 46 9"), 4.5f, line);
        c.Solid(Path("10 0  24 2  40 10  38 18  26 16  14 12"), skin, 0.3f);
    } else if (kind == "claw") {
        for (const Finger& finger :
             {Finger{{32, -15}, {56, -28}}, Finger{{36, -5}, {64, -12}}, Finger{{36, 6}, {64, 5}}, Finger{{32, 16}, {56, 22}}}) {
            c.Solid(Bar(finger.From, finger.To, 9, 8), skin, 0.3f);
            // The second joint starts where the first ends and hangs down: from {56, -28} it goes
            // to {58, -13}.
            c.Solid(Bar(finger.To, finger.To + Point{2, 15}, 7, 5), skin, 0.3f);
        }
        c.Solid(Path("-8 -14  10 -22  32 -23  42 -8  42 10  34 23  14 21  -8 14"), skin, 0.6f);
        c.Solid(Bar({14, -16}, {34, -36}, 8, 6), skin, 0.3f);
    } else if (kind == "flat") {
        c.Solid(Path("-8 -14  12 -19  34 -21  66 -14  78 -5  76 5  58 14  34 20  12 19  -8 14"), skin, 0.7f);
        c.Stroke(Path::Line("38 -9 56 -8 74 -5"), 4, line);
        c.Stroke(Path::Line("38 2 56 2 74 1"), 4, line);
        c.Stroke(Path::Line("38 12 50 10 64 8"), 4, line);
        c.Solid(Path("8 -16  22 -28  42 -28  48 -20  34 -15  20 -10"), skin, 0.3f);
    } else {  // at rest
        // Names without a branch of their own end here too.
        c.Solid(Path("-8 -14  12 -18  32 -20  54 -14  68 -2  70 9  60 13  46 19  28 21  10 18  -8 14"), skin, 0.7f);
        c.Stroke(Path::Line("36 -6 52 -2 66 7"), 4.5f, line);
        c.Stroke(Path::Line("34 5 48 8 60 13"), 4.5f, line);
        c.Solid(Path("8 -16  24 -27  44 -22  52 -12  40 -11  22 -10"), skin, 0.3f);
    }
}

}  // namespace people
