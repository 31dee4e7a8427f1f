#pragma once

#include <vector>

#include "model/CharData.h"

// The steps by which a character gets the values that follow from the tables. Loading takes them all, in this
// order; creating a character takes some.

namespace sorvane {

class GameData;

namespace GameSystem {

void ApplyHomeItemsStats(CharData& charData, const GameData& gameData);
void ApplyCharInitTalentBonus(CharData& charData, const std::vector<int>& talents, const GameData& gameData,
                              bool includeCharCreationOneTimeBonus);
// What the levels of its combat skills add to it.
void ApplyCombatSkillRewards(CharData& charData, const GameData& gameData);
// Caps, capacities, usages and talent modifiers. Throws RuleError for a company that does not exist.
void SetCharDataTempValues(CharData& charData, const GameData& gameData);

}  // namespace GameSystem

}  // namespace sorvane
