#include <chrono>
#include <cstdio>
#include <exception>

#include "foundation/Log.h"
#include "localserver/Listener.h"
#include "localserver/Server.h"
#include "localserver/month/Month.h"

// Lives a player's first month against a game server of its own, and tells it: month [seed]

int main(int count, char** arguments) {
    using namespace sorvane;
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
        Server server(content, std::filesystem::path(folder) / "server", clock);
        const LoopbackListener listener(server);
        const int seed = count > 1 ? std::atoi(arguments[1]) : static_cast<int>(std::random_device()() % 100000);
        Month month(content, std::filesystem::path(folder) / "device", listener.Port(), "Ah Ming", seed, [](const std::string& line) {
            std::puts(line.c_str());
            std::fflush(stdout);
        });
        month.Live();
        const std::chrono::duration<double> seconds = std::chrono::steady_clock::now() - start;
        std::printf("A month in %.1f seconds. To live it again: seed %d.\n", seconds.count(), seed);
    } catch (const std::exception& error) {
        std::fprintf(stderr, "The month ended early: %s\n", error.what());
        result = 1;
    }
    std::filesystem::remove_all(folder);
    return result;
}
