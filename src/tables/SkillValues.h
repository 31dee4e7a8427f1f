#pragma once

#include "model/BattleParam.h"
#include "model/InnerStrengthData.h"
#include "model/SpecialStrikeData.h"

namespace sorvane {

// What a combat skill does at a level. A level below 1 counts as 1, one above the skill's highest as that.

SStrikeValues GetSSValues(const SpecialStrikeData& ssData, int level);
// The giver is the fighter who has the inner strength; none for display.
BattleParam GetISValues(const InnerStrengthData& isData, int level, CombatantRuntime* giver = nullptr);

}  // namespace sorvane
