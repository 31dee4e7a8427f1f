/*
 * Buys things in the running game and compares the amounts on the screen with what leaves or
 * enters the purses. Enter registers a player, makes him rich on the server and starts the game
 * again, so that the client loads the changed data. The first test lists its purchases as a table
 * of Deal entries, which go to Keep one by one, and Leave takes the game back to its main page
 * before the next. The other tests look at the amount named as missing and at offers with a limit.
 */
#include "BadLine.h"
#include "Deals.h"
#include "Shop.h"
#include "app/GameFlow.h"
#include "engine/Button.h"
#include "engine/Label.h"
#include "engine/Slider.h"
#include "foundation/DateTimeExtension.h"
#include "game/GameManagerFlow.h"
#include "game/GameManagerItems.h"
#include "layouts/Characters/CharCard.h"
#include "layouts/Common/AdWatchOption.h"
#include "layouts/Common/FiveStats.h"
#include "layouts/Common/StaminaRestoration.h"
#include "layouts/Common/TopPanel.h"
#include "layouts/Dialogs/Confirmation.h"
#include "layouts/Dialogs/SliderValueInput.h"
#include "layouts/Store/Bag.h"
#include "layouts/Store/CharUpgrade.h"
#include "layouts/Store/PackInfo.h"
#include "layouts/Store/PointExchange.h"
#include "layouts/Store/RandomItem.h"
#include "layouts/Store/UpgradeConfirm.h"
#include "layouts/UIPrefabs/PointExchangeTab.h"
#include "layouts/UIPrefabs/ShopItem_430x250_Gacha.h"
#include "layouts/UIPrefabs/ShopItem_Rect220.h"
#include "layouts/UIPrefabs/ShopTalentTabV3.h"
#include "localserver/Player.h"
#include "model/NetworkItem.h"
#include "screens/common/AdWatchOption.h"
#include "screens/common/UIStaminaRestoration.h"
#include "screens/common/UITopPanel.h"
#include "screens/store/UICharUpgrade.h"
#include "screens/store/UIItemInventory.h"
#include "screens/store/UIPointExchange.h"
#include "tables/GameText.h"
#include "tables/Localization.h"
#include "ui/Confirmation.h"
#include "ui/SliderValueInput.h"

namespace sorvane {

using layouts::Characters::CharCard, layouts::Common::FiveStats, layouts::Store::Bag, layouts::Store::CharUpgrade,
    layouts::Store::RandomItem, layouts::Store::UpgradeConfirm, layouts::UIPrefabs::ShopItem_Rect220, layouts::UIPrefabs::ShopTalentTabV3,
    layouts::Store::PackInfo, layouts::Store::PointExchange, layouts::UIPrefabs::PointExchangeTab;
using RefillPage = layouts::Common::StaminaRestoration;
using AdvertPage = layouts::Common::AdWatchOption;
using CountPage = layouts::Dialogs::SliderValueInput;
using DrawTab = layouts::UIPrefabs::ShopItem_430x250_Gacha;

namespace {

struct Prices : Shop {
    // Stamina comes back by the clocks of both ends.
    Prices() {
        newClient = [this] { return std::make_unique<BadClient>(trouble); };
        // The server's clock moves by the difference, so both then show the same time: with the
        // client at 100 s and the server at 40 s it advances by 60.
        server.clock.Advance((clock.UtcNow() - server.clock.UtcNow()).TotalSeconds());
    }

    // A rich player, who lacks some stamina.
    void Enter(const std::vector<dbPlayerItem>& items) {
        Start();
        Register();
        ASSERT_TRUE(IsInStartMenu());
        server.ChangePlayer(Data().playerInfo.PLY_ID, [&](localserver::Player& player) {
            player.Info.PLY_Gold = 10000;
            player.Info.PLY_FullStaminaTime = DateTimeWithZoneHK::Now(server.clock) + TimeSpan::FromSeconds(6150);  // half a point
            player.Info.PLY_StaminaValueAddon = 0;
            player.Items = items;
            player.Sect.emplace().SEC_PowerPoint = 10000;
        });
        // The second start makes the client fetch the player anew; without it the screens would
        // still show the old purses.
        Start();
        Furnish();
        driver.Tap("開始遊戲");
        ASSERT_TRUE(IsInStartMenu());
    }
    // Goes back a page at a time, at most eight, and stops once the main page is active. The bar
    // on top must then agree with the client's data.
    void Leave() {
        for (int i = 0; i < 8 && !UIStartMenu::IsMainPageActive(); ++i) driver.Back(), driver.Wait(1.5f);
        driver.Wait(3);  // notes go first
        EXPECT_EQ(UITopPanel::Instance->Panel[layouts::Common::TopPanel::Diamonds].Text(), ToText(Diamonds())) << "the bar on top";
    }
    void TearDown() override { EXPECT_EQ(errors, std::vector<std::string>()); }

