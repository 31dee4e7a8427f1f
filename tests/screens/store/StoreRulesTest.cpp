/*
 * Checks the rules of the shop and the bag. Two plain tests call static functions on made-up data
 * and need no stage; the others use Things, which puts the inventory and the point exchange on a
 * stage. There a test first sets what the player owns through Give, then opens the bag for a place
 * such as raising or combat, and checks what can be seen, used or bought. Give changes the data
 * alone, so a bag that is already open has to be told through UpdateInventoryCount.
 */
#include <gtest/gtest.h>

#include "../../ui/Pictures.h"
#include "../Stage.h"
#include "engine/Button.h"
#include "engine/Label.h"
#include "layouts/Store/Bag.h"
#include "layouts/Store/Inventory.h"
#include "layouts/Store/PointExchange.h"
#include "layouts/UIPrefabs/ItemEntryBlock.h"
#include "layouts/UIPrefabs/PointExchangeTab.h"
#include "model/ItemData.h"
#include "screens/store/UIGameStore.h"
#include "screens/store/UIItemInventory.h"
#include "screens/store/UIPointExchange.h"
#include "tables/GameText.h"

namespace sorvane {

using layouts::Store::Inventory, layouts::Store::PointExchange, layouts::Store::Bag, layouts::UIPrefabs::ItemEntryBlock,
    layouts::UIPrefabs::PointExchangeTab;

namespace {

TEST(Milestones, TheFirstThatCanBeClaimedOrElseTheNext) {
    std::vector<dbShopEvent> steps(3);
    for (int i = 0; i < 3; ++i) steps[static_cast<size_t>(i)].SPE_SubIndex = i + 1;
    steps[0].SPE_EVENTPOINTREQUIREMENT = 100, steps[1].SPE_EVENTPOINTREQUIREMENT = 300, steps[2].SPE_EVENTPOINTREQUIREMENT = 600;
    const struct {
        int Progress, LastClaim, Shown;
    } cases[] = {{0, 0, 1}, {250, 0, 1}, {250, 1, 2}, {650, 1, 2}, {650, 2, 3}, {650, 3, 3}, {0, 3, 3}};
    for (const auto& test : cases)
        EXPECT_EQ(UIGameStore::GetCurrentSubIndex(test.Progress, test.LastClaim, steps), test.Shown)
            << test.Progress << " " << test.LastClaim;
}

TEST(Bag, EachThingHasItsTab) {
    using enum ItemUsagePoint;
    using Type = ItemData::ItemType;
    const struct {
        const char* Name;
        int ID;
        Type Kind;
        ItemUsagePoint Usage;
        bool Raising, Combat, System;
    } cases[] = {
        {"food", 201, Type::Food, CharRaising, true, false, false},
        {"a pill", 101, Type::MagicPill, CharRaising, false, true, false},
        {"a tome", 501, Type::SkillTome, CharRaising, false, true, false},
        {"the guide's gift", 19997, Type::MagicPill, CharRaising, true, false, false},
        {"a ticket", 1, Type::CharTicket, None, false, false, true},
        {"for both", 1, Type::MagicItem, SystemCharRaise, false, false, true},
    };
    for (const auto& test : cases) {
        ItemData item;
        item.ItemID = test.ID, item.Type = test.Kind, item.Usage = test.Usage;
        const auto isIn = [&](ItemUsagePoint tab) { return UIItemInventory::IsItemValidInCurrentViewMode(tab, item); };
        EXPECT_EQ(isIn(CharRaising), test.Raising) << test.Name;
        EXPECT_EQ(isIn(Combat), test.Combat) << test.Name;
        EXPECT_EQ(isIn(ItemUsagePoint::System), test.System) << test.Name;
        // All takes everything and None takes nothing, whatever the kind of the item.
        EXPECT_TRUE(isIn(All)) << test.Name;
        EXPECT_FALSE(isIn(None)) << test.Name;
    }
}

struct Things : testing::Test, GameStage {
    Things()
        : GameStage([](SceneInitializer& scene) {
              scene.AddScreen<UIItemInventory>("Store/Inventory");
              scene.AddScreen<UIPointExchange>("Store/PointExchange");
          }) {
        network.serverData.playerInfo.PLY_TUTO_STEP = 5;
    }
    // Sets the amount owned and doesn't add to it: Give(id, 0) after Give(id, 1) leaves none.
    void Give(int id, int amount) { network.serverData.SyncPlayerItemAmount(id, amount); }
    UIItemInventory& bag() { return *UIItemInventory::Instance; }
    // Asks for the whole tree, since a detail that is shown inside a hidden bag isn't open to the
    // player.
    bool IsDetailOpen() { return bag().Panel[Inventory::Bag][Bag::Detail].Object().ShownInTree(); }
};

TEST_F(Things, TheBagOpensOverTheDay) {
    constexpr int bun = 201, tea = 202, ticket = 8031001;
    Give(bun, 2);
    Give(tea, 1);
    // Tea and ticket count as looked at, so the bun alone causes the alert. That is why a single
    // tap on it is enough to end the alert below.
    for (const int seen : {tea, ticket}) manager().MarkInspectedItem(seen, true);
    EXPECT_TRUE(UIItemInventory::RefreshNewItemAlert(false));
    Give(ticket, 1);
    UIItemInventory::StartRaisingInventory();
    driver.Wait(0.5f);
    const std::string name = GameData::Instance()->GetAccountItem(bun)->ItemName;
    driver.Tap(name);
    EXPECT_TRUE(IsDetailOpen());
    EXPECT_FALSE(UIItemInventory::RefreshNewItemAlert(false)) << "it was looked at";
    bag().UpdateInventoryCount(bun, 1);
    EXPECT_EQ(bag().Panel[Inventory::Bag][Bag::Detail][Bag::Count].Text(), "1");
    driver.Back();
    EXPECT_FALSE(IsDetailOpen());
    EXPECT_TRUE(bag().IsPanelShown());

    // What is used up has its price in place of a number.
    const std::vector<SceneObject*> owned = bag().Panel[Inventory::Bag][Bag::Owned].Children();
    // Bun and tea. The ticket is owned as well but doesn't belong in the list for raising.
    ASSERT_EQ(owned.size(), 2u);
    const UIElement* row = owned[0]->Get<UIElement>();
    EXPECT_EQ(row->EntryID, bun);
    // Taken by reference and read again after each update, so these checks rely on
    // UpdateInventoryCount changing the row in place.
    const SceneObject& price = (*row)[ItemEntryBlock::PricePlate];
    EXPECT_FALSE(price.Shown());
    bag().UpdateInventoryCount(bun, 0);
    EXPECT_TRUE(price.ShownInTree());
    EXPECT_EQ((*row)[ItemEntryBlock::Price].Text(), "5");
    bag().UpdateInventoryCount(bun, 1);
    EXPECT_FALSE(price.Shown());

    // A ticket is for the start menu.
    driver.Tap(Localization::Get("UI_All"));
    driver.Wait(0.2f);
    bag().SelectItemBySystem(ticket);
    driver.Wait(0.3f);
    TakePictures("BagTicket");
    bag().GetUseItemButton().Click();
    driver.Wait(0.2f);
    EXPECT_TRUE(driver.Sees(Localization::Get("Inventory_CannotUseInRaisingMode")));
    driver.Wait(5);  // the note goes first
    // One step back for the detail, one for the bag.
    driver.Back();
    driver.Back();
    EXPECT_FALSE(bag().IsPanelShown());
    EXPECT_EQ(errors, std::vector<std::string>());
}

TEST_F(Things, FoodIsForWhoIsBeingRaised) {
    constexpr int bun = 201;
    // A full stock serves all three cases: there is something to use, and buying one more meets
    // the limit.
    Give(bun, GameData::Instance()->GetAccountItem(bun)->MaxCount);
    const struct {
        ItemUsagePoint Place;
        int Action;
        const char* Refusal;
    } cases[] = {
        {ItemUsagePoint::System, Bag::Use, "Inventory_CannotUseInSystemMode"},
        {ItemUsagePoint::Combat, Bag::Use, "Inventory_CannotUseInBattleMode"},
        {ItemUsagePoint::CharRaising, Bag::Buy, "Inventory_MaxItemCapacityReached"},  // to buy one more
    };
    for (const auto& test : cases) {
        bag().StartInventoryPanel(test.Place, 0, UIItemInventory::InventoryPage::CharacterMode);
        bag().SelectItemBySystem(bun);
        bag().Panel[Inventory::Bag][Bag::Detail].OnClick(test.Action);
        driver.Wait(0.2f);
        EXPECT_TRUE(driver.Sees(Localization::Get(test.Refusal))) << testing::PrintToString(driver.Texts());
        driver.Wait(5);  // the note goes first
        // Closes the bag so that the next case opens it for its own place.
        bag().ExitItemInventory();
    }
}

// What was used up is offered with its price, but not at once, and not for a single tap.
TEST_F(Things, ABookIsSoldAfterAQuestion) {
    constexpr int id = 502;
    const ItemData& book = *GameData::Instance()->GetAccountItem(id);
    // The rest relies on a single copy being the most one can own; with a higher limit this would
    // be another test.
    ASSERT_EQ(book.MaxCount, 1);
    network.serverData.playerInfo.PLY_FreeGold = 1000;
    Give(id, 1);
    bag().StartInventoryPanel(ItemUsagePoint::Combat, 0, UIItemInventory::InventoryPage::CharacterMode);
    bag().SelectItemBySystem(id);
    driver.Wait(0.3f);
    // Both lines are needed: the first empties the stock, the second tells the open bag, which
    // then closes the detail of what is gone.
    Give(id, 0);
    bag().UpdateInventoryCount(id, 0);
    EXPECT_FALSE(IsDetailOpen());
    // Selecting the book again opens its detail although none is left, and from there it can be
    // bought. The click brings a question first and doesn't buy at once.
    bag().SelectItemBySystem(id);
    driver.Wait(0.3f);
    bag().Panel[Inventory::Bag][Bag::Detail].OnClick(Bag::Buy);
    driver.Wait(0.3f);
    EXPECT_TRUE(Confirmation::Instance->IsPanelShown());
    const std::string question = Localization::Get("Inventory_BuyConfirmation");
    // The expected question is put together from the item's own price and name, so it follows
    // changes in the tables.
    EXPECT_TRUE(driver.Sees(GameText::InsertValues(question, {std::to_string(book.DiamondPrice), book.ItemName})));
}

// Every kind there is, and as many tickets again.
TEST_F(Things, AFullBagOpensAtOnce) {
    for (const auto& [id, item] : *GameData::Instance()->ItemDict) Give(id, item->MaxCount);
    // Adds the tickets 8010001 to 8010399, 399 in all.
    for (int i = 1; i < 400; ++i) Give(8010000 + i, 1);
    const auto start = std::chrono::steady_clock::now();
    UIItemInventory::StartRaisingInventory();
    driver.Tap(Localization::Get("UI_All"));
    // Taken before the wait and the pictures, so that the time covers the opening and the change
    // to all things and nothing else.
    const auto opened = std::chrono::steady_clock::now();
    RecordProperty("milliseconds", static_cast<int>(std::chrono::duration_cast<std::chrono::milliseconds>(opened - start).count()));
    driver.Wait(1);
    TakePictures("BagFull");
    EXPECT_LT(opened - start, std::chrono::seconds(5));
}

TEST_F(Things, WhatPointsBuyHasItsLimit) {
    ServerData& data = network.serverData;
    dbSectExchangeData offer;
    // Three pieces of item 201 for 40 sect points, at most three times a day.
    offer.SED_ID = 5, offer.SED_Attachment = {{NetworkItemEnum::Item, 201, 3}}, offer.SED_Price = {NetworkItemEnum::SectPoint, 0, 40};
    offer.LIMIT_PERIOD = ShopLimitPeriod::DAILY, offer.LIMIT_VAL = 3;
    // An offer with nothing filled in. It must be left out of the list, which is why one child is
    // expected for two offers.
    dbSectExchangeData empty;
    data.SetSectExchangeData({offer, empty});
    // The player has bought three times already, so the tag reads 3/3 and one more purchase is
    // refused.
    data.SetSectExchangePlayerData({{.SED_ID = 5, .SED_Count = 3}});
    UIPointExchange::Instance->StartPointExchangePanel();
    driver.Wait(0.3f);
    const SceneObject& list = UIPointExchange::Instance->Panel[PointExchange::Offers];
    ASSERT_EQ(list.ChildCount(), 1);
    UIElement& tab = *list.Child(0)->Get<UIElement>();
    EXPECT_TRUE(tab[PointExchangeTab::Tag].Text().ends_with("3/3"));
    driver.Tap(tab.Object());
    driver.Wait(0.5f);
    TakePictures("PointExchange");
    tab.OnClick(PointExchangeTab::Buy);
    driver.Wait(0.2f);
    EXPECT_TRUE(driver.Sees(Localization::Get("Guild_PointEx_CountLimitReached")));
}

}  // namespace
}  // namespace sorvane
