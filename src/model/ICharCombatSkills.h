#pragma once

#include "foundation/OrderedMap.h"

namespace sorvane {

struct CharCombatSkills;

// The combat skills of any character, as the pages that show or equip them ask for them. A raised character and its saved
// form answer from what they learned; a guild character adds the guild's training.
struct ICharCombatSkills {
    virtual ~ICharCombatSkills() = default;

    // What is equipped, with chosen levels and bookmarks. Changes stay with the character; a guild character's are its base's.
    virtual CharCombatSkills& Own() = 0;
    const CharCombatSkills& Own() const { return const_cast<ICharCombatSkills*>(this)->Own(); }

    // The level of one strike (ultimate strikes too) or inner strength; 0 for one that was never learned.
    virtual int GetSSComboLevel(int id) const = 0;
    virtual int GetISComboLevel(int id) const = 0;
    // Everything that can be equipped, with its level.
    virtual OrderedMap<int, int> GetSSSelection() const = 0;
    virtual OrderedMap<int, int> GetISSelection() const = 0;
    // The open slots for special strikes, or -1 without the technique that opens them.
    virtual int SStrikeSlotCount() const = 0;

    // The learned levels of the equipped skills.
    int ISReal() const;
    int USReal() const;
    int SS1Real() const;
    int SS2Real() const;
    int SS3Real() const;
};

}  // namespace sorvane
