#pragma once

#include <condition_variable>
#include <deque>
#include <mutex>
#include <thread>
#include <vector>

#include "engine/Device.h"
#include "engine/Engine.h"
#include "engine/Input.h"
#include "engine/Layouts.h"
#include "engine/Mixer.h"
#include "engine/Resources.h"
#include "engine/SceneObject.h"
#include "engine/Scenes.h"
#include "engine/Screen.h"
#include "engine/TaskList.h"
#include "engine/TweenList.h"
#include "engine/WebRequests.h"
#include "engine/services/Services.h"

namespace sorvane {

// What an engine is made of; for the engine's own sources.
struct Engine::Parts {
    explicit Parts(const Setup& setup);
    ~Parts();

    // A new behaviour. Its created hook waits while things are being built together.
    void Add(Behaviour& behaviour);
    void BuildTogether(const std::function<void()>& build);

    void RunPosted();
    void RunFirstFrames();
    void RunHook(std::vector<Behaviour*>& behaviours, void (Behaviour::*hook)(float), const char* name, float seconds);
    void FreeDestroyed();
    void Work();

    const sorvane::Clock RealClock;
    sorvane::Settings Settings;
    sorvane::Screen Screen;
    sorvane::Scenes Scenes;
    sorvane::Layouts Layouts;
    sorvane::Resources Resources;
    sorvane::Input Input;
    sorvane::Mixer Mixer;
    sorvane::WebRequests Web;
    sorvane::Device Device;
    sorvane::Services Services;

    std::unique_ptr<SceneObject> Page;
    std::vector<std::unique_ptr<SceneObject>> Destroyed;
    std::vector<std::unique_ptr<Behaviour>> Removed;
    TaskList Tasks;
    TweenList Tweens;

    int64_t Frame = 0;
    double Time = 0, RealTime = 0;
    sorvane::Display* Display = nullptr;
    bool IsPageChanged = true, IsQuitting = false;
    bool IsRepeating = false, HasRepeated = false;  // a clip that goes round changes the page, or has since it was drawn
    double LastDrawn = 0;

    // Behaviours with per-frame hooks, in order of creation. One that is gone stays until the frame's end.
    std::vector<Behaviour*> NotStarted, Steppers, Animated, LateSteppers;
    bool IsSomethingNewShown = false;
    std::vector<Behaviour*> Built;
    int Building = 0;

    using Job = std::function<std::function<void()>()>;
    std::mutex Gate;
    std::condition_variable HasWork;
    std::vector<std::function<void()>> Posted;
    std::deque<Job> Jobs;
    std::vector<std::thread> Workers;
    bool IsClosing = false;
};

}  // namespace sorvane
