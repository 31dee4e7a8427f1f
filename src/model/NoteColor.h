#pragma once

#include "foundation/Enumeration.h"

namespace sorvane {

// The kind of a note to the player, which chooses its background.
SORVANE_ENUM(NoteColor, System = 0, Beneficial = 1, Detrimental = 2)

}  // namespace sorvane
