#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/Behaviour.h"
#include "engine/services/StoreBilling.h"
#include "foundation/Callback.h"
#include "foundation/OrderedMap.h"

namespace sorvane {

struct PurchaseProductReceipt;
struct RedeemInAppProductReplyObj;
struct dbShopData;

// Buys for real money: the game server opens the purchase, the phone's store takes the payment, the server checks the
// receipt and grants the goods, the store forgets the purchase. What was paid and never finished is found when the player
// buys the same thing again. Failures are told here; who bought only hears of the success.
class IAPManager : public Behaviour {
public:
    static inline Ref<IAPManager> Instance;

    // What the store says of the products for sale: prices above all.
    OrderedMap<std::string, StoreProduct> androidProductDict;

    void OnFirstFrame() override { OnSceneLoad(); }
    void OnSceneLoad();
    void ForceInitStorePlugin(Done OnSuccess, Done OnFail);
    void ForceRequestProductData(const std::vector<dbShopData>& ShopDatas, Done OnComplete, Done OnTimeOut);
    void TryRequestProductDataToStorePlugin(const std::vector<dbShopData>& ShopDatas, Done OnComplete);
    // The action's flag tells that the goods went to the mailbox.
    void PurchaseItemSequence(const dbShopData& shopData, Then<bool> OnSuccess, const std::string& CustomData = {});

private:
    // One purchase, from the player's tap to the goods. A later one doesn't touch it.
    struct Purchase;
    using PurchaseRef = std::shared_ptr<Purchase>;

    void CollectProducts(const std::vector<dbShopData>& ShopDatas);
    void TakeProducts();
    void FindOwned(PurchaseRef purchase, Then<bool> next);
    void ExecutePurchase(PurchaseRef purchase);
    void OnStoreFailure(PurchaseRef purchase, const std::string& code);
    void Redeem(PurchaseRef purchase, bool IsReclaim);
    void ConsumeUntilSuccess(PurchaseRef purchase, int failures, Done next);
    void StartPoll(PurchaseRef purchase, int buyID);
    Task LoopCheckIAPStatus(PurchaseRef purchase, int buyID);
    void AskForStatus(PurchaseRef purchase, int buyID);
    void OnFoundPending(PurchaseRef purchase);
    void Reclaim(PurchaseRef purchase);
    void End(PurchaseRef purchase, const std::string& line, bool mayContactUs);

    std::vector<std::string> androidProductID_;
    TaskHandle delayedError_;
};

}  // namespace sorvane
