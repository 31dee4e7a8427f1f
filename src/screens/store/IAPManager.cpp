/*
 * Runs a purchase as a chain of coroutines. Buy first lets FinishPaid look for an earlier payment,
 * which Resume takes up at the point the server has reached; a new payment goes straight to
 * Redeem. Receive then polls until the goods are granted, has Consume clear the store and runs the
 * success action. A Purchase carries receipt and server session along the chain, awaited_
 * remembers orders still to be fetched, and the phone's settings note who paid. CollectProducts
 * must have filled the ID list before a purchase, because FinishPaid asks the store about those
 * IDs.
 */
#include "screens/store/IAPManager.h"

#include <algorithm>
#include <optional>
#include <type_traits>
#include <utility>

#include "engine/Engine.h"
#include "engine/services/Services.h"
#include "foundation/Log.h"
#include "foundation/NumberText.h"
#include "game/GameManagerRequests.h"
#include "model/APIRequestFunc.h"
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

// Twelve status requests with five seconds after each give the server about a minute, plus the
// time of its answers.
constexpr int kStatusRequests = 12, kConsumeAttempts = 4, kLineFailures = 3;
constexpr float kStatusInterval = 5, kConsumeInterval = 1;
// Seconds before the store counts as silent: at work alone, and while the player pays.
constexpr float kStorePatience = 30, kPaymentPatience = 300;

std::string ErrorNumber(APIError error) { return ToText(static_cast<int>(error)); }
std::string FuncNumber(F func) { return ToText(static_cast<int>(func)); }

// The player can only answer what nothing covers.
void Tell(const std::string& header, const std::string& text, Done then = {}, bool isLong = false) {
    LoadPanel::OnLoadingEnd();
    Popup::PopupMessage(header, text, std::move(then), true, isLong);
}

// The same, until the message is gone: the player closed it, or another one took its place.
Wait Told(const std::string& header, const std::string& text, bool isLong = false) {
    const Signal gone;
    // The popup's callback does nothing itself but owns a share of this guard. When the popup
    // drops the callback, run or not, the last share goes and the signal is given. A signal set in
    // the callback's body would leave the purchase waiting if another message replaced this one.
    const auto atExit = std::make_shared<AtExit>(gone.Set());
    Tell(
        header, text, [atExit] {}, isLong);
    return gone.Given();
}

// How a purchase ends without its goods.
void End(const std::string& line, bool mayContactUs) {
    LogInfo("Purchase ended: " + line);
    Tell("", line + "\n" + Localization::Get(mayContactUs ? Key::IAP_RetryOrContactUs : Key::IAP_Retry));
}

// The time stands still while the store's own pages lie over the game.
template <class Value>
Wait GivenByStore(const Answer<Value>& answer, float patience = kStorePatience) {
    // The deadline is fixed once, when the wait begins. The wait also ends without an answer, so
    // callers must check IsGiven before they read the value.
    std::function<bool()> isOver = [=, until = TheEngine().Time() + patience] { return answer.IsGiven() || TheEngine().Time() >= until; };
    return Until(std::move(isOver));
}

// The store knows nothing of the game's accounts, so the phone notes who pays for a product, until he has it.
std::string PayerKey(const std::string& productID) { return "Payer " + productID; }

bool IsPaidByAnother(const std::string& productID) {
    const std::string payer = TheEngine().Settings.GetString(PayerKey(productID));
    // No note counts as not paid by another. With "17" noted and "23" logged in the result is
    // true.
    return !payer.empty() && payer != NetworkManager::Instance->user_id();
}

void ShowLoading(Key header, bool forceLabel = false) { LoadPanel::StartLoadingPanel("", Localization::Get(header), true, forceLabel); }

}  // namespace

// Each step gets its own copy, so Receipt and ServerSession must be filled in before the call that
// needs them; a later change doesn't reach a step already begun.
struct IAPManager::Purchase {
    dbShopData Item;
    Then<bool> OnSuccess;
    std::string CustomData, ServerSession;
    PurchaseProductReceipt Receipt;
};

void IAPManager::OnSceneLoad() {
    if (!CustomIAP::init)
        CustomIAP::Init([] { LogInfo("IAP Init success"); }, [](const std::string& error) { LogInfo("IAP Init fail " + error); });
}

