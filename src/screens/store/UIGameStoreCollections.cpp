/*
 * Fills the store's talent and character pages from the client's tables and the player's server
 * records. A choice of kind leads to ListTalents, which sorts the matching talents into owned and
 * not owned and fills one list with each. A tap on a talent expands it and clears its mark as new,
 * while a tap on a character opens the upgrade panel at the grade found by GradeOf. Both lists put
 * the ID in the tab's EntryID, and the tap handlers rely on it to know what was tapped.
 */
#include <algorithm>

#include "assets/SpriteMaster.h"
#include "assets/UISoundPlayer.h"
#include "engine/ScrollView.h"
#include "game/GameManagerItems.h"
#include "game/GameManagerRecords.h"
#include "layouts/Store/GameStore.h"
#include "layouts/Store/Talents.h"
#include "layouts/UIPrefabs/TalentTab.h"
#include "model/CharTemplate.h"
#include "model/GameData.h"
#include "model/Talent.h"
#include "screens/store/UICharUpgrade.h"
#include "screens/store/UIGameStore.h"
#include "server/client/ClientData.h"
#include "server/records/ServerData.h"
#include "ui/Lists.h"
#include "ui/UIFunction.h"
#include "ui/UIFunctionCharacters.h"
#include "ui/Widgets.h"

// All talents and characters there are: those that the player has, and those still to be won.

namespace sorvane {

using layouts::Store::GameStore, layouts::Store::Talents, layouts::UIPrefabs::TalentTab;

namespace {

// A character without an unlock record gets grade 0, so 0 stands for not owned wherever a grade is
// used below.
int GradeOf(int charTemplateID) {
    const auto& owned = Server().UnlockedCharacters;
    const auto record = std::ranges::find(owned, charTemplateID, &dbPlayerUnlockCharacter::PUC_CharacterID);
    return record == owned.end() ? 0 : record->PUC_CharacterGrade;
}

}  // namespace

// ---- talents ----

void UIGameStore::InitTalentPage() {
    const auto show = [this](TalentType2 type) { return [=, this] { ListTalents(type); }; };
    using enum TalentType2;
    // The order of the actions is the order of the tabs. None has to stay first, because
    // ListTalents selects tab 0 for it.
    UIFunction::SetTabs(PanelOf(Talents)[Talents::Kinds], {show(None), show(WorkExp), show(Education), show(Specialty), show(Hobby)});
}

void UIGameStore::ListTalents(TalentType2 viewType) {
    // The lists are filled anew below, so no entry counts as expanded until the next tap.
    currentExpandedTalent_ = nullptr;
    if (viewType == TalentType2::None) UIFunction::OnTabSelect(PanelOf(Talents)[Talents::Kinds], 0);
    std::vector<const Talent*> owned, others;
    for (const auto& [id, talent] : *Tables().TalentDict) {
        // Either of the two type fields is enough to keep a Property talent out, in the view of
        // all kinds as well.
        if (talent->TalentType1 == TalentType1::Property || talent->TalentType2 == TalentType2::Property) continue;
        if (viewType != TalentType2::None && talent->TalentType2 != viewType) continue;
        const auto& unlocked = Server().UnlockedTalents;
        const bool isOwned = std::ranges::find(unlocked, id, &dbPlayerUnlockTalent::PUT_TalentID) != unlocked.end();
        (isOwned ? owned : others).push_back(&*talent);
    }
    // Only the talents not owned are turned round; the owned ones keep the order of the table.
    std::ranges::reverse(others);  // the latest first
    const UIElement& page = PanelOf(Talents);
    page[Talents::OthersDivider].SetShown(!others.empty());
    page[Talents::Owned].SetShown(!owned.empty());
    page[Talents::Others].SetShown(!others.empty());
    if (ScrollView* view = page.Object().Find<ScrollView>()) view->ScrollToTop();
    // Makes the setup function for one of the two lists. They differ in the state of the tab and
    // in the New mark, which only an owned talent that was not inspected yet can show.
    const auto fill = [this](bool isOwned) {
        return [=, this](UIElement& tab, const Talent* talent) {
            UIFunction::SetupTalentTab(
                tab, *talent, false, [this](UIElement& tapped) { OnTalentTabClicked(tapped); },
                isOwned ? UIFunction::TalentTabState::Default : UIFunction::TalentTabState::NotOwned);
            tab.EntryID = talent->TalentID;
            tab[TalentTab::New].SetShown(isOwned && !GameManagerRecords::Instance->HasTalentBeenInspected(talent->TalentID));
        };
    };
    // The vectors are moved away here, so the checks for empty lists have to come before.
    FillList(page[Talents::Owned], UIPrefabType::TalentTab, std::move(owned), fill(true));
    FillList(page[Talents::Others], UIPrefabType::TalentTab, std::move(others), fill(false));
}

void UIGameStore::OnTalentTabClicked(UIElement& entry) {
    if (!GameManagerRecords::Instance->HasTalentBeenInspected(entry.EntryID))
        GameManagerRecords::Instance->MarkInspectedTalent(entry.EntryID, true);
    entry[TalentTab::New].SetShown(false);
    UIFunction::OnExpandibleTabHit(entry, currentExpandedTalent_, "TabExpand160_320", "TabMinimize320_160");
    // This follows the marking above, so that the alert on the tab control can take the talent
    // just inspected into account.
    RefreshTabControlTalentAlert();
}

// ---- characters ----

void UIGameStore::RefreshCharacterList() {
    std::vector<const CharTemplate*> characters;
    for (const auto& [id, character] : *Tables().CharTemplates) characters.push_back(&*character);
    FillList(PanelOf(Characters)[GameStore::People], UIPrefabType::CharacterTabAlt, std::move(characters),
             [this](UIElement& tab, const CharTemplate* character) {
                 const int grade = GradeOf(character->CharID);
                 // LevelDatas counts from 0 and grades from 1, so the entry at the present grade
                 // is that of the next one. With five entries, grade 2 reads LevelDatas[2], the
                 // third. Grade 5 is the top and grade 0 is not owned; both skip the lookup, which
                 // would run past the end for grade 5, and show a cost of 0.
                 const bool canRise = grade > 0 && grade < std::ssize(character->LevelDatas);
                 const int required = canRise ? character->LevelDatas[static_cast<size_t>(grade)].Cost : 0;
                 UIFunction::SetupGameStoreCharEntryTab(
                     tab, *character, grade, [this](UIElement& tapped) { OnCharTabClicked(tapped.EntryID); },
                     GameManagerItems::GetItemAmount(NetworkItemFactory::GetCharacterChipID(character->CharID)), required);
                 tab.EntryID = character->CharID;
             });
}

// An unknown ID, or an upgrade panel that does not exist yet, makes the tap do nothing.
void UIGameStore::OnCharTabClicked(int charTemplateID) {
    const CharTemplate* character = Tables().GetCharTemplate(charTemplateID);
    // It finds the character's product by itself.
    if (character && UICharUpgrade::Instance) UICharUpgrade::Instance->StartCharUpgradePanel(*character, GradeOf(charTemplateID));
}

void UIGameStore::SelectCharTab(int charTemplateID) {
    if (Instance && Instance->IsPageShown(Characters)) Instance->OnCharTabClicked(charTemplateID);
}

// The strip is set along with the list, because its progress on this page is the player's total of
// character grades, which an upgrade changes.
void UIGameStore::RefreshCharListCheck() {
    if (!Instance || !Instance->IsPageShown(Characters)) return;
    Instance->RefreshCharacterList();
    Instance->SetFieldGuideMileStone(Characters);
}

}  // namespace sorvane
