/*
 * Checks how lists of value updates change a character. The fixture holds one CharData and a set
 * of tables; Apply builds the registry afresh and runs the updates on that CharData, so the calls
 * within a test build on one another unless the test resets it. Many checks read the members
 * directly, while the test of all codes compares the saved form before and after through Members
 * and Changes. The later tests cover temporary and add-on bonuses, which have entry points of
 * their own, and the rule for working days.
 */
#include "model/CharacterValues.h"

#include <gtest/gtest.h>

#include "CharacterTables.h"
#include "foundation/Json.h"
#include "foundation/RuleError.h"
#include "model/CharacterSave.h"
#include "model/GameDays.h"
#include "model/GameValues.h"

namespace sorvane {

using enum CharValues;
using GameSystem::UpdateCharPermaValues;
using Updates = std::vector<ValueUpdate>;
using Pairs = std::vector<ValuePair>;

// GoogleTest makes a new object of this class for each TEST_F, so no test sees the character or
// the tables of another.
class CharacterValues : public testing::Test {
protected:
    // The skill rows end at level 3, so a few updates are enough to reach the top. Expense 501
    // runs for 12 instalments, and 502 goes on without end.
    CharacterValues() {
        tables.AddTechnique(30002, 3);
        tables.AddInnerStrength(15001, 3);
        tables.AddStrike(20101, 3);
        tables.AddExpense(501, 12);
        tables.AddExpense(502, -1);
    }

    // Changes charData in place. The returned pairs name what was newly gained, and are empty when
    // the updates only move numbers.
    Pairs Apply(const Updates& updates) { return UpdateCharPermaValues(tables.Build(), charData, updates); }

    // What a save holds, member by member.
    std::vector<std::string> Members() {
        // The empty arguments are the same in each call, so a difference between two results comes
        // from charData.
        const std::string saved = ToJson(GameSystem::ConvertCharDataToRaw(charData, {}, {}, {}, {}));
        std::vector<std::string> members{""};
        int depth = 0;
        // The outer braces are cut off, and a new member starts at each comma outside nested
        // brackets: a list such as [2,3] keeps its comma and stays in one member. Quotes are not
        // looked at, so text values in the save must hold no commas or brackets.
        for (const char letter : saved.substr(1, saved.size() - 2)) {
            depth += (letter == '[' || letter == '{') - (letter == ']' || letter == '}');
            if (letter == ',' && depth == 0)
                members.emplace_back();
            else
                members.back() += letter;
        }
        return members;
    }
    static std::string Changes(const std::vector<std::string>& before, const std::vector<std::string>& after) {
        std::string changes;
        // Members are compared by position, which needs both saves to list the same members in the
        // same order. at() throws if the later save is the longer one.
        for (size_t i = 0; i < after.size(); ++i)
            if (before.at(i) != after[i]) changes += (changes.empty() ? "" : ",") + after[i];
        return changes;
    }

