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

    // The string is drawn aside at its place and let go: clear, with the overtones falling evenly, and without those that have a
    // knot there. The nail scratches a little; the softer the finger, the rounder the corner.
    Noise noise(note.Seed);
    Samples line(length);
    const auto place = static_cast<size_t>(static_cast<float>(length) * string.Place) + 1;
    float soft = 0, softer = 0, middle = 0;
    for (size_t i = 0; i < 2 * length; ++i) {  // the second time round, the corners meet
        const float point = (i % length < place ? 1.0f : 0.0f) + 0.25f * note.Strength * noise.Next();
        soft += (point - soft) * (0.2f + 0.65f * note.Strength);
        softer += (soft - softer) * (0.35f + 0.6f * note.Strength);
        line[i % length] = softer;
    }
    for (const float point : line) middle += point / static_cast<float>(length);
    for (float& point : line) point -= middle;  // it swings around its rest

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

// A body of wood, brass or air answers some pitches more than others, whatever the note is.
struct Answer {
    float Frequency, Width, Strength;
};

// A tone that is held as long as the player wants.
struct Held {
    float Fall;  // an overtone's strength is 1 / its number to the power of this
    std::initializer_list<Answer> Body;
    float Attack, Release;
    float Vibrato = 0;  // half tones, after a moment
    float Air = 0;
    float Detune = 0;  // half tones between its two voices; 0: one voice
    float Even = 1;    // the strength of every second overtone
};
Samples Hold(const Held& tone, const Note& note) {
    constexpr size_t points = 1024;
    using Wave = std::array<float, points + 1>;
    static const Wave sine = [] {
        Wave wave{};
        for (size_t i = 0; i <= points; ++i) wave[i] = std::sin(kTurn * static_cast<float>(i) / points);
        return wave;
    }();

    // Two waves, dull and bright: the harder it is played, the more of the bright one is heard.
    Wave dull{}, bright{};
    float power = 0;
    for (size_t number = 1; number <= 40 && Frequency(note.Pitch) * static_cast<float>(number) < 11000; ++number) {
        const float frequency = Frequency(note.Pitch) * static_cast<float>(number);
        float answer = tone.Body.size() == 0 ? 1 : 0.3f;
        for (const Answer& each : tone.Body) {
            const float away = (frequency - each.Frequency) / each.Width;
            answer += each.Strength / (1 + away * away);
        }
        const float strength = answer * std::pow(static_cast<float>(number), -tone.Fall) * (number % 2 == 0 ? tone.Even : 1);
        const float rest = strength / std::pow(static_cast<float>(number), 1.3f);
        power += strength * strength;
        for (size_t i = 0; i <= points; ++i) {
            const float point = sine[(i * number + number * number * 37) % points];
            dull[i] += rest * point;
            bright[i] += strength * point;
        }
    }
    const float loudness = 1 / std::sqrt(power);

    // Short notes begin and end sooner.
    const float attack = std::min(tone.Attack, 0.3f * note.Length + 0.005f), release = std::min(tone.Release, note.Length + 0.1f);
    Noise noise(note.Seed);
    Band air;
    Samples sound(Count(note.Length + release));
    float first = 0, second = 0.37f, step = 0, drift = 0, press = 0, hand = 1;
    const float pace = 5.1f + 0.5f * noise.Next(), start = 0.5f + 0.5f * note.Strength;
    for (size_t i = 0; i < sound.size(); ++i) {
        const float time = Seconds(i);
        if (i % 32 == 0) {
            const float sway = Rise(std::max(time - 0.18f, 0.0f), 0.6f) * std::sin(kTurn * pace * time);
            drift += (noise.Next() - drift) * 0.004f;  // no hand is quite still
            step = Frequency(note.Pitch + tone.Vibrato * sway + 2 * drift + note.Slide * Fall(time, 0.22f)) / kRate;
            press =
                start * (0.55f + 0.45f * Rise(time, 3 * attack + 0.05f)) * (time < note.Length ? 1 : Fall(time - note.Length, 3 * release));
            hand = 1 + 0.5f * tone.Vibrato * sway;
        }
        const auto read = [&](float phase) {
            const float place = phase * points;
            const auto index = static_cast<size_t>(place);
            const float way = place - static_cast<float>(index);
            const float low = dull[index] + (dull[index + 1] - dull[index]) * way;
            return low + (bright[index] + (bright[index + 1] - bright[index]) * way - low) * press;
        };
        first += step * (1 - tone.Detune * 0.0289f), first -= std::floor(first);
        float value = read(first);
        if (tone.Detune > 0) {
            second += step * (1 + tone.Detune * 0.0289f), second -= std::floor(second);
            value = (value + read(second)) * 0.6f;
        }
        if (tone.Air > 0) value += air.Next(noise.Next(), step * kRate * 2, 0.5f) * tone.Air * (1 + 3 * Fall(time, 0.12f));
        const float end = time < note.Length ? 1 : 1 - Rise(time - note.Length, release);  // the next note takes over without a gap
        sound[i] = value * loudness * hand * Rise(time, attack) * end;
    }
    return Closed(std::move(sound));
}

