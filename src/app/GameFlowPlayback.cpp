/*
 * Plays what the server has made of the player's choice, as a queue of entries. Each entry is
 * taken out, its notes are queued, and then it is shown in parts, such as an animation, a row of
 * notes or a change of scene, with the task waiting for the end of each. A page that takes over,
 * such as an event, leaves the task waiting until ExecuteNextClientAction replaces it with a new
 * one for the rest of the queue. When the queue is empty, OnActionPhaseStart hands the day back to
 * the player. All this needs CharData; without it the player has left, and the playback doesn't
 * start.
 */
#include <algorithm>

#include "app/GameFlow.h"
#include "app/ValueNotes.h"
#include "engine/Signal.h"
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

// The character's log keeps it, as it keeps no note without a subject.
void Queue(const std::string& message) {
    UINotification::AddNoficationRequest(message, NoteColor::System, false, CharValues::EventRecord, true);
}
void Queue(SystemText text) { Queue(Localization::Get(text)); }

// An entry without values gives -1, which goes into the lookups like an id that doesn't exist.
int FirstOf(const ClientAction& action) { return action.IntValues.empty() ? -1 : action.IntValues.front(); }

void TellSkillUp(const ClientAction& action) {
    const auto skillUp = action.As<SkillUpValues>();
    const GameData& tables = Tables();
    // Names the martial art. The reward is described from the tables only if the entry brings no
    // updates, so that it isn't told twice.
    const auto tell = [&action](const std::string& name, const CharReward& reward) {
        UINotification::AddNoficationRequest(GameText::InsertValues(Localization::Get(SystemText::Home_MultiPurposeSkillUp), {name}),
                                             NoteColor::System, true, CharValues::FoundationTech);
        if (action.ValueUpdates.empty()) UINotification::AddNoficationRequest(GameText::GetRewardDescription(reward));  // else they tell it
    };
    // Kind says in which table the ID is to be looked up: 7 with Kind 1 is an inner strength, with
    // Kind 2 a special strike. Another Kind or an unknown ID tells nothing.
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
    // Level is the one before the purchase. With Level 2, the note names level 3.
    const HomeItemLevel* bought = item ? item->GetLevel(improvement.Level + 1) : nullptr;
    if (bought) Queue(GameText::InsertValues(Localization::Get("Home_ItemBought"), {bought->LevelName}));
    // Only the house changes the picture of the home; other items are done with their note.
    if (improvement.HomeItemID != GameValues::HomeItem_HouseID) return;
    // The home that is left. The change of values that comes with the entry leads to the next one.
    Character().HomeItems[GameValues::HomeItem_HouseID] = improvement.Level;
    if (UIHomeScene::Instance) UIHomeScene::Instance->UpdateHomeSprite();
}

// A tournament that was won.
void TellTitle(const ClientAction& action) {
    // The value of the first such update is the ID of the tournament. Entries without one pass
    // through silently, so AddNotes can call this without looking first.
    const auto title = std::ranges::find(action.ValueUpdates, CharValues::TournamentRecord, &ValueUpdate::Type);
    const TournamentData* tournament = title == action.ValueUpdates.end() ? nullptr : Tables().GetTournament(title->Value);
    if (!tournament) return;
    Queue(GameText::InsertValues(Localization::Get("Tournament_Champion"), {tournament->TournamentName}));
    if (!tournament->OnCompleteMessage.empty()) Queue(tournament->OnCompleteMessage);
}

// What is told about the action that an entry shows.
void TellAction(const ClientAction& action) {
    using Clip = ActionAnimClip;
    const GameData& tables = Tables();
    const int id = FirstOf(action);
    // The pointer to a member picks the text, for a usual or a great success, so one lookup serves
    // both. The answer tells whether the action was found.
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
            // The button is switched off only for an action that the tables know, and only while
            // the office is there.
            if (tellGeneral(ActionType::TakeLeave, usual) && UIOfficeScene::Instance)
                UIOfficeScene::Instance->ToggleTakeLeaveButton(false, 1);
            return;
        case Clip::GetQuest: return Queue(SystemText::ActionResult_PartakeNewQuest);
        case Clip::GetQuestGS: return Queue(SystemText::ActionSuccess_CompleteQuest);
        case Clip::JobChange: return Queue(SystemText::ActionResult_JobChange);
        case Clip::JobChangeGS: return Queue(SystemText::ActionSuccess_JobChange);
        case Clip::SkillUp: return TellSkillUp(action);
        case Clip::HomeImprovement: return TellHomeImprovement(action.As<HomeImprovementValues>());
        // Other clips have no text of their own. Their entries are told by the value updates
        // alone.
        default: return;
    }
}

}  // namespace

