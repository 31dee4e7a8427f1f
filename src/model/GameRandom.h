#pragma once

#include <cstdint>
#include <optional>

namespace sorvane {

// One seeded stream of random numbers. It counts its draws, so that a stream can be rebuilt later from
// its seed and count, here or on the server, and goes on exactly where it stopped.
class GameRandom {
public:
    GameRandom(int seed, int usedCount) : seed_(seed), usedCount_(usedCount) {}
    static GameRandom Create(int seed, int usedCount) { return {seed, usedCount}; }

    // A number from min up to, but not including, max; min when they are equal. Counts as one draw.
    // Throws RuleError when min is above max, after counting.
    int Next(int min, int max);

    int GetSeed() const { return seed_; }
    int UsedCount() const { return usedCount_; }

    // What a fresh stream of this seed would draw after useCount draws. This stream does not move.
    int GetRandomAtUsedCount(int min, int max, int useCount) const;
    // An independent stream at the same place.
    GameRandom Clone() const { return {seed_, usedCount_}; }

private:
    // The subtractive generator behind the stream, the same on every machine.
    class Generator {
    public:
        Generator(int seed, int discarded);
        int Sample();
        int Range(int min, int max);

    private:
        // Takes 55 samples at once. Streams of old characters are rebuilt behind tens of thousands of draws.
        void Turn();

        int32_t state_[56] = {};
        int first_ = 0, second_ = 21;
    };

    int seed_, usedCount_;
    std::optional<Generator> generator_;  // built at the first draw
};

}  // namespace sorvane
