/*
 * Lets the player choose a language, in one of two modes kept in IsNewAccountLanguageSelect. For a
 * new account a tap takes effect at once and the page stays open until the player goes on, which
 * runs onContinue_. From the settings a tap asks first, and SetLanguage then closes the page,
 * switches the language and runs the caller's callback. Both modes set themselves up through Start
 * and share the button states of SetLanguageButtons.
 */
#include "screens/common/UILanguageOption.h"

#include "assets/UISoundPlayer.h"
#include "engine/Button.h"
#include "engine/Image.h"
#include "engine/SceneObject.h"
#include "engine/UIElement.h"
#include "game/GameManagerLanguage.h"
#include "layouts/Common/LanguageOption.h"
#include "model/LanguageE.h"
#include "tables/Localization.h"
#include "ui/Confirmation.h"

namespace sorvane {

using layouts::Common::LanguageOption;

namespace {

// Ties each language to its tap action, button and check mark; the handlers and the button states
// both loop over these rows. The type is written sorvane::Button because the member has the same
// name.
constexpr struct {
    LanguageE Language;
    int Action;
    Slot<sorvane::Button> Button;
    Slot<Image> Check;
} kOptions[] = {
    {LanguageE::ZH, LanguageOption::TakeTraditional, LanguageOption::Traditional, LanguageOption::TraditionalCheck},
    {LanguageE::CN, LanguageOption::TakeSimplified, LanguageOption::Simplified, LanguageOption::SimplifiedCheck},
    {LanguageE::EN, LanguageOption::TakeEnglish, LanguageOption::English, LanguageOption::EnglishCheck},
};

}  // namespace

void UILanguageOption::OnSceneLoad() {
    Layer = UILayer::UICommon;
    for (const auto& option : kOptions) Panel->On(option.Action, [this, language = option.Language] { OnLanguageHit(language); });
    Panel->On(LanguageOption::Close, [this] {
        UISoundPlayer::Play(UISound::GeneralButton);
        LayerControl->ClosePage(this);
    });
    Panel->On(LanguageOption::GoOn, [this] {
        UISoundPlayer::Play(UISound::GeneralButton);
        IsNewAccountLanguageSelect = false;  // the only way out
        LayerControl->ClosePage(this);
        RunOnce(onContinue_);
    });
}

void UILanguageOption::Start(bool isNewAccount) {
    IsNewAccountLanguageSelect = isNewAccount;
    SetLanguageButtons(GameManagerLanguage::GetCurrentLauguage());
    // Exactly one of the two buttons shows, so a new account can't leave by the close button and
    // miss onContinue_.
    Panel[LanguageOption::GoOnButton].SetShown(isNewAccount);
    Panel[LanguageOption::CloseButton].SetShown(!isNewAccount);
}

void UILanguageOption::StartLanguageSettingsNewAccount(Done onContinue) {
    Start(true);
    onContinue_ = std::move(onContinue);
    LayerControl->OpenPopUpPage(*this);
}

void UILanguageOption::StartLanguageSettings(Done onSelect, bool returnLoginScreen) {
    UISoundPlayer::Play(UISound::GeneralButton);
    Start(false);
    OnLanguageSetAction = std::move(onSelect);
    ReturnLogin = returnLoginScreen;
    LayerControl->OpenPopUpPage(*this);
}

void UILanguageOption::SetLanguageButtons(LanguageE langE) {
    for (const auto& option : kOptions) {
        // The current language's button is disabled so that it can't be chosen again, and the
        // white tint keeps it from looking greyed out.
        Panel[option.Button].SetDisabledTint({1, 1, 1, 1});
        Panel[option.Button].SetInteractable(langE != option.Language);
        Panel[option.Check].Object().SetShown(langE == option.Language);
    }
}

void UILanguageOption::OnLanguageHit(LanguageE langE) {
    // A new account gets no question, and a tap can be corrected by another one, as the page stays
    // open.
    if (IsNewAccountLanguageSelect) return SetLanguage(langE);
    UISoundPlayer::Play(UISound::GeneralButton);
    const char* question = langE == LanguageE::EN   ? "Localiztion_ChangeToENConfimration"
                           : langE == LanguageE::CN ? "Localiztion_ChangeToCNConfimration"
                                                    : "Localiztion_ChangeToZHConfimration";
    // Who wants it reads its name, and who doesn't reads the words of now.
    const char* const name = langE == LanguageE::EN ? "English" : langE == LanguageE::CN ? "简体中文" : "繁體中文";
    Confirmation::StartConfirmationWindow(
        "", Localization::Get(question), [=, this] { SetLanguage(langE); }, {}, name);
}

void UILanguageOption::SetLanguage(LanguageE langE) {
    SetLanguageButtons(langE);
    // Taken out before ClosePage, because mClose clears the member and the callback would be lost.
    const Done onSet = std::exchange(OnLanguageSetAction, nullptr);
    if (!IsNewAccountLanguageSelect) LayerControl->ClosePage(this);
    // ReturnLogin keeps its value from the last visit through the settings, so the mode is checked
    // too, or a new account could be sent back to the login.
    GameManagerLanguage::Instance->SetLanguage(langE, ReturnLogin && !IsNewAccountLanguageSelect);
    Run(onSet);
}

void UILanguageOption::mClose() {
    ShowPanel(false);
    // Leaving without a choice drops the callback, so a later choice can't run it for a caller
    // that is done.
    OnLanguageSetAction = nullptr;
}

}  // namespace sorvane
