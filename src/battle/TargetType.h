#pragma once

#include "foundation/Enumeration.h"

namespace sorvane {

// Whom a battle rule turns to, seen from one side.
SORVANE_ENUM(TargetType, None = 0, OpponentSingle = 1, OpponentGroup = 2, Self = 3, Allies = 4)

}  // namespace sorvane
