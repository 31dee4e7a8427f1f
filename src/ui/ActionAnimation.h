#pragma once

#include <string_view>

#include "ui/UIControl.h"

namespace sorvane {

enum class ActionAnimClip : int32_t;
enum class ActionType : int32_t;

// The animation of a day's action over the whole screen. It goes on while the notes about the action play, and at least
// for its least time; a tap doesn't wait for that. Its scenes are content/layouts/ActionAnimation/.
class ActionAnimation : public UIControl {
public:
    static inline Ref<ActionAnimation> Instance;

    // The play-along action runs as soon as the animation has begun, and also when there is none.
    static void PlayActionAnimLoop(ActionAnimClip actionAnimClip, Done playAlongAction);
    static void PlayActionAnimLoop(ActionType actionType, bool isGreatSuccess, Done playAlongAction = {});
    // The notes are through. True: the caller goes on, and the animation ends by itself. False: it hasn't played long
    // enough; it keeps the action and runs it in time.
    static bool IsActionAnimEndReady(Done endAction);
    static bool IsActionAnimBusy() { return Instance && Instance->IsPanelShown(); }
    // Not any more while it fades out.
    static bool IsInSight();
    // At once, and without the action that it keeps.
    void ForceAnimEnd();

    void OnSceneLoad() override;
    void ForceQuit() override { ForceAnimEnd(); }
    // "OnAnimEnd", from the state machine of the scene.
    bool OnCall(std::string_view operation, int argument) override;

private:
    // False when there is no scene of this id.
    bool Play(int animID, bool isGreatSuccess);
    void ShowGreatSuccess(bool shown);
    void ShowCharacter(int animID);
    Task MinimumTime(float seconds);
    // The least time is over, or the player has seen enough.
    void EndNow();
    void OnAnimEnd();

    int actionAnimID_ = -1;
    float minimumTime_ = 0;
    double startTime_ = 0;
    TaskHandle timer_;
    Done onEndAction_;
};

}  // namespace sorvane
