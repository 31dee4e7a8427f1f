/*
 * Offers the ways to log in on this device and clears what it holds. Through another platform, the
 * player's identity there is fetched first and then the account that belongs to it. If there is
 * one, he confirms it and TakeOver stores it and logs in; if there is none, he may register a new
 * one that is bound at once. These steps run in callbacks, so a SocialUser is handed on by value
 * from one to the next. IsBusy keeps the page open while the platform and the first lookup are
 * awaited.
 */
#include "screens/menu/UILoginOptions.h"

#include "assets/UISoundPlayer.h"
#include "engine/Device.h"
#include "engine/Engine.h"
#include "engine/Label.h"
#include "engine/SceneObject.h"
#include "engine/UIElement.h"
#include "foundation/NumberText.h"
#include "game/GameManagerAccount.h"
#include "game/GameManagerBattle.h"
#include "game/GameManagerFlow.h"
#include "game/GameManagerRequests.h"
#include "game/GameManagerTables.h"
#include "layouts/Menu/LoginOptions.h"
#include "layouts/Menu/Option.h"
#include "model/APIError.h"
#include "screens/menu/UILoginScreen.h"
#include "server/client/NetworkManager.h"
#include "tables/GameText.h"
#include "tables/Localization.h"
#include "ui/Confirmation.h"
#include "ui/Popup.h"
#include "ui/TextInput.h"
#include "ui/UINotification.h"

