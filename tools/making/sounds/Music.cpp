/*
 * Turns a track written as text into stereo samples. Play checks the parts, then sends one Player
 * for each voice through the form, which adds its notes to a mono line of its own. Melody and Bar
 * choose pitch, time and strength in half tones and eighths; Note alone turns eighths into seconds
 * and calls the instrument. The lines are then levelled and mixed with one shared room, and a
 * loop's ringing end is folded onto its start before the last levelling.
 */
#include "Music.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <stdexcept>

namespace making {

namespace {

// Above the scale's 1; the step is 0 there.
int HalfTones(int step) {
    constexpr std::array<int, 7> scale{0, 2, 4, 5, 7, 9, 11};
    // The 70 keeps the dividend positive, so that the division rounds down for steps from -70 up:
    // -1 gives 69 / 7 - 10 = -1, and so 11 - 12 = -1 half tones.
    const int octave = (step + 70) / 7 - 10;
    return scale[static_cast<size_t>(step - octave * 7)] + octave * 12;
}

}  // namespace

// Times are in eighths. In "1-.2" the first note grows to 2 and shrinks to 1.5, so the second
// starts at 1.5. After a 0, dashes and dots move only the time. Signs of pitch change the last
// note, so there must be one before them.
std::vector<ScoreNote> ReadScore(std::string_view score) {
    std::vector<ScoreNote> notes;
    float time = 0;
    bool glides = false, isPause = false;
    for (const char sign : score) {
        if (sign >= '0' && sign <= '7') {
            isPause = sign == '0';
            if (!isPause) notes.push_back({time, 1, HalfTones(sign - '1'), glides});
            // A glide is used up by the next digit, even by a pause.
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
        } else if (sign == '#') {
            ++notes.back().Pitch;
        } else if (sign == '\'' || sign == ',') {
            notes.back().Pitch += sign == '\'' ? 12 : -12;
        } else if (sign != ' ' && sign != '|') {
            throw std::runtime_error("a score has the unknown sign " + std::string(1, sign));
        }
    }
    return notes;
}

namespace {

// Empty text gives one empty part, so there is at least one and Play can take a bar modulo their
// number.
std::vector<std::string> Split(const std::string& text, char by) {
    std::vector<std::string> parts(1);
    for (const char sign : text) {
        if (sign == by)
            parts.emplace_back();
        else
            parts.back() += sign;
    }
    return parts;
}

// Three notes, each two steps of the scale above the last.
struct Chord {
    int Root;         // 0 is the scale's 1
    char Colour = 0;  // see Part
};

// Those of each bar.
std::vector<std::vector<Chord>> ReadChords(const std::string& text) {
    std::vector<std::vector<Chord>> bars;
    for (const std::string& bar : Split(text, ' ')) {
        bars.emplace_back();
        for (const char sign : bar) {
            // A digit begins a chord and a colour belongs to the one before it: "14+" is two
            // chords, the second with '+'.
            if (sign >= '1' && sign <= '7')
                bars.back().push_back({sign - '1'});
            else if (!bars.back().empty() && (sign == '+' || sign == 's' || sign == '#'))
                bars.back().back().Colour = sign;
            else
                throw std::runtime_error("no chords: " + text);
        }
    }
    return bars;
}

// Half tones from the scale's 1 to a note of the chord, counted from 0 at its lowest; 3 is its lowest an octave higher.
int NoteOf(const Chord& chord, int note) {
    // Steps are counted in the scale, so the root decides whether the third is large or small; 's'
    // takes the fourth instead.
    const int third = chord.Colour == 's' ? 3 : 2, octaves = note / 3;
    const int step = note % 3 == 0 ? 0 : note % 3 == 1 ? third : 4;
    // The third is made large even outside the scale: on the scale's 3 it is 4 + 4 = 8 instead of
    // 7.
    const bool isRaised = chord.Colour == '#' && note % 3 == 1;
    return isRaised ? HalfTones(chord.Root) + 4 + 12 * octaves : HalfTones(chord.Root + step + 7 * octaves);
}

// Counts the eighths of each bar, because a slip there puts all that follows out of time.
void Check(const Track& track, const Part& part) {
    const std::vector<std::string> bars = Split(part.Melody, '|');
    for (const std::string& bar : bars) {
        float length = 0;
        // ReadScore moves its time by the same signs, so the two must change together. Halves are
        // exact in a float, which allows the plain comparison.
        for (const char sign : bar) length += sign == '.' ? -0.5f : (sign >= '0' && sign <= '7') || sign == '-' ? 1.0f : 0.0f;
        if (!part.Melody.empty() && length != static_cast<float>(track.Bar))
            throw std::runtime_error(track.Name + ": a bar of the wrong length: " + bar);
    }
    // Melody looks up chords by the bar in which a note starts, and relies on this.
    if (!part.Melody.empty() && bars.size() != ReadChords(part.Chords).size())
        throw std::runtime_error(track.Name + ": " + part.Chords + " and its melody differ in length");
}

struct Player {
    const Track& Music;
    const Voice& Part;
    Samples Sound;
    uint32_t Count = 0;

