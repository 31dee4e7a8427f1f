#include "BadLine.h"
#include "Battles.h"
#include "engine/Button.h"
#include "engine/Label.h"
#include "game/GameManager.h"
#include "layouts/Battle/End.h"
#include "layouts/Battle/Revival.h"
#include "localserver/Player.h"
#include "model/BattleSession.h"
#include "screens/common/AdWatchOption.h"
#include "screens/common/UIRewardPanel.h"
#include "screens/store/UIItemInventory.h"
#include "tables/Localization.h"
#include "tables/SystemText.h"
#include "ui/Popup.h"
#include "ui/SliderValueInput.h"

namespace sorvane {

using layouts::Battle::End, layouts::Battle::Revival;

namespace {

struct Battles : Play {
    // A tournament is the first thing that a new character does.
    void Begin() {
        Start();
        Register();
        CreateCharacter();
        ASSERT_TRUE(driver.WaitUntil([&] { return driver.Reach("認真工作"); }, 60));
        GameManager::Instance->StartTournamentBattle(1);
        ASSERT_TRUE(Opens());
    }
    bool Opens() {
        return driver.WaitUntil([] { return IsPlayersMove(); }, 90);
    }
    void Move() {
        ASSERT_TRUE(Opens()) << testing::PrintToString(driver.Texts());
        TakeFreeSlot(driver);
    }
    void Lose() {
        for (int i = 0; i < 40 && !UILoseBattle::IsShown(); ++i) {
            Battle().CurrentCombatant(true).HealthCurrent = 1;
            Move();
            ReachMoveOrEnd(driver);
        }
        driver.Wait(2);
    }
};

TEST_F(Battles, GoOnAfterTheGameWasClosed) {
    Begin();
    for (int i = 0; i < 3; ++i) Move();
    ASSERT_TRUE(Opens());
    const int round = Battle().RoundNumber;
    const float health = Battle().CurrentCombatant(true).HealthCurrent;
    TakePicture("tournament.png");

    Start();
    driver.Tap("開始遊戲");
    ASSERT_TRUE(Opens()) << testing::PrintToString(errors);
    EXPECT_EQ(Battle().RoundNumber, round);
    EXPECT_EQ(Battle().CurrentCombatant(true).HealthCurrent, health);
    driver.Wait(1);
    TakePicture("tournament-resumed.png");

    FightToTheEnd(driver);
    driver.Wait(2);
    TakePicture("tournament-end.png");
    const bool isLost = driver.Reach("放棄");
    if (isLost) driver.Tap("放棄");
    const std::string note = Localization::Get(isLost ? SystemText::Combat_Loss_Unconsious : SystemText::Combat_Win_MoodReward);
    EXPECT_TRUE(driver.WaitUntil([&] { return driver.Sees(note); }, 20)) << testing::PrintToString(driver.Texts());
    driver.Wait(1);
    TakePicture("tournament-report.png");
    driver.Tap("輕觸離開");
    ASSERT_TRUE(driver.WaitUntil([&] { return driver.Reach("認真工作"); }, 60)) << testing::PrintToString(driver.Texts());
    EXPECT_EQ(errors, std::vector<std::string>());
}

// A battle that ends the game each time it opens must not lock the player out.
TEST_F(Battles, WhatCantBeResumedTwiceIsAskedAbout) {
    Begin();
    Move();
    for (int attempt = 1; attempt <= 2; ++attempt) {
        Start();
        driver.Tap("開始遊戲");
        ASSERT_TRUE(driver.WaitUntil([&] { return GameManager::Instance->ResumeBattleAttemptCount() == attempt; }, 60)) << attempt;
    }
    Start();
    driver.Tap("開始遊戲");
    const std::string giveUp = Localization::Get(LocalizationKeys::UnfinishedBattle_Abort);
    ASSERT_TRUE(driver.WaitUntil([&] { return driver.Reach(giveUp); }, 60)) << testing::PrintToString(driver.Texts());
    driver.Wait(0.5f);
    TakePicture("battle-given-up.png");
    driver.Tap(giveUp);
    ASSERT_TRUE(driver.WaitUntil([&] { return driver.Reach("角色"); }, 60)) << testing::PrintToString(driver.Texts());
    Start();
    driver.Tap("開始遊戲");
    EXPECT_TRUE(driver.WaitUntil([&] { return driver.Reach("角色"); }, 60)) << "it is over: " << testing::PrintToString(driver.Texts());
    EXPECT_EQ(errors, std::vector<std::string>());
}

// What was chosen may mean something else by the new tables.
TEST_F(Battles, OneOfOlderTablesBeginsAnew) {
    Begin();
    const int firstRound = Battle().RoundNumber;
    for (int i = 0; i < 2; ++i) Move();
    ASSERT_TRUE(Opens());
    ASSERT_GT(Battle().RoundNumber, firstRound);
    BattleSession saved = GameManager::Instance->LoadBattleSession().value();
    --saved.DataVersion;
    GameManager::Instance->SaveBattleSession(saved);

    Start();
    driver.Tap("開始遊戲");
    const std::string reason = Localization::Get("UnfinishedBattle_OldVersion");
    ASSERT_TRUE(driver.WaitUntil([&] { return driver.Sees(reason); }, 60)) << testing::PrintToString(driver.Texts());
    driver.Wait(0.5f);
    driver.TapButton(*Popup::Instance->Panel);
    ASSERT_TRUE(Opens()) << testing::PrintToString(driver.Texts());
    EXPECT_EQ(Battle().RoundNumber, firstRound);
    EXPECT_EQ(errors, std::vector<std::string>());
}

// Its moves are on the other device.
TEST_F(Battles, WhatBeganOnAnotherDeviceCanBeGivenUp) {
    Start();
    ASSERT_TRUE(driver.WaitUntil([&] { return driver.Reach("踏入江湖"); }));
    GameManager::Instance->TransferCodeLogin("INBATTLE", [] { GameManager::Instance->StartGameLogin(); }, {});
    const std::string question = Localization::Get("UnfinishedBattle_Forfiet");
    ASSERT_TRUE(driver.WaitUntil([&] { return driver.Sees(question); }, 30)) << testing::PrintToString(driver.Texts());
    driver.Wait(0.5f);
    driver.Tap("確定");
    ASSERT_TRUE(driver.WaitUntil([&] { return driver.Reach("角色"); }, 30)) << testing::PrintToString(driver.Texts());
    GameManager::Instance->StartLoadGame(NetworkManager::Instance->serverData.PlayerCharacters.front().PCR_ID);
    EXPECT_TRUE(driver.WaitUntil([&] { return driver.Sees("認真工作") || driver.Sees("休閒時光"); }, 60)) << "life goes on";
    EXPECT_EQ(errors, std::vector<std::string>());
}

// Also when its answers are lost at first.
TEST_F(Battles, AThingOfTheBagMakesStronger) {
    constexpr int pill = 463;
    Trouble trouble;
    newClient = [&] { return std::make_unique<BadClient>(trouble); };
    Start();
    Register();
    CreateCharacter();
    server.ChangePlayer(NetworkManager::Instance->serverData.playerInfo.PLY_ID, [](localserver::Player& player) {
        player.Items.push_back({.PLY_ID = player.ID(), .ITM_ItemID = pill, .ITM_ItemAmount = 1});
    });
    Start();
    driver.Tap("開始遊戲");
    ASSERT_TRUE(driver.WaitUntil([&] { return driver.Reach("角色"); }, 30));
    GameManager::Instance->StartLoadGame(NetworkManager::Instance->serverData.PlayerCharacters.front().PCR_ID);
    ASSERT_TRUE(driver.WaitUntil([&] { return driver.Reach("認真工作"); }, 60));
    GameManager::Instance->StartTournamentBattle(1);
    ASSERT_TRUE(Opens());
    const size_t effects = Battle().CurrentCombatant(true).BattleStatus.size();
    driver.Tap(Localization::Get("BattleScene_Items"));
    driver.Wait(0.6f);
    UIItemInventory::Instance->SelectItemBySystem(pill);
    driver.Wait(0.5f);
    trouble.LostAnswers = 2;
    driver.Tap(UIItemInventory::Instance->GetUseItemButton().Object());
    ASSERT_TRUE(driver.WaitUntil([&] { return driver.Reach("要再試一次嗎？"); }, 60)) << testing::PrintToString(driver.Texts());
    driver.Wait(0.5f);
    driver.Tap("確定");
    EXPECT_TRUE(driver.WaitUntil([&] { return GameManager::GetItemAmount(pill) == 0; })) << testing::PrintToString(driver.Texts());
    ASSERT_TRUE(Opens()) << testing::PrintToString(driver.Texts());
    EXPECT_GT(Battle().CurrentCombatant(true).BattleStatus.size(), effects);
    Move();
    EXPECT_TRUE(ReachMoveOrEnd(driver));
    EXPECT_EQ(errors, std::vector<std::string>());
}

TEST_F(Battles, TheEndIsReportedAfterTheLineWasLost) {
    Begin();
    Lose();
    CutLine();
    driver.Tap("放棄");
    ASSERT_TRUE(driver.WaitUntil([&] { return driver.Reach("確定"); }, 60)) << testing::PrintToString(driver.Texts());
    MendLine();
    driver.Tap("確定");
    driver.Tap("輕觸離開");
    EXPECT_TRUE(driver.WaitUntil([&] { return driver.Reach("認真工作"); }, 60)) << testing::PrintToString(driver.Texts());
}

// For diamonds, and once a battle.
TEST_F(Battles, ALostOneBeginsAgain) {
    Begin();
    const float health = Battle().CurrentCombatant(true).HealthCurrent;
    Lose();
    const auto diamonds = [] {
        const dbPlayerInfo& player = NetworkManager::Instance->serverData.playerInfo;
        return player.PLY_Gold + player.PLY_FreeGold;
    };
    const int before = diamonds();
    driver.Tap(Localization::Get("BattleScene_Restart"));
    driver.Wait(0.5f);
    TakePicture("battle-again.png");
    driver.Tap(AdWatchOption::Instance->Panel->Labels[2].Object());
    ASSERT_TRUE(driver.WaitUntil([] { return !UILoseBattle::IsShown(); }, 20)) << testing::PrintToString(driver.Texts());
    ASSERT_TRUE(Opens());
    EXPECT_LT(diamonds(), before);
    EXPECT_EQ(Battle().RoundNumber, 1);
    EXPECT_EQ(Battle().CurrentCombatant(true).HealthCurrent, health);
    Lose();
    EXPECT_FALSE(driver.Reach(Localization::Get("BattleScene_Restart")));

    EXPECT_EQ(errors, std::vector<std::string>());

    // But who has a pill stands up again.
    UIElement& end = *UILoseBattle::Instance->Panel;
    const int beforePill = diamonds();
    end[End::LesserPill].OnClick(Revival::Choose);
    driver.Wait(0.5f);
    end[End::Detail].OnClick(End::Buy);
    driver.Wait(0.5f);
    driver.TapButton(*SliderValueInput::Instance->Panel);
    ASSERT_TRUE(driver.WaitUntil([] { return UIRewardPanel::Instance->IsPanelShown(); })) << testing::PrintToString(driver.Texts());
    EXPECT_LT(diamonds(), beforePill);
    driver.Wait(1);
    driver.Back();
    driver.Wait(0.5f);
    end[End::Detail].OnClick(End::Use);
    ASSERT_TRUE(driver.WaitUntil([] { return !UILoseBattle::IsShown(); }, 20)) << testing::PrintToString(driver.Texts());
    ASSERT_TRUE(Opens());
    EXPECT_GT(Battle().CurrentCombatant(true).HealthCurrent, 1);
}

// Neither asked for diamonds nor kept waiting.
TEST_F(Battles, AMonthCardOpensALostOneAgain) {
    Begin();
    Lose();
    ServerData& data = NetworkManager::Instance->serverData;
    const dbPlayerInfo before = data.playerInfo;
    data.MonthCardLastActive = dbMonthCard();
    data.PlayerMonthCardLastActive =
        dbPlayerMonthCard{.MHC_EndDate = NetworkManager::Instance->GetServerTimeAction() + TimeSpan::FromDays(1)};
    driver.Tap(Localization::Get("BattleScene_Restart"));
    ASSERT_TRUE(Opens()) << testing::PrintToString(driver.Texts());
    EXPECT_EQ(Battle().RoundNumber, 1);
    EXPECT_EQ(data.playerInfo.PLY_FreeGold, before.PLY_FreeGold);
    EXPECT_EQ(errors, std::vector<std::string>());
}

}  // namespace
}  // namespace sorvane
