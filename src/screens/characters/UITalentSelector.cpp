/*
 * Lets the player add unlocked talents to a character within the talent points of its grade.
 * StartTalentSelection takes over the character's talents and limit, starts LoadTalentList as a
 * task that spreads the tabs over several frames, and opens the page. Taps change only
 * currentTalentSelection_; nothing is handed to GameManagerChoices until the confirmation is
 * accepted. Costs are looked up in talents_, so a chosen id must have its entry there for as long
 * as Usage may be called.
 */
#include "screens/characters/UITalentSelector.h"

#include <algorithm>
#include <cstdlib>

#include "assets/UISound.h"
#include "assets/UISoundPlayer.h"
#include "engine/ScrollView.h"
#include "foundation/Log.h"
#include "foundation/NumberText.h"
#include "game/GameManagerChoices.h"
#include "game/GameManagerRecords.h"
#include "layouts/Characters/TalentSelector.h"
#include "layouts/UIPrefabs/TalentTab.h"
#include "model/CharData.h"
#include "model/CharTemplate.h"
#include "model/GameData.h"
#include "screens/characters/UICharacterInfo.h"
#include "server/client/ClientData.h"
#include "server/records/ServerData.h"
#include "tables/GameText.h"
#include "tables/Localization.h"
#include "ui/Confirmation.h"
#include "ui/LoadPanel.h"
#include "ui/SlideShow.h"
#include "ui/UIFunction.h"
#include "ui/UIFunctionCharacters.h"
#include "ui/UINotification.h"
#include "ui/UIObjectPool.h"
#include "ui/Widgets.h"

