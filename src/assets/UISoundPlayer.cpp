/*
 * Turns requests for sounds into playing audio. The static calls only append to one of two queues
 * on the shared Instance; each late step takes at most one entry from either queue. PlayNow then
 * finds a clip, from a preset or from a dictionary filled on demand, and PlayClip hands it to a
 * silent AudioSource unless that clip has only just begun.
 */
#include "assets/UISoundPlayer.h"

#include <algorithm>

#include "engine/AudioSource.h"
#include "engine/Engine.h"
#include "engine/Resources.h"
#include "engine/SceneObject.h"
#include "foundation/Log.h"
#include "model/BattleSFX.h"

namespace sorvane {

namespace {

Ref<AudioClip> Load(const std::string& path) { return TheEngine().Resources.LoadSound(path); }

// Multiples of 100 from 100 to 1100 are bare weapons: 300 becomes a draw that starts at 301, while
// 301 itself passes through unchanged.
BattleSFX PickVariant(BattleSFX sound) {
    const int id = static_cast<int>(sound);
    if (sound == BattleSFX::Skill) return BattleSFX{TheEngine().Random.Next(id + 1, id + 4)};
    const bool isWeapon = id >= 100 && id <= 1100 && id % 100 == 0;
    return isWeapon ? BattleSFX{TheEngine().Random.Next(id + 1, id + 3)} : sound;
}

// Two equal sounds closer than this sound hollow.
constexpr double kEcho = 0.05;

// The queue must not be empty. The value is copied first because pop_front destroys the element.
template <class Sound>
Sound TakeFirst(std::deque<Sound>& queue) {
    const Sound first = queue.front();
    queue.pop_front();
    return first;
}

}  // namespace

void UISoundDB::PopulateList() {
    for (const UISound sound : ValuesOf<UISound>()) {
        const auto isThis = [sound](const SoundPreset& preset) { return preset.UISound == sound; };
        if (std::none_of(SoundPresets.begin(), SoundPresets.end(), isThis)) SoundPresets.push_back({Name(sound), sound, nullptr});
    }
}

void UISoundPlayer::OnCreated() {
    if (!Instance) Instance = this;
}

void UISoundPlayer::Play(UISound soundID) {
    if (Instance && soundID != UISound::None) Instance->PlaySoundQueue.push_back(soundID);
}

void UISoundPlayer::PlayBattleSFX(BattleSFX battleSFX) {
    if (Instance && battleSFX != sorvane::BattleSFX::None) Instance->BattleSFXQueue.push_back(battleSFX);
}

void UISoundPlayer::CheckUISoundQueue() {
    if (!PlaySoundQueue.empty()) PlayNow(TakeFirst(PlaySoundQueue));
    if (!BattleSFXQueue.empty()) PlayNow(TakeFirst(BattleSFXQueue));
}

// A sound without a clip puts GeneralButton at the back of the queue for a later check.
// GeneralButton itself is not queued again, or its own missing clip would keep it circling.
void UISoundPlayer::PlayNow(UISound soundID) {
    if (const Ref<AudioClip> clip = GetUISound(soundID))
        PlayClip(clip, UISoundMixerGroup);
    else if (soundID != UISound::GeneralButton)
        PlaySoundQueue.push_back(UISound::GeneralButton);
}

void UISoundPlayer::PlayNow(BattleSFX soundID) {
    soundID = PickVariant(soundID);
    if (const Ref<AudioClip> clip = GetBattleSFX(soundID))
        PlayClip(clip, BattleSFXMixerGroup);
    else
        LogInfo("Clip for " + Name(soundID) + " not found!");
}

Ref<AudioClip> UISoundPlayer::GetUISound(UISound soundID) {
    for (const UISoundDB::SoundPreset& preset : UISoundPresets.SoundPresets) {
        if (preset.UISound != soundID) continue;
        if (preset.AudioClip) return preset.AudioClip;
        break;
    }
    // A failed load is stored as null too and not tried again, whereas GetBattleSFX stores only
    // successes.
    const auto known = UISoundDict.find(soundID);
    return known != UISoundDict.end() ? known->second : UISoundDict[soundID] = Load("Audio/UISound/" + Name(soundID));
}

Ref<AudioClip> UISoundPlayer::GetBattleSFX(BattleSFX soundID) {
    if (const auto known = BattleSFXDict.find(soundID); known != BattleSFXDict.end()) return known->second;
    const std::string path = "Audio/BattleSFX/" + Name(soundID);
    const Ref<AudioClip> clip = Load(path);
    if (clip)
        BattleSFXDict[soundID] = clip;
    else
        LogError("BattleSFX load fail " + path);
    return clip;
}

void UISoundPlayer::PlayClip(const Ref<AudioClip>& clip, const char* mixerGroup) {
    const double now = TheEngine().RealTime();
    // The start value lets a clip play even at time 0. After a start at 10.00, a request at 10.03
    // is dropped without moving the time, so one at 10.06 plays.
    double& began = Began.try_emplace(clip.Get(), -kEcho).first->second;
    if (now - began < kEcho) return;
    began = now;
    AudioSource& source = GetAudioSource(mixerGroup);
    source.SetClip(clip);
    source.Play();
}

AudioSource& UISoundPlayer::GetAudioSource(const char* mixerGroup) {
    auto free = std::find_if(AudioSources.begin(), AudioSources.end(), [](AudioSource* source) { return !source->IsPlaying(); });
    if (free == AudioSources.end()) free = AudioSources.insert(free, &Object().Add<AudioSource>());
    (*free)->SetGroup(mixerGroup);
    return **free;
}

void UISoundPlayer::ClearBattleSounds() {
    if (!Instance) return;
    // Silent sources and the dictionary let go of their clips before FreeUnused runs; a source
    // still playing keeps its own.
    for (AudioSource* source : Instance->AudioSources)
        if (!source->IsPlaying() && source->Group() == BattleSFXMixerGroup) source->SetClip(nullptr);
    Instance->BattleSFXDict.clear();
    TheEngine().Resources.FreeUnused();
}

}  // namespace sorvane
