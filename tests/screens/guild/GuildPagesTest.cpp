/*
 * Puts guild records straight into the stage's server data, opens the guild pages on them and
 * reads the result off the labels on screen. The pages are reached through their static instances,
 * which exist once the fixture has built its scene. In both tests the records must be in place
 * before the page is opened, and the driver then lets time pass before it looks.
 */
#include <gtest/gtest.h>

#include "../../ui/Pictures.h"
#include "../Stage.h"
#include "engine/Label.h"
#include "game/GameManagerGuild.h"
#include "screens/common/UITopPanel.h"
#include "screens/guild/UIGuildMode_Event.h"
#include "screens/guild/UIGuildMode_Homepage.h"
#include "server/records/GuildDepartment.h"
#include "tables/GameText.h"
#include "ui/LoadPanel.h"

namespace sorvane {
namespace {

struct GuildPages : testing::Test, GameStage {
    GuildPages()
        : GameStage([](SceneInitializer& scene) {
              scene.AddScreen<UIGuildMode_Homepage>("Guild/Homepage");
              scene.AddScreen<UIGuildMode_Event>("Guild/Event");
              scene.AddScreen<UITopPanel>("Common/TopPanel");
          }) {}
};

// Each page has the departments of its kind, and each department says what is next.
TEST_F(GuildPages, DepartmentsStandOnTheirPage) {
    network.serverData.Sect = dbSectPlayer{.SEC_Name = "Ah Ming", .SEC_Coin = 12345, .SEC_BuildSlotCount = 1};
    network.serverData.SectDepartment = {
        {.SPD_ID = GuildDepartmentID::HQ, .SPD_Level = 3, .SPD_BuildingFreeTime = DateTime::FromCivil(2000, 1, 1)},
        {.SPD_ID = GuildDepartmentID::Retail, .SPD_Level = 2, .SPD_BuildingFreeTime = DateTime::FromCivil(2000, 1, 1)}};
    UIGuildMode_Homepage& page = *UIGuildMode_Homepage::Instance;
    page.StartCompanyPanel();
    LoadPanel::OnLoadingEnd();  // nobody answers
    driver.Wait(0.3f);
    // The two levels, 3 and 2, add up to the 5 in 5/24. The hall's name has to be missing, as it
    // belongs to the other page.
    EXPECT_TRUE(driver.Sees("總部") && driver.Sees("5/24") && driver.Sees("12345") && !driver.Sees("武館"));
    EXPECT_TRUE(driver.Sees("下一級：160資本") && driver.Sees("全部領取"));
    TakePictures("GuildHome");
    page.StartGuildPage();
    driver.Wait(0.3f);
    // The same two names the other way round, so departments left over from the first page would
    // fail here.
    EXPECT_TRUE(driver.Sees("武館") && !driver.Sees("總部"));
    TakePictures("GuildHalls");
}

TEST_F(GuildPages, AnEventOpensToItsRewards) {
    dbSectEvent boss;
    boss.STE_ID = 1, boss.STE_Type = "Boss", boss.STE_Title = "The Hostile Takeover of the Year, Second Attempt";
    boss.STE_Descrpition =
        "They sent their strongest negotiator. He brought no briefcase, only two fists and a very long list of conditions.";
    boss.STE_StageDetailObj.resize(12);
    boss.STE_StageDetailObj[0].Point = 99999;
    boss.STE_CompleteReward = {{NetworkItemEnum::FreeGold, 0, 200}, {NetworkItemEnum::Item, 201, 3}, {NetworkItemEnum::Item, 301, 3}};
    // A copy with the same stages and rewards, so it is the title that tells the tap below which
    // event to open.
    dbSectEvent team = boss;
    team.STE_ID = 2, team.STE_Type = "Team", team.STE_Title = "收購戰";
    network.serverData.SectEvent = {boss, team};
    UIGuildMode_Event& page = *UIGuildMode_Event::Instance;
    page.TestStartGuildEventPanel();
    driver.Wait(0.5f);
    driver.Tap(boss.STE_Title);
    driver.Wait(0.5f);
    EXPECT_TRUE(driver.Sees("99999") && driver.Sees("1/12"));
    // The expected text comes from the game's own formatter, so this checks that each reward is
    // listed, not how it is worded.
    for (const NetworkItem& reward : boss.STE_CompleteReward) EXPECT_TRUE(driver.Sees(GameText::GetNetworkItemNameAmount(reward)));
    TakePictures("GuildEvents");
}

}  // namespace
}  // namespace sorvane
