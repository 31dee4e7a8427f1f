/*
 * Checks how a character is turned into a fighter: the numbers it fights with, the levels of its
 * skills, and the identity and equipment it carries along. Each test fills a CharData by hand,
 * gives it template 100 from CharacterTables and passes it to GenerateCombatCharData, in both
 * modes where raising and guild play differ. The last test goes on to fighters made from saved
 * JSON, to those of friends and to adventure ranks.
 */
#include "model/CombatStats.h"

#include <gtest/gtest.h>

#include "CharacterTables.h"
#include "foundation/Json.h"
#include "foundation/RuleError.h"
#include "model/Capacities.h"

namespace sorvane {

// The expected values were worked out apart from this code, each step rounded to single precision.
TEST(CombatStats, EqualTheServersDigitForDigit) {
    struct Condition {
        int strength, constitution, dexerity, insight, fortune;
        float hpMax, manaMax, manaStart;
        int stats, tempStats, tempStrength, tempConstitution, tempDexerity, tempInsight, mood, spirit, health;
    };
    // Health, mana, first mana, attack, accuracy, evasion, initiative, melee defence, critical damage, luck.
    using Values = std::array<float, 10>;
    // In the second row accuracy is 3 + 2 and 3 for each of 4 + 5 points of dexterity. Raising
    // adds 7 temporary points and a factor, (5 + 27 + 7) * 1.1 = 42.9, while guild mode gives 5 +
    // 27 = 32. Hit points drop the fraction of 233.9 first: 233 + 50 * 12 = 833 in guild mode, and
    // (833 + 7) * 0.4 = 336 in raising.
    const struct {
        Condition condition;
        Values inRaising, inGuild;
    } cases[] = {
        {{7, 10, 1, 5, 3, 200, 150, 25, 10, 0, 0, 0, 0, 0, 99, 99, 20},
         {385, 151.25f, 75, 54, 18, 16.7999992f, 19, 34, 137, 0.75f},
         {700, 275, 75, 45, 15, 14, 16, 34, 137, 0.75f}},
        {{3, 10, 4, 12, 9, 233.9f, 151.5f, 31.2f, 3, 7, 4, 2, 5, 3, 70, 70, 5},
         {336.000031f, 213.200012f, 188, 49.5f, 42.9000015f, 41.7999992f, 44, 38, 144, 2.25f},
         {833, 533, 181, 45, 32, 31, 33, 27, 133, 2.25f}},
        {{33, 58, 27, 60, 61, 4321, 777, 99, 611, 50, 4, 9, -5, -3, 30, 10, 50},
         {5159.7002f, 1576.40002f, 719, 761.400024f, 583.200012f, 582.400024f, 657, 785, 217, 15},
         {7321, 2252, 669, 846, 679, 678, 680, 731, 163, 15}},
        {{13, 21, 15, 1, 0, 913, 101, 26, 38, -20, 1, -30, 1, 1, 10, 30, 70},
         {801.549988f, 127.5f, 45, 70.4000015f, 61.2000008f, 60.2999992f, 55, 24, 134, 0.25f},
         {963, 150, 46, 88, 88, 87, 89, 84, 143, 0.25f}},
    };
    // The temporary CharacterTables is gone after this statement; the registry keeps the rows
    // alive by itself.
    const GameData data = CharacterTables().Build();
    // An attribute and its bonus together count from 1 to 60: constitution 58 + 9 gives 4321 + 50
    // * 60 = 7321 hit points in guild mode, and 21 - 30 gives 913 + 50 = 963. Luck is a quarter of
    // fortune within the same bounds, so 61 gives 15 and 0 gives 0.25.
    for (const auto& [c, inRaising, inGuild] : cases) {
        CharData charData;
        charData.CharTemplateID = 100;
        charData.Strength = c.strength, charData.TempStrength = c.tempStrength;
        charData.Constitution = c.constitution, charData.TempConstitution = c.tempConstitution;
        charData.Dexerity = c.dexerity, charData.TempDexerity = c.tempDexerity;
        charData.Insight = c.insight, charData.TempInsight = c.tempInsight;
        charData.Fortune = c.fortune;
        charData.HPMax = c.hpMax, charData.ManaMax = c.manaMax, charData.ManaStart = c.manaStart;
        // Different distances from stats make swapped members show up in the results. The two
        // defences share one value, so a single column covers both.
        charData.Attack = c.stats, charData.Evasion = c.stats + 1, charData.Accuracy = c.stats + 2;
        charData.Initiative = c.stats + 3, charData.MeleeDefence = charData.WeaponDefence = c.stats + 4;
        charData.CritDamageMod = 130;
        charData.TempHPMax = charData.TempManaMax = charData.TempStartMana = charData.TempAttack = charData.TempEvasion =
            charData.TempAccuracy = charData.TempInitiative = charData.TempMeleeDefence = charData.TempWeaponDefence =
                charData.TempCritDamageMod = c.tempStats;
        // The last two rows swap mood and spirit to tell their effects apart: in the third, attack
        // follows mood, 846 * 0.9 = 761.4, and accuracy follows spirit, 729 * 0.8 = 583.2. Health
        // scales hit points and mana. Guild mode leaves these factors out.
        charData.MoodIndex = c.mood, charData.SpiritIndex = c.spirit, charData.HealthIndex = c.health;
        for (bool isGuildMode : {false, true}) {
            const CombatCharData f = GameSystem::GenerateCombatCharData(charData, data, isGuildMode);
            const Values values = {f.HealthMax, f.ManaMax,    f.ManaCurrent,  f.Attack,        f.Accuracy,
                                   f.Evasion,   f.Initiative, f.MeleeDefence, f.CritDamageMod, f.LuckyAcc};
            // The floats are compared exactly, so even another order of the multiplications can
            // fail here.
            EXPECT_EQ(values, isGuildMode ? inGuild : inRaising) << "hit points " << c.hpMax << " guild " << isGuildMode;
            EXPECT_EQ(f.WeaponDefence, f.MeleeDefence);
            EXPECT_EQ(f.HealthCurrent, f.HealthMax);
        }
    }
}

TEST(CombatStats, SkillsFightAtTheChosenLevel) {
    // -1 means that no level was chosen. 0 means the same for an inner strength but is a real
    // level for a strike. A choice above the learned level is cut down, 6 to 4, and still counts
    // as custom.
    const struct {
        int learned, chosen, innerStrength, strike;
        bool isInnerStrengthCustom, isStrikeCustom;
    } cases[] = {
        {4, -1, 4, 4, false, false}, {4, 0, 4, 0, false, true}, {4, 3, 3, 3, true, true},
        {4, 4, 4, 4, false, false},  {4, 6, 4, 4, true, true},
    };
    const GameData data = CharacterTables().Build();
    CharData charData;
    charData.CharTemplateID = 100;
    charData.InnerStrengthID = 15001;
    charData.SpecialStrike2_ID = 20101;
    for (const auto& c : cases) {
        charData.InnerStrengths[15001] = charData.SpecialStrikes[20101] = c.learned;
        charData.ISLevel = charData.SS2Level = c.chosen;
        const CombatCharData fighter = GameSystem::GenerateCombatCharData(charData, data, false);
        EXPECT_EQ(fighter.InnerStrengthLevel, c.innerStrength) << c.chosen;
        EXPECT_EQ(fighter.ISCustom, c.isInnerStrengthCustom) << c.chosen;
        EXPECT_EQ(fighter.SpecialStrike2_Level, c.strike) << c.chosen;
        EXPECT_EQ(fighter.SS2Custom, c.isStrikeCustom) << c.chosen;
    }
}

TEST(CombatStats, FightersCarryWhoTheyAre) {
    const GameData data = CharacterTables().Build();
    CharData charData;
    // Without a template id there is no row to take the sprite from, and the call throws.
    EXPECT_THROW(GameSystem::GenerateCombatCharData(charData, data, false), RuleError);
    charData.CharTemplateID = 100;
    // The fighter carries the grade without its sign, and CharProperty goes ahead of the talents.
    charData.StarGrade = -3;
    charData.CharProperty = 205;
    charData.Talents = {7, 9};
    charData.HomeItems = {{11, 1}};
    charData.SpecialStrike1_ID = 1, charData.SpecialStrike2_ID = 2, charData.SpecialStrike3_ID = 3;
    charData.UltimateStrikeID = 4, charData.InnerStrengthID = 5;
    const CombatCharData fighter = GameSystem::GenerateCombatCharData(charData, data, false);
    EXPECT_TRUE(fighter.IsPlayerChar);
    EXPECT_EQ(fighter.SpriteID, 7);
    EXPECT_EQ(fighter.StarGrade, 3);
    EXPECT_EQ(fighter.Talents, (std::vector{205, 7, 9}));
    EXPECT_EQ(fighter.HomeItems.size(), 1u);
    const std::array skills = {fighter.SpecialStrike1_ID, fighter.SpecialStrike2_ID, fighter.SpecialStrike3_ID, fighter.UltimateStrikeID,
                               fighter.InnerStrengthID};
    EXPECT_EQ(skills, (std::array{1, 2, 3, 4, 5}));
    EXPECT_TRUE(GameSystem::GenerateCombatCharData(charData, data, true).HomeItems.empty());

    const CombatCharData saved = *FromJson<CombatCharData>(GameSystem::GetCharCombatantJson(data, 2, R"({"2":100,"61":10})"));
    EXPECT_EQ(saved.Strength, 2);
    // The grade and the name come from the arguments, while the combatant id stays as it was in
    // the JSON.
    const CombatCharData friendly = GameSystem::GetFriendRepCombatChar(ToJson(saved), 4, "Ling");
    EXPECT_EQ(friendly.StarGrade, 4);
    EXPECT_EQ(friendly.DisplayName, "Ling");
    EXPECT_EQ(friendly.CombatantID, 100);

    // Each 25 points make a rank, counted from 1: 499 / 25 = 19 gives rank 20, and 500 gives 21.
    // 999 would give 40, but 21 is the last rank, and a negative veterancy stays at 1.
    const struct { int veterancy, rank; } ranks[] = {{-100, 1}, {0, 1}, {24, 1}, {25, 2}, {499, 20}, {500, 21}, {999, 21}};
    for (const auto& r : ranks) EXPECT_EQ(GameSystem::GetAdventureRank(r.veterancy), r.rank) << r.veterancy;
}

}  // namespace sorvane
