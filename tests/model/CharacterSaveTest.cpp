/*
 * Checks how a character is loaded from its raw save and turned back into one. Load builds game
 * data from the tables of the test, looks up the template and assembles the character; Save
 * converts it back and supplies the random seeds. One test compares the JSON text of a whole round
 * trip, and the others look at what loading repairs, derives from the tables or refuses. Numbers
 * in a save mean something only if the tables know them, so a test adds its rows before it loads.
 */
#include "model/CharacterSave.h"

#include <gtest/gtest.h>

#include <set>

#include "CharacterTables.h"
#include "foundation/Json.h"
#include "foundation/Log.h"
#include "foundation/RuleError.h"

namespace sorvane {
namespace {

// Gives every part of a value content of its own, so that a copy that forgets one shows.
void Fill(void* value, const ValueType& type, int& last) {
    // The counter is shared by the whole recursion, so numbers differ between members, list
    // elements and nested records. A bool has no room for that and is just set to true.
    switch (type.kind) {
        case ValueType::Kind::Bool: *static_cast<bool*>(value) = true; break;
        case ValueType::Kind::Int:
        // Enums are written through an int pointer, which requires int as their underlying type.
        // The number need not belong to a named value.
        case ValueType::Kind::Enum: *static_cast<int*>(value) = ++last; break;
        case ValueType::Kind::Long: *static_cast<int64_t*>(value) = ++last; break;
        // A half is exact in a float of this size, and it gets lost if the value passes through an
        // int on the way.
        case ValueType::Kind::Float: *static_cast<float*>(value) = static_cast<float>(++last) + 0.5f; break;
        case ValueType::Kind::Date: static_cast<DateTime*>(value)->Ticks = ++last * TimeSpan::kTicksPerDay; break;
        case ValueType::Kind::Text: *static_cast<std::string*>(value) = std::to_string(++last); break;
        case ValueType::Kind::Optional:
        case ValueType::Kind::List:
            // Whatever the default value holds is removed first, so the contents are exactly the
            // elements added here. A list gets three, which also shows a changed order; an
            // optional has room for one.
            type.clear(value);
            for (int i = 0; i < (type.kind == ValueType::Kind::List ? 3 : 1); ++i) Fill(type.add(value, nullptr), type.item(), last);
            break;
        case ValueType::Kind::Map: {
            type.clear(value);
            const int key = ++last;
            Fill(type.add(value, &key), type.item(), last);
            break;
        }
        case ValueType::Kind::Record: {
            // Two members with one key would overwrite each other in the text. The set belongs to
            // a single record, so a nested record may use the same keys again.
            std::set<std::string_view> keys;
            for (const Member& member : type.record().Members) {
                EXPECT_TRUE(keys.insert(member.Key).second) << "another member has the key " << member.Key;
                Fill(static_cast<char*>(value) + member.Offset, *member.Type, last);
            }
            break;
        }
        // A new kind must fail here, since a member left at its default could be lost in a copy
        // without notice.
        default: FAIL() << "kind without a sample";
    }
}

CharData Load(const CharacterTables& tables, const CharDataRaw& raw, int starLevel = 1) {
    const GameData data = tables.Build();
    int statusAutoID = 0;
    return GameSystem::AssembleCharDataFromSave(raw, data.GetCharTemplate(raw.CharTemplateID), starLevel, data, statusAutoID, 5);
}

// The pairs are a seed and its use count, in the order action result, action selection, event
// selection and battle. The round trip below finds them again as 1 to 8.
CharDataRaw Save(const CharData& charData) { return GameSystem::ConvertCharDataToRaw(charData, {1, 2}, {3, 4}, {5, 6}, {7, 8}); }

// The smallest save that loads: the tables know template 100 and company 10 without further rows.
CharDataRaw NewSave() {
    CharDataRaw raw;
    raw.CharTemplateID = 100;
    raw.CompanyID = 10;
    return raw;
}

}  // namespace

TEST(CharacterSave, LoadedAndSavedIsTheSameText) {
    CharacterTables tables;
    tables.AddStatus(301, CharStatus::Operation::None, {});
    CharDataRaw raw;
    int last = 1000;
    Fill(&raw, TypeOf<CharDataRaw>(), last);
    // From here on, filled numbers give way to ones the tables know, because loading refuses an
    // unknown template or company and drops unknown statuses and quests.
    raw.CharTemplateID = 100;
    raw.CompanyID = 10;
    raw.CharStatus = {{301, 5, 2}};
    tables.AddQuest(7001);
    raw.OngoingQuests = {{7001, 8, 6, 4}};
    // The second action has no values, which checks that an empty entry survives as well.
    raw.ActionSelection = {{ActionType::WorkHard, {4, 2}}, {ActionType::Slackoff, {}}};

    // The save goes through text once before the comparison, so both sides have had the same
    // conversion.
    CharDataRaw expected = *FromJson<CharDataRaw>(ToJson(raw));
    // This has to run before the changes below, since the expected save is also the input. At star
    // level 2 no extra strike is granted, which would spoil the comparison.
    const std::string saved = ToJson(Save(Load(tables, expected, 2)));
    // What a save takes from elsewhere.
    expected.CharacterName.reset();
    expected.LastPlayDate = {};
    expected.LastSyncPhase = GameDayPhase::None;
    expected.LastSyncTurn = expected.DayElapsed;
    expected.HealthCurrent = 0;
    expected.StarGrade = 2;
    expected.CharSpriteID = 7;
    expected.CombatStyles = 1 << 4;
    expected.TalentCapacity = 12;
    expected.ActionResultSeed = 1, expected.ActionResultSeedUse = 2;
    expected.ActionSelectionSeed = 3, expected.ActionSelectionSeedUse = 4;
    expected.EventSelectionSeed = 5, expected.EventSelectionSeedUse = 6;
    expected.BattleSeed = 7, expected.BattleSeedUse = 8;
    EXPECT_EQ(saved, ToJson(expected));
    // A second round must change nothing more, or a character would drift a little with each load.
    EXPECT_EQ(ToJson(Save(Load(tables, *FromJson<CharDataRaw>(saved), 2))), saved);
}

TEST(CharacterSave, RepairsWhatTheTablesNoLongerAllow) {
    CharacterTables tables;
    tables.AddStrike(20101, 3);
    tables.AddInnerStrength(15001, 4);
    tables.AddTechnique(30002, 5);
    tables.AddStatus(301, CharStatus::Operation::None, {});
    tables.AddExpense(501, 12);
    tables.AddExpense(502, 6);
    tables.AddHomeItem(14, {{GameRewardType::TempStrength, 5}, {GameRewardType::TempStrength, 6}}, 501);
    tables.AddHomeItem(15, {{GameRewardType::TempInsight, 2}}, 502);
    CharDataRaw raw = NewSave();
    raw.HealthCurrent = 150;
    // Level 9 is cut to the last level of the table, 3. Strikes without a row keep their level,
    // here 0 and 4.
    raw.SpecialStrikes = {{20101, 9}, {20999, 0}, {20302, 4}};
    raw.InnerStrengths = {{15001, 9}};
    raw.FoundationTechs = {{30002, 9}};
    // Only 301 has a row, so the other two statuses are dropped.
    raw.CharStatus = {{301, 5, 2}, {302, 1}, {999, 1, 1}};
    tables.AddQuest(7001);
    tables.AddQuest(7002);
    // Only the first quest stays: the second has no progress after its first two numbers, and the
    // third is not in the tables.
    raw.OngoingQuests = {{7001, 12, 3}, {7002, 13}, {7999, 12, 3}};
    // A next company alone, with nothing else of a job change filled in, is loaded as no job
    // change.
    raw.NextDayCompanyID = 12;
    raw.HomeItems = {{14, 3}, {15, 1}, {77, 1}};
    raw.Payables = {{502, 0}};
    const CharData charData = Load(tables, raw, 5);
    // Star level 5 grants strike 20301 at level 1, placed last. At level 2, checked at the end, it
    // is missing.
    EXPECT_EQ(charData.SpecialStrikes, (OrderedMap<int, int>{{20101, 3}, {20999, 0}, {20302, 4}, {20301, 1}}));
    EXPECT_EQ(charData.InnerStrengths, (OrderedMap<int, int>{{15001, 4}}));
    EXPECT_EQ(charData.FoundationTechs, (OrderedMap<int, int>{{30002, 5}}));
    EXPECT_EQ(charData.CharStatus.size(), 1u);
    ASSERT_EQ(charData.OngoingQuest.size(), 1u);
    EXPECT_EQ(charData.OngoingQuest[0].QuestProgress, std::vector{3});
    EXPECT_EQ(charData.JobChange, ValuePair{});
    EXPECT_EQ(charData.HealthCurrent, 0);
    // A level above the last pays like the last and strengthens nobody.
    EXPECT_EQ(charData.Payables, (std::vector<ValuePair>{{502, 0}, {501, 12}}));
    EXPECT_EQ(charData.TempStrength, 0);
    EXPECT_EQ(charData.TempInsight, 2);
    EXPECT_FALSE(Load(tables, raw, 2).SpecialStrikes.contains(20301));
}

TEST(CharacterSave, DerivesValuesFromTheTables) {
    CharacterTables tables;
    tables.AddTalent(301, {{TalentEffectType::MoodCapOverride, 120}, {TalentEffectType::StartMoney, 500}, {TalentEffectType::Logic, 3}});
    tables.AddTechnique(30001, 5, CombatStyle::None, {GameRewardType::ActiveSStrikeSlot, 1});
    tables.AddStrike(20101, 3, {GameRewardType::TempAttack, 4});
    tables.AddInnerStrength(15001, 10, {GameRewardType::TempStrength, 1});
    tables.AddHomeItem(11, {{GameRewardType::HomeItemsCapacity, 6}});
    tables.AddHomeItem(12, {{GameRewardType::FoundationCapacity, 7}});
    tables.AddHomeItem(13, {{GameRewardType::SpecialStrikeCapacity, 8}});
    tables.AddHomeItem(14, {{GameRewardType::InnerStrengthCapacity, 9}});
    // Each capacity has a number of its own, so a mix-up shows. The second level's 80 replaces the
    // first level's 50; added up they would be 130.
    tables.AddHomeItem(15, {{GameRewardType::AbilityCapacity, 50}, {GameRewardType::AbilityCapacity, 80}});
    int furniture = 21;
    for (GameRewardType type : {GameRewardType::TempStrength, GameRewardType::TempConstitution, GameRewardType::TempDexerity,
                                GameRewardType::TempInsight, GameRewardType::TempFortune})
        tables.AddHomeItem(furniture++, {{type, 2}});
    CharDataRaw raw = NewSave();
    raw.CompanyID = 12;
    raw.JobRank = 4;
    raw.Cash = 70;
    raw.TotalCashGain = 1000;
    raw.FoundationTechs = {{30001, 3}};
    raw.SpecialStrikes = {{20101, 3}};
    raw.InnerStrengths = {{15001, 1}};
    raw.HomeItems = {{11, 1}, {12, 1}, {13, 1}, {14, 1}, {15, 2}, {21, 1}, {22, 1}, {23, 1}, {24, 1}, {25, 1}};
    const CharData charData = Load(tables, raw, 3);
    EXPECT_EQ(charData.CharProperty, 301);
    EXPECT_EQ(charData.MoodIndexCap, 120);
    EXPECT_EQ(charData.EvaluationIndexCap, 144);
    EXPECT_EQ(charData.PerformanceCap, 233);  // one less than on the day of the job change
    // The start money of the talent is not paid again on loading, and putting the saved cash in
    // place does not count as a gain: 70 stays 70 and 1000 stays 1000.
    EXPECT_EQ(charData.Cash(), 70);
    EXPECT_EQ(charData.TotalCashGain, 1000);
    EXPECT_EQ(charData.AddOnStrength, 3);
    EXPECT_EQ(charData.AddOnAttack, 8);
    EXPECT_EQ(charData.ActiveSStrikeSlots, 2);
    EXPECT_EQ(charData.AbilityCap, 80);
    EXPECT_EQ(charData.HomeItemCap, 6);
    EXPECT_EQ(charData.FoundationCap, 7);
    EXPECT_EQ(charData.SpecialStrikeCap, 8);
    EXPECT_EQ(charData.InnerStrengthCap, 9);
    // The inner strength's 1 is not in here, or strength would show 3. Temporary values take only
    // what the furniture gives.
    for (int value : {charData.TempStrength, charData.TempConstitution, charData.TempDexerity, charData.TempInsight, charData.TempFortune})
        EXPECT_EQ(value, 2) << "from the furniture";
    EXPECT_EQ(charData.TempLogic, 3) << "from the talent";
    EXPECT_EQ(charData.FoundationUsage, 2);
    // Items are counted, not their levels, since one of the ten has level 2. They exceed the
    // capacity of 6 and are kept all the same.
    EXPECT_EQ(charData.HomeItemUsage, 10);
    EXPECT_EQ(charData.SpecialStrikeUsage, 2);
}

TEST(CharacterSave, RefusesWhatCannotBeLoaded) {
    const CharacterTables tables;
    // Each save has a single fault, so the exception can have no other cause.
    CharDataRaw noTemplate = NewSave(), noCompany = NewSave();
    noTemplate.CharTemplateID = 1;
    noCompany.CompanyID = 99;
    EXPECT_THROW(Load(tables, noTemplate), RuleError);
    EXPECT_THROW(Load(tables, noCompany), RuleError);
    // Star levels 0 and 6 lie just outside the range, whose ends 1 and 5 do load.
    EXPECT_THROW(Load(tables, NewSave(), 0), RuleError);
    EXPECT_THROW(Load(tables, NewSave(), 6), RuleError);

    // Loading from a record reports failure by an empty result instead of an exception. The
    // capture keeps the log messages out of the test's output.
    LogCapture quiet([](LogLevel, std::string_view) {});
    EXPECT_FALSE(GameSystem::AssembleCharDataFromRecord("", 1, 5, "Ming", {}, tables.Build()));
    // Keys in the text are numbers. The template 100 and company 10 are needed for any load, and a
    // null member must not make it fail. Name and date come from the arguments, not from the text.
    const auto loaded = GameSystem::AssembleCharDataFromRecord(R"({"2":100,"61":10,"79":null})", 1, 5, "Ming", {9}, tables.Build());
    ASSERT_TRUE(loaded);
    EXPECT_EQ(loaded->CharacterName, "Ming");
    EXPECT_EQ(loaded->LastPlayDate.Ticks, 9);
    EXPECT_TRUE(loaded->FoundationTechs.empty());
}

}  // namespace sorvane
