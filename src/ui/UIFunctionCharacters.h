#pragma once

#include <array>
#include <optional>
#include <string>
#include <vector>

#include "engine/UIElement.h"
#include "foundation/Enumeration.h"
#include "model/CharTemplate.h"

namespace sorvane {

enum class PCRStatusEnum : int32_t;
struct CharData;
struct CombatCharData;
struct Talent;

// Rows and tabs that show a character, a talent, or the five base stats.
namespace UIFunction {

// Of whoever stands for a player: a character of this template, or a fighter who was hired.
void ShowRepresentative(Image& portrait, int characterID);

// --- UIPrefabs/CharacterTab ---
void SetupCharEntryTab(UIElement& tab, int spriteID, int starGrade, const std::string& characterName, UIElement::Action onClickAction);
void SetupCharEntryTab(UIElement& charEntry, const CharData& charData, UIElement::Action onClickAction, PCRStatusEnum pcrStatus);
// --- UIPrefabs/CharacterTabAlt: with the chips for its next star grade; grade 0 is not owned yet ---
void SetupGameStoreCharEntryTab(UIElement& charEntry, const CharTemplate& charTemplate, int displayStarGrade,
                                UIElement::Action onClickAction, int charChipCount, int requiredChipCount);
// A tap shows the opponent's details.
void SetupTouramentOpponentCharTab(UIElement& tab, const CombatCharData& data, int number, bool isDefeated);

// --- UIPrefabs/TalentTab ---
SORVANE_ENUM(TalentTabState, Default = 0, Equiped = 1, NotOwned = 2)
void ResetTalentTab(UIElement& entry);
// Action i of the list is that of id i.
void SetupTalentTab(UIElement& entry, const Talent& data, bool viewOnly, UIElement::Action onClickAction,
                    TalentTabState state = TalentTabState::Default);
void ToggleTalentSelection(UIElement& entry, bool isSelected);
// The talent that every character of a star grade has.
void SetCharInfoCharProperty(UIElement& tab, int propertyID);

// --- the five stats with their bars ---
void SetCharStatTheFive(UIElement& charStat, const CharTemplate::LevelData& levelData);
// What is added to them; none hides the second bars.
void SetCharStatIncrement(UIElement& charStat, const std::optional<std::array<int, 5>>& incrementValues);

}  // namespace UIFunction

}  // namespace sorvane