// ---- the queue ----

void GameFlow::ClientActionExecuteSwitch() {
    // What is still in the queue goes on first. Only with nothing left is the session loaded anew,
    // and that needs a character; without one the way leads to the title.
    if (!clientActionQueue.empty()) return ExecuteNextClientAction();
    const auto& character = SinglePlayerData::Instance->CharData;
    if (!character) return ForceReturnLoginScreen({}, APIError::NoError);
    InstantReloadGameSession(character->CharID, [this] { ForceReturnLoginScreen({}, APIError::NoError); });
}

void GameFlow::ExecuteClientAction(const std::vector<ClientAction>& clientActions) {
    // New entries go behind those that still wait, as after an event: with B and C left, D is
    // played third.
    clientActionQueue.insert(clientActionQueue.end(), clientActions.begin(), clientActions.end());
    ExecuteNextClientAction();
}

void GameFlow::ResumeClientActionEventResolution() {
    PlayNotes("ClientAction - ResumeEventResolution", [this] { ExecuteNextClientAction(); });
}

void GameFlow::PlayNotes(const char* source, Done nextAction) {
    // The end is registered before the first message is asked for, so that a row that is over at
    // once still finds its nextAction.
    UINotification::StartBlockScreenNotifications(std::move(nextAction));
    UINotification::PlayNextMessage(source);
}

void GameFlow::ExecuteNextClientAction() {
    if (!SinglePlayerData::Instance->CharData) return;  // the player left meanwhile
    NewLogInRoutine.Stop();                             // the day that goes on is finished first
    // One playback at a time. The queue is a member and survives the stop, and the new task takes
    // the next entry from it.
    PlaybackRoutine.Stop();
    // The task that was stopped may have been between the end of a part and its next look, with
    // the taps still blocked.
    ToggleUniversalBlock(false);
    PlaybackRoutine = StartTask(PlayClientActions());
}

namespace {

// A part of the day: it gets what to call at its end. From then on nothing can be tapped until the next part begins.
template <class Begin>
Wait Part(Begin begin) {
    static_assert(std::is_trivially_destructible_v<Begin>, "GCC 12 destroys twice what a lambda inside a co_await owns");
    // Both lambdas below carry a copy, and the copies share one state. That is why the signal
    // still works after this function has returned.
    const Signal ended;
    // begin runs before Part returns, so it may refer to locals of the waiting task. What it hands
    // on to be called later needs copies.
    begin([ended] {
        GameManager::ToggleUniversalBlock(true);
        ended.Set()();
    });
    // Asked by the waiting task itself, so the block is lifted in the same moment in which the
    // task goes on to the next part.
    std::function<bool()> isOver = [ended] {
        if (ended.IsGiven()) GameManager::ToggleUniversalBlock(false);
        return ended.IsGiven();
    };
    return Until(std::move(isOver));
}

Wait Notes(const char* source) {
    return Part([&](Done end) { GameFlow::PlayNotes(source, end); });
}

// A page has taken over, as that of an event. When the player leaves it, the playback begins anew with what is left.
Wait UntilReplaced() {
    return Until([] { return false; });
}

}  // namespace

Task GameFlow::PlayClientActions() {
    while (!clientActionQueue.empty()) {
        const ClientAction action = std::move(clientActionQueue.front());
        // Taken out before it is played. A page that starts the playback anew thus goes on with
        // the next entry and doesn't repeat this one.
        clientActionQueue.pop_front();
        // Only queues the notes. They show when a part of the entry, or the end of
        // PlayClientAction, plays them.
        AddNotes(action);
        co_await PlayClientAction(action);
    }
    co_await OnCompleteClientActionQueue();
}

