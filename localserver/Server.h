#pragma once

#include <atomic>
#include <filesystem>
#include <shared_mutex>
#include <string>
#include <string_view>

#include "foundation/Clock.h"
#include "localserver/Request.h"
#include "localserver/ServerContent.h"

namespace sorvane::localserver {

// A game server for one machine: the peer of tests, and what the game plays against without a network. It keeps each
// player in a file of the data folder. An answer leaves only when what it changed is on disk, and a request that comes
// again because its answer was lost gets the same answer and changes nothing more.
class Server {
public:
    // Throws when the content cannot be read.
    Server(const std::filesystem::path& contentFolder, std::filesystem::path dataFolder, const Clock& clock);

    // Where clients are told to send their requests.
    void SetPort(int port) { port_ = port; }

    // A frame without its end mark; the answer has one. From any thread, many at once.
    std::string Handle(std::string_view received);

private:
    Reply Answer(const ServerRequest& message);
    Reply Run(const Operation& operation, Request& request);
    void CheckAccess(const ServerRequest& message, Access access, Seat& seat) const;
    void Keep(Player& player);
    std::filesystem::path FileOf(int id) const;
    Reply WhereToGo() const;

    const ServerContent content_;
    const WireFrame frame_;
    const std::filesystem::path folder_;
    const Clock& clock_;
    std::atomic<int> port_ = 0;

    // Shared by requests that touch one player at most, who is locked by the seat; held alone by all others.
    std::shared_mutex mutex_;
    Seats seats_;
};

}  // namespace sorvane::localserver
