#include "assets/SpriteMaster.h"
#include "assets/UISoundPlayer.h"
#include "foundation/Log.h"
#include "foundation/NumberText.h"
#include "game/GameManager.h"
#include "model/GameData.h"
#include "model/ItemData.h"
#include "model/Rewards.h"
#include "model/Talent.h"
#include "screens/common/UIRewardPanel.h"
#include "screens/store/GameStoreParts.h"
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

namespace {

// Of the page.
enum { TalentOffers = 1, ItemOffers = 2 };      // lists
enum { TalentSplitter = 0, ItemSplitter = 1 };  // objects
enum { HelpButton = 0 };                        // of the detail: object
constexpr int kMostDots = 6;

bool OwnsTalent(int id) {
    for (const dbPlayerUnlockTalent& talent : Server().UnlockedTalents)
        if (talent.PUT_TalentID == id) return true;
    return false;
}

std::string NameAndAmount(const ItemData& item, int amount) {
    return amount > 1 ? item.ItemName + Localization::Format("Store_Pieces", {ToText(amount)}) : item.ItemName;
}

}  // namespace

void UIGameStore::InitRandomShop() { Panel->SubLists[0][GameStoreParts::RandomItemDetail].Object().SetShown(false); }

void UIGameStore::StartRandomShop() {
    SetupGachaTabs();
    ListRandomTalentSale();
    // When everything stands in its place.
    RunLater(0.05f, [this] { RunOnce(onRandomShopPageLoadAction_); });
}

void UIGameStore::ListRandomTalentSale() {
    currentExpandedRandomTalent_ = nullptr;
    UIFunction::RecycleElements(randomShopTabs_);
    const UIElement& page = PanelOf(RandomShop);
    const dbShopRandomItem_Player& shop = Server().ShopRandomItem_Player;
    bool hasTalents = false, hasItems = false;
    for (int i = 0; i < std::ssize(shop.ShopItemList); ++i) {
        const dbShopRandomItemProportion& offer = shop.ShopItemList[static_cast<size_t>(i)];
        const bool isBought = shop.isPurchased(i);
        const Talent* talent = offer.Item.Type == NetworkItemEnum::Talent ? Tables().GetTalent(offer.Item.ID) : nullptr;
        const ItemData* item = offer.Item.Type == NetworkItemEnum::Item ? Tables().GetAccountItem(offer.Item.ID) : nullptr;
        if (talent && (isBought || !OwnsTalent(talent->TalentID))) {
            UIElement& tab = AddTab(randomShopTabs_, i, UIPrefabType::ShopTalentTabV3, page.RectTrans[TalentOffers]);
            tab.EntryID = i;
            SetRandomTalentTab(tab, offer, *talent, isBought);
            hasTalents = true;
        } else if (item) {
            UIElement& tab = AddTab(randomShopTabs_, i, UIPrefabType::ShopItem_Rect220, page.RectTrans[ItemOffers]);
            tab.EntryID = i;
            SetRandomItemTab(tab, offer, *item, isBought);
            hasItems = true;
        } else {
            LogInfo("not on offer: " + offer.Item.ToString());
        }
    }
    // The latest stands first.
    for (auto& [i, tab] : randomShopTabs_) tab->Object().SetSiblingIndex(0);
    page.GameObjects[TalentSplitter].SetShown(hasTalents);
    page.GameObjects[ItemSplitter].SetShown(hasItems);
}

void UIGameStore::SetRandomTalentTab(UIElement& tab, const dbShopRandomItemProportion& offer, const Talent& talent, bool isBought) {
    tab.ToggleValue = false;
    tab.Animations[0].Stop();
    tab.Images[1].SetSprite(SpriteMaster::GetTalentIconSprite(talent.TalentSpriteID));
    UIFunction::SetTalentDotPanel(tab.SubLists[0][0], talent.TalentCost, kMostDots);
    const std::string price = ToText(offer.Price);
    const std::string texts[] = {talent.TalentName,
                                 GameText::GetTalentType2(talent.TalentType2),
                                 ToText(talent.TalentCost),
                                 talent.TalentEffectInfo,
                                 talent.TalentStoryInfo,
                                 price,
                                 price};
    for (int label = 0; label < static_cast<int>(std::size(texts)); ++label) tab.Labels[label].SetText(texts[label]);
    tab.GameObjects[0].SetShown(isBought);
    tab.GameObjects[1].SetShown(!isBought);
    tab.SetOnClickAction({
        [this](UIElement& entry) {
            UIFunction::OnExpandibleTabHit(entry, currentExpandedRandomTalent_, "RandomShopTalent_Expand2", "RandomShopTalent_Shrink2");
        },
        [this](UIElement& entry) { OnPurchaseRandomShop(entry.EntryID); },
    });
}