    // The pitch is in half tones, the time in eighths since the beginning.
    void Note(float pitch, float start, float length, float strength, float slide = 0) {
        Noise human(++Count * 31 + static_cast<uint32_t>(Part.Loudness * -7));
        // An eighth lasts half a beat, 0.25 seconds at a tempo of 120. The place, 0 to 2, is
        // within a pair of eighths, and the swing delays its middle most: with 0.2, a start of 3
        // becomes 3.2, 3.5 becomes 3.6, and 4 stays.
        const float eighth = 30 / Music.Tempo, place = start - 2 * std::floor(start / 2);
        const float late = place >= 1 ? Music.Swing * (2 - place) : Music.Swing * place;
        const float seconds = (start + late) * eighth + 0.006f * (1 + human.Next());
        strength = std::clamp(strength * (0.94f + 0.08f * human.Next()), 0.1f, 1.0f);
        // Strength goes to the instrument and also scales the samples below, so it acts twice
        // where the instrument heeds it.
        const Samples note = Part.Play({pitch, length * eighth * 0.96f, strength, slide, Count});
        const auto at = static_cast<size_t>(seconds * kRate);
        for (size_t i = 0; i < note.size() && at + i < Sound.size(); ++i) Sound[at + i] += note[i] * strength;
    }

    void Melody(const making::Part& part, float start) {
        const std::vector<std::vector<Chord>> chords = ReadChords(part.Chords);
        const auto bar = static_cast<float>(Music.Bar);
        // No note starts at -1, so the first never counts as touching another.
        float last = 0, lastEnd = -1;
        for (const ScoreNote& note : ReadScore(part.Melody)) {
            int pitch = note.Pitch;
            if (Part.Pattern == "&") pitch = Below(pitch, chords[static_cast<size_t>(note.Start / bar)], std::fmod(note.Start, bar) / bar);
            // Phrases of four bars swell to their middle, and what is high is played with more force.
            const float phrase = std::fmod(note.Start / bar, 4.0f) / 4, height = 0.008f * static_cast<float>(pitch - 9);
            const bool isAccent = std::fmod(note.Start, bar) == 0;
            // Notes that touch are played in one breath.
            const float touch = note.Start == lastEnd ? std::clamp(0.2f * (last - static_cast<float>(pitch)), -0.8f, 0.8f) : 0;
            // The slide is where the pitch starts, beside the note itself: after a note 4 lower it
            // is 0.2 * -4 = -0.8, a hint of the way from there.
            const float slide = note.Glides ? -2 : touch;
            Note(static_cast<float>(Music.Key + pitch + 12 * Part.Octave), start + note.Start, note.Length,
                 0.62f + 0.16f * std::sin(3.14f * phrase) + (isAccent ? 0.1f : 0) + height, slide);
            last = static_cast<float>(pitch), lastEnd = note.Start + note.Length;
        }
    }
    // The next note of the chord that is at least a third below; the way is that through the bar.
    static int Below(int pitch, const std::vector<Chord>& chords, float way) {
        // The chords share the bar evenly, so the way must stay below 1 and the bar needs a chord.
        const Chord& chord = chords[static_cast<size_t>(way * static_cast<float>(chords.size()))];
        int best = -100;
        for (const int note : {0, 1, 2}) {
            const int tone = NoteOf(chord, note);
            // Moves the tone by octaves to its highest place that is not above pitch - 3. For
            // pitch 4 and the tones 0, 4 and 7 this gives 0, -8 and -5, so 0 is best.
            best = std::max(best, tone - 12 * static_cast<int>(std::ceil(static_cast<float>(tone - pitch + 3) / 12)));
        }
        return best;
    }

