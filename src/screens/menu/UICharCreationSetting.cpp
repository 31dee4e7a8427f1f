/*
 * Lets the player pick talents within the capacity of the star grade and give the character a
 * name. StartCharSetting begins with an empty choice, LoadTalentList builds a tab for each
 * unlocked talent that has a table row, and taps go through ToggleTalent, which keeps
 * currentTalentSelection_, the marks on the tabs and the usage display in step. The tabs can be
 * rebuilt at any time because the choice is kept apart from them. A name is required before
 * OnCompleteCharacterCreation leads on to the last look.
 */
#include <algorithm>

#include "assets/UISound.h"
#include "assets/UISoundPlayer.h"
#include "engine/ScrollView.h"
#include "foundation/Log.h"
#include "foundation/NumberText.h"
#include "game/GameManagerFlow.h"
#include "game/GameManagerRecords.h"
#include "layouts/Menu/CharSetting.h"
#include "layouts/UIPrefabs/TalentTab.h"
#include "model/GameData.h"
#include "screens/menu/UICharCreation.h"
#include "server/client/ClientData.h"
#include "server/records/ServerData.h"
#include "tables/GameText.h"
#include "tables/Localization.h"
#include "ui/NameGeneration.h"
#include "ui/SlideShow.h"
#include "ui/UIFunction.h"
#include "ui/UIFunctionCharacters.h"
#include "ui/UINotification.h"
#include "ui/UIObjectPool.h"
#include "ui/Widgets.h"

