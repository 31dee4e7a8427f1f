#pragma once

#include "foundation/DateTime.h"
#include "game/GameManagerChapter.h"

namespace sorvane {

// The server's clock, for countdowns.
class GameManagerClock {
public:
    static inline Ref<GameManagerClock> Instance;

    void SyncServerClock(Done onSuccess, Fail onFail);
    static DateTime ServerTimeRef();
    // What is left, plus the engine's real time: subtract that from it in each frame.
    static TimeSpan GetTimeSpanDifference(DateTime targetServerTime);
    double LastSyncTime = 0;  // of the engine's real time
};

}  // namespace sorvane
