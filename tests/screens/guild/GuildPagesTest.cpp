#include <gtest/gtest.h>

#include "../../ui/Pictures.h"
#include "../Stage.h"
#include "engine/Label.h"
#include "game/GameManagerGuild.h"
#include "screens/common/UITopPanel.h"
#include "screens/guild/UIGuildMode_Event.h"
#include "screens/guild/UIGuildMode_Homepage.h"
#include "server/records/GuildDepartment.h"

namespace sorvane {
namespace {

struct GuildPages : testing::Test, GameStage {
    GuildPages()
        : GameStage([](SceneInitializer& scene) {
              scene.AddScreen<UIGuildMode_Homepage>("Guild/Homepage");
              scene.AddScreen<UIGuildMode_Event>("Guild/Event");
              scene.AddScreen<UITopPanel>("Common/TopPanel");
          }) {}
    ~GuildPages() { GameManagerGuild::TempGuildDeptData().clear(); }
};

// Each page has the departments of its kind; without any it says so.
TEST_F(GuildPages, DepartmentsStandOnTheirPage) {
    UIGuildMode_Homepage& page = *UIGuildMode_Homepage::Instance;
    page.StartCompanyPanel();
    driver.Wait(0.3f);
    EXPECT_TRUE(driver.Sees(Localization::Get("Guild_NoDepartments")));
    TakePictures("GuildHomeEmpty");

    GuildDepartmentData row;
    for (const char* name : {"人力資源部", "Department of Competitive Lunches", "天台輕功發展委員會"}) {
        row.DepartmentName = name, row.Type = DepartmentType::Company, ++row.SpriteID;
        GameManagerGuild::TempGuildDeptData().push_back(row);
    }
    row.DepartmentName = "藏經閣", row.Type = DepartmentType::Guild;
    GameManagerGuild::TempGuildDeptData().push_back(row);
    page.StartCompanyPage();
    driver.Wait(0.3f);
    EXPECT_TRUE(driver.Sees("人力資源部") && !driver.Sees("藏經閣") && !driver.Sees(Localization::Get("Guild_NoDepartments")));
    TakePictures("GuildHome");
    page.Panel->SubLists[0][0].OnClick(1);
    driver.Wait(0.3f);
    EXPECT_TRUE(driver.Sees("藏經閣") && !driver.Sees("人力資源部"));
}

TEST_F(GuildPages, AnEventOpensToItsRewards) {
    dbSectEvent boss;
    boss.STE_ID = 1, boss.STE_Type = "Boss", boss.STE_Title = "The Hostile Takeover of the Year, Second Attempt";
    boss.STE_Descrpition =
        "They sent their strongest negotiator. He brought no briefcase, only two fists and a very long list of conditions.";
    boss.STE_StageDetailObj.resize(12);
    boss.STE_StageDetailObj[0].Point = 99999;
    boss.STE_CompleteReward = {{NetworkItemEnum::FreeGold, 0, 200}, {NetworkItemEnum::Item, 201, 3}, {NetworkItemEnum::Item, 301, 3}};
    dbSectEvent team = boss;
    team.STE_ID = 2, team.STE_Type = "Team", team.STE_Title = "收購戰";
    network.serverData.SectEvent = {boss, team};
    UIGuildMode_Event& page = *UIGuildMode_Event::Instance;
    page.TestStartGuildEventPanel();
    driver.Wait(0.5f);
    driver.Tap(boss.STE_Title);
    driver.Wait(0.5f);
    EXPECT_TRUE(driver.Sees("99999") && driver.Sees("1/12"));
    TakePictures("GuildEvents");
}

}  // namespace
}  // namespace sorvane