    // Signs and chords each share the bar evenly: of 8 signs over 2 chords, the first 4 belong to
    // the first chord. A digit plays one note of the chord, '*' three together, 'x' and 'o' a
    // drum, and '.' nothing.
    void Bar(const std::string& pattern, const std::vector<Chord>& chords, float start) {
        const float unit = static_cast<float>(Music.Bar) / static_cast<float>(pattern.size());
        const auto chordAt = [&](size_t i) { return i * chords.size() / pattern.size(); };
        char sign = '.';
        for (size_t i = 0; i < pattern.size(); ++i) {
            // What is held is struck again when the chord changes; drums aren't.
            const bool isDrum = sign == 'x' || sign == 'o', isNew = i > 0 && chordAt(i) != chordAt(i - 1);
            // The sign is kept for the dashes after it: "0-------" over two chords plays the
            // lowest note of each for half the bar.
            if (pattern[i] != '-')
                sign = pattern[i];
            else if (isDrum || !isNew)
                continue;
            size_t end = i + 1;
            while (end < pattern.size() && pattern[end] == '-' && chordAt(end) == chordAt(i)) ++end;
            const float at = start + static_cast<float>(i) * unit, length = static_cast<float>(end - i) * unit;
            const float strength = i == 0 ? 0.9f : i * 2 == pattern.size() ? 0.8f : 0.68f;
            Chord chord = chords[chordAt(i)];
            if (sign >= '0' && sign <= '9') {
                if (chord.Root > 3) chord.Root -= 7;  // high chords stand an octave lower
                Note(static_cast<float>(Music.Key + NoteOf(chord, sign - '0') + 12 * Part.Octave), at, length, strength);
            }
            if (sign == '*') {
                // Within one octave, so that notes that two chords share stay, and the others move by a step. The seventh takes the
                // place of the lowest, which the bass has.
                for (const int note : {0, 1, 2}) {
                    const int tone = note == 0 && chord.Colour == '+' ? HalfTones(chord.Root + 6) : NoteOf(chord, note);
                    // Modulo 12, adding 5 equals taking away 67. In key 60, chord 1 gives 72, 76
                    // and 67, and chord 4 gives 77, 69 and 72: the 72 stays.
                    const int above = (Music.Key + tone + 5) % 12;  // above the G
                    // Higher notes come slightly later, by at most 0.11 of an eighth, like a
                    // strum.
                    Note(static_cast<float>(67 + above + 12 * Part.Octave), at + 0.01f * static_cast<float>(above), length, strength);
                }
            }
            if (sign == 'x' || sign == 'o') Note(Part.Pitch, at, length, sign == 'x' ? 0.95f : 0.5f);
        }
    }
};

float Decibels(float decibels) { return std::pow(10.0f, decibels / 20); }

}  // namespace

Stereo Play(const Track& track) {
    size_t bars = 0;
    for (const Part& part : track.Parts) Check(track, part);
    // A letter without a part throws here, so the loop over the voices can index without a check.
    for (const char name : track.Form) bars += ReadChords(track.Parts.at(static_cast<size_t>(name - 'a')).Chords).size();
    const auto length = static_cast<size_t>(static_cast<float>(bars) * static_cast<float>(track.Bar) * 30 / track.Tempo * kRate);
    const size_t tail = static_cast<size_t>((track.RoomSeconds + 2) * kRate);

    Stereo sound(length + tail);
    Samples room(length + tail);
    for (const Voice& voice : track.Voices) {
        Player player{track, voice, Samples(length + tail)};
        const bool isMelody = voice.Pattern.empty() || voice.Pattern == "&";
        const std::vector<std::string> patterns = Split(voice.Pattern, '|');
        float start = 0;
        for (size_t i = 0; i < track.Form.size(); ++i) {
            const Part& part = track.Parts[static_cast<size_t>(track.Form[i] - 'a')];
            const std::vector<std::vector<Chord>> chords = ReadChords(part.Chords);
            // There must be a sign for each letter of the form; at() throws if they are too few.
            const bool plays = voice.When.at(i) == 'x';
            if (plays && isMelody) player.Melody(part, start);
            // Time moves on while the voice rests too, or its next part would come too early.
            for (size_t bar = 0; bar < chords.size(); ++bar, start += static_cast<float>(track.Bar))
                if (plays && !isMelody) player.Bar(patterns[bar % patterns.size()], chords[bar], start);
        }
        // Brings each voice to the same measured level before its own decibels count: a usual
        // level of 0.2 at 0 decibels gives 0.5. The lower bound avoids a division by zero for a
        // voice that never plays.
        const float loudness = 0.1f * Decibels(voice.Loudness) / std::max(Listen(player.Sound).Usual, 1e-6f);
        // These go through Ensemble, and their Pan is not used.
        if (voice.Play == Strings || voice.Play == Pad || voice.Play == Keys)
            sound.Add(Ensemble(player.Sound), loudness);
        else
            sound.Add(player.Sound, 0, loudness, voice.Pan);
        for (size_t i = 0; i < room.size(); ++i) room[i] += player.Sound[i] * loudness * voice.Room;
    }
    sound.Add(Reverb(room, track.RoomSeconds), 1);
    Polish(sound);

    if (track.IsLoop) {
        // What rings after the last bar is added to the beginning, where it is heard when the loop
        // starts again; cutting it off would leave a gap in the sound.
        for (Samples* side : {&sound.Left, &sound.Right}) {
            for (size_t i = 0; i < tail; ++i) (*side)[i] += (*side)[length + i];
            side->resize(length);
        }
    }
    // This comes after the folding, which changes the level, and before the limit, which is meant
    // for the final level. Only the left side is measured, but one factor scales both, so their
    // balance stays.
    sound.Scale(0.095f * Decibels(track.Loudness) / std::max(Listen(sound.Left).Usual, 1e-6f));
    Limit(sound, 0.75f);  // the blows of drums
    Calm(sound, 0.5f);    // the game may play it at nearly twice this
    return sound;
}

}  // namespace making
