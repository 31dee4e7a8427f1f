/*
 * Derives the figures a character shows and fights with from its stored parts: a base value, a
 * lasting add-on and a temporary change. The Current getters add up the parts that apply, and the
 * GuildMode getters leave the temporary change out. Sums are held within the limits from
 * GameValues, except that the indices at the end pass through ShownIndex. Nothing is cached, so a
 * changed field shows at the next call, and only InitStatistics writes to the character.
 */
#include "model/CharData.h"

#include "foundation/Rounding.h"
#include "model/CharDataRaw.h"
#include "model/GameValues.h"

namespace sorvane {

using namespace GameValues;

// Copies just the six running totals and leaves every other field alone. It assigns rather than
// adds, so a second call with the same raw data changes nothing, but totals gathered in between
// would be lost.
void CharData::InitStatistics(const CharDataRaw& raw) {
    TotalCashGain = raw.TotalCashGain;
    TotalCashUsed = raw.TotalCashUsed;
    TotalExpGain = raw.TotalExpGain;
    TotalExpUsed = raw.TotalExpUsed;
    TotalPerformanceGain = raw.TotalPerformanceGain;
    TotalPerformanceLoss = raw.TotalPerformanceLoss;
}

// The limit applies to the whole sum, not to its parts, and the getters below follow the same
// pattern. With a maximum of 100, 90 + 20 - 15 gives 95; limiting before the temporary change
// would give 85. The stored fields may therefore lie outside the range while the result doesn't.
int CharData::StrengthCurrent() const { return Clamp(Strength + AddOnStrength + TempStrength, StrengthMin, StrengthMax); }
int CharData::ConstitutionCurrent() const {
    return Clamp(Constitution + AddOnConstitution + TempConstitution, ConstitutionMin, ConstitutionMax);
}
int CharData::DexerityCurrent() const { return Clamp(Dexerity + AddOnDexerity + TempDexerity, DexerityMin, DexerityMax); }
int CharData::InsightCurrent() const { return Clamp(Insight + AddOnInsight + TempInsight, InsightMin, InsightMax); }
int CharData::FortuneCurrent() const { return Clamp(Fortune + AddOnFortune + TempFortune, FortuneMin, FortuneMax); }
// The base can carry a fraction, which is dropped here but stays in the field: 100.7 with an
// add-on of 5 gives 100 + 5 = 105. The two mana getters below do the same.
int CharData::HPMaxCurrent() const { return Clamp(FloorToInt(HPMax) + AddOnHPMax + TempHPMax, HPCapMin, HPCapMax); }
int CharData::ManaMaxCurrent() const { return Clamp(FloorToInt(ManaMax) + AddOnManaMax + TempManaMax, ManaCapMin, ManaCapMax); }
// Held to its own limits only; it isn't compared with ManaMaxCurrent, so a caller that needs it to
// stay within the maximum must check that itself.
int CharData::StartManaCurrent() const { return Clamp(FloorToInt(ManaStart) + AddOnStartMana + TempStartMana, StartManaMin, StartManaMax); }
// Adds only the attack fields. Strength has no part in this sum, and likewise none of the combat
// values below draws on the five attributes here.
int CharData::AttackCurrent() const { return Clamp(Attack + AddOnAttack + TempAttack, AttackBaseMin, AttackBaseMax); }
int CharData::EvasionCurrent() const { return Clamp(Evasion + AddOnEvasion + TempEvasion, EvasionBaseMin, EvasionBaseMax); }
int CharData::AccuracyCurrent() const { return Clamp(Accuracy + AddOnAccuracy + TempAccuracy, AccuracyBaseMin, AccuracyBaseMax); }
int CharData::InitiativeCurrent() const {
    return Clamp(Initiative + AddOnInitiative + TempInitiative, InitiativeBaseMin, InitiativeBaseMax);
}
int CharData::MeleeDefenceCurrent() const {
    return Clamp(MeleeDefence + AddOnMeleeDefence + TempMeleeDefence, MeleeDefenceMin, MeleeDefenceMax);
}
int CharData::WeaponDefenceCurrent() const {
    return Clamp(WeaponDefence + AddOnWeaponDefence + TempWeaponDefence, WeaponDefenceMin, WeaponDefenceMax);
}
int CharData::CritDamageModCurrent() const {
    return Clamp(CritDamageMod + AddOnCritDamageMod + TempCritDamageMod, CritDamageModMin, CritDamageModMax);
}
int CharData::DamageReductionCurrent() const {
    return Clamp(DamageReduction + AddOnDamageReduction + TempDamageReduction, DamageReductionMin, DamageReductionMax);
}

// The guild mode value can't be had by subtracting the temporary change from the current one,
// because the limit may have cut the sum. With a maximum of 100, a lasting 95 and a temporary 20
// show as 100, and 100 - 20 would give 80 instead of 95.
int CharData::StrengthGuildMode() const { return Clamp(Strength + AddOnStrength, StrengthMin, StrengthMax); }
int CharData::ConstitutionGuildMode() const { return Clamp(Constitution + AddOnConstitution, ConstitutionMin, ConstitutionMax); }
int CharData::DexerityGuildMode() const { return Clamp(Dexerity + AddOnDexerity, DexerityMin, DexerityMax); }
int CharData::InsightGuildMode() const { return Clamp(Insight + AddOnInsight, InsightMin, InsightMax); }
int CharData::FortuneGuildMode() const { return Clamp(Fortune + AddOnFortune, FortuneMin, FortuneMax); }
int CharData::HPMaxGuildMode() const { return Clamp(FloorToInt(HPMax) + AddOnHPMax, HPCapMin, HPCapMax); }
int CharData::ManaMaxGuildMode() const { return Clamp(FloorToInt(ManaMax) + AddOnManaMax, ManaCapMin, ManaCapMax); }
int CharData::StartManaGuildMode() const { return Clamp(FloorToInt(ManaStart) + AddOnStartMana, StartManaMin, StartManaMax); }
int CharData::AttackGuildMode() const { return Clamp(Attack + AddOnAttack, AttackBaseMin, AttackBaseMax); }
int CharData::EvasionGuildMode() const { return Clamp(Evasion + AddOnEvasion, EvasionBaseMin, EvasionBaseMax); }
int CharData::AccuracyGuildMode() const { return Clamp(Accuracy + AddOnAccuracy, AccuracyBaseMin, AccuracyBaseMax); }
int CharData::InitiativeGuildMode() const { return Clamp(Initiative + AddOnInitiative, InitiativeBaseMin, InitiativeBaseMax); }
int CharData::MeleeDefenceGuildMode() const { return Clamp(MeleeDefence + AddOnMeleeDefence, MeleeDefenceMin, MeleeDefenceMax); }
int CharData::WeaponDefenceGuildMode() const { return Clamp(WeaponDefence + AddOnWeaponDefence, WeaponDefenceMin, WeaponDefenceMax); }
int CharData::CritDamageModGuildMode() const { return Clamp(CritDamageMod + AddOnCritDamageMod, CritDamageModMin, CritDamageModMax); }
int CharData::DamageReductionGuildMode() const {
    return Clamp(DamageReduction + AddOnDamageReduction, DamageReductionMin, DamageReductionMax);
}

// The abilities have no add-on part, and their lower limit is a plain 0: 3 with a temporary -5
// gives 0.
int CharData::SmartnessCurrent() const { return Clamp(Smartness + TempSmartness, 0, SmartnessMax); }
int CharData::LogicCurrent() const { return Clamp(Logic + TempLogic, 0, LogicMax); }
int CharData::CreativityCurrent() const { return Clamp(Creativity + TempCreativity, 0, CreativityMax); }
int CharData::SolvingCurrent() const { return Clamp(Solving + TempSolving, 0, SolvingMax); }
int CharData::CommunicationsCurrent() const { return Clamp(Communications + TempCommunications, 0, CommunicationMax); }
int CharData::CharismaCurrent() const { return Clamp(Charisma + TempCharisma, 0, CharismaMax); }
int CharData::FrugalityCurrent() const { return Clamp(Frugality + TempFrugality, 0, FrugalityMax); }
int CharData::CombatLoreCurrent() const { return Clamp(CombatLore + TempCombatLore, 0, CombatLoreMax); }
int CharData::HardinessCurrent() const { return Clamp(Hardiness + TempHardiness, 0, HardinessMax); }
int CharData::HealthCareCurrent() const { return Clamp(HealthCare + TempHealthCare, 0, HealthCareMax); }
int CharData::JobHopperCurrent() const { return Clamp(JobHopper + TempJobHopper, 0, JobHopperMax); }

// Sums the limited values, so an ability pushed below zero doesn't lower the others: 3 - 5 counts
// as 0, and with a 4 beside it the total is 4, not 2. A new ability has to be added here too, or
// it won't be counted.
int CharData::AbilityUsageCurrent() const {
    return SmartnessCurrent() + LogicCurrent() + CreativityCurrent() + SolvingCurrent() + CommunicationsCurrent() + CharismaCurrent() +
           FrugalityCurrent() + CombatLoreCurrent() + HardinessCurrent() + HealthCareCurrent() + JobHopperCurrent();
}

// The temporary change is added before the call, so ShownIndex gets one combined number along with
// the lock and the cap: 60 and a temporary 15 arrive as 75. The sum isn't limited here, so keeping
// it in range is left to ShownIndex.
int CharData::CurrentMood() const { return ShownIndex(MoodIndexLock, MoodIndex + TempMoodIndex, MoodIndexCap); }
int CharData::CurrentSpirit() const { return ShownIndex(SpiritIndexLock, SpiritIndex + TempSpiritIndex, SpiritIndexCap); }
int CharData::CurrentEncounter() const { return ShownIndex(EncounterIndexLock, EncounterIndex + TempEncounterIndex, EncounterIndexCap); }
int CharData::CurrentHealth() const { return ShownIndex(HealthIndexLock, HealthIndex + TempHealthIndex, HealthIndexCap); }
// The evaluation alone takes no temporary change.
int CharData::CurrentEvaluation() const { return ShownIndex(EvaluationIndexLock, EvaluationIndex, EvaluationIndexCap); }

}  // namespace sorvane
