#pragma once

#include <string>

#include "engine/UIElement.h"

namespace sorvane {

enum class CombatSkillType : int32_t;
struct FoundationTechData;
struct InnerStrengthData;
struct SpecialStrikeData;
struct ValuePair;

// UIPrefabs/CombatSkillBlock: a tab that shows one combat skill.
namespace UIFunction {

// --- of the field guide: a skill that nobody learnt yet has no name and can't be tapped ---
void SetupFGInnerStrengthTab(UIElement& tab, const InnerStrengthData& ISData, bool Bookmarked, bool IsSkillLearnt,
                             UIElement::Action OnClickAction);
void SetupFGSpecialStrikeTab(UIElement& tab, const SpecialStrikeData& SSData, bool Bookmarked, bool IsSkillLearnt,
                             UIElement::Action OnClickAction);

// --- of a character's skills. An OverrideLevel that differs, -1 for none, shows in the level's place ---
void SetupSelectionInnerStrengthTab(UIElement& tab, const InnerStrengthData& ISData, int Level, bool Bookmarked, bool Equipped,
                                    UIElement::Action OnClickAction, int OverrideLevel = -1);
void SetupSelectionSpecialStrikeTab(UIElement& tab, const SpecialStrikeData& SSData, int Level, bool Bookmarked, bool Equipped,
                                    UIElement::Action OnClickAction, bool IsLocked = false, int OverrideLevel = -1);
void SetupSelectionFoundationTechTab(UIElement& tab, const FoundationTechData& FTData, int Level, bool Bookmarked,
                                     UIElement::Action OnClickAction);
void ToggleCombatSkillSelection(UIElement& tab, bool IsEquipped, bool IsLocked);
// The "new" mark.
void SetCombatSkillTabAlert(UIElement& tab, bool IsToggleOn);

// --- of a character template: its four skills, two of which wait for a star grade. A tap explains the skill ---
void SetCharTemplateCombatSkills(const Slots<UIElement>& combatSkillTabs, const ValuePair& InnerStrength, const ValuePair& Ultimate,
                                 const ValuePair& SStrike1, const ValuePair& SStrike2, int CurrentStarGrade, bool IsPreview);
void SetTemplateCombatSkillTab(UIElement& tab, CombatSkillType skillType, int SkillID);
void SetupTemplateInnerStrengthTab(UIElement& tab, const InnerStrengthData* data);
void SetupTemplateSpecialStrikeTab(UIElement& tab, const SpecialStrikeData* data);

// --- what changes with the level of a strike, on a panel of its details ---
void SetSStrikeEffectInfo(UIElement& SkillDetail, const SpecialStrikeData& SSData, int level, int originalLevel);
void SetSkillTab(UIElement& skillTab, const std::string& skillName, int starCount, int starCountMax);

}  // namespace UIFunction

}  // namespace sorvane
