/*
 * Works out and logs the experience that a skill level costs.
 */
#include "model/CombatFormulas.h"

#include <algorithm>

#include "foundation/Log.h"
#include "foundation/NumberText.h"

namespace sorvane::CombatFormulas {

int GetExpRequirement(int expBase, int expIncrement, int expLevel) {
    // With a base of 100 and an increment of 50, level 1 costs 0, level 2 costs 100 and level 4
    // costs 200.
    int cost = (expLevel < 2 ? 0 : expBase) + expIncrement * std::max(0, expLevel - 2);
    LogInfo("Exp required [Base " + ToText(expBase) + "][Increment " + ToText(expIncrement) + "][Level " + ToText(expLevel) +
            "][Cost: " + ToText(cost) + "]");
    return cost;
}

}  // namespace sorvane::CombatFormulas
