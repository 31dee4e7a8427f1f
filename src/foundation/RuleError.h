#pragma once

#include <stdexcept>

namespace sorvane {

// A rule of the game that had to stop. It unwinds to the action that asked for it; the replay and
// the main loop catch it there and nowhere deeper.
class RuleError : public std::runtime_error {
public:
    using std::runtime_error::runtime_error;
};

}  // namespace sorvane
