/*
 * Fills the tabs that show one combat skill: an inner strength, a special strike or a foundation
 * technique. The public functions turn a table record into the small Skill view and hand it to one
 * of three private setups, for the field guide, the selection or a template. Those setups begin
 * with ShowSkill, which clears marks left by an earlier use of the tab, and then add their own
 * marks and tap action. The order matters: a mark set before a setup is wiped by it, so callers
 * add theirs afterwards.
 */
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

// Kept as text because InColor puts them into a rich text tag. The last two digits are the alpha,
// FF being opaque.
constexpr const char *kRed = "#F80202FF", *kYellow = "#FFD800FF";

// What a tab shows of any skill.
struct Skill {
    int ID;
    // Refers to the record's own string, so a Skill must not outlive its record. Here it is a
    // temporary that lasts for one call.
    const std::string& Name;
    int SpriteID, StarGrade;

    // These constructors convert without a cast, which lets the public functions pass a record
    // where a Skill is expected.
    Skill(const InnerStrengthData& data)
        : ID(data.InnerStrengthID), Name(data.InnerStrengthName), SpriteID(data.SpriteID), StarGrade(data.StarGrade) {}
    Skill(const SpecialStrikeData& data)
        : ID(data.SpecialStrikeID), Name(data.SpecialStrikeName), SpriteID(data.SpriteID), StarGrade(data.StarGrade) {}
    // Without stars.
    Skill(const FoundationTechData& data) : ID(data.FoundationTechID), Name(data.TechniqueName), SpriteID(data.SpriteID), StarGrade(0) {}
};

std::string InColor(const std::string& color, const std::string& text) { return "<color=" + color + ">" + text + "</color>"; }

// The label's object follows its text: an empty string hides it, and a later text brings it back.
void ShowText(Label& label, const std::string& text) {
    label.SetText(text);
    label.Object().SetShown(!text.empty());
}

// The name, the picture and the stars, without any mark.
void ShowSkill(UIElement& tab, const Skill& skill) {
    // The tap action of a template tab reads this ID when pressed, so it has to belong to the
    // skill now shown.
    tab.EntryID = skill.ID;
    tab[CombatSkillBlock::Name].SetText(skill.Name);
    for (const Slot label : {CombatSkillBlock::Level, CombatSkillBlock::Tag}) ShowText(tab[label], "");
    tab[CombatSkillBlock::Paper].SetSprite(SpriteMaster::GetGeneralSprite(GeneralSprite::TabBlock));
    SpriteMaster::GetCombatSkillIcon(tab[CombatSkillBlock::Icon], skill.SpriteID);
    SetStarPanel(tab[CombatSkillBlock::Stars], skill.StarGrade, 5);
    // Grade 0, which a foundation technique gets here, hides the whole panel; grade 1 or more
    // shows it.
    tab[CombatSkillBlock::Stars].Object().SetShown(skill.StarGrade > 0);
    // A tab can be filled again for another skill. Without this, the shade and the lock of a
    // strike that waits for its grade would stay on the next skill.
    ShowParts(tab,
              {CombatSkillBlock::Bookmark, CombatSkillBlock::Equipped, CombatSkillBlock::Shade, CombatSkillBlock::Lock,
               CombatSkillBlock::TagPlate},
              false);
    tab[CombatSkillBlock::Glow].Object().SetShown(false);
    // Takes back the half alpha of a locked strike in the selection, as the next line takes back
    // the disabled button of an unlearnt skill.
    tab[CombatSkillBlock::Fade].SetAlpha(1);
    tab[CombatSkillBlock::Button].SetInteractable(true);
}

void SetupFieldGuideTab(UIElement& tab, const Skill& skill, bool bookmarked, bool isSkillLearnt, UIElement::Action onClickAction) {
    ShowSkill(tab, skill);
    tab[CombatSkillBlock::Bookmark].SetShown(bookmarked);
    tab[CombatSkillBlock::Shade].SetShown(!isSkillLearnt);
    tab[CombatSkillBlock::Button].SetInteractable(isSkillLearnt);
    // Comes after ShowSkill, which wrote the real name. For an unlearnt skill that name is
    // replaced and the given action is dropped, while picture and stars stay as set.
    if (isSkillLearnt)
        tab.On(CombatSkillBlock::Open, std::move(onClickAction));
    else
        tab[CombatSkillBlock::Name].SetText("???");
}

