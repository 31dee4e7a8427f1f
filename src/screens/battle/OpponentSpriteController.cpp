/*
 * Plays the opponent's entry, exit, dodge and reactions as named clips, and keeps a trail of
 * ghosts behind the figure. Entry, exit and reactions share one clip player, Body, so isEntering_
 * records whether what plays there is the entry. Damage and recovery go through React, which
 * leaves a running entry alone; the dodge has a player of its own.
 */
#include "screens/battle/OpponentSpriteController.h"

#include "assets/SpriteMaster.h"
#include "assets/UISoundPlayer.h"
#include "engine/ClipPlayer.h"
#include "engine/Image.h"
#include "engine/Particles.h"
#include "engine/SceneObject.h"
#include "engine/UIElement.h"
#include "layouts/Battle/Battle.h"
#include "model/BattleSFX.h"
#include "screens/battle/BattleFxModule.h"
#include "screens/battle/BattleSceneUI.h"
#include "screens/battle/DamageDisplay.h"
#include "screens/battle/SpriteGhost.h"

namespace sorvane {

using layouts::Battle::Battle;

UIElement& OpponentSpriteController::Parts() const { return *Object().Get<UIElement>(); }

void OpponentSpriteController::OnCreated() {
    Instance = *this;
    // The other methods use Ghost without a check, so this has to run before them.
    Ghost = Parts()[Battle::Ghosts].Object().Add<SpriteGhost>();
    Ghost->Follow(Parts()[Battle::Figure]);
    Ghost->SetOn(false);
}

void OpponentSpriteController::LoadOpponentCharacterSprite(int spriteID) {
    Image& sprite = Parts()[Battle::Figure];
    sprite.SetDrawn(true);
    // The picture may arrive after this controller is gone, hence the Ref. The trail is turned on
    // only if the figure then has a sprite.
    SpriteMaster::GetCharacterSprite(sprite, spriteID, CharSpriteType::Full, [self = Ref(*this)] {
        if (self) self->Ghost->SetOn(self->Parts()[Battle::Figure].Sprite());
    });
}

void OpponentSpriteController::OpponentStageEntry(Done onEnd) {
    Parts()[Battle::Body].Play("OpponentOnStage");
    Ghost->Reinit();  // the trail begins where he comes from, not where he will stand
    isEntering_ = true;
    Parts()[Battle::EntrySparks].Play();
    // The battle goes on after a fixed two seconds, whether or not the clip has ended by then.
    RunLater(2, std::move(onEnd));
}

void OpponentSpriteController::OpponentDeathVanishAnim(Done onEnd) {
    UISoundPlayer::PlayBattleSFX(BattleSFX::StageRetreat);
    Parts()[Battle::DeathSparks].Play();
    if (BattleSceneUI::Instance) BattleSceneUI::Instance->OpponentInfoPanelExit();
    Ghost->SetOn(false);
    isEntering_ = false;
    Parts()[Battle::Body].Play("OpponentDeath");
    RunLater(2, std::move(onEnd));
}

// Both halves are needed: the flag outlives the clip, and Body also plays clips that are no entry.
bool OpponentSpriteController::IsEntering() const { return isEntering_ && Parts()[Battle::Body].IsPlaying(); }

void OpponentSpriteController::React(const char* clip) {
    // The answer is stored so that a finished entry is forgotten. If the flag stayed set, the
    // reaction started below would itself pass for an entry, and a second blow during it would be
    // ignored.
    isEntering_ = IsEntering();
    if (!isEntering_) Parts()[Battle::Body].Play(clip);
}

void OpponentSpriteController::ForceDamageAnim() { React("SpriteDamage1"); }

void OpponentSpriteController::PlayDodge() {
    ClipPlayer& dodge = Parts()[Battle::Dodge];
    // A dodge during a dodge is dropped and doesn't switch sides, so the sides alternate over the
    // dodges that are really played.
    if (dodge.IsPlaying()) return;
    dodge.Play(DodgeLeft ? "DodgeLeft" : "DodgeRight");
    DodgeLeft = !DodgeLeft;
}

void OpponentSpriteController::PlayHPMPChange(float valueChange, DamageType damageType, bool forceDamage) {
    if (damageType == DamageType::HideNumberPopup) return;
    const bool isMana = damageType == DamageType::ManaChange || damageType == DamageType::ManaRecovery;
    // A loss of 30 plays the damage clip, but as ManaChange it only shows the number, unless
    // damage is forced. A gain of 10 plays one of the recovery clips. Zero moves nothing, yet the
    // number is still passed on.
    if (forceDamage || (valueChange < 0 && damageType != DamageType::ManaChange))
        ForceDamageAnim();
    else if (valueChange > 0)
        React(isMana ? "OpponentMPRecovery" : "OpponentHPRecovery");
    if (BattleFxModule::Instance) BattleFxModule::Instance->GetDisplayDisplay(true).SetDamageDisplay(valueChange, damageType, 1);
}

void OpponentSpriteController::ClearSpriteGhost() { Ghost->SetOn(false); }

void OpponentSpriteController::ClearSprite() {
    ClearSpriteGhost();
    // The order is withdrawn so that a picture still on its way doesn't turn the ghost on again
    // after the figure was cleared.
    SpriteMaster::CancelOrder(Parts()[Battle::Figure].Object().InstanceId());
    Parts()[Battle::Figure].SetDrawn(false);
}

void OpponentTeammate::Deploy() {
    const UIElement& parts = *Object().Get<UIElement>();
    for (const Ref<Particles>& sparks : parts.Particles.All()) sparks->Play();
    for (const Ref<ClipPlayer>& moves : parts.Animations.All()) moves->Play("OpponentTeammateDeploy");
}

}  // namespace sorvane
