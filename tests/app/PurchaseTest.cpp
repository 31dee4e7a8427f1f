/*
 * Buys from a pretend phone store and checks that an order is paid once and its goods arrive once.
 * The Wallet is what the store remembers and survives a restart, while Open starts the game again
 * with a new PhoneStore around it. TalkingClient can answer in place of the server, from the
 * queues in Words. A test arranges a fault, calls Buy and then Settle, which runs the game until
 * it is quiet, and compares the gold, the orders and what is left in the wallet. The fixture makes
 * one purchase first, to learn what it brings.
 */
#include <deque>
#include <map>
#include <mutex>
#include <variant>

#include "BadLine.h"
#include "Play.h"
#include "engine/Label.h"
#include "engine/services/Services.h"
#include "foundation/DataPathCenter.h"
#include "foundation/Deployment.h"
#include "game/GameManagerFlow.h"
#include "layouts/Dialogs/Popup.h"
#include "screens/store/IAPManager.h"
#include "server/client/ServerFrame.h"
#include "server/client/StoreReplies.h"
#include "server/records/ServerData.h"
#include "server/records/ShopRecords.h"
#include "services/CustomIAP.h"
#include "tables/Localization.h"
#include "ui/LoadPanel.h"
#include "ui/Popup.h"

namespace sorvane {
namespace {

// What the phone's store knows of its customer, however often the game ends.
struct Wallet {
    std::vector<StorePurchase> Owned;  // paid for, or still to be paid, and not consumed
    int Orders = 0;
};

struct PhoneStore : StoreBilling {
    explicit PhoneStore(Wallet& wallet) : Customer(wallet) {}
    void Init(const std::string&, std::function<void(bool, const std::string&)> done) override { done(true, ""); }
    void RequestProducts(const std::vector<std::string>&, const std::vector<std::string>&,
                         std::function<void(std::optional<std::vector<StoreProduct>>)> done) override {
        // The game sees the wallet as it was at the last request. IsListOld skips one renewal and
        // is used up by it.
        if (!std::exchange(IsListOld, false)) listed = Customer.Owned;
        done(std::vector<StoreProduct>());
    }
    void Buy(const std::string& id, std::function<void(std::optional<StorePurchase>, int)> done) override {
        // A refusal normally ends the attempt. With HasSecondThoughts the store goes on and can
        // still sell, so the game gets a second answer to the same request.
        if (Refusal) done({}, Refusal);
        if (Refusal && !HasSecondThoughts) return;
        if (std::ranges::count(Customer.Owned, id, &StorePurchase::ProductId)) return done({}, CustomIAP::kAlreadyOwned);
        // The sale is in the wallet before anyone is told, so with IsSilent the customer has paid
        // and the game doesn't know. The first sale makes Orders 1 and is named order1.
        Customer.Owned.push_back({id, "order" + std::to_string(++Customer.Orders), State, "{}", "sandbox"});
        if (!IsSilent) TheEngine().Post([=, bought = Customer.Owned.back()] { done(bought, 0); });
    }
    void Consume(const std::string& id, std::function<void(bool, const std::string&)> done) override {
        if (BusyTimes > 0) return --BusyTimes, done(false, "busy");
        std::erase_if(Customer.Owned, [&](const StorePurchase& each) { return each.ProductId == id; });
        if (!IsSilent) TheEngine().Post([=] { done(true, ""); });
    }
    std::vector<StorePurchase> Owned() override { return listed; }

    Wallet& Customer;
    std::vector<StorePurchase> listed;
    // Zero means no refusal. These settings belong to this store and go with it at the next Open,
    // unlike the wallet.
    int Refusal = 0, State = CustomIAP::kPurchased, BusyTimes = 0;
    bool IsSilent = false, IsListOld = false, HasSecondThoughts = false;
};

// What the game server says next to some requests, in place of what it would say.
struct Words {
    using Word = std::variant<std::string, APIError>;
    std::mutex Mutex;
    std::map<APIRequestFunc, std::deque<Word>> Next;
};

class TalkingClient : public BadClient {
public:
    TalkingClient(Trouble& trouble, Words& words) : BadClient(trouble), words_(words) {}

