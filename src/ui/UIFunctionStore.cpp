/*
 * Fills the tiles of the store's pages from shop and draw rows: a setup function writes the row's
 * ID, texts and price onto a tile and hands the page's action to its button. Prices take one of
 * two ways: goods sold for real money show the platform product's own price text, others go
 * through SetPrice, which picks a sign by the kind of payment. Nothing is kept here between calls;
 * all state lies on the tile, which may have shown something else before. The timer setup has to
 * follow the plain setup of the same tile, which switches the countdown off.
 */
#include "ui/UIFunctionStore.h"

#include "assets/SpriteMaster.h"
#include "engine/Engine.h"
#include "engine/Resources.h"
#include "engine/services/StoreBilling.h"
#include "foundation/Log.h"
#include "foundation/NumberText.h"
#include "layouts/UIPrefabs/ShopItem_430x250_Gacha.h"
#include "layouts/UIPrefabs/ShopItem_430x450.h"
#include "layouts/UIPrefabs/ShopItem_Rect220.h"
#include "layouts/UIPrefabs/StoreEntryBlock.h"
#include "model/GameData.h"
#include "model/ItemData.h"
#include "server/client/ClientData.h"
#include "server/records/ShopRecords.h"
#include "tables/GameText.h"
#include "tables/Localization.h"
#include "ui/Popup.h"
#include "ui/Widgets.h"

