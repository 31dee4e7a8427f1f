#pragma once

#include <atomic>
#include <filesystem>
#include <optional>
#include <shared_mutex>
#include <string>
#include <string_view>

#include "foundation/Clock.h"
#include "localserver/Request.h"
#include "localserver/ServerContent.h"
#include "localserver/Storage.h"
#include "localserver/WebPages.h"

namespace sorvane::localserver {

// A game server for one machine: the peer of tests, and what the game plays against without a network. It keeps its players
// in a database in the data folder. An answer leaves only when what it changed is on disk, and a request that comes again
// because its answer was lost gets the same answer and changes nothing more.
class Server {
public:
    // Throws when the content cannot be read. With a seed, all that the server leaves to chance is the same in each run as
    // long as the requests are. The keys are the development set unless a file is named.
    Server(const std::filesystem::path& contentFolder, const std::filesystem::path& dataFolder, const Clock& clock,
           std::optional<uint32_t> seed = {}, const std::filesystem::path& deployment = {});

    // Where clients are told to send their requests.
    void SetPort(int port) { port_ = port; }

    // A frame without its end mark; the answer has one. From any thread, many at once.
    std::string Handle(std::string_view received);
    // A web page or picture; the request and the answer are those of a browser.
    std::string Browse(std::string_view request) const { return pages_.Answer(request, port_); }

private:
    Reply Answer(const ServerRequest& message);
    // What the server answered when the same request came before.
    std::optional<Reply> Recall(const ServerRequest& message, const Operation& operation);
    // Stores what a request has changed, and its answer.
    void Keep(Request& request, const Operation& operation, const Reply& reply);
    void CheckAccess(const ServerRequest& message, Access access, Seat& seat) const;
    void Take(Player& player);
    void SettleResidents();
    std::optional<int> MakeResident(const Resident& resident);
    Reply WhereToGo() const;

    const ServerContent content_;
    const WireFrame frame_;
    const WebPages pages_;
    const Clock& clock_;
    Chance chance_;
    std::atomic<int> port_ = 0;

    // Shared by requests that touch one player at most, who is locked by the seat; held alone by all others.
    std::shared_mutex mutex_;
    Seats seats_;
    Storage storage_;
};

}  // namespace sorvane::localserver
