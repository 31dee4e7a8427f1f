/*
 * Sends one frame over non-blocking TCP and gathers the answer up to its end mark. Send runs
 * Connect, then its own sending loop, then Receive, and all three turn to Wait when the socket
 * isn't ready. Wait also watches a pipe to which Reset writes, which is how another thread ends a
 * running Send. Sockets and pipe ends live in Descriptor, so they are closed on each way out.
 */
#include "server/client/NetClient.h"

#include <fcntl.h>
#include <netdb.h>
#include <netinet/in.h>
#include <netinet/tcp.h>
#include <poll.h>
#include <sys/socket.h>
#include <unistd.h>

#include <algorithm>
#include <cerrno>
#include <cstring>

#include "foundation/NumberText.h"
#include "server/client/WireFrame.h"

namespace sorvane {

namespace {

constexpr size_t kBufferLength = 65536;
// Far above any real reply: a peer that never ends one must not fill the memory.
constexpr size_t kLargestReply = 64 << 20;

// Owns one file descriptor, with -1 for none. Moving leaves -1 behind, so the number is closed
// once; the move constructor also rules out copies.
class Descriptor {
public:
    explicit Descriptor(int number = -1) : Number(number) {}
    Descriptor(Descriptor&& other) noexcept : Number(std::exchange(other.Number, -1)) {}
    ~Descriptor() {
        if (Number >= 0) close(Number);
    }

    int Number;
};

bool MustTryAgain() { return errno == EAGAIN || errno == EWOULDBLOCK || errno == EINTR; }

class SocketClient : public NetClient {
public:
    SocketClient() {
        int ends[2];
        // Non-blocking, so a Reset that finds the pipe full returns at once; the bytes already in
        // it still wake the waits.
        if (pipe2(ends, O_CLOEXEC | O_NONBLOCK) == 0) wakeUp_.Number = ends[0], wake_.Number = ends[1];
    }

    NetClientStatus Send(const std::string& address, int port, std::string_view frame, int timeout, std::string& received) override {
        Descriptor socket = Connect(address, port, timeout);
        if (socket.Number < 0) return NetClientStatus::ConnectionError;
        while (!frame.empty()) {
            // MSG_NOSIGNAL turns a connection closed by the peer into an error here instead of a
            // SIGPIPE that would end the process. A call may take only part of the frame: of
            // 100000 bytes with 65536 taken, 34464 are left for the next turn.
            ssize_t sent = send(socket.Number, frame.data(), frame.size(), MSG_NOSIGNAL);
            if (sent >= 0)
                frame.remove_prefix(sent);
            else if (!MustTryAgain() || !Wait(socket, POLLOUT, timeout))
                return NetClientStatus::SendError;
        }
        return Receive(socket, timeout, received);
    }

    void Reset() override {
        // The pipe stays readable, so later waits end at once too.
        [[maybe_unused]] ssize_t written = write(wake_.Number, "", 1);
    }

private:
    // None when no address of the host can be reached.
    Descriptor Connect(const std::string& address, int port, int timeout) {
        if (port < 1 || port > 65535) return Descriptor();
        addrinfo hints{.ai_flags = AI_NUMERICSERV, .ai_socktype = SOCK_STREAM}, *found = nullptr;
        if (getaddrinfo(address.c_str(), ToText(port).c_str(), &hints, &found) != 0) return Descriptor();
        // Holds the head of the list, because the loop moves found along and the whole list must
        // be freed.
        std::unique_ptr<addrinfo, decltype(&freeaddrinfo)> addresses(found, freeaddrinfo);
        for (; found; found = found->ai_next) {
            Descriptor socket(::socket(found->ai_family, found->ai_socktype | SOCK_NONBLOCK | SOCK_CLOEXEC, found->ai_protocol));
            if (socket.Number < 0) continue;
            // The last piece of a frame must not wait for the one before it to be confirmed.
            int on = 1;
            setsockopt(socket.Number, IPPROTO_TCP, TCP_NODELAY, &on, sizeof on);
            if (connect(socket.Number, found->ai_addr, found->ai_addrlen) != 0) {
                int error = errno;
                socklen_t size = sizeof error;
                // A connection under way becomes writable when it has succeeded or failed, and
                // SO_ERROR tells which. Each address gets the full time-out, so three silent ones
                // can take three times as long.
                if (error != EINPROGRESS || !Wait(socket, POLLOUT, timeout)) continue;
                if (getsockopt(socket.Number, SOL_SOCKET, SO_ERROR, &error, &size) != 0 || error != 0) continue;
            }
            return socket;
        }
        return Descriptor();
    }

    NetClientStatus Receive(const Descriptor& socket, int timeout, std::string& received) {
        char chunk[kBufferLength];
        while (received.size() < kLargestReply) {
            ssize_t count = recv(socket.Number, chunk, sizeof chunk, 0);
            // The peer closed before the mark came. The part already received stays in the string,
            // but isn't a complete answer.
            if (count == 0) return NetClientStatus::ReceiveError;
            if (count < 0) {
                if (!MustTryAgain() || !Wait(socket, POLLIN, timeout)) return NetClientStatus::SendError;
                continue;
            }
            // Works byte by byte, so a two-byte UTF-8 letter becomes two question marks and the
            // length stays the same.
            std::replace_if(
                chunk, chunk + count, [](char c) { return static_cast<unsigned char>(c) > 0x7F; }, '?');
            if (!std::memchr(chunk, APIString::EndSign, count)) {
                received.append(chunk, count);
                continue;
            }
            // What follows the mark in the same chunk still belongs to the text.
            received.append(chunk, std::remove(chunk, chunk + count, APIString::EndSign));
            return NetClientStatus::Complete;
        }
        return NetClientStatus::ReceiveError;
    }

    // False when the time is over or somebody called Reset.
    bool Wait(const Descriptor& socket, short event, int timeout) {
        pollfd watched[] = {{socket.Number, event, 0}, {wakeUp_.Number, POLLIN, 0}};
        int ready;
        do ready = poll(watched, 2, timeout);
        while (ready < 0 && errno == EINTR);
        // A wake-up wins even if the socket is ready too. An error on the socket counts as ready,
        // and the caller's next call on it reports what happened.
        return ready > 0 && watched[1].revents == 0;
    }

    Descriptor wakeUp_, wake_;
};

}  // namespace

std::unique_ptr<NetClient> NewSocketClient() { return std::make_unique<SocketClient>(); }

}  // namespace sorvane
