#pragma once

#include "foundation/Enumeration.h"

namespace sorvane {

// What a hit is made of. Values from 1001 up only choose how its number is shown.
SORVANE_ENUM(DamageType, None = 0, MatrixAttack = 1, SStrike = 2, IgnoreDefence = 3, Fixed = 4, NonCrit = 5, StatusEffect = 1001,
             CritHit = 1002, ManaChange = 1003, HPRecovery = 1004, ManaRecovery = 1005, HideNumberPopup = 1006)

}  // namespace sorvane
