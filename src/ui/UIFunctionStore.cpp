#include "ui/UIFunctionStore.h"

#include "assets/SpriteMaster.h"
#include "engine/Engine.h"
#include "engine/Resources.h"
#include "engine/services/StoreBilling.h"
#include "foundation/Log.h"
#include "foundation/NumberText.h"
#include "model/GameData.h"
#include "model/ItemData.h"
#include "server/client/ClientData.h"
#include "server/records/ShopRecords.h"
#include "tables/GameText.h"
#include "tables/Localization.h"
#include "ui/Popup.h"
#include "ui/Widgets.h"

namespace sorvane::UIFunction {

namespace {

void SetProductPrice(UIElement& tab, int label, const dbShopData& shopData, const StoreProduct* product) {
    if (!shopData.IS_IAPITEM()) return SetPrice(tab, label, shopData.PRICE_OTHER);
    tab.Labels[label].SetText(product ? GameText::RemoveLetters(product->Price) : Localization::Get("Unknown IAP"));
    tab.Images[1].Object().SetShown(false);
}

// A label in a box that shows only with a text.
void SetTag(UIElement& tab, int label, int box, const std::string& text) {
    tab.GameObjects[box].SetShown(!text.empty());
    tab.Labels[label].SetText(text);
}

// Opens the long description.
UIElement::Action Details(const MultiLanguageString& title, const MultiLanguageString& text) {
    return [title = title.GetString(), text = text.GetString()](UIElement&) { Popup::PopupMessage(title, text, {}, true, true); };
}

}  // namespace

void SetPrice(UIElement& tab, int label, const NetworkItem& price) {
    Ref<Sprite> sign;
    if (price.Type == NetworkItemEnum::Gold || price.Type == NetworkItemEnum::FreeGold)
        sign = TheEngine().Resources.LoadSprite("UISprites/Item_Diamond");
    else if (const ItemData* item = price.Type == NetworkItemEnum::Item ? Tables().GetAccountItem(price.ID) : nullptr)
        sign = SpriteMaster::GetItemIconSprite(item->SpriteID);
    tab.Images[1].SetSprite(sign);
    tab.Images[1].Object().SetShown(sign);
    tab.Labels[label].SetText(sign ? ToText(price.Amount) : GameText::GetGameStorePriceString(price));
}

void SetupShopItem_Rect220(UIElement& tab, const dbShopData& shopData, int purchaseCount, UIElement::Action OnClick,
                           const StoreProduct* IAPCurrent, Ref<Sprite> spriteImage) {
    tab.EntryID = shopData.SHP_ID;
    tab.Buttons[0].SetInteractable(true);
    tab.Buttons[1].Object().SetShown(false);
    tab.Labels[0].SetText(shopData.SHP_NAME.GetString());
    tab.Labels[1].SetText(shopData.SHP_DESC.GetString());
    SetProductPrice(tab, 2, shopData, IAPCurrent);
    tab.Labels[3].SetText(shopData.SHP_DISCOUNT.GetString());
    SetTag(tab, 5, 1, shopData.SHP_TAG.GetString());
    const bool isLimited = shopData.HaveLimit();
    tab.GameObjects[2].SetShown(isLimited);
    if (isLimited)
        tab.Labels[6].SetText(GameText::GetShopLimitPeriod(shopData.LIMIT_PERIOD) + Localization::Get("LimitedPurchase") +
                              ToText(purchaseCount) + "/" + ToText(shopData.LIMIT_VAL));
    tab.GameObjects[4].SetShown(isLimited && purchaseCount >= shopData.LIMIT_VAL);
    tab.Images[0].SetSprite(spriteImage);
    tab.SetOnClickAction(std::move(OnClick));
    tab.GameObjects[0].SetShown(false);
    tab.GameObjects[3].SetShown(false);
    tab.SetStepping(false);
    tab.StopTasks();
}

void SetupShopItem_Rect220_Timer(UIElementTimer& tab, TimeSpan refTime, UIElementTimer::TimerAction TimerUpdateAction) {
    tab.GameObjects[0].SetShown(true);
    tab.SetTimerUpdateAction(std::move(TimerUpdateAction), refTime);
}

void SetupStoreEntryBlock_Diamond(UIElement& tab, const dbShopData& shopData, UIElement::Action OnClick, const StoreProduct* IAPCurrent,
                                  Ref<Sprite> spriteImage) {
    tab.EntryID = shopData.SHP_ID;
    tab.Labels[2].SetText(shopData.ATTACHMENT.empty() ? shopData.SHP_NAME.GetString() : ToText(shopData.ATTACHMENT[0].Amount));
    SetTag(tab, 4, 0, shopData.SHP_TAG.GetString());
    SetProductPrice(tab, 1, shopData, IAPCurrent);
    if (IAPCurrent) LogInfo("Diamond Currency code:" + IAPCurrent->Currency);
    if (shopData.IS_IAPITEM() && !IAPCurrent)
        OnClick = [](UIElement&) { Popup::PopupMessage("", Localization::Get(LocalizationKeys::MissingData)); };
    tab.SetOnClickAction(std::move(OnClick));
    tab.Images[0].SetSprite(spriteImage);
}

void SetupShopItem_430x450(UIElement& tab, const dbShopData& shopData, UIElement::Action OnClick, const StoreProduct* IAPCurrent,
                           Ref<Sprite> spriteImage) {
    tab.EntryID = shopData.SHP_ID;
    tab.Labels[0].SetText(shopData.SHP_NAME.GetString());
    SetProductPrice(tab, 1, shopData, IAPCurrent);
    tab.Labels[2].SetText(shopData.SHP_DISCOUNT.GetString());
    tab.Images[0].SetSprite(spriteImage);
    tab.SetOnClickAction({std::move(OnClick), Details(shopData.SHP_NAME, shopData.SHP_DESC)});
}

void SetupGachaTab(UIElement& tab, const dbDrawSchedule& drawSchedule, int spriteID, bool IsMulti, UIElement::Action OnClick) {
    tab.EntryID = drawSchedule.DDS_ID;
    tab.ToggleValue = IsMulti;
    tab.Labels[0].SetText(drawSchedule.TITLE.GetString());
    SetPrice(tab, 1, drawSchedule.PRICE);
    tab.Labels[3].Object().SetShown(false);
    tab.Images[0].SetSprite(SpriteMaster::GetGachaSprite(spriteID));
    tab.GameObjects[0].SetShown(false);
    tab.GameObjects[2].SetShown(true);
    tab.SetOnClickAction(std::move(OnClick));
    tab.OnClickActions->insert_or_assign(99, Details(drawSchedule.TITLE, drawSchedule.DESCRIPTION));
    tab.SetStepping(false);
}

void SetupShopItem(UIElement& tab, const dbShopData& shopData, UIElement::Action OnClick) {
    tab.EntryID = shopData.SHP_ID;
    tab.Labels[0].SetText(shopData.SHP_NAME.GetString());
    tab.Labels[1].SetText(GameText::GetRMTCurrencyLabel() + ToText(shopData.PRICE_OTHER.Amount));
    tab.Labels[2].SetText(shopData.SHP_DESC.GetString());
    tab.SetOnClickAction(std::move(OnClick));
}

}  // namespace sorvane::UIFunction