namespace sorvane {

using layouts::Characters::TalentSelector, layouts::UIPrefabs::TalentTab;

namespace {

// The pause comes after index 10, 20 and so on, so the first batch has eleven entries and later
// ones ten: with 25 entries the pauses follow the 11th and the 21st.
constexpr int kTabsAFrame = 10;

void Note(const std::string& text) { UINotification::AddNoficationRequest(text); }

}  // namespace

void UITalentSelector::OnSceneLoad() {
    Layer = UILayer::UICommon;
    Panel->On(TalentSelector::Back, [this] { ExitTalentSelect(true); });
    Panel->On(TalentSelector::Help, [] { SlideShow::StartSlideShowByID(HelpPage::Talents); });
    Panel->On(TalentSelector::Confirm, [this] { PromptTalentSelectionConfirmation(); });
    using enum TalentType2;
    std::vector<std::function<void()>> filters;
    // The order has to match the tabs under Kinds. None comes first and shows all talents, which
    // is why StartTalentSelection selects tab 0.
    for (const TalentType2 type : {None, WorkExp, Education, Specialty, Hobby}) filters.emplace_back([this, type] { TalentFilter(type); });
    UIFunction::SetTabs(Panel[TalentSelector::Kinds], std::move(filters));
}

void UITalentSelector::Open() {
    UISoundPlayer::Play(UISound::PanelFullStart);
    ShowPanel(true);
}

void UITalentSelector::StartTalentSelection(const CharData& charData) {
    const CharTemplate& row = *Tables().GetCharTemplate(charData.CharTemplateID);
    // The sign of the grade is dropped and the rest is held within the table, which needs at least
    // one entry. With five entries, -3 gives 3, 0 gives 1 and 7 gives 5; the next line turns that
    // into an index from 0.
    const int grade = std::clamp(std::abs(charData.StarGrade), 1, static_cast<int>(row.LevelDatas.size()));
    talentPointMax_ = row.LevelDatas[static_cast<size_t>(grade) - 1].TalentMax;
    existingSelection_ = charData.Talents;
    currentTalentSelection_.clear();
    UIFunction::OnTabSelect(Panel[TalentSelector::Kinds], 0);
    // An earlier load may still be waiting between frames; stopped first, it cannot add its tabs
    // to the new list.
    talentListLoad_.Stop();
    talentListLoad_ = StartTask(LoadTalentList());
    LayerControl->OpenPopUpPage(*this);
}

// ---- the list ----

Task UITalentSelector::LoadTalentList() {
    LoadPanel::StartLoadingPanel("", Localization::Get("資料傳送中"));
    // Tied to the scope, so the loading panel is closed at the end of the body without a call on
    // each path.
    AtExit close([] { LoadPanel::OnLoadingEnd(); });
    // The tabs go back before the map that refers to them is emptied.
    UIFunction::RecycleElements(Panel[TalentSelector::Talents]);
    talents_.clear();
    existingUsage_ = 0;
    const GameData& tables = Tables();
    // What the character has counts, whether the account still lists it or not.
    for (const int id : existingSelection_)
        if (const Talent* talent = tables.GetTalent(id)) existingUsage_ += talent->TalentCost;
    // The new choice is empty at this point, so the bar starts with the cost of the existing
    // talents alone, before the first tab appears.
    UpdatePotentialUsage();
    // A copy, because the loop pauses between frames and the account's list could change in the
    // meantime.
    const std::vector<dbPlayerUnlockTalent> unlocked = Server().UnlockedTalents;
    for (size_t i = 0; i < unlocked.size(); ++i) {
        // An id without a table row is logged and skipped; the rest of the list still loads.
        if (const Talent* talent = tables.GetTalent(unlocked[i].PUT_TalentID))
            AddTab(*talent);
        else
            LogError("Invalid Talent ID " + ToText(unlocked[i].PUT_TalentID));
        if (i > 0 && i % kTabsAFrame == 0) co_await NextFrame();
    }
    co_await NextFrame();
}

void UITalentSelector::AddTab(const Talent& talent) {
    UIElement& tab = UIObjectPool::GetUIObject(UIPrefabType::TalentTab, Panel[TalentSelector::Talents]);
    const bool isOwned = std::ranges::count(existingSelection_, talent.TalentID) > 0;
    const UIElement::Action toggle = [this](UIElement& entry) { OnTalentSelectionToggle(entry); };
    UIFunction::SetupTalentTab(tab, talent, false, toggle,
                               isOwned ? UIFunction::TalentTabState::Equiped : UIFunction::TalentTabState::Default);
    // A talent that the character already has is not marked as new, even if it was never
    // inspected.
    tab[TalentTab::New].SetShown(!isOwned && !GameManagerRecords::Instance->HasTalentBeenInspected(talent.TalentID));
    talents_[talent.TalentID] = {&talent, tab};
}

void UITalentSelector::TalentFilter(TalentType2 viewType) {
    // Filtering only hides tabs. A chosen talent stays chosen and goes on counting while its tab
    // is out of sight.
    for (const auto& [id, talent] : talents_)
        talent.Tab->Object().SetShown(viewType == TalentType2::None || talent.Row->TalentType2 == viewType);
    Panel[TalentSelector::Talents].Parent()->Get<ScrollView>()->ScrollToTop();
}

// ---- choosing ----

int UITalentSelector::Usage() const {
    // Existing talents enter as one sum and new ones are added by lookup; at() throws for an id
    // that has no entry in talents_.
    int usage = existingUsage_;
    for (const int id : currentTalentSelection_) usage += talents_.at(id).Row->TalentCost;
    return usage;
}

void UITalentSelector::UpdatePotentialUsage() { UIFunction::SetUsage(Panel[TalentSelector::Usage], Usage(), talentPointMax_); }

void UITalentSelector::OnTalentSelectionToggle(UIElement& entry) {
    const int id = entry.EntryID;
    const Talent& talent = *talents_.at(id).Row;
    // Done before the checks, so a tap that is refused also clears the new mark.
    GameManagerRecords::Instance->MarkInspectedTalent(id);
    entry[TalentTab::New].SetShown(false);
    if (std::ranges::count(existingSelection_, id)) return Note(Localization::Get("TalentSelect_CannotRemoveTalent2"));
    // Talents with a StartJobRank effect cannot be added here, whatever they cost.
    if (std::ranges::count(talent.Effects, TalentEffectType::StartJobRank, &TalentEffect::Type))
        return Note(Localization::Get("TalentSelect_CannotAppend2"));

    // Erasing doubles as the test: nothing removed means the talent was not chosen, so this tap
    // selects it. A chosen one is already out of the list at this point, and its points are free
    // again.
    const bool isSelected = std::erase(currentTalentSelection_, id) == 0;
    // With a limit of 10 and 8 in use, a cost of 3 gives an excess of 1 and is refused, while a
    // cost of 2 gives 0 and passes. A refusal leaves the choice unchanged, since nothing was
    // erased.
    if (const int excess = Usage() + talent.TalentCost - talentPointMax_; isSelected && excess > 0)
        return UINotification::Refuse(GameText::InsertValues(Localization::Get("TalentSelect_ExceedTalentCap"), {ToText(excess)}));
    UISoundPlayer::Play(UISound::GeneralButton);
    if (isSelected) currentTalentSelection_.push_back(id);
    UIFunction::ToggleTalentSelection(entry, isSelected);
    UpdatePotentialUsage();
}

void UITalentSelector::PromptTalentSelectionConfirmation() {
    // With nothing new chosen there is nothing to confirm, so the page just closes.
    if (currentTalentSelection_.empty()) return ExitTalentSelect(false);
    const std::string count = ToText(static_cast<int>(currentTalentSelection_.size()));
    Confirmation::StartConfirmationWindow(Localization::Get("TalentSelect_AddTalentConfirmation"),
                                          GameText::InsertValues(Localization::Get("TalentSelect_AddTalentCount"), {count}),
                                          WhileHere([this] { OnTalentAdditionConfirmed(); }));
}

void UITalentSelector::OnTalentAdditionConfirmed() {
    ExitTalentSelect(false);
    // The page closes first, and the choice is emptied only in the callback, together with the
    // tabs and their map. The character sheet is also refreshed there, once the call has come
    // back.
    GameManagerChoices::Instance->SetNewTalents(currentTalentSelection_, WhileHere([this] {
                                                    UIFunction::RecycleElements(Panel[TalentSelector::Talents]);
                                                    talents_.clear();
                                                    currentTalentSelection_.clear();
                                                    UISoundPlayer::Play(UISound::Confirm);
                                                    UICharacterInfo::Instance->UpdateCharTalentPanel();
                                                    Note(Localization::Get("TalentSelect_AddTalentSuccessNote"));
                                                }));
}

void UITalentSelector::ExitTalentSelect(bool isTap) {
    // The flag decides only about the sound. The choice is not cleared here; StartTalentSelection
    // does that the next time.
    if (isTap) UISoundPlayer::Play(UISound::PanelFullExit);
    LayerControl->ClosePage(this);
}

}  // namespace sorvane
