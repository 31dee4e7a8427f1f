/*
 * Plays the shop as a player would, against a local server, and checks prices, grants, limits,
 * notices and pictures. The fixture brings a newly registered player to the start menu; a test
 * then opens a page, taps or calls OnClick, and waits until the screen or the cached data shows
 * the outcome. Three things are held against one another: the text on the page, the client's cache
 * behind Data(), and what the server has kept, which shows after a new Start. Tests that prepare
 * the player with ChangePlayer do so before PlayIn, whose new login loads the change. Many end by
 * checking that no errors were collected.
 */
#include "../ui/Pictures.h"
#include "BadLine.h"
#include "Deals.h"
#include "Shop.h"
#include "engine/Button.h"
#include "engine/Label.h"
#include "engine/Slider.h"
#include "engine/services/Services.h"
#include "game/GameManagerAccount.h"
#include "game/GameManagerAdverts.h"
#include "game/GameManagerCharacters.h"
#include "game/GameManagerClock.h"
#include "game/GameManagerFlow.h"
#include "game/GameManagerItems.h"
#include "game/GameManagerLanguage.h"
#include "game/GameManagerRecords.h"
#include "game/GameManagerStamina.h"
#include "game/GameManagerStore.h"
#include "layouts/Common/RewardClaim.h"
#include "layouts/Common/StaminaRestoration.h"
#include "layouts/Common/TopPanel.h"
#include "layouts/Dialogs/PromoCodePanel.h"
#include "layouts/Dialogs/SliderValueInput.h"
#include "layouts/Menu/CharSelect.h"
#include "layouts/Menu/Inventory.h"
#include "layouts/Menu/LoginGift.h"
#include "layouts/Menu/StartMenu.h"
#include "layouts/Store/Bag.h"
#include "layouts/Store/CharUpgrade.h"
#include "layouts/Store/Gacha.h"
#include "layouts/Store/PackInfo.h"
#include "layouts/Store/RandomItem.h"
#include "layouts/Store/Talents.h"
#include "layouts/Store/UpgradeConfirm.h"
#include "layouts/UIPrefabs/CharacterTabAlt.h"
#include "layouts/UIPrefabs/ShopItem_430x250_Gacha.h"
#include "layouts/UIPrefabs/ShopItem_Rect220.h"
#include "layouts/UIPrefabs/ShopTalentTabV3.h"
#include "localserver/Player.h"
#include "model/CharTemplate.h"
#include "model/GameData.h"
#include "model/GameValues.h"
#include "model/NetworkItem.h"
#include "model/Talent.h"
#include "screens/common/PromoCodePanel.h"
#include "screens/common/UIRewardPanel.h"
#include "screens/common/UIStaminaRestoration.h"
#include "screens/common/UITopPanel.h"
#include "screens/menu/UIStartMenu.h"
#include "screens/menu/UIStartMenuCharSelect.h"
#include "screens/menu/UIStartMenuInventory.h"
#include "screens/store/IAPManager.h"
#include "screens/store/UICharUpgrade.h"
#include "screens/store/UIGachaPanel.h"
#include "screens/store/UIItemInventory.h"
#include "server/records/RecordLists.h"
#include "server/records/RedeemRewardResult.h"
#include "services/AdManager.h"
#include "tables/GameText.h"
#include "tables/Localization.h"
#include "ui/Confirmation.h"
#include "ui/LoadPanel.h"
#include "ui/Popup.h"
#include "ui/SliderValueInput.h"

namespace sorvane {

using layouts::Common::TopPanel, layouts::Store::GameStore, layouts::Common::RewardClaim, layouts::Store::Bag, layouts::Store::CharUpgrade,
    layouts::Store::PackInfo, layouts::Store::RandomShop, layouts::Store::Tribute, layouts::Store::UpgradeConfirm,
    layouts::UIPrefabs::ShopItem_Rect220, layouts::UIPrefabs::ShopTalentTabV3, layouts::Common::StaminaRestoration, layouts::Store::Gacha,
    layouts::Menu::CharSelect, layouts::Menu::Inventory, layouts::Menu::LoginGift, layouts::Menu::StartMenu;

namespace {

struct Store : Shop {
    // The test framework builds a new fixture for each test, so each of them begins here. Furnish
    // and Register come after Start, and the wait for the menu keeps a test from tapping before
    // the login is through.
    Store() {
        Start();
        Furnish();
        Register();
        driver.Await(
            "the start menu", [&] { return driver.Reach("角色"); }, 20);
    }
    // The same player, who has chosen another language.
    void PlayIn(const std::string& language) {
        // The language is set before Start, so the game comes up in it. The name has to be one
        // that LanguageE knows, such as ZH, since the parsed value is used unchecked.
        GameManagerLanguage::Instance->SetLanguage(*Parse<LanguageE>(language), false);
        // There is no Register this time, so the player stays the same. That also makes PlayIn the
        // way to let the client load what a test has changed on the server.
        Start();
        Furnish();
        driver.Tap(Localization::Get("Login_Start"));
        driver.Await(
            "the start menu", [&] { return driver.Reach(Localization::Get("StartMenu_Campaign")); }, 20);
    }
    void ScrollAndTake(const std::string& name) {
        // The finger moves 900 units along y, from 600 to 1500, at the same x. The wait lets the
        // page come to rest before its shapes are taken.
        driver.Drag({540, 600}, {540, 1500});
        driver.Wait(1);
        TakeShapes(name);
    }
    // A talent tells more in its place, a thing in a box of its own.
    void OpenTodaysOffers(const std::string& language) {
        // Works on the first talent and the first item offered, so the draws page must be open and
        // neither list may be empty.
        const UIElement& page = Page(GameStore::Draws);
        const UIElement& talent = *page[RandomShop::TalentOffers].Child(0)->Get<UIElement>();
        const UIElement& item = *page[RandomShop::ItemOffers].Child(0)->Get<UIElement>();
        driver.Tap(talent[ShopTalentTabV3::Name].Object());
        driver.Wait(0.5f);
        EXPECT_TRUE(driver.Sees(talent[ShopTalentTabV3::Description].Text()));
        ScrollAndTake("StoreDrawsBelow-" + language);
        driver.Tap(item[ShopItem_Rect220::Name].Object());
        driver.Wait(0.5f);
        EXPECT_TRUE(Page(GameStore::RandomItem).Object().Shown());
        TakeShapes("StoreItemOffer-" + language);
        // Closes the item's box. The talent needs no such step, as its description opened within
        // the page.
        driver.Back();
    }
    bool SeesRoomForAnother() {
        return driver.WaitUntil([&] { return driver.Sees("板間房再間一間"); }, 3);
    }

