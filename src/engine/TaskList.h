#pragma once

#include <cstdint>
#include <memory>
#include <vector>

#include "engine/Task.h"

namespace sorvane {

class Behaviour;

// Frame times add up to the moments people mean only almost: 0.1 s three times over ends a wait of 0.3 s.
inline bool IsReached(double now, double moment) { return now >= moment - 1e-4; }

// A task on its way.
class TaskRun : public Tracked {
public:
    TaskRun(Behaviour& owner, Task task) : owner_(owner), task_(std::move(task)) {}

    const Behaviour& Owner() const { return owner_; }
    // Goes on from where it waits, if the wait is over.
    void Step();
    // Also from inside the task, which then ends at its next wait.
    void Stop();

private:
    bool IsWaitOver() const;
    // Up to the next wait, which it gives; none when the task has ended.
    static Wait* Resume(Task& task);
    void End();

    Behaviour& owner_;
    Task task_;
    Wait wait_;
    double due_ = 0;
    int64_t waitsSince_ = -1;
    bool running_ = false;
};

// All timed tasks, in order of their start.
class TaskList {
public:
    TaskHandle Start(Behaviour& owner, Task task);
    void Step();
    void StopAll(const Behaviour& owner);

private:
    std::vector<std::unique_ptr<TaskRun>> runs_;
};

}  // namespace sorvane
