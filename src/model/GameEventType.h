#pragma once

#include "foundation/Enumeration.h"

namespace sorvane {

// The kind of an event.
SORVANE_ENUM(GameEventType, None = 0, Office = 1, Exploration = 2, GuildChallenge = 3, MainCampaign = 4, Romance = 5, DayEvent = 6,
             Fixed = 7, All = 99)

}  // namespace sorvane
