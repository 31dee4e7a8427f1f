#pragma once

#include "foundation/Enumeration.h"

namespace sorvane {

// Whether a status makes the character work or stay away.
SORVANE_ENUM(LabourStatus, Undefined = -1, Default = 0, ForceWork = 1, NoPayLeave = 2, PayLeave = 3)

}  // namespace sorvane
