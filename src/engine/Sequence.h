#pragma once

#include <deque>
#include <functional>
#include <optional>
#include <vector>

#include "engine/Tween.h"

namespace sorvane {

class Behaviour;
class TweenList;

// Tweens, pauses and calls on one time line: StartSequence().Append(...).Join(...).OnComplete(...).
// It belongs to the behaviour that started it. Destroyed targets drop out and it still ends on time
// and reports; a destroyed owner ends it without a word. Keep it as Ref<Sequence>, which reads as
// none once it has ended.
class Sequence : public Tracked {
public:
    // After everything so far.
    Sequence& Append(Tween tween);
    Sequence& AppendPause(float seconds);
    Sequence& AppendCall(std::function<void()> call);
    // Together with what was appended last.
    Sequence& Join(Tween tween);
    // Holds back the whole sequence; the latest value counts.
    Sequence& StartDelay(float seconds);
    Sequence& OnComplete(std::function<void()> call);

    // Ends here and now, without a word.
    void Stop();
    // Jumps to the end of every tween, passes over the calls between them, and reports.
    void Complete();

private:
    friend class TweenList;

    struct Item {
        float Start = 0, End = 0;
        std::optional<sorvane::Tween> Tween;
        std::function<void()> Call = {};  // in place of a tween
        sorvane::Tween::Step Step = {};
        bool IsDone = false, IsDropped = false;

        void Drop();
    };

    Sequence(TweenList& list, Behaviour& owner, double now);
    void Step(double now);
    bool RunItems(double at, bool withCalls);
    void RunTween(Item& item, double at);
    void Report();
    // False when it has no other targets.
    bool Drop(const SceneObject& object);

    TweenList& list_;
    Ref<Behaviour> owner_;
    std::deque<Item> items_;
    double begin_;
    float delay_ = 0, joinAt_ = 0, length_ = 0;
    std::function<void()> onComplete_;
};

}  // namespace sorvane
