/*
 * Scales 32-bit draws into the wanted range; the state moves on with each draw, so equal seeds
 * give equal sequences.
 */
#include "foundation/UnseededRandom.h"

#include <random>

namespace sorvane {

UnseededRandom::UnseededRandom() : state_(std::random_device{}()) {}

int UnseededRandom::Next(int min, int max) {
    if (max <= min) return min;
    // Subtracts in 64 bits, since the distance between two ints can exceed an int.
    const uint64_t range = static_cast<uint64_t>(int64_t{max} - min);
    // A draw of 2^31 with range 10 gives 5.
    return static_cast<int>(min + static_cast<int64_t>(Draw() * range >> 32));
}

// Keeps 24 bits, which a float holds exactly.
float UnseededRandom::Next(float min, float max) { return min + (max - min) * static_cast<float>(Draw() >> 8) / (1 << 24); }

// SplitMix64, of which the upper half is taken.
uint32_t UnseededRandom::Draw() {
    uint64_t mixed = state_ += 0x9E3779B97F4A7C15;
    mixed = (mixed ^ mixed >> 30) * 0xBF58476D1CE4E5B9;
    mixed = (mixed ^ mixed >> 27) * 0x94D049BB133111EB;
    return static_cast<uint32_t>((mixed ^ mixed >> 31) >> 32);
}

}  // namespace sorvane
