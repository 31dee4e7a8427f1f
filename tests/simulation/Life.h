#pragma once

#include <algorithm>
#include <functional>
#include <string>
#include <variant>
#include <vector>

#include "foundation/Json.h"
#include "foundation/UnseededRandom.h"
#include "model/BookData.h"
#include "model/CombatCharData.h"
#include "model/GameData.h"
#include "model/GameEventData.h"
#include "model/HomeItemData.h"
#include "model/TournamentData.h"
#include "simulation/GameSessionSimulation.h"
#include "simulation/NewCharacter.h"

namespace sorvane {

// What a player sends to the server: an action of a session, the result of a battle, or the plea for a waived debt.
struct BailOut {};
using Choice = std::variant<GameAction, BattleResult, BailOut>;

// A character on the game server, as far as the replay needs one.
struct ServerCharacter {
    CharDataRaw Saved;
    std::string Text;
    int StarGrade = 3;
    int ActionCount = 0;

    static ServerCharacter Create(const GameData& data, int templateID) {
        std::vector<int> fieldGuide;
        ServerCharacter character;
        character.Text = GameSystem::GetNewCharacterJson(data, templateID, character.StarGrade, "[]", {11, 12, 13, 14}, fieldGuide, false)
                             ->SavedCharacter;
        character.Saved = GameSessionSimulation::GetCharDataRaw(character.Text);
        return character;
    }

    // Sends session actions as one upload.
    SimulateSession Upload(const GameSessionSimulation& engine, std::vector<GameAction> actions) {
        CharGameSession session;
        session.AwaitSyncActions = std::move(actions);
        session.ActionCompleted = ActionCount;
        return Keep(engine.ExecuteGameSession(StarGrade, Saved, session, ActionCount, [](int, float) { return true; }));
    }
    SimulateSession Send(const GameSessionSimulation& engine, const Choice& choice) {
        std::string record;
        if (const auto* action = std::get_if<GameAction>(&choice)) return Upload(engine, {*action});
        if (const auto* battle = std::get_if<BattleResult>(&choice))
            return Keep(engine.BattleResolution(Saved, StarGrade, ToJson(*battle), ActionCount, record));
        return Keep(engine.PaymentOverdueBailOut(Saved, StarGrade, ActionCount, record));
    }

private:
    SimulateSession Keep(SimulateSession session) {
        Saved = session.ResultCharDataRaw;
        Text = session.ResultCharData;
        ActionCount += session.ActionProcessed;
        return session;
    }
};

// Chooses among what the rules offer a character, by a chance of its own.
class TestPlayer {
public:
    TestPlayer(const GameData& data, int seed) : data_(data), chance_(seed, 0) {}

    Choice Next(const CharDataRaw& c) {
        if (c.OngoingBattle != BattleType::None) return Fight(c);
        using Phase = GameDayPhase;
        switch (c.CurrentGameDayPhase) {
            case Phase::DebtCrisis: return BailOut{};
            case Phase::DayEventHome: return Answer(c, ActionType::DayEventHome);
            case Phase::DayEventOffice: return Answer(c, ActionType::DayEventOffice);
            case Phase::OfficeEvent: return Answer(c, ActionType::OfficeEvent);
            case Phase::AdventureEvent:
                return Answer(
                    c, c.OngoingEvent == GameEventType::GuildChallenge ? ActionType::GuildChallengeEvent : ActionType::ExplorationEvent);
            case Phase::RomanceEvent: return Answer(c, ActionType::RomanceEvent);
            case Phase::FixedEventHome: return Answer(c, ActionType::FixedEventHome);
            case Phase::FixedEventOffice: return Answer(c, ActionType::FixedEventOffice);
            default: break;
        }
        if (dayOfExtras_ != c.DayElapsed) {
            dayOfExtras_ = c.DayElapsed;
            extras_ = chance_.Next(0, 4);
        }
        if (extras_ > 0) {
            --extras_;
            return Extra(c);
        }
        return c.CurrentGameDayPhase == Phase::HomeStart ? AtHome(c) : AtOffice(c);
    }

private:
    static GameAction Make(const CharDataRaw& c, GameActionType type, ActionType actionType, MidTurnActionType midTurn, int value1,
                           int value2 = -1, int value3 = -1) {
        GameAction action;
        action.Type = type;
        action.GameDayPhase = c.CurrentGameDayPhase;
        action.ActionType = actionType;
        action.MidTurnActionType = midTurn;
        action.ElapseDay = c.DayElapsed;
        action.Value1 = value1;
        action.Value2 = value2;
        action.Value3 = value3;
        return action;
    }
    static GameAction Main(const CharDataRaw& c, ActionType type, int value1, int value2 = -1, int value3 = -1) {
        return Make(c, GameActionType::GameTurnActon, type, MidTurnActionType::None, value1, value2, value3);
    }
    static GameAction MidTurn(const CharDataRaw& c, MidTurnActionType type, int value1, int value2 = 0, ActionType actionType = {}) {
        return Make(c, GameActionType::MidTurnActions, actionType, type, value1, value2, 0);
    }

    template <class T>
    const T& OneOf(const std::vector<T>& list) {
        return list[static_cast<size_t>(chance_.Next(0, static_cast<int>(list.size())))];
    }
    const std::pair<int, int>& OneOf(const OrderedMap<int, int>& map) { return map.data()[chance_.Next(0, static_cast<int>(map.size()))]; }

    GameAction Answer(const CharDataRaw& c, ActionType type) {
        std::vector<int> options = c.OngoingEventOptions;
        std::ranges::sort(options);  // some events shuffle them
        return Main(c, type, c.OngoingEventID, OneOf(options), c.OngoingEventValue1);
    }

