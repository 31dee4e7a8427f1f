/*
 * Sends the requests of the store, the gacha, adverts, stamina and real-money purchases. Most
 * methods forward their arguments, but a random shop offer is checked locally first. A purchase is
 * requested, redeemed with the receipt of the platform's store, and can be queried or reclaimed
 * later. The parsers at the end store the product and purchase lists, and book a finished purchase
 * in ServerData.
 */
#include <algorithm>

#include "model/APIRequestFunc.h"
#include "server/client/NetworkManager.h"
#include "server/client/PurchaseProductReceipt.h"
#include "server/client/StoreReplies.h"

// Requests of the store, the gacha, purchases for real money, adverts and stamina.

namespace sorvane {

using F = APIRequestFunc;

void NetworkManager::GetShopItemList(Listener<GetShopItemListReplyObj> listener) { Send(std::move(listener), F::GetShopItemList); }
void NetworkManager::BuyShopItem(Listener<BuyShopItemReplyObj> listener, int shpID) { Send(std::move(listener), F::BuyShopItem, {shpID}); }
void NetworkManager::RedeemShopEventPointReward(Listener<RedeemShopEventPointRewardReplyObj> listener, int speGroupID, int speSubIndex) {
    Send(std::move(listener), F::RedeemShopEventPointReward, {speGroupID, speSubIndex});
}
void NetworkManager::BuyShopRandomItem(Listener<BuyShopRandomItemReplyObj> listener, const dbShopRandomItem_Player& playerRI,
                                       int shopItemIndex) {
    // The failure below calls the listener directly, without Send, so an empty one has to be
    // caught first. Without a listener nothing is bought.
    if (!listener) return;
    // An index outside the list makes at() throw, and no request is sent.
    const dbShopRandomItemProportion& offer = playerRI.ShopItemList.at(shopItemIndex);
    // An offer with an error is answered here with Fail and ItemNotOpenToBuy. The listener then
    // runs before this method returns, so callers must be ready for an immediate answer.
    if (offer.Item.HaveError()) {
        BuyShopRandomItemReplyObj reply;
        reply.Result = ResultEnum::Fail;
        reply.Error = APIError::ItemNotOpenToBuy;
        return listener(reply);
    }
    // The server gets the place of the offer and its ids, not the item itself. SRS_ID is looked up
    // by the offer's type, so Kind and SRS_ID must come from the same entry.
    Send(std::move(listener), F::BuyShopRandomItem,
         BuyShopRandomItemRequest{
             .Kind = offer.Item.Type, .SRP_ID = offer.SRP_ID, .SRS_ID = playerRI.GetSRS_ID(offer.Item.Type), .Index = shopItemIndex});
}
void NetworkManager::GetGaChaSchedule(Listener<GetGaChaScheduleReplyObj> listener) { Send(std::move(listener), F::GetGaChaSchedule); }
void NetworkManager::GaCha(Listener<GaChaReplyObj> listener, int gaChaID, bool multi) {
    Send(std::move(listener), F::GaCha, {gaChaID, multi});
}
void NetworkManager::GaCha_Ads(Listener<GaChaAdsReplyObj> listener, int gaChaID, bool multi, bool useGold) {
    // Multi and UseGold are both bools, so they are set by name.
    Send(std::move(listener), F::GaCha_Ads, GaChaAdsRequest{.GaChaID = gaChaID, .Multi = multi, .UseGold = useGold});
}
void NetworkManager::RecoverStamina_byItem(Listener<RecoverStamina_byItemReplyObj> listener, int itemID, int useamount) {
    Send(std::move(listener), F::RecoverStamina_byItem, {itemID, useamount});
}
void NetworkManager::RecoverStamina_byGold(Listener<RecoverStamina_byGoldReplyObj> listener, int useamount) {
    Send(std::move(listener), F::RecoverStamina_byGold, {useamount});
}
void NetworkManager::BuyItem_ItemBox(Listener<BuyItem_ItemBoxReplyObj> listener, int itemID, int amount) {
    Send(std::move(listener), F::BuyItem_ItemBox, {itemID, amount});
}
void NetworkManager::RecoverStamina_Ads(Listener<RecoverStamina_AdsReplyObj> listener, bool useGold) {
    Send(std::move(listener), F::RecoverStamina_Ads, {useGold});
}
void NetworkManager::RandomAds_RandomItem(Listener<RandomAds_RadnomItemReplyObj> listener, int randomcondition, bool useGold) {
    Send(std::move(listener), F::RandomAds_RandomItem, {randomcondition, useGold});
}

// ---- purchases for real money ----

void NetworkManager::GetIAPList(Listener<IAPListReplyObj> listener) { Send(std::move(listener), F::GetIAPList); }
void NetworkManager::GetIAPRecords(Listener<IAPRecordsReplyObj> listener) { Send(std::move(listener), F::GetIAPRecords); }
void NetworkManager::RequestInAppProductPurchase(Listener<RequestInAppProductPurchaseReplyObj> listener, int shpID) {
    // The platform is fixed to Google Play in this method, whatever platform the caller runs on.
    Send(std::move(listener), F::RequestInAppProductPurchase, {shpID, IAPPlatformEnum::GOOGLEPLAY});
}
// Builds the request that the Google method and the Apple method with a session share. The entry
// gives the shop id, while the product, order, data and signature come from the receipt, so both
// must belong to the same purchase.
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
                                               const PurchaseProductReceipt& receipt, const std::string& customData,
                                               const std::string& serverSession) {
    Send(std::move(listener), F::RedeemInAppProduct_Google, PaidWith(receipt, shopData, customData, serverSession));
}
void NetworkManager::RedeemInAppProduct_Apple(Listener<RedeemInAppProductReplyObj> listener, const dbShopData& shopData,
                                              const PurchaseProductReceipt& receipt, const std::string& customData,
                                              const std::string& serverSession) {
    Send(std::move(listener), F::RedeemInAppProduct_Apple, PaidWith(receipt, shopData, customData, serverSession));
}
// This overload has no session and sends the older request form under the same function code as
// the one above. The two differ in the order of the receipt and the custom data, so the argument
// order decides which form is sent.
void NetworkManager::RedeemInAppProduct_Apple(Listener<RedeemInAppProductReplyObj> listener, const dbShopData& shopData,
                                              const std::string& customData, const PurchaseProductReceipt& receipt) {
    Send(std::move(listener), F::RedeemInAppProduct_Apple,
         RedeemInAppProductOldRequest{.SHP_ID = shopData.SHP_ID,
                                      .CustomData = customData,
                                      .ProductID = receipt.productID,
                                      .Data = receipt.dataBase64,
                                      .OrderID = receipt.orderID,
                                      .Signature = receipt.signature});
}
void NetworkManager::GetInAppProductBuyStatus_X(Listener<IAPProductReplyObj> listener, int buyID) {
    // Asks by the purchase's id. The answer is read by IAPProductReplyObj, which also books the
    // purchase if it is finished.
    Send(std::move(listener), F::GetInAppProductBuyStatus, {buyID});
}
void NetworkManager::ReclaimInAppProduct(Listener<IAPRECLAIMSTATUSReplyObj> listener, const std::string& orderID, int shopId,
                                         const std::string& productID) {
    // Needs no receipt: the order, the shop entry and the product are enough to name the purchase.
    Send(std::move(listener), F::ReClaimInAppProduct,
         ReclaimInAppProductRequest{.SHP_ID = shopId, .ProductID = productID, .OrderID = orderID});
}