void UIGameStore::SetRandomItemTab(UIElement& tab, const dbShopRandomItemProportion& offer, const ItemData& item, bool isBought) {
    const std::string tag = offer.Tag ? offer.Tag->GetString() : "";
    tab.Images[0].SetSprite(SpriteMaster::GetItemIconSprite(item.SpriteID));
    tab.Labels[0].SetText(NameAndAmount(item, offer.Item.Amount));
    tab.Labels[1].SetText(item.ItemDescription);
    UIFunction::SetPrice(tab, 2, {NetworkItemEnum::FreeGold, 0, offer.Price});
    tab.Labels[3].SetText("");
    tab.Labels[5].SetText(tag);
    tab.GameObjects[1].SetShown(!tag.empty());
    for (const int part : {0, 2, 3}) tab.GameObjects[part].SetShown(false);
    tab.GameObjects[4].SetShown(isBought);
    tab.Buttons[0].SetInteractable(!isBought);
    tab.Buttons[1].Object().SetShown(false);
    tab.SetStepping(false);
    tab.SetOnClickAction(
        [this, item = &item, price = offer.Price](UIElement& entry) { StartRandomItemDetail(*item, price, entry.EntryID); });
}

void UIGameStore::StartRandomItemDetail(const ItemData& item, int price, int offerIndex) {
    UISoundPlayer::Play(UISound::PanelMidStart);
    UIElement& detail = Panel->SubLists[0][GameStoreParts::RandomItemDetail];
    detail.Images[1].SetSprite(SpriteMaster::GetItemIconSprite(item.SpriteID));
    detail.Labels[0].SetText(item.ItemName);
    detail.Labels[1].SetText(GameText::ItemUsageType(item.Usage));
    detail.Labels[2].SetText(item.ItemDescription);
    detail.Labels[3].SetText(item.EffectDescription);
    detail.Labels[4].SetText(ToText(price));
    int skill = -1;
    detail.GameObjects[HelpButton].SetShown(item.Type == ItemData::ItemType::SkillTome && GameSystem::IsCombatSkillTomb(&item, skill));
    detail.SetOnClickAction({
        [&detail](UIElement&) {
            UISoundPlayer::Play(UISound::PanelFullExit);
            detail.Object().SetShown(false);
        },
        [this, offerIndex](UIElement&) { OnPurchaseRandomShop(offerIndex); },
        [skill](UIElement&) { CombatSkillViewer::StartCombatSkillViewer(skill); },
    });
    detail.Object().SetShown(true);
}

void UIGameStore::OnPurchaseRandomShop(int offerIndex) {
    const dbShopRandomItem_Player& shop = Server().ShopRandomItem_Player;
    if (offerIndex < 0 || offerIndex >= std::ssize(shop.ShopItemList)) return;
    const int cost = shop.ShopItemList[static_cast<size_t>(offerIndex)].Price;
    const Done closeDetail = WhileHere([this] { Panel->SubLists[0][GameStoreParts::RandomItemDetail].Object().SetShown(false); });
    if (!Server().playerInfo.CheckGold_WithFree(cost)) return GameManager::Instance->NotEnoughDiamondAction(cost, closeDetail);
    closeDetail();
    const auto tell = [this](int, const RedeemRewardResult& goods, const std::vector<NetworkItem>& mailed) {
        UISoundPlayer::Play(UISound::ItemPurchase);
        ListRandomTalentSale();
        if (mailed.empty()) return UIRewardPanel::StartRewardPanel(goods);
        Popup::PopupMessage(Localization::Get("請往信箱領取"), GameText::ListNetworkItems(mailed));
    };
    GameManager::Instance->BuyShopRandomItem(shop, offerIndex, WhileHere(tell), [](APIRequestFunc func, APIError error) {
        Popup::PopupMessage(Localization::Get("未能購買商品"), GameText::APIFuncError(func, error));
    });
}

}  // namespace sorvane