Task GameFlow::OnCompleteClientActionQueue() {
    // The signal belongs to the if statement and so lives through the wait. Without a message
    // there is nothing to wait for.
    if (const Signal told; PlayFieldGuideObtainMessage(told.Set())) co_await told.Given();
    // A fight always leads home, also one that opened a working day.
    if (ApplyCharDataCache(false).CurrentDayPhase == GameDayPhase::OfficeStart && UIHomeScene::IsHomeSceneActive())
        co_await Part([this](Done end) { ClientActionSceneChange(SceneChangeAction::Office, end); });
    OnActionPhaseStart();
}

void GameFlow::AddNotes(const ClientAction& action) {
    // The text of the action comes first, so that its values follow it in the row.
    TellAction(action);
    if (action.ActionAnimationID == ActionAnimClip::SkillUp) {  // the martial art has been named
        std::vector<ValueUpdate> others = action.ValueUpdates;
        std::erase_if(others, [](const ValueUpdate& update) {
            return update.Type == CharValues::FoundationTech || update.Type == CharValues::InnerStrength ||
                   update.Type == CharValues::SpecialStrike;
        });
        // The character gets the full list, also the martial arts that were taken out of the
        // notes. Of a special strike and one other value, both are applied and only the other is
        // told.
        GameSystem::UpdateCharPermaValues(Tables(), Character(), action.ValueUpdates);
        return ValueNotes::CharValueUpdateNotificationsWithIndexValues(others, false);
    }
    if (action.Type != ClientActionType::DayConclusion) {
        ValueNotes::ClientActionValueUpdateWithIndexValues(action.ValueUpdates, false);
        return TellTitle(action);
    }
    // The end of the day gets a heading of its own, ahead of its values.
    UINotification::AddNoficationRequest(Localization::Get(SystemText::DayConclusion), NoteColor::System, false);
    ValueNotes::ClientActionValueUpdateHideIndex(action.ValueUpdates, false);
}

