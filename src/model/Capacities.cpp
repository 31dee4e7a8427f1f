/*
 * Works out how much a character may learn and own, and how much of that is taken. Capacities come
 * from the effect value of one home item at its owned level, while usages are summed from the
 * levels in the character's own maps. Nothing is stored, so both follow the character data at each
 * call.
 */
#include "model/Capacities.h"

#include <algorithm>

#include "foundation/Rounding.h"
#include "model/GameData.h"
#include "model/GameValues.h"
#include "model/HomeItemData.h"

namespace sorvane::GameSystem {

namespace {

// Gives 0 when the item isn't owned, isn't in the game data, or has no entry for the owned level.
int HomeItemEffect(const CharData& charData, const GameData& gameData, int homeItemID) {
    const int* owned = Find(charData.HomeItems, homeItemID);
    const HomeItemData* item = gameData.GetHomeItemByID(homeItemID);
    const HomeItemLevel* level = owned && item ? item->GetLevel(*owned) : nullptr;
    return level ? level->HomeItemEffect.Value : 0;
}

// The first level is free: levels 1, 3 and 0 add 0, 2 and 0. The max keeps a level of 0 from
// lowering the sum.
int LevelsAboveFirst(const OrderedMap<int, int>& skills) {
    int sum = 0;
    for (const auto& [id, level] : skills) sum += std::max(0, level - 1);
    return sum;
}

}  // namespace

int GetCharAbilityCapacity(const CharData& charData, const GameData& gameData) {
    return HomeItemEffect(charData, gameData, GameValues::HomeItem_ReadingRoomID);
}
int GetCharFoundationCapacity(const CharData& charData, const GameData& gameData) {
    return HomeItemEffect(charData, gameData, GameValues::HomeItem_TrainingEqID);
}
int GetCharSpecialStrikeCapacity(const CharData& charData, const GameData& gameData) {
    return HomeItemEffect(charData, gameData, GameValues::HomeItem_GymRoomID);
}
int GetCharInnerStrengthCapacity(const CharData& charData, const GameData& gameData) {
    return HomeItemEffect(charData, gameData, GameValues::HomeItem_ChiRoomID);
}
int GetCharHomeItemCapacity(const CharData& charData, const GameData& gameData) {
    return HomeItemEffect(charData, gameData, GameValues::HomeItem_HouseID);
}

// Techniques that the game data doesn't know are skipped, unlike in the two usages below, which
// count every entry.
int GetCharFoundationUsage(const CharData& charData, const GameData& gameData) {
    int sum = 0;
    for (const auto& [id, level] : charData.FoundationTechs)
        if (gameData.GetFoundationTech(id)) sum += std::max(0, level - 1);
    return sum;
}
int GetCharSpecialStrikeUsage(const CharData& charData) { return LevelsAboveFirst(charData.SpecialStrikes); }
int GetCharInnerStrengthUsage(const CharData& charData) { return LevelsAboveFirst(charData.InnerStrengths); }
int GetCharHomeItemUsage(const CharData& charData) {
    int sum = 0;
    for (const auto& [id, level] : charData.HomeItems)
        if (id != GameValues::HomeItem_HouseID) sum += level;
    return sum;
}

int GetSpecialStrikeSlotCount(const OrderedMap<int, int>& ftDict) {
    const int* level = Find(ftDict, StrikeSlotsTechID);
    return level ? *level : -1;
}

// Integer division makes a rank of each 25 points: 60 gives 60 / 25 + 1 = 3, and from 500 on the
// rank stays 21.
int GetAdventureRank(int veterancyValue) { return Clamp(veterancyValue / 25 + 1, 1, 21); }

}  // namespace sorvane::GameSystem
