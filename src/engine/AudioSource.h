#pragma once

#include <algorithm>
#include <functional>
#include <string>

#include "engine/AudioClip.h"
#include "engine/Behaviour.h"

namespace sorvane {

// Plays one clip at a time. Without a sound device it is silent and keeps the same time.
class AudioSource : public Behaviour {
public:
    AudioSource() = default;
    AudioSource(const AudioSource& other);

    const Ref<AudioClip>& Clip() const { return clip_; }
    // Ends the one that plays.
    void SetClip(Ref<AudioClip> clip);
    // 0..1, on top of that of its group. This, the side and the group count at once, also for a clip that plays.
    float Volume() const { return volume_; }
    void SetVolume(float volume) { volume_ = volume; }
    // -1 for the left ear, 1 for the right.
    void SetPan(float pan) { pan_ = pan; }
    // The group of the mixer that it is heard through.
    const std::string& Group() const { return group_; }
    void SetGroup(std::string group) { group_ = std::move(group); }

    // These count from the next Play on. A higher pitch plays faster too.
    bool Loop() const { return loop_; }
    void SetLoop(bool loop) { loop_ = loop; }
    void SetPitch(float pitch) { pitch_ = std::max(pitch, 0.01f); }

    // From the beginning.
    void Play();
    void Stop();
    // False without a clip, and once it is over.
    bool IsPlaying() const;

    void OnDestroyed() override { Stop(); }
    // The copy is silent.
    std::unique_ptr<Behaviour> Copy() const override { return std::make_unique<AudioSource>(*this); }

private:
    friend class Mixer;

    Ref<AudioClip> clip_;
    std::string group_;
    float volume_ = 1, pan_ = 0, pitch_ = 1;
    bool loop_ = false;
    int voice_ = 0;   // of the mixer; 0 when it does not play
    double end_ = 0;  // in the mixer's time
};

namespace CustomExtension {

// Calls back one frame after the source was found silent. The behaviour keeps watch.
void SetAudioCallback(Behaviour& behaviour, AudioSource& source, std::function<void(AudioSource&)> callback);
Task WaitForAudioFinish(Ref<AudioSource> source, std::function<void(AudioSource&)> callback);

}  // namespace CustomExtension

}  // namespace sorvane
