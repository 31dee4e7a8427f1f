/*
 * Checks how guild training is laid over a character's own skills and stats. Trained levels are
 * kept apart from the base skills, and the two are added when a tome is judged or a fighter is
 * built. CharacterTables supplies the skills that these rules look up, so an id that was not added
 * there counts as unknown. The last tests cover which stats a department can still raise, and how
 * a skill's id gives its kind.
 */
#include "model/GuildTraining.h"

#include <gtest/gtest.h>

#include "CharacterTables.h"

namespace sorvane {

TEST(GuildTraining, TomesRaiseSkillsThatHaveLevelsLeft) {
    CharacterTables tables;
    tables.AddStrike(20101, 5);
    tables.AddInnerStrength(15001, 5);
    const GameData data = tables.Build();
    CharCombatSkills base;
    // Three levels of its own and the two trained below make five, the highest level given to this
    // strike, so one more tome for it must be refused.
    base.SpecialStrikes = {{20101, 3}};
    GuildSkillLevels training;
    // Each strike update carries the skill's id as its value and adds one level, so naming 20101
    // twice trains it to 2.
    GameSystem::GuildMode_ApplyValueUpdate(
        training, {{CharValues::SpecialStrike, 20101, {}}, {CharValues::SpecialStrike, 20101, {}}, {CharValues::Cash, 5, {}}});
    EXPECT_EQ(training.SSLevels[20101], 2);

    const struct {
        const char* name;
        ItemData::ItemType type;
        std::vector<CharReward> rewards;
        bool isUsable;
    } cases[] = {
        {"no tome", ItemData::ItemType::Food, {}, false},
        {"empty tome", ItemData::ItemType::SkillTome, {}, true},
        {"new skill", ItemData::ItemType::SkillTome, {{GameRewardType::InnerStrengthLevel, 15001}}, true},
        {"skill at its highest", ItemData::ItemType::SkillTome, {{GameRewardType::SpecialStrikeLevel, 20101}}, false},
        {"unknown skill", ItemData::ItemType::SkillTome, {{GameRewardType::FoundationTechLevel, 30001}}, false},
        {"one more reward", ItemData::ItemType::SkillTome, {{GameRewardType::InnerStrengthLevel, 15001}, {GameRewardType::Cash, 1}}, false},
    };
    for (const auto& c : cases) {
        ItemData item;
        item.Type = c.type;
        item.CharRewards = c.rewards;
        EXPECT_EQ(GameSystem::CanGuildCharUseItem(base, training, item, data), c.isUsable) << c.name;
    }
}

TEST(GuildTraining, MakesAFighter) {
    CharacterTables tables;
    tables.AddTechnique(30002, 9, CombatStyle::None, {GameRewardType::TempAttack, 4});
    tables.AddTechnique(30003, 9, CombatStyle::None, {GameRewardType::HealthMax, -4});
    CombatCharData combatant;
    combatant.IsPlayerChar = true;
    combatant.SpecialStrike2_Level = 8;
    CharCombatSkills base;
    base.InnerStrengthID = 15001;
    // A chosen level of 3 lies below the 4 + 1 levels available, so it is kept and marked as
    // custom.
    base.ISLevel = 3;
    base.InnerStrengths = {{15001, 4}};
    base.SpecialStrike1_ID = 20101;
    // A chosen level of 0 means no choice: the strike fights at its full 2 + 1 = 3 and is not
    // marked as custom.
    base.SS1Level = 0;
    base.SpecialStrikes = {{20101, 2}};
    base.FoundationTechs = {{30002, 1}};
    GuildSkillLevels training;
    training.ISLevels = {{15001, 1}};
    training.SSLevels = {{20101, 1}};
    training.FTLevels = {{30003, 1}, {30002, 2}};
    // The stat callback returns the enumerator's own number, so a wrong stat shows up as a wrong
    // value.
    const CombatCharData fighter = GameSystem::ApplyGuildCharData(
        combatant, base, training, [](CombatStat stat) { return static_cast<int>(stat); }, tables.Build());
    EXPECT_FALSE(fighter.IsPlayerChar);
    EXPECT_EQ(fighter.InnerStrengthLevel, 3);
    EXPECT_TRUE(fighter.ISCustom);
    EXPECT_EQ(fighter.SpecialStrike1_Level, 3);
    EXPECT_FALSE(fighter.SS1Custom);
    // The base skills name no second strike, so the level already on the combatant stays.
    EXPECT_EQ(fighter.SpecialStrike2_Level, 8);
    // The added 8 is 4 for each of the two trained levels of 30002; the level in the base skills
    // adds nothing here.
    EXPECT_EQ(fighter.Attack, 10 + 8);
    EXPECT_EQ(fighter.HealthMax, 100);
    EXPECT_EQ(fighter.Constitution, 102);
    // Levels of the same technique add up, 1 + 2 = 3, and one known from training alone joins the
    // list.
    EXPECT_EQ(fighter.FoundationTechs, (OrderedMap<int, int>{{30002, 3}, {30003, 1}}));
}

// Strength at 60 has reached its cap and drops out of the list, while Logic at 40 stays.
TEST(GuildTraining, DepartmentsRaiseWhatIsBelowItsCap) {
    CharDataRaw raw;
    raw.Strength = 60;
    raw.Logic = 40;
    std::vector<CharValues> stats = {CharValues::Strength, CharValues::Logic};
    EXPECT_TRUE(GameSystem::RemoveInvalidStat(raw, stats, {CharValues::Strength, CharValues::Logic, CharValues::Creativity}));
    EXPECT_EQ(stats, std::vector{CharValues::Logic});
    // The bonus is added in full, 40 + 70 = 110, with no clamping at the cap.
    GameSystem::ApplyBonus(CharValues::Logic, raw, 70);
    EXPECT_EQ(raw.Logic, 110);
    EXPECT_FALSE(GameSystem::RemoveInvalidStat(raw, stats, {CharValues::Logic}));
    EXPECT_TRUE(GameSystem::RemoveInvalidStat(raw, stats, {}));
}

TEST(GuildTraining, KnowsSkillsByTheirId) {
    using enum CombatSkillType;
    const struct {
        // The ten thousands of the id decide the kind. Techniques span two such blocks, 30000 to
        // 49999, and ids outside the three ranges are Invalid.
        int id;
        CombatSkillType type;
    } cases[] = {{9999, Invalid},         {10000, InnerStrength},  {19999, InnerStrength}, {20000, SpecialStrike},
                 {30000, FoundationTech}, {49999, FoundationTech}, {50000, Invalid}};
    for (const auto& c : cases) EXPECT_EQ(GameSystem::GetCombatSkillTypeByID(c.id), c.type) << c.id;

    CombatCharData opponent;
    // One strike fills two slots at different levels. The skill list holds it once, at 5, while
    // the second slot keeps its own level of 2.
    opponent.UltimateStrikeID = opponent.SpecialStrike2_ID = 20101;
    opponent.UltimateStrikeLevel = 5;
    opponent.SpecialStrike2_Level = 2;
    const CharDataRaw raw = CharDataRaw::CreateFromNPC(opponent);
    EXPECT_EQ(raw.SpecialStrikes, (OrderedMap<int, int>{{20101, 5}}));
    EXPECT_EQ(raw.SS2Level, 2);
    EXPECT_TRUE(raw.InnerStrengths.empty());
}

}  // namespace sorvane
