#pragma once

#include <vector>

#include "model/CombatStyle.h"

namespace sorvane {

struct CharTemplate;

namespace GameSystem {

// The combat styles of a fighter are a bit set in which style n is bit n. Asking for or adding a style that
// has no bit, such as the group values, throws RuleError.
bool HasCombatStyle(int combatStyleFlags, CombatStyle style);
void AddCombatStyleFlag(int& combatStyleFlags, CombatStyle style);
// The single styles of a set in the order of their numbers.
std::vector<CombatStyle> GetCombatStyleList(int combatStyleFlags);

int GetCharCombatStyles(const CharTemplate& charTemplate);

}  // namespace GameSystem

}  // namespace sorvane
