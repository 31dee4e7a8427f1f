#pragma once

#include <algorithm>
#include <atomic>
#include <filesystem>
#include <functional>
#include <optional>
#include <string>

#include "../Project.h"
#include "foundation/Files.h"
#include "foundation/Log.h"
#include "localserver/Listener.h"
#include "localserver/Server.h"

namespace sorvane {

inline const std::filesystem::path kContent = InProject("content");

// A folder that is gone with its owner. In memory where there is such a place: the server waits for the disk with every
// change that it answers.
struct Folder {
    Folder() {
        const std::filesystem::path memory = "/dev/shm";
        const std::filesystem::path parent = std::filesystem::is_directory(memory) ? memory : std::filesystem::temp_directory_path();
        std::string name = (parent / "sorvane-server-XXXXXX").string();
        Path = mkdtemp(name.data());
    }
    ~Folder() { std::filesystem::remove_all(Path); }
    Folder(const Folder&) = delete;

    std::filesystem::path Path;
};

// Stands still but for a tick at each look: two messages of the same moment would be one to the server.
class TickingClock : public ManualClock {
public:
    using ManualClock::ManualClock;

    DateTime UtcNow() const override { return ManualClock::UtcNow() + TimeSpan{++looks_}; }

private:
    mutable std::atomic<int64_t> looks_ = 0;
};

// A server that listens on loopback, with a clock that the test sets.
struct RunningServer {
    RunningServer() { Restart(); }

    // Stops the server and starts it again on the same port. Between the two, its database may be changed.
    void Restart(const std::function<void()>& change = {}) {
        const int port = listener ? listener->Port() : 0;
        listener.reset();
        server.reset();
        if (change) change();
        server.emplace(content, Data(), clock, seed);
        listener.emplace(*server, port);
    }
    // From now on the server reads files that the test may change. They lie in the folder that this tells.
    std::filesystem::path OwnContent() {
        content = folder.Path / "content";
        std::filesystem::create_directories(content);
        for (const auto& entry : std::filesystem::directory_iterator(kContent))
            if (entry.path().filename() != "server") std::filesystem::create_symlink(entry.path(), content / entry.path().filename());
        std::filesystem::copy(kContent / "server", content / "server");
        Restart();
        return content / "server";
    }
    // From now on the tables have another version, and the same rows. The content must be the server's own.
    void BringOutNewTables() {
        const std::filesystem::path tables = content / "tables";
        if (std::filesystem::is_symlink(tables)) {
            std::filesystem::remove(tables);
            std::filesystem::create_directories(tables);
            for (const auto& file : std::filesystem::directory_iterator(kContent / "tables"))
                std::filesystem::create_symlink(file.path(), tables / file.path().filename());
        }
        WriteFile(tables / "New.csv", ReadFile(tables / "New.csv").value_or("") + "1\n");
        Restart();
    }
    void ChangePlayer(int id, const std::function<void(localserver::Player&)>& change) {
        Restart([&] {
            localserver::Storage storage(Data());
            std::vector<localserver::Player> players = storage.ReadPlayers();
            localserver::Player& player = *std::ranges::find(players, id, &localserver::Player::ID);
            change(player);
            storage.Keep({&player});
        });
    }

    static constexpr uint32_t seed = 1;  // so that days, draws and offers are the same in each run

    std::filesystem::path Data() const { return folder.Path / "server"; }
    std::filesystem::path Device(const std::string& name) const { return folder.Path / name; }
    int Port() const { return listener->Port(); }

    std::filesystem::path content = kContent;  // as of the next start
    Folder folder;
    LogCapture quiet{[](LogLevel, std::string_view) {}};
    TickingClock clock{DateTime::FromCivil(2026, 1, 5, 4, 0, 0, DateTimeKind::Utc)};  // noon where the server is
    std::optional<localserver::Server> server;
    std::optional<localserver::LoopbackListener> listener;
};

}  // namespace sorvane
