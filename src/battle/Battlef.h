#pragma once

#include <optional>

#include "battle/CombatantRuntime.h"
#include "model/AvatarAnimationID.h"

// The combat rules that every attack goes through. Their draws come from the battle's stream in the order in
// which the steps are written; that order must stay.

namespace sorvane::Battlef {

// Unarmed and armed styles; each group meets a defence of its own, and chi none.
inline bool IsMelee(CombatStyle style) { return style >= CombatStyle::HandToHand && style <= CombatStyle::KickBox; }
inline bool IsWeapon(CombatStyle style) { return style >= CombatStyle::Blade && style <= CombatStyle::Shuriken; }

// Whether an attack misses, and whether it is a critical one. Takes no draw for a Fixed attack, else 3 to 5.
HitEvadeType IsAttackEvaded(DamageType damageType, CombatantRuntime& attacker, CombatantRuntime& hitTarget, bool& critHit,
                            const InstanceAttackModifiers& instanceAttackMod);
// The part of it without luck: two draws.
bool CanHitRegularCheck(CombatantRuntime& attacker, CombatantRuntime& hitTarget, float attackerAccuracy, float targetEvasion,
                        bool& canCrit);

// How one hit of a special strike is made and shown.
struct StrikeHit {
    float DamageBase = 0;
    CombatStyle Style{};
    DamageType Type{};
    BattleFxEnum Fx{};
    AvatarAnimationID Animation{};
    float StartDelay = 0;
    std::string_view Source;  // the strike's name
};

// One hit of a special strike: check, damage, and the effects that hear of a landed hit. None when evaded. It
// changes no health: if HasHit, the caller applies the damage (ApplyHealthManaChange) and runs PostHitEvents.
std::optional<DamageData> PerformAttack(CombatantRuntime& attacker, CombatantRuntime& target, const StrikeHit& hit,
                                        const InstanceAttackModifiers& instanceAttackMod);

// Who hears of an attack: techniques first, then effects. Attacks from the board have the style None.
void OnHitEvents(CombatStyle combatStyle, CombatantRuntime& attacker, CombatantRuntime& target, DamageData& damage, BattleFxEntries& fx);
void PostHitEvents(CombatStyle combatStyle, CombatantRuntime& attacker, CombatantRuntime& target, DamageData& damage, BattleFxEntries& fx);
void AttackEvadedEvents(CombatantRuntime& attacker, CombatantRuntime& target, BattleFxEntries& fx);

// The one way in which health and mana change in battle. Returns the step to show, built on an existing one if
// given; the caller adds it to its list. Losses are credited to the actor, if any.
BattleFxEntry ApplyHealthManaChange(CombatantRuntime* actor, CombatantRuntime& target, float healthDelta, float manaDelta,
                                    DamageType damageType, BattleFxEntry existingEntry = {}, float delay = 0);
// Changes a stat by a percentage of its base. For other stats than health and mana the entry comes back as it was.
BattleFxEntry StatChangePercentage(CombatantRuntime& actor, CombatantRuntime& target, CombatStat targetStat, float changePercentage,
                                   DamageType damageType, BattleFxEntry entry = {});

// Takes the mana of a special strike.
void ApplyManaExpenditure(CombatantRuntime& attacker, float manaCostBase, const InstanceAttackModifiers& instanceAttackMod,
                          BattleFxEntries& fx);
// Deals damage back to the attacker of a hit; one draw for its own critical hit.
void ApplyReboundDamage(float damageRebound, CombatantRuntime& rebounder, const DamageData& damage, BattleFxEntries& fx);
// What damage reduction takes off: 0 or below.
float GetDamageReductionMod(float healthDamage, const CombatantRuntime& target, float penetration);

// The attacker's techniques of a style: their share of the mana cost, and their part in a coming strike.
float SStrikeManaCostMod(const CombatantRuntime& attacker, CombatStyle combatStyle);
void ProcessSStrikeFTMod(CombatantRuntime& attacker, CombatStyle combatStyle, InstanceAttackModifiers& modifiers, BattleFxEntries& fx);

// Whether a change takes a value across a threshold, a fraction of its maximum.
bool ThresholdCheckDropBelow(float valueMax, float valueStart, float valueDelta, float valueThreshold);
bool ThresholdCheckRaiseAbove(float valueMax, float valueStart, float valueDelta, float valueThreshold);

}  // namespace sorvane::Battlef
