/*
 * Moves the game between its large scenes and passes changes in the game's data on to the open
 * screens. A move is a chain of callbacks: the transition screen comes on, the old scene is
 * unloaded, the next one is loaded, and the caller's nextAction comes last. Load and Unload are
 * the two links from which the chains are built, and both go straight on when there is nothing to
 * do. The plain moves leave the transition screen on, while TakeLeaveHomeTransitionEntry and
 * ReturnFromGenericBattleResolution also take it off again. Show is the other half: it takes one
 * GameChange and updates the screens that display it.
 */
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

void Load(GameScene scene, Done nextAction) {
    // A scene that is already there isn't loaded a second time, so nextAction may run before Load
    // returns. Callers must have everything ready before they call.
    if (SceneController::IsSceneLoaded(scene)) return Run(std::move(nextAction));
    SceneController::Instance->LoadScene(scene, std::move(nextAction));
}

// Never are two large scenes there at a time.
void Unload(GameScene scene, Done nextAction) {
    // With nothing to unload, the blank scene is skipped as well and the chain simply goes on.
    if (!SceneController::IsSceneLoaded(scene)) return Run(std::move(nextAction));
    // The blank scene comes in between: nextAction, which usually loads the next large scene, is
    // handed on only once the old one is gone.
    SceneController::Instance->UnloadScene(scene, [nextAction] { SceneController::Instance->LoadBlankScene(nextAction); });
}

}  // namespace

// ---- office and home ----

void GameFlow::LoadHomeOfficeScene(Done nextAction) {
    BGMPlayer::RandomHomeTrack();
    Load(GameScene::HomeOfficeScene, [nextAction] {
        // nextAction is dropped here too, so a step that has to happen in any case can't hang on
        // it.
        if (!SinglePlayerData::Instance->CharData) return;  // the player left meanwhile
        const CharData& character = Character();
        // May be null; the calendar then gets an empty list of holidays.
        const CompanyData* company = Tables().GetCompanyData(character.CompanyID);
        // Both panels are filled before nextAction, which therefore finds them showing the
        // character's present day.
        UIMultiScenePanel::UpdateQuestPanel(character);
        UIMultiScenePanel::UpdateCalender(character.DayElapsed, GameSystem::FindGameDate(character.DayElapsed),
                                          company ? company->Holidays : std::vector<int>());
        Run(nextAction);
    });
}

void GameFlow::UnloadHomeScene(Done nextAction) {
    // The order is: close the screens, clear their pooled entries, unload the scene. All of it is
    // skipped when the scene isn't loaded.
    if (SceneController::IsSceneLoaded(GameScene::HomeOfficeScene)) {
        CloseUI_HomeScene();
        UIObjectPool::ClearSpawnsByType(UIPrefabType::EventTextBlock, true);
        UIObjectPool::ClearSpawnsByType(UIPrefabType::RumorEntry, true);
    }
    // Stands outside the test, so that nextAction runs even when there was no home scene.
    Unload(GameScene::HomeOfficeScene, std::move(nextAction));
}

