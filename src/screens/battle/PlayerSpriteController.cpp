/*
 * Fades the player's figure and a dimmed stage in and out together, and plays the figure's entry,
 * damage and exit clips. ToggleDimPanel drives both fades, and the counter fade_ lets only the
 * latest of them decide what stays visible. Leaving shrinks the figure and moves it aside, so each
 * new motion first calls ResetSprite to undo that.
 */
#include "screens/battle/PlayerSpriteController.h"

#include "assets/SpriteMaster.h"
#include "assets/UISoundPlayer.h"
#include "engine/ClipPlayer.h"
#include "engine/Image.h"
#include "engine/Particles.h"
#include "engine/SceneObject.h"
#include "engine/Sequence.h"
#include "engine/UIElement.h"
#include "layouts/Battle/Battle.h"
#include "model/BattleSFX.h"

namespace sorvane {

using layouts::Battle::Battle;

namespace {

constexpr float DimPanelMaxAlpha = 0.6f, ShrinkScale = 0.6f, ShrinkTime = 0.5f, kFade = 1.5f;
constexpr Vector2 kShrunken{-345, -307};  // from the middle of the stage

}  // namespace

UIElement& PlayerSpriteController::Parts() const { return *Object().Get<UIElement>(); }

void PlayerSpriteController::OnCreated() {
    Instance = *this;
    ResetPanel();
}

void PlayerSpriteController::ResetPanel() {
    // This makes a running fade outdated. Without it, a fade-in that ends later would show both
    // parts again.
    ++fade_;
    Parts()[Battle::Dim].Object().SetShown(false);
    Parts()[Battle::FigurePlace].SetShown(false);
}

void PlayerSpriteController::ToggleDimPanel(bool toggleOn, Done onEnd) {
    Image& dim = Parts()[Battle::Dim];
    // There is nothing to fade, but onEnd still has to run, or whoever waits for it would stay
    // stuck.
    if (!toggleOn && !dim.Object().Shown()) return Run(std::move(onEnd));
    dim.SetAlpha(toggleOn ? 0 : DimPanelMaxAlpha);
    dim.Object().SetShown(true);
    // Each fade remembers its own number. If fade 1 turns the panel on and fade 2 turns it off
    // before 1 has ended, the end of 1 finds 2 in fade_ and leaves the visibility alone. Its onEnd
    // runs all the same.
    StartTween(FadeTo(dim, toggleOn ? DimPanelMaxAlpha : 0, kFade)).OnComplete([=, this, fade = ++fade_] {
        if (fade == fade_) {
            Parts()[Battle::Dim].Object().SetShown(toggleOn);
            Parts()[Battle::FigurePlace].SetShown(toggleOn);
        }
        Run(onEnd);
    });
    ToggleSprite(toggleOn);
}

void PlayerSpriteController::ToggleSprite(bool toggleOn) {
    ResetSprite();
    Image& sprite = Parts()[Battle::Figure];
    if (toggleOn) sprite.SetAlpha(0);
    StartTween(FadeTo(sprite, toggleOn ? 1 : 0, kFade));
    if (toggleOn) return;
    SceneObject& figure = Parts()[Battle::FigurePlace];
    // Shrinking and moving take 0.5 seconds of the 1.5 that the fade lasts, so the figure spends
    // the last second fading in its final place.
    StartTween(ScaleTo(figure, ShrinkScale, ShrinkTime));
    StartTween(MoveAnchoredTo(figure, kShrunken, ShrinkTime));
}

void PlayerSpriteController::ResetSprite() {
    SceneObject& figure = Parts()[Battle::FigurePlace];
    // Tweens stop before the values are set; a shrink still running would overwrite them at its
    // next step.
    figure.StopTweens();
    figure.SetAnchoredPosition({});
    figure.SetScale(1);
    // The end of a fade-out hides this place, so the damage and exit clips would otherwise play
    // unseen.
    figure.SetShown(true);
}

void PlayerSpriteController::SetPlayerSprite(int playerSpriteID) {
    SpriteMaster::GetCharacterSprite(Parts()[Battle::Figure], playerSpriteID, CharSpriteType::Full);
}

void PlayerSpriteController::PlayerStageEntryAnim(int playerSpriteID, Done onEnd) {
    SetPlayerSprite(playerSpriteID);
    Parts()[Battle::Body].Play("PlayerOnStage");
    Parts()[Battle::EntrySparks].Play();
    // With the dim panel shown, onEnd comes after about 3 seconds: 1.5 of waiting and 1.5 of
    // fading. If it is hidden by then, onEnd comes right after the wait.
    RunLater(1.5f, [this, onEnd] { ToggleDimPanel(false, onEnd); });
}

void PlayerSpriteController::PlayerSpriteDamageAnim() {
    ResetSprite();
    Parts()[Battle::Body].Play("PlayerSpriteDamage");
}

void PlayerSpriteController::PlayerVanishAnim(Done onEnd) {
    ResetSprite();
    Parts()[Battle::DeathSparks].Play();
    Parts()[Battle::Body].Play("PlayerDeathVanish");
    UISoundPlayer::PlayBattleSFX(BattleSFX::StageRetreat);
    RunLater(2, std::move(onEnd));
}

}  // namespace sorvane
