#include "screens/characters/CombatSkillPage.h"

#include <algorithm>
#include <cmath>

#include "assets/SpriteMaster.h"
#include "assets/UISound.h"
#include "assets/UISoundPlayer.h"
#include "battle/techniques/FTRuntime.h"
#include "engine/ScrollView.h"
#include "foundation/Log.h"
#include "foundation/NumberText.h"
#include "foundation/Rounding.h"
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

namespace {

constexpr float kScrollThatCloses = 10;

int WholeManaCost(const SpecialStrikeData& data, int level) {
    return FloorToInt(CombatFormulas::GetManaCost(static_cast<float>(data.ManaCost), data.ManaCostIncrement, level));
}

}  // namespace

void CombatSkillPage::InitSkillPage() {
    HideDetail();
    SkillDetail().AddAction(100, [this](UIElement&) { CloseDetail(); });
    List().SetOnScroll([this] { CloseDetailOnScroll(); });
}

UIElement& CombatSkillPage::TabControls() const { return Panel->SubLists[0][0]; }
UIElement& CombatSkillPage::SkillDetail() const { return Panel->SubLists[0][2]; }
ScrollView& CombatSkillPage::List() const { return *Panel->RectTrans[0].Parent()->Get<ScrollView>(); }

// ---- the panel with the details ----

bool CombatSkillPage::IsDetailShown() const { return SkillDetail().Object().Shown(); }
void CombatSkillPage::HideDetail() { SkillDetail().Object().SetShown(false); }

void CombatSkillPage::ShowDetail(int ID) {
    SkillDetail().Object().SetShown(true);
    if (UIElement* tab = FindSkillTab(ID)) StartTask(BringIntoView(*tab));
}

void CombatSkillPage::CloseDetail() {
    if (!IsDetailShown()) return;
    UISoundPlayer::Play(UISound::PanelMidExit);
    HideDetail();
    HighlightSelection(-1);
    OnDetailClosed();
}

Task CombatSkillPage::BringIntoView(Ref<UIElement> tab) {
    lastScroll_ = List().Position().y;
    co_await NextFrame();
    if (!tab || !IsDetailShown()) co_return;
    ScrollView& list = List();
    const Rect view = list.Object().PageRect(), row = tab->Object().PageRect();
    const float above = row.y + row.height - (view.y + view.height), below = view.y - row.y;
    const float move = above > 0 ? -above : std::max(below, 0.0f);
    // Scrolled by the page itself: the panel stays.
    lastScroll_ = list.Position().y + move;
    if (move != 0) list.SetPosition({0, lastScroll_});
    lastScroll_ = list.Position().y;
}

void CombatSkillPage::CloseDetailOnScroll() {
    const float scroll = List().Position().y;
    if (std::abs(scroll - lastScroll_) <= kScrollThatCloses) return;
    lastScroll_ = scroll;
    if (!IsDetailShown()) return;
    HideDetail();
    HighlightSelection(-1);
    OnDetailClosed();
}

// ---- the grid ----

void CombatSkillPage::ClearSkillList() { UIFunction::RecycleElements(skillTabs_); }

UIElement* CombatSkillPage::AddSkillTab(int ID) {
    if (skillTabs_.contains(ID)) return nullptr;
    UIElement& tab = UIObjectPool::GetUIObject(UIPrefabType::CombatSkillBlock, Panel->RectTrans[0]);
    skillTabs_[ID] = tab;
    return &tab;
}

UIElement* CombatSkillPage::FindSkillTab(int ID) const {
    const auto tab = skillTabs_.find(ID);
    return tab == skillTabs_.end() ? nullptr : tab->second.Get();
}

void CombatSkillPage::ToTop(UIElement& tab) { tab.Object().SetSiblingIndex(0); }

void CombatSkillPage::SetUsageBar(const std::string& captionKey, int usage, int capacity) {
    UIElement& bar = Panel->SubLists[0][1];
    bar.Labels[1].SetText(Localization::Get(captionKey));
    UIFunction::SetUsage(bar, usage, capacity);
}

