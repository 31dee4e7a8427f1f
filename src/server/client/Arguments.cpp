#include "server/client/Arguments.h"

#include "server/client/WireFrame.h"

namespace sorvane {

Argument JsonArgument(std::string_view json) {
    std::string text;
    for (char c : json) c == APIString::D1 ? text += "\\u0024" : c == APIString::D2 ? text += "\\u0023" : text += c;
    return text;
}

std::optional<std::string> argsToString(const Arguments& values) {
    std::string text;
    for (const Argument& value : values) {
        if (value.Text.find_first_of(std::string{APIString::D1, APIString::D2}) != std::string::npos) return std::nullopt;
        if (&value != values.data()) text += APIString::D2;
        text += value.Text;
    }
    return text;
}

}  // namespace sorvane
