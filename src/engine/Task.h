#pragma once

#include <coroutine>
#include <exception>
#include <functional>
#include <optional>
#include <type_traits>
#include <utility>

#include "engine/Ref.h"

namespace sorvane {

// Work that goes on over several frames, written as one function:
//
//     Task UIOfficeScene::ShowButtons(float pause) {
//         for (const Ref<UIElement>& button : buttons_) {
//             button->Object().SetShown(true);
//             co_await Seconds(pause);
//         }
//     }
//
// A behaviour runs it: StartTask(ShowButtons(0.1f)). Such a function takes its arguments by value, is
// never a lambda, and keeps other objects as Ref across a wait. A lambda that owns something (a text, a Ref, a
// Done) gets a name on the line before its co_await. It may wait for another task, which is then
// a part of it: co_await ShowButtons(0.1f). To undo something when it ends or is cut off, let a local object's
// destructor do it: AtExit.
class Task {
public:
    struct promise_type;
    using Handle = std::coroutine_handle<promise_type>;

    Task(Task&& other) noexcept : handle_(std::exchange(other.handle_, nullptr)) {}
    ~Task() {
        if (handle_) handle_.destroy();
    }

private:
    friend class TaskRun;
    explicit Task(Handle handle) : handle_(handle) {}

    Handle handle_;
};

// What a task waits for. A wait never ends in the frame in which it began.
struct Wait {
    enum class Kind { Frame, Seconds, RealSeconds, Condition };

    Kind What = Kind::Frame;
    float Length = 0;
    std::function<bool()> Condition;
};

inline Wait NextFrame() { return {}; }
// Game time: stands still while the application is away.
inline Wait Seconds(float seconds) { return {Wait::Kind::Seconds, seconds, {}}; }
inline Wait RealSeconds(float seconds) { return {Wait::Kind::RealSeconds, seconds, {}}; }
// Until the condition, tested once a frame, holds.
template <class Condition>
Wait Until(Condition condition) {
    static_assert(std::is_trivially_destructible_v<Condition> || std::is_same_v<Condition, std::function<bool()>>,
                  "GCC 12 destroys twice what a lambda inside a co_await owns: give it a name on the line before");
    return {Wait::Kind::Condition, 0, std::move(condition)};
}

// A task that was started. Stopping a finished one, or an empty handle, does nothing.
class TaskHandle {
public:
    TaskHandle() = default;

    bool Running() const { return run_; }
    void Stop();

private:
    friend class TaskList;
    Ref<class TaskRun> run_;
};

// Runs a step when the block around it is left, by whatever way.
class AtExit {
public:
    explicit AtExit(std::function<void()> step) : step_(std::move(step)) {}
    AtExit(const AtExit&) = delete;
    ~AtExit();

private:
    std::function<void()> step_;
};

struct Task::promise_type {
    struct Waiting {
        promise_type& Promise;
        Wait Next;
        bool await_ready() const noexcept { return false; }
        void await_suspend(Handle) { Promise.Next = std::move(Next); }
        void await_resume() const noexcept {}
    };
    struct WaitingForTask {
        promise_type& Promise;
        Task Inner;
        bool await_ready() const noexcept { return false; }
        void await_suspend(Handle) { Promise.Inner.emplace(std::move(Inner)); }
        void await_resume() const noexcept {}
    };

    Task get_return_object() { return Task(Handle::from_promise(*this)); }
    std::suspend_always initial_suspend() noexcept { return {}; }
    std::suspend_always final_suspend() noexcept { return {}; }
    void return_void() {}
    void unhandled_exception() { throw; }
    Waiting await_transform(Wait wait) { return {*this, std::move(wait)}; }
    WaitingForTask await_transform(Task task) { return {*this, std::move(task)}; }

    Wait Next;
    std::optional<Task> Inner;  // goes on in its place until it ends
};

}  // namespace sorvane

// Refuses tasks whose arguments would be gone after their first wait. The first of them may be the
// object that the task is a member of.
template <class First, class... Others>
struct std::coroutine_traits<sorvane::Task, First, Others...> {
    static_assert(!std::is_reference_v<First> || !std::is_const_v<std::remove_reference_t<First>>,
                  "a task takes its arguments by value, and is no lambda");
    static_assert((!std::is_reference_v<Others> && ...), "a task takes its arguments by value, and other objects as Ref");
    using promise_type = sorvane::Task::promise_type;
};
