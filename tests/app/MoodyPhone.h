/*
 * Plays the advert service and the store, with moods drawn from a random generator that the caller
 * provides. Answers are not given inside the call that asks for them: Later posts them to the
 * engine, so the game has to cope with what happens in between. The generator and the list of
 * purchases are held by reference and must outlive the objects that use them.
 */
#pragma once

#include <memory>
#include <random>
#include <utility>
#include <vector>

#include "engine/Engine.h"
#include "engine/services/Services.h"

// What a phone brings to the game, in any mood that it may be in.

namespace sorvane {

// Adverts that are there or not, and are watched to the end or closed before. Their reward may come late.
struct MoodyAdverts : RewardedAds {
    struct Advert : RewardedAd, std::enable_shared_from_this<Advert> {
        explicit Advert(std::mt19937& random) : Random(random) {}
        void Load() override {
            Later([](Advert& advert) {
                // Drawn when the answer comes, not when Load is called. A remainder of 0 fails, 1
                // and 2 succeed, so two of three adverts load.
                advert.IsThere = advert.Random() % 3;
                advert.IsThere ? advert.OnLoaded() : advert.OnFailedToLoad();
            });
        }
        bool IsLoaded() const override { return IsThere; }
        void Show() override {
            const auto earned = [](Advert& advert) { advert.OnRewardEarned(); };
            const auto closed = [](Advert& advert) { advert.OnClosed(); };
            // 0 closes without a reward, 1 closes first and rewards afterwards, 2 and 3 reward
            // before closing.
            const unsigned kind = Random() % 4;
            if (kind > 1) Later(earned);
            Later(closed);
            if (kind == 1) Later(earned);
        }
        void Later(void (*event)(Advert&)) {
            // The shared pointer keeps the advert alive until the event has run, even if the game
            // has let go of it. This needs an advert owned by a shared_ptr, as Create makes it.
            TheEngine().Post([advert = shared_from_this(), event] { event(*advert); });
        }
        std::mt19937& Random;
        bool IsThere = false;
    };
    explicit MoodyAdverts(std::mt19937& random) : Random(random) {}
    std::shared_ptr<RewardedAd> Create(const std::string&) override { return std::make_shared<Advert>(Random); }
    std::mt19937& Random;
};

// A store that sells everything, or refuses. It remembers what was paid.
struct MoodyStore : StoreBilling {
    MoodyStore(std::mt19937& random, std::vector<StorePurchase>& owned) : Random(random), Purchases(owned) {}
    void Init(const std::string&, std::function<void(bool, const std::string&)> done) override { Later(done, true, std::string()); }
    void RequestProducts(const std::vector<std::string>& apple, const std::vector<std::string>& android,
                         std::function<void(std::optional<std::vector<StoreProduct>>)> done) override {
        // Stays without a value on a refusal, which is not the same as an empty list of products.
        std::optional<std::vector<StoreProduct>> products;
        if (IsWilling()) products.emplace();
        if (products)
            for (const auto* ids : {&apple, &android})
                for (const std::string& id : *ids) products->push_back({id, id, "HK$8", "", "HKD"});
        Later(done, products);
    }
    void Buy(const std::string& id, std::function<void(std::optional<StorePurchase>, int)> done) override {
        constexpr int unavailable = 3;
        if (!IsWilling()) return Later(done, std::optional<StorePurchase>(), unavailable);
        // Recorded before the listener hears of it, so Owned can already tell of a purchase whose
        // answer is still on its way.
        Purchases.push_back({id, "order" + std::to_string(Random()), 1, "{}", "sandbox"});
        Later(done, std::optional(Purchases.back()), 0);
    }
    void Consume(const std::string& id, std::function<void(bool, const std::string&)> done) override {
        const bool isWilling = IsWilling();
        // Removes all purchases of that product; a refusal leaves them owned, to be consumed
        // another time.
        if (isWilling) std::erase_if(Purchases, [&](const StorePurchase& each) { return each.ProductId == id; });
        Later(done, isWilling, std::string(isWilling ? "" : "busy"));
    }
    std::vector<StorePurchase> Owned() override { return Purchases; }

private:
    // Refuses only on a remainder of 0, one time in five.
    bool IsWilling() { return Random() % 5; }
    template <class Listener, class... Values>
    static void Later(Listener listener, Values... values) {
        // Captures copies, because the caller's values may be gone or changed by the time the
        // listener runs.
        TheEngine().Post([=] { listener(values...); });
    }
    std::mt19937& Random;
    std::vector<StorePurchase>& Purchases;
};

}  // namespace sorvane
