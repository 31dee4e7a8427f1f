#include "screens/battle/PlayerSpriteController.h"

#include "assets/SpriteMaster.h"
#include "assets/UISoundPlayer.h"
#include "engine/ClipPlayer.h"
#include "engine/Image.h"
#include "engine/Particles.h"
#include "engine/SceneObject.h"
#include "engine/Sequence.h"
#include "engine/UIElement.h"
#include "model/BattleSFX.h"

namespace sorvane {

namespace {

enum Picture { DimPanel, Figure };
enum Sparks { OnStage, DeathSmoke };

constexpr float DimPanelMaxAlpha = 0.6f, ShrinkScale = 0.6f, ShrinkTime = 0.5f, kFade = 1.5f;
constexpr Vector2 kShrunken{-345, -307};  // from the middle of the stage

}  // namespace

UIElement& PlayerSpriteController::Parts() const { return *Object().Get<UIElement>(); }

void PlayerSpriteController::OnCreated() {
    Instance = *this;
    ResetPanel();
}

void PlayerSpriteController::ResetPanel() {
    ++fade_;
    Parts().Images[DimPanel].Object().SetShown(false);
    Parts().RectTrans[0].SetShown(false);
}

void PlayerSpriteController::ToggleDimPanel(bool ToggleOn, Done OnEnd) {
    Image& dim = Parts().Images[DimPanel];
    if (!ToggleOn && !dim.Object().Shown()) return Run(std::move(OnEnd));
    dim.SetAlpha(ToggleOn ? 0 : DimPanelMaxAlpha);
    dim.Object().SetShown(true);
    StartTween(FadeTo(dim, ToggleOn ? DimPanelMaxAlpha : 0, kFade)).OnComplete([=, this, fade = ++fade_] {
        if (fade == fade_) {
            Parts().Images[DimPanel].Object().SetShown(ToggleOn);
            Parts().RectTrans[0].SetShown(ToggleOn);
        }
        Run(OnEnd);
    });
    ToggleSprite(ToggleOn);
}

void PlayerSpriteController::ToggleSprite(bool ToggleOn) {
    ResetSprite();
    Image& sprite = Parts().Images[Figure];
    if (ToggleOn) sprite.SetAlpha(0);
    StartTween(FadeTo(sprite, ToggleOn ? 1 : 0, kFade));
    if (ToggleOn) return;
    SceneObject& figure = Parts().RectTrans[0];
    StartTween(ScaleTo(figure, ShrinkScale, ShrinkTime));
    StartTween(MoveAnchoredTo(figure, kShrunken, ShrinkTime));
}

void PlayerSpriteController::ResetSprite() {
    SceneObject& figure = Parts().RectTrans[0];
    figure.StopTweens();
    figure.SetAnchoredPosition({});
    figure.SetScale(1);
    figure.SetShown(true);
}

void PlayerSpriteController::SetPlayerSprite(int PlayerSpriteID) {
    SpriteMaster::GetCharacterSprite(Parts().Images[Figure], PlayerSpriteID, CharSpriteType::Full);
}

void PlayerSpriteController::PlayerStageEntryAnim(int PlayerSpriteID, Done OnEnd) {
    SetPlayerSprite(PlayerSpriteID);
    Parts().Animations[0].Play("PlayerOnStage");
    Parts().Particles[OnStage].Play();
    RunLater(1.5f, [this, OnEnd] { ToggleDimPanel(false, OnEnd); });
}

void PlayerSpriteController::PlayerSpriteDamageAnim() {
    ResetSprite();
    Parts().Animations[0].Play("PlayerSpriteDamage");
}

void PlayerSpriteController::PlayerVanishAnim(Done OnEnd) {
    ResetSprite();
    Parts().Particles[DeathSmoke].Play();
    Parts().Animations[0].Play("PlayerDeathVanish");
    UISoundPlayer::PlayBattleSFX(BattleSFX::StageRetreat);
    RunLater(2, std::move(OnEnd));
}

}  // namespace sorvane
