/*
 * Checks reading vectors and colors from text, changing colors, bringing angles into range, and
 * crossing lines and circles. The geometry happens on the ground of x and z, with y as height.
 * Where a function answers through a reference, the tests fill it with a mark first, to see
 * whether it was written.
 */
#include <gtest/gtest.h>

#include "foundation/Color.h"
#include "foundation/MathHelper.h"
#include "foundation/Vector.h"

namespace sorvane {

TEST(Vector, ReadsItsText) {
    EXPECT_EQ(VectorExtension::TryParseVector3("(1, 2.5, -3)"), (Vector3{1, 2.5f, -3}));
    // A part that is no number becomes 0 and the others stay.
    EXPECT_EQ(VectorExtension::TryParseVector3("[1,x,3]"), (Vector3{1, 0, 3}));
    // With more or fewer than three parts nothing is kept, not even the readable ones.
    for (std::string_view text : {"", "(", "(1,2)", "(1,2,3,4)"}) EXPECT_EQ(VectorExtension::TryParseVector3(text), Vector3{}) << text;
}

TEST(Color, KeepsHueAndOpacity) {
    const Color color{0.5f, 0.25f, 0.125f, 0.3f};
    EXPECT_EQ(ColorExtension::Alpha(color, 1), (Color{0.5f, 0.25f, 0.125f, 1}));
    // Brightness is the largest of the three parts. Raising it from 0.5 to 1 doubles them all,
    // which keeps the hue. With no saturation the parts all equal the largest. A grey has no hue
    // of its own and turns red when it is saturated.
    const struct {
        const char* name;
        Color changed, expected;
    } cases[] = {
        {"brightness", ColorExtension::SetBrightness(color, 1), {1, 0.5f, 0.25f, 0.3f}},
        {"half the brightness", ColorExtension::SetBrightnessPercentage(color, 0.5f), {0.25f, 0.125f, 0.0625f, 0.3f}},
        {"no saturation", ColorExtension::SetSaturation(color, 0), {0.5f, 0.5f, 0.5f, 0.3f}},
        {"a blue", ColorExtension::SetBrightness({0.1f, 0.2f, 0.5f, 1}, 1), {0.2f, 0.4f, 1, 1}},
        {"a violet", ColorExtension::SetBrightness({0.4f, 0, 0.3f, 1}, 0.8f), {0.8f, 0, 0.6f, 1}},
        {"a grey", ColorExtension::SetSaturation({0.5f, 0.5f, 0.5f, 1}, 1), {0.5f, 0, 0, 1}},
    };
    for (const auto& c : cases) {
        EXPECT_NEAR(c.changed.r, c.expected.r, 1e-6) << c.name;
        EXPECT_NEAR(c.changed.g, c.expected.g, 1e-6) << c.name;
        EXPECT_NEAR(c.changed.b, c.expected.b, 1e-6) << c.name;
        // Opacity takes no part in the calculation, so it must be exactly the same.
        EXPECT_EQ(c.changed.a, c.expected.a) << c.name;
    }
}

TEST(MathA, BringsAnglesIntoTheHalfCircle) {
    // Several turns are taken off at once, 540 - 360 = 180. The two ends 180 and -180 both stay as
    // they are.
    for (auto [angle, expected] :
         {std::pair(190.f, -170.f), {-190.f, 170.f}, {540.f, 180.f}, {-720.f, 0.f}, {180.f, 180.f}, {-180.f, -180.f}})
        EXPECT_EQ(MathA::Angle180(angle), expected) << angle;
}

TEST(MathHelper, FindsWhereWaysCross) {
    Vector3 crossing{-1, 5, -1};
    // Both ways run in the direction (2, 0, 2), so they are parallel.
    EXPECT_FALSE(MathHelper::DoLinesIntersect({0, 0, 0}, {2, 0, 2}, {1, 0, 0}, {3, 0, 2}, crossing));
    // The endless lines would meet at (4.5, 4.5), but the first way ends at (2, 2).
    EXPECT_FALSE(MathHelper::DoLinesIntersect({0, 0, 0}, {2, 0, 2}, {0, 0, 9}, {9, 0, 0}, crossing));
    // Without a crossing the output is left alone.
    EXPECT_EQ(crossing, (Vector3{-1, 5, -1}));
    EXPECT_TRUE(MathHelper::DoLinesIntersect({0, 0, 0}, {2, 0, 2}, {0, 0, 2}, {2, 0, 0}, crossing));
    // Just x and z are written; the height of 5 is the caller's.
    EXPECT_EQ(crossing, (Vector3{1, 5, 1}));
    // Sharing an end point counts as crossing.
    EXPECT_TRUE(MathHelper::DoLinesIntersect({0, 0, 0}, {2, 0, 2}, {2, 0, 2}, {4, 0, 0}, crossing));
}

TEST(MathHelper, FindsWhenCirclesTouch) {
    // Both radii are 1, so the circles touch at a distance of 2. The result is the part of the
    // move done by then: from 6 apart 4 must be covered, and 4 of 8 is 0.5. Passing by never gets
    // closer than 6 and gives -1, while too far and going away give 0.
    const struct {
        const char* name;
        Vector3 move1, move2, at1, at2;
        bool touches;
        float result;
    } cases[] = {
        {"overlapping", {9, 0, 0}, {}, {0, 0, 0}, {1, 0, 0}, true, 0},  {"half way", {8, 0, 0}, {}, {0, 0, 0}, {6, 0, 0}, true, 0.5f},
        {"too far", {1, 0, 0}, {}, {0, 0, 0}, {6, 0, 0}, false, 0},     {"going away", {-8, 0, 0}, {}, {0, 0, 0}, {6, 0, 0}, false, 0},
        {"passing by", {8, 0, 0}, {}, {0, 0, 0}, {6, 0, 6}, false, -1}, {"touching and still", {}, {}, {0, 0, 0}, {2, 0, 0}, true, 0},
    };
    for (const auto& c : cases) {
        // A value that no case expects, so a result that was not written shows.
        float result = 7;
        EXPECT_EQ(MathHelper::DoCircleIntersect(c.move1, c.move2, c.at1, c.at2, 1, 1, result), c.touches) << c.name;
        EXPECT_EQ(result, c.result) << c.name;
    }
    EXPECT_TRUE(MathHelper::DoCircleIntersectWhenT({8, 0, 0}, {0, 0, 0}, {6, 0, 0}, 1, 1, 0.5f));
    // After 0.4 of the move the circle is at 3.2, still 2.8 from the other one.
    EXPECT_FALSE(MathHelper::DoCircleIntersectWhenT({8, 0, 0}, {0, 0, 0}, {6, 0, 0}, 1, 1, 0.4f));
}

TEST(Geometry, ColorsFromText) {
    // Two more digits hold the opacity, 80 being 128 of 255; without them it is 1. A sign is
    // refused although number parsers tend to accept one, and a name must match as a whole word.
    const struct {
        std::string_view Text;
        std::optional<Color> Value;
    } cases[] = {
        {"#FF000080", Color{1, 0, 0, 128 / 255.0f}},
        {"#00ff00", Color{0, 1, 0, 1}},
        {"Red", Color{1, 0, 0, 1}},
        {"#FF00", std::nullopt},
        {"#GG0000", std::nullopt},
        {"#-F0000", std::nullopt},
        {"", std::nullopt},
        {"reddish", std::nullopt},
    };
    for (const auto& test : cases) EXPECT_EQ(ParseColor(test.Text), test.Value) << test.Text;
}

}  // namespace sorvane
