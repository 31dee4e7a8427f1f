#pragma once

#include <exception>
#include <string>

#include "foundation/Color.h"
#include "foundation/Log.h"
#include "foundation/Vector.h"

namespace sorvane {

class SceneObject;

// Between two points of the page, over all that is there; for one frame without a duration.
void DrawDebugLine(Vector3 start, Vector3 end, Color color, float duration = 0);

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

    static void DrawLine(Vector3 start, Vector3 end, Color color, float duration = 0) {
        if (Enable) DrawDebugLine(start, end, color, duration);
    }
    static void DrawRay(Vector3 start, Vector3 dir, Color color, float duration = 0) { DrawLine(start, start + dir, color, duration); }
    static void ClearDeveloperConsole();
};

}  // namespace AltDebug2

}  // namespace sorvane
