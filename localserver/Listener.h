#pragma once

#include <atomic>
#include <chrono>
#include <thread>
#include <vector>

namespace sorvane::localserver {

class Server;

// Takes connections to a server on 127.0.0.1, many at once. Each carries one request and its answer.
class LoopbackListener {
public:
    // Port 0 takes a free one. Throws when the port is taken. The server must outlive the listener.
    explicit LoopbackListener(Server& server, int port = 0);
    // Ends all connections; what a request changed stays.
    ~LoopbackListener();
    LoopbackListener(const LoopbackListener&) = delete;

    int Port() const { return port_; }

private:
    using Moment = std::chrono::steady_clock::time_point;

    void Serve(int socket) const;
    // False when the client takes too long, or the listener ends.
    bool Wait(int socket, short event, Moment deadline) const;

    Server& server_;
    int listening_ = -1, port_ = 0;
    std::atomic<bool> isStopped_ = false;
    int stopped_[2] = {-1, -1};  // a pipe that is written to at the end, and so wakes who waits for a client
    std::vector<std::thread> threads_;
};

}  // namespace sorvane::localserver
