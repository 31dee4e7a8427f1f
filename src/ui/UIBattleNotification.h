#pragma once

#include <deque>
#include <string>

#include "ui/UIControl.h"

namespace sorvane {

// A banner that types what a fighter says, one line at a time.
class UIBattleNotification : public UIControl {
public:
    static inline Ref<UIBattleNotification> Instance;

    // While another line is said, it waits.
    void DialogueSay(const std::string& message);
    // The line in sight leaves now.
    void messageForceEnd() { t_ = 0; }
    void ClearAllQueue(bool clearCurrentMessage);

    void OnSceneLoad() override;
    void OnStep(float seconds) override;

private:
    void PlayDialogueMessage();
    void messageEnd();

    std::deque<std::string> dialogueQueue_;
    float t_ = 0;
    bool isPlaying_ = false;
};

}  // namespace sorvane
