/*
 * The common part of the pages that show a grid of skills with a panel of details. AddSkillTab
 * fills the grid, and skillTabs_ finds a tab again by the id of its skill. For the details,
 * ShowSkill writes what doesn't depend on the level and SetLevelInfo the rest, in that order, for
 * the first hides the mana cost and the second shows it for special strikes. Closing the panel, by
 * its button or by scrolling, clears the highlight and tells the page through OnDetailClosed.
 */
#include "screens/characters/CombatSkillPage.h"

#include <cmath>

#include "assets/SpriteMaster.h"
#include "assets/UISound.h"
#include "assets/UISoundPlayer.h"
#include "battle/techniques/FTRuntime.h"
#include "engine/ScrollView.h"
#include "foundation/Log.h"
#include "foundation/NumberText.h"
#include "foundation/Rounding.h"
#include "layouts/Characters/CombatTraining.h"
#include "layouts/Characters/SkillDetail.h"
#include "layouts/Characters/SkillUsage.h"
#include "layouts/UIPrefabs/CombatSkillBlock.h"
#include "model/CombatFormulas.h"
#include "model/FoundationTechData.h"
#include "model/InnerStrengthData.h"
#include "model/SpecialStrikeData.h"
#include "tables/GameText.h"
#include "tables/Localization.h"
#include "ui/UIFunction.h"
#include "ui/UIObjectPool.h"
#include "ui/Widgets.h"

