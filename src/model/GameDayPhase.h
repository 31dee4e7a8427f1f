#pragma once

#include "foundation/Enumeration.h"

namespace sorvane {

// Where in its day a character stands.
SORVANE_ENUM(GameDayPhase, None = 0, DayEventHome = 1, DayEventOffice = 2, OfficeStart = 3, HomeStart = 4, RomanceEvent = 5,
             OfficeEvent = 6, AdventureEvent = 7, TournamentCombat = 9, EventCombat = 10, DebtCrisis = 11, FixedEventHome = 12,
             FixedEventOffice = 13, GameEndReached = 14, NewGameStart = 999)

}  // namespace sorvane
