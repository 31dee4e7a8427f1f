#include "screens/characters/AbilityTab.h"

#include "foundation/NumberText.h"
#include "model/AbilityData.h"
#include "model/CharData.h"
#include "model/GameData.h"
#include "simulation/Resolution.h"
#include "tables/GameText.h"
#include "tables/Localization.h"
#include "ui/UIFunction.h"
#include "ui/Widgets.h"

namespace sorvane {

namespace {

// In the order of their rows.
constexpr AbilityType kAbilities[] = {
    AbilityType::Smartness,      AbilityType::Creativity,      AbilityType::Logic,     AbilityType::Solving,
    AbilityType::Communications, AbilityType::Charisma,        AbilityType::Frugality, AbilityType::CombatLore,
    AbilityType::Hardiness,      AbilityType::HealthAwareness, AbilityType::JobHopper,
};
constexpr int kAbilityMax = 100;

}  // namespace

void ShowAbilities(UIElement& tab, const CharData& character, Ref<UIElement>& CurrentExpandedTab, const std::string& Prefix) {
    CurrentExpandedTab = nullptr;
    for (int i = 0; i < std::ssize(kAbilities); ++i) {
        UIElement& row = tab.SubLists[0][i];
        const AbilityData* ability = GameData::Instance()->GetAbilityData(kAbilities[i]);
        row.Object().SetShown(ability);
        if (!ability) continue;
        const int value = GameSystem::CurrentAbility(character, kAbilities[i]);
        row.EntryID = ability->AbilityID;
        row.ToggleValue = false;
        row.Animations[0].Rewind();
        row.Labels[0].SetText(GameText::GetCharValue(ability->AbilityName));
        row.Labels[1].SetText(Prefix + ToText(value) + "/" + ToText(kAbilityMax));
        row.Labels[2].SetText(Localization::Get(ability->Description));
        row.Images[0].SetFill(static_cast<float>(value) / kAbilityMax);
        row.SetOnClickAction([&CurrentExpandedTab](UIElement& entry) {
            UIFunction::OnExpandibleTabHit(entry, CurrentExpandedTab, "TabExpand90_180", "TabMinimize180_90");
        });
    }
    UIFunction::SetUsage(tab.SubLists[1][0], character.AbilityUsageCurrent(), character.AbilityCap);
}

}  // namespace sorvane
