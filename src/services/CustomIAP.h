#pragma once

#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "engine/services/StoreBilling.h"
#include "foundation/Callback.h"
#include "server/client/PurchaseProductReceipt.h"

namespace sorvane {

// The phone's store as the game sees it, and what was last asked and received. IAPManager is its client.
class CustomIAP {
public:
    static constexpr int kPurchased = 1;     // such a state
    static constexpr int kAlreadyOwned = 7;  // the store's code for a purchase that was never consumed

    static inline bool init = false;       // the last initialisation succeeded
    static inline bool initfail = false;   // one has failed
    static inline bool requested = false;  // a product list was received
    static inline std::optional<std::vector<StoreProduct>> productList;

    // What came of a payment: the purchase, or the store's code.
    struct Payment {
        std::optional<StorePurchase> Purchase;
        int Code = 0;
    };

    static void Init(Done onSuccess, Then<const std::string&> onFail);
    static void InitCallback(Done onSuccess, Done onFail, bool success);
    // The action gets the list last held: none before the first answer.
    static void RequestProductData(const std::vector<std::string>& androidProductID, const std::vector<std::string>& iosProductID,
                                   Then<const std::optional<std::vector<StoreProduct>>&> postAction);
    static const StoreProduct* GetIAPProductInfo(const std::string& productID);
    // The store may tell of a failure first, and then of a success.
    static void PurchaseConsumableProduct(const std::string& productId, Then<const Payment&> onResult);
    // Without a callback it is tried up to four times, and then acknowledged.
    static void ConsumeProduct(const std::string& productid, Then<bool, const std::string&> consumeCallback = {});
    // What was bought and not consumed yet, as of the last product request.
    static std::vector<StorePurchase> androidPurchasedItems();
    // Such a purchase of this product, if it is paid.
    static std::optional<StorePurchase> PaidFor(const std::string& productID);
    static PurchaseProductReceipt ReceiptOf(const StorePurchase& purchase);
    static void Reset() { requested = false; }

private:
    static void ConsumeProductCallBack(const std::string& productid, int tryconsume, bool didSucceed, const std::string& error);
};

}  // namespace sorvane
