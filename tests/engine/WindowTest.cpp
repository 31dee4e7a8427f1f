/*
 * Opens real windows on SDL's dummy video driver and checks what reaches the engine and what
 * reaches the pixels. A test builds a World first, then its page, then the Window, so that the
 * window is destroyed before the engine it serves. Input goes in through SDL's event queue and
 * takes effect in the next Frame or in Run. The last test has no window and paints through a
 * software renderer into a surface in memory.
 */
#include "engine/Window.h"

#include <SDL.h>
#include <gtest/gtest.h>

#include <chrono>
#include <cstring>
#include <optional>

#include "Samples.h"
#include "World.h"
#include "engine/Driver.h"
#include "engine/Image.h"
#include "engine/Input.h"
#include "engine/Painter.h"
#include "engine/Resources.h"
#include "engine/Screen.h"

namespace sorvane {
namespace {

// SDL's driver for machines without a screen.
TEST(Window, BringsPageAndPlayerTogether) {
    // SDL reads this hint when its video part starts, so it has to be set before a window is made.
    SDL_SetHint(SDL_HINT_VIDEODRIVER, "dummy");
    World world;
    SceneObject::Create("Area", world.Engine.Page()).Add<Image>();
    {
        Window window("Sorvane", {300, 600});
        EXPECT_EQ(world.Engine.Screen.Pixels(), (Vector2{300, 600}));
        EXPECT_FALSE(SDL_IsTextInputActive());
        EXPECT_TRUE(window.Frame());
        EXPECT_GT(world.Engine.BreathingSteps(), 0);
        // No time passes here, as the first argument is the step in seconds.
        world.Engine.Advance(0, 31);
        EXPECT_EQ(world.Engine.BreathingSteps(), 0) << "without a graphics driver all of the page is painted for each";
        SDL_Event event{};
        event.type = SDL_MOUSEBUTTONDOWN;
        event.button.button = SDL_BUTTON_LEFT;
        // The middle of the window. The page is 1080 units wide, so a pixel counts 1080 / 300 =
        // 3.6 units and (150, 300) becomes (540, 1080).
        event.button.x = 150, event.button.y = 300;
        SDL_PushEvent(&event);
        EXPECT_TRUE(window.Frame());
        EXPECT_TRUE(world.Engine.Input.ButtonPressed(0));
        EXPECT_EQ(world.Engine.Input.PointerPosition(), (Vector2{540, 1080}));
        // SDL_Event is a union, so the button's data is wiped before the event is used for another
        // type.
        event = {};
        event.type = SDL_RENDER_DEVICE_RESET;
        SDL_PushEvent(&event);
        EXPECT_TRUE(window.Frame());
        // Queued before Run is entered, because Run keeps this thread until the engine quits.
        event.type = SDL_QUIT;
        SDL_PushEvent(&event);
        window.Run();
        EXPECT_TRUE(world.Engine.IsQuitting());
    }
    // The window is gone by now, and the engine must still get through a frame without it.
    world.Tenths(1);
    EXPECT_TRUE(world.Logged.empty());
}

TEST(Window, MinimisedItDrawsNothingAndHoldsNoButton) {
    SDL_SetHint(SDL_HINT_VIDEODRIVER, "dummy");
    World world;
    SceneObject& area = SceneObject::Create("Area", world.Engine.Page());
    struct Painted : Widget {
        Painted() : Widget(false) {}
        void Paint(Painter&) const override { ++Times; }
        // Paint is const, so the counter has to be mutable.
        mutable int Times = 0;
    };
    auto& painted = area.Add<Painted>();
    Window window("Sorvane", {300, 600});
    // Pushes one left button event and runs the frame that handles it.
    const auto press = [&](Uint32 type) {
        SDL_Event event{};
        event.type = type;
        event.button.button = SDL_BUTTON_LEFT;
        SDL_PushEvent(&event);
        window.Frame();
    };
    press(SDL_MOUSEBUTTONDOWN);
    EXPECT_TRUE(world.Engine.Input.ButtonHeld(0));
    SDL_Window* shown = SDL_GetWindowFromID(1);
    // SDL counts window ids upwards and windows of earlier tests may have used the first ones, so
    // the id is searched for. The loop ends because a window is open.
    for (Uint32 id = 1; !shown; ++id) shown = SDL_GetWindowFromID(id);
    SDL_HideWindow(shown);
    window.Frame();
    window.Frame();
    // No button-up event was pushed: hiding the window alone has to release the button.
    EXPECT_FALSE(world.Engine.Input.ButtonHeld(0));
    const int before = painted.Times;
    // Asks for a new painting, which must not happen while the window is hidden.
    world.Engine.PageChanged();
    window.Frame();
    EXPECT_EQ(painted.Times, before);
    SDL_ShowWindow(shown);
    window.Frame();
    EXPECT_GT(painted.Times, before);
    press(SDL_MOUSEBUTTONDOWN);
    // A press is news only if the button was up before, so this also shows that the earlier one
    // was let go.
    EXPECT_TRUE(world.Engine.Input.ButtonPressed(0));
}

TEST(Window, DrawsNoMoreFramesThanAreAskedFor) {
    struct Counter : Behaviour {
        void OnStep(float) override {
            Changed();
            ++frames;
            if (TheEngine().RealTime() > 0.5) TheEngine().Quit();
        }
        void OnQuit() override { ++ends; }
        int frames = 0, ends = 0;
    };
    SDL_SetHint(SDL_HINT_VIDEODRIVER, "dummy");
    World world;
    auto& counter = SceneObject::Create("Area", world.Engine.Page()).Add<Counter>();
    world.Engine.Screen.FrameRate = 20;
    Window window("Sorvane", {300, 600});
    window.Run();
    // Half a second at 20 frames a second is 10 frames, and the step that notices the end comes on
    // top. The limit of 13 leaves a little room.
    EXPECT_LE(counter.frames, 13);
    EXPECT_EQ(counter.ends, 1);
}

// SDL's driver without a screen is none for graphics either.
TEST(Window, ALargeOneIsDrawnAtHalfItsSizeWithoutAGraphicsDriver) {
    SDL_SetHint(SDL_HINT_VIDEODRIVER, "dummy");
    World world;
    auto& area = SceneObject::Create("Area", world.Engine.Page()).Add<Image>();
    area.Object().SetAnchors({0.5f, 0}, {1, 0.5f});  // the lower right quarter
    // Without a size delta the image fills its anchors exactly, so its edges lie at x = 540 and y
    // = 960 of the window.
    area.Object().SetSizeDelta({0, 0});
    Window window("Sorvane", {1080, 1920});
    EXPECT_EQ(world.Engine.Screen.Pixels(), (Vector2{540, 960}));
    SDL_Event event{};
    event.type = SDL_MOUSEMOTION;
    event.motion.windowID = 1;
    while (!SDL_GetWindowFromID(event.motion.windowID)) ++event.motion.windowID;
    // Events count in window pixels from the top, the pointer in page units from the bottom: 1920
    // - 1440 = 480. Drawing at half size must not change this.
    event.motion.x = 810, event.motion.y = 1440;
    SDL_PushEvent(&event);
    EXPECT_TRUE(window.Frame());
    EXPECT_EQ(world.Engine.Input.PointerPosition(), (Vector2{810, 480}));
    const SDL_Surface* shown = SDL_GetWindowSurface(SDL_GetWindowFromID(event.motion.windowID));
    const auto pixel = [&](int x, int y) {
        uint32_t value = 0;
        // Rows are pitch bytes apart, which can be more than four times the width.
        std::memcpy(&value, static_cast<const uint8_t*>(shown->pixels) + y * shown->pitch + x * 4, 4);
        // Drops the top byte, which holds no color.
        return value & 0xFFFFFF;
    };
    // One place inside the image, then one to the left of it and one above it.
    EXPECT_EQ(pixel(1070, 1910), 0xFFFFFFu);
    EXPECT_EQ(pixel(500, 1910), 0u);
    EXPECT_EQ(pixel(1070, 900), 0u);
}

// The window keeps the only copy of its pixels.
TEST(Window, ALargePictureIsThereForEverybody) {
    SDL_SetHint(SDL_HINT_VIDEODRIVER, "dummy");
    SampleFolder content;
    Picture red{400, 400, {}};
    for (int i = 0; i < 400 * 400; ++i) red.Pixels.insert(red.Pixels.end(), {255, 0, 0, 255});
    content.Write("pictures/Red.png", EncodePng(red));
    // Once without a worker and once with one, since the picture may then arrive some frames
    // later.
    for (const int workers : {0, 1}) {
        SCOPED_TRACE(workers);
        World world({.Content = content.Root, .Workers = workers});
        auto& image = SceneObject::Create("Area", world.Engine.Page()).Add<Image>();
        image.SetSprite(world.Engine.Resources.LoadSprite("Red"));
        Sprite made("Made", red);
        auto& other = SceneObject::Create("Other", world.Engine.Page()).Add<Image>();
        other.SetSprite(made);
        Window window("Sorvane", {300, 600});
        const auto end = std::chrono::steady_clock::now() + std::chrono::seconds(20);
        while (image.Sprite()->Picture().Pixels.empty() && std::chrono::steady_clock::now() < end) window.Frame();
        // The second round comes after the device was reset, when the textures have to be made
        // again.
        for (int i = 0; i < 2; ++i) {
            EXPECT_TRUE(window.Frame());
            const Picture seen = Driver().TakePicture();
            // Red byte of the middle pixel: row 300, column 150, four bytes a pixel.
            EXPECT_EQ(seen.Pixels[(300 * 300 + 150) * 4], 255);
            for (const Sprite* sprite : {image.Sprite().Get(), &made}) EXPECT_EQ(sprite->Picture().Width, 400) << sprite->Name();
            SDL_Event lost{};
            lost.type = SDL_RENDER_DEVICE_RESET;
            SDL_PushEvent(&lost);
        }
    }
}

// More large pictures than a device should hold: each is there when it is shown, also the first ones once more.
TEST(Window, WhatItLetGoOfComesBack) {
    constexpr int side = 1010, count = 14;  // a worker reads these only when they are shown
    SampleFolder content;
    // Even names get a red of 100, odd ones 200, so neighbours can be told apart.
    for (int color : {0, 1}) {
        Picture picture{side, side, std::vector<uint8_t>(side * side * 4, 255)};
        for (size_t i = 0; i < picture.Pixels.size(); i += 4) picture.Pixels[i] = static_cast<uint8_t>((1 + color) * 100);
        const std::string png = EncodePng(picture);
        for (int i = color; i < count; i += 2) content.Write("pictures/" + std::to_string(i) + ".png", png);
    }
    const std::unique_ptr<SDL_Surface, decltype(&SDL_FreeSurface)> surface(
        SDL_CreateRGBSurfaceWithFormat(0, 90, 160, 32, SDL_PIXELFORMAT_RGBA32), SDL_FreeSurface);
    World world({.Content = content.Root, .Workers = 1});
    world.Engine.Screen.SetPixels({90, 160});
    SDL_Renderer* renderer = SDL_CreateSoftwareRenderer(surface.get());
    // Optional, so that it can be destroyed before its renderer.
    std::optional<Painter> painter(renderer);
    world.Engine.SetDisplay(&*painter);
    auto& image = SceneObject::Create("Area", world.Engine.Page()).Add<Image>();
    // Fills the page: 1080 / 90 and 1920 / 160 are both 12 units a pixel.
    image.Object().SetSize({1080, 1920});
    // The last two rounds show pictures 0 and 1 again. As count is even, i % 2 still names the
    // right color there.
    for (int i = 0; i < count + 2; ++i) {
        image.SetSprite(world.Engine.Resources.LoadSprite(std::to_string(i % count)));
        const auto end = std::chrono::steady_clock::now() + std::chrono::seconds(20);
        const auto seen = [&] { return painter->Capture().Pixels[(80 * 90 + 45) * 4]; };
        // At least one frame has to run before looking, as the surface still shows the picture
        // before.
        do world.Engine.Advance(0.016f);
        while (seen() != (1 + i % 2) * 100 && std::chrono::steady_clock::now() < end);
        EXPECT_EQ(seen(), (1 + i % 2) * 100) << i;
    }
    // Taken down in order: the engine lets go of the painter, the painter of the renderer, and the
    // surface is freed last.
    world.Engine.SetDisplay(nullptr);
    painter.reset();
    SDL_DestroyRenderer(renderer);
}

}  // namespace
}  // namespace sorvane
