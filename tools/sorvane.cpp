#include <SDL.h>

#include <cstdio>
#include <cstdlib>
#include <exception>
#include <filesystem>
#include <future>
#include <memory>

#include "Program.h"
#include "app/Game.h"
#include "engine/QuietTerminal.h"
#include "engine/Window.h"
#include "foundation/Deployment.h"
#include "foundation/NumberText.h"
#include "localserver/Listener.h"
#include "localserver/Server.h"
#include "server/client/NetClient.h"
#include "server/client/WireFrame.h"
#ifdef SORVANE_DEBUG
#include "debug/DebugConsole.h"
#endif

// The game in a window, with a game server of its own that ends with it, or on one that is named. What the player has reached lies
// in the user's data folder, or in the one that is named.

namespace {

constexpr const char* kUsage =
    "sorvane [--server HOST:PORT] [--keys FILE] [data folder]\n"
    "  --server HOST:PORT  play on this server, where your friends are; sorvane-server is one. Else the game has its own\n"
    "  --keys FILE         the deployment's keys, as the server has them; content/deployment/README.md tells of them\n";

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

// Where friends play.
struct SharedServer {
    // Throws std::invalid_argument unless it is HOST:PORT.
    explicit SharedServer(const std::string& text) {
        const size_t colon = text.rfind(':');
        Port = sorvane::ParseInt(colon == std::string::npos ? "" : text.substr(colon + 1)).value_or(0);
        Host = text.substr(0, colon);
        const bool isName = !Host.empty() && Host.find_first_not_of("abcdefghijklmnopqrstuvwxyzABCDEFGHIJKLMNOPQRSTUVWXYZ0123456789.-_") ==
                                                 std::string::npos;
        if (!isName || Port < 1 || Port > 65535) throw std::invalid_argument("--server wants HOST:PORT, as in --server localhost:5051");
        if (Host == "localhost") Host = "127.0.0.1";
    }

    // A game server answers everything, also what it can't read. Throws when there is none.
    void Find(const sorvane::Deployment& keys) const {
        using namespace sorvane;
        constexpr int patience = 5000;
        std::string answer;
        const auto status = NewSocketClient()->Send(Host, Port, std::string(1, APIString::EndSign), patience, answer);
        const std::string place = Host + ":" + ToText(Port);
        if (status != NetClientStatus::Complete)
            throw std::runtime_error("no game server answers at " + place + ". ./run --serve starts one on this machine.");
        if (WireFrame(keys.KeyStrings).Decrypt(answer).empty())
            throw std::runtime_error("the server at " + place + " has other keys than this game. Name its file: --keys FILE");
    }

    std::string Host;
    int Port = 0;
};

}  // namespace

int main(int count, char** words) {
    using namespace sorvane;
    if (count == 2 && words[1] == std::string_view("--help")) return std::fputs(kUsage, stdout), 0;
#ifndef SORVANE_DEBUG
    const LogCapture log(ShowTrouble);
#endif
    try {
        const Arguments arguments(count, words, {"--server", "--keys"}, 1);
        const std::filesystem::path content = SORVANE_ROOT "/content", data = arguments.Word(0, UserData()),
                                    keys = arguments.Option("--keys");
        std::optional<SharedServer> shared;
        if (arguments.Options.contains("--server")) shared.emplace(arguments.Option("--server")).Find(ReadDeployment(content, keys));
        if (!HasScreen()) {
            std::fputs("There is no screen to play on.\n", stderr);
            return shared ? 1 : kNoScreen;
        }
        std::filesystem::create_directories(data);
        Game::Setup setup{.Content = content, .Data = data / "device", .Deployment = keys, .Workers = 2, .Sound = true};
        const Clock clock;
        std::unique_ptr<localserver::Server> server;
        std::optional<localserver::LoopbackListener> listener;
        if (shared) {
            // Each server has its own players, so the device keeps an account for each.
            setup.Data = data / (shared->Host + "-" + ToText(shared->Port));
            setup.Host = shared->Host;
            setup.Port = shared->Port;
            SDL_GL_LoadLibrary(nullptr);
        } else {
            // The server reads its tables while the graphics driver loads.
            auto reading = std::async(std::launch::async, [&] {
                return std::make_unique<localserver::Server>(content, data / "server", clock, std::nullopt, keys);
            });
            SDL_GL_LoadLibrary(nullptr);
            server = reading.get();
            setup.Port = listener.emplace(*server).Port();
        }
        Game game(setup);
#ifdef SORVANE_DEBUG
        StartDebugConsole();
#endif
        Window("Sorvane").Run();
        return 0;
    } catch (const std::invalid_argument& error) {
        std::fprintf(stderr, "Sorvane: %s\n%s", error.what(), kUsage);
        return 2;
    } catch (const std::filesystem::filesystem_error& error) {
        std::fprintf(stderr, "Sorvane can't use %s (%s). Name another data folder: ./run FOLDER\n", error.path1().c_str(),
                     error.code().message().c_str());
        return 1;
    } catch (const std::exception& error) {
        std::fprintf(stderr, "Sorvane: %s\n", error.what());
        return 1;
    }
}
