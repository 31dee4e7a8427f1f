#pragma once

#include <functional>
#include <string>
#include <string_view>

#include "foundation/Enumeration.h"

namespace sorvane {

SORVANE_ENUM(LogLevel, Info = 0, Warning = 1, Error = 2)

using LogSink = std::function<void(LogLevel, std::string_view)>;

// The engine log: lines a developer or a player's report can read. Never a password, key or header.
// Safe to call from any thread.
void Log(LogLevel level, std::string_view text);
inline void LogInfo(std::string_view text) { Log(LogLevel::Info, text); }
inline void LogWarning(std::string_view text) { Log(LogLevel::Warning, text); }
inline void LogError(std::string_view text) { Log(LogLevel::Error, text); }

// Sends all lines to a sink while it lives, in place of standard error; for tests and the log viewer.
class LogCapture {
public:
    explicit LogCapture(LogSink sink);
    ~LogCapture();
    LogCapture(const LogCapture&) = delete;

private:
    LogSink before_;
};

}  // namespace sorvane
