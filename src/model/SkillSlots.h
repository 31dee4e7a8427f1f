#pragma once

#include "model/CharCombatSkills.h"
#include "model/CombatSkillSlot.h"

namespace sorvane {

// Where a character keeps what is in a slot: the skill, the level chosen for it, -1 for the learned one, and that one.
struct SkillPlace {
    CombatSkillSlot Slot;
    int CharCombatSkills::*ID;
    int CharCombatSkills::*Level;
    int (ICharCombatSkills::*Learned)() const;
};

// By CombatSkillSlot.
inline constexpr SkillPlace kSkillSlots[] = {
    {CombatSkillSlot::Skill1, &CharCombatSkills::SpecialStrike1_ID, &CharCombatSkills::SS1Level, &ICharCombatSkills::SS1Real},
    {CombatSkillSlot::Skill2, &CharCombatSkills::SpecialStrike2_ID, &CharCombatSkills::SS2Level, &ICharCombatSkills::SS2Real},
    {CombatSkillSlot::Skill3, &CharCombatSkills::SpecialStrike3_ID, &CharCombatSkills::SS3Level, &ICharCombatSkills::SS3Real},
    {CombatSkillSlot::Ultimate, &CharCombatSkills::UltimateStrikeID, &CharCombatSkills::USLevel, &ICharCombatSkills::USReal},
    {CombatSkillSlot::InnerStrength, &CharCombatSkills::InnerStrengthID, &CharCombatSkills::ISLevel, &ICharCombatSkills::ISReal},
};

}  // namespace sorvane
