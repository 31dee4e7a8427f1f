/*
 * Finds the row of a home item's level: with three rows, level 5 gives the third.
 */
#include "model/HomeItemData.h"

#include <algorithm>

namespace sorvane {

const HomeItemLevel* HomeItemData::GetLevel(int level) const {
    if (level < 1 || LevelData.empty()) return nullptr;
    return &LevelData[std::min<size_t>(level, LevelData.size()) - 1];
}

}  // namespace sorvane
