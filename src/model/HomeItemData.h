#pragma once

#include <string>
#include <vector>

#include "model/CharReward.h"

namespace sorvane {

SORVANE_ENUM(HomeItemType, None = 0, Furisnhing = 1, Accessories = 2)

// What a home item is, costs and gives at one level.
struct HomeItemLevel {
    std::string LevelName;
    int ItemCost = 0;
    int MonthlyPaymentID = 0;  // the expense by which the level is paid off; 0 for none
    int SpriteID = 0;
    CharReward HomeItemEffect;
    std::string EffectInfo;
    std::string StoryInfo;
};

// Something for the character's home that is bought and improved level by level.
struct HomeItemData {
    std::string HomeItemCategoryName;  // the name of the first level
    HomeItemType Type{};
    int HomeItemID = 0;  // key
    int SpriteID = 0;
    std::string StoryInfo;                 // unused: the table doesn't fill it
    std::vector<HomeItemLevel> LevelData;  // entry 0 is level 1

    // Levels count from 1; one above the last gives the last. None below 1 and for an item without levels.
    const HomeItemLevel* GetLevel(int level) const;
};

}  // namespace sorvane
