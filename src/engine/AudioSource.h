#pragma once

#include <string>

#include "engine/AudioClip.h"
#include "engine/Behaviour.h"

namespace sorvane {

// Plays one clip at a time. Without a sound device it is silent and keeps the same time.
class AudioSource : public Behaviour {
public:
    const Ref<AudioClip>& Clip() const { return clip_; }
    void SetClip(Ref<AudioClip> clip);
    // 0..1, on top of that of its group.
    float Volume() const { return volume_; }
    void SetVolume(float volume);
    bool Loop() const { return loop_; }
    void SetLoop(bool loop) { loop_ = loop; }
    // The group of the mixer that it is heard through.
    const std::string& Group() const { return group_; }
    void SetGroup(std::string group);

    void Play();
    void Stop();
    bool IsPlaying() const;

    void OnDestroyed() override;

private:
    friend class Mixer;

    Ref<AudioClip> clip_;
    std::string group_;
    float volume_ = 1;
    bool loop_ = false;
    int voice_ = 0;
};

}  // namespace sorvane
