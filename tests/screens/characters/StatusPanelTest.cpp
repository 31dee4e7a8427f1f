/*
 * Checks the panel that stays with the character being raised: its indices with their grades, glow
 * and locks, and the icons of its statuses. The tests change the character directly and then
 * report the change to the panel, whose return value, icons or drawing show what it made of it.
 * That order is needed because a report carries no more than a type and an ID.
 */
#include "Characters.h"
#include "engine/ClipPlayer.h"
#include "engine/Display.h"
#include "layouts/Characters/CharStatusPanel.h"
#include "layouts/UIPrefabs/StatusIcon.h"
#include "model/CharStatus.h"

namespace sorvane {

using layouts::Characters::CharStatusPanel, layouts::UIPrefabs::StatusIcon;

namespace {

struct StatusPanel : Characters {
    UICharStatusPanel& panel = *UICharStatusPanel::Instance;
    // The row may hold other icons from the start, so tests compare this with an earlier count.
    int Icons() const { return panel.Panel[CharStatusPanel::Statuses].ChildCount(); }
};

TEST_F(StatusPanel, ShowsWhoIsRaised) {
    character().CharStatus.push_back({.AutoID = 5, .StatusID = 101, .TurnRemain = 3});
    panel.StartCharStatusPanel(false);
    EXPECT_TRUE(Sees("Ah Ming"));
    EXPECT_TRUE(Sees("0.00%"));
    TakePictures("StatusPanel");
    panel.ClosePanel();
    EXPECT_FALSE(Sees("Ah Ming"));
}

TEST_F(StatusPanel, GradesGoByFifthsOfTheCap) {
    // A value on the border belongs to the higher grade: 19 of 100 is grade 1 and 20 is grade 2,
    // 59 is 3 and 60 is 4. A cap of 0 gives grade 1, so the function must not divide by it
    // blindly.
    const struct {
        float Value, Cap;
        int Grade;
    } cases[] = {{19, 100, 1}, {20, 100, 2}, {59, 100, 3}, {60, 100, 4}, {80, 100, 5}, {5, 0, 1}};
    for (const auto& test : cases) EXPECT_EQ(UICharStatusPanel::GetIndexGrade(test.Value, test.Cap), test.Grade) << test.Value;
}

// A note without a number is worth showing only when the grade changed.
TEST_F(StatusPanel, AnIndexSaysWhetherItsNoteHasNews) {
    character().MoodIndex = 50;
    panel.StartCharStatusPanel(false);
    // Out of 100, 50 and 55 both lie in the third fifth, so only the note with a number is news.
    // 90 lies in the last.
    character().MoodIndex = 55;
    EXPECT_FALSE(panel.UpdateIndexPanel(IndexType::Mood, false));
    EXPECT_TRUE(panel.UpdateIndexPanel(IndexType::Mood, true));
    character().MoodIndex = 90;
    EXPECT_TRUE(panel.UpdateIndexPanel(IndexType::Mood, false));
    // The panel remembers the grade from the call before, so the same value is no news a second
    // time.
    EXPECT_FALSE(panel.UpdateIndexPanel(IndexType::Mood, false));
    EXPECT_FALSE(panel.UpdateIndexPanel(IndexType::None, true));
}

// Each page that closes shows the panel once more.
TEST_F(StatusPanel, AGlowBreathesInItsPlaceAndComesToRest) {
    // Counts how often the engine draws, which tells whether something on the page is still
    // moving.
    struct Painted : Display {
        int Times = 0;
        void Draw(SceneObject&) override { ++Times; }
    } display;
    engine.SetDisplay(&display);
    const auto drawnInASecond = [&] {
        display.Times = 0;
        driver.Wait(1);
        return display.Times;
    };
    character().EvaluationIndex = 90;
    character().HealthIndexLock = IndexLock::Min;
    panel.StartCharStatusPanel(false);
    EXPECT_GT(drawnInASecond(), 10);
    // By now the glow has come to rest, and a page at rest must not be drawn at all.
    driver.Wait(4);
    EXPECT_EQ(drawnInASecond(), 0);
    // Showing the panel again with the same values may cost a drawing or two but must not start
    // the glow anew.
    panel.StartCharStatusPanel(false);
    EXPECT_LE(drawnInASecond(), 2);
    // The display lives on this test's stack, so the engine has to let go of it before the test
    // ends.
    engine.SetDisplay(nullptr);

    const UIElement& gauges = panel.Panel[CharStatusPanel::Indices];
    const auto middle = [](const SceneObject& object) { return object.PageRect().Center().x; };
    EXPECT_NEAR(middle(gauges[CharStatusPanel::Glow].Object()), middle(panel.GetEvaluationIndexButton()), 2);
    // The locks follow one another in the layout, and the one for health is the fifth, at offset
    // 4.
    EXPECT_NEAR(middle(gauges[CharStatusPanel::Locked + 4]), middle(panel.GetHealthIndexButton()), 2);
    TakePictures("StatusPanelGlow");
}

// The rules take a status off the character before they report that it has ended.
TEST_F(StatusPanel, AStatusComesCountsDownAndGoes) {
    using enum UICharStatusPanel::CharStatusUpdateType;
    const auto report = [&](auto type) { panel.UpdateCharStatusIcons(static_cast<int>(type), 9); };
    panel.StartCharStatusPanel(false);
    const int before = Icons();
    report(AddNew);
    EXPECT_EQ(Icons(), before) << "the character has no such status";
    character().CharStatus.push_back({.AutoID = 9, .StatusID = 101, .TurnRemain = 3});
    report(AddNew);
    // Asserted and not just expected, as the next line dereferences the child at this place. New
    // icons go to the end, so its index is the former count.
    ASSERT_EQ(Icons(), before + 1);
    const UIElement& icon = *panel.Panel[CharStatusPanel::Statuses].Child(before)->Get<UIElement>();
    EXPECT_EQ(icon[StatusIcon::Count].Text(), "3");
    driver.Frames(2);
    driver.Tap(icon[StatusIcon::Icon].Object());
    EXPECT_TRUE(Sees(GameData::Instance()->GetCharStatus(101)->StatusName)) << testing::PrintToString(driver.Texts());
    driver.Back();
    // With no turns left the icon stays and only its number is hidden, until the removal is
    // reported.
    character().CharStatus.back().TurnRemain = 0;
    report(UpdateInfo);
    EXPECT_FALSE(icon[StatusIcon::Count].Object().Shown());
    character().CharStatus.pop_back();
    // The status is gone from the character by now, so the panel must find the icon by the ID
    // alone.
    report(Remove);
    EXPECT_EQ(Icons(), before);
}

TEST_F(StatusPanel, AnIndexExplainsItself) {
    panel.StartCharStatusPanel(false);
    driver.Tap(panel.GetMoodIndexButton());
    // The explanation need not be there at once; it has up to three seconds to appear.
    EXPECT_TRUE(driver.WaitUntil([&] { return driver.Sees("心情: "); }, 3));
}

}  // namespace
}  // namespace sorvane
