/*
 * Replays changes to the equipped and bookmarked skills. A slot number is an index into
 * kSkillSlots, whose entries point to the members that hold ID and level.
 */
#include "simulation/CombatSkillActions.h"

#include <algorithm>

#include "model/SkillSlots.h"

namespace sorvane {

namespace {

const SkillPlace* FindSlot(int slot) { return slot >= 0 && slot < std::ssize(kSkillSlots) ? &kSkillSlots[slot] : nullptr; }

}  // namespace

void SetCombatSkillAction(CharCombatSkills& charData, const GameAction& gameAction) {
    if (const SkillPlace* slot = FindSlot(gameAction.Value1)) {
        charData.*slot->ID = gameAction.Value2;
        // Drops the level set for the previous skill, so SetCombatSkillLevel has to come after
        // this.
        charData.*slot->Level = -1;
    }
}

void SetCombatSkillLevel(CharCombatSkills& charData, const GameAction& gameAction) {
    if (const SkillPlace* slot = FindSlot(gameAction.Value1)) charData.*slot->Level = gameAction.Value2;
}

void BookMarkCombatSkillAction(CharCombatSkills& charData, const GameAction& gameAction) {
    std::vector<int>& marked = charData.BookMarkedSkills;
    const auto place = std::ranges::find(marked, gameAction.Value1);
    // Above 0 marks, anything else unmarks. Repeating either changes nothing.
    const bool isWanted = gameAction.Value2 > 0;
    if (isWanted && place == marked.end()) marked.push_back(gameAction.Value1);
    if (!isWanted && place != marked.end()) marked.erase(place);
}

}  // namespace sorvane
