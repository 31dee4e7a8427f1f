#pragma once

#include <exception>
#include <string>

#include "foundation/Log.h"
#include "foundation/Utf8.h"

namespace sorvane {

// As many characters of a text.
inline std::string CutText(const std::string& text, int length) {
    size_t end = 0;
    for (; length > 0 && end < text.size(); --length) end += FirstCharacterLength(std::string_view(text).substr(end));
    return text.substr(0, end);
}

// The older way of logging: plain lines and warnings only while it is on, errors always.
namespace AltDebug {

struct Debug {
    static inline bool Enable = false;

    static void Log(const std::string& message) {
        if (Enable) LogInfo(Utf16Length(message) > 10000 ? CutText(message, 1000) : message);
    }
    static void LogWarning(const std::string& message) {
        if (Enable) sorvane::LogWarning(message);
    }
    static void LogError(const std::string& message) { sorvane::LogError(message); }
    static void LogException(const std::exception& exception) { sorvane::LogError(exception.what()); }
};

}  // namespace AltDebug

}  // namespace sorvane
