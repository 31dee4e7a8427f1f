/*
 * Plays the guild's pages on the real screens, against a server the test owns and whose player
 * records it can edit. Each test starts the game, registers and creates a character, then changes
 * the server's record through ChangePlayer and starts again, so that the client loads the new
 * state. Where client and server are meant to disagree, a test writes to NetworkManager's
 * serverData instead, which is the client's own copy. From there the driver taps what is on screen
 * by its text, and the results are read from the screen and from serverData. An empty errors list
 * closes each test.
 */
#include "Battles.h"
#include "Days.h"
#include "Deals.h"
#include "app/GameFlow.h"
#include "engine/Input.h"
#include "engine/Label.h"
#include "engine/SceneObjectExtensions.h"
#include "foundation/DateTimeExtension.h"
#include "game/GameManagerClock.h"
#include "game/GameManagerFlow.h"
#include "layouts/Guild/Event.h"
#include "layouts/Guild/EventTab.h"
#include "layouts/Guild/Homepage.h"
#include "layouts/Menu/GuildMode.h"
#include "layouts/Menu/StartMenu.h"
#include "screens/guild/UIGuildMode_Event.h"
#include "screens/guild/UIGuildMode_Homepage.h"
#include "screens/menu/UIStartMenu.h"
#include "screens/menu/UIStartMenuGuildMode.h"
#include "tables/Localization.h"
#include "ui/Transition.h"
#include "ui/UIFunction.h"

