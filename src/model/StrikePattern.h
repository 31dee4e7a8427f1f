#pragma once

#include <string>
#include <vector>

namespace sorvane {

// Board slots (0 to 8) that launch a strike once a fighter holds them all.
struct StrikePattern {
    std::string ComboName;
    int ComboID = 0;
    std::vector<int> Combination;
};

// The patterns of the game: the basic ones launch ultimate strikes, from the others every special strike gets one.
struct StrikePatterns {
    std::vector<StrikePattern> BasicCombos;
    std::vector<StrikePattern> AddOnCombos;
};

}  // namespace sorvane