// Takes the entry by value, as the task needs it beyond each wait. A case that ends with co_return
// has shown its notes itself or has handed over to something else; one that ends with break has
// them played by the last line.
Task GameFlow::PlayClientAction(ClientAction action) {
    switch (action.Type) {
        case ClientActionType::WorkHardResult:
        case ClientActionType::GeneralActionResult:
        case ClientActionType::TakeLeaveResult:
            // The animation starts the notes, and the end of the notes ends the part. Only then
            // may the scene change.
            co_await Part([&](Done end) {
                UINotification::StartBlockScreenNotifications(std::move(end));
                ActionAnimation::PlayActionAnimLoop(action.ActionAnimationID,
                                                    [] { UINotification::PlayNextMessage("ClientAction - General/Workhard"); });
            });
            co_await Part([&](Done end) { ClientActionSceneChange(action.SceneChange, end); });
            co_return;
        case ClientActionType::DebtCrisisStart: UIDebtCrisis::Instance->StartLatePaymentPanel(); co_return;
        case ClientActionType::EndingStart: {
            // Read now and copied into the callback, which then doesn't depend on which character
            // is loaded when the ending is over.
            const int character = Character().CharID;
            // The screen stays dark until the draw is there.
            PlayGameEndingSetup(action.IntValues, [=, this] { OnCharRaisingEndingComplete(character); });
            co_await UntilReplaced();
            co_return;
        }
        case ClientActionType::ContentBlocker:
            ApplyCharDataCache(false);
            Popup::PopupMessage("", ContentBlockMessage(),
                                [this] { ForceReturnStartMenu([] { UIStartMenuCharSelect::Instance->SetCharCreationInvitation(); }); });
            co_await UntilReplaced();
            co_return;
        case ClientActionType::SetupNewGameDay: co_await StartNewDay(action.As<NewDayValues>(), action.SceneChange); co_return;
        case ClientActionType::EventStart: {
            const auto event = action.As<EventStartValues>();
            // The notes queued so far come first, before the page of the event lies over them.
            co_await Notes("ClientAction - EventStart");
            // Set before the event starts. This call is what brings the playback back for the
            // entries behind this one.
            UIEventPanel::Instance->SetOnEventChoiceLoaded([this] { ExecuteNextClientAction(); }, true);
            StartGameEvent(event.EventID, ApplyCharDataCache(false).OngoingEventValue1);
            co_await UntilReplaced();
            co_return;
        }
        case ClientActionType::BattleStart: co_await StartBattle(static_cast<BattleType>(action.IntValues.at(0))); co_return;
        case ClientActionType::GenericBattleResolution: co_await LeaveBattle(action.IntValues.at(0) == 1, action.SceneChange); co_return;
        case ClientActionType::EventBattleResolution: {
            const auto fought = action.As<EventBattleValues>();
            const GameEventData* event = Tables().GetEventData(fought.EventID);
            // Without the event or its page there is nothing to show. The entry then only plays
            // its notes, and the queue goes on.
            if (!event || !UIEventPanel::Instance) break;
            UIEventPanel::Instance->SetupBattleEventResolution(*event, fought.OptionID, fought.OngoingOptions);
            co_await UntilReplaced();
            co_return;
        }
        case ClientActionType::UseItem:
            static_cast<void>(action.IntValues.at(0));  // the item: without one the entry is damaged
            TouchParticle::PlayUseItemPS();
            co_await Notes("ClientAction- UseItem");
            co_await OnUseSPItemAftermath();
            co_return;
        case ClientActionType::BillPayment:
            GetCacheCharData();
            if (!action.ValueUpdates.empty()) GameSystem::ClearCharExpenses(Character());  // what was paid is no update of its own
            UIBillPayment::UpdateMiniTab();
            break;
        case ClientActionType::UnvielExplorationEvent:
            if (const CharData* character = GetCacheCharData()) {
                UIMultiScenePanel::UpdateQuestPanel(*character);
                if (UIAdventureRumor::IsRumourPanelActive()) UIAdventureRumor::Instance->LoadRumorList(*character);
            }
            break;
        case ClientActionType::RefreshActionChoice:
            co_await Part([&](Done end) { RefreshActionChoice(static_cast<ActionType>(action.IntValues.at(0)), end); });
            co_return;
        case ClientActionType::GameDateEvent:
            if (const auto* date = Tables().GetGameDateEvent(action.IntValues.at(0))) Queue(date->Notification);
            break;
        case ClientActionType::AddNewTalents:
            // The new amounts are given to the top panel as targets, taken from the whole record
            // and not from this entry.
            if (const CharData* character = GetCacheCharData()) {
                UITopPanel::Instance->UpdateMoneyTargetValue(character->Cash());
                UITopPanel::Instance->UpdateExpTargetValue(character->Exp());
            }
            break;
        case ClientActionType::SceneChange: co_await Part([&](Done end) { ClientActionSceneChange(action.SceneChange, end); }); co_return;
        case ClientActionType::ForceReturnToLoginScreen:
        case ClientActionType::ForceReturnToStartMenu: co_await ReturnByForce(action.Type, action.IntValues.at(0)); co_return;
        // These have nothing to show but the notes that AddNotes has queued.
        case ClientActionType::DayConclusion:
        case ClientActionType::QuestCompletion:
        case ClientActionType::EventResolution:
        case ClientActionType::TournamentResolution:
        case ClientActionType::RefreshEvent:
        case ClientActionType::DefaultRoute: break;
        // An unknown entry halts the playback. Those behind it stay in the queue until
        // ExecuteNextClientAction starts a new task.
        default: LogError("Undefined Client Action Entry " + Name(action.Type)); co_await UntilReplaced();
    }
    co_await Notes("ClientAction - Defaults");
}

// ---- single entries ----

Task GameFlow::StartNewDay(NewDayValues day, SceneChangeAction scene) {
    // The new day is written into the character before the scene changes, so that what opens in
    // the dark shows it already.
    CharData& character = Character();
    character.DayElapsed = day.DayElapsed;
    character.CompanyID = day.CompanyID;
    character.JobRank = day.JobRank;
    CurrentGameDate = GameSystem::FindGameDate(character.DayElapsed);
    // On the first day of a month, three kinds of action get their alert.
    if (CurrentGameDate.Date().Day == 1) SetNewActionAlert({ActionType::BookPurchase, ActionType::GetQuest, ActionType::JobChange});
    // The date is changed in the dark, together with the scene.
    co_await Part(
        [&](Done end) { ClientActionSceneChange(scene, end, [this] { UITopPanel::Instance->UpdateGameDate(CurrentGameDate); }); });
    // Asked for again, as the record may have been exchanged during the change of scene.
    const CharData& today = Character();
    const CompanyData* company = Tables().GetCompanyData(today.CompanyID);
    UIMultiScenePanel::UpdateQuestPanel(today);
    if (UIOfficeScene::Instance) UIOfficeScene::Instance->RefreshOfficeJob(today);
    co_await Part([&](Done end) {
        UINotification::StartBlockScreenNotifications(std::move(end));
        // Without a company there are no holidays to mark. As with the clips above, the end of the
        // animation starts the notes, and their end is that of the part.
        UIMultiScenePanel::DaySwitchAnimation(today.DayElapsed, CurrentGameDate, company ? company->Holidays : std::vector<int>(),
                                              [] { UINotification::PlayNextMessage("ClientAction - SetupNewGameDay"); });
    });
}

