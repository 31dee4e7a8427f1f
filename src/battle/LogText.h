#pragma once

#include <string>
#include <string_view>

#include "foundation/Enumeration.h"
#include "foundation/NumberText.h"

// Lines of the logs, put together from texts, numbers and named values:
//     LogText("[", name, "] Round ", 3)

namespace sorvane {

inline void AppendLogText(std::string& line, std::string_view text) { line += text; }
inline void AppendLogText(std::string& line, const char* text) { line += text; }
inline void AppendLogText(std::string& line, const std::string& text) { line += text; }
inline void AppendLogText(std::string& line, bool value) { line += value ? "True" : "False"; }
inline void AppendLogText(std::string& line, int value) { line += ToText(value); }
inline void AppendLogText(std::string& line, float value) { line += ToText(value); }
// A number that is shown with one decimal.
struct OneDecimal {
    float Value;
};
inline void AppendLogText(std::string& line, OneDecimal number) { line += ToFixedText(number.Value, 1); }

template <NamedEnum E>
void AppendLogText(std::string& line, E value) {
    line += Name(value);
}

template <class... Parts>
std::string LogText(const Parts&... parts) {
    std::string line;
    (AppendLogText(line, parts), ...);
    return line;
}

}  // namespace sorvane
