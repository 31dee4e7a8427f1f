/*
 * Turns elapsed days into dates and decides whether a day is worked, where a holiday entry in the
 * calendar rules before the weekly days off.
 */
#include "model/GameDays.h"

#include <algorithm>

#include "model/CharData.h"
#include "model/CompanyData.h"
#include "model/GameData.h"
#include "model/GameDateEvent.h"
#include "model/GameValues.h"

namespace sorvane::GameSystem {

DateTime FindGameDate(int daysElapsed) { return GameValues::GetGameDateStart() + TimeSpan::FromDays(daysElapsed); }

bool IsWorkingDay(const GameData& gameData, int elapsedDay, const std::vector<int>& holidays) {
    const GameDateEvent* event = gameData.GetGameDateEvent(elapsedDay);
    if (event && event->IsHoliday) return false;
    const int weekday = FindGameDate(elapsedDay).Weekday();
    // Weekday gives 0 for Sunday but the lists use 7, so Sunday is looked up as 7 and Monday as 1.
    return std::ranges::find(holidays, weekday == 0 ? 7 : weekday) == holidays.end();
}

bool IsWorkingDay(const CharData& charData, const GameData& gameData) {
    const CompanyData* company = gameData.GetCompanyData(charData.CompanyID);
    // Without a known company there are no weekly days off, so only a holiday entry frees the day.
    return IsWorkingDay(gameData, charData.DayElapsed, company ? company->Holidays : std::vector<int>{});
}

bool IsWorkingDay(const CharData& charData, const GameData& gameData, int elapsedDay, const std::vector<int>& holidays,
                  const GameDateEvent*& gameDateEvent) {
    // Set before the switch, so the caller gets the entry even when the lock decides.
    gameDateEvent = gameData.GetGameDateEvent(elapsedDay);
    switch (charData.LabourLock) {
        case LabourStatus::ForceWork: return true;
        case LabourStatus::NoPayLeave:
        case LabourStatus::PayLeave: return false;
        default: return IsWorkingDay(gameData, elapsedDay, holidays);
    }
}

}  // namespace sorvane::GameSystem
