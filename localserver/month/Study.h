#pragma once

#include <functional>
#include <memory>
#include <set>
#include <string>
#include <utility>
#include <vector>

#include "localserver/month/Habit.h"
#include "model/BattleType.h"

namespace sorvane {

// What a designer wants to know of a life.
struct LifeStory {
    struct Crisis {
        int Day = 0, Bill = 0, Cash = 0;
    };
    struct Bout {
        BattleType Type{};
        int ID = 0, Option = 0, Day = 0, Veterancy = 0, Rounds = 0;
        bool IsWon = false;
    };
    struct Snapshot {
        int Cash = 0, Bill = 0, Salary = 0, Exp = 0, JobRank = 0, Veterancy = 0, Five = 0, Fortune = 0;
    };
    std::vector<Snapshot> Months;  // as each one ends
    std::vector<Crisis> Crises;    // bills that were still open when the next ones came
    std::vector<Bout> Bouts;
    struct Tale {
        int Day = 0, EventID = 0;
        bool IsAgain = false;  // within two weeks
    };
    std::vector<Tale> Events;
    std::vector<int> Endings;
    std::vector<int> LeanDays;           // on which the cheapest lesson cost more experience than there was
    std::set<int> Conditions;            // that the character was ever in
    std::set<std::pair<int, int>> Jobs;  // companies and the ranks held there
    std::vector<int> Achievements;       // the days of a won fight, a promotion, a new level of a skill or room, a finished quest
    int WearyDays = 0;                   // with mood, spirit or health below 20
    int LastPurchase = 0;                // the day on which something was bought for the home, for the last time
    CharDataRaw Last;
};

// Lives by a habit from the first day on, with real battles.
LifeStory LiveLife(const std::shared_ptr<const GameData>& data, const Habit& habit, int templateID, int starGrade, int seed,
                   int lastDay = 1826, const std::string& talents = "[101,301]");

// Lives of every kind of player with every character, and tells how they differ and which opponents are too strong or too weak.
void StudyLives(const std::shared_ptr<const GameData>& data, int livesOfEach, const std::function<void(const std::string& line)>& tell);

}  // namespace sorvane
