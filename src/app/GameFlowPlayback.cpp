#include "app/GameFlow.h"
#include "foundation/Log.h"
#include "model/CharacterValues.h"
#include "model/GameData.h"
#include "model/GameDays.h"
#include "model/GameEventData.h"
#include "model/GeneralActionData.h"
#include "model/SinglePlayerData.h"
#include "model/WorkHardAction.h"
#include "screens/common/UITopPanel.h"
#include "screens/daily/UIOfficeScene.h"
#include "tables/GameText.h"
#include "tables/Localization.h"
#include "ui/Popup.h"
#include "ui/Transition.h"
#include "ui/TutorialManager.h"
#include "ui/UINotification.h"

namespace sorvane {

namespace {

void Queue(const std::string& message) { UINotification::AddNoficationRequest(message, NoteColor::System, false, CharValues::None, true); }

std::string TextOf(const ClientAction& action) {
    const int id = action.IntValues.empty() ? -1 : action.IntValues.front();
    const GameData& tables = *GameData::Instance();
    const WorkHardAction* work = tables.GetWorkHardAction(id);
    switch (action.ActionAnimationID) {
        case ActionAnimClip::WorkHard: return work ? work->RewardText : "";
        case ActionAnimClip::WorkHardGS: return work ? work->GreatSuccessText : "";
        default: return "";
    }
}

}  // namespace

void GameFlow::ClientActionExecuteSwitch() {
    if (!clientActionQueue.empty()) return ExecuteNextClientAction();
    if (!SinglePlayerData::Instance->CharData) return ForceReturnLoginScreen({}, {});
    const int id = SinglePlayerData::Instance->CharData->CharID;
    GetCharList([=, this](const auto&) { StartLoadGame(id, nullptr); },
                [this](APIRequestFunc, APIError) { ForceReturnLoginScreen({}, {}); });
}

void GameFlow::PlayNotes(Done NextAction) {
    UINotification::StartBlockScreenNotifications(std::move(NextAction));
    UINotification::PlayNextMessage("ClientAction");
}

void GameFlow::ExecuteNextClientAction() {
    if (clientActionQueue.empty()) return OnCompleteClientActionQueue();
    const ClientAction action = std::move(clientActionQueue.front());
    clientActionQueue.pop();
    if (const std::string text = TextOf(action); !text.empty()) Queue(text);
    if (action.Type == ClientActionType::DayConclusion) Queue(Localization::Get(SystemText::DayConclusion));
    CharData& character = *SinglePlayerData::Instance->CharData;
    GameSystem::UpdateCharPermaValues(*GameData::Instance(), character, action.ValueUpdates);
    for (const ValueUpdate& update : action.ValueUpdates)
        if (update.Value != 0)
            UINotification::AddNoficationRequest(GameText::GetCharValue(update.Type) + GameText::ValuePlus(update.Value),
                                                 update.Value > 0 ? NoteColor::Beneficial : NoteColor::Detrimental, false, update.Type,
                                                 true);
    const Done next = [this] { ExecuteNextClientAction(); };
    switch (action.Type) {
        case ClientActionType::WorkHardResult:
        case ClientActionType::GeneralActionResult:
        case ClientActionType::TakeLeaveResult: return PlayNotes([=, this] { ClientActionSceneChange(action.SceneChange, next, {}); });
        case ClientActionType::SetupNewGameDay:
            character.DayElapsed = action.IntValues.at(0);
            character.CompanyID = action.IntValues.at(1);
            character.JobRank = action.IntValues.at(2);
            CurrentGameDate = GameSystem::FindGameDate(character.DayElapsed);
            return ClientActionSceneChange(
                action.SceneChange, [=, this] { PlayNotes(next); }, [this] { UITopPanel::Instance->UpdateGameDate(CurrentGameDate); });
        case ClientActionType::EventStart:
            return PlayNotes([=, this] { StartGameEvent(action.IntValues.at(0), ApplyCharDataCache(false).OngoingEventValue1); });
        case ClientActionType::SceneChange: return ClientActionSceneChange(action.SceneChange, next, {});
        default: return PlayNotes(next);
    }
}

// Until the event panel stands, the first answer is taken.
void GameFlow::StartGameEvent(int EventID, int ExtraValue) {
    const CharData& character = *SinglePlayerData::Instance->CharData;
    const GameEventData* event = GameData::Instance()->GetEventData(EventID);
    const int option = character.OngoingEventOptions.empty() ? 0 : character.OngoingEventOptions.front();
    Popup::PopupMessage(event ? event->EventName : "", "...", [=, this] {
        UpdateGameTurnAction([this] { ClientActionExecuteSwitch(); }, ActionType::OfficeEvent, EventID, option, ExtraValue);
    });
}

void GameFlow::ClientActionSceneChange(SceneChangeAction SceneChange, Done NextAction, Done MidTransitionAction) {
    if (SceneChange == SceneChangeAction::None) return Run(std::move(NextAction));
    LoadHomeOfficeScene([=, this] {
        Transition::SetTransitionScreen(true, [=, this] {
            OpenScene(SceneChange);
            Run(MidTransitionAction);
        });
        Transition::SetTransitionScreen(false, NextAction);
    });
}

void GameFlow::OnCompleteClientActionQueue() {
    ApplyCharDataCache(false);
    OnActionPhaseStart();
}

void GameFlow::OnActionPhaseStart() {
    if (!SinglePlayerData::Instance->CharData) return;
    const CharData& character = *SinglePlayerData::Instance->CharData;
    if (TutorialManager::Instance) TutorialManager::Instance->StartSinglePlayTutorialSwitch(character);
    RunOnce(ActionPhaseStartAction, character.CurrentDayPhase);
}

}  // namespace sorvane
