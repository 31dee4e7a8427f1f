/*
 * Plays one clip on one object. Play looks up the target of each track and shows the first pose;
 * Advance then moves the time, writes the pose and calls the events that are due. Poses and events
 * can lead to code that stops this run or starts another clip, so Stop, with which Play begins,
 * counts changes_ up, and the steps after such a call compare it. A clip that reaches its end by
 * itself does not count, so its last events are still called.
 */
#include "engine/ClipRun.h"

#include <algorithm>
#include <cmath>

#include "engine/Engine.h"
#include "engine/FadeGroup.h"
#include "engine/RunStep.h"
#include "engine/SceneObject.h"
#include "engine/TaskList.h"
#include "engine/Widget.h"
#include "foundation/Log.h"

namespace sorvane {

namespace {

void SetAlpha(SceneObject& object, float alpha) {
    if (auto* group = object.Get<FadeGroup>())
        group->SetAlpha(alpha);
    else if (auto* widget = object.Get<Widget>())
        widget->SetAlpha(alpha);
}

void SetColorPart(SceneObject& object, float Color::*part, float value) {
    auto* widget = object.Get<Widget>();
    if (!widget) return;
    Color color = widget->Color();
    color.*part = value;
    widget->SetColor(color);
}

}  // namespace

float ValueAt(const std::vector<Clip::Key>& keys, float time) {
    // Needs at least one key. Looking for a strictly later key means that of two at the same time
    // the second holds, and that the division below is never by 0. Between keys at 1 and 3, time
    // 1.5 gives (1.5 - 1) / (3 - 1) = 0.25 to the easing.
    auto next = std::find_if(keys.begin(), keys.end(), [time](const Clip::Key& key) { return key.Time > time; });
    if (next == keys.begin()) return next->Value;
    const Clip::Key& before = *(next - 1);
    if (next == keys.end()) return before.Value;
    return Between(before.Value, next->Value, Eased(next->Easing, (time - before.Time) / (next->Time - before.Time)));
}

void ClipRun::Play(SceneObject& object, std::shared_ptr<const Clip> clip) {
    Stop();
    object_ = object;
    clip_ = std::move(clip);
    targets_.clear();
    for (const Clip::Track& track : clip_->Tracks) {
        // A child that is not found still takes its slot, since Apply pairs tracks and targets by
        // index.
        targets_.emplace_back(track.Child.empty() ? &object : object.Child(track.Child));
        if (!targets_.back()) LogWarning("clip " + clip_->Name + " finds no " + track.Child + " in " + object.FullName());
    }
    time_ = 0;
    nextEvent_ = 0;
    playedInFrame_ = TheEngine().Frame();
    playing_ = true;
    Apply(0);
}

void ClipRun::Stop() {
    playing_ = false;
    ++changes_;
}

void ClipRun::Rewind() {
    Stop();
    if (clip_) Apply(0);
}

void ClipRun::Finish() {
    if (!playing_) return;
    Stop();
    // The object is being hidden, so a Shown track must not switch it on again.
    if (!clip_->Loop) Apply(clip_->Length, false);
}

void ClipRun::Advance(float seconds) {
    if (!playing_) return;
    const float rate = std::min(clip_->Rate, TheEngine().BreathingSteps());
    // While the engine grants no such steps, a clip with a rate stands still, its time and events
    // included.
    if (clip_->Rate > 0 && rate <= 0) return;
    // In the frame of Play no time is added, so the clip does not skip ahead of its first pose.
    if (TheEngine().Frame() != playedInFrame_) time_ += seconds;
    const std::shared_ptr<const Clip> clip = clip_;
    // With length 1 and time 2.3, this goes round twice, calls the remaining events each time and
    // leaves 0.3. A loop of length 0 would never get out.
    while (clip->Loop && clip->Length > 0 && IsReached(time_, clip->Length)) {
        if (!CallEvents(clip->Length)) return;
        time_ = std::max(time_ - clip->Length, 0.0f);
        nextEvent_ = 0;
    }
    if (!clip->Loop && IsReached(time_, clip->Length)) {
        time_ = clip->Length;
        // Cleared before the last pose and events, so that a Play from one of them is not undone
        // here.
        playing_ = false;
    }
    const int change = changes_;
    sinceApplied_ += seconds;
    // At rate 10 and frames of 0.04 seconds the sum gives 0.4, 0.8, 1.2: every third frame writes
    // a pose. The last pose does not wait for this.
    if (!playing_ || clip->Rate <= 0 || sinceApplied_ * rate >= 1) {
        sinceApplied_ = 0;
        clip->Loop ? TheEngine().Repeat([this] { Apply(time_); }) : Apply(time_);
    }
    if (change == changes_) CallEvents(time_);
}

// False when a call stopped or replaced the clip or destroyed the object; the caller must then
// leave the time and the events alone.
bool ClipRun::CallEvents(float until) {
    const std::shared_ptr<const Clip> clip = clip_;
    const int change = changes_;
    while (nextEvent_ < clip->Events.size() && IsReached(until, clip->Events[nextEvent_].Time)) {
        // Counted on before the call, since a Play inside it sets nextEvent_ back to 0 for the new
        // clip.
        const Clip::Event& event = clip->Events[nextEvent_++];
        RunStep("a clip's call", object_, [&] { object_->Call(event.Operation, event.Argument); });
        if (change != changes_ || !object_) return false;
    }
    return true;
}

void ClipRun::Apply(float time, bool showsItself) {
    const std::shared_ptr<const Clip> clip = clip_;
    // The clip is held here, but targets_ can be refilled by a Play in between, so both sizes set
    // the limit.
    for (size_t i = 0; i < clip->Tracks.size() && i < targets_.size(); ++i) {
        const Clip::Track& track = clip->Tracks[i];
        SceneObject* target = targets_[i];
        if (!target || track.Keys.empty()) continue;
        const float value = ValueAt(track.Keys, time);
        switch (track.Value) {
            case ClipValue::X: target->SetOffset({value, target->Offset().y}); break;
            case ClipValue::Y: target->SetOffset({target->Offset().x, value}); break;
            case ClipValue::Scale: target->SetScale(value); break;
            case ClipValue::ScaleX: target->SetScale({value, target->Scale().y}); break;
            case ClipValue::ScaleY: target->SetScale({target->Scale().x, value}); break;
            case ClipValue::Rotation: target->SetRotation(value); break;
            case ClipValue::Width: target->SetWidth(value); break;
            case ClipValue::Height: target->SetHeight(value); break;
            case ClipValue::Alpha: SetAlpha(*target, value); break;
            case ClipValue::Red: SetColorPart(*target, &Color::r, value); break;
            case ClipValue::Green: SetColorPart(*target, &Color::g, value); break;
            case ClipValue::Blue: SetColorPart(*target, &Color::b, value); break;
            case ClipValue::Shown:
                if (showsItself || target != object_.Get()) target->SetShown(value >= 0.5f);
                break;
            case ClipValue::Interactable:
                if (auto* group = target->Get<FadeGroup>()) group->SetInteractable(value >= 0.5f);
                break;
            default: break;
        }
    }
}

}  // namespace sorvane
