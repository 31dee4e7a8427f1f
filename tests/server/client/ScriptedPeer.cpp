/*
 * Runs a TCP server for tests on the loopback address. The constructor binds, listens and starts a
 * thread that takes one connection at a time. Each connection gets the oldest queued script or,
 * when none waits, Reply, which reads a request, records it and sends the payload set for its
 * code. The mutex guards answers, scripts and recorded requests, which the test's thread and the
 * serving thread share.
 */
#include "ScriptedPeer.h"

#include <netinet/in.h>
#include <netinet/tcp.h>
#include <sys/socket.h>
#include <unistd.h>

#include <stdexcept>

namespace sorvane {

std::string ScriptedPeer::Connection::Read() {
    std::string received;
    char chunk[4096];
    while (received.find(APIString::EndSign) == std::string::npos) {
        ssize_t count = recv(socket_, chunk, sizeof chunk, 0);
        // The client closed or the receive failed before the end mark came, so the caller gets the
        // part read so far.
        if (count <= 0) return received;
        received.append(chunk, count);
    }
    return received.substr(0, received.find(APIString::EndSign));
}

bool ScriptedPeer::Connection::Write(std::string_view bytes) {
    while (!bytes.empty()) {
        // MSG_NOSIGNAL turns a vanished client into an error return instead of a SIGPIPE. The
        // kernel may take fewer bytes than offered, hence the loop.
        ssize_t count = send(socket_, bytes.data(), bytes.size(), MSG_NOSIGNAL);
        if (count <= 0) return false;
        bytes.remove_prefix(count);
    }
    return true;
}

void ScriptedPeer::Connection::AwaitClose() {
    char chunk[4096];
    while (recv(socket_, chunk, sizeof chunk, 0) > 0) {
    }
}

ScriptedPeer::ScriptedPeer(const WireFrame& frame) : frame_(frame) {
    listening_ = socket(AF_INET, SOCK_STREAM | SOCK_CLOEXEC, 0);
    // Port 0 lets the kernel pick a free port, which getsockname then reads back.
    sockaddr_in address{.sin_family = AF_INET, .sin_port = 0, .sin_addr = {htonl(INADDR_LOOPBACK)}, .sin_zero = {}};
    socklen_t size = sizeof address;
    auto* generic = reinterpret_cast<sockaddr*>(&address);
    if (bind(listening_, generic, size) != 0 || listen(listening_, 64) != 0 || getsockname(listening_, generic, &size) != 0)
        throw std::runtime_error("cannot listen on the loopback address");
    port_ = ntohs(address.sin_port);
    thread_ = std::thread([this] { Serve(); });
}

ScriptedPeer::~ScriptedPeer() {
    shutdown(listening_, SHUT_RDWR);  // ends the wait for the next connection
    // Waits for a running script to end. The descriptor is closed after that, so accept4 cannot
    // meet a reused number.
    thread_.join();
    close(listening_);
}

void ScriptedPeer::Serve() {
    for (int socket; (socket = accept4(listening_, nullptr, nullptr, SOCK_CLOEXEC)) >= 0; close(socket)) {
        int on = 1;
        setsockopt(socket, IPPROTO_TCP, TCP_NODELAY, &on, sizeof on);
        Connection connection(socket);
        Script script = [this](Connection& c) { Reply(c); };
        {
            // The lock ends before the script runs, because Reply locks the same non-recursive
            // mutex through FrameFor.
            std::lock_guard lock(mutex_);
            if (!scripts_.empty()) {
                script = std::move(scripts_.front());
                scripts_.pop_front();
            }
        }
        script(connection);
    }
}

void ScriptedPeer::Answer(APIRequestFunc func, std::string payload) {
    std::lock_guard lock(mutex_);
    answers_[func] = std::move(payload);
}

void ScriptedPeer::Expect(Script script) {
    std::lock_guard lock(mutex_);
    scripts_.push_back(std::move(script));
}

void ScriptedPeer::Reply(Connection& connection) {
    std::optional<ServerRequest> request = ReadRequest(frame_, connection.Read());
    if (request) connection.Write(FrameFor(*request));
}

std::string ScriptedPeer::FrameFor(const ServerRequest& request) {
    std::lock_guard lock(mutex_);
    requests_.push_back(request);
    auto answer = answers_.find(request.Func);
    return answer == answers_.end() ? WriteFailure(frame_, request.Func, 7, APIError::UnknownFuction)
                                    : WriteReply(frame_, request.Func, 7, answer->second);
}

std::vector<ServerRequest> ScriptedPeer::Requests() const {
    std::lock_guard lock(mutex_);
    return requests_;
}

}  // namespace sorvane
