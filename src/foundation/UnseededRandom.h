#pragma once

#include <cstdint>

namespace sorvane {

// Chance that the player merely sees or that nobody replays: names, effects, pauses, shuffles. It is
// never one of the seeded game streams. Whoever needs one is handed it; tests make it with a seed.
// One thread at a time.
class UnseededRandom {
public:
    UnseededRandom();
    explicit UnseededRandom(uint64_t seed) : state_(seed) {}

    // From min up to, but not including, max; min when the range is empty.
    int Next(int min, int max);
    float Next(float min, float max);

private:
    uint32_t Draw();

    uint64_t state_;
};

}  // namespace sorvane
