#pragma once

#include "foundation/Enumeration.h"
#include "foundation/Rounding.h"

namespace sorvane {

// What a locked index of a character shows: its cap, half its cap or nothing.
SORVANE_ENUM(IndexLock, Undefine = -1, None = 0, Max = 1, Middle = 2, Min = 3)

// An index as its lock shows it. Other locks than these three leave it alone.
inline int ShownIndex(IndexLock lock, int index, int cap) {
    switch (lock) {
        case IndexLock::Max: return cap;
        case IndexLock::Middle: return FloorToInt(static_cast<float>(cap) * 0.5f);
        case IndexLock::Min: return 0;
        default: return index;
    }
}

}  // namespace sorvane
