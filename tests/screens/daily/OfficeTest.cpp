#include <gtest/gtest.h>

#include "../Stage.h"
#include "screens/daily/UIActionChoice.h"
#include "screens/daily/UIOfficeScene.h"
#include "screens/menu/UIStartMenu.h"

namespace sorvane {
namespace {

struct Office : testing::Test, GameStage {
    Office()
        : GameStage([](SceneInitializer& scene) {
              scene.AddScreen<UIStartMenu>("Menu/StartMenu");
              scene.AddScreen<UIOfficeScene>("Daily/Office");
              scene.AddScreen<UIActionChoice>("Daily/ActionChoice");
          }) {}
};

TEST_F(Office, AnActionIsChosenAndSent) {
    UIOfficeScene::Instance->StartOfficeScene();
    driver.Frames();
    EXPECT_TRUE(driver.Sees("旺記貿易行"));
    driver.TapButton(*UIOfficeScene::Instance->Panel, 0);
    driver.TapButton(*UIOfficeScene::Instance->Panel, 0);  // in haste
    driver.Wait(0.5f);
    ASSERT_TRUE(driver.Sees("認真工作")) << testing::PrintToString(errors);
    driver.TapButton(*driver.Find("ActionEntry").Get<UIElement>());
    ASSERT_EQ(player.GameSession->AwaitSyncActions.size(), 1u);
    EXPECT_EQ(player.GameSession->AwaitSyncActions[0].ActionType, ActionType::WorkHard);
    EXPECT_TRUE(UIOfficeScene::IsOfficeSceneActive());
    EXPECT_EQ(errors, std::vector<std::string>());
}

TEST_F(Office, TheBackKeyAsksBeforeItLeaves) {
    UIOfficeScene::Instance->StartOfficeScene();
    driver.Frames();
    driver.Back();
    driver.TapButton(*Confirmation::Instance->Panel, 0);
    EXPECT_EQ(manager().calls, std::vector<std::string>{"ForceReturnLoginScreen"});
}

}  // namespace
}  // namespace sorvane
