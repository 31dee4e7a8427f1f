#pragma once

#include <string>
#include <vector>

#include "foundation/OrderedMap.h"
#include "game/GameManagerChapter.h"

namespace sorvane {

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
                             OnSuccess,
                         Fail OnFail);
    void OnBuyShopItem(int ShopItemID, Then<const RedeemRewardResult&, int> OnSuccess, Fail OnFail);
    void ClaimShopRebateReward(int GroupID, int GroupIndex,
                               Then<const dbShopEvent_Player&, const RedeemRewardResult&, const std::vector<NetworkItem>&> OnSuccess,
                               Fail OnFail);
    void BuyShopRandomItem(const dbShopRandomItem_Player& record, int ShopIndex,
                           Then<int, const RedeemRewardResult&, const std::vector<NetworkItem>&> OnSuccess, Fail OnFail);
    void GetGachaSchedule(Then<const std::vector<dbDrawSchedule>&> OnSuccess, Fail OnFail);
    void GachaDraw(int GachaID, bool IsMultiDraw,
                   Then<const RedeemRewardResult&, const std::vector<NetworkItem>&, const std::vector<NetworkItem>&> OnSuccess,
                   Fail OnFail);
    void GachaAds(int GachaID, bool IsMulti, bool PayGold,
                  Then<const dbPlayerAdsDaily&, const RedeemRewardResult&, const std::vector<NetworkItem>&> OnSuccess, Fail OnFail);
    void BuyItemShortCut(int ItemID, int BuyCount, Done OnSuccess, Fail OnFail, Done OnStoreStart);
    void NotEnoughDiamondAction(int Cost, Done OnStoreStart);
    int GetItemDiamondCost(int ItemCost, int Amount, bool& Affordable) const;
    int GetItemPurchasableCount(const ItemData& itemData) const;
    bool ItemCostPurchaseCheck(int ItemID, int Cost, Done OnFailAction);
    bool PaidGoldPurchaseCheck(int Cost, Done OnFailAction);

    // --- nothing in the game calls these ---
    void GetIAPStatus(int ItemProductID, Then<IAPSTATUS, int, const dbShopData&, const std::string&> OnSuccess, Fail OnFail);
    // Paid and given diamonds together.
    bool FreeGoldPurchaseCheck(int Cost, Done OnFailAction);
    static bool IsItemForSale(int /*ItemID*/) { return false; }
    static void LogShopItems(const std::vector<dbShopData>& shopItems);
};

}  // namespace sorvane
