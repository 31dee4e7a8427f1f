#include "engine/Device.h"
#include "engine/Engine.h"
#include "foundation/Log.h"
#include "game/Requests.h"
#include "model/VersionData.h"
#include "server/client/CharacterReplies.h"
#include "tables/GameText.h"
#include "ui/Confirmation.h"
#include "ui/Popup.h"

namespace sorvane {

CharGameSession GameManager::CreateGameSession(const CharData& charData, int ActionCount) const {
    CharGameSession session;
    session.CharID = charData.CharID;
    const ServerData& data = NetworkManager::Instance->serverData;
    session.VersionID = ToText(data.VersionData ? data.VersionData->Version : 0) + "-" + TheEngine().Device.AppVersion;
    session.ActionCompleted = ActionCount;
    return session;
}

void GameManager::UpdateGameTurnAction(Done NextAction, ActionType actionType, int value1, int value2, int value3) {
    SinglePlayerData& player = *SinglePlayerData::Instance;
    CharData& character = *player.CharData;
    if (!character.ActionTaken.contains(static_cast<int>(actionType)) && actionType >= ActionType::WorkHard &&
        actionType <= ActionType::Mediation) {
        character.ActionTaken[static_cast<int>(actionType)] = value1;
        if (actionType != ActionType::WorkHard) ++character.NotWorkingCount;
    }
    GameAction action;
    action.Type = GameActionType::GameTurnActon;
    action.GameDayPhase = character.CurrentDayPhase;
    action.ActionType = actionType;
    action.ElapseDay = character.DayElapsed;
    action.Value1 = value1, action.Value2 = value2, action.Value3 = value3;
    action.GameActionTime = static_cast<float>(TheEngine().Time() - LastSyncTime);
    player.GameSession->GameActions.push_back(action);
    SendCurrentSession(std::move(NextAction));
}

void GameManager::SendCurrentSession(Done NextAction, bool, AdGoldSessionSync, bool) {
    CharGameSession& session = *SinglePlayerData::Instance->GameSession;
    if (CurrentSessionSendStatus == SessionSendStatus::Idle) {
        session.AwaitSyncActions.insert(session.AwaitSyncActions.end(), session.GameActions.begin(), session.GameActions.end());
        session.GameActions.clear();
        if (session.AwaitSyncActions.empty()) return OnSendSessionSuccess(0);
        SendGameSessionSync(session);
        CurrentSessionSendStatus = SessionSendStatus::Sending;
    }
    if (NextAction) OnSendSessionNextAction = std::move(NextAction);
    LoadPanel::SessionSyncLoadingPanel("請稍候", "資料傳送中");
}

void GameManager::SendGameSessionSync(CharGameSession& session) {
    NetworkManager& network = *NetworkManager::Instance;
    if (const dbPlayerCharacter* record = network.serverData.FindCharacter(session.CharID))
        session.ActionCompleted = record->PCR_ActionCount;
    clientActionQueue = {};
    network.UpdateCharacterAction(
        [this](const UpdateCharacter_Breed_ActionReplyobj& reply) {
            if (reply.Result != ResultEnum::Success) return OnSendSessionFail(reply.Error);
            UpdateCSVPart(reply.breedData.PartUpdate, [this, breed = reply.breedData] {
                ParseClientActionJson(breed.clientActionsJson);
                OnSendSessionSuccess(breed.success_actioncount);
            });
        },
        session.CharID, ToJson(session), NetworkManager::GetClientLogicVersion(), network.IsOldLogicVersion());
}

void GameManager::OnSendSessionSuccess(int replyActionCount) {
    FailSyncCount = 0;
    CurrentSessionSendStatus = SessionSendStatus::Idle;
    LoadPanel::OnBGSyncEnd();
    CharGameSession& session = *SinglePlayerData::Instance->GameSession;
    session.ActionCompleted += replyActionCount;
    session.AwaitSyncActions.clear();
    if (!session.GameActions.empty()) return;
    LoadPanel::OnLoadingEnd();
    RunOnce(OnSendSessionNextAction);
}

void GameManager::OnSendSessionFail(APIError error) {
    LoadPanel::OnLoadingEnd();
    LoadPanel::OnBGSyncEnd();
    if (error != APIError::NoError) {
        CurrentSessionSendStatus = SessionSendStatus::Idle;
        return Popup::PopupMessage("角色行動同步失敗", GameText::GetAPIError(error) + "\n請重新登入",
                                   [this, error] { ForceReturnLoginScreen({}, error); });
    }
    CurrentSessionSendStatus = SessionSendStatus::AwaitFailResponse;
    Confirmation::StartConfirmationWindow(
        "資料上傳失敗 [" + ToText(++FailSyncCount) + "次]", GameText::GetAPIError(error) + "\nRetry Connection?",
        [this] {
            CurrentSessionSendStatus = SessionSendStatus::Idle;
            SendCurrentSession({}, true);
        },
        [this, error] { ForceReturnLoginScreen({}, error); });
}

void GameManager::ParseClientActionJson(const std::string& input) {
    const auto texts = FromJson<std::vector<std::string>>(input);
    if (!texts) return;
    for (const std::string& text : *texts) {
        try {
            if (auto action = ClientAction::ParseDataString(text)) clientActionQueue.push(std::move(*action));
        } catch (const JsonError& error) {
            LogError(std::string("A client action cannot be read: ") + error.what());
        }
    }
    GetCharDataCache(false);
}

}  // namespace sorvane