Task GameFlow::StartBattle(BattleType type) {
    co_await Notes("ClientAction - BattleStart");
    const CharData* character = GetCharDataCache(false);
    if (!character) {
        ForceReturnStartMenu({});
        // This wait has no end of its own; the return stops the task. So the lines below can count
        // on a character.
        co_await UntilReplaced();
    }
    ResetResumeBattleAttempCount();
    co_await Part([&](Done end) {
        // For a tournament the player's fighter is made from the present record. Other fights take
        // the battle and the selection that the record already holds.
        if (type == BattleType::Tournament)
            StartNewBattle(type, character->OngoingBattleID, -1, {GameSystem::GenerateCombatCharData(*character, Tables(), false)}, end);
        else
            SetupEventBattle(character->OngoingBattle, character->OngoingBattleID, character->EventCombatSelection, end);
    });
}

Task GameFlow::LeaveBattle(bool hasWon, SceneChangeAction scene) {
    using enum SystemText;
    // Read before the battle scene closes, as it is needed again for the notes at home.
    const bool isKnockOut = UILoseBattle::IsKnockOut();
    // Three outcomes: won, knocked out, or given up. Who gives up reads Combat_Retreat_Mood and
    // Combat_Retreat_Breathless here, and Combat_Retreat_Home after the return.
    Queue(hasWon ? Combat_Win_MoodReward : isKnockOut ? Combat_Loss_MoodReward : Combat_Retreat_Mood);
    if (!hasWon) Queue(isKnockOut ? Combat_Loss_Unconsious : Combat_Retreat_Breathless);
    co_await Notes("[Generic BattResolution]");
    co_await Part([this](Done end) {
        // Kept in a member, since the battle's own way out has to call it. It must be there before
        // either exit below begins.
        OnBattleNotificationEnd = std::move(end);
        if (UILoseBattle::IsShown()) return UILoseBattle::Instance->PromptBattleSceneExit();
        ConfirmExitBattleScene();  // a battle that was given up before its scene opened
    });
    co_await Part([&](Done end) { ReturnFromGenericBattleResolution(scene, end); });
    // The notes that follow tell how a lost fight ended at home, so a victory is done here.
    if (hasWon) co_return;
    Queue(isKnockOut ? Combat_Loss_DayChangeMemoryLoss : Combat_Retreat_Home);
    if (isKnockOut) Queue(Combat_Loss_DayChangeCarryOn);
    co_await Notes("[BattResolution Returned Home]");
}

// Each way through this method has to end in next, which plays the notes; their end runs
// nextAction. A way that left it out would keep the waiting part open for good.
void GameFlow::RefreshActionChoice(ActionType kind, Done nextAction) {
    // A tap while the choices still slide in would begin a day whose news this step would cut off.
    UINotification::StartBlockScreenNotifications(std::move(nextAction));
    const Done next = [] { UINotification::PlayNextMessage("ClientAction - RefreshActionChoice"); };
    const CharData* character = GetCacheCharData();
    const std::vector<int>* selection = character ? Find(character->ActionSelection, kind) : nullptr;
    UIActionChoice* choice = UIActionChoice::Instance;
    if (!selection || !choice) return next();
    if (kind == ActionType::WorkHard) return choice->RefreshWorkHardTabs(*selection, next);
    // The range relies on the order of the enumerators from Slackoff to TakeLeave. Leisure lies
    // outside it and is named on its own.
    if ((kind >= ActionType::Slackoff && kind <= ActionType::TakeLeave) || kind == ActionType::Leisure)
        return choice->RefreshGeneralActionTabs(*selection, next);
    LogWarning("Undefined Refresh Action Choice type");
    next();
}