namespace sorvane {

using layouts::Menu::CharSetting, layouts::UIPrefabs::TalentTab;

void UICharCreation::InitCharSetting() {
    UIElement& page = Page(SubPage::CharSetting);
    page.On(CharSetting::Back, [this] { LayerControl->ClosePage(this); });
    page.On(CharSetting::Help, [] { SlideShow::StartSlideShowByID(HelpPage::NameAndTalents); });
    page.On(CharSetting::Clear, [this] { ResetTalentSelection(); });
    page.On(CharSetting::GetTalents, [] { GameManagerFlow::Instance->GameStoreShortCut(GameStorePage::Gacha); });
    page.On(CharSetting::GoOn, [this] { OnCompleteCharacterCreation(); });
    page.On(CharSetting::ChangeName, [this] { GenerateCharName(); });
    using enum TalentType2;
    std::vector<std::function<void()>> filters;
    // The order is that of the filter tabs. None has to come first, as the calls to OnTabSelect
    // with index 0 count on it to show all talents.
    for (const TalentType2 type : {None, WorkExp, Education, Specialty, Hobby}) filters.emplace_back([this, type] { TalentFilter(type); });
    UIFunction::SetTabs(page[CharSetting::Filters], std::move(filters));
}

// Entered from the info page, this drops earlier talents and name, since another character or
// grade may bring another capacity. Going back from the last look uses ShowSubPage alone and keeps
// them.
void UICharCreation::StartCharSetting() {
    UIFunction::OnTabSelect(Page(SubPage::CharSetting)[CharSetting::Filters], 0);
    ShowSubPage(SubPage::CharSetting);
    // Has to be empty before the usage is shown and the list is built, as both read it.
    currentTalentSelection_.clear();
    UpdatePotentialUsage();
    LoadTalentList();
    SetCharacterName("");
    RunOnce(onCharCreationSettingLoaded_);
}

// ---- talents ----

void UICharCreation::LoadTalentList() {
    SceneObject& list = Page(SubPage::CharSetting)[CharSetting::Talents];
    UIFunction::RecycleElements(list);
    // The entries refer to the tabs just recycled, so they must go together with them.
    talents_.clear();
    const UIElement::Action toggle = [this](UIElement& entry) { ToggleTalent(entry.EntryID); };
    for (const dbPlayerUnlockTalent& record : Server().UnlockedTalents) {
        const Talent* talent = Tables().GetTalent(record.PUT_TalentID);
        // A record without a table row is logged and left out, so talents_ holds no null row and
        // TalentFilter and ToggleTalent can read it unchecked.
        if (!talent) {
            LogError("Invalid Talent ID " + ToText(record.PUT_TalentID));
            continue;
        }
        UIElement& tab = UIObjectPool::GetUIObject(UIPrefabType::TalentTab, list);
        UIFunction::SetupTalentTab(tab, *talent, false, toggle);
        tab[TalentTab::New].SetShown(!GameManagerRecords::Instance->HasTalentBeenInspected(talent->TalentID));
        // Restores the mark of a talent already chosen, which matters when mShow rebuilds the list
        // midway.
        UIFunction::ToggleTalentSelection(tab, std::ranges::count(currentTalentSelection_, talent->TalentID) > 0);
        talents_[talent->TalentID] = {talent, tab};
    }
    // New tabs have not been filtered, so the first filter is selected to match them.
    UIFunction::OnTabSelect(Page(SubPage::CharSetting)[CharSetting::Filters], 0);
}

// Hides tabs without touching the choice: a chosen talent that is filtered out still counts
// towards the usage.
void UICharCreation::TalentFilter(TalentType2 viewType) {
    for (const auto& [id, talent] : talents_)
        talent.Tab->Object().SetShown(viewType == TalentType2::None || talent.Row->TalentType2 == viewType);
    Page(SubPage::CharSetting)[CharSetting::Talents].Parent()->Get<ScrollView>()->ScrollToTop();
}

UIElement* UICharCreation::FindTalentTab(int id) const {
    const auto talent = talents_.find(id);
    return talent == talents_.end() ? nullptr : talent->second.Tab.Get();
}

UIElement* UICharCreation::ShowTalentTab(int id) const {
    UIElement* tab = FindTalentTab(id);
    if (!tab) return nullptr;
    auto& list = *Page(SubPage::CharSetting)[CharSetting::Talents].Parent()->Get<ScrollView>();
    const Rect window = list.Object().PageRect(), row = tab->Object().PageRect();
    // Moves the list by the distance between the two centres. With the window's centre at 300, the
    // row's at 120 and the list at 50, the new position is 50 + 180 = 230.
    list.SetPosition({0, list.Position().y + window.Center().y - row.Center().y});
    return tab;
}

// Added up anew from the chosen IDs at each call, so there is no stored total to keep in step; IDs
// without a row cost nothing.
int UICharCreation::TalentUsage() const {
    int usage = 0;
    for (const int id : currentTalentSelection_)
        if (const Talent* talent = Tables().GetTalent(id)) usage += talent->TalentCost;
    return usage;
}

void UICharCreation::ToggleTalent(int id) {
    const auto talent = talents_.find(id);
    if (talent == talents_.end()) return;
    UIElement& tab = *talent->second.Tab;
    // Done before the capacity check, so a talent that gets refused has been looked at too and
    // loses its mark as new.
    GameManagerRecords::Instance->MarkInspectedTalent(id);
    tab[TalentTab::New].SetShown(false);
    // The erase does the deselecting itself. If it removed nothing, the talent was not chosen, and
    // this tap is meant to select it.
    const bool isSelected = std::erase(currentTalentSelection_, id) == 0;
    // When selecting, the talent is not in the list yet, so its cost is taken off separately. With
    // a capacity of 10 and 8 used, a cost of 2 leaves 0 and passes, a cost of 3 leaves -1 and is
    // refused with the list unchanged. Deselecting is never refused.
    if (const int left = currentLevelData_.TalentMax - TalentUsage() - talent->second.Row->TalentCost; isSelected && left < 0)
        return UINotification::Refuse(GameText::InsertValues(Localization::Get("ExceedTalentCapacity"), {ToText(left)}));
    UISoundPlayer::Play(isSelected ? UISound::GeneralButton : UISound::GeneralToggleOff);
    // Appended at the end, because the order of choice is kept for the server.
    if (isSelected) currentTalentSelection_.push_back(id);
    UIFunction::ToggleTalentSelection(tab, isSelected);
    UpdatePotentialUsage();
}

void UICharCreation::UpdatePotentialUsage() {
    UIFunction::SetUsage(Page(SubPage::CharSetting)[CharSetting::Usage], TalentUsage(), currentLevelData_.TalentMax);
}

void UICharCreation::ResetTalentSelection() {
    UISoundPlayer::Play(UISound::GeneralButton);
    // The marks come off before the list is cleared, since it tells which tabs carry one. A talent
    // without a tab is passed over.
    for (const int id : currentTalentSelection_)
        if (UIElement* tab = FindTalentTab(id)) UIFunction::ToggleTalentSelection(*tab, false);
    currentTalentSelection_.clear();
    UpdatePotentialUsage();
}

// ---- the name ----

void UICharCreation::GenerateCharName() {
    NameGeneration::StartNameGenerationPanel(currentCharSelected_.IsMale,
                                             WhileHere([this](const std::string& name) { SetCharacterName(name); }));
}

void UICharCreation::SetCharacterName(const std::string& charName) {
    // The member stays empty when there is no name, and just the label shows the prompt;
    // OnCompleteCharacterCreation relies on that difference.
    characterName_ = charName;
    Page(SubPage::CharSetting)[CharSetting::Name].SetText(charName.empty() ? Localization::Get("HitToChangeName") : charName);
}

void UICharCreation::OnCompleteCharacterCreation() {
    // Without a name the generator opens and the step does not change; the player has to go on
    // again afterwards. Choosing no talents at all is allowed.
    if (characterName_.empty()) {
        GenerateCharName();
        return UINotification::AddNoficationRequest(Localization::Get("HitToChangeName"));
    }
    UISoundPlayer::Play(UISound::Confirm);
    StartCharFinalizePanel();
}

// ---- for the tutorial ----

SceneObject& UICharCreation::GetNameGenerationPanel() const { return Page(SubPage::CharSetting)[CharSetting::NameButton].Object(); }
SceneObject& UICharCreation::GetConfirmSettingButton() const { return Page(SubPage::CharSetting)[CharSetting::GoOnButton].Object(); }

void UICharCreation::SetTutorialTalentClone1(UIElement& clone, Done, Done onSelectTalent) {
    // The tap on the copy works on the real tab through its ID, so the list beneath carries the
    // mark.
    clone.On(TalentTab::Open, [this, onSelectTalent] {
        ToggleTalent(101);
        Run(onSelectTalent);
    });
}

void UICharCreation::SetTutorialTalentClone2(UIElement& clone, Done onSelectTalent) {
    // The action follows whatever ToggleTalent did, even if the capacity refused the talent.
    clone.On(TalentTab::Open, [this, onSelectTalent] {
        ToggleTalent(301);
        Run(onSelectTalent);
    });
}

}  // namespace sorvane
