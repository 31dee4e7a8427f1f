/*
 * Builds the random shop page from the player's own offer list and takes a tap on an offer through
 * to the purchase. ListRandomTalentSale sorts the offers into talent tabs and item tabs, and a tab
 * keeps the position of its offer in ShopItemList as its EntryID. A talent is bought straight from
 * its tab, while an item first opens the shared detail panel; both ways end in
 * OnPurchaseRandomShop with that position. A successful purchase lists everything again from the
 * server data, so sold-out marks are not patched by hand.
 */
#include "assets/SpriteMaster.h"
#include "assets/UISoundPlayer.h"
#include "foundation/Log.h"
#include "foundation/NumberText.h"
#include "game/GameManagerStore.h"
#include "layouts/Store/GameStore.h"
#include "layouts/Store/RandomItem.h"
#include "layouts/Store/RandomShop.h"
#include "layouts/UIPrefabs/ShopItem_Rect220.h"
#include "layouts/UIPrefabs/ShopTalentTabV3.h"
#include "model/GameData.h"
#include "model/ItemData.h"
#include "model/Rewards.h"
#include "model/Talent.h"
#include "screens/common/UIRewardPanel.h"
#include "screens/store/UIGameStore.h"
#include "server/client/ClientData.h"
#include "server/records/ServerData.h"
#include "tables/GameText.h"
#include "tables/Localization.h"
#include "ui/CombatSkillViewer.h"
#include "ui/Popup.h"
#include "ui/UIFunction.h"
#include "ui/UIFunctionStore.h"
#include "ui/UIObjectPool.h"
#include "ui/Widgets.h"

// A few talents and things that the server has put aside for this player, each sold once.

