#include "assets/UISoundPlayer.h"
#include "foundation/Log.h"
#include "game/Requests.h"
#include "model/GameData.h"
#include "server/client/ClientData.h"
#include "server/client/StoreReplies.h"
#include "tables/GameText.h"
#include "tables/Localization.h"
#include "ui/Popup.h"

namespace sorvane {

namespace {

// False, and the player reads what is missing, when there is some.
bool PassPurchaseCheck(int64_t missing, const std::string& of, Done OnFailAction) {
    if (missing <= 0) return true;
    Popup::PopupMessage(Localization::Get("UnableToPurchaseItem"), Localization::Get("CostRequired") + ToText(missing) + of,
                        std::move(OnFailAction));
    return false;
}

}  // namespace

// ---- the store ----

void GameManager::GetShopItemList(Then<const std::vector<dbShopData>&, const std::vector<dbShopEvent>&,
                                       const std::vector<dbShopEvent_Player>&, const OrderedMap<int, dbShopPlayerPurchasedCount>&>
                                      OnSuccess,
                                  Fail OnFail) {
    const auto take = [=](const GetShopItemListReplyObj& reply) {
        Run(OnSuccess, reply.ShopDatas, reply.ShopEvents, reply.ShopEvents_player, reply.PurchasedCounts());
    };
    NetworkManager::Instance->GetShopItemList(Ask<GetShopItemListReplyObj>(F::GetShopItemList, "商店資料", take, OnFail));
}

void GameManager::OnBuyShopItem(int ShopItemID, Then<const RedeemRewardResult&, int> OnSuccess, Fail OnFail) {
    const auto take = [=, this](const BuyShopItemReplyObj& reply) {
        Show(GameChange::Diamonds);
        Run(OnSuccess, reply.ATTACHMENT, reply.PurchasedCount);
    };
    NetworkManager::Instance->BuyShopItem(Ask<BuyShopItemReplyObj>(F::BuyShopItem, "商店物品", take, OnFail), ShopItemID);
}

void GameManager::ClaimShopRebateReward(
    int GroupID, int GroupIndex, Then<const dbShopEvent_Player&, const RedeemRewardResult&, const std::vector<NetworkItem>&> OnSuccess,
    Fail OnFail) {
    const auto take = [=](const RedeemShopEventPointRewardReplyObj& reply) {
        Run(OnSuccess, reply.Current, reply.ATTACHMENT, reply.ATTACHMENT.ItemSentToMail());
    };
    NetworkManager::Instance->RedeemShopEventPointReward(
        Ask<RedeemShopEventPointRewardReplyObj>(F::RedeemShopEventPointReward, "領取回贈中", take, OnFail), GroupID, GroupIndex);
}

void GameManager::BuyShopRandomItem(const dbShopRandomItem_Player& record, int ShopIndex,
                                    Then<int, const RedeemRewardResult&, const std::vector<NetworkItem>&> OnSuccess, Fail OnFail) {
    const auto take = [=, this](const BuyShopRandomItemReplyObj& reply) {
        Show(GameChange::Diamonds);
        Run(OnSuccess, reply.PurchasedIndex, reply.ATTACHMENT, reply.ATTACHMENT.ItemSentToMail());
    };
    NetworkManager::Instance->BuyShopRandomItem(Ask<BuyShopRandomItemReplyObj>(F::BuyShopRandomItem, "購買物品", take, OnFail), record,
                                                ShopIndex);
}

void GameManager::GetIAPStatus(int ItemProductID, Then<IAPSTATUS, int, const dbShopData&, const std::string&> OnSuccess, Fail OnFail) {
    const auto take = [=](const IAPProductReplyObj& reply) {
        Run(OnSuccess, reply.status, reply.SHP_ID, reply.dbShopData, reply.CustomParameter);
    };
    NetworkManager::Instance->GetInAppProductBuyStatus_X(Ask<IAPProductReplyObj>(F::GetInAppProductBuyStatus, "商品狀態", take, OnFail),
                                                         ItemProductID);
}

void GameManager::BuyItemShortCut(int ItemID, int BuyCount, Done OnSuccess, Fail OnFail, Done OnStoreStart) {
    const ItemData* item = Tables().GetAccountItem(ItemID);
    bool isAffordable = false;
    const int cost = GetItemDiamondCost(item ? item->DiamondPrice : 0, BuyCount, isAffordable);
    if (!isAffordable) return NotEnoughDiamondAction(cost, std::move(OnStoreStart));
    const auto take = [=, this](const BuyItem_ItemBoxReplyObj&) {
        Show(GameChange::Diamonds);
        Show(GameChange::Items);
        Run(OnSuccess);
    };
    NetworkManager::Instance->BuyItem_ItemBox(Ask<BuyItem_ItemBoxReplyObj>(F::BuyItem_ItemBox, "購買物品", take, OnFail), ItemID, BuyCount);
}

int GameManager::GetItemPurchasableCount(const ItemData& itemData) const { return itemData.MaxCount - GetItemAmount(itemData.ItemID); }

bool GameManager::ItemCostPurchaseCheck(int ItemID, int Cost, Done OnFailAction) {
    const ItemData* item = Tables().GetAccountItem(ItemID);
    if (!item) {
        Popup::PopupMessage("", Localization::Get(LocalizationKeys::MissingData) + " ID: " + ToText(ItemID));
        return false;
    }
    return PassPurchaseCheck(int64_t{Cost} - GetItemAmount(ItemID), item->ItemName, std::move(OnFailAction));
}

bool GameManager::FreeGoldPurchaseCheck(int Cost, Done OnFailAction) {
    const dbPlayerInfo& player = Server().playerInfo;
    return PassPurchaseCheck(int64_t{Cost} - player.PLY_Gold - player.PLY_FreeGold, Localization::Get("Diamond"), std::move(OnFailAction));
}

bool GameManager::PaidGoldPurchaseCheck(int Cost, Done OnFailAction) {
    return PassPurchaseCheck(int64_t{Cost} - Server().playerInfo.PLY_Gold, Localization::Get("PaidDiamond"), std::move(OnFailAction));
}

// ---- draws ----

void GameManager::GetGachaSchedule(Then<const std::vector<dbDrawSchedule>&> OnSuccess, Fail OnFail) {
    NetworkManager::Instance->GetGaChaSchedule(Ask<GetGaChaScheduleReplyObj>(
        F::GetGaChaSchedule, "抽抽抽Schedule", [=](const auto& reply) { Run(OnSuccess, reply.Schedule); }, OnFail));
}

void GameManager::GachaDraw(int GachaID, bool IsMultiDraw,
                            Then<const RedeemRewardResult&, const std::vector<NetworkItem>&, const std::vector<NetworkItem>&> OnSuccess,
                            Fail OnFail) {
    const auto take = [=](const GaChaReplyObj& reply) {
        LogInfo("Gacha After cost: [" + NetworkItemFactory::ParseItemsToString(reply.AfterCost) + "]");
        UISoundPlayer::Play(UISound::Gacha);
        Run(OnSuccess, reply.GachaResult, reply.GachaResult.ItemSentToMail(), reply.AfterCost);
    };
    NetworkManager::Instance->GaCha(Ask<GaChaReplyObj>(F::GaCha, "抽抽抽[" + ToText(GachaID) + "]", take, OnFail), GachaID, IsMultiDraw);
}

void GameManager::GachaAds(int GachaID, bool IsMulti, bool PayGold,
                           Then<const dbPlayerAdsDaily&, const RedeemRewardResult&, const std::vector<NetworkItem>&> OnSuccess,
                           Fail OnFail) {
    const auto take = [=, this](const GaChaAdsReplyObj& reply) {
        Show(GameChange::Diamonds);
        Run(OnSuccess, reply.adsReplyObj.playerAdsDaily.value_or(dbPlayerAdsDaily()), reply.GachaResult,
            reply.GachaResult.ItemSentToMail());
    };
    NetworkManager::Instance->GaCha_Ads(Ask<GaChaAdsReplyObj>(F::GaCha_Ads, "廣告抽", take, OnFail), GachaID, IsMulti, PayGold);
}

int GameManager::GetDailyAdsRemainCount(AdsUsage adsUsage, int UsageID, int& SecondRemain) const {
    SecondRemain = -1;
    NetworkManager& network = *NetworkManager::Instance;
    ServerData& data = network.serverData;
    const std::string key = Name(adsUsage) + (UsageID > 0 ? ToText(UsageID) : "");
    const dbAdsSetting* setting = Find(data.adssetting, key);
    if (!setting) {
        LogInfo("Ad Usage " + Name(adsUsage) + " ID " + ToText(UsageID) + " not found");
        return 0;
    }
    const dbPlayerAdsDaily& today = data.GetPlayerAdsDaily(setting->ADS_ID);
    const int remains = setting->GetRemainCount(today, data.GetActivingMonthCard(), network.GetServerTimeAction(), SecondRemain);
    const bool isUsedUp = setting->ADS_dailyLimit != -1 && today.GetDailyCount_AdsType() >= setting->ADS_dailyLimit;
    return isUsedUp ? 0 : remains;
}

void GameManager::UpdateGachaMarker() {
    int seconds = 0;
    const bool isReady = GetDailyAdsRemainCount(AdsUsage::GachaCost_Once, FreeGachaAdsUsageID, seconds) > 0 && seconds <= 0;
    Show(GameChange::FreeGacha, isReady);
}

}  // namespace sorvane
