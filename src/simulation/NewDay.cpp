/*
 * Closes one game day and opens the next for a character. The closing half gathers salary, drift
 * and an agreed job change into one batch of actions, executes it, and only then lets the quests
 * be judged. The opening half moves DayElapsed on, queues bills and payday, draws the day's offers
 * and then executes what it queued. Both work on the same CharData, so a day has to be concluded
 * before the next one is set up.
 */
#include "simulation/NewDay.h"

#include <algorithm>

#include "foundation/Rounding.h"
#include "model/CharacterStatus.h"
#include "model/CharacterValues.h"
#include "model/CompanyData.h"
#include "model/GameData.h"
#include "model/GameDateEvent.h"
#include "model/GameDays.h"
#include "model/GameValues.h"
#include "simulation/Economy.h"
#include "simulation/EventOptions.h"
#include "simulation/Events.h"
#include "simulation/Quests.h"
#include "simulation/Selections.h"

namespace sorvane::GameSystem {

using namespace GameValues;

namespace {

// Counts down the wait for the next job change, or starts the new job that was agreed on.
void StartAgreedJob(const GameData& gameData, CharData& charData, std::vector<SystemAction>& actions) {
    const auto [companyID, jobRank] = charData.JobChange;
    // Nothing is agreed on while either number is zero or less. Such a day only shortens the
    // waiting time, which stops at 0.
    if (companyID <= 0 || jobRank <= 0) {
        if (charData.JobChangeCoolDown > 0) --charData.JobChangeCoolDown;
        return;
    }
    if (const CompanyData* company = gameData.GetCompanyData(companyID)) {
        const CompanyData* oldCompany = gameData.GetCompanyData(charData.CompanyID);
        if (oldCompany && oldCompany->CompanyCulture > 0) {
            // The culture is found by its StatusID but removed by the AutoID of the entry that the
            // character carries.
            const auto culture = std::ranges::find(charData.CharStatus, oldCompany->CompanyCulture, &CharStatusEntry::StatusID);
            if (culture != charData.CharStatus.end()) actions.push_back({SystemActionType::RemoveStatusEffect, culture->AutoID});
        }
        // The company goes in as the new ID itself, the rank as a difference: from rank 2 to rank
        // 5 it is 3. charData.JobRank must still hold the old rank here.
        actions.push_back({SystemActionType::ValueUpdate, std::vector<ValueUpdate>{{CharValues::CompanyID, companyID, {}},
                                                                                   {CharValues::JobRank, jobRank - charData.JobRank, {}}}});
        if (company->CompanyCulture > 0) actions.push_back({SystemActionType::AddStatusEffect, company->CompanyCulture});
        // Gets charData at once, while the actions above wait until the caller executes them.
        SetNewCompanyValues(gameData, charData, *company, jobRank);
    }
    // Reached for an unknown company ID too, so that an agreement is not tried again on the next
    // day.
    charData.JobChange = {};
    charData.JobChangeCoolDown = JobChangeCoolDown;
}

// Draws what the new day offers, and a new month. The server makes these draws in this very order.
void DrawOffers(const GameData& data, CharData& charData, GameRandom& actionSelection, GameRandom& eventSelection) {
    // One generator serves the actions and the monthly lists, the other the events. An added or
    // moved draw shifts the later results of the same generator.
    charData.ActionSelection = GetNewTurnActionSelection(GetNewTurnActionOptions(charData, data), charData, actionSelection, data);
    CheckForNewRomanceTarget(charData, data);
    charData.RomanceEvents = GetRomanceEventSelections(charData, eventSelection, data);
    charData.RegionGuildEvents = GetNewTurnRegionGuildEvent(charData, eventSelection, data);
    charData.RegionExplorationEvents = GetNewTurnExplorationEvent(charData, eventSelection, data);
    charData.RegionExplorationForecast = GetNewTurnAdventureEventForcast();
    charData.FixedEvent = GetNewTurnFixedEvent(charData, eventSelection, data);
    // On other days the quests, job offers and books of the last draw stay as they are. DayElapsed
    // must already be the new day.
    if (FindGameDate(charData.DayElapsed).Day() != 1) return;
    charData.QuestSelection = GetQuestSelections(charData, actionSelection, data);
    charData.JobChangeSelections = GetJobChangeOptions(data.GetCompanyFullList(), charData, actionSelection);
    charData.BookSelections = GetBookOptions(*data.BookDict, charData, actionSelection);
}

}  // namespace

std::vector<ValuePair> DayConclusion(const GameData& gameData, CharData& charData, int& charStatusAutoID,
                                     GameRandom& actionSelectionRandomer, const ValueNotification& notification,
                                     const StatusNotification& charPanel, std::vector<ClientAction>* clientActions) {
    std::vector<ValuePair> fieldGuide;
    // Runs one batch with a client action of its own, so that the day's results and the quest
    // results stay apart for the screens. The entries earned by both end up in one list.
    auto execute = [&](ClientActionType type, const std::vector<SystemAction>& actions) {
        ClientAction clientAction;
        clientAction.Type = type;
        const std::vector<ValuePair> earned = ExecuteSystemActions(gameData, charData, actions, charStatusAutoID, actionSelectionRandomer,
                                                                   notification, charPanel, &clientAction);
        fieldGuide.insert(fieldGuide.end(), earned.begin(), earned.end());
        if (clientActions) clientActions->push_back(std::move(clientAction));
    };

    int daySalary = 0;
    // Worked out before StartAgreedJob, so the last day in the old job is paid by the old company
    // and rank.
    if (CanGetDaySalary(charData))
        daySalary = FindDaySalaryAmount(charData, GetCurrentCompany(gameData, charData), gameData.GetBaseDaySalary(charData.JobRank));
    std::vector<SystemAction> actions = GetDayConclusionActions(charData, daySalary);
    StartAgreedJob(gameData, charData, actions);
    execute(ClientActionType::DayConclusion, actions);

    // Asked after the first batch has run, so the quests are judged on a character that already
    // has the day's changes.
    const std::vector<SystemAction> questActions = DayConclusionQuestUpdate(gameData, charData);
    if (!questActions.empty()) execute(ClientActionType::QuestCompletion, questActions);
    return fieldGuide;
}

std::vector<SystemAction> GetDayConclusionActions(const CharData& charData, int daySalary) {
    std::vector<ValueUpdate> updates;
    auto change = [&](CharValues type, int value) {
        // Zero changes are left out, so a day without salary adds no entry and the list can end up
        // empty.
        if (value != 0) updates.push_back({type, value, {}});
    };
    // All readings are taken before any change, so a shift travels one step a day: health acts on
    // spirit at this conclusion and, through spirit, on mood at the next.
    const int evaluation = charData.CurrentEvaluation(), encounter = charData.CurrentEncounter(), mood = charData.CurrentMood(),
              spirit = charData.CurrentSpirit(), health = charData.CurrentHealth();
    const float performanceMod = DailyPerformanceEvaluationMod(evaluation, charData.EvaluationIndexCap);
    // Due on days 7, 14, 21 and so on. Day 0 also divides by 7 and is kept out by the first test.
    const bool hasWeeklyLoss = charData.DayElapsed > 0 && charData.DayElapsed % 7 == 0 && !charData.TalentMods.WeeklyEncounterPenaltyWaive;
    const int hardiness = FloorToInt(GetDailyMoodSpiritHardinessMod(charData.HardinessCurrent()));

    change(CharValues::SalaryToDate, daySalary);
    // The mod is a percentage: 5 on a performance of 200 gives 5 * 200 * 0.01 = 10.
    change(CharValues::Performance, FloorToInt(performanceMod * static_cast<float>(charData.Performance()) * 0.01f));
    change(CharValues::Evaluation, FloorToInt(DailyEvaluationEncounterMod(encounter, charData.EncounterIndexCap)));
    // The weekly adjustment is added after the rounding and goes out with the drift as a single
    // change.
    change(CharValues::Encounter,
           FloorToInt(DailyEncounterMoodMod(mood, charData.MoodIndexCap)) + (hasWeeklyLoss ? WeeklyEncounterAdjustment : 0));
    change(CharValues::Mood, FloorToInt(DailyMoodSpiritMod(spirit, charData.SpiritIndexCap)) + hardiness);
    change(CharValues::Spirit, FloorToInt(DailySpiritHealthMod(health, charData.HealthIndexCap)) + hardiness);
    change(CharValues::Health, FloorToInt(GetDailyHealthCareRecovery(charData.HealthCareCurrent())));

    // Status effects come first in the batch, yet the drift behind them was computed from the
    // values before they act.
    std::vector<SystemAction> actions = GetStatusEffectDayConclusionUpdateActions(charData.CharStatus);
    if (!updates.empty()) actions.push_back({SystemActionType::ValueUpdate, std::move(updates)});
    return actions;
}

std::vector<ValuePair> SetupNewDay(const GameData& data, CharData& charData, int& charStatusAutoID, GameRandom& actionSelectionRandomer,
                                   GameRandom& eventSelectionRandomer, std::set<int>& eventDataparts, int& newDayEvent,
                                   const ValueNotification& notification, const StatusNotification& charStatusUpdate,
                                   std::vector<ClientAction>* clientActions) {
    newDayEvent = -1;
    eventDataparts.clear();
    // Bills, payday, draws and the working-day test all read the new number, so this has to come
    // before them.
    ++charData.DayElapsed;
    charData.ActionTaken.clear();
    charData.AttemptedTakeLeave = false;
    charData.EventRefreshCount = charData.ActionChoiceRefreshCount = 0;

    std::vector<SystemAction> actions = GetNewGameDaySetupActions(charData, data);
    ClientAction clientAction;
    clientAction.Type = ClientActionType::SetupNewGameDay;
    // Filled in before the queued actions run, so these are the values with which the day opens.
    clientAction.Set(NewDayValues{.DayElapsed = charData.DayElapsed, .CompanyID = charData.CompanyID, .JobRank = charData.JobRank});
    if (IsPayDay(charData, charData.DayElapsed)) actions.push_back(GetSalaryPayoutAction(charData));

    // Comes before the execution below, which is handed the same action generator; swapping the
    // two could change what is drawn.
    DrawOffers(data, charData, actionSelectionRandomer, eventSelectionRandomer);
    // The parts go into a set, so events that share a part ask for it once.
    for (const auto* events : {&charData.RomanceEvents, &charData.RegionGuildEvents, &charData.RegionExplorationEvents})
        CheckEventDataPart(data, *events, eventDataparts);
    CheckEventDataPart(data, charData.FixedEvent, eventDataparts);

    const std::vector<ValuePair> fieldGuide = ExecuteSystemActions(data, charData, actions, charStatusAutoID, actionSelectionRandomer,
                                                                   notification, charStatusUpdate, &clientAction);

    const GameDateEvent* dateEvent = nullptr;
    // The call can also point dateEvent at the calendar's event for the day; otherwise it stays
    // null.
    const bool isWorkingDay = IsWorkingDay(charData, data, charData.DayElapsed, GetCurrentCompany(data, charData).Holidays, dateEvent);
    charData.OngoingBattle = BattleType::None;
    charData.OngoingBattleID = charData.EventCombatSelection = -1;
    ClearOngoingEvent(charData);
    charData.CurrentDayPhase = isWorkingDay ? GameDayPhase::OfficeStart : GameDayPhase::HomeStart;
    // The character is fully set up by now. Without a client list newDayEvent keeps its -1.
    if (!clientActions) return fieldGuide;

    clientAction.SceneChange = isWorkingDay ? SceneChangeAction::Office : SceneChangeAction::Home;
    clientActions->push_back(std::move(clientAction));
    if (dateEvent) {
        // Follows the setup action in the list. The reference holds only until the vector grows
        // again.
        ClientAction& notice = clientActions->emplace_back();
        notice.Type = ClientActionType::GameDateEvent;
        notice.IntValues = {charData.DayElapsed};
    }
    // A calendar event goes before the drawn one, which is used only when the calendar has none.
    const int event = dateEvent ? dateEvent->EventID : charData.FixedEvent;
    // The calendar may name one that has left the tables.
    if (event > 0 && data.GetEventData(event)) newDayEvent = event;
    return fieldGuide;
}

// Puts the status-effect actions ahead of the bills. The bills go by the date of DayElapsed, so
// the counter must be advanced before the call.
std::vector<SystemAction> GetNewGameDaySetupActions(CharData& charData, const GameData& gameData) {
    std::vector<SystemAction> actions = StatusEffectNewDayActions(charData, gameData);
    for (SystemAction& bill : CheckNewDayExpense(gameData, charData, FindGameDate(charData.DayElapsed))) actions.push_back(std::move(bill));
    return actions;
}

}  // namespace sorvane::GameSystem
