#include "screens/menu/UIAccountSetting.h"

#include "engine/Image.h"
#include "engine/Label.h"
#include "engine/SceneObject.h"
#include "engine/UIElement.h"
#include "game/GameManager.h"
#include "server/client/ClientData.h"
#include "server/client/NetworkManager.h"
#include "tables/GameText.h"
#include "tables/Localization.h"
#include "ui/Confirmation.h"
#include "ui/Popup.h"

namespace sorvane {

namespace {

// The buttons, in the order of the layout; those of the platforms are one less than their values.
enum { FaceBookTab, GoogleTab, AppleTab, TransferCodeTag = 4 };

const std::vector<SocialPlatformEnum> platforms = {SocialPlatformEnum::FACEBOOK, SocialPlatformEnum::GOOGLEPLAY,
                                                   SocialPlatformEnum::APPLEID};

}  // namespace

void UIAccountSetting::OnSceneLoad() {
    Layer = UILayer::UICommon;
    Panel->AddAction(0, [this](UIElement&) { LayerControl->ClosePage(this); });
    Panel->AddAction(10, [this](UIElement&) { ClearAccountData(); });
    const Slots<UIElement>& tabs = Panel->SubLists[0];
    for (const SocialPlatformEnum platform : platforms)
        tabs[static_cast<int>(platform) - 1].SetOnClickAction([=, this](UIElement&) { OnSocialTabHit(platform); });
    tabs[TransferCodeTag].SetOnClickAction([this](UIElement&) { GetNewTransferCode(); });
    tabs[AppleTab].Object().SetShown(false);
}

void UIAccountSetting::StartAccountSettingPanel() {
    for (const SocialPlatformEnum platform : platforms) SetSocialTab(platform);
    Panel->SubLists[0][TransferCodeTag].Object().SetShown(GameManager::IsTransferCodeOn());
    LayerControl->OpenPopUpPage(*this);
}

// ---- other platforms ----

void UIAccountSetting::SetSocialTab(SocialPlatformEnum socialPlatform) {
    const bool isBound = GameManager::IsSocialPlatformBinded(socialPlatform);
    UIElement& tab = Panel->SubLists[0][static_cast<int>(socialPlatform) - 1];
    tab.Images[0].Object().SetShown(isBound);
    if (socialPlatform == SocialPlatformEnum::APPLEID) return;
    const std::string name = socialPlatform == SocialPlatformEnum::FACEBOOK ? "FB" : "Google";
    tab.Labels[0].SetText(Localization::Get("Account_" + name + (isBound ? "_UnbindOption" : "_BindOption")));
}

void UIAccountSetting::OnSocialTabHit(SocialPlatformEnum platform) {
    const auto report = [=, this](const std::string& text) {
        return WhileHere([=, this] {
            SetSocialTab(platform);
            Popup::PopupMessage("", text);
        });
    };
    if (GameManager::IsSocialPlatformBinded(platform))
        return GameManager::Instance->UnBindSocialPlatfrom(platform, report(Localization::Get("解除綁定成功")),
                                                           GameManager::FailMessage("Account_SocialUnbindFail"));
    GameManager::Instance->BindAccount(platform, report(Localization::Format("{0}綁定成功", {Name(platform)})),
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
    if (Server().dbtransfercode) return TransferCodeValidityCheck();
    GameManager::Instance->GetExistingTranferCode(WhileHere([this] { TransferCodeValidityCheck(); }), GameManager::FailMessage(""));
}

void UIAccountSetting::TransferCodeValidityCheck() {
    const std::optional<dbTransferCode>& code = Server().dbtransfercode;
    if (!code || code->TransferCode.empty() || code->Used >= 1 || code->ExpireDate <= GameManager::ServerTimeRef())
        GetNewCode();
    else
        ShowTransferCode(code->TransferCode, code->ExpireDate);
}

void UIAccountSetting::GetNewCode() {
    GameManager::Instance->GetNewTransferCode(
        ShowTransferCode, [](APIRequestFunc func, APIError error) { Popup::PopupMessage("", GameText::APIFuncError(func, error)); });
}

void UIAccountSetting::ShowTransferCode(const std::string& code, DateTime date) {
    const double seconds = (date - GameManager::ServerTimeRef()).TotalSeconds();
    Popup::PopupMessage(Localization::Get("Account_YourTransferCode"),
                        "<size=50>" + code + "</size>\n<color=yellow>" + Localization::Get("Account_TransferCodeNote") + "</color>\n\n" +
                            Localization::Get("Account_TransferCodeExpiration") + GameText::SecondsToTimeString(static_cast<int>(seconds)));
}

void UIAccountSetting::ClearAccountData() {
    Confirmation::StartConfirmationWindow("", "<color=yellow>" + Localization::Get("Account_ClearAccountDataWarning") + "</color>", [this] {
        LayerControl->ClosePage(this);
        GameManager::Instance->DeleteBattleSession();
        GameManager::Instance->ResetResumeBattleAttempCount();
        NetworkManager::Instance->setUserData(-1, "", "", true);
        GameManager::Instance->ForceReturnLoginScreen();
    });
}

}  // namespace sorvane
