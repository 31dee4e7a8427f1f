#pragma once

#include <string>
#include <vector>

#include "Instruments.h"

namespace making {

// Some notes of one instrument, as in a score, but each a step long.
struct Stroke {
    Instrument Play;
    std::string Notes;
    float Step = 0.08f, Start = 0;  // seconds
    float Strength = 1;             // beside the others
    float Length = 0.15f;           // of each note, or of the air that moves
    float Pan = 0;
};

// A short sound; its name is its path below the sounds.
struct Effect {
    std::string Name;
    float Loudness;  // in decibels, beside the loudest of them
    float Room;      // how much of it the room answers
    std::vector<Stroke> Strokes;
};

const std::vector<Effect>& Effects();
Stereo Play(const Effect& effect);

}  // namespace making
