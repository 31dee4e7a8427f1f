#pragma once

#include "foundation/Enumeration.h"

namespace sorvane {

// The family of a combat skill.
SORVANE_ENUM(CombatSkillType, Invalid = -1, FoundationTech = 0, InnerStrength = 1, SpecialStrike = 2, Specialty = 3)

}  // namespace sorvane
