/*
 * Runs tweens and calls along a time line. Building stores items with their start and end;
 * TweenList::Step then hands the engine's time to the sequences that are still going, and RunItems
 * runs what has come due. Stop marks a sequence as gone, but TweenList::Step takes it from the
 * list only after its round, so code called by a sequence may end that same sequence.
 */
#include "engine/Sequence.h"

#include <algorithm>

#include "engine/Engine.h"
#include "engine/RunStep.h"
#include "engine/SceneObject.h"
#include "engine/TaskList.h"
#include "engine/TweenList.h"

namespace sorvane {

Sequence::Sequence(TweenList& list, Behaviour& owner, double now) : list_(list), owner_(owner), begin_(now) {}

Sequence& Sequence::Append(Tween tween) {
    joinAt_ = length_;
    return Join(std::move(tween));
}

Sequence& Sequence::Join(Tween tween) {
    // Append moves joinAt_ to the end first, while Join leaves it: a tween of 1 second joined by
    // one of 2 makes the length 2, where the next Append starts.
    const float start = joinAt_ + tween.delay_, end = start + tween.seconds_;
    length_ = std::max(length_, end);
    items_.push_back({start, end, std::move(tween)});
    return *this;
}

Sequence& Sequence::AppendPause(float seconds) {
    // A tween joined after a pause starts with the pause, not behind it.
    joinAt_ = length_;
    length_ += seconds;
    return *this;
}

Sequence& Sequence::AppendCall(std::function<void()> call) {
    joinAt_ = length_;
    items_.push_back({length_, length_, std::nullopt, std::move(call)});
    return *this;
}

Sequence& Sequence::StartDelay(float seconds) {
    delay_ = seconds;
    return *this;
}

Sequence& Sequence::OnComplete(std::function<void()> call) {
    onComplete_ = std::move(call);
    return *this;
}

void Sequence::Stop() {
    if (IsGone()) return;
    // Forgotten first, so that a call back into Stop from a tween's last step returns at once.
    Forget();
    for (Item& item : items_) item.Drop();
}

void Sequence::Item::Drop() {
    const bool isRunning = Step && !IsDone && Tween->target_;
    IsDone = IsDropped = true;
    if (isRunning && Tween->alwaysEnds_) Step(1);
}

void Sequence::Complete() {
    if (!IsGone() && owner_ && RunItems(length_, false)) Report();
}

void Sequence::Step(double now) {
    if (!owner_) return Stop();
    const double at = now - begin_ - delay_;
    if (at >= 0 && RunItems(at, true) && IsReached(at, length_)) Report();
}

// Everything up to this moment of the time line; false when a step on the way ended the sequence.
bool Sequence::RunItems(double at, bool withCalls) {
    // A step may append to this sequence. The size is read afresh each round, and a deque keeps
    // references to its items valid when it grows at the end.
    for (size_t i = 0; i < items_.size(); ++i) {
        if (items_[i].IsDone || !IsReached(at, items_[i].Start)) continue;
        if (items_[i].Tween) {
            RunStep("a tween", &owner_->Object(), [&] { RunTween(items_[i], at); });
        } else {
            items_[i].IsDone = true;
            if (withCalls) RunStep("a call of a sequence", &owner_->Object(), std::exchange(items_[i].Call, nullptr));
        }
        if (IsGone() || !owner_) return false;
    }
    return true;
}

void Sequence::RunTween(Item& item, double at) {
    const Tween& tween = *item.Tween;
    const bool ends = IsReached(at, item.End);
    // What fails is not tried again.
    item.IsDone = true;
    if (!tween.target_) return;
    if (!item.Step) {
        // Rivals are settled before this tween begins; it may itself be the one that is dropped.
        list_.Settle(item);
        if (item.IsDropped) return;
        item.Step = tween.begin_();
    }
    // The last step is exactly 1 whatever the easing, which also spares a tween of no length the
    // division by zero.
    item.Step(ends ? 1 : Eased(tween.easing_, static_cast<float>(at - item.Start) / tween.seconds_));
    item.IsDone = ends || item.IsDropped;
}

void Sequence::Report() {
    Stop();
    if (onComplete_) RunStep("the end of a sequence", &owner_->Object(), std::exchange(onComplete_, nullptr));
}

bool Sequence::Drop(const SceneObject& object) {
    bool others = false;
    for (Item& item : items_) {
        // Calls have no target and count as others, so they keep the sequence going.
        const Tracked* target = item.Tween ? item.Tween->target_.Get() : nullptr;
        const auto* behaviour = dynamic_cast<const Behaviour*>(target);
        if (target == &object || (behaviour && &behaviour->Object() == &object))
            item.Drop();
        else
            others = true;
    }
    return others;
}

Sequence& TweenList::Start(Behaviour& owner) {
    sequences_.emplace_back(new Sequence(*this, owner, TheEngine().Time()));
    return *sequences_.back();
}

void TweenList::Step() {
    // Sequences started during this round wait for the next one.
    for (size_t i = 0, count = sequences_.size(); i < count; ++i)
        if (!sequences_[i]->IsGone()) sequences_[i]->Step(TheEngine().Time());
    std::erase_if(sequences_, [](const auto& sequence) { return sequence->IsGone(); });
}

void TweenList::Stop(const SceneObject& object) {
    for (const auto& sequence : sequences_)
        if (!sequence->IsGone() && !sequence->items_.empty() && !sequence->Drop(object)) sequence->Stop();
}

void TweenList::Settle(Sequence::Item& beginning) {
    const Tween& tween = *beginning.Tween;
    if (tween.value_ == Tween::None) return;
    bool isLater = false;
    for (const auto& sequence : sequences_)
        for (Sequence::Item& item : sequence->items_) {
            if (&item == &beginning) isLater = true;
            if (&item == &beginning || !item.Step || item.IsDropped || item.Tween->target_.Get() != tween.target_.Get()) continue;
            if (isLater && item.IsDone) continue;
            Sequence::Item &first = isLater ? beginning : item, &last = isLater ? item : beginning;
            // The earlier tween goes if the later one covers all its values: bits 1 under 3 are
            // dropped, 3 under 1 stay.
            if (first.Tween->value_ != Tween::None && (first.Tween->value_ & ~last.Tween->value_) == 0) first.Drop();
        }
}

}  // namespace sorvane
