#pragma once

#include <string>

#include "engine/Sequence.h"
#include "ui/UIControl.h"

namespace sorvane {

// Shows a character whose stars fall into place one by one: a new one, or one that has risen. The first tap skips the
// animation, the next one closes the panel.
class UICharSpritePanel : public UIControl {
public:
    static inline Ref<UICharSpritePanel> Instance;

    // One action for when the stars stand, one for when the panel closes. Without enableExitOnComplete the player can leave
    // as soon as EnableExit was called.
    void StartCharSpritePanel(int spriteID, int starCount, Done exitAction, Done animCompleteAction, bool enableExitOnComplete);
    void StartCharSpritePanel_GachaNew(const std::string& charName, int spriteID, int starCount, Done exitAction, Done animCompleteAction,
                                       bool enableExitOnComplete);
    void EnableExit() { AllowHit(true); }

    void OnSceneLoad() override;
    void mClose() override;
    void ForceQuit() override;
    bool CanBeClosePage() override { return !starAnimation_; }

private:
    Task DelayShowSkip();
    void AllowHit(bool allowed);
    void OnAnimationEnd();
    void OnHit();

    Done onExitAction_, onAnimCompleteAction_;
    bool enableExitOnAnimComplete_ = false;
    Ref<Sequence> starAnimation_;
    TaskHandle delayShowSkip_;
};

}  // namespace sorvane
