#pragma once

#include <fcntl.h>
#include <unistd.h>

namespace sorvane {

// Without a screen or a sound device the system's libraries write lines of their own. While this lives they are not shown; one of
// ours says it.
class QuietTerminal {
public:
    QuietTerminal() : errors_(dup(STDERR_FILENO)) {
        const int nowhere = open("/dev/null", O_WRONLY | O_CLOEXEC);
        dup2(nowhere, STDERR_FILENO);
        close(nowhere);
    }
    ~QuietTerminal() {
        dup2(errors_, STDERR_FILENO);
        close(errors_);
    }
    QuietTerminal(const QuietTerminal&) = delete;

private:
    int errors_;
};

}  // namespace sorvane
