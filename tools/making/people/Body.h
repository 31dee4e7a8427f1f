#pragma once

#include <optional>
#include <span>
#include <string_view>

#include "Figure.h"
#include "Look.h"

namespace people {

// Half widths of a body, in the units of a figure that is 1250 high.
struct Build {
    const char* Name;
    float Shoulder, Waist, Hip, Arm, Leg, Neck;
};

struct Arm {
    Point Shoulder, Elbow, Wrist;
    std::string_view Hand;  // how the hand is held; empty when it isn't seen
    float HandTurn = 0, HandSize = 1;
    bool IsBehind = false;
};
struct Leg {
    Point Hip, Knee, Ankle;
    float Foot = 1;  // where it points: -1 left, 0 at the viewer, 1 right
    bool IsRaised() const { return Ankle.Y < 1050; }
};
// Everything that stands where a pose puts it. Index 0 is left in the picture.
struct Body {
    people::Build Build;
    Arm Arms[2];
    Leg Legs[2];
    float HeadTurn = 0;
    Point HeadMove;
    float Lean = 0, PropTurn = 0;
};
constexpr float kMiddle = 450;

Body Posed(const Look&);

// A limb from joint to joint, as wide as told at each. Where it begins it has no line.
struct Limb {
    Limb(Point from, Point joint, Point to, float start, float middle, float end);
    Path Whole, Edges[2];
};
void DrawLimb(Canvas&, const Limb&, Tint, float shade = 1);

// Wrists lie at 0 0, fingers run to the right, the thumb is above.
void DrawHand(Canvas&, std::string_view kind, Tint skin);

// Parts that are simply shapes, one after the other.
struct Piece {
    char How;  // 's' solid, 'f' fill, 'l' line, 'r' rod with a line around it, 'b' brush; a capital also draws its mirror image
    const char* Shape;
    const char* Colour;  // '1' or '2' of the part, then '-' darker or '+' lighter; or a name
    float Size = 1;      // shade, opacity or width
};
void DrawPieces(Canvas&, std::span<const Piece>, const Look::Part&);

void DrawLegs(Canvas&, const Look&, const Body&);
void DrawTorso(Canvas&, const Look&, const Body&);
void DrawArm(Canvas&, const Look&, const Body&, int side);
// What is worn over the clothes.
enum class Layer { Behind, Front, Above };
void DrawExtras(Canvas&, const Look&, const Body&, Layer);

// What a hand holds: drawn at 0 0, where the fist closes; upright things point up.
void DrawProp(Canvas&, const Look::Part&);

// Machines and the like, which have neither body nor clothes: draws one, if that is its kind, and says where its face is.
std::optional<Square> DrawOther(Canvas*, const Look::Part& kind);

}  // namespace people
