/*
 * Exercises two pages: one that puts skills and their levels into the character's slots, and one
 * that raises a skill by a level for experience. The fixtures prepare levels or experience before
 * a page is opened. A loadout test taps skills by ID and then confirms, which turns the queued
 * actions into pairs of slot and value that can be compared in order. The training tests press the
 * button under various shortages and check the message, the queue and whether the page stays.
 */
#include "Characters.h"
#include "layouts/Characters/CombatTraining.h"
#include "layouts/Characters/SkillDetail.h"
#include "layouts/Characters/SkillUsage.h"
#include "layouts/UIPrefabs/CombatSkillBlock.h"
#include "model/HomeItemData.h"
#include "model/SpecialStrikeData.h"

namespace sorvane {

using layouts::Characters::CombatTraining, layouts::Characters::SkillDetail, layouts::Characters::SkillUsage,
    layouts::UIPrefabs::CombatSkillBlock;

namespace {

using enum CombatSkillSlot;

struct Loadout : Characters {
    // An ultimate and four strikes, two of which may be equipped.
    Loadout() {
        for (const int id : {20101, 20102, 20401, 20402}) character().SpecialStrikes[id] = 4;
        // Level 2 of this technique opens the second strike slot but not the third, which is why
        // the tests read a limit of two.
        character().FoundationTechs[30001] = 2;
        // An ID of -1 leaves a slot empty, so the first strike tapped lands in slot 0.
        character().SpecialStrike1_ID = character().SpecialStrike2_ID = character().SpecialStrike3_ID = -1;
    }
    void Open(CombatSkillSlot slot) {
        page.StartCombatSkillSelection(slot, true);
        driver.Frames(2);
    }
    // Looks for the row by the skill's ID and calls its click handler, so neither the order of the
    // list nor the scroll position matters. For an ID that is not listed, FAIL records the failure
    // and leaves this helper only; the test itself goes on.
    void Tap(int skill) {
        for (SceneObject* row : page.Panel[CombatTraining::Skills].Children())
            if (row->Get<UIElement>()->EntryID == skill) return row->Get<UIElement>()->OnClick(CombatSkillBlock::Open);
        FAIL() << skill;
    }
    std::string Count() const { return page.Panel[CombatTraining::Usage][SkillUsage::Figures].Text(); }
    // Slots and skills, as they are told to the server.
    std::vector<std::pair<int, int>> Confirm() {
        // Reads the whole queue in order and does not empty it. The type of each action is
        // dropped, so a skill and a level for the same slot differ only in their place and value.
        driver.Tap("確定");
        std::vector<std::pair<int, int>> sent;
        for (const GameAction& action : Sent()) sent.emplace_back(action.Value1, action.Value2);
        return sent;
    }

