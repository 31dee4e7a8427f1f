#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "Instruments.h"

namespace making {

// Notes as numbers of the scale: 1 to 7, each an eighth long. "'" after it is an octave up, "," one down, "-" holds it for
// another eighth, "." makes it half as long, "#" half a tone higher, "~" before it glides there from below; 0 is a pause. Bars
// end with "|".
struct ScoreNote {
    float Start, Length;  // in eighths
    int Pitch;            // half tones above the scale's 1
    bool Glides;
};
std::vector<ScoreNote> ReadScore(std::string_view score);

struct Part {
    // Bars are parted by blanks and have one chord or several of the same length: the number of its lowest note, then "+" with
    // its seventh, "s" with its fourth for its third, "#" with a high third, which longs for the chord three steps above.
    std::string Chords;
    std::string Melody;
};

// What an instrument plays: the melody, or a pattern that repeats in each bar. A digit is a note of the chord, counted from
// 0 at its lowest; "*" are its three notes together, as near to those before as they can be, "x" and "o" strong and soft beats,
// "-" holds, "." is a pause. "|" parts the patterns of bars that follow each other. "&" follows the melody from below with notes
// of the chords.
struct Voice {
    Instrument Play;
    std::string Pattern;  // empty: the melody
    std::string When;     // for each part of the form: "x" plays, "." doesn't
    float Loudness;       // in decibels, beside a melody of 0
    float Pan = 0;        // -1 to 1
    float Room = 0.3f;    // how much of it the room answers
    int Octave = 0;
    float Pitch = 48;  // of drums
};

struct Track {
    std::string Name;
    float Tempo;  // quarters a minute
    int Key;      // the pitch of the scale's 1
    int Bar;      // its eighths
    float Swing;  // how late every second eighth comes, as part of one
    float RoomSeconds;
    float Loudness;  // in decibels, beside a fight
    bool IsLoop;
    std::vector<Part> Parts;
    std::string Form;  // the parts in their order, "a" being the first
    std::vector<Voice> Voices;
};

const std::vector<Track>& Tracks();
// A loop ends where it begins: what still rings at its end is heard at its start.
Stereo Play(const Track& track);

}  // namespace making