namespace sorvane {

using layouts::Menu::LoginOptions, layouts::Menu::Option;

namespace {

// ClearData stores -1 as the user's id, so that text means no account just as an empty one does.
bool HasAccount() {
    const std::string& id = NetworkManager::Instance->user_id();
    return !id.empty() && id != "-1";
}

std::string Warning(const char* key) { return "<color=red>" + Localization::Get(key) + "</color>"; }

}  // namespace

void UILoginOptions::OnSceneLoad() {
    Layer = UILayer::UICommon;
    Panel->On(LoginOptions::Close, [this] {
        UISoundPlayer::Play(UISound::GeneralButton);
        LayerControl->ClosePage(this);
    });
    // Gives the options a common handler that plays the sound before the action. The inner
    // function copies both, as it outlives this call.
    const auto on = [this](Slot<UIElement> option, Done action, UISound sound = UISound::GeneralButton) {
        Panel[option].On(Option::Choose, [=] {
            UISoundPlayer::Play(sound);
            action();
        });
    };
    using P = SocialPlatformEnum;
    on(LoginOptions::Facebook, [this] { TrySocialPlatform(P::FACEBOOK, "LoginOption_TryFacebookLogin"); });
    on(LoginOptions::GooglePlay, [this] { TrySocialPlatform(P::GOOGLEPLAY, "LoginOption_TryGooglePlayLogin"); });
    on(LoginOptions::AppleID, [this] { TrySocialPlatform(P::APPLEID, "LoginOption_TryAppleIDLogin"); });
    on(LoginOptions::Guest, [this] { GuestLogin(); });
    on(LoginOptions::ClearAccount, [this] { ClearData(); });
    on(LoginOptions::TransferCode, [this] { PromptTransferCodeInput(); });
    on(
        LoginOptions::ClearGameData, [this] { ClearLocalGameData(); }, UISound::PanelMidStart);
}

void UILoginOptions::StartLoginOptions(const std::string& header) {
    Panel[LoginOptions::Title].SetText(header.empty() ? Localization::Get("LoginOption_Header") : header);
    // The options depend on the account, which may have changed since the page was last open, so
    // they are set on each opening.
    ShowOptions();
    LayerControl->OpenPopUpPage(*this);
}

void UILoginOptions::ShowOptions() {
    const auto show = [this](Slot<UIElement> option, bool isShown) { Panel[option].Object().SetShown(isShown); };
    show(LoginOptions::AppleID, false);
    // Guest and ClearAccount exclude each other, so this has to run again whenever the stored user
    // changes while the page is open. Options not named here stay as the layout has them.
    show(LoginOptions::Guest, !HasAccount());
    show(LoginOptions::ClearAccount, HasAccount());
    show(LoginOptions::TransferCode, GameManagerAccount::IsTransferCodeOn());
}

// ---- through another platform ----

void UILoginOptions::TrySocialPlatform(SocialPlatformEnum platform, const char* question) {
    // The platform isn't asked before the player agrees.
    Confirmation::StartConfirmationWindow("", Localization::Get(question), [=, this] { LoginViaSocialPlatform(platform); });
}

void UILoginOptions::LoginViaSocialPlatform(SocialPlatformEnum socialPlatform) {
    // Ends in ConfirmLoginInfo, in OnNoLoginInfo or in the failure action below. Another way out
    // of this request would have to reset it too, or the page could no longer be closed.
    IsBusy = true;
    GameManagerAccount::Instance->GetSocialID(
        socialPlatform, WhileHere([=, this](const std::string& id, const std::string& token, const std::string& code) {
            const SocialUser user{socialPlatform, id, token, code};
            // This first request passes false and only finds out which account belongs to the
            // user. The one that passes true follows in ConfirmLoginInfo, after the player has
            // agreed.
            GameManagerAccount::Instance->GetLoginInfoViaSocialPlatfrom(
                socialPlatform, id, WhileHere([=, this](const dbLoginInfo& info, auto&&...) { ConfirmLoginInfo(info, user); }),
                WhileHere([=, this](APIRequestFunc func, APIError error) { OnNoLoginInfo(user, func, error); }), false, token, code);
        }),
        WhileHere([this](const std::string& failure) {
            IsBusy = false;
            Popup::PopupMessage("", failure);
        }));
}

void UILoginOptions::ConfirmLoginInfo(const dbLoginInfo& loginInfo, const SocialUser& user) {
    // From here on the player is asked and no longer the server, so the page may be closed again.
    IsBusy = false;
    // Name and UID are both shown, so that the player can tell which account he is about to enter.
    const std::string question = Localization::Get("LoginOption_LoginConfirmation") + "\n" + Localization::Get("LoginOption_AccountName") +
                                 loginInfo.PLY_Name + "\nUID: " + ToText(loginInfo.PLY_ID);
    // The account is requested again, and TakeOver works with that second answer. The first serves
    // just for the question.
    const Done logIn = [=, this] {
        GameManagerAccount::Instance->GetLoginInfoViaSocialPlatfrom(
            user.Platform, user.ID, WhileHere([this](const dbLoginInfo& info, auto&&...) { TakeOver(info); }),
            [](APIRequestFunc func, APIError error) {
                Popup::PopupMessage(Localization::Get("LoginOption_SocialLoginFail"), GameText::APIFuncError(func, error));
            },
            true, user.IDToken, user.AuthCode);
    };
    // Declining signs the user out of the platform, so that he doesn't stay signed in there for a
    // login he didn't want.
    Confirmation::StartConfirmationWindow("", question, logIn, [=] { GameManagerAccount::SignOut(user.Platform); });
}

void UILoginOptions::TakeOver(const dbLoginInfo& loginInfo) {
    // A battle kept on this device for the account is dropped along with the count of attempts to
    // resume it, so the login doesn't start from an old one.
    GameManagerBattle::Instance->DeleteBattleSessionOf(loginInfo.PLY_ID);
    GameManagerBattle::Instance->ResetResumeBattleAttempCount();
    // StartGameLogin is given no account, so the user must be stored before it is called.
    NetworkManager::Instance->setUserData(loginInfo.PLY_ID, loginInfo.PLY_Password, loginInfo.PLY_Name, true);
    UILoginScreen::Instance->StartLoginScreen(loginInfo.PLY_Name, ToText(loginInfo.PLY_ID), true);
    LayerControl->ClosePage(this);
    GameManagerFlow::Instance->StartGameLogin();
}

void UILoginOptions::OnNoLoginInfo(const SocialUser& user, APIRequestFunc func, APIError error) {
    IsBusy = false;
    // For old versions the server has no code of its own for a user without an account.
    const bool isOld = TheEngine().Device.AppVersion <= "1.0006";
    // A missing account isn't treated as a failure. The player is offered a new one for this
    // platform user, and if he declines he is signed out there, as in ConfirmLoginInfo.
    if (error == APIError::SocialIdNotExist || (isOld && error == APIError::DataError))
        Confirmation::StartConfirmationWindow(
            "", GameText::InsertValues(Localization::Get("LoginOption_NewAccountQuickBind"), {"\n"}),
            [=, this] { RegisterAccountAndBind(user); }, [=] { GameManagerAccount::SignOut(user.Platform); });
    else
        GameManagerRequests::FailMessage("LoginOption_SocialLoginFail")(func, error);
}

void UILoginOptions::RegisterAccountAndBind(const SocialUser& user) {
    LayerControl->ClosePage(this);
    UISoundPlayer::Play(UISound::GeneralButton);
    // The page is closed by now, so this holds the user but not the page. One request both
    // registers the name and binds the account, and the game login starts only when it succeeds.
    const auto onName = [user](const std::string& name) {
        GameManagerAccount::Instance->RegisterAndBindSocialPlatform(
            name, user.Platform, user.ID, [] { GameManagerFlow::Instance->StartGameLogin(); },
            [](const std::string& failure) { Popup::PopupMessage(Localization::Get(LocalizationKeys::AlertTitle_GeneralError), failure); },
            user.IDToken, user.AuthCode);
    };
    TextInput::StartTextInputPanel(Localization::Get("LoginOption_CreateNewAccount"),
                                   Localization::Get("LoginOption_AccountNameInputGuide"), Localization::Get("AccountRegister_NameHint"),
                                   onName, true);
}

// ---- as a guest, or with a code from another device ----

void UILoginOptions::GuestLogin() {
    // The page is closed first, as the login screen takes over from here.
    LayerControl->ClosePage(this);
    UILoginScreen::Instance->StartNewAccount();
}

void UILoginOptions::PromptTransferCodeInput() {
    // The page stays open behind the input, and the action calls back into it, hence WhileHere.
    TextInput::StartTextInputPanel(Localization::Get("LoginOption_TransferCodeLogin"), Localization::Get("LoginOption_EnterTransferCode"),
                                   Localization::Get("LoginOption_TransferCodePlaceholder"),
                                   WhileHere([this](const std::string& code) { LoginInWithTransferCode(code); }));
}

void UILoginOptions::LoginInWithTransferCode(const std::string& code) {
    // Neither action uses this page, so the answer may come after it has closed. Success doesn't
    // log in directly but goes back to the login screen, which starts afresh with the transferred
    // account.
    GameManagerAccount::Instance->TransferCodeLogin(
        code,
        [] {
            UINotification::AddNoficationRequest(Localization::Get("LoginOption_TransferCodeSuccess"));
            GameManagerFlow::Instance->ForceReturnLoginScreen();
        },
        [](APIRequestFunc func, APIError error) {
            // A busy server has a note of its own, and returning here keeps the general message
            // from appearing as well.
            if (error == APIError::ServerBusy) return GameManagerAccount::Instance->GetServerBusyNote({});
            Popup::PopupMessage("", GameText::APIFuncError(func, error));
        });
}

// ---- what the device holds ----

void UILoginOptions::ClearData() {
    Confirmation::StartConfirmationWindow(Localization::Get("LoginOption_ClearAccount"), Warning("LoginOption_ClearAccountWarning"),
                                          [this] {
                                              // Done while the old user is still stored, since the
                                              // call names no account, unlike
                                              // DeleteBattleSessionOf in TakeOver.
                                              GameManagerBattle::Instance->DeleteBattleSession();
                                              GameManagerBattle::Instance->ResetResumeBattleAttempCount();
                                              UINotification::AddNoficationRequest(Localization::Get("LoginOption_ClearAccountSuccess"));
                                              // With -1 stored, HasAccount turns false, and
                                              // ShowOptions below then offers Guest in place of
                                              // ClearAccount.
                                              NetworkManager::Instance->setUserData(-1, "", "", true);
                                              UILoginScreen::Instance->StartLoginScreen("", "", true);
                                              // Starting the login screen may cover this page,
                                              // which is meant to stay in use, so it is brought
                                              // forward again.
                                              ToFront();
                                              ShowOptions();
                                          });
}

// Deletes the local tables and leaves the stored user alone, so the account on this device
// remains, unlike after ClearData. Declining needs no action, hence the empty one before the
// button's text.
void UILoginOptions::ClearLocalGameData() {
    Confirmation::StartConfirmationWindow(
        "", Warning("LoginOption_PromptReinstall"), [] { GameManagerTables::DeleteLocalDataBase(); }, {},
        Localization::Get("LoginOption_Delete"));
}

}  // namespace sorvane
