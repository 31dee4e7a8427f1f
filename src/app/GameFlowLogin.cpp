/*
 * Leads the player from the start of the application through the log-in to the start menu, and
 * back to the title when something forces it. Requests to the server go out one after another, and
 * their answers gather in the cache that Server() reads. Then EnterGame runs as LogInRoutine: it
 * loads the sprites, builds the tables and opens the menu. The way back closes the screens in the
 * dark half of a transition and stops the tasks of log-in and playback. UpdateBySecRoutine
 * outlives that return, and its running is also the sign that an account has been opened.
 */
#include <map>

#include "app/Game.h"
#include "app/GameFlow.h"
#include "assets/AssetLoader_SV2.h"
#include "battle/BattleModule.h"
#include "engine/Device.h"
#include "engine/Engine.h"
#include "engine/Signal.h"
#include "foundation/DateTimeExtension.h"
#include "foundation/Log.h"
#include "foundation/NumberText.h"
#include "game/LoginGifts.h"
#include "model/APIRequestFunc.h"
#include "model/GameData.h"
#include "model/GameDataManager.h"
#include "model/SinglePlayerData.h"
#include "model/VersionData.h"
#include "screens/battle/BattleEventManager.h"
#include "screens/battle/BattleSceneUI.h"
#include "screens/characters/UICharStatusPanel.h"
#include "screens/common/AdWatchOption.h"
#include "screens/common/AdWatchOptionRandom.h"
#include "screens/common/UIBillPayment.h"
#include "screens/common/UIMultiScenePanel.h"
#include "screens/common/UITopPanel.h"
#include "screens/daily/UIActionChoice.h"
#include "screens/daily/UIAdventureCampaign.h"
#include "screens/daily/UIAdventurePanel.h"
#include "screens/daily/UIEventPanel.h"
#include "screens/daily/UIHomeScene.h"
#include "screens/daily/UIOfficeScene.h"
#include "screens/menu/UIEndingPanel.h"
#include "screens/menu/UILoginGift.h"
#include "screens/menu/UILoginOptions.h"
#include "screens/menu/UILoginScreen.h"
#include "screens/menu/UISettings.h"
#include "screens/menu/UIStartMenu.h"
#include "screens/store/IAPManager.h"
#include "screens/store/UICharUpgrade.h"
#include "screens/store/UIGameStore.h"
#include "screens/store/UIItemInventory.h"
#include "server/client/ClientData.h"
#include "server/client/NetworkManager.h"
#include "services/AdManager.h"
#include "services/LogEventManager.h"
#include "simulation/GameSessionSimulation.h"
#include "tables/GameText.h"
#include "tables/Localization.h"
#include "tables/TableFolder.h"
#include "ui/ActionAnimation.h"
#include "ui/Confirmation.h"
#include "ui/GameAnnoucement.h"
#include "ui/LoadPanel.h"
#include "ui/Popup.h"
#include "ui/SceneController.h"
#include "ui/Transition.h"
#include "ui/TutorialManager.h"
#include "ui/UIEventClicker.h"
#include "ui/UINotification.h"

