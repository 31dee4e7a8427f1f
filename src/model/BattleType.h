#pragma once

#include "foundation/Enumeration.h"

namespace sorvane {

// The kind of a battle.
SORVANE_ENUM(BattleType, None = 0, MainCampaign = 1, GuildChallenge = 2, ExplorationEncounter = 3, OfficeEvent = 4, Tournament = 5,
             RomanceEvent = 6, DayEvent = 7, FixedEvent = 8, Guild_SelfBattle = 101, Guild_FriendRequest = 102, DevTest = 999,
             FriendPVP = 1001)

// Fought as the answer to an event.
constexpr bool IsEventBattle(BattleType type) {
    using enum BattleType;
    return (type >= MainCampaign && type <= OfficeEvent) || (type >= RomanceEvent && type <= FixedEvent);
}

}  // namespace sorvane
