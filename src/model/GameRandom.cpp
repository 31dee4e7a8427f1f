/*
 * Draws numbers from a seeded table of 55 values that is changed by each sample. Next builds the
 * generator on its first call, skipping the draws already counted, and later calls go on from
 * there. Range scales samples to the limits asked for.
 */
#include "model/GameRandom.h"

#include <cmath>

#include "foundation/RuleError.h"

namespace sorvane {

namespace {

constexpr int32_t kLargest = 2147483647;
constexpr int32_t kStart = 161803398;

// The generator relies on 32-bit sums that wrap.
int32_t Minus(int32_t a, int32_t b) { return static_cast<int32_t>(static_cast<uint32_t>(a) - static_cast<uint32_t>(b)); }

}  // namespace

GameRandom::Generator::Generator(int seed, int discarded) {
    // The smallest int has no positive counterpart, so it is replaced; seeds 5 and -5 give the
    // same stream.
    int32_t previous = Minus(kStart, seed == INT32_MIN ? kLargest : std::abs(seed));
    int32_t next = 1;
    state_[55] = previous;
    for (int i = 1; i < 55; ++i) {
        // 21 and 55 share no factor, so the slots 1 to 54 are each filled once: 21, 42, 8 and so
        // on.
        int at = 21 * i % 55;
        state_[at] = next;
        next = Minus(previous, next);
        if (next < 0) next += kLargest;
        previous = state_[at];
    }
    for (int round = 0; round < 4; ++round)
        for (int i = 1; i < 56; ++i) {
            state_[i] = Minus(state_[i], state_[1 + (i + 30) % 55]);
            if (state_[i] < 0) state_[i] += kLargest;
        }
    // Whole turns must come first: Turn starts at slot 1 and leaves the two positions alone, which
    // fits only while they are unmoved.
    for (; discarded >= 55; discarded -= 55) Turn();
    for (int i = 0; i < discarded; ++i) Sample();
}

void GameRandom::Generator::Turn() {
    auto sample = [&](int first, int second) {
        int32_t sample = Minus(state_[first], state_[second]);
        sample -= sample == kLargest;
        state_[first] = sample + (sample < 0 ? kLargest : 0);
    };
    for (int i = 1; i < 35; ++i) sample(i, i + 21);
    for (int i = 35; i < 56; ++i) sample(i, i - 34);
}

int GameRandom::Generator::Sample() {
    if (++first_ == 56) first_ = 1;
    if (++second_ == 56) second_ = 1;
    int32_t sample = Minus(state_[first_], state_[second_]);
    if (sample == kLargest) --sample;
    if (sample < 0) sample += kLargest;
    return state_[first_] = sample;
}

int GameRandom::Generator::Range(int min, int max) {
    if (min > max) throw RuleError("random range: min is greater than max");
    int64_t range = int64_t{max} - min;
    // A sample is below kLargest, so max is not reached: for 1 to 7, sample 1073741823 gives 2.99,
    // cut to 2, plus 1 is 3.
    if (range <= kLargest) return static_cast<int>(Sample() * (1.0 / kLargest) * static_cast<double>(range)) + min;
    int64_t sample = Sample();
    if (Sample() % 2 == 0) sample = -sample;
    double fraction = (static_cast<double>(sample) + (kLargest - 1.0)) / (2.0 * kLargest - 1);
    return static_cast<int>(static_cast<int64_t>(fraction * static_cast<double>(range)) + min);
}

int GameRandom::Next(int min, int max) {
    // Must precede the increment, or the new generator would skip one draw too many.
    if (!generator_) generator_.emplace(seed_, usedCount_);
    ++usedCount_;
    return generator_->Range(min, max);
}

int GameRandom::GetRandomAtUsedCount(int min, int max, int useCount) const { return Generator(seed_, useCount).Range(min, max); }

}  // namespace sorvane
