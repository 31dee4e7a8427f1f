#include "engine/Window.h"

#include <SDL.h>
#include <gtest/gtest.h>

#include "World.h"
#include "engine/Image.h"
#include "engine/Input.h"
#include "engine/Screen.h"

namespace sorvane {
namespace {

// SDL's driver for machines without a screen.
TEST(Window, BringsPageAndPlayerTogether) {
    SDL_SetHint(SDL_HINT_VIDEODRIVER, "dummy");
    World world;
    SceneObject::Create("Area", world.Engine.Page()).Add<Image>();
    {
        Window window("Sorvane", {300, 600});
        EXPECT_EQ(world.Engine.Screen.Pixels(), (Vector2{300, 600}));
        EXPECT_FALSE(SDL_IsTextInputActive());
        EXPECT_TRUE(window.Frame());
        SDL_Event event{};
        event.type = SDL_MOUSEBUTTONDOWN;
        event.button.button = SDL_BUTTON_LEFT;
        event.button.x = 150, event.button.y = 300;
        SDL_PushEvent(&event);
        EXPECT_TRUE(window.Frame());
        EXPECT_TRUE(world.Engine.Input.ButtonPressed(0));
        EXPECT_EQ(world.Engine.Input.PointerPosition(), (Vector2{540, 1080}));
        event = {};
        event.type = SDL_RENDER_DEVICE_RESET;
        SDL_PushEvent(&event);
        EXPECT_TRUE(window.Frame());
        event.type = SDL_QUIT;
        SDL_PushEvent(&event);
        window.Run();
        EXPECT_TRUE(world.Engine.IsQuitting());
    }
    world.Tenths(1);
    EXPECT_TRUE(world.Logged.empty());
}

}  // namespace
}  // namespace sorvane
