/*
 * Shows a news page in a web view inside a pop-up and hands control back through the exit action
 * once the page closes. A link in the page closes it first and is then followed, in the browser or
 * in another application. The player's wish to skip the page for today is read from the toggle in
 * mClose and saved as the date, which IsSkippedToday compares with the current one.
 */
#include "ui/GameAnnoucement.h"

#include <algorithm>

#include "assets/UISoundPlayer.h"
#include "engine/Device.h"
#include "engine/Engine.h"
#include "engine/Toggle.h"
#include "engine/services/Services.h"
#include "foundation/DateTime.h"
#include "layouts/Dialogs/GameAnnoucement.h"
#include "tables/Localization.h"
#include "ui/Popup.h"
#include "ui/TextPage.h"
#include "ui/Widgets.h"

namespace sorvane {

using Parts = layouts::Dialogs::GameAnnoucement;

namespace {

constexpr const char* kSkipSetting = "AnnoucementSkip";

std::string Today() { return TheEngine().Clock.LocalNow().ToText().substr(0, 10); }

std::string DefaultAnnoucementURL() {
    const std::string language = Localization::Current()->Language();
    // Every language other than these two gets the plain folder.
    const char* folder = language == "CN" ? "News_cn" : language == "EN" ? "News_en" : "News";
    return TheEngine().Settings.GetString("WebAddress", "https://www.example.com") + "/Sorvane2Web/" + folder + "/index2.html";
}

bool IsWebAddress(std::string_view address) { return address.starts_with("https://") || address.starts_with("http://"); }

// A page may send the player to the web, and to the social network's own application.
bool IsAppAddress(std::string_view address) { return address.starts_with("fb://") || IsWebAddress(address); }

void OpenWebAddress(const std::string& address) {
    if (IsWebAddress(address)) Popup::OpenLink(address);
}

// The first of several equal names counts. A missing one gives an empty string, which the address
// checks turn down, so that nothing is opened.
std::string ArgumentOf(const std::vector<std::pair<std::string, std::string>>& arguments, std::string_view name) {
    const auto found = std::ranges::find(arguments, name, &std::pair<std::string, std::string>::first);
    return found != arguments.end() ? found->second : std::string();
}

}  // namespace

// Defined here because the header only declares WebView, and unique_ptr needs the whole type to
// delete it.
GameAnnoucement::GameAnnoucement() = default;
GameAnnoucement::~GameAnnoucement() = default;

void GameAnnoucement::OnSceneLoad() {
    Layer = UILayer::UICommon;
    Panel->On(Parts::Close, [this] {
        UISoundPlayer::Play(UISound::PanelFullExit);
        OnExitAnnoucement();
    });
}

void GameAnnoucement::StartAnnoucment(Done onExit, bool skipTodayState) {
    // With no page to show, the exit action runs at once and the caller's flow goes on.
    if (!Instance) return Run(std::move(onExit));
    Instance->exitAction_ = std::move(onExit);
    LayerControl->OpenPopUpPage(*Instance);
    Instance->SkipToday().SetOn(skipTodayState);
    Instance->CreateWebView(DefaultAnnoucementURL());
}

// "NoSkip" never equals a date, so a setting that was never saved and one that was declined both
// give false.
bool GameAnnoucement::IsSkippedToday() { return TheEngine().Settings.GetString(kSkipSetting, "NoSkip") == Today(); }

Toggle& GameAnnoucement::SkipToday() const { return *Panel[Parts::SkipToday].Get<Toggle>(); }

void GameAnnoucement::CreateWebView(const std::string& webViewURL) {
    DestroyWebView();
    if (TheEngine().Device.Platform == DevicePlatform::Other)
        webView_ = std::make_unique<TextPage>(*Panel);
    else
        webView_ = TheEngine().Services.Web->Open(Panel[Parts::Page]);
    webView_->CleanCache();
    // The handlers are set before Load, so that nothing the page sends early is lost.
    webView_->OnLink = [this](const std::string& path, const Arguments& arguments) { OnMessageReceived(path, arguments); };
    webView_->OnCloseRequest = [this] {
        OnExitAnnoucement();
        return true;
    };
    webView_->Load(webViewURL);
    webView_->Show();
}

// At the end of the frame: the view itself may be what asks for it.
void GameAnnoucement::DestroyWebView() {
    // Moving empties webView_ at once while the view lives on in the posted function. A second
    // call, as from OnExitAnnoucement and then mClose, finds nothing left to do.
    if (webView_) TheEngine().Post([view = std::shared_ptr<WebView>(std::move(webView_))] {});
}

void GameAnnoucement::OnMessageReceived(const std::string& path, const Arguments& arguments) {
    const Arguments kept = arguments;  // they may go with the view
    const std::string action = path;
    // Whatever the link says, the page closes; an action that isn't known here does no more than
    // that.
    OnExitAnnoucement();
    if (action == "openurl") OpenWebAddress(ArgumentOf(kept, "key"));
    if (action != "openfb") return;
    // An earlier attempt may still be waiting out its second and would open its own browser page
    // as well.
    openAppTask_.Stop();
    openAppTask_ = StartTask(OpenFacebookApp(kept));
}

// The application's own link first; if nothing takes over within a second, the page in the browser.
Task GameAnnoucement::OpenFacebookApp(Arguments args) {
    const DevicePlatform platform = TheEngine().Device.Platform;
    const std::string link = platform == DevicePlatform::Android  ? ArgumentOf(args, "androidurl")
                             : platform == DevicePlatform::IPhone ? ArgumentOf(args, "iosurl")
                                                                  : std::string();
    // Cleared before the link is opened, since the pause that it watches for may come from then
    // on.
    pausedSinceOpening_ = false;
    if (IsAppAddress(link) && TheEngine().Device.OpenAddress(link)) {
        co_await RealSeconds(1);
        if (pausedSinceOpening_) co_return;
    }
    OpenWebAddress(ArgumentOf(args, "fullurl"));
}

// Only ever sets the flag: when the player leaves and returns within the second, the later false
// doesn't wipe out the true.
void GameAnnoucement::OnPaused(bool paused) { pausedSinceOpening_ |= paused; }

void GameAnnoucement::OnExitAnnoucement() {
    DestroyWebView();
    LayerControl->ClosePage(this);
}

void GameAnnoucement::mClose() {
    DestroyWebView();
    // Saved on closing, not when the toggle changes; with the toggle off, an earlier skip is
    // overwritten.
    TheEngine().Settings.Set(kSkipSetting, SkipToday().IsOn() ? Today() : "NoSkip");
    ShowPanel(false);
    RunOnce(exitAction_);
}

// Drops the exit action without running it and leaves the saved skip setting as it was.
void GameAnnoucement::ForceQuit() {
    DestroyWebView();
    ShowPanel(false);
    exitAction_ = nullptr;
}

}  // namespace sorvane
