#pragma once

#include "foundation/Enumeration.h"

namespace sorvane {

// The attack animation of a skill, in bands of 100 by weapon.
SORVANE_ENUM(AvatarAnimationID, None = 0, Sword1 = 101, Sword2 = 102, Sword3 = 103, Matchete1 = 201, Matchete2 = 202, Matchete3 = 203,
             Matchete4 = 204, Spear1 = 301, Spear2 = 302, Spear3 = 303, Staff1 = 401, Staff2 = 402, Staff3 = 403, Fist1 = 501, Fist2 = 502,
             Fist3 = 503, Palm1 = 601, Palm2 = 602, Palm3 = 603, Finger1 = 701, Finger2 = 702, Finger3 = 703, Claw1 = 801, Claw2 = 802,
             Claw3 = 803, Kick1 = 901, Kick2 = 902, Kick3 = 903, Chi1 = 1001, Chi2 = 1002, Chi3 = 1003, Chi4 = 1004, Shuriken1 = 1101,
             Shuriken2 = 1102, Shuriken3 = 1103, RecoveryHP1 = 1201, RecoveryMP1 = 1301, BuffAttack1 = 1401, BuffAttack2 = 1402,
             BuffDefence1 = 1501, BuffEvasion1 = 1601, BuffEvasion2 = 1602, BuffSpecial1 = 1701, Debuff1 = 1801, Debuff2 = 1802,
             Debuff3 = 1803)

}  // namespace sorvane
