// Rows, columns and grids, and sizes that follow their contents.

#include <gtest/gtest.h>

#include "World.h"
#include "engine/Label.h"
#include "engine/LayoutGroup.h"

namespace sorvane {
namespace {

// Each test gets a world of its own. World is a base, so it is built before the member Panel,
// which is created in it.
struct LayoutGroups : testing::Test, World {
    SceneObject& Panel = SceneObject::Create("Panel");

    LayoutGroups() { Panel.SetSize({400, 300}); }

    // Without a parent the box goes into Panel, after the children made before it, and the groups
    // place children in that order.
    SceneObject& Make(Vector2 size, SceneObject* parent = nullptr) {
        SceneObject& object = SceneObject::Create("Box", parent ? *parent : Panel);
        object.SetSize(size);
        return object;
    }
    // Where the object begins, from the upper left corner of its parent.
    static Vector2 Corner(const SceneObject& object) {
        const Rect parent = object.Parent()->LocalRect(), own = object.LocalRect();
        const Vector3 place = object.LocalPosition();
        // Heights grow upwards in the scene but downwards in the expected corners, hence the
        // turned y. With a parent rect of {-200, -150, 400, 300}, an own rect of {-50, -25, 100,
        // 50} and a place of (-130, 95), x is -130 - 50 + 200 = 20 and y is -150 + 300 - 95 + 25 -
        // 50 = 30.
        return {place.x + own.x - parent.x, parent.y + parent.height - place.y - own.y - own.height};
    }
};

// The hidden third child takes no room, and the second one's pivot must not shift its corner. In
// the centred row the widths 100 + 60 + 100 leave 140 of 400, so it begins at 70. In the column
// the heights and two gaps make 190, so it begins at 300 - 190 = 110. In the first grid two cells
// and a gap need 390 of 400, so the third child starts a new line.
TEST_F(LayoutGroups, PlaceTheirChildren) {
    Make({100, 50});
    Make({60, 80}).SetPivot({0, 0});
    Make({500, 500}).SetShown(false);
    Make({100, 50});
    auto& group = Panel.Add<LayoutGroup>(LayoutSettings{});
    const struct {
        const char* Name;
        LayoutSettings Settings;
        std::vector<Vector2> Corners;
    } cases[] = {
        {"row", {.Kind = LayoutKind::Row, .Spacing = {10, 0}, .Left = 20, .Top = 30, .Align = {0, 0}}, {{20, 30}, {130, 30}, {200, 30}}},
        {"row, centred", {.Kind = LayoutKind::Row, .Align = {0.5f, 0.5f}}, {{70, 125}, {170, 110}, {230, 125}}},
        {"column to the lower right",
         {.Kind = LayoutKind::Column, .Spacing = {0, 5}, .Align = {1, 1}},
         {{300, 110}, {340, 165}, {300, 250}}},
        {"grid of as many as fit",
         {.Kind = LayoutKind::Grid, .Spacing = {10, 10}, .Align = {0, 0}, .Cell = {190, 90}},
         {{0, 0}, {200, 0}, {0, 100}}},
        {"grid from the bottom right",
         {.Kind = LayoutKind::Grid, .Align = {0, 0}, .Cell = {190, 90}, .Columns = 2, .From = {1, 1}},
         {{190, 90}, {0, 90}, {190, 0}}},
        {"grid of one column",
         {.Kind = LayoutKind::Grid, .Align = {0.5f, 0}, .Cell = {100, 90}, .Columns = 1},
         {{150, 0}, {150, 90}, {150, 180}}},
    };
    const Vector2 sizes[] = {{100, 50}, {60, 80}, {0, 0}, {100, 50}};
    for (const auto& test : cases) {
        SCOPED_TRACE(test.Name);
        // A grid gives its children the size of its cell, so the sizes are put back before each
        // case.
        for (int i = 0; i < 4; ++i) Panel.Child(i)->SetSize(sizes[i]);
        group.SetSettings(test.Settings);
        Tenths(1);
        int index = 0;
        // Child 2 is the hidden one and has no expected corner, which is why the index runs
        // separately.
        for (const int child : {0, 1, 3}) EXPECT_EQ(Corner(*Panel.Child(child)), test.Corners[static_cast<size_t>(index++)]) << child;
    }
}

// The fixed box leaves 300 of 400, shared as one part to two: 100 and 200. The own width of 1 of
// the growing boxes does not count. At 700 there are 600 to share, so the first gets 200.
TEST_F(LayoutGroups, ShareWhatIsLeft) {
    Make({100, 50});
    SceneObject &one = Make({1, 50}), &two = Make({1, 50});
    one.Add<Growing>();
    two.Add<Growing>(2);
    Panel.Add<LayoutGroup>(LayoutSettings{.Kind = LayoutKind::Row, .FillsBreadth = true});
    Tenths(1);
    EXPECT_EQ(one.Size(), (Vector2{100, 300}));
    EXPECT_EQ(two.Size(), (Vector2{200, 300}));
    Panel.SetWidth(700);
    Tenths(1);
    EXPECT_EQ(one.Size().x, 200);
}

// A text wraps to the width of its column, the column is as high as its texts, and so is the panel.
TEST_F(LayoutGroups, SettleInOneFrameFromTextToPanel) {
    Panel.Add<LayoutGroup>(LayoutSettings{.Top = 10, .Bottom = 10, .FillsBreadth = true});
    // The width stays as it is and only the height follows the contents.
    Panel.Add<ContentFitter>(false, true);
    SceneObject& column = Make({1, 1});
    column.Add<LayoutGroup>(LayoutSettings{.FillsBreadth = true});
    column.Add<ContentFitter>(false, true);
    SceneObject& text = Make({1, 1}, &column);
    auto& label = text.Add<Label>();
    text.Add<ContentFitter>(false, true);
    SceneObject& below = Make({100, 40});

    label.SetText("一二三四五六七八九十");
    Tenths(1);
    const float line = text.Size().y;
    EXPECT_GT(line, 40);
    // The 60 are the margins of 10 above and below and the box of 40 underneath the column.
    EXPECT_EQ(Panel.Size().y, line + 60);
    label.SetText("一二三四五六七八九十甲乙");
    Tenths(1);
    // Ten characters fit into the width of 400, twelve need a second line.
    EXPECT_EQ(text.Size(), (Vector2{400, 2 * line}));
    EXPECT_EQ(Panel.Size().y, 2 * line + 60);
    EXPECT_EQ(Corner(below).y, 2 * line + 10);
    text.SetShown(false);
    Tenths(1);
    // With its only text hidden the column shrinks to nothing, and the panel keeps the 60.
    EXPECT_EQ(Panel.Size().y, 60);
}

TEST_F(LayoutGroups, WaitWhileTheirSteppingIsOff) {
    // Settings that name no kind make a column.
    auto& group = Panel.Add<LayoutGroup>(LayoutSettings{.Align = {0, 0}});
    SceneObject &first = Make({10, 10}), &second = Make({10, 10});
    Tenths(1);
    group.SetStepping(false);
    first.SetHeight(50);
    Tenths(2);
    // The second box stays at 10 although the first is now 50 high; the change is made up for once
    // stepping is on again.
    EXPECT_EQ(Corner(second).y, 10);
    group.SetStepping(true);
    Tenths(1);
    EXPECT_EQ(Corner(second).y, 50);
    first.SetHeight(70);
    // Arrange works at once, without waiting for a step.
    group.Arrange();
    EXPECT_EQ(Corner(second).y, 70);

    auto& fitter = Panel.Add<ContentFitter>(false, true);
    fitter.SetStepping(false);
    Tenths(1);
    EXPECT_EQ(Panel.Size().y, 300);
    fitter.SetStepping(true);
    Tenths(1);
    // The boxes are 70 and 10 high by now.
    EXPECT_EQ(Panel.Size().y, 80);
}

TEST_F(LayoutGroups, KnowWhichRowsAreInSight) {
    auto& group = Panel.Add<LayoutGroup>(LayoutSettings{.Align = {0, 0}});
    for (int i = 0; i < 1000; ++i) Make({400, 100});
    Panel.SetHeight(100000);
    Tenths(1);
    const Rect panel = Panel.LocalRect();
    // Rows are measured downwards from the top of the panel, so this rect covers 50000 to 50500.
    // Five rows of 100 lie in it, and up to nine entries are accepted.
    const auto rows = group.RowsIn({panel.x, panel.y + panel.height - 50500, 400, 500});
    // Must stop the test here if it fails, as front and back below need at least one entry.
    ASSERT_TRUE(group.IsSettled() && !rows.empty());
    EXPECT_LE(rows.size(), 9u);
    EXPECT_LE(rows.front().From, 50000);
    EXPECT_GE(rows.back().To, 50500);
    SceneObject& moved = *Panel.Child(900);
    const Vector2 place = moved.AnchoredPosition();
    moved.SetAnchoredPosition({200, -50});
    EXPECT_FALSE(group.IsSettled()) << "it must be seen and touched where it is now";
    moved.SetAnchoredPosition(place);
    // Putting the row back is enough to settle the group again, with no step in between, so it
    // goes by where the row stands and not by whether it was touched.
    EXPECT_TRUE(group.IsSettled());
    Panel.Child(3)->Destroy();
    EXPECT_FALSE(group.IsSettled());
}

// With false the square stays within its parent and takes the shorter side, with true it covers
// the parent and takes the longer one.
TEST_F(LayoutGroups, KeepProportions) {
    SceneObject &fits = Make({1, 1}), &covers = Make({1, 1});
    fits.Add<AspectFitter>(1.0f, false);
    covers.Add<AspectFitter>(1.0f, true);
    Tenths(1);
    EXPECT_EQ(fits.Size(), (Vector2{300, 300}));
    EXPECT_EQ(covers.Size(), (Vector2{400, 400}));
    Panel.SetSize({100, 500});
    Tenths(1);
    EXPECT_EQ(fits.Size(), (Vector2{100, 100}));
    EXPECT_EQ(covers.Size(), (Vector2{500, 500}));
}

// Whatever the group sets wins, and the proportion of 2 gives only the side left open: a width of
// 400 makes a height of 200. A cell sets both sides, so nothing is left to the fitter.
TEST_F(LayoutGroups, LeaveProportionsWhatTheyDoNotGive) {
    const struct {
        const char* Name;
        LayoutSettings Settings;
        bool Grows;
        Vector2 Size;
    } cases[] = {
        {"grows in a row", {.Kind = LayoutKind::Row}, true, {400, 200}},
        {"as broad as its column", {.FillsBreadth = true}, false, {400, 200}},
        {"in a cell", {.Kind = LayoutKind::Grid, .Cell = {70, 90}}, false, {70, 90}},
    };
    for (const auto& test : cases) {
        SCOPED_TRACE(test.Name);
        SceneObject& panel = Make({400, 300});
        SceneObject& picture = Make({1, 1}, &panel);
        picture.Add<AspectFitter>(2.0f, false);
        if (test.Grows) picture.Add<Growing>();
        panel.Add<LayoutGroup>(test.Settings);
        Tenths(2);
        EXPECT_EQ(picture.Size(), test.Size);
    }
    // Group and fitter share the picture without a word in the log.
    EXPECT_EQ(Logged, std::vector<std::string>{});
}

}  // namespace
}  // namespace sorvane
