/*
 * Runs a game server behind a loopback listener until SIGINT or SIGTERM arrives. The main thread
 * only sets things up and then sleeps in sigwait; returning from there destroys the listener
 * before the server it refers to. Bad arguments give exit code 2 with the usage, other failures 1.
 */
#include <csignal>
#include <cstdio>
#include <exception>
#include <string>

#include "Program.h"
#include "foundation/NumberText.h"
#include "localserver/Listener.h"
#include "localserver/Server.h"

// The game server for one machine, on which several games may play. It ends with a signal.

namespace {

constexpr const char* kUsage =
    "sorvane-server [--keys FILE] [port, 5051] [data folder, the project's server-data] [content folder]\n"
    "  --keys FILE  the deployment's keys, as every game that plays here has them; content/deployment/README.md tells of them\n";

}  // namespace

int main(int count, char** words) {
    using namespace sorvane;
    if (count == 2 && words[1] == std::string_view("--help")) return std::fputs(kUsage, stdout), 0;
    try {
        const Arguments arguments(count, words, {"--keys"}, 3);
        // Text that is no number becomes -1, so the range check below refuses it too.
        const int port = ParseInt(arguments.Word(0, "5051")).value_or(-1);
        if (port < 0 || port > 65535) throw std::invalid_argument("a port is a number up to 65535");

        // Signals are for the thread below alone.
        sigset_t ends;
        sigemptyset(&ends);
        for (int signal : {SIGINT, SIGTERM}) sigaddset(&ends, signal);
        // Threads inherit the mask of the thread that starts them, so this must come before the
        // server and the listener are made. Otherwise a signal could end the process instead of
        // waking sigwait.
        pthread_sigmask(SIG_BLOCK, &ends, nullptr);

        const LogCapture log(ShowTrouble);
        const Clock clock;
        localserver::Server server(arguments.Word(2, SORVANE_ROOT "/content"), arguments.Word(1, SORVANE_ROOT "/server-data"), clock, {},
                                   arguments.Option("--keys"));
        const localserver::LoopbackListener listener(server, port);
        std::printf("Listening on 127.0.0.1:%d\n", listener.Port());
        // Output to a pipe is buffered, and without this a reader would not see the port while the
        // server waits.
        std::fflush(stdout);
        int signal = 0;
        sigwait(&ends, &signal);
        return 0;
    } catch (const std::invalid_argument& error) {
        std::fprintf(stderr, "sorvane-server: %s\n%s", error.what(), kUsage);
        return 2;
    } catch (const std::exception& error) {
        std::fprintf(stderr, "sorvane-server: %s\n", error.what());
        return 1;
    }
}
