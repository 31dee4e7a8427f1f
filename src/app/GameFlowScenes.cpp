#include "app/GameFlow.h"
#include "model/GameDays.h"
#include "model/SinglePlayerData.h"
#include "screens/common/UITopPanel.h"
#include "screens/daily/UIActionChoice.h"
#include "screens/daily/UIHomeScene.h"
#include "screens/daily/UIOfficeScene.h"
#include "screens/menu/UILoginScreen.h"
#include "server/client/NetworkManager.h"
#include "ui/SceneController.h"

namespace sorvane {

void GameFlow::LoadHomeOfficeScene(Done NextAction) {
    if (UIHomeScene::Instance) return Run(std::move(NextAction));
    SceneController::Instance->LoadScene(GameScene::HomeOfficeScene, std::move(NextAction));
}

void GameFlow::CloseUI_HomeScene() {
    if (UIOfficeScene::Instance) UIOfficeScene::Instance->ForceQuit();
    if (UIHomeScene::Instance) UIHomeScene::Instance->ForceQuit();
}

void GameFlow::OpenScene(SceneChangeAction SceneChange) {
    if (SceneChange == SceneChangeAction::Home) {
        UIOfficeScene::Instance->ForceQuit();
        UIHomeScene::Instance->StartHomeScene();
    } else {
        UIHomeScene::Instance->ForceQuit();
        UIOfficeScene::Instance->StartOfficeScene();
    }
}

void GameFlow::HomeToBattleScene(Done NextAction) {
    CloseUI_HomeScene();
    SceneController::Instance->UnloadScene(GameScene::HomeOfficeScene, std::move(NextAction));
}

// Who shows what: one line for each.
void GameFlow::Show(GameChange change, int id) {
    const ServerData& data = NetworkManager::Instance->serverData;
    UITopPanel* top = UITopPanel::Instance;
    switch (change) {
        case GameChange::Character: {
            const CharData& character = *SinglePlayerData::Instance->CharData;
            top->SetMoneyExpInstant(character.Cash(), character.Exp());
            top->UpdateGameDate(GameSystem::FindGameDate(character.DayElapsed));
            return;
        }
        case GameChange::PlayerName:
            top->SetUserName(data.playerInfo.PLY_Name);
            return UILoginScreen::Instance->SetLoginPanelLabels(NetworkManager::Instance->user_name(), NetworkManager::Instance->user_id());
        case GameChange::FreeGacha: return top->UpdateStoreFreeGacha(id != 0);
        case GameChange::Mails: return top->UpdateUnreadMailCount(data.CurrentUnreadMailCount);
        default: return;
    }
}

}  // namespace sorvane
