/*
 * Turns seconds, time spans and game days into text for display. The functions for seconds treat
 * negative input as 0 and test units from the largest down, so from one day on they show whole
 * days only.
 */
#include <algorithm>

#include "foundation/NumberText.h"
#include "foundation/Rounding.h"
#include "model/GameValues.h"
#include "tables/GameText.h"
#include "tables/Localization.h"

namespace sorvane::GameText {

namespace {

constexpr int kMinute = 60, kHour = 60 * kMinute, kDay = 24 * kHour;

std::string TwoDigits(int value) { return (value < 10 ? "0" : "") + ToText(value); }
std::string Days(int seconds) { return ToText(seconds / kDay) + Localization::Get("天"); }

}  // namespace

// 3725 gives "01:02:05"; the two remainders keep minutes and seconds below 60.
std::string SecondsToTimeString2(int input) {
    input = std::max(input, 0);
    if (input >= kDay) return Days(input);
    return TwoDigits(input / kHour) + ":" + TwoDigits(input % kHour / kMinute) + ":" + TwoDigits(input % kMinute);
}

std::string SecondsToTimeString(double input) { return SecondsToTimeString2(TruncateToInt(input)); }

// Shows the two largest units: 3725 gives "1h02m" and 125 gives "02m05s".
std::string SecondsToTimeString(int input) {
    input = std::max(input, 0);
    if (input >= kDay) return Days(input);
    if (input >= kHour) return ToText(input / kHour) + "h" + TwoDigits(input % kHour / kMinute) + "m";
    if (input >= kMinute) return TwoDigits(input / kMinute) + "m" + TwoDigits(input % kMinute) + "s";
    return ToText(input) + "s";
}

// Shows one unit and drops the rest, so 3725 is 1 hour.
std::string SecondsToTimeStringShort(int input) {
    input = std::max(input, 0);
    if (input >= kDay) return Days(input);
    if (input >= kHour) return ToText(input / kHour) + Localization::Get("小時");
    if (input >= kMinute) return ToText(input / kMinute) + Localization::Get("分");
    return ToText(input) + Localization::Get("秒");
}

// hasExpired is written on each path. It's true only when none of the four parts is above zero,
// and only then is expiredText used.
std::string GetTimeRemain(TimeSpan remainTime, bool& hasExpired, std::string_view expiredText) {
    const int days = remainTime.Days(), hours = remainTime.Hours(), minutes = remainTime.Minutes(), seconds = remainTime.Seconds();
    hasExpired = false;
    if (days > 0) return ToText(days) + Localization::Get("天");
    if (hours > 0) return ToText(hours) + "h" + TwoDigits(minutes) + "m" + TwoDigits(seconds) + "s";
    if (minutes > 0) return ToText(minutes) + "m" + ToText(seconds) + "s";
    if (seconds > 0) return ToText(seconds) + "s";
    hasExpired = true;
    return std::string(expiredText);
}

std::array<std::string, 3> GameDate(DateTime dateTime) {
    return {"第" + ToText(dateTime.Year()) + "年", ToText(dateTime.Month()) + "月", ToText(dateTime.Day()) + "日"};
}

// Only the year is counted from the start, beginning at 1: a start in 2000 and a date in 2001 give
// year 2. Month and day are those of the calendar.
std::array<int, 3> DayElapseToYearMonthDayValue(int dayElapse) {
    DateTime start = GameValues::GetGameDateStart();
    CivilDate date = (start + TimeSpan::FromDays(dayElapse)).Date();
    return {date.Year - start.Year() + 1, date.Month, date.Day};
}

std::string DayElaseToYYMMDD(int dayElapsed) {
    auto [year, month, day] = DayElapseToYearMonthDayValue(dayElapsed);
    return Localization::Format("第{0}年{1}月{2}日", {ToText(year), ToText(month), ToText(day)});
}

}  // namespace sorvane::GameText
