#include "simulation/CombatSkillActions.h"

#include <algorithm>

#include "model/CombatSkillSlot.h"

namespace sorvane {

namespace {

const struct SlotMembers {
    CombatSkillSlot Slot;
    int CharCombatSkills::*ID;
    int CharCombatSkills::*Level;
} kSlots[] = {
    {CombatSkillSlot::Skill1, &CharCombatSkills::SpecialStrike1_ID, &CharCombatSkills::SS1Level},
    {CombatSkillSlot::Skill2, &CharCombatSkills::SpecialStrike2_ID, &CharCombatSkills::SS2Level},
    {CombatSkillSlot::Skill3, &CharCombatSkills::SpecialStrike3_ID, &CharCombatSkills::SS3Level},
    {CombatSkillSlot::Ultimate, &CharCombatSkills::UltimateStrikeID, &CharCombatSkills::USLevel},
    {CombatSkillSlot::InnerStrength, &CharCombatSkills::InnerStrengthID, &CharCombatSkills::ISLevel},
};

const SlotMembers* FindSlot(int slot) {
    const auto* found = std::ranges::find(kSlots, static_cast<CombatSkillSlot>(slot), &SlotMembers::Slot);
    return found == std::end(kSlots) ? nullptr : found;
}

}  // namespace

void SetCombatSkillAction(CharCombatSkills& charData, const GameAction& gameAction) {
    if (const SlotMembers* slot = FindSlot(gameAction.Value1)) {
        charData.*slot->ID = gameAction.Value2;
        charData.*slot->Level = -1;
    }
}

void SetCombatSkillLevel(CharCombatSkills& charData, const GameAction& gameAction) {
    if (const SlotMembers* slot = FindSlot(gameAction.Value1)) charData.*slot->Level = gameAction.Value2;
}

void BookMarkCombatSkillAction(CharCombatSkills& charData, const GameAction& gameAction) {
    std::vector<int>& marked = charData.BookMarkedSkills;
    const auto place = std::ranges::find(marked, gameAction.Value1);
    const bool isWanted = gameAction.Value2 > 0;
    if (isWanted && place == marked.end()) marked.push_back(gameAction.Value1);
    if (!isWanted && place != marked.end()) marked.erase(place);
}

}  // namespace sorvane
