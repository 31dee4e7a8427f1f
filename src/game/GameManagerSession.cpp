/*
 * Records the player's choices and uploads them in batches. New choices collect in GameActions;
 * sending moves them to AwaitSyncActions, where they stay until the server confirms them, so a
 * failed batch can be repeated unchanged. CurrentSessionSendStatus is Idle, Sending, or
 * AwaitFailResponse while the player is asked whether to try again. A success sends what has
 * collected meanwhile and, once nothing is left, runs the action that waits. A failure leads to
 * that question or back to the login screen.
 */
#include "engine/Device.h"
#include "engine/Engine.h"
#include "foundation/Log.h"
#include "game/Requests.h"
#include "model/VersionData.h"
#include "server/client/CharacterReplies.h"
#include "server/client/ClientData.h"
#include "tables/GameText.h"
#include "tables/Localization.h"
#include "ui/Confirmation.h"
#include "ui/Popup.h"
#include "ui/UINotification.h"

namespace sorvane {

namespace {

constexpr int SyncQueueLimit = 10;  // choices that may wait

// Null when there is no session, but SinglePlayerData::Instance itself must exist. The pointer
// leads into the player's data and should not be kept across calls that may replace the session.
CharGameSession* CurrentSession() {
    auto& session = SinglePlayerData::Instance->GameSession;
    return session ? &*session : nullptr;
}

}  // namespace

// ---- recording ----

CharGameSession GameManagerSession::CreateGameSession(const CharData& charData, int actionCount) const {
    CharGameSession session;
    session.CharID = charData.CharID;
    const ServerData& data = Server();
    // Data version 12 with app version 1.4 gives 12-1.4; without version data the first part is 0.
    session.VersionID = ToText(data.VersionData ? data.VersionData->Version : 0) + "-" + TheEngine().Device.AppVersion;
    session.ActionCompleted = actionCount;
    return session;
}

// Needs a session and a character. The reference leads into GameActions, so fill in the rest
// before another action is added or the session is sent, which moves the list away.
GameAction& GameManagerSession::AddAction(GameActionType type, ActionType actionType, int value1, int value2, int value3) {
    SinglePlayerData& player = *SinglePlayerData::Instance;
    GameAction& action = player.GameSession->GameActions.emplace_back();
    action.Type = type;
    action.GameDayPhase = player.CharData->CurrentDayPhase;
    action.ActionType = actionType;
    action.ElapseDay = player.CharData->DayElapsed;
    action.Value1 = value1, action.Value2 = value2, action.Value3 = value3;
    // Counted from the last sync and not from the start of the game.
    action.GameActionTime = static_cast<float>(TheEngine().RealTime() - Game().LastSyncTime);
    return action;
}

GameAction& GameManagerSession::AddMidTurnAction(MidTurnActionType type, int value1, int value2, ActionType actionType) {
    GameAction& action = AddAction(GameActionType::MidTurnActions, actionType, value1, value2);
    action.MidTurnActionType = type;
    return action;
}

void GameManagerSession::UpdateGameTurnAction(Done nextAction, ActionType actionType, int value1, int value2, int value3) {
    CharData& character = Character();
    // The first choice of a type sets its value and, unless it is WorkHard, raises NotWorkingCount
    // by one; the same type again changes neither. The range rests on the order of ActionType. The
    // action is recorded below in either case.
    if (!character.ActionTaken.contains(static_cast<int>(actionType)) && actionType >= ActionType::WorkHard &&
        actionType <= ActionType::Mediation) {
        character.ActionTaken[static_cast<int>(actionType)] = value1;
        if (actionType != ActionType::WorkHard) ++character.NotWorkingCount;
    }
    AddAction(GameActionType::GameTurnActon, actionType, value1, value2, value3);
    SendCurrentSession(std::move(nextAction));
}

// ---- sending ----

bool GameManagerSession::IsSessionSyncIdle() const {
    // Sending is not idle, which keeps a second upload from starting while one is on its way.
    if (CurrentSessionSendStatus != SessionSendStatus::AwaitFailResponse) return CurrentSessionSendStatus == SessionSendStatus::Idle;
    // Another question took the place of the one whether to try again: who goes on tries again.
    return !Confirmation::Instance || !UIControl::LayerControl->IsPageOpen(*Confirmation::Instance);
}

bool GameManagerSession::HasReachSyncQueueLimit(const CharGameSession& currentSession) {
    // Counts unanswered and new choices together: 4 waiting and 6 new are still within the limit,
    // one more makes the sync a forced one.
    return currentSession.AwaitSyncActions.size() + currentSession.GameActions.size() > SyncQueueLimit;
}

int GameManagerSession::GetCurrentCharActionCount() {
    // Gives -1 without a character, or when the server's data has no record of it.
    const auto& character = SinglePlayerData::Instance->CharData;
    const dbPlayerCharacter* record = character ? Server().FindCharacter(character->CharID) : nullptr;
    return record ? record->PCR_ActionCount : -1;
}

void GameManagerSession::SendCurrentSession(Done nextAction, bool knownToBeUrgent, AdGoldSessionSync type, bool payGold) {
    const CharGameSession& session = *CurrentSession();
    IsForceSessionSync = IsForceSyncMode || knownToBeUrgent || HasReachSyncQueueLimit(session);
    // Kept until the next new batch leaves. A call without a payment does not wipe one that waits.
    if (type != AdGoldSessionSync::None) nextPayment_ = {type, payGold};
    if (IsSessionSyncIdle()) {
        if (session.GameActions.empty() && session.AwaitSyncActions.empty()) {
            if (Game().IsInternalTest) UINotification::AddNoficationRequest("Attempt to Sync GameSession with no AwaitSyncActions");
            return OnSendSessionSuccess(0);
        }
        // Drops what an earlier answer left unplayed, so the queue holds just what the coming one
        // brings.
        Game().ClearClientActoinQueue();
        SendGameSessionSync();
    }
    // An empty action leaves the waiting one in place. The retry after a failure relies on this,
    // as it passes none.
    if (nextAction) OnSendSessionNextAction = std::move(nextAction);
    // While the player is asked whether to try again, nothing may lie over the question.
    if (CurrentSessionSendStatus == SessionSendStatus::Sending) LoadPanel::SessionSyncLoadingPanel("請稍候", "資料傳送中");
}

// What was sent and not answered goes out again as it was, so that the server knows it. All else waits until then.
void GameManagerSession::SendGameSessionSync() {
    CharGameSession& session = *CurrentSession();
    // With 3 new choices and nothing unanswered, the 3 move over and GameActions is empty; a
    // fourth made during the upload waits there. The payment moves with its batch, so a retry
    // repeats the same payment and a later one stays for the next batch.
    if (session.AwaitSyncActions.empty()) {
        session.AwaitSyncActions = std::exchange(session.GameActions, {});
        sentPayment_ = std::exchange(nextPayment_, {});
    }
    // Read anew from the server's record for each upload, a retry included.
    session.ActionCompleted = GetCurrentCharActionCount();
    // The copy goes out without the choices made since, while the session itself keeps them for
    // the next batch.
    CharGameSession upload = session;
    upload.GameActions.clear();
    const std::string json = ToJson(upload);
    NetworkManager& network = Network();
    const int version = NetworkManager::GetClientLogicVersion();
    const bool isOld = network.IsOldLogicVersion();
    CurrentSessionSendStatus = SessionSendStatus::Sending;
    // Generic because the two refresh requests answer with different types. It closes the loading
    // panel that both cases open below.
    const auto onRefresh = [this](const auto& reply) {
        LoadPanel::OnLoadingEnd();
        if (reply.Result == ResultEnum::Success) Game().Show(GameChange::Diamonds);
        OnSessionSyncReply(reply, reply.breedData);
    };
    // The payment of the batch decides which request carries it; without one it goes out as a
    // plain character action.
    switch (sentPayment_.For) {
        case AdGoldSessionSync::EventRefresh:
            LoadPanel::StartLoadingPanel("Refresh Event", "資料傳送中");
            return network.UpdateCharacterAction_Breed_RefreshEvent(onRefresh, session.CharID, json, sentPayment_.WithGold, version, isOld);
        case AdGoldSessionSync::ActionChoice:
            LoadPanel::StartLoadingPanel("Refresh Action Choice", "資料傳送中");
            return network.UpdateCharacterAction_Breed_RefreshEventSelection(onRefresh, session.CharID, json, sentPayment_.WithGold,
                                                                             version, isOld);
        default:
            network.UpdateCharacterAction(
                [this](const UpdateCharacter_Breed_ActionReplyobj& reply) { OnSessionSyncReply(reply, reply.breedData); }, session.CharID,
                json, version, isOld);
    }
}

// ---- the answer ----

void GameManagerSession::OnSessionSyncReply(const BaseReplyObj& reply, const Reply_CharacterBreedData& breedData) {
    if (reply.Result != ResultEnum::Success) return OnSendSessionFail(reply.Error);
    // The count is copied, since the reply may be gone when the tables are done. Success is
    // reported after that, so no further batch leaves before this answer has been taken in.
    Game().TakeBreedData(breedData, [this, count = breedData.success_actioncount] { OnSendSessionSuccess(count); });
}

void GameManagerSession::OnSendSessionSuccess(int replyActionCount) {
    FailSyncCount = 0;
    CurrentSessionSendStatus = SessionSendStatus::Idle;
    LoadPanel::OnBGSyncEnd();
    CharGameSession* session = CurrentSession();
    // The session may have gone while the answer was on its way; then there is nothing to settle.
    if (!session) return LoadPanel::OnLoadingEnd();
    session->ActionCompleted += replyActionCount;
    // Emptied here and not at sending, because a failed batch must still be there for the retry.
    session->AwaitSyncActions.clear();
    if (!session->GameActions.empty()) {
        // Chosen while the upload was on its way. What its answer brought plays before theirs.
        LoadPanel::SessionSyncLoadingPanel("請稍候", "資料傳送中");
        // Leaves before the waiting action runs. That action has to wait until a success finds no
        // new choices.
        return SendGameSessionSync();
    }
    IsForceSessionSync = false;
    LoadPanel::OnLoadingEnd();
    RunOnce(OnSendSessionNextAction);
}

// Resets the state of sending, but not the recorded choices. The waiting action is dropped so that
// it does not run for another session.
void GameManagerSession::DropSession() {
    OnSendSessionNextAction = nullptr;
    CurrentSessionSendStatus = SessionSendStatus::Idle;
    FailSyncCount = 0;
    nextPayment_ = {};
}

void GameManagerSession::OnSendSessionFail(APIError error) {
    LoadPanel::OnLoadingEnd();
    LoadPanel::OnBGSyncEnd();
    // A failure that names an error cannot be retried here: the player gets a message and returns
    // to the login screen. A failure with NoError goes on to the question below.
    if (error != APIError::NoError) {
        CurrentSessionSendStatus = SessionSendStatus::Idle;
        std::string message = GameText::GetAPIError(error);
        const std::string again = "\n" + Localization::Get("請重新登入");
        // Internal tests also see the completed count and the batch that was refused.
        if (const CharGameSession* session = CurrentSession(); session && Game().IsInternalTest)
            message +=
                "[AC: " + ToText(session->ActionCompleted) + "]" + again + "\n" + GameText::LogGameActions(session->AwaitSyncActions);
        else
            message += again;
        return Popup::PopupMessage(Localization::Get("角色行動同步失敗"), message, [error] { Game().ForceReturnLoginScreen({}, error); });
    }
    // Not Idle, so that other callers hold back their uploads while the question is open.
    CurrentSessionSendStatus = SessionSendStatus::AwaitFailResponse;
    // The count goes up as the title is built, so the first failure shows 1; a success sets it
    // back to 0.
    Confirmation::StartConfirmationWindow(
        Localization::Format("資料上傳失敗 [{0}次]", {ToText(++FailSyncCount)}),
        GameText::GetAPIError(error) + "\n" + Localization::Get("Retry Connection?"),
        [this] {
            // Must come before the call: if the window still counts as open, AwaitFailResponse
            // would not pass as idle and nothing would be sent. The batch is still in
            // AwaitSyncActions and goes out again.
            CurrentSessionSendStatus = SessionSendStatus::Idle;
            SendCurrentSession({}, true);
        },
        [error] { Game().ForceReturnLoginScreen({}, error); });
}

// ---- before other pages open ----

void GameManagerSession::ForceSyncGameSession(Done onSuccess) {
    const CharGameSession* session = CurrentSession();
    if (!session) return Run(std::move(onSuccess));
    if (IsSessionSyncIdle()) {
        // Nothing recorded and nothing unanswered: the caller can go on at once.
        if (session->GameActions.empty() && session->AwaitSyncActions.empty()) return Run(std::move(onSuccess));
        return SendCurrentSession(std::move(onSuccess), true);
    }
    if (CurrentSessionSendStatus != SessionSendStatus::Sending || IsForceSessionSync) return;
    // An upload that ran quietly becomes a forced one: the panel goes up, and onSuccess takes the
    // place of the action that waited.
    LoadPanel::StartLoadingPanel("Force Sync Session", "資料傳送中");
    IsForceSessionSync = true;
    OnSendSessionNextAction = std::move(onSuccess);
}

void GameManagerSession::DeferedLoadScreenAction(const std::string& loadMessage, Done nextAction) {
    // Starts no upload of its own, unlike ForceSyncGameSession. When idle the action runs at once,
    // even if choices are still unsent; otherwise it replaces the waiting one.
    if (IsSessionSyncIdle()) return Run(std::move(nextAction));
    if (CurrentSessionSendStatus == SessionSendStatus::Sending) LoadPanel::StartLoadingPanel(loadMessage, "資料傳送中");
    OnSendSessionNextAction = std::move(nextAction);
}

void GameManagerSession::SendLeftOverSession(CharGameSession& session, Done onSuccess, Fail onFail) {
    // Choices already sent come first and the unsent ones after them, which keeps the order in
    // which they were made.
    session.AwaitSyncActions.insert(session.AwaitSyncActions.end(), session.GameActions.begin(), session.GameActions.end());
    session.GameActions.clear();
    if (session.AwaitSyncActions.empty()) {
        if (Game().IsInternalTest) UINotification::AddNoficationRequest("Leftover  GameSession with no AwaitSyncActions");
        return Run(std::move(onSuccess));
    }
    NetworkManager& network = Network();
    network.UpdateCharacterAction(Ask<UpdateCharacter_Breed_ActionReplyobj>(
                                      F::UpdateCharacterAction_Breed, "角色行動資料", [=](const auto&) { Run(onSuccess); },
                                      [=](F func, APIError error) {
                                          // Without a named error the caller's onFail decides.
                                          // With one, the player is told and the game goes on
                                          // through onSuccess, as though the choices had been
                                          // taken.
                                          if (error == APIError::NoError) return Run(onFail, func, error);
                                          Popup::PopupMessage(
                                              Localization::Get("角色行動同步出現異常記錄。"),
                                              GameText::GetAPIError(error) + "\n" + Localization::Get("清除異常資料並繼續遊戲"), onSuccess);
                                      }),
                                  session.CharID, ToJson(session), NetworkManager::GetClientLogicVersion(), network.IsOldLogicVersion());
}

// ---- from the server anew ----

void GameManagerSession::InstantReloadGameSession(int pcrID, Done onFail) {
    // Asked twice: before the request, to spare it for an unknown character, and after it, since
    // the new list may no longer hold the character. It captures the id by value and so stays
    // valid in the later callback.
    const auto isThere = [pcrID] { return Server().FindCharacter(pcrID) != nullptr; };
    if (!isThere()) return Run(std::move(onFail));
    Game().GetCharList([=](const auto&) { isThere() ? Game().StartLoadGame(pcrID) : Run(onFail); },
                       [=](APIRequestFunc, APIError) { Run(onFail); });
}

// Gives true on both paths, before the reload has finished. Without a character the player sees a
// message first and then returns to the start menu.
bool GameManagerSession::SessionReload() {
    if (const auto& character = SinglePlayerData::Instance->CharData)
        InstantReloadGameSession(character->CharID, [] { Game().ForceReturnStartMenu(); });
    else
        Popup::PopupMessage("", Localization::Get("網絡延誤，請重新登入"), [] { Game().ForceReturnStartMenu(); });
    return true;
}

}  // namespace sorvane
