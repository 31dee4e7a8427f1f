/*
 * Fills the tribute page from the server's shop entries and carries purchases from tap to reward.
 * StartGameStoreTributePage recycles the old tabs and sorts the entries by type into diamonds,
 * month cards, packs and timed offers, with shopItemTabs_ holding the tabs by shop ID. Diamonds
 * and month cards go straight to OnShopItemBuy, while packs and offers pass through the pack info
 * panel first. From there the way splits into purchases through IAPManager and those paid by
 * PRICE_OTHER. Both call OnBought on success, which builds the page again if it is still shown.
 */
#include "assets/SpriteMaster.h"
#include "assets/UISoundPlayer.h"
#include "engine/Device.h"
#include "engine/Engine.h"
#include "engine/ScrollView.h"
#include "game/GameManagerAccount.h"
#include "game/GameManagerAdverts.h"
#include "game/GameManagerClock.h"
#include "game/GameManagerStore.h"
#include "layouts/Store/GameStore.h"
#include "layouts/Store/PackInfo.h"
#include "layouts/Store/Tribute.h"
#include "layouts/UIPrefabs/ShopItem_430x450.h"
#include "layouts/UIPrefabs/ShopItem_Rect220.h"
#include "screens/common/PromoCodePanel.h"
#include "screens/common/UIRewardPanel.h"
#include "screens/common/UITopPanel.h"
#include "screens/store/IAPManager.h"
#include "screens/store/UIGameStore.h"
#include "server/client/ClientData.h"
#include "server/records/ServerData.h"
#include "services/CustomIAP.h"
#include "tables/GameText.h"
#include "tables/Localization.h"
#include "ui/Popup.h"
#include "ui/UIFunction.h"
#include "ui/UIFunctionItems.h"
#include "ui/UIFunctionStore.h"
#include "ui/UINotification.h"
#include "ui/UIObjectPool.h"
#include "ui/Widgets.h"

// What is for sale: offers of a few days, packs, month cards and diamonds.