    UICombatSkillSelection& page = *UICombatSkillSelection::Instance;
};

TEST_F(Loadout, AFreeSlotIsFilledFirstAndTheLimitHolds) {
    Open(SStrikes);
    Tap(20101);
    Tap(20102);
    EXPECT_EQ(Count(), "2/2");
    // Both slots are taken, so this tap changes nothing and the count stays.
    Tap(20401);
    EXPECT_EQ(Count(), "2/2");
    // A tap on an equipped strike takes it off. That frees slot 0, the next strike moves in there,
    // and 20102 keeps slot 1.
    Tap(20101);
    Tap(20401);
    EXPECT_EQ(Confirm(), (std::vector<std::pair<int, int>>{{0, 20401}, {1, 20102}}));
    Open(SStrikes);
    EXPECT_EQ(Count(), "2/2") << "it stays so";
    TakePictures("Loadout", [this] {
        Open(SStrikes);
        Tap(20401);
    });
}

TEST_F(Loadout, AStrikeIsUsedOnce) {
    const int ultimate = character().UltimateStrikeID;
    Open(SStrikes);
    Tap(ultimate);
    EXPECT_TRUE(Sees("這招已選為絕招。"));
    Tap(20101);
    driver.Tap("絕招");
    Tap(20101);
    EXPECT_TRUE(Sees("這招已選為外功。"));
    // The tap is turned down because the only ultimate slot is taken; it does not replace what is
    // there.
    Tap(20402);  // another one is set
    // Takes the ultimate off. With that slot empty the page refuses to go to the strikes, so the
    // next tap still applies to the ultimate.
    Tap(ultimate);
    driver.Tap("外功");
    EXPECT_TRUE(Sees("請先選擇絕招。"));
    Tap(20402);
    // Slot 3 is the ultimate and slot 0 the first strike.
    EXPECT_EQ(Confirm(), (std::vector<std::pair<int, int>>{{3, 20402}, {0, 20101}}));
}

// Its own level is no choice.
TEST_F(Loadout, ALowerLevelCanBeChosen) {
    Open(SStrikes);
    Tap(20101);
    const UIElement& detail = page.Panel[CombatTraining::Detail];
    EXPECT_FALSE(detail[SkillDetail::HigherButton].Object().Shown());
    // The strike is known at level 4, so three clicks reach level 1 and the other two must have no
    // effect.
    for (int i = 0; i < 5; ++i) page.Panel[CombatTraining::Detail].OnClick(SkillDetail::ShowLower);
    EXPECT_FALSE(detail[SkillDetail::LowerButton].Object().Shown());
    EXPECT_TRUE(Sees("LV. 1"));
    page.Panel[CombatTraining::Detail].OnClick(SkillDetail::ShowHigher);
    // The first pair puts the strike into slot 0, the second gives slot 0 the level 2.
    EXPECT_EQ(Confirm(), (std::vector<std::pair<int, int>>{{0, 20101}, {0, 2}}));
}

TEST_F(Loadout, EachSlotKeepsItsOwnLevel) {
    const int ultimate = character().UltimateStrikeID, innerStrength = character().InnerStrengthID;
    character().SpecialStrikes[ultimate] = character().InnerStrengths[innerStrength] = 4;
    Open(Ultimate);
    const auto lower = [&](int skill, int times) {
        // Both skills are equipped already, so one tap would leave the slot empty. The second puts
        // the skill back and leaves its details open for the level buttons.
        for (int i = 0; i < 2; ++i) Tap(skill);  // off and on again
        for (int i = 0; i < times; ++i) page.Panel[CombatTraining::Detail].OnClick(SkillDetail::ShowLower);
    };
    lower(ultimate, 1);
    driver.Tap("內功");
    lower(innerStrength, 2);
    driver.Tap("外功");
    // 20102 is tapped last, so the details are about it and the click below lowers slot 1 alone.
    for (const int strike : {20101, 20102}) Tap(strike);
    page.Panel[CombatTraining::Detail].OnClick(SkillDetail::ShowLower);
    // Skills come first, then levels. From level 4, the inner strength in slot 4 went down twice
    // to 2, the ultimate in slot 3 once to 3, and the strike in slot 1 once to 3. Slot 0 keeps its
    // own level and sends none.
    EXPECT_EQ(Confirm(), (std::vector<std::pair<int, int>>{{0, 20101}, {1, 20102}, {4, 2}, {3, 3}, {1, 3}}));
}

TEST_F(Loadout, NothingIsSentForWhatStays) {
    Open(Ultimate);
    // Off and on again ends where it began, so the page must compare the result with the character
    // and not count the taps.
    Tap(character().UltimateStrikeID);
    Tap(character().UltimateStrikeID);
    driver.Back();  // closes the details
    EXPECT_TRUE(page.IsPanelShown());
    EXPECT_TRUE(Confirm().empty());
    EXPECT_FALSE(page.IsPanelShown());
}

struct Training : Characters {
    // Enough experience that the price is no obstacle unless a test lowers it.
    Training() { character().SetExp(100000); }
    // Opens the page, goes to the strikes and taps the first of them. The frames in between let
    // the rows be filled before one is looked up and tapped by its place.
    void ChooseStrike() {
        page.StartCombatTrainingPanel_SinglePlay();
        page.GetTabControl().OnClick(CombatTraining::ShowStrikes);
        driver.Frames(2);
        driver.Tap(First().Object());
        driver.Frames(2);
    }
    UIElement& First() { return Row(page.Panel[CombatTraining::Skills], 0); }
    UICombatTraining& page = *UICombatTraining::Instance;
};

TEST_F(Training, CostsExperienceAndClosesThePage) {
    ChooseStrike();
    TakePictures("Training", [this] { ChooseStrike(); });
    EXPECT_NE(page.Panel[CombatTraining::Detail][SkillDetail::Effect].Text().find("(<color=green>+"), std::string::npos) << "what it adds";
    const int skill = First().EntryID;
    int hooks = 0;
    page.SetOnSkillUpgradeAction([&] { ++hooks; });
    // The price is read from the page, so the test holds for whatever the tables say. The label
    // has to begin with digits, or stoi throws.
    const int price = std::stoi(page.Panel[CombatTraining::Detail][SkillDetail::Price].Text());
    // One point short is refused and the exact price is enough, which pins the limit from both
    // sides.
    character().SetExp(price - 1);
    driver.Tap("修練一級");
    EXPECT_TRUE(Sent().empty());
    character().SetExp(price);
    driver.Tap("修練一級");
    ASSERT_EQ(Sent().size(), 1u);
    EXPECT_EQ(Sent()[0].ActionType, ActionType::SpecialStrikeSkillUp);
    EXPECT_EQ(Sent()[0].Value1, skill);
    // The hook ran for the accepted attempt alone; the refused one did not call it.
    EXPECT_EQ(hooks, 1);
    EXPECT_FALSE(page.IsPanelShown());
}

TEST_F(Training, IsRefusedForAReason) {
    ChooseStrike();
    character().SetExp(0);
    driver.Tap("修練一級");
    EXPECT_TRUE(Sees("經驗不足。"));
    character().SetExp(100000);
    // Without furnishings the room is too small. Experience had to be restored first, as its
    // absence would be reported instead.
    character().HomeItems.clear();
    driver.Tap("修練一級");
    EXPECT_TRUE(Sees("練武室不夠用"));
    network.serverData.SyncStamina(network.GetServerTimeAction() + TimeSpan::FromSeconds(60000), 0);
    // The home is still empty here, yet the answer is now about stamina, so the message about the
    // room does not end the attempt.
    driver.Tap("修練");
    EXPECT_TRUE(Sees(Localization::Get("System_NotEnoughStamina")));
    EXPECT_TRUE(Sent().empty());
}

TEST_F(Training, WhatIsTooSmallIsNamed) {
    character().HomeItems.clear();
    // Each kind of skill has its own requirement, so the empty home must be reported in three
    // different ways.
    for (const auto& [show, missing] :
         {std::pair(CombatTraining::ShowTechniques, "練功器材不足"), std::pair(CombatTraining::ShowStrikes, "練武室不夠用"),
          std::pair(CombatTraining::ShowInnerStrengths, "練氣室不夠用")}) {
        page.StartCombatTrainingPanel_SinglePlay();
        page.GetTabControl().OnClick(show);
        driver.Frames(2);
        driver.Tap(First().Object());
        driver.Frames(2);
        driver.Tap("修練一級");
        EXPECT_TRUE(Sees(missing));
        // Closes the page so that the next round starts from a fresh one.
        page.ExitTrainingPanel(false);
    }
}

// The rows are used again for the next kind of skill.
TEST_F(Training, OnlyTheChosenSkillGlows) {
    const auto glowing = [this] {
        int count = 0;
        // Shown gives a bool, which adds 1 for each row that glows.
        for (SceneObject* row : page.Panel[CombatTraining::Skills].Children())
            count += (*row->Get<UIElement>())[CombatSkillBlock::Glow].Object().Shown();
        return count;
    };
    ChooseStrike();
    EXPECT_EQ(glowing(), 1);
    // Coming back to the strikes matters as well: the skill chosen earlier is listed again, but
    // the change of tab has dropped the choice.
    for (const auto show : {CombatTraining::ShowInnerStrengths, CombatTraining::ShowStrikes}) {
        page.GetTabControl().OnClick(show);
        driver.Frames(2);
        EXPECT_EQ(glowing(), 0);
    }
}

TEST_F(Training, LevelsAreLeafedThrough) {
    ChooseStrike();
    EXPECT_TRUE(Sees("LV. 2"));
    // The page starts at level 2. The first click leads to level 1 and the second must not go
    // below it.
    page.Panel[CombatTraining::Detail].OnClick(SkillDetail::ShowLower);
    page.Panel[CombatTraining::Detail].OnClick(SkillDetail::ShowLower);
    EXPECT_TRUE(Sees("LV. 1"));
    const SpecialStrikeData& strike = *GameData::Instance()->GetSpecialStrike(First().EntryID);
    // Were the cost the same at each level, the check below would pass without showing that the
    // lower level is displayed.
    ASSERT_GT(strike.ManaCostIncrement, 0);
    // Level 1 costs the base amount. The closing bracket ends the number, so a base of 12 is not
    // mistaken for 120.
    EXPECT_TRUE(
        page.Panel[CombatTraining::Detail][SkillDetail::Mana].Text().starts_with("<color=yellow>" + std::to_string(strike.ManaCost) + "<"));
    driver.Back();
    EXPECT_FALSE(driver.Sees("LV. 1"));
    EXPECT_TRUE(page.IsPanelShown());
}

}  // namespace
}  // namespace sorvane
