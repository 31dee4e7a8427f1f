#pragma once

#include <vector>

#include "foundation/DateTime.h"

namespace sorvane {

struct CharData;
class GameData;
struct GameDateEvent;

namespace GameSystem {

// The calendar date of a game day, counted from 0.
DateTime FindGameDate(int daysElapsed);

// Whether a company with these weekly days off (1 Monday to 7 Sunday) works on a game day.
bool IsWorkingDay(const GameData& gameData, int elapsedDay, const std::vector<int>& holidays);
// The same for the character's company and current day.
bool IsWorkingDay(const CharData& charData, const GameData& gameData);
// Whether the character itself works: a labour lock decides before the calendar does. Hands out the day's
// calendar entry too, or none.
bool IsWorkingDay(const CharData& charData, const GameData& gameData, int elapsedDay, const std::vector<int>& holidays,
                  const GameDateEvent*& gameDateEvent);

}  // namespace GameSystem

}  // namespace sorvane
