/*
 * Plays audio sources across two threads: calls from the game start, adjust and end voices, while
 * SDL's audio thread blends them in Device::Mix. Both use the list of voices, so Start, Adjust and
 * Stop hold the device's lock while they touch it. They mostly set the loudness a voice should
 * reach, and Mix moves it there over the next buffer. Mixer remembers which sources play; Step
 * passes their volumes on, drops those that are over and looks for another device after a loss.
 */
#include "engine/Mixer.h"

#include <SDL.h>

#include <algorithm>
#include <cmath>

#include "engine/AudioSource.h"
#include "engine/Engine.h"
#include "engine/QuietTerminal.h"
#include "engine/SoundReader.h"
#include "foundation/Log.h"

namespace sorvane {

// What is heard: voices that the device's own thread mixes.
class Mixer::Device {
public:
    using Sample = SoundReader::Sample;

    Device() { Open(); }
    ~Device() { Close(); }

    bool IsOpen() const { return id_ != 0; }
    void SetPaused(bool paused) { SDL_PauseAudioDevice(id_, paused); }

    // The music goes on, all else is over by now.
    void OpenAnew() {
        // Once the device is closed, no thread calls Mix any more, so the voices can be sorted out
        // without the lock.
        Close();
        std::erase_if(voices_, [](const Voice& voice) { return !voice.IsLooping || voice.IsEnding; });
        Open();
    }

    void Start(const AudioSource& source, float decibels) {
        SoundReader reader(source.clip_->Bytes());
        // A sound of 22050 samples a second at pitch 1 gets the pace 0.5: each of its samples
        // spans two that are heard. At pitch 2 the pace is 1.
        const double pace = static_cast<double>(reader.Rate()) / kRate * source.pitch_;
        const Sample loudness = LoudnessOf(source, decibels);
        // Reader and loudness are ready before the lock is taken, so the audio thread is held up
        // only for the insertion.
        const Lock lock(id_);
        // A loop begins amid what still rings from its end, which would click without a short fade.
        voices_.push_back({source.voice_, std::move(reader), pace, source.loop_, source.loop_ ? Sample{} : loudness, loudness});
    }
    void Adjust(const AudioSource& source, float decibels) {
        const Sample loudness = LoudnessOf(source, decibels);
        const Lock lock(id_);
        for (Voice& voice : voices_)
            if (voice.Number == source.voice_) voice.Wanted = loudness;
    }
    // A voice fades within one buffer, because a sudden end clicks.
    void Stop(int number) {
        const Lock lock(id_);
        for (Voice& voice : voices_)
            if (voice.Number == number) voice.Wanted = {}, voice.IsEnding = true;
    }

private:
    static constexpr int kRate = 44100;

    void Open() {
        const QuietTerminal quiet;
        if (SDL_InitSubSystem(SDL_INIT_AUDIO) != 0) return;
        SDL_AudioSpec format{};
        format.freq = kRate;
        format.format = AUDIO_F32SYS;
        format.channels = 2;
        format.samples = 1024;
        format.userdata = this;
        format.callback = [](void* self, Uint8* bytes, int length) {
            // The length comes in bytes: 1024 pairs of two four-byte floats are 8192 bytes, which
            // makes a count of 1024. This needs Sample to be exactly one left and one right float.
            static_cast<Device*>(self)->Mix(reinterpret_cast<Sample*>(bytes), length / static_cast<int>(sizeof(Sample)));
        };
        id_ = SDL_OpenAudioDevice(nullptr, 0, &format, nullptr, 0);
        if (!id_) SDL_QuitSubSystem(SDL_INIT_AUDIO);
    }
    void Close() {
        if (!id_) return;
        SDL_CloseAudioDevice(std::exchange(id_, 0));
        SDL_QuitSubSystem(SDL_INIT_AUDIO);
    }

    struct Lock {
        explicit Lock(SDL_AudioDeviceID id) : Id(id) { SDL_LockAudioDevice(id); }
        ~Lock() { SDL_UnlockAudioDevice(Id); }
        SDL_AudioDeviceID Id;
    };

    static Sample LoudnessOf(const AudioSource& source, float decibels) {
        // At volume 1, 0 decibels give 1, -20 give 0.1, and from -80 down it is true zero. Panning
        // only lowers the far side: with pan 0.5 the left gets half and the right stays whole.
        const float loudness = decibels <= -80 ? 0 : source.volume_ * std::pow(10.0f, decibels / 20);
        return {loudness * std::min(1 - source.pan_, 1.0f), loudness * std::min(1 + source.pan_, 1.0f)};
    }

    struct Voice {
        int Number;
        SoundReader Reader;
        double Pace;  // samples read for each one heard
        bool IsLooping;
        Sample Loudness, Wanted;  // now, and at the end of the next buffer
        bool IsEnding = false;
        Sample Before, After;
        double Way = 2;  // from the sample before to the one after

