#pragma once

#include <string>
#include <vector>

#include "model/CharReward.h"

namespace sorvane {

SORVANE_ENUM(BookType, Unknown = 0, Magazine = 1, Tutorial = 2, Novel = 3, SkillTome = 4, Collection = 5)

// A book that a character can buy and read.
struct BookData {
    std::string BookName;
    int BookID = 0;  // key
    int SpriteID = 0;
    int StarGrade = 0;
    sorvane::BookType BookType{};
    int EncounterRate = 0;
    bool IsUnique = false;
    int Cost = 0;
    std::string Effect;  // for display
    std::vector<CharReward> Rewards;
    std::string Description;
    int SortOrder = 0;
};

}  // namespace sorvane