void CombatSkillPage::HighlightSelection(int ID) {
    for (const auto& [id, tab] : skillTabs_) {
        tab->Images[4].Object().SetShown(id == ID);
        tab->Images[3].SetSprite(SpriteMaster::GetGeneralSprite(id == ID ? GeneralSprite::TabBlockGlow : GeneralSprite::TabBlock));
    }
}

// ---- what is told of a skill ----

void CombatSkillPage::ShowSkill(const FoundationTechData& data) {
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
    UIElement& detail = SkillDetail();
    SpriteMaster::GetCombatSkillIcon(detail.Images[1], spriteID);
    UIFunction::SetStarPanel(detail.SubLists[0][0], starGrade, 5);
    detail.SubLists[0][0].Object().SetShown(starGrade > 0);
    detail.Labels[0].SetText(name);
    detail.Labels[1].SetText(kind);
    detail.Labels[4].SetText(description);
    detail.Labels[6].SetText(GameText::GetRewardDescription(reward));
    detail.GameObjects[3].SetShown(false);
}

void CombatSkillPage::SetLevelInfo(const FoundationTechData& data, int level, int referenceLevel) {
    const auto technique = FoundationTechLibrary::GetFoundationTechRuntime(data.LibraryID);
    if (!technique) LogError("FTRuntime not found: " + data.TechniqueName + " [ID: " + ToText(data.LibraryID) + "]");
    const int reference = referenceLevel == -1 ? level : referenceLevel;
    ShowLevel(technique ? GameText::InsertValues(data.EffectInfo, technique->GetDescriptionValues(data, reference, level)) : "", level,
              referenceLevel, data.MaxLevel);
}

void CombatSkillPage::SetLevelInfo(const InnerStrengthData& data, int level, int referenceLevel) {
    ShowLevel(GameText::GetInnerStrengthEffectString(data.InnerStrengthID, level, false), level, referenceLevel, data.MaxLevel);
}

void CombatSkillPage::SetLevelInfo(const SpecialStrikeData& data, int level, int referenceLevel) {
    ShowLevel(GameText::GetSStrikeEffectString(data.SpecialStrikeID, level), level, referenceLevel, data.MaxLevel);
    const bool hasReference = referenceLevel != -1;
    SkillDetail().GameObjects[3].SetShown(true);
    SkillDetail().Labels[5].SetText(
        GameText::GetManaDiffInBracket(WholeManaCost(data, level), hasReference, hasReference ? WholeManaCost(data, referenceLevel) : 0));
}

void CombatSkillPage::ShowLevel(const std::string& effect, int level, int referenceLevel, int maxLevel) {
    CurrentViewLevel = level;
    UIElement& detail = SkillDetail();
    detail.Labels[2].SetText(effect);
    detail.Labels[3].SetText("LV. " + ToText(level) + GameText::GetLevelDiffInBracket(level, referenceLevel) + " / " + ToText(maxLevel));
    detail.Images[4].SetFill(maxLevel > 0 ? static_cast<float>(level) / static_cast<float>(maxLevel) : 0);
}

// ---- bookmarks ----

void CombatSkillPage::ToggleSkillBookMarkIcon(bool IsBookMarked) {
    SkillDetail().Images[5].SetSprite(
        SpriteMaster::GetGeneralSprite(IsBookMarked ? GeneralSprite::Icon_Important_Selected : GeneralSprite::Icon_Important));
}

void CombatSkillPage::SetBookMarkImage(int ID, bool IsBookMarked) {
    if (ID == CurrentSkillID) ToggleSkillBookMarkIcon(IsBookMarked);
    UIElement* tab = FindSkillTab(ID);
    if (!tab) return LogError("Toggle Combat Skill bookmark failed. UI tab not found. ID " + ToText(ID));
    tab->GameObjects[1].SetShown(IsBookMarked);
    if (IsBookMarked) ToTop(*tab);
}

}  // namespace sorvane