// ---- the store and its products ----

void IAPManager::ForceInitStorePlugin(Done onSuccess, Done onFail) {
    // A store that is ready answers at once. Otherwise onFail serves both ways in which the
    // repeated attempts can end badly.
    if (CustomIAP::init) return Run(std::move(onSuccess));
    GameManagerRequests::Instance->NewLoopProccess(
        [](Done success, FailText fail) { CustomIAP::Init(std::move(success), std::move(fail)); }, std::move(onSuccess),
        [onFail](const std::string&) { Run(onFail); }, onFail, false);
}

void IAPManager::CollectProducts(const std::vector<dbShopData>& shopDatas) {
    // The list is replaced, not extended. An item can add two IDs, and an empty one is left out.
    androidProductID_.clear();
    for (const dbShopData& entry : shopDatas)
        for (const std::string& id : {entry.GOOGLE_PID, entry.GOOGLE_PID_Original})
            if (!id.empty()) androidProductID_.push_back(id);
}

void IAPManager::TakeProducts() {
    // Built anew, so a product that the store no longer names also loses its old price. If there
    // is no list at all, the dictionary ends up empty.
    androidProductDict.clear();
    for (const StoreProduct& product : CustomIAP::productList.value_or(std::vector<StoreProduct>())) {
        if (std::ranges::count(androidProductID_, product.ProductId))
            androidProductDict[product.ProductId] = product;
        else
            LogInfo("Unknown product " + product.ProductId);
    }
    LoadPanel::OnLoadingEnd();
}

void IAPManager::ForceRequestProductData(const std::vector<dbShopData>& shopDatas, Done onComplete, Done onTimeOut) {
    LoadPanel::StartLoadingPanel("", "商品價格資料");
    CollectProducts(shopDatas);
    GameManagerRequests::Instance->NewLoopProccess(
        [self = Ref<IAPManager>(*this)](Done success, FailText) {
            // The loop may call this later, when the manager is already gone; the weak hold is
            // checked before its list is read.
            if (!self) return;
            CustomIAP::RequestProductData(self->androidProductID_, {}, self->WhileHere([self, success](const auto&) {
                self->TakeProducts();
                Run(success);
            }));
        },
        std::move(onComplete), [onTimeOut](const std::string&) { Run(onTimeOut); }, onTimeOut, false);
}

void IAPManager::TryRequestProductDataToStorePlugin(const std::vector<dbShopData>& shopDatas, Done onComplete) {
    CollectProducts(shopDatas);
    // Asks once, without a loading panel or repeats, and has no way to report a failure to the
    // caller.
    CustomIAP::RequestProductData(androidProductID_, {}, WhileHere([this, onComplete](const auto&) {
                                      TakeProducts();
                                      Run(onComplete);
                                  }));
}

// ---- a purchase ----

void IAPManager::PurchaseItemSequence(const dbShopData& shopData, Then<bool> onSuccess, const std::string& customData) {
    // The earlier task is stopped before the new one starts, so two never run side by side. Its
    // order stays in awaited_ if it had come that far, and Resume uses that later.
    purchase_.Stop();
    purchase_ = StartTask(Buy({.Item = shopData, .OnSuccess = std::move(onSuccess), .CustomData = customData}));
}

void IAPManager::ForceQuit() {
    purchase_.Stop();
    // The next log-in reads the player's records afresh, with whatever was granted meanwhile, so
    // no order has to be fetched specially any more.
    awaited_.clear();
}

