#pragma once

#include <vector>

#include "model/CharData.h"
#include "model/GameEventData.h"
#include "model/SystemAction.h"

// What a started event offers and what each choice brings.

namespace sorvane {

class GameData;
class UnseededRandom;

namespace GameSystem {

// The ids of at most three options that the character may choose, and on request keeps them as those of its
// ongoing event. Some events shuffle them; that order is never replayed, so it comes from the given source of
// chance or from a fresh one.
std::vector<int> GetEventOption(const GameData& gameData, CharData& charData, const GameEventData& eventData, bool saveToCharData,
                                UnseededRandom* shuffler = nullptr);

// What choosing an option brings, at once or after its battle. A battle with another outcome than the option
// asks for brings only what passes: status effects and temporary values. Throws RuleError for an option that
// the event does not have.
std::vector<SystemAction> GetEventResolution(const GameEventData& gameEvent, int optionID);
std::vector<SystemAction> GetEventCombatResolution(const GameEventData& gameEvent, int optionID, EventBattleRequirement battleResult);

void ClearOngoingEvent(CharData& charData);
GameDayPhase GetDayPhaseFromEventType(GameEventType type, bool isWorkingDay);

}  // namespace GameSystem

}  // namespace sorvane
