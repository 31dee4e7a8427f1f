/*
 * Joins the texts of a request's arguments into one string, or gives up on all of them if one
 * holds a mark.
 */
#include "server/client/Arguments.h"

#include "server/client/WireFrame.h"

namespace sorvane {

std::optional<std::string> argsToString(const Arguments& values) {
    std::string text;
    for (const Argument& value : values) {
        if (value.Text.find_first_of(std::string{APIString::D1, APIString::D2}) != std::string::npos) return std::nullopt;
        // Position decides, not content: an empty text followed by "5" becomes "#5".
        if (&value != values.data()) text += APIString::D2;
        text += value.Text;
    }
    return text;
}

}  // namespace sorvane
