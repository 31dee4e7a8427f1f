#include "Music.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <stdexcept>

namespace making {

std::vector<ScoreNote> ReadScore(std::string_view score) {
    std::vector<ScoreNote> notes;
    float time = 0;
    bool glides = false, isPause = false;
    for (const char sign : score) {
        if (sign >= '0' && sign <= '7') {
            isPause = sign == '0';
            if (!isPause) notes.push_back({time, 1, sign - '1', glides});
            glides = false;
            ++time;
        } else if (sign == '~') {
            glides = true;
        } else if (sign == '-') {
            ++time;
            if (!isPause) ++notes.back().Length;
        } else if (sign == '.') {
            time -= 0.5f;
            if (!isPause) notes.back().Length -= 0.5f;
        } else if (sign == '\'' || sign == ',') {
            notes.back().Step += sign == '\'' ? 7 : -7;
        } else if (sign != ' ' && sign != '|') {
            throw std::runtime_error("a score has the unknown sign " + std::string(1, sign));
        }
    }
    return notes;
}

int HalfTones(int step) {
    constexpr std::array<int, 7> scale{0, 2, 4, 5, 7, 9, 11};
    const int octave = (step + 70) / 7 - 10;
    return scale[static_cast<size_t>(step - octave * 7)] + octave * 12;
}

namespace {

// Counts the eighths of each bar, because a slip there puts all that follows out of time.
void Check(const Track& track, const Part& part) {
    size_t bars = 0;
    for (size_t at = 0; at < part.Melody.size(); ++bars) {
        const size_t end = std::min(part.Melody.find('|', at), part.Melody.size());
        float length = 0;
        for (const char sign : part.Melody.substr(at, end - at))
            length += sign == '.' ? -0.5f : (sign >= '0' && sign <= '7') || sign == '-' ? 1.0f : 0.0f;
        if (length != static_cast<float>(track.Bar))
            throw std::runtime_error(track.Name + ": a bar of the wrong length: " + part.Melody.substr(at, end - at));
        at = end + 1;
    }
    if (!part.Melody.empty() && bars != part.Chords.size())
        throw std::runtime_error(track.Name + ": " + part.Chords + " and its melody differ in length");
}

struct Player {
    const Track& Music;
    const Voice& Part;
    Samples Sound;
    uint32_t Count = 0;

    // The pitch is in half tones, the time in eighths since the beginning.
    void Note(float pitch, float start, float length, float strength, bool glides = false) {
        Noise human(++Count * 31 + static_cast<uint32_t>(Part.Loudness * -7));
        const float eighth = 30 / Music.Tempo, place = start - 2 * std::floor(start / 2);
        const float late = place >= 1 ? Music.Swing * (2 - place) : Music.Swing * place;
        const float seconds = (start + late) * eighth + 0.006f * (1 + human.Next());
        strength = std::clamp(strength * (0.94f + 0.08f * human.Next()), 0.1f, 1.0f);
        const Samples note = Part.Play({pitch, length * eighth * 0.96f, strength, glides ? -2.0f : 0.0f, Count});
        const auto at = static_cast<size_t>(seconds * kRate);
        for (size_t i = 0; i < note.size() && at + i < Sound.size(); ++i) Sound[at + i] += note[i] * strength;
    }

    void Melody(const making::Part& part, float start) {
        for (const ScoreNote& note : ReadScore(part.Melody)) {
            // Phrases of four bars swell to their middle.
            const float phrase = std::fmod(note.Start / static_cast<float>(Music.Bar), 4.0f) / 4;
            const bool isAccent = std::fmod(note.Start, static_cast<float>(Music.Bar)) == 0;
            Note(static_cast<float>(Music.Key + HalfTones(note.Step) + 12 * Part.Octave), start + note.Start, note.Length,
                 0.68f + 0.18f * std::sin(3.14f * phrase) + (isAccent ? 0.1f : 0), note.Glides);
        }
    }

    void Bar(const std::string& pattern, int chord, float start) {
        const float unit = static_cast<float>(Music.Bar) / static_cast<float>(pattern.size());
        const int root = chord > 4 ? chord - 8 : chord - 1;  // high chords stand an octave lower
        const auto pitch = [&](int note) {
            return static_cast<float>(Music.Key + HalfTones(root + note / 3 * 7 + note % 3 * 2) + 12 * Part.Octave);
        };
        for (size_t i = 0; i < pattern.size(); ++i) {
            const char sign = pattern[i];
            const size_t end = std::min(pattern.find_first_not_of('-', i + 1), pattern.size());
            const float at = start + static_cast<float>(i) * unit, length = static_cast<float>(end - i) * unit;
            const float strength = i == 0 ? 0.9f : i * 2 == pattern.size() ? 0.8f : 0.68f;
            if (sign >= '0' && sign <= '9') Note(pitch(sign - '0'), at, length, strength);
            if (sign == '*')
                for (const int note : {0, 1, 2}) Note(pitch(note), at + 0.04f * static_cast<float>(note), length, strength);
            if (sign == 'x' || sign == 'o') Note(Part.Pitch, at, length, sign == 'x' ? 0.95f : 0.5f);
        }
    }
};

// Patterns of bars that follow each other.
std::vector<std::string> Split(const std::string& patterns) {
    std::vector<std::string> bars(1);
    for (const char sign : patterns) {
        if (sign == '|')
            bars.emplace_back();
        else
            bars.back() += sign;
    }
    return bars;
}

float Decibels(float decibels) { return std::pow(10.0f, decibels / 20); }

}  // namespace

Stereo Play(const Track& track) {
    size_t bars = 0;
    for (const char name : track.Form) bars += track.Parts.at(static_cast<size_t>(name - 'a')).Chords.size();
    for (const Part& part : track.Parts) Check(track, part);
    const auto length = static_cast<size_t>(static_cast<float>(bars) * static_cast<float>(track.Bar) * 30 / track.Tempo * kRate);
    const size_t tail = static_cast<size_t>((track.RoomSeconds + 2) * kRate);

    Stereo sound(length + tail);
    Samples room(length + tail);
    for (const Voice& voice : track.Voices) {
        Player player{track, voice, Samples(length + tail)};
        const std::vector<std::string> patterns = Split(voice.Pattern);
        float start = 0;
        for (size_t i = 0; i < track.Form.size(); ++i) {
            const Part& part = track.Parts[static_cast<size_t>(track.Form[i] - 'a')];
            const bool plays = voice.When.at(i) == 'x';
            if (plays && voice.Pattern.empty()) player.Melody(part, start);
            for (size_t bar = 0; bar < part.Chords.size(); ++bar, start += static_cast<float>(track.Bar))
                if (plays && !voice.Pattern.empty()) player.Bar(patterns[bar % patterns.size()], part.Chords[bar] - '0', start);
        }
        const float loudness = 0.1f * Decibels(voice.Loudness) / std::max(Listen(player.Sound).Usual, 1e-6f);
        sound.Add(player.Sound, 0, loudness, voice.Pan);
        for (size_t i = 0; i < room.size(); ++i) room[i] += player.Sound[i] * loudness * voice.Room;
    }
    sound.Add(Reverb(room, track.RoomSeconds), 0.8f);

    if (track.IsLoop) {
        for (Samples* side : {&sound.Left, &sound.Right}) {
            for (size_t i = 0; i < tail; ++i) (*side)[i] += (*side)[length + i];
            side->resize(length);
        }
    }
    Limit(sound, 0.5f);  // the game may play it at nearly twice this
    return sound;
}

}  // namespace making