    BattleResult Fight(const CharDataRaw& c) {
        std::vector<int> opponents;
        if (const TournamentData* tournament = c.OngoingBattle == BattleType::Tournament ? data_.GetTournament(c.OngoingBattleID) : nullptr)
            opponents = tournament->OpponentIDList;
        else
            for (const EventOption& option : data_.GetEventData(c.OngoingBattleID)->Options)
                if (option.OptionID == c.EventCombatSelection) opponents = *option.OpponentList;

        BattleResult result;
        result.BattleID = c.OngoingBattleID;
        result.Resolution = chance_.Next(0, 4) > 0 ? BattleResolution::Win : BattleResolution::Lose;
        result.RandomUsed = chance_.Next(20, 200);
        result.RoundElapsed = chance_.Next(3, 12);
        result.HPMax = 1000;
        const bool isWon = result.Resolution == BattleResolution::Win;
        result.HPRemain = isWon ? chance_.Next(1, 1001) : 0;
        for (int id : opponents) {
            result.NPCStatistics.push_back({static_cast<int>(result.NPCStatistics.size()), 1, result.RoundElapsed, 0, -500, -300, 0});
            if (isWon) result.KillRecords.push_back({id, true, 0, 0, result.RoundElapsed, true});
        }
        return result;
    }

    // Something that leaves the day as it is.
    GameAction Extra(const CharDataRaw& c) {
        int bill = 0;
        for (const ValuePair& expense : c.Expenses) bill += expense.Value;
        if (bill > 0 && c.Cash >= bill) return MidTurn(c, MidTurnActionType::PayBill, 0);
        using Type = MidTurnActionType;
        switch (chance_.Next(0, 8)) {
            case 0: return MidTurn(c, Type::RefreshActionSelection, 1, 0, ActionType::WorkHard);
            case 1: return MidTurn(c, Type::RefreshActionSelection, 3, 0, ActionType::Socialize);
            case 2: return MidTurn(c, Type::RefreshActionSelection, 104, 0, ActionType::BookPurchase);
            case 3:
                if (c.Cash > 2000) return MidTurn(c, Type::UnveilSingleExplorationEvent, chance_.Next(1, 17));
                [[fallthrough]];
            case 4: return MidTurn(c, Type::SetCombatSkill, 0, OneOf(c.SpecialStrikes).first);
            case 5: return MidTurn(c, Type::SetCombatSkillLevel, 0, 1);
            default: return MidTurn(c, Type::BookMarkCombatSkill, OneOf(c.SpecialStrikes).first, chance_.Next(0, 2));
        }
    }

    GameAction AtOffice(const CharDataRaw& c) {
        const int draw = chance_.Next(0, 100);
        if (draw < 4 && !c.QuestSelection.empty() && c.OngoingQuests.size() < 3 && c.Exp > 500)
            return Main(c, ActionType::GetQuest, OneOf(c.QuestSelection));
        if (draw < 6 && !c.JobChangeSelections.empty() && c.JobRank >= 3 && c.JobChangeCoolDown == 0) {
            const ValuePair& offer = OneOf(c.JobChangeSelections);
            return Main(c, ActionType::JobChange, offer.SubjectID, offer.Value);
        }
        const ActionType rest[] = {ActionType::Slackoff, ActionType::Socialize, ActionType::Mediation, ActionType::TakeLeave};
        const ActionType type = draw < 70 ? ActionType::WorkHard : rest[draw % 4];
        return Main(c, type, OneOf(c.ActionSelection.at(type)));
    }

    GameAction AtHome(const CharDataRaw& c) {
        switch (chance_.Next(0, 10)) {
            case 0:
                if (!c.BookSelections.empty() && c.Cash > 4000) return Main(c, ActionType::BookPurchase, OneOf(c.BookSelections));
                break;
            case 1:
                if (c.Exp > 3000) return Main(c, ActionType::SpecialStrikeSkillUp, OneOf(c.SpecialStrikes).first);
                break;
            case 2:
                if (c.Exp > 3000) return Main(c, ActionType::FoundationSkillUp, OneOf(c.FoundationTechs).first);
                break;
            case 3:
                if (c.Exp > 3000) return Main(c, ActionType::InnerStrengthSkillUp, OneOf(c.InnerStrengths).first);
                break;
            case 4:
                if (c.Cash > 20000) {
                    const auto& [id, level] = OneOf(c.HomeItems);
                    if (level < static_cast<int>(data_.GetHomeItemByID(id)->LevelData.size()))
                        return Main(c, ActionType::HomeImprovement, id, level);
                }
                break;
            case 5:
                if (c.Cash > 5000) return MidTurn(c, MidTurnActionType::InitTournamentBattle, 1);
                break;
            case 6: return Visit(c, c.RegionGuildEvent, ActionType::GuildChallengeEvent);
            case 7: return Visit(c, c.RomanceEvents, ActionType::RomanceEvent);
            default: return Visit(c, c.RegionExplorationEvents, ActionType::ExplorationEvent);
        }
        return Main(c, ActionType::Leisure, OneOf(c.ActionSelection.at(ActionType::Leisure)));
    }

    // Goes where an event waits, or rests.
    GameAction Visit(const CharDataRaw& c, const OrderedMap<int, int>& events, ActionType type) {
        if (!events.empty()) {
            const auto& [place, event] = OneOf(events);
            if (event > 0) return MidTurn(c, MidTurnActionType::InitEvent, event, place, type);
        }
        return Main(c, ActionType::Leisure, OneOf(c.ActionSelection.at(ActionType::Leisure)));
    }

    const GameData& data_;
    GameRandom chance_;
    int dayOfExtras_ = -1, extras_ = 0;
};

}  // namespace sorvane
