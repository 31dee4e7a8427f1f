#pragma once

#include <functional>
#include <vector>

#include "engine/Tween.h"

namespace sorvane {

class Behaviour;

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
    void Stop() { Forget(); }
    // Jumps to the end of every tween, passes over the calls between them, and reports.
    void Complete();

private:
    friend class TweenList;

    struct Item {
        float Start = 0, End = 0;
        sorvane::Tween Tween;
        std::function<void()> Call;  // in place of a tween
        sorvane::Tween::Step Step;
        bool Done = false;
    };

    Sequence(Behaviour& owner, double now);
    Sequence& Add(float start, Item item);
    // Applies everything up to this moment; true when the end was reached.
    void Advance(double now, bool withCalls);
    void Report();

    Ref<Behaviour> owner_;
    std::vector<Item> items_;
    double begin_;
    float delay_ = 0, joinAt_ = 0, length_ = 0;
    std::function<void()> onComplete_;
};

}  // namespace sorvane
