#pragma once

#include <functional>
#include <optional>
#include <string>
#include <vector>

namespace sorvane {

struct StoreProduct {
    std::string ProductId, Title, Price, Description, Currency;
};

struct StorePurchase {
    std::string ProductId, OrderId;
    int State = 0;
    std::string Json, Signature;
};

// Selling for real money through the phone's store. On a desktop it starts, has no products, and
// refuses every purchase.
class StoreBilling {
public:
    virtual ~StoreBilling() = default;

    virtual void Init(const std::string& publicKey, std::function<void(bool ok, const std::string& error)> done);
    // Also brings Owned up to date. None when the store does not answer.
    virtual void RequestProducts(const std::vector<std::string>& appleIds, const std::vector<std::string>& androidIds,
                                 std::function<void(std::optional<std::vector<StoreProduct>>)> done);
    // The purchase, or none with the store's response code; 7 means that it is owned already.
    virtual void Buy(const std::string& productId, std::function<void(std::optional<StorePurchase>, int code)> done);
    virtual void Consume(const std::string& productId, std::function<void(bool ok, const std::string& message)> done);
    virtual void Acknowledge(const std::string& productId);
    virtual std::vector<StorePurchase> Owned();
};

}  // namespace sorvane
