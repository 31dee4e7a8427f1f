#pragma once

#include <filesystem>
#include <mutex>
#include <optional>
#include <string>
#include <vector>

#include "foundation/DateTime.h"
#include "localserver/Player.h"

struct sqlite3;

namespace sorvane::localserver {

// An answer that changed something. Its request may come again, because the client never saw the answer.
struct StoredAnswer {
    std::string Request;  // tells the request by a digest
    int PLY_ID = 0;
    std::string Payload;
    DateTime Time;
    // The request counted a character's actions. It may come again until the next such request shows that the client goes on.
    bool CountsActions = false;
};

// The server's database in its data folder, which it has for itself alone. All that one call stores is on disk when the call
// returns, or nothing of it. From any thread.
class Storage {
public:
    // Throws std::runtime_error, as all others do, when the database does not work.
    explicit Storage(const std::filesystem::path& folder);
    ~Storage();
    Storage(const Storage&) = delete;

    // A damaged player is left out and stays in the database as it is.
    std::vector<Player> ReadPlayers();
    // The highest number of a player, damaged ones too; 0 without players.
    int LastPlayerID();

    std::optional<std::string> FindAnswer(const std::string& request);
    void Keep(const std::vector<const Player*>& players, const std::optional<StoredAnswer>& answer = {});

private:
    class Statement;

    int StoredVersion();
    void Run(const std::string& sql);
    void Write(const StoredAnswer& answer);

    std::mutex mutex_;
    sqlite3* database_ = nullptr;
};

}  // namespace sorvane::localserver
