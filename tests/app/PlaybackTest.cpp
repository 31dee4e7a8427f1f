#include "Days.h"
#include "app/GameFlow.h"
#include "model/ClientAction.h"

namespace sorvane {
namespace {

struct Playback : DaysOfPlay {
    void BeginDay() {
        Start();
        Register();
        CreateCharacter();
        ASSERT_TRUE(driver.WaitUntil([&] { return IsFree(); }, 30));
    }
};

TEST_F(Playback, ADamagedEntryStopsItAndNothingElse) {
    BeginDay();
    const struct {
        ClientAction Action;
        size_t Errors;
    } cases[] = {
        {{.Type = ClientActionType::SetupNewGameDay, .IntValues = {3, 1}}, 1},
        {{.Type = ClientActionType::EventStart, .IntValues = {1}}, 1},
        {{.Type = ClientActionType::None}, 1},
        {{.Type = ClientActionType::DefaultRoute}, 0},
        {{.Type = ClientActionType::RefreshActionChoice, .IntValues = {7}}, 0},
    };
    for (const auto& test : cases) {
        errors.clear();
        GameFlow::Get().ExecuteClientAction({test.Action});
        driver.Wait(2);
        EXPECT_EQ(errors.size(), test.Errors) << Name(test.Action.Type);
    }
    Work();
    EXPECT_TRUE(SeesMorningOf("2日"));
}

TEST_F(Playback, AnUnknownEventLeadsBackToTheTitle) {
    BeginDay();
    GameFlow::Get().ExecuteClientAction({{.Type = ClientActionType::EventStart, .IntValues = {987654321, 0}}});
    driver.Tap("確定");
    EXPECT_TRUE(driver.WaitUntil([&] { return driver.Reach("開始遊戲"); }));
}

// Two choices, the second one while the first is still on its way.
TEST_F(Playback, WhatIsChosenMeanwhileIsSentAtOnce) {
    BeginDay();
    std::vector<bool> marked;
    GameManager& game = *GameManager::Instance;
    const int before = GameManager::GetCurrentCharActionCount();
    game.SetBookMarkCombatSkill(11001, [&](bool isMarked) { marked.push_back(isMarked); });
    game.SetBookMarkCombatSkill(11001, [&](bool isMarked) { marked.push_back(isMarked); });
    EXPECT_TRUE(driver.WaitUntil([&] { return game.IsSessionSyncIdle(); }));
    EXPECT_EQ(marked, std::vector{false}) << "the last one is told";
    EXPECT_EQ(GameManager::GetCurrentCharActionCount(), before + 2);
    Work();
    EXPECT_TRUE(SeesMorningOf("2日"));
}

}  // namespace
}  // namespace sorvane
