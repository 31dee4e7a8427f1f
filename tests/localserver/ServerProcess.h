/*
 * Starts the server's program with port 0, learns from the first line of its output which port to
 * use, and kills it at the end. The constructor returns only after that line or the end of the
 * output, so Port is set before a client connects.
 */
#pragma once

#include <spawn.h>
#include <sys/wait.h>
#include <unistd.h>

#include <csignal>
#include <filesystem>
#include <stdexcept>
#include <string>

#include "Game.h"
#include "foundation/NumberText.h"

namespace sorvane {

// The server's program as a process of its own.
class ServerProcess {
public:
    explicit ServerProcess(const std::filesystem::path& data) {
        int output[2];
        if (pipe(output) != 0) throw std::runtime_error("no pipe");
        posix_spawn_file_actions_t files;
        posix_spawn_file_actions_init(&files);
        posix_spawn_file_actions_adddup2(&files, output[1], STDOUT_FILENO);
        posix_spawn_file_actions_addclose(&files, output[0]);
        posix_spawn_file_actions_addopen(&files, STDERR_FILENO, "/dev/null", 1, 0);  // O_WRONLY
        std::string program = SORVANE_SERVER, port = "0", folder = data.string(), content = kContent.string();
        char* arguments[] = {program.data(), port.data(), folder.data(), content.data(), nullptr};
        if (posix_spawn(&process_, program.c_str(), &files, nullptr, arguments, environ) != 0) throw std::runtime_error("no server");
        posix_spawn_file_actions_destroy(&files);
        // If this end stayed open here, the read below would wait forever for a server that ends
        // without a line.
        close(output[1]);
        std::string line;
        for (char c; read(output[0], &c, 1) == 1 && c != '\n';) line += c;
        close(output[0]);
        Port = ParseInt(line.substr(line.find(':') + 1)).value_or(0);
    }
    ~ServerProcess() {
        Kill();
        // Until this wait the killed process keeps its number, so a Kill before the destructor's
        // own cannot make that one hit a stranger.
        waitpid(process_, nullptr, 0);
    }
    void Kill() const { kill(process_, SIGKILL); }

    int Port = 0;

private:
    pid_t process_ = 0;
};

}  // namespace sorvane
