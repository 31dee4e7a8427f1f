#include <algorithm>
#include <stdexcept>

#include "app/GameFlow.h"
#include "app/ValueNotes.h"
#include "foundation/Log.h"
#include "foundation/NumberText.h"
#include "model/APIError.h"
#include "model/CharacterValues.h"
#include "model/CombatCharData.h"
#include "model/CombatStats.h"
#include "model/CompanyData.h"
#include "model/FoundationTechData.h"
#include "model/GameData.h"
#include "model/GameDateEvent.h"
#include "model/GameDays.h"
#include "model/GameValues.h"
#include "model/GeneralActionData.h"
#include "model/HomeItemData.h"
#include "model/InnerStrengthData.h"
#include "model/SinglePlayerData.h"
#include "model/SpecialStrikeData.h"
#include "model/TournamentData.h"
#include "model/WorkHardAction.h"
#include "screens/battle/UILoseBattle.h"
#include "screens/characters/UICharStatusPanel.h"
#include "screens/common/UIBillPayment.h"
#include "screens/common/UIMultiScenePanel.h"
#include "screens/common/UITopPanel.h"
#include "screens/daily/UIActionChoice.h"
#include "screens/daily/UIAdventureRumor.h"
#include "screens/daily/UIDebtCrisis.h"
#include "screens/daily/UIEventPanel.h"
#include "screens/daily/UIHomeScene.h"
#include "screens/daily/UIOfficeScene.h"
#include "screens/menu/UIStartMenuCharSelect.h"
#include "screens/store/UIItemInventory.h"
#include "server/client/ClientData.h"
#include "tables/GameText.h"
#include "tables/Localization.h"
#include "ui/ActionAnimation.h"
#include "ui/Popup.h"
#include "ui/TouchParticle.h"
#include "ui/Transition.h"
#include "ui/TutorialManager.h"

