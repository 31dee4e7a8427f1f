/*
 * Checks what talents, home items and combat styles bring to a character. Talent effects reach it
 * by two routes: some are added to its values when a talent is applied, others are summed into
 * TalentMods from the talents it has. CharacterTables supplies the talents, techniques and home
 * items that are looked up. The remaining tests cover strike capacity against its use, and styles
 * packed into one number.
 */
#include "model/Talents.h"

#include <gtest/gtest.h>

#include "CharacterTables.h"
#include "foundation/RuleError.h"
#include "model/Capacities.h"
#include "model/CombatStyles.h"

namespace sorvane {

TEST(Talents, BringWhatTheirEffectsSay) {
    using enum TalentEffectType;
    CharacterTables tables;
    tables.AddTalent(1, {{AllFive, 2}, {StartMoney, 500}});
    tables.AddTalent(2, {{PerformanceReward, 10}, {SuccessRateSocialize, 10}});
    tables.AddTalent(3, {{PerformanceReward, 5}, {SuccessRateSocialize, 5}});
    tables.AddTalent(4, {{UnlockSpecialtyBlade, 1}, {HealthAwareness, 7}});
    tables.AddTechnique(30002, 5, CombatStyle::Blade);
    tables.AddTechnique(30003, 5, CombatStyle::Blade);
    tables.AddTechnique(30004, 5, CombatStyle::Chi);
    const GameData data = tables.Build();
    CharData charData;
    charData.Talents = {1, 2, 3};
    // This talent lies outside the Talents list, yet GetTalentList appends it as the last one.
    charData.CharProperty = 4;
    charData.FoundationTechs = {{30003, 4}};
    EXPECT_EQ(GameSystem::GetTalentList(charData), (std::vector{1, 2, 3, 4}));
    // Id 99 is in no table and is passed over. With false as the last argument the start money is
    // held back, so Cash stays 0.
    for (int id : {1, 4, 99}) GameSystem::ApplyTalentBonus(charData, id, data, false);
    EXPECT_EQ(charData.Cash(), 0);
    EXPECT_EQ(charData.AddOnFortune, 2);
    EXPECT_EQ(charData.TempHealthCare, 7);
    // The unlock brings in the missing Blade technique at level 1. The one already known keeps its
    // level 4, and the Chi technique is not touched.
    EXPECT_EQ(charData.FoundationTechs, (OrderedMap<int, int>{{30003, 4}, {30002, 1}}));
    // Talents 2 and 3 were never applied by id, yet their 10 + 5 count, and count once after three
    // calls. The modifiers are therefore worked out anew from the talent list, not added up call
    // by call. The odd decimals are 15 * 0.01f as a float.
    EXPECT_EQ(charData.TalentMods.WorkHardPerformanceBonus, 0.149999991f);
    EXPECT_EQ(charData.TalentMods.SocializeSuccessMod, 15);
    // With true the start money is paid as well.
    GameSystem::ApplyTalentBonus(charData, 1, data, true);
    EXPECT_EQ(charData.Cash(), 500);
}

// Every effect once, each with an amount of its own.
TEST(Talents, EachEffectChangesItsOwnValue) {
    CharacterTables tables;
    std::vector<TalentEffect> effects;
    // The amount is the position in the enumeration, so an expected number below points to the
    // effect that produced it. Inserting an enumerator shifts the numbers after it.
    for (TalentEffectType type : ValuesOf<TalentEffectType>()) effects.push_back({type, static_cast<int>(effects.size())});
    tables.AddTalent(1, effects);
    CharData c;
    c.Talents = {1};
    GameSystem::ApplyTalentBonus(c, 1, tables.Build(), true);
    EXPECT_EQ((std::vector{c.Cash(), c.Exp(), c.JobRank, c.Veterancy}), (std::vector{1, 2, 3, 4}));
    // The five attributes also receive the AllFive amount, so 17 to 21 are sums and not positions.
    EXPECT_EQ((std::vector{c.AddOnStrength, c.AddOnConstitution, c.AddOnDexerity, c.AddOnInsight, c.AddOnFortune, c.AddOnHPMax,
                           c.AddOnManaMax, c.AddOnStartMana, c.AddOnAttack, c.AddOnInitiative, c.AddOnEvasion, c.AddOnAccuracy,
                           c.AddOnMeleeDefence, c.AddOnWeaponDefence, c.AddOnCritDamageMod, c.AddOnDamageReduction}),
              (std::vector{17, 18, 19, 20, 21, 12, 13, 14, 22, 23, 24, 25, 27, 28, 26, 29}));
    EXPECT_EQ((std::vector{c.TempSmartness, c.TempLogic, c.TempCreativity, c.TempSolving, c.TempCommunications, c.TempCharisma,
                           c.TempFrugality, c.TempCombatLore, c.TempHardiness, c.TempHealthCare, c.TempJobHopper}),
              (std::vector{30, 31, 32, 33, 34, 35, 36, 37, 38, 39, 40}));
    EXPECT_EQ((std::vector{c.MoodIndexCap, c.SpiritIndexCap, c.EncounterIndexCap, c.HealthIndexCap, c.EvaluationIndexCap}),
              (std::vector{16, 17, 99, 18, 99}));
    const TalentMods& mods = c.TalentMods;
    // Percentages are stored as fractions. The expected values use the same float product, which
    // lets them be compared exactly.
    EXPECT_EQ((std::vector{mods.WorkHardPerformanceBonus, mods.FamilyExpenseMod, mods.LivingExpenseMod, mods.BattleExpRewardMod,
                           mods.BattleHealthPenaltyMod, mods.BattleMoodRewardMod}),
              (std::vector{21 * 0.01f, 74 * 0.01f, 75 * 0.01f, 67 * 0.01f, 72 * 0.01f, 68 * 0.01f}));
    // The success modifiers stay in whole points, without the factor of 0.01.
    EXPECT_EQ((std::vector{mods.SocializeSuccessMod, mods.SlackOffSuccessMod, mods.MediationSuccessMod, mods.TakeLeaveSuccessMod,
                           mods.LeisureSuccessMod, mods.HardLabourSuccessMod, mods.ClericalSuccessMod, mods.CreativeSuccessMod,
                           mods.PlanningSuccessMod, mods.MeetClientSuccessMod, mods.ManagementSuccessMod}),
              (std::vector{55.f, 56.f, 57.f, 58.f, 59.f, 60.f, 61.f, 62.f, 63.f, 64.f, 65.f}));
    EXPECT_TRUE(mods.WeeklyEvalPenaltyWaive && mods.WeeklyEncounterPenaltyWaive);
}

TEST(Capacities, ComeFromTheHome) {
    CharacterTables tables;
    // The entries stand for levels 1 and 2. They replace each other instead of adding up, so level
    // 2 gives 25 and not 35.
    tables.AddHomeItem(13, {{GameRewardType::SpecialStrikeCapacity, 10}, {GameRewardType::SpecialStrikeCapacity, 25}});
    CharData charData;
    const struct {
        OrderedMap<int, int> homeItems;
        // Level 0 gives no capacity, and level 9 falls back to the last entry.
        int capacity;
    } cases[] = {{{}, 0}, {{{13, 0}}, 0}, {{{13, 1}}, 10}, {{{13, 2}}, 25}, {{{13, 9}}, 25}};
    for (const auto& c : cases) {
        charData.HomeItems = c.homeItems;
        EXPECT_EQ(GameSystem::GetCharSpecialStrikeCapacity(charData, tables.Build()), c.capacity);
    }
    charData.SpecialStrikes = {{1, 1}, {2, 3}, {3, 4}};
    // The first level of a strike is free: 0 + 2 + 3 = 5.
    EXPECT_EQ(GameSystem::GetCharSpecialStrikeUsage(charData), 5);
}

TEST(CombatStyles, AreBits) {
    // Two bits are set, so two styles come back.
    EXPECT_EQ(GameSystem::GetCombatStyleList(0b10010), (std::vector{CombatStyle::HandToHand, CombatStyle::Blade}));
    EXPECT_FALSE(GameSystem::HasCombatStyle(0b10010, CombatStyle::Chi));
    try {
        // MeleeTypes is a group and not a single bit, so the question is refused even with all
        // bits set.
        GameSystem::HasCombatStyle(-1, CombatStyle::MeleeTypes);
        // Without this the test would pass when nothing is thrown.
        FAIL();
    } catch (const RuleError& error) {
        EXPECT_STREQ(error.what(), "Invalid CombatStyle: MeleeTypes[99] ");
    }
}

}  // namespace sorvane
