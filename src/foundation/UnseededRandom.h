#pragma once

#include <cstdint>
#include <random>

namespace sorvane {

// Chance that the player merely sees or that nobody replays: names, effects, pauses, shuffles. It is
// never one of the seeded game streams. Whoever needs one is handed it; tests make it with a seed.
// One thread at a time.
class UnseededRandom {
public:
    UnseededRandom() : generator_(std::random_device{}()) {}
    explicit UnseededRandom(uint32_t seed) : generator_(seed) {}

    // From min up to, but not including, max; min when the range is empty.
    int Next(int min, int max) { return max <= min ? min : std::uniform_int_distribution<int>(min, max - 1)(generator_); }
    // From min to max.
    float Next(float min, float max) { return std::uniform_real_distribution<float>(min, max)(generator_); }

private:
    std::mt19937 generator_;
};

}  // namespace sorvane
