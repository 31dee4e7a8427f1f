/*
 * Covers three choices made on a page of their own: past experiences bought within a budget,
 * members of a team, and the tap that leads through the reveal of a character. The talent tests
 * read the budget after taps and then the action that was queued, while the team tests receive the
 * picked IDs through a callback. The reveal test counts two callbacks to tell at which stage a tap
 * arrived.
 */
#include "Characters.h"
#include "layouts/Characters/TalentSelector.h"
#include "layouts/Characters/TeamSelect.h"
#include "layouts/Characters/Usage.h"

namespace sorvane {

using layouts::Characters::TalentSelector, layouts::Characters::Usage, layouts::Characters::TeamSelect;

namespace {

struct Talents : Characters {
    // Two are the character's own; of these, the account lists one.
    Talents() {
        std::vector<dbPlayerUnlockTalent> unlocked;
        // The last ID is unknown to the tables. It is reported as an error, and the list must go
        // on without it.
        for (const int id : {101, 102, 103, 201, 301, 106, 999999}) unlocked.push_back({.PUT_TalentID = id});
        network.serverData.SetUnlockTalentsList(unlocked);
        // 101 is in both lists and 302 only on the character, so the page has to join the two and
        // count 101 once.
        character().Talents = {101, 302};
        page.StartTalentSelection(character());
        driver.Wait(0.5f);
    }
    std::string Used() const { return page.Panel[TalentSelector::Usage][Usage::Figures].Text(); }
    UITalentSelector& page = *UITalentSelector::Instance;
};

TEST_F(Talents, AreAddedWithinTheBudget) {
    EXPECT_EQ(Used(), "4/12");
    driver.Tap("暑期工老手");
    EXPECT_TRUE(Sees("寫進履歷的往事，不能抹掉。"));
    driver.Tap("識得總經理");
    EXPECT_TRUE(Sees("這項履歷只能在出道時選擇。"));
    // These two together cost 7 points, which takes the budget from 4 to 11.
    driver.Tap("做過會計");
    driver.Tap("拳館出身");
    EXPECT_EQ(Used(), "11/12");
    // It costs 2 points, and 11 + 2 would be 13 of 12, so the message names 1 missing point and
    // the choice is not taken.
    driver.Tap("夜校畢業");
    EXPECT_TRUE(Sees("履歷點尚欠1點。"));
    EXPECT_EQ(Used(), "11/12");
    // A second tap gives the talent up again, so only one is left to confirm, and just that one is
    // sent.
    driver.Tap("拳館出身");
    driver.Tap("確定");
    EXPECT_TRUE(Sees("加入1項履歷？"));
    driver.TapButton(*Confirmation::Instance->Panel);
    ASSERT_EQ(Sent().size(), 1u);
    EXPECT_EQ(Sent()[0].Value1, 102);
    EXPECT_EQ(errors, std::vector<std::string>{"Invalid Talent ID 999999"});
    TakePictures("TalentSelector", [this] {
        page.StartTalentSelection(character());
        driver.Frames(3);
        driver.Tap(Row(page.Panel[TalentSelector::Talents], 1).Object());
    });
}

TEST_F(Talents, AKindThatNobodyHasYetSaysWhereToFindIt) {
    EXPECT_FALSE(Sees("這類往事還未有"));
    driver.Tap("興趣");
    EXPECT_TRUE(Sees("這類往事還未有"));
    TakePictures("TalentSelectorEmpty");
    driver.Tap("經驗");
    EXPECT_FALSE(Sees("這類往事還未有"));
    errors.clear();  // of the talent that is unknown
}

TEST_F(Talents, WithoutAChoiceThePageJustCloses) {
    // There is nothing to ask about, so the page closes at once and no confirmation comes between.
    driver.Tap("確定");
    EXPECT_FALSE(page.IsPanelShown());
    EXPECT_TRUE(Sent().empty());
}

struct Team : Characters {
    CharacterTeamSelect& page = *CharacterTeamSelect::Instance;
};

TEST_F(Team, HasNoMoreMembersThanAllowed) {
    std::vector<int> playerChars, npcs;
    const auto take = [&](const std::vector<int>& first, const std::vector<int>& second) { playerChars = first, npcs = second; };
    // Six places are offered to four characters and four others. The characters come first and
    // take four, so 11 and 12 fill the last two while 13 and 14 stay out.
    page.StartCharacterTeamSelect_SinglePlayTest(6, {1, 2, 3, 4}, {11, 12, 13, 14}, take, true);
    driver.Frames(2);
    driver.Tap(Row(page.Panel[TeamSelect::Fighters], 0).Object());
    EXPECT_TRUE(Sees("隊伍已滿。"));
    TakePictures("TeamSelect", [&] { page.StartCharacterTeamSelect_SinglePlayTest(6, {1, 2, 3, 4}, {11, 12, 13, 14}, take, true); });
    driver.Tap("確定");
    EXPECT_EQ(playerChars, (std::vector{1, 2, 3, 4}));
    EXPECT_EQ(npcs, (std::vector{11, 12}));
}

TEST_F(Team, OfTheGuildNeedsSomeone) {
    std::vector<int> picked;
    page.StartGuildCharSelection(
        1, {}, [&](const std::vector<int>& ids) { picked = ids; }, "");
    driver.Frames(2);
    // Nobody is picked yet, so the page must stay open with a message. The same button closes it
    // once a member is chosen.
    driver.Tap("確定");
    EXPECT_TRUE(Sees("請先選擇角色。"));
    driver.Tap("Ah Ming");
    driver.Tap("確定");
    EXPECT_EQ(picked, std::vector{7});
    EXPECT_FALSE(page.IsPanelShown());
}

// A tap does nothing at first, then it skips the animation, and only then it closes the panel.
TEST_F(Characters, ARevealIsSkippedAndThenLeft) {
    int shown = 0, left = 0;
    UICharSpritePanel& panel = *UICharSpritePanel::Instance;
    panel.StartCharSpritePanel(
        1001, 5, [&] { ++left; }, [&] { ++shown; }, true);
    // Taps, lets three frames pass and returns both counts, so one comparison tells whether the
    // tap was ignored, skipped the animation or left the panel.
    const auto tap = [&] {
        driver.Tap(Vector2{540, 400});
        driver.Frames(3);
        return std::pair(shown, left);
    };
    driver.Wait(0.3f);
    EXPECT_EQ(tap(), std::pair(0, 0));
    // The back button must not offer a way around the reveal.
    driver.Back();
    EXPECT_TRUE(panel.IsPanelShown());
    driver.Wait(1);
    EXPECT_EQ(tap(), std::pair(1, 0));
    TakePictures("Reveal");
    EXPECT_EQ(tap(), std::pair(1, 1));
    EXPECT_FALSE(panel.IsPanelShown());

    // Who has risen reads first what that brings, and is asked to tap when a tap counts.
    panel.StartCharSpritePanel(
        1001, 3, [&] { ++left; }, [&] { ++shown; }, false);
    driver.Wait(5);
    EXPECT_FALSE(driver.Sees(Localization::Get("UI_TapToContinue")));
    EXPECT_EQ(tap(), std::pair(2, 1));
    // The last argument was false this time, which holds the exit back: the tap above left the
    // second count at 1. From here on a tap is asked for, and it counts.
    panel.EnableExit();
    EXPECT_TRUE(driver.Sees(Localization::Get("UI_TapToContinue")));
    EXPECT_EQ(tap(), std::pair(2, 2));
}

}  // namespace
}  // namespace sorvane
