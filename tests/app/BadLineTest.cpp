#include "BadLine.h"
#include "Days.h"
#include "game/GameManagerFlow.h"
#include "game/GameManagerStore.h"
#include "localserver/Storage.h"
#include "ui/Confirmation.h"

namespace sorvane {
namespace {

// Some days with one kind of trouble at each choice; gives what the server keeps of the character in the end.
struct Life : DaysOfPlay {
    struct Case {
        const char* Name;
        int LostAnswers = 0, LostRequests = 0, SentTwice = 0;
        bool IsKilled = false;  // the game ends when the choice is on its way, and starts again
    };
    void TestBody() override {}

    std::string Live(const Case& with) {
        newClient = [this] { return std::make_unique<BadClient>(trouble); };
        Start();
        Register();
        CreateCharacter();
        // A pause before the next attempt is many frames long.
        driver.BetweenFrames = [] {
            if (NetworkManager::Instance->IsWaiting()) std::this_thread::sleep_for(std::chrono::microseconds(100));
        };
        for (int guard = 0; Today().DayElapsed < 6 && guard < 30; ++guard) {
            if (!driver.WaitUntil([&] { return IsFree(); }, 60)) return "stuck: " + testing::PrintToString(driver.Texts());
            const int day = Today().DayElapsed;
            trouble.LostAnswers = with.LostAnswers, trouble.LostRequests = with.LostRequests, trouble.SentTwice = with.SentTwice;
            Choose(driver.Reach("休閒時光") ? "休閒時光" : day % 2 ? "休閒娛樂" : "認真工作");
            if (with.IsKilled && day % 2 == guard % 2) ComeBack();
            driver.WaitUntil(
                [&] {
                    if (driver.Reach("要再試一次嗎？")) driver.Tap("確定");
                    GoOn();
                    return Today().DayElapsed > day;
                },
                90);
        }
        driver.WaitUntil([&] { return IsFree(); }, 60);
        game.reset();
        server.Restart([this] {
            localserver::Storage storage(server.Data());
            const dbPlayerCharacter character = storage.ReadPlayers().back().Characters.at(0);
            kept = std::to_string(character.PCR_ActionCount) + " " + character.PCR_CharacterData;
        });
        return kept;
    }
    void ComeBack() {
        trouble.Clear();
        driver.Wait(0.1f);
        Start();
        driver.Tap("開始遊戲");
        driver.WaitUntil([&] { return driver.Reach("角色"); });
        GameManagerFlow::Instance->StartLoadGame(NetworkManager::Instance->serverData.PlayerCharacters.front().PCR_ID);
    }

    Trouble trouble;
    std::string kept;
};

TEST(BadLine, TheServerKeepsWhatItWouldHaveKept) {
    const std::string kept = Life().Live({"a good line"});
    ASSERT_FALSE(kept.starts_with("stuck")) << kept;
    const Life::Case cases[] = {
        {.Name = "each first answer is lost", .LostAnswers = 1},
        {.Name = "both answers are lost, and the player tries again", .LostAnswers = 2},
        {.Name = "requests are lost", .LostRequests = 2},
        {.Name = "requests come twice", .SentTwice = 1},
        {.Name = "the game is killed before it hears the answer", .LostAnswers = 1, .IsKilled = true},
        {.Name = "the game is killed before the request is out", .LostRequests = 1, .IsKilled = true},
    };
    for (const Life::Case& test : cases) EXPECT_EQ(Life().Live(test), kept) << test.Name;
}

struct OnABadLine : Play {
    OnABadLine() {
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
        paid += price;
        EXPECT_EQ(before - Diamonds(), paid) << choice;
        EXPECT_EQ(bought, 1) << choice;
    }
}

}  // namespace
}  // namespace sorvane
