#pragma once

namespace sorvane {

// The values of a skill at the level a character holds. They stand beside those of the level on display when
// an effect text shows both.
struct ReferenceValues {
    float X = 0;
    float Y = 0;
    float Z = 0;
    float W = 0;
};

}  // namespace sorvane
