#include "screens/common/UILanguageOption.h"

#include "assets/UISoundPlayer.h"
#include "engine/Button.h"
#include "engine/Image.h"
#include "engine/SceneObject.h"
#include "engine/UIElement.h"
#include "game/GameManager.h"
#include "model/LanguageE.h"
#include "tables/Localization.h"
#include "ui/Confirmation.h"

namespace sorvane {

void UILanguageOption::OnSceneLoad() {
    Layer = UILayer::UICommon;
    Panel->AddAction(0, [this](UIElement&) {
        UISoundPlayer::Play(UISound::GeneralButton);
        LayerControl->ClosePage(this);
    });
    Panel->AddAction(1, [this](UIElement&) { OnLanguageHit(LanguageE::ZH); });
    Panel->AddAction(2, [this](UIElement&) { OnLanguageHit(LanguageE::CN); });
    Panel->AddAction(3, [this](UIElement&) { OnLanguageHit(LanguageE::EN); });
    Panel->AddAction(4, [this](UIElement&) {
        UISoundPlayer::Play(UISound::GeneralButton);
        ShowPanel(false);
        RunOnce(onContinue_);
    });
}

void UILanguageOption::Start(bool isNewAccount) {
    IsNewAccountLanguageSelect = isNewAccount;
    SetLanguageButtons(GameManager::GetCurrentLauguage());
    Panel->GameObjects[0].SetShown(isNewAccount);
    Panel->GameObjects[1].SetShown(!isNewAccount);
}

void UILanguageOption::StartLanguageSettingsNewAccount(Done OnContinue) {
    Start(true);
    onContinue_ = std::move(OnContinue);
    ToFront();
    ShowPanel(true);
}

void UILanguageOption::StartLanguageSettings(Done OnSelect, bool ReturnLoginScreen) {
    UISoundPlayer::Play(UISound::GeneralButton);
    Start(false);
    OnLanguageSetAction = std::move(OnSelect);
    ReturnLogin = ReturnLoginScreen;
    LayerControl->OpenPopUpPage(*this);
}

void UILanguageOption::SetLanguageButtons(LanguageE langE) {
    for (const LanguageE language : ValuesOf<LanguageE>()) {
        const int i = static_cast<int>(language);
        Panel->Buttons[i].SetDisabledTint({1, 1, 1, 1});
        Panel->Buttons[i].SetInteractable(langE != language);
        Panel->Images[i].Object().SetShown(langE == language);
    }
}

void UILanguageOption::OnLanguageHit(LanguageE langE) {
    if (IsNewAccountLanguageSelect) return SetLanguage(langE);
    UISoundPlayer::Play(UISound::GeneralButton);
    const char* question = langE == LanguageE::EN   ? "Localiztion_ChangeToENConfimration"
                           : langE == LanguageE::CN ? "Localiztion_ChangeToCNConfimration"
                                                    : "Localiztion_ChangeToZHConfimration";
    Confirmation::StartConfirmationWindow("", Localization::Get(question), [=, this] { SetLanguage(langE); });
}

void UILanguageOption::SetLanguage(LanguageE langE) {
    SetLanguageButtons(langE);
    const Done onSet = std::exchange(OnLanguageSetAction, nullptr);
    if (!IsNewAccountLanguageSelect) LayerControl->ClosePage(this);
    GameManager::Instance->SetLanguage(langE, ReturnLogin && !IsNewAccountLanguageSelect);
    Run(onSet);
}

void UILanguageOption::mClose() {
    ShowPanel(false);
    OnLanguageSetAction = nullptr;
}

}  // namespace sorvane
