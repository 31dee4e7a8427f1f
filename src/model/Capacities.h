#pragma once

#include "model/CharData.h"

namespace sorvane {

class GameData;

namespace GameSystem {

// How much a character can learn and own, from the levels of its rooms at home; 0 without the room.
int GetCharAbilityCapacity(const CharData& charData, const GameData& gameData);
int GetCharFoundationCapacity(const CharData& charData, const GameData& gameData);
int GetCharSpecialStrikeCapacity(const CharData& charData, const GameData& gameData);
int GetCharInnerStrengthCapacity(const CharData& charData, const GameData& gameData);
int GetCharHomeItemCapacity(const CharData& charData, const GameData& gameData);

// How much of it is used: one for each level of a skill above the first, one for each level of a home item.
// The house itself uses none.
int GetCharFoundationUsage(const CharData& charData, const GameData& gameData);
int GetCharSpecialStrikeUsage(const CharData& charData);
int GetCharInnerStrengthUsage(const CharData& charData);
int GetCharHomeItemUsage(const CharData& charData);

// The technique that opens slots for special strikes, one with each level; and its level, or -1 without it.
constexpr int StrikeSlotsTechID = 30001;
int GetSpecialStrikeSlotCount(const OrderedMap<int, int>& ftDict);

// The rank in the world of adventure, 1 to 21, that a veterancy stands for.
int GetAdventureRank(int veterancyValue);

}  // namespace GameSystem

}  // namespace sorvane
