#pragma once

#include <string>

#include "ui/UIControl.h"

namespace sorvane {

// The box in which the guide of the first days speaks. It spells its message out; a tap completes it, the next goes on.
class UIMessageBox : public UIControl {
public:
    static inline Ref<UIMessageBox> Instance;

    SORVANE_NESTED_ENUM(PlayState, Idle = 0, Playing = 1, Completed = 2)
    PlayState State = PlayState::Idle;
    float TypeInterval = 0.04f, MinSkipTime = 1.2f, MiniTextMinSkipTime = 2;

    // onClick runs at the tap that goes on, onTextEnd as soon as the whole message shows, and with it the small text below.
    // positionY is the height of the box on the page.
    void DisplayText(const std::string& message, Done onClick, const std::string& miniTextMessage = {}, float positionY = 600,
                     Done onTextEnd = {});
    void CloseMessageBox();
    void SetMessageBoxPositionY(float positionY);

    void OnSceneLoad() override;
    void ForceQuit() override { CloseMessageBox(); }
    void OnStep(float seconds) override;

private:
    void OnTextComplete(const std::string& miniTextMessage, const Done& onTextEnd);
    void ShowMiniText(const std::string& message);
    void OnClick();

    Done onMessageBoxClickAction_;
    std::string messageLog_;
    TaskHandle miniTextSkipFlag_;
    float t_ = 0;
    bool hasMiniText_ = false;
};

}  // namespace sorvane
