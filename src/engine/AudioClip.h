#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/Ref.h"

namespace sorvane {

// A sound or a piece of music, as it lies in its file (OGG or WAV). The resources own it.
class AudioClip : public Tracked {
public:
    // Throws std::runtime_error for what is no sound.
    AudioClip(std::string name, std::string bytes);

    const std::string& Name() const { return name_; }
    float Length() const { return length_; }
    const std::string& Bytes() const { return bytes_; }

private:
    std::string name_, bytes_;
    float length_ = 0;
};

}  // namespace sorvane
