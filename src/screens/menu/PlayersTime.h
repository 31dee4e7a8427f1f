#pragma once

#include <string>

#include "engine/Engine.h"
#include "game/GameManagerClock.h"

namespace sorvane {

// A moment that the server named, as the player's own clock shows it: 2026-01-31 08:05.
inline std::string PlayersTime(DateTime ofServer) {
    if (ofServer.Ticks == 0) return "-";  // it never came
    std::string text = (TheEngine().Clock.LocalNow() + (ofServer - GameManagerClock::ServerTimeRef())).ToText().substr(0, 16);
    text[10] = ' ';
    return text;
}
inline std::string PlayersDate(DateTime ofServer) { return PlayersTime(ofServer).substr(0, 10); }

}  // namespace sorvane