Task IAPManager::Buy(Purchase purchase) {
    const Signal nothingPaid;
    co_await FinishPaid(purchase, nothingPaid);
    // The signal is missing when an old payment was dealt with and also when the store gave no
    // answer. In both cases the player has been told, and no new payment may begin.
    if (!nothingPaid.IsGiven()) co_return;

    ShowLoading(Key::IAP_ProcessingTransaction, true);
    const Answer<RequestInAppProductPurchaseReplyObj> opened;
    // The server is asked before the store, so a refusal here comes before any payment.
    NetworkManager::Instance->RequestInAppProductPurchase(opened.Set(), purchase.Item.SHP_ID);
    co_await opened.Given();
    if (opened->Result != ResultEnum::Success) {
        if (opened->Error == APIError::NoError) co_return End(Localization::Get(Key::IAP_PurchaseFail), false);
        co_return End(Localization::Get("交易Error:") + GameText::APIFuncError(F::RequestInAppProductPurchase, opened->Error), true);
    }
    purchase.ServerSession = opened->Session;

    Settings& notes = TheEngine().Settings;
    const std::string payer = PayerKey(purchase.Item.GOOGLE_PID), earlierPayer = notes.GetString(payer);
    // Noted before the payment page opens, so that the payer is known even if the game ends while
    // he pays. The earlier name is kept for the case that the store turns out to hold an older
    // payment: with "17" noted and "23" buying, the note goes from 17 to 23 and back to 17.
    notes.Set(payer, NetworkManager::Instance->user_id());
    const Answer<CustomIAP::Payment> payment;
    CustomIAP::PurchaseConsumableProduct(purchase.Item.GOOGLE_PID, payment.Set());
    co_await GivenByStore(payment, kPaymentPatience);
    // The note stays, since the payment may still come through after this silence; the next
    // attempt to buy then finds it.
    if (!payment.IsGiven()) co_return End(Localization::Get(Key::IAP_BadConnection), true);
    // The answer is read again after this pause. A product already owned skips it, because that
    // case has its own way further down.
    if (!payment->Purchase && payment->Code != CustomIAP::kAlreadyOwned) co_await RealSeconds(0.5f);  // a success may still follow
    if (payment->Purchase) {
        // Whoever pays later, in cash, comes back for the goods.
        if (payment->Purchase->State != CustomIAP::kPurchased) co_return End(Localization::Get(Key::IAP_ProcessingTransaction), false);
        purchase.Receipt = CustomIAP::ReceiptOf(*payment->Purchase);
        co_return co_await Redeem(purchase);
    }
    if (payment->Code != CustomIAP::kAlreadyOwned) co_return End(Localization::Get(Key::IAP_BadConnection), true);

    // The store knows more than it told before.
    notes.Set(payer, earlierPayer);
    co_await Told("", Localization::Get(Key::IAP_UnfinishedTransactionFound));
    // A new signal is needed, because the first one has been given and would report at once that
    // nothing was paid.
    const Signal stillNothingPaid;
    co_await FinishPaid(purchase, stillNothingPaid);
    if (!stillNothingPaid.IsGiven()) co_return;
    // PaidFor found nothing, yet the store still lists the product: that purchase is not paid up
    // yet. If it is no longer listed, it has been settled.
    if (std::ranges::count(CustomIAP::androidPurchasedItems(), purchase.Item.GOOGLE_PID, &StorePurchase::ProductId))
        co_return End(Localization::Get(Key::IAP_ProcessingTransaction), false);
    Tell("", Localization::Get(Key::IAP_TransactionProcessed));
}

// What the player paid for before and never got comes first; then he may buy anew. The signal says that there is no such thing.
Task IAPManager::FinishPaid(Purchase purchase, Signal nothingPaid) {
    ShowLoading(Key::IAP_CheckPendingTransactions);
    const Answer<std::optional<std::vector<StoreProduct>>> products;
    TheEngine().Services.Store->RequestProducts({}, androidProductID_, products.Set());
    co_await GivenByStore(products);
    // Without the store's answer nobody knows whether the product is paid for already. The signal
    // stays unset, so Buy stops here too.
    if (!products.IsGiven() || !*products) co_return End("Error Code: (7)", true);
    const std::optional<StorePurchase> paid = CustomIAP::PaidFor(purchase.Item.GOOGLE_PID);
    if (!paid) co_return nothingPaid.Set()();
    // The receipt comes from the store's record of the old purchase, and its order ID is what
    // Resume asks the server about.
    purchase.Receipt = CustomIAP::ReceiptOf(*paid);
    co_await Told(Localization::Get(Key::IAP_TransactionHalted), Localization::Get(Key::IAP_ProcessPendingTransaction), true);
    co_await Resume(purchase);
}