namespace sorvane::UIFunction {

using layouts::UIPrefabs::ShopItem_Rect220, layouts::UIPrefabs::StoreEntryBlock, layouts::UIPrefabs::ShopItem_430x450,
    layouts::UIPrefabs::ShopItem_430x250_Gacha;

namespace {

// Finds its parts by StoreEntryBlock's identifiers on tiles of other layouts too, so those layouts
// need parts that answer to them. The unsold mark shows only for a real-money item without a
// platform product; other goods leave for SetPrice before the product matters.
void SetProductPrice(UIElement& tab, const dbShopData& shopData, const StoreProduct* product) {
    tab[StoreEntryBlock::Unsold].SetShown(shopData.IS_IAPITEM() && !product);
    if (!shopData.IS_IAPITEM()) return SetPrice(tab, shopData.PRICE_OTHER);
    // A missing product still writes a text, so that a reused tile doesn't keep the former
    // product's price.
    tab[StoreEntryBlock::Price].SetText(product ? GameText::RemoveLetters(product->Price) : Localization::Get("Unknown IAP"));
    // The platform's price text needs no sign beside it. SetPrice brings the sign back when the
    // tile next shows other goods.
    tab[StoreEntryBlock::Sign].Object().SetShown(false);
}

void SetTag(UIElement& tab, const std::string& text) {
    tab[StoreEntryBlock::TagPlate].SetShown(!text.empty());
    tab[StoreEntryBlock::Tag].SetText(text);
}

// Opens the long description.
UIElement::Action Details(const MultiLanguageString& title, const MultiLanguageString& text) {
    // Both texts are taken when the tile is set up, in the language of that moment, so the action
    // no longer needs the row. After a change of language the tile must be set up again.
    return [title = title.GetString(), text = text.GetString()](UIElement&) { Popup::PopupMessage(title, text, {}, true, true); };
}

}  // namespace

// The sign stays null for kinds of payment without a picture and for an item that has no row; the
// text below depends on that. A price of 300 in Gold reads "300" and the word for paid, in
// FreeGold just "300".
void SetPrice(UIElement& tab, const NetworkItem& price) {
    // Free ones don't pay for what costs paid ones.
    const bool isPaid = price.Type == NetworkItemEnum::Gold;
    Ref<Sprite> sign;
    if (isPaid || price.Type == NetworkItemEnum::FreeGold)
        sign = TheEngine().Resources.LoadSprite(isPaid ? "UISprites/Item_PaidDiamond" : "UISprites/Item_Diamond");
    else if (const ItemData* item = price.Type == NetworkItemEnum::Item ? Tables().GetAccountItem(price.ID) : nullptr)
        sign = SpriteMaster::GetItemIconSprite(item->SpriteID);
    tab[StoreEntryBlock::Sign].SetSprite(sign);
    tab[StoreEntryBlock::Sign].Object().SetShown(sign);
    // Without a sign the bare figure wouldn't tell what is paid with, so the whole text comes from
    // GameText.
    tab[StoreEntryBlock::Price].SetText(!sign    ? GameText::GetGameStorePriceString(price)
                                        : isPaid ? ToText(price.Amount) + " " + Localization::Get("Store_Paid")
                                                 : ToText(price.Amount));
}

void SetupShopItem_Rect220(UIElement& tab, const dbShopData& shopData, int purchaseCount, UIElement::Action onClick,
                           const StoreProduct* iapCurrent, Ref<Sprite> spriteImage) {
    tab.EntryID = shopData.SHP_ID;
    // A reused tile may have been made unresponsive, and nothing further down would wake it.
    tab[ShopItem_Rect220::Button].SetInteractable(true);
    tab[ShopItem_Rect220::Name].SetText(shopData.SHP_NAME.GetString());
    tab[ShopItem_Rect220::Description].SetText(shopData.SHP_DESC.GetString());
    SetProductPrice(tab, shopData, iapCurrent);
    tab[ShopItem_Rect220::Discount].SetText(shopData.SHP_DISCOUNT.GetString());
    SetTag(tab, shopData.SHP_TAG.GetString());
    const bool isLimited = shopData.HaveLimit();
    tab[ShopItem_Rect220::LimitPlate].SetShown(isLimited);
    if (isLimited)
        tab[ShopItem_Rect220::Limit].SetText(GameText::GetShopLimitPeriod(shopData.LIMIT_PERIOD) + Localization::Get("LimitedPurchase") +
                                             ToText(purchaseCount) + "/" + ToText(shopData.LIMIT_VAL));
    // The check for a limit comes first: an unlimited product with a LIMIT_VAL of 0 would
    // otherwise count as sold out at 0 purchases. With a limit of 3, two purchases show "2/3" and
    // the third brings the mark up.
    tab[ShopItem_Rect220::SoldOut].SetShown(isLimited && purchaseCount >= shopData.LIMIT_VAL);
    tab[ShopItem_Rect220::Icon].SetSprite(spriteImage);
    tab.On(ShopItem_Rect220::Buy, std::move(onClick));
    // Hides the time plate and ends stepping and tasks, or a tile that last showed a product with
    // a deadline would go on counting.
    tab[ShopItem_Rect220::TimePlate].SetShown(false);
    tab.SetStepping(false);
    tab.StopTasks();
}

// Call it after SetupShopItem_Rect220, which would hide the plate again and stop the tile's tasks.
void SetupShopItem_Rect220_Timer(UIElementTimer& tab, TimeSpan refTime, UIElementTimer::TimerAction timerUpdateAction) {
    tab[ShopItem_Rect220::TimePlate].SetShown(true);
    tab.SetTimerUpdateAction(std::move(timerUpdateAction), refTime);
}

void SetupStoreEntryBlock_Diamond(UIElement& tab, const dbShopData& shopData, UIElement::Action onClick, const StoreProduct* iapCurrent,
                                  Ref<Sprite> spriteImage) {
    tab.EntryID = shopData.SHP_ID;
    // Only the first attachment is counted: one of 60 shows "60". A product without attachments
    // shows its name instead.
    tab[StoreEntryBlock::Count].SetText(shopData.ATTACHMENT.empty() ? shopData.SHP_NAME.GetString()
                                                                    : ToText(shopData.ATTACHMENT[0].Amount));
    SetTag(tab, shopData.SHP_TAG.GetString());
    SetProductPrice(tab, shopData, iapCurrent);
    if (iapCurrent) LogInfo("Diamond Currency code:" + iapCurrent->Currency);
    tab.On(StoreEntryBlock::Buy, std::move(onClick));
    tab[StoreEntryBlock::Icon].SetSprite(spriteImage);
}

void SetupShopItem_430x450(UIElement& tab, const dbShopData& shopData, UIElement::Action onClick, const StoreProduct* iapCurrent,
                           Ref<Sprite> spriteImage) {
    tab.EntryID = shopData.SHP_ID;
    tab[ShopItem_430x450::Name].SetText(shopData.SHP_NAME.GetString());
    SetProductPrice(tab, shopData, iapCurrent);
    tab[ShopItem_430x450::Discount].SetText(shopData.SHP_DISCOUNT.GetString());
    tab[ShopItem_430x450::Icon].SetSprite(spriteImage);
    tab.On(ShopItem_430x450::Buy, std::move(onClick));
    // The description has no place on this tile; it is read through the info button.
    tab.On(ShopItem_430x450::Info, Details(shopData.SHP_NAME, shopData.SHP_DESC));
}

void SetupGachaTab(UIElement& tab, const dbDrawSchedule& drawSchedule, int spriteID, bool isMulti, UIElement::Action onClick) {
    tab.EntryID = drawSchedule.DDS_ID;
    // Kept on the tile beside the draw's ID, so that an action shared by several tiles can tell a
    // multiple draw from a single one.
    tab.ToggleValue = isMulti;
    tab[ShopItem_430x250_Gacha::Name].SetText(drawSchedule.TITLE.GetString());
    SetPrice(tab, drawSchedule.PRICE);
    // The free mark and the red dot start hidden; a page that wants them must show them after this
    // call.
    tab[ShopItem_430x250_Gacha::Free].Object().SetShown(false);
    tab[ShopItem_430x250_Gacha::Icon].SetSprite(SpriteMaster::GetGachaSprite(spriteID));
    tab[ShopItem_430x250_Gacha::RedDot].SetShown(false);
    tab[ShopItem_430x250_Gacha::PricePlate].SetShown(true);
    tab.On(ShopItem_430x250_Gacha::Open, std::move(onClick));
    tab.On(ShopItem_430x250_Gacha::Info, Details(drawSchedule.TITLE, drawSchedule.DESCRIPTION));
    tab.SetStepping(false);
}

// A plain variant that writes only these parts. Limit, discount, tag and countdown stay as the
// tile had them.
void SetupShopItem(UIElement& tab, const dbShopData& shopData, UIElement::Action onClick) {
    tab.EntryID = shopData.SHP_ID;
    tab[ShopItem_Rect220::Name].SetText(shopData.SHP_NAME.GetString());
    // The amount follows the currency label directly, without asking for a platform product.
    tab[ShopItem_Rect220::Price].SetText(GameText::GetRMTCurrencyLabel() + ToText(shopData.PRICE_OTHER.Amount));
    tab[ShopItem_Rect220::Description].SetText(shopData.SHP_DESC.GetString());
    tab.On(ShopItem_Rect220::Buy, std::move(onClick));
}

}  // namespace sorvane::UIFunction
