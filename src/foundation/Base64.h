#pragma once

#include <optional>
#include <string>
#include <string_view>

namespace sorvane {

// Standard Base64 with "=" at the end.
std::string ToBase64(std::string_view bytes);
// Blanks and line breaks anywhere are passed over. None when the text is malformed.
std::optional<std::string> FromBase64(std::string_view text);

}  // namespace sorvane
