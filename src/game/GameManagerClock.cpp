/*
 * Syncs with the server's clock and turns target times into countdown values.
 */
#include "engine/Engine.h"
#include "game/Requests.h"
#include "server/client/ConfigReplies.h"

namespace sorvane {

DateTime GameManagerClock::ServerTimeRef() { return Network().GetServerTimeAction(); }

TimeSpan GameManagerClock::GetTimeSpanDifference(DateTime targetServerTime) {
    // With 60 seconds to go at real time 100 this gives 160; at real time 130 the caller subtracts
    // and gets 30.
    return TimeSpan::FromSeconds((targetServerTime - ServerTimeRef()).TotalSeconds() + TheEngine().RealTime());
}

void GameManagerClock::SyncServerClock(Done onSuccess, Fail onFail) {
    Network().SyncClockAction(Ask<SyncClockReplyObj>(
        F::SyncClock, "時間核對",
        [=, this](const SyncClockReplyObj&) {
            // Stays unchanged when the sync fails.
            LastSyncTime = TheEngine().RealTime();
            Run(onSuccess);
        },
        onFail));
}

}  // namespace sorvane
