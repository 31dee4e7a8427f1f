#pragma once

#include <vector>

#include "model/CharReward.h"
#include "model/SystemAction.h"
#include "model/ValueUpdate.h"
#include "model/ValueUpdateRT.h"

namespace sorvane {
struct ItemData;
}

namespace sorvane::GameSystem {

// Turns rewards into the value updates that grant them, in their order. What updates can't express, new
// statuses and temporary changes, is added to the system actions.
std::vector<ValueUpdate> ProcessReward(const std::vector<CharReward>& rewards, std::vector<SystemAction>& systemActions);

// Adds the temporary change that the upgrade reward of a skill stands for, times the levels gained. Returns
// the new length of the list, or 0 when no level was gained.
int ExtractTempValueRewards(const CharReward& reward, int multiplier, std::vector<ValueUpdateRT>& tempValueUpdates);

// Does the item teach a combat skill, as tomes do? Its id, or -1, comes with the answer; no item teaches none.
bool IsCombatSkillTomb(const ItemData* item, int& skillID);

// ---- nothing calls it ----

// A line a change in the log.
void LogCombatSkillRewards(const std::vector<ValueUpdateRT>& valueUpdates);

}  // namespace sorvane::GameSystem
