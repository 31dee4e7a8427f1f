#include <chrono>
#include <cstdio>
#include <exception>
#include <optional>

#include "foundation/Log.h"
#include "foundation/NumberText.h"
#include "localserver/Listener.h"
#include "localserver/Server.h"
#include "localserver/month/Month.h"
#include "localserver/month/Study.h"
#include "model/GameData.h"
#include "tables/TableFolder.h"

// Lives a player's first month against a game server of its own, and tells it: always the same one, or that of the number
// that it is given. `month lives [number]` lives that many whole lives of every kind of player with every character instead,
// and tells what the game's figures make of them.

namespace {

constexpr int kTold = 60;  // when no other month is asked for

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
    const std::optional<int> asked = count > 1 ? ParseInt(words[1]) : kTold;
    if (!asked) return std::fprintf(stderr, "%s [number of a month], or %s lives [number]\n", words[0], words[0]), 2;
    const int seed = *asked;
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
        localserver::Server server(content, std::filesystem::path(folder) / "server", clock, seed);
        const localserver::LoopbackListener listener(server);
        Month month(content, std::filesystem::path(folder) / "device", listener.Port(), "Ah Ming", seed, [](const std::string& line) {
            std::puts(line.c_str());
            std::fflush(stdout);
        });
        month.Live();
        const std::chrono::duration<double> seconds = std::chrono::steady_clock::now() - start;
        std::printf(
            "Lived in %.1f seconds, against a game server of its own. Where there is a screen,\n"
            "./run lets you live it yourself. Another month: %s %d\n",
            seconds.count(), words[0], seed + 1);
    } catch (const std::exception& error) {
        std::fprintf(stderr, "The month ended early: %s\n", error.what());
        result = 1;
    }
    std::filesystem::remove_all(folder);
    return result;
}
