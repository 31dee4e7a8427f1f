/*
 * Turns the words of a look into the joints of a body, and the joints of a limb into an outline to
 * fill. Posed picks a build and a pose from the tables, mirrors the pose's outward distances for
 * the two sides and fits them to the build. Joint then places elbows and knees, and pulls in a
 * wrist or ankle that is out of reach. Limb takes three points with a width at each and makes two
 * edges and a closed outline, which DrawLimb hands to the canvas. Y grows downwards throughout.
 */
#include <algorithm>
#include <cmath>

#include "Body.h"

namespace people {

namespace {

// Posed takes the first two entries by index, as the defaults for the two sexes, so they must stay
// in front; the others are found by name.
constexpr Build kBuilds[] = {
    {"man", 128, 92, 94, 32, 46, 36},   {"woman", 98, 66, 90, 22, 40, 25},  {"thin", 108, 72, 76, 24, 35, 28},
    {"big", 170, 134, 122, 49, 63, 54}, {"fat", 140, 160, 138, 41, 60, 44}, {"stout", 116, 116, 126, 33, 52, 33},
    {"girl", 88, 68, 80, 21, 37, 23},   {"boy", 108, 82, 84, 27, 40, 29},   {"strong", 154, 100, 98, 45, 53, 46},
};

struct ArmPose {
    Point Wrist;  // from the shoulder outwards and down
    // The sign is relative to the way from shoulder to wrist: 1 moves the elbow of a hanging arm
    // outwards, while -1 lets the elbow of an arm stretched sideways drop.
    float Bend;   // where the elbow goes: 1 outwards
    const char* Hand;
    float HandTurn;
    bool IsBehind;
    float HandSize = 1;  // one that comes at the viewer is larger
};
struct LegPose {
    // A negative Y lifts the ankle above the hip: -262 in "kick" puts it at 742 - 262 = 480.
    Point Ankle;  // from the middle outwards, and from the hip down
    float Bend, Foot;
};
// The first arm and leg go to the side of smaller X, the second to the other. Distances point
// outwards on both sides, so equal entries give a symmetrical stance.
struct Pose {
    const char* Name;
    ArmPose Arms[2];
    LegPose Legs[2];
    float HeadTurn;
    Point HeadMove;
    float Lean, PropTurn;
};
constexpr LegPose kStraight{{62, 496}, 0.2f, 0.5f}, kFree{{88, 494}, 0.25f, 1}, kWide{{178, 462}, 1, 1}, kBroad{{128, 486}, 0.5f, 1};
constexpr ArmPose kRest{{52, 278}, 0.7f, "rest", 0, false}, kHip{{-2, 214}, 1, "fist", 10, false}, kPocket{{-8, 262}, 1, "", 0, false};
// The first entry serves when a look names no pose or an unknown one. StrikePose and the tables in
// main.cpp use these names as plain text, so a renamed entry quietly turns into "stand" there.
constexpr Pose kPoses[] = {
    {"stand", {kRest, kRest}, {kStraight, kFree}, 2, {}, 0, 0},
    {"hip", {kRest, kHip}, {kStraight, kFree}, 4, {2, 0}, -1, 0},
    {"hips", {kHip, kHip}, {kFree, kFree}, 0, {}, 0, 0},
    {"pocket", {kRest, kPocket}, {kStraight, kFree}, -4, {-2, 0}, 2, 0},
    {"guard", {{{196, 6}, -0.8f, "palm", 24, false}, {{16, 150}, 1, "fist", -30, false}}, {kWide, kWide}, -4, {-5, 3}, -3, 0},
    {"fists", {{{112, -30}, -1, "fist", 0, false}, {{70, 6}, -1, "fist", 0, false}}, {kBroad, kBroad}, -3, {-5, 4}, -4, 0},
    {"salute", {{{-74, 128}, 1, "fist", 0, false}, {{-78, 128}, 1, "flat", 14, false}}, {kStraight, kStraight}, 0, {0, 3}, 0, 0},
    {"crossed", {{{-140, 104}, 1, "", 0, false}, {{-146, 84}, 1, "rest", 0, false}}, {kFree, kFree}, 3, {}, 0, 0},
    {"behind", {{{-30, 236}, 1, "", 0, true}, {{-30, 236}, 1, "", 0, true}}, {kStraight, kStraight}, 0, {}, 0, 0},
    {"hold", {kHip, {{112, 160}, -0.9f, "grip", 0, false}}, {kStraight, kFree}, 3, {}, -2, 6},
    {"ready", {{{196, -30}, -0.9f, "sword", 10, false}, {{120, 96}, -1, "grip", 0, false}}, {kWide, kWide}, -4, {-4, 3}, -4, 28},
    {"shoulder", {kRest, {{52, 34}, -1, "grip", 0, false}}, {kStraight, kFree}, 5, {2, 0}, -2, 42},
    {"raised", {{{170, 60}, -0.9f, "palm", 10, false}, {{128, -120}, -0.9f, "grip", 0, false}}, {kWide, kBroad}, -4, {-2, 2}, -4, 30},
    {"wave", {{{158, -112}, -0.9f, "palm", 10, false}, kHip}, {kStraight, kFree}, -5, {-3, 0}, 2, 0},
    {"point", {{{200, -50}, -0.6f, "point", 0, false}, kHip}, {kFree, kFree}, -4, {-4, 0}, -3, 0},
    {"offer", {kRest, {{106, 92}, -1, "grip", 0, false}}, {kStraight, kFree}, 4, {}, -2, 6},
    {"chest", {kHip, {{-24, 130}, 1, "grip", 0, false}}, {kStraight, kFree}, 3, {}, -1, -8},
    {"carry", {{{-46, 168}, 1, "grip", 20, false}, {{-46, 168}, 1, "grip", 20, false}}, {kStraight, kFree}, 2, {}, 0, 0},
    {"low", {kHip, {{62, 270}, 0.6f, "grip", 0, false}}, {kStraight, kFree}, 4, {}, -1, 0},
    {"crane",
     {{{190, -70}, -1, "claw", 60, false}, {{190, -70}, -1, "claw", 60, false}},
     {{{14, 500}, 0.1f, 0.3f}, {{70, 260}, 1, 1}},
     0,
     {},
     0,
     0},
    {"kick",
     {{{120, 30}, -1, "fist", 0, false}, {{60, 40}, -1, "fist", 0, false}},
     {{{20, 500}, 0.1f, 0.6f}, {{330, -262}, 0.25f, 1}},
     -4,
     {-6, 0},
     -9,
     0},
    {"stride",
     {{{136, 96}, -1, "fist", 0, false}, {{80, 180}, 1, "fist", 0, true}},
     {{{186, 436}, 0.6f, 1}, {{130, 486}, -0.2f, -1}},
     -4,
     {-12, 6},
     -6,
     0},
    {"palms", {{{176, 90}, -0.9f, "palm", 10, false}, {{150, -70}, -0.9f, "palm", 10, false}}, {kWide, kWide}, 4, {3, 3}, 2, 0},
    // in the middle of a strike
    {"punch",
     {{{34, 122}, 1, "fist", -20, false}, {{214, -40}, -0.4f, "fist", 0, false, 2}},
     {{{230, 430}, 0.35f, -1}, {{120, 456}, 1, 1}},
     6,
     {12, 8},
     7,
     0},
    {"push",
     {{{34, 122}, 1, "fist", -20, false}, {{206, -30}, -0.4f, "palm", 0, false, 1.9f}},
     {{{230, 430}, 0.35f, -1}, {{120, 456}, 1, 1}},
     6,
     {12, 8},
     7,
     0},
    {"tear",
     {{{130, -100}, -1, "claw", 20, false, 1.5f}, {{206, -10}, -0.6f, "claw", 0, false, 1.8f}},
     {{{230, 430}, 0.35f, -1}, {{120, 456}, 1, 1}},
     6,
     {12, 8},
     7,
     0},
    {"swing",
     {{{150, 50}, -0.8f, "palm", 10, false, 1.2f}, {{168, -104}, -0.7f, "grip", 0, false, 1.5f}},
     {{{230, 430}, 0.35f, -1}, {{120, 456}, 1, 1}},
     6,
     {10, 8},
     6,
     14},
    {"claws", {{{170, 0}, -1, "claw", 20, false}, {{96, 60}, -1, "claw", 20, false}}, {kWide, kBroad}, -4, {-3, 3}, -4, 0},
};

// The joint between two bones of a limb; `bend` says to which side it goes, and how far of its way.
Point Joint(Point from, Point& to, float first, float second, float bend) {
    // `to` is changed when it lies too far away. Two leg bones of 250 and 252 reach 502 * 0.995 =
    // 499.49, so the standing leg of "crane", 500 down, has its ankle drawn in. The two points
    // must differ, because the length is a divisor below.
    Point way = to - from;
    float length = Length(way);
    const float longest = (first + second) * 0.995f;
    if (length > longest) {
        way = way * (longest / length);
        to = from + way;
        length = longest;
    }
    // The law of cosines gives how far along the straight line the joint lies. For bones of 152
    // and 140 and a wrist 52 out and 278 down, the length is 282.8, `along` 147.6 and `aside`
    // 36.3; a bend of 0.7 uses 25.4 of that.
    const float along = (first * first - second * second + length * length) / (2 * length);
    // When the ends are closer than the difference of the bones, the root would be of a negative
    // number; the limit gives 0 instead.
    const float aside = std::sqrt(std::max(0.0f, first * first - along * along));
    const Point unit = way * (1 / length);
    return from + unit * along + Point{-unit.Y, unit.X} * (aside * bend);
}

}  // namespace

Body Posed(const Look& look) {
    Body body;
    // An unknown build name leaves this default in place.
    body.Build = kBuilds[look["sex"].Is("f") ? 1 : 0];
    for (const Build& build : kBuilds)
        if (look["build"].Is(build.Name)) body.Build = build;
    const Pose* pose = &kPoses[0];
    for (const Pose& known : kPoses)
        if (look["pose"].Is(known.Name)) pose = &known;
    body.HeadTurn = pose->HeadTurn;
    body.HeadMove = pose->HeadMove;
    body.Lean = pose->Lean;
    body.PropTurn = pose->PropTurn;
    for (int i = 0; i < 2; ++i) {
        const float side = i == 0 ? -1.0f : 1.0f;
        const ArmPose& armPose = pose->Arms[i];
        Arm& arm = body.Arms[i];
        // The joint sits inside the edge of the shoulder by 0.78 of the arm's width, so a thicker
        // arm starts nearer the middle.
        arm.Shoulder = {kMiddle + side * (body.Build.Shoulder - body.Build.Arm * 0.78f), 446};
        // Thick bodies hold their arms further out.
        const float room = armPose.Wrist.Y > 190 && armPose.Wrist.X > 0 ? std::max(0.0f, body.Build.Waist - body.Build.Shoulder + 20) : 0;
        arm.Wrist = arm.Shoulder + Point{side * (armPose.Wrist.X + room), armPose.Wrist.Y};
        // Hands that hang low and inwards, as on a hip or in a pocket, are placed by the waist
        // instead of the shoulder, and at least 40 from the middle. With a waist of 92, the -8 of
        // kPocket gives 92 - 8 + 20 = 104.
        if (armPose.Wrist.X < 0 && armPose.Wrist.Y > 200)
            arm.Wrist.X = kMiddle + side * std::max(body.Build.Waist + armPose.Wrist.X + 20, 40.0f);
        // The wrist must be final before this call, which reads it and may move it. `-side` makes
        // a positive bend point outwards on both sides.
        arm.Elbow = Joint(arm.Shoulder, arm.Wrist, 152, 140, -side * armPose.Bend);
        arm.Hand = armPose.Hand;
        arm.HandTurn = armPose.HandTurn;
        arm.HandSize = armPose.HandSize;
        arm.IsBehind = armPose.IsBehind;
        const LegPose& legPose = pose->Legs[i];
        Leg& leg = body.Legs[i];
        leg.Hip = {kMiddle + side * (body.Build.Hip - body.Build.Leg) * 0.98f, 742};
        // The table's distances fit a leg of 36; one of 54 puts each ankle 18 further out.
        leg.Ankle = {kMiddle + side * (legPose.Ankle.X + body.Build.Leg - 36), 742 + legPose.Ankle.Y};
        leg.Knee = Joint(leg.Hip, leg.Ankle, 250, 252, -side * legPose.Bend);
        // Mirrored like the rest: the 1 and -1 of "stride" both become -1, so its feet turn the
        // same way.
        leg.Foot = side * legPose.Foot;
    }
    return body;
}

// The widths are measured from the middle line to either side, so the limb is twice as wide as
// each number.
Limb::Limb(Point from, Point joint, Point to, float start, float middle, float end) {
    // The lower limit keeps a bone of no length from dividing by zero; its direction is then zero
    // too.
    const auto unit = [](Point way) { return way * (1 / std::max(Length(way), 0.01f)); };
    const auto across = [&](Point way) { return Point{-unit(way).Y, unit(way).X}; };
    // `both` is square to the average direction of the two bones, so the edges share the angle at
    // the joint evenly.
    const Point first = across(joint - from), second = across(to - joint), both = across(unit(joint - from) + unit(to - joint));
    // Both are of length 1, so this is the sine of the angle between the bones: 0 for a straight
    // limb, 1 or -1 at a right angle.
    const float bend = first.X * second.Y - first.Y * second.X;  // above 0 when it bends to the side of `across`
    const Point upper = from + (joint - from) * 0.5f, lower = joint + (to - joint) * 0.45f;
    const auto side = [&](float sign, Path& edge) {
        // The inner side of a bend is cut short, so that it makes no loop.
        const float inner = std::max(0.0f, bend * sign);
        const Point points[] = {from + first * (sign * start), upper + first * (sign * (start * 0.5f + middle * 0.54f)),
                                joint + both * (sign * middle * (1.04f + inner * 0.1f)),
                                lower + second * (sign * (middle * 0.55f + end * 0.48f)), to + second * (sign * end)};
        for (int i = 0; i < 5; ++i) edge.Add(points[i], i == 4);
    };
    side(1, Edges[0]);
    side(-1, Edges[1]);
    // Copied before the closing line is added to the first edge below, or the outline would cross
    // the limb's end and then visit that corner again.
    Whole = Edges[0];
    // Runs back up the second edge from its end to its start, so that the outline goes round once.
    // The test comes before the decrement, so the unsigned index stops after 0.
    for (size_t i = 5; i-- > 0;) Whole.Add(Edges[1].Points()[i], i == 4);
    // One more point behind the start rounds that end off: a start width of 30 puts it 24 back.
    Whole.Add(from - unit(joint - from) * (start * 0.8f));
    Whole.Close();
    // The edges end with a line across, as a sleeve does.
    Edges[0].Add(Edges[1].Points()[4], true);
}

void DrawLimb(Canvas& canvas, const Limb& limb, Tint tint, float shade) { canvas.Solid(limb.Whole, limb.Edges, tint, shade); }

}  // namespace people
