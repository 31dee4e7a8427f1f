#pragma once

#include <vector>

namespace sorvane {

// A quest that a character has accepted.
struct QuestRecord {
    int QuestID = 0;
    int DayAcquired = 0;
    std::vector<int> QuestProgress;
};

}  // namespace sorvane
