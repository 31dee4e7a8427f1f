#pragma once

#include <optional>

#include "foundation/Enumeration.h"
#include "model/DamageType.h"

namespace sorvane {

class CombatantRuntime;

// How an attack came out: the regular check first, luck may overrule it.
SORVANE_ENUM(HitEvadeType, RegularEvade = 0, RegularHit = 1, LuckyEvade = 2, LuckyHit = 3)

// One landed hit on its way through the effects of both fighters, which may change it.
struct DamageData {
    CombatantRuntime* target = nullptr;
    CombatantRuntime* attacker = nullptr;
    float HealthDamage = 0;
    float ManaDamage = 0;
    bool IsCritHit = false;
    bool IsForceEvaded = false;  // set by an effect that cancels the hit
    sorvane::DamageType DamageType{};

    // How the number of this hit is shown.
    sorvane::DamageType TextType() const { return IsCritHit ? sorvane::DamageType::CritHit : DamageType; }
};

// Whether an attack landed and no effect cancelled it: only then does its damage count.
inline bool HasHit(const std::optional<DamageData>& hit) { return hit && !hit->IsForceEvaded; }

// What arena, techniques and effects change about one attack before it hits.
struct InstanceAttackModifiers {
    float UniversalDamageMod = 0;  // share of the base damage added
    float FTDamageMod = 0;         // share added by techniques, after the universal one
    float ManaCostMod = 0;         // share of the mana cost added
    float Penetration = 0;         // points of the target's damage reduction ignored
    bool ForceHit = false;         // read by nothing
    float LuckyAccMod = 0;         // points of lucky accuracy
    float LuckyCritMod = 0;        // points of lucky crit rate
};

}  // namespace sorvane
