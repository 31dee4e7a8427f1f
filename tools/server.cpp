#include <csignal>
#include <cstdio>
#include <exception>

#include "foundation/NumberText.h"
#include "localserver/Listener.h"
#include "localserver/Server.h"

// The game server for one machine: sorvane-server [port] [data folder] [content folder]

int main(int count, char** arguments) {
    using namespace sorvane;
    const int port = count > 1 ? ParseInt(arguments[1]).value_or(-1) : 5051;
    if (port < 0 || port > 65535 || count > 4) {
        std::fputs("sorvane-server [port, a number up to 65535] [data folder] [content folder]\n", stderr);
        return 2;
    }
    try {
        // Signals are for the thread below alone.
        sigset_t ends;
        sigemptyset(&ends);
        for (int signal : {SIGINT, SIGTERM}) sigaddset(&ends, signal);
        pthread_sigmask(SIG_BLOCK, &ends, nullptr);

        const Clock clock;
        localserver::Server server(count > 3 ? arguments[3] : SORVANE_ROOT "/content", count > 2 ? arguments[2] : "server-data", clock);
        const localserver::LoopbackListener listener(server, port);
        std::printf("Listening on 127.0.0.1:%d\n", listener.Port());
        std::fflush(stdout);
        int signal = 0;
        sigwait(&ends, &signal);
        return 0;
    } catch (const std::exception& error) {
        std::fprintf(stderr, "sorvane-server: %s\n", error.what());
        return 1;
    }
}
