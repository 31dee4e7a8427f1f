#pragma once

#include <string>
#include <string_view>

namespace making {

// How somebody without a name in the game tables looks, in the words of content/artwork/People.txt. Empty for a name that nobody has.
std::string_view WordsOfPasser(std::string_view name);

}  // namespace making
