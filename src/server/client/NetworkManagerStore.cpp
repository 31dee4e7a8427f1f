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
    Send(std::move(listener), F::BuyShopRandomItem,
         BuyShopRandomItemRequest{
             .Kind = offer.Item.Type, .SRP_ID = offer.SRP_ID, .SRS_ID = playerRI.GetSRS_ID(offer.Item.Type), .Index = ShopItem_Index});
}
void NetworkManager::GetGaChaSchedule(Listener<GetGaChaScheduleReplyObj> listener) { Send(std::move(listener), F::GetGaChaSchedule); }
void NetworkManager::GaCha(Listener<GaChaReplyObj> listener, int GaChaID, bool Multi) {
    Send(std::move(listener), F::GaCha, {GaChaID, Multi});
}
void NetworkManager::GaCha_Ads(Listener<GaChaAdsReplyObj> listener, int GaChaID, bool Multi, bool UseGold) {
    Send(std::move(listener), F::GaCha_Ads, GaChaAdsRequest{.GaChaID = GaChaID, .Multi = Multi, .UseGold = UseGold});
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
static RedeemInAppProductRequest PaidWith(const PurchaseProductReceipt& receipt, const dbShopData& entry, const std::string& customData,
                                          const std::string& session) {
    return {.SHP_ID = entry.SHP_ID,
            .ProductID = receipt.productID,
            .Data = receipt.dataBase64,
            .OrderID = receipt.orderID,
            .Signature = receipt.signature,
            .CustomData = customData,
            .Session = session};
}
void NetworkManager::RedeemInAppProduct_Google(Listener<RedeemInAppProductReplyObj> listener, const dbShopData& shopData,
                                               const PurchaseProductReceipt& Receipt, const std::string& CustomData,
                                               const std::string& ServerSession) {
    Send(std::move(listener), F::RedeemInAppProduct_Google, PaidWith(Receipt, shopData, CustomData, ServerSession));
}
void NetworkManager::RedeemInAppProduct_Apple(Listener<RedeemInAppProductReplyObj> listener, const dbShopData& shopData,
                                              const PurchaseProductReceipt& Receipt, const std::string& CustomData,
                                              const std::string& ServerSession) {
    Send(std::move(listener), F::RedeemInAppProduct_Apple, PaidWith(Receipt, shopData, CustomData, ServerSession));
}
void NetworkManager::RedeemInAppProduct_Apple(Listener<RedeemInAppProductReplyObj> listener, const dbShopData& shopData,
                                              const std::string& CustomData, const PurchaseProductReceipt& Receipt) {
    Send(std::move(listener), F::RedeemInAppProduct_Apple,
         RedeemInAppProductOldRequest{.SHP_ID = shopData.SHP_ID,
                                      .CustomData = CustomData,
                                      .ProductID = Receipt.productID,
                                      .Data = Receipt.dataBase64,
                                      .OrderID = Receipt.orderID,
                                      .Signature = Receipt.signature});
}
void NetworkManager::GetInAppProductBuyStatus_X(Listener<IAPProductReplyObj> listener, int buy_id) {
    Send(std::move(listener), F::GetInAppProductBuyStatus, {buy_id});
}
void NetworkManager::ReclaimInAppProduct(Listener<IAPRECLAIMSTATUSReplyObj> listener, const std::string& order_id, int shopId,
                                         const std::string& product_id) {
    Send(std::move(listener), F::ReClaimInAppProduct,
         ReclaimInAppProductRequest{.SHP_ID = shopId, .ProductID = product_id, .OrderID = order_id});
}

// ---- replies that are more than a list of fields ----

// These two are one JSON text, in which "#" may stand.
void IAPListReplyObj::ParseJson(std::string_view payload) {
    IAPList = FromJson<std::vector<dbIAPList>>(payload).value_or(IAPList);
    Then([this](ServerData& data) { data.SetiAPLists(IAPList); });
}

void IAPRecordsReplyObj::ParseJson(std::string_view payload) {
    Inappbuy = FromJson<std::vector<dbInappBuy>>(payload).value_or(Inappbuy);
    Then([this](ServerData& data) { data.SetiAPRecords(Inappbuy); });
}

void IAPProductReplyObj::ParseStringArray(MessageFields& fields) {
    Take<PurchaseStatus>(fields);
    AttachementSentToMail = status == IAPSTATUS::REDEEMED_SendToMail;
    if (status != IAPSTATUS::REDEEMED && !AttachementSentToMail) return;
    Take<PurchasedEntry>(fields);
    Then([this](ServerData& data) {
        auto bought = std::find_if(data.ShopDatas.begin(), data.ShopDatas.end(), [&](const auto& entry) { return entry.SHP_ID == SHP_ID; });
        if (bought == data.ShopDatas.end()) throw JsonError("the store has no such entry");
        dbShopData = *bought;
        if (!AttachementSentToMail) data.ProcessNetworkItem(dbShopData.ATTACHMENT);
        data.AddShopDataPurchasedCount(SHP_ID, 1);
        data.AddShopEvent_Player_EventPoint(dbShopData.SHP_EventPoint);
    });
}

}  // namespace sorvane
