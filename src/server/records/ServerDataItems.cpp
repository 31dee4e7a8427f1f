/*
 * Applies item amounts to the player's records in two distinct ways. The Sync methods take totals
 * and overwrite what is stored, while ProcessNetworkItem and GrantItem take gains and add them. In
 * both, the item's type decides where the amount goes: playerInfo, the item list, the guild and so
 * on. Guild amounts are written only while Sect is set, and types without a case change nothing.
 */
#include <algorithm>

#include "foundation/DateTimeExtension.h"
#include "foundation/NumberText.h"
#include "foundation/RuleError.h"
#include "server/records/RecordLists.h"
#include "server/records/ServerData.h"

namespace sorvane {

void ServerData::SetPlayerItems(std::vector<dbPlayerItem> list) { PlayerItems = std::move(list); }

// Keyed by ItemID, which is how the name of an item is later looked up.
void ServerData::SetItemData(const std::vector<ItemData>& list) { ItemDatas = MapBy(list, &ItemData::ItemID); }

void ServerData::SyncPlayerItemAmount(const dbPlayerItem& record) {
    SyncPlayerItemAmount(record.ITM_ItemID, record.ITM_ItemAmount, record.ITM_ItemUsedAmount);
}

// itemAmount is a total: holding 5 and syncing 3 leaves 3, not 8. Without itemUsedAmount the
// stored used amount is kept.
void ServerData::SyncPlayerItemAmount(int itemID, int itemAmount, std::optional<int> itemUsedAmount) {
    const DateTime now = DateTimeWithZoneHK::Now(clock_);
    dbPlayerItem* item = FindBy(PlayerItems, &dbPlayerItem::ITM_ItemID, itemID);
    // An item not held yet gets a new row. now is read once, so the creation and update dates of a
    // new row are equal.
    if (!item) item = &PlayerItems.emplace_back(dbPlayerItem{.PLY_ID = PLY_ID(), .ITM_ItemID = itemID, .ITM_CreateDate = now});
    item->ITM_ItemAmount = itemAmount;
    if (itemUsedAmount) item->ITM_ItemUsedAmount = *itemUsedAmount;
    item->ITM_UpdateDate = now;
}

void ServerData::SyncNetworkItemAmount(const std::vector<NetworkItem>& items) {
    for (const NetworkItem& item : items) SyncNetworkItemAmount(item);
}

void ServerData::SyncNetworkItemAmount(const NetworkItem& item) {
    switch (item.Type) {
        case NetworkItemEnum::Coin: playerInfo.PLY_Coin = item.Amount; return;
        case NetworkItemEnum::Gold: SetGold(item.Amount); return;
        case NetworkItemEnum::FreeGold: SetFreeGold(item.Amount); return;
        // A network item carries no used amount, so that field is left alone.
        case NetworkItemEnum::Item: SyncPlayerItemAmount(item.ID, item.Amount); return;
        case NetworkItemEnum::SectPoint:
            if (Sect) Sect->SEC_PowerPoint = item.Amount;
            return;
        case NetworkItemEnum::Soul:
            if (Sect) Sect->SEC_Soul = item.Amount;
            return;
        case NetworkItemEnum::SectCoin:
            if (Sect) Sect->SEC_Coin = item.Amount;
            return;
        // Types such as Talent or CharacterUnlock have no total to overwrite here.
        default: return;
    }
}

void ServerData::ProcessNetworkItem(const std::vector<NetworkItem>& items) {
    // Items are granted in order, one by one. If one throws, those before it stay granted and
    // those after it are not reached.
    for (const NetworkItem& item : items) GrantItem(item);
}

void ServerData::GrantItem(const NetworkItem& item) {
    switch (item.Type) {
        case NetworkItemEnum::Coin: AddCoin(item.Amount); return;
        case NetworkItemEnum::Gold: AddGold(item.Amount); return;
        case NetworkItemEnum::FreeGold: AddFreeGold(item.Amount); return;
        case NetworkItemEnum::CharacterUnlock: {
            // For this type the amount is the grade, at least 1: an amount of 0 unlocks at grade
            // 1, an amount of 3 at grade 3. The same value goes to the total grade, so the two
            // stay in step.
            const int grade = std::max(item.Amount, 1);
            AddUnlockCharacter({.PLY_ID = PLY_ID(), .PUC_CharacterID = item.ID, .PUC_CharacterGrade = grade});
            playerInfo.PLY_UnlockCharacterTotalGrade += grade;
            return;
        }
        case NetworkItemEnum::CharacterSlot:
            playerInfo.PLY_CharacterSlotLimit += item.Amount;
            // Called after the limit has changed, so that the UI reads the new one.
            if (UIRefresh_CharacterSlot) UIRefresh_CharacterSlot();
            return;
        case NetworkItemEnum::CharacterSaveSlot:
            playerInfo.PLY_CharacterSaveSlotLimit += item.Amount;
            if (UIRefresh_CharacterSlot) UIRefresh_CharacterSlot();
            return;
        case NetworkItemEnum::TalentExchangePoint: playerInfo.PLY_TalentExchangePoint += item.Amount; return;
        case NetworkItemEnum::Item:
            // A gain adds to the row that is there: 5 held and 3 granted make 8. Otherwise the
            // amount starts a new row.
            if (dbPlayerItem* owned = FindBy(PlayerItems, &dbPlayerItem::ITM_ItemID, item.ID))
                owned->ITM_ItemAmount += item.Amount;
            else
                PlayerItems.push_back({.ITM_ItemID = item.ID, .ITM_ItemAmount = item.Amount});
            if (UIRefresh_ItemInventory) UIRefresh_ItemInventory();
            return;
        case NetworkItemEnum::MonthCard: {
            const dbMonthCard* card = Find(Monthcards, item.ID);
            // The card must be among Monthcards. The throw comes before anything is changed for
            // this item.
            if (!card) throw RuleError("Cant Find monthCard[" + ToText(item.ID) + "]");
            EnableNewPlayerMonthCard(*card);
            return;
        }
        // The amount becomes the count, which AddUnlockTalent adds to an existing entry of the
        // same talent.
        case NetworkItemEnum::Talent: AddUnlockTalent({.PLY_ID = PLY_ID(), .PUT_TalentID = item.ID, .PUT_Count = item.Amount}); return;
        case NetworkItemEnum::Stamina: UpdateStamina(item.Amount); return;
        // The guild mode brings its amounts along when it loads.
        case NetworkItemEnum::SectPoint:
            // For this type the item's ID is matched against STE_ID. The event's points grow even
            // when Sect is not set, because the two are independent.
            if (dbSectPlayerEvent* event = FindBy(SectEventPlayer, &dbSectPlayerEvent::STE_ID, item.ID)) event->STE_Point += item.Amount;
            if (Sect) Sect->AddPowerPoint(item.Amount);
            return;
        case NetworkItemEnum::Soul:
            if (Sect) Sect->AddSoul(item.Amount);
            return;
        case NetworkItemEnum::SectCoin:
            if (Sect) Sect->AddCoin(item.Amount);
            return;
        default: return;
    }
}

}  // namespace sorvane