// ---- replies that are more than a list of fields ----

// These two are one JSON text, in which "#" may stand.
void IAPListReplyObj::ParseJson(std::string_view payload) {
    // If the text cannot be parsed, the list keeps the value it had, and that value is what gets
    // stored.
    IAPList = FromJson<std::vector<dbIAPList>>(payload).value_or(IAPList);
    Then([this](ServerData& data) { data.SetiAPLists(IAPList); });
}

void IAPRecordsReplyObj::ParseJson(std::string_view payload) {
    // Falls back in the same way as the product list above.
    Inappbuy = FromJson<std::vector<dbInappBuy>>(payload).value_or(Inappbuy);
    Then([this](ServerData& data) { data.SetiAPRecords(Inappbuy); });
}

void IAPProductReplyObj::ParseStringArray(MessageFields& fields) {
    // The reply is read in two parts, because the status decides whether the second part is read
    // at all.
    Take<PurchaseStatus>(fields);
    AttachementSentToMail = status == IAPSTATUS::REDEEMED_SendToMail;
    // With any other status the method ends here: the entry is not read and ServerData stays
    // unchanged.
    if (status != IAPSTATUS::REDEEMED && !AttachementSentToMail) return;
    Take<PurchasedEntry>(fields);
    Then([this](ServerData& data) {
        auto bought = std::find_if(data.ShopDatas.begin(), data.ShopDatas.end(), [&](const auto& entry) { return entry.SHP_ID == SHP_ID; });
        // Comes before the first change, so an unknown entry adds neither items nor counts.
        if (bought == data.ShopDatas.end()) throw JsonError("the store has no such entry");
        // The entry is copied, so the steps below do not depend on the iterator while the store
        // data changes.
        dbShopData = *bought;
        // Items sent by mail are not added here, or the player would get them once now and again
        // from the mail. The purchase count and the event points go up in both cases: an entry
        // worth 50 points adds 50 either way.
        if (!AttachementSentToMail) data.ProcessNetworkItem(dbShopData.ATTACHMENT);
        data.AddShopDataPurchasedCount(SHP_ID, 1);
        data.AddShopEvent_Player_EventPoint(dbShopData.SHP_EventPoint);
    });
}

}  // namespace sorvane
