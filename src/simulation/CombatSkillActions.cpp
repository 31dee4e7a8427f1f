#include "simulation/CombatSkillActions.h"

#include <algorithm>

#include "model/CombatSkillSlot.h"

namespace sorvane {

namespace {

const struct SlotMembers {
    CombatSkillSlot Slot;
    int ICharCombatSkills::*ID;
    int ICharCombatSkills::*Level;
} kSlots[] = {
    {CombatSkillSlot::Skill1, &ICharCombatSkills::SpecialStrike1_ID, &ICharCombatSkills::SS1Level},
    {CombatSkillSlot::Skill2, &ICharCombatSkills::SpecialStrike2_ID, &ICharCombatSkills::SS2Level},
    {CombatSkillSlot::Skill3, &ICharCombatSkills::SpecialStrike3_ID, &ICharCombatSkills::SS3Level},
    {CombatSkillSlot::Ultimate, &ICharCombatSkills::UltimateStrikeID, &ICharCombatSkills::USLevel},
    {CombatSkillSlot::InnerStrength, &ICharCombatSkills::InnerStrengthID, &ICharCombatSkills::ISLevel},
};

const SlotMembers* FindSlot(int slot) {
    const auto* found = std::ranges::find(kSlots, static_cast<CombatSkillSlot>(slot), &SlotMembers::Slot);
    return found == std::end(kSlots) ? nullptr : found;
}

}  // namespace

void SetCombatSkillAction(ICharCombatSkills& charData, const GameAction& gameAction) {
    if (const SlotMembers* slot = FindSlot(gameAction.Value1)) {
        charData.*slot->ID = gameAction.Value2;
        charData.*slot->Level = -1;
    }
}

void SetCombatSkillLevel(ICharCombatSkills& charData, const GameAction& gameAction) {
    if (const SlotMembers* slot = FindSlot(gameAction.Value1)) charData.*slot->Level = gameAction.Value2;
}

void BookMarkCombatSkillAction(ICharCombatSkills& charData, const GameAction& gameAction) {
    std::vector<int>& marked = charData.BookMarkedSkills;
    const auto place = std::ranges::find(marked, gameAction.Value1);
    const bool isWanted = gameAction.Value2 > 0;
    if (isWanted && place == marked.end()) marked.push_back(gameAction.Value1);
    if (!isWanted && place != marked.end()) marked.erase(place);
}

}  // namespace sorvane
