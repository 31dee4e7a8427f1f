#pragma once

#include <string>
#include <vector>

#include "foundation/Enumeration.h"

namespace sorvane {

SORVANE_ENUM(ArenaEffectType, None = 0, AttackBaseMod = 1, CombatStyleDamageMod = 2, CombatStyleAccuracyMod = 3, CombatStyleManaCostMod = 4,
             ManaCostMod = 5)
SORVANE_ENUM(ArenaEffectRequirementType, None = 0, InnerStrengthType1 = 1, CombatStyle = 2)

// What an arena changes for the fighters who meet its requirement.
struct ArenaEffectData {
    ArenaEffectType Type{};
    ArenaEffectRequirementType Requirement{};
    int RequirementValue = 0;
    int ModValue = 0;
};

// An arena: how it looks and sounds, and its effects.
struct BattlegroundData {
    std::string Name;
    int BattleGroundID = 0;  // key
    int BGSpriteID = 0;
    int WeatherID = 0;
    int MatrixTileType = 0;
    std::vector<int> BGMList;  // music to choose from
    std::vector<ArenaEffectData> ArenaEffects;
};

}  // namespace sorvane
