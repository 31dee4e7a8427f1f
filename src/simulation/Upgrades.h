#pragma once

#include <vector>

#include "model/BookData.h"
#include "model/CharData.h"
#include "model/FoundationTechData.h"
#include "model/HomeItemData.h"
#include "model/InnerStrengthData.h"
#include "model/ItemData.h"
#include "model/SpecialStrikeData.h"
#include "model/SystemAction.h"

// What a character gains from items, books, training and its home, and when an item can be used.

namespace sorvane {

class GameData;

SORVANE_ENUM(ItemUseValidityStatus, Valid = 0, ExceedStatCap = 1, ExceedIndexCap = 2, ExceedSkillLevelCap = 3, NoCharacterPresent = 4,
             ExceedJobRankMax = 5, ExceedCompanyJobRankMax = 6, NaturalJobRankChangeLock = 7, NoExpenseToBeClear = 8,
             AllRumorsAlreadyUnlocked = 9, NotAtRumorPanel = 10, NoInventory = 99, ExceedStaminaCap = 1001, ExceedCashCap = 1002,
             MaxItemUseCount = 1003, UseInCharSelectMenuOnly = 1004, ExceedMaxCharSlotCapacity = 1005, ExceedPerformanceCap = 1006,
             ExceedVeterancyCap = 1007, ExceedExpCap = 1008)

namespace GameSystem {

// Whether an item, of which the player holds so many, can be used now. The character may be missing. Rumours can only
// be unveiled while their page is open.
ItemUseValidityStatus CanItemBeUsed(int amountHeld, const GameData& gameData, const CharData* charData, const ItemData& itemData,
                                    ItemUsagePoint usagePoint, bool isRumourPanelActive = false);
std::vector<SystemAction> GetUseItemCharRewardActions(const ItemData& itemData);

// Tickets are items that bring a character; the id names its template and star grade, and so is never the bare 8000000.
bool IsOneTimeCharacterItem(int itemID);
// False, with -1 for both, when the id is no ticket's.
bool GetTicketCharData(int itemID, int& templateID, int& starGrade);

// One more level or copy of a subject, with its rewards and its price: cash for things, experience for skills.
SystemAction MultiPurposeUpgradeAction(CharValues subject, int subjectID, int cost, std::vector<ValueUpdate> rewards);
std::vector<SystemAction> GetUpgradeBookReadingActions(CharData& charData, const BookData& bookData);
// Empty for a skill that the character lacks or has at its highest level. A chosen level that the new one overtakes
// is forgotten.
std::vector<SystemAction> GetUpgradeFoundationTechActions(const CharData& charData, const FoundationTechData& ftData);
std::vector<SystemAction> GetUpgradeInnerStrengthActions(CharData& charData, const InnerStrengthData& isData);
std::vector<SystemAction> GetUpgradeSpecialStrikeActions(CharData& charData, const SpecialStrikeData& ssData);

// Buys the level at an index of the item's levels; it takes the place of the one before. Throws RuleError for an
// index that the item does not have.
std::vector<SystemAction> GetHomeItemPurchaseActions(const HomeItemData& homeItemData, int purchseLevel);
// Takes the effect of a level away.
std::vector<SystemAction> GetUnequipHomeItemActions(const HomeItemData& homeItemData, int unequipeLevel);

}  // namespace GameSystem

}  // namespace sorvane
