#pragma once

#include <exception>
#include <string>

#include "foundation/Log.h"

namespace sorvane {

class SceneObject;

// The quiet way of logging: only what names an object, and every exception, reaches the engine's log.
namespace AltDebug2 {

struct Debug {
    static inline bool Enable = false;  // lets plain lines and warnings through

    static void Log(const std::string& /*message*/) {}
    static void LogWarning(const std::string& /*message*/) {}
    static void LogError(const std::string& /*message*/) {}

    static void Log(const std::string& message, const SceneObject* /*context*/) {
        if (Enable) LogInfo(message);
    }
    static void LogWarning(const std::string& message, const SceneObject* /*context*/) {
        if (Enable) sorvane::LogWarning(message);
    }
    static void LogError(const std::string& message, const SceneObject* /*context*/) { sorvane::LogError(message); }
    static void LogException(const std::exception& exception) { sorvane::LogError(exception.what()); }
};

}  // namespace AltDebug2

}  // namespace sorvane
