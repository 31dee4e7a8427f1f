#pragma once

#include "foundation/Enumeration.h"

namespace sorvane {

// What a slot of the battle board gives to the fighter who takes it.
SORVANE_ENUM(MatrixEffect, None = 0, Attack = 1, Mana = 2, Dodge = 3, HeavyAttack = 4, Rest = 5)

}  // namespace sorvane
