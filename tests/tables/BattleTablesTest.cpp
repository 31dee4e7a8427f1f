/*
 * Checks how the battle tables turn comma-separated text into records, one test to a parser. A
 * test usually takes one good record, makes spoilt copies by overwriting cells at zero-based
 * columns, and parses them as one text. The records that return show which copies were refused and
 * what an empty cell becomes. Where a sink is passed, its log lines show which refusals are
 * reported, as [row:column] with rows counted from one.
 */
#include <gtest/gtest.h>

#include "TableTesting.h"
#include "model/AIPreset.h"
#include "model/BattleChatterData.h"
#include "model/BattleStatusData.h"
#include "model/BattlegroundData.h"
#include "model/CombatCharData.h"
#include "model/FoundationTechData.h"
#include "model/InnerStrengthData.h"
#include "model/SpecialStrikeData.h"

namespace sorvane {

using Lines = std::vector<std::string>;

TEST(AIPresetTable, NeedsEveryWeight) {
    constexpr std::string_view good = "1,Name,2,3,4,5,6,7,8,9,10,11,12,13,14,15,16.5,75";
    // One empty weight, here PatternMod in column 16, costs the whole row instead of falling back
    // to a default.
    auto presets = CSVReader::ParseAIPresetCSV(Line(good) + Line(good, {{16, ""}}));
    ASSERT_EQ(presets.size(), 1u);
    // No column feeds this member: 12 goes to MatrixRest and 13 to the heavy attack, so the 1 is a
    // default.
    EXPECT_EQ(presets[0].MatrixEvasion, 1.f);
    EXPECT_EQ(presets[0].BlockSStrike3, 9.f);
    EXPECT_EQ(presets[0].MatrixHeavyAttack, 13.f);
    EXPECT_EQ(presets[0].PatternMod, 16.5f);
    EXPECT_EQ(presets[0].ExecuteProbability, 75.f);
}

TEST(BattleStatusTable, TakesWholeNumbersOutOfTexts) {
    // Columns 9 to 12 hold X to W. Reading stops where a whole number ends: 15% gives 15, 1.5
    // gives 1, and -3 keeps its sign. The empty last cell gives 0 and the row survives.
    auto statuses = CSVReader::ParseBattleStatusCSV("1,2,3,Buff 1,4,2,Name,About,5,15%,1.5,,-3,11,,,,\n");
    ASSERT_EQ(statuses.size(), 1u);
    EXPECT_EQ(statuses[0].StatusType, BattleStatusType::Buff);
    EXPECT_EQ(statuses[0].Source, BattleStatusData::SourceType::Item);
    EXPECT_EQ(statuses[0].Description, "About");
    EXPECT_EQ(statuses[0].X, 15.f);
    EXPECT_EQ(statuses[0].Y, 1.f);
    EXPECT_EQ(statuses[0].W, -3.f);
    EXPECT_EQ(statuses[0].S1, CombatStat::AttackCurrent);
    EXPECT_EQ(statuses[0].StackType, 0);
}

TEST(BattlegroundTable, KeepsEffectsWithARequirement) {
    constexpr std::string_view good = "1,2,3,4,3~x~5,Name,2,2,4,20,,,,";
    Dropped dropped;
    // Columns 6 to 9 and 10 to 13 each hold one effect: type, requirement, requirement value,
    // modifier. The second copy sets the first requirement to 0, which removes that effect, so the
    // other one, type 5 with requirement 1, moves up to index 0. The third copy has a word for an
    // id and yields no record.
    auto grounds = CSVReader::ParseBattlegroundCSV(
        Line(good) + Line(good, {{6, "1"}, {7, "0"}, {10, "5"}, {11, "1"}}) + Line(good, {{1, "x"}}), dropped.Sink);
    ASSERT_EQ(grounds.size(), 2u);
    EXPECT_EQ(grounds[0].BGMList, (std::vector{3, 5}));
    ASSERT_EQ(grounds[0].ArenaEffects.size(), 1u);
    EXPECT_EQ(grounds[0].ArenaEffects[0].Type, ArenaEffectType::CombatStyleDamageMod);
    EXPECT_EQ(grounds[0].ArenaEffects[0].Requirement, ArenaEffectRequirementType::CombatStyle);
    EXPECT_EQ(grounds[0].ArenaEffects[0].RequirementValue, 4);
    EXPECT_EQ(grounds[0].ArenaEffects[0].ModValue, 20);
    ASSERT_EQ(grounds[1].ArenaEffects.size(), 1u);
    EXPECT_EQ(grounds[1].ArenaEffects[0].Type, ArenaEffectType::ManaCostMod);
    // The refused third row leaves no log line here, although the parser was given the sink.
    EXPECT_EQ(dropped.LogLines(), Lines());
}

TEST(NPCTable, ReadsRows) {
    constexpr std::string_view good = "1,2,Name,Title,3,4,2.5,M,About,5,,,,,101,2,,,,,7,350,90,40,1,2,3,4,5,6,7,8,9,10,11,,,,";
    Dropped dropped;
    // The lower-case f in the third copy is refused without a log line, whereas the bad id and the
    // empty grade in rows 4 and 5 are reported.
    auto fighters = CSVReader::ParseNPCCombatantCSV(
        Line(good) + Line(good, {{7, "F"}, {38, "512"}}) + Line(good, {{7, "f"}}) + Line(good, {{0, "x"}}) + Line(good, {{6, ""}}),
        dropped.Sink);
    ASSERT_EQ(fighters.size(), 2u);
    const CombatCharData& fighter = fighters[0];
    EXPECT_EQ(fighter.StarGrade, 2.5f);
    EXPECT_EQ(fighter.Gender, 1);
    EXPECT_EQ(fighters[1].Gender, 0);
    // Empty cells differ by member: missing ids and a missing ultimate level become -1, a missing
    // inner strength level 0.
    EXPECT_EQ(fighter.InnerStrengthID, -1);
    EXPECT_EQ(fighter.InnerStrengthLevel, 0);
    EXPECT_EQ(fighter.UltimateStrikeLevel, -1);
    EXPECT_EQ(fighter.SpecialStrike1_ID, 101);
    EXPECT_EQ(fighter.SpecialStrike3_ID, -1);
    EXPECT_EQ(fighter.HealthMax, 350.f);
    EXPECT_EQ(fighter.HealthCurrent, 350.f);
    EXPECT_EQ(fighter.ManaCurrent, 40.f);
    EXPECT_EQ(fighter.LuckyCrit, 11.f);
    EXPECT_EQ(fighter.SpriteOffsetX, -150.f);
    EXPECT_EQ(fighters[1].SpriteSize, 512.f);
    EXPECT_EQ(dropped.LogLines(),
              (Lines{"Error [4:0] CharID : \"x\" is not a whole number", "Error [5:6] StarGrade : \"\" is not a number"}));
}

TEST(ChatterTable, GathersOccasions) {
    using Type = BattleChatterData::BattleChatterType;
    Dropped dropped;
    // Rows with the same id are gathered into one speaker, and speakers come back ordered by id, 5
    // before 7, though 7 stands first in the text.
    auto speakers = CSVReader::ParseBattleChatterCSV(
        "7,1,100,,,,,\n5,1,100,,A,,B,\n5,2,50%,2,C,,,\n7,4: UltimateStrike,30,1,D,,,\n"
        "5,1,9,,E,,,\n5,none,9,,E,,,\n5,3,9,,E\nx,3,9,,E,,,\n",
        dropped.Sink);
    ASSERT_EQ(speakers.size(), 2u);
    EXPECT_EQ(speakers[0].BattleChatID, 5);
    // Only rows 2 and 3 count for speaker 5. Row 5 repeats an occasion and is reported; row 6
    // names no occasion number and row 7 is cut short, and both vanish without a log line.
    ASSERT_EQ(speakers[0].BattleChatters.size(), 2u);
    const auto& entry = speakers[0].BattleChatters.at(Type::StageEntry);
    EXPECT_EQ(entry.DialogueLines, (Lines{"A", "B"}));
    EXPECT_EQ(entry.PlayRate, 100);
    EXPECT_EQ(entry.SpeechBubbleStyle, SpeechBubbleStyle::Default);
    EXPECT_EQ(speakers[0].BattleChatters.at(Type::Defeat).SpeechBubbleStyle, SpeechBubbleStyle::Exclaim);
    EXPECT_EQ(speakers[1].BattleChatID, 7);
    EXPECT_TRUE(speakers[1].BattleChatters.contains(Type::UltimateStrike));
    EXPECT_EQ(dropped.LogLines(), (Lines{"Error [5:0] BattleChatID: StageEntry has its lines already\n[5]: 5",
                                         "Error [8:0] BattleChatID: \"x\" is not a whole number\n[8]: 8"}));
}

TEST(SpecialStrikeTable, ReadsRows) {
    constexpr std::string_view good =
        "1,Sprite 2,4,2,101,3,Name,Effect,About,10,603,1,100,50,20,3,10,1.5,,2.5,x,,7,,11,,,,1,5,301,,1,2,9,8";
    // A span where the reward needs one number empties the reward but keeps the row. A fraction in
    // the mana increment or an empty damage type costs the row.
    auto strikes =
        CSVReader::ParseSpecialStrikeCSV(Line(good) + Line(good, {{11, "1~2"}}) + Line(good, {{15, "2.5"}}) + Line(good, {{28, ""}}));
    ASSERT_EQ(strikes.size(), 2u);
    const SpecialStrikeData& strike = strikes[0];
    EXPECT_EQ(strike.SpriteID, 2);
    EXPECT_EQ(strike.SkillUpReward, (CharReward{GameRewardType::SpecialStrikeLevel, 1, 0}));
    EXPECT_EQ(strikes[1].SkillUpReward, CharReward());
    EXPECT_EQ(strike.ManaCostIncrement, 3.f);
    EXPECT_EQ(strike.X, 10.f);
    EXPECT_EQ(strike.IncrementX, 1.5f);
    EXPECT_EQ(strike.IncrementY, 0.f) << "an increment counts only beside a value";
    EXPECT_EQ(strike.W, 7.f);
    EXPECT_EQ(strike.Stat1, CombatStat::AttackCurrent);
    EXPECT_EQ(strike.Stat3, CombatStat::None);
    EXPECT_EQ(strike.AnimationID, 5);
    EXPECT_EQ(strike.SE1, 301);
    EXPECT_EQ(strike.T2, 2);
    EXPECT_EQ(strike.BattleFx, 8);
}

TEST(InnerStrengthTable, ReadsRows) {
    // Column 14, the X value, is empty beside an increment of 2.5 in column 15. Special strikes
    // turn such an increment into 0.
    auto strengths = CSVReader::ParseInnerStrengthCSV("1,2,3,4,101,5,Name,Effect,About,10,602,1,100,50,,2.5,3,,,,,,11,,,,1,,301,,9\n");
    ASSERT_EQ(strengths.size(), 1u);
    EXPECT_EQ(strengths[0].X, 0.f);
    EXPECT_EQ(strengths[0].IncrementX, 2.5f) << "here an increment stands for itself";
    EXPECT_EQ(strengths[0].Y, 3.f);
    EXPECT_EQ(strengths[0].InnerStrengthType1, ISType1::HiddenPotential);
    EXPECT_EQ(strengths[0].S1, CombatStat::AttackCurrent);
    EXPECT_EQ(strengths[0].SE1, 301);
    EXPECT_EQ(strengths[0].SortOrder, 9);
}

TEST(FoundationTechTable, ReadsRows) {
    auto techniques = CSVReader::ParseFoundationTechCSV("1,2,1,101,4,anything,3,Name,Effect,About,10,601,1,100,50,1,0.5,,,,2,9\n");
    ASSERT_EQ(techniques.size(), 1u);
    EXPECT_EQ(techniques[0].LibraryID, 101);
    EXPECT_EQ(techniques[0].CombatStyle, CombatStyle::Blade);
    EXPECT_EQ(techniques[0].IncrementX, 0.5f);
    EXPECT_EQ(techniques[0].IncrementZ, 2.f);
    EXPECT_EQ(techniques[0].SortOrder, 9);
}

}  // namespace sorvane
