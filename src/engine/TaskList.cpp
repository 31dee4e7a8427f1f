/*
 * Runs coroutines a step at a time: a step tests whether the current wait is over, resumes the
 * innermost task and notes the next wait. Ended runs are only marked at first; TaskList::Step
 * removes them after its loop, so tasks may start and stop others while the list is being walked.
 */
#include "engine/TaskList.h"

#include "engine/Engine.h"
#include "engine/RunStep.h"
#include "engine/SceneObject.h"

namespace sorvane {

void TaskHandle::Stop() {
    if (run_) run_->Stop();
}

AtExit::~AtExit() { RunStep("the end of a timed task", nullptr, step_); }

void TaskRun::Step() {
    bool waits = false;
    Wait* next = nullptr;
    running_ = true;
    RunStep("a timed task", &owner_.Object(), [&] {
        waits = !IsWaitOver();
        if (!waits) next = Resume(task_);
    });
    running_ = false;
    // Neither a wait nor a next one: the task has ended, or its step was cut short.
    if (IsGone() || (!waits && !next)) return End();
    if (waits) return;
    wait_ = std::move(*next);
    waitsSince_ = TheEngine().Frame();
    due_ = wait_.Length + (wait_.What == Wait::Kind::RealSeconds ? TheEngine().RealTime() : TheEngine().Time());
}

Wait* TaskRun::Resume(Task& task) {
    Task::promise_type& promise = task.handle_.promise();
    // The inner task goes first. When it ends, the outer one resumes in the same step, and the
    // loop begins at once any new inner task that this brought.
    do {
        if (promise.Inner)
            if (Wait* next = Resume(*promise.Inner)) return next;
        promise.Inner.reset();
        task.handle_.resume();
        if (task.handle_.done()) return nullptr;
    } while (promise.Inner);
    return &promise.Next;
}

void TaskRun::Stop() {
    // A running coroutine must not be destroyed; Step ends it once it is suspended.
    if (running_)
        Forget();
    else
        End();
}

bool TaskRun::IsWaitOver() const {
    if (waitsSince_ == TheEngine().Frame()) return false;
    switch (wait_.What) {
        case Wait::Kind::Seconds: return IsReached(TheEngine().Time(), due_);
        case Wait::Kind::RealSeconds: return IsReached(TheEngine().RealTime(), due_);
        case Wait::Kind::Condition: return wait_.Condition();
        default: return true;
    }
}

// The task's own objects go with it, and may stop or start tasks as they do.
void TaskRun::End() {
    Forget();
    Task ended = std::move(task_);
}

TaskHandle TaskList::Start(Behaviour& owner, Task task) {
    runs_.push_back(std::make_unique<TaskRun>(owner, std::move(task)));
    TaskRun& run = *runs_.back();
    TaskHandle handle;
    handle.run_ = run;
    run.Step();
    return handle;
}

void TaskList::Step() {
    // Runs added during the loop had their first step in Start, so the count is taken before.
    for (size_t i = 0, count = runs_.size(); i < count; ++i)
        if (!runs_[i]->IsGone()) runs_[i]->Step();
    std::erase_if(runs_, [](const auto& run) { return run->IsGone(); });
}

void TaskList::StopAll(const Behaviour& owner) {
    for (size_t i = 0; i < runs_.size(); ++i)
        if (!runs_[i]->IsGone() && &runs_[i]->Owner() == &owner) runs_[i]->Stop();
}

}  // namespace sorvane
