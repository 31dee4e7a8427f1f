#pragma once

#include <set>
#include <vector>

#include "simulation/SystemActions.h"

// The end of a game day and the start of the next. Both apply their results, return the field-guide entries earned,
// and add what the screens play to the list of client actions, when one is given.

namespace sorvane::GameSystem {

// Pays the day's salary, lets the character's condition drift, starts a new job and settles quests.
std::vector<ValuePair> DayConclusion(const GameData& gameData, CharData& charData, int& charStatusAutoID,
                                     GameRandom& actionSelectionRandomer, const ValueNotification& notification = {},
                                     const StatusNotification& charPanel = {}, std::vector<ClientAction>* clientActions = nullptr);
std::vector<SystemAction> GetDayConclusionActions(const CharData& charData, int daySalary);

// Begins the next day: bills and salary, and everything that the day and a new month offer. Hands out the parts of
// the event table that the day's events need, and the event that opens the day, or -1; that event is only looked
// for when client actions are asked for.
std::vector<ValuePair> SetupNewDay(const GameData& data, CharData& charData, int& charStatusAutoID, GameRandom& actionSelectionRandomer,
                                   GameRandom& eventSelectionRandomer, std::set<int>& eventDataparts, int& newDayEvent,
                                   const ValueNotification& notification = {}, const StatusNotification& charStatusUpdate = {},
                                   std::vector<ClientAction>* clientActions = nullptr);
std::vector<SystemAction> GetNewGameDaySetupActions(CharData& charData, const GameData& gameData);

}  // namespace sorvane::GameSystem
