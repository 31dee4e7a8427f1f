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
#include "game/GameManager.h"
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

namespace {

enum { SFXSlider, BGMSlider, NotifySpeedSlider };

// Seconds that a note stays; the player sees it as a speed, the rest to the longest.
constexpr float NoteMax = 4;

float StoredVolume(const char* key) { return TheEngine().Settings.GetFloat(key, 0.5f); }
float StoredNoteTime() { return TheEngine().Settings.GetFloat("Notification", 1.5f); }

UIElement::Action OpenLink(const char* key) {
    return [key](UIElement&) {
        UISoundPlayer::Play(UISound::GeneralButton);
        TheEngine().Device.OpenAddress(Localization::Get(key));
    };
}

}  // namespace

void UISettings::OnSceneLoad() {
    Layer = UILayer::StartMenuSubPages;
    Panel->Sliders[NotifySpeedSlider].SetRange(0, NoteMax);
    LastNoteSpeedValue = NoteMax - StoredNoteTime();
    const auto on = [this](int id, UIElement::Action action) { Panel->AddAction(id, std::move(action)); };
    on(0, [](UIElement&) { SlideShow::StartSlideShowByID(HelpPage::Settings); });
    on(1, [this](UIElement&) {
        AudioManager::SetVolumeSFX(Panel->Sliders[SFXSlider].Value());
        UISoundPlayer::Play(UISound::GeneralButton);
    });
    on(2, [this](UIElement&) { AudioManager::SetVolumeBGM(Panel->Sliders[BGMSlider].Value()); });
    on(3, [this](UIElement&) { OnNotifySpeedSliderChange(); });
    on(4, [](UIElement&) {
        UISoundPlayer::Play(UISound::GeneralButton);
        UIAccountSetting::Instance->StartAccountSettingPanel();
    });
    on(5, [](UIElement&) { UISoundPlayer::Play(UISound::GeneralButton); });
    on(6, OpenLink("Link_SocialPage"));
    on(14, [](UIElement&) { UIRepCharSelection::Instance->StartRepCharSelection(); });
    on(7, OpenLink("Link_Feedback"));
    on(8, OpenLink("Link_UserAgreement"));
    on(9, [this](UIElement&) { ReturnToLoginScreen(); });
    on(10, [](UIElement&) {
        UISoundPlayer::Play(UISound::GeneralButton);
        GameAnnoucement::StartAnnoucment({}, GameManager::SkipAnnoucementToday());
    });
    on(11, [this](UIElement&) { ShowLoginRewards(); });
    on(12, [this](UIElement&) { StartLanguageOption(); });
    on(13, [this](UIElement&) { StartLanguageOption(); });
    on(20, [this](UIElement&) { LayerControl->ClosePage(this); });
}

void UISettings::StartSettingPanel(bool IsCombatMode) {
    UISoundPlayer::Play(UISound::GeneralButton);
    const int player = Server().playerInfo.PLY_ID;
    Panel->Labels[0].SetText(player > 0 ? ToText(player) : Localization::Get("Settings_NoAccount"));
    Panel->Labels[1].SetText("ver. " + TheEngine().Device.AppVersion);
    Panel->Sliders[SFXSlider].SetValue(StoredVolume("Vol_SFX"));
    Panel->Sliders[BGMSlider].SetValue(StoredVolume("Vol_BGM"));
    Panel->Sliders[NotifySpeedSlider].SetValue(StoredNoteTime());
    GetNoteSpeed(NoteMax - StoredNoteTime());
    ResumeGameAudio();
    ShowPanel(true);
    LayerControl->OpenPopUpPage(*this);
    if (UITopPanel::Instance)
        UITopPanel::Instance->SetTopPanelMode(TopPanelMode::SystemPanels,
                                              IsCombatMode ? SystemPanelType::CombatSettings : SystemPanelType::Settings);
}

// ---- how fast notes come and go ----

void UISettings::OnNotifySpeedSliderChange() {
    const NoteSpeed before = GetNoteSpeed(LastNoteSpeedValue);
    LastNoteSpeedValue = NoteMax - Panel->Sliders[NotifySpeedSlider].Value();
    const NoteSpeed now = GetNoteSpeed(LastNoteSpeedValue);
    if (now != before && now != NoteSpeed::None) UINotification::AddNoficationRequest(Localization::Get("Settings_NoteSpeed" + Name(now)));
}

UISettings::NoteSpeed UISettings::GetNoteSpeed(float value) {
    Panel->Images[0].SetFill(value / NoteMax);
    if (value > 0.7f * NoteMax) return NoteSpeed::Fast;
    if (value > 0.4f * NoteMax) return NoteSpeed::Medium;
    return value >= 0 ? NoteSpeed::Slow : NoteSpeed::None;
}

// ---- closing ----

void UISettings::StoreVolumes() {
    TheEngine().Settings.Set("Vol_SFX", Panel->Sliders[SFXSlider].Value());
    TheEngine().Settings.Set("Vol_BGM", Panel->Sliders[BGMSlider].Value());
}

void UISettings::ExitSettingPanel() {
    if (!IsPanelShown()) return;
    UISoundPlayer::Play(UISound::PanelFullExit);
    ShowPanel(false);
    StoreVolumes();
    TheEngine().Settings.Set("Notification", Panel->Sliders[NotifySpeedSlider].Value());
}

void UISettings::mClose() {
    ExitSettingPanel();
    if (UITopPanel::Instance) UITopPanel::Instance->OnClickReturnBtn(nullptr);
}

void UISettings::ReturnToLoginScreen() {
    UISoundPlayer::Play(UISound::GeneralButton);
    LayerControl->ClosePage(this);
    GameManager::Instance->ForceReturnLoginScreen();
}

// ---- what leads elsewhere ----

void UISettings::ShowLoginRewards() {
    UISoundPlayer::Play(UISound::GeneralButton);
    GameManager::Instance->GetLoginGiftData(
        [](const auto& schedules, const auto& progress) { UILoginGift::Instance->StartLoginGiftPanel(schedules, progress, {}); },
        [](APIRequestFunc func, APIError error) {
            Popup::PopupMessage("", Localization::Get("MissingData") + "\n" + GameText::APIFuncError(func, error));
        });
}

void UISettings::StartLanguageOption() {
    UILanguageOption::Instance->StartLanguageSettings(WhileHere([this] { ExitSettingPanel(); }), true);
}

void UISettings::PauseGameAudio() { AudioManager::PauseGameAudio(); }
void UISettings::ResumeGameAudio() { AudioManager::ResumeGameAudio(); }

}  // namespace sorvane
