#pragma once

#include <vector>

#include "model/CharData.h"

namespace sorvane {

class GameData;
struct Talent;

namespace GameSystem {

// The character's talents, the one of its star grade last.
std::vector<int> GetTalentList(const CharData& charData);

// Gives a character what a talent brings, and works out its talent modifiers anew. What a talent gives once,
// at creation, comes only with the flag. An unknown talent does nothing.
void ApplyTalentBonus(CharData& charData, int talentID, const GameData& gameData, bool includeCharCreationOneTimeBonus);

// What ApplyTalentBonus does, part by part.
void ApplyTalentResourceBonus(CharData& charData, const Talent& talent);  // at creation: money, experience, rank, veterancy
void ApplyTalentAbilityBonus(CharData& charData, const Talent& talent);
void ApplyTalentBaseStatBonus(CharData& charData, const Talent& talent);
void UnlockSpecialty(const GameData& gameData, CharData& charData, const Talent& talent);  // all techniques of one style
void ApplyTalentIndexCapOverride(CharData& charData, const Talent& talent);
TalentMods GetCharTalentMods(const GameData& gameData, const std::vector<int>& talentList);

}  // namespace GameSystem

}  // namespace sorvane
