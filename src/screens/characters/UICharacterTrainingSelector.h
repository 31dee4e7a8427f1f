#pragma once

#include <optional>
#include <vector>

#include "model/GuildCharData.h"
#include "ui/UIControl.h"

namespace sorvane {

// Which martial art a character of the guild trains.
class UICharacterTrainingSelector : public UIControl {
public:
    static inline Ref<UICharacterTrainingSelector> Instance;

    // The action gets the id of the skill, once.
    void StartCombatSkillSelection(int pcrID, Then<int> onSelectionConfirm);

    void OnSceneLoad() override;
    bool CanBeClosePage() override { return true; }

private:
    void ShowSelection(const std::vector<int>& strikes);
    void OnSkillTabSelected(UIElement& entry);

    std::optional<GuildCharData> guildChar_;
    Then<int> onSelectionConfirmAction_;
};

}  // namespace sorvane
