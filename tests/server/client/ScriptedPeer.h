#pragma once

#include <netinet/in.h>
#include <netinet/tcp.h>
#include <sys/socket.h>
#include <unistd.h>

#include <deque>
#include <functional>
#include <map>
#include <mutex>
#include <stdexcept>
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

inline std::string ScriptedPeer::Connection::Read() {
    std::string received;
    char chunk[4096];
    while (received.find(APIString::EndSign) == std::string::npos) {
        ssize_t count = recv(socket_, chunk, sizeof chunk, 0);
        if (count <= 0) return received;
        received.append(chunk, count);
    }
    return received.substr(0, received.find(APIString::EndSign));
}

inline bool ScriptedPeer::Connection::Write(std::string_view bytes) {
    while (!bytes.empty()) {
        ssize_t count = send(socket_, bytes.data(), bytes.size(), MSG_NOSIGNAL);
        if (count <= 0) return false;
        bytes.remove_prefix(count);
    }
    return true;
}

inline void ScriptedPeer::Connection::AwaitClose() {
    char chunk[4096];
    while (recv(socket_, chunk, sizeof chunk, 0) > 0) {
    }
}

inline ScriptedPeer::ScriptedPeer(const WireFrame& frame) : frame_(frame) {
    listening_ = socket(AF_INET, SOCK_STREAM | SOCK_CLOEXEC, 0);
    sockaddr_in address{.sin_family = AF_INET, .sin_port = 0, .sin_addr = {htonl(INADDR_LOOPBACK)}, .sin_zero = {}};
    socklen_t size = sizeof address;
    auto* generic = reinterpret_cast<sockaddr*>(&address);
    if (bind(listening_, generic, size) != 0 || listen(listening_, 64) != 0 || getsockname(listening_, generic, &size) != 0)
        throw std::runtime_error("cannot listen on the loopback address");
    port_ = ntohs(address.sin_port);
    thread_ = std::thread([this] { Serve(); });
}

inline ScriptedPeer::~ScriptedPeer() {
    shutdown(listening_, SHUT_RDWR);  // ends the wait for the next connection
    thread_.join();
    close(listening_);
}

inline void ScriptedPeer::Serve() {
    for (int socket; (socket = accept4(listening_, nullptr, nullptr, SOCK_CLOEXEC)) >= 0; close(socket)) {
        int on = 1;
        setsockopt(socket, IPPROTO_TCP, TCP_NODELAY, &on, sizeof on);
        Connection connection(socket);
        Script script = [this](Connection& c) { Reply(c); };
        {
            std::lock_guard lock(mutex_);
            if (!scripts_.empty()) {
                script = std::move(scripts_.front());
                scripts_.pop_front();
            }
        }
        script(connection);
    }
}

inline void ScriptedPeer::Answer(APIRequestFunc func, std::string payload) {
    std::lock_guard lock(mutex_);
    answers_[func] = std::move(payload);
}

inline void ScriptedPeer::Expect(Script script) {
    std::lock_guard lock(mutex_);
    scripts_.push_back(std::move(script));
}

inline void ScriptedPeer::Reply(Connection& connection) {
    std::optional<ServerRequest> request = ReadRequest(frame_, connection.Read());
    if (request) connection.Write(FrameFor(*request));
}

inline std::string ScriptedPeer::FrameFor(const ServerRequest& request) {
    std::lock_guard lock(mutex_);
    requests_.push_back(request);
    auto answer = answers_.find(request.Func);
    return answer == answers_.end() ? WriteFailure(frame_, request.Func, 7, APIError::UnknownFuction)
                                    : WriteReply(frame_, request.Func, 7, answer->second);
}

inline std::vector<ServerRequest> ScriptedPeer::Requests() const {
    std::lock_guard lock(mutex_);
    return requests_;
}

}  // namespace sorvane
