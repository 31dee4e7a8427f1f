#include <gtest/gtest.h>

#include "BattleStage.h"

namespace sorvane {
namespace {

TEST(BattleDisplay, AWholeBattleByTaps) {
    BattleStage stage;
    stage.team = {stage.Hero()};
    stage.Start(stage.Request(2));
    Driver& driver = stage.driver;
    ASSERT_TRUE(driver.WaitUntil([&] { return stage.IsOpen(); }, 30));
    stage.TakePicture("battle-open");
    for (int turn = 0; turn < 60 && stage.Battle().CurrentGameState == BattleModule::GameState::Ongoing; ++turn) {
        driver.Wait(0.3f);
        stage.TapSlot(stage.FreeSlot());
        ASSERT_TRUE(driver.WaitUntil([&] { return stage.IsOpen() || stage.reported; }, 60)) << "turn " << turn;
    }
    ASSERT_TRUE(driver.WaitUntil([&] { return stage.reported.has_value(); }, 60));
    EXPECT_EQ(stage.reported->Resolution, BattleResolution::Win);
    stage.TakePicture("battle-won");
    driver.Wait(1);
    driver.Tap(Localization::Get("BattleScene_TapToLeave"));
    EXPECT_FALSE(UILoseBattle::IsShown());
    EXPECT_EQ(stage.reports, 1);
    EXPECT_EQ(stage.errors, std::vector<std::string>());
}

}  // namespace
}  // namespace sorvane
