/*
 * Leads one audio source from track to track by fading. A request that would change what is coming
 * goes to Change, which starts it at once in silence or else stores it as CurrentTransition.
 * OnStep then lowers the volume, stops the source and calls Start, which loads the clip;
 * PlayNewTrackNow begins it and OnStep raises the volume again. CurrentRequest names the track
 * last sent to load and CurrentTrackID the one last begun, so they differ while a load is under
 * way.
 */
#include "assets/BGMPlayer.h"

#include <algorithm>

#include "assets/AssetLoader_SV2.h"
#include "engine/AudioSource.h"
#include "engine/Engine.h"
#include "engine/SceneObject.h"
#include "foundation/Log.h"
#include "foundation/NumberText.h"
#include "model/BGMTrack.h"

namespace sorvane {

namespace {

constexpr float kFadePerSecond = 0.5f;
constexpr double kHomeTrackSeconds = 180;

bool IsHomeTrack(BGMTrack track) { return track >= BGMTrack::HomeOffice_1 && track <= BGMTrack::HomeOffice_4; }

// One of the tracks from the first to the last.
BGMTrack Draw(BGMTrack first, BGMTrack last) {
    // Next leaves out its upper bound, hence the + 1.
    return BGMTrack{TheEngine().Random.Next(static_cast<int>(first), static_cast<int>(last) + 1)};
}

}  // namespace

void BGMPlayer::OnCreated() {
    if (!Instance) Instance = this;
    source_ = &Object().Add<AudioSource>();
    source_->SetGroup(BGMMixerGroup);
    SetStepping(false);
}

bool BGMPlayer::IsAnyTrackPlaying() { return Instance && Instance->source_->IsPlaying(); }

std::vector<AudioSource*> BGMPlayer::GetActiveTracks() {
    return IsAnyTrackPlaying() ? std::vector{Instance->source_} : std::vector<AudioSource*>();
}

void BGMPlayer::PlayBGMTrack(BGMTrack track, bool isLoopTrack, bool fadeIn) {
    if (!IsDefined(track)) LogError("Invalid BGM Track Request: " + Name(track));
    if (Instance && Instance->ComingTrack() != track) Instance->Change({track, isLoopTrack, 1, fadeIn ? 0.0f : 1.0f});
}

std::optional<BGMTrack> BGMPlayer::ComingTrack() const {
    // While a track fades out, CurrentRequest still names the old one, so the transition is asked
    // first. After that a request counts if it sounds or is still loading. A piece that has run to
    // its end gives nothing, so it can be asked for again.
    if (CurrentTransition && CurrentTransition->FadeOutLevel > 0) return CurrentTransition->NewTrackID;
    return IsAnyTrackPlaying() || CurrentRequest != CurrentTrackID ? CurrentRequest : std::nullopt;
}

void BGMPlayer::Change(BGMTransition transition) {
    if (!IsAnyTrackPlaying()) {
        Start(transition);
        return;
    }
    if (CurrentTrackID == transition.NewTrackID) {  // it was about to leave
        // A fade-out level of 0 makes OnStep fade in, here from the volume reached so far, so the
        // piece swells again without a jump or a restart.
        transition.FadeOutLevel = 0;
        transition.FadeInLevel = source_->Volume();
        CurrentTransition = transition;
        return;
    }
    if (CurrentTransition)
        LogInfo("[BGM]Transition <" + Name(CurrentTransition->NewTrackID) + "> to new track <" + Name(transition.NewTrackID));
    CurrentTransition = transition;
    // At exactly 0 OnStep would take this for a fade-in and the new track would not be loaded,
    // hence the small minimum.
    CurrentTransition->FadeOutLevel = std::max(source_->Volume(), 0.01f);  // it may not have faded in yet
    SetStepping(true);
}

void BGMPlayer::Start(const BGMTransition& transition) {
    CurrentRequest = transition.NewTrackID;
    AssetLoader_SV2::LoadBGM(AssetBundleType::BGM, transition.NewTrackID, [transition](Ref<AudioClip> clip) {
        if (!Instance) return;
        const std::string name = Name(transition.NewTrackID);
        std::optional<BGMTrack>& latest = Instance->CurrentRequest;
        // If A is asked for and then B while A still loads, A's clip arrives when the latest
        // request is B and is dropped here.
        if (latest != transition.NewTrackID)
            return LogInfo("BGM requested <" + name + "> Obsolete Current:" + (latest ? Name(*latest) : ""));
        if (clip) return Instance->PlayNewTrackNow(transition, clip);
        // Forgetting the failed request lets the same track be asked for again; otherwise it would
        // seem to be on its way.
        latest.reset();
        LogInfo("Load BGM <" + name + "> Success:False");
    });
}

void BGMPlayer::PlayNewTrackNow(BGMTransition transition, const Ref<AudioClip>& clip) {
    source_->SetClip(clip);
    source_->SetLoop(transition.IsLoopTrack);
    source_->SetVolume(transition.FadeInLevel);
    source_->Play();

    // From here OnStep only fades in. Without a fade the level is already 1, and the next step
    // ends the transition.
    transition.FadeOutLevel = 0;
    CurrentTransition = transition;
    CurrentTrackID = transition.NewTrackID;
    LastChangeTrackTime = TheEngine().RealTime();
    SetStepping(true);
}

void BGMPlayer::OnStep(float seconds) {
    if (!CurrentTransition) return;
    BGMTransition& transition = *CurrentTransition;
    const bool isFadingOut = transition.FadeOutLevel > 0;
    float& level = isFadingOut ? transition.FadeOutLevel : transition.FadeInLevel;
    // Half a level per second: a full fade takes two seconds down and two seconds up.
    level = std::clamp(level + seconds * (isFadingOut ? -kFadePerSecond : kFadePerSecond), 0.0f, 1.0f);
    source_->SetVolume(level);

    if (isFadingOut ? level > 0 : level < 1) return;
    // Stepping stops before Start, because an open bundle answers within that call and
    // PlayNewTrackNow turns stepping on again. The transition is copied first, as the reference
    // points into the optional that is reset.
    SetStepping(false);
    const BGMTransition ended = transition;
    CurrentTransition.reset();
    if (!isFadingOut) return;
    source_->Stop();
    Start(ended);
}

void BGMPlayer::RandomHomeTrack() {
    if (!Instance) return;
    const double elapsed = TheEngine().RealTime() - Instance->LastChangeTrackTime;
    const std::optional<BGMTrack> last = Instance->CurrentTrackID;
    // A home track that began 100 seconds ago is asked for again, which changes nothing while it
    // plays. After 181 seconds, or after a battle track, a new one is drawn.
    const bool goesOn = last && IsHomeTrack(*last) && elapsed <= kHomeTrackSeconds;
    if (goesOn) LogInfo("Last Track Change Elapsed Seconds: " + ToText(elapsed));
    PlayBGMTrack(goesOn ? *last : Draw(BGMTrack::HomeOffice_1, BGMTrack::HomeOffice_4), true, true);
}

void BGMPlayer::RandomCombatTrack() { PlayBGMTrack(Draw(BGMTrack::Battle_1, BGMTrack::Battle_3), true, true); }

}  // namespace sorvane
