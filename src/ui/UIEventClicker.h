#pragma once

#include "foundation/Color.h"
#include "ui/UIControl.h"

namespace sorvane {

enum class EventNature : int32_t;

// The glow that announces an event of the day. A tap turns it to the colour of what comes, and then the event opens.
class UIEventClicker : public UIControl {
public:
    static inline Ref<UIEventClicker> Instance;

    static void StartEventClicker(EventNature nature, Done action);
    static bool IsPanelActive() { return Instance && Instance->IsPanelShown(); }

    void OnSceneLoad() override;
    // The action stays and doesn't run.
    void ForceQuit() override { ShowPanel(false); }
    void OnStep(float seconds) override;

private:
    void OnClick();
    void Exit();

    Done nextAction_;
    EventNature eventnature_{};
    Color blinkColor_;
    float a_ = 0, t_ = 1;  // of the fade, and of the blink: 0 white, 1 the colour
    float lerpDir_ = -1;
    bool hasClicked_ = false;
};

}  // namespace sorvane
