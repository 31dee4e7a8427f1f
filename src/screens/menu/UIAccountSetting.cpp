/*
 * Runs the account popup: binding to other platforms, the transfer code and clearing the account
 * from this device. The platform tabs are redrawn from GameManagerAccount at each opening and
 * after each successful change. For a transfer code, the player first confirms a guide text; then
 * a code already held or fetched is checked, and a new one is requested only if that one can't be
 * used. Both ways end in ShowTransferCode.
 */
#include "screens/menu/UIAccountSetting.h"

#include "engine/Image.h"
#include "engine/Label.h"
#include "engine/SceneObject.h"
#include "engine/UIElement.h"
#include "game/GameManagerAccount.h"
#include "game/GameManagerBattle.h"
#include "game/GameManagerClock.h"
#include "game/GameManagerFlow.h"
#include "game/GameManagerRequests.h"
#include "layouts/Menu/AccountSetting.h"
#include "layouts/Menu/AccountTab.h"
#include "layouts/Menu/Option.h"
#include "screens/menu/PlayersTime.h"
#include "server/client/ClientData.h"
#include "server/client/NetworkManager.h"
#include "tables/GameText.h"
#include "tables/Localization.h"
#include "ui/Confirmation.h"
#include "ui/Popup.h"

namespace sorvane {

using layouts::Menu::AccountSetting, layouts::Menu::AccountTab, layouts::Menu::Option;

namespace {

constexpr SocialPlatformEnum kPlatforms[] = {SocialPlatformEnum::FACEBOOK, SocialPlatformEnum::GOOGLEPLAY, SocialPlatformEnum::APPLEID};

}  // namespace

void UIAccountSetting::OnSceneLoad() {
    Layer = UILayer::UICommon;
    Panel->On(AccountSetting::Close, [this] { LayerControl->ClosePage(this); });
    Panel->On(AccountSetting::ClearData, [this] { ClearAccountData(); });
    for (const SocialPlatformEnum platform : kPlatforms) TabOf(platform).On(AccountTab::Choose, [=, this] { OnSocialTabHit(platform); });
    Panel[AccountSetting::TransferCode].On(Option::Choose, [this] { GetNewTransferCode(); });
    // Hidden after the loop above has wired it like the others. SetSocialTab switches only the
    // mark inside the tab, so nothing here brings it back.
    Panel[AccountSetting::Apple].Object().SetShown(false);
}

void UIAccountSetting::StartAccountSettingPanel() {
    for (const SocialPlatformEnum platform : kPlatforms) SetSocialTab(platform);
    // Asked at each opening, so the option follows the setting without the scene being loaded
    // again.
    Panel[AccountSetting::TransferCode].Object().SetShown(GameManagerAccount::IsTransferCodeOn());
    LayerControl->OpenPopUpPage(*this);
}

// ---- other platforms ----

UIElement& UIAccountSetting::TabOf(SocialPlatformEnum platform) const {
    using enum SocialPlatformEnum;
    // Whatever isn't the first or second platform gets Apple's tab, so a new entry in kPlatforms
    // needs its own case here.
    return Panel[platform == FACEBOOK ? AccountSetting::Facebook : platform == GOOGLEPLAY ? AccountSetting::Google : AccountSetting::Apple];
}

void UIAccountSetting::SetSocialTab(SocialPlatformEnum socialPlatform) {
    const bool isBound = GameManagerAccount::IsSocialPlatformBinded(socialPlatform);
    UIElement& tab = TabOf(socialPlatform);
    tab[AccountTab::Bound].Object().SetShown(isBound);
    // Apple's tab gets no caption; the key built below knows just the other two platforms.
    if (socialPlatform == SocialPlatformEnum::APPLEID) return;
    // The key is put together from platform and state: Google unbound gives
    // "Account_Google_BindOption", Facebook bound gives "Account_FB_UnbindOption".
    const std::string name = socialPlatform == SocialPlatformEnum::FACEBOOK ? "FB" : "Google";
    tab[AccountTab::Caption].SetText(Localization::Get("Account_" + name + (isBound ? "_UnbindOption" : "_BindOption")));
}

void UIAccountSetting::OnSocialTabHit(SocialPlatformEnum platform) {
    // Shared by both directions. The tab is redrawn before the message, so it already shows the
    // new state behind it.
    const auto report = [=, this](const std::string& text) {
        return WhileHere([=, this] {
            SetSocialTab(platform);
            Popup::PopupMessage("", text);
        });
    };
    // The same tap binds or unbinds, depending on the state at that moment.
    if (GameManagerAccount::IsSocialPlatformBinded(platform))
        return GameManagerAccount::Instance->UnBindSocialPlatfrom(platform, report(Localization::Get("解除綁定成功")),
                                                                  GameManagerRequests::FailMessage("Account_SocialUnbindFail"));
    GameManagerAccount::Instance->BindAccount(platform, report(Localization::Format("{0}綁定成功", {Name(platform)})),
                                              [](const std::string& failure) {
                                                  Popup::PopupMessage(Localization::Get(LocalizationKeys::AlertTitle_GeneralError),
                                                                      Localization::Get("Account_SocialBindFail") + "\n" + failure);
                                              });
}

// ---- the transfer code. It opens the account, so no log line ever holds it ----

void UIAccountSetting::GetNewTransferCode() {
    Confirmation::StartConfirmationWindow(
        "", Localization::Get("Account_TransferCodeGuide"), [this] { GetTransferCodeAction(); }, {},
        Localization::Get("Account_ConfirmGetTranscodeCode"), {}, {}, true);
}

void UIAccountSetting::GetTransferCodeAction() {
    // A code already held saves the request. It may have run out since, so it takes the same check
    // as one just fetched.
    if (Server().dbtransfercode) return TransferCodeValidityCheck();
    GameManagerAccount::Instance->GetExistingTranferCode(WhileHere([this] { TransferCodeValidityCheck(); }),
                                                         GameManagerRequests::FailMessage(""));
}

void UIAccountSetting::TransferCodeValidityCheck() {
    const std::optional<dbTransferCode>& code = Server().dbtransfercode;
    // The test for a missing code must stay first, as the others look into it. A code counts as
    // run out from its very moment on by the server's clock: one that ends at 12:00 is replaced at
    // 12:00.
    if (!code || code->TransferCode.empty() || code->Used >= 1 || code->ExpireDate <= GameManagerClock::ServerTimeRef())
        GetNewCode();
    else
        ShowTransferCode(code->TransferCode, code->ExpireDate);
}

void UIAccountSetting::GetNewCode() {
    // The new code is shown without another validity check, so the two methods can't call each
    // other in a circle. ShowTransferCode is static and needs no page.
    GameManagerAccount::Instance->GetNewTransferCode(
        ShowTransferCode, [](APIRequestFunc func, APIError error) { Popup::PopupMessage("", GameText::APIFuncError(func, error)); });
}

void UIAccountSetting::ShowTransferCode(const std::string& code, DateTime date) {
    // The time left is measured against the server's clock, as the date is the server's; the cast
    // drops fractions, so 3599.8 becomes 3599. The last line of the text gives the same moment on
    // the player's own clock.
    const double seconds = (date - GameManagerClock::ServerTimeRef()).TotalSeconds();
    Popup::PopupMessage(Localization::Get("Account_YourTransferCode"),
                        "<size=50>" + code + "</size>\n<color=red>" + Localization::Get("Account_TransferCodeNote") + "</color>\n\n" +
                            Localization::Get("Account_TransferCodeExpiration") + GameText::SecondsToTimeString(static_cast<int>(seconds)) +
                            "\n" + Localization::Format("Account_TransferCodeUntil", {PlayersTime(date)}));
}

void UIAccountSetting::ClearAccountData() {
    Confirmation::StartConfirmationWindow("", "<color=red>" + Localization::Get("Account_ClearAccountDataWarning") + "</color>", [this] {
        // Runs only after the player confirms. The login screen comes last, so that the battle
        // session, its count of attempts and the user data are already reset when it starts.
        LayerControl->ClosePage(this);
        GameManagerBattle::Instance->DeleteBattleSession();
        GameManagerBattle::Instance->ResetResumeBattleAttempCount();
        NetworkManager::Instance->setUserData(-1, "", "", true);
        GameManagerFlow::Instance->ForceReturnLoginScreen();
    });
}

}  // namespace sorvane
