/*
 * Checks how events become eligible, are weighted, drawn, offered with options and resolved. A
 * test collects its rows, builds the tables from them and then calls the rules on the fixture's
 * character with a seeded generator. The rows must be complete before the build, whereas the
 * character can change afterwards. How many random numbers were used is checked along with the
 * results, since one draw too many would shift those that follow.
 */
#include "simulation/Events.h"

#include "DayTables.h"
#include "foundation/RuleError.h"
#include "foundation/UnseededRandom.h"
#include "model/GameEventData.h"
#include "model/RegionData.h"
#include "model/RomanceTargetData.h"
#include "simulation/EventOptions.h"

namespace sorvane {

using namespace GameSystem;
using Operation = CharStatus::Operation;

// Collects event rows until a test builds its tables, with defaults that let an event come without
// limits.
class Events : public DayRules {
protected:
    // The returned reference is for setting further fields at once. The next call may move the
    // rows to new memory, so it must not be kept.
    GameEventData& AddEvent(int id, GameEventType type, int rate, EventNature nature = EventNature::Neutral, int pool = 0) {
        GameEventData event;
        event.EventID = id;
        event.Type = type;
        event.EncounterRate = rate;
        event.Nature = nature;
        event.PoolID = pool;
        // Sets no limit on how often an event comes; a test that wants one overwrites it.
        event.MaxEncounter = -1;
        // Gives the rows parts that can be told apart: 501 lies in part 5 and 701 in part 7.
        event.DataPart = id / 100;
        rows.push_back(event);
        return rows.back();
    }
    GameData BuildWithEvents() {
        // Rows added after this do not reach the tables that are returned.
        Add(Tables.Event, &GameEventData::EventID, rows);
        return Build();
    }
    int CountOf(const GameData& gameData, GameEventType type) {
        return GetValidEventCount(charData, gameData.GetEventsByType(type), gameData);
    }

