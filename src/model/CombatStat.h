#pragma once

#include "foundation/Enumeration.h"

namespace sorvane {

// A value of a fighter, as tables and effects name it.
SORVANE_ENUM(CombatStat, None = 0, Health = 1, HealthCurrent = 2, Mana = 3, ManaCurrent = 4, DamageReductionBase = 5,
             DamageReductionCurrent = 6, AttackBase = 10, AttackCurrent = 11, AccuracyBase = 12, AccuracyCurrent = 13, EvasionBase = 14,
             EvasionCurrent = 15, CritDamageModBase = 16, CritDamageModCurrent = 17, Initiative = 18, MeleeDefenceBase = 19,
             MeleeDefenceCurrent = 20, WeaponDefenceBase = 21, WeaponDefenceCurrent = 22, LuckyAccuracy = 23, LuckyEvasion = 24,
             LuckyCritRate = 25, InitiativeCurrent = 26, Strength = 101, Constitution = 102, Dexerity = 103, Insight = 104, Fortune = 105,
             HealthLossCurrent = 201, ManaLossCurrent = 202, DefenceBase = 1001, DefenceCurrent = 1002, ManaStart = 1003)

}  // namespace sorvane
