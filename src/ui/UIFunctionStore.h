#pragma once

#include "engine/UIElementTimer.h"

namespace sorvane {

class Sprite;
struct NetworkItem;
struct StoreProduct;
struct dbDrawSchedule;
struct dbShopData;

// Entries of the store's pages. What a tap does, buying or drawing, is the page's. iapCurrent is the platform store's
// product for what is sold for real money, or none.
namespace UIFunction {

// The figure, with the sign of what is paid with.
void SetPrice(UIElement& tab, const NetworkItem& price);
// UIPrefabs/ShopItem_Rect220: a product, which may be limited. Its countdown is off.
void SetupShopItem_Rect220(UIElement& tab, const dbShopData& shopData, int purchaseCount, UIElement::Action onClick,
                           const StoreProduct* iapCurrent, Ref<Sprite> spriteImage);
// Then for one that ends: the action gets the time that is left until refTime, each frame.
void SetupShopItem_Rect220_Timer(UIElementTimer& tab, TimeSpan refTime, UIElementTimer::TimerAction timerUpdateAction);
// UIPrefabs/StoreEntryBlock: diamonds.
void SetupStoreEntryBlock_Diamond(UIElement& tab, const dbShopData& shopData, UIElement::Action onClick, const StoreProduct* iapCurrent,
                                  Ref<Sprite> spriteImage);
// UIPrefabs/ShopItem_430x450: a month card.
void SetupShopItem_430x450(UIElement& tab, const dbShopData& shopData, UIElement::Action onClick, const StoreProduct* iapCurrent,
                           Ref<Sprite> spriteImage);
// UIPrefabs/ShopItem_430x250_Gacha
void SetupGachaTab(UIElement& tab, const dbDrawSchedule& drawSchedule, int spriteID, bool isMulti, UIElement::Action onClick);
void SetupShopItem(UIElement& tab, const dbShopData& shopData, UIElement::Action onClick);

}  // namespace UIFunction

}  // namespace sorvane
