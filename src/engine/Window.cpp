#include "engine/Window.h"

#include <SDL.h>

#include <algorithm>
#include <stdexcept>

#include "engine/Engine.h"
#include "engine/Input.h"
#include "engine/Mixer.h"
#include "engine/Painter.h"
#include "engine/Screen.h"

namespace sorvane {

namespace {

// After the player was away, or the machine was busy, the game goes on from where it was.
constexpr float kLongestFrame = 0.1f;
// The longer a page has not changed, the less often it is looked after. A finger ends that at once.
constexpr double kLongestPause = 0.09;
constexpr int kScreenRate = 60;  // frames a second that any screen shows
constexpr int kLargestWithoutDriver = 720;

// Knows when the page changed last.
struct WatchedPainter : Painter {
    using Painter::Painter;
    void Draw(SceneObject& page) override {
        LastDrawn = TheEngine().RealTime();
        Painter::Draw(page);
    }
    double LastDrawn = 0;
};

}  // namespace

struct Window::Device {
    SDL_Window* Window = nullptr;
    SDL_Renderer* Renderer = nullptr;
    std::unique_ptr<WatchedPainter> Painter;
    const sorvane::Clock Clock;
    double LastFrame = Clock.Seconds();
    bool IsInSight = true;

    ~Device() {
        TheEngine().SetDisplay(nullptr);
        Painter.reset();
        if (Renderer) SDL_DestroyRenderer(Renderer);
        if (Window) SDL_DestroyWindow(Window);
        SDL_QuitSubSystem(SDL_INIT_VIDEO);
    }

    // Since the last frame, or since this was last asked.
    float SecondsPassed() {
        const double now = Clock.Seconds();
        return static_cast<float>(now - std::exchange(LastFrame, now));
    }

    void NewPainter() {
        Painter = std::make_unique<WatchedPainter>(Renderer);
        TheEngine().SetDisplay(IsInSight ? Painter.get() : nullptr);
    }

    // Nothing is drawn for nobody, and whoever held a button when the window went has let go of it elsewhere.
    void LookWhetherInSight() {
        const bool isInSight = !(SDL_GetWindowFlags(Window) & (SDL_WINDOW_HIDDEN | SDL_WINDOW_MINIMIZED));
        if (std::exchange(IsInSight, isInSight) == isInSight) return;
        TheEngine().SetDisplay(IsInSight ? Painter.get() : nullptr);
        if (!IsInSight) TheEngine().Input.CancelTouches();
    }

    bool HasGraphicsDriver() const {
        SDL_RendererInfo info;
        return SDL_GetRendererInfo(Renderer, &info) == 0 && !(info.flags & SDL_RENDERER_SOFTWARE);
    }

    // Without a graphics driver a large window is drawn at half its size, so that it answers at once.
    void Resized() {
        int width = 0, height = 0;
        SDL_GetRendererOutputSize(Renderer, &width, &height);
        const int part = std::min(width, height) > kLargestWithoutDriver && !HasGraphicsDriver() ? 2 : 1;
        TheEngine().Screen.SetPixels({static_cast<float>(width / part), static_cast<float>(height / part)});
        Painter->DrawAnew();
        TheEngine().PageChanged();
    }

    void Take(const SDL_Event& event) {
        switch (event.type) {
            case SDL_QUIT: TheEngine().Quit(); break;
            case SDL_APP_WILLENTERBACKGROUND: TheEngine().SetPaused(true); break;
            case SDL_APP_DIDENTERFOREGROUND: TheEngine().SetPaused(false, SecondsPassed()); break;
            case SDL_RENDER_TARGETS_RESET:
            case SDL_RENDER_DEVICE_RESET: NewPainter(); break;  // the device has lost its textures
            case SDL_AUDIODEVICEREMOVED:
                if (!event.adevice.iscapture) TheEngine().Mixer.DeviceLost();
                break;
            case SDL_WINDOWEVENT:
                LookWhetherInSight();
                if (event.window.event == SDL_WINDOWEVENT_SIZE_CHANGED) Resized();
                if (event.window.event == SDL_WINDOWEVENT_EXPOSED) TheEngine().PageChanged();
                break;
            default: TheEngine().Input.Take(event); break;
        }
    }
};

Window::Window(const std::string& title, Vector2 pixels) {
    if (SDL_InitSubSystem(SDL_INIT_VIDEO) != 0) throw std::runtime_error(std::string("no screen: ") + SDL_GetError());
    device_ = std::make_unique<Device>();
    SDL_SetHint(SDL_HINT_RENDER_SCALE_QUALITY, "linear");
    device_->Window = SDL_CreateWindow(title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, static_cast<int>(pixels.x),
                                       static_cast<int>(pixels.y), SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI);
    if (device_->Window)
        device_->Renderer = SDL_CreateRenderer(device_->Window, -1, SDL_RENDERER_PRESENTVSYNC | SDL_RENDERER_TARGETTEXTURE);
    if (!device_->Renderer) throw std::runtime_error(std::string("no window: ") + SDL_GetError());
    device_->NewPainter();
    device_->Resized();
    TheEngine().Input.StopTyping();  // a window begins with its keyboard open
}

Window::~Window() = default;

void Window::Run() {
    while (Frame()) {
        const auto millisecondsLeft = [&](double pause) {
            return std::max(static_cast<int>((device_->LastFrame + pause - device_->Clock.Seconds()) * 1000), 0);
        };
        // Drawing waits for the screen, unless it is to be slower. While there is nothing to draw, input is what to wait for.
        const int rate = TheEngine().Screen.FrameRate;
        if (rate < kScreenRate) SDL_Delay(static_cast<Uint32>(millisecondsLeft(1.0 / rate)));
        const double rest = TheEngine().RealTime() - device_->Painter->LastDrawn;
        const int left = millisecondsLeft(std::clamp(rest / 10, 1.0 / kScreenRate, kLongestPause));
        if (left > 0) SDL_WaitEventTimeout(nullptr, left);
    }
}

bool Window::Frame() {
    SDL_Event event;
    while (SDL_PollEvent(&event)) device_->Take(event);
    const float seconds = device_->SecondsPassed();
    TheEngine().Advance(std::min(seconds, kLongestFrame), seconds);
    return !TheEngine().IsQuitting();
}

}  // namespace sorvane