namespace sorvane {

using layouts::Guild::EventTab, layouts::Menu::GuildMode, layouts::Menu::StartMenu;

namespace {

struct Guild : Play {
    // Plays the battle out, and then taps 放棄 if the end of it offers that. The check lets the
    // event battle and the practice fight share this helper.
    void Fight() {
        FightToTheEnd(driver);
        driver.Wait(2);
        if (driver.Reach("放棄")) driver.Tap("放棄");
    }
    // Asks the input system which object a tap at the centre of the banners would hit, and whether
    // it belongs to the banners. Anything lying over them makes this false, as does a start menu
    // that does not exist yet, so it can be polled while the game is loading.
    static bool AreBannersInReach() {
        if (!UIStartMenu::Instance) return false;
        const SceneObject& banners = UIStartMenu::Instance->Panel[StartMenu::Banners];
        return CustomExtension::IsWithin(TheEngine().Input.ObjectAt(banners.PageRect().Center()), banners);
    }
};

// From the sign over the door to the first yield, and what characters can do for the guild.
TEST_F(Guild, TheCompanyGrows) {
    Start();
    Register();
    CreateCharacter();
    const int own = NetworkManager::Instance->serverData.playerInfo.PLY_ID;
    server.ChangePlayer(own, [](localserver::Player& player) {
        // A character created just now is refused by the guild as too new, as the arena test below
        // shows, so the creation date moves far into the past.
        for (dbPlayerCharacter& character : player.Characters) character.PCR_CreateDate = DateTime::FromCivil(2020, 1, 1);
    });
    // Starts the game anew, so whatever ChangePlayer did before is loaded, and goes to the
    // company's page through GameFlow rather than by taps. It returns nothing because ASSERT_TRUE
    // needs a void function.
    const auto openCompany = [&] {
        Start();
        driver.Tap("開始遊戲");
        ASSERT_TRUE(IsInStartMenu());
        bool isThere = false;
        // The panel is opened while the transition still covers the screen. isThere is set from
        // the transition's own callback, so the wait below ends when the page can be used and not
        // merely when it exists.
        GameFlow::Get().StartMenuToGuildModeHomePage([&] {
            UIGuildMode_Homepage::Instance->StartCompanyPanel();
            Transition::SetTransitionScreen(false, [&] { isThere = true; });
        });
        ASSERT_TRUE(driver.WaitUntil([&] { return isThere; }, 20));
        driver.Wait(1);
    };
    const auto build = [&](const char* name) {
        driver.Tap(name);
        driver.Wait(0.6f);
        driver.Tap("確定");
        driver.Wait(1);
    };
    openCompany();
    driver.Tap("零售部");
    driver.Wait(0.3f);
    // No headquarters stands yet, and the retail department asks for one of level 1. That is why
    // the headquarters is built first below.
    EXPECT_TRUE(driver.Sees("需要總部達1級"));
    // The phone's clock is a little behind.
    NetworkManager::Instance->SetServerTime_FormServer(DateTimeWithZoneHK::Now(server.clock) - TimeSpan::FromSeconds(3));
    build("各部門等級總和上限");  // the headquarters
    build("零售部");
    // The 2 is the sum of the levels: 1 for the headquarters and 1 for the retail department.
    EXPECT_TRUE(driver.Sees("1級") && driver.Sees("2/8")) << "the first level is free, and there at once";
    EXPECT_FALSE(driver.Reach("全部領取"));
    TakePicture("guild-company-built.png");
    build("各部門等級總和上限");  // the second level takes its time
    driver.Tap("工程隊");
    driver.Wait(0.6f);
    // The order was placed a moment ago, so the full five minutes are still shown, even with the
    // client's clock three seconds behind the server's.
    EXPECT_TRUE(driver.Sees("還需5分鐘")) << testing::PrintToString(driver.Texts());
    TakePicture("guild-company-orders.png");

    server.ChangePlayer(own, [](localserver::Player& player) {  // a day later
        player.SectDepartments.push_back({.PLY_ID = player.ID(), .SPD_ID = GuildDepartmentID::Product, .SPD_Level = 1});
        player.SectDepartments.push_back({.PLY_ID = player.ID(), .SPD_ID = GuildDepartmentID::BattleStage, .SPD_Level = 1});
        // A building time in the past ends the order still under way, and a last action in 2020
        // leaves ample time for a yield to gather.
        for (dbSectPlayerDepartment& department : player.SectDepartments) {
            department.SPD_BuildingFreeTime = DateTime::FromCivil(2000, 1, 1);
            department.SPD_LastActionTime = DateTime::FromCivil(2020, 1, 1);
        }
        // These two prepare later steps: 12 souls pay for a training that costs 5, and coins at
        // their limit make the raising of capital fail.
        player.Sect->SEC_Soul = 12;
        player.Sect->SEC_Coin = player.Sect->SEC_CoinLimit;
    });
    openCompany();
    driver.Tap("全部領取");
    driver.Wait(1);
    EXPECT_TRUE(driver.Sees("部門獎勵") && driver.Sees("25"));
    // The sum must match exactly, so the guild may not have had any power points before this
    // claim.
    EXPECT_EQ(NetworkManager::Instance->serverData.Sect->SEC_PowerPoint, 10 + 15) << "of both departments";
    TakePicture("guild-company-yield.png");
    // Looks for the company before tapping, so that once the rewards are gone no further tap lands
    // on the page beneath.
    driver.Await("the company", [&] {
        if (driver.Reach("籌集資本")) return true;
        driver.Tap(Vector2{540, 200});
        return false;
    });
    EXPECT_FALSE(driver.Reach("全部領取"));
    // Sets back the client's copy alone. The client then believes in a yield that the server has
    // just paid out, and offers the button again once the tabs are refreshed.
    for (dbSectPlayerDepartment& department : NetworkManager::Instance->serverData.SectDepartment)
        department.SPD_LastActionTime = DateTime::FromCivil(2020, 1, 1);
    UIGuildMode_Homepage::Instance->RefreshDepartmentTabs();
    driver.Tap("全部領取");
    // The claim has to end quietly: the button goes away and the company stays within reach, with
    // no reward page over it.
    EXPECT_TRUE(driver.WaitUntil([&] { return driver.Reach("籌集資本") && !driver.Reach("全部領取"); }, 3)) << "there was nothing to claim";
    driver.Tap("籌集資本");
    EXPECT_TRUE(driver.WaitUntil([&] { return driver.Sees(Localization::Get("Guild_CapitalFull")); }, 3)) << "nobody works for nothing";

    driver.Wait(3);
    UIFunction::OnTabSelect(UIGuildMode_Homepage::Instance->Panel[layouts::Guild::Homepage::TabControl], 1);
    UIGuildMode_Homepage::Instance->StartGuildPage();
    driver.Wait(0.5f);
    TakePicture("guild-company-guild.png");
    // The panel takes the department as a plain int, hence the cast. The battle stage exists
    // because it was added to the server's record above.
    UIGuildMode_Homepage::Instance->StartCombatSkillTrainPanel(static_cast<int>(GuildDepartmentID::BattleStage));
    driver.Wait(0.6f);
    driver.Tap(NetworkManager::Instance->serverData.PlayerCharacters.front().PCR_CharacterName);
    driver.Tap("確定");
    driver.Wait(0.6f);
    TakePicture("guild-train.png");
    driver.Tap("蓋印鐵掌");
    driver.Wait(0.6f);
    EXPECT_TRUE(driver.Sees("需要5俠魂（現有12）")) << testing::PrintToString(driver.Texts());
    TakePicture("guild-train-price.png");
    driver.Tap("確定");
    EXPECT_TRUE(driver.WaitUntil([&] { return driver.Sees("練到2級了"); }, 3)) << testing::PrintToString(driver.Texts());
    EXPECT_TRUE(driver.Reach("籌集資本")) << "back at the company";
    TakePicture("guild-trained.png");
    EXPECT_EQ(errors, std::vector<std::string>());
}

// Who may fight, against whom, and what a victory brings.
TEST_F(Guild, TheArenaKeepsWhatItSays) {
    // Stage indexes count from zero, so index 2 is the third stage. The boss is an event ID that
    // merely happens to be the same number.
    constexpr int arena = 1, lastStage = 2, boss = 2;
    Start();
    Register();
    CreateCharacter();
    // The return type is spelled out because a lambda would otherwise return a copy, and the
    // writes to serverData below would be lost.
    const auto data = []() -> ServerData& { return NetworkManager::Instance->serverData; };
    server.ChangePlayer(data().playerInfo.PLY_ID, [](localserver::Player& player) {
        // Copied before the first character's date is changed, so the newcomer keeps today's date
        // while the other becomes a veteran. It needs an ID of its own, taken from the player's
        // counter.
        dbPlayerCharacter newcomer = player.Characters.front();
        newcomer.PCR_ID = ++player.LastCharacterID;
        newcomer.PCR_CharacterName = "Newcomer";
        player.Characters.front().PCR_CreateDate = DateTime::FromCivil(2020, 1, 1);
        player.Characters.push_back(newcomer);
        player.SectEvents = {{.PLY_ID = player.ID(), .STE_ID = arena, .STE_StageIndex = lastStage}};
        // One health value for each enemy of the stage. The first, 77, is what the opening
        // opponent must show once the battle begins.
        player.SectStages = {{.PLY_ID = player.ID(), .STE_ID = arena, .STE_StageIndex = lastStage, .STE_RemainHP = "[77,88,99]"}};
    });
    Start();
    driver.Tap("開始遊戲");
    driver.Tap("門派");
    driver.Wait(0.6f);
    // Opens the events if they are not shown, enters the given event and picks the fighter if the
    // roster comes up. A refused event may show no roster, hence the check. The event must be in
    // the list, since its tab is used without a test for null. Returns the figures the tab showed.
    const auto join = [&](int event, const std::string& fighter) {
        if (!UIGuildMode_Event::Instance->IsPanelShown()) driver.Tap("門派擂台");
        driver.Wait(0.6f);
        UIElement* tab = nullptr;
        for (const SceneObject* row : UIGuildMode_Event::Instance->Panel[layouts::Guild::Event::List].Children())
            if (UIElement* element = row->Get<UIElement>(); element && element->EntryID == event) tab = element;
        const SceneObject& button = *tab->Object().Child("button/column/Contents/Button");
        // The title is tapped to unfold the tab, and just when the button is not in reach already.
        if (!DaysOfPlay::Reaches(button)) driver.Tap((*tab)[EventTab::Title].Text());
        driver.Wait(0.6f);
        TakePicture("guild-events.png");
        // Read before the button is tapped, as that may leave the page. The space keeps the last
        // figure of the progress apart from the first of the points: 3/3 and 50 would otherwise
        // read as 3 and 350.
        const std::vector<int> said = Figures((*tab)[EventTab::Progress].Text() + " " + (*tab)[EventTab::Points].Text());
        driver.Tap(button);
        driver.Wait(0.6f);
        if (driver.Reach(fighter)) {
            driver.Tap(fighter);
            driver.Tap("確定");
        }
        return said;
    };
    const auto sees = [&](const char* key) { return driver.WaitUntil([&] { return driver.Sees(Localization::Get(key)); }, 3); };
    const std::string veteran = data().PlayerCharacters.front().PCR_CharacterName;
    join(arena, "Newcomer");
    EXPECT_TRUE(sees("Guild_CharTooNew"));
    driver.Tap("確定");
    driver.Wait(0.6f);

    // The server's new day began while the page was open.
    data().SectPlayerCharacterChallenge = {{.PCR_CharacterID = data().PlayerCharacters.front().PCR_ID, .PCC_ChallengeCount = 1}};
    const int diamonds = data().playerInfo.PLY_FreeGold;
    const std::vector<int> said = join(arena, veteran);
    const StageDetail& stage = data().SectEvent.front().STE_StageDetailObj.at(lastStage);
    // The tab counts from one, so index 2 reads as stage 3 of 3, followed by the points of that
    // stage.
    EXPECT_EQ(said, (std::vector{lastStage + 1, lastStage + 1, stage.Point}));
    ASSERT_TRUE(ReachMoveOrEnd(driver)) << testing::PrintToString(driver.Texts());
    EXPECT_EQ(Battle().CurrentCombatant(false).CharacterID, stage.EnemyID.front());
    EXPECT_EQ(Battle().CurrentCombatant(false).HealthCurrent, 77) << "as the last attempt left him";
    // Before each move the player's fighter is healed and the opponent is left with 1 health, so
    // the fight is won quickly whoever stands opposite. The page that ends the loop is
    // UILoseBattle, although points and diamonds below prove a victory.
    while (!UILoseBattle::IsShown()) {
        Battle().CurrentCombatant(true).HealthCurrent = Battle().CurrentCombatant(true).HealthMax;
        Battle().CurrentCombatant(false).HealthCurrent = 1;
        TakeFreeSlot(driver);
        ASSERT_TRUE(ReachMoveOrEnd(driver)) << testing::PrintToString(driver.Texts());
    }
    driver.Wait(2);
    TakePicture("guild-won.png");
    EXPECT_EQ(data().SectEventPlayer.front().STE_Point, stage.Point);
    EXPECT_EQ(data().playerInfo.PLY_FreeGold - diamonds, 20 + 100) << "of the stage and of the whole event";
    driver.Await("the guild's page", [&] {
        if (driver.Reach("練武場")) return true;
        driver.Tap(Vector2{540, 200});  // beside the rewards
        return false;
    });
    driver.Wait(1);
    // Both refusals rest on the victory above: the arena is won to its last stage, and the veteran
    // has had a guild fight, which also bars him from the other event.
    join(arena, veteran);
    EXPECT_TRUE(sees("Guild_Event_Won"));
    join(boss, veteran);
    EXPECT_TRUE(sees("Guild_CharGuildModeUsed"));
    EXPECT_EQ(errors, std::vector<std::string>());
}

TEST_F(Guild, AnEventAndAPracticeFight) {
    Start();
    Register();
    CreateCharacter();
    server.ChangePlayer(NetworkManager::Instance->serverData.playerInfo.PLY_ID, [](localserver::Player& player) {
        for (dbPlayerCharacter& character : player.Characters) character.PCR_CreateDate = DateTime::FromCivil(2020, 1, 1);
    });
    Start();
    driver.Tap("開始遊戲");
    EXPECT_TRUE(driver.WaitUntil(AreBannersInReach, 60));
    driver.Tap("門派");
    driver.Wait(0.6f);
    TakePicture("guild-page.png");
    // The tap point is the same as before, but the guild's page must now catch it.
    EXPECT_FALSE(AreBannersInReach()) << "through the gaps of the guild's page";
    driver.Tap("主頁");
    EXPECT_TRUE(driver.WaitUntil(AreBannersInReach, 10));
    driver.Tap("門派");
    driver.Wait(0.6f);

    driver.Tap("門派擂台");
    driver.Wait(0.6f);
    std::vector<dbSectEvent>& events = NetworkManager::Instance->serverData.SectEvent;
    // A full copy, because events refers to the client's live list. It is put back after the
    // refusal, so that the same event can be entered below.
    const std::vector<dbSectEvent> known = events;
    events.front().STE_EndTime = GameManagerClock::ServerTimeRef() - TimeSpan::FromSeconds(1);
    bool isRefused = false;
    GameManagerFlow::Instance->StartGuildModeBattle(
        events.front().STE_ID, 0, {NetworkManager::Instance->serverData.PlayerCharacters.front().PCR_ID}, {}, [&] { isRefused = true; });
    // Checked without any wait: the refusal has to arrive before StartGuildModeBattle returns.
    EXPECT_TRUE(isRefused) << "it is over";
    events = known;
    driver.Tap("收購戰");
    driver.Wait(0.6f);
    TakePicture("guild-events.png");
    driver.Tap(driver.Find("EventTab/button/column/Contents/Button"));
    driver.Wait(0.6f);
    TakePicture("guild-roster.png");
    driver.Tap(NetworkManager::Instance->serverData.PlayerCharacters.front().PCR_CharacterName);
    driver.Tap("確定");
    Fight();
    TakePicture("guild-fight.png");
    driver.Tap("點擊離開");
    ASSERT_TRUE(driver.WaitUntil([&] { return driver.Reach("練武場"); }, 60)) << testing::PrintToString(driver.Texts());
    EXPECT_FALSE(NetworkManager::Instance->serverData.SectPlayerStage.empty());
    EXPECT_EQ(Music(), "StartMenu");

    driver.Wait(0.6f);
    // Joins the texts of both teams, so a change in either one shows in a single comparison.
    const auto teams = [] {
        const UIElement& page = *UIStartMenuGuildMode::Instance->Panel;
        return page[GuildMode::Teams][GuildMode::OwnTeam].Text() + page[GuildMode::Teams][GuildMode::OtherTeam].Text();
    };
    const std::string before = teams();
    driver.Tap("隨機");
    EXPECT_TRUE(driver.WaitUntil([&] { return driver.Sees("點擊兩下"); }, 0.5f)) << "one tap draws nothing, and says why";
    EXPECT_EQ(teams(), before);
    // The second tap follows as soon as the hint has been seen, and this one draws new teams.
    driver.Tap("隨機");
    EXPECT_NE(teams(), before);
    driver.Tap("開打");
    Fight();
    ASSERT_TRUE(driver.WaitUntil([&] { return driver.Reach("主頁"); }, 60)) << testing::PrintToString(driver.Texts());
    EXPECT_EQ(errors, std::vector<std::string>());
}

}  // namespace
}  // namespace sorvane
