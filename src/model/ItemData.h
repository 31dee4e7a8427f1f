#pragma once

#include <string>
#include <vector>

#include "foundation/DateTime.h"
#include "model/CharReward.h"

namespace sorvane {

// Where an item can be used.
SORVANE_ENUM(ItemUsagePoint, None = 0, CharRaising = 1, Combat = 2, FactionWars = 3, System = 4, SystemCharRaise = 5, All = 100,
             CharacterTicket = 101)

// The effects of an item fall into three families by their code: those of characters below 1000000, those of
// the account below 9000000, those of battles above.
SORVANE_ENUM(AccountRewardType, None = 0, Stamina = 1000001, StaminaCap = 1000002, Diamonds = 1000003, GuildWarTicket = 1000004,
             CharSlotExpansion = 1000005)
SORVANE_ENUM(BattleItemType, None = 9000001, Revival = 9000002, MultiStatBoost = 9000003)

struct AccountReward {
    AccountRewardType Type{};
    int Value = 0;
};
const RecordInfo& RecordOf(const AccountReward*);

struct BattleItemReward {
    BattleItemType Operation{};
    int Value = 0;
};
const RecordInfo& RecordOf(const BattleItemReward*);

// An item that an account can hold and use: pills, food, tomes, medicine, character tickets.
struct ItemData {
    SORVANE_NESTED_ENUM(ItemType, None = 0, MagicPill = 1, Food = 2, MagicItem = 3, SkillTome = 4, Medicine = 5, CharTicket = 6)
    SORVANE_NESTED_ENUM(ExpirationType, None = 0, ServerDateTime = 1, DaySinceAcquisition = 2)

    std::string ItemName;
    int ItemID = 0;  // key
    int SpriteID = 0;
    bool CanUseEnMasse = false;
    ItemType Type{};
    int DiamondPrice = 0;
    int MaxCount = 99;       // most that a player may hold
    int MaxUsePerChar = -1;  // most uses for one raised character; 0 or less for no limit
    ItemUsagePoint Usage{};
    std::string ItemDescription;
    std::string EffectDescription;
    std::string SourceDescription;
    std::vector<CharReward> CharRewards;
    std::vector<AccountReward> AccountRewards;
    std::vector<BattleItemReward> BattleRewards;
    ExpirationType ItemExpirationType{};
    DateTime ExpireDateTime;  // for ServerDateTime
    int ExpirationDay = 0;    // for DaySinceAcquisition
};
const RecordInfo& RecordOf(const ItemData*);

}  // namespace sorvane
