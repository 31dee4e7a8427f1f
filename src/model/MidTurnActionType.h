#pragma once

#include "foundation/Enumeration.h"

namespace sorvane {

// A choice within a day that does not end it.
SORVANE_ENUM(MidTurnActionType, None = 0, RefreshActionSelection = 1, RefreshDayEvent = 2, RefreshOfficeEvent = 3, RefreshRomanceEvent = 4,
             RefreshGuildChallengeEvent = 5, RefreshExplorationEvent = 6, RefreshMainCampaignEvent = 7, PayBill = 20,
             UnveilSingleExplorationEvent = 22, UnveilAllExplorationEvents = 23, TakeLeave = 24, InitEvent = 25, InitTournamentBattle = 30,
             InitEventBattle = 31, SetCombatSkill = 101, BookMarkCombatSkill = 102, SetCombatSkillLevel = 103, RemoveQuest = 104,
             SetNewTalents = 106)

}  // namespace sorvane