    // Both kinds count as one purse: 5 and 10 make 15.
    static int Diamonds() { return Data().playerInfo.PLY_Gold + Data().playerInfo.PLY_FreeGold; }
    // At once; the game counts a point two seconds later.
    static int Stamina() { return Data().GetStamina(NetworkManager::Instance->GetServerTimeAction()); }
    // Returns a function and not a number, so that the same purse can be read before and after a
    // deal.
    static std::function<int()> Owned(int item) {
        return [item] { return GameManagerItems::GetItemAmount(item); };
    }
    static int GuildPoints() { return Data().Sect->SEC_PowerPoint; }
    static void OpenExchange() {
        GameFlow::Get().StartMultiRequests([] { UIPointExchange::Instance->StartPointExchangePanel(); }, {},
                                           {APIRequestFunc::GetSectData, APIRequestFunc::GetSectExChangeList});
    }
    // The row must exist, since the result is dereferenced at once; open the exchange and wait
    // before calling this.
    static UIElement& Exchange(int offer) { return *Row(UIPointExchange::Instance->Panel[PointExchange::Offers], offer); }
    static std::string Question() { return Confirmation::Instance->Panel[layouts::Dialogs::Confirmation::Message].Text(); }
    void Yes() { driver.TapButton(*Confirmation::Instance->Panel); }
    void Tap(const Behaviour& widget) {
        driver.Tap(widget.Object());
        driver.Wait(0.5f);
    }

