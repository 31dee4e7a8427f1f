#pragma once

#include "ui/UIControl.h"

namespace sorvane {

class UIElement;

// The start menu's page "Guild": how many characters there are, the guild's events, and a ground where any two teams
// fight for practice.
class UIStartMenuGuildMode : public UIControl {
public:
    static inline Ref<UIStartMenuGuildMode> Instance;

    void StartGuildMode();
    void RefreshCharCountSlider();

    void OnSceneLoad() override;
    void mShow() override;
    void mClose() override;
    void ForceQuit() override { mClose(); }
    bool CanBeClosePage() override { return true; }

private:
    UIElement& TestGroupBattle() const;
    void SetCharacterCountSlider(int current, int max);
    void RefreshGroupBattle();
    void RandomTeams();

    double lastRandomTime_ = -10;
};

}  // namespace sorvane
