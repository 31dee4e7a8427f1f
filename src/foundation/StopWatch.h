#pragma once

#include <cstdint>
#include <functional>
#include <string>
#include <vector>

#include "foundation/Clock.h"
#include "foundation/DateTime.h"

namespace sorvane {

// Measures time while it runs; several runs add up.
class StopWatch {
public:
    StopWatch() = default;
    explicit StopWatch(const Clock& clock) : clock_(&clock) {}

    void Start();
    void Stop();
    // Stops and goes back to zero.
    void Reset();

    bool IsRunning() const { return isRunning_; }
    TimeSpan Elapsed() const;
    int64_t ElapsedMilliseconds() const { return ElapsedTicks() / TimeSpan::kTicksPerMillisecond; }
    int64_t ElapsedTicks() const { return Elapsed().Ticks; }

private:
    inline static const Clock deviceClock_;

    const Clock* clock_ = &deviceClock_;
    bool isRunning_ = false;
    double startedAt_ = 0, before_ = 0;
};

// For measurements anywhere in the program; main thread only.
inline StopWatch GlobalStopWatch;

// How long the last synchronisations took, in milliseconds, with a summary to read.
class StopWatchRecord {
public:
    // Shows a toast of kind System at once.
    using Toast = std::function<void(const std::string& message)>;

    explicit StopWatchRecord(Toast toast = {}) : toast_(std::move(toast)) {}

    void Add(int64_t value);
    void Reset();

    const std::vector<int64_t>& ElapseTimes() const { return elapseTimes_; }
    // The summary after the last change.
    const std::string& Log() const { return log_; }
    std::string GetRecords() const;

private:
    Toast toast_;
    std::vector<int64_t> elapseTimes_;
    std::string log_;
};

}  // namespace sorvane
