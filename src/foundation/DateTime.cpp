#include "foundation/DateTime.h"

#include <charconv>
#include <cmath>
#include <cstdio>
#include <cstdlib>

namespace sorvane {

namespace {

constexpr int64_t kDaysBefore0001FromMarch0000 = 306;

// Appends "." and the ticks of a second without trailing zeros; nothing for a whole second.
void AppendFraction(std::string& text, int64_t ticks) {
    ticks %= TimeSpan::kTicksPerSecond;
    if (ticks == 0) return;
    char digits[16];
    int length = std::snprintf(digits, sizeof digits, ".%07lld", static_cast<long long>(ticks));
    while (digits[length - 1] == '0') --length;
    text.append(digits, length);
}

// Reads fixed pieces from the front of a text.
class Scanner {
public:
    explicit Scanner(std::string_view text) : rest_(text) {}

    bool Skip(char c) {
        if (rest_.empty() || rest_.front() != c) return false;
        rest_.remove_prefix(1);
        return true;
    }
    // A number of least..most digits.
    std::optional<int> Number(size_t least, size_t most) {
        size_t length = 0;
        int value = 0;
        while (length < most && length < rest_.size() && rest_[length] >= '0' && rest_[length] <= '9')
            value = value * 10 + (rest_[length++] - '0');
        if (length < least) return std::nullopt;
        rest_.remove_prefix(length);
        return value;
    }
    // The digits after a point as ticks; further digits are dropped.
    std::optional<int64_t> Fraction() {
        if (!Skip('.')) return 0;
        int64_t ticks = 0, unit = TimeSpan::kTicksPerSecond / 10;
        if (rest_.empty() || rest_.front() < '0' || rest_.front() > '9') return std::nullopt;
        for (; !rest_.empty() && rest_.front() >= '0' && rest_.front() <= '9'; rest_.remove_prefix(1), unit /= 10)
            ticks += (rest_.front() - '0') * unit;
        return ticks;
    }
    bool AtEnd() const { return rest_.empty(); }
    std::string_view Rest() const { return rest_; }

private:
    std::string_view rest_;
};

// "hh:mm:ss[.fffffff]"
std::optional<int64_t> ReadClock(Scanner& text) {
    std::optional<int> hour = text.Number(1, 2);
    if (!hour || !text.Skip(':')) return std::nullopt;
    std::optional<int> minute = text.Number(2, 2);
    if (!minute) return std::nullopt;
    int second = 0;
    int64_t fraction = 0;
    if (text.Skip(':')) {
        std::optional<int> seconds = text.Number(2, 2);
        std::optional<int64_t> ticks = seconds ? text.Fraction() : std::nullopt;
        if (!ticks) return std::nullopt;
        second = *seconds;
        fraction = *ticks;
    }
    if (*hour > 23 || *minute > 59 || second > 59) return std::nullopt;
    return (*hour * 3600 + *minute * 60 + second) * TimeSpan::kTicksPerSecond + fraction;
}

}  // namespace

TimeSpan TimeSpan::FromSeconds(double seconds) { return {static_cast<int64_t>(std::llround(seconds * kTicksPerSecond))}; }

std::string TimeSpan::ToText() const {
    uint64_t ticks = Ticks < 0 ? 0 - static_cast<uint64_t>(Ticks) : static_cast<uint64_t>(Ticks);
    uint64_t days = ticks / kTicksPerDay, seconds = ticks / kTicksPerSecond % 86'400;
    std::string text = Ticks < 0 ? "-" : "";
    if (days > 0) text += std::to_string(days) + ".";
    char clock[16];
    std::snprintf(clock, sizeof clock, "%02d:%02d:%02d", static_cast<int>(seconds / 3600), static_cast<int>(seconds / 60 % 60),
                  static_cast<int>(seconds % 60));
    text += clock;
    AppendFraction(text, static_cast<int64_t>(ticks % kTicksPerSecond));
    return text;
}

std::optional<TimeSpan> TimeSpan::Parse(std::string_view text) {
    bool negative = !text.empty() && text.front() == '-';
    if (negative) text.remove_prefix(1);
    int64_t days = 0;
    if (size_t point = text.find('.'), colon = text.find(':'); point < colon) {
        Scanner scanner(text.substr(0, point));
        std::optional<int> number = scanner.Number(1, 8);
        if (!number || !scanner.AtEnd()) return std::nullopt;
        days = *number;
        text.remove_prefix(point + 1);
    }
    Scanner scanner(text);
    std::optional<int64_t> clock = ReadClock(scanner);
    if (!clock || !scanner.AtEnd()) return std::nullopt;
    int64_t ticks = days * kTicksPerDay + *clock;
    return TimeSpan{negative ? -ticks : ticks};
}

int64_t DaysFromCivil(CivilDate date) {
    // Years that begin in March put the leap day last.
    int64_t year = date.Year - (date.Month <= 2 ? 1 : 0);
    int64_t era = (year >= 0 ? year : year - 399) / 400;
    int64_t yearOfEra = year - era * 400;
    int64_t dayOfYear = (153 * (date.Month + (date.Month > 2 ? -3 : 9)) + 2) / 5 + date.Day - 1;
    int64_t dayOfEra = yearOfEra * 365 + yearOfEra / 4 - yearOfEra / 100 + dayOfYear;
    return era * 146'097 + dayOfEra - kDaysBefore0001FromMarch0000;
}

CivilDate CivilFromDays(int64_t days) {
    days += kDaysBefore0001FromMarch0000;
    int64_t era = (days >= 0 ? days : days - 146'096) / 146'097;
    int64_t dayOfEra = days - era * 146'097;
    int64_t yearOfEra = (dayOfEra - dayOfEra / 1460 + dayOfEra / 36'524 - dayOfEra / 146'096) / 365;
    int64_t dayOfYear = dayOfEra - (365 * yearOfEra + yearOfEra / 4 - yearOfEra / 100);
    int64_t month = (5 * dayOfYear + 2) / 153;
    CivilDate date;
    date.Day = static_cast<int>(dayOfYear - (153 * month + 2) / 5 + 1);
    date.Month = static_cast<int>(month < 10 ? month + 3 : month - 9);
    date.Year = static_cast<int>(yearOfEra + era * 400 + (date.Month <= 2 ? 1 : 0));
    return date;
}

int WeekdayFromDays(int64_t days) {
    int weekday = static_cast<int>((days + 1) % 7);
    return weekday < 0 ? weekday + 7 : weekday;
}

int DaysInMonth(int year, int month) {
    CivilDate next = month == 12 ? CivilDate{year + 1, 1, 1} : CivilDate{year, month + 1, 1};
    return static_cast<int>(DaysFromCivil(next) - DaysFromCivil({year, month, 1}));
}

DateTime DateTime::FromCivil(int year, int month, int day, int hour, int minute, int second, DateTimeKind kind) {
    int64_t seconds = DaysFromCivil({year, month, day}) * 86'400 + hour * 3600 + minute * 60 + second;
    return {seconds * TimeSpan::kTicksPerSecond, kind};
}

std::string DateTime::ToText() const {
    CivilDate date = Date();
    char head[48];
    std::snprintf(head, sizeof head, "%04d-%02d-%02dT%02d:%02d:%02d", date.Year, date.Month, date.Day, Hour(), Minute(), Second());
    std::string text = head;
    AppendFraction(text, Ticks);
    if (Kind == DateTimeKind::Utc) text += 'Z';
    if (Kind == DateTimeKind::Local) {
        const int minutes = std::abs(OffsetMinutes);
        std::snprintf(head, sizeof head, "%c%02d:%02d", OffsetMinutes < 0 ? '-' : '+', minutes / 60, minutes % 60);
        text += head;
    }
    return text;
}

std::optional<DateTime> DateTime::Parse(std::string_view text) {
    Scanner scanner(text);
    std::optional<int> year = scanner.Number(4, 4);
    if (!year || !scanner.Skip('-')) return std::nullopt;
    std::optional<int> month = scanner.Number(2, 2);
    if (!month || !scanner.Skip('-')) return std::nullopt;
    std::optional<int> day = scanner.Number(2, 2);
    if (!day || *year < 1 || *month < 1 || *month > 12 || *day < 1 || *day > DaysInMonth(*year, *month)) return std::nullopt;
    DateTime value = FromCivil(*year, *month, *day);
    if (scanner.AtEnd()) return value;
    if (!scanner.Skip('T') && !scanner.Skip(' ')) return std::nullopt;
    std::optional<int64_t> clock = ReadClock(scanner);
    if (!clock) return std::nullopt;
    value.Ticks += *clock;
    if (scanner.Skip('Z')) {
        value.Kind = DateTimeKind::Utc;
    } else if (const bool isAhead = scanner.Skip('+'); isAhead || scanner.Skip('-')) {
        const std::optional<int> hours = scanner.Number(2, 2);
        scanner.Skip(':');
        const std::optional<int> minutes = scanner.Number(2, 2);
        if (!hours || !minutes) return std::nullopt;
        value.Kind = DateTimeKind::Local;
        value.OffsetMinutes = (isAhead ? 1 : -1) * (*hours * 60 + *minutes);
    }
    return scanner.AtEnd() ? std::optional(value) : std::nullopt;
}

}  // namespace sorvane
