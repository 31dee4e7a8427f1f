/*
 * Drives the game one frame at a time: Advance moves the clocks, runs posted steps, scenes, first
 * frames, input, the per-frame hooks, tasks and tweens, then settles the layouts, draws if
 * something changed, and frees what was destroyed. Worker threads take jobs from Jobs and hand
 * results back through Posted, both guarded by Gate, so that results run on the thread that calls
 * Advance. New behaviours pass through Add and BuildTogether, which tell them of their creation,
 * and then wait for RunFirstFrames if they have such a hook. The order inside a frame matters,
 * since the later steps work on what the earlier ones changed.
 */
#include "engine/Engine.h"

#include <stdexcept>

#include "engine/Display.h"
#include "engine/EngineParts.h"
#include "engine/Font.h"
#include "engine/LayoutGroup.h"
#include "engine/RunStep.h"
#include "foundation/Log.h"

namespace sorvane {

namespace {

Engine* running = nullptr;

}  // namespace

Engine& TheEngine() {
    if (!running) throw std::logic_error("no engine is running");
    return *running;
}

void LogFailedStep(const char* what, const SceneObject* where, const char* error) {
    LogError(std::string(what) + (where ? " of " + where->FullName() : "") + " failed: " + error);
}

Engine::Engine() : Engine(Setup{}) {}

// The references bind to members of parts_, which is therefore declared before them in the header
// and made first.
Engine::Engine(const Setup& setup)
    : parts_(std::make_unique<Parts>(setup)),
      Screen(parts_->Screen),
      Scenes(parts_->Scenes),
      Layouts(parts_->Layouts),
      Resources(parts_->Resources),
      Input(parts_->Input),
      Mixer(parts_->Mixer),
      Web(parts_->Web),
      Settings(parts_->Settings),
      Device(parts_->Device),
      Services(parts_->Services),
      Clock(setup.Clock ? *setup.Clock : parts_->RealClock) {
    // A second engine throws before it touches running, and as its destructor is not run, the
    // first one stays registered.
    if (running) throw std::logic_error("an engine is running already");
    running = this;
    Font::LookIn(setup.Content.empty() ? "" : setup.Content + "/fonts");
    parts_->Page.reset(new SceneObject("Page"));
    parts_->Page->SetPivot({0, 0});
    parts_->Page->SetSizeDelta(Screen.Size());
    parts_->Page->UpdateShown();
}

Engine::~Engine() {
    // Scenes go while parts_ and running still stand. running is cleared last, so TheEngine() does
    // not throw in destructors that run before.
    for (SceneObject* scene : Page().Children()) scene->Destroy();
    parts_->FreeDestroyed();
    parts_.reset();
    running = nullptr;
}

void Engine::Advance(float gameSeconds, float realSeconds) {
    Parts& parts = *parts_;
    ++parts.Frame;
    parts.Time += gameSeconds;
    parts.RealTime += realSeconds;
    if (Page().Size() != Screen.Size()) Page().SetSizeDelta(Screen.Size());

    // Results from the workers come in first, so the rest of the frame already sees them.
    parts.RunPosted();
    Scenes.Step();
    parts.RunFirstFrames();
    Input.Step();
    parts.RunHook(parts.Steppers, &Behaviour::OnStep, "a step", gameSeconds);
    parts.Tasks.Step();
    parts.Tweens.Step();
    parts.RunHook(parts.Animated, &Behaviour::OnAnimate, "an animation", gameSeconds);
    parts.RunHook(parts.LateSteppers, &Behaviour::OnLateStep, "a late step", gameSeconds);
    Mixer.Step();
    // Layouts settle after hooks, tasks and tweens, so that the page is drawn with what this frame
    // changed.
    SettleLayouts();
    // Changes from Repeat wait until Calm() seconds have passed since the last drawing. With 0.1
    // and a drawing at 5.0, one made at 5.05 is drawn in the first frame from 5.1 on, or earlier
    // along with an ordinary change.
    if (parts.HasRepeated && parts.Display && parts.RealTime - parts.LastDrawn >= parts.Display->Calm()) PageChanged();
    // The flag is cleared before Draw, so a change reported while drawing leads to another drawing
    // in the next frame. Without a display it stays set.
    if (parts.Display && std::exchange(parts.IsPageChanged, false)) {
        parts.HasRepeated = false;
        parts.LastDrawn = parts.RealTime;
        parts.Display->Draw(Page());
    }
    parts.FreeDestroyed();
}

int64_t Engine::Frame() const { return parts_->Frame; }
double Engine::Time() const { return parts_->Time; }
double Engine::RealTime() const { return parts_->RealTime; }
SceneObject& Engine::Page() { return *parts_->Page; }

// Takes Gate only to append. A step posted by a posted step waits for the next frame, because
// RunPosted has emptied the list by then.
void Engine::Post(std::function<void()> step) {
    std::lock_guard lock(parts_->Gate);
    parts_->Posted.push_back(std::move(step));
}

// Without workers the notification wakes nobody, and the job stays in Jobs until RunPosted takes
// it.
void Engine::InBackground(std::function<std::function<void()>()> work) {
    std::lock_guard lock(parts_->Gate);
    parts_->Jobs.push_back(std::move(work));
    parts_->HasWork.notify_one();
}

bool Engine::HasWorkers() const { return !parts_->Workers.empty(); }

namespace {

// Goes through the tree level by level, with objects as both queue and result. Sizes are read
// afresh, because tell may add behaviours; children are collected after their parent was told, so
// new ones are reached too. An object that goes while it is told gets no further calls.
void TellAll(SceneObject& page, const char* what, const std::function<void(Behaviour&)>& tell) {
    std::vector<SceneObject*> objects{&page};
    for (size_t i = 0; i < objects.size(); ++i) {
        const auto& behaviours = objects[i]->Behaviours();
        for (size_t j = 0; j < behaviours.size() && !objects[i]->IsGone(); ++j) RunStep(what, objects[i], [&] { tell(*behaviours[j]); });
        for (SceneObject* child : objects[i]->Children()) objects.push_back(child);
    }
}

}  // namespace

// The time away counts for RealTime alone: after 60 seconds, countdowns have moved on by 60 and
// Time() by nothing. Touches are cancelled before the behaviours hear of the pause.
void Engine::SetPaused(bool paused, float secondsAway) {
    parts_->RealTime += secondsAway;
    if (paused) Input.CancelTouches();
    TellAll(Page(), "a pause", [&](Behaviour& behaviour) { behaviour.OnPaused(paused); });
    Mixer.SetPaused(paused);
}

void Engine::Quit() {
    // The flag is set before the behaviours are told, so a Quit from inside OnQuit does nothing.
    if (!std::exchange(parts_->IsQuitting, true)) TellAll(Page(), "the end", [](Behaviour& behaviour) { behaviour.OnQuit(); });
}
bool Engine::IsQuitting() const { return parts_->IsQuitting; }

void Engine::SetDisplay(Display* display) {
    parts_->Display = display;
    PageChanged();
}

void Engine::PageChanged() { (parts_->IsRepeating ? parts_->HasRepeated : parts_->IsPageChanged) = true; }

// A touch at 100 counts as recent at 125 but no longer at 130. Without a display the answer is 60.
float Engine::BreathingSteps() const {
    constexpr double untilRest = 30;  // seconds: as long as somebody may think about his next move
    return parts_->Display ? parts_->Display->BreathingSteps(RealTime() - Input.LastTouched() < untilRest) : 60;
}

void Engine::Repeat(const std::function<void()>& change) {
    // The former value is put back afterwards, so an inner Repeat does not end the outer one.
    const bool before = std::exchange(parts_->IsRepeating, true);
    change();
    parts_->IsRepeating = before;
}

Engine::Parts::Parts(const Setup& setup)
    : Settings(setup.Data.empty() ? "" : setup.Data + "/settings.json"),
      Layouts(setup.Content),
      Resources(setup.Content),
      Mixer(setup.Sound) {
    // Threads start in the body, when Gate, HasWork and Jobs have been made, as Work uses them at
    // once.
    for (int i = 0; i < setup.Workers; ++i) Workers.emplace_back([this] { Work(); });
}

// Jobs still waiting are dropped; one under way is finished, but its result is not run. The
// threads must be joined before the members they use are destroyed.
Engine::Parts::~Parts() {
    {
        std::lock_guard lock(Gate);
        IsClosing = true;
        HasWork.notify_all();
    }
    for (std::thread& worker : Workers) worker.join();
}

void Engine::Parts::Work() {
    std::unique_lock lock(Gate);
    while (true) {
        HasWork.wait(lock, [this] { return IsClosing || !Jobs.empty(); });
        if (IsClosing) return;
        Job job = std::move(Jobs.front());
        Jobs.pop_front();
        // The job runs with Gate open, so that others can post and take jobs meanwhile.
        lock.unlock();
        std::function<void()> result;
        RunStep("work in the background", nullptr, [&] { result = job(); });
        // Frees what the job holds before Gate is locked again; a destructor that posts would
        // otherwise lock it twice.
        job = nullptr;
        lock.lock();
        if (result) Posted.push_back(std::move(result));
    }
}

void Engine::Parts::RunPosted() {
    std::vector<std::function<void()>> steps;
    std::deque<Job> jobs;
    {
        std::lock_guard lock(Gate);
        // Both lists are swapped out under the lock and run without it, so the steps themselves
        // may call Post or InBackground.
        steps.swap(Posted);
        if (Workers.empty()) jobs.swap(Jobs);
    }
    for (auto& step : steps) RunStep("a posted step", nullptr, step);
    for (Job& job : jobs)
        RunStep("work between frames", nullptr, [&] {
            if (auto result = job()) result();
        });
}

void Engine::Parts::Add(Behaviour& behaviour) {
    // RunHook passes over a behaviour until started_ is set, so one with a first-frame hook gets
    // no steps before it.
    if (behaviour.hooks_.FirstFrame)
        NotStarted.push_back(&behaviour);
    else
        behaviour.started_ = true;
    if (behaviour.hooks_.Step) Steppers.push_back(&behaviour);
    if (behaviour.hooks_.Animate) Animated.push_back(&behaviour);
    if (behaviour.hooks_.LateStep) LateSteppers.push_back(&behaviour);
    IsSomethingNewShown = true;
    BuildTogether([&] { Built.push_back(&behaviour); });
}

// Calls may nest, and only the outermost finishes the building. If an Add comes inside, Building
// goes 1, 2, 1, and the behaviour waits until it reaches 0. OnCreated runs for the whole batch
// before the first TellShown, so behaviours built together exist before one hears that it is
// shown.
void Engine::Parts::BuildTogether(const std::function<void()>& build) {
    ++Building;
    AtExit done([this] {
        if (--Building > 0) return;
        // Taken out first, because OnCreated may add behaviours, which then go through a round of
        // their own.
        std::vector<Behaviour*> built = std::move(Built);
        Built.clear();
        for (Behaviour* behaviour : built) {
            if (behaviour->IsGone()) continue;
            behaviour->created_ = true;
            RunStep("the creation", &behaviour->Object(), [&] { behaviour->OnCreated(); });
        }
        for (Behaviour* behaviour : built)
            if (!behaviour->IsGone()) behaviour->TellShown(behaviour->Object().ShownInTree());
    });
    build();
}

// A hook may make further objects; they start in the same frame.
void Engine::Parts::RunFirstFrames() {
    // Behaviours that are hidden stay in NotStarted and are looked at again once this flag is set.
    if (!std::exchange(IsSomethingNewShown, false)) return;
    for (size_t i = 0; i < NotStarted.size(); ++i) {
        Behaviour& behaviour = *NotStarted[i];
        if (behaviour.IsGone() || !behaviour.created_ || !behaviour.Object().ShownInTree()) continue;
        // Set before the hook, so that it is not called twice and the entry leaves the list below.
        behaviour.started_ = true;
        RunStep("the first frame", &behaviour.Object(), [&] { behaviour.OnFirstFrame(); });
    }
    std::erase_if(NotStarted, [](const Behaviour* behaviour) { return behaviour->started_; });
}

void Engine::Parts::RunHook(std::vector<Behaviour*>& behaviours, void (Behaviour::*hook)(float), const char* name, float seconds) {
    // The count is fixed, so behaviours added by a hook wait for the next round of this list. One
    // made in OnStep can still get OnLateStep in the same frame. Indices stay good when the list
    // grows.
    for (size_t i = 0, count = behaviours.size(); i < count; ++i) {
        Behaviour& behaviour = *behaviours[i];
        if (behaviour.IsGone() || !behaviour.started_ || !behaviour.stepping_ || !behaviour.Object().ShownInTree()) continue;
        RunStep(name, &behaviour.Object(), [&] { (behaviour.*hook)(seconds); });
    }
}

// What is destroyed on the way, by the destructors of others, goes with the next frame.
void Engine::Parts::FreeDestroyed() {
    if (Destroyed.empty() && Removed.empty()) return;
    const auto gone = [](const Behaviour* behaviour) { return behaviour->IsGone(); };
    // The lists are cleared while the behaviours still exist, since the test reads them and the
    // pointers would dangle afterwards.
    for (std::vector<Behaviour*>* list : {&NotStarted, &Steppers, &Animated, &LateSteppers}) std::erase_if(*list, gone);
    // Moved into locals, so that a destructor that destroys others adds to the emptied members and
    // not to the lists being freed.
    const auto destroyed = std::exchange(Destroyed, {});
    const auto removed = std::exchange(Removed, {});
}

}  // namespace sorvane
