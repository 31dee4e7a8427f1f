#pragma once

#include <memory>
#include <string>

namespace sorvane {

class AudioSource;

// All sound on its way out, in groups that each have a volume.
class Mixer {
public:
    // Without a device it is silent and keeps time.
    explicit Mixer(bool device);
    ~Mixer();

    // In decibels; -80 and below is silence.
    void SetVolume(const std::string& group, float decibels);
    float Volume(const std::string& group) const;
    // While the application is away, or an advert speaks.
    void SetPaused(bool paused);

private:
    friend class AudioSource;
    friend class Engine;

    void Step(float seconds);

    struct Device;
    std::unique_ptr<Device> device_;
};

}  // namespace sorvane
