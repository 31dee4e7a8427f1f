/*
 * Looks up the learned levels of the equipped skills. The equipped id comes from Own(), and the
 * level from a virtual lookup that a derived type can replace.
 */
#include "model/CharCombatSkills.h"

#include "model/Capacities.h"

namespace sorvane {

namespace {

// A skill that isn't learned has level 0, whereas the slot count below gives -1 without its
// technique.
int LevelIn(const OrderedMap<int, int>& learned, int id) {
    const int* level = Find(learned, id);
    return level ? *level : 0;
}

}  // namespace

int ICharCombatSkills::ISReal() const { return GetISComboLevel(Own().InnerStrengthID); }
// Ultimate strikes share the map of the special strikes, hence the same lookup.
int ICharCombatSkills::USReal() const { return GetSSComboLevel(Own().UltimateStrikeID); }
int ICharCombatSkills::SS1Real() const { return GetSSComboLevel(Own().SpecialStrike1_ID); }
int ICharCombatSkills::SS2Real() const { return GetSSComboLevel(Own().SpecialStrike2_ID); }
int ICharCombatSkills::SS3Real() const { return GetSSComboLevel(Own().SpecialStrike3_ID); }

int CharCombatSkills::GetSSComboLevel(int id) const { return LevelIn(SpecialStrikes, id); }
int CharCombatSkills::GetISComboLevel(int id) const { return LevelIn(InnerStrengths, id); }
int CharCombatSkills::SStrikeSlotCount() const { return GameSystem::GetSpecialStrikeSlotCount(FoundationTechs); }

}  // namespace sorvane
