#pragma once

#include "ui/UIControl.h"

namespace sorvane {

// Sound, music, the pace of notes, and the ways to everything about account and maker. The sliders count at once and
// are stored when the panel closes.
class UISettings : public UIControl {
public:
    static inline Ref<UISettings> Instance;
    SORVANE_NESTED_ENUM(NoteSpeed, None = 0, Fast = 1, Medium = 2, Slow = 3)

    void StartSettingPanel(bool isCombatMode);
    void ExitSettingPanel();
    static bool IsSettingsPanelActive() { return Instance && Instance->IsPanelShown(); }

    // Around an advert that brings its own sound.
    static void PauseGameAudio();
    static void ResumeGameAudio();

    void OnSceneLoad() override;
    void Open() override {}
    void mClose() override;
    bool CanBeClosePage() override { return true; }

    // --- nothing in the game calls this ---
    // Between the usual frame rate and the highest, from the next start on.
    static void ToggleAnimFrameRate();

private:
    void OnNotifySpeedSliderChange();
    NoteSpeed GetNoteSpeed(float value);
    void StoreVolumes();
    void ReturnToLoginScreen();
    void ShowLoginRewards();
    void StartLanguageOption();

    float LastNoteSpeedValue = -1;
};

}  // namespace sorvane
