#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <string>

#include "foundation/Clock.h"
#include "foundation/Settings.h"
#include "foundation/UnseededRandom.h"

namespace sorvane {

class Behaviour;
class Display;
class Input;
class Layouts;
class Mixer;
class Resources;
class SceneObject;
class Scenes;
class Screen;
class WebRequests;
struct Device;
struct Services;

// The phone game engine of Sorvane. It knows nothing of the game. Where to find what:
//
//   SceneObject   a node of the scene tree and its place     Behaviour     what makes it do something
//   Ref           a handle that knows when it is gone        Scenes        loaded and unloaded by name
//   Task          work over several frames                   Signal        what a task waits for; Answer
//   Tween         changes over time; Sequence
//   ClipPlayer    animations by name                         Animator      animations by trigger
//   Label, Image, RawImage, Particles                        what is drawn; Widget
//   Button, Slider, Toggle, InputField, ScrollView           what is touched; Control, PointerEvent
//   LayoutGroup, Canvas, FadeGroup, Mask                     what orders and covers
//   UIElement     a panel's widgets and actions              Layouts       XML that authors write
//   AudioSource   sounds                                     Camera        a picture of a small world
//   Driver        plays the game in tests                    Painter, Window
//
// Where a function wants an object, pass it plainly; what you keep, keep as Ref. Tasks and tweens end with
// the behaviour that started them; whatever else calls you back later gets WhileHere(...) around the call.
// All of it is used from the main thread, but for Post and InBackground.
class Engine {
public:
    struct Setup {
        std::string Content;  // the folder of pictures, sounds and layouts
        std::string Data;     // the folder of what this installation keeps; none: only in memory
        bool Sound = false;
        // Threads that read and decode. None: that work is done between frames, so tests never wait.
        int Workers = 0;
        const sorvane::Clock* Clock = nullptr;  // of the device; none: the real one
    };

    Engine();
    explicit Engine(const Setup& setup);
    ~Engine();

    // One frame. The countdown clock may run on by more than the game does, after a pause.
    void Advance(float seconds) { Advance(seconds, seconds); }
    void Advance(float gameSeconds, float realSeconds);
    int64_t Frame() const;
    // Seconds since the start, as of this frame: of the game, and for countdowns to moments outside it.
    double Time() const;
    double RealTime() const;

    // The top of the tree, as large as the screen. Its children are the scenes.
    SceneObject& Page();

    // Runs a step at the start of the next frame. From any thread.
    void Post(std::function<void()> step);
    // Runs the work on another thread, and what it returns at the start of a later frame.
    void InBackground(std::function<std::function<void()>()> work);
    bool HasWorkers() const;

    // The player left the application, or came back after so many seconds.
    void SetPaused(bool paused, float secondsAway = 0);
    void Quit();
    bool IsQuitting() const;

    // Who draws the page, or none.
    void SetDisplay(Display* display);
    // Something that can be seen changed; the page is drawn at the end of this frame.
    void PageChanged();
    // What changes in here comes again and again: where drawing is slow, the page is drawn for it less often.
    void Repeat(const std::function<void()>& change);
    // How often a second a figure that only breathes may be seen to move; 0: it stands still.
    float BreathingSteps() const;

private:
    friend class Behaviour;
    friend class SceneObject;
    struct Parts;

    std::unique_ptr<Parts> parts_;

public:
    sorvane::Screen& Screen;
    sorvane::Scenes& Scenes;
    sorvane::Layouts& Layouts;
    sorvane::Resources& Resources;
    sorvane::Input& Input;
    sorvane::Mixer& Mixer;
    sorvane::WebRequests& Web;
    sorvane::Settings& Settings;
    sorvane::Device& Device;
    sorvane::Services& Services;
    const sorvane::Clock& Clock;
    UnseededRandom Random;  // what the player merely sees
};

// The one engine that runs. Throws std::logic_error before it is made and after it is gone.
Engine& TheEngine();

}  // namespace sorvane
