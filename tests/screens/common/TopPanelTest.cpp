/*
 * Checks the bar at the top of the screen: its counters, the mark for news, the menu and the round
 * display. Tests choose a mode first, push values in through the setters and let frames or seconds
 * pass before they look at the result. Instant setters show their value directly, while target
 * setters and the round's animation need time, so the waits are part of what is checked.
 */
#include <gtest/gtest.h>

#include "../../ui/Pictures.h"
#include "../Stage.h"
#include "layouts/Common/MenuEntry.h"
#include "layouts/Common/TopPanel.h"
#include "screens/common/UITopPanel.h"
#include "ui/Widgets.h"

namespace sorvane {

using layouts::Common::MenuEntry, layouts::Common::TopPanel;

namespace {

struct TopBar : testing::Test, GameStage {
    TopBar() : GameStage([](SceneInitializer& scene) { scene.AddScreen<UITopPanel>("Common/TopPanel"); }) {}

    // Initialised after the GameStage base has built the screen, and in order of declaration: menu
    // is reached through top, so it must stay below it.
    UITopPanel& top = *UITopPanel::Instance;
    UIElement& menu = top.Panel[TopPanel::Menu];
};

TEST_F(TopBar, CountersRunTowardsTheirValues) {
    top.SetTopPanelMode(TopPanelMode::CharGeneral);
    top.SetStaminaDiamondInstant(84, 120, 5, 0);
    // 20,000,001 is more than a float can hold exactly; it would come out as 20,000,000. The text
    // therefore shows that the value keeps its last digit.
    top.SetMoneyExpInstant(100, 20'000'001);
    driver.Frames();
    EXPECT_TRUE(driver.Sees("84/120"));
    EXPECT_EQ(top.Panel[TopPanel::Money].Text(), "100");
    EXPECT_EQ(top.Panel[TopPanel::Exp].Text(), "20000001");
    top.UpdateGameDate(DateTime::FromCivil(1976, 3, 1));
    // The years are counted from 1975, which makes 1976 the second.
    EXPECT_EQ(top.Panel[TopPanel::Date][TopPanel::Year].Text(), "第2年");
    top.UpdateMoneyTargetValue(90100);
    driver.Frames(3);
    // After three frames the counter is still on its way from 100, and within a second it arrives.
    EXPECT_FALSE(driver.Sees("90100"));
    driver.Wait(1);
    EXPECT_TRUE(driver.Sees("90100"));
    // A cap of 0 is reported and replaced by 1, so the bar shows 0/1.
    top.SetStaminaDiamondInstant(0, 0, 5, 0);
    EXPECT_TRUE(driver.Sees("0/1"));
    EXPECT_EQ(errors, std::vector<std::string>{"Stamina Cap input is 0"});
}

TEST_F(TopBar, WhatIsNewShowsOnTheMenu) {
    top.SetTopPanelMode(TopPanelMode::Default);
    SceneObject& dot = menu[TopPanel::RedDot];
    top.UpdateUnreadMailCount(100);
    top.UpdateStoreFreeGacha(true);
    EXPECT_EQ(menu[TopPanel::Mail][MenuEntry::Count].Text(), "99+");
    // The dot has two causes here, mail and the free draw. Clearing the mail leaves it on, and it
    // goes out when the second is cleared too.
    top.UpdateUnreadMailCount(0);
    EXPECT_TRUE(dot.Shown());
    top.UpdateStoreFreeGacha(false);
    EXPECT_FALSE(dot.Shown());
}

TEST_F(TopBar, TheMenuOpensAndATapBesideItClosesIt) {
    int opened = 0;
    top.SetTopPanelMode(TopPanelMode::Default);
    top.SetOnDropDownPanelExpanded([&] { ++opened; });
    driver.Frames(2);
    driver.Tap(menu[TopPanel::MenuButton].Object());
    driver.Wait(0.5f);
    EXPECT_TRUE(driver.Sees("圖鑑"));
    driver.Tap({300, 400});
    driver.Wait(0.2f);
    EXPECT_FALSE(driver.Sees("圖鑑"));
    driver.Tap(menu[TopPanel::MenuButton].Object());
    driver.Wait(0.5f);
    EXPECT_TRUE(driver.Sees("圖鑑"));
    // The menu has been opened twice by now, but the callback ran once: it is used up by the first
    // opening.
    EXPECT_EQ(opened, 1);
    Popup::PopupMessage("", "連線失敗");
    driver.Back();
    driver.Wait(0.2f);
    EXPECT_FALSE(Popup::Instance->IsPanelShown()) << "the back key closes what lies over the menu first";
    EXPECT_TRUE(driver.Sees("圖鑑"));
    driver.Back();
    driver.Wait(0.2f);
    EXPECT_FALSE(driver.Sees("圖鑑")) << "so does the back key";
    EXPECT_FALSE(Confirmation::Instance->IsPanelShown()) << "which asks nothing as long as the menu is open";
}

TEST_F(TopBar, TheRoundGoesOnWhenItsAnimationEnds) {
    int ends = 0;
    top.SetTopPanelMode(TopPanelMode::CharCombat);
    // The callback waits for the animation, so it must not have run when this call returns.
    top.UpdateCombatTurn(3, true, [&] { ++ends; });
    EXPECT_EQ(ends, 0);
    driver.Wait(1);
    EXPECT_TRUE(driver.Sees("第3回"));
    EXPECT_EQ(ends, 1);
}

TEST_F(TopBar, Looks) {
    for (const auto mode : {TopPanelMode::CharGeneral, TopPanelMode::Default, TopPanelMode::CharCombat, TopPanelMode::GuildMode})
        TakePictures("Top" + Name(mode), [&] {
            top.SetTopPanelMode(mode);
            // Wide numbers, with stamina above its cap, show whether the texts still fit.
            top.SetStaminaDiamondInstant(1284, 1200, 5, 123456789);
            top.SetMoneyExpInstant(987654321, 123456789);
            top.SetCapitalSoulExPointInstant(1234567, 345678, 99999);
            top.SetUserName("Wong Ah Ming");
            top.UpdateGameDate(DateTime::FromCivil(1984, 11, 28));
            top.UpdateCombatTurn(12, false);
            top.UpdateUnreadMailCount(12);
            top.UpdateStoreFreeGacha(true);
            driver.Frames(2);
            // The menu is opened in the default mode alone, once the frames above have laid out
            // its button.
            if (mode == TopPanelMode::Default) driver.Tap(menu[TopPanel::MenuButton].Object()), driver.Wait(0.4f);
        });
}

}  // namespace
}  // namespace sorvane
