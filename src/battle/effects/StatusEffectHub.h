#pragma once

#include "battle/effects/StatusEffectRuntime.h"
#include "model/BattleStatusData.h"

// The one place through which effects come into being.

namespace sorvane::StatusEffectHub {

// Puts the battle status of an id on a fighter, unless one of its effects refuses it. The override is laid over
// the values of the status's row; a row given here stands in for that of the table.
void AddBattleStatus(CombatantRuntime& effectGiver, CombatantRuntime& effectHost, int battleStatusID, const BattleParamOverride* bpOverride,
                     BattleFxEntries& fx, const BattleStatusData* bsDataOverride = nullptr);

// Creates the effect of an archetype on a fighter, who owns it. None for an id without an effect.
StatusEffectRuntime* AddStatusEffect(CombatantRuntime& effectHost, int archTypeID, const BattleParam& values, BattleFxEntries& fx);

}  // namespace sorvane::StatusEffectHub
