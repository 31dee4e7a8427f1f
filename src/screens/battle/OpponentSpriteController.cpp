#include "screens/battle/OpponentSpriteController.h"

#include "assets/SpriteMaster.h"
#include "assets/UISoundPlayer.h"
#include "engine/ClipPlayer.h"
#include "engine/Image.h"
#include "engine/Particles.h"
#include "engine/SceneObject.h"
#include "engine/UIElement.h"
#include "model/BattleSFX.h"
#include "screens/battle/BattleFxModule.h"
#include "screens/battle/BattleSceneUI.h"
#include "screens/battle/DamageDisplay.h"
#include "screens/battle/SpriteGhost.h"

namespace sorvane {

namespace {

enum Animation { Body, Dodge };
enum Sparks { OnStage, OnDeath };

}  // namespace

UIElement& OpponentSpriteController::Parts() const { return *Object().Get<UIElement>(); }

void OpponentSpriteController::OnCreated() {
    Instance = *this;
    Ghost = Parts().SubLists[0][0].Object().Add<SpriteGhost>();
    Ghost->Follow(Parts().Images[0]);
    Ghost->SetOn(false);
}

void OpponentSpriteController::LoadOpponentCharacterSprite(int SpriteID) {
    Image& sprite = Parts().Images[0];
    sprite.SetDrawn(true);
    SpriteMaster::GetCharacterSprite(sprite, SpriteID, CharSpriteType::Full, [self = Ref(*this)] {
        if (self) self->Ghost->SetOn(self->Parts().Images[0].Sprite());
    });
}

void OpponentSpriteController::OpponentStageEntry(Done OnEnd) {
    Ghost->Reinit();
    Parts().Animations[Body].Play("OpponentOnStage");
    isEntering_ = true;
    Parts().Particles[OnStage].Play();
    RunLater(2, std::move(OnEnd));
}

void OpponentSpriteController::OpponentDeathVanishAnim(Done OnEnd) {
    UISoundPlayer::PlayBattleSFX(BattleSFX::StageRetreat);
    Parts().Particles[OnDeath].Play();
    if (BattleSceneUI::Instance) BattleSceneUI::Instance->OpponentInfoPanelExit();
    Ghost->SetOn(false);
    isEntering_ = false;
    Parts().Animations[Body].Play("OpponentDeath");
    RunLater(2, std::move(OnEnd));
}

void OpponentSpriteController::React(const char* clip) {
    ClipPlayer& body = Parts().Animations[Body];
    isEntering_ = isEntering_ && body.IsPlaying();
    if (!isEntering_) body.Play(clip);
}

void OpponentSpriteController::ForceDamageAnim() { React("SpriteDamage1"); }

void OpponentSpriteController::PlayDodge() {
    ClipPlayer& dodge = Parts().Animations[Dodge];
    if (dodge.IsPlaying()) return;
    dodge.Play(DodgeLeft ? "DodgeLeft" : "DodgeRight");
    DodgeLeft = !DodgeLeft;
}

void OpponentSpriteController::PlayHPMPChange(float valueChange, DamageType damageType, bool forceDamage) {
    if (damageType == DamageType::HideNumberPopup) return;
    const bool isMana = damageType == DamageType::ManaChange || damageType == DamageType::ManaRecovery;
    if (forceDamage || (valueChange < 0 && damageType != DamageType::ManaChange))
        ForceDamageAnim();
    else if (valueChange > 0)
        React(isMana ? "OpponentMPRecovery" : "OpponentHPRecovery");
    if (BattleFxModule::Instance) BattleFxModule::Instance->GetDisplayDisplay(true).SetDamageDisplay(valueChange, damageType, 1);
}

void OpponentSpriteController::ClearSpriteGhost() { Ghost->SetOn(false); }

void OpponentSpriteController::ClearSprite() {
    ClearSpriteGhost();
    SpriteMaster::CancelOrder(Parts().Images[0].Object().InstanceId());
    Parts().Images[0].SetDrawn(false);
}

void OpponentTeammate::Deploy() {
    const UIElement& parts = *Object().Get<UIElement>();
    parts.Particles[0].Play();
    parts.Animations[0].Play("OpponentTeammateDeploy");
}

}  // namespace sorvane