// The server knows how far it came.
Task IAPManager::Resume(Purchase purchase) {
    ShowLoading(Key::IAP_CheckPendingTransactions);
    const Answer<IAPRECLAIMSTATUSReplyObj> found;
    // Capturing the purchase by reference works because this coroutine waits for AskServer to end,
    // so the purchase outlives the request.
    co_await AskServer(F::ReClaimInAppProduct, found, [&](const auto& answer) {
        NetworkManager::Instance->ReclaimInAppProduct(answer, purchase.Receipt.orderID, purchase.Item.SHP_ID, purchase.Receipt.productID);
    });
    const std::string error = GameText::APIFuncError(F::ReClaimInAppProduct, found->Error);
    if (found->Result != ResultEnum::Success) co_return Tell("", error);
    using Status = IAPRECLAIMSTATUS;
    switch (found->value) {
        // The server already has the receipt, so sending it again is needless; what remains is to
        // wait for the grant.
        case Status::VerifySuccess:
        case Status::VerifySuccess_SendToMail:
        case Status::Processing: co_return co_await Receive(purchase, found->buy_auto_id);
        case Status::NoRecordFound:
        case Status::NoBuyRecordFoundButFoundBuyStart:
            // The server doesn't know this receipt. Sent now, it would bring the goods to the
            // account that is logged in, so the payer's note is checked first. The session is then
            // the one from this answer, as the one from the first attempt is gone.
            if (IsPaidByAnother(purchase.Receipt.productID))
                co_return Tell("", Localization::Get("IAP_PaidByAnotherAccount") + "\nOrder ID:" + purchase.Receipt.orderID, {}, true);
            purchase.ServerSession = found->SeverSession;
            co_await Told("", Localization::Get(Key::IAP_TryResumeTransactionMsg) + "\nOrder ID:" + purchase.Receipt.orderID, true);
            LoadPanel::StartLoadingPanel(Localization::Get(Key::IAP_TryResumeTransaction), Localization::Get("資料傳送中"), true, true);
            co_return co_await Redeem(purchase);
        case Status::Redeemed:
        case Status::Redeemed_SendToMail:
            // An order still in awaited_ was granted since the log-in, but its goods haven't
            // reached the records here, so Receive fetches them and runs the success action. Any
            // other has its goods in the records already, and just the store's purchase is left to
            // clear.
            if (awaited_.contains(purchase.Receipt.orderID)) co_return co_await Receive(purchase, found->buy_auto_id);
            co_await Consume(purchase.Receipt.productID);
            co_return Tell("", Localization::Get(Key::IAP_Redeemed));
        // Nothing is consumed on these, so the store keeps the purchase and the next attempt to
        // buy meets it again.
        case Status::NotVerify:
        case Status::VerifyFailed:
        case Status::UnknownOrderId:
        case Status::UserIdNotMatch:
        case Status::ServerProblem:
            co_return Tell("", error + " " + ToText(static_cast<int>(found->value)) + "\n" + Localization::Get(Key::IAP_ContactUs), {},
                           true);
    }
    Tell("", Localization::Get("不明狀態") + ": " + ToText(static_cast<int>(found->value)));
}

// The server takes the receipt. As often as it is sent, it serves once.
Task IAPManager::Redeem(Purchase purchase) {
    // Entered before the receipt is sent: if the task stops before the answer arrives, the server
    // may have granted the goods all the same, and Resume must know that they are still to be
    // fetched.
    awaited_.insert(purchase.Receipt.orderID);
    const Answer<RedeemInAppProductReplyObj> taken;
    co_await AskServer(F::RedeemInAppProduct_Google, taken, [&](const auto& answer) {
        NetworkManager::Instance->RedeemInAppProduct_Google(answer, purchase.Item, purchase.Receipt, purchase.CustomData,
                                                            purchase.ServerSession);
    });
    if (taken->Result != ResultEnum::Success) co_return End(GameText::APIFuncError(F::RedeemInAppProduct_Google, taken->Error), true);
    // Receive can ask only by this ID, so a success without a positive one leads nowhere. The
    // purchase stays with the store for a later attempt.
    if (taken->buy_id <= 0)
        co_return End("Error " + FuncNumber(F::RedeemInAppProduct_Google) + " " + ErrorNumber(taken->Error) + " ", true);
    co_await Receive(purchase, taken->buy_id);
}

