/*
 * Takes two rewards in the field guide and checks that each adds to the diamonds in the client's
 * data. Five known characters are written to the server first, then the list is fetched on its own
 * to show that the request alone fills it. From there everything goes by taps, from the start menu
 * into the guide and back.
 */
#include "Play.h"
#include "app/GameFlow.h"
#include "engine/Label.h"
#include "layouts/Menu/Banners.h"
#include "layouts/Menu/FieldGuide.h"
#include "layouts/Menu/StartMenu.h"
#include "layouts/UIPrefabs/FieldGuideEntry.h"
#include "localserver/Player.h"
#include "screens/common/UIRewardPanel.h"
#include "screens/common/UITopPanel.h"
#include "screens/menu/UIFieldGuide.h"

namespace sorvane {

using layouts::Menu::Banners, layouts::Menu::StartMenu, layouts::Menu::FieldGuide, layouts::UIPrefabs::FieldGuideEntry;

namespace {

struct Guide : Play {};

TEST_F(Guide, ARewardIsTakenWhereTheMenuCountsIt) {
    Start();
    Register();
    ASSERT_TRUE(IsInStartMenu());
    server.ChangePlayer(NetworkManager::Instance->serverData.playerInfo.PLY_ID, [](localserver::Player& player) {
        for (const int id : {2011, 2012, 2013, 2021, 2022}) player.NPCs.push_back({.PUN_CharacterID = id, .PUN_Win = 1});
    });
    // The server was changed behind the client's back, so the game starts again and logs in anew.
    Start();
    driver.Tap("開始遊戲");
    ASSERT_TRUE(IsInStartMenu());
    // Emptied so that the five counted below can only come from the request that follows, not from
    // the login.
    NetworkManager::Instance->serverData.UnlockedNPC.clear();
    bool isKnown = false;
    GameFlow::Get().StartMultiRequests([&] { isKnown = true; }, {}, {APIRequestFunc::GetUnlockedNPCList});
    ASSERT_TRUE(driver.WaitUntil([&] { return isKnown; }));
    EXPECT_EQ(NetworkManager::Instance->serverData.UnlockedNPC.size(), 5u);
    const UIElement& banners = *UIStartMenu::Instance->Panel[StartMenu::Banners].Get<UIElement>();
    EXPECT_TRUE(driver.WaitUntil([&] {
        std::this_thread::sleep_for(std::chrono::milliseconds(5));  // they come from the web
        return banners[Banners::Strip].ChildCount() == 2;
    }));
    TakePicture("guide-start-menu.png");
    driver.Tap(UITopPanel::Instance->GetSystemButton());
    driver.Wait(0.6f);
    TakePicture("guide-menu.png");
    driver.Tap("圖鑑");
    ASSERT_TRUE(driver.WaitUntil([&] { return driver.Reach("人物"); }));
    driver.Tap("人物");
    driver.Frames(10);
    // Kept from before the first reward. Both later checks count from it: 30 after the row's
    // reward, 30 + 30 = 60 after the milestone's.
    const int diamonds = NetworkManager::Instance->serverData.playerInfo.PLY_FreeGold;
    const UIElement& row = *UIFieldGuide::Instance->Panel[FieldGuide::Groups].Child(0)->Get<UIElement>();
    driver.Tap(row[FieldGuideEntry::Reward].Object());
    ASSERT_TRUE(driver.WaitUntil([&] { return driver.Sees("圖鑑獎勵"); }));
    EXPECT_EQ(NetworkManager::Instance->serverData.playerInfo.PLY_FreeGold, diamonds + 30);
    driver.Wait(0.5f);
    TakePicture("guide-reward.png");
    driver.Back();
    driver.Wait(0.5f);
    EXPECT_TRUE(driver.Sees("已領取"));
    TakePicture("guide-claimed.png");

    const UIElement& milestone = UIFieldGuide::Instance->Panel[FieldGuide::Milestone];
    driver.TapButton(milestone[FieldGuide::Reward]);
    ASSERT_TRUE(driver.WaitUntil([] { return UIRewardPanel::Instance->IsPanelShown(); })) << testing::PrintToString(driver.Texts());
    EXPECT_EQ(NetworkManager::Instance->serverData.playerInfo.PLY_FreeGold, diamonds + 60);
    // Once claimed, the milestone moves on to its next goal, and the five known characters count
    // towards it.
    EXPECT_EQ(milestone[FieldGuide::Count].Text(), "5/15") << "the next one";
    driver.Wait(0.5f);
    driver.Back();
    driver.Wait(0.5f);
    // The first step back closes the reward, this one leaves the guide.
    driver.Back();
    EXPECT_TRUE(driver.WaitUntil([&] { return driver.Reach("主頁"); }));
    EXPECT_EQ(errors, std::vector<std::string>());
}

}  // namespace
}  // namespace sorvane