    NetClientStatus Send(const std::string& address, int port, std::string_view sent, int timeout, std::string& received) override {
        const APIRequestFunc func = ReadRequest(frame_, sent.substr(0, sent.size() - 1)).value().Func;
        std::unique_lock lock(words_.Mutex);
        std::deque<Words::Word>& next = words_.Next[func];
        // With nothing prepared the request goes on to BadClient. The lock is given up first, so
        // that it isn't held during the exchange. A prepared answer, in contrast, is given without
        // the server hearing of the request.
        if (next.empty()) return lock.unlock(), BadClient::Send(address, port, sent, timeout, received);
        const std::string* payload = std::get_if<std::string>(&next.front());
        received = payload ? WriteReply(frame_, func, 0, *payload) : WriteFailure(frame_, func, 0, std::get<APIError>(next.front()));
        received.pop_back();  // the end mark
        // Not earlier, because payload points into the front entry.
        next.pop_front();
        return NetClientStatus::Complete;
    }

private:
    Words& words_;
    const WireFrame frame_{ReadDeployment(kContent / "deployment/development.json").KeyStrings};
};

struct Purchases : Play {
    Purchases() {
        newClient = [this] { return std::make_unique<TalkingClient>(trouble, words); };
        Open();
        Register();
        Enter();
        Buy();
        Settle();
        // This relies on a new player having no bought gold: after one purchase, all he has is
        // what it brings.
        price = Gold();
    }
    void Open() {
        trouble.Clear();
        Start();
        auto owned = std::make_unique<PhoneStore>(wallet);
        // The services own the store; this pointer is for the tests and lasts until the next Open.
        store = owned.get();
        TheEngine().Services.Store = std::move(owned);
        // A restart here is no new process, so this static flag would keep its value although the
        // store is a new one.
        CustomIAP::init = false;
    }
    void Enter() {
        driver.Await(
            "the start menu", [&] { return driver.Reach("角色"); }, 20);
        if (!IAPManager::Instance) IAPManager::Instance = SceneObject::Create("Store", TheEngine().Page()).Add<IAPManager>();
        NetworkManager::Instance->GetShopItemList([](const auto&) {});
        const auto& shop = NetworkManager::Instance->serverData.ShopDatas;
        ASSERT_TRUE(driver.WaitUntil([&] { return !shop.empty(); }));
        entry = *std::ranges::find(shop, 101, &dbShopData::SHP_ID);
        successes = 0;
    }
    // The game was killed, and starts again.
    void ComeBack() {
        Open();
        driver.Await("the title", [&] { return driver.Reach("開始遊戲") || driver.Reach("踏入江湖"); });
        driver.Reach("開始遊戲") ? driver.Tap("開始遊戲") : Register();
        Enter();
    }
    // The same, and now two players of this phone change places. Each has an account, all else is shared.
    void ChangePlaces() {
        const std::filesystem::path account = DataPathCenter::GetPath_PlayerFile(NetworkManager::Instance->Paths());
        const std::string own = ReadFile(account).value();
        // At the first change othersAccount is empty, so the game finds no account and ComeBack
        // registers a second player. The next call swaps the files back. The wallet stays the same
        // for both.
        WriteFile(account, std::exchange(othersAccount, own));
        ComeBack();
    }
    void Buy() {
        successes = 0;
        IAPManager::Instance->PurchaseItemSequence(entry, [&](bool) { ++successes; });
    }
    void PayAndDie() {
        // Leaves a purchase that is paid for and not finished. The restart also ends the silence,
        // since it brings a new store.
        store->IsSilent = true;
        Buy();
        driver.Wait(0.5f);
        ComeBack();
    }
    // Frame after frame; the player closes every message.
    void Live(int frames) {
        for (int i = 0; i < frames; ++i) {
            driver.Frames();
            if (!driver.Reach("確定")) continue;
            using Message = layouts::Dialogs::Popup;
            for (const Slot label : {Message::Title, Message::LongMessage, Message::Message})
                if (Popup::Instance->Panel[label].Object().ShownInTree()) read += Popup::Instance->Panel[label].Text() + "\n";
            driver.Tap("確定");
        }
    }
    // Time goes by quickly until the condition holds, or for good.
    void Pass(const std::function<bool()>& condition) {
        // The game's time runs at 0.1 s a frame instead of 1/60, six times as fast. The short
        // sleeps while a request is waiting give the answer real time to arrive. The check is
        // EXPECT and not ASSERT, so that both settings are put back after a failure too.
        driver.FrameTime = 0.1f;
        const auto patience = std::exchange(driver.BetweenFrames, [] {
            if (NetworkManager::Instance->IsWaiting()) std::this_thread::sleep_for(std::chrono::microseconds(100));
        });
        EXPECT_TRUE(driver.WaitUntil(condition, 500)) << "locked: " << testing::PrintToString(driver.Texts());
        driver.FrameTime = 1.f / 60;
        driver.BetweenFrames = patience;
    }
    // Until the player is free, and nothing more comes.
    void Settle() {
        int quiet = 0;
        Pass([&] {
            const size_t before = read.size();
            Live(1);
            // A load panel or a new message starts the count again, so 31 calm checks in a row are
            // needed.
            quiet = LoadPanel::IsPanelActive() || read.size() != before ? 0 : quiet + 1;
            return quiet > 30;
        });
    }
    // Money bought, as the cache has it.
    int Gold() const { return NetworkManager::Instance->serverData.playerInfo.PLY_Gold; }

