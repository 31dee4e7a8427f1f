/*
 * Passes purchases on to the engine's store service and keeps what it learns, the state of the
 * start and the product list, in static members. Init should come first, but a call made before it
 * is only noted in the log and still goes to the store. RequestProductData fills the list that
 * GetIAPProductInfo searches. What was bought is then consumed through ConsumeProduct, which tries
 * again by itself unless the caller brings a callback.
 */
#include "services/CustomIAP.h"

#include <algorithm>
#include <utility>

#include "engine/Engine.h"
#include "engine/services/Services.h"
#include "foundation/Base64.h"
#include "foundation/Log.h"
#include "foundation/NumberText.h"

namespace sorvane {

namespace {

StoreBilling& Store() { return *TheEngine().Services.Store; }

void LogUnlessReady() {
    if (!CustomIAP::init) LogInfo("IAP not Init yet");
}

}  // namespace

void CustomIAP::Init(Done onSuccess, Then<const std::string&> onFail) {
    // The key that the store gave to this application.
    Store().Init(TheEngine().Settings.GetString("store.publicKey"), [=](bool ok, const std::string& error) {
        InitCallback(
            onSuccess, [=] { Run(onFail, error); }, ok);
    });
}

void CustomIAP::InitCallback(Done onSuccess, Done onFail, bool success) {
    init = success;
    // Not cleared by a later success, so after a failed and then a good start both init and
    // initfail are true.
    if (!success) initfail = true;
    Run(success ? std::move(onSuccess) : std::move(onFail));
}

void CustomIAP::RequestProductData(const std::vector<std::string>& androidProductID, const std::vector<std::string>& iosProductID,
                                   Then<const std::optional<std::vector<StoreProduct>>&> postAction) {
    LogUnlessReady();
    Store().RequestProducts(iosProductID, androidProductID, [postAction](std::optional<std::vector<StoreProduct>> list) {
        // A failed request keeps the list of an earlier one, and postAction then gets that; it
        // gets none only if no request has succeeded yet.
        if (list) {
            requested = true;
            productList = std::move(list);
        }
        Run(postAction, productList);
    });
}

// The result points into productList, so it holds only until the next successful request replaces
// the list.
const StoreProduct* CustomIAP::GetIAPProductInfo(const std::string& productID) {
    if (!productList) return nullptr;
    const auto found = std::ranges::find(*productList, productID, &StoreProduct::ProductId);
    return found == productList->end() ? nullptr : &*found;
}

void CustomIAP::PurchaseConsumableProduct(const std::string& productId, Then<const Payment&> onResult) {
    LogUnlessReady();
    Store().Buy(productId, [onResult](std::optional<StorePurchase> bought, int code) { Run(onResult, Payment{std::move(bought), code}); });
}

void CustomIAP::ConsumeProduct(const std::string& productid, Then<bool, const std::string&> consumeCallback) {
    LogUnlessReady();
    // The callback is not run in this case.
    if (productid.empty()) return LogInfo("ConsumeProduct  error:: purchase object is null");
    // A caller's own callback replaces the default one, and with it the repeated tries and the
    // Acknowledge after success.
    Store().Consume(
        productid, consumeCallback ? std::move(consumeCallback) : [productid](bool didSucceed, const std::string& error) {
            ConsumeProductCallBack(productid, 0, didSucceed, error);
        });
}

void CustomIAP::ConsumeProductCallBack(const std::string& productid, int tryconsume, bool didSucceed, const std::string& error) {
    if (didSucceed) {
        Store().Acknowledge(productid);
        return LogInfo("ConsumeProduct  Completed");
    }
    LogInfo("ConsumeProduct " + ToText(tryconsume) + " " + error);
    if (error.find('8') != std::string::npos) return;  // the store will never consume it
    // The first answer comes with tryconsume 0. Failures at 0, 1 and 2 each ask again, and the one
    // at 3 ends it, so the store is asked four times at most.
    if (tryconsume > 2) return LogInfo("ConsumeProduct Failed");
    Store().Consume(productid,
                    [=](bool ok, const std::string& message) { ConsumeProductCallBack(productid, tryconsume + 1, ok, message); });
}

std::vector<StorePurchase> CustomIAP::androidPurchasedItems() { return Store().Owned(); }

// Gives the first owned purchase of this product whose state is kPurchased; those in another state
// are passed over.
std::optional<StorePurchase> CustomIAP::PaidFor(const std::string& productID) {
    for (const StorePurchase& each : androidPurchasedItems())
        if (each.ProductId == productID && each.State == kPurchased) return each;
    return std::nullopt;
}

PurchaseProductReceipt CustomIAP::ReceiptOf(const StorePurchase& purchase) {
    // Only the purchase's JSON is put into Base64; the signature goes along as the store gave it.
    return {purchase.ProductId, purchase.OrderId, ToBase64(purchase.Json), purchase.Signature};
}

}  // namespace sorvane