namespace sorvane {

using F = APIRequestFunc;

namespace {

// What each request of a chain calls. What their answers hold lies in the cache by then.
const std::map<F, void (*)(GameManager&, Done, Fail)> kRequests = {
    {F::Get_Config, [](GameManager& game, Done done, Fail fail) { game.GetGameConfig(done, fail); }},
    {F::Get_Config_Server, [](GameManager& game, Done done, Fail fail) { game.GetServerConfig(done, fail); }},
    {F::SyncClock, [](GameManager& game, Done done, Fail fail) { game.SyncServerClock(done, fail); }},
    {F::Login, [](GameManager& game, Done done, Fail fail) { game.GetLoginAccountInfo(done, fail); }},
    {F::GetUnreadMailCountTag, [](GameManager& game, Done done, Fail fail) { game.GetUnreadMailCount([done](int) { done(); }, fail); }},
    {F::GetAvailableMail_New, [](GameManager& game, Done done, Fail fail) { game.GetNewMail([done](const auto&) { done(); }, fail); }},
    {F::GetAvailableMail_All, [](GameManager& game, Done done, Fail fail) { game.GetAllMail(done, fail); }},
    {F::GetFriendshipInfoList, [](GameManager& game, Done done, Fail fail) { game.GetFriendList([done](const auto&) { done(); }, fail); }},
    {F::GetCharacterList, [](GameManager& game, Done done, Fail fail) { game.GetCharList([done](const auto&) { done(); }, fail); }},
    {F::GetUnlockedCharacters, [](GameManager& game, Done done, Fail fail) { game.GetUnlockedCharacter(done, fail); }},
    {F::GetUnlockedTalents, [](GameManager& game, Done done, Fail fail) { game.GetUnlockTalents(done, fail); }},
    {F::GetFieldGuideList, [](GameManager& game, Done done, Fail fail) { game.GetFieldGuideCollection(done, fail); }},
    {F::GetUnlockedNPCList, [](GameManager& game, Done done, Fail fail) { game.GetUnlockNPC(done, fail); }},
    {F::GetCSVRaw_LoginCheckVersion, [](GameManager& game, Done done, Fail fail) { game.DataBaseInit2(done, fail); }},
    {F::GetPlayerItemList, [](GameManager& game, Done done, Fail fail) { game.GetItemInventory([done](const auto&) { done(); }, fail); }},
    {F::GetSectData, [](GameManager& game, Done done, Fail fail) { game.GetGuildData(done, fail); }},
    {F::GetSectFriendRequestList, [](GameManager& game, Done done, Fail fail) { game.GuildMode_Event_GetHelpRequestList(done, fail); }},
    {F::GetSectExChangeList, [](GameManager& game, Done done, Fail fail) { game.GetGuildPointExchangeList(done, fail); }},
    {F::GetOtherData_Daily, [](GameManager& game, Done done, Fail fail) { game.GetOtherData(done, fail); }},
};

void OpenTitleScreen() {
    const NetworkManager& network = *NetworkManager::Instance;
    UILoginScreen::Instance->StartLoginScreen(network.user_name(), network.user_id(), false);
}

}  // namespace

// ---- start ----

void GameFlow::OnApplicationStart() {
    // Set before GameStartUp sends the first requests, so that none goes out while there is nobody
    // to ask the player.
    NetworkManager::Instance->OnDoubt = [this] { AskWhetherToTryAgain(); };
    LoadPanel::StartLoadingPanel("遊戲啟動中", "資料傳送中");
    GameStartUp();
}

// Fetches both configs and only then opens the title. The failure message gets this same method as
// its action, and PassVersionCheck calls it too when no config is there, so all of it must bear
// being run again.
void GameFlow::GameStartUp() {
    StartMultiRequests(
        [this] {
            OpenTitleScreen();
            if (AdManager::Instance) AdManager::Instance->PreloadAd(AdManager::RewardAdType::RandomReward);
            if (!SkipAnnoucementToday()) GameAnnoucement::StartAnnoucment({});
        },
        FailMessage("GameStartUpFail", [this] { GameStartUp(); }), {F::Get_Config_Server, F::Get_Config});
}

// Sends the first request and, at its answer, calls itself with the rest, so the order of the list
// is the order of sending. Of {A, B, C}, A goes out first, its answer starts {B, C}, and the
// answer to C finds an empty rest and runs onSuccess. A request that fails gets onFail directly,
// and those behind it are not sent.
void GameFlow::StartMultiRequests(Done onSuccess, Fail onFail, std::vector<F> requests) {
    // An empty list from a caller counts as a failure. The regular end of a chain doesn't come
    // here, as the lambda below looks for it before it calls this method again.
    if (requests.empty()) return Run(std::move(onFail), F::Unknown, APIError::E_801);
    // A copy, since a reference into the vector would not survive the erase that follows.
    const F first = requests.front();
    // Takes out every entry equal to the first, so a request that is listed twice goes out once:
    // {A, B, A} becomes {B}.
    std::erase(requests, first);
    const auto call = kRequests.find(first);
    // A request that is missing in kRequests ends the chain here. What was answered before it
    // stays in the cache.
    if (call == kRequests.end()) {
        LogError("Multi Request Error. Undefined API Request Func: " + Name(first));
        return Run(std::move(onFail), first, APIError::E_801);
    }
    // The answer may come long after this call has returned, so the lambda holds copies of both
    // callbacks and of the remaining list.
    call->second(
        *this, [=, this] { requests.empty() ? Run(onSuccess) : StartMultiRequests(onSuccess, onFail, requests); }, onFail);
}

// Days from a default DateTime to the server's present day. Only the difference of two such
// numbers is of use: OpenAccount keeps one in ServerDay, and OnActionPhaseStart compares a later
// one with it. The namespace is spelled out because the member ServerDay hides the function of
// that name.
int GameFlow::GetElapseDay() { return (sorvane::ServerDay(NetworkManager::Instance->GetServerTimeAction()) - DateTime()).Days(); }

// ---- log-in ----

void GameFlow::StartGameLogin() {
    // Stops here only if no config has arrived. A version that is too old gets its message, and
    // the requests go out all the same.
    if (!PassVersionCheck()) return;
    LoadPanel::OverridePanelClose = true;
    // Nothing of the account is opened before all of these are answered. One failure leads to
    // OnStartGameLoginFail, and another attempt begins with the whole list again, not at the
    // request that failed.
    StartMultiRequests(
        [this] { OnStartGameLoginSuccess(); }, [this](F func, APIError error) { OnStartGameLoginFail(func, error); },
        {F::Login, F::SyncClock, F::GetOtherData_Daily, F::GetCSVRaw_LoginCheckVersion, F::GetUnlockedCharacters, F::GetCharacterList,
         F::GetUnlockedTalents, F::GetFriendshipInfoList, F::GetFieldGuideList, F::GetUnreadMailCountTag, F::GetPlayerItemList});
}

// Sorts the failures by what the player can do about them: a busy server leads back to the title,
// a wrong version to the store or a message, a wrong password to the accounts. For the others the
// player chooses between a new attempt and the accounts.
void GameFlow::OnStartGameLoginFail(F func, APIError error) {
    // The panel goes first, as each branch below shows something that has to be tapped.
    LoadPanel::OnLoadingEnd(true);
    const std::string reason = GameText::APIFuncError(func, error);
    if (error == APIError::ServerBusy) return ForceReturnLoginScreen({}, error);
    if (error == APIError::WrongApplicationVersion) {
        // The server may know better than the version texts.
        if (Server().configGame.IsUpdateNeeded(TheEngine().Device.AppVersion))
            PassVersionCheck();
        else
            Popup::PopupMessage("", reason);
        return;
    }
    const Done openAccounts = [] { UILoginOptions::Instance->StartLoginOptions(); };
    // No attempt would ever succeed.
    if (error == APIError::WrongPassword)
        return Popup::PopupMessage(Localization::Get("AlertTitle_Relogin"), Localization::Get("LoginFailElsewhere"), openAccounts);
    Confirmation::StartConfirmationWindow(
        Localization::Get("AlertTitle_Relogin"), Localization::Get("LoginFailRetry") + "\n" + reason, [this] { StartGameLogin(); },
        openAccounts);
}

// Returns false only when there is no config at all, which a DataVersion of 0 tells.
bool GameFlow::PassVersionCheck() {
    const dbConfigGame& config = Server().configGame;
    // The comma shows the message first and then yields false. Its action fetches the configs
    // again through GameStartUp.
    if (config.DataVersion == 0) return Popup::PopupMessage("", Localization::Get("MissingData"), [this] { GameStartUp(); }), false;
    if (!config.IsUpdateNeeded(TheEngine().Device.AppVersion)) return true;
    // The log-in goes on, and the server refuses it.
    UIControl::LayerControl->SkipCloseAppConfirmation = true;
    Popup::PopupMessage(
        "", GameText::InsertValues(Localization::Get("PassVersionCheck_Fail"), {config.MinAndroidVersion}),
        [] { Popup::OpenLink("Link_Store"); }, true, true);
    return true;
}

// Also the way back in for OnStartLoginSuccessAction, which gets this method as its continuation.
// EnterGame then begins again from the top.
void GameFlow::OnStartGameLoginSuccess() {
    LogInRoutine.Stop();
    LogInRoutine = StartTask(EnterGame());
}

Task GameFlow::EnterGame() {
    LoadPanel::StartLoadingPanel("Loading AssetBundles", "資料傳送中");
    // One after the other: side by side they cost 150 MB for good.
    for (const AssetBundleType bundle : {AssetBundleType::CharSprite_Full, AssetBundleType::CharSprite_Thumbnail}) {
        // A signal of its own for each bundle. With one for both, the answer to the first would
        // let the wait for the second pass.
        const Signal loaded;
        AssetLoader_SV2::LoadBundle(bundle, [set = loaded.Set()](Ref<AssetBundle>) { set(); });
        co_await loaded.Given();
    }
    // An action set from elsewhere goes before the opening of the account. This run ends here, and
    // the action decides when the log-in goes on.
    if (OnStartLoginSuccessAction) {
        RunOnce(OnStartLoginSuccessAction, [this] { OnStartGameLoginSuccess(); });
        co_return;
    }
    // Comes before the start menu, so that its scene finds the tables of this log-in and not those
    // of an earlier one.
    OpenAccount();
    // CloseUI_Logout doesn't unload this scene, so a later log-in can find it still there and save
    // the loading.
    if (!UIStartMenu::Instance) {
        const Signal loaded;
        SceneController::Instance->LoadScene(GameScene::StartMenuScene, loaded.Set());
        co_await loaded.Given();
    }
    AssetLoader_SV2::TestLoadAllBundle();
    // Awaited and not started as a task of its own, so that stopping LogInRoutine also ends the
    // waits inside it.
    co_await LaunchStartMenuSequence();
}

// The tables as the server has them, and what is always in sight of the player's own.
void GameFlow::OpenAccount() {
    // Ends the ticking of an earlier log-in, which a return to the title leaves running. The new
    // task starts only after the tables are built, as its first round comes before its first
    // pause.
    UpdateBySecRoutine.Stop();
    ServerDay = GetElapseDay();
    const ServerData& data = Server();
    // Needs VersionData in the cache, so this method may run only after the requests of the log-in
    // have succeeded.
    GameData& tables = GameData::MakeInstance(GameData::Build(*data.VersionData));
    // The tables that come with the game are added to those of the server, in the language that is
    // set now.
    LoadOwnTables(Game::Content() / "tables", {}, GetCurrentLauguage()).LoadLocalDatabase(tables, false);
    std::vector<ItemData> items;
    for (const auto& [id, item] : data.ItemDatas) items.push_back(item);
    // Set after the local tables are loaded, so the items of the server are the ones that remain,
    // found by their ItemID.
    tables.ItemDict = std::make_shared<GameTable<ItemData>>(ListToDict(std::move(items), &ItemData::ItemID));
    UpdateBySecRoutine = StartTask(UpdateBySecond());

    const dbPlayerInfo& player = data.playerInfo;
    UITopPanel& top = *UITopPanel::Instance;
    const auto [stamina, mostStamina, period] = RefreshStaminValues();
    // Paid and free gold show as one sum: 30 and 12 stand there as 42.
    top.SetStaminaDiamondInstant(stamina, mostStamina, period, player.PLY_Gold + player.PLY_FreeGold);
    top.SetUserName(player.PLY_Name);
    GetFieldGuideClaimable();
}

// Shows what has to come before the menu is free, in a fixed order: the gift, then the tutorial or
// a battle left unfinished. The title screen leaves last.
Task GameFlow::LaunchStartMenuSequence() {
    InitLocalNotification();
    UIStartMenu::Instance->LaunchStartMenu();
    LoadPanel::OnLoadingEnd(true);
    if (LoginGiftRecords) {
        const Signal seen;
        UILoginGift::Instance->StartLoginGiftPanel(LoginGiftRecords->LoginGiftSchedule, LoginGiftRecords->player_currentlogingift,
                                                   seen.Set());
        if (!seen.IsGiven()) co_await seen.Given();  // there may be none, and nobody shall tap before the next line
    }
    // A tutorial that takes over ends the sequence, and the question about an unfinished battle is
    // not asked. While the one about raising a character goes on, the title screen stays open too.
    if (TutorialManager* tutorial = TutorialManager::Instance; tutorial && tutorial->StartMenuTutorialCheck()) {
        if (!TutorialManager::IsCharRaisingTutorialOngoing()) UILoginScreen::Instance->ForceQuit();
        co_return;
    }
    const Signal isFree;  // of battles
    UnfinishedBattleCheck(isFree.Set());
    if (!isFree.IsGiven()) co_await isFree.Given();
    UILoginScreen::Instance->ForceQuit();
}

// ---- no answer ----

// Who doesn't try again logs in anew, and so sees what the server has done.
void GameFlow::AskWhetherToTryAgain() {
    LoadPanel::OnLoadingEnd(true);  // it would keep the taps from this question, and from one that is open already
    // There is one confirmation window, which a failed log-in uses as well. While it is open, a
    // further doubt must not replace its question.
    if (UIControl::LayerControl->IsPageOpen(*Confirmation::Instance)) return;
    Confirmation::StartConfirmationWindow(
        Localization::Get(LocalizationKeys::AlertTitle_GeneralError),
        GameText::GetAPIError(APIError::NoError) + "\n" + Localization::Get("Retry Connection?"),
        [] {
            // The panel that was taken down above comes back for the time of the new attempt.
            LoadPanel::StartLoadingPanel("", "資料傳送中");
            NetworkManager::Instance->TryAgain();
        },
        [this] { ForceReturnLoginScreen({}, APIError::NoError); });
}

// ---- back to the title ----

void GameFlow::ForceReturnLoginScreen(Done onTransitionEndAction, APIError apiError) {
    // Comes before the screens are closed, so that no late answer reaches into one that is gone.
    DropRequests();
    Transition::SetTransitionScreen(true, [this] {
        Transition::DropLaterFades();
        CloseUI_Logout();
        OpenTitleScreen();
    });
    Transition::SetTransitionScreen(false, [=, this] {
        // A part of the day that ends blocks the taps until its task looks again. If the playback
        // was stopped in between, nobody else would lift the block from the title screen.
        ToggleUniversalBlock(false);
        if (apiError == APIError::ServerBusy)
            GetServerBusyNote(onTransitionEndAction);
        else
            Run(onTransitionEndAction);
    });
}

// Takes the whole way over the title, so everything is closed and cleared there before the start
// menu opens again. The action runs after that.
void GameFlow::ForceReturnStartMenu(Done nextAction) {
    ForceReturnLoginScreen([nextAction] { UILoginScreen::Instance->ReenterStartMenu(nextAction); }, APIError::NoError);
}

void GameFlow::CloseUI_Logout() {
    // Quits the screens in the order given and passes over those whose instance is null, as
    // screens of scenes that aren't loaded may be.
    const auto quit = [](auto... screens) { ((screens ? screens->ForceQuit() : void()), ...); };
    UIMultiScenePanel::CloseMultiPanel();
    quit(UICharStatusPanel::Instance, UINotification::Instance);
    UITopPanel::Instance->SetTopPanelMode(TopPanelMode::Hide);
    quit(UISettings::Instance, UIBillPayment::Instance, UICharUpgrade::Instance, UIGameStore::Instance, IAPManager::Instance,
         UIActionChoice::Instance, UIEventClicker::Instance);
    UIControl::LayerControl->ForceQuitFlowCache();
    quit(UIItemInventory::Instance, UIAdventureCampaign::Instance, UIAdventurePanel::Instance, UIEventPanel::Instance);
    // What plays over the whole screen and takes its taps.
    quit(ActionAnimation::Instance, UINotification::Instance);
    // Without CharData, ExecuteNextClientAction knows that the player has left and plays nothing
    // more.
    SinglePlayerData::Instance->ClearData();
    if (TutorialManager::Instance) TutorialManager::Instance->ForceClose();
    // The battle is left while its scene is still there; UnloadBattleScene follows below.
    if (BattleEventManager::Instance) BattleEventManager::Instance->Battle().ExitBattle();
    // What was still under way, a fade, a pause, a page of an event, belongs to these scenes and ends with them.
    UnloadHomeScene({});
    UnloadGuildModeScene({});
    UnloadBattleScene({});
    LogInRoutine.Stop();
    PlaybackRoutine.Stop();
    NewLogInRoutine.Stop();
    // Both wait for the next OnActionPhaseStart. Left in place, they would run in the next game
    // that is opened.
    PromptReviewAction = nullptr;
    ActionPhaseStartAction = nullptr;
}

// ---- as time goes by ----

bool GameFlow::CanReloginNow() {
    return !(TutorialManager::Instance && TutorialManager::Instance->IsTutorialOngoing()) && !BattleSceneUI::IsBattleUIActive() &&
           !AdWatchOption::IsPanelActive() && !AdWatchOptionRandom::IsPanelActive() && !UIEndingPanel::IsEndingActive();
}

Task GameFlow::AskForNewLogIn() {
    // The question waits for a free moment and isn't dropped. If the day goes on first,
    // ExecuteNextClientAction stops this wait, and OnActionPhaseStart begins it again.
    co_await Until(CanReloginNow);
    Popup::PopupMessage(Localization::Get("AlertTitle_Relogin"), Localization::Get("OnServerDayChange"),
                        [this] { ForceReturnStartMenu({}); });
}

namespace {

// The random reward shows beside home and office, once the guide has said all. It comes only when nothing lies over them,
// and then stays below what opens.
bool MayOfferReward() {
    // The last step of the guide: at step 4 there is no offer yet, at step 5 there may be one.
    constexpr int guided = 4;
    if (Server().playerInfo.PLY_TUTO_STEP <= guided) return false;
    if (TutorialManager::Instance && TutorialManager::Instance->IsTutorialOngoing()) return false;
    if (UIEndingPanel::IsEndingActive() || (!UIHomeScene::IsHomeSceneActive() && !UIOfficeScene::IsOfficeSceneActive())) return false;
    const UIControl* top = UIControl::LayerControl->Current();
    return AdWatchOptionRandom::IsMiniTabShown() || top == UIHomeScene::Instance.Get() || top == UIOfficeScene::Instance.Get();
}

}  // namespace

Task GameFlow::UpdateBySecond() {
    constexpr int playTimeStep = 5;
    Settings& settings = TheEngine().Settings;
    // The pause stands in the step of the loop, so the first round runs at once. There is no end
    // but that of stopping the task.
    for (;; co_await Seconds(1)) {
        UITopPanel::Instance->UpdateMonthCard();
        UpdateGachaMarker();
        if (UIGameStore::Instance) UIGameStore::Instance->UpdateMonthCardTimer();
        AdWatchOptionRandom::UpdateMiniTab(MayOfferReward());
        // Rounds down to full steps of five minutes. After 850 seconds, 850 / 300 gives 2, and so
        // 10 minutes.
        const int minutes = playTimeStep * static_cast<int>(TheEngine().Time() / (playTimeStep * 60));
        // The setting holds the highest mark so far, so each is logged once. With 10 stored,
        // nothing happens until 900 seconds make it 15.
        if (settings.GetInt("TotalPlayTime") < minutes) {
            settings.Set("TotalPlayTime", minutes);
            LogEventManager::LogEvent_PlayTimeFiveMinuteInterval(ToText(minutes));
        }
    }
}

void GameFlow::OnStep(float seconds) {
    GameManager::OnStep(seconds);
    // Follows each step of the engine, not the task above, and is spared while the panel is
    // hidden.
    if (UITopPanel::Instance && UITopPanel::Instance->IsPanelShown()) UITopPanel::Instance->UpdateStaminaTargetValue(GetCurrentStamina());
}

void GameFlow::OnPaused(bool paused) {
    // Before an account is opened there is nothing to remind of, and the running task tells that
    // one is. Coming back from the pause does nothing here.
    if (paused && AdManager::AllowLocalNotification && UpdateBySecRoutine.Running()) SetLocalNoteOnApplication();
}

void GameFlow::OnQuit() {
    if (UpdateBySecRoutine.Running()) SetLocalNoteOnApplication();
}

}  // namespace sorvane
