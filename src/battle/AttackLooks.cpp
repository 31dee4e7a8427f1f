/*
 * Maps an attack to its sound and its hit picture without keeping any state. GetHitFx builds on
 * GetCombatStyleSFX, so the variants of a weapon's animation share one picture, and it falls back
 * to GetPlainHitFx for animations that belong to no weapon.
 */
#include "battle/AttackLooks.h"

#include "foundation/UnseededRandom.h"

namespace sorvane {

BattleSFX GetCombatStyleSFX(AvatarAnimationID type) {
    // Animations are numbered in bands of 100 by weapon, as the sounds are.
    const int weapon = static_cast<int>(type) / 100, variant = static_cast<int>(type) % 100;
    const int variants = type == AvatarAnimationID::Matchete4 || type == AvatarAnimationID::Chi4 ? 4 : 3;
    // 302 is weapon 3, variant 2, and gives 300, the bare weapon value from which UISoundPlayer
    // picks a variant. 300 has variant 0 and gives None.
    if (weapon < 1 || weapon > 11 || variant < 1 || variant > variants) return BattleSFX::None;
    return static_cast<BattleSFX>(weapon * 100);
}

BattleSFX GetOnHitSFX(CombatStyle style, bool isCritHit) {
    // A critical hit is decided before the style, so it sounds even for styles that otherwise give
    // None.
    if (isCritHit) return BattleSFX::HitCrit;
    switch (style) {
        case CombatStyle::HandToHand:
        case CombatStyle::FingerClaw:
        case CombatStyle::KickBox:
        case CombatStyle::Chi:
        case CombatStyle::MeleeTypes: return BattleSFX::HitMelee;
        case CombatStyle::Blade:
        case CombatStyle::Polearm:
        case CombatStyle::Shuriken:
        case CombatStyle::WeaponTypes: return BattleSFX::HitWeapon;
        default: return BattleSFX::None;
    }
}

BattleFxEnum GetHitFx(AvatarAnimationID iD, UnseededRandom& unseeded) {
    switch (GetCombatStyleSFX(iD)) {
        case BattleSFX::Sword: return BattleFxEnum::punch1;
        case BattleSFX::Matchete: return BattleFxEnum::slash2;
        case BattleSFX::Spear: return BattleFxEnum::hitouter1;
        case BattleSFX::Staff: return BattleFxEnum::hitblue3;
        case BattleSFX::Fist: return BattleFxEnum::hitred3;
        case BattleSFX::Palm: return BattleFxEnum::Palm1;
        case BattleSFX::Finger: return BattleFxEnum::hityellow1;
        case BattleSFX::Claw: return BattleFxEnum::scratch1;
        case BattleSFX::Kick: return BattleFxEnum::Fist1_1;
        case BattleSFX::Chi: return BattleFxEnum::Palm2;
        case BattleSFX::Shuriken: return BattleFxEnum::hitline2;
        // Only this path takes a draw from unseeded; the weapons' pictures are fixed.
        default: return GetPlainHitFx(unseeded);
    }
}

BattleFxEnum GetPlainHitFx(UnseededRandom& unseeded) {
    return unseeded.Next(0, 2) == 0 ? BattleFxEnum::hitwhite1 : BattleFxEnum::hitwhite2;
}

}  // namespace sorvane
