#pragma once

#include "foundation/Enumeration.h"

namespace sorvane {

// The code of a reward in the tables.
SORVANE_ENUM(GameRewardType, None = 0, MoodIndex = 1, SpiritIndex = 2, EncounterIndex = 3, EvaluationIndex = 4, HealthIndex = 5,
             Strength = 11, Constitution = 12, Dexerity = 13, Insight = 14, Fortune = 15, AllFive = 16, Cash = 101, Exp = 102,
             Performance = 103, Veterancy = 104, JobRank = 105, AccuracyBase = 201, AttackBase = 202, DamageReduction = 203,
             CritDamageMod = 204, Evasion = 205, MeleeDefence = 206, WeaponDefence = 207, Initiative = 208, HealthMax = 301, ManaMax = 302,
             StartMana = 303, Smartness = 401, Logic = 402, Creativity = 403, Solving = 404, Communications = 405, Charisma = 406,
             Frugality = 407, CombatLore = 408, Hardiness = 409, HealthAwareness = 410, JobHopper = 411, FoundationTechLevel = 601,
             InnerStrengthLevel = 602, SpecialStrikeLevel = 603, Homeequipiement = 605, Accessory = 607, Expense = 608, StatusEffect = 609,
             UnlockKey = 610, Affection = 611, UnlockKeySet = 612, AbilityCapacity = 1001, FoundationCapacity = 1002,
             SpecialtyCapacity = 1003, SpecialStrikeCapacity = 1004, InnerStrengthCapacity = 1005, HomeItemsCapacity = 1006,
             ActiveSStrikeSlot = 1007, TempStrength = 1011, TempDexerity = 1012, TempConstitution = 1013, TempInsight = 1014,
             TempFortune = 1015, TempHpMax = 1101, TempManaMax = 1102, TempAttack = 1103, TempInitiative = 1104, TempEvasion = 1105,
             TempAccuracy = 1106, TempMeleeDef = 1107, TempWeaponDef = 1108, TempCritMod = 1109, TempManaStart = 1110,
             TempDamageReduction = 1111, UnvielAllRegionEvents = 2001, ClearExpense = 2002, PromptInAppReview = 9001,
             GreateStatusNote = 9002)

}  // namespace sorvane
