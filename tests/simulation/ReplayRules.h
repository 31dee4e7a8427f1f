/*
 * Prepares a small world of table rows and one saved character, and replays lists of player
 * actions on it through GameSessionSimulation. The constructor fills Tables and saved, a test then
 * adds rows or changes saved, and Replay, Resolve or Use builds the game data afresh and runs one
 * call. Because of that fresh build, rows added between two replays count for the second one. The
 * stamina behind the gate and the shuffler live as long as the fixture, so what one replay spends
 * is gone for the next unless the test sets it again.
 */
#pragma once

#include <gtest/gtest.h>

#include "../model/CharacterTables.h"
#include "foundation/Json.h"
#include "foundation/Log.h"
#include "foundation/RuleError.h"
#include "foundation/UnseededRandom.h"
#include "model/BookData.h"
#include "model/GameEventData.h"
#include "model/GeneralActionData.h"
#include "model/QuestData.h"
#include "model/TournamentData.h"
#include "model/WorkHardAction.h"
#include "simulation/GameSessionSimulation.h"

namespace sorvane {

// Tables with a little of everything that a day can be spent on, and a saved character. A test adds its events.
class ReplayRules : public testing::Test, protected CharacterTables {
protected:
    using Main = ActionType;
    using Within = MidTurnActionType;

    ReplayRules() {
        for (int id = 1; id <= 6; ++id) {
            WorkHardAction work;
            work.ActionID = id;
            work.ActionType = WorkActionType::Clerical;
            // The six kinds of work weigh 10, 20 and so on up to 60, so weighted draws can tell
            // them apart.
            work.EncounterRate = 10 * id;
            work.Rewards = {{GameRewardType::Performance, 20, 0}, {GameRewardType::MoodIndex, -3, 0}};
            // The first roll of seed 1234 is 39 and must lie below the rate, so 30 misses and 10
            // more points, making 40, succeed.
            work.GreatSuccessRate = 30;
            work.GreatRewards = {{GameRewardType::Exp, 25, 0}};
            Add(Tables.WorkHard, &WorkHardAction::ActionID, work);
            BookData book;
            book.BookID = id;
            book.EncounterRate = 10;
            book.Cost = 100 * id;
            book.IsUnique = id % 2 == 0;
            book.Rewards = {{GameRewardType::Logic, 1, 0}};
            Add(Tables.Book, &BookData::BookID, book);
        }
        // The ids carry their action type: type 2 has 20 to 22, type 108 has 1080 to 1082. The
        // numbers are cast to ActionType, so they have to match that enum.
        for (int type : {2, 3, 4, 5, 108})
            for (int id = 10 * type; id < 10 * type + 3; ++id) {
                GeneralActionData action;
                action.ActionID = id;
                action.ActionType = static_cast<ActionType>(type);
                action.Reward = {{GameRewardType::MoodIndex, 5, 0}};
                // Equal to the first roll, hence the highest rate that still misses; one point
                // more from any source makes a great success.
                action.GreatSuccessRate = 39;
                Add(Tables.GeneralAction, &GeneralActionData::ActionID, action);
            }
        for (int id : {1, 2, 3, 4}) {
            QuestData quest;
            quest.QuestID = id;
            quest.ExpCost = 50;
            quest.EncounterRate = 10;
            quest.QuestType = QuestObjectiveType::PerformActionTypeCount;
            // The target is the number of an action type, so quest 1 counts work and quest 2
            // slacking off.
            quest.QuestTargetID = id;
            quest.ObjectiveValue = 1;
            quest.QuestTimeLimit = 9;
            quest.Rewards = {{GameRewardType::Exp, 70, 0}};
            Add(Tables.Quest, &QuestData::QuestID, quest);
        }
        AddTechnique(30001, 5, CombatStyle::None, {GameRewardType::TempAttack, 4, 0});
        AddStrike(20101, 5);
        AddStrike(20201, 5);
        AddInnerStrength(15001, 5, {GameRewardType::TempHpMax, 10, 0});
        AddTalent(201, {{TalentEffectType::StartMoney, 500}});
        AddHomeItem(11, {{GameRewardType::HomeItemsCapacity, 5, 0}, {GameRewardType::HomeItemsCapacity, 9, 0}});

        saved.CharTemplateID = 100;
        saved.CompanyID = 10;
        saved.JobRank = 1;
        // A finished turn moves this on by one, so tests expect 9 after one main action and 10
        // after two.
        saved.DayElapsed = 8;
        saved.CurrentGameDayPhase = GameDayPhase::OfficeStart;
        saved.Cash = 5000;
        saved.Exp = 1000;
        // With a mood of 50 a rate of 39 still misses the roll of 39. Tests raise the mood to 99
        // when they need a great success.
        saved.MoodIndex = saved.SpiritIndex = saved.EncounterIndex = saved.HealthIndex = saved.EvaluationIndex = 50;
        saved.UltimateStrikeID = 20201;
        saved.InnerStrengthID = 15001;
        saved.SpecialStrikes = {{20201, 1}, {20101, 1}};
        saved.InnerStrengths = {{15001, 1}};
        saved.FoundationTechs = {{30001, 1}};
        saved.HomeItems = {{11, 1}};
        saved.ActionSelection = {{ActionType::WorkHard, {1, 2, 3, 4}}, {ActionType::Slackoff, {20}}};
        saved.QuestSelection = {1, 2};
        saved.BookSelections = {1, 2, 3, 4};
        // The streams share a seed but are counted apart, so each of them begins with the roll of
        // 39.
        saved.ActionResultSeed = saved.ActionSelectionSeed = saved.EventSelectionSeed = saved.BattleSeed = 1234;
    }

