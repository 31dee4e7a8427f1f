#include "battle/effects/StatusEffectHub.h"

namespace sorvane::StatusEffectHub {

void AddBattleStatus(CombatantRuntime&, CombatantRuntime&, int, const BattleParamOverride*, BattleFxEntries&, const BattleStatusData*) {}

StatusEffectRuntime* AddStatusEffect(CombatantRuntime&, int, const BattleParam&, BattleFxEntries&) { return nullptr; }

}  // namespace sorvane::StatusEffectHub
