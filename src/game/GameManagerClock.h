#pragma once

#include "foundation/DateTime.h"
#include "game/GameManagerChapter.h"

namespace sorvane {

// The server's clock, for countdowns.
class GameManagerClock {
public:
    static inline Ref<GameManagerClock> Instance;

    void SyncServerClock(Done OnSuccess, Fail OnFail);
    // The server's clock, for countdowns.
    static DateTime ServerTimeRef();
    // What is left, plus the engine's real time: subtract that from it in each frame.
    static TimeSpan GetTimeSpanDifference(DateTime targetServerTime);
    double LastSyncTime = 0;

private:
    static inline double ServerClientSecondOffset = 0;  // how far the server's clock is ahead of this device's
};

}  // namespace sorvane
