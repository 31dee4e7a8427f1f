#pragma once

#include "model/GameAction.h"
#include "model/ICharCombatSkills.h"

// The player's choice of combat skills, replayed on either form of a character. An unknown slot changes nothing.

namespace sorvane {

// Equips a skill at its learned level.
void SetCombatSkillAction(ICharCombatSkills& charData, const GameAction& gameAction);
void SetCombatSkillLevel(ICharCombatSkills& charData, const GameAction& gameAction);
void BookMarkCombatSkillAction(ICharCombatSkills& charData, const GameAction& gameAction);

}  // namespace sorvane
