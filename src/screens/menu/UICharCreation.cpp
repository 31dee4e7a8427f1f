/*
 * Runs the first two steps of making a character, choosing a template and looking at its details,
 * and holds the page logic that all four steps share. The selection is shown and hidden by itself,
 * while the other three steps form one popup page opened through LayerControl. A tap on a
 * template, or a ticket, leads to StartCharInfoPanel, which stores the template, star grade and
 * level data that the talent step and the last look read later. The creation mode has to be set
 * before that call, since it and Open depend on it. Stepping back goes through CanBeClosePage,
 * guided by currentSubpage_.
 */
#include "screens/menu/UICharCreation.h"

#include <algorithm>

#include "assets/UISound.h"
#include "assets/UISoundPlayer.h"
#include "foundation/Log.h"
#include "foundation/NumberText.h"
#include "game/GameManagerCharacters.h"
#include "game/GameManagerItems.h"
#include "layouts/Characters/CharCard.h"
#include "layouts/Menu/CharCreation.h"
#include "layouts/Menu/CharTempInfo.h"
#include "layouts/Menu/CharTempSelect.h"
#include "layouts/UIPrefabs/CombatSkillBlock.h"
#include "model/GameData.h"
#include "model/NetworkItem.h"
#include "screens/characters/CharCard.h"
#include "screens/store/UICharUpgrade.h"
#include "screens/store/UIItemInventory.h"
#include "server/client/ClientData.h"
#include "server/records/ServerData.h"
#include "tables/Localization.h"
#include "ui/CombatSkillViewer.h"
#include "ui/Popup.h"
#include "ui/SlideShow.h"
#include "ui/TutorialManager.h"
#include "ui/UIFunction.h"
#include "ui/UIFunctionCharacters.h"
#include "ui/UIObjectPool.h"
#include "ui/Widgets.h"

