#pragma once

#include <string>
#include <vector>

#include "engine/Clip.h"

namespace sorvane {

// Clips that follow each other by triggers, as data. It starts in the first state.
struct StateMachine {
    struct Change {
        std::string Trigger;  // empty: at the end of the clip
        std::string State;
    };
    struct State {
        std::string Name;
        sorvane::Clip Clip;
        std::string OnEntry, OnExit;  // operations to call; may be empty
        std::vector<Change> Changes;
    };

    std::vector<State> States;
    std::vector<Change> FromAnyState;
};

}  // namespace sorvane