void SetupSelectionTab(UIElement& tab, const Skill& skill, int level, bool bookmarked, bool equipped, UIElement::Action onClickAction,
                       int overrideLevel) {
    ShowSkill(tab, skill);
    // With level 4, an override of 6 shows a yellow LV.6; an override of 4 or of -1 shows a plain
    // LV.4.
    const bool isOverridden = overrideLevel != -1 && overrideLevel != level;
    ShowText(tab[CombatSkillBlock::Level], isOverridden ? InColor(kYellow, "LV." + ToText(overrideLevel)) : "LV." + ToText(level));
    tab[CombatSkillBlock::Bookmark].SetShown(bookmarked);
    tab[CombatSkillBlock::Equipped].SetShown(equipped);
    tab.On(CombatSkillBlock::Open, std::move(onClickAction));
}

void SetupTemplateTab(UIElement& tab, const Skill& skill) {
    ShowSkill(tab, skill);
    // Captures nothing and takes the ID from the element at the tap, so the record isn't needed
    // after this call.
    tab.On(CombatSkillBlock::Open, [](UIElement& element) { CombatSkillViewer::StartCombatSkillViewer(element.EntryID); });
}

// A strike that a character has from a star grade on.
void SetupLockedStrike(UIElement& tab, const ValuePair& strike, int unlockGrade, const char* unlockText, int currentStarGrade,
                       bool isPreview) {
    // For an unlock grade of 3, grade 2 is locked with a red text, grade 3 is open and gets the
    // yellow text in a preview, and grade 4 shows no text.
    const bool isLocked = currentStarGrade < unlockGrade;
    // Has to run first, since its reset would hide the shade, the lock and the level text set
    // below.
    SetTemplateCombatSkillTab(tab, CombatSkillType::SpecialStrike, strike.SubjectID);
    tab[CombatSkillBlock::Shade].SetShown(isLocked);
    tab[CombatSkillBlock::Lock].SetShown(isLocked);
    if (isLocked)
        ShowText(tab[CombatSkillBlock::Level], InColor(kRed, Localization::Get(unlockText)));
    else if (isPreview && currentStarGrade == unlockGrade)
        ShowText(tab[CombatSkillBlock::Level], InColor(kYellow, Localization::Get("UI_WillUnlock")));
}

// Drops the fraction, so 12.9 becomes 12. The cost now and the cost at the original level both
// pass through here, which keeps their difference a whole number.
int WholeManaCost(const SpecialStrikeData& data, int level) {
    return TruncateToInt(CombatFormulas::GetManaCost(static_cast<float>(data.ManaCost), data.ManaCostIncrement, level));
}

}  // namespace

void SetupFGInnerStrengthTab(UIElement& tab, const InnerStrengthData& isData, bool bookmarked, bool isSkillLearnt,
                             UIElement::Action onClickAction) {
    SetupFieldGuideTab(tab, isData, bookmarked, isSkillLearnt, std::move(onClickAction));
}

void SetupFGSpecialStrikeTab(UIElement& tab, const SpecialStrikeData& ssData, bool bookmarked, bool isSkillLearnt,
                             UIElement::Action onClickAction) {
    SetupFieldGuideTab(tab, ssData, bookmarked, isSkillLearnt, std::move(onClickAction));
    tab.ToggleValue = false;
}

void SetupSelectionInnerStrengthTab(UIElement& tab, const InnerStrengthData& isData, int level, bool bookmarked, bool equipped,
                                    UIElement::Action onClickAction, int overrideLevel) {
    SetupSelectionTab(tab, isData, level, bookmarked, equipped, std::move(onClickAction), overrideLevel);
}

void SetupSelectionSpecialStrikeTab(UIElement& tab, const SpecialStrikeData& ssData, int level, bool bookmarked, bool equipped,
                                    UIElement::Action onClickAction, bool isLocked, int overrideLevel) {
    SetupSelectionTab(tab, ssData, level, bookmarked, equipped, std::move(onClickAction), overrideLevel);
    // Has to follow the setup, which puts the alpha back to 1. The tab looks faded but can still
    // be tapped, as the button isn't touched.
    tab[CombatSkillBlock::Fade].SetAlpha(isLocked ? 0.5f : 1);
    tab.ToggleValue = equipped;
}

void SetupSelectionFoundationTechTab(UIElement& tab, const FoundationTechData& ftData, int level, bool bookmarked,
                                     UIElement::Action onClickAction) {
    // A foundation technique has no equipped mark and no override here, hence false and -1.
    SetupSelectionTab(tab, ftData, level, bookmarked, false, std::move(onClickAction), -1);
}

// For a tap on a tab that is already filled: it plays a sound at each call and changes the marks
// alone. ToggleValue is left to the caller.
void ToggleCombatSkillSelection(UIElement& tab, bool isEquipped, bool isLocked) {
    UISoundPlayer::Play(isEquipped ? UISound::GeneralToggleOn : UISound::GeneralToggleOff);
    tab[CombatSkillBlock::Equipped].SetShown(isEquipped);
    tab[CombatSkillBlock::Fade].SetAlpha(isLocked ? 0.5f : 1);
}

