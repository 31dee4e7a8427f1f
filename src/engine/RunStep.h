#pragma once

#include <exception>

namespace sorvane {

class SceneObject;

void LogFailedStep(const char* what, const SceneObject* where, const char* error);

// Runs a step of the game: a hook, a tap, the end of a fade. An exception ends the step with one log
// line that says what it was and where; the frame goes on.
template <class Step>
void RunStep(const char* what, const SceneObject* where, Step&& step) {
    try {
        step();
    } catch (const std::exception& error) {
        LogFailedStep(what, where, error.what());
    } catch (...) {
        LogFailedStep(what, where, "unknown error");
    }
}

}  // namespace sorvane
