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
// How long a client may take: to begin, and from there on for its request and then for the answer.
using Milliseconds = std::chrono::milliseconds;
constexpr Milliseconds kPatienceAtFirst(2000), kPatience(30'000);
constexpr size_t kLargestRequest = 8 << 20;

}  // namespace

LoopbackListener::LoopbackListener(Server& server, int port) : server_(server) {
    listening_ = socket(AF_INET, SOCK_STREAM | SOCK_CLOEXEC, 0);
    const int on = 1;
    setsockopt(listening_, SOL_SOCKET, SO_REUSEADDR, &on, sizeof on);
    sockaddr_in address{
        .sin_family = AF_INET, .sin_port = htons(static_cast<uint16_t>(port)), .sin_addr = {htonl(INADDR_LOOPBACK)}, .sin_zero = {}};
    socklen_t size = sizeof address;
    auto* generic = reinterpret_cast<sockaddr*>(&address);
    if (bind(listening_, generic, size) != 0 || listen(listening_, SOMAXCONN) != 0 || getsockname(listening_, generic, &size) != 0 ||
        pipe2(stopped_, O_CLOEXEC) != 0) {
        const int error = errno;
        close(listening_);
        throw std::system_error(error, std::generic_category(), "cannot listen on port " + std::to_string(port));
    }
    port_ = ntohs(address.sin_port);
    server_.SetPort(port_);
    for (int i = 0; i < kThreads; ++i)
        threads_.emplace_back([this] {
            // Each connection wakes one thread, and the end of the listening socket wakes them all.
            while (!isStopped_) {
                const int socket = accept4(listening_, nullptr, nullptr, SOCK_CLOEXEC | SOCK_NONBLOCK);
                if (socket < 0) continue;
                Serve(socket);
                close(socket);
            }
        });
}

LoopbackListener::~LoopbackListener() {
    isStopped_ = true;
    shutdown(listening_, SHUT_RDWR);
    [[maybe_unused]] const ssize_t written = write(stopped_[1], "", 1);
    for (std::thread& thread : threads_) thread.join();
    for (int number : {listening_, stopped_[0], stopped_[1]}) close(number);
}

bool LoopbackListener::Wait(int socket, short event, Moment deadline) const {
    pollfd watched[] = {{socket, event, 0}, {stopped_[0], POLLIN, 0}};
    int ready;
    do {
        const auto left = std::chrono::duration_cast<Milliseconds>(deadline - std::chrono::steady_clock::now()).count();
        ready = poll(watched, 2, static_cast<int>(std::max<int64_t>(left, 0)));
    } while (ready < 0 && errno == EINTR);
    return ready > 0 && watched[1].revents == 0;
}

void LoopbackListener::Serve(int socket) const {
    const int on = 1;
    setsockopt(socket, IPPROTO_TCP, TCP_NODELAY, &on, sizeof on);
    std::string received;
    char chunk[16 * 1024];
    size_t end;
    const auto in = [](Milliseconds patience) { return std::chrono::steady_clock::now() + patience; };
    Moment deadline = in(kPatience);
    if (!Wait(socket, POLLIN, in(kPatienceAtFirst))) return;
    do {
        if (!Wait(socket, POLLIN, deadline) || received.size() > kLargestRequest) return;
        const ssize_t count = recv(socket, chunk, sizeof chunk, 0);
        if (count <= 0) return;
        const size_t before = received.size();
        received.append(chunk, count);
        // The game's own frames never begin like this.
        const bool isBrowser = received.starts_with("GET /");
        end = isBrowser ? received.find("\r\n\r\n") : received.find(APIString::EndSign, before);
    } while (end == std::string::npos);

    const std::string_view request = std::string_view(received).substr(0, end);
    const std::string reply = request.starts_with("GET /") ? server_.Browse(request) : server_.Handle(request);
    std::string_view rest = reply;
    deadline = in(kPatience);
    while (!rest.empty() && Wait(socket, POLLOUT, deadline)) {
        const ssize_t count = send(socket, rest.data(), rest.size(), MSG_NOSIGNAL);
        if (count < 0 && errno != EAGAIN) return;
        if (count > 0) rest.remove_prefix(count);
    }
}

}  // namespace sorvane::localserver
