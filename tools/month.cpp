#include <chrono>
#include <cstdio>
#include <exception>
#include <random>

#include "foundation/Log.h"
#include "localserver/Listener.h"
#include "localserver/Server.h"
#include "localserver/month/Month.h"
#include "localserver/month/Study.h"
#include "model/GameData.h"
#include "tables/TableFolder.h"

// Lives a player's first month against a game server of its own, and tells it. `month lives [number]` lives that many whole
// lives of every kind of player with every character instead, and tells what the game's figures make of them.

namespace {

int TellLives(int livesOfEach) {
    using namespace sorvane;
    const LogCapture quiet([](LogLevel, std::string_view) {});
    const auto data = std::make_shared<const GameData>(LoadGameData(SORVANE_ROOT "/content/tables", LanguageE::EN));
    StudyLives(data, livesOfEach, [](const std::string& line) { std::puts(line.c_str()); });
    return 0;
}

}  // namespace

int main(int count, char** words) {
    using namespace sorvane;
    if (count > 1 && words[1] == std::string_view("lives")) return TellLives(count > 2 ? std::max(1, std::atoi(words[2])) : 2);
    std::string folder = (std::filesystem::temp_directory_path() / "sorvane-month-XXXXXX").string();
    if (!mkdtemp(folder.data())) return std::perror("month"), 1;
    int result = 0;
    try {
        const LogCapture quiet([](LogLevel level, std::string_view line) {
            if (level == LogLevel::Error) std::fprintf(stderr, "%.*s\n", static_cast<int>(line.size()), line.data());
        });
        const auto start = std::chrono::steady_clock::now();
        const std::filesystem::path content = SORVANE_ROOT "/content";
        const Clock clock;
        localserver::Server server(content, std::filesystem::path(folder) / "server", clock);
        const localserver::LoopbackListener listener(server);
        const int seed = std::random_device()() % 100'000;
        Month month(content, std::filesystem::path(folder) / "device", listener.Port(), "Ah Ming", seed, [](const std::string& line) {
            std::puts(line.c_str());
            std::fflush(stdout);
        });
        month.Live();
        const std::chrono::duration<double> seconds = std::chrono::steady_clock::now() - start;
        std::printf("A month in %.1f seconds.\n", seconds.count());
    } catch (const std::exception& error) {
        std::fprintf(stderr, "The month ended early: %s\n", error.what());
        result = 1;
    }
    std::filesystem::remove_all(folder);
    return result;
}