    // type_identity keeps the row out of template deduction, so Row comes from the table alone.
    // The member pointer names the key column for Union. Tests add a row again under the same id
    // and rely on the later one being used.
    template <class Row>
    static void Add(CSVData<Row>& table, int Row::*id, std::type_identity_t<Row> row) {
        table.Union({{std::move(row)}, id});
    }
    // An event with one option, 1, or with a battle against these opponents behind it.
    GameEventData MakeEvent(int id, GameEventType type, std::optional<std::vector<int>> opponents = {}) {
        GameEventData event;
        event.EventID = id;
        event.EventName = "event";
        event.Type = type;
        event.EncounterRate = 10;
        event.MaxEncounter = -1;
        event.PoolID = 1;
        event.DataPart = 3;
        event.Options = {{.OptionID = 1, .OpponentList = std::move(opponents), .Rewards = {{GameRewardType::Cash, 40, 0}}}};
        return event;
    }
    void AddEvent(GameEventData event) { Add(Tables.Event, &GameEventData::EventID, std::move(event)); }

    static GameAction Turn(ActionType type, int value1, int value2 = -1, int value3 = -1) {
        GameAction action;
        action.Type = GameActionType::GameTurnActon;
        action.ActionType = type;
        action.Value1 = value1;
        action.Value2 = value2;
        action.Value3 = value3;
        return action;
    }
    // Goes through Turn but overwrites the type, and passes 0 as third value where Turn alone
    // would leave -1.
    static GameAction MidTurn(MidTurnActionType type, int value1 = 0, int value2 = 0, ActionType actionType = {}) {
        GameAction action = Turn(actionType, value1, value2, 0);
        action.Type = GameActionType::MidTurnActions;
        action.MidTurnActionType = type;
        return action;
    }

    // Replays an upload on the saved character, which stays as it is.
    SimulateSession Replay(std::vector<GameAction> actions, DayRandomers* streams = nullptr) {
        // The last 0 before the gate is the server's count of completed actions, which a newly
        // made session fits.
        CharGameSession session;
        session.AwaitSyncActions = std::move(actions);
        const GameData data = Build();
        return GameSessionSimulation(data, &shuffler).ExecuteGameSession(1, saved, session, 0, gate, streams);
    }
    // BattleResolution takes the result as JSON text, so a field that is lost in ToJson is lost to
    // the test as well.
    SimulateSession Resolve(const BattleResult& result) {
        const GameData data = Build();
        return GameSessionSimulation(data, &shuffler).BattleResolution(saved, 1, ToJson(result), 7, sessionText);
    }
    SimulateSession Use(const ItemData* item) {
        const GameData data = Build();
        return GameSessionSimulation(data, &shuffler).UseItem(saved, 1, item, 3, 7, sessionText);
    }

    // What RuleError a call ends with.
    template <class Call>
    static std::string MessageOf(Call call) {
        try {
            call();
        } catch (const RuleError& error) {
            return error.what();
        }
        // Empty means that no RuleError came. Other exceptions are not caught here and fail the
        // test.
        return "";
    }
    static std::vector<ClientActionType> KindsOf(const SimulateSession& session) {
        std::vector<ClientActionType> kinds;
        for (const ClientAction& action : session.ClientActions) kinds.push_back(action.Type);
        return kinds;
    }

    CharDataRaw saved;
    std::string sessionText;
    int stamina = 100;
    // Allows a change only if stamina does not fall below 0, and leaves it alone on refusal: 1
    // with -1 gives 0 and true, 0 with -1 stays 0 and gives false. The comma makes the result true
    // even when nothing is left.
    SimStamina gate = [this](int change, float) { return stamina + change >= 0 && (stamina += change, true); };
    UnseededRandom shuffler{1};
    // Swallows log lines while the fixture lives.
    LogCapture quiet{[](LogLevel, std::string_view) {}};
};

// GoogleTest finds this by argument-dependent lookup, so it has to stay in the namespace of
// ClientActionType. Failed comparisons then show names instead of numbers.
inline void PrintTo(ClientActionType type, std::ostream* out) { *out << Name(type); }

}  // namespace sorvane
