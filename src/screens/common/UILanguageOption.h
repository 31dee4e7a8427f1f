#pragma once

#include "ui/UIControl.h"

namespace sorvane {

enum class LanguageE : int32_t;

// Chooses the language of the texts. A new account chooses before its name is asked for and can't close this page;
// from the settings it is a pop-up that asks before it changes anything.
class UILanguageOption : public UIControl {
public:
    static inline Ref<UILanguageOption> Instance;

    void StartLanguageSettingsNewAccount(Done onContinue);
    void StartLanguageSettings(Done onSelect, bool returnLoginScreen);
    void SetLanguage(LanguageE langE);

    void OnSceneLoad() override;
    void mClose() override;
    void ForceQuit() override { mClose(); }
    bool CanBeClosePage() override { return !IsNewAccountLanguageSelect; }

private:
    void Start(bool isNewAccount);
    void SetLanguageButtons(LanguageE langE);
    void OnLanguageHit(LanguageE langE);

    Done OnLanguageSetAction, onContinue_;
    bool IsNewAccountLanguageSelect = false, ReturnLogin = false;
};

}  // namespace sorvane
