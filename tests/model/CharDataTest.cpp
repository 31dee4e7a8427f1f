/*
 * Checks the figures a character works out from its stored fields: sums with their limits, locked
 * indices and running totals. The tests write the fields of a plain CharData and read the results
 * back through its methods, so no game tables take part. Pointers to members let one loop send the
 * same numbers through many fields and their methods. Limits are tried in one test and plain sums
 * in another, with numbers that stay inside the limits, so a failure tells which of the two is
 * wrong.
 */
#include "model/CharData.h"

#include <gtest/gtest.h>

namespace sorvane {

TEST(CharData, KeepsComputedValuesInTheirLimits) {
    CharData fresh;
    EXPECT_EQ(fresh.CurrentMood(), 50);
    EXPECT_EQ(fresh.CurrentHealth(), 99);
    EXPECT_EQ(fresh.StrengthCurrent(), 1);
    EXPECT_EQ(fresh.SStrikeSlotCount(), -1);
    EXPECT_EQ(fresh.ISReal(), 0);

    // A current value includes the temporary part and a guild value leaves it out. Strength adds
    // up to 50 + 5 + 8 = 63 and is held at 60, while its guild value is 55.
    CharData charData;
    charData.Strength = 50;
    charData.AddOnStrength = 5;
    charData.TempStrength = 8;
    // Health is raised to its lower limit of 200. Mana comes to 150.9 + 10 - 60 = 100.9 and loses
    // its fraction, which gives 100.
    charData.HPMax = 150.9f;
    charData.ManaMax = 150.9f;
    charData.AddOnManaMax = 10;
    charData.TempManaMax = -60;
    // The sum of 310 is cut to 300, and the reduction of 70 below to 66. The guild values 290 and
    // 65 lie under these limits and come out unchanged.
    charData.CritDamageMod = 290;
    charData.TempCritDamageMod = 20;
    charData.DamageReduction = 60;
    charData.AddOnDamageReduction = 5;
    charData.TempDamageReduction = 5;
    // Logic would be 105 and charisma -5, so both ends of the range from 0 to 100 are met.
    charData.Logic = 95;
    charData.TempLogic = 10;
    charData.Charisma = 5;
    charData.TempCharisma = -10;
    // The methods run while this table is being filled, so the fields above have to be set before
    // it.
    const struct {
        const char* name;
        int value, expected;
    } cases[] = {
        {"strength", charData.StrengthCurrent(), 60},
        {"strength, guild", charData.StrengthGuildMode(), 55},
        {"health", charData.HPMaxCurrent(), 200},
        {"mana", charData.ManaMaxCurrent(), 100},
        {"mana, guild", charData.ManaMaxGuildMode(), 160},
        {"critical damage", charData.CritDamageModCurrent(), 300},
        {"critical, guild", charData.CritDamageModGuildMode(), 290},
        {"reduction", charData.DamageReductionCurrent(), 66},
        {"reduction, guild", charData.DamageReductionGuildMode(), 65},
        {"logic", charData.LogicCurrent(), 100},
        {"charisma", charData.CharismaCurrent(), 0},
        {"abilities", charData.AbilityUsageCurrent(), 100},
    };
    for (const auto& c : cases) EXPECT_EQ(c.value, c.expected) << c.name;
}

TEST(CharData, AddsUpWhatBelongsTogether) {
    using C = CharData;
    const struct {
        const char* name;
        int C::*base, C::*addOn, C::*temporary;
        int (C::*current)() const;
        int (C::*inGuild)() const;
    } values[] = {
        {"strength", &C::Strength, &C::AddOnStrength, &C::TempStrength, &C::StrengthCurrent, &C::StrengthGuildMode},
        {"constitution", &C::Constitution, &C::AddOnConstitution, &C::TempConstitution, &C::ConstitutionCurrent, &C::ConstitutionGuildMode},
        {"dexterity", &C::Dexerity, &C::AddOnDexerity, &C::TempDexerity, &C::DexerityCurrent, &C::DexerityGuildMode},
        {"insight", &C::Insight, &C::AddOnInsight, &C::TempInsight, &C::InsightCurrent, &C::InsightGuildMode},
        {"fortune", &C::Fortune, &C::AddOnFortune, &C::TempFortune, &C::FortuneCurrent, &C::FortuneGuildMode},
        {"attack", &C::Attack, &C::AddOnAttack, &C::TempAttack, &C::AttackCurrent, &C::AttackGuildMode},
        {"initiative", &C::Initiative, &C::AddOnInitiative, &C::TempInitiative, &C::InitiativeCurrent, &C::InitiativeGuildMode},
        {"evasion", &C::Evasion, &C::AddOnEvasion, &C::TempEvasion, &C::EvasionCurrent, &C::EvasionGuildMode},
        {"accuracy", &C::Accuracy, &C::AddOnAccuracy, &C::TempAccuracy, &C::AccuracyCurrent, &C::AccuracyGuildMode},
        {"unarmed", &C::MeleeDefence, &C::AddOnMeleeDefence, &C::TempMeleeDefence, &C::MeleeDefenceCurrent, &C::MeleeDefenceGuildMode},
        {"armed", &C::WeaponDefence, &C::AddOnWeaponDefence, &C::TempWeaponDefence, &C::WeaponDefenceCurrent, &C::WeaponDefenceGuildMode},
    };
    for (const auto& value : values) {
        // A new object for each row keeps the other fields at their defaults, so a method that
        // reads a neighbour's field misses the sum.
        CharData charData;
        // The three parts differ, so a forgotten or swapped one shows: 30 + 4 + 7 = 41 with the
        // temporary part, 30 + 4 = 34 without it.
        charData.*value.base = 30;
        charData.*value.addOn = 4;
        charData.*value.temporary = 7;
        EXPECT_EQ((charData.*value.current)(), 41) << value.name;
        EXPECT_EQ((charData.*value.inGuild)(), 34) << value.name;
    }

    // The base of 300 is above the lower limit for health, which would otherwise hide the sum.
    CharData strong;
    strong.HPMax = strong.ManaMax = strong.ManaStart = 300;
    strong.AddOnHPMax = strong.AddOnManaMax = strong.AddOnStartMana = 40;
    strong.TempHPMax = strong.TempManaMax = strong.TempStartMana = 7;
    for (int value : {strong.HPMaxCurrent(), strong.ManaMaxCurrent(), strong.StartManaCurrent()}) EXPECT_EQ(value, 347);
    for (int value : {strong.HPMaxGuildMode(), strong.ManaMaxGuildMode(), strong.StartManaGuildMode()}) EXPECT_EQ(value, 340);

    const struct {
        int C::*base, C::*temporary;
        int (C::*current)() const;
    } abilities[] = {
        {&C::Smartness, &C::TempSmartness, &C::SmartnessCurrent},
        {&C::Logic, &C::TempLogic, &C::LogicCurrent},
        {&C::Creativity, &C::TempCreativity, &C::CreativityCurrent},
        {&C::Solving, &C::TempSolving, &C::SolvingCurrent},
        {&C::Communications, &C::TempCommunications, &C::CommunicationsCurrent},
        {&C::Charisma, &C::TempCharisma, &C::CharismaCurrent},
        {&C::Frugality, &C::TempFrugality, &C::FrugalityCurrent},
        {&C::CombatLore, &C::TempCombatLore, &C::CombatLoreCurrent},
        {&C::Hardiness, &C::TempHardiness, &C::HardinessCurrent},
        {&C::HealthCare, &C::TempHealthCare, &C::HealthCareCurrent},
        {&C::JobHopper, &C::TempJobHopper, &C::JobHopperCurrent},
    };
    // One object serves all rows here, because the usage has to grow by 23 with each ability.
    // After the eleventh it is 253, so the limit of 100 holds for a single ability and not for
    // their sum.
    CharData learned;
    int usage = 0;
    for (const auto& ability : abilities) {
        learned.*ability.base = 20;
        learned.*ability.temporary = 3;
        usage += 23;
        // The quotient is the row's number, counted from 1, and names the ability that failed.
        EXPECT_EQ((learned.*ability.current)(), 23) << usage / 23;
        EXPECT_EQ(learned.AbilityUsageCurrent(), usage);
    }
}

TEST(CharData, ShowsLockedIndices) {
    CharData charData;
    charData.MoodIndex = charData.EvaluationIndex = 40;
    charData.TempMoodIndex = charData.TempEvaluationIndex = 10;
    EXPECT_EQ(charData.CurrentMood(), 50);
    EXPECT_EQ(charData.CurrentEvaluation(), 40);
    // A lock wins over the stored index and its temporary change: 40 + 10 no longer counts, and
    // the middle is 49.
    charData.MoodIndexLock = IndexLock::Middle;
    charData.EvaluationIndexLock = IndexLock::Max;
    // The upper lock follows the cap of the character, so it shows 144 here and no fixed number.
    charData.EvaluationIndexCap = 144;
    EXPECT_EQ(charData.CurrentMood(), 49);
    EXPECT_EQ(charData.CurrentEvaluation(), 144);
    charData.MoodIndexLock = IndexLock::Min;
    EXPECT_EQ(charData.CurrentMood(), 0);
}

TEST(CharData, TotalsRisesAndFalls) {
    CharData charData;
    // The setters take the new amount, not a change, and work out the difference themselves: 0 to
    // 100 is a gain of 100, 100 to 40 a use of 60.
    charData.SetCash(100);
    charData.SetCash(40);
    // Setting the same amount again is a difference of 0 and must leave both totals alone.
    charData.SetCash(40);
    charData.SetExp(7);
    charData.SetPerformance(-3);
    EXPECT_EQ(charData.TotalCashGain, 100);
    EXPECT_EQ(charData.TotalCashUsed, 60);
    EXPECT_EQ(charData.TotalExpGain, 7);
    EXPECT_EQ(charData.TotalPerformanceLoss, 3);
}

}  // namespace sorvane
