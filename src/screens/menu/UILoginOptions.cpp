#include "screens/menu/UILoginOptions.h"

#include "assets/UISoundPlayer.h"
#include "engine/Device.h"
#include "engine/Engine.h"
#include "engine/Label.h"
#include "engine/SceneObject.h"
#include "engine/UIElement.h"
#include "foundation/NumberText.h"
#include "game/GameManager.h"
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

namespace {

// The buttons, in the order of the layout.
enum Option { FBOption, GooglePlayOption, AppleIDOption, GuestOption, ClearLoginDataOption, TransferCodeOption, ClearGameDataOption };

bool HasAccount() {
    const std::string& id = NetworkManager::Instance->user_id();
    return !id.empty() && id != "-1";
}

std::string Yellow(const char* key) { return "<color=yellow>" + Localization::Get(key) + "</color>"; }

}  // namespace

void UILoginOptions::OnSceneLoad() {
    Layer = UILayer::UICommon;
    Panel->AddAction(0, [this](UIElement&) {
        UISoundPlayer::Play(UISound::GeneralButton);
        LayerControl->ClosePage(this);
    });
    const auto bind = [this](Option option, UISound sound, Done action) {
        Panel->SubLists[0][option].SetOnClickAction([=](UIElement&) {
            UISoundPlayer::Play(sound);
            action();
        });
    };
    using P = SocialPlatformEnum;
    bind(FBOption, UISound::GeneralButton, [this] { TrySocialPlatform(P::FACEBOOK, "LoginOption_TryFacebookLogin"); });
    bind(GooglePlayOption, UISound::GeneralButton, [this] { TrySocialPlatform(P::GOOGLEPLAY, "LoginOption_TryGooglePlayLogin"); });
    bind(AppleIDOption, UISound::GeneralButton, [this] { TrySocialPlatform(P::APPLEID, "LoginOption_TryAppleIDLogin"); });
    bind(GuestOption, UISound::GeneralButton, [this] { GuestLogin(); });
    bind(ClearLoginDataOption, UISound::GeneralButton, [this] { ClearData(); });
    bind(TransferCodeOption, UISound::GeneralButton, [this] { PromptTransferCodeInput(); });
    bind(ClearGameDataOption, UISound::PanelMidStart, [this] { ClearLocalGameData(); });
}

void UILoginOptions::StartLoginOptions(const std::string& Header) {
    Panel->Labels[0].SetText(Header);
    ShowOptions();
    LayerControl->OpenPopUpPage(*this);
}

void UILoginOptions::ShowOptions() {
    const auto show = [this](Option option, bool isShown) { Panel->SubLists[0][option].Object().SetShown(isShown); };
    show(AppleIDOption, false);
    show(GuestOption, !HasAccount());
    show(ClearLoginDataOption, HasAccount());
    show(TransferCodeOption, GameManager::IsTransferCodeOn());
}

// ---- through another platform ----

void UILoginOptions::TrySocialPlatform(SocialPlatformEnum platform, const char* question) {
    Confirmation::StartConfirmationWindow("", Localization::Get(question), [=, this] { LoginViaSocialPlatform(platform); });
}

void UILoginOptions::LoginViaSocialPlatform(SocialPlatformEnum socialPlatform) {
    IsBusy = true;
    GameManager::Instance->GetSocialID(
        socialPlatform, WhileHere([=, this](const std::string& id, const std::string& token, const std::string& code) {
            const SocialUser user{socialPlatform, id, token, code};
            GameManager::Instance->GetLoginInfoViaSocialPlatfrom(
                socialPlatform, id, WhileHere([=, this](const dbLoginInfo& info, auto&&...) { ConfirmLoginInfo(info, user); }),
                WhileHere([=, this](APIRequestFunc func, APIError error) { OnNoLoginInfo(user, func, error); }), false, token, code);
        }),
        WhileHere([this](const std::string& failure) {
            IsBusy = false;
            Popup::PopupMessage("", failure);
        }));
}

void UILoginOptions::ConfirmLoginInfo(const dbLoginInfo& loginInfo, const SocialUser& user) {
    IsBusy = false;
    const std::string question = Localization::Get("LoginOption_LoginConfirmation") + "\n" + Localization::Get("LoginOption_AccountName") +
                                 loginInfo.PLY_Name + "\nUID: " + ToText(loginInfo.PLY_ID);
    Confirmation::StartConfirmationWindow("", question, [=, this] {
        GameManager::Instance->GetLoginInfoViaSocialPlatfrom(
            user.Platform, user.ID, WhileHere([this](const dbLoginInfo& info, auto&&...) { TakeOver(info); }),
            [](APIRequestFunc func, APIError error) {
                Popup::PopupMessage(Localization::Get("LoginOption_SocialLoginFail"), GameText::APIFuncError(func, error));
            },
            true, user.IDToken, user.AuthCode);
    });
}