// The server grants the goods. Its answer brings them into the player's records.
Task IAPManager::Receive(Purchase purchase, int buyID) {
    // Resume can come here without passing through Redeem. For an order that is already in the set
    // this changes nothing.
    awaited_.insert(purchase.Receipt.orderID);
    for (int i = 0; i < kStatusRequests; ++i) {
        LoadPanel::StartLoadingPanel("IAP Status Check", "資料傳送中");
        const Answer<IAPProductReplyObj> bought;
        co_await AskServer(F::GetInAppProductBuyStatus, bought,
                           [buyID](const auto& answer) { NetworkManager::Instance->GetInAppProductBuyStatus_X(answer, buyID); });
        if (bought->Result != ResultEnum::Success)
            co_return End("Error Code " + GameText::APIFuncError(F::GetInAppProductBuyStatus, bought->Error), true);
        const IAPSTATUS status = bought->status;
        if (status == IAPSTATUS::REDEEMED || status == IAPSTATUS::REDEEMED_SendToMail) {
            // The answer just received has brought the goods, so the order leaves the set before
            // the wait in Consume. If the task is stopped there, the next attempt finds the order
            // redeemed and merely clears the store.
            awaited_.erase(purchase.Receipt.orderID);
            co_await Consume(purchase.Receipt.productID);
            LoadPanel::OnLoadingEnd();
            co_return Run(purchase.OnSuccess, status == IAPSTATUS::REDEEMED_SendToMail);
        }
        if (status != IAPSTATUS::Processing)
            End("Error: " + FuncNumber(F::GetInAppProductBuyStatus) + " " + ErrorNumber(bought->Error) + " [" +
                    ToText(static_cast<int>(status)) + "]",
                true);
        // After these two there is nothing to wait for; after others it may still be granted.
        if (status == IAPSTATUS::ERROR || status == IAPSTATUS::UNKNWON) co_return;
        co_await RealSeconds(kStatusInterval);
    }
    // The order is still in awaited_ and not consumed, so the next attempt to buy the product
    // takes it up again.
    End(Localization::Get(Key::IAP_PurchaseFail), false);
}

// The player has the goods, so the store may forget the purchase, and sell the same again. If it is too busy, the next attempt to
// buy comes back to it.
Task IAPManager::Consume(std::string productID) {
    // The note goes first, whatever the store answers later, so a settled payment doesn't count as
    // another account's.
    TheEngine().Settings.Remove(PayerKey(productID));
    for (int i = 0; i < kConsumeAttempts && !productID.empty(); ++i) {
        if (i) co_await RealSeconds(kConsumeInterval);
        const Answer<bool> isOver;  // consumed, or the store says that it never will be
        CustomIAP::ConsumeProduct(
            productID, [give = isOver.Set()](bool ok, const std::string& message) { give(ok || message.find('8') != message.npos); });
        co_await GivenByStore(isOver);
        // Thirty seconds of silence end the attempts. Just a plain "not yet" leads to another, so
        // there are at most four with three pauses between them.
        if (!isOver.IsGiven() || *isOver) co_return;
    }
}

// What is asked here is paid for, so a lost line is no refusal: the player reads of it, and it is asked again. Whoever has no
// line for long is set free with the failure.
template <class Reply, class Request>
Task IAPManager::AskServer(APIRequestFunc func, Answer<Reply> answer, Request request) {
    // The request may therefore capture references and plain values, such as the purchase by
    // reference or the buy ID, but not a string or a callback by value.
    static_assert(std::is_trivially_destructible_v<Request>, "GCC 12 frees twice what a lambda in an awaited call owns");
    for (int failures = 0;;) {
        // The caller's Answer and this copy share one value, which is how the reply gets back. It
        // is emptied before each round, or the wait would end at once with the last failure.
        answer.Clear();
        request(answer.Set());
        co_await answer.Given();
        // Complete means that the line held, not that the server agreed, so callers still check
        // Result. The first and second failures are told and asked again; the third returns with
        // its error left in the answer.
        if (answer->NetClientStatus == NetClientStatus::Complete || ++failures == kLineFailures) co_return;
        co_await Told("", GameText::APIFuncError(func, answer->Error));
        // The message took the loading panel away, so it is put back before the next request.
        ShowLoading(Key::IAP_ProcessingTransaction);
    }
}

}  // namespace sorvane
