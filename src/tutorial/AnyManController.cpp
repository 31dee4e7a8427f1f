/*
 * Shows, moves and fades the guide. A request stores the caller's action, stops the animation that
 * still runs and hands a new one to Finish, which runs the stored action at its end.
 */
#include "tutorial/AnyManController.h"

#include "assets/SpriteMaster.h"
#include "engine/FadeGroup.h"
#include "engine/Image.h"
#include "engine/SceneObject.h"
#include "engine/Sequence.h"
#include "engine/Tween.h"

namespace sorvane {

void AnyManController::OnCreated() {
    // Later heights are reckoned from this one, so posY does not add up over several entries.
    place_ = Object().AnchoredPosition().y;
    Object().SetShown(false);
}

void AnyManController::AnyManEntry(Done nextAction, bool isJumpIn, float posY) {
    SceneObject& guide = Object();
    guide.Find<Image>()->SetSprite(SpriteMaster::GetGuideSprite(look_++));
    // Read before he is shown below. If he is here already, his alpha is left as it stands.
    const bool isHere = guide.Shown();
    guide.SetShown(true);
    onEndAction_ = std::move(nextAction);
    if (animation_) animation_->Stop();
    FadeGroup& group = *guide.Get<FadeGroup>();
    const Vector2 place{guide.AnchoredPosition().x, place_ + posY};
    // With place_ 100 and posY 50, a jump goes from -750 to 150.
    guide.SetAnchoredPosition(isJumpIn ? Vector2{place.x, place.y - 900} : place);
    if (!isHere) group.SetAlpha(isJumpIn ? 1 : 0);
    Sequence& animation = StartSequence().Append(FadeTo(group, 1, 0.3f));
    if (isJumpIn) animation.Join(MoveAnchoredTo(guide, place, 0.6f).Ease(Easing::QuadOut));
    Finish(animation, false);
}

void AnyManController::AnyManExit(Done nextAction) {
    onEndAction_ = std::move(nextAction);
    // He is gone already, so the action runs at once and the caller is not left waiting.
    if (!Object().Shown()) return RunOnce(onEndAction_);
    if (animation_) animation_->Stop();
    Finish(StartSequence().Append(FadeTo(*Object().Get<FadeGroup>(), 0, 0.2f)), true);
}

void AnyManController::Finish(Sequence& animation, bool hides) {
    animation_ = animation;
    animation.OnComplete([this, hides] {
        // Hidden before the action runs, or an entry started by it would be undone.
        if (hides) Object().SetShown(false);
        RunOnce(onEndAction_);
    });
}

}  // namespace sorvane
