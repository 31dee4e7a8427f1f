/*
 * Replays the end of a battle on the character and records the client actions that show it.
 * ProcessBattleResult checks the result against the ongoing battle, hands it to the event or the
 * tournament path, then clears the ongoing state and moves the day on. Both paths go through
 * ExecuteBattleRewards, which also writes the battle record of the session. The ongoing battle and
 * event fields of charData are read all along the way, so they may be cleared only after the path
 * has finished.
 */
#include <algorithm>

#include "model/GameData.h"
#include "model/TournamentData.h"
#include "simulation/ActionFailure.h"
#include "simulation/ActionReplay.h"
#include "simulation/BattleRewards.h"
#include "simulation/EventOptions.h"
#include "simulation/Quests.h"

namespace sorvane {

using namespace GameSystem;

namespace {

// The option of an event that leads to a battle, or none.
const EventOption* FindOption(const GameData& gameData, int eventID, int optionID) {
    const GameEventData* event = gameData.GetEventData(eventID);
    if (!event) return nullptr;
    const auto option = std::ranges::find(event->Options, optionID, &EventOption::OptionID);
    // Points into the event's own option list, so it lives no longer than that event. Of options
    // with the same ID the first counts.
    return option == event->Options.end() ? nullptr : &*option;
}

ClientAction OutcomeOf(const BattleResult& battleResult) {
    ClientAction outcome;
    outcome.Type = ClientActionType::GenericBattleResolution;
    outcome.SceneChange = SceneChangeAction::Home;
    outcome.IntValues = {battleResult.Resolution == BattleResolution::Win ? 1 : 0};
    return outcome;
}

}  // namespace

void ActionReplay::ProcessBattleResult(const BattleResult& battleResult) {
    // Copied because OngoingBattle is set to None further down, while the type still decides at
    // the end how the day goes on.
    const BattleType type = charData.OngoingBattle;
    const bool isAtOffice = IsAtOffice();  // before the outcome, which may bring leave
    if (battleResult.BattleID != charData.OngoingBattleID)
        Fail("Battle Resolution Battle ID mismatch: Char Data: {0}{1}, Battle Result: {2}", type, charData.OngoingBattleID,
             battleResult.BattleID);
    if (IsEventBattle(type))
        EventBattleResolution(battleResult);
    else if (type == BattleType::Tournament)
        TournamentBattleResolution(battleResult);
    else
        Fail("Invalid ongoing Battle Type: [{0}]{1}", static_cast<int>(type), type);
    charData.OngoingBattle = BattleType::None;
    charData.OngoingBattleID = charData.EventCombatSelection = -1;
    ClearOngoingEvent(charData);

    if (type == BattleType::DayEvent || type == BattleType::FixedEvent)
        FinishDayStartEvent(type == BattleType::DayEvent, isAtOffice);
    else
        GameTurnEndSequence();
}

void ActionReplay::EventBattleResolution(const BattleResult& battleResult) {
    // Without an ongoing event, marked by -1, the ID of the battle serves as the event ID.
    const int id = charData.OngoingEventID == -1 ? charData.OngoingBattleID : charData.OngoingEventID;
    const int choice = charData.EventCombatSelection;
    const EventBattleRequirement outcome =
        battleResult.Resolution == BattleResolution::Win ? EventBattleRequirement::Win : EventBattleRequirement::Lose;
    ClientAction battle = OutcomeOf(battleResult);
    ClientAction event;
    event.Type = ClientActionType::EventBattleResolution;
    // Filled before the rewards and the resolution run, from the event values as they stand at the
    // end of the battle.
    event.Set(EventBattleValues{
        .EventID = id, .OptionID = choice, .OngoingValue = charData.OngoingEventValue1, .OngoingOptions = charData.OngoingEventOptions});

    // The rewards are given whether or not the event is shown. An option that requires Win yields
    // false here after a lost battle, and one that requires None yields true after either.
    const bool isOutcomeWanted = RunStep(
        [&] {
            const EventOption* option = FindOption(data_, id, choice);
            if (!option) Fail("The event has no such option");
            ExecuteBattleRewards(battleResult, battle);
            return option->BattleRequirement == EventBattleRequirement::None || option->BattleRequirement == outcome;
        },
        " Get Event Battle [ID {0}, Option {1}] Opponents Failed. {2}", id, choice);
    // Failed quests are shown with the event, when the event is shown.
    if (isOutcomeWanted) event.ValueUpdates = ExtractFailQuestActions(battle.ValueUpdates);
    const auto actions = RunStep([&] { return GetEventCombatResolution(*data_.GetEventData(id), choice, outcome); },
                                 " Get Event Battle [ID {0}, Option {1}] Resolution Failed. {2}", id, choice);
    // Carried out in both cases. When the outcome is not wanted, what was gathered in the event
    // action is dropped and AddSkippedEventRecord takes its place.
    RunStep([&] { Execute(actions, &event); }, " Get Event Battle [ID {0}, Option {1}] Execute Resolution Actions Failed. {2}", id, choice);

    // The battle is moved away here, so its value updates have to be read before this point. The
    // order of the calls is the order of the records: battle, event, route.
    Add(std::move(battle));
    if (isOutcomeWanted)
        Add(std::move(event));
    else
        AddSkippedEventRecord(id);
    Add({ClientActionType::DefaultRoute, {}, {}, {}, {}});
}

void ActionReplay::TournamentBattleResolution(const BattleResult& battleResult) {
    const int id = battleResult.BattleID;
    // Checked before any reward is given, because GetTournamentWinningResolution looks the
    // tournament up only after a win, and by then the battle rewards would already be applied.
    if (!data_.GetTournament(id)) Fail("Invalid tournament ID: {0}", id);
    ClientAction battle = OutcomeOf(battleResult);
    ExecuteBattleRewards(battleResult, battle);

    ClientAction tournament;
    tournament.Type = ClientActionType::TournamentResolution;
    tournament.ValueUpdates = ExtractFailQuestActions(battle.ValueUpdates);
    // Brings BattleVeterancyReward a second time, on top of the one among the battle rewards,
    // after a win and after a loss.
    Execute(GetTournamentWinningResolution(data_, id, battleResult.Resolution == BattleResolution::Win), &tournament);
    Add(std::move(battle));
    Add(std::move(tournament));
}

// The rewards are worked out first and executed last. The battle record is taken in between, so it
// shows veterancy and attributes as they were before this battle's rewards.
void ActionReplay::ExecuteBattleRewards(const BattleResult& battleResult, ClientAction& clientAction) {
    BattleResolutionQuestUpdate(data_, charData, battleResult.KillRecords);
    // Opponents that fell count as in a won battle, even when the battle was lost.
    const auto rewards = GetSinglePlayerBattleRewards(data_, charData, battleResult.KillRecords, true, battleResult);
    // Only a won battle adds to the kills of the session, though a lost one gives experience for
    // them too.
    if (battleResult.Resolution == BattleResolution::Win) Append(SimSession.KillRecords, battleResult.KillRecords);
    AddNPCStatistics(battleResult);
    Execute(rewards, &clientAction);
}

void ActionReplay::AddNPCStatistics(const BattleResult& battleResult) {
    // Replaces the record of an earlier battle, if the session still holds one.
    BattleRecord& record = SimSession.BattleRecord.emplace();
    record.BattleID = charData.OngoingBattleID;
    record.BattleType = charData.OngoingBattle;
    record.EventSelection = charData.EventCombatSelection;
    record.PlayerVeterancy = charData.Veterancy;
    const int theFive[] = {charData.StrengthCurrent(), charData.DexerityCurrent(), charData.ConstitutionCurrent(),
                           charData.InsightCurrent(), charData.FortuneCurrent()};
    std::ranges::copy(theFive, record.PlayerTheFive);
    record.Round = battleResult.RoundElapsed;
    record.WinBattle = battleResult.Resolution == BattleResolution::Win;
    record.NPCStats = FixNPCStatisticsID(battleResult.NPCStatistics, data_, record.BattleType, record.BattleID, record.EventSelection);
}

// Gives opponents that are listed by place their IDs from the tournament or the event option.
// Entry i takes opponent i, so IDs 1 and 2 with the opponents 40 and 52 become 40 and 52. A single
// ID below 7 is enough to have all of them replaced.
std::vector<NPCStatistics> ActionReplay::FixNPCStatisticsID(const std::vector<NPCStatistics>& input, const GameData& gameData,
                                                            BattleType battleType, int battleID, int eventSelection) {
    constexpr int firstNPC = 7;  // below stand places
    if (std::ranges::none_of(input, [](const NPCStatistics& entry) { return entry.ID < firstNPC; })) return input;
    const std::vector<int>* opponents = nullptr;
    if (battleType == BattleType::Tournament) {
        if (const TournamentData* tournament = gameData.GetTournament(battleID)) opponents = &tournament->OpponentIDList;
    } else if (const EventOption* option = FindOption(gameData, battleID, eventSelection)) {
        if (option->OpponentList) opponents = &*option->OpponentList;
    }
    // The match is by position alone, so for lists of different length the input goes back
    // unchanged instead of with IDs of the wrong opponents.
    if (!opponents || opponents->size() != input.size()) return input;
    std::vector<NPCStatistics> fixed = input;
    for (size_t i = 0; i < fixed.size(); ++i) fixed[i].ID = (*opponents)[i];
    return fixed;
}

}  // namespace sorvane
