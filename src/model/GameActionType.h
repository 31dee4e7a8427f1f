#pragma once

#include "foundation/Enumeration.h"

namespace sorvane {

// The kind of a recorded action.
SORVANE_ENUM(GameActionType, None = 0, GameTurnActon = 1, MidTurnActions = 2, BattleResolution = 3, UseItem = 5, BattleMatrixMove = 101,
             BattleReinForcement = 102, BattleItemUse = 103, BattleCharacterChange = 104, PaymentOverdueBailOut = 201)

}  // namespace sorvane
