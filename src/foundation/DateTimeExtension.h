#pragma once

#include <cstdint>

#include "foundation/Clock.h"
#include "foundation/DateTime.h"

// The game server's clock shows UTC+8, and it writes some moments as whole seconds since
// 2020-01-01 00:00:00 on that clock.

namespace sorvane {

namespace DateTimeWithZoneHK {

// The server's wall clock as this device knows it; still marked as UTC.
DateTime Now(const Clock& clock);

}  // namespace DateTimeWithZoneHK

// The server's day begins at four in the morning, when the fewest play. This is a moment as a clock shows it that strikes midnight
// then: two moments of one day have the same date, two of one month the same month.
DateTime ServerDay(DateTime moment);

namespace DateTimeExtension {

// Rounded toward zero; negative before 2020.
int64_t GetTimeStamp(DateTime dateTime);
// Throws std::out_of_range beyond the years 1 to 9999.
DateTime FromTimeStamp(int64_t timestamp);

// Down to a whole multiple of the span, counted from the year 1.
DateTime Truncate(DateTime dateTime, TimeSpan timeSpan);
// What is left until the next whole multiple of the span.
TimeSpan GetDeltaTime(DateTime dateTime, TimeSpan timeSpan);

}  // namespace DateTimeExtension

// A moment together with the time zone that it is shown in, given as the zone's distance from UTC.
class DateTimeWithZone {
public:
    // The wall clock of the zone.
    DateTimeWithZone(DateTime dateTime, TimeSpan timeZone)
        : utcDateTime_{dateTime.Ticks - timeZone.Ticks, DateTimeKind::Utc}, timeZone_(timeZone) {}

    DateTime UniversalTime() const { return utcDateTime_; }
    TimeSpan TimeZoneInfo() const { return timeZone_; }
    DateTime LocalTime() const { return {utcDateTime_.Ticks + timeZone_.Ticks, DateTimeKind::Unspecified}; }

private:
    DateTime utcDateTime_;
    TimeSpan timeZone_;
};

}  // namespace sorvane
