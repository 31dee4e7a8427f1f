#include <map>

#include "app/Game.h"
#include "app/GameFlow.h"
#include "engine/Engine.h"
#include "model/GameData.h"
#include "model/GameDataManager.h"
#include "model/SinglePlayerData.h"
#include "model/VersionData.h"
#include "screens/common/UITopPanel.h"
#include "screens/menu/UILoginScreen.h"
#include "screens/menu/UIStartMenu.h"
#include "server/client/NetworkManager.h"
#include "simulation/GameSessionSimulation.h"
#include "tables/GameText.h"
#include "tables/Localization.h"
#include "tables/TableFolder.h"
#include "ui/Confirmation.h"
#include "ui/LoadPanel.h"
#include "ui/Popup.h"
#include "ui/SceneController.h"
#include "ui/Transition.h"

namespace sorvane {

using F = APIRequestFunc;

namespace {

// What each request of a chain calls.
const std::map<F, void (*)(GameManager&, Done, Fail)> kRequests = {
    {F::Get_Config_Server, [](GameManager& game, Done done, Fail fail) { game.GetServerConfig(done, fail); }},
    {F::Get_Config, [](GameManager& game, Done done, Fail fail) { game.GetGameConfig(done, fail); }},
    {F::Login, [](GameManager& game, Done done, Fail fail) { game.GetLoginAccountInfo(done, fail); }},
    {F::SyncClock, [](GameManager& game, Done done, Fail fail) { game.SyncServerClock(done, fail); }},
    {F::GetOtherData_Daily, [](GameManager& game, Done done, Fail fail) { game.GetOtherData(done, fail); }},
    {F::GetCSVRaw_LoginCheckVersion, [](GameManager& game, Done done, Fail fail) { game.DataBaseInit2(done, fail); }},
    {F::GetUnlockedCharacters, [](GameManager& game, Done done, Fail fail) { game.GetUnlockedCharacter(done, fail); }},
    {F::GetCharacterList, [](GameManager& game, Done done, Fail fail) { game.GetCharList([done](const auto&) { done(); }, fail); }},
    {F::GetUnlockedTalents, [](GameManager& game, Done done, Fail fail) { game.GetUnlockTalents(done, fail); }},
};

}  // namespace

void GameFlow::OnApplicationStart() {
    LoadPanel::StartLoadingPanel("遊戲啟動中", "資料傳送中");
    GameStartUp();
}

void GameFlow::GameStartUp() {
    StartMultiRequests(
        [] {
            const NetworkManager& network = *NetworkManager::Instance;
            UILoginScreen::Instance->StartLoginScreen(network.user_name(), network.user_id(), false);
        },
        [this](F func, APIError error) {
            Confirmation::StartConfirmationWindow("", GameText::APIFuncError(func, error), [this] { GameStartUp(); });
        },
        {F::Get_Config_Server, F::Get_Config});
}

void GameFlow::StartMultiRequests(Done OnSuccess, Fail OnFail, std::vector<F> Requests) {
    if (Requests.empty()) return Run(std::move(OnSuccess));
    const F first = Requests.front();
    std::erase(Requests, first);
    const auto call = kRequests.find(first);
    if (call == kRequests.end()) return Run(std::move(OnFail), first, APIError::E_801);
    call->second(
        *this, [=, this] { StartMultiRequests(OnSuccess, OnFail, Requests); }, OnFail);
}

void GameFlow::StartGameLogin() {
    LoadPanel::OverridePanelClose = true;
    StartMultiRequests(
        [this] { OnStartGameLoginSuccess(); },
        [this](F func, APIError error) {
            LoadPanel::OnLoadingEnd(true);
            Confirmation::StartConfirmationWindow(Localization::Get("AlertTitle_Relogin"),
                                                  Localization::Get("LoginFailRetry") + "\n" + GameText::APIFuncError(func, error),
                                                  [this] { StartGameLogin(); });
        },
        {F::Login, F::SyncClock, F::GetOtherData_Daily, F::GetCSVRaw_LoginCheckVersion, F::GetUnlockedCharacters, F::GetCharacterList,
         F::GetUnlockedTalents});
}

void GameFlow::OnStartGameLoginSuccess() {
    const ServerData& data = NetworkManager::Instance->serverData;
    GameData& tables = GameData::MakeInstance(GameData::Build(*data.VersionData));
    LoadLocalTables(Game::Content() / "tables").LoadLocalDatabase(tables, false);
    const dbPlayerInfo& player = data.playerInfo;
    UITopPanel& top = *UITopPanel::Instance;
    top.SetStaminaDiamondInstant(data.GetCurrentStamina(), data.GetMaxStamina(), 0, player.PLY_Gold + player.PLY_FreeGold);
    top.SetUserName(player.PLY_Name);
    if (UIStartMenu::Instance) return LaunchStartMenuSequence();
    SceneController::Instance->LoadScene(GameScene::StartMenuScene, [this] { LaunchStartMenuSequence(); });
}

void GameFlow::LaunchStartMenuSequence() {
    UIStartMenu::Instance->LaunchStartMenu();
    LoadPanel::OnLoadingEnd(true);
    UILoginScreen::Instance->ForceQuit();
}

void GameFlow::ForceReturnLoginScreen(Done OnTransitionEndAction, APIError) {
    DropRequests();
    Transition::SetTransitionScreen(true, [] {
        CloseUI_Logout();
        const NetworkManager& network = *NetworkManager::Instance;
        UILoginScreen::Instance->StartLoginScreen(network.user_name(), network.user_id(), false);
    });
    Transition::SetTransitionScreen(false, std::move(OnTransitionEndAction));
}

void GameFlow::ForceReturnStartMenu(Done NextAction) {
    ForceReturnLoginScreen([NextAction] { UILoginScreen::Instance->ReenterStartMenu(NextAction); }, APIError::NoError);
}

void GameFlow::CloseUI_Logout() {
    UITopPanel::Instance->SetTopPanelMode(TopPanelMode::Hide);
    UIControl::LayerControl->ForceQuitFlowCache();
    SinglePlayerData::Instance->ClearData();
}

}  // namespace sorvane
