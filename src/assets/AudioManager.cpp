/*
 * Turns sound levels from 0 to 1 into decibels for the mixer's groups and makes the two players
 * that sound through them. The stored settings are read afresh at each resume, and the first frame
 * takes that same path to set the starting volumes. Pausing changes the mixer alone, so the
 * settings are still there for the next resume.
 */
#include "assets/AudioManager.h"

#include <algorithm>
#include <cmath>

#include "assets/BGMPlayer.h"
#include "assets/UISoundPlayer.h"
#include "engine/Engine.h"
#include "engine/Mixer.h"
#include "engine/SceneObject.h"
#include "foundation/Log.h"
#include "foundation/NumberText.h"
#include "model/GameValues.h"

namespace sorvane {

namespace {

constexpr float kSilence = -80;

// In decibels, up to the loudest. Half the level sounds half as loud: ten decibels less.
void SetVolume(const char* group, float soundLevel, float loudest) {
    const float level = std::clamp(soundLevel, 0.0f, 1.0f);
    // With loudest 5, level 0.5 gives 5 - 10 = -5, and level 0.001 would give about -95, so it is
    // held at -80. Level 0 is taken apart because its logarithm is not finite.
    TheEngine().Mixer.SetVolume(group, level > 0 ? std::max(loudest + 33.2f * std::log10(level), kSilence) : kSilence);
}

}  // namespace

void AudioManager::OnCreated() {
    if (Instance && Instance != this) return;
    Instance = this;
    SceneObject::Create("UI Sounds", Object()).Add<UISoundPlayer>();
    SceneObject::Create("BGM Tracks", Object()).Add<BGMPlayer>();
}

void AudioManager::OnFirstFrame() {
    LogInfo("Start Volume [SFX]" + ToText(StoredVolumeSFX()) + " [BGM]" + ToText(StoredVolumeBGM()));
    ResumeGameAudio();
}

float AudioManager::StoredVolumeSFX() { return TheEngine().Settings.GetFloat("Vol_SFX", GameValues::SFXVolumeDefault); }
float AudioManager::StoredVolumeBGM() { return TheEngine().Settings.GetFloat("Vol_BGM", GameValues::BGMVolumeDefault); }

void AudioManager::SetVolumeSFX(float soundLevel) {
    SetVolume(UISoundPlayer::BattleSFXMixerGroup, soundLevel, 10);
    SetVolume(UISoundPlayer::UISoundMixerGroup, soundLevel, 5);
}

void AudioManager::SetVolumeBGM(float soundLevel) { SetVolume(BGMPlayer::BGMMixerGroup, soundLevel, 5); }

void AudioManager::PauseGameAudio() {
    SetVolumeBGM(0);
    SetVolumeSFX(0);
}

void AudioManager::ResumeGameAudio() {
    SetVolumeBGM(StoredVolumeBGM());
    SetVolumeSFX(StoredVolumeSFX());
}

}  // namespace sorvane
