/*
 * Shows the player's items in a bag and lets the player look at, buy, use or break them down. The
 * same code serves three bags, its own panel's, the main page's and the store's;
 * InitInventoryPanel points inventory_ at one and wires its actions, which must happen before
 * anything else touches a bag. RefreshInventoryList then decides what is listed, and SetupEntry
 * registers tabs in itemTabs_ as they are filled, so an item can be listed without having a tab. A
 * selection is held in currentItemID_, with -1 for none. The filter, currentCategory_, is separate
 * from itemMode_, which decides whether an item may be used.
 */
#include "screens/store/UIItemInventory.h"

#include <algorithm>
#include <array>
#include <cmath>

#include "assets/SpriteMaster.h"
#include "assets/UISoundPlayer.h"
#include "engine/ScrollView.h"
#include "foundation/Log.h"
#include "foundation/NumberText.h"
#include "game/GameManagerCharacters.h"
#include "game/GameManagerFlow.h"
#include "game/GameManagerItems.h"
#include "game/GameManagerRecords.h"
#include "game/GameManagerRequests.h"
#include "game/GameManagerSession.h"
#include "game/GameManagerStore.h"
#include "layouts/Store/Bag.h"
#include "layouts/Store/Inventory.h"
#include "layouts/UIPrefabs/ItemEntryBlock.h"
#include "model/CharTemplate.h"
#include "model/GameData.h"
#include "model/Rewards.h"
#include "model/TutorialStepManager.h"
#include "screens/common/UIRewardPanel.h"
#include "screens/store/UIGameStore.h"
#include "server/client/ClientData.h"
#include "server/records/ServerData.h"
#include "simulation/Upgrades.h"
#include "tables/GameText.h"
#include "tables/Localization.h"
#include "ui/CombatSkillViewer.h"
#include "ui/Confirmation.h"
#include "ui/Lists.h"
#include "ui/Popup.h"
#include "ui/SlideShow.h"
#include "ui/SliderValueInput.h"
#include "ui/UIElementHelper.h"
#include "ui/UIFunction.h"
#include "ui/UIFunctionItems.h"
#include "ui/UINotification.h"
#include "ui/Widgets.h"

