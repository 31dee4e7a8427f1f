#include "Play.h"
#include "app/GameFlow.h"
#include "screens/battle/BattleSceneUI.h"
#include "screens/menu/UIStartMenu.h"
#include "ui/Popup.h"

namespace sorvane {
namespace {

struct Developers : Play {
    bool IsInStartMenu() {
        return driver.WaitUntil([&] { return UIStartMenu::IsMainPageActive() && driver.Reach("主頁"); }, 30);
    }
};

TEST_F(Developers, FightWithoutTheServer) {
    Start();
    Register();
    ASSERT_TRUE(IsInStartMenu());
    GameFlow::Get().StartInstantBattleMode({2011, 2012}, {});
    driver.Frames(20);
    EXPECT_TRUE(driver.Sees("[Player 2] [Opponent 0]"));
    driver.TapButton(*Popup::Instance->Panel);
    GameFlow::Get().StartInstantBattleMode({2011, 2012}, {2013});
    ASSERT_TRUE(driver.WaitUntil([&] { return driver.Sees("--大戰--"); }, 30));
    EXPECT_TRUE(BattleSceneUI::IsBattleUIActive());
    ASSERT_TRUE(driver.WaitUntil([&] { return driver.Reach("確定"); }, 30)) << "the battle begins first";
    TakePicture("test-battle.png");
    driver.Tap("確定");
    GameFlow::Get().ExitTestBattle();
    EXPECT_TRUE(IsInStartMenu());
    EXPECT_EQ(errors, std::vector<std::string>());
}

}  // namespace
}  // namespace sorvane
