#pragma once

#include "foundation/Enumeration.h"

namespace sorvane {

// How the raising of a character stands; the server keeps it as flags.
SORVANE_ENUM(PCRStatusEnum, NotExist = -1, None = 0, Fail = 1, FinishEnding = 4, FinishEndAndRedeemed = 8, FailEnd = 22,
             JiangHuCharacter = 65535)

}  // namespace sorvane
