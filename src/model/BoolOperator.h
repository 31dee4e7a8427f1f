#pragma once

#include "foundation/Enumeration.h"

namespace sorvane {

// How a requirement compares.
SORVANE_ENUM(BoolOperator, AlwaysTrue = 0, AlwaysFalse = 1, Equal = 2, GreaterThan = 3, GreaterThanOrEqual = 4, LesserThan = 5,
             LesserThanOrEqual = 6, NotEqual = 7, ContainKey = 8, NotHaveKey = 9, LesserOrNoKey = 10)

}  // namespace sorvane
