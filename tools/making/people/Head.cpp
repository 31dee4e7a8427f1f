/*
 * Draws a head that turns a little to one side, around an origin of its own, with y growing
 * downwards. DrawHairBehind has to run before the body is drawn and DrawHead after it, since later
 * shapes cover earlier ones. Names in the look select table rows or branches; a name that none of
 * them knows falls back to a default or draws nothing. DrawHead paints ears, face, features, hair,
 * brows, glasses, mask and hat in that order, and bends all but the ears and the outline of the
 * face with TurnFace.
 */
#include "Head.h"

#include <algorithm>
#include <cmath>

namespace people {

namespace {

// How far faces look aside, as the sine of the angle.
constexpr float kAside = 0.17f;

// Points on a head that turns a little: the far half gets narrower.
Point TurnFace(Point p, float round) {
    // Treats x as a place on a cylinder of radius `round`, where the sine says how far round the
    // side it lies. The clamp keeps the square root real for points beyond the radius, such as the
    // brim of a hat, which then move just as the edge does.
    const float sine = std::clamp(p.X / round, -1.0f, 1.0f), cosine = std::sqrt(1 - sine * sine);
    // The sine of a sum of two angles: the point turns further by the angle whose sine is kAside.
    // With round 105, x 0 moves to 17.85, 105 to about 103.5 and -105 to about -103.5, so the
    // right half shrinks while the left one widens.
    const float turned = sine * std::sqrt(1 - kAside * kAside) + cosine * kAside;
    // Adds the change instead of setting the turned place, so that a point beyond the radius keeps
    // its distance from the edge: x 176 with round 150 becomes about 173.8.
    return {p.X + (turned - sine) * round, p.Y};
}

// Half lists one side from the top of the skull down to the chin, as Path::Mirrored wants it. Chin
// repeats the height of the last point there and has to change with it, since DrawFaceHair moves
// beards by it.
struct FaceKind {
    const char* Name;
    const char* Half;
    float Chin;  // where it is, for mouths and beards
};
constexpr FaceKind kFaces[] = {
    {"oval", "0 -120  62 -102  90 -50  88 4  77 48  47 87  17 107  0 110", 110},
    {"heart", "0 -120  62 -102  90 -50  88 2  74 46  42 84  13 106  0 109", 109},
    {"round", "0 -118  66 -100  95 -46  97 12  88 56  58 90  22 106  0 108", 108},
    {"square", "0 -120  64 -102  91 -50  91 8  88 58  66 94  28 112  0 113", 113},
    {"long", "0 -122  62 -104  87 -50  85 8  77 58  50 100  19 121  0 123", 123},
    {"thin", "0 -120  60 -102  86 -50  82 4  68 46  46 90  17 113  0 116", 116},
    {"jowl", "0 -118  62 -100  88 -48  92 10  96 60  70 98  28 112  0 113", 113},
};

const FaceKind& FaceOf(const Look& look) {
    for (const FaceKind& face : kFaces)
        if (look["face"].Is(face.Name)) return face;
    // The first row, the oval, serves for a missing or unknown name.
    return kFaces[0];
}

// Measures of one eye around its own origin, with the nose at negative x. Width reaches from the
// origin to either corner, Top and Bottom reach up and down to the edges of the white, and Tilt
// lifts the outer corner. Iris sets the breadth of the iris, and Lash is the thickness from which
// the upper lid is built.
struct EyeKind {
    const char* Name;
    float Width, Top, Bottom, Tilt, Iris, Lash;
};
// DrawEyes takes rows 1 and 2 by their position as defaults, the first for women and the second
// for everyone else, so new rows belong at the end.
constexpr EyeKind kEyes[] = {
    {"big", 24, 25, 17, 2, 16.5f, 9},    {"bright", 25, 22, 14, 6, 15.5f, 8}, {"calm", 25, 17, 12, 4, 14, 8.5f},
    {"sharp", 26, 15, 10, 11, 12.5f, 9}, {"sleepy", 24, 11, 13, -1, 13, 9},   {"small", 17, 14, 10, 2, 10.5f, 6},
    {"stern", 23, 12, 9, 5, 11, 8},      {"wide", 22, 24, 20, 0, 11, 6},
};

// Paints from back to front: the white, the iris and its shade, the lid, then the lines below and
// above. The eye is laid out for the right side, with its outer corner at positive x, and DrawEyes
// mirrors it for the left.
void DrawEye(Canvas& c, const EyeKind& kind, Tint iris, bool isWoman) {
    const float w = kind.Width, t = kind.Top, b = kind.Bottom, out = -kind.Tilt;
    Path white;
    white.Add({-w, 5}, true);
    white.Add({-w * 0.45f, -t * 0.86f});
    white.Add({w * 0.35f, -t});
    white.Add({w, out}, true);
    white.Add({w * 0.6f, b * 0.9f});
    white.Add({-w * 0.35f, b});
    white.Close();
    c.Fill(white, {255, 253, 250});
    // Cutting at the white lets the iris be taller than the opening, so that the lids seem to
    // cover part of it.
    c.Within(white, [&] {
        // Centres the iris between the lids, one unit lower. Its height is the larger of two: for
        // "calm", 14 * 1.18 = 16.52 beats 29 * 0.47 = 13.63, while for "wide", 44 * 0.47 = 20.68
        // beats 12.98, so that the iris also fills an opening that is tall for its breadth.
        const float middle = (b - t) / 2 + 1, height = std::max(kind.Iris * 1.18f, (b + t) * 0.47f);
        c.Fill(Path::Ellipse({0, middle}, kind.Iris, height), Mix(iris, {30, 16, 40}, 0.62f));
        c.Fill(Path::Ellipse({0, middle + height * 0.36f}, kind.Iris * 0.76f, height * 0.55f), iris);
        c.Fill(Path::Ellipse({0, middle + height * 0.6f}, kind.Iris * 0.5f, height * 0.26f), Light(iris));
        c.Fill(Path::Ellipse({0, middle}, kind.Iris * 0.42f, height * 0.46f), {34, 20, 44});
        // The lower edge follows the upper edge of the white, up to 8 units deeper. The corners at
        // -40 lie well above the tallest Top, 25, and the surrounding cut takes away whatever
        // leaves the white.
        Path shade;  // that the lid throws
        shade.Add({-w, 5}, true);
        shade.Add({-w * 0.4f, -t * 0.86f + 8});
        shade.Add({w * 0.35f, -t + 8});
        shade.Add({w, out + 5}, true);
        shade.Add({w, -40}, true);
        shade.Add({-w, -40}, true);
        shade.Close();
        c.Fill(shade, {90, 60, 120}, 0.35f);
    });
    const Tint lash{44, 26, 48};
    const float thick = kind.Lash;
    // Runs outwards along the upper side and returns along the lower one. The way back lies a
    // little inside the white and so hides its edge. For a woman, the outer tip goes 9 out and 7
    // up instead of 4 and 2, which draws out the lash.
    Path lid;
    lid.Add({-w - 2, 8}, true);
    lid.Add({-w * 0.5f, -t * 0.86f - thick * 0.55f});
    lid.Add({w * 0.35f, -t - thick * 0.75f});
    lid.Add({w + (isWoman ? 9.0f : 4.0f), out - (isWoman ? 7.0f : 2.0f)}, true);
    lid.Add({w - 1, out + 3});
    lid.Add({w * 0.35f, -t + thick * 0.4f});
    lid.Add({-w * 0.42f, -t * 0.8f + thick * 0.3f});
    lid.Close();
    c.Fill(lid, lash);
    // Laid out for a Width of 20 and stretched to the present one: with w 25, the end at 14 comes
    // to 14 * 25 / 20 + 3 = 20.5. The fold above the lid is fitted in the same way, 12 over the
    // top of the white.
    c.Stroke(Path::Line("-12 0 2 2 14 -1").Changed([&](Point p) { return Point{p.X * w / 20 + 3, p.Y + b + 1}; }), 4, lash, 0.7f);
    c.Stroke(Path::Line("-14 4 2 -3 17 2").Changed([&](Point p) { return Point{p.X * w / 20, p.Y - t - 12}; }), 3, {150, 84, 74}, 0.8f);
}

void DrawEyes(Canvas& c, const Look& look) {
    const Look::Part& eyes = look["eyes"];
    const bool isWoman = look["sex"].Is("f");
    // A tint whose parts add up to 0 counts as not chosen, so pure black gives the brown as well.
    const Tint iris = eyes && eyes.First.R + eyes.First.G + eyes.First.B > 0 ? eyes.First : Tint{126, 78, 52};
    const Tint lash{44, 26, 48};
    // The negative scale mirrors the left eye, which keeps outer corners outside: one at 25 comes
    // to 41 + 27.5 = 68.5 on the right and to -68.5 on the left.
    for (const float side : {-1.0f, 1.0f})
        c.Through(Move(side * 41, 12) * Scale(side * 1.1f, 1.12f), [&] {
            // This kind and the next two are lines alone, and returning early skips the white and
            // the iris.
            if (eyes.Is("happy")) return c.Stroke(Path::Line("-24 8 -10 -8 8 -9 24 6"), 11, lash);
            if (eyes.Is("closed")) {
                c.Stroke(Path::Line("-25 -1 -10 9 9 9 26 -4"), 10, lash);
                if (isWoman) c.Stroke(Path::Line("18 4 26 8 33 7"), 5, lash);
                return;
            }
            if (eyes.Is("slit")) {
                c.Stroke(Path::Line("-25 5 -6 -2 12 -3 27 -2"), 11, lash);
                c.Fill(Path::Ellipse({0, 3}, 7, 5), lash);
                return;
            }
            // The default stays in place unless a row bears the name.
            const EyeKind* kind = &kEyes[isWoman ? 1 : 2];
            for (const EyeKind& known : kEyes)
                if (eyes.Is(known.Name)) kind = &known;
            DrawEye(c, *kind, iris, isWoman);
        });
    // Lights come last and outside the mirrored drawing, so that they sit on the same side in both
    // eyes: the large ones at -46 and 36, each 5 left of its eye's middle. Eyes without a white
    // get none.
    if (eyes.Is("happy") || eyes.Is("closed") || eyes.Is("slit")) return;
    for (const float side : {-1.0f, 1.0f}) {
        c.Fill(Path::Ellipse({side * 41 - 5, 4}, 5.4f, 6.4f), {255, 255, 255});
        c.Fill(Path::Ellipse({side * 41 + 6, 19}, 2.6f, 3), {255, 255, 255}, 0.9f);
    }
}

// Each shape is a filled outline for the right brow, mirrored for the left. The first two rows
// double as defaults, for women and for everyone else, so their places in the table matter.
void DrawBrows(Canvas& c, const Look& look, Tint hair) {
    static const struct {
        const char *Name, *Shape;
    } kinds[] = {
        {"soft", "-25 -2!  -6 -13  14 -12  29 -1!  12 -6  -7 -6"},
        {"straight", "-26 -3!  -22 -11  10 -12  30 -6!  8 -4"},
        {"bold", "-27 2  -24 -11  6 -20  31 -10!  8 -6"},
        {"angry", "-27 8  -25 -4  6 -17  31 -18!  8 -5"},
        {"thin", "-25 -3!  -4 -14  14 -14  30 -3!  12 -10  -6 -10"},
        {"worried", "-27 -14!  -8 -14  12 -8  28 4!  8 -1  -12 -7"},
        {"bushy", "-27 3!  -29 -12  -8 -20  14 -21  36 -12  44 12!  30 2!  25 10!  14 0  -8 -2"},
        {"arched", "-24 0!  -2 -17  12 -20  31 -5!  12 -12  0 -9"},
    };
    const char* shape = kinds[look["sex"].Is("f") ? 0 : 1].Shape;
    for (const auto& kind : kinds)
        if (look["brows"].Is(kind.Name)) shape = kind.Shape;
    for (const float side : {-1.0f, 1.0f}) c.Through(Move(side * 41, -28) * Scale(side, 1), [&] { c.Fill(Path(shape), hair); });
}

// Each kind is a patch of shade with a line over it and no outline, so that the nose stays part of
// the face. The last branch also takes missing and unknown names.
void DrawNose(Canvas& c, const Look& look, Tint skin) {
    const Tint line = Mix(Ink(skin), skin, 0.25f), shade = Shadow(skin);
    const Look::Part& nose = look["nose"];
    if (nose.Is("big")) {
        c.Fill(Path("-2 18  10 36  19 48  12 57  -8 58  -14 50  -6 44"), shade, 0.8f);
        c.Stroke(Path::Line("-15 50 -6 57 6 58 17 49"), 5, line);
    } else if (nose.Is("long")) {
        c.Fill(Path("4 4!  12 34  12 50  0 54!"), shade, 0.8f);
        c.Stroke(Path::Line("9 22 13 44 10 53 -3 54"), 5, line);
    } else if (nose.Is("button")) {
        c.Fill(Path::Ellipse({3, 46}, 8, 4), shade, 0.8f);
        c.Stroke(Path::Line("-5 44 2 48 9 44"), 4, line);
    } else {
        c.Fill(Path("4 24!  10 40  8 49  -4 50!"), shade, 0.8f);
        c.Stroke(Path::Line("-6 47 2 51 9 46"), 4.5f, line);
    }
}

// Open mouths are filled shapes and return at once; closed ones are mere lines and go on to the
// lips at the end. A lip tint therefore shows on closed mouths alone.
void DrawMouth(Canvas& c, const Look& look, Tint skin, bool isWoman) {
    const Look::Part& mouth = look["mouth"];
    const Tint line{122, 42, 48}, inside{134, 36, 48}, tongue{236, 112, 104}, teeth{255, 252, 246};
    // The tongue goes in before the teeth, which may cover it, and both are cut at the lips. The
    // line comes last and covers that cut. An empty string leaves its part out, as "oh" does with
    // both.
    const auto open = [&](const char* shape, const char* upper, const char* under) {
        const Path lips(shape);
        c.Fill(lips, inside);
        c.Within(lips, [&] {
            if (*under) c.Fill(Path(under), tongue);
            if (*upper) c.Fill(Path(upper), teeth);
        });
        c.Line(lips, 4, line);
    };
    if (mouth.Is("grin")) return open("-27 69!  0 75  29 66!  20 90  0 97  -18 91", "-30 62 30 60 26 80 0 84 -24 81", "");
    if (mouth.Is("laugh"))
        return open("-25 68!  0 72  26 66!  19 92  1 101  -17 93", "-30 60 30 60 24 76 0 79 -22 77", "-16 100 -8 88 10 87 20 100 0 110");
    if (mouth.Is("shout"))
        return open("-19 72  0 65  21 70  18 92  0 99  -16 92", "-30 60 30 60 18 73 0 74 -18 73", "-16 100 -8 90 10 90 20 100 0 110");
    if (mouth.Is("oh")) return open("-9 78  0 70  10 78  8 88  0 91  -7 88", "", "");
    if (mouth.Is("smirk")) {
        c.Stroke(Path::Line("-17 81 2 84 16 78 29 67"), 6, line);
        c.Stroke(Path::Line("26 62 32 66 32 73"), 3.5f, line, 0.7f);
    } else if (mouth.Is("frown")) {
        c.Stroke(Path::Line("-23 86 -8 78 10 78 24 86"), 6, line);
    } else if (mouth.Is("flat")) {
        c.Stroke(Path::Line("-20 80 0 79 21 79"), 6, line);
    } else if (mouth.Is("pout")) {
        c.Stroke(Path::Line("-11 82 -5 77 0 80 6 77 12 82"), 5, line);
    } else {
        c.Stroke(Path::Line("-22 74 -10 83 10 83 24 73"), 6, line);
    }
    // Red above 0 is the sign that a lip tint was given, so a tint with R at 0 counts as none. The
    // lips cover the middle of the line drawn before, hence the new line through them. Otherwise a
    // small shadow marks the underlip.
    if (isWoman && mouth.First.R > 0) {
        c.Fill(Path("-15 78!  -5 73  0 75!  5 73  16 77!  8 86  0 88  -8 86"), mouth.First);
        c.Stroke(Path::Line("-16 78 0 80 17 77"), 4, line);
        c.Fill(Path::Ellipse({-3, 84}, 4, 1.4f), {255, 255, 255}, 0.5f);
    } else {
        c.Stroke(Path::Line("-7 93 0 95 8 93"), 3.5f, Shadow(skin));
    }
}

// Outlines and lines as Path reads them; an empty string leaves that part out. DrawHairBehind uses
// Behind and Extra, and DrawHead uses the others. Shine isn't drawn itself: DrawShine takes the
// height of its second point to place the ring of light.
struct HairKind {
    const char* Name;
    const char* Behind;   // down the neck and back, before the body
    const char* Crown;    // over the skull, with the fringe
    const char* Extra;    // a bun or tail, behind the head
    const char* Shine;    // a line
    const char* Strands;  // a line
};
// Crowns run from the left temple over the top to the right one and back along the fringe.
// DrawStrands finds the partings by comparing neighbouring heights, so moving one point can add or
// remove a strand. Long strings are written in pieces that join without a gap: one side of each
// seam needs a space, or two numbers become one.
constexpr HairKind kHair[] = {
    // Men
    {"crop", "",
     "-97 -2!  -103 -58  -78 -122  -22 -146  34 -145  84 -118  104 -58  97 -2!  90 -24  84 -52  62 -72  22 -70  -20 -78  -58 -64  -84 -46  "
     "-90 -22",
     "", "-66 -108 -30 -128 14 -130", "-20 -78 -6 -100 20 -118"},
    {"side", "",
     "-98 2!  -106 -60  -80 -124  -20 -152  44 -150  92 -116  106 -56  98 2!  90 -30  78 -58  66 -76!  30 -62  -22 -62  -52 -80!  -64 -56  "
     "-86 -40  -91 -18",
     "", "-34 -132 8 -140 52 -128", "-52 -80 -34 -112 4 -130"},
    {"slick", "",
     "-97 -4!  -104 -62  -76 -126  -20 -152  34 -152  82 -124  104 -60  97 -4!  90 -34  72 -74  36 -92  0 -96  -38 -92  -74 -72  -90 -34",
     "", "-60 -112 -26 -136 16 -140", "-20 -96 -24 -118 -16 -138"},
    {"messy", "",
     "-99 8!  -118 -34!  -106 -50  -120 -84!  -94 -100  -88 -138!  -50 -138  -30 -168!  4 -146  42 -166!  58 -138  98 -134!  94 -98  120 "
     "-78!  106 -48  118 -28!  99 8!  90 -22  "
     "70 -24!  66 -54  38 -22!  26 -56  -2 -16!  -18 -54  -44 -22!  -52 -52  -76 -20!  -86 -30",
     "", "-70 -104 -36 -126 6 -128", "26 -56 16 -86 20 -112"},
    {"spiky", "",
     "-97 0!  -122 -50!  -104 -68  -124 -122!  -84 -118  -78 -172!  -38 -144  -8 -190!  16 -146  62 -178!  70 -126  118 -134!  102 -74  "
     "122 -52!  97 0!  92 -34  76 -58!  54 -62  "
     "34 -44!  20 -70  -8 -44!  -24 -70  -52 -46!  -66 -60  -84 -40",
     "", "-66 -106 -30 -128 12 -130", ""},
    {"pompadour", "",
     "-97 4!  -106 -56  -100 -110  -92 -164  -40 -212  36 -216  98 -180  108 -122  92 -86  104 -50  97 4!  90 -34  82 -66  40 -84  -16 -82 "
     " -62 -76  -84 -54  -90 -24",
     "", "-62 -150 -24 -188 40 -190", "-70 -80 -30 -110 40 -112 88 -100"},
    {"buzz", "",
     "-94 -10!  -98 -58  -74 -112  -24 -134  26 -134  76 -112  98 -58  94 -10!  86 -44  68 -78  30 -88  0 -84  -32 -88  -68 -78  -86 -44",
     "", "-56 -104 -24 -120 12 -122", ""},
    {"balding", "-78 -60  -112 -64  -122 -30  -112 14  -90 40!  90 40!  112 14  122 -30  112 -64  78 -60", "", "", "", ""},
    {"combover", "",
     "-96 8!  -110 -20  -108 -70  -76 -118  -16 -142  50 -136  94 -104  108 -50  96 8!  88 -30  84 -64!  48 -96  0 -102  -50 -92  -78 -66! "
     " -88 -30",
     "", "-58 -104 -20 -122 40 -120", "-70 -78 -30 -112 40 -116"},
    {"topknot", "",
     "-97 -2!  -102 -62  -74 -122  -20 -146  20 -146  74 -122  102 -62  97 -2!  90 -36  70 -76  34 -92  0 -86!  -34 -92  -70 -76  -90 -36",
     "-34 -136!  -44 -176  -18 -204  20 -204  46 -176  34 -136!", "-60 -106 -26 -130 14 -132", "0 -86 -2 -112 0 -140"},
    {"curtain", "-84 -40  -108 10  -106 54  -84 74!  84 74!  106 54  108 10  84 -40",
     "-98 26!  -118 -10  -110 -64  -86 -122  -26 -152  30 -152  90 -122  112 -64  118 -10  98 26!  88 -24  78 -58  40 -80  6 -106!  -36 "
     "-80  -80 -56  -88 -22",
     "", "-68 -104 -34 -130 -6 -134", "6 -106 8 -128 2 -148"},
    // Women
    {"bob", "-96 -60  -122 10  -120 78  -94 104!  94 104!  120 78  122 10  96 -60",
     "-98 70!  -118 0  -110 -84  -66 -138  0 -154  66 -138  110 -84  118 0  98 70!  86 30  86 -20!  60 -34  26 -30  -8 -34  -44 -30  -84 "
     "-20!  -87 30",
     "", "-76 -94 -40 -122 10 -126", "26 -30 22 -70 30 -110"},
    {"long", "-92 -70  -126 20  -134 130  -118 250  -84 300!  -50 284  50 284  84 300!  118 250  134 130  126 20  92 -70",
     "-100 84!  -116 0  -106 -86  -62 -140  0 -154  62 -140  106 -86  116 0  100 84!  88 30  80 -28!  50 -50  "
     "12 -92!  -20 -52  -56 -32  -82 -14!  -88 30",
     "", "-74 -92 -42 -122 -4 -132", "12 -92 10 -122 2 -148"},
    {"ponytail", "",
     "-96 16!  -110 -40  -92 -112  -34 -148  34 -148  92 -112  110 -40  96 16!  88 -26  72 -60  34 -74!  6 -50  -30 -44  -66 -34!  -80 -50 "
     " -88 -20",
     "50 -128!  96 -176  150 -150  164 -60  142 30  160 92!  110 40  112 -40  92 -92!", "-70 -98 -34 -126 14 -130",
     "34 -74 30 -108 44 -138"},
    {"bun", "",
     "-95 10!  -106 -50  -84 -118  -30 -148  30 -148  84 -118  106 -50  95 10!  90 -30  70 -68  30 -90  -14 -92!  -44 -70  -74 -52  -90 "
     "-20",
     "-46 -132!  -62 -176  -34 -210  20 -214  58 -184  52 -132!", "-64 -104 -30 -130 12 -134", "-14 -92 -10 -120 4 -146"},
    {"buns", "",
     "-97 40!  -108 -40  -88 -116  -32 -146  32 -146  88 -116  108 -40  97 40!  90 -10  78 -38  44 -44  12 -36  0 -52!  -14 -36  -46 -44  "
     "-80 -38  -90 -10",
     "-104 -96  -132 -122  -126 -162  -90 -176  -56 -156  -50 -120  0 -110  50 -120  56 -156  90 -176  126 -162  132 -122  104 -96  0 -60",
     "-68 -98 -34 -126 12 -130", "0 -52 2 -90 0 -144"},
    {"perm", "-90 -80  -128 -20  -136 40  -108 88  108 88  136 40  128 -20  90 -80",
     "-96 36!  -122 32  -136 4  -126 -24  -140 -54  -122 -86  -120 -118  -88 -132  -72 -160  -36 -156  -8 -176  26 -160  62 -166  80 -138  "
     "114 -126  120 -90  140 -60  126 -26  138 4  122 32  96 36!  90 -10  78 -44  50 -42  "
     "28 -58  0 -46  -26 -60  -50 -44  -80 -44  -90 -10",
     "", "-84 -100 -48 -132 0 -136", "-50 -44 -56 -76 -40 -104"},
    {"pixie", "",
     "-99 30!  -112 -30  -96 -106  -44 -146  24 -152  84 -124  110 -60  106 -6  99 30!  90 -14  82 -46!  50 -24  8 -26  -34 -40  -54 -60!  "
     "-72 -30  -88 -6",
     "", "-70 -100 -30 -128 20 -132", "-54 -60 -30 -98 10 -124"},
    {"braid", "",
     "-97 24!  -110 -40  -92 -114  -34 -148  34 -148  92 -114  110 -40  97 24!  88 -14  78 -46  44 -66  0 -96!  -40 -64  -78 -44  -88 -14",
     "70 60!  128 66  132 110  112 130  134 160  116 188  132 218  112 262!  92 220  104 190  84 160  100 132  78 104",
     "-66 -100 -34 -126 -6 -132", "0 -96 2 -122 0 -146"},
    {"wave", "-92 -70  -130 0  -116 60  -142 120  -126 190  -80 214!  80 214!  126 190  142 120  116 60  130 0  92 -70",
     "-102 74!  -122 20  -108 -30  -116 -90  -64 -142  0 -158  66 -144  116 -90  110 -30  124 20  102 74!  86 24  92 -20  70 -56  24 -72  "
     "-30 -102!  -50 -60  -82 -30  -84 24",
     "", "-72 -100 -38 -128 8 -138", "-30 -102 10 -112 60 -88"},
};

// Tells whether a hat covers the skull and so presses the hair. The names listed sit on or around
// the hair and leave its shape alone, as does having no hat. Each other name counts as covering,
// so a new open hat has to be added to this list.
bool IsUnderHat(const Look& look) {
    const Look::Part& hat = look["hat"];
    for (const char* open : {"band", "flower", "pin", "visor", "phones", "ribbon", "goggles", "crown", "pillbox"})
        if (!hat || hat.Is(open)) return false;
    return true;
}

// The hair over the skull; a hat presses it down.
Path CrownOf(const Look& look, const HairKind& hair) {
    const Path crown(hair.Crown);
    if (!IsUnderHat(look)) return crown;
    // Over the line at -90, hair keeps 0.3 of its height above that line and 0.8 of its width:
    // {50, -150} becomes {40, -108}. Points at -90 or lower, such as the fringe and the sides,
    // stay where they are.
    return crown.Changed([](Point p) { return p.Y < -90 ? Point{p.X * 0.8f, -90 + (p.Y + 90) * 0.3f} : p; });
}

// Gives null for a missing or unknown name, which callers have to check. Otherwise the pointer
// leads into kHair and stays good for the whole run.
const HairKind* HairOf(const Look& look) {
    for (const HairKind& hair : kHair)
        if (look["hair"].Is(hair.Name)) return &hair;
    return nullptr;
}

// The ring of light on a head of hair: smooth above, in points below.
void DrawShine(Canvas& c, const HairKind& hair, Tint tint) {
    const Path line = Path::Line(hair.Shine);
    // An empty Shine ends here, before the second point is read.
    if (line.Points().size() < 3) return;
    // The ring is laid out for a second point at -128 and moves along with it: "pompadour" has
    // -188 there, which gives a lift of -60 and so raises the ring by 60.
    const float lift = line.Points()[1].Y + 128;
    Path ring;
    constexpr Point above[] = {{-92, -74}, {-64, -106}, {-18, -124}, {30, -123}, {74, -100}, {98, -70}};
    constexpr float below[] = {8, 26, 13, 30, 14, 25, 10, 22, 8};
    // The upper edge goes from left to right, and its two ends, at -92 and 98, are the corners.
    for (const Point p : above) ring.Add({p.X, p.Y + lift}, p.X == -92 || p.X == 98);
    // The lower edge returns from right to left, so that the outline goes round once without
    // crossing itself. It hangs points of uneven length from a parabola whose top is at x 6. With
    // lift 0, i 5 gives x 20 and y -121 + 1.2 + 25 = -94.8, while its neighbour i 4 gives x 0 and
    // about -106.8.
    for (int i = 8; i >= 0; --i) {
        const float x = -80 + static_cast<float>(i) * 20;
        ring.Add({x, -121 + lift + (x - 6) * (x - 6) * 0.0062f + below[i]}, true);
    }
    ring.Close();
    // Cuts at the crown in its full height. That fits the drawn hair, because DrawHead leaves the
    // shine out under a covering hat.
    c.Within(Path(hair.Crown), [&] { c.Fill(ring, Mix(tint, {255, 226, 240}, 0.24f)); });
}

// Lines run up from where two locks part.
void DrawStrands(Canvas& c, const Path& hair, Tint tint) {
    const std::vector<Point>& points = hair.Points();
    for (size_t i = 0; i < points.size(); ++i) {
        // The outline is closed, so its first and last points are neighbours. Adding the size
        // before taking 1 keeps the unsigned index from dropping below 0.
        const Point p = points[i], before = points[(i + points.size() - 1) % points.size()], after = points[(i + 1) % points.size()];
        // Keeps points that are higher than both neighbours, between -110 and 0 and at most 92 to
        // either side, which leaves out the top of the skull. In the crown of "crop", {62, -72}
        // and {-20, -78} pass, while {-22, -146} is too high.
        if (before.Y <= p.Y || after.Y <= p.Y || p.Y < -110 || p.Y > 0 || std::abs(p.X) > 92) continue;
        Path strand;
        // The strand leans towards an x of about 38 as it rises: from -20 it goes to -15.4 and
        // -4.8, from 62 to about 60 and 55.9. Strands from both sides so gather towards one place
        // on the crown.
        strand.Add({p.X, p.Y + 2});
        strand.Add({p.X * 0.92f + 3, p.Y - 22});
        strand.Add({p.X * 0.74f + 10, p.Y - 46});
        c.Stroke(strand, 7, Ink(tint), 0.85f);
    }
}

void DrawEars(Canvas& c, Tint skin) {
    for (const float side : {-1.0f, 1.0f}) {
        // The far ear is nearly hidden.
        const float out = side < 0 ? 92.0f : 84.0f;
        // No bend applies to the ears; the two distances make up for it. The outer edge at 17
        // comes to -109 on the left and 101 on the right. DrawHead paints the face afterwards,
        // which covers their roots.
        c.Solid(Path("-8 -20  8 -27  17 -14  13 10  2 24  -8 18").Changed([&](Point p) {
            return Point{side * (p.X + out), p.Y + 16};
        }),
                skin, 0.4f);
        c.Stroke(Path::Line("4 -16 10 -8 5 6").Changed([&](Point p) {
            return Point{side * (p.X + out), p.Y + 16};
        }),
                 4, Mix(skin, Ink(skin), 0.5f));
    }
}

void DrawFaceHair(Canvas& c, const Look& look, float chin) {
    const Look::Part& beard = look["beard"];
    if (!beard) return;
    const Tint tint = beard.First;
    // Beards are laid out for a chin at 110, and this is how far the present one is from it. Just
    // points lower than 88 follow it, so that hair on the upper lip stays there: with the long
    // face, whose chin is at 123, 140 moves to 153 while 64 stays.
    const float y = chin - 110;
    const auto at = [y](const char* shape) { return Path(shape).Changed([y](Point p) { return Point{p.X, p.Y + (p.Y > 88 ? y : 0)}; }); };
    if (beard.Is("moustache")) {
        c.Fill(at("0 60!  14 56  34 64  44 78!  24 75  0 70  -24 75  -42 78!  -32 64  -14 56"), tint);
    } else if (beard.Is("pencil")) {
        c.Fill(at("2 63!  18 60  32 68!  16 66  2 67!  -14 66  -28 68!  -14 60"), tint);
    } else if (beard.Is("goatee")) {
        c.Fill(at("0 60!  18 58  34 72!  18 68  0 67  -18 68  -32 72!  -16 58"), tint);
        c.Solid(at("-16 94!  0 92  18 94!  16 116  4 142!  -10 118"), tint, 0.5f);
    } else if (beard.Is("wisp")) {
        c.Fill(at("4 61!  24 62  42 82  48 128!  34 92  18 70!"), tint);
        c.Fill(at("-4 61!  -22 62  -38 82  -44 128!  -30 92  -16 70!"), tint);
        c.Solid(at("-12 95!  0 93  14 95!  14 130  4 176!  -8 130"), tint, 0.5f);
    } else if (beard.Is("full") || beard.Is("sage")) {
        const bool isLong = beard.Is("sage");
        // Both shapes share the upper edge, from cheek to cheek under the nose, and differ in how
        // far they hang down.
        c.Solid(at(isLong ? "-88 14!  -74 50  -34 62  0 58  34 62  76 50  88 14!  92 70  72 124  50 180  34 216!  22 204  8 246!  -10 206  "
                            "-28 222!  -44 180  -72 124  -92 70"
                          : "-88 14!  -74 50  -34 62  0 58  34 62  76 50  88 14!  92 64  70 104  42 130!  26 126  2 140!  -20 126  -42 "
                            "130!  -70 104  -92 64"),
                tint, 0.8f);
        // The beard has covered what DrawMouth painted, so an opening is painted on top of it, the
        // same for each kind of mouth.
        c.Fill(Path("-20 78!  0 74  22 78!  12 88  0 90  -10 88"), {134, 36, 48});
        c.Stroke(Path::Line("-44 92 -34 112 -26 140"), 5, Shadow(tint));
        c.Stroke(Path::Line("44 92 34 112 26 140"), 5, Shadow(tint));
    }
}

void DrawGlasses(Canvas& c, const Look& look) {
    const Look::Part& glasses = look["glasses"];
    if (!glasses) return;
    const Tint frame = glasses.First;
    for (const float side : {-1.0f, 1.0f})
        c.Through(Move(side * 41, 12), [&] {
            // The glasses are moved to each eye but not mirrored, so both have the same shape and
            // gleam on the same side. The last outline serves names that have none of their own.
            const Path glass = glasses.Is("round")  ? Path::Ellipse({0, 2}, 32, 31)
                               : glasses.Is("half") ? Path("-30 8!  0 8  30 8!  26 28  0 34  -26 28")
                               : glasses.Is("dark") ? Path("-34 -16  0 -19  34 -16  32 16  10 27  -18 25  -34 8")
                                                    : Path("-33 -20  0 -22  33 -20  32 16  20 25  -20 25  -32 16");
            // A solid glass hides the eye behind it. Returning ends this one glass; the bridge and
            // the side pieces still follow after the loop.
            if (glasses.Is("dark")) {
                c.Solid(glass, frame, 0);
                c.Within(glass, [&] { c.Fill(Path("-40 -30 -14 -30 -28 40 -54 40"), {255, 255, 255}, 0.35f); });
                return;
            }
            c.Fill(glass, {214, 236, 255}, 0.14f);
            c.Within(glass, [&] { c.Fill(Path("18 -40! 30 -40! 10 40! -2 40!"), {255, 255, 255}, 0.22f); });
            c.Line(glass, 5.5f, frame);
        });
    c.Line(Path::Line("-9 10 0 6 9 10"), 5.5f, frame);
    c.Line(Path::Line("-74 8 -90 4"), 5, frame);
    c.Line(Path::Line("74 8 90 4"), 5, frame);
}

void DrawMarks(Canvas& c, const Look& look, Tint skin) {
    const Tint line = Mix(skin, Ink(skin), 0.55f);
    const Look::Part& mark = look["mark"];
    // "mid" gets just the fold beside the mouth. "old" adds lines under the eyes, at their outer
    // corners and across the forehead.
    if (look["age"].Is("old") || look["age"].Is("mid")) {
        for (const float side : {-1.0f, 1.0f}) {
            c.Stroke(Path::Line("20 54 31 64 33 78").Changed([side](Point p) { return Point{p.X * side, p.Y}; }), 4, line, 0.8f);
            if (look["age"].Is("mid")) continue;
            c.Stroke(Path::Line("22 36 40 43 58 36").Changed([side](Point p) { return Point{p.X * side, p.Y}; }), 3.5f, line, 0.8f);
            c.Stroke(Path::Line("70 14 80 8 84 0").Changed([side](Point p) { return Point{p.X * side, p.Y}; }), 3, line, 0.8f);
        }
        if (look["age"].Is("old")) {
            c.Stroke(Path::Line("-34 -66 0 -70 34 -66"), 4, line, 0.6f);
            c.Stroke(Path::Line("-26 -80 0 -83 26 -80"), 4, line, 0.5f);
        }
    }
    if (mark.Is("scar")) {
        c.Stroke(Path::Line("54 -44 48 10 56 52"), 6, {196, 88, 84});
        c.Stroke(Path::Line("42 36 52 38 62 34"), 4, {196, 88, 84});
    } else if (mark.Is("plaster")) {
        // The turn comes first, around the plaster's own middle, and then the move puts it on the
        // face. The other way round, it would swing about the origin of the head.
        c.Through(Move(2, 38) * Turn(-8), [&] {
            c.Solid(Path("-26 -9  26 -9  30 0  26 9  -26 9  -30 0"), {246, 214, 160}, 0.3f);
            c.Fill(Path("-9 -8! 9 -8! 9 8! -9 8!"), {232, 188, 128});
        });
    } else if (mark.Is("mole")) {
        c.Fill(Path::Ellipse({34, 64}, 4, 4), {70, 36, 40});
    } else if (mark.Is("freckles")) {
        for (const float x : {-62.0f, -50.0f, -38.0f, 38.0f, 50.0f, 62.0f})
            c.Fill(Path::Ellipse({x, 44 + (static_cast<int>(x) % 4 ? 5.0f : 0.0f)}, 3, 2.6f), {196, 112, 72}, 0.7f);
    } else if (mark.Is("bags")) {
        for (const float x : {-41.0f, 41.0f})
            c.Fill(Path("-24 24  0 32  24 24  12 42  -12 42").Changed([x](Point p) {
                return Point{p.X + x, p.Y + 6};
            }),
                   {120, 84, 130}, 0.45f);
    } else if (mark.Is("cross")) {
        c.Stroke(Path::Line("44 42 56 52 68 60"), 5, {196, 88, 84});
        c.Stroke(Path::Line("66 42 56 52 46 62"), 5, {196, 88, 84});
    } else if (mark.Is("dots")) {
        for (const float x : {-16.0f, 0.0f, 16.0f})
            for (const float y : {-96.0f, -82.0f}) c.Fill(Path::Ellipse({x, y}, 3.5f, 3), Mix(skin, Ink(skin), 0.6f));
    }
}

void DrawMask(Canvas& c, const Look& look) {
    const Look::Part& mask = look["mask"];
    // Masks are painted over the finished face and its glasses, so features stay visible just
    // where the shape leaves them free. The fox brings eyes of its own for that reason.
    if (mask.Is("fox")) {
        c.Solid(Path("-92 -30  -98 -130!  -44 -84  0 -80  44 -84  98 -130!  92 -30  66 34  0 92!  -66 34"), mask.First);
        // The markings are laid out for the right half and mirrored for the left.
        for (const float side : {-1.0f, 1.0f})
            c.Through(Scale(side, 1), [&] {
                c.Fill(Path("62 -68!  88 -108!  82 -46!"), mask.Second);
                c.Fill(Path("14 16!  36 -12  70 -26!  62 10  36 22"), {40, 24, 48});
                c.Fill(Path::Ellipse({42, 2}, 8, 10), {250, 206, 82});
                c.Fill(Path::Ellipse({42, 2}, 3, 8), {40, 24, 48});
                c.Stroke(Path::Line("30 44 50 40 72 24"), 6, mask.Second);
                c.Stroke(Path::Line("26 56 44 54 62 44"), 6, mask.Second);
            });
        c.Fill(Path("-10 74 0 68 10 74 0 90"), {40, 24, 48});
        c.Fill(Path("0 -60 12 -36 0 -18 -12 -36"), mask.Second);
    } else if (mask.Is("cloth")) {
        c.Solid(Path("-90 28!  -40 40  0 34  40 40  90 28!  76 74  44 108  0 124  -44 108  -76 74"), mask.First, 0.8f);
        c.Stroke(Path::Line("-60 60 0 72 60 60"), 6, Shadow(mask.First));
    } else if (mask.Is("eyes")) {  // of one who goes unseen
        const Path band("-96 -12  -40 -24  0 -16  40 -24  96 -12  92 34  40 42  0 32  -40 42  -92 34");
        c.Solid(band, mask.First, 0.5f);
        for (const float x : {-41.0f, 41.0f})
            c.Fill(Path("-26 6  -4 -8  28 -2  10 16").Changed([x](Point p) {
                // Mirrors by hand, so that the outer corner at 28 comes to -69 on the left and 69
                // on the right.
                return Point{x < 0 ? x - p.X : x + p.X, p.Y + 10};
            }),
                   {255, 255, 255});
        for (const float x : {-41.0f, 41.0f}) c.Fill(Path::Ellipse({x, 13}, 8, 9), {50, 30, 60});
    } else if (mask.Is("gum")) {
        c.Solid(Path::Ellipse({8, 84}, 30, 29), mask.First, 0.7f);
        c.Fill(Path::Ellipse({-4, 72}, 8, 6), {255, 255, 255}, 0.8f);
    } else if (mask.Is("straw")) {  // a blade of grass between the teeth
        // The same line twice: the darker one, 8 wide, leaves a rim of 2 on either side of the one
        // that is 4 wide. The pin and the phones in DrawHat get their rims in the same way.
        c.Line(Path::Line("14 80 50 92 84 80"), 8, Ink(mask.First));
        c.Line(Path::Line("14 80 50 92 84 80"), 4, mask.First);
        c.Solid(Path("78 84 100 62 112 66 98 84"), mask.First, 0.3f);
    }
}

void DrawHat(Canvas& c, const Look& look) {
    const Look::Part& hat = look["hat"];
    if (!hat) return;
    const Tint tint = hat.First, second = hat.Second;
    // Within a hat, later shapes lie over earlier ones, which is why brims, peaks and bands follow
    // the part that covers the skull. A new name here also needs a decision in IsUnderHat on
    // whether it presses the hair.
    if (hat.Is("band")) {
        c.Solid(Path("-104 -66  -60 -84  0 -90  60 -84  104 -66!  102 -40  60 -60  0 -66  -60 -60  -102 -40"), tint, 0.4f);
    } else if (hat.Is("helmet")) {
        c.Solid(Path("-118 -56  -112 -120  -62 -166  0 -176  62 -166  112 -120  118 -56  60 -74  0 -80  -60 -74"), tint);
        c.Solid(Path("-134 -50  -70 -82  0 -90  70 -82  134 -50  70 -58  0 -66  -70 -58"), tint, 0.4f);
        c.Solid(Path("-16 -90!  -14 -176  14 -176  16 -90!"), Light(tint), 0.3f);
    } else if (hat.Is("cap")) {
        c.Solid(Path("-108 -52  -106 -112  -60 -154  0 -164  60 -154  106 -112  108 -52  60 -72  0 -78  -60 -72"), tint);
        c.Solid(Path("-70 -78  0 -96  78 -78  122 -42!  60 -52  0 -56  -60 -46"), second, 0.5f);
        c.Solid(Path::Ellipse({2, -122}, 18, 16), second, 0.3f);
    } else if (hat.Is("officer")) {
        c.Solid(Path("-104 -66!  -136 -112  -90 -152  0 -170  90 -152  136 -112  104 -66!  0 -84"), tint);
        c.Solid(Path("-106 -60  -104 -84  0 -102  104 -84  106 -60  0 -80"), second, 0.3f);
        c.Solid(Path("-92 -68  0 -84  92 -68  60 -44  0 -52  -60 -44"), {40, 34, 52}, 0.5f);
        c.Solid(Path("0 -142!  16 -128  10 -108  0 -102!  -10 -108  -16 -128"), {250, 206, 82}, 0.3f);
    } else if (hat.Is("straw")) {
        c.Solid(Path("0 -196!  64 -136  176 -40!  90 -50  0 -58  -90 -50  -176 -40!  -64 -136"), tint, 1.5f);
        c.Stroke(Path::Line("0 -190 -34 -120 -84 -54"), 4, Shadow(tint));
        c.Stroke(Path::Line("0 -190 34 -120 84 -54"), 4, Shadow(tint));
        c.Stroke(Path::Line("-104 -92 0 -118 104 -92"), 4, Shadow(tint));
    } else if (hat.Is("fedora")) {
        c.Solid(Path("-92 -70  -90 -130  -56 -172  -8 -158!  40 -174  84 -134  94 -70  0 -88"), tint);
        c.Solid(Path("-94 -66  -92 -92  0 -112  92 -92  94 -66  0 -84"), second, 0.3f);
        c.Solid(Path("-150 -60  -80 -80  0 -90  80 -80  150 -66  110 -44  0 -56  -100 -40"), tint, 0.5f);
    } else if (hat.Is("towel")) {
        c.Solid(Path("-108 -50  -108 -100  -60 -134  0 -142  60 -134  108 -100  108 -50  60 -76  0 -84  -60 -76"), tint);
        c.Solid(Path("84 -74  118 -92  138 -64  120 -48  132 -20  104 -26  92 -50"), tint, 0.5f);
        c.Stroke(Path::Line("-80 -92 0 -118 80 -94"), 5, second);
    } else if (hat.Is("flower")) {
        // Five petals, 72 degrees apart, fill the circle. Each is laid out 16 above the origin,
        // turned about it and then moved to {74, -84}, where the round middle drawn afterwards
        // covers their roots.
        for (int i = 0; i < 5; ++i)
            c.Through(Move(74, -84) * Turn(static_cast<float>(i) * 72), [&] { c.Solid(Path::Ellipse({0, -16}, 12, 15), tint, 0.3f); });
        c.Solid(Path::Ellipse({74, -84}, 9, 9), {250, 206, 82}, 0.3f);
    } else if (hat.Is("pin")) {
        c.Line(Path::Line("-96 -150 96 -196"), 9, Ink(tint));
        c.Line(Path::Line("-94 -150 94 -195"), 5, tint);
        c.Solid(Path::Ellipse({98, -196}, 12, 12), second, 0.4f);
    } else if (hat.Is("visor")) {
        c.Solid(Path("-104 -60  -60 -84  0 -92  60 -84  104 -60  100 -84  60 -108  0 -116  -60 -108  -100 -84"), tint, 0.4f);
        c.Solid(Path("-92 -70  0 -92  92 -70  104 -36!  0 -54  -104 -36!"), second, 0.5f);
    } else if (hat.Is("chef")) {
        c.Solid(Path("-88 -72  -92 -124  -134 -148  -112 -204  -54 -206  0 -232  54 -206  112 -204  134 -148  92 -124  88 -72  0 -90"),
                tint, 1.2f);
        c.Stroke(Path::Line("-86 -122 0 -138 86 -122"), 5, Shadow(tint));
    } else if (hat.Is("phones")) {
        c.Line(Path::Line("-106 10 -118 -70 -70 -150 0 -168 70 -150 118 -70 106 10"), 20, Ink(tint));
        c.Line(Path::Line("-106 10 -118 -70 -70 -150 0 -168 70 -150 118 -70 106 10"), 11, tint);
        for (const float x : {-108.0f, 108.0f}) c.Solid(Path::Ellipse({x, 14}, 20, 32), tint, 0.6f);
    } else if (hat.Is("pillbox")) {
        c.Solid(Path("-64 -116!  -60 -166  0 -180  60 -166  64 -116!  0 -130"), tint, 0.8f);
        c.Line(Path::Line("-63 -128 0 -142 63 -128"), 9, second);
    } else if (hat.Is("beret")) {
        c.Solid(Path("-100 -76  -126 -120  -70 -168  20 -172  116 -140  124 -100  96 -78  0 -104"), tint, 1.2f);
        c.Solid(Path("10 -168! 16 -186! 26 -184! 24 -166!"), tint, 0.3f);
    } else if (hat.Is("goggles")) {
        c.Solid(Path("-106 -60  0 -92  106 -60  106 -84  0 -116  -106 -84"), tint, 0.4f);
        for (const float x : {-36.0f, 36.0f}) {
            c.Solid(Path::Ellipse({x, -94}, 33, 27), tint, 0.4f);
            c.Fill(Path::Ellipse({x, -94}, 24, 19), second);
            c.Fill(Path::Ellipse({x - 7, -100}, 8, 5), {255, 255, 255}, 0.8f);
        }
    } else if (hat.Is("sunhat")) {
        c.Solid(Path("-84 -96  -80 -150  0 -176  80 -150  84 -96  0 -112"), tint);
        c.Solid(Path("-86 -84  -84 -112  0 -130  84 -112  86 -84  0 -100"), second, 0.3f);
        c.Solid(Path("-186 -50  -110 -96  0 -108  110 -96  186 -50  120 -52  0 -72  -120 -52"), tint, 0.8f);
    } else if (hat.Is("cloth")) {  // a kerchief with its knot
        c.Solid(Path("-106 -40  -106 -104  -60 -146  0 -156  60 -146  106 -104  106 -40  60 -70  0 -80  -60 -70"), tint);
        c.Solid(Path("96 -70!  140 -98  146 -66!  116 -54  138 -20  112 -16!"), tint, 0.5f);
        for (const Point p : {Point{-60, -100}, Point{-14, -118}, Point{36, -112}, Point{74, -86}}) c.Fill(Path::Ellipse(p, 7, 7), second);
    } else if (hat.Is("crown")) {
        c.Solid(Path("-70 -112!  -84 -180!  -40 -150!  0 -200!  40 -150!  84 -180!  70 -112!  0 -128"), tint, 0.7f);
        c.Solid(Path::Ellipse({0, -144}, 10, 12), second, 0.3f);
    } else if (hat.Is("ribbon")) {
        c.Solid(Path("64 -128  36 -164  14 -140  30 -116  60 -116  100 -92  120 -118  100 -142"), tint, 0.6f);
        c.Solid(Path::Ellipse({66, -122}, 12, 13), second, 0.3f);
    }
}

}  // namespace

Tint SkinOf(const Look& look) {
    const Look::Part& skin = look["skin"];
    if (skin.Is("tan")) return {238, 184, 138};
    if (skin.Is("dark")) return {204, 144, 100};
    if (skin.Is("pale")) return {255, 232, 216};
    if (skin.Is("wood")) return {214, 164, 104};
    // Serves for a missing or unknown name too.
    return {255, 217, 186};
}

void DrawHairBehind(Canvas& c, const Look& look) {
    const HairKind* hair = HairOf(look);
    if (!hair) return;
    const Tint tint = look["hair"].First;
    if (*hair->Behind) {
        const Path behind(hair->Behind);
        // The mass at the back takes the shadow of the tint, so that it recedes behind the crown,
        // which has the full tint.
        c.Solid(behind, Shadow(tint));
        // One set of strands serves all lengths, because the cut ends them with the hair: "bob"
        // reaches down to 104, "long" to 300.
        c.Within(behind, [&] {
            for (const char* strand : {"-104 40 -112 140 -96 280", "-84 90 -92 180 -78 300", "104 40 112 140 96 280", "84 90 92 180 78 300",
                                       "-60 110 -50 200 -54 290", "60 110 50 200 54 290"})
                c.Stroke(Path::Line(strand), 8, Ink(tint), 0.9f);
        });
    }
    // Painted after the mass at the back, and so over it, but still ahead of the body and the
    // head.
    if (*hair->Extra) c.Solid(Path(hair->Extra), tint);
}

void DrawHead(Canvas& c, const Look& look) {
    // The dark tint stands in when the look names no hair, because the brows still need one.
    const Tint skin = SkinOf(look), hairTint = look["hair"] ? look["hair"].First : Tint{60, 44, 62};
    const bool isWoman = look["sex"].Is("f");
    const FaceKind& face = FaceOf(look);
    const HairKind* hair = HairOf(look);
    DrawEars(c, skin);
    // Lower than 0, the face slides to the right by 0.085 of its depth: the oval's chin at 110
    // goes 9.35 aside, while the forehead stays. This is how the outline shares in the turn that
    // TurnFace gives the features.
    const Path contour = Path::Mirrored(Path(face.Half)).Changed([](Point p) { return Point{p.X + std::max(p.Y, 0.0f) * 0.085f, p.Y}; });
    c.Solid(contour, skin, 0.9f);
    // A larger radius moves the middle further: by 17.85 with 105 for the face, 23.8 with 140 for
    // the hair and 25.5 with 150 for the hat. Outer layers so slide over the inner ones, as they
    // do on a round head.
    const auto turn = [](float round) { return [round](Point p) { return TurnFace(p, round); }; };
    // Shades without a line of their own would show wherever they run over the face, so its
    // outline cuts them.
    c.Within(contour, [&] {
        if (hair && *hair->Crown)  // what the fringe throws on the forehead
            c.Bent(turn(140), [&] { c.Through(Move(-1, 13), [&] { c.Fill(CrownOf(look, *hair), Shadow(skin), 0.8f); }); });
        c.Bent(turn(105), [&] {
            const float blush = isWoman ? 0.5f : 0.28f;
            for (const float x : {-58.0f, 58.0f}) c.Fill(Path::Ellipse({x, 46}, 19, 10), {255, 126, 108}, blush);
            // Stubble belongs here rather than in DrawFaceHair, because its patch is wider and
            // deeper than the face and relies on the cut.
            if (look["beard"].Is("stubble"))
                c.Fill(Path("-110 34!  -56 58  -30 64  0 58  30 64  58 58  110 34!  110 140!  -110 140!"), look["beard"].First, 0.2f);
        });
    });
    // The beard has to follow the mouth, which the full ones replace, and the eyes lie over marks
    // and beard. Nothing here is cut at the outline, so that a long beard can hang below the chin.
    c.Bent(turn(105), [&] {
        DrawMarks(c, look, skin);
        DrawNose(c, look, skin);
        DrawMouth(c, look, skin, isWoman);
        DrawFaceHair(c, look, face.Chin);
        DrawEyes(c, look);
    });
    // Hair may be null, and a row such as "balding" has no crown; either way the skull stays bare.
    if (hair && *hair->Crown)
        c.Bent(turn(140), [&] {
            c.Solid(CrownOf(look, *hair), hairTint);
            if (!IsUnderHat(look)) DrawShine(c, *hair, hairTint);
            DrawStrands(c, Path(hair->Crown), hairTint);
            if (*hair->Strands) c.Stroke(Path::Line(hair->Strands), 6, Ink(hairTint), 0.8f);
        });
    c.Bent(turn(105), [&] {
        // Brows follow the hair, so that a deep fringe doesn't hide them. A tint with R at 0
        // counts as none, and the brows then take the hair's tint mixed with a dark one.
        DrawBrows(c, look, look["brows"].First.R > 0 ? look["brows"].First : Mix(hairTint, {30, 16, 40}, 0.35f));
        DrawGlasses(c, look);
        DrawMask(c, look);
    });
    // The hat comes last and lies over hair, glasses and mask.
    c.Bent(turn(150), [&] { DrawHat(c, look); });
}

}  // namespace people
