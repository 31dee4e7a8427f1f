/*
 * Carries out the action that a player spends a turn on, and decides whether the day ends after
 * it. ExecuteGameTurn picks a handler by action type. A typical handler pays stamina, looks up its
 * row in data_, gathers SystemActions, runs them through Execute so that their changes land in one
 * ClientAction, and hands that to the output with Add. The handlers share charData and the random
 * streams of SimSession, so the order of steps that draw numbers is part of the outcome. Once the
 * handler is done an office event may start; if none does and the handler left the day finished,
 * GameTurnEndSequence runs.
 */
#include <algorithm>
#include <cmath>

#include "model/CompanyData.h"
#include "model/GameData.h"
#include "model/GameValues.h"
#include "model/GeneralActionData.h"
#include "model/WorkHardAction.h"
#include "simulation/ActionFailure.h"
#include "simulation/ActionReplay.h"
#include "simulation/Events.h"
#include "simulation/Quests.h"
#include "simulation/Resolution.h"
#include "simulation/Upgrades.h"

namespace sorvane {

using namespace GameSystem;
using GameValues::GeneralAPCost;

namespace {

// How the general actions look, with and without a great success.
const struct GeneralActionClips {
    // The key that FindClips searches by; the first row with a given type wins, so a type needs
    // just one row.
    ActionType Type;
    ActionAnimClip Usual, Great;
} kGeneralActionClips[] = {
    {ActionType::Slackoff, ActionAnimClip::SlackOff, ActionAnimClip::SlackOffGS},
    {ActionType::Socialize, ActionAnimClip::Socialize, ActionAnimClip::SocializeGS},
    {ActionType::Mediation, ActionAnimClip::Mediation, ActionAnimClip::MediationGS},
    {ActionType::TakeLeave, ActionAnimClip::TakeLeave, ActionAnimClip::TakeLeaveGS},
    {ActionType::Leisure, ActionAnimClip::Leisure, ActionAnimClip::LeisureGS},
};

// Returns a pointer into the static table, or null for a type without a row. GetGeneralActionData
// uses that null as its test for whether a type is a general action at all, so adding a row here
// also lets that type through.
const GeneralActionClips* FindClips(ActionType type) {
    const auto* clips = std::ranges::find(kGeneralActionClips, type, &GeneralActionClips::Type);
    return clips == std::end(kGeneralActionClips) ? nullptr : clips;
}

// Starts a client record that the caller completes before Add. WorkHardAction replaces the type
// afterwards. With hasID false, IntValues stays as a new ClientAction has it, which is how the
// quest and book results go out.
ClientAction ResultOf(const GameAction& gameAction, ActionAnimClip animation, bool hasID = true) {
    ClientAction result;
    result.Type = ClientActionType::GeneralActionResult;
    result.ActionAnimationID = animation;
    if (hasID) result.IntValues = {gameAction.Value1};
    return result;
}

}  // namespace

// The order is handler, ActionTaken, follow-up event, end of day. ActionTaken covers whatever the
// enum places from WorkHard to Mediation, so reordering the enum changes what is recorded; insert
// leaves an existing entry alone, which keeps the first ID of the day.
void ActionReplay::ExecuteGameTurn(const GameAction& gameAction) {
    const ActionType type = gameAction.ActionType;
    // Stays true unless the action is a tournament or an event, the two cases that can leave the
    // day open.
    bool isDayOver = true;
    switch (type) {
        case ActionType::WorkHard: WorkHardAction(gameAction); break;
        case ActionType::Slackoff:
        case ActionType::Socialize:
        // Counted before GeneralAction runs, so its success check and resolution get charData with
        // the new count. TakeLeave and Leisure enter below this line and leave the count as it is.
        case ActionType::Mediation: ++charData.NotWorkingCount; [[fallthrough]];
        case ActionType::TakeLeave:
        case ActionType::Leisure: GeneralAction(gameAction); break;
        case ActionType::GetQuest: GetQuestAction(gameAction); break;
        case ActionType::JobChange: JobChangeAction(gameAction); break;
        case ActionType::Tournament: isDayOver = false; break;  // the result of its battle ends the day
        case ActionType::FoundationSkillUp: FoundationTechUpgradeAction(gameAction); break;
        case ActionType::SpecialStrikeSkillUp: SpecialStrikeUpgradeAction(gameAction); break;
        case ActionType::InnerStrengthSkillUp: InnerStrengthUpgradeAction(gameAction); break;
        case ActionType::BookPurchase: BookReadingAction(gameAction); break;
        case ActionType::HomeImprovement: HomeItemPurchase(gameAction); break;
        case ActionType::DayEventHome:
        case ActionType::DayEventOffice:
        case ActionType::OfficeEvent:
        case ActionType::ExplorationEvent:
        case ActionType::GuildChallengeEvent:
        case ActionType::RomanceEvent:
        case ActionType::FixedEventHome:
        // An event decides for itself: a false result keeps the day open.
        case ActionType::FixedEventOffice: isDayOver = ExecuteGameEvent(gameAction); break;
        default:
            Fail("Undefined Game Turn Action [{0}][Action Values {1}{2},{3}]", type, gameAction.Value1, gameAction.Value2,
                 gameAction.Value3);
    }
    // The first one of a kind is remembered for the day. The event that follows may ask for it.
    if (type >= ActionType::WorkHard && type <= ActionType::Mediation)
        charData.ActionTaken.insert({static_cast<int>(type), gameAction.Value1});
    // The call stands on its own line so that it runs whatever isDayOver says; folded into the
    // condition below, it could be skipped. An ID of 12 means that an event has started, while -1
    // means none.
    const bool hasEvent = OnActionPhaseEndEvent(type) > 0;
    // A started event holds the day open, so the end sequence must wait until that event has been
    // dealt with.
    if (isDayOver && !hasEvent) GameTurnEndSequence();
}

// Gathers the effects of the success check, the resolution and the quest update into one list and
// executes it once. A great success changes both the resolution and the animation.
void ActionReplay::WorkHardAction(const GameAction& gameAction) {
    ApplyStaminaChange(gameAction, -GeneralAPCost);
    const auto* work = data_.GetWorkHardAction(gameAction.Value1);
    // The code below dereferences work, so this relies on Fail not returning. The other lookups in
    // these handlers do the same.
    if (!work) Fail("[Invalid Workhard Action ID: {0}]", gameAction.Value1);

    // Filled in order by the three steps below. Nothing in it has run until Execute, so the quest
    // update is worked out before the resolution takes effect.
    std::vector<SystemAction> actions;
    const float talentMod = GetWorkHardTalentSuccessMod(work->ActionType, charData);
    // Draws from ActionResultRandomer and may add actions of its own, so it has to come before the
    // resolution that needs its answer. The last placeholder of the message has no argument here;
    // it is left for RunStep to fill with the error.
    const bool isGreat = RunStep(
        [&] {
            return IsGeneralActionGreatSuccess(ActionType::WorkHard, work->GreatSuccessRate, data_, charData,
                                               SimSession.ActionResultRandomer, actions, talentMod);
        },
        "[Workhard Action G.Success Check Failed][Action ID: {0}] {1}", work->ActionID);
    RunStep([&] { Append(actions, GetWorkHardActionResolution(data_, *work, charData, isGreat)); },
            "[Workhard Action Get Resolution Failed][Action ID: {0}][G.Success {1}] {2}", work->ActionID, isGreat);
    RunStep([&] { Append(actions, ActionTakenQuestUpdate(data_, charData, ActionType::WorkHard)); },
            "[Workhard Action Quest Update Failed][Action ID: {0}][G.Success {1}] {2}", work->ActionID, isGreat);

    ClientAction result = ResultOf(gameAction, isGreat ? ActionAnimClip::WorkHardGS : ActionAnimClip::WorkHard);
    // ResultOf sets the general type, which would make this look like one of the other actions to
    // the client.
    result.Type = ClientActionType::WorkHardResult;
    RunStep([&] { Execute(actions, &result); }, "[Workhard Action Execute Sys.Actions Failed][Action ID: {0}][G.Success {1}] {2}",
            work->ActionID, isGreat);
    // Add takes the record over, so everything that writes to result must come before it.
    Add(std::move(result));
}

// Also called for a leave taken in mid-turn. It reads ActionType and not MidTurnActionType, so
// such an action must carry TakeLeave in both fields.
void ActionReplay::GeneralAction(const GameAction& gameAction) {
    ApplyStaminaChange(gameAction, -GeneralAPCost);
    const ActionType type = gameAction.ActionType;
    const GeneralActionData& row = GetGeneralActionData(gameAction);
    const int id = row.ActionID;

    std::vector<SystemAction> actions;
    // Worked out once before the roll and passed in next to the base rate of the row.
    const float talentMod = GetGeneraActionTalentSuccuessMod(type, charData);
    const bool isGreat = RunStep(
        [&] {
            return IsGeneralActionGreatSuccess(type, row.GreatSuccessRate, data_, charData, SimSession.ActionResultRandomer, actions,
                                               talentMod);
        },
        "[General Action Great Success Check Failed][Action ID: {0}] {1}", id);
    RunStep([&] { Append(actions, GetGeneralActionResolution(data_, row, charData, isGreat)); },
            "[General Action Resolution Failed][Action ID: {0}][G.Success {1}] {2}", id, isGreat);
    RunStep([&] { Append(actions, ActionTakenQuestUpdate(data_, charData, type)); },
            "[General Action Quest Update Failed][Action ID: {0}] {1}", id);

    // Cannot be null at this point, because GetGeneralActionData has already failed for a type
    // without clips.
    const GeneralActionClips& clips = *FindClips(type);
    ClientAction result = ResultOf(gameAction, isGreat ? clips.Great : clips.Usual);
    RunStep([&] { Execute(actions, &result); }, "[General Action Execute Sys. Actions Failed][Action ID: {0}] {1}", id);

    // The attempt is marked whether or not it succeeds. Only a great success sends the character
    // home.
    if (type == ActionType::TakeLeave) {
        charData.AttemptedTakeLeave = true;
        if (isGreat) {
            // Scene and phase change together, so that the client and charData agree on where the
            // day goes on. Both come after Execute, which therefore still runs in the old phase.
            result.SceneChange = SceneChangeAction::Home;
            charData.CurrentDayPhase = GameDayPhase::HomeStart;
            // Works on charData directly, after the gathered actions have run, and adds nothing to
            // the list.
            RunStep([&] { TakeLeaveSuccessQuestUpdate(data_, charData); },
                    "[General Action Take Leave Success Quest Update Failed][Action ID: {0}] {1}", id);
        }
    }
    Add(std::move(result));
}

// Checks the type first and then the pair of type and ID, so an ID that belongs to another type is
// looked up under the type given. The reference points at the row held by data_, not at a copy.
const GeneralActionData& ActionReplay::GetGeneralActionData(const GameAction& gameAction) const {
    if (!FindClips(gameAction.ActionType))
        Fail("[Action Type {0}] [Mid-Turn Action Type: {1}] [Action ID: {2}] not found.", gameAction.ActionType,
             gameAction.MidTurnActionType, gameAction.Value1);
    const GeneralActionData* row = data_.GetGeneralActionByTypeID(gameAction.ActionType, gameAction.Value1);
    if (!row) Fail("Invalid General Action ID: {0}", gameAction.Value1);
    return *row;
}

// Has no success roll: the actions for taking the quest are gathered and executed as they come.
// The client record carries the animation but no quest ID.
void ActionReplay::GetQuestAction(const GameAction& gameAction) {
    ApplyStaminaChange(gameAction, -GeneralAPCost);
    const QuestData* quest = data_.GetQuestData(gameAction.Value1);
    if (!quest) Fail("[Invalid Quest ID: {0}]", gameAction.Value1);
    const auto actions = RunStep([&] { return GetPartakeQuestActions(charData, *quest); }, "[Get Partake Quest Action Failed] {0}");
    ClientAction result = ResultOf(gameAction, ActionAnimClip::GetQuest, false);
    RunStep([&] { Execute(actions, &result); }, "[Get Quest Exceute Sys.Action Failed] {0}");
    Add(std::move(result));
}

// Value1 is the company and Value2 the rank applied for. The attempt costs stamina whether it is
// accepted or not.
void ActionReplay::JobChangeAction(const GameAction& gameAction) {
    ApplyStaminaChange(gameAction, -GeneralAPCost);
    const int jobRank = gameAction.Value2;
    const CompanyData* company = data_.GetCompanyData(gameAction.Value1);
    if (!company) Fail("Invalid Company ID: {0}", gameAction.Value1);
    std::vector<SystemAction> actions;
    // The check receives the list as well as the random stream, so even a refusal can bring
    // effects with it.
    const bool isAccepted =
        RunStep([&] { return IsJobChangeSuccess(data_, charData, *company, jobRank, SimSession.ActionResultRandomer, actions); },
                "[Job Change Succes Check Failed][Action Values {0}, {1}] {2}", gameAction.Value1, jobRank);

    ClientAction result = ResultOf(gameAction, isAccepted ? ActionAnimClip::JobChangeGS : ActionAnimClip::JobChange);
    // With no effects there is nothing to run, and the client just gets the animation.
    if (!actions.empty()) Execute(actions, &result);
    if (isAccepted) {
        // CompanyID and JobRank of the character are left alone here. JobChange must be set before
        // the next line, which copies it into the record.
        charData.JobChange = {company->CompanyID, jobRank};  // the end of the day makes it come true
        charData.JobChangeRecord.push_back(charData.JobChange);
    }
    Add(std::move(result));
}

// Same path as GetQuestAction: pay, look up, gather, execute, with no roll and no ID in the client
// record.
void ActionReplay::BookReadingAction(const GameAction& gameAction) {
    ApplyStaminaChange(gameAction, -GeneralAPCost);
    const BookData* book = data_.GetBookData(gameAction.Value1);
    if (!book) Fail("Invalid Book ID: {0}", gameAction.Value1);
    const auto actions = RunStep([&] { return GetUpgradeBookReadingActions(charData, *book); },
                                 "Book Get Upgrade Actions failed [Book ID: {0}] {1}", book->BookID);
    ClientAction result = ResultOf(gameAction, ActionAnimClip::BookPurchase, false);
    RunStep([&] { Execute(actions, &result); }, "Book Upgrade Execute Sys.Actions failed [Book ID: {0}] {1}", book->BookID);
    Add(std::move(result));
}

// The three upgrade handlers differ in the kind number they pass to UpgradeSkill: 0 for foundation
// techniques, 1 for inner strengths, 2 for special strikes. The number reaches the client and
// tells it which set of IDs the skill belongs to.
void ActionReplay::FoundationTechUpgradeAction(const GameAction& gameAction) {
    ApplyStaminaChange(gameAction, -GeneralAPCost);
    const FoundationTechData* technique = data_.GetFoundationTech(gameAction.Value1);
    if (!technique) Fail("Invalid Foundation Tech ID: {0}", gameAction.Value1);
    const int id = technique->FoundationTechID;
    const auto actions = RunStep([&] { return GetUpgradeFoundationTechActions(charData, *technique); },
                                 "FT Get Upgrade Actions failed [FT ID: {0}] {1}", id);
    RunStep([&] { UpgradeSkill(0, id, actions, true); }, "FT Upgrade Execute Sys.Actions failed [FT ID: {0}] {1}", id);
}

// Unlike the other two upgrades, this one charges no stamina here and passes false, so its changes
// are not written to the client record.
void ActionReplay::InnerStrengthUpgradeAction(const GameAction& gameAction) {
    const InnerStrengthData* innerStrength = data_.GetInnerStrength(gameAction.Value1, true);
    if (!innerStrength) Fail("Invalid InnerStrength ID: {0}", gameAction.Value1);
    const int id = innerStrength->InnerStrengthID;
    const auto actions = RunStep([&] { return GetUpgradeInnerStrengthActions(charData, *innerStrength); },
                                 "IS Get Upgrade Actions failed [IS ID: {0}] {1}", id);
    RunStep([&] { UpgradeSkill(1, id, actions, false); }, "IS Upgrade Execute Sys.Actions failed [IS ID: {0}] {1}", id);
}

void ActionReplay::SpecialStrikeUpgradeAction(const GameAction& gameAction) {
    ApplyStaminaChange(gameAction, -GeneralAPCost);
    const SpecialStrikeData* strike = data_.GetSpecialStrike(gameAction.Value1, true);
    if (!strike) Fail("Invalid SStrike ID {0}", gameAction.Value1);
    const int id = strike->SpecialStrikeID;
    // Gathering and executing share one step, so a failure in either is reported with this
    // message.
    RunStep([&] { UpgradeSkill(2, id, GetUpgradeSpecialStrikeActions(charData, *strike), true); },
            "SS Get Upgrade Actions failed [SS ID: {0}] {1}", id);
}

// Builds the record shared by all skill upgrades. The record is added in either case; with
// showsChanges false Execute has no access to it, so it holds just the animation, the kind and the
// ID.
void ActionReplay::UpgradeSkill(int kind, int skillID, const std::vector<SystemAction>& actions, bool showsChanges) {
    ClientAction result;
    result.Type = ClientActionType::GeneralActionResult;
    result.ActionAnimationID = ActionAnimClip::SkillUp;
    result.Set(SkillUpValues{.Kind = kind, .ID = skillID});
    Execute(actions, showsChanges ? &result : nullptr);
    Add(std::move(result));
}

// Value1 is the item and Value2 the level. The level goes both into the purchase actions and to
// the client. No stamina is charged here.
void ActionReplay::HomeItemPurchase(const GameAction& gameAction) {
    const HomeItemData* item = data_.GetHomeItemByID(gameAction.Value1);
    if (!item) Fail("Invalid Home Item {0}", gameAction.Value1);
    const auto actions = RunStep([&] { return GetHomeItemPurchaseActions(*item, gameAction.Value2); },
                                 "Home Item Get Purchase Actions failed [HomeItem ID: {0}] {1}", item->HomeItemID);
    ClientAction result = ResultOf(gameAction, ActionAnimClip::HomeImprovement);
    result.Set(HomeImprovementValues{.HomeItemID = gameAction.Value1, .Level = gameAction.Value2});
    RunStep([&] { Execute(actions, &result); }, "Homeitem Purchase Execute Sys.Actions failed [Home item ID ID: {0}] {1}",
            item->HomeItemID);
    Add(std::move(result));
}

// Returns the ID of the office event that it starts, or -1. The tests run from cheap to costly,
// and a return before HasOfficeEvent draws no number, so moving a test across that call would
// shift every later draw of the event stream.
int ActionReplay::OnActionPhaseEndEvent(ActionType currentAction) {
    constexpr ActionType followed[] = {ActionType::WorkHard,  ActionType::Slackoff, ActionType::Socialize,
                                       ActionType::Mediation, ActionType::GetQuest, ActionType::JobChange};
    if (std::ranges::find(followed, currentAction) == std::end(followed)) return -1;
    // The tutorial shows its first office event on day 6.
    constexpr int firstEventDay = 6;
    // In the tutorial, day 5 gives no event, day 6 skips the chance roll, and from day 7 on the
    // roll decides as in a normal game.
    const bool isTutorial = charData.TutorialStep > 0;
    if (isTutorial && charData.DayElapsed < firstEventDay) return -1;
    const bool isCertain = isTutorial && charData.DayElapsed == firstEventDay;
    // The short circuit matters: on the certain day no chance number is drawn.
    if (!isCertain && !HasOfficeEvent()) return -1;

    int choiceCount = 0;
    const int id = GetEventID(charData, data_.GetOfficeEvents(), data_, SimSession.EventSelectionRandomer, choiceCount);
    // Even a certain day can end without an event if the selection comes back with no positive ID.
    if (id <= 0) return -1;
    // Checked before the client is told, so that it is not sent an ID without data.
    if (!data_.GetEventData(id)) Fail("[Invalid Office Event ID: {0}]", id);
    SetEventStartClientAction(id, choiceCount, false, -1);
    return id;
}

// Adds up a chance in percent and rolls once against it. A base of 20 with an Office bonus of 15
// and an All bonus of 5 gives 40.
bool ActionReplay::HasOfficeEvent() {
    float chance = GameValues::EventEncounterRateEncounterMod(charData.CurrentEncounter(), charData.EncounterIndexCap);
    for (const CharStatusEntry& entry : charData.CharStatus) {
        // The status data is looked up just for entries with the matching operation; the rest
        // become null and are skipped.
        const CharStatus* status =
            entry.Operation == CharStatus::Operation::EventEncounterRate ? data_.GetCharStatus(entry.StatusID) : nullptr;
        // Only a status with exactly one effect value counts; one with none or several is passed
        // over.
        if (!status || status->EffectValues.size() != 1) continue;
        const auto [eventType, bonus] = status->EffectValues[0];
        if (eventType == static_cast<int>(GameEventType::Office) || eventType == static_cast<int>(GameEventType::All))
            chance += static_cast<float>(bonus);
    }
    // The fraction is dropped and a roll equal to the chance still counts: 30.7 becomes 30, so a
    // roll of 30 succeeds and 31 does not. At a chance of 0 a roll of 0 still brings an event.
    return std::floor(chance) >= static_cast<float>(SimSession.EventSelectionRandomer.Next(0, 100));
}

}  // namespace sorvane