// A bar, bell or skin that is struck: tones that each die away at their own pace.
struct Partial {
    float Ratio, Strength, Seconds;
};
Samples Strike(const std::vector<Partial>& partials, const Note& note, float length) {
    Samples sound(Count(length));
    for (const Partial& partial : partials) {
        const float frequency = Frequency(note.Pitch) * partial.Ratio;
        if (frequency > 16000) continue;
        const float turn = kTurn * frequency / kRate, kept = Fall(1.0f / kRate, partial.Seconds);
        const float hard = partial.Strength * std::pow(note.Strength, std::log2(std::max(partial.Ratio, 1.0f)) * 0.5f);
        double before = 0, now = hard * std::sin(turn);
        const size_t end = std::min(sound.size(), Count(partial.Seconds * 1.4f));  // nobody hears the rest
        for (size_t i = 0; i < end; ++i) {
            sound[i] += static_cast<float>(now);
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
        const float frequency = Frequency(note.Pitch + move * (way - 0.5f)), swell = std::sin(kTurn / 2 * std::pow(way, 0.45f));
        sound[i] = second.Next(first.Next(noise.Next(), frequency, 0.5f), frequency, 0.5f) * swell * swell;
    }
    return Closed(std::move(sound));
}

}  // namespace

Samples Zheng(const Note& note) { return Pluck({5, 0.28f, 0.13f, 1.6f}, note); }
Samples Pipa(const Note& note) { return Pluck({1.8f, 0.12f, 0.08f, 0.35f}, note); }
Samples Erhu(const Note& note) {
    return Hold({1, {{520, 220, 1}, {1150, 300, 1.5f}, {2800, 700, 0.9f}}, 0.06f, 0.16f, 0.24f, 0.05f}, note);
}
Samples Flute(const Note& note) { return Hold({2.1f, {{700, 500, 0.7f}}, 0.045f, 0.14f, 0.13f, 0.16f, 0, 0.8f}, note); }
Samples Strings(const Note& note) {
    return Hold({1.1f, {{330, 180, 0.8f}, {950, 450, 0.8f}, {2600, 900, 0.5f}}, 0.14f, 0.5f, 0.09f, 0, 0.13f}, note);
}
Samples Pad(const Note& note) { return Hold({1.7f, {{500, 400, 0.8f}}, 0.6f, 1.4f, 0.05f, 0, 0.1f}, note); }
Samples Horn(const Note& note) { return Hold({1.15f, {{480, 260, 1.2f}, {1300, 500, 0.6f}}, 0.045f, 0.2f, 0.07f}, note); }

Samples Piano(const Note& note) {
    // Its strings are a little too stiff for pure overtones. Two ring for each: one is soon silent, the other goes on.
    std::vector<Partial> partials;
    const float ring = 4.5f * std::exp2((60 - note.Pitch) / 22), stiff = 0.0003f * std::exp2((note.Pitch - 60) / 12);
    for (float number = 1; number <= 14; ++number) {
        const float ratio = number * std::sqrt((1 + stiff * number * number) / (1 + stiff));
        const float frequency = Frequency(note.Pitch) * ratio, felt = frequency / (1000 + 1700 * note.Strength);  // it dulls the blow
        if (frequency > 7500) break;
        const float place = 2 * std::abs(std::sin(kTurn / 2 * number / 7.3f));  // where the hammer strikes the string
        const float strength = place / (number * (1 + felt * felt));
        partials.push_back({ratio, strength, ring * 0.45f / (1 + 0.22f * number)});
        partials.push_back({ratio * 1.0007f, strength * 0.4f, ring / (1 + 0.3f * number)});
    }
    Samples sound = Strike(partials, note, std::min(note.Length + 0.4f, ring));
    Mix(sound, Hiss({55, 0, 1, 0, note.Seed}, 0.05f, 0.1f), 0.5f * note.Strength);  // felt and wood
    for (size_t i = 0; i < sound.size(); ++i) {
        const float time = Seconds(i);
        sound[i] *= Rise(time, 0.002f) * (time < note.Length ? 1 : Fall(time - note.Length, 0.4f));
    }
    return Closed(std::move(sound));
}
Samples Keys(const Note& note) {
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
    // Small speakers don't play its lowest tone; the ear finds it by the overtones.
    Samples sound = Hold({1.25f, {{220, 200, 1}, {700, 300, 0.4f}}, 0.008f, 0.12f}, note);
    for (size_t i = 0; i < sound.size(); ++i) sound[i] *= 0.35f + 0.65f * Fall(Seconds(i), 1.2f);
    return sound;
}

Samples Drum(const Note& note) {
    Samples sound = Bend(note.Pitch + 5, -5, 0.12f, 0.9f);
    Mix(sound, Strike({{1.6f, 0.6f, 0.5f}, {2.3f, 0.5f, 0.35f}, {3.6f, 0.5f, 0.25f}, {5.8f, 0.6f, 0.18f}, {9.2f, 0.6f, 0.12f}}, note, 0.6f),
        1);
    Mix(sound, Hiss({note.Pitch + 42, 0, 1, 0, note.Seed}, 0.12f, 0.1f), 8 * note.Strength);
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
    // The deep part is felt, the others are heard, on small speakers too.
    Samples sound = Bend(note.Pitch + 9, -14, 0.07f, 0.26f, 0.001f);
    Mix(sound, Strike({{3.1f, 0.9f, 0.16f}, {4.7f, 1, 0.13f}, {7.3f, 0.9f, 0.1f}}, note, 0.16f), 1.5f * note.Strength);
    Mix(sound, Hiss({note.Pitch + 37, 0, 1, 0, note.Seed}, 0.14f, 0.1f), 14 * note.Strength);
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