    Wallet wallet;
    PhoneStore* store = nullptr;
    dbShopData entry;
    int successes = 0, price = 0, ordersOfOthers = 0;
    std::string read;  // in messages
    std::string othersAccount;
    Trouble trouble;
    Words words;
};

// The game is killed, or the line cut, in each single frame of a purchase, also while one that was paid before is finished.
TEST_F(Purchases, ArePaidOnceAndGrantedOnceWhateverHappensWhen) {
    struct Killed {};
    const struct {
        const char* Name;
        std::function<void()> Begins;  // in that frame
        std::function<void()> GoesOn;
    } badDays[] = {
        {"the game is killed", [] { throw Killed(); }, [&] { ComeBack(); }},
        {"another player buys the same on this phone", [] { throw Killed(); },
         [&] {
             ChangePlaces();
             const int gold = Gold(), orders = wallet.Orders;
             Buy();
             Settle();
             // He gets goods just for his own orders: one order gives one price, and none, because
             // the store still holds the first player's purchase, gives nothing.
             EXPECT_EQ(Gold() - gold, (wallet.Orders - orders) * price);
             ordersOfOthers += wallet.Orders - orders;
             // The server knows of one that he began and didn't pay for.
             store->Refusal = 3;
             Buy();
             Settle();
             ChangePlaces();
         }},
        {"he is sent back to the title, and logs in again", [] { GameManagerFlow::Instance->ForceReturnStartMenu(); },
         [&] {
             driver.Wait(3);
             Enter();
         }},
        {"the line is cut until he reads of it", [&] { trouble.IsServerGone = true; },
         [&] {
             Pass([&] { return driver.Reach("確定") || !LoadPanel::IsPanelActive(); });
             trouble.Clear();
             Settle();
             EXPECT_TRUE(wallet.Owned.empty()) << "what was paid arrives without another attempt to buy";
         }},
        {"the line is cut for long", [&] { trouble.IsServerGone = true; }, [&] { Settle(), trouble.Clear(); }},
        {"an answer is lost", [&] { trouble.LostAnswers = 2; }, [&] { Settle(), trouble.Clear(); }},
    };
    for (const auto& day : badDays)
        for (const bool isOld : {false, true}) {
            ComeBack();
            const int start = Gold(), ordersAtStart = wallet.Orders;
            ordersOfOthers = 0;
            int moment = 0;
            // moment is the frame in which the day goes bad, and grows by one each round until the
            // purchase has succeeded by that frame. It is raised once more after the last round,
            // so it then equals the number of rounds.
            for (bool isOver = false; !isOver; ++moment) {
                SCOPED_TRACE(day.Name + std::string(isOld ? " while an old purchase is finished, frame " : ", frame ") +
                             std::to_string(moment));
                if (isOld) PayAndDie();
                const int gold = Gold();
                int frame = 0;
                driver.AfterFrame = [&] {
                    // Happens once a round. isOver is set first, because Begins may throw.
                    if (frame++ == moment) isOver = successes, day.Begins();
                };
                try {
                    Buy();
                    while (frame <= moment) Live(1);
                } catch (Killed) {
                }
                // The hook must go before the game goes on, as it would run in these frames too,
                // and it refers to locals of this round.
                driver.AfterFrame = {};
                day.GoesOn();
                Settle();
                // Whoever misses his goods buys again.
                for (int tries = 0; tries < 4 && Gold() == gold; ++tries) Buy(), Settle();
                EXPECT_EQ(Gold(), gold + price);
                const int orders = wallet.Orders;
                // The goods may be here while the store still holds the purchase. Another attempt
                // has to clear it away without a new order.
                if (!wallet.Owned.empty()) Buy(), Settle();
                EXPECT_EQ(wallet.Orders, orders);
                EXPECT_TRUE(wallet.Owned.empty());
                // One order a round: after moment 4 there are 5, also with an old purchase, which
                // the new attempt finishes instead of ordering again.
                EXPECT_EQ(wallet.Orders - ordersAtStart - ordersOfOthers, moment + 1);
                if (HasFailure()) return;
            }
            ComeBack();
            // The restart loads the gold anew, so this isn't the client's own sum. If the last
            // round was moment 40, there were 41 purchases.
            EXPECT_EQ(Gold(), start + moment * price) << "as the server has it";
        }
}

// Whatever the server says, the player is free in the end, knows why, and his money is not lost.
TEST_F(Purchases, HaveAnEndWhateverTheServerSays) {
    using F = APIRequestFunc;
    using Key = LocalizationKeys;
    const std::deque<Words::Word> never(12, "-1");
    const struct {
        const char* Name;
        bool IsOld;
        F Func;
        std::deque<Words::Word> Says;
        std::string Text;
        bool IsGranted = false;  // at once; else the next attempt brings it
    } cases[] = {
        {"no session", false, F::RequestInAppProductPurchase, {APIError::ShopLimit}, "交易Error:"},
        {"a refused receipt", false, F::RedeemInAppProduct_Google, {APIError::VerifyFailed}, "1702"},
        {"no number for the purchase", false, F::RedeemInAppProduct_Google, {"0"}, "Error 10005"},
        {"it looks at it for a while", false, F::GetInAppProductBuyStatus, {"-1", "-1"}, "", true},
        {"it looks at it for ever", false, F::GetInAppProductBuyStatus, never, Localization::Get(Key::IAP_PurchaseFail)},
        {"verified first", false, F::GetInAppProductBuyStatus, {"2"}, "Error: 10004", true},
        {"the purchase has failed", false, F::GetInAppProductBuyStatus, {"6"}, "Error: 10004"},
        {"the status is refused", false, F::GetInAppProductBuyStatus, {APIError::NoRecordFound}, "Error Code"},
        {"an old one is not his", true, F::ReClaimInAppProduct, {"9#0#"}, Localization::Get(Key::IAP_ContactUs)},
        {"an old one in an unknown state", true, F::ReClaimInAppProduct, {"77#0#"}, Localization::Get("不明狀態")},
        {"an old one is refused", true, F::ReClaimInAppProduct, {APIError::DataError}, ""},
    };
    for (const auto& test : cases) {
        SCOPED_TRACE(test.Name);
        const int gold = Gold(), orders = wallet.Orders;
        if (test.IsOld) PayAndDie();
        // Set after PayAndDie, so the restart can't use the words up.
        words.Next[test.Func] = test.Says;
        read.clear();
        Buy();
        Settle();
        EXPECT_NE(read.find(test.Text), read.npos) << read;
        EXPECT_EQ(Gold(), gold + test.IsGranted * price);
        // The wallet is empty if the goods came, or if the store never got to sell, as with no
        // session. Otherwise the paid purchase has to be still there.
        EXPECT_EQ(wallet.Owned.empty(), test.IsGranted || wallet.Orders == orders);
        words.Next.clear();
        // Now the server speaks for itself again, and a second attempt has to bring what the first
        // didn't. Over both there is one order.
        if (!test.IsGranted) Buy(), Settle();
        EXPECT_EQ(Gold(), gold + price) << read;
        EXPECT_EQ(wallet.Orders, orders + 1);
        EXPECT_TRUE(wallet.Owned.empty());
    }
}

TEST_F(Purchases, HaveAnEndWhateverTheStoreDoes) {
    using Key = LocalizationKeys;
    const std::string pending = Localization::Get(Key::IAP_ProcessingTransaction);
    // The attempts build on one another: the wallet is the same, and settings stay until they are
    // changed or ChangePlaces brings a new store. So the second still has Refusal 3 and is refused
    // before the sale, and the last is still silent: it brings the goods of the order before it,
    // with 0 orders and 1 grant.
    const struct {
        const char* Name;
        std::function<void()> Arrange;
        std::string Text;
        int Orders, Granted;
    } attempts[] = {
        {"refuses", [&] { store->Refusal = 3; }, Localization::Get(Key::IAP_BadConnection), 0, 0},
        {"refuses, and then sells", [&] { store->HasSecondThoughts = true; }, "", 1, 1},
        {"is too busy to forget it", [&] { store->Refusal = 0, store->BusyTimes = 10; }, "", 1, 1},
        {"still has it", [&] { store->BusyTimes = 0; }, Localization::Get(Key::IAP_Redeemed), 0, 0},
        {"waits for cash", [&] { store->State = 2; }, pending, 1, 0},
        {"still waits", [&] { store->IsListOld = true; }, pending, 0, 0},
        {"waits for another player's cash", [&] { ChangePlaces(); }, pending, 0, 0},
        {"has another player's cash", [&] { wallet.Owned.at(0).State = 1; }, Localization::Get("IAP_PaidByAnotherAccount"), 0, 0},
        {"has the cash, and an old list", [&] { ChangePlaces(), store->IsListOld = true; },
         Localization::Get(Key::IAP_UnfinishedTransactionFound), 0, 1},
        {"sells again", [&] { store->State = 1; }, "", 1, 1},
        {"takes the money without a word", [&] { store->IsSilent = true; }, Localization::Get(Key::IAP_BadConnection), 1, 0},
        {"forgets it without a word", [&] {}, Localization::Get(Key::IAP_ProcessPendingTransaction), 0, 1},
    };
    for (const auto& attempt : attempts) {
        SCOPED_TRACE(attempt.Name);
        attempt.Arrange();
        // Read after Arrange, because ChangePlaces swaps the player and with him the gold.
        const int gold = Gold(), orders = wallet.Orders;
        read.clear();
        Buy();
        Settle();
        EXPECT_NE(read.find(attempt.Text), read.npos) << read;
        // Without a Text nothing at all may have been read; the search alone finds an empty string
        // in any message.
        EXPECT_EQ(attempt.Text.empty(), read.empty()) << read;
        EXPECT_EQ(wallet.Orders, orders + attempt.Orders);
        EXPECT_EQ(Gold(), gold + attempt.Granted * price);
        EXPECT_EQ(successes, attempt.Granted);
    }
    EXPECT_TRUE(wallet.Owned.empty());
}

}  // namespace
}  // namespace sorvane
