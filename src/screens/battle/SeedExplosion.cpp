/*
 * Puts one character's picture on all images of a banner and lets an animator bring it in and out.
 * The banner is shown at the start, and the outro only triggers the exit; it is hidden when OnCall
 * receives the name of the end operation.
 */
#include "screens/battle/SeedExplosion.h"

#include "assets/SpriteMaster.h"
#include "engine/Animator.h"
#include "engine/Image.h"
#include "engine/SceneObject.h"
#include "engine/UIElement.h"
#include "foundation/Log.h"

namespace sorvane {

void SeedExplosion::OnCreated() {
    Instance = *this;
    ResetSeedExplosion();
}

void SeedExplosion::ResetSeedExplosion() { Object().SetShown(false); }

void SeedExplosion::StartSeedExplosion(int spriteID, int /*SkillBannerID*/) {
    LogInfo("Start Seed Explosion");
    for (const Ref<Image>& sprite : Object().Get<UIElement>()->Images.All())
        if (sprite) SpriteMaster::GetCharacterSprite(*sprite, spriteID, CharSpriteType::Full);
    Object().SetShown(true);
    if (Animator* animator = Object().Get<Animator>()) animator->Trigger("Start");
}

void SeedExplosion::SeedExplosionOutro() {
    if (!Object().Shown()) return LogInfo("Seed Explosion is already inactive");
    // Without an animator there is no exit to wait for, so the banner is hidden at once.
    if (Animator* animator = Object().Get<Animator>())
        animator->Trigger("Exit");
    else
        OnSeedExplosionEnd();
}

bool SeedExplosion::OnCall(std::string_view operation, int) {
    if (operation != "OnSeedExplosionEnd") return false;
    OnSeedExplosionEnd();
    return true;
}

}  // namespace sorvane
