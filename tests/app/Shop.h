/*
 * Stands in for the phone's billing and its adverts, and gives tests a player who can walk through
 * the store. Furnish puts Billing into the engine's services, so call it before anything is to be
 * bought. Open then turns to a page and returns once the store has reported it open. The static
 * finders read the panel of UIGameStore::Instance, so they need a store that is already there.
 * Adverts isn't installed by Furnish; a test that wants it has to do so itself.
 */
#pragma once

#include "Days.h"
#include "engine/services/Services.h"
#include "layouts/Store/GameStore.h"
#include "layouts/Store/RandomShop.h"
#include "layouts/Store/Tribute.h"
#include "screens/store/UIGameStore.h"
#include "server/records/ServerData.h"
#include "services/CustomIAP.h"

namespace sorvane {

using layouts::Store::GameStore, layouts::Store::RandomShop, layouts::Store::Tribute;

// A phone's store that sells everything, at a price that names the product.
struct Billing : StoreBilling {
    void Init(const std::string&, std::function<void(bool, const std::string&)> done) override { done(true, ""); }
    void RequestProducts(const std::vector<std::string>& apple, const std::vector<std::string>& android,
                         std::function<void(std::optional<std::vector<StoreProduct>>)> done) override {
        // Both lists are answered in one go, Apple's first, and an ID that is in both comes twice.
        // The price grows with the length of the ID: one of 12 letters costs HK$20, and IDs of
        // equal length cost the same.
        std::vector<StoreProduct> products;
        for (const auto* ids : {&apple, &android})
            for (const std::string& id : *ids) products.push_back({id, id, "HK$" + std::to_string(8 + id.size()), "", "HKD"});
        done(products);
    }
    void Buy(const std::string& id, std::function<void(std::optional<StorePurchase>, int)> done) override {
        // The purchase stays in owned until it is consumed, as with a real store. Orders are
        // numbered from order1. The callback gets a copy, so it may consume the product at once.
        owned.push_back({id, "order" + std::to_string(++orders), 1, "{}", "sandbox"});
        done(owned.back(), 0);
    }
    void Consume(const std::string& id, std::function<void(bool, const std::string&)> done) override {
        // Takes away every purchase of this product, not just the latest. An ID that isn't owned
        // is a success too.
        std::erase_if(owned, [&](const StorePurchase& each) { return each.ProductId == id; });
        done(true, "");
    }
    std::vector<StorePurchase> Owned() override { return owned; }

    std::vector<StorePurchase> owned;
    int orders = 0;
};

// Adverts that are there at once, and are watched to the end.
struct Adverts : RewardedAds {
    struct Advert : RewardedAd {
        void Load() override {
            // The callback is copied when Load is called, so it must be set by then. The posted
            // call uses the copy and doesn't need the advert any more.
            TheEngine().Post([loaded = OnLoaded] { loaded(); });
        }
        bool IsLoaded() const override { return true; }
        void Show() override {
            // The reward is reported before the closing, as for an advert watched to its end.
            TheEngine().Post([earned = OnRewardEarned, closed = OnClosed] { earned(), closed(); });
        }
    };
    std::shared_ptr<RewardedAd> Create(const std::string&) override { return std::make_shared<Advert>(); }
};

// A player who goes to the store.
struct Shop : DaysOfPlay {
    void Furnish() {
        TheEngine().Services.Store = std::make_unique<Billing>();
        // Cleared together with the change of store, as what was set up with the former one
        // doesn't hold for Billing.
        CustomIAP::init = false;
    }
    void Open(GameStorePage page) {
        bool isOpen = false;
        UIGameStore::GameStoreShortCut(page, [&] { isOpen = true; });
        ASSERT_TRUE(driver.WaitUntil([&] { return isOpen; }, 20)) << testing::PrintToString(errors);
        driver.Wait(1);
    }
    static UIElement& Page(Slot<UIElement> part) { return UIGameStore::Instance->Panel[part]; }
    static void TurnTo(int tab) { Page(GameStore::Tabs).OnClick(tab); }
    static UIElement& FirstTalentOffer() { return *Page(GameStore::Draws)[RandomShop::TalentOffers].Child(0)->Get<UIElement>(); }
    // Of a list, or none.
    static UIElement* Row(const SceneObject& list, int id) {
        for (const SceneObject* row : list.Children())
            if (row->Get<UIElement>()->EntryID == id) return row->Get<UIElement>();
        return nullptr;
    }
    // A product on the first page, or none.
    static UIElement* ProductTab(int id) {
        // The lists are searched in this order, and the first match wins.
        for (const auto list : {Tribute::Offers, Tribute::Packs, Tribute::MonthCards, Tribute::Diamonds})
            if (UIElement* tab = Row(Page(GameStore::Packs)[list], id)) return tab;
        return nullptr;
    }
    static ServerData& Data() { return NetworkManager::Instance->serverData; }
};

}  // namespace sorvane
