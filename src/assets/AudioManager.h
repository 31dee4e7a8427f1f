#pragma once

#include "engine/Behaviour.h"

namespace sorvane {

// Makes the players of sounds and music, and sets how loud they are, from the player's settings "Vol_SFX" and "Vol_BGM".
class AudioManager : public Behaviour {
public:
    static inline Ref<AudioManager> Instance;

    // From 0, silent, to 1.
    static void SetVolumeSFX(float soundLevel);
    static void SetVolumeBGM(float soundLevel);
    // As the player has set them.
    static float StoredVolumeSFX();
    static float StoredVolumeBGM();
    // Silent while something else sounds, as an advert; then as the player has set it.
    static void PauseGameAudio();
    static void ResumeGameAudio();

    void OnCreated() override;
    void OnFirstFrame() override;
};

}  // namespace sorvane
