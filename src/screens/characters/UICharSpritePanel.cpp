#include "screens/characters/UICharSpritePanel.h"

#include "assets/SpriteMaster.h"
#include "assets/UISound.h"
#include "engine/Sequence.h"
#include "engine/Tween.h"
#include "ui/TouchParticle.h"
#include "ui/UIFunctionSteps.h"
#include "ui/Widgets.h"

namespace sorvane {

namespace {

// Slots of the panel.
enum : int { Flare, Character };

constexpr float kDelaySkipTime = 1, kFadeTime = 0.5f, kStarTime = 0.3f, kStarInterval = 0.02f;

}  // namespace

void UICharSpritePanel::OnSceneLoad() {
    Layer = UILayer::UICommon;
    Panel->SetOnClickAction([this](UIElement&) { OnHit(); });
}

void UICharSpritePanel::StartCharSpritePanel(int SpriteID, int StarCount, Done ExitAction, Done AnimCompleteAction,
                                             bool EnableExitOnComplete) {
    AllowHit(false);
    onExitAction_ = std::move(ExitAction);
    onAnimCompleteAction_ = std::move(AnimCompleteAction);
    enableExitOnAnimComplete_ = EnableExitOnComplete;
    Image &character = Panel->Images[Character], &flare = Panel->Images[Flare];
    SpriteMaster::GetCharacterSprite(character, SpriteID, CharSpriteType::Full);
    ShowPanel(true);
    LayerControl->OpenPopUpPage(*this);
    delayShowSkip_ = StartTask(DelayShowSkip());

    for (int i = 0; i < Panel->SubLists[0].Count(); ++i) Panel->SubLists[0][i].Object().SetShown(i < StarCount);
    flare.Object().SetScale(0);
    character.SetColor({1, 1, 1, 0});
    StartTween(FadeTo(character, 1, kFadeTime));
    if (starAnimation_) starAnimation_->Stop();
    starAnimation_ = StartSequence();
    UIFunction::SetUpgradeStarPanelAnim(*starAnimation_, *Panel, StarCount, kStarTime, kStarInterval, {}, UISound::StarFinal,
                                        UISound::StarRegular);
    starAnimation_->Join(ScaleTo(flare.Object(), 1, kFadeTime)).OnComplete([this] { OnAnimationEnd(); });
}

void UICharSpritePanel::StartCharSpritePanel_GachaNew(const std::string&, int SpriteID, int StarCount, Done ExitAction,
                                                      Done AnimCompleteAction, bool EnableExitOnComplete) {
    StartCharSpritePanel(SpriteID, StarCount, std::move(ExitAction), std::move(AnimCompleteAction), EnableExitOnComplete);
}

Task UICharSpritePanel::DelayShowSkip() {
    co_await Seconds(kDelaySkipTime);
    AllowHit(true);
}

void UICharSpritePanel::AllowHit(bool allowed) {
    delayShowSkip_.Stop();
    Panel->GameObjects[0].SetShown(allowed);
    Panel->Buttons[0].SetInteractable(allowed);
}

void UICharSpritePanel::OnAnimationEnd() {
    starAnimation_ = nullptr;
    AllowHit(true);
    TouchParticle::PlayUseItemPS();
    RunOnce(onAnimCompleteAction_);
    if (enableExitOnAnimComplete_) EnableExit();
}

void UICharSpritePanel::OnHit() {
    if (starAnimation_)
        starAnimation_->Complete();
    else
        LayerControl->ClosePage(this);
}

void UICharSpritePanel::mClose() {
    Panel->Images[Character].SetSprite(nullptr);
    ShowPanel(false);
    RunOnce(onExitAction_);
}

void UICharSpritePanel::ForceQuit() {
    if (starAnimation_) starAnimation_->Stop();
    delayShowSkip_.Stop();
    onExitAction_ = onAnimCompleteAction_ = nullptr;
    mClose();
}

}  // namespace sorvane