    // Handed to the BadClient that a test may install. It belongs to the fixture, so the test can
    // go on changing the counts after the client was made.
    Trouble trouble;
};

// In each language, with the tables in it.
TEST_F(Store, RoomForAnotherCharacterIsInTheBag) {
    // Both tabs must lead to the same offer. The current layer is asked for after the wait,
    // because the click has to go to the panel that the tab has just opened.
    for (const int tab : {StartMenu::ShowCharacters, StartMenu::ShowGuild}) {
        UIStartMenu::Instance->Panel->OnClick(tab);
        driver.Wait(1);
        UIControl::LayerControl->Current()->Panel->OnClick(CharSelect::MakeRoom);
        EXPECT_TRUE(SeesRoomForAnother()) << tab << testing::PrintToString(driver.Texts());
        // Two steps back for two steps in: first out of the bag, then out of the tab, so that the
        // next round starts from the menu again.
        driver.Back();
        driver.Back();
        driver.Wait(1);
    }
}

TEST_F(Store, EveryPageOpens) {
    const struct {
        GameStorePage Page;
        const char* Name;
    } pages[] = {{GameStorePage::Tribute, "StorePacks"},
                 {GameStorePage::Gacha, "StoreDraws"},
                 {GameStorePage::Items, "StoreItems"},
                 {GameStorePage::Talents, "StoreTalents"},
                 {GameStorePage::Characters, "StoreCharacters"}};
    for (const std::string& language : LanguagesOfPictures()) {
        PlayIn(language);
        for (const auto& page : pages) {
            Open(page.Page);
            EXPECT_TRUE(UIGameStore::IsStoreOpened());
            // The parentheses are needed: page.Name + "-" would add two char pointers, which
            // doesn't compile. For ZH the first name becomes StorePacks-ZH.
            TakeShapes(page.Name + ("-" + language));
            if (page.Page == GameStorePage::Tribute) {
                driver.Tap(Localization::Get("Store_PromoCode"));
                driver.Wait(0.5f);
                TakeShapes("PromoCode-" + language);
                // The code box is closed before the scrolling, so that the drag meets the page and
                // not the box.
                driver.Back();
                ScrollAndTake("StorePacksBelow-" + language);
            }
            if (page.Page == GameStorePage::Gacha) OpenTodaysOffers(language);
        }
        // One step back has to leave the store altogether, however many pages were opened in it,
        // or the next language would not start from the menu.
        driver.Back();
        driver.Wait(1);
        EXPECT_FALSE(UIGameStore::IsStoreOpened());
    }
    EXPECT_EQ(errors, std::vector<std::string>());
}

TEST_F(Store, WhatLiesOverThePagesClosesFirst) {
    for (const std::string& language : LanguagesOfPictures()) {
        PlayIn(language);
        Open(GameStorePage::Tribute);
        // The tap goes by the name in the shop's data and not by a fixed text, so it finds the
        // pack in whichever language is being played.
        for (const dbShopData& product : Data().ShopDatas)
            if (product.SHP_ID == 2006) driver.Tap(product.SHP_NAME.GetString());
        driver.Wait(0.5f);
        TakeShapes("StorePack-" + language);
        // This step back may close the pack's box and no more; the store beneath it has to remain.
        driver.Back();
        EXPECT_TRUE(UIGameStore::IsStoreOpened());
    }
}

// How many of each thing the cache holds, with what the player can pay.
std::string Belongings() {
    // Puts everything into one map with a range of keys for each kind, so that two moments can be
    // compared as text. The purse has keys -1 to -3, an item its own ID, a talent 100000 more, a
    // character 200000 more with the grade as value: character 1002 at grade 2 becomes 201002: 2.
    // The map sorts by key, so the order of the lists doesn't matter.
    const ServerData& data = NetworkManager::Instance->serverData;
    std::map<int, int> amounts{
        {-1, data.playerInfo.PLY_Gold}, {-2, data.playerInfo.PLY_FreeGold}, {-3, data.playerInfo.PLY_TalentExchangePoint}};
    // Entries with an amount of 0 are left out, so a thing that was used up counts the same as one
    // that was never there.
    for (const dbPlayerItem& item : data.PlayerItems)
        if (item.ITM_ItemAmount) amounts[item.ITM_ItemID] = item.ITM_ItemAmount;
    for (const dbPlayerUnlockTalent& talent : data.UnlockedTalents) amounts[100000 + talent.PUT_TalentID] = 1;
    for (const dbPlayerUnlockCharacter& each : data.UnlockedCharacters) amounts[200000 + each.PUC_CharacterID] = each.PUC_CharacterGrade;
    return testing::PrintToString(amounts);
}

TEST_F(Store, ADrawIsShownOneByOneAndCanBeSkipped) {
    Open(GameStorePage::Gacha);
    // Taken before the draw is confirmed, for comparison at the end: pictures alone wouldn't show
    // that anything was granted.
    const std::string before = Belongings();
    driver.Tap("十全十美");
    driver.Wait(0.5f);
    TakePictures("DrawQuestion");
    driver.TapButton(*Confirmation::Instance->Panel);
    const UIGachaPanel& draw = *UIGachaPanel::Instance;
    const std::string tapToOpen = Localization::Get("Gacha_TapToOpen");
    // Two of the ten are opened by hand, which shows that the count moves on from 1 to 2; the
    // other eight are left to the skip button.
    for (const char* place : {"1 / 10", "2 / 10"}) {
        ASSERT_TRUE(driver.WaitUntil([&] { return driver.Reach(tapToOpen); }));
        EXPECT_TRUE(driver.Sees(place));
        TakePictures("DrawStandBy");
        driver.Back();  // it stays until all have been told
        driver.Tap(tapToOpen);
        driver.Wait(1);
        TakePicture("DrawReveal.png");
    }
    ASSERT_TRUE(driver.WaitUntil([&] { return driver.Reach(tapToOpen); }));  // a tap anywhere opens, but for this one
    driver.Tap(Localization::Get("UI_Skip"));
    // Checked without a wait: skipping goes straight to the end state, past the things that were
    // not opened. The panel itself stays until the step back further down.
    EXPECT_EQ(draw.CurrentState(), UIGachaPanel::State::GachaAnimationEnd);
    driver.Wait(2);
    TakePictures("DrawRewards");
    EXPECT_TRUE(draw.IsPanelShown());
    driver.Back();
    driver.Wait(2);
    EXPECT_FALSE(draw.IsPanelShown());
    EXPECT_TRUE(UIGameStore::IsStoreOpened());
    EXPECT_NE(Belongings(), before);
}

TEST_F(Store, AnAdvertPaysForADraw) {
    // The adverts are put in place before the page opens, so that it finds them when it decides
    // whether a draw can be had for one.
    TheEngine().Services.Ads = std::make_unique<Adverts>();
    Open(GameStorePage::Gacha);
    const auto drawn = [](const char* count) {
        return Page(GameStore::Draws)[RandomShop::Timer][RandomShop::Caption].Text().find(count) != std::string::npos;
    };
    EXPECT_TRUE(drawn("0/2"));
    EXPECT_TRUE(driver.Sees("60 " + Localization::Get("Store_Paid"))) << "which free ones don't pay";
    constexpr int freeDraw = 100000;
    // Looks the row up anew at each call instead of keeping a pointer, so it still finds the right
    // one if the page has rebuilt its list in between. The price plate is the sign to watch:
    // hidden while the draw is free, shown while the player has to wait.
    const auto shows = [=](Slot<SceneObject> part) { return (*Row(Page(GameStore::Draws)[RandomShop::Draws], freeDraw))[part].Shown(); };
    EXPECT_FALSE(shows(layouts::UIPrefabs::ShopItem_430x250_Gacha::PricePlate));
    const std::string before = Belongings();
    driver.Tap("茶水間扭蛋機");
    driver.Wait(0.5f);
    driver.Tap(Localization::Get("AdWatch_Watch"));
    driver.Tap(Localization::Get("Gacha_TapToOpen"));
    const UIGachaPanel& draw = *UIGachaPanel::Instance;
    ASSERT_TRUE(driver.WaitUntil([&] { return draw.CurrentState() == UIGachaPanel::State::GachaAnimationEnd; }, 20));
    driver.Wait(2);
    driver.Back();
    // Two frames are enough for a thing that is wrongly told again to appear, and few enough to
    // catch it before it is gone.
    driver.Frames(2);
    EXPECT_FALSE(draw.Panel[Gacha::Thing].Object().ShownInTree()) << "it was told already";
    driver.Wait(2);
    EXPECT_TRUE(drawn("1/2"));
    EXPECT_TRUE(shows(layouts::UIPrefabs::ShopItem_430x250_Gacha::PricePlate));
    // A reference into the settings, not a copy: setting it to 60 further down shortens the real
    // waiting time, and the page has to follow.
    int& wait = Data().adssetting.at("GachaCost_Once" + std::to_string(freeDraw)).ADS_Period;
    // Some time has passed since the draw, so the exact text can't be known. About 30 seconds are
    // allowed for it and the first four characters compared, which leaves the end of the text free
    // to differ.
    const std::string left = GameText::SecondsToTimeString(wait - 30);
    const std::string told = Page(GameStore::Draws)[RandomShop::Timer][RandomShop::TimeLeft].Text();
    EXPECT_NE(told.find(left.substr(0, 4)), told.npos) << told;
    EXPECT_NE(Belongings(), before);
    const SceneObject& dot = UIGameStore::Instance->Panel[GameStore::FreeDrawDot];
    EXPECT_FALSE(dot.Shown());
    // Shortened only now, after the long period was checked in the text above. From here the test
    // can wait for the next free draw within its limits.
    wait = 60;
    // The plate vanishes when this draw is free again, but the dot on the tab must stay hidden for
    // a while longer. So the two are waited for one after the other, and the three seconds in
    // between prove that the dot doesn't simply follow the plate.
    ASSERT_TRUE(driver.WaitUntil([&] { return !shows(layouts::UIPrefabs::ShopItem_430x250_Gacha::PricePlate); }, 60));
    driver.Wait(3);
    EXPECT_FALSE(dot.Shown()) << "another one is still to come";
    ASSERT_TRUE(driver.WaitUntil([&] { return dot.Shown(); }, 90));
    EXPECT_TRUE(AdManager::AllowLocalNotification);
    EXPECT_EQ(errors, std::vector<std::string>());
}

TEST_F(Store, AnAdvertBringsStamina) {
    TheEngine().Services.Ads = std::make_unique<Adverts>();
    // Puts the stamina's time 60000 seconds, or 16 hours and 40 minutes, ahead of the server's
    // clock. This comes before the level is read, so that the advert has something to raise.
    Data().SyncStamina(NetworkManager::Instance->GetServerTimeAction() + TimeSpan::FromSeconds(60000), 0);
    const int before = GameManagerStamina::GetCurrentStamina();
    UIStaminaRestoration::StartStaminaRestorationPanel();
    driver.Wait(0.5f);
    UIStaminaRestoration::Instance->Panel->OnClick(StaminaRestoration::Watch);
    driver.Tap(Localization::Get("AdWatch_Watch"));
    EXPECT_TRUE(driver.WaitUntil([&] { return GameManagerStamina::GetCurrentStamina() > before; }))
        << testing::PrintToString(driver.Texts());
    EXPECT_EQ(errors, std::vector<std::string>());
}

TEST_F(Store, AFighterWhoIsDrawnCanFightAtOnce) {
    constexpr int draw = 100001, ticket = 19994;  // every second lot is one
    // Replaces whatever the player had with 30 tickets, as many as the loop below has rounds.
    server.ChangePlayer(Data().playerInfo.PLY_ID,
                        [](localserver::Player& player) { player.Items = {{.ITM_ItemID = ticket, .ITM_ItemAmount = 30}}; });
    // Set before PlayIn, so that the client made for the new start is the one that loses requests.
    newClient = [this] { return std::make_unique<BadClient>(trouble); };
    PlayIn("ZH");
    int hired = 0;
    // Ends with the first fighter. If every second lot is one, 30 draws without any would happen
    // about once in a billion runs, so the assertion after the loop hardly depends on luck.
    for (int i = 0; i < 30 && !hired; ++i) {
        bool isDrawn = false;
        // Set again in each round, before the draw goes out: one request gets through and the next
        // two are lost. The draw thus succeeds while the news that should follow it is late.
        trouble.Spared = 1, trouble.LostRequests = 2;  // the draw is heard, and not at once who has come
        GameManagerStore::Instance->GachaDraw(draw, false,
                                              [&](const RedeemRewardResult& result, const auto&...) {
                                                  isDrawn = true;
                                                  for (const NetworkItem& item : result.OriginalRedeemItems)
                                                      if (item.Type == NetworkItemEnum::Gacha_NPC) hired = item.ID;
                                              },
                                              {});
        ASSERT_TRUE(driver.WaitUntil([&] { return isDrawn; }));
    }
    ASSERT_GT(hired, 0);
    // The reward named the fighter, but to be used he must be in the list of characters. The long
    // limit leaves time for the lost requests to be made up for.
    EXPECT_TRUE(driver.WaitUntil([&] { return FindBy(Data().PlayerCharacters, &dbPlayerCharacter::PCR_CharacterID, hired); }, 30));
}

// What the server granted is the player's before the show begins.
TEST_F(Store, ADrawThatIsCutOffIsThereAtTheNextStart) {
    Open(GameStorePage::Gacha);
    driver.Tap("十全十美");
    driver.TapButton(*Confirmation::Instance->Panel);
    ASSERT_TRUE(driver.WaitUntil([&] { return UIGachaPanel::Instance->IsPanelShown(); }));
    // Taken as soon as the panel is up and before anything was opened. If the grant reached the
    // cache only with the show, the comparison after the new start would fail.
    const std::string shown = Belongings();
    // Starts anew in the middle of the show, with nothing confirmed or closed. What is there
    // afterwards can come only from the server.
    Start();
    driver.Tap("開始遊戲");
    driver.Await(
        "the start menu", [&] { return driver.Reach("角色"); }, 20);
    EXPECT_EQ(Belongings(), shown);
}

// Everything that is for sale, once: the price that is shown is the price that is taken, and what the game keeps is what
// the server has.
TEST_F(Store, EachProductIsBoughtOnce) {
    Open(GameStorePage::Tribute);
    // A copy, because buying changes the shop's data while the loop is still running over the
    // products.
    std::vector<dbShopData> products = Data().ShopDatas;
    // What is paid with money moves to the front, and each group keeps its own order. The purse is
    // then filled before the first product that costs diamonds.
    std::ranges::stable_partition(products, &dbShopData::IS_IAPITEM);  // which bring the diamonds for the others
    int bought = 0, points = 0;
    for (const dbShopData& product : products) {
        UIElement* tab = ProductTab(product.SHP_ID);
        // A product without a tab isn't on the page and is passed over. The count after the loop
        // makes sure that this didn't happen to nearly all of them.
        if (!tab) continue;
        SCOPED_TRACE(product.SHP_NAME.GetString());
        const auto diamonds = [] { return Data().playerInfo.PLY_Gold + Data().playerInfo.PLY_FreeGold; };
        const int price = product.IS_IAPITEM() ? 0 : product.PRICE_OTHER.Amount;
        // Reckoned before the tap, while the purse is still untouched. With 500 diamonds, a price
        // of 60 and 20 free ones in the pack, 500 - 60 + 20 = 460 are expected. For what costs
        // money the price counts as 0, so only the attachment is added.
        int expected = diamonds() - price;
        for (const NetworkItem& item : product.ATTACHMENT)
            if (item.Type == NetworkItemEnum::Gold || item.Type == NetworkItemEnum::FreeGold) expected += item.Amount;
        driver.TapButton(*tab);
        // Some tabs open a box with a button of its own, others buy at the first tap. The box is
        // checked for a price only where that is in diamonds; for the rest there is no number here
        // to compare it with.
        if (const UIElement& pack = Page(GameStore::PackInfo); pack.Object().Shown()) {
            if (price) {
                EXPECT_EQ(pack[PackInfo::Price].Text(), std::to_string(price));
            }
            driver.Wait(0.3f);
            driver.Tap(pack[PackInfo::BuyButton].Object());
        }
        driver.Wait(1.5f);
        EXPECT_EQ(diamonds(), expected);
        EXPECT_EQ(UITopPanel::Instance->Panel[TopPanel::Diamonds].Text(), std::to_string(expected));
        points += product.SHP_EventPoint;
        // The points start from nothing with a new player and add up over all that was bought. In
        // a text like 150/200 they are the first figure.
        EXPECT_EQ(Figures(Page(GameStore::MileStone)[GameStore::Points].Text()).front(), points);
        driver.Back();  // from what it brought
        driver.Wait(0.5f);
        ASSERT_TRUE(UIGameStore::IsStoreOpened());
        ++bought;
    }
    EXPECT_GT(bought, 8);
    const std::string kept = Belongings();
    // The new login reads everything from the server again, so a thing that was merely added to
    // the cache would be missing now.
    Start();
    driver.Tap("開始遊戲");
    driver.Await(
        "the start menu", [&] { return driver.Reach("角色"); }, 20);
    EXPECT_EQ(Belongings(), kept);
}

// The shop changes while its page is open.
TEST_F(Store, WhatIsSoldOutOrOverIsNotSold) {
    constexpr int pack = 2001, offer = 2003, rebate = 1;
    Open(GameStorePage::Tribute);
    EXPECT_FALSE(Page(GameStore::Packs)[Tribute::MonthCardTimer].Shown()) << "how long the month card lasts, which he doesn't have";
    // The box is opened while the pack can still be had. Its button therefore stays active when
    // the limit is reached behind its back, and the refusal has to come at the click.
    ProductTab(pack)->OnClick(ShopItem_Rect220::Buy);
    UIElement& box = Page(GameStore::PackInfo);
    EXPECT_TRUE(box[PackInfo::BuyButton].Interactable());
    Data().UpdateShopDataPurchasedCount(pack, 3);
    box.OnClick(PackInfo::Buy);
    driver.Wait(0.3f);
    const std::string week = GameText::GetShopLimitPeriod(ShopLimitPeriod::WEEKLY);
    EXPECT_TRUE(driver.Sees(GameText::InsertValues(Localization::Get("Store_ExceedPurchaseLimit"), {week})))
        << testing::PrintToString(driver.Texts());

    ASSERT_TRUE(ProductTab(offer));
    // Lets the offer end at this very moment. The assertion above has made sure that it had a tab,
    // so its absence below means something.
    std::ranges::find(Data().ShopDatas, offer, &dbShopData::SHP_ID)->END_DATE = GameManagerClock::ServerTimeRef();
    // More points than any rebate should ask for, and the last step already redeemed. The loop
    // finds that step as the highest index of the group: from 1, 2 and 3 it would keep 3. Nothing
    // is then left to claim.
    dbShopEvent_Player points{.SPE_GROUPID = rebate, .SPE_TotalEventPoint = 1000000};
    for (const dbShopEvent& step : Data().ShopEvent)
        if (step.SPE_GROUPID == rebate) points.SPE_Last_Redeem_SubIndex = std::max(points.SPE_Last_Redeem_SubIndex, step.SPE_SubIndex);
    Data().UpdateShopEvent_Player(points);
    // Turning to the page builds it from the changed data; the tabs asked for next are the new
    // ones.
    TurnTo(GameStore::ShowPacks);
    EXPECT_FALSE(ProductTab(offer));
    std::ranges::find(Data().ShopDatas, offer, &dbShopData::SHP_ID)->GOOGLE_PID = "sorvane.offer";
    // The cast holds as long as the fixture's own Billing is still in place, as it is in this
    // test. The purchase carries the same product name that the offer was given a line earlier,
    // which is what ties the two together.
    static_cast<Billing&>(*TheEngine().Services.Store).owned = {{"sorvane.offer", "order1", 1, "{}", "sandbox"}};
    TurnTo(GameStore::ShowPacks);
    EXPECT_TRUE(ProductTab(offer)) << "paid for in time, and still to be fetched";
    // Opened a second time, the box knows from the start that the limit is reached, and its button
    // is off.
    ProductTab(pack)->OnClick(ShopItem_Rect220::Buy);
    EXPECT_FALSE(box[PackInfo::BuyButton].Interactable());
    EXPECT_FALSE(Page(GameStore::MileStone)[GameStore::Reward][RewardClaim::Button].Interactable()) << "all rebates are claimed";
    EXPECT_EQ(errors, std::vector<std::string>());
}

TEST_F(Store, WhatThePhoneDoesNotSellIsGreyAndSaysSo) {
    constexpr int pack = 2001;
    Open(GameStorePage::Tribute);
    // With the list empty the phone offers no product at all. The pack gets a product name in the
    // next step, so that it too counts as something the phone would have to sell.
    IAPManager::Instance->androidProductDict.clear();
    std::ranges::find(Data().ShopDatas, pack, &dbShopData::SHP_ID)->GOOGLE_PID = "sorvane.pack";
    TurnTo(GameStore::ShowPacks);
    driver.Wait(0.5f);
    // The three take different ways to the same notice: the pack speaks up at the button in its
    // box, the other two at the tap on the tab.
    for (const int product : {pack, 1002, 101}) {
        UIElement& tab = *ProductTab(product);
        EXPECT_TRUE(tab[ShopItem_Rect220::Unsold].Shown());
        driver.TapButton(tab);
        driver.Wait(0.3f);
        if (product == pack) driver.Tap(Page(GameStore::PackInfo)[PackInfo::BuyButton].Object());
        driver.Wait(0.3f);
        EXPECT_TRUE(driver.Sees(Localization::Get("Store_NotOnSale"))) << product << testing::PrintToString(driver.Texts());
        // The notice has to go before the next product, since it would take the tap meant for the
        // tab beneath it.
        driver.TapButton(*Popup::Instance->Panel);
        driver.Wait(0.5f);
    }
    EXPECT_FALSE((*ProductTab(2002))[ShopItem_Rect220::Unsold].Shown()) << "for diamonds";
    TurnTo(GameStore::ShowDraws);
    driver.Wait(0.3f);
    const auto offers = Page(GameStore::Draws)[RandomShop::ItemOffers].Children();
    // Without this check an empty list would pass the loop below and prove nothing.
    EXPECT_FALSE(offers.empty());
    for (SceneObject* offer : offers) EXPECT_FALSE((*offer->Get<UIElement>())[ShopItem_Rect220::Unsold].Shown()) << "today's offers";
    EXPECT_EQ(errors, std::vector<std::string>());
}

// Some phones have none, or never reach it; most of what is here costs no money.
TEST_F(Store, OpensWithoutThePhonesOwn) {
    // Fails in two ways. Init answers at once with the value given, so false means that billing
    // never begins. RequestProducts never calls back, so with true it begins and then the list of
    // products doesn't come.
    struct Silent : StoreBilling {
        explicit Silent(bool begins) : Begins(begins) {}
        void Init(const std::string&, std::function<void(bool, const std::string&)> done) override { done(Begins, ""); }
        void RequestProducts(const std::vector<std::string>&, const std::vector<std::string>&,
                             std::function<void(std::optional<std::vector<StoreProduct>>)>) override {}
        bool Begins;
    };
    for (const bool begins : {false, true}) {
        TheEngine().Services.Store = std::make_unique<Silent>(begins);
        // Reset in each round, so that the shop tries to begin again with the billing that was
        // just put in and doesn't rely on an earlier attempt.
        CustomIAP::init = false;
        bool isOpen = false;
        UIGameStore::GameStoreShortCut(GameStorePage::Tribute, [&] { isOpen = true; });
        // The order matters. Trying again meets the same silence, so the question must come back a
        // second time; going on then opens the shop without the phone's products. Until that last
        // answer the shop has to stay closed.
        for (const char* answer : {"重試", "繼續"}) {
            ASSERT_TRUE(driver.WaitUntil([&] { return driver.Reach(answer); }, 60)) << begins << testing::PrintToString(driver.Texts());
            EXPECT_FALSE(isOpen);
            driver.Wait(0.5f);
            driver.Tap(answer);
        }
        EXPECT_TRUE(driver.WaitUntil([&] { return isOpen; }, 10)) << begins << testing::PrintToString(driver.Texts());
        // Open, but honest about it: what only the phone could sell is marked.
        EXPECT_TRUE((*ProductTab(101))[ShopItem_Rect220::Unsold].Shown());
    }
}

TEST_F(Store, WhatIsOwnedOrOverIsNotOffered) {
    Open(GameStorePage::Gacha);
    const SceneObject& talents = Page(GameStore::Draws)[RandomShop::TalentOffers];
    const int offers = talents.ChildCount();
    const auto& today = Data().ShopRandomItem_Player.ShopItemList;
    // EntryID is the place in today's list and not the ID of the talent, so the talent has to be
    // looked up through it.
    const int talent = today.at(static_cast<size_t>(talents.Child(0)->Get<UIElement>()->EntryID)).Item.ID;
    Data().UnlockedTalents.push_back({.PUT_TalentID = talent});
    // The page was built before the draw ended and still shows it, so the tap must be refused with
    // a notice. Turning to the page again removes it.
    std::ranges::find(Data().GachaSchedule, 100004, &dbDrawSchedule::DDS_ID)->END_TIME = GameManagerClock::ServerTimeRef();
    driver.Wait(0.5f);
    driver.Tap("十全十美");
    EXPECT_TRUE(driver.WaitUntil([&] { return driver.Sees(Localization::Get("Store_DateExpired")); }, 3));
    TurnTo(GameStore::ShowDraws);
    driver.Wait(0.3f);
    // Exactly one fewer: the talent that is now owned went, and the others stayed.
    EXPECT_EQ(talents.ChildCount(), offers - 1);
    EXPECT_FALSE(driver.Sees("十全十美"));
    EXPECT_EQ(errors, std::vector<std::string>());
}

TEST_F(Store, AnEmptyPurseLeadsToTheDiamonds) {
    Open(GameStorePage::Gacha);
    // Both kinds of diamonds have to be 0, as either of them pays.
    Data().playerInfo.PLY_Gold = Data().playerInfo.PLY_FreeGold = 0;
    // The order counts: the first two ways need the draws page that is open now, while the last
    // one turns to the packs and stays there.
    const std::function<void()> ways[] = {
        [] { FirstTalentOffer().OnClick(ShopTalentTabV3::Buy); },
        [this] { driver.Tap("十全十美"); },
        [this] {
            TurnTo(GameStore::ShowPacks);
            driver.Tap("武館開張套裝");
            driver.Tap(Page(GameStore::PackInfo)[PackInfo::BuyButton].Object());
        },
    };
    for (const auto& buy : ways) {
        buy();
        driver.Wait(0.5f);
        EXPECT_TRUE(driver.Sees(Localization::Get("NotEnoughDiamonds"))) << testing::PrintToString(driver.Texts());
        // Closes the notice, so that the next way of buying finds the page uncovered.
        driver.Back();
        driver.Wait(0.5f);
    }
    EXPECT_EQ(errors, std::vector<std::string>());
}

TEST_F(Store, WhatFindsNoRoomComesByMail) {
    // Gives the player the full amount of every item the game knows. Whichever item the draw
    // brings, there is no room for it.
    server.ChangePlayer(Data().playerInfo.PLY_ID, [](localserver::Player& player) {
        player.Items.clear();
        for (const auto& [id, item] : *GameData::Instance()->ItemDict)
            player.Items.push_back({.PLY_ID = player.ID(), .ITM_ItemID = id, .ITM_ItemAmount = item->MaxCount});
    });
    PlayIn("ZH");
    Open(GameStorePage::Gacha);
    driver.Tap("十全十美");
    driver.TapButton(*Confirmation::Instance->Panel);
    ASSERT_TRUE(driver.WaitUntil([&] { return driver.Reach(Localization::Get("Gacha_TapToOpen")); }));
    driver.Tap(Localization::Get("Gacha_TapToOpen"));
    // The skip button comes within reach only after the first thing was opened, so the two taps
    // can't change places.
    ASSERT_TRUE(driver.WaitUntil([&] { return driver.Reach(Localization::Get("UI_Skip")); }));
    driver.Tap(Localization::Get("UI_Skip"));
    driver.Wait(2);
    driver.Back();
    // The panel with what came by mail lies over the notice about the rest. Its button is waited
    // for first, then the notice.
    EXPECT_TRUE(driver.WaitUntil([&] { return driver.Reach("確定"); })) << "below what the mail brings";
    EXPECT_TRUE(driver.WaitUntil([&] { return driver.Sees("請往信箱領取"); }));
    EXPECT_EQ(errors, std::vector<std::string>());
}

TEST_F(Store, AFighterMakesHisEntranceOnce) {
    constexpr int fighter = 2011;
    Open(GameStorePage::Gacha);
    // The result is made by hand and shown directly, without a draw at the server. That way the
    // fighter is certain and the same one can come twice.
    RedeemRewardResult drawn;
    drawn.OriginalRedeemItems = {{NetworkItemEnum::Gacha_NPC, fighter, 1}};
    for (const bool isNew : {true, false}) {
        // Asked before the show, because the show itself uses up the entrance: true in the first
        // round, false in the second.
        EXPECT_EQ(UIGachaPanel::IsItemCharAnimPlayable(drawn.OriginalRedeemItems[0]), isNew);
        bool isOver = false;
        UIGachaPanel::Instance->StartGachaAnimSequence(UIGachaPanel::GachaAnimType::Default, drawn, [&] { isOver = true; });
        ASSERT_TRUE(driver.WaitUntil([&] { return driver.Reach(Localization::Get("Gacha_TapToOpen")); }));
        driver.Tap(Localization::Get("Gacha_TapToOpen"));
        ASSERT_TRUE(driver.WaitUntil([&] { return driver.Reach(Localization::Get("UI_Skip")); }));
        driver.Tap(Localization::Get("UI_Skip"));
        driver.Wait(2);
        driver.Back();
        EXPECT_TRUE(driver.WaitUntil([&] { return isOver; }));
    }
}

// Whoever buys gets something back, one step after the other.
TEST_F(Store, ARebateIsClaimedOnceAndTheNextOneWaits) {
    Open(GameStorePage::Tribute);
    const UIElement& strip = Page(GameStore::MileStone);
    const auto freeDiamonds = [] { return Data().playerInfo.PLY_FreeGold; };
    // Trying to claim with no points at all must change nothing. Only then is something bought,
    // which makes the difference visible.
    int before = freeDiamonds();
    driver.TapButton(strip[GameStore::Reward]);
    driver.Wait(1);
    EXPECT_EQ(freeDiamonds(), before) << "nothing was bought yet";

    driver.TapButton(*ProductTab(103));
    ASSERT_TRUE(driver.WaitUntil([] { return UIRewardPanel::Instance->IsPanelShown(); }));
    driver.Wait(1);
    driver.Back();
    ASSERT_TRUE(driver.WaitUntil([&] { return driver.Sees("老闆回贈1"); })) << testing::PrintToString(driver.Texts());
    // Read again, as the purchase may have changed the purse. The 20 that follow are then the
    // rebate's alone.
    before = freeDiamonds();
    driver.TapButton(strip[GameStore::Reward]);
    ASSERT_TRUE(driver.WaitUntil([] { return UIRewardPanel::Instance->IsPanelShown(); }));
    EXPECT_EQ(freeDiamonds(), before + 20);
    // The panel at the top shows both kinds of diamonds as one sum. It may lag behind the data, so
    // the test waits for it.
    const std::string purse = std::to_string(Data().playerInfo.PLY_Gold + freeDiamonds());
    EXPECT_TRUE(driver.WaitUntil([&] { return UITopPanel::Instance->Panel[TopPanel::Diamonds].Text() == purse; }));
    driver.Wait(1);
    driver.Back();
    EXPECT_TRUE(driver.WaitUntil([&] { return driver.Sees("老闆回贈2"); }));
    // Claiming doesn't spend the points: the same 150 count towards the next step at 200.
    EXPECT_TRUE(driver.Sees("150/200"));
    EXPECT_EQ(errors, std::vector<std::string>());
}

// So are those for talents and stars.
TEST_F(Store, CollectorsClaimTheirRewards) {
    server.ChangePlayer(Data().playerInfo.PLY_ID, [](localserver::Player& player) {
        player.Info.PLY_TalentExchangePoint = 5;
        player.UnlockedCharacters.push_back({.PLY_ID = player.ID(), .PUC_CharacterID = 1002, .PUC_CharacterGrade = 1});
        // The total has to grow with the character just added, by his grade of 1. The two are
        // stored apart, and the rebate for stars goes by the total.
        ++player.Info.PLY_UnlockCharacterTotalGrade;
    });
    PlayIn("ZH");
    // Each row tells how many free diamonds the first step brings and what the strip shows
    // afterwards. For talents that is 30, and then 5 points out of the 15 for the next step.
    const struct {
        GameStorePage Page;
        int Diamonds;
        const char* Next;
    } cases[] = {{GameStorePage::Talents, 30, "5 / 15"}, {GameStorePage::Characters, 20, "3 / 8"}};
    for (const auto& test : cases) {
        Open(test.Page);
        if (test.Page == GameStorePage::Talents) {
            const SceneObject& owned = UIGameStore::Instance->Panel[GameStore::Talents][layouts::Store::Talents::Owned];
            // The list fills after the page has opened, so the test waits for a first entry before
            // it counts them all against the cache.
            EXPECT_TRUE(driver.WaitUntil([&] { return owned.ChildCount() > 0; }));
            EXPECT_EQ(owned.ChildCount(), std::ssize(Data().UnlockedTalents));
        }
        const int before = Data().playerInfo.PLY_FreeGold;
        driver.TapButton(Page(GameStore::MileStone)[GameStore::Reward]);
        ASSERT_TRUE(driver.WaitUntil([] { return UIRewardPanel::Instance->IsPanelShown(); })) << testing::PrintToString(driver.Texts());
        EXPECT_EQ(Data().playerInfo.PLY_FreeGold, before + test.Diamonds);
        driver.Wait(1);
        driver.Back();
        EXPECT_TRUE(driver.WaitUntil([&] { return driver.Sees(test.Next); })) << testing::PrintToString(driver.Texts());
    }
    EXPECT_EQ(errors, std::vector<std::string>());
}

TEST_F(Store, RoomForAnotherCharacterIsUsed) {
    constexpr int room = GameValues::ExpandCharSlotLimitItemID;
    server.ChangePlayer(Data().playerInfo.PLY_ID, [](localserver::Player& player) {
        player.Items.push_back({.PLY_ID = player.ID(), .ITM_ItemID = room, .ITM_ItemAmount = 1});
    });
    PlayIn("ZH");
    const int before = Data().playerInfo.PLY_CharacterSlotLimit;
    // Nothing is selected by hand afterwards. The jump itself has to pick the item, or the use
    // button would have nothing to work on.
    UIStartMenu::Instance->JumpToInventoryItem();
    driver.Wait(1);
    driver.Tap(UIItemInventory::Instance->GetUseItemButton().Object());
    driver.Wait(0.5f);
    driver.TapButton(*Confirmation::Instance->Panel);
    EXPECT_TRUE(driver.WaitUntil([&] { return Data().playerInfo.PLY_CharacterSlotLimit > before; }))
        << testing::PrintToString(driver.Texts());
    EXPECT_EQ(GameManagerItems::GetItemAmount(room), 0);
    UIStartMenu::Instance->Panel->OnClick(StartMenu::ShowCharacters);
    // The list must show the new limit too: with room for 4 it contains "/4".
    EXPECT_TRUE(driver.WaitUntil([&] { return driver.Sees("/" + std::to_string(Data().playerInfo.PLY_CharacterSlotLimit)); }))
        << testing::PrintToString(driver.Texts());
    EXPECT_EQ(errors, std::vector<std::string>());
}

TEST_F(Store, ACodeWorksOnce) {
    Open(GameStorePage::Tribute);
    driver.Tap(Localization::Get("Store_PromoCode"));
    // The rows build on each other. The first redeems the code, the second is the same code in
    // capitals and must be known as used already, and the third is a code that doesn't exist.
    for (const auto& [code, answer] :
         {std::pair{"goodmorning", "暗語正確"}, {"GOODMORNING", "你已經領取過獎勵了"}, {"GOODNIGHT", "不懂你在說什麼..."}}) {
        // Opened anew for each code, so that it doesn't matter whether the last answer has closed
        // the box.
        PromoCodePanel::StartPromoCodePanel();
        driver.Wait(0.5f);
        // The tap gives the field the focus; without it the typed letters would have nowhere to
        // go.
        driver.Tap(PromoCodePanel::Instance->Panel[layouts::Dialogs::PromoCodePanel::Input].Object());
        driver.Type(code);
        PromoCodePanel::Instance->Panel->OnClick(layouts::Dialogs::PromoCodePanel::Confirm);
        const std::string expected = Localization::Get(answer);
        EXPECT_TRUE(driver.WaitUntil([&] { return driver.Sees(expected); })) << code << testing::PrintToString(driver.Texts());
        // Steps back only if the answer lies on top and can be reached. Otherwise the step would
        // close whatever is beneath it.
        if (driver.Reach(expected)) driver.Back();
    }
    EXPECT_EQ(errors, std::vector<std::string>());
}

// With diamonds for the person, and for the chips that are missing for the next star.
TEST_F(Store, ACharacterIsUnlockedAndGetsAStar) {
    constexpr int person = 1002;
    server.ChangePlayer(Data().playerInfo.PLY_ID, [](localserver::Player& player) { player.Info.PLY_Gold += 5000; });
    PlayIn("ZH");
    Open(GameStorePage::Characters);
    const auto grade = [] { return GameManagerCharacters::Instance->GetCharTemplateStarGrade(person); };
    const auto diamonds = [] { return Data().playerInfo.PLY_Gold + Data().playerInfo.PLY_FreeGold; };
    // A grade of -1 stands for a character who isn't unlocked, and unlocking brings him to 1.
    ASSERT_EQ(grade(), -1);
    const int hero = Data().UnlockedCharacters.front().PUC_CharacterID, star = Data().UnlockedCharacters.front().PUC_CharacterGrade;
    // The present grade serves as the index for the cost of the next star, as the list counts from
    // 0: at grade 1 entry 1 is read. The same number must be the last figure on the character's
    // tab.
    const int chips = GameData::Instance()->GetCharTemplate(hero)->LevelDatas.at(static_cast<size_t>(star)).Cost;
    const auto& row = *Row(Page(GameStore::Characters)[GameStore::People], hero);
    EXPECT_EQ(Figures(row[layouts::UIPrefabs::CharacterTabAlt::Count].Text()).back(), chips) << "for the next star";
    const int purse = diamonds();
    UIGameStore::SelectCharTab(person);
    driver.Wait(0.6f);
    UIElement& page = *UICharUpgrade::Instance->Panel;
    page.OnClick(CharUpgrade::Unlock);
    ASSERT_TRUE(driver.WaitUntil([] { return UIRewardPanel::Instance->IsPanelShown(); })) << testing::PrintToString(driver.Texts());
    EXPECT_EQ(grade(), 1);
    EXPECT_EQ(diamonds(), purse - 480);
    driver.Wait(1);
    driver.Back();
    driver.Wait(0.5f);

    page.OnClick(CharUpgrade::StarUp);
    driver.Wait(0.5f);
    page[CharUpgrade::Question].OnClick(UpgradeConfirm::Confirm);
    ASSERT_TRUE(driver.WaitUntil([&] { return grade() == 2; })) << testing::PrintToString(driver.Texts());
    // The new star costs something too, as the player has too few chips and pays for the rest. The
    // sum isn't fixed here; it just has to be less than after the unlocking.
    EXPECT_LT(diamonds(), purse - 480);
    const std::string done = GameText::InsertValues(Localization::Get("UpgradeComplete"), {"2"});
    // The condition does more than look: each time the text isn't there yet, it taps the middle of
    // the screen and so moves the show along.
    EXPECT_TRUE(driver.WaitUntil(
        [&] {
            if (driver.Sees(done)) return true;
            driver.Tap(Vector2{540, 960});  // the show of the new star goes by taps
            return false;
        },
        30))
        << testing::PrintToString(driver.Texts());
    EXPECT_EQ(errors, std::vector<std::string>());
}

TEST_F(Store, AWonTalentMarksItsPage) {
    Open(GameStorePage::Gacha);
    const SceneObject& mark = UIGameStore::Instance->Panel[GameStore::TalentsDot];
    // Every owned talent is marked as seen, so the dot has no reason left to show. The refresh is
    // called by hand here; further down the reward panel has to see to it.
    for (const dbPlayerUnlockTalent& talent : Data().UnlockedTalents)
        GameManagerRecords::Instance->MarkInspectedTalent(talent.PUT_TalentID, true);
    UIGameStore::Instance->RefreshTabControlTalentAlert();
    EXPECT_FALSE(mark.Shown());
    // Takes the last talent that wasn't seen yet. The owned ones were all marked above, so this
    // one is new to the player.
    int talent = 0;
    for (const auto& [id, row] : *GameData::Instance()->TalentDict)
        if (!GameManagerRecords::Instance->HasTalentBeenInspected(id)) talent = id;
    Data().UnlockedTalents.push_back({.PUT_TalentID = talent});
    RedeemRewardResult won;
    won.OriginalRedeemItems = {{NetworkItemEnum::Talent, talent, 1}};
    // The cache already holds the talent at this point. The dot is checked right after the call,
    // without a wait, so it must be lit in the same step.
    UIRewardPanel::StartRewardPanel(won);
    EXPECT_TRUE(mark.Shown());
}

TEST_F(Store, AnOfferOfTheDayIsBoughtForItsPrice) {
    Open(GameStorePage::Gacha);
    UIElement& offer = FirstTalentOffer();
    const int talent = Data().ShopRandomItem_Player.ShopItemList.at(static_cast<size_t>(offer.EntryID)).Item.ID;
    // Read from the tab itself, so that the price the player sees is the one held against the
    // purse afterwards.
    const int price = std::stoi(offer[ShopTalentTabV3::Price].Text());
    const auto diamonds = [] { return Data().playerInfo.PLY_Gold + Data().playerInfo.PLY_FreeGold; };
    const int purse = diamonds();
    ASSERT_GE(purse, price);
    offer.OnClick(ShopTalentTabV3::Buy);
    EXPECT_TRUE(driver.WaitUntil([&] { return UIRewardPanel::Instance->IsPanelShown(); }));
    EXPECT_EQ(diamonds(), purse - price);
    // Exactly one entry: the talent is there, and the answer from the server hasn't added it
    // twice.
    EXPECT_EQ(std::ranges::count(Data().UnlockedTalents, talent, &dbPlayerUnlockTalent::PUT_TalentID), 1);
    driver.Wait(1);
    driver.Back();
    driver.Wait(0.5f);

    // A function and not a reference, because buying may rebuild the list and the entry has to be
    // found again afterwards.
    const auto thing = [] { return Page(GameStore::Draws)[RandomShop::ItemOffers].Child(0)->Get<UIElement>(); };
    const NetworkItem sold = Data().ShopRandomItem_Player.ShopItemList.at(static_cast<size_t>(thing()->EntryID)).Item;
    const int owned = GameManagerItems::GetItemAmount(sold.ID);
    // The name carries the amount as its last number. A name without any number stands for a
    // single piece.
    const std::vector<int> said = Figures((*thing())[ShopItem_Rect220::Name].Text());
    EXPECT_EQ(said.empty() ? 1 : said.back(), sold.Amount);
    thing()->OnClick(ShopItem_Rect220::Buy);
    driver.Wait(0.5f);
    Page(GameStore::RandomItem).OnClick(layouts::Store::RandomItem::Buy);
    EXPECT_TRUE(driver.WaitUntil([&] { return GameManagerItems::GetItemAmount(sold.ID) == owned + sold.Amount; }));
    EXPECT_FALSE((*thing())[ShopItem_Rect220::Button].Interactable()) << "once";
    EXPECT_EQ(errors, std::vector<std::string>());
}

// So many of a thing as the slider says, for so many diamonds.
TEST_F(Store, AThingIsBoughtAndUsed) {
    constexpr int tea = 19997, price = 20;
    Open(GameStorePage::Items);
    UIItemInventory& bag = *UIItemInventory::Instance;
    const auto diamonds = [] { return Data().playerInfo.PLY_Gold + Data().playerInfo.PLY_FreeGold; };
    // Both are noted before anything is bought: the checks below count from them, 3 more of the
    // thing and 3 * 20 = 60 diamonds less.
    const int owned = GameManagerItems::GetItemAmount(tea), purse = diamonds();
    bag.SelectItemBySystem(tea);
    driver.Wait(0.3f);
    UIElement& detail = Page(GameStore::Items)[GameStore::Bag][Bag::Detail];
    detail.OnClick(Bag::Buy);
    driver.Wait(0.5f);
    SliderValueInput::Instance->Panel[layouts::Dialogs::SliderValueInput::Slider].SetValue(3);
    driver.TapButton(*SliderValueInput::Instance->Panel);
    EXPECT_TRUE(driver.WaitUntil([&] { return UIRewardPanel::Instance->IsPanelShown(); }));
    EXPECT_EQ(GameManagerItems::GetItemAmount(tea), owned + 3);
    EXPECT_EQ(diamonds(), purse - 3 * price);
    driver.Wait(0.5f);
    driver.Back();
    driver.Wait(0.5f);

    // Sets the stamina's time ahead once more, so that the tea has something to restore. The level
    // is read after it and not before.
    Data().SyncStamina(NetworkManager::Instance->GetServerTimeAction() + TimeSpan::FromSeconds(60000), 0);
    const int before = GameManagerStamina::GetCurrentStamina();
    bag.SelectItemBySystem(tea);
    bag.GetUseItemButton().Click();
    // Three were bought and one is used, which leaves two more than at the start. The detail still
    // open on the page has to show the same number.
    EXPECT_TRUE(driver.WaitUntil([&] { return GameManagerItems::GetItemAmount(tea) == owned + 2; }));
    EXPECT_GT(GameManagerStamina::GetCurrentStamina(), before);
    EXPECT_EQ(detail[Bag::Count].Text(), std::to_string(owned + 2));
    EXPECT_EQ(errors, std::vector<std::string>());
}

TEST_F(Store, ABannerLeadsToItsProduct) {
    // The banner's link names the product by its SHP_ID, 1002, whose description has to be on the
    // screen in the end.
    UIStartMenu::Instance->OnBannerClick("s1002");
    ASSERT_TRUE(driver.WaitUntil([] { return UIGameStore::IsStoreOpened(); }));
    driver.Wait(1.5f);
    for (const dbShopData& product : Data().ShopDatas)
        if (product.SHP_ID == 1002) {
            EXPECT_TRUE(driver.Sees(product.SHP_DESC.GetString()));
        }
}

TEST_F(Store, TheMonthCardIsOfferedWhereItWouldHelp) {
    driver.Tap("角色");
    driver.Wait(0.6f);
    driver.Tap(Localization::Get("Roster_MonthCard"));
    driver.Wait(0.5f);
    EXPECT_TRUE(driver.Sees(Localization::Get("StartMenuCharSelect_MonthcardPromo")));
    driver.TapButton(*Confirmation::Instance->Panel);
    ASSERT_TRUE(driver.WaitUntil([] { return UIGameStore::IsStoreOpened(); }, 20)) << testing::PrintToString(driver.Texts());
    driver.Wait(1);
    driver.Back();
    ASSERT_TRUE(driver.WaitUntil([] { return !UIGameStore::IsStoreOpened(); }));

    wantsGifts = true;
    Data().playerInfo.PLY_TUTO_STEP = 5;  // the guide has said all
    const SceneObject& pass = UILoginGift::Instance->Panel[LoginGift::MonthCardButton];
    // The order matters for what follows: the round with the empty flag comes last and leaves the
    // panel open with its button shown, and that button is tapped after the loop.
    for (const auto flag : {dbPlayerInfo::BattleFlag::Breed, dbPlayerInfo::BattleFlag::Empty}) {
        Data().playerInfo.PLY_BattleFlag = flag;
        GameManagerAccount::Instance->GetLoginGiftData(
            [](const auto& schedules, const auto& progress) { UILoginGift::Instance->StartLoginGiftPanel(schedules, progress, {}); }, {});
        ASSERT_TRUE(driver.WaitUntil([] { return UILoginGift::Instance->IsPanelShown(); }));
        driver.Wait(1.5f);
        EXPECT_EQ(pass.ShownInTree(), flag == dbPlayerInfo::BattleFlag::Empty) << "a battle that was cut off comes first";
    }
    driver.Tap(pass);
    ASSERT_TRUE(driver.WaitUntil([] { return UIGameStore::IsStoreOpened(); }, 20)) << testing::PrintToString(driver.Texts());
    driver.Wait(1.5f);
    const auto card = std::ranges::find(Data().ShopDatas, 1002, &dbShopData::SHP_ID);
    EXPECT_TRUE(driver.Sees(card->SHP_DESC.GetString())) << testing::PrintToString(driver.Texts());

    driver.Back();
    driver.Wait(0.5f);
    driver.TapButton(*ProductTab(card->SHP_ID));
    ASSERT_TRUE(driver.WaitUntil([] { return GameManagerAdverts::HasActiveMonthCard(); }));
    // The condition goes one step back each time it is asked, since what the card brought may lie
    // over the store. It ends when the store itself is closed.
    ASSERT_TRUE(driver.WaitUntil([&] { return driver.Back(), !UIGameStore::IsStoreOpened(); }));
    driver.Wait(1);
    driver.Tap("角色");
    driver.Wait(1);
    EXPECT_TRUE(driver.Sees("新角色")) << testing::PrintToString(driver.Texts());
    EXPECT_TRUE(driver.Sees(Localization::Get("Roster_MonthCard"))) << "thirty days aren't ninety";
    // Changes a copy of the card just bought and hands it back as the one for 90 days. That saves
    // a second purchase, but the list has to be refreshed by hand afterwards.
    dbPlayerMonthCard season = *Data().PlayerMonthCardLastActive;
    season.MHC_ID = GameValues::MonthCard90DayID;
    Data().SetPlayerMonthCard(season);
    UIStartMenuCharSelect::RefreshCharPanel();
    EXPECT_TRUE(driver.WaitUntil([&] { return !driver.Sees(Localization::Get("Roster_MonthCard")); })) << "whoever has it";
    EXPECT_EQ(errors, std::vector<std::string>());
}

TEST_F(Store, ATicketIsBrokenIntoChips) {
    constexpr int ticket = 8031001;
    server.ChangePlayer(Data().playerInfo.PLY_ID, [](localserver::Player& player) {
        player.Items.push_back({.PLY_ID = player.ID(), .ITM_ItemID = ticket, .ITM_ItemAmount = 1});
    });
    PlayIn("ZH");
    driver.Tap("背包");
    driver.Wait(1);
    // The chips belong to character 1001. Their amount is read before the ticket is broken, so
    // that the increase can be seen.
    const int chips = NetworkItemFactory::GetCharacterChipID(1001), before = GameManagerItems::GetItemAmount(chips);
    const std::vector<SceneObject*> owned = UIStartMenuInventory::Instance->Panel[Inventory::Bag][Bag::Owned].Children();
    // The ticket must have one entry in the bag, no more and no fewer, before it is selected.
    EXPECT_EQ(std::ranges::count(owned, ticket, [](const SceneObject* entry) { return entry->Get<UIElement>()->EntryID; }), 1);
    UIItemInventory::Instance->SelectItemBySystem(ticket);
    driver.Wait(0.5f);
    driver.Tap(Localization::Get("Inventory_BreakDown"));
    driver.Wait(0.5f);
    EXPECT_TRUE(driver.Sees("分解為3枚角色碎片")) << testing::PrintToString(driver.Texts());
    driver.TapButton(*Confirmation::Instance->Panel);
    EXPECT_TRUE(driver.WaitUntil([&] { return GameManagerItems::GetItemAmount(chips) > before; }))
        << testing::PrintToString(driver.Texts());
    // The ticket itself has to be gone, or it could be broken again.
    EXPECT_EQ(GameManagerItems::GetItemAmount(ticket), 0);
    EXPECT_EQ(errors, std::vector<std::string>());
}

TEST_F(Store, Bag) {
    driver.Tap("背包");
    driver.Wait(1);
    TakePictures("Bag");
    driver.Tap("全部");
    driver.Wait(0.2f);
    driver.Tap("菠蘿包");
    driver.Wait(1);
    TakePictures("BagDetail");

    // What was just bought stays open, to be used at once.
    const UIElement& detail = UIStartMenuInventory::Instance->Panel[Inventory::Bag][Bag::Detail];
    driver.Tap("帳戶");
    driver.Tap("凍檸茶");
    driver.Wait(1);
    driver.Tap(detail[Bag::Price].Object());  // its price
    driver.Wait(1);
    // Confirmed without moving the slider, so the amount it opens with is bought. The count of 1
    // at the end rests on that.
    driver.TapButton(*SliderValueInput::Instance->Panel);
    driver.Wait(2);
    driver.Back();
    driver.Wait(1);
    EXPECT_TRUE(detail.Object().ShownInTree());
    EXPECT_EQ(detail[Bag::Count].Text(), "1");
}

}  // namespace
}  // namespace sorvane
