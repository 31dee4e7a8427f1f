/*
 * Freezes an object in a chosen pose: playback is started in one step, moved on by the wanted time
 * in the next and stopped there. Both editors compare their public fields with what they hold, and
 * start again only when these differ. If OnFirstFrame finds nothing to play, it switches stepping
 * off, so OnStep can use the player without asking.
 */
#include "debug/PostureEditors.h"

#include <algorithm>

#include "engine/SceneObject.h"

namespace sorvane {

void AnimationPostureEditor::OnFirstFrame() {
    animation_ = Object().Find<ClipPlayer>();
    SetStepping(animation_);
}

// A clip stands still in the frame in which it begins, and takes the whole way in the next.
void AnimationPostureEditor::OnStep(float) {
    if (isPlaying_) {
        animation_->OnAnimate(heldTime_);
        animation_->Stop();
        isPlaying_ = false;
    } else if (heldName_ != AnimationName || heldTime_ != time) {
        // Name and time are noted before Play, so a clip that does not start is not tried again in
        // every step, only after a change.
        heldName_ = AnimationName;
        heldTime_ = time;
        animation_->Play(AnimationName);
        isPlaying_ = animation_->IsPlaying();
    }
}

void AnimatorPostureEditor::OnFirstFrame() {
    animator_ = Object().Find<Animator>();
    const bool hasMachine = animator_ && animator_->Machine();
    if (hasMachine) machine_ = std::make_shared<StateMachine>(*animator_->Machine());
    // The copy must be made before the animator loses its machine. Without one the animator cannot
    // move the object out of the pose held here.
    if (hasMachine) animator_->SetMachine(nullptr);
    SetStepping(hasMachine);
}

void AnimatorPostureEditor::OnStep(float) {
    if (run_.IsPlaying()) {
        // The normalized time becomes seconds: 0.25 of a clip 2 seconds long moves it on by 0.5.
        run_.Advance(held_->Clip.Length * heldTime_);
        return run_.Stop();
    }
    const auto state = std::ranges::find(machine_->States, StateName, &StateMachine::State::Name);
    // An unknown name leaves the last pose as it is. held_ points into machine_, which is not
    // replaced after the first frame, so the pointer stays valid.
    if (state == machine_->States.end() || (held_ == &*state && heldTime_ == normalizedTime)) return;
    held_ = &*state;
    heldTime_ = normalizedTime;
    run_.Play(animator_->Object(), {machine_, &state->Clip});
}

}  // namespace sorvane
