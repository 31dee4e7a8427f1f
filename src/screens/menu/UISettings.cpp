/*
 * Fills the settings page from the stored values, applies what the player changes and writes it
 * back on closing. OnSceneLoad wires the buttons, and StartSettingPanel loads the sliders each
 * time the page is opened. From then on the sliders hold the current state: volumes go straight to
 * AudioManager, while the note time waits on its slider until ExitSettingPanel stores it. Notes
 * use two mirrored scales, the time on the slider and the speed, which is NoteMax less that time.
 * The other handlers lead to further pages, links or the login screen.
 */
#include "screens/menu/UISettings.h"

#include "assets/AudioManager.h"
#include "assets/UISoundPlayer.h"
#include "engine/Device.h"
#include "engine/Engine.h"
#include "engine/Image.h"
#include "engine/Label.h"
#include "engine/SceneObject.h"
#include "engine/Slider.h"
#include "engine/UIElement.h"
#include "foundation/NumberText.h"
#include "game/GameManagerAccount.h"
#include "game/GameManagerFlow.h"
#include "layouts/Menu/Settings.h"
#include "screens/common/UILanguageOption.h"
#include "screens/common/UITopPanel.h"
#include "screens/menu/UIAccountSetting.h"
#include "screens/menu/UILoginGift.h"
#include "screens/menu/UIRepCharSelection.h"
#include "server/client/ClientData.h"
#include "server/records/ServerData.h"
#include "tables/GameText.h"
#include "tables/Localization.h"
#include "ui/GameAnnoucement.h"
#include "ui/Popup.h"
#include "ui/SlideShow.h"
#include "ui/UINotification.h"

