#pragma once

#include "Sound.h"

namespace making {

struct Note {
    float Pitch = 60;     // in half tones; 69 is the A of 440 vibrations a second
    float Length = 0.25;  // seconds until it is let go
    float Strength = 1;   // 0 to 1: harder is brighter
    float Slide = 0;      // half tones from which it glides to its pitch
    uint32_t Seed = 1;
};

// Each gives the sound of one note, with what still rings after it.
using Instrument = Samples (*)(const Note& note);

// Strings and winds that sing.
Samples Zheng(const Note& note);  // a plucked zither
Samples Pipa(const Note& note);   // a plucked lute, short and bright
Samples Erhu(const Note& note);   // a bowed fiddle
Samples Flute(const Note& note);
Samples Strings(const Note& note);
Samples Pad(const Note& note);
Samples Horn(const Note& note);

// Keys, bars and bells.
Samples Piano(const Note& note);
Samples Keys(const Note& note);  // an electric piano
Samples Marimba(const Note& note);
Samples Bell(const Note& note);
Samples Bass(const Note& note);

// Drums; the pitch of some counts.
Samples Drum(const Note& note);  // a large one with a skin
Samples Kick(const Note& note);
Samples Snare(const Note& note);
Samples Brush(const Note& note);
Samples Hat(const Note& note);
Samples Wood(const Note& note);
Samples Clap(const Note& note);
Samples Gong(const Note& note);
Samples Cymbal(const Note& note);

// Noises of things.
Samples WindUp(const Note& note);    // air that rises by an octave and a half around the pitch
Samples WindDown(const Note& note);  // air that sinks
Samples Paper(const Note& note);
Samples Coin(const Note& note);
Samples Blade(const Note& note);
Samples Thump(const Note& note);  // a blow against a body
Samples Crack(const Note& note);  // a hard, short blow
Samples Spark(const Note& note);  // a tone that climbs quickly
Samples Sink(const Note& note);   // a tone that falls slowly

}  // namespace making
