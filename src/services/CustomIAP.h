#pragma once

#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "engine/services/StoreBilling.h"
#include "foundation/Callback.h"
#include "server/client/PurchaseProductReceipt.h"

namespace sorvane {

// The phone's store as the game sees it: what was last asked and received, and the two callbacks through which a
// purchase reports. IAPManager is its client.
class CustomIAP {
public:
    static constexpr int kPurchased = 1;     // such a state
    static constexpr int kAlreadyOwned = 7;  // the store's code for a purchase that was never consumed

    static inline bool init = false;       // the last initialisation succeeded
    static inline bool initfail = false;   // one has failed
    static inline bool requested = false;  // a product list was received
    static inline std::optional<std::vector<StoreProduct>> productList;
    static inline std::string productid;  // of the last purchase begun
    static inline std::optional<StorePurchase> purchase;

    // The result for the player: true, or false with the store's code.
    static inline Then<bool, const std::string&> UICallBack;
    // The receipt for the server. It goes out before the player hears of the success.
    static inline Then<const PurchaseProductReceipt&> VerifyAction;

    static void Init(Done OnSuccess, Then<const std::string&> OnFail);
    // The action gets the list last held: none before the first answer.
    static void RequestProductData(const std::vector<std::string>& androidProductID, const std::vector<std::string>& iosProductID,
                                   Then<const std::optional<std::vector<StoreProduct>>&> postAction);
    static const StoreProduct* GetIAPProductInfo(const std::string& productID);
    static void PurchaseConsumableProduct(const std::string& productId);
    // Without a callback it is tried up to four times, and then acknowledged.
    static void ConsumeProduct(const std::string& productid, Then<bool, const std::string&> ConsumeCallback = {});
    static std::vector<StorePurchase> androidPurchasedItems();
    static PurchaseProductReceipt ReceiptOf(const StorePurchase& purchase);
    static void Reset() { requested = false; }

private:
    static void ConsumeProductCallBack(const std::string& productid, int tryconsume, bool didSucceed, const std::string& error);
};

}  // namespace sorvane
