#pragma once

#include "foundation/Enumeration.h"

namespace sorvane {

// The sounds of a battle; each member is also the name of its file. A weapon's own value stands for one of the
// two variants behind it.
SORVANE_ENUM(BattleSFX, None = 0, Sword = 100, Sword1, Sword2, Matchete = 200, Matchete1, Matchete2, Spear = 300, Spear1, Spear2,
             Staff = 400, Staff1, Staff2, Fist = 500, Fist1, Fist2, Palm = 600, Palm1, Palm2, Finger = 700, Finger1, Finger2, Claw = 800,
             Claw1, Claw2, Kick = 900, Kick1, Kick2, Chi = 1000, Chi1, Chi2, Shuriken = 1100, Shuriken1, Shuriken2, Skill = 2000, Skill7,
             Skill8, Skill9, HitCrit = 3000, HitEvaded, HitMelee, HitWeapon, HPRecovery, MPRecovery, StatusGood, StatusNeutral, StatusBad,
             StatusLoss, MatrixReset, StageEntry, StageRetreat)

}  // namespace sorvane
