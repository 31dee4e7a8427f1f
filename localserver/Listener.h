#pragma once

#include <chrono>
#include <condition_variable>
#include <deque>
#include <mutex>
#include <string>
#include <thread>
#include <vector>

namespace sorvane::localserver {

class Server;

// Takes connections to a server on 127.0.0.1, many at once. Each carries one request and its answer. One thread waits for all
// clients, so that those who are silent or slow hold nobody up; the others only answer what has come in full.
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
    struct Client {
        int Socket;
        Moment Deadline;
        std::string Received;
        size_t End = std::string::npos;  // of the request, once it is there
    };

    void Receive();
    // Takes what has come. False when the client has gone, or asks too much.
    static bool Read(Client& client);
    void AnswerAll();
    void Answer(const Client& client) const;

    Server& server_;
    int listening_ = -1, port_ = 0;
    int stopped_[2] = {-1, -1};  // a pipe that is written to at the end, and so wakes who waits for a client
    std::mutex mutex_;
    std::condition_variable hasAsked_;
    std::deque<Client> asked_;  // whose request is there
    bool isStopped_ = false;
    std::vector<std::thread> threads_;
};

}  // namespace sorvane::localserver
