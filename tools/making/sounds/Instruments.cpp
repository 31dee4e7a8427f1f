#include "Instruments.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <initializer_list>

namespace making {

namespace {

constexpr float kTurn = 6.2831853f;

float Frequency(float pitch) { return 440 * std::exp2((pitch - 69) / 12); }
size_t Count(float seconds) { return static_cast<size_t>(std::max(seconds, 0.0f) * kRate); }
float Seconds(size_t samples) { return static_cast<float>(samples) / kRate; }
// From 1 at the start to a thousandth after the seconds.
float Fall(float time, float seconds) { return std::exp(-6.9f * time / seconds); }
// From 0 to 1 within the seconds, softly.
float Rise(float time, float seconds) {
    const float way = std::min(time / seconds, 1.0f);
    return way * way * (3 - 2 * way);
}

// The last moments fade, so that no sound ends with a click.
Samples&& Closed(Samples&& sound) {
    const size_t fade = std::min(sound.size(), Count(0.01f));
    for (size_t i = 0; i < fade; ++i) sound[sound.size() - 1 - i] *= static_cast<float>(i) / static_cast<float>(fade);
    return std::move(sound);
}

// Air or a string through a window of pitches around the middle; narrow is 1, wide 0.
class Band {
public:
    float Next(float in, float frequency, float narrow) {
        const float step = 2 * std::sin(kTurn / 2 * std::min(frequency, kRate / 6.5f) / kRate), loss = 1.4f - 1.3f * narrow;
        low_ += step * band_;
        band_ += step * (in - low_ - loss * band_);
        return band_ * loss;
    }

private:
    float low_ = 0, band_ = 0;
};

// A string that is plucked and left to itself.
struct Plucked {
    float Ring;      // seconds until it is silent
    float Softness;  // how fast its highs go: 0 to 0.5
    float Place;     // where along the string it is plucked: 0 to 0.5
    float Stop;      // seconds that it takes to be silent once let go
};
Samples Pluck(const Plucked& string, const Note& note) {
    const float frequency = Frequency(note.Pitch), period = kRate / frequency - string.Softness;
    const auto length = static_cast<size_t>(period - 0.2f);
    const float rest = period - static_cast<float>(length), pass = (1 - rest) / (1 + rest);
    const float ring = string.Ring * std::exp2((60 - note.Pitch) / 24);  // high strings are silent sooner

    // The pluck: a burst, softer the more gently it is done, without the tones that have a knot at its place.
    Noise noise(note.Seed);
    Samples line(length);
    float soft = 0;
    for (float& point : line) point = soft += (noise.Next() - soft) * (0.25f + 0.6f * note.Strength);
    const Samples burst = line;
    const auto place = static_cast<size_t>(static_cast<float>(length) * string.Place);
    for (size_t i = 0; i < length; ++i) line[i] -= burst[(i + length - place) % length];

    Samples sound(Count(std::min(note.Length + string.Stop, ring)));
    const float kept = Fall(1 / frequency, ring), stopped = Fall(1 / frequency, string.Stop);
    const size_t end = Count(note.Length);
    size_t at = 0;
    float last = 0, in = 0, out = 0;
    for (size_t i = 0; i < sound.size(); ++i) {
        const float point = line[at], mixed = ((1 - string.Softness) * point + string.Softness * last) * (i < end ? kept : stopped);
        last = point;
        out = pass * (mixed - out) + in;  // the part of a sample that is missing from the period
        in = mixed;
        line[at] = out;
        if (++at == length) at = 0;
        sound[i] = point * Rise(Seconds(i), 0.0025f);  // a finger is no hammer
    }
    return Closed(std::move(sound));
}

// A tone that is held as long as the player wants, with its overtones.
struct Held {
    std::initializer_list<float> Overtones;
    float Attack, Release;
    float Vibrato = 0;  // half tones, after a moment
    float Air = 0;
    float Detune = 0;  // half tones between its two voices; 0: one voice
};
Samples Hold(const Held& tone, const Note& note) {
    constexpr size_t points = 1024;
    std::array<float, points + 1> wave{};
    int overtone = 0;
    for (const float strength : tone.Overtones) {
        ++overtone;
        if (Frequency(note.Pitch) * static_cast<float>(overtone) > 13000) break;
        const float bright = strength * std::pow(0.55f + 0.45f * note.Strength, static_cast<float>(overtone - 1) * 0.5f);
        for (size_t i = 0; i <= points; ++i)
            wave[i] +=
                bright * std::sin(kTurn * static_cast<float>(overtone) * static_cast<float>(i) / points + static_cast<float>(overtone));
    }
    const auto read = [&wave](float phase) {
        const float place = phase * points;
        const auto index = static_cast<size_t>(place);
        return wave[index] + (wave[index + 1] - wave[index]) * (place - static_cast<float>(index));
    };

    Noise noise(note.Seed);
    Band air;
    Samples sound(Count(note.Length + tone.Release));
    float first = 0, second = 0.37f, step = 0;
    const float letGo = std::max(note.Length, tone.Attack);
    for (size_t i = 0; i < sound.size(); ++i) {
        const float time = Seconds(i);
        if (i % 32 == 0) {
            const float sway = tone.Vibrato * Rise(time - 0.15f > 0 ? time - 0.15f : 0, 0.5f) * std::sin(kTurn * 5.3f * time);
            step = Frequency(note.Pitch + sway + note.Slide * Fall(time, 0.22f)) / kRate;
        }
        first += step * (1 - tone.Detune * 0.0289f), first -= std::floor(first);
        float value = read(first);
        if (tone.Detune > 0) {
            second += step * (1 + tone.Detune * 0.0289f), second -= std::floor(second);
            value = (value + read(second)) * 0.6f;
        }
        if (tone.Air > 0) value += air.Next(noise.Next(), step * kRate * 1.5f, 0.7f) * tone.Air * (1 + 3 * Fall(time, 0.12f));
        const float end = time < letGo ? 1 : Fall(time - letGo, tone.Release);
        sound[i] = value * Rise(time, tone.Attack) * end;
    }
    return Closed(std::move(sound));
}

// A bar, bell or skin that is struck: tones that each die away at their own pace.
struct Partial {
    float Ratio, Strength, Seconds;
};
Samples Strike(std::initializer_list<Partial> partials, const Note& note, float length) {
    Samples sound(Count(length));
    for (const Partial& partial : partials) {
        const float frequency = Frequency(note.Pitch) * partial.Ratio;
        if (frequency > 16000) continue;
        const float turn = kTurn * frequency / kRate, kept = Fall(1.0f / kRate, partial.Seconds);
        const float hard = partial.Strength * std::pow(note.Strength, std::log2(std::max(partial.Ratio, 1.0f)) * 0.5f);
        double before = 0, now = hard * std::sin(turn);
        for (float& sample : sound) {
            sample += static_cast<float>(now);
            const double next = 2.0 * kept * std::cos(turn) * now - static_cast<double>(kept) * kept * before;
            before = now, now = next;
        }
    }
    return Closed(std::move(sound));
}

void Mix(Samples& sound, const Samples& other, float strength) {
    if (other.size() > sound.size()) sound.resize(other.size());
    for (size_t i = 0; i < other.size(); ++i) sound[i] += other[i] * strength;
}

// Noise that dies away, around a pitch that moves by some half tones in that time.
Samples Hiss(const Note& note, float seconds, float narrow, float attack = 0.001f, float move = 0) {
    Noise noise(note.Seed);
    Band first, second;
    Samples sound(Count(seconds));
    for (size_t i = 0; i < sound.size(); ++i) {
        const float time = Seconds(i), frequency = Frequency(note.Pitch + move * time / seconds);
        sound[i] = second.Next(first.Next(noise.Next(), frequency, narrow), frequency, narrow) * Rise(time, attack) * Fall(time, seconds);
    }
    return Closed(std::move(sound));
}

// A tone whose pitch moves: by so many half tones, most of them within the seconds.
Samples Bend(float pitch, float by, float within, float ring, float attack = 0.002f) {
    Samples sound(Count(ring));
    float phase = 0;
    for (size_t i = 0; i < sound.size(); ++i) {
        const float time = Seconds(i);
        phase += Frequency(pitch + by * (1 - Fall(time, within))) / kRate;
        sound[i] = std::sin(kTurn * phase) * Rise(time, attack) * Fall(time, ring);
    }
    return Closed(std::move(sound));
}

// Air past something that moves: it swells and is gone.
Samples Wind(const Note& note, float move) {
    Noise noise(note.Seed);
    Band first, second;
    Samples sound(Count(note.Length));
    for (size_t i = 0; i < sound.size(); ++i) {
        const float way = static_cast<float>(i) / static_cast<float>(sound.size());
        const float frequency = Frequency(note.Pitch + move * (way - 0.5f)), swell = std::sin(kTurn / 2 * std::pow(way, 0.7f));
        sound[i] = second.Next(first.Next(noise.Next(), frequency, 0.5f), frequency, 0.5f) * swell * swell;
    }
    return Closed(std::move(sound));
}

}  // namespace

Samples Zheng(const Note& note) { return Pluck({5, 0.28f, 0.13f, 1.6f}, note); }
Samples Pipa(const Note& note) { return Pluck({1.8f, 0.12f, 0.08f, 0.35f}, note); }
Samples Erhu(const Note& note) {
    return Hold({{1, 0.75f, 0.7f, 0.45f, 0.5f, 0.3f, 0.16f, 0.14f, 0.1f, 0.05f, 0.04f}, 0.07f, 0.16f, 0.22f, 0.05f}, note);
}
Samples Flute(const Note& note) { return Hold({{1, 0.34f, 0.16f, 0.05f, 0.03f}, 0.05f, 0.14f, 0.14f, 0.22f}, note); }
Samples Strings(const Note& note) { return Hold({{1, 0.6f, 0.42f, 0.3f, 0.2f, 0.15f, 0.1f, 0.06f}, 0.18f, 0.5f, 0.1f, 0, 0.12f}, note); }
Samples Pad(const Note& note) { return Hold({{1, 0.3f, 0.18f, 0.06f, 0.04f}, 0.7f, 1.4f, 0.05f, 0, 0.09f}, note); }
Samples Horn(const Note& note) { return Hold({{1, 0.8f, 0.55f, 0.35f, 0.2f, 0.1f, 0.05f}, 0.05f, 0.2f, 0.08f, 0, 0.04f}, note); }

Samples Piano(const Note& note) {
    // One tone colours another: bright when struck, round soon after.
    const float frequency = Frequency(note.Pitch), ring = 3.2f * std::exp2((60 - note.Pitch) / 30);
    Samples sound(Count(std::min(note.Length + 0.35f, ring)));
    for (size_t i = 0; i < sound.size(); ++i) {
        const float time = Seconds(i), turn = kTurn * frequency * time;
        const float colour = (0.35f + 1.1f * note.Strength) * Fall(time, 1.4f), tine = 0.12f * note.Strength * Fall(time, 0.25f);
        const float tone = std::sin(turn + colour * std::sin(turn) + tine * std::sin(turn * 14));
        const float end = time < note.Length ? 1 : Fall(time - note.Length, 0.35f);
        sound[i] = tone * Rise(time, 0.003f) * Fall(time, ring) * end * (1 + 0.12f * std::sin(kTurn * 4.2f * time));
    }
    return Closed(std::move(sound));
}

Samples Marimba(const Note& note) {
    Samples sound = Strike({{1, 1, 0.9f}, {3.93f, 0.28f, 0.25f}, {9.6f, 0.1f, 0.08f}}, note, 0.9f);
    Mix(sound, Hiss({note.Pitch + 24, 0, 1, 0, note.Seed}, 0.02f, 0), 0.4f);
    return sound;
}
Samples Bell(const Note& note) {
    return Strike(
        {{1, 1, 1.8f}, {1.003f, 0.5f, 1.7f}, {2.01f, 0.4f, 1.1f}, {2.98f, 0.3f, 0.7f}, {5.2f, 0.18f, 0.35f}, {8.1f, 0.08f, 0.15f}}, note,
        1.8f);
}
Samples Bass(const Note& note) {
    Samples sound = Hold({{1, 0.45f, 0.2f, 0.08f, 0.03f}, 0.008f, 0.12f}, note);
    for (size_t i = 0; i < sound.size(); ++i) sound[i] *= 0.35f + 0.65f * Fall(Seconds(i), 1.2f);
    return sound;
}

Samples Drum(const Note& note) {
    Samples sound = Bend(note.Pitch + 5, -5, 0.12f, 0.9f);
    Mix(sound, Strike({{1.6f, 0.35f, 0.35f}, {2.3f, 0.2f, 0.2f}, {3.5f, 0.1f, 0.1f}}, note, 0.35f), 1);
    Mix(sound, Hiss({note.Pitch + 30, 0, 1, 0, note.Seed}, 0.07f, 0), 0.7f * note.Strength);
    return sound;
}
Samples Kick(const Note& note) {
    Samples sound = Bend(52, -21, 0.09f, 0.32f, 0.001f);
    Mix(sound, Hiss({90, 0, 1, 0, note.Seed}, 0.012f, 0), 0.4f * note.Strength);
    return sound;
}
Samples Snare(const Note& note) {
    Samples sound = Bend(60, -5, 0.05f, 0.13f, 0.001f);
    Mix(sound, Hiss({100, 0, 1, 0, note.Seed}, 0.2f, 0), 1.6f);
    return sound;
}
Samples Brush(const Note& note) { return Hiss({104, 0, 1, 0, note.Seed}, 0.16f, 0.1f, 0.012f); }
Samples Hat(const Note& note) { return Hiss({121, 0, 1, 0, note.Seed}, 0.05f + 0.05f * note.Strength, 0.2f); }
Samples Wood(const Note& note) {
    Samples sound = Strike({{1, 1, 0.09f}, {1.47f, 0.5f, 0.07f}, {2.6f, 0.3f, 0.04f}}, note, 0.12f);
    Mix(sound, Hiss({note.Pitch + 12, 0, 1, 0, note.Seed}, 0.012f, 0), 0.5f);
    return sound;
}
Samples Clap(const Note& note) {
    Samples sound;
    for (const uint32_t hand : {0u, 1u, 2u}) {
        Samples one(Count(0.011f * static_cast<float>(hand)));
        const Samples hit = Hiss({92, 0, 1, 0, note.Seed + hand}, hand == 2 ? 0.16f : 0.03f, 0.3f);
        one.insert(one.end(), hit.begin(), hit.end());
        Mix(sound, one, 1);
    }
    return sound;
}
Samples Gong(const Note& note) {
    Samples sound = Strike({{1, 1, 4.5f},
                            {1.51f, 0.6f, 3.6f},
                            {2.07f, 0.6f, 3},
                            {2.74f, 0.5f, 2.4f},
                            {3.46f, 0.4f, 2},
                            {4.31f, 0.35f, 1.5f},
                            {5.63f, 0.3f, 1.1f},
                            {7.2f, 0.2f, 0.7f}},
                           note, 4.5f);
    for (size_t i = 0; i < sound.size(); ++i) sound[i] *= 0.25f + 0.75f * Rise(Seconds(i), 0.12f);  // it blooms after the blow
    return sound;
}
Samples Cymbal(const Note& note) {
    Samples sound = Hiss({112, 0, 1, 0, note.Seed}, 1.6f, 0.05f, 0.004f);
    Mix(sound, Strike({{9.1f, 0.1f, 1}, {11.7f, 0.1f, 0.8f}, {14.3f, 0.08f, 0.6f}, {17.9f, 0.06f, 0.5f}}, {60, 0, 1, 0, 1}, 1), 1);
    return sound;
}

Samples WindUp(const Note& note) { return Wind(note, 18); }
Samples WindDown(const Note& note) { return Wind(note, -18); }
Samples Paper(const Note& note) {
    Samples sound = Wind({note.Pitch, note.Length, 1, 0, note.Seed}, 10);
    Noise noise(note.Seed + 7);
    float grain = 0;
    for (size_t i = 0; i < sound.size(); ++i) {
        if (i % 190 == 0) grain = 0.25f + std::abs(noise.Next());  // it crackles
        sound[i] *= grain;
    }
    return sound;
}
Samples Coin(const Note& note) { return Strike({{1, 0.6f, 0.5f}, {1.52f, 1, 0.45f}, {2.41f, 0.7f, 0.3f}, {3.6f, 0.5f, 0.2f}}, note, 0.5f); }
Samples Blade(const Note& note) {
    Samples sound = Wind({note.Pitch + 12, 0.16f, 1, 0, note.Seed}, -20);
    Samples ring(Count(0.05f));
    const Samples steel =
        Strike({{1, 0.5f, 0.5f}, {1.34f, 0.6f, 0.45f}, {1.93f, 0.6f, 0.35f}, {2.76f, 0.5f, 0.25f}, {3.9f, 0.3f, 0.15f}}, note, 0.55f);
    ring.insert(ring.end(), steel.begin(), steel.end());
    Mix(sound, ring, 0.16f * note.Strength);
    return sound;
}
Samples Thump(const Note& note) {
    Samples sound = Bend(note.Pitch + 9, -14, 0.07f, 0.26f, 0.001f);
    Mix(sound, Hiss({note.Pitch + 36, 0, 1, 0, note.Seed}, 0.06f, 0.1f), 1.3f * note.Strength);
    return sound;
}
Samples Crack(const Note& note) {
    Samples sound = Hiss(note, 0.07f, 0.15f, 0.0005f, -14);
    Mix(sound, Strike({{0.5f, 0.5f, 0.06f}, {0.81f, 0.4f, 0.05f}}, note, 0.08f), 0.7f);
    return sound;
}
Samples Spark(const Note& note) { return Bend(note.Pitch, 12, note.Length, note.Length * 1.6f, 0.01f); }
Samples Sink(const Note& note) { return Bend(note.Pitch, -9, note.Length * 2, note.Length * 1.6f, 0.01f); }

}  // namespace making
