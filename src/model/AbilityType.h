#pragma once

#include "foundation/Enumeration.h"

namespace sorvane {

// An ability by which tables name it.
SORVANE_ENUM(AbilityType, None = 0, Smartness = 1, Logic = 2, Creativity = 3, Solving = 4, Communications = 5, Charisma = 6, Frugality = 7,
             CombatLore = 8, Hardiness = 9, HealthAwareness = 10, JobHopper = 11, TheFive = 100)

}  // namespace sorvane
