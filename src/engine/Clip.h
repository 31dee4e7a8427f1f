#pragma once

#include <string>
#include <vector>

#include "engine/Easing.h"
#include "foundation/Enumeration.h"

namespace sorvane {

// What a clip can change. X and Y are offsets from where the object rests; the others are the values
// themselves. Alpha is that of the fade group, or else of the widget.
SORVANE_ENUM(ClipValue, X, Y, Scale, ScaleX, ScaleY, Rotation, Width, Height, Alpha, Red, Green, Blue, Shown, Interactable)

// An animation as data: values over time, and operations that it calls on its way.
struct Clip {
    struct Key {
        float Time = 0, Value = 0;
        sorvane::Easing Easing = Easing::Smooth;  // from the key before
    };
    struct Track {
        std::string Child;  // a path below the playing object, "Body/Icon"; empty for the object itself
        ClipValue Value = ClipValue::Alpha;
        std::vector<Key> Keys;
    };
    struct Event {
        float Time = 0;
        std::string Operation;
        int Argument = 0;
    };

    std::string Name;
    float Length = 0;
    bool Loop = false;
    std::vector<Track> Tracks;
    std::vector<Event> Events;  // in order of time
    // At most so many times a second it is seen to move, and only where that costs next to nothing; 0: each frame.
    float Rate = 0;
};

// What a line through these keys, in order of time, has at a moment.
float ValueAt(const std::vector<Clip::Key>& keys, float time);

}  // namespace sorvane
