/*
 * Ties timed work and visibility news to one behaviour. Single steps become small coroutines that
 * StartTask enters in the engine's task list under this behaviour, while tweens go to its tween
 * list in the same way. TellShown passes on a change of visibility as a hook call.
 */
#include "engine/Behaviour.h"

#include "engine/EngineParts.h"
#include "engine/RunStep.h"
#include "foundation/Log.h"

namespace sorvane {

namespace {

// The parameters are values because the coroutine must own them beyond its first wait; references
// would dangle by then.
Task Later(float seconds, std::function<void()> step) {
    co_await Seconds(seconds);
    step();
}

Task When(std::function<bool()> condition, std::function<void()> step) {
    co_await Until(std::move(condition));
    step();
}

}  // namespace

TaskHandle Behaviour::StartTask(Task task) {
    if (IsGone()) {
        LogWarning("a timed task was given to " + object_->Name() + ", which is gone; it does not start");
        return {};
    }
    hasTasks_ = true;
    return TheEngine().parts_->Tasks.Start(*this, std::move(task));
}

TaskHandle Behaviour::RunLater(float seconds, std::function<void()> step) { return StartTask(Later(seconds, std::move(step))); }

TaskHandle Behaviour::RunWhen(std::function<bool()> condition, std::function<void()> step) {
    return StartTask(When(std::move(condition), std::move(step)));
}

void Behaviour::StopTasks() {
    if (hasTasks_) TheEngine().parts_->Tasks.StopAll(*this);
}

Sequence& Behaviour::StartTween(Tween tween) { return StartSequence().Append(std::move(tween)); }
Sequence& Behaviour::StartSequence() { return TheEngine().parts_->Tweens.Start(*this); }

void Behaviour::Changed() const {
    if (object_->ShownInTree()) TheEngine().PageChanged();
}

void Behaviour::TellShown(bool shown) {
    // The new state is stored before the hook runs, so a hook that leads back here with the same
    // state is not called twice.
    if (!created_ || shown == toldShown_) return;
    toldShown_ = shown;
    if (shown)
        RunStep("being shown", object_, [this] { OnShown(); });
    else
        RunStep("being hidden", object_, [this] { OnHidden(); });
}

}  // namespace sorvane
