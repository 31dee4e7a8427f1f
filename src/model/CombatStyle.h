#pragma once

#include "foundation/Enumeration.h"

namespace sorvane {

// A way of fighting. Characters carry a bit set in which style n is bit n; the two group values from 99 up only
// stand in requirements.
SORVANE_ENUM(CombatStyle, None = 0, HandToHand = 1, FingerClaw = 2, KickBox = 3, Blade = 4, Polearm = 5, Shuriken = 6, Chi = 7,
             MaximumMask = 8, MeleeTypes = 99, WeaponTypes = 100)

}  // namespace sorvane