namespace sorvane {

using layouts::Store::GameStore, layouts::Store::PackInfo, layouts::Store::Tribute, layouts::UIPrefabs::ShopItem_Rect220;

namespace {

// An entry without a purchase record counts as bought zero times.
int GetPurchasedCount(const dbShopData& shopData) {
    const dbShopPlayerPurchasedCount* record = Find(Server().ShopDataPurchasedCount, shopData.SHP_ID);
    return record ? record->SHC_Count : 0;
}

// With a LIMIT_VAL of 3, a count of 2 still allows a purchase and a count of 3 does not. Entries
// without a limit are never bought up.
bool IsBoughtUp(const dbShopData& shopData) { return shopData.HaveLimit() && GetPurchasedCount(shopData) >= shopData.LIMIT_VAL; }

// Null means either that there is no IAPManager yet or that its dictionary has no such product;
// callers cannot tell the two apart.
const StoreProduct* ProductOf(const dbShopData& shopData) {
    return IAPManager::Instance ? Find(IAPManager::Instance->androidProductDict, shopData.APPStore_PID()) : nullptr;
}

void ThankYou() { UINotification::AddNoficationRequest(Localization::Get("Store_PurchaseSuccess")); }

}  // namespace

void UIGameStore::InitTributePage() {
    PanelOf(Tribute).On(Tribute::EnterCode, [] {
        UISoundPlayer::Play(UISound::PanelFullStart);
        PromoCodePanel::Instance->StartPromoCodePanel();
    });
}

// ---- the list ----

void UIGameStore::StartGameStoreTributePage() {
    UIFunction::RecycleElements(shopItemTabs_);
    for (const dbShopData& shopData : Server().ShopDatas) AddShopItem(shopData);
    // Has to come after the loop, since it decides by counting the tabs now standing in the lists.
    ShowPackSplitter();
    UpdateMonthCardTimer();
    TogglePromoCode(Server().configGame.IsPromoCodeEnable(TheEngine().Device.AppVersion, GameManagerAccount::Instance->IsInternalTest));
    LoadImages(BannerDownloadManager::BannerFolder::shop);
}

void UIGameStore::AddShopItem(const dbShopData& shopData) {
    const UIElement& page = PanelOf(Tribute);
    // The entry is copied into the handler, because the reference belongs to the server's list and
    // the tap comes much later.
    const UIElement::Action buy = [this, shopData](UIElement&) { OnShopItemBuy(shopData); };
    UIElement* tab = nullptr;
    switch (shopData.SHP_TYPE) {
        case ShopType::GOLD_STORE:
        case ShopType::GOLD:
            tab = &AddTab(shopItemTabs_, shopData.SHP_ID, UIPrefabType::StoreEntryBlock, page[Tribute::Diamonds]);
            UIFunction::SetupStoreEntryBlock_Diamond(*tab, shopData, buy, ProductOf(shopData), {});
            break;
        case ShopType::MONTHCARD_STORE:
        case ShopType::MONTHCARD:
            tab = &AddTab(shopItemTabs_, shopData.SHP_ID, UIPrefabType::ShopItem_430x450, page[Tribute::MonthCards]);
            UIFunction::SetupShopItem_430x450(*tab, shopData, buy, ProductOf(shopData), {});
            break;
        case ShopType::PACKAGE_STORE:
        case ShopType::PACKAGE: return AddPackage(shopData, false);
        case ShopType::OTHERS_STORE:
        case ShopType::OTHERS: {
            const DateTime now = GameManagerClock::ServerTimeRef();
            // The start counts as open and the end does not: at exactly END_DATE the offer is
            // over. If it was paid for, it is still added, but with isOpen false, which puts it
            // among the packs and without a timer.
            const bool isOpen = shopData.START_DATE <= now && now < shopData.END_DATE;
            // Whoever paid before it was over, and never got it, comes here for it.
            if (isOpen || CustomIAP::PaidFor(shopData.GOOGLE_PID)) AddPackage(shopData, isOpen);
            return;
        }
        default: return;  // on other pages
    }
    // Reached by diamonds and month cards alone, as the other cases return. The icon key of
    // ShopItem_Rect220 is used on their prefabs too, so it has to fit those layouts as well.
    SpriteMaster::GetShoreItemIcon((*tab)[ShopItem_Rect220::Icon], shopData.SHP_ID);
}

void UIGameStore::AddPackage(const dbShopData& shopData, bool isTimeLimited) {
    SceneObject& list = PanelOf(Tribute)[isTimeLimited ? Tribute::Offers : Tribute::Packs];
    UIElement& tab = AddTab(shopItemTabs_, shopData.SHP_ID, UIPrefabType::ShopItem_Rect220, list);
    // A tap shows first what is in it.
    UIFunction::SetupShopItem_Rect220(tab, shopData, GetPurchasedCount(shopData),
                                      [this, shopData](UIElement& tapped) { StartPackInfoPanel(tapped, shopData); }, ProductOf(shopData),
                                      {});
    SpriteMaster::GetShoreItemIcon(tab[ShopItem_Rect220::Icon], shopData.SHP_ID);
    // Each pack goes in front of those before it, so entries A, B, C are shown as C, B, A. Timed
    // offers are not moved.
    if (!isTimeLimited) return tab.Object().SetSiblingIndex(0);  // the latest on top
    // The cast is unchecked: it relies on this prefab's element being a UIElementTimer.
    UIFunction::SetupShopItem_Rect220_Timer(static_cast<UIElementTimer&>(tab), GameManagerClock::GetTimeSpanDifference(shopData.END_DATE),
                                            [this](UIElementTimer& timed, TimeSpan left) {
                                                // Set by GetTimeRemain through the reference, along
                                                // with the text it returns.
                                                bool hasExpired = false;
                                                timed[ShopItem_Rect220::TimeLeft].SetText(GameText::GetTimeRemain(left, hasExpired));
                                                if (!hasExpired) return;
                                                // The map entry goes before the tab is recycled, so
                                                // that a lookup by shop ID cannot find a tab that
                                                // has been given back.
                                                shopItemTabs_.erase(timed.EntryID);
                                                UIObjectPool::Recycle(timed);
                                                // The expired offer may have been the last one, in
                                                // which case its list and perhaps the divider must
                                                // go.
                                                ShowPackSplitter();
                                            });
}

void UIGameStore::ShowPackSplitter() {
    const UIElement& page = PanelOf(Tribute);
    // With no offers and four packs, the offers list is hidden while the packs and the divider
    // show. The divider goes when both lists are empty.
    bool hasPacks = false;
    for (const auto list : {Tribute::Offers, Tribute::Packs}) {
        const bool hasAny = page[list].ChildCount() > 0;
        page[list].SetShown(hasAny);
        hasPacks = hasPacks || hasAny;
    }
    page[Tribute::PacksDivider].SetShown(hasPacks);
}

void UIGameStore::UpdateMonthCardTimer() {
    if (!IsPageShown(Tribute)) return;
    const double left = GameManagerAdverts::MonthCardRemainTime();
    PanelOf(Tribute)[Tribute::MonthCardTimer].SetShown(left > 0);
    // The cast drops fractions, so 59.9 seconds left are passed on as 59.
    if (left > 0) PanelOf(Tribute)[Tribute::TimeLeft].SetText(GameText::SecondsToTimeStringShort(static_cast<int>(left)));
}

void UIGameStore::TogglePromoCode(bool isOn) { PanelOf(Tribute)[Tribute::PromoCode].SetShown(isOn); }

// ---- for those who point at something ----

void UIGameStore::RefreshGameStorePage() {
    // May be called with no store open or with another page in front; it then does nothing.
    if (Instance && Instance->IsPageShown(Tribute)) Instance->StartGameStoreTributePage();
}

void UIGameStore::ScrollToDiamondSplitter() {
    if (!Instance) return;
    Instance->DelayAction(
        [] {
            const UIElement& page = Instance->PanelOf(Tribute);
            ScrollView* view = page.Object().Find<ScrollView>();
            // Checked after the delay, as the player may have turned to another page in that half
            // second.
            if (!view || !Instance->IsPageShown(Tribute)) return;
            // A rect's y is its lower edge here, so the top is y plus height.
            const auto top = [](const SceneObject& object) { return object.PageRect().y + object.PageRect().height; };
            // The distance from the top of the content down to the divider is the scroll position.
            // With tops at 1000 and 400 the view moves to 600.
            view->SetPosition({0, top(view->Content()) - top(page[Tribute::DiamondsDivider])});
        },
        0.5f);
}

void UIGameStore::SystemSelectShopItemTab(int shopID, int actionID) {
    DelayAction(
        [=, this] {
            // Looked up after the delay and not before, because the list may have been rebuilt
            // meanwhile. An action that the tab does not know falls back to Buy.
            const Ref<UIElement>* tab = Find(shopItemTabs_, shopID);
            if (!tab || !*tab || !(*tab)->OnClickActions) return;
            (*tab)->OnClick((*tab)->OnClickActions->contains(actionID) ? actionID : layouts::UIPrefabs::ShopItem_430x450::Buy);
        },
        0.5f);
}

// ---- what is in a pack ----

void UIGameStore::StartPackInfoPanel(UIElement& shopItemTab, const dbShopData& shopData) {
    // A pack with nothing attached has no contents to show, so this ends before the panel is
    // touched.
    if (shopData.ATTACHMENT.empty()) return Popup::PopupMessage("", Localization::Get(LocalizationKeys::MissingData));
    UISoundPlayer::Play(UISound::PanelFullStart);
    UIElement& panel = Panel[GameStore::PackInfo];
    const bool isBoughtUp = IsBoughtUp(shopData);
    // Name, description, price and limit are read off the tapped tab, so the panel says the same
    // as the list without formatting them a second time.
    panel[PackInfo::Name].SetText(shopItemTab[ShopItem_Rect220::Name].Text());
    panel[PackInfo::Description].SetText(shopItemTab[ShopItem_Rect220::Description].Text());
    // At the limit a notice replaces the price, and below the currency sign is hidden and the
    // button disabled to match.
    panel[PackInfo::Price].SetText(isBoughtUp ? Localization::Get("Store_PurchaseLimitReached")
                                              : shopItemTab[ShopItem_Rect220::Price].Text());
    panel[PackInfo::Currency].SetSprite(shopItemTab[ShopItem_Rect220::Sign].Sprite());
    panel[PackInfo::Currency].Object().SetShown(shopItemTab[ShopItem_Rect220::Sign].Object().Shown() && !isBoughtUp);
    panel[PackInfo::Unsold].SetShown(shopItemTab[ShopItem_Rect220::Unsold].Shown());
    panel[PackInfo::LimitPart].SetShown(shopData.HaveLimit());
    if (shopData.HaveLimit()) panel[PackInfo::Limit].SetText(shopItemTab[ShopItem_Rect220::Limit].Text());
    panel[PackInfo::BuyButton].SetInteractable(!isBoughtUp);
    panel.On(PackInfo::Close, [this] {
        UISoundPlayer::Play(UISound::PanelFullExit);
        ClosePackageInfoPanel();
    });
    // The entry is copied, since the panel stays open after this method returns. The panel closes
    // first, so that the reward or any message does not appear over it.
    panel.On(PackInfo::Buy, [this, shopData] {
        ClosePackageInfoPanel();
        OnShopItemBuy(shopData);
    });
    UIFunction::SetupNetworkItemList(shopData.ATTACHMENT, {}, panel[PackInfo::Contents], packageInfoItemTabs_, false);
    panel.Object().SetShown(true);
}

void UIGameStore::ClosePackageInfoPanel() {
    Panel[GameStore::PackInfo].Object().SetShown(false);
    UIFunction::RecycleElements(packageInfoItemTabs_);
}

// ---- buying ----

void UIGameStore::OnShopItemBuy(const dbShopData& shopData) {
    // Counted afresh at the tap, because the tab or panel may have been drawn before another
    // purchase.
    if (IsBoughtUp(shopData))
        return UINotification::AddNoficationRequest(
            GameText::InsertValues(Localization::Get("Store_ExceedPurchaseLimit"), {GameText::GetShopLimitPeriod(shopData.LIMIT_PERIOD)}));
    // An item sold for money needs a store product, except when it is already paid for: that
    // purchase must still get through to be delivered.
    if (shopData.IS_IAPITEM() && !ProductOf(shopData) && !CustomIAP::PaidFor(shopData.GOOGLE_PID))
        return Popup::PopupMessage("", Localization::Get("Store_NotOnSale"));
    if (shopData.IS_IAPITEM()) return BuyForMoney(shopData);
    if (!GameManagerStore::Instance->CanPay(shopData.PRICE_OTHER)) return;
    // Taken out now because both callbacks need the name after shopData may be gone.
    const std::string name = shopData.SHP_NAME.GetString();
    GameManagerStore::Instance->OnBuyShopItem(
        shopData.SHP_ID, WhileHere([=, this](const RedeemRewardResult& goods, int) {
            // The page is renewed before the reward panel opens over it.
            OnBought();
            UIRewardPanel::StartRewardPanel(goods, ThankYou, name);
        }),
        [=](APIRequestFunc func, APIError error) {
            Popup::PopupMessage(Localization::Get(LocalizationKeys::AlertTitle_GeneralError),
                                Localization::Get("Store_ItemPurchaseFailed") + "[" + name + "]\n" + GameText::APIFuncError(func, error));
        });
}

// What goes wrong on the way the purchase itself tells.
void UIGameStore::BuyForMoney(const dbShopData& shopData) {
    IAPManager::Instance->PurchaseItemSequence(
        shopData, WhileHere([=, this](bool isSentToMail) {
            UITopPanel::Instance->UpdateDiamondTargetValue();
            OnBought();
            // Mail takes precedence over showing the contents. Without mail, an entry with no
            // attachment gets a plain success message, and any other shows its attachment and then
            // the thanks.
            if (isSentToMail)
                Popup::PopupMessage("", Localization::Get("Store_PurchaseItemSentToMailBox"), ThankYou);
            else if (shopData.ATTACHMENT.empty())
                Popup::PopupMessage("", Localization::Get("Store_PurchaseSuccess"));
            else
                UIRewardPanel::StartRewardPanel(shopData.ATTACHMENT, {}, ThankYou, shopData.SHP_NAME.GetString());
        }));
}

// Counts, sold-out marks and the event's points have changed.
void UIGameStore::OnBought() {
    // With another page in front there is nothing to renew.
    if (!IsPageShown(Tribute)) return;
    SetTributeMileStone();
    StartGameStoreTributePage();
}

}  // namespace sorvane
