/*
 * Fades a cover over the screen and away again, one request at a time. The front of
 * transitionQueue_ is the fade now playing, and it stays there until OnTransitionEnd removes it,
 * so a request that finds others waits its turn. Without an Instance the actions run at once and
 * nothing is faded.
 */
#include "ui/Transition.h"

#include "engine/Engine.h"
#include "engine/FadeGroup.h"
#include "engine/FileSprite.h"
#include "engine/SceneObject.h"
#include "engine/Sequence.h"
#include "engine/UIElement.h"
#include "layouts/Dialogs/Transition.h"

namespace sorvane {

using Parts = layouts::Dialogs::Transition;

void Transition::SetTransitionScreen(bool isStart, Done transitionEndAction) {
    if (!Instance) return Run(std::move(transitionEndAction));
    Instance->transitionQueue_.push_back({isStart, std::move(transitionEndAction)});
    if (Instance->transitionQueue_.size() == 1) Instance->PlayNext();
}

void Transition::SetTransitionSequence(Then<Done> midTransition, Done onSequenceComplete) {
    SetTransitionScreen(true, [midTransition, onSequenceComplete] {
        const Done goOn = [onSequenceComplete] { SetTransitionScreen(false, onSequenceComplete); };
        midTransition ? midTransition(goOn) : goOn();
    });
}

// The front one is playing and must stay for OnTransitionEnd to take. The end actions of those
// dropped are never run.
void Transition::DropLaterFades() {
    if (Instance && Instance->transitionQueue_.size() > 1) Instance->transitionQueue_.resize(1);
}

void Transition::PlayNext() {
    if (transitionQueue_.empty()) return;
    FadeGroup& cover = Panel[Parts::Fade];
    const bool isStart = transitionQueue_.front().IsStart;
    // A hidden panel may hold any alpha from before, so it starts from the opposite of where the
    // fade goes.
    if (!IsPanelShown()) cover.SetAlpha(isStart ? 0 : 1);
    ShowPanel(true);
    if (isStart || !TheEngine().HasWorkers()) return Fade(isStart ? 1 : 0);
    StartTask(UncoverWhenRead());
}

// What lies below asks for its pictures when it is drawn first. It isn't seen before they are there.
Task Transition::UncoverWhenRead() {
    constexpr double longestWait = 4;
    co_await NextFrame();
    std::function<bool()> isRead = [latest = TheEngine().RealTime() + longestWait] {
        return !FileSprite::IsSomeAwaited() || TheEngine().RealTime() > latest;
    };
    co_await Until(std::move(isRead));
    Fade(0);
}

// Soft, and soon over: whoever waits for a page waits for both.
void Transition::Fade(float alpha) {
    StartSequence().Append(FadeTo(Panel[Parts::Fade], alpha, 0.12f)).OnComplete([this] { OnTransitionEnd(); });
}

void Transition::OnTransitionEnd() {
    Request ended = std::move(transitionQueue_.front());
    transitionQueue_.pop_front();
    if (!ended.IsStart) ShowPanel(false);
    // What comes next plays even if this action fails.
    AtExit next([this, isLast = transitionQueue_.empty()] {
        if (!isLast) PlayNext();
    });
    Run(std::move(ended.OnEnd));
}

}  // namespace sorvane
