#pragma once

#include "foundation/Enumeration.h"

namespace sorvane {

// The time after which a purchase limit starts afresh.
SORVANE_ENUM(ShopLimitPeriod, FOREVER = 0, YEARLY = -1, MONTHLY = -2, WEEKLY = -3, DAILY = -4)

}  // namespace sorvane
