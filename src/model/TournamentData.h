#pragma once

#include <string>
#include <vector>

#include "model/CharReward.h"

namespace sorvane {

// The measure of a character that opens a tournament.
SORVANE_ENUM(TournamentPrerequisiteType, None = 0, DayElapsed = 1, JobRank = 2, Veterancy = 3)

// A battle for a prize that a character pays to enter.
struct TournamentData {
    std::string TournamentName;
    int TournamentID = 0;  // key
    int SpriteID = 0;
    int EntryFee = 0;
    std::vector<CharReward> TournamentPrizeItems;
    int TournamentPrizeMoney = 0;
    int StarGrade = 0;
    TournamentPrerequisiteType PrerequisiteType{};
    int PrerequisiteValue = 0;  // from here on it is open
    int DQValue = 0;            // beyond this it is closed for good; -1 for never
    std::string Description;
    std::string OnCompleteMessage;
    std::vector<int> OpponentIDList;  // at least one
};

}  // namespace sorvane