namespace sorvane {

using layouts::Store::GameStore, layouts::Store::RandomItem, layouts::Store::RandomShop, layouts::UIPrefabs::ShopItem_Rect220,
    layouts::UIPrefabs::ShopTalentTabV3;

namespace {

constexpr int kMostDots = 6;

bool OwnsTalent(int id) {
    for (const dbPlayerUnlockTalent& talent : Server().UnlockedTalents)
        if (talent.PUT_TalentID == id) return true;
    return false;
}

// An amount of 1 or less gives the bare name; an amount of 3 adds the "Store_Pieces" text with 3
// filled in.
std::string NameAndAmount(const ItemData& item, int amount) {
    return amount > 1 ? item.ItemName + Localization::Format("Store_Pieces", {ToText(amount)}) : item.ItemName;
}

}  // namespace

void UIGameStore::InitRandomShop() { Panel[GameStore::RandomItem].Object().SetShown(false); }

void UIGameStore::StartRandomShop() {
    SetupGachaTabs();
    ListRandomTalentSale();
    // When everything stands in its place.
    RunLater(0.05f, [this] { RunOnce(onRandomShopPageLoadAction_); });
}

void UIGameStore::ListRandomTalentSale() {
    // This points at one of the tabs recycled on the next line, so it is cleared first; otherwise
    // the next tap would try to shrink a tab that is no longer in the list.
    currentExpandedRandomTalent_ = nullptr;
    UIFunction::RecycleElements(randomShopTabs_);
    const UIElement& page = PanelOf(RandomShop);
    const dbShopRandomItem_Player& shop = Server().ShopRandomItem_Player;
    bool hasTalents = false, hasItems = false;
    for (int i = 0; i < std::ssize(shop.ShopItemList); ++i) {
        const dbShopRandomItemProportion& offer = shop.ShopItemList[static_cast<size_t>(i)];
        // Purchases are looked up by position in the list, not by item ID, so the index has to
        // stay that of the unfiltered list.
        const bool isBought = shop.isPurchased(i);
        // At most one of these two pointers is set. Both stay null for another type or an ID
        // without a table row, and the offer is then logged and left out.
        const Talent* talent = offer.Item.Type == NetworkItemEnum::Talent ? Tables().GetTalent(offer.Item.ID) : nullptr;
        const ItemData* item = offer.Item.Type == NetworkItemEnum::Item ? Tables().GetAccountItem(offer.Item.ID) : nullptr;
        // A talent bought here is owned from then on but stays listed as sold out. One that the
        // player owns without having bought it here falls through to the log line.
        if (talent && (isBought || !OwnsTalent(talent->TalentID))) {
            UIElement& tab = AddTab(randomShopTabs_, i, UIPrefabType::ShopTalentTabV3, page[RandomShop::TalentOffers]);
            // Set before the tab is filled, because the buy handler copies EntryID at that moment.
            tab.EntryID = i;
            SetRandomTalentTab(tab, offer, *talent, isBought);
            hasTalents = true;
        } else if (item) {
            UIElement& tab = AddTab(randomShopTabs_, i, UIPrefabType::ShopItem_Rect220, page[RandomShop::ItemOffers]);
            tab.EntryID = i;
            SetRandomItemTab(tab, offer, *item, isBought);
            hasItems = true;
        } else {
            LogInfo("not on offer: " + offer.Item.ToString());
        }
    }
    // The latest stands first.
    for (auto& [i, tab] : randomShopTabs_) tab->Object().SetSiblingIndex(0);
    // A divider is hidden when no offer of its kind got a tab.
    page[RandomShop::TalentDivider].SetShown(hasTalents);
    page[RandomShop::ItemDivider].SetShown(hasItems);
}

void UIGameStore::SetRandomTalentTab(UIElement& tab, const dbShopRandomItemProportion& offer, const Talent& talent, bool isBought) {
    // The tab may have been used before, so it starts folded and with no movement still running.
    tab.ToggleValue = false;
    tab[ShopTalentTabV3::Moves].Stop();
    tab[ShopTalentTabV3::Icon].SetSprite(SpriteMaster::GetTalentIconSprite(talent.TalentSpriteID));
    UIFunction::SetTalentDotPanel(tab[ShopTalentTabV3::Dots], talent.TalentCost, kMostDots);
    tab[ShopTalentTabV3::Name].SetText(talent.TalentName);
    tab[ShopTalentTabV3::Kind].SetText(GameText::GetTalentType2(talent.TalentType2));
    tab[ShopTalentTabV3::Effect].SetText(talent.TalentEffectInfo);
    tab[ShopTalentTabV3::Description].SetText(talent.TalentStoryInfo);
    for (const auto price : {ShopTalentTabV3::Price, ShopTalentTabV3::FullPrice}) tab[price].SetText(ToText(offer.Price));
    tab[ShopTalentTabV3::SoldOut].SetShown(isBought);
    tab[ShopTalentTabV3::BuyButton].SetShown(!isBought);
    tab.On(ShopTalentTabV3::Open, [this, &tab] {
        UIFunction::OnExpandibleTabHit(tab, currentExpandedRandomTalent_, "RandomShopTalent_Expand2", "RandomShopTalent_Shrink2");
    });
    // The index is copied now, so a later change of the tab's EntryID does not alter what this
    // handler buys.
    tab.On(ShopTalentTabV3::Buy, [this, index = tab.EntryID] { OnPurchaseRandomShop(index); });
}

void UIGameStore::SetRandomItemTab(UIElement& tab, const dbShopRandomItemProportion& offer, const ItemData& item, bool isBought) {
    // The tag is optional; without one the text is empty and its plate is hidden below.
    const std::string tag = offer.Tag ? offer.Tag->GetString() : "";
    tab[ShopItem_Rect220::Icon].SetSprite(SpriteMaster::GetItemIconSprite(item.SpriteID));
    tab[ShopItem_Rect220::Name].SetText(NameAndAmount(item, offer.Item.Amount));
    tab[ShopItem_Rect220::Description].SetText(item.ItemDescription);
    UIFunction::SetPrice(tab, {NetworkItemEnum::FreeGold, 0, offer.Price});
    tab[ShopItem_Rect220::Discount].SetText("");
    tab[ShopItem_Rect220::Tag].SetText(tag);
    tab[ShopItem_Rect220::TagPlate].SetShown(!tag.empty());
    // The tribute page uses the same prefab with timers, limits and unsold marks. Offers here have
    // none of these, so the parts are switched off.
    for (const auto part : {ShopItem_Rect220::TimePlate, ShopItem_Rect220::LimitPlate, ShopItem_Rect220::Unsold}) tab[part].SetShown(false);
    tab[ShopItem_Rect220::SoldOut].SetShown(isBought);
    tab[ShopItem_Rect220::Button].SetInteractable(!isBought);
    tab.SetStepping(false);
    // The handler holds a pointer to the table row, not a copy, so the row has to outlive the tab.
    tab.On(ShopItem_Rect220::Buy,
           [this, item = &item, price = offer.Price, index = tab.EntryID] { StartRandomItemDetail(*item, price, index); });
}

void UIGameStore::StartRandomItemDetail(const ItemData& item, int price, int offerIndex) {
    UISoundPlayer::Play(UISound::PanelMidStart);
    UIElement& detail = Panel[GameStore::RandomItem];
    detail[RandomItem::Icon].SetSprite(SpriteMaster::GetItemIconSprite(item.SpriteID));
    detail[RandomItem::Name].SetText(item.ItemName);
    detail[RandomItem::Kind].SetText(GameText::ItemUsageType(item.Usage));
    detail[RandomItem::Description].SetText(item.ItemDescription);
    detail[RandomItem::Effect].SetText(item.EffectDescription);
    detail[RandomItem::Price].SetText(ToText(price));
    // Filled by the call on the next line, and copied into the ViewSkill handler after that. For
    // anything but a skill tome the call is skipped, the value stays -1 and the button is hidden.
    int skill = -1;
    detail[RandomItem::SkillButton].SetShown(item.Type == ItemData::ItemType::SkillTome && GameSystem::IsCombatSkillTomb(&item, skill));
    detail.On(RandomItem::Close, [&detail] {
        UISoundPlayer::Play(UISound::PanelFullExit);
        detail.Object().SetShown(false);
    });
    detail.On(RandomItem::Buy, [this, offerIndex] { OnPurchaseRandomShop(offerIndex); });
    detail.On(RandomItem::ViewSkill, [skill] { CombatSkillViewer::StartCombatSkillViewer(skill); });
    detail.Object().SetShown(true);
}

void UIGameStore::OnPurchaseRandomShop(int offerIndex) {
    const dbShopRandomItem_Player& shop = Server().ShopRandomItem_Player;
    // The list may have changed since the tab was made. With three offers, 0 to 2 pass and
    // anything else is dropped without a message.
    if (offerIndex < 0 || offerIndex >= std::ssize(shop.ShopItemList)) return;
    // The cost is read from the present list, not taken from the text on the panel.
    const int cost = shop.ShopItemList[static_cast<size_t>(offerIndex)].Price;
    const Done closeDetail = WhileHere([this] { Panel[GameStore::RandomItem].Object().SetShown(false); });
    // Without enough gold, closing the detail is handed on instead of done here. With enough, the
    // panel closes before the request goes out; after a talent tap it is already hidden and
    // nothing changes.
    if (!Server().playerInfo.CheckGold_WithFree(cost)) return GameManagerStore::Instance->NotEnoughDiamondAction(cost, closeDetail);
    closeDetail();
    // If anything was mailed, the popup lists the mailed things and takes the place of the reward
    // panel.
    const auto tell = [this](int, const RedeemRewardResult& goods, const std::vector<NetworkItem>& mailed) {
        UISoundPlayer::Play(UISound::ItemPurchase);
        ListRandomTalentSale();
        if (mailed.empty()) return UIRewardPanel::StartRewardPanel(goods);
        Popup::PopupMessage(Localization::Get("請往信箱領取"), GameText::ListNetworkItems(mailed));
    };
    GameManagerStore::Instance->BuyShopRandomItem(shop, offerIndex, WhileHere(tell), [](APIRequestFunc func, APIError error) {
        Popup::PopupMessage(Localization::Get("未能購買商品"), GameText::APIFuncError(func, error));
    });
}

}  // namespace sorvane