    Trouble trouble;
};

TEST_F(Prices, OfTheStartMenu) {
    constexpr int person = 1001, stranger = 1002, tea = 19997;
    const int chips = NetworkItemFactory::GetCharacterChipID(person);
    Enter({{.ITM_ItemID = chips, .ITM_ItemAmount = 7}});

    // The space keeps neighbouring amounts apart: the labels "5" and "20" would otherwise read as
    // 520.
    const auto text = [](const UIElement& element, Slot<Label> label) { return element[label].Text() + " "; };
    const auto first = [](Slot<SceneObject> list) -> UIElement& { return *Page(GameStore::Draws)[list].Child(0)->Get<UIElement>(); };
    const auto draw = [](int id) -> UIElement& { return *Row(Page(GameStore::Draws)[RandomShop::Draws], id); };
    const UIElement &refill = *UIStaminaRestoration::Instance->Panel, &advert = *AdWatchOption::Instance->Panel,
                    &slider = *SliderValueInput::Instance->Panel;
    const auto upgrade = [] { return Ref(UICharUpgrade::Instance->Panel); };
    const auto bag = []() -> UIElement& { return Page(GameStore::Items)[GameStore::Bag][Bag::Detail]; };

    // Each entry holds a name, the way to the offer, the text with its amounts, the purses in the
    // order of those amounts, and the way to agree. An amount shown twice names its purse twice:
    // the refill has its price on the button and again in the question, hence Diamonds, Diamonds,
    // Stamina. The lambdas capture locals by reference, so they can't outlive the test.
    const Deal deals[] = {
        {"stamina in place of an advert",
         [&] {
             driver.Tap(UITopPanel::Instance->GetStaminaBar());
             Tap(refill[RefillPage::WatchButton]);
         },
         [&] { return text(refill, RefillPage::WatchMessage) + text(advert, AdvertPage::Price); },
         {Stamina, Diamonds},
         [&] { Tap(advert[AdvertPage::Price]); }},
        {"stamina",
         [&] {
             driver.Tap(UITopPanel::Instance->GetStaminaBar());
             Tap(refill[RefillPage::Price]);
         },
         [&] { return text(refill, RefillPage::Price) + Question(); },
         {Diamonds, Diamonds, Stamina},
         [&] { Yes(); }},
        {"a character",
         [&] {
             Open(GameStorePage::Characters);
             UIGameStore::SelectCharTab(stranger);
         },
         [&] { return upgrade()[CharUpgrade::Price].Text(); },
         {Diamonds},
         [&] { Tap(upgrade()[CharUpgrade::UnlockButton]); }},
        {"a new star",
         [&] {
             Open(GameStorePage::Characters);
             UIGameStore::SelectCharTab(person);
             driver.Wait(0.5f);
             driver.Tap(upgrade()[CharUpgrade::StarUpButton]);
         },
         [&] {
             const UIElement& question = upgrade()[CharUpgrade::Question];
             const std::string said = question[UpgradeConfirm::Question].Text();
             // Just what follows the first line is kept, so a number in that line isn't taken for
             // an amount. Without a line break substr would throw, and the test would fail.
             return said.substr(said.find('\n')) + text(question, UpgradeConfirm::Diamonds);
         },
         {Owned(chips), Diamonds},
         [&] {
             // Its page says what the star adds to each attribute.
             const auto attributes = [&](bool isPromise) {
                 std::vector<int> values;
                 for (int i = 0; i < 5; ++i) {
                     // A label can hold the value and what the star adds: "120 +15" gives 135 as a
                     // promise and 120 as it stands. With one figure both readings are the same.
                     const auto read = Figures(upgrade()[CharUpgrade::Card][CharCard::TheFive][FiveStats::Value + i].Text());
                     values.push_back(read.at(0) + (isPromise && read.size() > 1 ? read[1] : 0));
                 }
                 return values;
             };
             const std::vector<int> promised = attributes(true);
             // Without an increase on the page the comparison at the end would prove nothing.
             EXPECT_NE(promised, attributes(false));
             driver.Tap("確定");
             const std::string done = GameText::InsertValues(Localization::Get("UpgradeComplete"), {"2"});
             driver.Await(
                 "the new star",
                 [&] {
                     // The comma yields false after a tap, so tapping the middle of the screen
                     // hurries the show along but doesn't end the wait; seeing the message does.
                     return driver.Sees(done) || (driver.Tap(Vector2{540, 960}), false);
                 },
                 30);  // past the show
             EXPECT_EQ(attributes(false), promised);
         }},
        {"a talent of the day",
         [&] {
             Open(GameStorePage::Gacha);
             Tap(first(RandomShop::TalentOffers)[ShopTalentTabV3::Name]);
         },
         [&] {
             return text(first(RandomShop::TalentOffers), ShopTalentTabV3::Price) +
                    text(first(RandomShop::TalentOffers), ShopTalentTabV3::FullPrice);
         },
         {Diamonds, Diamonds},
         [&] { Tap(first(RandomShop::TalentOffers)[ShopTalentTabV3::FullPrice]); }},
        {"a thing of the day",
         [&] {
             Open(GameStorePage::Gacha);
             Tap(first(RandomShop::ItemOffers)[ShopItem_Rect220::Name]);
         },
         [&] {
             return text(first(RandomShop::ItemOffers), ShopItem_Rect220::Price) + text(Page(GameStore::RandomItem), RandomItem::Price);
         },
         {Diamonds, Diamonds},
         [&] { Tap(Page(GameStore::RandomItem)[RandomItem::Price]); }},
        {"three teas",
         [&] {
             Open(GameStorePage::Items);
             UIItemInventory::Instance->SelectItemBySystem(tea);
             driver.Wait(0.5f);
             Tap(bag()[Bag::Price]);
             driver.Tap(slider[CountPage::Input].Object());
             driver.Type("3");
         },
         [&] { return slider[CountPage::Input].Text() + " " + text(slider, CountPage::Message); },
         {Owned(tea), Diamonds},
         [&] { Tap(slider[CountPage::Button]); }},
        {"a pill of the guild",
         [&] {
             OpenExchange();
             driver.Wait(1);
             Exchange(2).OnClick(PointExchangeTab::Buy);
         },
         [&] { return text(Exchange(2), PointExchangeTab::Price) + Question(); },
         {GuildPoints, GuildPoints},
         [&] { Yes(); }},
        {"a draw",
         [&] {
             Open(GameStorePage::Gacha);
             Tap(draw(100004)[DrawTab::Name]);
         },
         [&] { return text(draw(100004), DrawTab::Price) + Question(); },
         {Diamonds, Diamonds},
         [&] { Yes(); }},
        {"a draw in place of an advert",
         [&] {
             Open(GameStorePage::Gacha);
             Tap(draw(100000)[DrawTab::Name]);
         },
         [&] { return text(advert, AdvertPage::Price); },
         {Diamonds},
         [&] { Tap(advert[AdvertPage::Price]); }},
    };
    // A copy, because Agree is replaced and the table is const.
    for (Deal deal : deals) {
        // The first answer is lost on its way, and what it told of is paid once.
        deal.Agree = [&, agree = deal.Agree] {
            trouble.LostAnswers = 1;
            agree();
        };
        Keep(driver, deal);
        // The deals share one session and one player, so the next one starts from the main page
        // and from the purses this one has left.
        Leave();
    }
}

TEST_F(Prices, TellWhatIsMissing) {
    constexpr int stranger = 1002;
    Enter({});
    // The client's copy is poor, while the player on the server still has his 10000.
    Data().playerInfo.PLY_Gold = 5;
    Data().playerInfo.PLY_FreeGold = 10;
    Open(GameStorePage::Characters);
    UIGameStore::SelectCharTab(stranger);
    driver.Wait(0.5f);
    const UIElement& page = *UICharUpgrade::Instance->Panel;
    const int price = Figures(page[CharUpgrade::Price].Text()).at(0);
    Tap(page[CharUpgrade::UnlockButton]);
    // With a price of 300 the question must name 285, and no other number.
    EXPECT_EQ(Figures(Question()), std::vector{price - 15});
}

// "0/3" can be had three times.
TEST_F(Prices, EndWhereTheLimitStands) {
    constexpr int pack = 2001, pill = 2;
    Enter({});
    const struct {
        const char* Name;
        std::function<void()> Open;
        std::function<std::string()> Says;
        std::function<int()> Purse;
        std::function<void()> Take;
    } limits[] = {
        {"a pack", [&] { Open(GameStorePage::Tribute); }, [&] { return (*ProductTab(pack))[ShopItem_Rect220::Limit].Text(); }, Diamonds,
         [&] {
             Tap((*ProductTab(pack))[ShopItem_Rect220::Name]);
             // Past the limit the button can't be pressed; then nothing is done, and the unchanged
             // purse tells the loop below that the offer has ended.
             if (Page(GameStore::PackInfo)[PackInfo::BuyButton].Interactable()) Tap(Page(GameStore::PackInfo)[PackInfo::BuyButton]);
         }},
        {"a pill of the guild", OpenExchange, [&] { return Exchange(pill)[PointExchangeTab::Tag].Text(); }, GuildPoints,
         [&] {
             Exchange(pill).OnClick(PointExchangeTab::Buy);
             driver.Wait(0.5f);
             if (Confirmation::Instance->IsPanelShown()) Yes();
         }},
    };
    for (const auto& limit : limits) {
        SCOPED_TRACE(limit.Name);
        limit.Open();
        driver.Wait(1);
        const std::vector<int> said = Figures(limit.Says());
        // said[1] is used below, so a label without exactly two numbers has to end the test here.
        ASSERT_EQ(said.size(), 2u) << limit.Says();
        int taken = 0;
        // One attempt more than the limit is allowed: at "0/3" the loop tries up to four times, so
        // a shop that sells a fourth gives 4 and fails. An attempt that leaves the purse as it was
        // for 3 seconds ends the loop uncounted.
        for (int before = 0; taken <= said[1]; ++taken) {
            before = limit.Purse();
            limit.Take();
            if (!driver.WaitUntil([&] { return limit.Purse() < before; }, 3)) break;
            driver.Wait(1);
            driver.Back();  // from what it brought
            driver.Wait(4);
        }
        // What was used up before counts too: "1/3" leaves 2.
        EXPECT_EQ(taken, said[1] - said[0]);
        Leave();
    }
}

}  // namespace
}  // namespace sorvane
