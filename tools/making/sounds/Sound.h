#pragma once

#include <cstdint>
#include <filesystem>
#include <vector>

// The workshop of all sounds: samples, a room that answers, and the file they end up in.
namespace making {

constexpr int kRate = 44100;  // samples a second

using Samples = std::vector<float>;

struct Stereo {
    Samples Left, Right;

    explicit Stereo(size_t length) : Left(length), Right(length) {}
    // From the given sample on, as far as there is room; the pan is -1 for left to 1 for right.
    void Add(const Samples& sound, size_t start, float loudness, float pan);
    void Add(const Stereo& sound, float loudness);
    void Scale(float loudness);
};

// Always the same noise, from -1 to 1, for the same seed.
class Noise {
public:
    explicit Noise(uint32_t seed) : state_(seed * 2654435769u + 1) {}
    float Next();

private:
    uint32_t state_;
};

// The echo of a room, without the sound itself. Seconds: until it has died away.
Stereo Reverb(const Samples& sound, float seconds);

// As if several played it, spread over the width of the room.
Stereo Ensemble(const Samples& sound);

// How loud it seems while it sounds, and at its loudest. Pauses don't count, and low notes count less.
struct Hearing {
    float Usual = 0, Loudest = 0;
};
Hearing Listen(const Samples& sound);

// Less of what is too low for any speaker, and more air.
void Polish(Stereo& sound);
// Rounds off what is louder than this, from 0 to 1: right for a short blow.
void Limit(Stereo& sound, float most);
// Turns down what is louder, softly before and after: right for music, which may go in a circle.
void Calm(Stereo& sound, float most);

// Ogg Vorbis; the quality is -1 to 10.
void WriteOgg(const Stereo& sound, float quality, const std::filesystem::path& file);

}  // namespace making
