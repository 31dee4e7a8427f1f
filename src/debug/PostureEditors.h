#pragma once

#include <memory>
#include <string>

#include "engine/Animator.h"
#include "engine/ClipPlayer.h"

namespace sorvane {

// Hold an object in one pose, so that it can be looked at or arranged. They take the first player on the object or below it,
// and follow what is written into them.

// The pose of a clip, so many seconds into it.
class AnimationPostureEditor : public Behaviour {
public:
    std::string AnimationName;
    float time = 0;

    void OnFirstFrame() override;
    void OnStep(float seconds) override;

private:
    Ref<ClipPlayer> animation_;
    std::string heldName_;
    float heldTime_ = -1;
    bool isPlaying_ = false;
};

// The pose of a state, from 0 at its beginning to 1 at its end.
class AnimatorPostureEditor : public Behaviour {
public:
    std::string StateName;
    float normalizedTime = 0;

    void OnFirstFrame() override;
    void OnStep(float seconds) override;

private:
    Ref<Animator> animator_;
    std::shared_ptr<const StateMachine> machine_;
    ClipRun run_;
    const StateMachine::State* held_ = nullptr;
    float heldTime_ = -1;
};

}  // namespace sorvane