    CharacterTables tables;
    CharData charData;
};

TEST_F(CharacterValues, ChangeAndStayInRange) {
    // The limit applies after each update and not once at the end: 95 + 10 stops at 100 and then
    // falls to 97, where a single sum of 102 would end at 100. The raised mood cap comes out at
    // 109, and 90 + 50 stops there. The last case starts at 99, above the attribute limit of 60,
    // and stays there because neither code touches the attribute.
    const struct {
        const char* name;
        int CharData::*member;
        int before;
        Updates updates;
        int after;
    } cases[] = {
        {"attribute", &CharData::Strength, 58, {{Strength, 5, {}}}, 60},
        {"attribute may reach 0", &CharData::Fortune, 2, {{Fortune, -5, {}}}, 0},
        {"combat value", &CharData::CritDamageMod, 290, {{CritMod, 20, {}}}, 300},
        {"ability stops at 100 on its way", &CharData::Logic, 95, {{Logic, 10, {}}, {Logic, -3, {}}}, 97},
        {"ability", &CharData::JobHopper, 3, {{JobHopper, -10, {}}}, 0},
        {"index under a cap raised before", &CharData::MoodIndex, 90, {{MoodCap, 10, {}}, {Mood, 50, {}}}, 109},
        {"veterancy", &CharData::Veterancy, 998, {{Veterancy, 5, {}}}, 999},
        {"rank", &CharData::JobRank, 24, {{JobRank, 1, {}}}, 24},
        {"salary has no limit", &CharData::SalaryToDate, -5, {{SalaryToDate, -10, {}}}, -15},
        {"unknown code", &CharData::Strength, 99, {{static_cast<CharValues>(903), 1, {}}, {CharStatusAddNote, 5, {}}}, 99},
    };
    for (const auto& c : cases) {
        // Each case needs a fresh character, or a cap raised by one of them would reach into the
        // next.
        charData = {};
        charData.*c.member = c.before;
        EXPECT_TRUE(Apply(c.updates).empty()) << c.name;
        EXPECT_EQ(charData.*c.member, c.after) << c.name;
    }
}

// Every code once, each with an amount of its own, so that no two of them can change places unseen.
TEST_F(CharacterValues, EachCodeChangesItsOwnValue) {
    // High maxima and caps give the amounts room. At a limit, two codes could end on the same
    // number and a swap would go unseen.
    charData.HPMax = charData.ManaMax = 300;
    charData.PerformanceCap = 500;
    charData.CritDamageMod = 120;
    charData.MoodIndexCap = charData.SpiritIndexCap = charData.EncounterIndexCap = charData.HealthIndexCap = charData.EvaluationIndexCap =
        150;
    // Affection counts just for a person who is already listed, so 3 must be there before the
    // updates run.
    charData.RomanceProgress = {{3, 0}};
    charData.DayElapsed = 0;  // the first of a month, when the month's salary comes
    Updates updates;
    int amount = 0;
    for (CharValues code : ValuesOf<CharValues>()) {
        // The amount grows for ClearExpenses too, so it is the place of the code in the
        // enumeration, counted from 1. For codes that write into a record it also serves as the
        // id.
        ++amount;
        if (code == UnlockKey || code == UnlockKeySet || code == Affection)
            updates.push_back({code, 0, std::vector{code == Affection ? 3 : amount, amount}});
        else if (code == ExpenseEntries)
            updates.push_back({code, 0, Pairs{{amount, amount}}});
        else if (code != ClearExpenses)
            updates.push_back({code, amount, {}});
    }
    const std::vector<std::string> before = Members();
    Apply(updates);
    // A number that started above zero shows the sum, such as 134 for 120 + 14. Where a code
    // records an id, the amount is the key and the value is 1.
    EXPECT_EQ(Changes(before, Members()),
              R"("31":42,"32":43,"33":44,"34":45,"35":46,"36":47,"37":48,"38":49,"39":50,"40":51,"41":52,"42":22,"43":21,)"
              R"("45":[{"I":66,"V":66}],"46":94,"47":84,"48":87,"49":85,"50":137,"51":111,"52":16,"53":17,"54":18,"55":19,)"
              R"("56":20,"57":2.0,"58":304.0,"59":305.0,"60":25.0,"61":28,"62":24,"66":23,"67":8,"68":134,"69":10,"70":11,)"
              R"("71":12,"72":13,"73":9,"118":15,"79":{"53":1,"54":1},"80":{"56":1},"81":{"55":1},"84":{"39":1},"85":{"41":1},)"
              R"("87":{"3":64},"88":{"57":1},"89":{"58":1},"104":{"63":63,"65":65},"90":{"62":1},"115":1,"116":1,"92":{"59":1},)"
              R"("s1":21,"s3":22,"s5":25,"s6":25)");
    // None of these caps appears among the changed members of the save, so they are read from
    // charData. 524 is 500 + 24, and the index caps are 150 plus 29 to 33.
    EXPECT_EQ((std::vector{charData.PerformanceCap, charData.EvaluationIndexCap, charData.EncounterIndexCap, charData.MoodIndexCap,
                           charData.SpiritIndexCap, charData.HealthIndexCap}),
              (std::vector{524, 179, 180, 181, 182, 183}));
}

TEST_F(CharacterValues, PoolsFollowOneAnother) {
    // 300 - 500 would fall below zero, and the maximum stops at 200. Lowering it leaves the
    // current health at 290; the new maximum takes hold when the current value is next updated, so
    // 290 + 1 becomes 200. The first mana is held to ManaMax, which turns 900 into 150.
    charData.HPMax = 300;
    charData.HealthCurrent = 290;
    Apply({{HPMax, -500, {}}});
    EXPECT_EQ(charData.HPMax, 200);
    EXPECT_EQ(charData.HealthCurrent, 290);
    Apply({{HPCurrent, 1, {}}});
    EXPECT_EQ(charData.HealthCurrent, 200);
    charData.ManaMax = 150;
    Apply({{ManaStart, 900, {}}});
    EXPECT_EQ(charData.ManaStart, 150);
}

TEST_F(CharacterValues, CareerResetsPerformance) {
    // The steps share one character and depend on their order. Joining the company already held
    // changes nothing. Losing a rank sets performance to half its cap, 101 / 2 = 50, and gaining
    // one sets it to 0. The cap also bounds it from below at -101, and a real change of company
    // clears it.
    charData.JobRank = 3;
    charData.CompanyID = 10;
    charData.PerformanceCap = 101;
    charData.SetPerformance(80);
    Apply({{CompanyID, 10, {}}});
    EXPECT_EQ(charData.Performance(), 80);
    Apply({{JobRank, -1, {}}});
    EXPECT_EQ(charData.Performance(), 50);
    EXPECT_EQ(charData.EvaluationIndex, 49);
    Apply({{JobRank, 1, {}}});
    EXPECT_EQ(charData.Performance(), 0);
    Apply({{Performance, -500, {}}});
    EXPECT_EQ(charData.Performance(), -101);
    Apply({{CompanyID, 12, {}}});
    EXPECT_EQ(charData.Performance(), 0);
    EXPECT_EQ(charData.CompanyID, 12);

    charData.JobRank = 5;
    charData.SetPerformance(-7);
    // Both registries are temporaries that live until the end of this statement, so the company
    // row stays valid during the call. Rank 4 is the new rank, while the character still holds 5,
    // for which the tables have no row.
    GameSystem::SetNewCompanyValues(tables.Build(), charData, *tables.Build().GetCompanyData(12), 4);
    EXPECT_EQ(charData.EvaluationIndexCap, 144);
    EXPECT_EQ(charData.EvaluationIndex, 72);
    EXPECT_EQ(charData.EncounterIndex, 72);
    // 234 is 1.3 times the 180 that rank 4 requires. Half of -7 is -3.5 and is expected as -4,
    // where integer division would give -3.
    EXPECT_EQ(charData.PerformanceCap, 234);
    EXPECT_EQ(charData.Performance(), -4);
}

TEST_F(CharacterValues, SkillsAreLearnedAndRaised) {
    const ValueUpdate technique{FoundationTech, 30002, {}}, inner{InnerStrength, 15001, {}}, strike{SpecialStrike, 20101, {}};
    // The strike is raised twice and the event recorded twice, yet each is reported once. Learning
    // the technique is not reported.
    EXPECT_EQ(Apply({technique, inner, strike, strike, {EventRecord, 9, {}}, {EventRecord, 9, {}}}),
              (Pairs{{2, 15001}, {2, 20101}, {3, 9}}));
    // A technique uses capacity from its first level, the other two from their second: the strike
    // at level 2 counts 1, and the inner strength at level 1 counts 0.
    EXPECT_EQ(charData.FoundationUsage, 1);
    EXPECT_EQ(charData.InnerStrengthUsage, 0);
    EXPECT_EQ(charData.SpecialStrikeUsage, 1);
    EXPECT_EQ(charData.EventRecord[9], 2);
    // Level 1 and three more lessons would make 4, but the row ends at 3, and the usage follows
    // the level reached. Specialty for the same id adds no level.
    Apply({technique, technique, technique, {Specialty, 30002, {}}});
    EXPECT_EQ(charData.FoundationTechs[30002], 3);
    EXPECT_EQ(charData.FoundationUsage, 3);
    // A skill without a row can be learned, and stays at that level.
    Apply({{SpecialStrike, 29999, {}}, {SpecialStrike, 29999, {}}});
    EXPECT_EQ(charData.SpecialStrikes[29999], 1);
}

TEST_F(CharacterValues, MoneyAndExperienceHaveAnEnd) {
    // Starting one below the limit, an increase of 5 would overshoot it by 4.
    charData.SetCash(GameValues::CashMax - 1);
    charData.SetExp(GameValues::ExpMax - 1);
    Apply({{Cash, 5, {}}, {Exp, 5, {}}});
    EXPECT_EQ(charData.Cash(), GameValues::CashMax);
    EXPECT_EQ(charData.Exp(), GameValues::ExpMax);
}

TEST_F(CharacterValues, RecordsCount) {
    // Quest 7 is listed twice; completing it removes both entries but counts once. Affection takes
    // person 3 from 95 to the limit of 100, and person 4, who is not listed, gets no entry. The
    // repeated UnlockKey adds up to 2 + 2 = 4.
    charData.OngoingQuest = {{7, 1, {0}}, {8, 1, {0}}, {7, 2, {0}}};
    charData.RegionExplorationForecast = {{1, false}, {2, false}};
    charData.RomanceProgress[3] = 95;
    using Numbers = std::vector<int>;
    Apply({{QuestCompleted, 7, {}},
           {Book, 5, {}},
           {HomeItems, 11, {}},
           {HomeItems, 12, {}},
           {UnlockKey, 0, Numbers{5, 2}},
           {UnlockKey, 0, Numbers{5, 2}},
           {UnlockKeySet, 0, Numbers{6, 1}},
           {Affection, 0, Numbers{3, 10}},
           {Affection, 0, Numbers{4, 10}},
           {UnvielAllRegionEvents, 0, {}},
           {ExpenseEntries, 0, Pairs{{1, 800}}}});
    EXPECT_EQ(charData.OngoingQuest.size(), 1u);
    EXPECT_EQ(charData.CompletedQuests[7], 1);
    EXPECT_EQ(charData.ReadingCount, 1);
    EXPECT_EQ(charData.HomePurchaseCount, 2);
    EXPECT_EQ(charData.HomeItemUsage, 1);  // the house itself uses none
    EXPECT_EQ(charData.UnlockKeys[5], 4);
    EXPECT_EQ(charData.UnlockKeys[6], 1);
    EXPECT_EQ(charData.RomanceProgress[3], 100);
    EXPECT_FALSE(charData.RomanceProgress.contains(4));
    EXPECT_TRUE(charData.RegionExplorationForecast[2]);
    EXPECT_EQ(charData.Expenses, (Pairs{{1, 800}}));
    Apply({{ClearExpenses, 0, {}}});
    EXPECT_TRUE(charData.Expenses.empty());
}

TEST_F(CharacterValues, PaymentsAreAddedExtendedAndRemoved) {
    // A positive id adds the instalments of its row to those left, 3 + 12 = 15, and a finished
    // entry at 0 starts over at 12. The negative id takes payment 502 away. Expense 503 has no
    // row, so nothing is added.
    const struct {
        const char* name;
        Pairs before;
        int id;
        Pairs after;
    } cases[] = {
        {"new instalments", {}, 501, {{501, 12}}},
        {"more instalments", {{501, 3}}, 501, {{501, 15}}},
        {"finished ones begin again", {{501, 0}}, 501, {{501, 12}}},
        {"new endless payment", {}, 502, {{502, -1}}},
        {"endless payment goes on", {{502, -1}}, 502, {{502, -1}}},
        {"endless payment ends", {{502, -1}}, -502, {}},
        {"nothing to end", {}, -502, {}},
        {"unknown expense", {}, 503, {}},
    };
    for (const auto& c : cases) {
        charData.Payables = c.before;
        Apply({{Payable, c.id, {}}});
        EXPECT_EQ(charData.Payables, c.after) << c.name;
    }
}

TEST_F(CharacterValues, MonthSalaryComesOnTheFirst) {
    // The amount is the day itself, so the sum tells which day paid: 31 alone, where all three
    // would give 93. Day 31 is 1 February because day 0 is 1 January.
    for (int day : {30, 31, 32}) {
        charData.DayElapsed = day;
        Apply({{MonthSalary, day, {}}});
    }
    EXPECT_EQ(charData.SalaryToDate, 31);
    EXPECT_EQ(GameSystem::FindGameDate(31).ToText(), "1975-02-01T06:00:00");
}

TEST_F(CharacterValues, MalformedExtraDataStops) {
    // Updates before the malformed one stay in effect: the first 5 is kept, the exception ends the
    // list, and the second 5 is not added. Affection needs two numbers and has none here.
    EXPECT_THROW(Apply({{Cash, 5, {}}, {Affection, 1, {}}, {Cash, 5, {}}}), RuleError);
    EXPECT_EQ(charData.Cash(), 5);
    EXPECT_THROW(Apply({{UnlockKey, 0, std::vector<int>{1}}}), RuleError);
}

TEST_F(CharacterValues, TemporaryChangesAddButForLocksAndHomeCapacity) {
    using enum CharValueRT;
    // TheFive adds 2 to each attribute, so insight ends at 2 + 1 = 3 and fortune at 2. The two
    // home capacities give 5 and not 8, and a lock takes its number as a state, here Middle for 2.
    GameSystem::UpdateTemporaryCharStat(charData, {{TheFive, 2},
                                                   {CharValueRT::Insight, 1},
                                                   {HomeItemCap, 3},
                                                   {HomeItemCap, 5},
                                                   {AbilityCap, 4},
                                                   {MoodIndexLock, 2},
                                                   {SStrikeSlot, 1},
                                                   {LabourLock, 1}});
    EXPECT_EQ(charData.TempInsight, 3);
    EXPECT_EQ(charData.TempFortune, 2);
    EXPECT_EQ(charData.HomeItemCap, 5);
    EXPECT_EQ(charData.AbilityCap, 4);
    EXPECT_EQ(charData.MoodIndexLock, IndexLock::Middle);
    EXPECT_EQ(charData.ActiveSStrikeSlots, 1);
    // Skill rewards go to the AddOn members and leave TempAttack at 0. The slot count is expected
    // to stay at 1 rather than grow to 2.
    GameSystem::UpdateSkillRewardAddOnStats(charData, {{TheFive, 2}, {CharValueRT::Attack, 7}, {SStrikeSlot, 1}});
    EXPECT_EQ(charData.AddOnFortune, 2);
    EXPECT_EQ(charData.AddOnAttack, 7);
    EXPECT_EQ(charData.TempAttack, 0);
    EXPECT_EQ(charData.ActiveSStrikeSlots, 1);
}

TEST(GameDays, KnowWorkingDays) {
    CharacterTables tables;
    GameDateEvent newYear;
    newYear.ElapsedDay = 1;
    newYear.IsHoliday = true;
    tables.Tables.GameDateEvent.Union({{newYear}, &GameDateEvent::ElapsedDay});
    const GameData data = tables.Build();
    CharData charData;
    charData.CompanyID = 10;
    // Day 0 is a Wednesday.
    const bool isWorking[] = {true, false, true, false, false, true};
    // Day 1 is off through the holiday event. Days 3 and 4 are Saturday and Sunday, which the
    // company lists as 6 and 7.
    for (int day = 0; day < 6; ++day) {
        charData.DayElapsed = day;
        EXPECT_EQ(GameSystem::IsWorkingDay(charData, data), isWorking[day]) << day;
    }
    const GameDateEvent* event = nullptr;
    // Forced work overrides the holiday, but the event of the day is still handed out.
    charData.LabourLock = LabourStatus::ForceWork;
    EXPECT_TRUE(GameSystem::IsWorkingDay(charData, data, 1, {6, 7}, event));
    EXPECT_TRUE(event && event->IsHoliday);
    // Paid leave turns an ordinary Wednesday into a day off. The pointer still holds the event of
    // day 1 here, so the call has to reset it to null for a day without one.
    charData.LabourLock = LabourStatus::PayLeave;
    EXPECT_FALSE(GameSystem::IsWorkingDay(charData, data, 0, {6, 7}, event));
    EXPECT_FALSE(event);
}

}  // namespace sorvane