// Call it after a setup, because ShowSkill hides both the label and its plate.
void SetCombatSkillTabAlert(UIElement& tab, bool isToggleOn) {
    ShowText(tab[CombatSkillBlock::Tag], isToggleOn ? InColor(kYellow, "<b>" + Localization::Get("Inventory_NewItemAlert") + "</b>") : "");
    tab[CombatSkillBlock::TagPlate].SetShown(isToggleOn);  // its ground
}

void SetCharTemplateCombatSkills(const Slots<UIElement>& combatSkillTabs, const ValuePair& innerStrength, const ValuePair& ultimate,
                                 const ValuePair& sStrike1, const ValuePair& sStrike2, int currentStarGrade, bool isPreview) {
    // The order here is the order of the tabs, of which there must be at least four. An ID of 0 or
    // less means no skill and hides its tab.
    const ValuePair* skills[] = {&innerStrength, &ultimate, &sStrike1, &sStrike2};
    for (int i = 0; i < 4; ++i) combatSkillTabs[i].Object().SetShown(skills[i]->SubjectID > 0);
    if (innerStrength.SubjectID > 0) SetTemplateCombatSkillTab(combatSkillTabs[0], CombatSkillType::InnerStrength, innerStrength.SubjectID);
    if (ultimate.SubjectID > 0) SetTemplateCombatSkillTab(combatSkillTabs[1], CombatSkillType::SpecialStrike, ultimate.SubjectID);
    // The grade and the text key belong together, since the red text is looked up and not built
    // from the number. At grade 4 the first strike is open and the second still locked.
    if (sStrike1.SubjectID > 0) SetupLockedStrike(combatSkillTabs[2], sStrike1, 3, "UI_Star3Unlock", currentStarGrade, isPreview);
    if (sStrike2.SubjectID > 0) SetupLockedStrike(combatSkillTabs[3], sStrike2, 5, "UI_5StarUnlock", currentStarGrade, isPreview);
}

void SetTemplateCombatSkillTab(UIElement& tab, CombatSkillType skillType, int skillID) {
    switch (skillType) {
        case CombatSkillType::SpecialStrike: return SetupTemplateSpecialStrikeTab(tab, Tables().GetSpecialStrike(skillID));
        case CombatSkillType::InnerStrength: return SetupTemplateInnerStrengthTab(tab, Tables().GetInnerStrength(skillID));
        // An unexpected type is logged and the tab stays as it was.
        default: LogInfo("Undefine Skill Type " + Name(skillType));
    }
}

void SetupTemplateInnerStrengthTab(UIElement& tab, const InnerStrengthData* data) {
    // Without a record only the name changes; the picture, the marks and the tap action are left
    // alone.
    data ? SetupTemplateTab(tab, *data) : tab[CombatSkillBlock::Name].SetText("null");
}

void SetupTemplateSpecialStrikeTab(UIElement& tab, const SpecialStrikeData* data) {
    data ? SetupTemplateTab(tab, *data) : tab[CombatSkillBlock::Name].SetText("null");
}

void SetSStrikeEffectInfo(UIElement& detail, const SpecialStrikeData& ssData, int level, int originalLevel) {
    detail[SkillDetail::Effect].SetText(GameText::GetSStrikeEffectString(ssData.SpecialStrikeID, level));
    detail[SkillDetail::Level].SetText("LV. " + ToText(level) + GameText::GetLevelDiffInBracket(level, originalLevel) + " / " +
                                       ToText(ssData.MaxLevel));
    // The casts prevent an integer division: level 3 of 12 fills 0.25. A MaxLevel of 0 would
    // divide by zero, so the bar is shown full instead.
    detail[SkillDetail::LevelBar].SetFill(ssData.MaxLevel > 0 ? static_cast<float>(level) / static_cast<float>(ssData.MaxLevel) : 1);
    detail[SkillDetail::ManaCost].SetShown(true);
    // An originalLevel of -1 means nothing to compare with; the cost formula is then not asked for
    // that level.
    const bool hasOriginal = originalLevel != -1;
    detail[SkillDetail::Mana].SetText(
        GameText::GetManaDiffInBracket(WholeManaCost(ssData, level), hasOriginal, hasOriginal ? WholeManaCost(ssData, originalLevel) : 0));
}

// Writes the name and the stars without the reset of ShowSkill, so EntryID, marks and tap action
// stay as they were. The highest star count comes from the caller, not from the fixed 5.
void SetSkillTab(UIElement& skillTab, const std::string& skillName, int starCount, int starCountMax) {
    skillTab[CombatSkillBlock::Name].SetText(skillName);
    SetStarPanel(skillTab[CombatSkillBlock::Stars], starCount, starCountMax);
}

}  // namespace sorvane::UIFunction
