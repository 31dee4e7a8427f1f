#include "app/GameFlow.h"
#include "assets/BGMPlayer.h"
#include "model/CompanyData.h"
#include "model/GameData.h"
#include "model/GameDays.h"
#include "model/SinglePlayerData.h"
#include "screens/battle/BattleSceneUI.h"
#include "screens/characters/UICharStatusPanel.h"
#include "screens/common/UIBillPayment.h"
#include "screens/common/UIMultiScenePanel.h"
#include "screens/common/UITopPanel.h"
#include "screens/daily/UIAdventurePanel.h"
#include "screens/daily/UIAdventureRumor.h"
#include "screens/daily/UIDebtCrisis.h"
#include "screens/daily/UIEventPanel.h"
#include "screens/daily/UIHomeScene.h"
#include "screens/daily/UIOfficeScene.h"
#include "screens/menu/UICharCreation.h"
#include "screens/menu/UILoginScreen.h"
#include "screens/menu/UIStartMenu.h"
#include "screens/menu/UIStartMenuCharSelect.h"
#include "screens/menu/UIStartMenuGuildMode.h"
#include "screens/store/UIGameStore.h"
#include "screens/store/UIItemInventory.h"
#include "server/client/ClientData.h"
#include "server/client/NetworkManager.h"
#include "ui/SceneController.h"
#include "ui/Transition.h"
#include "ui/UIEventClicker.h"
#include "ui/UIObjectPool.h"