void UILoginOptions::TakeOver(const dbLoginInfo& loginInfo) {
    GameManager::Instance->DeleteBattleSession();
    GameManager::Instance->ResetResumeBattleAttempCount();
    NetworkManager::Instance->setUserData(loginInfo.PLY_ID, loginInfo.PLY_Password, loginInfo.PLY_Name, true);
    UILoginScreen::Instance->StartLoginScreen(loginInfo.PLY_Name, ToText(loginInfo.PLY_ID), true);
    LayerControl->ClosePage(this);
    GameManager::Instance->StartGameLogin();
}

void UILoginOptions::OnNoLoginInfo(const SocialUser& user, APIRequestFunc func, APIError error) {
    IsBusy = false;
    // For old versions the server has no code of its own for a user without an account.
    const bool isOld = TheEngine().Device.AppVersion <= "1.0006";
    if (error == APIError::SocialIdNotExist || (isOld && error == APIError::DataError))
        Confirmation::StartConfirmationWindow("", GameText::InsertValues(Localization::Get("LoginOption_NewAccountQuickBind"), {"\n"}),
                                              [=, this] { RegisterAccountAndBind(user); });
    else
        GameManager::FailMessage("LoginOption_SocialLoginFail")(func, error);
}

void UILoginOptions::RegisterAccountAndBind(const SocialUser& user) {
    LayerControl->ClosePage(this);
    UISoundPlayer::Play(UISound::GeneralButton);
    const auto onName = [user](const std::string& name) {
        GameManager::Instance->RegisterAndBindSocialPlatform(
            name, user.Platform, user.ID, [] { GameManager::Instance->StartGameLogin(); },
            [](const std::string& failure) { Popup::PopupMessage(Localization::Get(LocalizationKeys::AlertTitle_GeneralError), failure); },
            user.IDToken, user.AuthCode);
    };
    TextInput::StartTextInputPanel(Localization::Get("LoginOption_CreateNewAccount"),
                                   Localization::Get("LoginOption_AccountNameInputGuide"), Localization::Get("AccountRegister_NameHint"),
                                   onName, true);
}

// ---- as a guest, or with a code from another device ----

void UILoginOptions::GuestLogin() {
    LayerControl->ClosePage(this);
    UILoginScreen::Instance->StartNewAccount();
}

void UILoginOptions::PromptTransferCodeInput() {
    TextInput::StartTextInputPanel(Localization::Get("LoginOption_TransferCodeLogin"), Localization::Get("LoginOption_EnterTransferCode"),
                                   Localization::Get("LoginOption_TransferCodePlaceholder"),
                                   WhileHere([this](const std::string& code) { LoginInWithTransferCode(code); }));
}

void UILoginOptions::LoginInWithTransferCode(const std::string& code) {
    GameManager::Instance->TransferCodeLogin(
        code,
        [] {
            UINotification::AddNoficationRequest(Localization::Get("LoginOption_TransferCodeSuccess"));
            GameManager::Instance->ForceReturnLoginScreen();
        },
        [](APIRequestFunc func, APIError error) { Popup::PopupMessage("", GameText::APIFuncError(func, error)); });
}

// ---- what the device holds ----

void UILoginOptions::ClearData() {
    Confirmation::StartConfirmationWindow(Localization::Get("LoginOption_ClearAccount"), Yellow("LoginOption_ClearAccountWarning"), [this] {
        GameManager::Instance->DeleteBattleSession();
        GameManager::Instance->ResetResumeBattleAttempCount();
        UINotification::AddNoficationRequest(Localization::Get("LoginOption_ClearAccountSuccess"));
        NetworkManager::Instance->setUserData(-1, "", "", true);
        UILoginScreen::Instance->StartLoginScreen("", "", true);
        ToFront();
        ShowOptions();
    });
}

void UILoginOptions::ClearLocalGameData() {
    Confirmation::StartConfirmationWindow(
        "", Yellow("LoginOption_PromptReinstall"), [] { GameManager::DeleteLocalDataBase(); }, {}, Localization::Get("LoginOption_Delete"));
}

}  // namespace sorvane
