#include <algorithm>

#include "server/client/NetworkManager.h"
#include "server/client/PurchaseProductReceipt.h"
#include "server/client/StoreReplies.h"

// Requests of the store, the gacha, purchases for real money, adverts and stamina.

namespace sorvane {

using F = APIRequestFunc;

void NetworkManager::GetShopItemList(Listener<GetShopItemListReplyObj> listener) { Send(std::move(listener), F::GetShopItemList); }
void NetworkManager::BuyShopItem(Listener<BuyShopItemReplyObj> listener, int SHP_ID) {
    Send(std::move(listener), F::BuyShopItem, {SHP_ID});
}
void NetworkManager::RedeemShopEventPointReward(Listener<RedeemShopEventPointRewardReplyObj> listener, int SPE_GROUPID, int SPE_SubIndex) {
    Send(std::move(listener), F::RedeemShopEventPointReward, {SPE_GROUPID, SPE_SubIndex});
}
void NetworkManager::BuyShopRandomItem(Listener<BuyShopRandomItemReplyObj> listener, const dbShopRandomItem_Player& playerRI,
                                       int ShopItem_Index) {
    if (!listener) return;
    const dbShopRandomItemProportion& offer = playerRI.ShopItemList.at(ShopItem_Index);
    if (offer.Item.HaveError()) {
        BuyShopRandomItemReplyObj reply;
        reply.Result = ResultEnum::Fail;
        reply.Error = APIError::ItemNotOpenToBuy;
        return listener(reply);
    }
    Send(std::move(listener), F::BuyShopRandomItem, {offer.Item.Type, offer.SRP_ID, playerRI.GetSRS_ID(offer.Item.Type), ShopItem_Index});
}
void NetworkManager::GetGaChaSchedule(Listener<GetGaChaScheduleReplyObj> listener) { Send(std::move(listener), F::GetGaChaSchedule); }
void NetworkManager::GaCha(Listener<GaChaReplyObj> listener, int GaChaID, bool Multi) {
    Send(std::move(listener), F::GaCha, {GaChaID, Multi});
}
void NetworkManager::GaCha_Ads(Listener<GaChaAdsReplyObj> listener, int GaChaID, bool Multi, bool UseGold) {
    Send(std::move(listener), F::GaCha_Ads, {GaChaID, Multi, UseGold});
}
void NetworkManager::RecoverStamina_byItem(Listener<RecoverStamina_byItemReplyObj> listener, int item_id, int useamount) {
    Send(std::move(listener), F::RecoverStamina_byItem, {item_id, useamount});
}
void NetworkManager::RecoverStamina_byGold(Listener<RecoverStamina_byGoldReplyObj> listener, int useamount) {
    Send(std::move(listener), F::RecoverStamina_byGold, {useamount});
}
void NetworkManager::BuyItem_ItemBox(Listener<BuyItem_ItemBoxReplyObj> listener, int item_id, int amount) {
    Send(std::move(listener), F::BuyItem_ItemBox, {item_id, amount});
}
void NetworkManager::RecoverStamina_Ads(Listener<RecoverStamina_AdsReplyObj> listener, bool UseGold) {
    Send(std::move(listener), F::RecoverStamina_Ads, {UseGold});
}
void NetworkManager::RandomAds_RandomItem(Listener<RandomAds_RadnomItemReplyObj> listener, int randomcondition, bool useGold) {
    Send(std::move(listener), F::RandomAds_RandomItem, {randomcondition, useGold});
}

// ---- purchases for real money ----

void NetworkManager::GetIAPList(Listener<IAPListReplyObj> listener) { Send(std::move(listener), F::GetIAPList); }
void NetworkManager::GetIAPRecords(Listener<IAPRecordsReplyObj> listener) { Send(std::move(listener), F::GetIAPRecords); }
void NetworkManager::RequestInAppProductPurchase(Listener<RequestInAppProductPurchaseReplyObj> listener, int shp_id) {
    Send(std::move(listener), F::RequestInAppProductPurchase, {shp_id, IAPPlatformEnum::GOOGLEPLAY});
}
void NetworkManager::RedeemInAppProduct_Google(Listener<RedeemInAppProductReplyObj> listener, const dbShopData& shopData,
                                               const PurchaseProductReceipt& Receipt, const std::string& CustomData,
                                               const std::string& ServerSession) {
    Send(std::move(listener), F::RedeemInAppProduct_Google,
         {shopData.SHP_ID, Receipt.productID, Receipt.dataBase64, Receipt.orderID, Receipt.signature, CustomData, ServerSession});
}
void NetworkManager::RedeemInAppProduct_Apple(Listener<RedeemInAppProductReplyObj> listener, const dbShopData& shopData,
                                              const PurchaseProductReceipt& Receipt, const std::string& CustomData,
                                              const std::string& ServerSession) {
    Send(std::move(listener), F::RedeemInAppProduct_Apple,
         {shopData.SHP_ID, Receipt.productID, Receipt.dataBase64, Receipt.orderID, Receipt.signature, CustomData, ServerSession});
}
void NetworkManager::RedeemInAppProduct_Apple(Listener<RedeemInAppProductReplyObj> listener, const dbShopData& shopData,
                                              const std::string& CustomData, const PurchaseProductReceipt& Receipt) {
    Send(std::move(listener), F::RedeemInAppProduct_Apple,
         {shopData.SHP_ID, CustomData, Receipt.productID, Receipt.dataBase64, Receipt.orderID, Receipt.signature});
}
void NetworkManager::GetInAppProductBuyStatus_X(Listener<IAPProductReplyObj> listener, int buy_id) {
    Send(std::move(listener), F::GetInAppProductBuyStatus, {buy_id});
}
void NetworkManager::ReclaimInAppProduct(Listener<IAPRECLAIMSTATUSReplyObj> listener, const std::string& order_id, int shopId,
                                         const std::string& product_id) {
    Send(std::move(listener), F::ReClaimInAppProduct, {shopId, product_id, order_id});
}

// ---- what the replies hold and change ----

namespace {

// Balances after a payment; one that cannot be read makes the whole reply unreadable.
void ReadBalances(ReplyFields& fields, std::vector<NetworkItem>& balances) {
    fields.Read(balances);
    for (const NetworkItem& balance : balances)
        if (balance.HaveError()) throw JsonError("a balance is malformed");
}

}  // namespace

void GetShopItemListReplyObj::ParseStringArray(ReplyFields& fields) {
    std::vector<dbShopPlayerPurchasedCount> counts;
    fields.Read(ShopDatas, counts, ShopEvents, ShopEvents_player);
    for (const dbShopPlayerPurchasedCount& count : counts)
        if (!PurchasedCounts.emplace(count.SHP_ID, count).second) throw JsonError("two counts of one entry of the store");
    Then([this](ServerData& data) {
        data.SetShopData(ShopDatas, PurchasedCounts);
        data.SetShopEvent(ShopEvents);
        data.SetShopEvent_Player(ShopEvents_player);
    });
}

void BuyShopItemReplyObj::ParseStringArray(ReplyFields& fields) {
    fields.Read(SHP_ID, ATTACHMENT, PurchasedCount);
    ReadBalances(fields, AfterCost);
    Reward_RedeemFail = ATTACHMENT.ItemSentToMail();
    Then([this](ServerData& data) {
        data.SyncNetworkItemAmount(AfterCost);
        data.ProcessNetworkItem(ATTACHMENT.GetProcessedItem(false));
        data.UpdateShopDataPurchasedCount(SHP_ID, PurchasedCount);
    });
}

void RedeemShopEventPointRewardReplyObj::ParseStringArray(ReplyFields& fields) {
    fields.Read(Current, ATTACHMENT);
    if (fields.HasMore()) fields.Read(NewShopEvent);
    Reward_RedeemFail = ATTACHMENT.ItemSentToMail();
    Then([this](ServerData& data) {
        data.ProcessNetworkItem(ATTACHMENT.GetProcessedItem(false));
        data.UpdateShopEvent_Player(Current);
        if (NewShopEvent) data.AddShopEvent(*NewShopEvent);
    });
}

void BuyShopRandomItemReplyObj::ParseStringArray(ReplyFields& fields) {
    fields.Read(ATTACHMENT, AfterCost_Gold, AfterCost_FreeGold, PurchasedIndex);
    Reward_RedeemFail = ATTACHMENT.ItemSentToMail();
    Then([this](ServerData& data) {
        data.ProcessNetworkItem(ATTACHMENT.GetProcessedItem(false));
        data.ShopRandomItem_Player.SetPurchased(PurchasedIndex);
        data.SetGold(AfterCost_Gold);
        data.SetFreeGold(AfterCost_FreeGold);
    });
}

void GetGaChaScheduleReplyObj::ParseStringArray(ReplyFields& fields) {
    fields.Read(Schedule);
    Then([this](ServerData& data) { data.SetGachaSchedule(Schedule); });
}

void GaChaReplyObj::ParseStringArray(ReplyFields& fields) {
    ReadBalances(fields, AfterCost);
    fields.Read(GachaResult);
    GachaResult_SendToMail = GachaResult.ItemSentToMail();
    Then([this](ServerData& data) {
        data.ProcessNetworkItem(GachaResult.GetProcessedItem(false));
        data.SyncNetworkItemAmount(AfterCost);
    });
}

void GaChaAdsReplyObj::ParseStringArray(ReplyFields& fields) {
    fields.Read(GachaResult);
    Then([this](ServerData& data) { data.ProcessNetworkItem(GachaResult.GetProcessedItem(false)); });
    ReadAdverts(fields, adsReplyObj);
}

void RandomAds_RadnomItemReplyObj::ParseStringArray(ReplyFields& fields) {
    fields.Need(2);
    fields.Read(redeemReward);
    Then([this](ServerData& data) { data.ProcessNetworkItem(redeemReward.GetProcessedItem(false)); });
    ReadAdverts(fields, adsReplyobj);
}

void RecoverStamina_byItemReplyObj::ParseStringArray(ReplyFields& fields) {
    fields.Read(Item_ID, Item_RemainAmount, NextFullStaminaTime.Ticks, overamount);
    Then([this](ServerData& data) {
        data.SetStamina(NextFullStaminaTime, overamount);
        data.SyncPlayerItemAmount(Item_ID, Item_RemainAmount);
    });
}

void RecoverStamina_byGoldReplyObj::ParseStringArray(ReplyFields& fields) {
    fields.Read(RemainGold, RemainFreeGold, NextFullStaminaTime.Ticks, overamount);
    Then([this](ServerData& data) {
        data.SetGold(RemainGold);
        data.SetFreeGold(RemainFreeGold);
        data.SetStamina(NextFullStaminaTime, overamount);
    });
}

void RecoverStamina_AdsReplyObj::ParseStringArray(ReplyFields& fields) {
    fields.Read(NextFullStaminaTime.Ticks, overamount);
    ReadAdverts(fields, adsReplyobj);
    Then([this](ServerData& data) { data.SetStamina(NextFullStaminaTime, overamount); });
}

void BuyItem_ItemBoxReplyObj::ApplyField() {
    Item_ID = values.at(0), Item_RemainAmount = values.at(1);
    RemainFreeGold = values.at(2), RemainGold = values.at(3);
    Then([this](ServerData& data) {
        data.SyncPlayerItemAmount(Item_ID, Item_RemainAmount);
        data.SetFreeGold(RemainFreeGold);
        data.SetGold(RemainGold);
    });
}

// These two are one JSON text, in which "#" may stand.
void IAPListReplyObj::ParseJson(std::string_view payload) {
    IAPList = FromJson<std::vector<dbIAPList>>(payload).value_or(IAPList);
    Then([this](ServerData& data) { data.SetiAPLists(IAPList); });
}

void IAPRecordsReplyObj::ParseJson(std::string_view payload) {
    Inappbuy = FromJson<std::vector<dbInappBuy>>(payload).value_or(Inappbuy);
    Then([this](ServerData& data) { data.SetiAPRecords(Inappbuy); });
}

void IAPProductReplyObj::ParseStringArray(ReplyFields& fields) {
    fields.Read(status);
    AttachementSentToMail = status == IAPSTATUS::REDEEMED_SendToMail;
    if (status != IAPSTATUS::REDEEMED && !AttachementSentToMail) return;
    fields.Read(SHP_ID, CustomParameter);
    Then([this](ServerData& data) {
        auto bought = std::find_if(data.ShopDatas.begin(), data.ShopDatas.end(), [&](const auto& entry) { return entry.SHP_ID == SHP_ID; });
        if (bought == data.ShopDatas.end()) throw JsonError("the store has no such entry");
        dbShopData = *bought;
        if (!AttachementSentToMail) data.ProcessNetworkItem(dbShopData.ATTACHMENT);
        data.AddShopDataPurchasedCount(SHP_ID, 1);
        data.AddShopEvent_Player_EventPoint(dbShopData.SHP_EventPoint);
    });
}

void IAPRECLAIMSTATUSReplyObj::ParseStringArray(ReplyFields& fields) {
    int status = 0;
    fields.Read(status, buy_auto_id, SeverSession);
    value = static_cast<IAPRECLAIMSTATUS>(status);
}

}  // namespace sorvane
