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

    CharData charData;
    charData.Strength = 50;
    charData.AddOnStrength = 5;
    charData.TempStrength = 8;
    charData.HPMax = 150.9f;
    charData.ManaMax = 150.9f;
    charData.AddOnManaMax = 10;
    charData.TempManaMax = -60;
    charData.CritDamageMod = 290;
    charData.TempCritDamageMod = 20;
    charData.DamageReduction = 60;
    charData.AddOnDamageReduction = 5;
    charData.TempDamageReduction = 5;
    charData.Logic = 95;
    charData.TempLogic = 10;
    charData.Charisma = 5;
    charData.TempCharisma = -10;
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

TEST(CharData, ShowsLockedIndices) {
    CharData charData;
    charData.MoodIndex = charData.EvaluationIndex = 40;
    charData.TempMoodIndex = charData.TempEvaluationIndex = 10;
    EXPECT_EQ(charData.CurrentMood(), 50);
    EXPECT_EQ(charData.CurrentEvaluation(), 40);
    charData.MoodIndexLock = IndexLock::Middle;
    charData.EvaluationIndexLock = IndexLock::Max;
    charData.EvaluationIndexCap = 144;
    EXPECT_EQ(charData.CurrentMood(), 49);
    EXPECT_EQ(charData.CurrentEvaluation(), 144);
    charData.MoodIndexLock = IndexLock::Min;
    EXPECT_EQ(charData.CurrentMood(), 0);
}

TEST(CharData, TotalsRisesAndFalls) {
    CharData charData;
    charData.SetCash(100);
    charData.SetCash(40);
    charData.SetCash(40);
    charData.SetExp(7);
    charData.SetPerformance(-3);
    EXPECT_EQ(charData.TotalCashGain, 100);
    EXPECT_EQ(charData.TotalCashUsed, 60);
    EXPECT_EQ(charData.TotalExpGain, 7);
    EXPECT_EQ(charData.TotalPerformanceLoss, 3);
}

}  // namespace sorvane
