/*
 * Finds a skill in one of three tables by the range of its ID and shows it in two parts: ShowSkill
 * writes the name, picture and experience, ShowLevel the effect, cost and progress of one level
 * against another. Both work on whatever panel they are given and keep no state. The viewer's own
 * dialog remembers the skill, the level it was opened at and the level in view, and its two arrow
 * buttons go through ViewLevelDetail and ViewLevel back to ShowLevel.
 */
#include "ui/CombatSkillViewer.h"

#include <algorithm>
#include <optional>

#include "assets/SpriteMaster.h"
#include "assets/UISoundPlayer.h"
#include "battle/techniques/FTRuntime.h"
#include "foundation/NumberText.h"
#include "foundation/Rounding.h"
#include "layouts/Dialogs/CombatSkillViewer.h"
#include "model/CombatFormulas.h"
#include "model/CombatSkillType.h"
#include "model/GameData.h"
#include "model/ReferenceValues.h"
#include "server/client/ClientData.h"
#include "tables/GameText.h"
#include "tables/Localization.h"
#include "tables/SkillValues.h"
#include "ui/TutorialManager.h"
#include "ui/UIFunction.h"
#include "ui/UINotification.h"
#include "ui/Widgets.h"

namespace sorvane {

using Parts = layouts::Dialogs::CombatSkillViewer;

namespace {

using Type = CombatSkillType;

// The ranges include both ends, and techniques have twice the room of the others: 19999 is an
// inner strength, 20000 a strike, 49999 still a technique and 50000 invalid.
Type TypeOf(int skillID) {
    if (skillID >= 10000 && skillID <= 19999) return Type::InnerStrength;
    if (skillID >= 20000 && skillID <= 29999) return Type::SpecialStrike;
    if (skillID >= 30000 && skillID <= 49999) return Type::FoundationTech;
    return Type::Invalid;
}

// What the three families have in common.
struct Skill {
    std::string Name, Kind, Description;
    // A foundation technique sets neither stars nor experience and keeps the defaults here.
    int SpriteID = 0, StarGrade = 0, MaxLevel = 1;
    int ExpBase = 0, ExpIncrement = 0;
    CharReward SkillUpReward;
};

// Copies the common columns out of the right table, so that callers needn't know the family. The
// result is empty both for an ID outside the ranges and for one inside them that has no row.
std::optional<Skill> FindSkill(int skillID) {
    const GameData& data = Tables();
    switch (TypeOf(skillID)) {
        case Type::InnerStrength:
            if (const InnerStrengthData* is = data.GetInnerStrength(skillID, true))
                return Skill{is->InnerStrengthName, GameText::GetInnerStrengthType1(is->InnerStrengthType1),
                             is->Description,       is->SpriteID,
                             is->StarGrade,         is->MaxLevel,
                             is->ExpBase,           is->ExpIncrement,
                             is->SkillUpReward};
            break;
        case Type::SpecialStrike:
            if (const SpecialStrikeData* ss = data.GetSpecialStrike(skillID, true))
                return Skill{ss->SpecialStrikeName, GameText::GetCombatStyle(ss->CombatStyle),
                             ss->Description,       ss->SpriteID,
                             ss->StarGrade,         ss->MaxLevel,
                             ss->ExpBase,           ss->ExpIncrement,
                             ss->SkillUpReward};
            break;
        case Type::FoundationTech:
            // The fields are named here because stars and experience are left out in between.
            if (const FoundationTechData* ft = data.GetFoundationTech(skillID))
                return Skill{.Name = ft->TechniqueName,
                             .Kind = Localization::Get(ft->IsSpeciality > 0 ? "專精" : "根基"),
                             .Description = ft->Description,
                             .SpriteID = ft->SpriteID,
                             .MaxLevel = ft->MaxLevel,
                             .SkillUpReward = ft->SkillUpReward};
            break;
        default: break;
    }
    return std::nullopt;
}

// A template because inner strengths and strikes bring their own value types; it needs only X, Y,
// Z and W. The original level's values go along as the reference for the comparison in the text.
template <class Values>
std::string Effect(const std::string& text, const Values& values, const Values& original) {
    const ReferenceValues reference{original.X, original.Y, original.Z, original.W};
    return GameText::InsertBattleSkillValues(text, values, &reference);
}

// None for a technique that nobody wrote.
std::optional<std::string> TechniqueEffect(const FoundationTechData& technique, int level, int originalLevel) {
    const auto runtime = FoundationTechLibrary::GetFoundationTechRuntime(technique.LibraryID);
    if (!runtime) return std::nullopt;
    // Mind the order: GetDescriptionValues takes the original level first, this function takes it
    // last.
    return GameText::InsertValues(technique.EffectInfo, runtime->GetDescriptionValues(technique, originalLevel, level));
}

int ManaCost(const SpecialStrikeData& strike, int level) {
    // Rounded down to whole mana, so a result of 12.9 is shown as 12.
    return FloorToInt(CombatFormulas::GetManaCost(static_cast<float>(strike.ManaCost), strike.ManaCostIncrement, level));
}

// The family comes from the range alone, so an ID such as 15000 without a row is still reported as
// an inner strength.
std::string InvalidNote(int skillID) {
    const std::string id = ToText(skillID);
    switch (TypeOf(skillID)) {
        case Type::InnerStrength: return "Invalid I.S. SkillID " + id;
        case Type::SpecialStrike: return "Invalid SStrike SkillID " + id;
        case Type::FoundationTech: return "Invalid F.T. SkillID " + id;
        default: return "Invalid SkillID " + id + ". Neither I.S. or SStrike";
    }
}

}  // namespace

void CombatSkillViewer::OnSceneLoad() {
    Layer = UILayer::UICommon;
    Panel->On(Parts::Close, [this] { ExitSkillDetailPanel(); });
    Panel->On(Parts::Lower, [this] { ViewLevelDetail(-1); });
    Panel->On(Parts::Raise, [this] { ViewLevelDetail(1); });
}

void CombatSkillViewer::StartCombatSkillViewer(int skillID, const std::string& nameOverride, int defaultLevel) {
    if (!Instance) return;
    UISoundPlayer::Play(UISound::ItemSelection);
    const std::optional<Skill> skill = FindSkill(skillID);
    // A viewer that is already open is closed, so that it doesn't go on showing the skill before.
    if (!skill) {
        UINotification::AddNoficationRequest(InvalidNote(skillID));
        if (Instance->IsPanelShown()) Instance->ExitSkillDetailPanel();
        return;
    }
    const Type type = TypeOf(skillID);
    // The inner max keeps the upper bound from falling below the lower, which std::clamp doesn't
    // allow. With a MaxLevel of 10, a level of 12 becomes 10 and 0 becomes 1.
    const int level = std::clamp(defaultLevel, 1, std::max(1, skill->MaxLevel));
    ShowSkill(*Instance->Panel, skillID, level);
    // After ShowSkill, which has just written the name from the table. An inner strength keeps
    // that name even when an override is given.
    if (!nameOverride.empty() && type != Type::InnerStrength) Instance->Panel[Parts::Title].SetText(nameOverride);
    // Both fields must be set before ViewLevel, which reads the skill and the level to compare
    // with from them.
    Instance->currentSkillID_ = skillID;
    Instance->defaultLevel_ = level;
    LayerControl->OpenPopUpPage(*Instance);
    // After the page is opened, because ViewLevel closes it again when the level can't be shown.
    Instance->ViewLevel(level);
    if (type == Type::FoundationTech && TutorialManager::Instance) TutorialManager::Instance->Home_Day5_OnSkillClicked(skillID);
}

bool CombatSkillViewer::ShowSkill(UIElement& panel, int skillID, int level) {
    const std::optional<Skill> skill = FindSkill(skillID);
    if (!skill) return false;
    const Type type = TypeOf(skillID);
    SpriteMaster::GetCombatSkillIcon(panel[Parts::Icon], skill->SpriteID);
    UIFunction::SetStarPanel(panel[Parts::Stars], skill->StarGrade, 5);
    panel[Parts::Stars].Object().SetShown(type != Type::FoundationTech);  // they have no stars
    panel[Parts::Title].SetText(skill->Name);
    panel[Parts::Kind].SetText(skill->Kind);
    panel[Parts::Description].SetText(skill->Description);
    // Only strikes show a mana cost; ShowLevel fills in its number for them alone.
    panel[Parts::ManaCost].SetShown(type == Type::SpecialStrike);
    // The requirement belongs to the level passed in, and its row is hidden when nothing is
    // needed.
    const int exp = CombatFormulas::GetExpRequirement(skill->ExpBase, skill->ExpIncrement, level);
    panel[Parts::Exp].SetText(ToText(exp));
    panel[Parts::ExpCost].SetShown(exp > 0);
    return true;
}

bool CombatSkillViewer::ShowLevel(UIElement& panel, int skillID, int level, int originalLevel) {
    const std::optional<Skill> skill = FindSkill(skillID);
    // An unknown skill gets a maximum of 0, so that the next check turns down every level. Past it
    // the row is known to exist, which is why the lookups below are dereferenced without a test.
    // The original level isn't checked.
    const int maxLevel = skill ? std::max(1, skill->MaxLevel) : 0;
    if (level < 1 || level > maxLevel) return false;
    const GameData& data = Tables();
    switch (TypeOf(skillID)) {
        case Type::InnerStrength: {
            const InnerStrengthData& inner = *data.GetInnerStrength(skillID, true);
            panel[Parts::Effect].SetText(Effect(inner.EffectInfo, GetISValues(inner, level), GetISValues(inner, originalLevel)));
            break;
        }
        case Type::SpecialStrike: {
            const SpecialStrikeData& strike = *data.GetSpecialStrike(skillID, true);
            panel[Parts::Effect].SetText(Effect(strike.EffectInfo, GetSSValues(strike, level), GetSSValues(strike, originalLevel)));
            panel[Parts::Mana].SetText(GameText::GetManaDiffInBracket(ManaCost(strike, level), true, ManaCost(strike, originalLevel)));
            break;
        }
        // Only techniques get here, since an invalid type has no skill and was turned down above.
        default: {
            const FoundationTechData& technique = *data.GetFoundationTech(skillID);
            const std::optional<std::string> effect = TechniqueEffect(technique, level, originalLevel);
            if (!effect) {
                UINotification::AddNoficationRequest("Invalid F.T. Archtype " + ToText(technique.LibraryID));
                // Leaves before the level, reward, bar and buttons are written; ViewLevel answers
                // this by closing the page.
                return false;
            }
            panel[Parts::Effect].SetText(*effect);
        }
    }
    panel[Parts::Level].SetText("LV. " + ToText(level) + GameText::GetLevelDiffInBracket(level, originalLevel) + " / " + ToText(maxLevel));
    panel[Parts::Reward].SetText(GameText::GetRewardDescription(skill->SkillUpReward));
    // The maximum is at least 1 here, so the division holds: level 3 of 10 fills 0.3 of the bar.
    panel[Parts::Bar].SetFill(static_cast<float>(level) / static_cast<float>(maxLevel));
    // Each arrow goes at its own end of the range; a skill with a single level shows neither.
    panel[Parts::LowerButton].Object().SetShown(level != 1);
    panel[Parts::RaiseButton].Object().SetShown(level != maxLevel);
    return true;
}

void CombatSkillViewer::ViewLevel(int level) {
    currentViewLevel_ = level;
    if (!ShowLevel(*Panel, currentSkillID_, level, defaultLevel_)) ExitSkillDetailPanel();
}

void CombatSkillViewer::ViewLevelDetail(int step) {
    UISoundPlayer::Play(UISound::GeneralButton);
    const std::optional<Skill> skill = FindSkill(currentSkillID_);
    const int level = currentViewLevel_ + step;
    // A step past either end makes the sound but changes nothing: from level 1, a step of -1 gives
    // 0 and is dropped.
    if (skill && level >= 1 && level <= skill->MaxLevel) ViewLevel(level);
}

void CombatSkillViewer::ExitSkillDetailPanel() {
    UISoundPlayer::Play(UISound::PanelMidExit);
    LayerControl->ClosePage(this);
}

}  // namespace sorvane
