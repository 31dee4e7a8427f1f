/*
 * Serves a loopback port with one polling thread and a pool of answering threads. The polling
 * thread keeps unfinished clients in a list of its own; once a request's end is found, the client
 * moves into the queue under the mutex, and a worker takes it out, has the server make the reply,
 * sends it and closes the socket. Stopping takes two signals: the flag with the condition variable
 * for idle workers, and the pipe for threads that sit in poll.
 */
#include "localserver/Listener.h"

#include <fcntl.h>
#include <netinet/in.h>
#include <netinet/tcp.h>
#include <poll.h>
#include <sys/socket.h>
#include <unistd.h>

#include <algorithm>
#include <cerrno>
#include <string>
#include <system_error>

#include "localserver/Server.h"

namespace sorvane::localserver {

namespace {

constexpr int kThreads = 32;
constexpr std::chrono::seconds kPatience(30);  // with a client's request, and with his taking the answer
constexpr size_t kLargestRequest = 8 << 20;
constexpr size_t kMostWaiting = 500;  // clients who haven't asked yet; the first of them then makes room

// The game's own frames never begin like a browser's.
bool IsBrowser(std::string_view received) { return received.starts_with("GET /"); }

}  // namespace

LoopbackListener::LoopbackListener(Server& server, int port) : server_(server) {
    listening_ = socket(AF_INET, SOCK_STREAM | SOCK_CLOEXEC, 0);
    const int on = 1;
    setsockopt(listening_, SOL_SOCKET, SO_REUSEADDR, &on, sizeof on);
    sockaddr_in address{
        .sin_family = AF_INET, .sin_port = htons(static_cast<uint16_t>(port)), .sin_addr = {htonl(INADDR_LOOPBACK)}, .sin_zero = {}};
    socklen_t size = sizeof address;
    auto* generic = reinterpret_cast<sockaddr*>(&address);
    // getsockname overwrites the address with the bound one, so a requested port 0 becomes the
    // port that the system chose.
    if (bind(listening_, generic, size) != 0 || listen(listening_, SOMAXCONN) != 0 || getsockname(listening_, generic, &size) != 0 ||
        pipe2(stopped_, O_CLOEXEC) != 0) {
        // Kept first, because close may overwrite errno. The destructor doesn't run for a
        // constructor that throws, hence the close by hand.
        const int error = errno;
        close(listening_);
        throw std::system_error(error, std::generic_category(), "cannot listen on port " + std::to_string(port));
    }
    port_ = ntohs(address.sin_port);
    // Set before any thread starts, so no request is handled while the server lacks its port.
    server_.SetPort(port_);
    threads_.emplace_back([this] { Receive(); });
    for (int i = 0; i < kThreads; ++i) threads_.emplace_back([this] { AnswerAll(); });
}

LoopbackListener::~LoopbackListener() {
    {
        // Without the lock, a worker could find the flag unset, miss the notification and then
        // sleep for good, and the join would hang.
        std::lock_guard lock(mutex_);
        isStopped_ = true;
    }
    hasAsked_.notify_all();
    // Nobody reads this byte, so the pipe stays readable and wakes every poll that watches it, now
    // or later.
    [[maybe_unused]] const ssize_t written = write(stopped_[1], "", 1);
    for (std::thread& thread : threads_) thread.join();
    // Requests still queued are dropped unanswered. The sockets and the pipe are closed only after
    // the joins, as the threads use them until then.
    for (const Client& client : asked_) close(client.Socket);
    for (int number : {listening_, stopped_[0], stopped_[1]}) close(number);
}

void LoopbackListener::Receive() {
    std::vector<Client> clients;
    while (true) {
        std::vector<pollfd> watched{{stopped_[0], POLLIN, 0}, {listening_, POLLIN, 0}};
        // Client i stands at watched[i + 2], behind the pipe and the listening socket.
        for (const Client& client : clients) watched.push_back({client.Socket, POLLIN, 0});
        constexpr int aSecond = 1000;
        // Without clients there is no deadline to watch, so the wait is endless. Otherwise it ends
        // after a second at most, and silent clients are dropped about that much late.
        poll(watched.data(), watched.size(), clients.empty() ? -1 : aSecond);
        if (watched[0].revents != 0) break;
        const Moment now = std::chrono::steady_clock::now();
        // Backwards, so that erasing client i shifts only clients already dealt with and the
        // remaining indexes still match watched.
        for (size_t i = clients.size(); i-- > 0;) {
            Client& client = clients[i];
            const bool isHere = client.Deadline > now && (watched[i + 2].revents == 0 || Read(client));
            const bool hasAsked = isHere && client.End != std::string::npos;
            if (isHere && !hasAsked) continue;
            if (hasAsked) {
                std::lock_guard lock(mutex_);
                asked_.push_back(std::move(client));
                hasAsked_.notify_one();
            } else {
                close(client.Socket);
            }
            clients.erase(clients.begin() + static_cast<std::ptrdiff_t>(i));
        }
        if (watched[1].revents == 0) continue;
        if (clients.size() == kMostWaiting) {
            // New clients are appended, so the front one has waited longest.
            close(clients.front().Socket);
            clients.erase(clients.begin());
        }
        // Non-blocking, so that neither recv nor send can hold a thread beyond the deadlines kept
        // here.
        const int socket = accept4(listening_, nullptr, nullptr, SOCK_CLOEXEC | SOCK_NONBLOCK);
        if (socket >= 0) clients.push_back({socket, now + kPatience, ""});
    }
    for (const Client& client : clients) close(client.Socket);
}

bool LoopbackListener::Read(Client& client) {
    char chunk[16 * 1024];
    const ssize_t count = recv(client.Socket, chunk, sizeof chunk, 0);
    // These two errors mean that nothing could be read just now, and the client stays.
    if (count < 0) return errno == EAGAIN || errno == EINTR;
    const size_t before = client.Received.size();
    client.Received.append(chunk, count);
    constexpr std::string_view endOfHeader = "\r\n\r\n";
    // The blank line may be split between two reads, so the search goes back four bytes: with 100
    // bytes there before, it starts at 96.
    client.End = IsBrowser(client.Received) ? client.Received.find(endOfHeader, before - std::min(before, endOfHeader.size()))
                                            : client.Received.find(APIString::EndSign, before);
    return count > 0 && client.Received.size() <= kLargestRequest;
}

void LoopbackListener::AnswerAll() {
    std::unique_lock lock(mutex_);
    while (true) {
        hasAsked_.wait(lock, [this] { return isStopped_ || !asked_.empty(); });
        // Tested before the queue is, so a stop takes precedence over requests that still wait.
        if (isStopped_) return;
        const Client client = std::move(asked_.front());
        asked_.pop_front();
        // Answering happens unlocked, or the workers would take turns and the polling thread
        // couldn't queue anything.
        lock.unlock();
        Answer(client);
        close(client.Socket);
        lock.lock();
    }
}

void LoopbackListener::Answer(const Client& client) const {
    const std::string_view request = std::string_view(client.Received).substr(0, client.End);
    const std::string reply = IsBrowser(request) ? server_.Browse(request) : server_.Handle(request);
    const int on = 1;
    setsockopt(client.Socket, IPPROTO_TCP, TCP_NODELAY, &on, sizeof on);
    std::string_view rest = reply;
    const Moment deadline = std::chrono::steady_clock::now() + kPatience;
    while (!rest.empty()) {
        // Without MSG_NOSIGNAL, a client that has hung up would raise SIGPIPE, which by default
        // ends the whole process.
        const ssize_t count = send(client.Socket, rest.data(), rest.size(), MSG_NOSIGNAL);
        if (count > 0) rest.remove_prefix(count);
        if (count >= 0) continue;
        pollfd watched[] = {{client.Socket, POLLOUT, 0}, {stopped_[0], POLLIN, 0}};
        const auto left = std::chrono::duration_cast<std::chrono::milliseconds>(deadline - std::chrono::steady_clock::now()).count();
        // Only a full send buffer or an interruption is worth another try. Any other error, the
        // deadline or the stop signal gives up the rest of the reply.
        if ((errno != EAGAIN && errno != EINTR) || left <= 0 || poll(watched, 2, static_cast<int>(left)) == 0 || watched[1].revents != 0)
            return;
    }
}

}  // namespace sorvane::localserver