namespace sorvane {

using layouts::Store::Bag, layouts::Store::Inventory, layouts::UIPrefabs::ItemEntryBlock;

namespace {

using enum ItemUsagePoint;

// The position is the tab number: tab 2 is Combat. The Show actions in InitInventoryPanel and the
// alert marks in RefreshNewItemAlert count on the same order, so change them together.
constexpr std::array kCategories = {All, CharRaising, Combat, ItemUsagePoint::System};  // from tab to tab

const std::vector<dbPlayerItem>& PlayerItems() { return Server().PlayerItems; }

// A category without a tab of its own, such as FactionWars, falls back to tab 0, which is All.
int TabOf(ItemUsagePoint category) {
    const auto tab = std::ranges::find(kCategories, category);
    return tab == kCategories.end() ? 0 : static_cast<int>(tab - kCategories.begin());
}

void Refuse(const char* key) { UINotification::Refuse(Localization::Get(key)); }

void MissingData() { Popup::PopupMessage("", Localization::Get(LocalizationKeys::MissingData)); }

}  // namespace

// Neither this nor ItemDetail checks inventory_, so callers must know that a bag has been chosen.
UIElement& UIItemInventory::TabControls() const { return inventory_[Bag::Kinds]; }
UIElement& UIItemInventory::ItemDetail() const { return inventory_[Bag::Detail]; }
// Looks at the parents too: a bag may be switched on while the screen holding it is hidden.
bool UIItemInventory::IsInventoryShown() const { return inventory_ && inventory_->Object().ShownInTree(); }
bool UIItemInventory::IsDetailShown() const { return inventory_ && ItemDetail().Object().Shown(); }

// These two bags belong to other screens, which hand them in. Until then, opening the page in
// question finds no bag.
void UIItemInventory::SetMainPageInventory(UIElement& inventory) { mainPageInventory_ = inventory; }
void UIItemInventory::SetGameStoreInventory(UIElement& inventory) { gameStoreInventory_ = inventory; }

void UIItemInventory::OnSceneLoad() {
    Layer = UILayer::UICommon;
    Panel->On(Inventory::Back, [this] { ExitItemInventory(true); });
    Panel->On(Inventory::Help, [] { SlideShow::StartSlideShowByID(HelpPage::Bag); });
}

// ---- opening ----

void UIItemInventory::StartInventoryPanel(ItemUsagePoint itemMode, int inventoryType, InventoryPage inventoryPage) {
    // The panel opens from the callback of the session sync, so callers cannot count on the bag
    // being there when this returns.
    GameManagerSession::Instance->ForceSyncGameSession(WhileHere([=, this] {
        LogInfo("Start Inventory Panel " + Name(inventoryPage));
        InitInventoryPanel(inventoryPage, true);
        // The screen concerned may not have handed in its bag; InitInventoryPanel has already
        // logged that.
        if (!inventory_) return;
        itemMode_ = itemMode;
        UISoundPlayer::Play(UISound::PanelFullStart);
        // ShowCharTicketInventory hides the tabs, so they have to be brought back here.
        TabControls().Object().SetShown(true);
        // 1 to 3 open that tab; anything else, such as -1 or 5, opens tab 0. The false keeps the
        // tap sound out.
        OnTab(inventoryType >= 1 && inventoryType <= 3 ? inventoryType : 0, false);
        RefreshNewItemAlert(true);
    }));
}

void UIItemInventory::StartRaisingInventory() {
    UISoundPlayer::Play(UISound::ActionButton);
    if (Instance) Instance->StartInventoryPanel(CharRaising, 1, InventoryPage::CharacterMode);
}

void UIItemInventory::ShowCharTicketInventory() {
    InitInventoryPanel(InventoryPage::CharacterMode, true);
    TabControls().Object().SetShown(false);
    UISoundPlayer::Play(UISound::PanelFullStart);
    // Tickets can be used in this mode alone; in any other, LoadTicketCharItemDetail turns the use
    // down.
    itemMode_ = ItemUsagePoint::System;
    RefreshInventoryList(ItemUsagePoint::System, -1, true);
}

void UIItemInventory::InitInventoryPanel(InventoryPage inventoryPage, bool isStartingPage) {
    const Ref<UIElement> bag = inventoryPage == InventoryPage::CharacterMode ? Ref(Panel[Inventory::Bag])
                               : inventoryPage == InventoryPage::GameStore   ? gameStoreInventory_
                                                                             : mainPageInventory_;
    // When the same bag is still visible, its entries and actions are kept. A starting page is
    // always set up again.
    if (!isStartingPage && bag == inventory_ && IsInventoryShown()) return;  // back from a dialog over it
    // Must come before inventory_ changes, because RecycleItems empties the lists of the bag it
    // points to. The other way round, the old bag would keep its entries.
    RecycleItems();
    inventory_ = bag;
    if (!inventory_) return LogWarning("no bag for the page " + Name(inventoryPage));
    inventory_->Object().SetShown(true);
    if (inventoryPage == InventoryPage::CharacterMode) {
        // mShow comes here with isStartingPage false, so showing the page does not ask
        // LayerControl to open it once more.
        if (isStartingPage) LayerControl->OpenPopUpPage(*this);
        ShowPanel(true);
    }
    inventory_->On(Bag::Scroll, [this] { OnScroll(); });
    inventory_->On(Bag::CloseDetail, [this] {
        UISoundPlayer::Play(UISound::PanelMidExit);
        CloseItemDetailPanel();
    });
    // Each handler takes the number before it is raised, so ShowAll gets 0 and ShowSystem gets 3,
    // in step with kCategories.
    int tab = 0;
    for (const int show : {Bag::ShowAll, Bag::ShowRaising, Bag::ShowCombat, Bag::ShowSystem})
        TabControls().On(show, [this, tab = tab++] { OnTab(tab, true); });
    ItemDetail().On(Bag::Buy, [this] { BuyItem(); });
    ItemDetail().On(Bag::BreakDown, [this] { TicketCharBreakDown(); });
    ItemDetail().Object().SetShown(false);
}

void UIItemInventory::OnTab(int tab, bool isTap) {
    constexpr int tutorialItemUse = 3;
    if (isTap) UISoundPlayer::Play(UISound::TabControlHit);
    // The guide's first item is no food.
    const int step = Server().playerInfo.PLY_TUTO_STEP;
    // Before step 3 the raising tab is swapped for All, where the guide's item is listed whatever
    // its usage. At step 2, tab 1 opens tab 0; at step 3 it opens as asked.
    if (kCategories[static_cast<size_t>(tab)] == CharRaising && step < tutorialItemUse) {
        LogInfo("Tutorial Inventory Start Page override");
        tab = 0;
    }
    UIFunction::OnTabSelect(TabControls(), tab);
    ItemDetail().Object().SetShown(false);
    RefreshInventoryList(kCategories[static_cast<size_t>(tab)], -1);
}

// ---- the lists ----

bool UIItemInventory::IsItemValidInCurrentViewMode(ItemUsagePoint currentMode, const ItemData& itemData) {
    if (currentMode == All) return true;
    using Type = ItemData::ItemType;
    ItemUsagePoint usage = itemData.Usage;
    // The type outweighs the usage in the table: pills and tomes count as Combat, tickets as
    // System. The guide's free item is exempt and keeps its own usage.
    if (itemData.ItemID != TutorialStepManager::TutorialFreeItemID) {
        if (itemData.Type == Type::MagicPill || itemData.Type == Type::SkillTome) usage = Combat;
        if (itemData.Type == Type::CharTicket) usage = ItemUsagePoint::System;
    }
    switch (currentMode) {
        case CharRaising:
        case Combat: return usage == currentMode;
        // This view is wider than Combat's: it takes items of both usages, while the Combat view
        // takes no FactionWars items.
        case FactionWars: return usage == Combat || usage == FactionWars;
        case ItemUsagePoint::System:
        case SystemCharRaise: return usage == ItemUsagePoint::System || usage == SystemCharRaise;
        default: return false;
    }
}

void UIItemInventory::RefreshInventoryList(ItemUsagePoint viewCategory, int selectedItem, bool charTicketOnly) {
    currentCategory_ = viewCategory;
    isTicketsOnly_ = charTicketOnly;
    RecycleItems();
    std::vector<Entry> owned, preview;
    // One-time character tickets are taken from the player's items first, as they may have no row
    // in the item table that the loop below walks through.
    if (viewCategory == All || viewCategory == ItemUsagePoint::System)
        for (const dbPlayerItem& item : PlayerItems())
            if (item.ITM_ItemAmount != 0 && GameSystem::IsOneTimeCharacterItem(item.ITM_ItemID))
                owned.push_back({item.ITM_ItemID, item.ITM_ItemAmount});
    if (!charTicketOnly) {
        // Amounts by item ID, so that the walk through the item table need not search the player's
        // items each time.
        OrderedMap<int, int> amounts;
        for (const dbPlayerItem& item : PlayerItems()) amounts[item.ITM_ItemID] = item.ITM_ItemAmount;
        for (const auto& [id, item] : *Tables().ItemDict) {
            // Tickets that do have a table row were added above and must not appear twice.
            const bool isListed = std::ranges::find(owned, id, &Entry::ItemID) != owned.end();
            if (isListed || !IsItemValidInCurrentViewMode(viewCategory, *item)) continue;
            // Three ways: 4 owned goes to the owned list with 4; none owned but priced at 20 goes
            // to the for-sale list with 0; none owned and no price is not listed.
            const int* amount = Find(amounts, id);
            if (amount && *amount > 0)
                owned.push_back({id, *amount});
            else if (item->DiamondPrice > 0)
                preview.push_back({id, 0});
        }
    }
    // The IDs are gathered here because the vectors are moved away below.
    for (const auto* list : {&owned, &preview})
        for (const Entry& entry : *list) listedItems_.push_back(entry.ItemID);
    inventory_[Bag::CanBuyDivider].SetShown(!preview.empty());
    inventory_[Bag::Empty].SetShown(listedItems_.empty());
    // An item that is not listed cannot stay selected. This is settled before the lists are
    // filled, since SetupEntry reads currentItemID_ for the highlight.
    currentItemID_ = std::ranges::find(listedItems_, selectedItem) == listedItems_.end() ? -1 : selectedItem;
    // A copy, because scrolling can lead to CloseItemDetailPanel, which sets currentItemID_ to -1.
    // The choice further down must go by the value decided here.
    const int selected = currentItemID_;
    Fill(inventory_[Bag::Owned], std::move(owned));
    Fill(inventory_[Bag::ForSale], std::move(preview));
    // The view goes back to the top, and OnScroll measures from this value.
    scrollRectLastPos_ = 0;
    if (ScrollView* view = inventory_->Object().Find<ScrollView>()) view->ScrollToTop();
    if (selected != -1)
        ItemSelected(selected);
    else
        ItemDetail().Object().SetShown(false);
    // When the first entries stand where they belong.
    if (onInventoryLoad_) RunLater(0.05f, [this] { RunOnce(onInventoryLoad_); });
}

void UIItemInventory::Fill(SceneObject& list, std::vector<Entry> entries) {
    list.SetShown(!entries.empty());
    FillList(list, UIPrefabType::ItemEntryBlock, std::move(entries),
             [this](UIElement& tab, const Entry& entry) { SetupEntry(tab, entry); });
}

void UIItemInventory::SetupEntry(UIElement& tab, const Entry& entry) {
    const UIElement::Action select = [this](UIElement& tapped) { ItemSelected(tapped.EntryID); };
    int character = 0, star = 0;
    // Tickets are drawn from their character and star, without the item table. Anything else must
    // have a table row here, which holds because such entries come from that table.
    if (GameSystem::GetTicketCharData(entry.ItemID, character, star))
        UIFunction::SetupTicketCharItemTab(tab, star, character, entry.Count);
    else
        UIFunction::SetupItemEntry(tab, *Tables().GetAccountItem(entry.ItemID), entry.Count, select, entry.Count <= 0);
    // For-sale entries are made with a count of 0 and a price above 0, so there is a price to
    // show.
    if (entry.Count <= 0) UIElementHelper::ItemTab_SetPrice(tab, Tables().GetAccountItem(entry.ItemID)->DiamondPrice);
    // The select action reads the ID back from the tab, so this must match the entry it shows.
    tab.EntryID = entry.ItemID;
    tab[ItemEntryBlock::Button].SetInteractable(true);
    // Ticket tabs were not given the select action above, so it is bound here for both kinds.
    tab.On(ItemEntryBlock::Open, select);
    if (entry.Count > 0 && !GameManagerRecords::Instance->HasItemBeenInspected(entry.ItemID)) UIFunction::SetItemEntry_NewItem(tab);
    itemTabs_[entry.ItemID] = tab;
    // Highlight does nothing while an item has no tab. A selected entry that is filled later gets
    // its mark here.
    if (entry.ItemID == currentItemID_) UIFunction::ToggleItemEntrySelection(tab, true);
}

void UIItemInventory::RecycleItems() {
    // The lookups are cleared even when no bag is chosen; the entries themselves are given back by
    // filling both lists with zero.
    itemTabs_.clear();
    listedItems_.clear();
    if (!inventory_) return;
    for (const auto list : {Bag::Owned, Bag::ForSale}) FillList(inventory_[list], UIPrefabType::ItemEntryBlock, 0, {});
}

// Changes one entry in place, without a rebuild that would scroll the list back to the top.
void UIItemInventory::UpdateInventoryCount(int itemID, int itemCount) {
    if (!IsInventoryShown()) return;
    if (itemID == currentItemID_) {
        ItemDetail()[Bag::Count].SetText(ToText(itemCount));
        if (itemCount == 0) CloseItemDetailPanel();  // used up: nobody has asked for another one
    }
    const Ref<UIElement>* tab = Find(itemTabs_, itemID);
    if (!tab || !*tab) return;
    UIElementHelper::ItemTab_SetAmount(**tab, itemCount);
    // The item is in stock again, so the price it may have carried is cleared.
    if (itemCount > 0) return UIElementHelper::ItemTab_SetPrice(**tab, {});
    const ItemData* item = Tables().GetAccountItem(itemID);
    // An item that is used up and not for sale is hidden, not removed; its tab stays in itemTabs_
    // until the next recycling.
    if (!item || item->DiamondPrice <= 0) return (*tab)->Object().SetShown(false);
    // A used-up item that can be bought moves to the for-sale list. That list and its divider may
    // have been hidden as empty, so both are switched on.
    UIElementHelper::ItemTab_DimPanel(**tab, true);
    UIElementHelper::ItemTab_SetPrice(**tab, item->DiamondPrice);
    inventory_[Bag::CanBuyDivider].SetShown(true);
    inventory_[Bag::ForSale].SetShown(true);
    (*tab)->Object().SetParent(inventory_[Bag::ForSale]);
}

void UIItemInventory::RefreshInventoryPanel() {
    if (!IsInventoryShown()) return;
    // Read before the rebuild, because refreshing with -1 clears the selection and hides the
    // detail.
    const bool hadDetail = IsDetailShown();
    const int shown = currentItemID_;
    UIFunction::OnTabSelect(TabControls(), TabOf(currentCategory_));
    // The tickets-only flag is passed on, or the ticket view would turn into the full list here.
    RefreshInventoryList(kCategories[static_cast<size_t>(TabOf(currentCategory_))], -1, isTicketsOnly_);
    // The detail opens again only if the item is still listed: one of two potions used keeps it
    // open, the last of an unsold kind does not.
    if (hadDetail && std::ranges::find(listedItems_, shown) != listedItems_.end()) ItemSelected(shown);
}

bool UIItemInventory::RefreshNewItemAlert(bool setTabControl) {
    std::array<int, kCategories.size()> counts{};
    for (const dbPlayerItem& owned : PlayerItems()) {
        // Null both for an amount of zero and for an item without a table row; neither is counted.
        const ItemData* item = owned.ITM_ItemAmount > 0 ? Tables().GetAccountItem(owned.ITM_ItemID) : nullptr;
        if (!item || GameManagerRecords::Instance->HasItemBeenInspected(item->ItemID)) continue;
        // One item can count for several tabs. A single new pill gives 1, 0, 1, 0: All and Combat.
        for (size_t i = 0; i < counts.size(); ++i) counts[i] += IsItemValidInCurrentViewMode(kCategories[i], *item);
    }
    // The marks on the tabs need an open bag, but the alerts below are sent without one.
    if (setTabControl && Instance && Instance->inventory_)
        for (size_t i = 0; i < counts.size(); ++i) Instance->TabControls().GameObjects[static_cast<int>(i)].SetShown(counts[i] > 0);
    const bool hasNew = counts[0] > 0;  // which holds all others
    UIGameStore::SetInventoryAlert(hasNew);
    GameManagerFlow::Instance->Show(GameChange::InventoryAlert, hasNew);
    return hasNew;
}

// ---- one item ----

void UIItemInventory::Highlight(int itemID, bool isOn) {
    if (const Ref<UIElement>* tab = Find(itemTabs_, itemID); tab && *tab) UIFunction::ToggleItemEntrySelection(**tab, isOn);
}

void UIItemInventory::ItemSelected(int itemID) {
    // The old entry loses its mark before its ID is overwritten.
    Highlight(currentItemID_, false);
    currentItemID_ = itemID;
    Highlight(itemID, true);
    const int count = GameManagerItems::GetItemAmount(itemID);
    // Looking at an item for sale does not count as inspecting it, so it can still be marked as
    // new once it is owned.
    if (count > 0) {
        GameManagerRecords::Instance->MarkInspectedItem(itemID, true);
        // Hides the mark on this entry at once; the call after it recounts the tabs, which needs
        // the item to be marked as inspected already.
        if (const Ref<UIElement>* tab = Find(itemTabs_, itemID); tab && *tab) (*tab)[ItemEntryBlock::TagPlate].SetShown(false);
        RefreshNewItemAlert(true);
    }
    StartItemDetailPanel(itemID, count);
}

void UIItemInventory::SelectItemBySystem(int itemID) {
    if (!IsInventoryShown()) return;  // the player was faster
    // Asks the list and not the tabs, since an entry may not have been set up yet. It is asked
    // again after the switch to All, where any owned or purchasable item is listed.
    const auto isListed = [&] { return std::ranges::find(listedItems_, itemID) != listedItems_.end(); };
    if (!isListed()) {
        UIFunction::OnTabSelect(TabControls(), TabOf(All));
        RefreshInventoryList(All, -1, false);
    }
    if (isListed()) return ItemSelected(itemID);
    LogError("Unable to select " + ToText(itemID) + ". ItemTab not found");
}

void UIItemInventory::StartItemDetailPanel(int itemID, int count) {
    UISoundPlayer::Play(UISound::PanelMidStart);
    // Tickets go their own way before the table lookup, because they may have no row there.
    if (GameSystem::IsOneTimeCharacterItem(itemID)) return LoadTicketCharItemDetail(itemID, count);
    const ItemData* item = Tables().GetAccountItem(itemID);
    if (!item) return;
    UIElement& detail = ItemDetail();
    // IsCombatSkillTomb fills this in, so the ViewSkill handler has to copy it after the call.
    int skill = -1;
    const bool isTome = item->Type == ItemData::ItemType::SkillTome && GameSystem::IsCombatSkillTomb(item, skill);
    detail[Bag::SkillButton].SetShown(isTome);
    detail.On(Bag::ViewSkill, [skill] { CombatSkillViewer::StartCombatSkillViewer(skill); });

    const bool isForSale = item->DiamondPrice > 0;
    detail[Bag::Icon].SetSprite(SpriteMaster::GetItemIconSprite(item->SpriteID));
    detail[Bag::Price].SetText(ToText(item->DiamondPrice));
    detail[Bag::BuyButton].SetShown(isForSale);
    detail[Bag::NotForSale].Object().SetShown(!isForSale);
    detail[Bag::BreakDownButton].SetShown(false);
    detail[Bag::UseButton].SetInteractable(count > 0);

    const bool isSystem = item->Usage == ItemUsagePoint::System, isBoth = item->Usage == SystemCharRaise;
    // An item with SystemCharRaise usage works in the System and CharRaising modes but not in
    // Combat. Modes not named here, such as None, accept everything. This goes by the table's
    // usage, not by the type as the list filter does.
    const bool isUsable = itemMode_ == ItemUsagePoint::System ? isSystem || isBoth
                          : itemMode_ == Combat               ? item->Usage == Combat
                          : itemMode_ == CharRaising          ? item->Usage == CharRaising || isBoth
                                                              : true;
    // The button stays active for an item of the wrong mode, so that a tap can explain why it
    // cannot be used. The answer is fixed when the detail opens.
    detail.On(Bag::Use, [=, this] { isUsable ? UseItem() : InvalidUsagePoint(); });
    ShowDetail(item->ItemName, item->ItemDescription, item->EffectDescription, GameText::ItemType(item->Type), count);
}

void UIItemInventory::ShowDetail(const std::string& name, const std::string& description, const std::string& effect,
                                 const std::string& type, int count) {
    UIElement& detail = ItemDetail();
    detail[Bag::Name].SetText(name);
    detail[Bag::Kind].SetText(type);
    detail[Bag::Description].SetText(description);
    detail[Bag::Description].Object().SetShown(!description.empty());
    detail[Bag::Effect].SetText(effect);
    detail[Bag::Effect].Object().SetShown(!effect.empty());
    detail[Bag::NotForSale].SetText(Localization::Get("Inventory_NotForSaleItem"));
    detail[Bag::Count].SetText(ToText(count));
    // OnScroll compares with this, so opening the detail far down the list does not look like a
    // scroll.
    if (const ScrollView* view = inventory_->Object().Find<ScrollView>()) scrollRectLastPos_ = view->Position().y;
    detail.Object().SetShown(true);
}

void UIItemInventory::LoadTicketCharItemDetail(int itemID, int count) {
    int templateID = 0, star = 0;
    // If the ID cannot be read, the zeros remain. An unknown character leaves the name empty and
    // the picture unchanged.
    GameSystem::GetTicketCharData(itemID, templateID, star);
    const CharTemplate* person = Tables().GetCharTemplate(templateID);
    const std::string who = person ? person->CharName : "", stars = ToText(star);
    UIElement& detail = ItemDetail();
    if (person) SpriteMaster::GetCharacterSprite(detail[Bag::Icon], person->CharSpriteID, CharSpriteType::Thumbnail);
    for (const auto button : {Bag::SkillButton, Bag::BuyButton}) detail[button].SetShown(false);
    detail[Bag::NotForSale].Object().SetShown(false);
    detail[Bag::BreakDownButton].SetShown(true);
    detail[Bag::UseButton].SetInteractable(count > 0);
    // The ID, character and star are copied, so closing the detail, which resets currentItemID_,
    // does not lose them.
    detail.On(Bag::Use, [=, this] {
        if (itemMode_ != ItemUsagePoint::System) return InvalidUsagePoint();
        CloseItemDetailPanel();
        // The store's bag is part of the store page and stays; the others make way for the
        // character creation.
        if (inventory_ != gameStoreInventory_) inventory_->Object().SetShown(false);
        GameManagerFlow::Instance->StartTicketCharacterCreation(itemID, templateID, star);
    });
    const std::string type = GameText::ItemUsageType(ItemUsagePoint::System);
    // Table texts win when the ticket has a row. Otherwise name, description and effect are put
    // together from the star and the character's name.
    if (const ItemData* item = Tables().GetAccountItem(itemID))
        return ShowDetail(item->ItemName, item->ItemDescription, item->EffectDescription, type, count);
    ShowDetail(Localization::Format("Inventory_TicketName", {stars}), Localization::Format("Inventory_TicketDescription", {who}),
               Localization::Format("Inventory_TicketEffect", {stars, who}), type, count);
}

void UIItemInventory::CloseItemDetailPanel() {
    if (!inventory_) return;
    // The mark is taken off while the ID is still known.
    Highlight(currentItemID_, false);
    currentItemID_ = -1;
    ItemDetail().Object().SetShown(false);
}

// Who scrolls on is done with this item, and wants to see more of the list.
void UIItemInventory::OnScroll() {
    constexpr float slip = 10;
    const ScrollView* view = inventory_ ? inventory_->Object().Find<ScrollView>() : nullptr;
    if (!view) return;
    const float position = view->Position().y;
    // Movement is measured from the last scroll event, not from the opening. From 100 to 108 the
    // detail stays; from 108 to 120 is 12, more than the slip of 10, and closes it.
    if (IsDetailShown() && std::abs(position - scrollRectLastPos_) > slip) CloseItemDetailPanel();
    scrollRectLastPos_ = position;
}

// ---- buying and using ----

void UIItemInventory::BuyItem() {
    const ItemData* item = Tables().GetAccountItem(currentItemID_);
    if (!item) return MissingData();
    const int most = GameManagerStore::Instance->GetItemPurchasableCount(*item);
    if (most <= 0) return Refuse("Inventory_MaxItemCapacityReached");
    // With room for a single piece a slider has no use, so a yes or no is asked for instead.
    if (most == 1) {
        bool isAffordable = false;
        const int cost = GameManagerStore::Instance->GetItemDiamondCost(item->DiamondPrice, 1, isAffordable);
        if (!isAffordable) return BuyItems(*item, 1);  // which leads to the store
        return Confirmation::StartConfirmationWindow(
            Localization::Get("UI_Buy"),
            GameText::InsertValues(Localization::Get("Inventory_BuyConfirmation"), {ToText(cost), item->ItemName}),
            WhileHere([this, item] { BuyItems(*item, 1); }));
    }
    // The slider goes up to the number the player may still buy, whether or not it can be paid
    // for; the cost label is worked out again for the count chosen and shows if it is too much.
    SliderValueInput::StartCountInputPanel(
        item->ItemName, SpriteMaster::GetItemIconSprite(item->SpriteID), most,
        WhileHere([this, item](int count) { BuyItems(*item, count); }), [price = item->DiamondPrice](int count) {
            bool isAffordable = false;
            const int cost = GameManagerStore::Instance->GetItemDiamondCost(price, count, isAffordable);
            SliderValueInput::ChangeInputPanelCostLabel(cost, isAffordable);
        });
}

void UIItemInventory::BuyItems(const ItemData& item, int count) {
    // The item ID and count are copied because the answer comes later. The list is renewed from
    // the reward panel's callback and not straight away.
    const Done tell = WhileHere([this, id = item.ItemID, count] {
        UISoundPlayer::Play(UISound::ItemPurchase);
        UIRewardPanel::StartRewardPanel(std::vector<ValuePair>{{id, count}}, WhileHere([this] { RefreshInventoryPanel(); }));
    });
    const Fail refuse = [](APIRequestFunc func, APIError error) {
        UISoundPlayer::Play(UISound::GeneralFailure);
        Popup::PopupMessage(Localization::Get("UnableToPurchaseItem"), GameText::APIFuncError(func, error));
    };
    GameManagerStore::Instance->BuyItemShortCut(item.ItemID, count, tell, refuse, {});
}

void UIItemInventory::UseItem() {
    // The amount is read again at the tap, as it may have dropped since the button was set.
    if (GameManagerItems::GetItemAmount(currentItemID_) <= 0)
        return UINotification::AddNoficationRequest(Localization::Get("NoItemInInventory"));
    GameManagerItems::Instance->UseItemProbe(currentItemID_, 1, itemMode_, {});
}

void UIItemInventory::InvalidUsagePoint() {
    switch (itemMode_) {
        case CharRaising: return Refuse("Inventory_CannotUseInRaisingMode");
        case Combat: return Refuse("Inventory_CannotUseInBattleMode");
        case ItemUsagePoint::System: return Refuse("Inventory_CannotUseInSystemMode");
        default: return;
    }
}

void UIItemInventory::TicketCharBreakDown() {
    // Kept apart from currentItemID_, because the selection can change while the confirmation is
    // open.
    const int ticket = currentItemID_;
    if (GameManagerItems::GetItemAmount(ticket) < 1) return UINotification::AddNoficationRequest(Localization::Get("NoItemInInventory"));
    int templateID = 0, star = 0;
    if (!GameSystem::GetTicketCharData(ticket, templateID, star)) return MissingData();
    const std::string who = GameText::GetCharacterName(templateID), stars = ToText(star),
                      chips = ToText(NetworkItemFactory::GetCharacterUnlockItemExchangeToChipCount(star));
    // The refresh decides about the detail: with two tickets and one broken down it opens again
    // showing 1, with the last one gone it stays closed.
    const Then<int, int, const dbPlayerItem&> tell = WhileHere([=, this](int, int, const dbPlayerItem&) {
        UISoundPlayer::Play(UISound::GeneralButton);
        UINotification::AddNoficationRequest(
            GameText::InsertValues(Localization::Get("Inventory_CharTicketBreakDownSuccess"), {stars, who}));
        RefreshInventoryPanel();
    });
    Confirmation::StartConfirmationWindow(
        Localization::Get("Inventory_CharTicketBreakDown"),
        GameText::InsertValues(Localization::Get("Inventory_CharTicketBreakDownConfirmation"), {who, stars, chips}), [=] {
            // One confirmation gives up one ticket, even if there are more of the kind.
            GameManagerCharacters::Instance->CharFragmentExchange(ticket, 1, tell,
                                                                  GameManagerRequests::FailMessage("Inventory_CharTicketBreakDownFail"));
        });
}

// ---- closing ----

void UIItemInventory::ExitItemInventory(bool isTap) {
    if (isTap) UISoundPlayer::Play(UISound::PanelFullExit);
    CloseItemDetailPanel();
    itemMode_ = None;
    // In CharacterMode this is a page of its own and LayerControl has to close it. A bag inside
    // another screen has no page here, so its entries are simply given back.
    if (LayerControl->IsPageOpen(*this))
        LayerControl->ClosePage(this);
    else
        RecycleItems();
}

// Leaves without a sound and without asking LayerControl to close the page.
void UIItemInventory::ForceExitItemInventory() {
    CloseItemDetailPanel();
    itemMode_ = None;
    RecycleItems();
    ShowPanel(false);
}

bool UIItemInventory::BackButtonReadyToClose() {
    // With the detail open, the first press closes just that and answers false, so the page stays;
    // the next press answers true.
    if (!IsInventoryShown() || !IsDetailShown()) return true;
    UISoundPlayer::Play(UISound::PanelMidExit);
    CloseItemDetailPanel();
    return false;
}

void UIItemInventory::mShow() {
    // On return from a dialog the bag is still visible and is kept as it is; the refresh after it
    // brings amounts up to date and reopens the detail if it was open.
    InitInventoryPanel(InventoryPage::CharacterMode, false);
    RefreshInventoryPanel();
}

void UIItemInventory::mClose() {
    itemMode_ = None;
    // The entries are given back first, and then the pool of their kind is cleared.
    RecycleItems();
    ShowPanel(false);
    UIObjectPool::ClearSpawnsByType(UIPrefabType::ItemEntryBlock, false);
}

// ---- for the guide ----

Ref<UIElement> UIItemInventory::GetTutorialItem() const {
    // Found once the entry has been set up; before that, or if the item is not listed, the guide
    // gets null.
    if (const Ref<UIElement>* tab = Find(itemTabs_, TutorialStepManager::TutorialFreeItemID)) return *tab;
    LogError("Tutorial Item's item tab not found: " + ToText(TutorialStepManager::TutorialFreeItemID));
    return nullptr;
}

Button& UIItemInventory::GetUseItemButton() const { return ItemDetail()[Bag::UseButton]; }

void UIItemInventory::TutorialClosePanel() {
    CloseItemDetailPanel();
    LayerControl->ClosePage(this);
}

}  // namespace sorvane
