#include <SDL.h>

#include <cstdio>
#include <cstdlib>
#include <exception>
#include <filesystem>
#include <future>
#include <memory>

#include "app/Game.h"
#include "engine/QuietTerminal.h"
#include "engine/Window.h"
#include "foundation/Log.h"
#include "localserver/Listener.h"
#include "localserver/Server.h"
#ifdef SORVANE_DEBUG
#include "debug/DebugConsole.h"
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

// Without a screen SDL still finds drivers that draw for nobody.
bool HasScreen() {
    const sorvane::QuietTerminal quiet;
    if (SDL_Init(SDL_INIT_VIDEO) != 0) return false;
    const std::string_view driver = SDL_GetCurrentVideoDriver();
    return driver != "offscreen" && driver != "dummy" && driver != "evdev";
}

#ifndef SORVANE_DEBUG
// A player's terminal tells what went wrong, and nothing else.
void ShowTrouble(sorvane::LogLevel level, std::string_view text) {
    if (level != sorvane::LogLevel::Info) std::fprintf(stderr, "%.*s\n", static_cast<int>(text.size()), text.data());
}
#endif

}  // namespace

int main(int count, char** arguments) {
    using namespace sorvane;
    const std::string_view word = count > 1 ? arguments[1] : "";
    if (count > 2 || word.starts_with('-')) {
        std::fputs("Sorvane takes the name of a data folder, and nothing else.\n", stderr);
        return 2;
    }
    if (!HasScreen()) {
        std::fputs("There is no screen to play on.\n", stderr);
        return kNoScreen;
    }
#ifndef SORVANE_DEBUG
    const LogCapture log(ShowTrouble);
#endif
    try {
        const std::filesystem::path content = SORVANE_ROOT "/content", data = word.empty() ? UserData() : std::filesystem::path(word);
        std::filesystem::create_directories(data);
        const Clock clock;
        // The server reads its tables while the graphics driver loads.
        auto reading =
            std::async(std::launch::async, [&] { return std::make_unique<localserver::Server>(content, data / "server", clock); });
        SDL_GL_LoadLibrary(nullptr);
        const std::unique_ptr<localserver::Server> server = reading.get();
        const localserver::LoopbackListener listener(*server);
        Game game({.Content = content, .Data = data / "device", .Port = listener.Port(), .Workers = 2, .Sound = true});
#ifdef SORVANE_DEBUG
        StartDebugConsole();
#endif
        Window("Sorvane").Run();
        return 0;
    } catch (const std::filesystem::filesystem_error& error) {
        std::fprintf(stderr, "Sorvane can't use %s (%s). Name another data folder: ./run FOLDER\n", error.path1().c_str(),
                     error.code().message().c_str());
        return 1;
    } catch (const std::exception& error) {
        std::fprintf(stderr, "Sorvane: %s\n", error.what());
        return 1;
    }
}
