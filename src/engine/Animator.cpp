/*
 * Plays the clip of one state at a time and moves between states by queued triggers or at a clip's
 * end. OnAnimate drives it: it enters the first state if there is none, then takes at most one
 * trigger, and only without one advances the clip. Entering a state can call operations on the
 * object that reset this animator midway, so state_ is checked again after them.
 */
#include "engine/Animator.h"

#include <algorithm>

#include "engine/RunStep.h"
#include "engine/SceneObject.h"
#include "foundation/Log.h"

namespace sorvane {

void Animator::SetMachine(std::shared_ptr<const StateMachine> machine) {
    // Must come before the swap: state_ points into the old machine, which may be freed by it.
    Reset();
    machine_ = std::move(machine);
}

void Animator::Trigger(std::string_view name) {
    if (Object().ShownInTree()) triggers_.emplace_back(name);
}

std::string_view Animator::StateName() const { return state_ ? std::string_view(state_->Name) : std::string_view(); }

void Animator::Reset() {
    run_.Stop();
    state_ = nullptr;
    triggers_.clear();
}

void Animator::OnAnimate(float seconds) {
    if (!machine_ || machine_->States.empty()) return;
    if (!state_) Enter(machine_->States.front());
    // One trigger a frame moves it on, so that every state on the way is seen.
    for (auto trigger = triggers_.begin(); trigger != triggers_.end(); ++trigger) {
        // A trigger that leads nowhere from here stays queued, and later ones still get their
        // turn.
        const StateMachine::State* next = FindNext(*trigger);
        if (!next) continue;
        // Erased before Enter, because the calls made there can change triggers_ and spoil the
        // iterator.
        triggers_.erase(trigger);
        return Enter(*next);
    }
    run_.Advance(seconds);
    if (state_ && !run_.IsPlaying())
        if (const StateMachine::State* next = FindNext({})) Enter(*next);
}

const StateMachine::State* Animator::FindNext(std::string_view trigger) const {
    // The state's own changes go before those from any state. An empty trigger marks the change to
    // take when the clip has ended.
    for (const auto* changes : {&state_->Changes, &machine_->FromAnyState})
        for (const StateMachine::Change& change : *changes) {
            if (change.Trigger != trigger) continue;
            for (const StateMachine::State& state : machine_->States)
                if (state.Name == change.State) return &state;
            LogWarning("an animator of " + Object().FullName() + " has no state " + change.State);
        }
    return nullptr;
}

// The calls may hide this object or give it another machine; then that counts.
void Animator::Enter(const StateMachine::State& state) {
    // Keeps the states alive to the end of this method, even if a call replaces machine_.
    const std::shared_ptr<const StateMachine> machine = machine_;
    const StateMachine::State* before = std::exchange(state_, &state);
    if (before && !before->OnExit.empty()) Call(before->OnExit);
    // The exit call may have cleared state_ or brought another machine; playing the clip now would
    // undo that.
    if (state_ != &state || machine_ != machine) return;
    // This pointer leads to the clip but shares ownership of the whole machine, so the clip can't
    // vanish while it plays.
    run_.Play(Object(), std::shared_ptr<const Clip>(machine, &state.Clip));
    if (!state.OnEntry.empty()) Call(state.OnEntry);
}

void Animator::Call(const std::string& operation) {
    RunStep("an animator's call", &Object(), [&] { Object().Call(operation); });
}

std::unique_ptr<Behaviour> Animator::Copy() const {
    auto copy = std::make_unique<Animator>();
    // State and triggers stay behind, so the copy begins at the first state.
    copy->machine_ = machine_;
    return copy;
}

}  // namespace sorvane
