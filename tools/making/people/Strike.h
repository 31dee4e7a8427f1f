#pragma once

#include <string>
#include <string_view>

namespace people {

// What somebody of these words does in the middle of a strike, to stand behind them.
std::string StrikePose(std::string_view words);

}  // namespace people