namespace sorvane {

// Both pages call these parts so.
using layouts::Characters::CombatTraining, layouts::UIPrefabs::CombatSkillBlock;
using layouts::Characters::SkillDetail, layouts::Characters::SkillUsage;

namespace {

constexpr float kScrollThatCloses = 10;

// Rounded before two levels are compared, so that the difference shown is one between whole costs.
int WholeManaCost(const SpecialStrikeData& data, int level) {
    return FloorToInt(CombatFormulas::GetManaCost(static_cast<float>(data.ManaCost), data.ManaCostIncrement, level));
}

}  // namespace

void CombatSkillPage::InitSkillPage() {
    // Only hides: no sound, and OnDetailClosed isn't called, since nothing was open for the
    // player.
    HideDetail();
    Detail().On(SkillDetail::Close, [this] { CloseDetail(); });
    List().SetOnScroll([this] { CloseDetailOnScroll(); });
}

UIElement& CombatSkillPage::TabControls() const { return Panel[CombatTraining::Tabs]; }
UIElement& CombatSkillPage::Detail() const { return Panel[CombatTraining::Detail]; }
// The scroll view sits on the parent of the object that holds the tabs.
ScrollView& CombatSkillPage::List() const { return *Panel[CombatTraining::Skills].Parent()->Get<ScrollView>(); }

// ---- the panel with the details ----

bool CombatSkillPage::IsDetailShown() const { return Detail().Object().Shown(); }
void CombatSkillPage::HideDetail() { Detail().Object().SetShown(false); }

void CombatSkillPage::ShowDetail(int id) {
    // Shown before the task starts, which gives up when the panel is hidden. An id without a tab
    // still opens the panel, only without scrolling.
    Detail().Object().SetShown(true);
    if (UIElement* tab = FindSkillTab(id)) StartTask(BringIntoView(*tab));
}

void CombatSkillPage::CloseDetail() {
    // A second call does nothing, so the sound and OnDetailClosed come once for each time the
    // panel was open.
    if (!IsDetailShown()) return;
    UISoundPlayer::Play(UISound::PanelMidExit);
    HideDetail();
    // No tab has the id -1, so none glows.
    HighlightSelection(-1);
    OnDetailClosed();
}

Task CombatSkillPage::BringIntoView(Ref<UIElement> tab) {
    lastScroll_ = List().Position().y;
    co_await NextFrame();
    // Within that frame the tab may have gone or the panel may have been closed, so both are
    // checked again.
    if (!tab || !IsDetailShown()) co_return;
    ScrollView::ShowWhole(tab->Object());
    lastScroll_ = List().Position().y;  // scrolled by the page itself: the panel stays
}

void CombatSkillPage::CloseDetailOnScroll() {
    const float scroll = List().Position().y;
    // Small movements don't change lastScroll_, so a slow drag adds up: with steps of 3, the
    // fourth makes 12 and passes the limit of 10.
    if (std::abs(scroll - lastScroll_) <= kScrollThatCloses) return;
    // Kept up to date even while the panel is closed or another page is on top, so that this
    // distance doesn't close the panel later.
    lastScroll_ = scroll;
    // What he reads over the page stays, and the details below it: there only turning the phone moves the list.
    if (!IsDetailShown() || LayerControl->Current() != this) return;
    // The steps of CloseDetail, but without its sound.
    HideDetail();
    HighlightSelection(-1);
    OnDetailClosed();
}

// ---- the grid ----

void CombatSkillPage::ClearSkillList() { UIFunction::RecycleElements(skillTabs_); }

UIElement* CombatSkillPage::AddSkillTab(int id) {
    // One tab for each id: a repeated one gets null, and nothing is taken from the pool for it.
    if (skillTabs_.contains(id)) return nullptr;
    UIElement& tab = UIObjectPool::GetUIObject(UIPrefabType::CombatSkillBlock, Panel[CombatTraining::Skills]);
    skillTabs_[id] = tab;
    return &tab;
}

UIElement* CombatSkillPage::FindSkillTab(int id) const {
    const auto tab = skillTabs_.find(id);
    return tab == skillTabs_.end() ? nullptr : tab->second.Get();
}

// The last one moved stands first: 3 and then 5 gives 5, 3.
void CombatSkillPage::ToTop(UIElement& tab) { tab.Object().SetSiblingIndex(0); }

void CombatSkillPage::SetUsageBar(const std::string& captionKey, int usage, int capacity) {
    UIElement& bar = Panel[CombatTraining::Usage];
    bar[SkillUsage::Caption].SetText(Localization::Get(captionKey));
    UIFunction::SetUsage(bar, usage, capacity);
}

void CombatSkillPage::HighlightSelection(int id) {
    // Goes through all tabs, so the one that glowed before is reset as well.
    for (const auto& [tabID, tab] : skillTabs_) {
        tab[CombatSkillBlock::Glow].Object().SetShown(tabID == id);
        tab[CombatSkillBlock::Paper].SetSprite(
            SpriteMaster::GetGeneralSprite(tabID == id ? GeneralSprite::TabBlockGlow : GeneralSprite::TabBlock));
    }
}

// ---- what is told of a skill ----

void CombatSkillPage::ShowSkill(const FoundationTechData& data) {
    // These have no star grade; the 0 hides the stars.
    ShowTexts(data.TechniqueName, Localization::Get(data.IsSpeciality > 0 ? "FT_Specialty" : "FT_Basic"), data.Description,
              data.SkillUpReward, data.SpriteID, 0);
}

void CombatSkillPage::ShowSkill(const InnerStrengthData& data) {
    ShowTexts(data.InnerStrengthName, GameText::GetInnerStrengthType1(data.InnerStrengthType1), data.Description, data.SkillUpReward,
              data.SpriteID, data.StarGrade);
}

void CombatSkillPage::ShowSkill(const SpecialStrikeData& data) {
    ShowTexts(data.SpecialStrikeName, GameText::GetCombatStyle(data.CombatStyle), data.Description, data.SkillUpReward, data.SpriteID,
              data.StarGrade);
}

void CombatSkillPage::ShowTexts(const std::string& name, const std::string& kind, const std::string& description, const CharReward& reward,
                                int spriteID, int starGrade) {
    UIElement& detail = Detail();
    SpriteMaster::GetCombatSkillIcon(detail[SkillDetail::Icon], spriteID);
    UIFunction::SetStarPanel(detail[SkillDetail::Stars], starGrade, 5);
    detail[SkillDetail::Stars].Object().SetShown(starGrade > 0);
    detail[SkillDetail::Name].SetText(name);
    detail[SkillDetail::Kind].SetText(kind);
    detail[SkillDetail::Description].SetText(description);
    detail[SkillDetail::Reward].SetText(GameText::GetRewardDescription(reward));
    // Hidden for every kind, because the panel may still show the cost of the strike seen before.
    detail[SkillDetail::ManaCost].SetShown(false);
}

void CombatSkillPage::SetLevelInfo(const FoundationTechData& data, int level, int referenceLevel) {
    const auto technique = FoundationTechLibrary::GetFoundationTechRuntime(data.LibraryID);
    // Without a runtime the effect stays empty, but the level and its bar are still shown.
    if (!technique) LogError("FTRuntime not found: " + data.TechniqueName + " [ID: " + ToText(data.LibraryID) + "]");
    // -1 means that there is nothing to compare with, so the level is compared with itself.
    const int reference = referenceLevel == -1 ? level : referenceLevel;
    ShowLevel(technique ? GameText::InsertValues(data.EffectInfo, technique->GetDescriptionValues(data, reference, level)) : "", level,
              referenceLevel, data.MaxLevel);
}

void CombatSkillPage::SetLevelInfo(const InnerStrengthData& data, int level, int referenceLevel) {
    ShowLevel(GameText::GetInnerStrengthEffectString(data.InnerStrengthID, level, false), level, referenceLevel, data.MaxLevel);
}

void CombatSkillPage::SetLevelInfo(const SpecialStrikeData& data, int level, int referenceLevel) {
    ShowLevel(GameText::GetSStrikeEffectString(data.SpecialStrikeID, level), level, referenceLevel, data.MaxLevel);
    // The 0 passed below without a reference is only a filler; the flag tells that there is no
    // second cost.
    const bool hasReference = referenceLevel != -1;
    Detail()[SkillDetail::ManaCost].SetShown(true);
    Detail()[SkillDetail::Mana].SetText(
        GameText::GetManaDiffInBracket(WholeManaCost(data, level), hasReference, hasReference ? WholeManaCost(data, referenceLevel) : 0));
}

void CombatSkillPage::ShowLevel(const std::string& effect, int level, int referenceLevel, int maxLevel) {
    // Remembers the level on show, which needn't be the one that the character has.
    CurrentViewLevel = level;
    UIElement& detail = Detail();
    detail[SkillDetail::Effect].SetText(effect);
    detail[SkillDetail::Level].SetText("LV. " + ToText(level) + GameText::GetLevelDiffInBracket(level, referenceLevel) + " / " +
                                       ToText(maxLevel));
    // Level 3 of 10 fills 0.3; a highest level of 0 leaves the bar empty instead of dividing by
    // zero.
    detail[SkillDetail::LevelBar].SetFill(maxLevel > 0 ? static_cast<float>(level) / static_cast<float>(maxLevel) : 0);
}

// ---- bookmarks ----

void CombatSkillPage::ToggleSkillBookMarkIcon(bool isBookMarked) {
    Detail()[SkillDetail::BookMarkIcon].SetSprite(
        SpriteMaster::GetGeneralSprite(isBookMarked ? GeneralSprite::Icon_Important_Selected : GeneralSprite::Icon_Important));
}

void CombatSkillPage::SetBookMarkImage(int id, bool isBookMarked) {
    // The panel shows one skill at a time, so its icon changes only if that is the one meant. This
    // happens even when the tab is missing.
    if (id == CurrentSkillID) ToggleSkillBookMarkIcon(isBookMarked);
    UIElement* tab = FindSkillTab(id);
    if (!tab) return LogError("Toggle Combat Skill bookmark failed. UI tab not found. ID " + ToText(id));
    (*tab)[CombatSkillBlock::Bookmark].SetShown(isBookMarked);
    // Taking a bookmark away leaves the tab where it stands.
    if (isBookMarked) ToTop(*tab);
}

}  // namespace sorvane
