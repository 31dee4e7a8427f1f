#pragma once

#include <memory>
#include <string>

#include "engine/Ref.h"

namespace sorvane {

// A sound or a piece of music, as it lies in its file (OGG or WAV). The resources own it.
class AudioClip : public Tracked {
public:
    // Throws std::runtime_error for what is no sound.
    AudioClip(std::string name, std::string bytes);

    const std::string& Name() const { return name_; }
    // In seconds.
    float Length() const { return length_; }
    // Shared, because a sound on its way to the ear outlives its clip.
    const std::shared_ptr<const std::string>& Bytes() const { return bytes_; }

private:
    std::string name_;
    std::shared_ptr<const std::string> bytes_;
    float length_;
};

}  // namespace sorvane
