#pragma once

#include <string>
#include <vector>

#include "model/EventRequirement.h"

namespace sorvane {

SORVANE_ENUM(RomancePersonality, Tender = 0, Seductive = 1, AirHead = 2)
SORVANE_ENUM(RomanceHobby, Eat = 0, Sleep = 1, Jogging = 2)
SORVANE_ENUM(RomanceFavColor, Red = 0, Blue = 1, Green = 2)
SORVANE_ENUM(RomanceActivity, Sleep = 0, Jogging = 1)

// Someone who can be courted. The downloaded table leaves IsMale to FavoriteColor, Birthday, Activity and
// AffectionMax at their defaults.
struct RomanceTargetData {
    std::string CharName;
    int CharID = 0;  // key
    int SpriteID = 0;
    int Difficulty = 0;
    EventRequirement Requirement;
    bool IsMale = false;
    int Age = 0;
    RomancePersonality Personality{};
    RomanceHobby Hobby{};
    RomanceFavColor FavoriteColor{};
    int Birthday = 0;
    RomanceActivity Activity{};
    std::vector<int> EventIDPool;  // ids of event pools, not of events
    std::string Description;
    std::string StoryInfo;
    int AffectionMax = 0;
    std::string UnlockCondition;  // for display
};

}  // namespace sorvane
