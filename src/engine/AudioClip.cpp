/*
 * Holds a sound's undecoded bytes and measures its length once, at construction.
 */
#include "engine/AudioClip.h"

#include "engine/SoundReader.h"

namespace sorvane {

// length_ is read from bytes_, so bytes_ must stay declared before it.
AudioClip::AudioClip(std::string name, std::string bytes)
    : name_(std::move(name)), bytes_(std::make_shared<const std::string>(std::move(bytes))), length_(SoundReader(bytes_).Length()) {}

}  // namespace sorvane
