#pragma once

#include "foundation/Enumeration.h"

namespace sorvane {

// Who holds a slot of the battle board.
SORVANE_ENUM(MatrixState, Neutral = 0, Player = 1, Enemy = 2)

}  // namespace sorvane
