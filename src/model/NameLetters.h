#pragma once

#include <string_view>

namespace sorvane {

// Whether a name that a player made up has something to see in it.
bool HasVisibleLetters(std::string_view name);

// Whether all of it is on one line, and in scripts that the game's font has: what others would see as boxes is no name. A font
// that lacks a single letter of these is known to the client alone.
bool IsWritable(std::string_view name);

}  // namespace sorvane
