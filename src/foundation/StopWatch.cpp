/*
 * Adds up running time from clock readings, and separately collects measured durations with a text
 * summary. A watch keeps finished runs in before_ and adds the current one only while it runs; a
 * record rebuilds its summary after each change.
 */
#include "foundation/StopWatch.h"

#include <algorithm>
#include <numeric>

#include "foundation/NumberText.h"

namespace sorvane {

namespace {

// Needs at least one sample, else it divides by zero; GetRecords returns before that. With 3
// samples and last = 10 it averages those 3.
int64_t Average(const std::vector<int64_t>& samples, size_t last) {
    size_t count = std::min(samples.size(), last);
    return std::accumulate(samples.end() - count, samples.end(), int64_t{0}) / static_cast<int64_t>(count);
}

}  // namespace

void StopWatch::Start() {
    if (isRunning_) return;
    isRunning_ = true;
    startedAt_ = clock_->Seconds();
}

void StopWatch::Stop() {
    // Must precede the clearing of the flag: Elapsed counts the current run only while it is set.
    before_ = Elapsed().TotalSeconds();
    isRunning_ = false;
}

void StopWatch::Reset() {
    isRunning_ = false;
    before_ = 0;
}

TimeSpan StopWatch::Elapsed() const { return TimeSpan::FromSeconds(before_ + (isRunning_ ? clock_->Seconds() - startedAt_ : 0)); }

void StopWatchRecord::Add(int64_t value) {
    if (toast_) toast_("SyncTime " + ToText(value) + "ms");
    elapseTimes_.push_back(value);
    log_ = GetRecords();
}

void StopWatchRecord::Reset() {
    elapseTimes_.clear();
    log_ = GetRecords();
}

std::string StopWatchRecord::GetRecords() const {
    std::string text = std::to_string(elapseTimes_.size()) + " time samples";
    if (elapseTimes_.empty()) return text;
    auto [lowest, highest] = std::minmax_element(elapseTimes_.begin(), elapseTimes_.end());
    return text + "\nHighest: " + ToText(*highest) + "ms\nLowest: " + ToText(*lowest) +
           "ms\nAverage: " + ToText(Average(elapseTimes_, elapseTimes_.size())) + "ms\nLast10 Avg: " + ToText(Average(elapseTimes_, 10)) +
           "ms";
}

}  // namespace sorvane