namespace sorvane {

using Parts = layouts::Menu::Settings;

namespace {

// Seconds that a note stays; the player sees it as a speed, the rest to the longest.
constexpr float NoteMax = 4;

// With nothing stored the time is 1.5, so the speed value is 4 - 1.5 = 2.5, which GetNoteSpeed
// calls Medium.
float StoredNoteTime() { return TheEngine().Settings.GetFloat("Notification", 1.5f); }

// The handler keeps the bare pointer, so the key must outlive the button; the string literals
// passed in OnSceneLoad do.
Done OpenLink(const char* key) {
    return [key] {
        UISoundPlayer::Play(UISound::GeneralButton);
        Popup::OpenLink(key);
    };
}

}  // namespace

void UISettings::OnSceneLoad() {
    Layer = UILayer::StartMenuSubPages;
    // The range keeps NoteMax - Value() between 0 and 4, so a speed taken from the slider is never
    // negative and never None.
    Panel[Parts::NoteTime].SetRange(0, NoteMax);
    // Gives the first drag something to compare with. Left at -1, the old speed would be None and
    // even a tiny move would bring up a note.
    LastNoteSpeedValue = NoteMax - StoredNoteTime();
    Panel->On(Parts::Back, [this] { LayerControl->ClosePage(this); });
    Panel->On(Parts::Help, [] { SlideShow::StartSlideShowByID(HelpPage::Settings); });
    Panel->On(Parts::SetSound, [this] {
        // The volume is set before the click plays, so the click is heard at the new loudness.
        AudioManager::SetVolumeSFX(Panel[Parts::Sound].Value());
        UISoundPlayer::Play(UISound::GeneralButton);
    });
    Panel->On(Parts::SetMusic, [this] { AudioManager::SetVolumeBGM(Panel[Parts::Music].Value()); });
    Panel->On(Parts::SetNoteTime, [this] { OnNotifySpeedSliderChange(); });
    Panel->On(Parts::OpenAccount, [] {
        UISoundPlayer::Play(UISound::GeneralButton);
        UIAccountSetting::Instance->StartAccountSettingPanel();
    });
    Panel->On(Parts::ChooseLanguage, [this] { StartLanguageOption(); });
    Panel->On(Parts::ShowLoginGifts, [this] { ShowLoginRewards(); });
    Panel->On(Parts::ChooseRepresentative, [] { UIRepCharSelection::Instance->StartRepCharSelection(); });
    Panel->On(Parts::ShowNews, [] {
        UISoundPlayer::Play(UISound::GeneralButton);
        GameAnnoucement::StartAnnoucment({}, GameManagerAccount::SkipAnnoucementToday());
    });
    Panel->On(Parts::OpenSocialPage, OpenLink("Link_SocialPage"));
    Panel->On(Parts::ContactUs, OpenLink("Link_Feedback"));
    Panel->On(Parts::OpenAgreement, OpenLink("Link_UserAgreement"));
    Panel->On(Parts::ReturnToTitle, [this] { ReturnToLoginScreen(); });
}

void UISettings::StartSettingPanel(bool isCombatMode) {
    UISoundPlayer::Play(UISound::GeneralButton);
    const int player = Server().playerInfo.PLY_ID;
    Panel[Parts::PlayerID].SetText(player > 0 ? ToText(player) : Localization::Get("Settings_NoAccount"));
    Panel[Parts::Version].SetText("ver. " + TheEngine().Device.AppVersion);
    Panel[Parts::Sound].SetValue(AudioManager::StoredVolumeSFX());
    Panel[Parts::Music].SetValue(AudioManager::StoredVolumeBGM());
    Panel[Parts::NoteTime].SetValue(StoredNoteTime());
    // Called only to fill the speed bar; the speed it returns is not needed here.
    GetNoteSpeed(NoteMax - StoredNoteTime());
    ResumeGameAudio();
    ShowPanel(true);
    LayerControl->OpenPopUpPage(*this);
    if (UITopPanel::Instance)
        UITopPanel::Instance->SetTopPanelMode(TopPanelMode::SystemPanels,
                                              isCombatMode ? SystemPanelType::CombatSettings : SystemPanelType::Settings);
}

// ---- how fast notes come and go ----

void UISettings::OnNotifySpeedSliderChange() {
    // Both calls also fill the speed bar, so the one for the new value has to come last. Dragging
    // the time from 1.5 to 1 moves the value from 2.5 to 3, Medium to Fast, and a note announces
    // it; from 1.5 to 1.4 it stays Medium and nothing is said.
    const NoteSpeed before = GetNoteSpeed(LastNoteSpeedValue);
    LastNoteSpeedValue = NoteMax - Panel[Parts::NoteTime].Value();
    const NoteSpeed now = GetNoteSpeed(LastNoteSpeedValue);
    if (now != before && now != NoteSpeed::None) UINotification::AddNoficationRequest(Localization::Get("Settings_NoteSpeed" + Name(now)));
}

// Takes the speed value, not the time, and fills the bar as well as naming the speed. With NoteMax
// at 4, above 2.8 is Fast, above 1.6 is Medium and the rest down to 0 is Slow; below 0, as in the
// initial -1, is None.
UISettings::NoteSpeed UISettings::GetNoteSpeed(float value) {
    Panel[Parts::NoteSpeed].SetFill(value / NoteMax);
    if (value > 0.7f * NoteMax) return NoteSpeed::Fast;
    if (value > 0.4f * NoteMax) return NoteSpeed::Medium;
    return value >= 0 ? NoteSpeed::Slow : NoteSpeed::None;
}

// ---- closing ----

void UISettings::StoreVolumes() {
    TheEngine().Settings.Set("Vol_SFX", Panel[Parts::Sound].Value());
    TheEngine().Settings.Set("Vol_BGM", Panel[Parts::Music].Value());
}

void UISettings::ExitSettingPanel() {
    // More than one path leads here, the language choice and mClose among them. A panel already
    // hidden neither plays the sound nor stores its values again.
    if (!IsPanelShown()) return;
    UISoundPlayer::Play(UISound::PanelFullExit);
    ShowPanel(false);
    StoreVolumes();
    // The time is stored, not the speed, because StoredNoteTime reads it back as a time.
    TheEngine().Settings.Set("Notification", Panel[Parts::NoteTime].Value());
}

void UISettings::mClose() {
    ExitSettingPanel();
    if (UITopPanel::Instance) UITopPanel::Instance->OnClickReturnBtn(nullptr);
}

void UISettings::ReturnToLoginScreen() {
    UISoundPlayer::Play(UISound::GeneralButton);
    LayerControl->ClosePage(this);
    GameManagerFlow::Instance->ForceReturnLoginScreen();
}

// ---- what leads elsewhere ----

void UISettings::ShowLoginRewards() {
    UISoundPlayer::Play(UISound::GeneralButton);
    GameManagerAccount::Instance->GetLoginGiftData(
        [](const auto& schedules, const auto& progress) { UILoginGift::Instance->StartLoginGiftPanel(schedules, progress, {}); },
        [](APIRequestFunc func, APIError error) {
            // The general text comes first, then on a new line which request failed and why.
            Popup::PopupMessage("", Localization::Get("MissingData") + "\n" + GameText::APIFuncError(func, error));
        });
}

void UISettings::StartLanguageOption() {
    UILanguageOption::Instance->StartLanguageSettings(WhileHere([this] { ExitSettingPanel(); }), true);
}

void UISettings::PauseGameAudio() { AudioManager::PauseGameAudio(); }
void UISettings::ResumeGameAudio() { AudioManager::ResumeGameAudio(); }

void UISettings::ToggleAnimFrameRate() {
    constexpr const char* kKey = "DefaultAnimFrameRate";  // 0 is the usual one
    TheEngine().Settings.Set(kKey, TheEngine().Settings.GetInt(kKey, 1) == 0 ? 1 : 0);
    Popup::PopupMessage("", Localization::Get("請重啟遊戲以應用新設定"));
}

}  // namespace sorvane
