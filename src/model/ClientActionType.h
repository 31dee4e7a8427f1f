#pragma once

#include "foundation/Enumeration.h"

namespace sorvane {

// The kind of a step that the client plays back.
SORVANE_ENUM(ClientActionType, None = 0, WorkHardResult = 1, GeneralActionResult = 2, TakeLeaveResult = 3, OnActionPhaseEnd = 4,
             DayConclusion = 5, DebtCrisisStart = 6, EndingStart = 7, ContentBlocker = 8, SetupNewGameDay = 9, QuestCompletion = 10,
             EventStart = 11, EventResolution = 12, BattleStart = 13, GenericBattleResolution = 14, EventBattleResolution = 15,
             TournamentResolution = 16, UseItem = 17, UseBattleItem = 18, BillPayment = 19, UnvielExplorationEvent = 20, RefreshEvent = 21,
             RefreshActionChoice = 22, GameDateEvent = 23, AddNewTalents = 24, SceneChange = 99, DefaultRoute = 100,
             ForceReturnToLoginScreen = 9001, ForceReturnToStartMenu = 9002)

}  // namespace sorvane