Task GameFlow::OnUseSPItemAftermath() {
    // Two records are compared here: the newest tells whether the item has brought a leave, the
    // character where the day stands on the screen.
    const CharData& newest = NewestCharData();
    CharData& character = Character();
    const bool isOnLeave = newest.LabourLock == LabourStatus::NoPayLeave || newest.LabourLock == LabourStatus::PayLeave;
    UICharStatusPanel::RefreshAllIndexValues();
    Show(GameChange::Items, 0);
    // The server's record may be at home already; what counts is where the player still stands.
    if (!isOnLeave || character.CurrentDayPhase != GameDayPhase::OfficeStart) co_return;
    // The phase is set by hand, and before the calendar is drawn again, so that the calendar
    // already shows the player at home.
    character.CurrentDayPhase = GameDayPhase::HomeStart;
    UIMultiScenePanel::ForceUpdateCalender();
    // The inventory is closed before the way home begins, or it would lie over the change of
    // scene.
    if (UIItemInventory::Instance) UIItemInventory::Instance->ExitItemInventory();
    Queue(Localization::Get("OnUseHolidayItem"));
    co_await Notes("OnUseHolidayItem");
    co_await Part([this](Done end) { TakeLeaveHomeTransitionEntry(end); });
}

Task GameFlow::ReturnByForce(ClientActionType kind, int code) {
    const auto error = static_cast<APIError>(code);
    std::string text = Localization::Get("系統須重新登入");
    // A code of 0 or less leaves just the general text. A positive one adds the hint to the
    // announcements, and the text of the error too if the code is defined.
    if (code > 0)
        text += "\n" + (IsDefined(error) ? GameText::GetAPIError(error) + "\n" : "") + Localization::Get("請留意官方網頁及公告發佈");
    co_await Part([&](Done end) { Popup::PopupMessage("", text, end); });
    co_await Notes("ClientAction - Force Login/StartMenu");
    kind == ClientActionType::ForceReturnToLoginScreen ? ForceReturnLoginScreen({}, APIError::NoError) : ForceReturnStartMenu({});
    // The return goes on through a transition. Until that stops this task, no further entry may be
    // played.
    co_await UntilReplaced();
}

void GameFlow::ClientActionSceneChange(SceneChangeAction sceneChange, Done nextAction, Done midTransitionAction) {
    // Without a change there is no dark moment either, so midTransitionAction is not run.
    if (sceneChange == SceneChangeAction::None) return Run(std::move(nextAction));
    // The scene is loaded before the fade begins. Then, in the dark, it is opened and
    // midTransitionAction runs on it; nextAction belongs to the half that brings the light back.
    LoadHomeOfficeScene([=, this] {
        Transition::SetTransitionScreen(true, [=, this] {
            OpenScene(sceneChange);
            Run(midTransitionAction);
        });
        Transition::SetTransitionScreen(false, nextAction);
    });
}

void GameFlow::OnActionPhaseStart() {
    // ServerDay is that of the log-in. With 100 kept and 101 now, midnight has passed on the
    // server.
    const bool isNewServerDay = GetElapseDay() > ServerDay;
    // The prompt waits for a phase with nothing else to do. Otherwise it stays set for a later
    // one.
    if (!ActionPhaseStartAction && !isNewServerDay) RunOnce(PromptReviewAction);
    ToggleUniversalBlock(false);
    // Emptied before it runs, so the action runs once and may itself set the next one.
    const auto action = std::exchange(ActionPhaseStartAction, nullptr);
    const auto& character = SinglePlayerData::Instance->CharData;
    if (!character) return LogWarning("Action Phase Start Action failed: charData not present");
    if (TutorialManager::Instance) TutorialManager::Instance->StartSinglePlayTutorialSwitch(*character);
    Run(action, character->CurrentDayPhase);
    // Ends an older wait first, so that the player isn't asked twice.
    NewLogInRoutine.Stop();
    if (isNewServerDay) NewLogInRoutine = StartTask(AskForNewLogIn());
}

}  // namespace sorvane
