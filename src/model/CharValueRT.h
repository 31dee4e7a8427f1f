#pragma once

#include "foundation/Enumeration.h"

namespace sorvane {

// The code of a temporary change of a character: one that lasts only as long as its cause.
SORVANE_ENUM(CharValueRT, None = 0, Strength = 1, Constitution = 2, Dexerity = 3, Insight = 4, Fortune = 5, TheFive = 6, TheFiveRandom = 7,
             HPMax = 11, ManaMax = 12, ManaStart = 13, Attack = 21, Initiative = 22, Evasion = 23, Accuracy = 24, MeleeDefence = 25,
             WeaponDefence = 26, CritDamageMod = 27, DamageReduction = 28, MoodIndexLock = 101, SpiritIndexLock = 102,
             EncounterIndexLock = 103, HealthIndexLock = 104, EvaluationIndexLock = 105, LabourLock = 106, MoodIndex = 111,
             SpiritIndex = 112, EncounterIndex = 113, HealthIndex = 114, EvaluationIndex = 115, AbilityCap = 201, FoundationCap = 202,
             SpecialStrikeCap = 204, InnerStrengthCap = 205, HomeItemCap = 206, SStrikeSlot = 207, AbilityUsage = 211,
             FoundationUsage = 212, SpecialStrikeUsage = 214, InnerStrengthUsage = 215, HomeItemUsage = 216)

}  // namespace sorvane
