/*
 * Describes a talent as a table row: its id, its cost and a list of effects, each of which pairs a
 * type with a whole number. The rules in Talents.cpp walk through that list and pick by
 * TalentEffectType which value of the character to add to, replace or unlock. The numbers of the
 * enumerators carry meaning there: the seven UnlockSpecialty types must stay consecutive and in
 * the order of the combat styles, because the style is worked out from their distance to the
 * first.
 */
#pragma once

#include <string>
#include <vector>

#include "foundation/Enumeration.h"

namespace sorvane {

// The two groups under which talents are listed.
SORVANE_ENUM(TalentType1, None = 0, Resources = 1, FiveStat = 2, BattleStat = 3, BattleAbility = 4, Ability = 5, Livelihood = 6, Assort = 7,
             Other = 8, Property = 9)
SORVANE_ENUM(TalentType2, None = 0, Property = 1, WorkExp = 2, Education = 3, Specialty = 4, Hobby = 5, Unused1 = 6, Unused2 = 7)

SORVANE_ENUM(TalentOperation, None = 0, CharCreationResource = 1, TempStat = 2, CombatStat = 3, CombatStyleBonus = 4, Ability = 5,
             ActionSuccessRateMod = 6, UnlockSpecialty = 7, BattleRewardMod = 1001, BattleCombatCharConversionOverride = 1002,
             WorkHardRewardBonus = 2001, DayConclusionMod = 2002, ExpenseMod = 2003, PermaStatusEffect = 2004, IndexCapMod = 2005)

SORVANE_ENUM(TalentEffectType, None = 0, StartMoney = 1, StartExp = 2, StartJobRank = 3, Veterancy = 4, InnateCharStatus = 5,
             Strength = 100, Constitution = 101, Dexerity = 102, Insight = 103, Fortune = 104, AllFive = 105, HealthMax = 111,
             ManaMax = 112, StartMana = 113, HealthCurrent = 114, MoodCapOverride = 121, SpiritCapOverride = 122, HealthCapOverride = 123,
             WeeklyEvalPenaltyWaiver = 131, WeeklyEncounterPenaltyWaiver = 132, PerformanceReward = 141, AttackBase = 201,
             InitiativeBase = 202, EvasionBase = 203, AccuracyBase = 204, CritDamageMod = 205, MeleeDefence = 206, WeaponDefence = 207,
             DamageReduction = 208, Smartness = 301, Logic = 302, Creativity = 303, Solving = 304, Communications = 305, Charisma = 306,
             Frugality = 307, CombatLore = 308, Hardiness = 309, HealthAwareness = 310, JobHopper = 311, DamageBonusFist = 401,
             DamageBonusFinger = 402, DamageBonusKickbox = 403, DamageBonusBlade = 404, DamageBonusPolearm = 405, DamageBonusShuriken = 406,
             DamageBonusChi = 407, UnlockSpecialtyFist = 421, UnlockSpecialtyFinger = 422, UnlockSpecialtyKickbox = 423,
             UnlockSpecialtyBlade = 424, UnlockSpecialtyPolearm = 425, UnlockSpecialtyShuriken = 426, UnlockSpecialtyChi = 427,
             SuccessRateSocialize = 501, SuccessRateSlackOff = 502, SuccessRateMeditation = 503, SuccessRateTakeLeave = 504,
             SuccessRateLeisure = 505, SuccessRateHardLabour = 511, SuccessRateClerical = 512, SuccessRateCreative = 513,
             SuccessRatePlanning = 514, SuccessRateMeetClient = 515, SuccessRateManagement = 516, RumorDiscovery = 601, ExpRewardMod = 1001,
             MoodRewardMod = 1101, EvaluationRewardMod = 1102, EncounterRewardMod = 1103, SpiritRewardMod = 1104, HealthPenaltyMod = 1105,
             MoodOverride = 2001, FamilyExpenseMod = 9001, LivingExpenseMod = 9002)

struct TalentEffect {
    // Decides which field the effect reaches and whether Value is added or put in place of the old
    // one.
    TalentEffectType Type{};
    // Read according to Type: points for stats and abilities, hundredths for reward and expense
    // modifiers, the new cap for the overrides. The weekly waivers ignore it.
    int Value = 0;
};

// A trait of a character, paid from the talent budget of its star grade.
struct Talent {
    std::string TalentName;
    int TalentID = 0;  // key
    int TalentSpriteID = 0;
    int TalentCost = 0;
    // The rules in Talents.cpp go by the type of each effect and don't read this.
    TalentOperation Operation{};
    // The type is qualified because the member hides it by taking the same name.
    sorvane::TalentType1 TalentType1{};
    sorvane::TalentType2 TalentType2{};
    std::string TalentEffectInfo;
    std::string TalentStoryInfo;
    // Effects that add up may share a type. Of two overrides for the same cap, the later one
    // stands.
    std::vector<TalentEffect> Effects;  // up to two
};

}  // namespace sorvane
