#pragma once

#include <string>

namespace sorvane {

// What the platform's store gave for a purchase. The game server checks it; the client only passes it on.
struct PurchaseProductReceipt {
    std::string productID, orderID;
    std::string dataBase64;  // the store's record of the purchase
    std::string signature;
};

}  // namespace sorvane
