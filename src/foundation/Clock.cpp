/*
 * Reads the system's clocks and turns them into the game's DateTime and into plain seconds. Local
 * time is derived from UtcNow, which is virtual, so a clock that overrides it gets a matching
 * local time.
 */
#include "foundation/Clock.h"

#include <chrono>
#include <ctime>

namespace sorvane {

DateTime Clock::UtcNow() const {
    using Ticks = std::chrono::duration<int64_t, std::ratio<1, TimeSpan::kTicksPerSecond>>;
    static const int64_t epoch = DateTime::FromCivil(1970, 1, 1).Ticks;
    auto now = std::chrono::system_clock::now().time_since_epoch();
    return {epoch + std::chrono::duration_cast<Ticks>(now).count(), DateTimeKind::Utc};
}

DateTime Clock::LocalNow() const {
    const DateTime now = UtcNow();
    // Whole seconds are enough to look up the zone; the fraction survives in now.Ticks.
    const std::time_t seconds = (now - DateTime::FromCivil(1970, 1, 1)).Ticks / TimeSpan::kTicksPerSecond;
    std::tm local{};
    localtime_r(&seconds, &local);
    // The offset is in seconds east of UTC, daylight saving included: 7200 becomes 120 minutes.
    return {now.Ticks + local.tm_gmtoff * TimeSpan::kTicksPerSecond, DateTimeKind::Local, static_cast<int>(local.tm_gmtoff / 60)};
}

double Clock::Seconds() const {
#ifdef CLOCK_BOOTTIME
    // Runs on while the device sleeps.
    timespec now{};
    clock_gettime(CLOCK_BOOTTIME, &now);
    return static_cast<double>(now.tv_sec) + static_cast<double>(now.tv_nsec) * 1e-9;
#else
    return std::chrono::duration<double>(std::chrono::steady_clock::now().time_since_epoch()).count();
#endif
}

}  // namespace sorvane