namespace sorvane {

using layouts::Characters::CharCard, layouts::Menu::CharTempSelect, layouts::Menu::CharTempInfo, layouts::Menu::CharCreation,
    layouts::UIPrefabs::CombatSkillBlock;

namespace {

// The two that a new player has.
constexpr int kNewCharID_1 = 1001, kNewCharID_2 = 1005;

// Without a manager instance this counts as no tutorial.
bool IsTutorialOngoing() { return TutorialManager::Instance && TutorialManager::Instance->IsTutorialOngoing(); }

// Gives back an action rather than opening the help at once, so it can be bound to a button; the
// page is captured by value and outlives this call.
Done Help(HelpPage slides) {
    return [slides] { SlideShow::StartSlideShowByID(slides); };
}

}  // namespace

// ---- the four steps as one page ----

void UICharCreation::OnSceneLoad() {
    Layer = UILayer::StartMenuSubPages;
    // Both parts start hidden, and with them the panel, as UpdatePanel shows it while either one
    // is up.
    ShowSelection(false);
    ShowRoot(false);
    UIElement& selection = Page(SubPage::CharSelect);
    selection.On(CharTempSelect::Back, [this] {
        UISoundPlayer::Play(UISound::PanelFullExit);
        ShowSelection(false);
    });
    selection.On(CharTempSelect::Help, Help(HelpPage::ChooseHero));
    selection.On(CharTempSelect::UseTicket, [] { UIItemInventory::Instance->ShowCharTicketInventory(); });
    UIElement& info = Page(SubPage::CharInfo);
    info.On(CharTempInfo::Back, [this] { ReturnToCharSelect(); });
    info.On(CharTempInfo::Help, Help(HelpPage::HeroDetails));
    info.On(CharTempInfo::Choose, [this] { OnConfirmCharSelection(); });
    Card(SubPage::CharInfo).On(CharCard::StarUp, [this] { OnHitCharacterUpgrade(); });
    InitCharSetting();
    InitCharFinalize();
}

// The enum value is the index into the page slots, so the numbers of SubPage and the order of the
// pages in the layout must agree.
UIElement& UICharCreation::Page(SubPage page) const { return Panel[CharCreation::Pages][static_cast<int>(page)]; }
// The slot name of the info page serves for the final page too, so both must keep their card under
// the same slot.
UIElement& UICharCreation::Card(SubPage page) const { return Page(page)[CharTempInfo::Card]; }

bool UICharCreation::IsPanelShown() const { return Panel && Panel[CharCreation::Steps].ShownInTree(); }
// Called after each change to one of the two parts. The panel must stay up when one is hidden
// while the other still shows, as when a ticket hides the selection in Open.
void UICharCreation::UpdatePanel() { ShowPanel(IsCharTempSelectActive() || Panel[CharCreation::Steps].Shown()); }

void UICharCreation::ShowSelection(bool shown) {
    Page(SubPage::CharSelect).Object().SetShown(shown);
    UpdatePanel();
}

void UICharCreation::ShowRoot(bool shown) {
    Panel[CharCreation::Steps].SetShown(shown);
    UpdatePanel();
}

// Records the step as well as showing it, since CanBeClosePage and mShow go by currentSubpage_.
// Passing CharSelect would hide all three steps.
void UICharCreation::ShowSubPage(SubPage page) {
    currentSubpage_ = page;
    for (const SubPage step : {SubPage::CharInfo, SubPage::CharSetting, SubPage::CharFinalize}) Page(step).Object().SetShown(step == page);
}

bool UICharCreation::IsCharTempSelectActive() const { return Page(SubPage::CharSelect).Object().Shown(); }
void UICharCreation::CloseCharCreationTemplateSelction() { ShowSelection(false); }

void UICharCreation::ExitCharCreation() {
    // ForceQuit comes first: it sets the step back to CharSelect, for which CanBeClosePage answers
    // true. From the talents or the last look, closing would otherwise just go back by one step.
    ForceQuit();
    if (LayerControl->IsPageOpen(*this)) LayerControl->ClosePage(this);
}

void UICharCreation::Open() {
    ShowRoot(true);
    UISoundPlayer::Play(UISound::PanelFullStart);
    // A ticket has settled the character, so the selection must not lie behind. In the default
    // mode it stays shown under the steps, and RefreshCharTemplateList keeps rebuilding it.
    if (currentCreationMode_ == CreationMode::OneTimeTicket) ShowSelection(false);
    ShowSubPage(SubPage::CharInfo);
}

// Talents that were bought meanwhile can be chosen.
void UICharCreation::mShow() {
    // The rebuild loses no choice, because LoadTalentList marks the new tabs from
    // currentTalentSelection_.
    if (currentSubpage_ == SubPage::CharSetting) LoadTalentList();
}

void UICharCreation::mClose() {
    UISoundPlayer::Play(UISound::PanelFullExit);
    ShowRoot(false);
}

void UICharCreation::ForceQuit() {
    currentSubpage_ = SubPage::CharSelect;
    ShowSelection(false);
    ShowRoot(false);
}

// The back key goes back by a step; only the first one of the page closes it.
bool UICharCreation::CanBeClosePage() {
    switch (currentSubpage_) {
        case SubPage::CharFinalize:
        case SubPage::CharSetting:
            UISoundPlayer::Play(UISound::PanelReturn);
            ShowSubPage(currentSubpage_ == SubPage::CharFinalize ? SubPage::CharSetting : SubPage::CharInfo);
            return false;
        case SubPage::CharInfo:
            // Put back before the page closes, so that a later check finds no step open. With a
            // ticket there is no selection to return to; otherwise it is shown again before mClose
            // hides the steps, and the panel stays up throughout.
            currentSubpage_ = SubPage::CharSelect;
            if (currentCreationMode_ == CreationMode::OneTimeTicket) return true;
            UISoundPlayer::Play(UISound::PanelReturn);
            ShowSelection(true);
            return true;
        default: return true;  // it has quit
    }
}

// ---- who it is ----

void UICharCreation::StartCharCreationPanel() {
    currentCreationMode_ = CreationMode::Default;
    currentSubpage_ = SubPage::CharSelect;
    ToFront();
    ShowSelection(true);
    LoadCharTemplateList();
    CharTicketButtonCheck();
    // Last, because the waiting action may ask GetCharCreationTab for tabs that
    // LoadCharTemplateList has just made.
    RunOnce(onCharSelectionLoadComplete_);
}

void UICharCreation::LoadCharTemplateList() {
    UIFunction::RecycleElements(charTemplateTabs_);
    for (const auto& [id, charTemplate] : *Tables().CharTemplates) {
        const CharTemplate& row = *charTemplate;
        // A negative grade becomes 0, which stands for a character not yet owned by grade: its tap
        // leads to the upgrade panel.
        const int grade = std::max(0, GameManagerCharacters::Instance->GetCharTemplateStarGrade(id));
        // Star n has its data at index n - 1, so the index equal to the grade is the next star.
        // With 5 entries, grade 2 reads index 2, the data of star 3; grade 5 has no next one, and
        // grade 0 shows no chips or cost either.
        const bool hasNext = grade > 0 && grade < std::ssize(row.LevelDatas);
        UIElement& tab = UIObjectPool::GetUIObject(UIPrefabType::CharacterTabAlt, Page(SubPage::CharSelect)[CharTempSelect::Characters]);
        UIFunction::SetupGameStoreCharEntryTab(
            tab, row, grade, [this](UIElement& entry) { OnCharTemplateSelected(entry); },
            hasNext ? GameManagerItems::GetItemAmount(NetworkItemFactory::GetCharacterChipID(id)) : 0,
            hasNext ? row.LevelDatas[static_cast<size_t>(grade)].Cost : 0);
        // The ID and grade travel on the tab, where OnCharTemplateSelected reads them on a tap. A
        // grade that changes meanwhile shows there after the next rebuild.
        tab.EntryID = id;
        tab.IntValue = grade;
        charTemplateTabs_[id] = tab;
    }
}

void UICharCreation::OnCharTemplateSelected(UIElement& entry) {
    const CharTemplate& row = *Tables().GetCharTemplate(entry.EntryID);
    // With no star grade yet, the tap opens the upgrade panel with -1 as grade instead of the info
    // page.
    if (entry.IntValue <= 0) return UICharUpgrade::Instance->StartCharUpgradePanel(row, -1, {}, nullptr, true);
    UISoundPlayer::Play(UISound::GeneralButton);
    StartCharInfoPanel(row, entry.IntValue, false);
}

void UICharCreation::CharTicketButtonCheck() {
    const bool hasTicket = std::ranges::any_of(Server().PlayerItems, [](const dbPlayerItem& item) {
        // These two just receive the details; the answer alone decides whether an item counts as a
        // ticket, and one such item is enough.
        int character = 0, star = 0;
        return NetworkItemFactory::GetCharacterUnlockItemDetail(item.ITM_ItemID, character, star);
    });
    Page(SubPage::CharSelect)[CharTempSelect::TicketButton].SetShown(hasTicket);
}

void UICharCreation::RefreshCharTemplateList() {
    if (!Instance) return;
    // A hidden list is left alone, since StartCharCreationPanel builds it anew on opening. The
    // ticket button is brought up to date in either case.
    if (Instance->IsCharTempSelectActive()) Instance->LoadCharTemplateList();
    Instance->CharTicketButtonCheck();
}

// ---- what that one can do ----

void UICharCreation::StartOneTimeTicketCharCreation(int charTemplateID, int starGrade) {
    const CharTemplate* row = Tables().GetCharTemplate(charTemplateID);
    if (!row) return Popup::PopupMessage("", Localization::Get("MissingData"));
    // Set once the template is known to exist, so a bad ID leaves the mode as it was, and before
    // StartCharInfoPanel, which hides the star button by it.
    currentCreationMode_ = CreationMode::OneTimeTicket;
    StartCharInfoPanel(*row, starGrade, false);
}

void UICharCreation::StartCharInfoPanel(const CharTemplate& charTemplate, int starGrade, bool refreshOnly) {
    currentCharSelected_ = charTemplate;
    // Keeps the index below in range: with 5 entries, grade 0 becomes 1 and reads index 0, grade 7
    // becomes 5 and reads index 4. The template needs at least one entry.
    currentStarLevel_ = std::clamp(starGrade, 1, static_cast<int>(charTemplate.LevelDatas.size()));
    currentLevelData_ = charTemplate.LevelDatas[static_cast<size_t>(currentStarLevel_) - 1];
    Page(SubPage::CharInfo)[CharTempInfo::Name].SetText(charTemplate.CharName);
    UIElement& card = Card(SubPage::CharInfo);
    ShowCharCard(card, charTemplate, currentStarLevel_);
    if (currentCreationMode_ == CreationMode::OneTimeTicket || IsTutorialOngoing()) card[CharCard::StarUpButton].SetShown(false);
    // A refresh finds the page open already and just fills in the new grade.
    if (!refreshOnly) LayerControl->OpenPopUpPage(*this);
    // The same slot serves the selection and this page, so the tutorial has to set its action anew
    // between the two.
    RunOnce(onCharSelectionLoadComplete_);
}

void UICharCreation::OnUpgradeRefreshCharTempInfo(const CharTemplate& charTemplate, int starGrade) {
    // Upgrades can also be made from elsewhere; unless the info page is in sight, the stored
    // choice must not change.
    if (Instance && Instance->Page(SubPage::CharInfo).Object().ShownInTree()) Instance->StartCharInfoPanel(charTemplate, starGrade, true);
}

void UICharCreation::OnHitCharacterUpgrade() {
    UISoundPlayer::Play(UISound::GeneralButton);
    // Asked afresh, not taken from currentStarLevel_, which has been clamped. With 5 entries grade
    // 4 may go on, grade 5 gets the message.
    const int grade = GameManagerCharacters::Instance->GetCharTemplateStarGrade(currentCharSelected_.CharID);
    if (grade >= std::ssize(currentCharSelected_.LevelDatas)) return Popup::PopupMessage("", Localization::Get("MaxCharStarGradeReached"));
    UICharUpgrade::Instance->StartCharUpgradePanel(currentCharSelected_, grade);
}

void UICharCreation::OnConfirmCharSelection() {
    UISoundPlayer::Play(UISound::Confirm);
    StartCharSetting();
}

void UICharCreation::ReturnToCharSelect() { LayerControl->ClosePage(this); }

// ---- for the tutorial ----

std::vector<UIElement*> UICharCreation::GetCharCreationTab() {
    // Both tabs or none: a caller can take the first two elements once the result is not empty.
    // The list must have been loaded before.
    const auto first = charTemplateTabs_.find(kNewCharID_1), second = charTemplateTabs_.find(kNewCharID_2);
    if (first != charTemplateTabs_.end() && second != charTemplateTabs_.end()) return {first->second.Get(), second->second.Get()};
    LogError("New Character Template Tab not found ID " + ToText(kNewCharID_1) + "," + ToText(kNewCharID_2));
    Popup::PopupMessage(Localization::Get(LocalizationKeys::AlertTitle_GeneralError), Localization::Get("MissingData"));
    return {};
}

UIElement& UICharCreation::GetCharCreationInfoPanel() const { return Page(SubPage::CharInfo); }
Vector3 UICharCreation::GetTemplateInfoConfirmButtonPos() const {
    return Page(SubPage::CharInfo)[CharTempInfo::ChooseButton].Object().WorldPosition();
}
// Hides the info page alone; the current step and the frame around the steps stay as they are.
void UICharCreation::CloseCharTempInfo() { Page(SubPage::CharInfo).Object().SetShown(false); }

// Gives a copy of the info page its own handlers. The normal step runs first and the tutorial's
// action after it, so that action already finds the new state.
void UICharCreation::SetTutorialCharTemplateInfo(UIElement& charTemplateClone, Done onConfirm, Done onReturn) {
    charTemplateClone.On(CharTempInfo::Back, [this, onReturn] {
        ReturnToCharSelect();
        Run(onReturn);
    });
    charTemplateClone.On(CharTempInfo::Help, Help(HelpPage::HeroDetails));
    charTemplateClone.On(CharTempInfo::Choose, [this, onConfirm] {
        OnConfirmCharSelection();
        Run(onConfirm);
    });
    UIElement& card = charTemplateClone[CharTempInfo::Card];
    card[CharCard::StarUpButton].SetShown(false);
    // Each handler keeps a reference to its skill block and reads the ID at the tap, so the blocks
    // must live as long as their handlers.
    for (const Ref<UIElement>& skill : card[CharCard::Skills].All())
        skill->On(CombatSkillBlock::Open, [&block = *skill] { CombatSkillViewer::StartCombatSkillViewer(block.EntryID); });
}

}  // namespace sorvane
