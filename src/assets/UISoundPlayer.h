#pragma once

#include <deque>
#include <string>
#include <unordered_map>
#include <vector>

#include "assets/UISound.h"
#include "engine/AudioClip.h"
#include "engine/Behaviour.h"

namespace sorvane {

class AudioSource;
enum class BattleSFX : int32_t;

// Sounds of the interface that don't lie in the file of their name.
struct UISoundDB {
    struct SoundPreset {
        std::string SoundName;
        sorvane::UISound UISound{};
        Ref<sorvane::AudioClip> AudioClip;

        int GetEntryID() const { return static_cast<int>(UISound); }
    };
    std::vector<SoundPreset> SoundPresets;

    // Adds an entry without a clip for every sound that has none.
    void PopulateList();
};

// Short sounds. They wait in two queues, one for the interface and one for battles, and one of each starts a frame. One that
// has only just begun isn't begun again.
// Without an Instance all is silent.
class UISoundPlayer : public Behaviour {
public:
    static inline Ref<UISoundPlayer> Instance;
    // The mixer's groups.
    static constexpr const char *UISoundMixerGroup = "UISound", *BattleSFXMixerGroup = "SFX";

    UISoundDB UISoundPresets;

    static void Play(UISound soundID);
    // A weapon's own value, or `Skill`, plays one of its variants.
    static void PlayBattleSFX(BattleSFX battleSFX);
    // Frees what battles have loaded.
    static void ClearBattleSounds();

    void OnCreated() override;
    void OnLateStep(float) override { CheckUISoundQueue(); }

private:
    void CheckUISoundQueue();
    void PlayNow(UISound soundID);
    void PlayNow(BattleSFX soundID);
    Ref<AudioClip> GetUISound(UISound soundID);
    Ref<AudioClip> GetBattleSFX(BattleSFX soundID);
    void PlayClip(const Ref<AudioClip>& clip, const char* mixerGroup);
    // One that is silent; the pool grows when there is none.
    AudioSource& GetAudioSource(const char* mixerGroup);

    std::deque<UISound> PlaySoundQueue;
    std::deque<BattleSFX> BattleSFXQueue;
    std::unordered_map<UISound, Ref<AudioClip>> UISoundDict;
    std::unordered_map<BattleSFX, Ref<AudioClip>> BattleSFXDict;
    std::vector<AudioSource*> AudioSources;              // all on this object
    std::unordered_map<const AudioClip*, double> Began;  // when each was heard last
};

}  // namespace sorvane
