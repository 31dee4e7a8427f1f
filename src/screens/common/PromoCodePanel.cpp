/*
 * Sends a typed code to the account manager and tells the player how it went. StartPromoCodePanel
 * empties the field and opens the page, mShow puts the cursor into it, and OnConfirm sends the
 * text. Success closes the page after a message; a failure leaves it open for another try.
 */
#include "screens/common/PromoCodePanel.h"

#include "assets/UISoundPlayer.h"
#include "foundation/NumberText.h"
#include "game/GameManagerAccount.h"
#include "layouts/Dialogs/PromoCodePanel.h"
#include "model/APIError.h"
#include "model/APIRequestFunc.h"
#include "tables/Localization.h"
#include "ui/Popup.h"
#include "ui/UINotification.h"
#include "ui/Widgets.h"

namespace sorvane {

using Parts = layouts::Dialogs::PromoCodePanel;

void PromoCodePanel::OnSceneLoad() {
    Layer = UILayer::UICommon;
    Panel->On(Parts::Cancel, [this] {
        UISoundPlayer::Play(UISound::GeneralButton);
        LayerControl->ClosePage(this);
    });
    Panel->On(Parts::Confirm, [this] { OnConfirm(); });
}

void PromoCodePanel::StartPromoCodePanel() {
    if (!Instance) return;
    Instance->Panel[Parts::Input].SetText("");
    LayerControl->OpenPopUpPage(*Instance);
}

void PromoCodePanel::mShow() {
    ShowPanel(true);
    ActivateUIBlur(Panel[Parts::Behind]);
    Panel[Parts::Input].Enter();
}

void PromoCodePanel::OnConfirm() {
    UISoundPlayer::Play(UISound::GeneralButton);
    // The page closes from the message's callback, so it stays behind the message until the player
    // has dealt with that.
    const auto onSuccess = [this] {
        Popup::PopupMessage(Localization::Get("暗語正確"), Localization::Get("請檢閱信箱領取獎勵"),
                            WhileHere([this] { LayerControl->ClosePage(this); }));
    };
    GameManagerAccount::Instance->RedeemPromoCode(
        Panel[Parts::Input].Text(), WhileHere(onSuccess),
        WhileHere([this](APIRequestFunc func, APIError error) { OnPromoCodeRedeemFailure(func, error); }));
}

void PromoCodePanel::OnPromoCodeRedeemFailure(APIRequestFunc func, APIError error) {
    const auto note = [](const char* text) { UINotification::AddNoficationRequest(Localization::Get(text)); };
    // The three expected refusals get a short notice. Any other error shows both numbers, the
    // request first: request 12 with error 34 reads "12-34".
    switch (error) {
        case APIError::PromoCodeUsed: return note("這個暗語已經被使用了");
        case APIError::PromoCodeSameGroupUsed: return note("你已經領取過獎勵了");
        case APIError::PromoCodeCampaignNotExistORExpiry: return note("不懂你在說什麼...");
        default:
            Popup::PopupMessage(Localization::Get("暗語未能通過"),
                                "Error Code: " + ToText(static_cast<int>(func)) + "-" + ToText(static_cast<int>(error)));
    }
}

}  // namespace sorvane
