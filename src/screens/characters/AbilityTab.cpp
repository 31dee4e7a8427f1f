/*
 * Fills one row per ability from the tables and the character's current values, closes them all
 * and connects their taps. The rows share the caller's reference to the open one, which UIFunction
 * gets at every tap along with the row that was hit.
 */
#include "screens/characters/AbilityTab.h"

#include "foundation/NumberText.h"
#include "layouts/Characters/AbilityRow.h"
#include "layouts/Characters/AbilityTab.h"
#include "model/AbilityData.h"
#include "model/CharData.h"
#include "model/GameData.h"
#include "server/client/ClientData.h"
#include "simulation/Resolution.h"
#include "tables/GameText.h"
#include "tables/Localization.h"
#include "ui/UIFunction.h"
#include "ui/Widgets.h"

namespace sorvane {

using layouts::Characters::AbilityRow, layouts::Characters::AbilityTab;

namespace {

// In the order of their rows.
constexpr AbilityType kAbilities[] = {
    AbilityType::Smartness,      AbilityType::Creativity,      AbilityType::Logic,     AbilityType::Solving,
    AbilityType::Communications, AbilityType::Charisma,        AbilityType::Frugality, AbilityType::CombatLore,
    AbilityType::Hardiness,      AbilityType::HealthAwareness, AbilityType::JobHopper,
};
constexpr int kAbilityMax = 100;

}  // namespace

void ShowAbilities(UIElement& tab, const CharData& character, Ref<UIElement>& currentExpandedTab, const std::string& prefix) {
    // A row left over from the last filling is closed below, so it must no longer count as the
    // open one.
    currentExpandedTab = nullptr;
    for (int i = 0; i < std::ssize(kAbilities); ++i) {
        UIElement& row = tab[AbilityTab::Rows][i];
        const AbilityData* ability = Tables().GetAbilityData(kAbilities[i]);
        // An ability that the tables lack hides its row; the others keep their places, since the
        // index is that of kAbilities.
        row.Object().SetShown(ability);
        if (!ability) continue;
        const int value = GameSystem::CurrentAbility(character, kAbilities[i]);
        row.EntryID = ability->AbilityID;
        row.ToggleValue = false;
        // Puts a row that was open back to the start of its clip, in step with the toggle value.
        row[AbilityRow::Moves].Rewind();
        row[AbilityRow::Name].SetText(GameText::GetCharValue(ability->AbilityName));
        row[AbilityRow::Level].SetText(prefix + ToText(value) + "/" + ToText(kAbilityMax));
        row[AbilityRow::Description].SetText(Localization::Get(ability->Description));
        // A value of 45 fills 0.45 of the bar.
        row[AbilityRow::Bar].SetFill(static_cast<float>(value) / kAbilityMax);
        // The row and the caller's reference are captured by reference, so both must live as long
        // as the tap can come.
        row.On(AbilityRow::Open, [&row, &currentExpandedTab] {
            UIFunction::OnExpandibleTabHit(row, currentExpandedTab, "TabExpand90_180", "TabMinimize180_90");
        });
    }
    UIFunction::SetUsage(tab[AbilityTab::Usage], character.AbilityUsageCurrent(), character.AbilityCap);
}

}  // namespace sorvane
