#include <SDL.h>

#include <cstdio>
#include <cstdlib>
#include <exception>
#include <filesystem>
#include <future>
#include <memory>

#include "app/Game.h"
#include "engine/Window.h"
#include "foundation/Log.h"
#include "localserver/Listener.h"
#include "localserver/Server.h"
#ifdef SORVANE_DEBUG
#include "DebugConsole.h"
#endif

// The game in a window, with a game server of its own that ends with it. What the player has reached lies in the user's
// data folder, or in the one that is named: sorvane [data folder]

namespace {

std::filesystem::path UserData() {
    if (const char* data = std::getenv("XDG_DATA_HOME"); data && *data) return std::filesystem::path(data) / "sorvane";
    const char* home = std::getenv("HOME");
    return std::filesystem::path(home && *home ? home : ".") / ".local/share/sorvane";
}

constexpr int kNoScreen = 3;  // `run` then tells the month in text

#ifndef SORVANE_DEBUG
// A player's terminal tells what went wrong, and nothing else.
void ShowTrouble(sorvane::LogLevel level, std::string_view text) {
    if (level != sorvane::LogLevel::Info) std::fprintf(stderr, "%.*s\n", static_cast<int>(text.size()), text.data());
}
#endif

}  // namespace

int main(int count, char** arguments) {
    using namespace sorvane;
    if (SDL_Init(SDL_INIT_VIDEO) != 0) {
        std::fprintf(stderr, "There is no screen to play on: %s\n", SDL_GetError());
        return kNoScreen;
    }
#ifndef SORVANE_DEBUG
    const LogCapture log(ShowTrouble);
#endif
    try {
        const std::filesystem::path content = SORVANE_ROOT "/content", data = count > 1 ? arguments[1] : UserData();
        std::filesystem::create_directories(data);
        const Clock clock;
        // The server reads its tables while the graphics driver loads.
        auto reading = std::async(std::launch::async, [&] { return std::make_unique<localserver::Server>(content, data / "server", clock); });
        SDL_GL_LoadLibrary(nullptr);
        const std::unique_ptr<localserver::Server> server = reading.get();
        const localserver::LoopbackListener listener(*server);
        Game game({.Content = content, .Data = data / "device", .Port = listener.Port(), .Workers = 2, .Sound = true});
#ifdef SORVANE_DEBUG
        StartDebugConsole();
#endif
        Window("Sorvane").Run();
        return 0;
    } catch (const std::exception& error) {
        std::fprintf(stderr, "Sorvane: %s\n", error.what());
        return 1;
    }
}
