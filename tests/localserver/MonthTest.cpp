#include <gtest/gtest.h>

#include <thread>

#include "Game.h"
#include "localserver/month/Month.h"

namespace sorvane {

TEST(FirstMonth, IsLived) {
    RunningServer game;
    std::vector<std::string> told;
    Month month(kContent, game.Device("device"), game.Port(), "Ah Ming", 7, [&](const std::string& line) { told.push_back(line); });
    month.Live();
    EXPECT_EQ(month.Bills, 1);
    EXPECT_GE(month.Battles, 1);
    EXPECT_GE(month.Uploads, 32);
    EXPECT_GE(told.size(), 32u);
}

// From the same seed of the server come the same days.
TEST(FirstMonth, IsTheSameInEachRun) {
    std::vector<std::string> told[2];
    for (std::vector<std::string>& run : told) {
        RunningServer game;
        Month(kContent, game.Device("device"), game.Port(), "Ah Ming", 7, [&](const std::string& line) { run.push_back(line); }).Live(10);
    }
    EXPECT_EQ(told[0], told[1]);
}

// Each with a character of its own, all against one server.
TEST(FirstMonth, IsLivedByManyPlayersAtOnce) {
#ifdef __SANITIZE_ADDRESS__
    constexpr size_t count = 8;  // takes ten times as long there
#else
    constexpr size_t count = 20;
#endif
    RunningServer game;
    std::vector<std::string> failures(count);
    std::vector<std::thread> players;
    for (size_t i = 0; i < failures.size(); ++i)
        players.emplace_back([&, i] {
            const std::string name = "Player " + std::to_string(i);
            try {
                Month(kContent, game.Device(name), game.Port(), name, static_cast<int>(i)).Live();
            } catch (const std::exception& error) {
                failures[i] = error.what();
            }
        });
    for (std::thread& player : players) player.join();
    EXPECT_EQ(failures, std::vector<std::string>(failures.size()));
}

}  // namespace sorvane
