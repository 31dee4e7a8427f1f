#include "battle/BattleModule.h"

// Building fighters: everything about them that holds for the whole battle.

namespace sorvane {

namespace {

// A battleground's bonus names one style, or 99 or 100 for all unarmed or armed ones.
bool IsStyleMet(int requirement, CombatStyle style) {
    if (requirement == static_cast<int>(CombatStyle::MeleeTypes)) return style >= CombatStyle::HandToHand && style <= CombatStyle::KickBox;
    if (requirement == static_cast<int>(CombatStyle::WeaponTypes)) return style >= CombatStyle::Blade && style <= CombatStyle::Shuriken;
    return requirement != 0 && requirement == static_cast<int>(style);
}

}  // namespace

void BattleModule::OnSStrikeBGEffect(CombatStyle strikeStyle, InstanceAttackModifiers& modifiers) const {
    if (!CurrentBattleGround) return;
    for (const ArenaEffectData& effect : CurrentBattleGround->ArenaEffects) {
        if (!IsStyleMet(effect.RequirementValue, strikeStyle)) continue;
        if (effect.Type == ArenaEffectType::CombatStyleDamageMod) modifiers.UniversalDamageMod += effect.ModValue / 100.0f;
        if (effect.Type == ArenaEffectType::CombatStyleAccuracyMod) modifiers.LuckyAccMod += effect.ModValue;
    }
}

}  // namespace sorvane