        // False at the end.
        bool Next(Sample& sample) {
            // Way starts at 2 so that the first call reads two samples, one for each end of the
            // blend. Later, with a pace of 1.5, Way goes from 0 to 1.5, one sample is read, and
            // the rest of 0.5 lands midway between the two. A loop that yields nothing even after
            // Rewind ends as well, instead of turning forever.
            for (; Way >= 1; --Way) {
                Before = After;
                if (Reader.Read(After)) continue;
                if (IsLooping) Reader.Rewind();
                if (!IsLooping || !Reader.Read(After)) return false;
            }
            const auto way = static_cast<float>(Way);
            sample = {Before.Left + (After.Left - Before.Left) * way, Before.Right + (After.Right - Before.Right) * way};
            Way += Pace;
            return true;
        }
    };

    void Mix(Sample* samples, int count) {
        std::fill(samples, samples + count, Sample{});
        std::erase_if(voices_, [&](Voice& voice) {
            Sample& now = voice.Loudness;
            const auto steps = static_cast<float>(count);
            const Sample step{(voice.Wanted.Left - now.Left) / steps, (voice.Wanted.Right - now.Right) / steps};
            for (int i = 0; i < count; ++i) {
                Sample sample;
                if (!voice.Next(sample)) return true;
                now = {now.Left + step.Left, now.Right + step.Right};
                samples[i].Left += sample.Left * now.Left;
                samples[i].Right += sample.Right * now.Right;
            }
            // Set outright, so that rounding errors of the steps don't add up over buffers. A
            // voice that is ending has come down to zero here and can be removed.
            now = voice.Wanted;
            return voice.IsEnding;
        });
        // What is louder than the device can play is turned down as a whole, and softly up again: flat tops would crackle.
        for (int i = 0; i < count; ++i) {
            Sample& sample = samples[i];
            // A peak of 2 halves the output at once. Without further peaks the part above 1
            // shrinks by 0.03 percent a sample, so it takes about 2300 samples, a twentieth of a
            // second, to halve.
            loudest_ = std::max({std::abs(sample.Left), std::abs(sample.Right), 1 + (loudest_ - 1) * 0.9997f});
            sample = {sample.Left / loudest_, sample.Right / loudest_};
        }
    }

    SDL_AudioDeviceID id_ = 0;
    std::vector<Voice> voices_;
    float loudest_ = 1;  // of late, and at least what the device can play
};

Mixer::Mixer(bool device) {
    if (!device) return;
    device_ = std::make_unique<Device>();
    if (device_->IsOpen()) {
        device_->SetPaused(false);
    } else {
        LogWarning(std::string("the game is silent, because there is no sound device: ") + SDL_GetError());
        device_.reset();
    }
}

Mixer::~Mixer() = default;

float Mixer::Volume(const std::string& group) const {
    const auto volume = volumes_.find(group);
    return volume == volumes_.end() ? 0 : volume->second;
}

// Paused at second 10 and resumed at 25, away_ is 15, so at second 30 this gives 15. During the
// pause it stays at 10.
double Mixer::Time() const { return pausedAt_.value_or(TheEngine().Time()) - away_; }

void Mixer::SetPaused(bool paused) {
    if (paused == pausedAt_.has_value()) return;
    const double now = TheEngine().Time();
    if (!paused) away_ += now - *pausedAt_;
    pausedAt_ = paused ? std::optional(now) : std::nullopt;
    if (device_) device_->SetPaused(paused);
}

int Mixer::Start(AudioSource& source) {
    // Numbers are handed out without a device too, and each start gets a new one, so stopping an
    // old number can't hit a later voice.
    source.voice_ = ++lastVoice_;
    if (device_) {
        device_->Start(source, Volume(source.group_));
        if (std::find(playing_.begin(), playing_.end(), &source) == playing_.end()) playing_.emplace_back(source);
    }
    return source.voice_;
}

void Mixer::Stop(int voice) {
    if (device_) device_->Stop(voice);
}

void Mixer::Step() {
    constexpr double betweenAttempts = 2;
    if (device_ && isLost_ && TheEngine().RealTime() >= nextAttempt_) {
        device_->OpenAnew();
        isLost_ = !device_->IsOpen();
        // SDL opens a device paused, so the new one has to be set going, unless the mixer itself
        // is paused.
        device_->SetPaused(pausedAt_.has_value());
        nextAttempt_ = TheEngine().RealTime() + betweenAttempts;
    }
    // Only Start adds to this list, and only with a device, so device_ is there whenever the body
    // runs.
    std::erase_if(playing_, [this](const Ref<AudioSource>& source) {
        if (source && source->voice_ && !source->clip_) source->Stop();  // unloaded while it played
        if (!source || !source->IsPlaying()) return true;
        device_->Adjust(*source, Volume(source->group_));
        return false;
    });
}

}  // namespace sorvane
