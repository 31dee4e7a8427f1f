/*
 * Plays a character's life by answering each saved state with one choice, drawn from seeded chance
 * so that a life can be repeated. A battle, the debt crisis and a running event are answered
 * first, in that order; on a free turn a few extra actions may come before DailyLife decides. The
 * chance stream and the count of extras carry over between calls, so one player belongs to one
 * life.
 */
#pragma once

#include <algorithm>
#include <functional>
#include <vector>

#include "foundation/UnseededRandom.h"
#include "localserver/month/DailyLife.h"
#include "localserver/month/ServerCharacter.h"
#include "model/CombatCharData.h"
#include "model/GameData.h"
#include "model/GameEventData.h"
#include "model/TournamentData.h"

namespace sorvane {

// Chooses among what the rules offer a character, by a chance of its own. Battles end as they like.
class TestPlayer {
public:
    TestPlayer(const GameData& data, int seed) : data_(data), chance_(seed, 0), life_(data, seed) {}

    Choice Next(const CharDataRaw& c) {
        if (c.OngoingBattle != BattleType::None) return Fight(c);
        if (c.CurrentGameDayPhase == GameDayPhase::DebtCrisis) return BailOut{};
        if (DailyLife::IsInEvent(c)) return life_.Next(c);
        // Drawn once a day, 0 to 3 extras, since the upper bound is left out. The initial -1 makes
        // day 0 count as a new day too.
        if (dayOfExtras_ != c.DayElapsed) {
            dayOfExtras_ = c.DayElapsed;
            extras_ = chance_.Next(0, 4);
        }
        // The count goes on falling below zero after the last extra, so the test must be for more
        // than zero.
        return extras_-- > 0 ? Extra(c) : life_.Next(c);
    }

private:
    BattleResult Fight(const CharDataRaw& c) {
        std::vector<int> opponents;
        // Outside a tournament the battle's ID is that of an event, and the option picked there
        // names the opponents.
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
        // Drawn on a win alone, so a defeat takes one number less from the stream.
        result.HPRemain = isWon ? chance_.Next(1, 1001) : 0;
        for (int id : opponents) {
            result.NPCStatistics.push_back({static_cast<int>(result.NPCStatistics.size()), 1, result.RoundElapsed, 0, -500, -300, 0});
            if (isWon) result.KillRecords.push_back({id, true, 0, 0, result.RoundElapsed, true});
        }
        return result;
    }

    // Something that leaves the day as it is.
    GameAction Extra(const CharDataRaw& c) {
        using Type = MidTurnActionType;
        // Drawn before the kind of extra is known, so changing this order changes each later
        // choice of a seed. The character must have at least one special strike.
        const int strike = c.SpecialStrikes.data()[chance_.Next(0, static_cast<int>(c.SpecialStrikes.size()))].first;
        switch (chance_.Next(0, 8)) {
            case 0: return DailyLife::MidTurn(c, Type::RefreshActionSelection, 1, 0, ActionType::WorkHard);
            case 1: return DailyLife::MidTurn(c, Type::RefreshActionSelection, 3, 0, ActionType::Socialize);
            case 2: return DailyLife::MidTurn(c, Type::RefreshActionSelection, 104, 0, ActionType::BookPurchase);
            case 3:
                if (c.Cash > 2000) return DailyLife::MidTurn(c, Type::UnveilSingleExplorationEvent, chance_.Next(1, 17));
                [[fallthrough]];
            case 4: return DailyLife::MidTurn(c, Type::SetCombatSkill, 0, strike);
            case 5: return DailyLife::MidTurn(c, Type::SetCombatSkillLevel, 0, 1);
            // Takes both 6 and 7.
            default: return DailyLife::MidTurn(c, Type::BookMarkCombatSkill, strike, chance_.Next(0, 2));
        }
    }

    // Held by reference, so the tables must outlive the player.
    const GameData& data_;
    GameRandom chance_;
    DailyLife life_;
    int dayOfExtras_ = -1, extras_ = 0;
};

}  // namespace sorvane
