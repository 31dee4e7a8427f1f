#pragma once

#include <array>

#include "model/CombatSkillSlot.h"
#include "screens/characters/CombatSkillPage.h"

namespace sorvane {

struct ICharCombatSkills;

// The loadout: one inner strength, one ultimate and up to three strikes, each at the learned level or a lower one. Nothing
// changes until the player confirms.
class UICombatSkillSelection : public CombatSkillPage {
public:
    static inline Ref<UICombatSkillSelection> Instance;

    // Of the character being raised, or else of the guild's one that the character sheet shows.
    void StartCombatSkillSelection(CombatSkillSlot slot, bool isSinglePlay);

    void OnSceneLoad() override;
    void mClose() override;
    void ForceQuit() override { mClose(); }
    bool CanBeClosePage() override;

private:
    // A skill, -1 for none, and the level chosen for it, -1 for its own.
    struct Choice {
        int ID = -1, Level = -1;
    };

    ICharCombatSkills& CombatSkills() const;
    bool IsSkillBookMarked(int id) const;
    Choice& At(CombatSkillSlot slot) { return loadout_[static_cast<size_t>(slot)]; }
    Choice* FindChoice(int id);
    bool IsSStrikeEquipped(int id) const;
    int GetActiveSSCount() const;

    void LoadTab(CombatSkillSlot slot);
    void OnTabHit(CombatSkillSlot slot);
    bool CanSwitchTabOrConfirm();
    void UpdateCount();
    void OnInnerStrengthSelected(UIElement& entry);
    void OnSpecialStrikeSelected(UIElement& entry);
    // The only place of its kind: what is there has to go first.
    void ToggleSingleSlot(UIElement& entry, Choice& slot);
    void ToggleSStrike(UIElement& entry);
    void Equip(UIElement& entry, Choice& slot, bool isEquipped);
    void StartDetailPanel(UIElement& entry);
    void SetUILevelInfo(int level, int referenceLevel);
    void UpdateLevelSetter();
    void ChangeLevel(int step);
    void UpdateUISkillTabLevel(UIElement& entry, int chosenLevel);
    void BookMarkSkill();
    void ConfirmSkillSelection();

    bool isSinglePlay_ = true;
    std::array<Choice, 5> loadout_;  // by CombatSkillSlot
    int sStrikeLimit_ = 0;
    CombatSkillSlot currentSelectionType_ = CombatSkillSlot::InnerStrength;
};

}  // namespace sorvane
