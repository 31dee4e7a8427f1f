#pragma once

#include <memory>
#include <optional>
#include <string>
#include <unordered_map>
#include <vector>

#include "engine/Ref.h"

namespace sorvane {

class AudioSource;

// All sound on its way out, in groups that each have a volume.
class Mixer {
public:
    // Without a device it is silent and keeps time.
    explicit Mixer(bool device);
    ~Mixer();

    // In decibels, 0 at first; -80 and below is silence.
    void SetVolume(const std::string& group, float decibels) { volumes_[group] = decibels; }
    float Volume(const std::string& group) const;
    // Sounds stand still, as while the application is away.
    void SetPaused(bool paused);
    // A device was taken away, as by a sound server that is started anew. The next one is looked for.
    void DeviceLost() { isLost_ = true; }

private:
    friend class AudioSource;
    friend class Engine;
    class Device;

    // Seconds in which sounds went on.
    double Time() const;
    // Gives the number of the voice that plays the source.
    int Start(AudioSource& source);
    void Stop(int voice);
    void Step();

    std::unordered_map<std::string, float> volumes_;
    std::vector<Ref<AudioSource>> playing_;
    int lastVoice_ = 0;
    double away_ = 0, nextAttempt_ = 0;
    bool isLost_ = false;
    std::optional<double> pausedAt_;
    std::unique_ptr<Device> device_;  // none: silence
};

}  // namespace sorvane