    std::vector<GameEventData> rows;
    // Receives the number of events that a draw could choose from.
    int count = 0;
};

TEST_F(Events, OnlyEligibleOnesCanCome) {
    // Of the three office events only 2 can come: 1 has no weight, and 3 asks for a rank above 1
    // while the character has just 1.
    AddEvent(1, GameEventType::Office, 0);
    AddEvent(2, GameEventType::Office, 10).MaxEncounter = 1;
    AddEvent(3, GameEventType::Office, 10).Requirements = {{RequirementType::JobRank, BoolOperator::GreaterThan, 1, 0}};
    AddEvent(200001, GameEventType::Exploration, 10);
    AddEvent(200002, GameEventType::Exploration, 10);
    const GameData gameData = BuildWithEvents();
    EXPECT_EQ(CountOf(gameData, GameEventType::Office), 1);
    EXPECT_EQ(CountOf(gameData, GameEventType::Exploration), 1);
    EXPECT_EQ(HasRefreshEventOptions(gameData, charData, GameEventType::Fixed, 0), -1);

    charData.JobRank = 2;
    // Event 2 has now reached its limit of one, but the higher rank opens event 3. The record of
    // 200001 makes the second exploration event eligible too.
    charData.EventRecord = {{2, 1}, {200001, 1}};
    EXPECT_EQ(HasRefreshEventOptions(gameData, charData, GameEventType::Office, 0), 1);
    EXPECT_EQ(CountOf(gameData, GameEventType::Exploration), 2);
}

// The expected draws were worked out apart from this code, from the definition of the generator.
TEST_F(Events, StatusesShiftTheWeights) {
    AddEvent(1, GameEventType::Office, 10);
    AddEvent(2, GameEventType::Office, 20, EventNature::Positive);
    AddEvent(3, GameEventType::Office, 10, EventNature::Negative);
    // The first number of an effect is the nature, the second a change in percent. Here negative
    // events gain 50, positive ones lose 25 and neutral ones gain 15.
    AddStatus(11, Operation::EventNatureWeightMod, {{2, 50}});
    AddStatus(12, Operation::EventNatureWeightMod, {{1, -25}});
    AddStatus(13, Operation::EventNatureWeightMod, {{0, 15}});
    AddStatus(14, Operation::EventNatureWeightMod, {{0, 90}, {1, 90}});  // two effects count for nothing
    const GameData gameData = BuildWithEvents();
    for (int id : {11, 12, 13, 14}) charData.CharStatus.push_back({.StatusID = id});
    const auto& events = gameData.GetEventsByType(GameEventType::Office);

    int total = 0;
    EXPECT_EQ(GetEventSelectionWeightList(gameData, charData, events, total, GetEventWeightMods(gameData, charData)),
              (std::vector<ObjWeight>{{1, 11}, {2, 15}, {3, 15}}));
    EXPECT_EQ(total, 41);

    const struct {
        // The previous event is left out of the draw, so two choices remain. In the last row 99 is
        // not among the events and all three stay.
        int seed, previous, drawn, choices;
    } cases[] = {{1, -1, 1, 3}, {1, 1, 2, 2}, {2, -1, 3, 3}, {2, 3, 2, 2}, {3, 2, 3, 2}, {3, 99, 2, 3}};
    for (const auto& c : cases) {
        // A new generator for each row makes the result depend on that row's seed alone.
        GameRandom random(c.seed, 0);
        EXPECT_EQ(GetEventID(charData, events, gameData, random, count, c.previous), c.drawn) << c.seed << ", not " << c.previous;
        EXPECT_EQ(count, c.choices);
        EXPECT_EQ(random.UsedCount(), 1);
    }
}

TEST_F(Events, NothingToDrawFrom) {
    AddEvent(3, GameEventType::Office, 10, EventNature::Negative);
    AddStatus(11, Operation::EventNatureWeightMod, {{2, -100}});
    const GameData gameData = BuildWithEvents();
    GameRandom random(1, 0);
    EXPECT_EQ(GetEventID(charData, {}, gameData, random, count), -1);
    // With nothing to choose from, the previous id is handed back, and -1 where none was given.
    EXPECT_EQ(GetEventID(charData, {}, gameData, random, count, 7), 7);
    // A status that takes all weight away must not stop the day.
    charData.CharStatus = {{.StatusID = 11}};
    EXPECT_EQ(GetEventID(charData, gameData.GetEventsByType(GameEventType::Office), gameData, random, count), -1);
    // None of these calls may use up a random number, as there was nothing to decide.
    EXPECT_EQ(random.UsedCount(), 0);
}

TEST_F(Events, OfANewDay) {
    AddEvent(501, GameEventType::Romance, 10, {}, 50);
    AddEvent(301, GameEventType::GuildChallenge, 10, {}, 2);
    AddEvent(200001, GameEventType::Exploration, 10, {}, 3);
    AddEvent(701, GameEventType::Fixed, 10);
    // The first asks for more charisma than the character has, the second has a pool with an
    // event, and the third asks for nothing but has no pool.
    RomanceTargetData shy, open, absent;
    shy.CharID = 1;
    shy.Requirement = {RequirementType::Charisma, BoolOperator::GreaterThan, 50, 0};
    open.CharID = 2;
    open.EventIDPool = {50};
    absent.CharID = 3;
    Add(Tables.RomanceTarget, &RomanceTargetData::CharID, {shy, open, absent});
    RegionData harbour, hills;
    // The harbour's guild pool 1 holds no event, while its exploration pools include 3, which
    // does. For the hills it is the other way round.
    harbour.RegionID = harbour.GuildChallengePoolID = 1;
    harbour.ExplorationEventPoolID = {1, 3};
    hills.RegionID = hills.GuildChallengePoolID = 2;
    Add(Tables.Region, &RegionData::RegionID, {harbour, hills});
    const GameData gameData = BuildWithEvents();

    CheckForNewRomanceTarget(charData, gameData);
    EXPECT_EQ(charData.RomanceProgress, (OrderedMap<int, int>{{2, 0}, {3, 0}}));
    charData.RomanceProgress[9] = 40;  // who has left the tables
    GameRandom random(1, 0);
    // Targets without an event are left out of this map, and so is 9, who has no row. The maps of
    // the regions keep every region and hold -1 instead.
    EXPECT_EQ(GetRomanceEventSelections(charData, random, gameData), (OrderedMap<int, int>{{2, 501}}));
    EXPECT_EQ(GetNewTurnRegionGuildEvent(charData, random, gameData), (OrderedMap<int, int>{{1, -1}, {2, 301}}));
    EXPECT_EQ(GetNewTurnExplorationEvent(charData, random, gameData), (OrderedMap<int, int>{{1, 200001}, {2, -1}}));
    // One number for each of the three events found; empty pools cost none.
    EXPECT_EQ(random.UsedCount(), 3);
    // Asked for directly, a target without a row is an error, though the selection above passes
    // over it.
    EXPECT_THROW(GetRomanceEventForTarget(charData, 9, random, gameData), RuleError);

    charData.TutorialStep = 1;
    // At this tutorial step the fixed event is held back on day 5 and comes on day 6. The refusal
    // uses no random number, so the count rises by just one.
    charData.DayElapsed = 5;
    EXPECT_EQ(GetNewTurnFixedEvent(charData, random, gameData), -1);
    charData.DayElapsed = 6;
    EXPECT_EQ(GetNewTurnFixedEvent(charData, random, gameData), 701);
    EXPECT_EQ(random.UsedCount(), 4);

    std::set<int> parts;
    // Both -1 and the unknown 999 add nothing, and the second call adds to the same set.
    CheckEventDataPart(gameData, {{1, 501}, {2, -1}, {3, 999}}, parts);
    CheckEventDataPart(gameData, 701, parts);
    EXPECT_EQ(parts, (std::set{5, 7}));
}

TEST_F(Events, OfferAtMostThreeOptions) {
    GameEventData event;
    for (int id = 1; id <= 5; ++id) {
        event.Options.emplace_back().OptionID = id;
        if (id == 2) event.Options.back().OptionRequirements = {{RequirementType::Cash, BoolOperator::AlwaysFalse, 0, 0}};
    }
    const GameData gameData = Build();
    // Option 2 can't be met and drops out before the cut to three, so 4 moves up. The `false`
    // leaves the character's own options untouched.
    EXPECT_EQ(GetEventOption(gameData, charData, event, false), (std::vector{1, 3, 4}));
    EXPECT_TRUE(charData.OngoingEventOptions.empty());

    event.RandomOptionOrder = true;
    std::set<std::vector<int>> orders;
    UnseededRandom shuffler(7);
    for (int i = 0; i < 100; ++i) orders.insert(GetEventOption(gameData, charData, event, true, &shuffler));
    // Three options have 3 * 2 * 1 = 6 orders. More would mean that the shuffle came before the
    // cut and let option 5 in.
    EXPECT_EQ(orders.size(), 6u);
    // The hundred calls replace the stored options each time rather than adding to them.
    EXPECT_EQ(charData.OngoingEventOptions.size(), 3u);
}

TEST_F(Events, ABattleMustEndAsItsOptionAsks) {
    GameEventData event;
    event.EventID = 9;
    event.Options.resize(2);
    event.Options[0].OptionID = 1;
    // Option 2 asks for a win, and its two rewards behave differently when the battle is lost.
    event.Options[1] = {.OptionID = 2,
                        .BattleRequirement = EventBattleRequirement::Win,
                        .Rewards = {{GameRewardType::Cash, 100, 0}, {GameRewardType::StatusEffect, 5, 0}}};
    const ValueUpdate record{CharValues::EventRecord, 9, {}};

    EXPECT_EQ(UpdatesIn(GetEventResolution(event, 1)), std::vector{record});
    // Option 1 asks for no outcome, so even a lost battle puts the event on record.
    EXPECT_EQ(UpdatesIn(GetEventCombatResolution(event, 1, EventBattleRequirement::Lose)), std::vector{record});
    EXPECT_EQ(KindsOf(GetEventCombatResolution(event, 2, EventBattleRequirement::Win)),
              (std::vector{SystemActionType::AddStatusEffect, SystemActionType::ValueUpdate}));
    // After a loss the status effect still comes, but the cash and the event's record do not.
    EXPECT_EQ(KindsOf(GetEventCombatResolution(event, 2, EventBattleRequirement::Lose)), std::vector{SystemActionType::AddStatusEffect});
    EXPECT_THROW(GetEventResolution(event, 3), RuleError);
}

}  // namespace sorvane
