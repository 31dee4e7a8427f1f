#pragma once

#include "model/CharCombatSkills.h"
#include "model/GameAction.h"

// The player's choice of combat skills, replayed on either form of a character. An unknown slot changes nothing.

namespace sorvane {

// Equips a skill at its learned level.
void SetCombatSkillAction(CharCombatSkills& charData, const GameAction& gameAction);
void SetCombatSkillLevel(CharCombatSkills& charData, const GameAction& gameAction);
void BookMarkCombatSkillAction(CharCombatSkills& charData, const GameAction& gameAction);

}  // namespace sorvane