namespace sorvane {

namespace {

void Load(GameScene scene, Done NextAction) {
    if (SceneController::IsSceneLoaded(scene)) return Run(std::move(NextAction));
    SceneController::Instance->LoadScene(scene, std::move(NextAction));
}

// Never are two large scenes there at a time.
void Unload(GameScene scene, Done NextAction) {
    if (!SceneController::IsSceneLoaded(scene)) return Run(std::move(NextAction));
    SceneController::Instance->UnloadScene(scene, [NextAction] { SceneController::Instance->LoadBlankScene(NextAction); });
}

}  // namespace

// ---- office and home ----

void GameFlow::LoadHomeOfficeScene(Done NextAction) {
    BGMPlayer::RandomHomeTrack();
    Load(GameScene::HomeOfficeScene, [NextAction] {
        if (!SinglePlayerData::Instance->CharData) return;  // the player left meanwhile
        const CharData& character = Character();
        const CompanyData* company = Tables().GetCompanyData(character.CompanyID);
        UIMultiScenePanel::UpdateQuestPanel(character);
        UIMultiScenePanel::UpdateCalender(character.DayElapsed, GameSystem::FindGameDate(character.DayElapsed),
                                          company ? company->Holidays : std::vector<int>());
        Run(NextAction);
    });
}

void GameFlow::UnloadHomeScene(Done NextAction) {
    if (SceneController::IsSceneLoaded(GameScene::HomeOfficeScene)) {
        CloseUI_HomeScene();
        UIObjectPool::ClearSpawnsByType(UIPrefabType::EventTextBlock, true);
        UIObjectPool::ClearSpawnsByType(UIPrefabType::RumorEntry, true);
    }
    Unload(GameScene::HomeOfficeScene, std::move(NextAction));
}

void GameFlow::CloseUI_HomeScene() {
    const auto quit = [](UIControl* screen) {
        if (screen) screen->ForceQuit();
    };
    quit(UIOfficeScene::Instance);
    quit(UIAdventurePanel::Instance);
    quit(UIHomeScene::Instance);
    quit(UIEventClicker::Instance);
    quit(UIEventPanel::Instance);
    quit(UICharStatusPanel::Instance);
    UIMultiScenePanel::CloseMultiPanel();
}

void GameFlow::OpenScene(SceneChangeAction SceneChange) {
    UIAdventurePanel::Instance->ForceQuit();
    if (SceneChange == SceneChangeAction::Home) {
        UIOfficeScene::Instance->ForceQuit();
        return UIHomeScene::Instance->StartHomeScene();
    }
    UIHomeScene::Instance->ForceQuit();
    UIOfficeScene::Instance->StartOfficeScene();
    UIOfficeScene::UpdateTakeLeaveLock(NewestCharData());
}

void GameFlow::TakeLeaveHomeTransitionEntry(Done OnTransitionEnd) {
    Transition::SetTransitionScreen(true, [this] { OpenScene(SceneChangeAction::Home); });
    Transition::SetTransitionScreen(false, std::move(OnTransitionEnd));
}

// ---- battles and guild ----

void GameFlow::LoadBattleScene(Done NextAction) { Load(GameScene::BattleScene, std::move(NextAction)); }
void GameFlow::UnloadBattleScene(Done NextAction) { Unload(GameScene::BattleScene, std::move(NextAction)); }
void GameFlow::LoadGuildModeScene(Done NextAction) { Load(GameScene::GuildModeScene, std::move(NextAction)); }
void GameFlow::UnloadGuildModeScene(Done NextAction) { Unload(GameScene::GuildModeScene, std::move(NextAction)); }

void GameFlow::HomeToBattleScene(Done NextAction) {
    Transition::SetTransitionScreen(true, [=, this] { UnloadHomeScene([=, this] { LoadBattleScene(NextAction); }); });
}

void GameFlow::BattleToHomeScene(Done NextAction) {
    Transition::SetTransitionScreen(true, [=, this] { UnloadBattleScene([=, this] { LoadHomeOfficeScene(NextAction); }); });
}

void GameFlow::StartMenuToGuildModeHomePage(Done NextAction) {
    Transition::SetTransitionScreen(true, [=, this] { UnloadHomeScene([=, this] { LoadGuildModeScene(NextAction); }); });
}

void GameFlow::GuildToBattleScene(Done NextAction) {
    Transition::SetTransitionScreen(true, [=, this] {
        if (UIStartMenu::IsMainPageActive()) UIStartMenu::Instance->ExitStartMenu();
        UnloadGuildModeScene([=, this] { LoadBattleScene(NextAction); });
    });
}

void GameFlow::BattleToGuildScene(Done NextAction) {
    Transition::SetTransitionScreen(true, [=, this] { UnloadBattleScene([=, this] { LoadGuildModeScene(NextAction); }); });
}

void GameFlow::ReturnFromGenericBattleResolution(SceneChangeAction sceneChangeAction, Done NextAction) {
    BattleToHomeScene([=, this] {
        OpenScene(sceneChangeAction);
        Transition::SetTransitionScreen(false, NextAction);
    });
}

bool GameFlow::IsRumourPanelActive() const { return UIAdventureRumor::IsRumourPanelActive(); }

// ---- who shows what: one line for each ----

void GameFlow::Show(GameChange change, int id) {
    const ServerData& data = Server();
    UITopPanel* top = UITopPanel::Instance;
    switch (change) {
        case GameChange::Character: {
            const CharData& character = Character();
            top->UpdateMoneyTargetValue(character.Cash());
            top->UpdateExpTargetValue(character.Exp());
            top->UpdateGameDate(GameSystem::FindGameDate(character.DayElapsed));
            if (UICharStatusPanel::Instance) UICharStatusPanel::Instance->RefreshCharStatusPanel();
            UIMultiScenePanel::RefreshMultiScenePanel();
            for (DayScene* place : std::initializer_list<DayScene*>{UIOfficeScene::Instance, UIHomeScene::Instance})
                if (place && place->IsPanelShown()) place->Refresh();
            if (UIDebtCrisis::Instance) UIDebtCrisis::Instance->RefreshDebCrisisOptions();
            return;
        }
        case GameChange::Stamina: return top->RefreshStamina();
        case GameChange::Diamonds: return top->UpdateDiamondTargetValue();
        case GameChange::FieldGuide: return top->UpdateFieldGuideCount(id);
        case GameChange::Items:
            if (!UIItemInventory::Instance) return;
            if (!id) return UIItemInventory::Instance->RefreshInventoryPanel();
            return UIItemInventory::Instance->UpdateInventoryCount(id, GetItemAmount(id));
        case GameChange::NewItems: UIItemInventory::RefreshNewItemAlert(false); return;
        case GameChange::Talents:
            if (UIGameStore::Instance) UIGameStore::Instance->RefreshTabControlTalentAlert();
            return;
        case GameChange::InventoryAlert:
            UIStartMenu::SetInventoryAlert(id != 0);
            UIOfficeScene::SetInventoryAlert(id != 0);
            BattleSceneUI::SetInventoryAlert(id != 0);
            return UIHomeScene::SetInventoryAlert(id != 0);
        case GameChange::PlayerName:
            top->SetUserName(data.playerInfo.PLY_Name);
            return UILoginScreen::Instance->SetLoginPanelLabels(NetworkManager::Instance->user_name(), NetworkManager::Instance->user_id());
        case GameChange::FreeGacha: UIGameStore::UpdateGachaRedDot(id != 0); return top->UpdateStoreFreeGacha(id != 0);
        case GameChange::CharacterSlots:
            UIStartMenuCharSelect::Instance->RefreshCharSlotCount();
            return UIStartMenuGuildMode::Instance->RefreshCharCountSlider();
        case GameChange::UnlockedCharacters:
            UICharCreation::RefreshCharTemplateList();
            UIGameStore::RefreshCharListCheck();
            UICharCreation::OnUpgradeRefreshCharTempInfo(*Tables().GetCharTemplate(id), GetCharTemplateStarGrade(id));
            return UIStartMenuCharSelect::RefreshCharPanel();
        case GameChange::Mails: return top->UpdateUnreadMailCount(data.CurrentUnreadMailCount);
        default: return;
    }
}

}  // namespace sorvane
