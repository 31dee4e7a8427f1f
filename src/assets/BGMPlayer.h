#pragma once

#include <optional>
#include <vector>

#include "engine/AudioClip.h"
#include "engine/Behaviour.h"

namespace sorvane {

class AudioSource;
enum class BGMTrack : int32_t;

// The music: one track at a time. The one that plays fades out before the next begins, and of several requests the last
// one counts. A piece that plays already, or is on its way, goes on. Without an Instance all is silent.
class BGMPlayer : public Behaviour {
public:
    static inline Ref<BGMPlayer> Instance;
    // The mixer's group.
    static constexpr const char* BGMMixerGroup = "BGM";

    static void PlayBGMTrack(BGMTrack track, bool isLoopTrack, bool fadeIn);
    // Another piece for home and office, unless the last one began within three minutes.
    static void RandomHomeTrack();
    static void RandomCombatTrack();
    static bool IsAnyTrackPlaying();
    static std::vector<AudioSource*> GetActiveTracks();

    void OnCreated() override;
    // Only while music fades.
    void OnStep(float seconds) override;

private:
    // From what plays to the next track: down to 0 first, then up to 1.
    struct BGMTransition {
        BGMTrack NewTrackID{};
        bool IsLoopTrack = false;
        float FadeOutLevel = 1, FadeInLevel = 1;
    };

    std::optional<BGMTrack> ComingTrack() const;  // what will be heard when all has faded
    void Change(BGMTransition transition);
    void Start(const BGMTransition& transition);
    void PlayNewTrackNow(BGMTransition transition, const Ref<AudioClip>& clip);

    AudioSource* source_ = nullptr;  // beside this
    std::optional<BGMTransition> CurrentTransition;
    std::optional<BGMTrack> CurrentTrackID, CurrentRequest;
    double LastChangeTrackTime = 0;
};

}  // namespace sorvane
