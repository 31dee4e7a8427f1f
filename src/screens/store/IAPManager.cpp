#include "screens/store/IAPManager.h"

#include <algorithm>
#include <optional>
#include <utility>

#include "engine/Engine.h"
#include "engine/services/Services.h"
#include "foundation/Log.h"
#include "foundation/NumberText.h"
#include "game/GameManager.h"
#include "server/client/NetworkManager.h"
#include "server/client/StoreReplies.h"
#include "server/records/ShopRecords.h"
#include "services/CustomIAP.h"
#include "tables/GameText.h"
#include "tables/Localization.h"
#include "ui/LoadPanel.h"
#include "ui/Popup.h"

namespace sorvane {

namespace {

using F = APIRequestFunc;
using Key = LocalizationKeys;

constexpr int kStatusRequests = 12, kConsumeAttempts = 4;
constexpr float kStatusInterval = 5;

std::string ErrorNumber(APIError error) { return ToText(static_cast<int>(error)); }
std::string FuncNumber(F func) { return ToText(static_cast<int>(func)); }

// The player can only answer what nothing covers.
void Tell(const std::string& header, const std::string& text, Done then = {}, bool isLong = false) {
    LoadPanel::OnLoadingEnd();
    Popup::PopupMessage(header, text, std::move(then), true, isLong);
}

void ShowLoading(Key header, bool forceLabel = false) { LoadPanel::StartLoadingPanel("", Localization::Get(header), true, forceLabel); }

}  // namespace

struct IAPManager::Purchase {
    dbShopData Item;
    std::string CustomData, ServerSession;
    PurchaseProductReceipt Receipt;
    int StatusRequests = 0;
    bool IsAsking = false;  // for the status
    Then<bool> OnSuccess;
    TaskHandle Poll;
};

void IAPManager::OnSceneLoad() {
    if (!CustomIAP::init)
        CustomIAP::Init([] { LogInfo("IAP Init success"); }, [](const std::string& error) { LogInfo("IAP Init fail " + error); });
}

// ---- the store and its products ----

void IAPManager::ForceInitStorePlugin(Done OnSuccess, Done OnFail) {
    if (CustomIAP::init) return Run(std::move(OnSuccess));
    GameManager::Instance->NewLoopProccess([](Done success, FailText fail) { CustomIAP::Init(std::move(success), std::move(fail)); },
                                           std::move(OnSuccess), [OnFail](const std::string&) { Run(OnFail); }, OnFail, false);
}

void IAPManager::CollectProducts(const std::vector<dbShopData>& ShopDatas) {
    androidProductID_.clear();
    for (const dbShopData& entry : ShopDatas)
        for (const std::string& id : {entry.GOOGLE_PID, entry.GOOGLE_PID_Original})
            if (!id.empty()) androidProductID_.push_back(id);
}

void IAPManager::TakeProducts() {
    androidProductDict.clear();
    for (const StoreProduct& product : CustomIAP::productList.value_or(std::vector<StoreProduct>())) {
        if (std::ranges::count(androidProductID_, product.ProductId))
            androidProductDict[product.ProductId] = product;
        else
            LogInfo("Unknown product " + product.ProductId);
    }
    LoadPanel::OnLoadingEnd();
}

void IAPManager::ForceRequestProductData(const std::vector<dbShopData>& ShopDatas, Done OnComplete, Done OnTimeOut) {
    LoadPanel::StartLoadingPanel("", "商品價格資料");
    CollectProducts(ShopDatas);
    GameManager::Instance->NewLoopProccess(
        [self = Ref<IAPManager>(*this)](Done success, FailText) {
            if (!self) return;
            CustomIAP::RequestProductData(self->androidProductID_, {}, self->WhileHere([self, success](const auto&) {
                self->TakeProducts();
                Run(success);
            }));
        },
        std::move(OnComplete), [OnTimeOut](const std::string&) { Run(OnTimeOut); }, OnTimeOut, false);
}

void IAPManager::TryRequestProductDataToStorePlugin(const std::vector<dbShopData>& ShopDatas, Done OnComplete) {
    CollectProducts(ShopDatas);
    CustomIAP::RequestProductData(androidProductID_, {}, WhileHere([this, OnComplete](const auto&) {
                                      TakeProducts();
                                      Run(OnComplete);
                                  }));
}

// ---- a purchase ----

void IAPManager::PurchaseItemSequence(const dbShopData& shopData, Then<bool> OnSuccess, const std::string& CustomData) {
    ShowLoading(Key::IAP_CheckPendingTransactions);
    const auto purchase =
        std::make_shared<Purchase>(Purchase{.Item = shopData, .CustomData = CustomData, .OnSuccess = std::move(OnSuccess)});
    FindOwned(purchase, [=, this](bool isOwned) {
        if (isOwned) return OnFoundPending(purchase);
        ShowLoading(Key::IAP_ProcessingTransaction, true);
        ExecutePurchase(purchase);
    });
}

// Whether the player has paid for this product before and never got it.
void IAPManager::FindOwned(PurchaseRef purchase, Then<bool> next) {
    TheEngine().Services.Store->RequestProducts(
        {}, androidProductID_, WhileHere([=, this](const auto& products) {
            if (!products) return End(purchase, "Error Code: (7)", true);
            for (const StorePurchase& owned : CustomIAP::androidPurchasedItems())
                if (owned.ProductId == purchase->Item.GOOGLE_PID && owned.State == CustomIAP::kPurchased) {
                    purchase->Receipt = CustomIAP::ReceiptOf(owned);
                    return Run(next, true);
                }
            Run(next, false);
        }));
}

void IAPManager::ExecutePurchase(PurchaseRef purchase) {
    delayedError_.Stop();
    CustomIAP::VerifyAction = WhileHere([=, this](const PurchaseProductReceipt& receipt) {
        purchase->Receipt = receipt;
        Redeem(purchase, false);
    });
    CustomIAP::UICallBack = WhileHere([=, this](bool ok, const std::string& code) {
        delayedError_.Stop();
        if (!ok) OnStoreFailure(purchase, code);
    });
    NetworkManager::Instance->RequestInAppProductPurchase(
        WhileHere([=, this](const RequestInAppProductPurchaseReplyObj& reply) {
            if (reply.Result != ResultEnum::Success) {
                if (reply.Error == APIError::NoError) return End(purchase, Localization::Get(Key::IAP_PurchaseFail), false);
                return End(purchase, Localization::Get("交易Error:") + GameText::APIFuncError(F::RequestInAppProductPurchase, reply.Error),
                           true);
            }
            purchase->ServerSession = reply.Session;
            CustomIAP::PurchaseConsumableProduct(purchase->Item.GOOGLE_PID);
        }),
        purchase->Item.SHP_ID);
}

void IAPManager::OnStoreFailure(PurchaseRef purchase, const std::string& code) {
    if (code == ToText(CustomIAP::kAlreadyOwned))
        return Tell("", Localization::Get(Key::IAP_UnfinishedTransactionFound), WhileHere([=, this] {
                        ShowLoading(Key::IAP_CheckPendingTransactions);
                        FindOwned(purchase, [=, this](bool isOwned) {
                            if (isOwned) return OnFoundPending(purchase);
                            Tell("", Localization::Get(Key::IAP_TransactionProcessed));
                        });
                    }));
    // A success may still follow.
    delayedError_ = RunWhen([until = TheEngine().RealTime() + 0.5] { return TheEngine().RealTime() >= until; },
                            [=, this] {
                                End(purchase, Localization::Get(Key::IAP_BadConnection), true);
                                CustomIAP::UICallBack = nullptr;
                                CustomIAP::VerifyAction = nullptr;
                            });
}

// The server grants the goods for the receipt. A purchase that was found again is consumed already.
void IAPManager::Redeem(PurchaseRef purchase, bool IsReclaim) {
    NetworkManager::Instance->RedeemInAppProduct_Google(
        WhileHere([=, this](const RedeemInAppProductReplyObj& reply) {
            if (reply.Result != ResultEnum::Success)
                // It is paid for, so this goes on until the server has taken it.
                return Tell("", GameText::APIFuncError(F::RedeemInAppProduct_Google, reply.Error), WhileHere([=, this] {
                                ShowLoading(Key::IAP_ProcessingTransaction);
                                Redeem(purchase, IsReclaim);
                            }));
            if (reply.buy_id <= 0)
                return End(purchase, "Error " + FuncNumber(F::RedeemInAppProduct_Google) + " " + ErrorNumber(reply.Error) + " ", true);
            if (IsReclaim) return StartPoll(purchase, reply.buy_id);
            ConsumeUntilSuccess(purchase, 0, [=, this, id = reply.buy_id] { StartPoll(purchase, id); });
        }),
        purchase->Item, purchase->Receipt, purchase->CustomData, purchase->ServerSession);
}

void IAPManager::ConsumeUntilSuccess(PurchaseRef purchase, int failures, Done next) {
    if (purchase->Receipt.productID.empty()) return Run(std::move(next));
    CustomIAP::ConsumeProduct(purchase->Receipt.productID, WhileHere([=, this](bool ok, const std::string& message) {
                                  if (ok) return Run(next);
                                  if (message.find('8') != message.npos || failures + 1 >= kConsumeAttempts)
                                      return End(purchase, message, true);
                                  RunLater(1, [=, this] { ConsumeUntilSuccess(purchase, failures + 1, next); });
                              }));
}

// ---- has the server granted it? ----

void IAPManager::StartPoll(PurchaseRef purchase, int buyID) {
    purchase->Poll.Stop();
    purchase->Poll = StartTask(LoopCheckIAPStatus(purchase, buyID));
}

Task IAPManager::LoopCheckIAPStatus(PurchaseRef purchase, int buyID) {
    for (; purchase->StatusRequests < kStatusRequests; ++purchase->StatusRequests) {
        LoadPanel::StartLoadingPanel("IAP Status Check", "資料傳送中");
        // Each answer that grants the goods adds them to the player's, so a slow one is waited for.
        if (!std::exchange(purchase->IsAsking, true)) AskForStatus(purchase, buyID);
        co_await RealSeconds(kStatusInterval);
    }
    End(purchase, Localization::Get(Key::IAP_PurchaseFail), false);
}

void IAPManager::AskForStatus(PurchaseRef purchase, int buyID) {
    NetworkManager::Instance->GetInAppProductBuyStatus_X(
        WhileHere([=, this](const IAPProductReplyObj& reply) {
            purchase->IsAsking = false;
            if (reply.Result != ResultEnum::Success) {
                purchase->Poll.Stop();
                const std::string error = GameText::APIFuncError(F::GetInAppProductBuyStatus, reply.Error);
                if (reply.NetClientStatus == NetClientStatus::Complete) return End(purchase, "Error Code " + error, true);
                // Only the line failed. The goods are paid for and on their way, and nobody shall buy them again.
                purchase->StatusRequests = 0;
                return Tell("", error, WhileHere([=, this] { StartPoll(purchase, buyID); }));
            }
            if (reply.status == IAPSTATUS::REDEEMED || reply.status == IAPSTATUS::REDEEMED_SendToMail) {
                purchase->Poll.Stop();
                LoadPanel::OnLoadingEnd();
                return RunOnce(purchase->OnSuccess, reply.status == IAPSTATUS::REDEEMED_SendToMail);
            }
            if (reply.status == IAPSTATUS::Processing) return;
            // After these two there is nothing to wait for; after others it may still be granted.
            if (reply.status == IAPSTATUS::ERROR || reply.status == IAPSTATUS::UNKNWON) purchase->Poll.Stop();
            End(purchase,
                "Error: " + FuncNumber(F::GetInAppProductBuyStatus) + " " + ErrorNumber(reply.Error) + " [" +
                    ToText(static_cast<int>(reply.status)) + "]",
                true);
        }),
        buyID);
}

// ---- a purchase that was paid and never finished ----

void IAPManager::OnFoundPending(PurchaseRef purchase) {
    Tell(Localization::Get(Key::IAP_TransactionHalted), Localization::Get(Key::IAP_ProcessPendingTransaction), WhileHere([=, this] {
             ShowLoading(Key::IAP_CheckPendingTransactions);
             ConsumeUntilSuccess(purchase, 0, [=, this] { Reclaim(purchase); });
         }),
         true);
}

void IAPManager::Reclaim(PurchaseRef purchase) {
    NetworkManager::Instance->ReclaimInAppProduct(
        WhileHere([=, this](const IAPRECLAIMSTATUSReplyObj& reply) {
            const std::string error = GameText::APIFuncError(F::ReClaimInAppProduct, reply.Error);
            if (reply.Result != ResultEnum::Success)
                // The store has forgotten it by now, so nothing else would bring it back.
                return Tell("", error, WhileHere([=, this] {
                                ShowLoading(Key::IAP_CheckPendingTransactions);
                                Reclaim(purchase);
                            }));
            purchase->Poll.Stop();
            purchase->StatusRequests = 0;
            using Status = IAPRECLAIMSTATUS;
            switch (reply.value) {
                case Status::VerifySuccess:
                case Status::VerifySuccess_SendToMail:
                case Status::Processing: return StartPoll(purchase, reply.buy_auto_id);
                case Status::NoRecordFound:
                case Status::NoBuyRecordFoundButFoundBuyStart:
                    purchase->ServerSession = reply.SeverSession;
                    return Tell("", Localization::Get(Key::IAP_TryResumeTransactionMsg) + "\nOrder ID:" + purchase->Receipt.orderID,
                                WhileHere([=, this] {
                                    LoadPanel::StartLoadingPanel(Localization::Get(Key::IAP_TryResumeTransaction),
                                                                 Localization::Get("資料傳送中"), true, true);
                                    Redeem(purchase, true);
                                }),
                                true);
                case Status::Redeemed:
                case Status::Redeemed_SendToMail: return Tell("", Localization::Get(Key::IAP_Redeemed));
                case Status::NotVerify:
                case Status::VerifyFailed:
                case Status::UnknownOrderId:
                case Status::UserIdNotMatch:
                case Status::ServerProblem:
                    return Tell("", error + " " + ToText(static_cast<int>(reply.value)) + "\n" + Localization::Get(Key::IAP_ContactUs), {},
                                true);
            }
            Tell("", Localization::Get("不明狀態") + ": " + ToText(static_cast<int>(reply.value)));
        }),
        purchase->Receipt.orderID, purchase->Item.SHP_ID, purchase->Receipt.productID);
}

void IAPManager::End(PurchaseRef purchase, const std::string& line, bool mayContactUs) {
    LogInfo("Purchase of " + ToText(purchase->Item.SHP_ID) + " ended. Order " + purchase->Receipt.orderID);
    Tell("", line + "\n" + Localization::Get(mayContactUs ? Key::IAP_RetryOrContactUs : Key::IAP_Retry));
}

}  // namespace sorvane
