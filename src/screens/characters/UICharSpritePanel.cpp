/*
 * Runs the entrance of a character picture and gives control back through two callbacks, one when
 * the animation ends and one when the page closes. StartCharSpritePanel opens the popup and builds
 * a sequence, and OnAnimationEnd or a tap carries it on. The state they share is starAnimation_:
 * while it is set, a tap completes the sequence and CanBeClosePage refuses; once cleared, a tap
 * closes the page.
 */
#include "screens/characters/UICharSpritePanel.h"

#include "assets/SpriteMaster.h"
#include "assets/UISound.h"
#include "engine/Sequence.h"
#include "engine/Tween.h"
#include "layouts/Characters/CharSpritePanel.h"
#include "ui/TouchParticle.h"
#include "ui/UIFunctionSteps.h"
#include "ui/Widgets.h"

namespace sorvane {

using layouts::Characters::CharSpritePanel;

namespace {

constexpr float kDelaySkipTime = 1, kFadeTime = 0.5f, kStarTime = 0.3f, kStarInterval = 0.02f;

}  // namespace

void UICharSpritePanel::OnSceneLoad() {
    Layer = UILayer::UICommon;
    Panel->On(CharSpritePanel::GoOn, [this] { OnHit(); });
}

void UICharSpritePanel::StartCharSpritePanel(int spriteID, int starCount, Done exitAction, Done animCompleteAction,
                                             bool enableExitOnComplete) {
    // Also stops a delay left from an earlier start, which could otherwise unlock the button too
    // early in this one.
    AllowHit(false);
    onExitAction_ = std::move(exitAction);
    onAnimCompleteAction_ = std::move(animCompleteAction);
    enableExitOnAnimComplete_ = enableExitOnComplete;
    Image &character = Panel[CharSpritePanel::Character], &flare = Panel[CharSpritePanel::Flare];
    SpriteMaster::GetCharacterSprite(character, spriteID, CharSpriteType::Full);
    ShowPanel(true);
    LayerControl->OpenPopUpPage(*this);
    delayShowSkip_ = StartTask(DelayShowSkip());

    const Slots<UIElement>& stars = Panel[CharSpritePanel::Stars];
    for (int i = 0; i < stars.Count(); ++i) stars[i].Object().SetShown(i < starCount);
    flare.Object().SetScale(0);
    character.SetColor({1, 1, 1, 0});
    StartTween(FadeTo(character, 1, kFadeTime));
    if (starAnimation_) starAnimation_->Stop();
    starAnimation_ = StartSequence();
    UIFunction::SetUpgradeStarPanelAnim(*starAnimation_, *Panel, starCount, kStarTime, kStarInterval, {}, UISound::StarFinal,
                                        UISound::StarRegular);
    starAnimation_->Join(ScaleTo(flare.Object(), 1, kFadeTime)).OnComplete([this] { OnAnimationEnd(); });
}

void UICharSpritePanel::StartCharSpritePanel_GachaNew(const std::string&, int spriteID, int starCount, Done exitAction,
                                                      Done animCompleteAction, bool enableExitOnComplete) {
    StartCharSpritePanel(spriteID, starCount, std::move(exitAction), std::move(animCompleteAction), enableExitOnComplete);
}

Task UICharSpritePanel::DelayShowSkip() {
    co_await Seconds(kDelaySkipTime);
    AllowHit(true);
}

void UICharSpritePanel::AllowHit(bool allowed) {
    delayShowSkip_.Stop();
    Panel[CharSpritePanel::Continue].SetShown(allowed);
    Panel[CharSpritePanel::Button].SetInteractable(allowed);
}

void UICharSpritePanel::OnAnimationEnd() {
    starAnimation_ = nullptr;
    // Stops the delay as well. With the flag false, a wait still running therefore can't unlock
    // the button, and it stays locked until EnableExit.
    AllowHit(enableExitOnAnimComplete_);
    TouchParticle::PlayUseItemPS();
    RunOnce(onAnimCompleteAction_);
}

void UICharSpritePanel::OnHit() {
    // Completing leads to OnAnimationEnd, which clears starAnimation_, so the next tap takes the
    // other branch.
    if (starAnimation_)
        starAnimation_->Complete();
    else
        LayerControl->ClosePage(this);
}

void UICharSpritePanel::mClose() {
    Panel[CharSpritePanel::Character].SetSprite(nullptr);
    ShowPanel(false);
    RunOnce(onExitAction_);
}

void UICharSpritePanel::ForceQuit() {
    if (starAnimation_) starAnimation_->Stop();
    delayShowSkip_.Stop();
    // Both callbacks go before mClose, which would otherwise run the exit action as if the player
    // had left.
    onExitAction_ = onAnimCompleteAction_ = nullptr;
    mClose();
}

}  // namespace sorvane
