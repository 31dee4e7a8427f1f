/*
 * Lets the game list, buy and draw from the store, and ask whether the player can pay. Requests
 * hand their outcome to a success handler with its own reply types, or to a Fail handler, so a
 * caller goes on from a handler and not from a return value. The payment checks return a value
 * directly, and some also take an action to run. A task handle is the only state that belongs to
 * an instance.
 */
#pragma once

#include <string>
#include <vector>

#include "engine/Task.h"
#include "foundation/OrderedMap.h"
#include "game/GameManagerChapter.h"

namespace sorvane {

// The fixed underlying type makes this enum complete here, so a handler can take it by value. The
// structs below stay incomplete, so inline code in this header can't read their fields.
enum class IAPSTATUS : int32_t;
struct ItemData;
struct NetworkItem;
struct RedeemRewardResult;
struct dbDrawSchedule;
struct dbPlayerAdsDaily;
struct dbShopData;
struct dbShopEvent;
struct dbShopEvent_Player;
struct dbShopPlayerPurchasedCount;
struct dbShopRandomItem_Player;

// The store, its draws, and what the player can pay.
class GameManagerStore {
public:
    static inline Ref<GameManagerStore> Instance;

    void GetShopItemList(Then<const std::vector<dbShopData>&, const std::vector<dbShopEvent>&, const std::vector<dbShopEvent_Player>&,
                              const OrderedMap<int, dbShopPlayerPurchasedCount>&>
                             onSuccess,
                         Fail onFail);
    void OnBuyShopItem(int shopItemID, Then<const RedeemRewardResult&, int> onSuccess, Fail onFail);
    void ClaimShopRebateReward(int groupID, int groupIndex,
                               Then<const dbShopEvent_Player&, const RedeemRewardResult&, const std::vector<NetworkItem>&> onSuccess,
                               Fail onFail);
    void BuyShopRandomItem(const dbShopRandomItem_Player& record, int shopIndex,
                           Then<int, const RedeemRewardResult&, const std::vector<NetworkItem>&> onSuccess, Fail onFail);
    void GetGachaSchedule(Then<const std::vector<dbDrawSchedule>&> onSuccess, Fail onFail);
    void GachaDraw(int gachaID, bool isMultiDraw,
                   Then<const RedeemRewardResult&, const std::vector<NetworkItem>&, const std::vector<NetworkItem>&> onSuccess,
                   Fail onFail);
    void GachaAds(int gachaID, bool isMulti, bool payGold,
                  Then<const dbPlayerAdsDaily&, const RedeemRewardResult&, const std::vector<NetworkItem>&> onSuccess, Fail onFail);
    void BuyItemShortCut(int itemID, int buyCount, Done onSuccess, Fail onFail, Done onStoreStart);
    // False, and the player has read why, when there isn't enough of what it costs.
    bool CanPay(const NetworkItem& price);
    void NotEnoughDiamondAction(int cost, Done onStoreStart);
    // The cost is the return value and the verdict goes out through affordable, so a caller has to
    // look at both.
    int GetItemDiamondCost(int itemCost, int amount, bool& affordable) const;
    int GetItemPurchasableCount(const ItemData& itemData) const;
    bool ItemCostPurchaseCheck(int itemID, int cost, Done onFailAction);
    bool PaidGoldPurchaseCheck(int cost, Done onFailAction);

    // --- nothing in the game calls these ---
    void GetIAPStatus(int itemProductID, Then<IAPSTATUS, int, const dbShopData&, const std::string&> onSuccess, Fail onFail);
    // Paid and given diamonds together.
    bool FreeGoldPurchaseCheck(int cost, Done onFailAction);
    // Ignores its argument and answers false for every ID, so a branch that depends on it is never
    // taken.
    static bool IsItemForSale(int /*ItemID*/) { return false; }
    static void LogShopItems(const std::vector<dbShopData>& shopItems);

protected:
    TaskHandle fightersToCome_;

private:
    void CallFighters();
    void CallHiredFighters(const RedeemRewardResult& drawn);
};

}  // namespace sorvane
