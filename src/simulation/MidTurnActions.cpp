/*
 * Carries out what a player does without spending the main action of the turn: drawing new
 * choices, setting skills and talents, dropping a quest, paying, and opening events or battles.
 * ExecuteMidturnActions picks the handler by MidTurnActionType, and for a refresh
 * RefreshActionSelection picks again by ActionType. The handlers change charData in place and add
 * a ClientAction where the client has something to show. The refreshes for actions, jobs, books
 * and quests draw from the same ActionSelectionRandomer, so they must be run in the order in which
 * they were made.
 */
#include <algorithm>

#include "model/GameData.h"
#include "model/GameValues.h"
#include "model/Talents.h"
#include "simulation/ActionFailure.h"
#include "simulation/ActionReplay.h"
#include "simulation/BattleRewards.h"
#include "simulation/CombatSkillActions.h"
#include "simulation/Selections.h"
#include "simulation/SystemActions.h"

namespace sorvane {

using namespace GameSystem;

// Unlike ExecuteGameTurn, this neither looks for a follow-up event nor calls the end sequence
// itself.
void ActionReplay::ExecuteMidturnActions(const GameAction& gameAction) {
    switch (gameAction.MidTurnActionType) {
        case MidTurnActionType::RefreshActionSelection: RefreshActionSelection(gameAction); break;
        case MidTurnActionType::RefreshOfficeEvent: RefreshOfficeEventAction(gameAction); break;
        case MidTurnActionType::RefreshRomanceEvent: RefreshRomanceEventAction(gameAction); break;
        case MidTurnActionType::RefreshExplorationEvent: RefreshExplorationEventAction(gameAction); break;
        case MidTurnActionType::PayBill: ExecutePayBill(); break;
        case MidTurnActionType::UnveilSingleExplorationEvent: UnvielExplorationEventAction(gameAction); break;
        // Goes straight to GeneralAction, so no entry is made in ActionTaken and no office event
        // is rolled afterwards.
        case MidTurnActionType::TakeLeave: GeneralAction(gameAction); break;
        case MidTurnActionType::InitEvent: InitEventAction(gameAction); break;
        case MidTurnActionType::InitTournamentBattle: InitTournamentBattleAction(gameAction); break;
        // The action is first turned into the form that ExecuteGameEvent expects. Its answer on
        // whether the day is over is not used here.
        case MidTurnActionType::InitEventBattle: ExecuteGameEvent(ConvertInitEventBattleToGameEventAction(gameAction, data_)); break;
        // This and the next two work on charData and the action alone; they are given neither game
        // data nor a random stream.
        case MidTurnActionType::SetCombatSkill: SetCombatSkillAction(charData, gameAction); break;
        case MidTurnActionType::BookMarkCombatSkill: BookMarkCombatSkillAction(charData, gameAction); break;
        case MidTurnActionType::SetCombatSkillLevel: SetCombatSkillLevel(charData, gameAction); break;
        case MidTurnActionType::RemoveQuest: RemoveQuest(gameAction); break;
        case MidTurnActionType::SetNewTalents: SetNewTalents(gameAction); break;
        default: break;  // counts as done
    }
}

// A type without a refresh fails here, whereas an unknown mid-turn type is let through by the
// caller.
void ActionReplay::RefreshActionSelection(const GameAction& gameAction) {
    switch (gameAction.ActionType) {
        case ActionType::WorkHard: return RefreshWorkHardAction(gameAction);
        case ActionType::Slackoff:
        case ActionType::Socialize:
        case ActionType::Mediation:
        case ActionType::TakeLeave:
        case ActionType::Leisure: return RefreshGeneralAction(gameAction);
        case ActionType::GetQuest: return RefreshGetQuestAction(gameAction);
        case ActionType::JobChange: return RefreshJobSelectionAction(gameAction);
        case ActionType::BookPurchase: return RefreshBookSelectionAction(gameAction);
        default: Fail("Undefined Refresh Action Type: [{0}]", gameAction.ActionType);
    }
}

// Rebuilds the full list of options, keeps it in the session, and draws a new selection from it.
// Everything happens inside one step so that an error from any part is reported with the values of
// the action.
void ActionReplay::RefreshWorkHardAction(const GameAction& gameAction) {
    RunStep(
        [&] {
            // Both the count kept with the character and the one kept in the session are handed
            // over, before anything is drawn.
            CountRefresh(gameAction, charData.ActionChoiceRefreshCount, SimSession.ActionChoiceRefreshUses);
            std::vector<int>& options = SimSession.ActionOptionDict[ActionType::WorkHard];
            options = GetActionOption(data_, charData, gameAction.ActionType);
            std::vector<int>& selection = charData.ActionSelection[ActionType::WorkHard];
            // The old selection is passed in while the new one is being made. It is replaced only
            // when the call returns, so the old choices can still be read during the draw.
            selection = GetWorkHardSelection(data_, options, charData, SimSession.ActionSelectionRandomer, &selection);
        },
        "[Refresh WorkHard Actions Failed] [Action Values: {0}, {1}, {2}] {3}", gameAction.Value1, gameAction.Value2, gameAction.Value3);
    // The record names the action type but does not contain the new choices.
    Add({ClientActionType::RefreshActionChoice, {}, {}, {}, {static_cast<int>(ActionType::WorkHard)}});
}

// Differs from the work refresh in two ways: the options are used at once and not kept in the
// session, and a selection for the type must already exist.
void ActionReplay::RefreshGeneralAction(const GameAction& gameAction) {
    const ActionType type = gameAction.ActionType;
    RunStep(
        [&] {
            CountRefresh(gameAction, charData.ActionChoiceRefreshCount, SimSession.ActionChoiceRefreshUses);
            // Find is used instead of the index operator, which would quietly create an empty
            // selection for a type that was not on offer.
            std::vector<int>* selection = Find(charData.ActionSelection, type);
            if (!selection) Fail("No selection of {0}", type);
            *selection = RandomSelection(GetActionOption(data_, charData, type), GetSelectableActionCount(type, charData),
                                         SimSession.ActionSelectionRandomer, *selection);
        },
        "[Refresh General Action Failed] [Action Values: {0}, {1}, {2}] {3}", gameAction.Value1, gameAction.Value2, gameAction.Value3);
    Add({ClientActionType::RefreshActionChoice, {}, {}, {}, {static_cast<int>(type)}});
}

// Job, book and quest refreshes are paid with stamina on each use instead of going through
// CountRefresh, and they add no RefreshActionChoice record.
void ActionReplay::RefreshJobSelectionAction(const GameAction& gameAction) {
    RunStep(
        [&] {
            ApplyStaminaChange(gameAction, -GameValues::RefreshActionAPCost);
            charData.JobChangeSelections = GetJobChangeOptions(data_.GetCompanyFullList(), charData, SimSession.ActionSelectionRandomer);
        },
        "[Refresh Job Selection Failed] [Action Values: {0}, {1}, {2}] {3}", gameAction.Value1, gameAction.Value2, gameAction.Value3);
}

void ActionReplay::RefreshBookSelectionAction(const GameAction& gameAction) {
    RunStep(
        [&] {
            ApplyStaminaChange(gameAction, -GameValues::RefreshActionAPCost);
            // Replaces the whole list of offers; the previous one is not passed to the draw,
            // unlike in the general refresh.
            charData.BookSelections = GetBookOptions(*data_.BookDict, charData, SimSession.ActionSelectionRandomer);
        },
        "[Refresh Book Selection Failed] [Action Values: {0}, {1}, {2}] {3}", gameAction.Value1, gameAction.Value2, gameAction.Value3);
}

void ActionReplay::RefreshGetQuestAction(const GameAction& gameAction) {
    RunStep(
        [&] {
            ApplyStaminaChange(gameAction, -GameValues::RefreshActionAPCost);
            // The quest draw gets charData after the stamina charge, so the two lines should keep
            // their order.
            charData.QuestSelection = GetQuestSelections(charData, SimSession.ActionSelectionRandomer, data_);
        },
        "[Refresh Get Quest Failed] [Action Values: {0}, {1}, {2}] {3}", gameAction.Value1, gameAction.Value2, gameAction.Value3);
}

// Value1 selects the forecast entry to reveal. The price runs through Execute as a negative cash
// change, so that it ends up in the same client record.
void ActionReplay::UnvielExplorationEventAction(const GameAction& gameAction) {
    ClientAction result;
    result.Type = ClientActionType::UnvielExplorationEvent;
    charData.RegionExplorationForecast[gameAction.Value1] = true;
    RunStep([&] { Execute({UpdateCashAction(-GameValues::RumorUnveilCost)}, &result); }, "Unveil Exploration Eventfailed ] {0}");
    Add(std::move(result));
}

// Value1 is the tournament. This opens the battle and leaves the day running; the matching case in
// ExecuteGameTurn does not end it either.
void ActionReplay::InitTournamentBattleAction(const GameAction& gameAction) {
    const int id = gameAction.Value1;
    const auto actions =
        RunStep([&] { return GetTournamentStartActions(data_, id); }, "Tournament Start Action failed  [Tournament ID: {0}] {1}", id);
    ClientAction start;
    start.Type = ClientActionType::BattleStart;
    start.SceneChange = SceneChangeAction::BattleScene;
    start.ActionAnimationID = ActionAnimClip::Tournament;
    start.IntValues = {static_cast<int>(BattleType::Tournament), id};
    RunStep([&] { Execute(actions, &start); }, "Tournament Start Excute Sys.Action failed  [Tournament ID: {0}] {1}", id);
    Add(std::move(start));

    // Set after Execute, so the start actions still run in the previous phase. These fields belong
    // together: type and ID say which battle is under way.
    charData.CurrentDayPhase = GameDayPhase::TournamentCombat;
    charData.OngoingBattle = BattleType::Tournament;
    charData.OngoingBattleID = id;
    // Overwrites any choice left over from an event battle, since this battle does not come from
    // one.
    charData.EventCombatSelection = -1;
}

// Removes the first record with this ID. An ID that is not among the ongoing quests changes
// nothing.
void ActionReplay::RemoveQuest(const GameAction& gameAction) {
    const auto quest = std::ranges::find(charData.OngoingQuest, gameAction.Value1, &QuestRecord::QuestID);
    if (quest != charData.OngoingQuest.end()) charData.OngoingQuest.erase(quest);
}

// The talent must be in the list before TalentMods is worked out, because the mods are rebuilt
// from all talents and not added to.
void ActionReplay::SetNewTalents(const GameAction& gameAction) {
    ApplyTalentBonus(charData, gameAction.Value1, data_, true);
    charData.Talents.push_back(gameAction.Value1);
    charData.TalentMods = GetCharTalentMods(data_, GetTalentList(charData));
}

}  // namespace sorvane
