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
void SetupFGInnerStrengthTab(UIElement& tab, const InnerStrengthData& isData, bool bookmarked, bool isSkillLearnt,
                             UIElement::Action onClickAction);
void SetupFGSpecialStrikeTab(UIElement& tab, const SpecialStrikeData& ssData, bool bookmarked, bool isSkillLearnt,
                             UIElement::Action onClickAction);

// --- of a character's skills. An overrideLevel that differs, -1 for none, shows in the level's place ---
void SetupSelectionInnerStrengthTab(UIElement& tab, const InnerStrengthData& isData, int level, bool bookmarked, bool equipped,
                                    UIElement::Action onClickAction, int overrideLevel = -1);
void SetupSelectionSpecialStrikeTab(UIElement& tab, const SpecialStrikeData& ssData, int level, bool bookmarked, bool equipped,
                                    UIElement::Action onClickAction, bool isLocked = false, int overrideLevel = -1);
void SetupSelectionFoundationTechTab(UIElement& tab, const FoundationTechData& ftData, int level, bool bookmarked,
                                     UIElement::Action onClickAction);
void ToggleCombatSkillSelection(UIElement& tab, bool isEquipped, bool isLocked);
// The "new" mark.
void SetCombatSkillTabAlert(UIElement& tab, bool isToggleOn);

// --- of a character template: its four skills, two of which wait for a star grade. A tap explains the skill ---
void SetCharTemplateCombatSkills(const Slots<UIElement>& combatSkillTabs, const ValuePair& innerStrength, const ValuePair& ultimate,
                                 const ValuePair& sStrike1, const ValuePair& sStrike2, int currentStarGrade, bool isPreview);
void SetTemplateCombatSkillTab(UIElement& tab, CombatSkillType skillType, int skillID);
void SetupTemplateInnerStrengthTab(UIElement& tab, const InnerStrengthData* data);
void SetupTemplateSpecialStrikeTab(UIElement& tab, const SpecialStrikeData* data);

// --- what changes with the level of a strike, on a panel of its details ---
void SetSStrikeEffectInfo(UIElement& skillDetail, const SpecialStrikeData& ssData, int level, int originalLevel);
void SetSkillTab(UIElement& skillTab, const std::string& skillName, int starCount, int starCountMax);

}  // namespace UIFunction

}  // namespace sorvane
