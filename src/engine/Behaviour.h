#pragma once

#include <memory>
#include <string_view>

#include "engine/Ref.h"
#include "engine/Task.h"

namespace sorvane {

class CopiedObjects;
class SceneObject;
class Sequence;
class Tween;
class Widget;
struct PointerEvent;

// What makes a scene object do something: screens, widgets and effects derive from it and override
// the hooks they need. An exception out of a hook ends that hook with a log line; the frame goes on.
class Behaviour : public Tracked {
public:
    Behaviour() = default;
    // A copy is not on any object yet and has no tasks.
    Behaviour(const Behaviour& other) : Tracked(), hooks_(other.hooks_), stepping_(other.stepping_) {}
    Behaviour& operator=(const Behaviour&) = delete;

    SceneObject& Object() const { return *object_; }

    // Stops and resumes the per-frame work of this behaviour alone; taps, tasks and calls go on.
    bool Stepping() const { return stepping_; }
    void SetStepping(bool stepping) { stepping_ = stepping; }

    // Runs the task up to its first wait, and from there once a frame. Hiding never stops a task;
    // destroying this behaviour does.
    TaskHandle StartTask(Task task);
    // A task of one step, after so many seconds of game time.
    TaskHandle RunLater(float seconds, std::function<void()> step);
    // The same, as soon as the condition, tested once a frame, holds.
    TaskHandle RunWhen(std::function<bool()> condition, std::function<void()> step);
    void StopTasks();
    // Both begin in this frame's tween step, and end without a word when this behaviour is destroyed.
    Sequence& StartTween(Tween tween);
    Sequence& StartSequence();

    // Wraps what others call back later, the web, a server, a service or a worker, so that it falls silent
    // once this behaviour is destroyed: Web.Get(address, WhileHere([this](const WebAnswer& answer) {...})).
    template <class Callback>
    auto WhileHere(Callback callback) {
        return [self = Ref<Behaviour>(this), callback = std::move(callback)](auto&&... values) mutable {
            if (self) callback(std::forward<decltype(values)>(values)...);
        };
    }

    // --- hooks ---
    // Once, as soon as the object and everything made together with it stands.
    virtual void OnCreated() {}
    // Once, in the first frame in which the object is shown, before its first step.
    virtual void OnFirstFrame() {}
    // Every frame while shown and stepping: OnStep first, OnAnimate after timed tasks and tweens (this
    // is where clips run), OnLateStep after all of these.
    virtual void OnStep(float) {}
    virtual void OnAnimate(float) {}
    virtual void OnLateStep(float) {}
    // The object, or something above it, was shown or hidden.
    virtual void OnShown() {}
    virtual void OnHidden() {}
    // Handles to this behaviour are empty already.
    virtual void OnDestroyed() {}
    // The player left the application, or came back.
    virtual void OnPaused(bool /*paused*/) {}
    // The application ends after this frame.
    virtual void OnQuit() {}
    // A clip or a state machine names an operation. True when this behaviour knows it.
    virtual bool OnCall(std::string_view /*operation*/, int /*argument*/) { return false; }
    // A finger or the mouse. True when this behaviour takes it; otherwise the object above is asked.
    virtual bool OnPointer(const PointerEvent&) { return false; }

    // A copy for a copied object. Behaviours that leave it at none stay behind. A class derived from one that
    // has it, such as UIElement, needs its own too.
    virtual std::unique_ptr<Behaviour> Copy() const { return nullptr; }
    // After copying: references into the original become references into the copy.
    virtual void Relink(const CopiedObjects&) {}

    virtual Widget* AsWidget() { return nullptr; }

protected:
    // Something about the look of its object changed: the page is drawn again, if that is in sight.
    void Changed() const;

private:
    friend class Engine;
    friend class SceneObject;

    SceneObject* object_ = nullptr;
    // Which of the per-frame hooks this class overrides; the others are never called.
    struct Hooks {
        bool FirstFrame = true, Step = true, Animate = true, LateStep = true;
    };
    void TellShown(bool shown);

    Hooks hooks_;
    bool stepping_ = true, created_ = false, started_ = false, toldShown_ = false, hasTasks_ = false;
};

}  // namespace sorvane
