#pragma once

#include <functional>
#include <memory>
#include <string>
#include <string_view>

#include "foundation/Enumeration.h"

namespace sorvane {

// How an attempt to reach the game server went.
SORVANE_ENUM(NetClientStatus, None = 0, ConnectionError = 1, SendError = 2, ReceiveError = 3, Complete = 4, UnknownError = 5)

// One connection to the game server. It carries one frame there and one back.
class NetClient {
public:
    virtual ~NetClient() = default;

    // Connects, sends the frame and reads until the end mark arrives. Blocks, and so runs on a worker; no step may
    // take longer than the time-out, in milliseconds. What was received comes without the mark.
    virtual NetClientStatus Send(const std::string& address, int port, std::string_view frame, int timeout, std::string& received) = 0;
    // Makes Send give up at once, whether it runs already or not yet. From any thread.
    virtual void Reset() = 0;
};

// Makes a new connection for each attempt. Tests put a peer of their own here.
using NetClientFactory = std::function<std::unique_ptr<NetClient>()>;

// Over TCP.
std::unique_ptr<NetClient> NewSocketClient();

}  // namespace sorvane
