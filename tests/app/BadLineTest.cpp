/*
 * Checks that a purchase and a redraw of choices are charged once when requests or answers go
 * missing. The fixture gives the game a BadClient; each test spoils two sends, waits for the
 * question whether to try again, answers it and compares the diamonds before and after.
 */
#include "BadLine.h"
#include "Days.h"
#include "game/GameManagerChoices.h"
#include "game/GameManagerFlow.h"
#include "game/GameManagerStore.h"
#include "server/client/ClientData.h"
#include "ui/Confirmation.h"

namespace sorvane {
namespace {

struct OnABadLine : DaysOfPlay {
    OnABadLine() {
        // Clients made here share the fixture's trouble, so a counter set in the middle of a test
        // also reaches a client that exists already.
        newClient = [this] { return std::make_unique<BadClient>(trouble); };
    }
    static int Diamonds() {
        const dbPlayerInfo& player = NetworkManager::Instance->serverData.playerInfo;
        return player.PLY_Gold + player.PLY_FreeGold;
    }

    Trouble trouble;
};

// The server has sold it, and nobody heard.
TEST_F(OnABadLine, WhatIsBoughtIsPaidOnce) {
    constexpr int pack = 2001, price = 60;
    Start();
    Register();
    ASSERT_TRUE(IsInStartMenu());
    int paid = 0, bought = 0;
    const int before = Diamonds();
    for (const char* choice : {"確定", "取消"}) {
        trouble.LostAnswers = 2;
        GameManagerStore::Instance->OnBuyShopItem(pack, [&](const auto&, int) { ++bought; }, {});
        ASSERT_TRUE(driver.WaitUntil([&] { return driver.Reach("要再試一次嗎？"); }, 60)) << choice;
        // Another question in its place is no answer.
        Confirmation::StartConfirmationWindow("", "另一問題", {});
        driver.Wait(0.5f);
        driver.Tap("確定");
        ASSERT_TRUE(driver.WaitUntil([&] { return driver.Reach("要再試一次嗎？"); })) << choice;
        driver.Wait(0.5f);
        TakePicture("bad-line.png");
        driver.Tap(choice);
        if (driver.WaitUntil([&] { return driver.Reach("開始遊戲"); }, 5)) {
            driver.Wait(1);
            driver.Tap("開始遊戲");
            ASSERT_TRUE(IsInStartMenu());
        }
        // The server has sold in both rounds, so paid is 60 after the first and 120 after the
        // second. The count of bought stays at 1, because the callback must not run after 取消.
        paid += price;
        EXPECT_EQ(before - Diamonds(), paid) << choice;
        EXPECT_EQ(bought, 1) << choice;
    }
}

// The day's first one is paid for. Trying again is paid for too, and no more than once.
TEST_F(OnABadLine, ARedrawIsPaidOnce) {
    TakeOver("HUNDREDDAYS");
    ASSERT_TRUE(driver.WaitUntil([&] { return IsFree(); }, 60)) << testing::PrintToString(driver.Texts());
    const int price = NetworkManager::Instance->serverData.configGame.VideoReward_Gold;
    for (std::atomic<int> Trouble::*lost : {&Trouble::LostRequests, &Trouble::LostAnswers}) {
        Character().ActionChoiceRefreshCount = 0;
        const int before = Diamonds();
        // After a lost request the charge comes from the retry; after a lost answer the server has
        // had the request already. Both must end at one price.
        trouble.*lost = 2;
        // Filled by the callback, so it stays empty until a selection has come.
        std::vector<int> drawn;
        GameManagerChoices::Instance->RefreshWorkHardSelection([&](const std::vector<int>& selection) { drawn = selection; }, true);
        ASSERT_TRUE(driver.WaitUntil([&] { return driver.Reach("要再試一次嗎？"); }, 60)) << testing::PrintToString(driver.Texts());
        driver.Tap("確定");
        EXPECT_TRUE(driver.WaitUntil([&] { return !drawn.empty(); }, 20)) << testing::PrintToString(driver.Texts());
        EXPECT_EQ(before - Diamonds(), price);
        EXPECT_TRUE(driver.WaitUntil([&] { return IsFree(); }, 20)) << testing::PrintToString(driver.Texts());
    }
}

}  // namespace
}  // namespace sorvane
