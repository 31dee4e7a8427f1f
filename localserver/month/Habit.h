#pragma once

#include <map>
#include <span>
#include <string_view>
#include <vector>

#include "localserver/month/DailyLife.h"
#include "model/CharReward.h"

namespace sorvane {

struct CharData;
struct CompanyData;
struct EventOption;

// What a kind of player looks for, and how they spend their evenings.
struct Habit {
    std::string_view Name;
    // How much they care for a point of it: money, success at work, their own condition, learning, a name in the streets.
    float Money = 0, Work = 0, Comfort = 0, Learning = 0, Fame = 0;
    int RestsBelow = 0;  // of mood, spirit or health
    int Savings = 0;     // never spent on pleasure
    // How often an evening goes to each.
    int Training = 0, Reading = 0, Roaming = 0, Guilds = 0, Tournaments = 0, Furnishing = 0, Love = 0;
    int Idling = 0;    // percent of the days at the office
    int Trying = 0;    // percent of the days of work on which any task will do
    int Courage = 12;  // how much more veterancy than their own they challenge

    static std::span<const Habit> All();
    bool IsCareless() const { return Money + Work + Comfort + Learning + Fame == 0; }
};

// A player with a habit. Unlike the one who takes things as they come, this one knows what a choice brings.
class HabitualLife {
public:
    HabitualLife(const GameData& data, const Habit& habit, int seed)
        : data_(data), habit_(habit), chance_(seed, 0), careless_(data, seed) {}

    // What a character that is not in a battle does next.
    GameAction Next(const CharDataRaw& saved, const CharData& c);

    struct Lesson {
        int Cost = 0;  // in experience
        GameAction Action;
    };
    // The lessons that there is room for at home.
    static std::vector<Lesson> Lessons(const GameData& data, const CharDataRaw& saved, const CharData& c);

private:
    GameAction Answer(const CharDataRaw& saved, const CharData& c);
    GameAction AtOffice(const CharDataRaw& saved, const CharData& c);
    std::optional<GameAction> Spend(const CharDataRaw& saved, const CharData& c, int evening);
    std::optional<GameAction> Train(const CharDataRaw& saved, const CharData& c);
    std::optional<GameAction> Read(const CharDataRaw& saved, const CharData& c);
    std::optional<GameAction> Roam(const CharDataRaw& saved, const CharData& c);
    std::optional<GameAction> Challenge(const CharDataRaw& saved, const CharData& c);
    std::optional<GameAction> Compete(const CharDataRaw& saved, const CharData& c);
    std::optional<GameAction> Furnish(const CharDataRaw& saved, const CharData& c);
    std::optional<GameAction> Love(const CharDataRaw& saved, const CharData& c);
    std::optional<GameAction> Equip(const CharDataRaw& saved, const CharData& c);
    GameAction Rest(const CharDataRaw& saved, const CharData& c, std::span<const ActionType> ways);

    // Whoever has lost trains, and comes back when he is stronger.
    bool IsReadyFor(int fight, const CharDataRaw& saved) const;
    int NextBill(const CharData& c) const;
    float Worth(const CompanyData& company, int rank) const;
    float Worth(const CharData& c, const CharReward& reward) const;
    float Worth(const CharData& c, const std::vector<CharReward>& rewards) const;
    float Worth(const CharData& c, const EventOption& option, int lost) const;

    const GameData& data_;
    const Habit& habit_;
    GameRandom chance_;
    DailyLife careless_;
    std::map<int, int> fights_;     // by event
    std::map<int, int> strengths_;  // with which a tournament was entered, or somebody challenged, the last time
};

}  // namespace sorvane