namespace sorvane {

namespace {

void Queue(const std::string& message) { UINotification::AddNoficationRequest(message, NoteColor::System, false, CharValues::None, true); }
void Queue(SystemText text) { Queue(Localization::Get(text)); }

int FirstOf(const ClientAction& action) { return action.IntValues.empty() ? -1 : action.IntValues.front(); }

void TellSkillUp(const SkillUpValues& skillUp) {
    const GameData& tables = Tables();
    const auto tell = [](const std::string& name, const CharReward& reward) {
        UINotification::AddNoficationRequest(GameText::InsertValues(Localization::Get(SystemText::Home_MultiPurposeSkillUp), {name}),
                                             NoteColor::System, true, CharValues::FoundationTech);
        UINotification::AddNoficationRequest(GameText::GetRewardDescription(reward));
    };
    if (skillUp.Kind == 0) {
        if (const auto* skill = tables.GetFoundationTech(skillUp.ID)) tell(skill->TechniqueName, skill->SkillUpReward);
    } else if (skillUp.Kind == 1) {
        if (const auto* skill = tables.GetInnerStrength(skillUp.ID, true)) tell(skill->InnerStrengthName, skill->SkillUpReward);
    } else if (skillUp.Kind == 2) {
        if (const auto* skill = tables.GetSpecialStrike(skillUp.ID, true)) tell(skill->SpecialStrikeName, skill->SkillUpReward);
    }
}

void TellHomeImprovement(const HomeImprovementValues& improvement) {
    const HomeItemData* item = Tables().GetHomeItemByID(improvement.HomeItemID);
    const HomeItemLevel* bought = item ? item->GetLevel(improvement.Level) : nullptr;
    if (bought) Queue(GameText::InsertValues(Localization::Get("Home_ItemBought"), {bought->LevelName}));
    if (improvement.HomeItemID != GameValues::HomeItem_HouseID) return;
    Character().HomeItems[GameValues::HomeItem_HouseID] = improvement.Level;
    if (UIHomeScene::Instance) UIHomeScene::Instance->UpdateHomeSprite();
}

// A tournament that was won.
void TellTitle(const ClientAction& action) {
    const auto title = std::ranges::find(action.ValueUpdates, CharValues::TournamentRecord, &ValueUpdate::Type);
    const TournamentData* tournament = title == action.ValueUpdates.end() ? nullptr : Tables().GetTournament(title->Value);
    if (tournament) Queue(GameText::InsertValues(Localization::Get("Tournament_Champion"), {tournament->TournamentName}));
}

// What is told about the action that an entry shows.
void TellAction(const ClientAction& action) {
    using Clip = ActionAnimClip;
    const GameData& tables = Tables();
    const int id = FirstOf(action);
    const auto tellGeneral = [&](ActionType type, std::string GeneralActionData::*text) {
        const GeneralActionData* general = tables.GetGeneralActionByTypeID(type, id);
        if (general) Queue(general->*text);
        return general != nullptr;
    };
    constexpr auto usual = &GeneralActionData::RewardText, great = &GeneralActionData::GreatSuccessText;
    switch (action.ActionAnimationID) {
        case Clip::WorkHard:
        case Clip::WorkHardGS: {
            const WorkHardAction* work = tables.GetWorkHardAction(id);
            if (!work) return LogWarning("Invalid Worhard ID");
            return Queue(action.ActionAnimationID == Clip::WorkHard ? work->RewardText : work->GreatSuccessText);
        }
        case Clip::SlackOff: tellGeneral(ActionType::Slackoff, usual); return;
        case Clip::Mediation: tellGeneral(ActionType::Mediation, usual); return;
        case Clip::Leisure: tellGeneral(ActionType::Leisure, usual); return;
        case Clip::SlackOffGS: tellGeneral(ActionType::Slackoff, great); return;
        case Clip::MediationGS: tellGeneral(ActionType::Mediation, great); return;
        case Clip::TakeLeaveGS: tellGeneral(ActionType::TakeLeave, great); return;
        case Clip::LeisureGS: tellGeneral(ActionType::Leisure, great); return;
        case Clip::TakeLeave:
            if (tellGeneral(ActionType::TakeLeave, usual) && UIOfficeScene::Instance)
                UIOfficeScene::Instance->ToggleTakeLeaveButton(false, 1);
            return;
        case Clip::GetQuest: return Queue(SystemText::ActionResult_PartakeNewQuest);
        case Clip::GetQuestGS: return Queue(SystemText::ActionSuccess_CompleteQuest);
        case Clip::JobChange: return Queue(SystemText::ActionResult_JobChange);
        case Clip::JobChangeGS: return Queue(SystemText::ActionSuccess_JobChange);
        case Clip::SkillUp: return TellSkillUp(action.As<SkillUpValues>());
        case Clip::HomeImprovement: return TellHomeImprovement(action.As<HomeImprovementValues>());
        default: return;
    }
}

}  // namespace

// ---- the queue ----

void GameFlow::ClientActionExecuteSwitch() {
    if (!clientActionQueue.empty()) return ExecuteNextClientAction();
    const auto& character = SinglePlayerData::Instance->CharData;
    if (!character) return ForceReturnLoginScreen({}, APIError::NoError);
    InstantReloadGameSession(character->CharID, [this] { ForceReturnLoginScreen({}, APIError::NoError); });
}

void GameFlow::ExecuteClientAction(const std::vector<ClientAction>& clientActions) {
    clientActionQueue.insert(clientActionQueue.end(), clientActions.begin(), clientActions.end());
    ExecuteNextClientAction();
}

void GameFlow::ExecuteNextClientAction() {
    NewLogInRoutine.Stop();  // the day that goes on is finished first
    if (clientActionQueue.empty()) return OnCompleteClientActionQueue();
    if (!SinglePlayerData::Instance->CharData) return;  // the player left meanwhile
    const ClientAction action = std::move(clientActionQueue.front());
    clientActionQueue.pop_front();
    try {
        AddNotes(action);
        PlayClientAction(action);
    } catch (const std::out_of_range&) {
        LogError("A client action of type " + Name(action.Type) + " has only " + ToText(static_cast<int>(action.IntValues.size())) +
                 " values");
    }
}

void GameFlow::AddNotes(const ClientAction& action) {
    TellAction(action);
    if (action.ActionAnimationID == ActionAnimClip::SkillUp) {  // the strike has been named
        std::vector<ValueUpdate> others = action.ValueUpdates;
        std::erase_if(others, [](const ValueUpdate& update) { return update.Type == CharValues::SpecialStrike; });
        GameSystem::UpdateCharPermaValues(Tables(), Character(), action.ValueUpdates);
        return ValueNotes::CharValueUpdateNotificationsWithIndexValues(others, false);
    }
    if (action.Type != ClientActionType::DayConclusion) {
        ValueNotes::ClientActionValueUpdateWithIndexValues(action.ValueUpdates, false);
        return TellTitle(action);
    }
    Queue(SystemText::DayConclusion);
    ValueNotes::ClientActionValueUpdateHideIndex(action.ValueUpdates, false);
}

void GameFlow::PlayNotes(const char* source, Done NextAction) {
    UINotification::StartBlockScreenNotifications(std::move(NextAction));
    UINotification::PlayNextMessage(source);
}

void GameFlow::ResumeClientActionEventResolution() {
    PlayNotes("ClientAction - ResumeEventResolution", [this] { ExecuteNextClientAction(); });
}

void GameFlow::PlayClientAction(const ClientAction& action) {
    const Done next = [this] { ExecuteNextClientAction(); };
    const auto playNotes = [&] { PlayNotes("ClientAction - Defaults", next); };
    switch (action.Type) {
        case ClientActionType::WorkHardResult:
        case ClientActionType::GeneralActionResult:
        case ClientActionType::TakeLeaveResult:
            UINotification::StartBlockScreenNotifications([=, this, scene = action.SceneChange] { ClientActionSceneChange(scene, next); });
            return ActionAnimation::PlayActionAnimLoop(action.ActionAnimationID,
                                                       [] { UINotification::PlayNextMessage("ClientAction - General/Workhard"); });
        case ClientActionType::DebtCrisisStart: UIDebtCrisis::Instance->StartLatePaymentPanel(); return ExecuteNextClientAction();
        case ClientActionType::EndingStart: {
            const int character = Character().CharID;
            return PlayGameEndingSetup(action.IntValues, [=, this] {
                Transition::SetTransitionScreen(false);
                OnCharRaisingEndingComplete(character);
            });
        }
        case ClientActionType::ContentBlocker:
            ApplyCharDataCache(false);
            return Popup::PopupMessage("", ContentBlockMessage(), [this] {
                ForceReturnStartMenu([] { UIStartMenuCharSelect::Instance->SetCharCreationInvitation(); });
            });
        case ClientActionType::SetupNewGameDay: return StartNewDay(action);
        case ClientActionType::EventStart:
            return PlayNotes("ClientAction - EventStart", [this, event = action.As<EventStartValues>().EventID] {
                // The queue goes on when the options of the event are there.
                UIEventPanel::Instance->SetOnEventChoiceLoaded([this] { ExecuteNextClientAction(); }, true);
                StartGameEvent(event, ApplyCharDataCache(false).OngoingEventValue1);
            });
        case ClientActionType::BattleStart: return StartBattle(action);
        case ClientActionType::GenericBattleResolution: return LeaveBattle(action);
        case ClientActionType::EventBattleResolution: {
            const auto fought = action.As<EventBattleValues>();
            const GameEventData* event = Tables().GetEventData(fought.EventID);
            if (!event || !UIEventPanel::Instance) return playNotes();
            return UIEventPanel::Instance->SetupBattleEventResolution(*event, fought.OptionID, fought.OngoingOptions);
        }
        case ClientActionType::UseItem:
            static_cast<void>(action.IntValues.at(0));
            UINotification::StartBlockScreenNotifications([=, this] { OnUseSPItemAftermath(next); });
            TouchParticle::PlayUseItemPS();
            return UINotification::PlayNextMessage("ClientAction- UseItem");
        case ClientActionType::BillPayment:
            GetCacheCharData();
            UIBillPayment::UpdateMiniTab();
            return playNotes();
        case ClientActionType::UnvielExplorationEvent:
            if (const CharData* character = GetCacheCharData()) {
                UIMultiScenePanel::UpdateQuestPanel(*character);
                if (UIAdventureRumor::IsRumourPanelActive()) UIAdventureRumor::Instance->LoadRumorList(*character);
            }
            return playNotes();
        case ClientActionType::RefreshActionChoice: return RefreshActionChoice(action);
        case ClientActionType::GameDateEvent:
            if (const auto* date = Tables().GetGameDateEvent(action.IntValues.at(0))) Queue(date->Notification);
            return playNotes();
        case ClientActionType::AddNewTalents:
            if (const CharData* character = GetCacheCharData()) {
                UITopPanel::Instance->UpdateMoneyTargetValue(character->Cash());
                UITopPanel::Instance->UpdateExpTargetValue(character->Exp());
            }
            return playNotes();
        case ClientActionType::SceneChange: return ClientActionSceneChange(action.SceneChange, next);
        case ClientActionType::ForceReturnToLoginScreen:
        case ClientActionType::ForceReturnToStartMenu: return ReturnByForce(action);
        case ClientActionType::DayConclusion:
        case ClientActionType::QuestCompletion:
        case ClientActionType::EventResolution:
        case ClientActionType::TournamentResolution:
        case ClientActionType::RefreshEvent:
        case ClientActionType::DefaultRoute: return playNotes();
        default: LogError("Undefined Client Action Entry " + Name(action.Type));
    }
}

// ---- single entries ----

void GameFlow::StartNewDay(const ClientAction& action) {
    CharData& character = Character();
    const NewDayValues day = action.As<NewDayValues>();
    character.DayElapsed = day.DayElapsed;
    character.CompanyID = day.CompanyID;
    character.JobRank = day.JobRank;
    CurrentGameDate = GameSystem::FindGameDate(character.DayElapsed);
    if (CurrentGameDate.Date().Day == 1) SetNewActionAlert({ActionType::BookPurchase, ActionType::GetQuest, ActionType::JobChange});
    ClientActionSceneChange(
        action.SceneChange,
        [this] {
            if (!SinglePlayerData::Instance->CharData) return;  // the player left meanwhile
            const CharData& today = Character();
            const CompanyData* company = Tables().GetCompanyData(today.CompanyID);
            UIMultiScenePanel::UpdateQuestPanel(today);
            UINotification::StartBlockScreenNotifications([this] { ExecuteNextClientAction(); });
            if (UIOfficeScene::Instance) UIOfficeScene::Instance->RefreshOfficeJob(today);
            UIMultiScenePanel::DaySwitchAnimation(today.DayElapsed, CurrentGameDate, company ? company->Holidays : std::vector<int>(),
                                                  [] { UINotification::PlayNextMessage("ClientAction - SetupNewGameDay"); });
        },
        [this] { UITopPanel::Instance->UpdateGameDate(CurrentGameDate); });
}

void GameFlow::StartBattle(const ClientAction& action) {
    PlayNotes("ClientAction - BattleStart", [this, type = static_cast<BattleType>(action.IntValues.at(0))] {
        const CharData* character = GetCharDataCache(false);
        if (!character) return ForceReturnStartMenu({});
        ResetResumeBattleAttempCount();
        const Done next = [this] { ExecuteNextClientAction(); };
        if (type == BattleType::Tournament)
            StartNewBattle(type, character->OngoingBattleID, -1, {GameSystem::GenerateCombatCharData(*character, Tables(), false)}, next);
        else
            SetupEventBattle(character->OngoingBattle, character->OngoingBattleID, character->EventCombatSelection, next);
    });
}

void GameFlow::LeaveBattle(const ClientAction& action) {
    const bool hasWon = action.IntValues.at(0) == 1;
    Queue(hasWon ? SystemText::Combat_Win_MoodReward : SystemText::Combat_Loss_MoodReward);
    if (!hasWon) Queue(SystemText::Combat_Loss_Unconsious);
    PlayNotes("[Generic BattResolution]", [=, this, scene = action.SceneChange] {
        OnBattleNotificationEnd = [=, this] {
            ReturnFromGenericBattleResolution(scene, [=, this] {
                if (hasWon) return ExecuteNextClientAction();
                Queue(SystemText::Combat_Loss_DayChangeMemoryLoss);
                Queue(SystemText::Combat_Loss_DayChangeCarryOn);
                PlayNotes("[BattResolution Returned Home]", [this] { ExecuteNextClientAction(); });
            });
        };
        ToggleUniversalBlock(false);
        if (UILoseBattle::IsShown()) return UILoseBattle::Instance->PromptBattleSceneExit();
        ConfirmExitBattleScene();  // a battle that was given up before its scene opened
    });
}

void GameFlow::RefreshActionChoice(const ClientAction& action) {
    // A tap while the choices still slide in would begin a day whose news this step would cut off.
    UINotification::StartBlockScreenNotifications([this] { ExecuteNextClientAction(); });
    const Done next = [] { UINotification::PlayNextMessage("ClientAction - RefreshActionChoice"); };
    const auto kind = static_cast<ActionType>(action.IntValues.at(0));
    const CharData* character = GetCacheCharData();
    const std::vector<int>* selection = character ? Find(character->ActionSelection, kind) : nullptr;
    UIActionChoice* choice = UIActionChoice::Instance;
    if (!selection || !choice) return next();
    if (kind == ActionType::WorkHard) return choice->RefreshWorkHardTabs(*selection, next);
    if ((kind >= ActionType::Slackoff && kind <= ActionType::TakeLeave) || kind == ActionType::Leisure)
        return choice->RefreshGeneralActionTabs(*selection, next);
    LogWarning("Undefined Refresh Action Choice type");
    next();
}

void GameFlow::OnUseSPItemAftermath(Done OnSuccess) {
    const CharData& newest = NewestCharData();
    CharData& character = Character();
    const bool isOnLeave = newest.LabourLock == LabourStatus::NoPayLeave || newest.LabourLock == LabourStatus::PayLeave;
    UICharStatusPanel::RefreshAllIndexValues();
    Show(GameChange::Items, 0);
    // The server's record may be at home already; what counts is where the player still stands.
    if (!isOnLeave || character.CurrentDayPhase != GameDayPhase::OfficeStart) return Run(std::move(OnSuccess));
    character.CurrentDayPhase = GameDayPhase::HomeStart;
    UIMultiScenePanel::ForceUpdateCalender();
    if (UIItemInventory::Instance) UIItemInventory::Instance->ExitItemInventory();
    Queue(Localization::Get("OnUseHolidayItem"));
    PlayNotes("OnUseHolidayItem", [=, this] { TakeLeaveHomeTransitionEntry(OnSuccess); });
}

void GameFlow::ReturnByForce(const ClientAction& action) {
    const auto error = static_cast<APIError>(action.IntValues.at(0));
    std::string text = Localization::Get("系統須重新登入");
    if (action.IntValues[0] > 0)
        text += "\n" + (IsDefined(error) ? GameText::GetAPIError(error) + "\n" : "") + Localization::Get("請留意官方網頁及公告發佈");
    const Done leave = [this, type = action.Type] {
        if (type == ClientActionType::ForceReturnToLoginScreen)
            ForceReturnLoginScreen({}, APIError::NoError);
        else
            ForceReturnStartMenu({});
    };
    Popup::PopupMessage("", text, [=, this] { PlayNotes("ClientAction - Force Login/StartMenu", leave); });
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

// ---- its end ----

void GameFlow::OnCompleteClientActionQueue() {
    if (!SinglePlayerData::Instance->CharData) return;
    if (PlayFieldGuideObtainMessage([this] { OnCompleteClientActionQueue(); })) return;
    // A fight always leads home, also one that opened a working day.
    if (ApplyCharDataCache(false).CurrentDayPhase == GameDayPhase::OfficeStart && UIHomeScene::IsHomeSceneActive())
        return ClientActionSceneChange(SceneChangeAction::Office, [this] { OnActionPhaseStart(); });
    OnActionPhaseStart();
}

void GameFlow::OnActionPhaseStart() {
    const bool isNewServerDay = GetElapseDay() > ServerDay;
    if (!ActionPhaseStartAction && !isNewServerDay) RunOnce(PromptReviewAction);
    ToggleUniversalBlock(false);
    const auto action = std::exchange(ActionPhaseStartAction, nullptr);
    const auto& character = SinglePlayerData::Instance->CharData;
    if (!character) return LogWarning("Action Phase Start Action failed: charData not present");
    if (TutorialManager::Instance) TutorialManager::Instance->StartSinglePlayTutorialSwitch(*character);
    Run(action, character->CurrentDayPhase);
    NewLogInRoutine.Stop();
    if (isNewServerDay) NewLogInRoutine = StartTask(AskForNewLogIn());
}

}  // namespace sorvane
