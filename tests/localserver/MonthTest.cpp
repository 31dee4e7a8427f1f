/*
 * Lets Month play a player's first days against a running server and checks its counters and the
 * lines it hands to a callback. Two runs are compared with one another instead of with stored
 * text. A narrower test puts HabitualLife alone before a hand-made character, without a server.
 * The last one sends many players at one server from separate threads.
 */
#include <gtest/gtest.h>

#include <thread>

#include "Game.h"
#include "localserver/month/Month.h"
#include "localserver/month/ServerCharacter.h"
#include "model/CharacterSave.h"
#include "model/GameValues.h"
#include "tables/TableFolder.h"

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

// From the same seed of the server come the same days, whenever that is.
TEST(FirstMonth, IsTheSameInEachRun) {
    std::vector<std::string> told[2];
    for (std::vector<std::string>& run : told) {
        RunningServer game;
        constexpr double halfAYear = 180 * 86400;
        // The second run starts 180 days later, so a date that found its way into a line would
        // make the two differ.
        if (&run == &told[1]) game.clock.Advance(halfAYear);
        Month(kContent, game.Device("device"), game.Port(), "Ah Ming", 7, [&](const std::string& line) { run.push_back(line); }).Live(10);
    }
    EXPECT_EQ(told[0], told[1]);
}

TEST(Habit, WhoHasLostTrainsAndComesBackStronger) {
    const LogCapture quiet([](LogLevel, std::string_view) {});
    const GameData data = LoadGameData(kContent / "tables");
    CharDataRaw c = ServerCharacter::Create(data, 1001).Saved;
    c.CurrentGameDayPhase = GameDayPhase::HomeStart;
    c.Veterancy = GameValues::TournamentUnlock_Veterancy;
    c.Cash = c.Exp = 10'000;
    constexpr Habit fighter{.Name = "fighter", .Fame = 1, .Tournaments = 1};
    HabitualLife life(data, fighter, 1);
    // Asks the same life for its next action. The character is unchanged between the first two
    // calls, so the second answer differs because of what life remembers.
    const auto isInCup = [&] {
        int statusID = 0;
        const CharData now = GameSystem::AssembleCharDataFromSave(c, data.GetCharTemplate(1001), 3, data, statusID, 1);
        return life.Next(c, now).MidTurnActionType == MidTurnActionType::InitTournamentBattle;
    };
    EXPECT_TRUE(isInCup());
    EXPECT_FALSE(isInCup());
    c.Veterancy += 2;
    EXPECT_TRUE(isInCup());
}

// Each with a character of its own, all against one server.
TEST(FirstMonth, IsLivedByManyPlayersAtOnce) {
#ifdef __SANITIZE_ADDRESS__
    constexpr size_t count = 8;  // takes ten times as long there
#else
    constexpr size_t count = 20;
#endif
    RunningServer game;
    // One element per thread in a vector that keeps its size, so no lock is needed. An exception
    // that left a thread would end the whole program, so its text is kept here.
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
