#pragma once

#include <vector>

#include "model/ICharCombatSkills.h"

namespace sorvane {

// The combat skills that a character has learned by itself, those it has equipped, and the level chosen for each of these.
// Both forms of a raised character begin with them.
struct CharCombatSkills : ICharCombatSkills {
    int InnerStrengthID = 0;
    int UltimateStrikeID = 0;
    int SpecialStrike1_ID = -1, SpecialStrike2_ID = -1, SpecialStrike3_ID = -1;
    // Chosen levels; a negative one stands for the learned level.
    int ISLevel = -1, USLevel = -1, SS1Level = -1, SS2Level = -1, SS3Level = -1;
    std::vector<int> BookMarkedSkills;
    // Skill id to learned level. SpecialStrikes holds the ultimate strikes too.
    OrderedMap<int, int> FoundationTechs;
    OrderedMap<int, int> SpecialStrikes;
    OrderedMap<int, int> InnerStrengths;

    using ICharCombatSkills::Own;
    CharCombatSkills& Own() override { return *this; }
    int GetSSComboLevel(int id) const override;
    int GetISComboLevel(int id) const override;
    OrderedMap<int, int> GetSSSelection() const override { return SpecialStrikes; }
    OrderedMap<int, int> GetISSelection() const override { return InnerStrengths; }
    int SStrikeSlotCount() const override;
};

}  // namespace sorvane
