#pragma once

#include <string>
#include <vector>

#include "model/CombatStyle.h"
#include "model/RegionType.h"

namespace sorvane {

// A place of the adventure map and the faction that holds it.
struct RegionData {
    struct Position {
        float x = 0, y = 0, z = 0;  // the map lies flat: y stays 0
    };

    std::string RegionName;
    int RegionID = 0;  // key
    Position MapPosition;
    RegionType RegionSpriteID{};
    int StarGrade = 0;
    std::string Sector;
    int VeterancyRequirement = 0;
    std::vector<int> ExplorationEventPoolID;  // at least one
    int GuildChallengePoolID = 0;
    std::string Description;
    std::string FactionName;
    CombatStyle Style{};  // the faction's
};

}  // namespace sorvane
