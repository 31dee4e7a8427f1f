#pragma once

#include <condition_variable>
#include <deque>
#include <functional>
#include <map>
#include <mutex>
#include <string>
#include <thread>
#include <vector>

#include "server/client/ServerFrame.h"

namespace sorvane {

// A game server that does what a test tells it, over real loopback sockets. By default it answers each request with
// the payload set for its code. Connections are served one after the other.
class ScriptedPeer {
public:
    // One accepted connection. It is closed when its script ends.
    class Connection {
    public:
        explicit Connection(int socket) : socket_(socket) {}
        // What the client sends, up to the end mark.
        std::string Read();
        // False when the client has gone.
        bool Write(std::string_view bytes);
        // Returns once the client has closed its end.
        void AwaitClose();

    private:
        int socket_;
    };
    using Script = std::function<void(Connection&)>;

    explicit ScriptedPeer(const WireFrame& frame);
    ~ScriptedPeer();

    int Port() const { return port_; }

    void Answer(APIRequestFunc func, std::string payload);
    // The next connections follow these instead, in order.
    void Expect(Script script);
    // Reads the request and writes the frame that answers it.
    void Reply(Connection& connection);
    std::string FrameFor(const ServerRequest& request);

    std::vector<ServerRequest> Requests() const;

private:
    void Serve();

    const WireFrame& frame_;
    int listening_ = -1, port_ = 0;
    mutable std::mutex mutex_;
    std::map<APIRequestFunc, std::string> answers_;
    std::deque<Script> scripts_;
    std::vector<ServerRequest> requests_;
    std::thread thread_;
};

}  // namespace sorvane
