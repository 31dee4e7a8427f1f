#include "Play.h"
#include "engine/Label.h"
#include "localserver/Player.h"
#include "screens/common/UIRewardPanel.h"
#include "screens/common/UITopPanel.h"
#include "screens/menu/UIFieldGuide.h"

namespace sorvane {
namespace {

struct Guide : Play {};

TEST_F(Guide, ARewardIsTakenWhereTheMenuCountsIt) {
    Start();
    Register();
    ASSERT_TRUE(IsInStartMenu());
    server.ChangePlayer(NetworkManager::Instance->serverData.playerInfo.PLY_ID, [](localserver::Player& player) {
        for (const int id : {2011, 2012, 2013, 2021, 2022}) player.NPCs.push_back({.PUN_CharacterID = id, .PUN_Win = 1});
    });
    Start();
    driver.Tap("開始遊戲");
    ASSERT_TRUE(IsInStartMenu());
    const UIElement& banners = *UIStartMenu::Instance->Panel->GameObjects[6].Get<UIElement>();
    EXPECT_TRUE(driver.WaitUntil([&] {
        std::this_thread::sleep_for(std::chrono::milliseconds(5));  // they come from the web
        return banners.RectTrans[0].ChildCount() == 2;
    }));
    TakePicture("guide-start-menu.png");
    driver.Tap(UITopPanel::Instance->GetSystemButton());
    driver.Wait(0.6f);
    TakePicture("guide-menu.png");
    driver.Tap("圖鑑");
    ASSERT_TRUE(driver.WaitUntil([&] { return driver.Reach("人物"); }));
    driver.Tap("人物");
    driver.Frames(10);
    const int diamonds = NetworkManager::Instance->serverData.playerInfo.PLY_FreeGold;
    const UIElement& row = *UIFieldGuide::Instance->Panel->GameObjects[0].Child(0)->Get<UIElement>();
    driver.Tap(row.SubLists[0][0].Object());
    ASSERT_TRUE(driver.WaitUntil([&] { return driver.Sees("圖鑑獎勵"); }));
    EXPECT_EQ(NetworkManager::Instance->serverData.playerInfo.PLY_FreeGold, diamonds + 30);
    driver.Wait(0.5f);
    TakePicture("guide-reward.png");
    driver.Back();
    driver.Wait(0.5f);
    EXPECT_TRUE(driver.Sees("已領取"));
    TakePicture("guide-claimed.png");

    const UIElement& milestone = UIFieldGuide::Instance->Panel->SubLists[0][1];
    driver.TapButton(milestone.SubLists[0][0]);
    ASSERT_TRUE(driver.WaitUntil([] { return UIRewardPanel::Instance->IsPanelShown(); })) << testing::PrintToString(driver.Texts());
    EXPECT_EQ(NetworkManager::Instance->serverData.playerInfo.PLY_FreeGold, diamonds + 60);
    EXPECT_EQ(milestone.Labels[1].Text(), "5/15") << "the next one";
    driver.Wait(0.5f);
    driver.Back();
    driver.Wait(0.5f);
    driver.Back();
    EXPECT_TRUE(driver.WaitUntil([&] { return driver.Reach("主頁"); }));
    EXPECT_EQ(errors, std::vector<std::string>());
}

}  // namespace
}  // namespace sorvane
