#include "BadLine.h"
#include "Play.h"
#include "engine/services/Services.h"
#include "screens/store/IAPManager.h"
#include "server/client/StoreReplies.h"
#include "server/records/ServerData.h"
#include "server/records/ShopRecords.h"
#include "services/CustomIAP.h"
#include "tables/Localization.h"
#include "ui/LoadPanel.h"
#include "ui/Popup.h"

namespace sorvane {
namespace {

// A phone's store that remembers what was paid and not yet consumed.
struct TestStore : StoreBilling {
    void Init(const std::string&, std::function<void(bool, const std::string&)> done) override { done(true, ""); }
    void RequestProducts(const std::vector<std::string>&, const std::vector<std::string>&,
                         std::function<void(std::optional<std::vector<StoreProduct>>)> done) override {
        done(std::vector<StoreProduct>());
    }
    void Buy(const std::string& id, std::function<void(std::optional<StorePurchase>, int)> done) override {
        if (refusal && refusal != CustomIAP::kAlreadyOwned) return done({}, refusal);
        const StorePurchase purchase{id, "order" + std::to_string(++orders), 1, "{}", "sandbox"};
        owned.push_back(purchase);
        if (refusal) return done({}, refusal);
        if (onPaid) onPaid();
        if (!diesAfterPayment) done(purchase, 0);
    }
    void Consume(const std::string& id, std::function<void(bool, const std::string&)> done) override {
        if (consumeFailures-- > 0) return done(false, "busy");
        std::erase_if(owned, [&](const StorePurchase& each) { return each.ProductId == id; });
        if (onConsumed) onConsumed();
        done(true, "");
    }
    std::vector<StorePurchase> Owned() override { return owned; }

    std::function<void()> onPaid, onConsumed;
    std::vector<StorePurchase> owned;
    int orders = 0, refusal = 0, consumeFailures = 0;
    bool diesAfterPayment = false;
};

struct Purchases : Play {
    Purchases() {
        newClient = [this] { return std::make_unique<BadClient>(trouble); };
        Start();
        auto owned = std::make_unique<TestStore>();
        store = owned.get();
        TheEngine().Services.Store = std::move(owned);
        CustomIAP::init = false;
        Register();
        manager = SceneObject::Create("Store", TheEngine().Page()).Add<IAPManager>();
        driver.WaitUntil([&] { return driver.Reach("角色"); }, 20);
        NetworkManager::Instance->GetShopItemList([](const auto&) {});
        const auto& shop = NetworkManager::Instance->serverData.ShopDatas;
        driver.WaitUntil([&] { return !shop.empty(); });
        for (const dbShopData& each : shop)
            if (each.SHP_ID == 101) entry = each;
    }
    void Buy() {
        manager->PurchaseItemSequence(entry, [&](bool) { ++successes; });
        driver.Wait(1);
    }
    // Money bought, as the cache has it.
    int Gold() const { return NetworkManager::Instance->serverData.playerInfo.PLY_Gold; }

    TestStore* store = nullptr;
    Ref<IAPManager> manager;
    dbShopData entry;
    int successes = 0;
    Trouble trouble;
};

TEST_F(Purchases, EveryRoadHasItsEnd) {
    ASSERT_TRUE(entry.IS_IAPITEM());
    const int before = Gold();
    Buy();
    EXPECT_EQ(successes, 1);
    const int price = Gold() - before;
    EXPECT_GT(price, 0);
    EXPECT_TRUE(store->owned.empty());

    // The store is slow to forget it.
    store->consumeFailures = 2;
    Buy();
    driver.Wait(4);
    EXPECT_EQ(successes, 2);

    // Refused: told after a moment, and nothing is taken.
    store->refusal = 3;
    Buy();
    EXPECT_TRUE(driver.Sees(Localization::Get(LocalizationKeys::IAP_BadConnection)));
    driver.Back();
    store->refusal = 0;
    EXPECT_EQ(Gold() - before, 2 * price);

    // Paid, and the game ended before the server had the receipt: the next attempt brings it, once.
    store->diesAfterPayment = true;
    Buy();
    store->diesAfterPayment = false;
    Buy();
    EXPECT_TRUE(driver.Sees(Localization::Get(LocalizationKeys::IAP_ProcessPendingTransaction)));
    for (int i = 0; i < 2; ++i) {
        driver.Back();
        driver.Wait(1);
    }
    EXPECT_EQ(successes, 3);
    EXPECT_EQ(Gold() - before, 3 * price);
    EXPECT_EQ(store->orders, 3);
    EXPECT_FALSE(LoadPanel::IsPanelActive());
}

TEST_F(Purchases, ALateAnswerBringsTheGoodsOnce) {
    const int before = Gold();
    Buy();
    const int price = Gold() - before;
    store->onConsumed = [this] { trouble.AreAnswersHeld = true; };
    Buy();
    driver.Wait(12);  // the game asks every 5 seconds
    EXPECT_EQ(successes, 1);
    trouble.AreAnswersHeld = false;
    EXPECT_TRUE(driver.WaitUntil([&] { return successes == 2; }, 10));
    driver.Wait(2);
    EXPECT_EQ(Gold() - before, 2 * price);
    EXPECT_FALSE(LoadPanel::IsPanelActive());
}

// However often the line goes, and even if the store tells late what was paid.
TEST_F(Purchases, WhatIsPaidArrives) {
    const int before = Gold();
    Buy();
    const int price = Gold() - before;
    const auto answerUntil = [&](int wanted) {
        for (int i = 0; i < 6 && successes < wanted; ++i) {
            driver.WaitUntil([&] { return successes == wanted || driver.Reach("確定"); }, 120);
            if (!server.listener) MendLine();
            if (successes < wanted) driver.Tap("確定");
            driver.Wait(1);
        }
        EXPECT_EQ(successes, wanted) << testing::PrintToString(driver.Texts());
        EXPECT_EQ(Gold() - before, wanted * price);
        EXPECT_TRUE(store->owned.empty());
    };
    store->onPaid = [this] { CutLine(); };
    Buy();
    answerUntil(2);

    store->onPaid = nullptr;
    store->onConsumed = [this] { CutLine(); };
    Buy();
    answerUntil(3);

    store->onConsumed = nullptr;
    store->diesAfterPayment = true;
    Buy();
    store->diesAfterPayment = false;
    store->onConsumed = [this] { CutLine(); };
    Buy();
    answerUntil(4);

    store->onConsumed = nullptr;
    store->refusal = CustomIAP::kAlreadyOwned;
    Buy();
    store->refusal = 0;
    answerUntil(5);
    EXPECT_EQ(store->orders, 5);

    store->owned = {{entry.GOOGLE_PID, "at the till", 2, "{}", "sandbox"}};  // and not paid yet
    Buy();
    EXPECT_EQ(successes, 6);
    EXPECT_EQ(store->orders, 6);
}

}  // namespace
}  // namespace sorvane
