#pragma once

#include "foundation/Enumeration.h"

namespace sorvane {

// Whether a status helps or harms, and so what may cleanse it.
SORVANE_ENUM(StatusEffectNature, Irremovable = 0, Benefitial = 1, Detrimental = 2, Neutral = 3)

}  // namespace sorvane
