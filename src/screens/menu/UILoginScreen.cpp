/*
 * Shows the title screen and sends its buttons to the login, the account options, the language
 * choice and the news. OnSceneLoad wires the buttons and puts up the cover; StartLoginScreen later
 * lifts it and fills in the account. The name and id are kept in two fields so that ShowNames can
 * write them again when the language changes. Start goes through StartWithAccount, and a new
 * account passes a language check before its name is asked for.
 */
#include "screens/menu/UILoginScreen.h"

#include "assets/BGMPlayer.h"
#include "assets/UISoundPlayer.h"
#include "engine/Device.h"
#include "engine/Engine.h"
#include "engine/Label.h"
#include "engine/SceneObject.h"
#include "engine/UIElement.h"
#include "game/GameManagerAccount.h"
#include "game/GameManagerFlow.h"
#include "game/GameManagerLanguage.h"
#include "layouts/Menu/Login.h"
#include "model/BGMTrack.h"
#include "screens/common/UILanguageOption.h"
#include "screens/common/UITopPanel.h"
#include "screens/menu/UILoginOptions.h"
#include "screens/menu/UIStartMenu.h"
#include "tables/Localization.h"
#include "ui/GameAnnoucement.h"
#include "ui/LoadPanel.h"
#include "ui/TextInput.h"

namespace sorvane {

using layouts::Menu::Login;

void UILoginScreen::OnSceneLoad() {
    Layer = UILayer::Appicatlion;
    Panel->On(Login::Begin, [] { UILoginOptions::Instance->StartLoginOptions(); });
    Panel->On(Login::Start, [this] {
        UISoundPlayer::Play(UISound::StartGame);
        StartWithAccount();
    });
    Panel->On(Login::OpenAccount, [] {
        UISoundPlayer::Play(UISound::PanelMidStart);
        UILoginOptions::Instance->StartLoginOptions(Localization::Get("Login_AccountSetting"));
    });
    Panel->On(Login::ChooseLanguage,
              [this] { UILanguageOption::Instance->StartLanguageSettings(WhileHere([this] { OnLocalize(); }), false); });
    Panel->On(Login::ShowNews, [] {
        UISoundPlayer::Play(UISound::GeneralButton);
        GameAnnoucement::StartAnnoucment({}, GameManagerAccount::SkipAnnoucementToday());
    });
    // A cover until the game has found its server.
    ShowPanel(true);
}

void UILoginScreen::StartLoginScreen(const std::string& userName, const std::string& accountID, bool callFromSystem) {
    BGMPlayer::PlayBGMTrack(BGMTrack::StartMenu, true, false);
    LoadPanel::OnLoadingEnd();
    Panel[Login::Cover].SetShown(false);
    Panel[Login::Version].SetText("ver. " + TheEngine().Device.AppVersion);
    // Both ways of having no account end in two empty strings: "Ann" with "-1" leaves the labels
    // blank and shows Newcomer, while "Ann" with "57" shows Known.
    const bool isKnown = !accountID.empty() && accountID != "-1";
    SetLoginPanelLabels(isKnown ? userName : "", isKnown ? accountID : "");
    Panel[Login::Newcomer].SetShown(!isKnown);
    Panel[Login::Known].SetShown(isKnown);
    mShow();
    if (!callFromSystem) LayerControl->OpenPage(nullptr, false, false, *this);
}

// The fields are set before ShowNames, which reads them and not the arguments.
void UILoginScreen::SetLoginPanelLabels(const std::string& userName, const std::string& accountID) {
    _UserName = userName;
    accountID_ = accountID;
    ShowNames();
}

void UILoginScreen::ShowNames() {
    // The id decides for both lines: a name that comes without an id isn't shown.
    Panel[Login::Name].SetText(accountID_.empty() ? "" : Localization::Get("AccountNameLabel") + _UserName);
    Panel[Login::ID].SetText(accountID_.empty() ? "" : "UID: " + accountID_);
}

void UILoginScreen::OnLocalize() { ShowNames(); }

void UILoginScreen::mShow() {
    ShowPanel(true);
    if (UITopPanel::Instance) UITopPanel::Instance->SetTopPanelMode(TopPanelMode::Hide);
}

void UILoginScreen::ForceQuit() {
    UIControl::ForceQuit();
    if (LayerControl) LayerControl->ForceRemovePageFromCache(*this);
}

void UILoginScreen::StartWithAccount() { GameManagerFlow::Instance->StartGameLogin(); }

void UILoginScreen::StartNewAccount() {
    // Without a language choice, the registration waits as the action of the language panel and
    // goes on from there.
    if (GameManagerLanguage::HasLanguageSettings())
        StartAccountCreation();
    else
        UILanguageOption::Instance->StartLanguageSettingsNewAccount([this] { StartAccountCreation(); });
}

void UILoginScreen::StartAccountCreation() {
    TextInput::StartTextInputPanel(
        Localization::Get("AccountCreateLabel"), Localization::Get("AccountRegister_Instructions"),
        Localization::Get("AccountRegister_NameHint"),
        [](const std::string& name) { GameManagerAccount::Instance->StartNewAccountRegistration(name); }, true);
}

void UILoginScreen::ReenterStartMenu(Done nextAction) {
    // The action is handed over before the login starts, so that the start menu has it when it
    // loads. Without a start menu instance it is dropped, and the login starts all the same.
    if (UIStartMenu::Instance) UIStartMenu::Instance->SetOnStartMenuLoadAction(std::move(nextAction));
    StartWithAccount();
}

}  // namespace sorvane
