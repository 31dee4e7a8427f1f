#pragma once

#include <vector>

#include "foundation/OrderedMap.h"

namespace sorvane {

// The combat skills of a character: what it has learned, what it has equipped, and the level chosen for
// each equipped one. Shared by both forms of a character.
struct ICharCombatSkills {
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

    // The learned levels of the equipped skills; 0 for one that was never learned.
    int ISReal() const { return LevelIn(InnerStrengths, InnerStrengthID); }
    int USReal() const { return LevelIn(SpecialStrikes, UltimateStrikeID); }
    int SS1Real() const { return LevelIn(SpecialStrikes, SpecialStrike1_ID); }
    int SS2Real() const { return LevelIn(SpecialStrikes, SpecialStrike2_ID); }
    int SS3Real() const { return LevelIn(SpecialStrikes, SpecialStrike3_ID); }
    // The level of the foundation technique that opens strike slots, or -1 without it.
    int SStrikeSlotCount() const { return SStrikeSlotCount(FoundationTechs); }
    static int SStrikeSlotCount(const OrderedMap<int, int>& foundationTechs) { return LevelIn(foundationTechs, 30001, -1); }

private:
    static int LevelIn(const OrderedMap<int, int>& learned, int id, int absent = 0) {
        const int* level = Find(learned, id);
        return level ? *level : absent;
    }
};

}  // namespace sorvane
