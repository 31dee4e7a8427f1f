/*
 * Runs a server inside the test's own process, over a folder of its own and a clock that is moved
 * by hand. Messengers pass their frames to Handle. Restart and ChangePlayer replace the server
 * while folder, clock and log go on, so a new server meets what the old one stored.
 */
#pragma once

#include <gtest/gtest.h>

#include <optional>
#include <string>

#include "Game.h"
#include "Messenger.h"
#include "foundation/Deployment.h"
#include "foundation/Files.h"

namespace sorvane {

// A server without a network, which is told single messages.
class ServerMessages : public testing::Test {
protected:
    std::string Handle(const std::string& frame) {
        std::string reply = server->Handle(frame);
        reply.pop_back();
        return reply;
    }
    // The messenger holds this fixture's address and reaches the current server through Handle, so
    // it goes on after a restart.
    Messenger NewMessenger() {
        return {ReadDeployment(kContent / "deployment/development.json").KeyStrings,
                [this](const std::string& frame) { return Handle(frame); }};
    }
    void Restart() {
        server.reset();
        server.emplace(kContent, folder.Path, clock, RunningServer::seed);
    }
    void ChangePlayer(int id, const std::function<void(localserver::Player&)>& change) {
        server.reset();
        {
            // Storage closes with this block, before a new server opens the folder; id must belong
            // to a stored player.
            localserver::Storage storage(folder.Path);
            std::vector<localserver::Player> players = storage.ReadPlayers();
            localserver::Player& player = *std::ranges::find(players, id, &localserver::Player::ID);
            change(player);
            storage.Keep({&player});
        }
        Restart();
    }
    int FilesWith(const std::string& text) {
        int count = 0;
        for (const auto& file : std::filesystem::directory_iterator(folder.Path)) count += ReadFile(file)->find(text) != std::string::npos;
        return count;
    }

    Folder folder;
    std::string log;
    LogCapture capture{[this](LogLevel, std::string_view line) { log += line; }};
    ManualClock clock{DateTime::FromCivil(2026, 1, 5, 0, 0, 0, DateTimeKind::Utc)};
    // Declared last, so that it is gone before the folder and the clock it was given.
    std::optional<localserver::Server> server{std::in_place, kContent, folder.Path, clock, RunningServer::seed};
};

}  // namespace sorvane
