#pragma once

#include <functional>
#include <string>
#include <vector>

#include "model/CharDataRaw.h"
#include "model/CombatCharData.h"
#include "model/CombatSkillType.h"
#include "model/CombatStat.h"
#include "model/ItemData.h"
#include "model/ValueUpdate.h"

namespace sorvane {

class GameData;

// Levels that the guild's training adds to the combat skills of a character, by skill id.
struct GuildSkillLevels {
    OrderedMap<int, int> SSLevels;  // special strikes, the ultimate ones included
    OrderedMap<int, int> ISLevels;  // inner strengths
    OrderedMap<int, int> FTLevels;  // foundation techniques
};

namespace GameSystem {

// The family of a combat skill, by the range of its id.
CombatSkillType GetCombatSkillTypeByID(int id);

// A character's learned levels and the added ones, summed by skill.
OrderedMap<int, int> CombineSkillLevels(const OrderedMap<int, int>& learned, const OrderedMap<int, int>& added);

// What the next level of training costs, in hero souls.
inline int GetGuildTrainingPrice(int trainedLevels) { return 5 * (trainedLevels + 1); }

// Skill tomes are the items of guild characters: usable when every skill they raise has levels left.
bool CanGuildCharUseItem(const CharCombatSkills& base, const GuildSkillLevels& training, const ItemData& itemData,
                         const GameData& gameData);
// Adds a level for every skill that an update raises. The character itself keeps its own.
void GuildMode_ApplyValueUpdate(GuildSkillLevels& training, const std::vector<ValueUpdate>& valueUpdates);
void GuildMode_ApplyValueUpdate(GuildSkillLevels& training, const ValueUpdate& valueUpdate);

// The fighter that a character makes in guild battles: its combat form with the equipped skills, their levels
// and the combat values of its training. statCurrent gives a trained value.
CombatCharData ApplyGuildCharData(const CombatCharData& combatCharData, const CharCombatSkills& base, const GuildSkillLevels& training,
                                  const std::function<int(CombatStat)>& statCurrent, const GameData& gameData);
// What the added levels of foundation techniques bring a fighter.
void ApplyGuildFTBonus(CombatCharData& gc, const OrderedMap<int, int>& addOnLevels, const GameData& gameData);

// The stored guild character of an opponent: there is none.
inline std::string GetNewGuildCharacterJson_NPC(int /*NPC_ID*/, const GameData& /*data*/) { return {}; }

// Departments of the guild raise an attribute or ability of new characters. RemoveInvalidStat strikes those of
// the check list that have reached their cap from a list of candidates; true when there is one left to raise, or
// when there was no candidate at all.
bool RemoveInvalidStat(const CharDataRaw& data, std::vector<CharValues>& statList, const std::vector<CharValues>& checkList);
bool HasStatReachCap(CharValues type, const CharDataRaw& charData);
void ApplyBonus(CharValues value, CharDataRaw& data, int bonusAmount);

}  // namespace GameSystem

}  // namespace sorvane
