#pragma once

#include <vector>

#include "model/CharData.h"
#include "model/PCRStatusEnum.h"

namespace sorvane {

class GameData;

namespace GameSystem {

// Whether the life of a character goes on after its current day: None while it does, Fail when a new month begins
// with unpaid expenses, and FinishEnding at the end of the calendar, with the endings reached and their
// field-guide entries.
PCRStatusEnum EndingCheck(const GameData& gameData, CharData& charData, std::vector<ValuePair>& fieldGuildEntries,
                          std::vector<int>& endings);
// The endings that the character has earned, in the order in which they are shown.
std::vector<int> GetGameEndingList(const GameData& gameData, const CharData& charData);

}  // namespace GameSystem

}  // namespace sorvane
