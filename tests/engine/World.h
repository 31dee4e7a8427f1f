#pragma once

#include <string>
#include <vector>

#include "engine/Engine.h"
#include "engine/SceneObject.h"
#include "foundation/Log.h"

namespace sorvane {

// An engine without window, sound or waiting, and what was written to its log.
struct World {
    std::vector<std::string> Logged;
    LogCapture Capture{[this](LogLevel, std::string_view line) { Logged.emplace_back(line); }};
    sorvane::Engine Engine;

    explicit World(const sorvane::Engine::Setup& setup = {}) : Engine(setup) {}

    // Whole frames of a tenth of a second.
    void Tenths(int count) {
        for (int i = 0; i < count; ++i) Engine.Advance(0.1f);
    }
};

}  // namespace sorvane
