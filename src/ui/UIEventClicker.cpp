/*
 * Runs the glow that comes before an event. StartEventClicker resets it and shows the panel,
 * OnStep blinks it between white and blinkColor_ while it fades in, and OnClick switches to the
 * colour of the event's nature and leads to Exit after a delay. Exit hides the panel and runs
 * nextAction_; starting again before that replaces the waiting action.
 */
#include "ui/UIEventClicker.h"

#include <algorithm>

#include "assets/UISoundPlayer.h"
#include "layouts/Dialogs/EventClicker.h"
#include "model/GameEventData.h"
#include "ui/Widgets.h"

namespace sorvane {

using layouts::Dialogs::EventClicker;

namespace {

constexpr float kOnClickDelayTime = 1, kBlinkSpeed = 1, kFadeInSpeed = 1;
constexpr Color kStart{0.24f, 0.42f, 1, 1};

Color ColorOf(EventNature nature) {
    switch (nature) {
        case EventNature::Positive: return {0.2f, 0.95f, 0.45f, 1};
        case EventNature::Neutral: return {1, 0.86f, 0.2f, 1};
        case EventNature::Negative: return {1, 0.2f, 0.16f, 1};
        default: return kStart;
    }
}

}  // namespace

void UIEventClicker::OnSceneLoad() {
    StayInFront();
    SetStepping(false);
    Panel->On(EventClicker::GoOn, [this] { OnClick(); });
}

void UIEventClicker::StartEventClicker(EventNature nature, Done action) {
    // Without a screen to tap, the action runs at once, so the caller's flow still goes on.
    if (!Instance) return Run(std::move(action));
    UIEventClicker& clicker = *Instance;
    clicker.nextAction_ = std::move(action);
    clicker.eventnature_ = nature;
    clicker.hasClicked_ = false;
    clicker.blinkColor_ = kStart;
    clicker.lerpDir_ = -1;
    clicker.a_ = 0;
    clicker.t_ = 1;
    clicker.Panel[EventClicker::Glow].SetAlpha(0);
    clicker.Panel[EventClicker::Alert].SetShown(true);
    clicker.ShowPanel(true);
    clicker.SetStepping(true);
    clicker.ActivateUIBlur(clicker.Panel[EventClicker::Behind]);
}

void UIEventClicker::OnStep(float seconds) {
    if (!IsPanelShown()) SetStepping(false);
    if (t_ >= 1) lerpDir_ = -1;
    if (t_ <= 0) lerpDir_ = 1;
    t_ += kBlinkSpeed * seconds * lerpDir_;
    a_ = std::min(a_ + seconds * kFadeInSpeed, 1.0f);
    const Color white{1, 1, 1, 1};
    // t_ can step past 0 or 1 before it turns, hence the clamp.
    Color color = Between(white, blinkColor_, std::clamp(t_, 0.0f, 1.0f));
    color.a *= a_;
    Panel[EventClicker::Glow].SetColor(color);
    if (hasClicked_ && t_ >= 1) SetStepping(false);
}

void UIEventClicker::OnClick() {
    UISoundPlayer::Play(UISound::GeneralButton);
    if (!ButtonActionTimeLimit(2, false)) return;
    hasClicked_ = true;
    // The blink restarts at white and rises. At a speed of 1 it reaches the full colour after
    // about a second, as long as kOnClickDelayTime, and OnStep then stops there.
    t_ = 0;
    lerpDir_ = 1;
    Panel[EventClicker::Alert].SetShown(false);
    blinkColor_ = ColorOf(eventnature_);
    DelayAction([this] { Exit(); }, kOnClickDelayTime);
}

void UIEventClicker::Exit() {
    if (!IsPanelShown()) return;  // the player has left meanwhile
    ShowPanel(false);
    RunOnce(nextAction_);
}

}  // namespace sorvane
