/*
 * Feeds small CSV texts to the CSVReader parsers of the day tables and checks both the rows they
 * accept and what they report about the rest. Most tests start from one good record, from which
 * Line makes variants by replacing cells at given column indexes or by cutting the record after a
 * number of cells. Rejected records go to the sink of a Dropped, whose LogLines hold the messages;
 * some rejections add no message. In the ending, home item and slide tables, records that share an
 * id are merged into one entry, so there the order of records matters.
 */
#include <gtest/gtest.h>

#include "TableTesting.h"
#include "foundation/Log.h"
#include "model/BookData.h"
#include "model/CompanyData.h"
#include "model/EndingData.h"
#include "model/ExpenseData.h"
#include "model/GeneralActionData.h"
#include "model/HomeItemData.h"
#include "model/JobRankData.h"
#include "model/QuestData.h"
#include "model/RegionData.h"
#include "model/RomanceTargetData.h"
#include "model/SlideShowSequence.h"
#include "model/TournamentData.h"
#include "model/WorkHardAction.h"

namespace sorvane {

using Lines = std::vector<std::string>;

// Columns 9 to 11 hold the requirement and column 13 the great success rate. Type and value pairs
// follow from column 14: type 0 with 9 yields no reward, 102 with 5~6 becomes Exp with 5 and 6,
// and 103 with 1 is the great reward.
constexpr std::string_view kAction = "7,1,3,Name,2,About,Reward,Great,Needs,1 Strength,4,30~40,,60,0,9,102,5~6,,,,,103,1,,,,";

TEST(GeneralActionTable, ReadsRows) {
    // The line of column titles yields no action, and ActionType::None as the filter lets both
    // types through. In the second record the requirement type is empty, so the x in the next
    // column does no harm and the requirement stays at its default.
    auto actions = CSVReader::ParseGeneralActionsCSV(
        "ActionID,SpriteID,ActionType\n" + Line(kAction) + Line(kAction, {{9, ""}, {10, "x"}, {2, "108"}}), ActionType::None);
    ASSERT_EQ(actions.size(), 2u);
    EXPECT_EQ(actions[0].ActionID, 7);
    EXPECT_EQ(actions[0].ActionType, ActionType::Socialize);
    EXPECT_EQ(actions[0].Requirement, (EventRequirement{RequirementType::Strength, BoolOperator::GreaterThanOrEqual, 30, 40}));
    EXPECT_EQ(actions[0].GreatSuccessRate, 60);
    EXPECT_EQ(actions[0].Reward, (std::vector<CharReward>{{GameRewardType::Exp, 5, 6}})) << "slots are independent";
    EXPECT_EQ(actions[0].GreatReward, (std::vector<CharReward>{{GameRewardType::Performance, 1, 0}}));
    EXPECT_EQ(actions[1].ActionType, ActionType::Leisure);
    EXPECT_EQ(actions[1].Requirement, EventRequirement());
}

TEST(GeneralActionTable, FiltersByType) {
    Dropped dropped;
    // The second record is well formed but of another type; the third fails earlier, because its
    // type is a word where a number is needed. Both must reach the sink, in the order of the text.
    auto actions = CSVReader::ParseGeneralActionsCSV(Line(kAction) + Line(kAction, {{2, "108"}}) + Line(kAction, {{2, "Leisure"}}),
                                                     ActionType::Socialize, dropped.Sink);
    EXPECT_EQ(actions.size(), 1u);
    ASSERT_EQ(dropped.Rows.size(), 2u);
    EXPECT_EQ(dropped.Rows[0].Reason, "non matching action type");
    // In the position [3:2] the line counts from 1 and the column from 0, so this points at the
    // third cell.
    EXPECT_EQ(dropped.Rows[1].LogLine, "Error [3:2] ActionType \"Leisure\" is not a whole number\n[3]: 3");
}

TEST(WorkActionTable, ReadsRows) {
    constexpr std::string_view good = "7,1,2,Name,About,Reward,Great,Needs,,,,,50,3,60,103,10,,,,,,,101,5,,,,";
    // Column 13 is the ability that gives the bonus. A text without a number there means
    // AbilityType::None and keeps the record, whereas a word in the ActionType column of the
    // general actions drops it.
    auto actions = CSVReader::ParseWorkHardActionsCSV(Line(good) + Line(good, {{13, "none"}}));
    ASSERT_EQ(actions.size(), 2u);
    EXPECT_EQ(actions[0].ActionType, WorkActionType::Clerical);
    EXPECT_EQ(actions[0].EncounterRate, 50);
    EXPECT_EQ(actions[0].AbilityBonusType, AbilityType::Creativity);
    EXPECT_EQ(actions[1].AbilityBonusType, AbilityType::None);
    EXPECT_EQ(actions[0].Rewards.size(), 1u);
    EXPECT_EQ(actions[0].GreatRewards.size(), 1u);
}

TEST(CompanyTable, ReadsRows) {
    // Numbers may stand inside other text: Level 4 is read as 4 and +15% as 15. Column 6 is the
    // range of job ranks and must hold exactly two numbers, so both 2 and 1~2~3 are refused, while
    // an empty holiday list in column 15 is accepted.
    constexpr std::string_view good = "3,11,Name,About,5,0,1~3,2,9,1,Level 4,70,30,15,0,6~7,+15%,2";
    Dropped dropped;
    auto companies = CSVReader::ParseCompanyCSV(
        Line(good) + Line(good, {{15, ""}}) + Line(good, {{6, "2"}}) + Line(good, {{6, "1~2~3"}}) + Line(good, {{5, "any"}}), dropped.Sink);
    ASSERT_EQ(companies.size(), 2u);
    const CompanyData& company = companies[0];
    EXPECT_EQ(company.Industry, IndustryType::Finance);
    EXPECT_EQ(company.EntryJobRankMin, 1);
    EXPECT_EQ(company.EntryJobRankMax, 3);
    EXPECT_EQ(company.RequirementType, AbilityType::Smartness);
    EXPECT_EQ(company.RequirementValue, 4);
    EXPECT_EQ(company.CompanyScale, CompanyScaleType::Medium);
    EXPECT_EQ(company.Holidays, (std::vector{6, 7}));
    EXPECT_EQ(company.SalaryMod, 15);
    EXPECT_EQ(company.StarGrade, 2);
    EXPECT_TRUE(companies[1].Holidays.empty());
    EXPECT_EQ(dropped.LogLines(), (Lines{"Error [3:6] RequirementMinMax :  [Company ID 3] Invalid Job Requirement MinMax\n[3]: 3",
                                         "Error [4:6] RequirementMinMax :  [Company ID 3] Invalid Job Requirement MinMax\n[4]: 4",
                                         "Error [5:5] RequirementType :  \"any\" is not a whole number\n[5]: 5"}));
}

TEST(JobRankTable, FillsGaps) {
    // The first record leaves column 9, the monthly salary, empty and gets 9000, which is 30 times
    // the 300 in column 8; the second states 8000 and keeps it. An empty title cell becomes the
    // text null, so the titles after it keep their places.
    auto ranks = CSVReader::ParseJobRanksCSV("1,Clerk,a,b,,d,e,100,300,,5\n2,,,,,,,0,300,8000,5\n");
    ASSERT_EQ(ranks.size(), 2u);
    EXPECT_EQ(ranks[0].MonthlySalary, 9000);
    EXPECT_EQ(ranks[0].JobTitles[0], "Clerk");
    EXPECT_EQ(ranks[0].JobTitles[3], "null");
    EXPECT_EQ(ranks[0].JobTitles[5], "e");
    EXPECT_EQ(ranks[1].MonthlySalary, 8000);
}

TEST(ExpenseTable, DropsRowsSilently) {
    Dropped dropped;
    auto expenses = CSVReader::ParseExpenseCSV("1,Loan,12,500\n2,Loan,12,5.5\n", dropped.Sink);
    ASSERT_EQ(expenses.size(), 1u);
    EXPECT_EQ(expenses[0].PayCount, 12);
    EXPECT_EQ(expenses[0].PaymentAmount, 500);
    // The record with 5.5 is refused for not being whole. It reaches the sink but has no log line,
    // so counting log lines alone would miss it.
    EXPECT_EQ(dropped.Rows.size(), 1u);
    EXPECT_EQ(dropped.LogLines(), Lines());
}

TEST(RomanceTable, NeedsANameAndEventPools) {
    constexpr std::string_view good = "5,1,Mei,3,,,,,101~102,About,Story,Unlock";
    Dropped dropped;
    // The empty name and the event pool without a number each drop their record without a log
    // line. The last record is cut to 11 cells, which leaves out column 11, and a missing column
    // is logged.
    auto targets = CSVReader::ParseRomanceTargetsCSV(Line(good) + Line(good, {{2, ""}}) + Line(good, {{8, "none"}}) + Line(good, {}, 11),
                                                     dropped.Sink);
    ASSERT_EQ(targets.size(), 1u);
    EXPECT_EQ(targets[0].EventIDPool, (std::vector{101, 102}));
    EXPECT_EQ(targets[0].Requirement, EventRequirement());
    EXPECT_EQ(targets[0].UnlockCondition, "Unlock");
    EXPECT_EQ(dropped.LogLines(), (Lines{"Error [4:11]: UnlockCondition There is no column 11\n[4]: 4"}));
}

TEST(EndingTable, GathersRequirements) {
    constexpr std::string_view good = "5,9,1,2,Title,1,4,10,,Story";
    Dropped dropped;
    // The first record fails on its image, so id 7 is still unused when the fifth record brings
    // it. The third adds a second requirement to ending 5, whose image and title stay as the
    // second record set them, and the fourth has no requirement type and so adds none. The last
    // one is cut before the requirement is complete.
    auto endings = CSVReader::ParseEndingCSV(Line(good, {{0, "7"}, {1, "x"}}) + Line(good) + Line(good, {{1, ""}, {4, ""}, {5, "2"}}) +
                                                 Line(good, {{5, ""}}) + Line(good, {{0, "7"}, {4, "Seven"}}) + Line(good, {}, 7),
                                             dropped.Sink);
    ASSERT_EQ(endings.size(), 2u);
    EXPECT_EQ(endings[0].EndingID, 5);
    EXPECT_EQ(endings[0].EndingImageID, 9);
    EXPECT_EQ(endings[0].EndingTitle, "Title");
    EXPECT_EQ(endings[0].StoryInfo, "Story");
    ASSERT_EQ(endings[0].Requirements.size(), 2u);
    EXPECT_EQ(endings[0].Requirements[1].RequirementType, RequirementType::Constitution);
    EXPECT_EQ(endings[1].EndingTitle, "Seven") << "a record that failed leaves its id free";
    // A requirement is reported at column 5, where it begins, although the cell that is missing is
    // column 7.
    EXPECT_EQ(dropped.LogLines(),
              (Lines{"Error [1:1] ImageID : \"x\" is not a whole number", "Error [6:5] Requirement : There is no column 7"}));
}

TEST(BookTable, ReadsRows) {
    constexpr std::string_view good = "4,1,Name,3,2,50,1,900,Effect,About,7,401,1,402,2";
    // In column 6 a 1 marks the book as unique and a 2 does not. Type 0 in column 11 empties the
    // first reward slot without affecting the second, and an empty column 7 drops the whole
    // record.
    auto books = CSVReader::ParseBookCSV(Line(good) + Line(good, {{6, "2"}, {11, "0"}}) + Line(good, {{7, ""}}));
    ASSERT_EQ(books.size(), 2u);
    EXPECT_TRUE(books[0].IsUnique);
    EXPECT_EQ(books[0].BookType, BookType::Novel);
    EXPECT_EQ(books[0].Rewards, (std::vector<CharReward>{{GameRewardType::Smartness, 1, 0}, {GameRewardType::Logic, 2, 0}}));
    EXPECT_FALSE(books[1].IsUnique);
    EXPECT_EQ(books[1].Rewards, (std::vector<CharReward>{{GameRewardType::Logic, 2, 0}}));
}

TEST(HomeItemTable, GathersLevels) {
    constexpr std::string_view good = "11,3,2,,One,100,7,0,5,Effect,Story";
    Dropped dropped;
    auto items =
        CSVReader::ParseHomeItemsCSV(Line(good, {{0, "12"}, {8, "5~6"}}) + Line(good) + Line(good, {{4, "Two"}, {1, "x"}, {5, ""}}) +
                                         Line(good, {{4, "Three"}, {1, "5"}}) + Line(good, {{8, "5~6"}}) +
                                         Line(good, {{0, "12"}, {1, "4"}, {4, "Other"}}) + Line(good, {}, 10),
                                     dropped.Sink);
    ASSERT_EQ(items.size(), 2u);
    EXPECT_EQ(items[0].HomeItemID, 11);
    EXPECT_EQ(items[0].HomeItemCategoryName, "One");
    EXPECT_EQ(items[0].SpriteID, 3);
    EXPECT_EQ(items[0].Type, HomeItemType::Accessories);
    ASSERT_EQ(items[0].LevelData.size(), 3u);
    EXPECT_EQ(items[0].GetLevel(2)->SpriteID, 3) << "the item's own";
    EXPECT_EQ(items[0].GetLevel(3)->SpriteID, 5);
    EXPECT_EQ(items[0].LevelData[0].HomeItemEffect, (CharReward{GameRewardType::None, 5, 0})) << "type 0 counts here";
    // A level beyond the last one gives the last one, here the third.
    EXPECT_EQ(items[0].GetLevel(9)->LevelName, "Three");
    EXPECT_EQ(items[0].GetLevel(2)->ItemCost, 0);
    EXPECT_EQ(items[1].HomeItemCategoryName, "Other");
    EXPECT_EQ(items[1].SpriteID, 4);
    EXPECT_EQ(dropped.LogLines(), (Lines{"Error [7:10]: There is no column 10\n[7]: 7"}));
}

TEST(SlideTable, GathersSequences) {
    // Column 2 is the image, 3 and 4 the header in two languages, 5 and 6 the content. Sequence 9
    // has no content and the record of 4 is too short, so neither appears. The others stand in the
    // order in which their ids first occur.
    const std::string text = "SlideID,,SpriteID\n3,,7,,,Text,CN\n1,,,Header,,One,\n3,,x,H,HCN,More,\n9,,1,Empty,,,\n4,,1,Short\n";
    auto sequences = CSVReader::ReadSlideSequences(text);
    ASSERT_EQ(sequences.size(), 2u);
    EXPECT_EQ(sequences[0].SequenceID, 3);
    // The first entry of sequence 3 has no header, so the notes come from the second.
    EXPECT_EQ(sequences[0].Notes, "H");
    ASSERT_EQ(sequences[0].Entries.size(), 2u);
    EXPECT_EQ(sequences[0].Entries[0].ImageID, 7);
    EXPECT_EQ(sequences[0].Entries[0].Content_MultiLang, (Lines{"Text", "CN"}));
    EXPECT_EQ(sequences[0].Entries[1].ImageID, -1);
    EXPECT_EQ(sequences[0].Entries[1].Header().GetString(LanguageE::CN), "HCN");
    EXPECT_EQ(sequences[1].SequenceID, 1);

    std::string log;
    // The capture must be alive while the parser runs. It joins the messages with nothing between
    // them, which is why the count runs straight into [ID 3] in the expected text.
    LogCapture capture([&](LogLevel level, std::string_view line) {
        EXPECT_EQ(level, LogLevel::Warning);
        log += line;
    });
    CSVReader::ParseTutorialSlideCSV(text, true);
    EXPECT_EQ(log, "2 Slide Sequence parsed[ID 3] H\n[]-Text\n[H]-More\n[ID 1] Header\n[Header]-One\n");
}

TEST(QuestTable, ReadsRows) {
    constexpr std::string_view good = "1,Kind 1,Name,2,About,401,30,5,Done,1,4,10,,0,,,,50,1,20,101,500,7";
    Dropped dropped;
    auto quests = CSVReader::ParseQuestsCSV(
        Line(good) + Line(good, {{6, ""}, {18, "0"}}) + Line(good, {{5, "3"}}) + Line(good, {{17, "often"}}), dropped.Sink);
    ASSERT_EQ(quests.size(), 2u);
    EXPECT_EQ(quests[0].Genre, 1);
    EXPECT_EQ(quests[0].QuestType, QuestObjectiveType::GainPerformance);
    EXPECT_EQ(quests[0].ObjectiveValue, 30);
    EXPECT_EQ(quests[0].QuestTargetID, 5);
    EXPECT_EQ(quests[0].Requirements.size(), 1u);
    EXPECT_TRUE(quests[0].IsRepeatable);
    EXPECT_EQ(quests[0].Rewards.size(), 1u);
    EXPECT_EQ(quests[0].QuestTimeLimit, 7);
    EXPECT_EQ(quests[1].ObjectiveValue, 0);
    EXPECT_EQ(dropped.LogLines(), (Lines{"Error [4:17] EncounterRate : \"often\" is not a whole number"}));
}

TEST(RegionTable, ReadsRows) {
    constexpr std::string_view good = "2,3,Name,Faction,Sector,4,-1.5,+2e1,7,2001~2002,50,3,About";
    Dropped dropped;
    // A pool without a number drops the region without a log line, but a position that is not a
    // number is logged. Signs and exponents are understood: +2e1 in column 7 becomes 20 and goes
    // to z, not y.
    auto regions = CSVReader::ParseRegionCSV(Line(good) + Line(good, {{9, "a~b"}}) + Line(good, {{6, "left"}}), dropped.Sink);
    ASSERT_EQ(regions.size(), 1u);
    EXPECT_EQ(regions[0].RegionSpriteID, RegionType::KwaiChung);
    EXPECT_EQ(regions[0].Style, CombatStyle::Blade);
    EXPECT_EQ(regions[0].MapPosition.x, -1.5f);
    EXPECT_EQ(regions[0].MapPosition.z, 20.f);
    EXPECT_EQ(regions[0].ExplorationEventPoolID, (std::vector{2001, 2002}));
    EXPECT_EQ(dropped.LogLines(), (Lines{"Error [3:6] PosX  : \"left\" is not a number"}));
}

TEST(TournamentTable, NeedsAnOpponent) {
    constexpr std::string_view good = "2,3,Name,1,3,50,-1,100,,,5000,,801,x,,802,,About,Done";
    // The opponents stand in columns 12 to 16, and cells without a number are skipped, so 801, x,
    // empty, 802, empty gives two. Clearing 12 and 15 leaves no opponent, and the tournament is
    // dropped.
    auto tournaments = CSVReader::ParseTournamentsCSV(Line(good) + Line(good, {{12, ""}, {15, ""}}));
    ASSERT_EQ(tournaments.size(), 1u);
    EXPECT_EQ(tournaments[0].OpponentIDList, (std::vector{801, 802}));
    EXPECT_EQ(tournaments[0].PrerequisiteType, TournamentPrerequisiteType::Veterancy);
    EXPECT_EQ(tournaments[0].DQValue, -1);
    EXPECT_TRUE(tournaments[0].TournamentPrizeItems.empty());
    EXPECT_EQ(tournaments[0].TournamentPrizeMoney, 5000);
    EXPECT_EQ(tournaments[0].OnCompleteMessage, "Done");
}

}  // namespace sorvane
