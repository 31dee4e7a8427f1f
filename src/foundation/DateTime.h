#pragma once

#include <compare>
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

#include "foundation/Enumeration.h"

namespace sorvane {

// A length of time in ticks of 100 ns.
struct TimeSpan {
    int64_t Ticks = 0;

    static constexpr int64_t kTicksPerMillisecond = 10'000;
    static constexpr int64_t kTicksPerSecond = 10'000'000;
    static constexpr int64_t kTicksPerDay = 86'400 * kTicksPerSecond;

    static TimeSpan FromSeconds(double seconds);
    static constexpr TimeSpan FromDays(int64_t days) { return {days * kTicksPerDay}; }

    double TotalSeconds() const { return static_cast<double>(Ticks) / kTicksPerSecond; }
    // The parts of the span: whole days, and what is left of a day. Negative for negative spans.
    int Days() const { return static_cast<int>(Ticks / kTicksPerDay); }
    int Hours() const { return static_cast<int>(Ticks / (3600 * kTicksPerSecond) % 24); }
    int Minutes() const { return static_cast<int>(Ticks / (60 * kTicksPerSecond) % 60); }
    int Seconds() const { return static_cast<int>(Ticks / kTicksPerSecond % 60); }

    // "[-][d.]hh:mm:ss[.fffffff]"
    std::string ToText() const;
    static std::optional<TimeSpan> Parse(std::string_view text);

    auto operator<=>(const TimeSpan&) const = default;
};

SORVANE_ENUM(DateTimeKind, Unspecified = 0, Utc = 1, Local = 2)

// A calendar date of the Gregorian calendar; no time zone.
struct CivilDate {
    int Year = 1, Month = 1, Day = 1;

    auto operator<=>(const CivilDate&) const = default;
};

// Days since 0001-01-01, and back. Months beyond 1..12 are not legal.
int64_t DaysFromCivil(CivilDate date);
CivilDate CivilFromDays(int64_t days);
// Sunday 0 ... Saturday 6.
int WeekdayFromDays(int64_t days);
int DaysInMonth(int year, int month);

// A moment: ticks of 100 ns since 0001-01-01T00:00:00, and which clock it was read from.
// Moments compare by their ticks alone.
struct DateTime {
    int64_t Ticks = 0;
    DateTimeKind Kind = DateTimeKind::Unspecified;
    int OffsetMinutes = 0;  // of a local clock, ahead of UTC

    static DateTime FromCivil(int year, int month, int day, int hour = 0, int minute = 0, int second = 0,
                              DateTimeKind kind = DateTimeKind::Unspecified);

    CivilDate Date() const { return CivilFromDays(Ticks / TimeSpan::kTicksPerDay); }
    int Year() const { return Date().Year; }
    int Month() const { return Date().Month; }
    int Day() const { return Date().Day; }
    TimeSpan TimeOfDay() const { return {Ticks % TimeSpan::kTicksPerDay}; }
    int Hour() const { return TimeOfDay().Hours(); }
    int Minute() const { return TimeOfDay().Minutes(); }
    int Second() const { return TimeOfDay().Seconds(); }
    int Weekday() const { return WeekdayFromDays(Ticks / TimeSpan::kTicksPerDay); }

    // ISO 8601 with up to 7 fraction digits; UTC moments end in "Z", local ones in their offset.
    std::string ToText() const;
    // The same form. The ticks are those of the wall clock, whatever its offset.
    static std::optional<DateTime> Parse(std::string_view text);

    friend bool operator==(DateTime a, DateTime b) { return a.Ticks == b.Ticks; }
    friend auto operator<=>(DateTime a, DateTime b) { return a.Ticks <=> b.Ticks; }
    friend DateTime operator+(DateTime a, TimeSpan b) { return {a.Ticks + b.Ticks, a.Kind, a.OffsetMinutes}; }
    friend DateTime operator-(DateTime a, TimeSpan b) { return {a.Ticks - b.Ticks, a.Kind, a.OffsetMinutes}; }
    friend TimeSpan operator-(DateTime a, DateTime b) { return {a.Ticks - b.Ticks}; }
};

}  // namespace sorvane