void GameFlow::CloseUI_HomeScene() {
    // Each of these screens may be missing, so a null Instance is passed over.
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

// Leaves one of the two day screens open, home or office; every value other than Home leads to the
// office. The instances are used without a test, so the home and office scene must be loaded by
// now.
void GameFlow::OpenScene(SceneChangeAction sceneChange) {
    UIAdventurePanel::Instance->ForceQuit();
    if (sceneChange == SceneChangeAction::Home) {
        UIOfficeScene::Instance->ForceQuit();
        return UIHomeScene::Instance->StartHomeScene();
    }
    UIHomeScene::Instance->ForceQuit();
    UIOfficeScene::Instance->StartOfficeScene();
    UIOfficeScene::UpdateTakeLeaveLock(NewestCharData());
}

void GameFlow::TakeLeaveHomeTransitionEntry(Done onTransitionEnd) {
    // The screens are swapped in the callback of the first half, when the transition screen is on.
    // The second half takes it off again and carries onTransitionEnd.
    Transition::SetTransitionScreen(true, [this] { OpenScene(SceneChangeAction::Home); });
    Transition::SetTransitionScreen(false, std::move(onTransitionEnd));
}

// ---- battles and guild ----

void GameFlow::LoadBattleScene(Done nextAction) { Load(GameScene::BattleScene, std::move(nextAction)); }
void GameFlow::UnloadBattleScene(Done nextAction) { Unload(GameScene::BattleScene, std::move(nextAction)); }
void GameFlow::LoadGuildModeScene(Done nextAction) { Load(GameScene::GuildModeScene, std::move(nextAction)); }
void GameFlow::UnloadGuildModeScene(Done nextAction) { Unload(GameScene::GuildModeScene, std::move(nextAction)); }

void GameFlow::HomeToBattleScene(Done nextAction) {
    // The closures hold copies of nextAction, because they can run long after this call has
    // returned. A captured reference would dangle by then.
    Transition::SetTransitionScreen(true, [=, this] { UnloadHomeScene([=, this] { LoadBattleScene(nextAction); }); });
}

void GameFlow::BattleToHomeScene(Done nextAction) {
    Transition::SetTransitionScreen(true, [=, this] { UnloadBattleScene([=, this] { LoadHomeOfficeScene(nextAction); }); });
}

void GameFlow::StartMenuToGuildModeHomePage(Done nextAction) {
    // The home scene need not be loaded when the player comes from the start menu; UnloadHomeScene
    // then goes straight on to the guild scene.
    Transition::SetTransitionScreen(true, [=, this] { UnloadHomeScene([=, this] { LoadGuildModeScene(nextAction); }); });
}

void GameFlow::GuildToBattleScene(Done nextAction) {
    Transition::SetTransitionScreen(true, [=, this] {
        // The menu is closed behind the transition screen and before the guild scene is unloaded.
        if (UIStartMenu::IsMainPageActive()) UIStartMenu::Instance->ExitStartMenu();
        UnloadGuildModeScene([=, this] { LoadBattleScene(nextAction); });
    });
}

void GameFlow::BattleToGuildScene(Done nextAction) {
    Transition::SetTransitionScreen(true, [=, this] { UnloadBattleScene([=, this] { LoadGuildModeScene(nextAction); }); });
}

void GameFlow::ReturnFromGenericBattleResolution(SceneChangeAction sceneChangeAction, Done nextAction) {
    // OpenScene needs the day screens, so it waits for the scene to be loaded. The transition
    // screen goes off only after that, and nextAction goes along with that last step.
    BattleToHomeScene([=, this] {
        OpenScene(sceneChangeAction);
        Transition::SetTransitionScreen(false, nextAction);
    });
}

bool GameFlow::IsRumourPanelActive() const { return UIAdventureRumor::IsRumourPanelActive(); }

// ---- who shows what: one line for each ----

void GameFlow::Show(GameChange change, int id) {
    // What id means depends on the change: the number of an item, a guide entry or a character
    // template, or a flag where anything but 0 is on. The other cases ignore it.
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
            // Only a day screen that is shown is refreshed. The list names the base type because
            // the two pointers have different types.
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
            // An id of 0 stands for the whole inventory. With id 12, only the count of item 12 is
            // updated, to what GetItemAmount(12) gives.
            if (!id) return UIItemInventory::Instance->RefreshInventoryPanel();
            return UIItemInventory::Instance->UpdateInventoryCount(id, GetItemAmount(id));
        case GameChange::NewItems: UIItemInventory::RefreshNewItemAlert(false); return;
        case GameChange::Talents:
            if (UIGameStore::Instance) UIGameStore::Instance->RefreshTabControlTalentAlert();
            return;
        case GameChange::InventoryAlert:
            // The alert goes to all four places at once, so that they agree whichever of them the
            // player sees next.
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
            // The template is dereferenced without a test, so id has to be a number that the table
            // knows.
            UICharCreation::OnUpgradeRefreshCharTempInfo(*Tables().GetCharTemplate(id), GetCharTemplateStarGrade(id));
            return UIStartMenuCharSelect::RefreshCharPanel();
        case GameChange::Mails: return top->UpdateUnreadMailCount(data.CurrentUnreadMailCount);
        // A change without a case of its own is ignored.
        default: return;
    }
}

}  // namespace sorvane
