#include "foundation/DateTimeExtension.h"

#include <stdexcept>

namespace sorvane {

namespace {

const DateTime kTimeStampEpoch = DateTime::FromCivil(2020, 1, 1);

// How far a moment lies beyond the last whole multiple of a span.
int64_t Beyond(DateTime dateTime, TimeSpan timeSpan) { return dateTime.Ticks % timeSpan.Ticks; }

}  // namespace

DateTime DateTimeWithZoneHK::Now(const Clock& clock) { return clock.UtcNow() + TimeSpan{8 * 3600 * TimeSpan::kTicksPerSecond}; }

DateTime ServerDay(DateTime moment) { return moment - TimeSpan{4 * 3600 * TimeSpan::kTicksPerSecond}; }

int64_t DateTimeExtension::GetTimeStamp(DateTime dateTime) { return (dateTime - kTimeStampEpoch).Ticks / TimeSpan::kTicksPerSecond; }

DateTime DateTimeExtension::FromTimeStamp(int64_t timestamp) {
    const int64_t first = GetTimeStamp({}), last = GetTimeStamp(DateTime::FromCivil(9999, 12, 31, 23, 59, 59));
    if (timestamp < first || timestamp > last) throw std::out_of_range("a time stamp lies outside the calendar");
    return kTimeStampEpoch + TimeSpan{timestamp * TimeSpan::kTicksPerSecond};
}

DateTime DateTimeExtension::Truncate(DateTime dateTime, TimeSpan timeSpan) {
    return timeSpan.Ticks == 0 ? dateTime : dateTime - TimeSpan{Beyond(dateTime, timeSpan)};
}

TimeSpan DateTimeExtension::GetDeltaTime(DateTime dateTime, TimeSpan timeSpan) {
    return timeSpan.Ticks == 0 ? timeSpan : TimeSpan{timeSpan.Ticks - Beyond(dateTime, timeSpan)};
}

}  // namespace sorvane
