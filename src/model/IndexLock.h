#pragma once

#include "foundation/Enumeration.h"

namespace sorvane {

// What a locked index of a character shows: its cap, half its cap or nothing.
SORVANE_ENUM(IndexLock, Undefine = -1, None = 0, Max = 1, Middle = 2, Min = 3)

}  // namespace sorvane
