#pragma once

#include "foundation/Enumeration.h"

namespace sorvane {

// A place for an equipped combat skill. Screens also offer the three special strikes as one choice.
SORVANE_ENUM(CombatSkillSlot, Skill1 = 0, Skill2 = 1, Skill3 = 2, Ultimate = 3, InnerStrength = 4, SStrikes = 99, Invalid = 100)

}  // namespace sorvane
