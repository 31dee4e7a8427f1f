#include "ui/UIFunctionSkills.h"

#include "assets/SpriteMaster.h"
#include "assets/UISoundPlayer.h"
#include "foundation/Log.h"
#include "foundation/NumberText.h"
#include "foundation/Rounding.h"
#include "layouts/Characters/SkillDetail.h"
#include "layouts/UIPrefabs/CombatSkillBlock.h"
#include "model/CombatFormulas.h"
#include "model/CombatSkillType.h"
#include "model/FoundationTechData.h"
#include "model/GameData.h"
#include "model/InnerStrengthData.h"
#include "model/SpecialStrikeData.h"
#include "model/ValuePair.h"
#include "server/client/ClientData.h"
#include "tables/GameText.h"
#include "tables/Localization.h"
#include "ui/CombatSkillViewer.h"
#include "ui/UIFunction.h"
#include "ui/Widgets.h"

namespace sorvane::UIFunction {

using layouts::Characters::SkillDetail, layouts::UIPrefabs::CombatSkillBlock;

namespace {

constexpr const char *kRed = "#F80202FF", *kYellow = "#FFD800FF";

// What a tab shows of any skill.
struct Skill {
    int ID;
    const std::string& Name;
    int SpriteID, StarGrade;

    Skill(const InnerStrengthData& data)
        : ID(data.InnerStrengthID), Name(data.InnerStrengthName), SpriteID(data.SpriteID), StarGrade(data.StarGrade) {}
    Skill(const SpecialStrikeData& data)
        : ID(data.SpecialStrikeID), Name(data.SpecialStrikeName), SpriteID(data.SpriteID), StarGrade(data.StarGrade) {}
    // Without stars.
    Skill(const FoundationTechData& data) : ID(data.FoundationTechID), Name(data.TechniqueName), SpriteID(data.SpriteID), StarGrade(0) {}
};

std::string InColor(const std::string& color, const std::string& text) { return "<color=" + color + ">" + text + "</color>"; }

void ShowText(Label& label, const std::string& text) {
    label.SetText(text);
    label.Object().SetShown(!text.empty());
}

// The name, the picture and the stars, without any mark.
void ShowSkill(UIElement& tab, const Skill& skill) {
    tab.EntryID = skill.ID;
    tab[CombatSkillBlock::Name].SetText(skill.Name);
    for (const Slot label : {CombatSkillBlock::Level, CombatSkillBlock::Tag}) ShowText(tab[label], "");
    tab[CombatSkillBlock::Paper].SetSprite(SpriteMaster::GetGeneralSprite(GeneralSprite::TabBlock));
    SpriteMaster::GetCombatSkillIcon(tab[CombatSkillBlock::Icon], skill.SpriteID);
    SetStarPanel(tab[CombatSkillBlock::Stars], skill.StarGrade, 5);
    tab[CombatSkillBlock::Stars].Object().SetShown(skill.StarGrade > 0);
    ShowParts(tab,
              {CombatSkillBlock::Bookmark, CombatSkillBlock::Equipped, CombatSkillBlock::Shade, CombatSkillBlock::Lock,
               CombatSkillBlock::TagPlate},
              false);
    tab[CombatSkillBlock::Glow].Object().SetShown(false);
    tab[CombatSkillBlock::Fade].SetAlpha(1);
    tab[CombatSkillBlock::Button].SetInteractable(true);
}

void SetupFieldGuideTab(UIElement& tab, const Skill& skill, bool Bookmarked, bool IsSkillLearnt, UIElement::Action OnClickAction) {
    ShowSkill(tab, skill);
    tab[CombatSkillBlock::Bookmark].SetShown(Bookmarked);
    tab[CombatSkillBlock::Shade].SetShown(!IsSkillLearnt);
    tab[CombatSkillBlock::Button].SetInteractable(IsSkillLearnt);
    if (IsSkillLearnt)
        tab.On(CombatSkillBlock::Open, std::move(OnClickAction));
    else
        tab[CombatSkillBlock::Name].SetText("???");
}

void SetupSelectionTab(UIElement& tab, const Skill& skill, int Level, bool Bookmarked, bool Equipped, UIElement::Action OnClickAction,
                       int OverrideLevel) {
    ShowSkill(tab, skill);
    const bool isOverridden = OverrideLevel != -1 && OverrideLevel != Level;
    ShowText(tab[CombatSkillBlock::Level], isOverridden ? InColor(kYellow, "LV." + ToText(OverrideLevel)) : "LV." + ToText(Level));
    tab[CombatSkillBlock::Bookmark].SetShown(Bookmarked);
    tab[CombatSkillBlock::Equipped].SetShown(Equipped);
    tab.On(CombatSkillBlock::Open, std::move(OnClickAction));
}

void SetupTemplateTab(UIElement& tab, const Skill& skill) {
    ShowSkill(tab, skill);
    tab.On(CombatSkillBlock::Open, [](UIElement& element) { CombatSkillViewer::StartCombatSkillViewer(element.EntryID); });
}

// A strike that a character has from a star grade on.
void SetupLockedStrike(UIElement& tab, const ValuePair& strike, int unlockGrade, const char* unlockText, int CurrentStarGrade,
                       bool IsPreview) {
    const bool isLocked = CurrentStarGrade < unlockGrade;
    SetTemplateCombatSkillTab(tab, CombatSkillType::SpecialStrike, strike.SubjectID);
    tab[CombatSkillBlock::Shade].SetShown(isLocked);
    tab[CombatSkillBlock::Lock].SetShown(isLocked);
    if (isLocked)
        ShowText(tab[CombatSkillBlock::Level], InColor(kRed, Localization::Get(unlockText)));
    else if (IsPreview && CurrentStarGrade == unlockGrade)
        ShowText(tab[CombatSkillBlock::Level], InColor(kYellow, Localization::Get("UI_WillUnlock")));
}

int WholeManaCost(const SpecialStrikeData& data, int level) {
    return TruncateToInt(CombatFormulas::GetManaCost(static_cast<float>(data.ManaCost), data.ManaCostIncrement, level));
}

}  // namespace

void SetupFGInnerStrengthTab(UIElement& tab, const InnerStrengthData& ISData, bool Bookmarked, bool IsSkillLearnt,
                             UIElement::Action OnClickAction) {
    SetupFieldGuideTab(tab, ISData, Bookmarked, IsSkillLearnt, std::move(OnClickAction));
}

void SetupFGSpecialStrikeTab(UIElement& tab, const SpecialStrikeData& SSData, bool Bookmarked, bool IsSkillLearnt,
                             UIElement::Action OnClickAction) {
    SetupFieldGuideTab(tab, SSData, Bookmarked, IsSkillLearnt, std::move(OnClickAction));
    tab.ToggleValue = false;
}

void SetupSelectionInnerStrengthTab(UIElement& tab, const InnerStrengthData& ISData, int Level, bool Bookmarked, bool Equipped,
                                    UIElement::Action OnClickAction, int OverrideLevel) {
    SetupSelectionTab(tab, ISData, Level, Bookmarked, Equipped, std::move(OnClickAction), OverrideLevel);
}

void SetupSelectionSpecialStrikeTab(UIElement& tab, const SpecialStrikeData& SSData, int Level, bool Bookmarked, bool Equipped,
                                    UIElement::Action OnClickAction, bool IsLocked, int OverrideLevel) {
    SetupSelectionTab(tab, SSData, Level, Bookmarked, Equipped, std::move(OnClickAction), OverrideLevel);
    tab[CombatSkillBlock::Fade].SetAlpha(IsLocked ? 0.5f : 1);
    tab.ToggleValue = Equipped;
}

void SetupSelectionFoundationTechTab(UIElement& tab, const FoundationTechData& FTData, int Level, bool Bookmarked,
                                     UIElement::Action OnClickAction) {
    SetupSelectionTab(tab, FTData, Level, Bookmarked, false, std::move(OnClickAction), -1);
}

void ToggleCombatSkillSelection(UIElement& tab, bool IsEquipped, bool IsLocked) {
    UISoundPlayer::Play(IsEquipped ? UISound::GeneralToggleOn : UISound::GeneralToggleOff);
    tab[CombatSkillBlock::Equipped].SetShown(IsEquipped);
    tab[CombatSkillBlock::Fade].SetAlpha(IsLocked ? 0.5f : 1);
}

void SetCombatSkillTabAlert(UIElement& tab, bool IsToggleOn) {
    ShowText(tab[CombatSkillBlock::Tag], IsToggleOn ? InColor(kYellow, "<b>" + Localization::Get("Inventory_NewItemAlert") + "</b>") : "");
    tab[CombatSkillBlock::TagPlate].SetShown(IsToggleOn);  // its ground
}

void SetCharTemplateCombatSkills(const Slots<UIElement>& combatSkillTabs, const ValuePair& InnerStrength, const ValuePair& Ultimate,
                                 const ValuePair& SStrike1, const ValuePair& SStrike2, int CurrentStarGrade, bool IsPreview) {
    const ValuePair* skills[] = {&InnerStrength, &Ultimate, &SStrike1, &SStrike2};
    for (int i = 0; i < 4; ++i) combatSkillTabs[i].Object().SetShown(skills[i]->SubjectID > 0);
    if (InnerStrength.SubjectID > 0) SetTemplateCombatSkillTab(combatSkillTabs[0], CombatSkillType::InnerStrength, InnerStrength.SubjectID);
    if (Ultimate.SubjectID > 0) SetTemplateCombatSkillTab(combatSkillTabs[1], CombatSkillType::SpecialStrike, Ultimate.SubjectID);
    if (SStrike1.SubjectID > 0) SetupLockedStrike(combatSkillTabs[2], SStrike1, 3, "UI_Star3Unlock", CurrentStarGrade, IsPreview);
    if (SStrike2.SubjectID > 0) SetupLockedStrike(combatSkillTabs[3], SStrike2, 5, "UI_5StarUnlock", CurrentStarGrade, IsPreview);
}

void SetTemplateCombatSkillTab(UIElement& tab, CombatSkillType skillType, int SkillID) {
    switch (skillType) {
        case CombatSkillType::SpecialStrike: return SetupTemplateSpecialStrikeTab(tab, Tables().GetSpecialStrike(SkillID));
        case CombatSkillType::InnerStrength: return SetupTemplateInnerStrengthTab(tab, Tables().GetInnerStrength(SkillID));
        default: LogInfo("Undefine Skill Type " + Name(skillType));
    }
}

void SetupTemplateInnerStrengthTab(UIElement& tab, const InnerStrengthData* data) {
    data ? SetupTemplateTab(tab, *data) : tab[CombatSkillBlock::Name].SetText("null");
}

void SetupTemplateSpecialStrikeTab(UIElement& tab, const SpecialStrikeData* data) {
    data ? SetupTemplateTab(tab, *data) : tab[CombatSkillBlock::Name].SetText("null");
}

void SetSStrikeEffectInfo(UIElement& detail, const SpecialStrikeData& SSData, int level, int originalLevel) {
    detail[SkillDetail::Effect].SetText(GameText::GetSStrikeEffectString(SSData.SpecialStrikeID, level));
    detail[SkillDetail::Level].SetText("LV. " + ToText(level) + GameText::GetLevelDiffInBracket(level, originalLevel) + " / " +
                                       ToText(SSData.MaxLevel));
    detail[SkillDetail::LevelBar].SetFill(SSData.MaxLevel > 0 ? static_cast<float>(level) / static_cast<float>(SSData.MaxLevel) : 1);
    detail[SkillDetail::ManaCost].SetShown(true);
    const bool hasOriginal = originalLevel != -1;
    detail[SkillDetail::Mana].SetText(
        GameText::GetManaDiffInBracket(WholeManaCost(SSData, level), hasOriginal, hasOriginal ? WholeManaCost(SSData, originalLevel) : 0));
}

void SetSkillTab(UIElement& skillTab, const std::string& skillName, int starCount, int starCountMax) {
    skillTab[CombatSkillBlock::Name].SetText(skillName);
    SetStarPanel(skillTab[CombatSkillBlock::Stars], starCount, starCountMax);
}

}  // namespace sorvane::UIFunction
