#pragma once

#include <set>
#include <string>
#include <vector>

#include "engine/Behaviour.h"
#include "engine/Signal.h"
#include "engine/services/StoreBilling.h"
#include "foundation/Callback.h"
#include "foundation/OrderedMap.h"

namespace sorvane {

struct dbShopData;
enum class APIRequestFunc : int32_t;

// Buys for real money: the game server opens the purchase, the phone's store takes the payment, the server checks the
// receipt and grants the goods, and only then the store forgets the purchase. So nothing is lost when the game ends or the
// line goes on the way: what was paid is found when the player buys the same thing again, and goes on from there. What another
// account of this phone has paid for waits for that one.
// Failures are told here; who bought only hears of the success.
class IAPManager : public Behaviour {
public:
    static inline Ref<IAPManager> Instance;

    // What the store says of the products for sale: prices above all.
    OrderedMap<std::string, StoreProduct> androidProductDict;

    void OnFirstFrame() override { OnSceneLoad(); }
    void OnSceneLoad();
    void ForceInitStorePlugin(Done onSuccess, Done onFail);
    void ForceRequestProductData(const std::vector<dbShopData>& shopDatas, Done onComplete, Done onTimeOut);
    void TryRequestProductDataToStorePlugin(const std::vector<dbShopData>& shopDatas, Done onComplete);
    // One at a time: a later one takes the place of one that still waits. The action's flag tells that the goods went to the
    // mailbox.
    void PurchaseItemSequence(const dbShopData& shopData, Then<bool> onSuccess, const std::string& customData = {});
    // The player has logged out.
    void ForceQuit();

private:
    struct Purchase;

    void CollectProducts(const std::vector<dbShopData>& shopDatas);
    void TakeProducts();

    // The road of a purchase. Each of these goes on to its end.
    Task Buy(Purchase purchase);
    Task FinishPaid(Purchase purchase, Signal nothingPaid);
    Task Resume(Purchase purchase);
    Task Redeem(Purchase purchase);
    Task Receive(Purchase purchase, int buyID);
    Task Consume(std::string productID);
    template <class Reply, class Request>
    Task AskServer(APIRequestFunc func, Answer<Reply> answer, Request request);

    std::vector<std::string> androidProductID_;
    TaskHandle purchase_;
    // Orders whose goods the server grants after the log-in, and of which the player's records don't know yet.
    std::set<std::string> awaited_;
};

}  // namespace sorvane
