/*
 * Plays one clip at a time through the engine's mixer, holding the voice number it was given, with
 * 0 for none. Whether it still plays is worked out from the mixer's clock against end_.
 */
#include "engine/AudioSource.h"

#include <limits>

#include "engine/Engine.h"
#include "engine/Mixer.h"
#include "engine/TaskList.h"

namespace sorvane {

// Leaves out the voice, so a copy is silent and can't stop the original's sound.
AudioSource::AudioSource(const AudioSource& other)
    : Behaviour(other),
      clip_(other.clip_),
      group_(other.group_),
      volume_(other.volume_),
      pan_(other.pan_),
      pitch_(other.pitch_),
      loop_(other.loop_) {}

void AudioSource::SetClip(Ref<AudioClip> clip) {
    Stop();
    clip_ = std::move(clip);
}

void AudioSource::Play() {
    Stop();
    if (!clip_ || IsGone()) return;
    Mixer& mixer = TheEngine().Mixer;
    // Pitch shortens the time: 3 seconds at pitch 1.5, begun at 10, end at 12.
    end_ = loop_ ? std::numeric_limits<double>::infinity() : mixer.Time() + clip_->Length() / pitch_;
    voice_ = mixer.Start(*this);
}

void AudioSource::Stop() {
    if (voice_) TheEngine().Mixer.Stop(std::exchange(voice_, 0));
}

bool AudioSource::IsPlaying() const { return voice_ && clip_ && !IsReached(TheEngine().Mixer.Time(), end_); }

void CustomExtension::SetAudioCallback(Behaviour& behaviour, AudioSource& source, std::function<void(AudioSource&)> callback) {
    behaviour.StartTask(WaitForAudioFinish(source, std::move(callback)));
}

Task CustomExtension::WaitForAudioFinish(Ref<AudioSource> source, std::function<void(AudioSource&)> callback) {
    co_await NextFrame();
    for (bool playing = true; playing;) {
        // A stopped or vanished source ends the wait too; a looping one ends it no other way.
        playing = source && source->IsPlaying();
        co_await NextFrame();
    }
    // Checked again, since the source may have gone during the last frame.
    if (source && callback) callback(*source);
}

}  // namespace sorvane
