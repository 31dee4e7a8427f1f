/*
 * Offers the ways out once a bill is overdue: pay it, clear it with an item or give the character
 * up. The texts and the pay button come from RefreshDebCrisisOptions, which runs at the start and
 * again whenever the page is shown. Each way that succeeds hides the panel, closes the page and
 * passes control to GameManagerEvents or GameManagerFlow. The panel has to be hidden first,
 * because the page doesn't count as closable while it is shown.
 */
#include "screens/daily/UIDebtCrisis.h"

#include "assets/UISoundPlayer.h"
#include "foundation/NumberText.h"
#include "game/GameManagerEvents.h"
#include "game/GameManagerFlow.h"
#include "game/GameManagerItems.h"
#include "layouts/Daily/DebtCrisis.h"
#include "model/CharData.h"
#include "model/GameData.h"
#include "model/GameValues.h"
#include "screens/common/UIBillPayment.h"
#include "screens/store/UIGameStore.h"
#include "server/client/ClientData.h"
#include "server/records/ServerData.h"
#include "tables/GameText.h"
#include "tables/Localization.h"
#include "ui/Confirmation.h"
#include "ui/Widgets.h"

namespace sorvane {

using layouts::Daily::DebtCrisis;

namespace {

constexpr int kBailOutItem = GameValues::ExpenseWaiveItemID;

// Asked afresh each time rather than stored, so items bought in the meantime count.
int ItemCount() { return GameManagerItems::GetItemAmount(kBailOutItem); }

}  // namespace

void UIDebtCrisis::OnSceneLoad() {
    Layer = UILayer::GameAction;
    Panel->On(DebtCrisis::BailOut, [this] { BailOutByItem(); });
    Panel->On(DebtCrisis::Pay, [this] { PayBill(); });
    Panel->On(DebtCrisis::GiveUp, [this] { GameOver(); });
}

void UIDebtCrisis::StartLatePaymentPanel() {
    LayerControl->OpenPopUpPage(*this);
    RefreshDebCrisisOptions();
    ShowPanel(true);
    GameManagerFlow::Instance->OnActionPhaseStart();
}

void UIDebtCrisis::mShow() {
    ShowPanel(true);
    // The player may come back from the store with more items or cash, so the options are worked
    // out again.
    RefreshDebCrisisOptions();
}

void UIDebtCrisis::RefreshDebCrisisOptions() {
    // If the tables lack the item, its name is left blank and the count still shows.
    const ItemData* item = Tables().GetAccountItem(kBailOutItem);
    Panel[DebtCrisis::ItemCount].SetText(
        GameText::InsertValues(Localization::Get("BailOutItemCount"), {item ? item->ItemName : "", ToText(ItemCount())}));
    // The pay part is hidden while payment isn't possible; the amount below is written in either
    // case.
    Panel[DebtCrisis::PayPart].SetShown(GameManagerEvents::Instance->CanPlayerPaybill());
    Panel[DebtCrisis::Bill].SetText(ToText(GameManagerEvents::Instance->GetCurrentBillAmount()));
}

// Whoever got money after the deadline, or has been waiting for payday.
void UIDebtCrisis::PayBill() {
    // Asked again at the tap, since the button may have been drawn under other conditions. If
    // payment is no longer possible, only the options are redrawn and the page stays.
    if (!GameManagerEvents::Instance->CanPlayerPaybill()) return RefreshDebCrisisOptions();
    UISoundPlayer::Play(UISound::CashPayment);
    // CanBeClosePage says no while the panel is shown, so hiding comes before ClosePage. The other
    // ways out keep the same order.
    ShowPanel(false);
    LayerControl->ClosePage(this);
    GameManagerEvents::Instance->PayBill();
}

void UIDebtCrisis::BailOutByItem() {
    GameManagerEvents& game = *GameManagerEvents::Instance;
    // Without an item this leads to the store's item page, with the item selected, and goes no
    // further. The bill stays as it is, and the player has to choose this option again after
    // buying.
    if (ItemCount() <= 0)
        return UIGameStore::GameStoreShortCut(GameStorePage::Items, [] {
            if (UIGameStore::Instance) UIGameStore::Instance->SelectItem(kBailOutItem);
        });
    // The panel stays up while the request is under way and closes only on success, after which
    // the flow goes on to the next step.
    game.PaymentOverdueBailOut(Character().CharID, WhileHere([this] {
                                   UISoundPlayer::Play(UISound::CashPayment);
                                   ShowPanel(false);
                                   LayerControl->ClosePage(this);
                                   GameManagerFlow::Instance->ClientActionExecuteSwitch();
                               }),
                               WhileHere([this](APIRequestFunc func, APIError error) {
                                   // The first callback runs BailOutByItem from the top, so the
                                   // items are counted again before the second try. The other
                                   // hides the panel and returns to the login screen with the
                                   // error.
                                   Confirmation::StartConfirmationWindow(
                                       Localization::Get(LocalizationKeys::AlertTitle_GeneralError),
                                       Localization::Get("BailOutFail") + "\n" + GameText::APIFuncError(func, error) + "\n" +
                                           Localization::Get("Office_Day10FT_RequestTutorialItem_OnFailContent"),
                                       WhileHere([this] { BailOutByItem(); }), WhileHere([this, error] {
                                           ShowPanel(false);
                                           GameManagerFlow::Instance->ForceReturnLoginScreen({}, error);
                                       }));
                               }));
}

void UIDebtCrisis::GameOver() {
    UISoundPlayer::Play(UISound::GeneralButton);
    // The bill panel may still be open, so it is closed before the flow moves on to the game over.
    UIBillPayment::TryCloseBillPanel();
    ShowPanel(false);
    LayerControl->ClosePage(this);
    GameManagerFlow::Instance->OnConfirmPaymentOverdueGameOver();
}

}  // namespace sorvane
