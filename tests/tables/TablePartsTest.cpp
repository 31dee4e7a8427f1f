/*
 * Checks the way of table records from base64 parts, or from a folder of CSV files, into the
 * tables and the game data. ReadTablePart parses a part and returns a function that later joins
 * the result into a VersionData, so parsing can run on many threads while joining stays on one.
 * The tables keep the raw text of each part beside the parsed records. The folder tests gather
 * dropped rows and log lines, and compare them with what is expected.
 */
#include "../Project.h"
#include "tables/TableParts.h"

#include <gtest/gtest.h>
#include <unistd.h>

#include <thread>

#include "TableTesting.h"
#include "foundation/Base64.h"
#include "foundation/Files.h"
#include "foundation/Log.h"
#include "model/BookData.h"
#include "model/ExpenseData.h"
#include "model/GameDataManager.h"
#include "model/PlayerNameDB.h"
#include "model/VersionData.h"
#include "tables/TableFolder.h"

namespace sorvane {

TEST(TableParts, JoinsPartsInTheTableOfTheirKind) {
    const std::string first = ToBase64("1,Loan,12,500\n2,First,1,1\n2,Second,1,1\n"), second = ToBase64("2,Newer,1,1\n3,Rent,0,9\n");
    VersionData tables;
    ReadTablePart(DATAPART_CSV::Expense, first, 1, 7)(tables);
    // Taken before the second part is joined: the later checks read through this pointer, so they
    // show that joining fills the same object and does not put a new one in its place.
    const auto shared = tables.Expense.Datas;
    ReadTablePart(DATAPART_CSV::Expense, second, 2, 8)(tables);
    ASSERT_EQ(shared->size(), 3u);
    EXPECT_EQ(shared->Find(2)->ExpenseName, "Newer");
    EXPECT_EQ(tables.Expense.Raws.at(1), first);
    EXPECT_EQ(tables.Expense.Raws.at(2), second);
}

TEST(TableParts, EveryDownloadedKindHasItsTable) {
    VersionData tables;
    // Each kind gets a part number of its own, its value plus 1. A part that went to the wrong
    // table would show there as a foreign or second number.
    for (DATAPART_CSV kind : ValuesOf<DATAPART_CSV>()) ReadTablePart(kind, "", static_cast<int>(kind) + 1, 1)(tables);
    for (DATAPART_CSV kind : ValuesOf<DATAPART_CSV>()) {
        const CSVData_Base* table = GetBaseData(tables, kind);
        const bool isDownloaded = kind < DATAPART_CSV::PlyPartLimit || kind == DATAPART_CSV::Character_Event;
        ASSERT_EQ(table != nullptr, isDownloaded) << Name(kind);
        EXPECT_TRUE(!table || (table->Raws.size() == 1 && table->Raws.contains(static_cast<int>(kind) + 1))) << Name(kind);
    }
}

TEST(TableParts, RefusesWhatIsNotBase64) {
    // The call itself throws, before there is a function to run on any tables. The same text
    // passes for Character_Start, so the check depends on the kind.
    EXPECT_THROW(ReadTablePart(DATAPART_CSV::Book, "1,2,3", 1, 1), std::invalid_argument);
    EXPECT_NO_THROW(ReadTablePart(DATAPART_CSV::Character_Start, "1,2,3", 1, 1));
}

TEST(TableParts, ParsesOnManyThreads) {
    std::string text;
    for (int id = 0; id < 500; ++id) text += std::to_string(id) + ",1,Name,3,2,50,1,900,Effect,About,7,401,1,402,2\n";
    const std::string raw = ToBase64(text);
    // Each worker writes only its own element, and the place in the array, 0 to 15, is its part
    // number. The array must outlive the threads, which are joined before it is read.
    TableMerge merges[16];
    std::vector<std::thread> workers;
    for (TableMerge& merge : merges)
        workers.emplace_back([&] { merge = ReadTablePart(DATAPART_CSV::Book, raw, static_cast<int>(&merge - merges), 1); });
    for (std::thread& worker : workers) worker.join();
    VersionData tables;
    for (const TableMerge& merge : merges) merge(tables);
    // All 16 parts hold the same ids 0 to 499, so the records fall together while the raw parts
    // stay apart.
    EXPECT_EQ(tables.Book.Datas->size(), 500u);
    EXPECT_EQ(tables.Book.Raws.size(), 16u);
}

TEST(TableFolder, TheGamesOwnTablesLoseNoRow) {
    std::string problems;
    LogCapture capture([&](LogLevel, std::string_view line) { problems += std::string(line) + "\n"; });
    auto tables = LoadLocalTables(InProject("content/tables"), [&](const std::string& file, const DroppedRow& row) {
        // The event table has a line of titles for each of its three kinds of records.
        const bool isTitle = row.Row >= 1 && row.Row <= (file == "Event.csv" ? 3 : 1);
        if (!isTitle) problems += file + ", line " + std::to_string(row.RawRow) + ": " + row.Reason + "\n";
    });
    GameData data;
    tables.LoadLocalDatabase(data, true);  // logs ids that stand twice
    EXPECT_EQ(problems, "");
    EXPECT_FALSE(data.EventDict->empty());
}

TEST(TableFolder, GivesARegistry) {
    const std::filesystem::path folder = std::filesystem::path(testing::TempDir()) / ("sorvane-tables-" + std::to_string(::getpid()));
    std::filesystem::remove_all(folder);
    // Needs the folder to be missing, so it stands after the removal and before the files are
    // written.
    EXPECT_THROW(LoadGameData(folder), std::filesystem::filesystem_error);
    const std::pair<const char*, const char*> files[] = {
        {"Expense.csv", "ExpenseID,Name,PayCount,PayAmount\n1,Loan,12,500\n1,Again,1,1\n"},
        {"Item.csv", "7,3,2,Name,,99,,100,About,Effect,,,,,\n"},
        {"SlideSequence.csv", "SlideID,,SpriteID,Header,Header_CN,Content,Content_CN\n1,,,H,,Text,\n"},
        {"Ability.csv", "AbilityID,AbilityName,AbilityMaxLevel,Description\n1,Smartness 701,,Key\n"},
        {"StrikePattern.csv", "ComboID,IsAddOn,ComboName,Combination\n1,0,Row,0~1~2\n2,1,Far,0~9\n3,1,Column,0~3~6\n"},
        {"PlayerName.csv", "Surname\nWong\n"},
    };
    for (auto [name, text] : files) WriteFile(folder / name, text);

    std::string log;
    LogCapture capture([&](LogLevel, std::string_view line) { log += line; });
    GameData data = LoadGameData(folder);
    EXPECT_EQ(log, "Expense Dict already contains Key: 1");  // the first row is taken
    EXPECT_EQ(data.GetExpenseData(1)->ExpenseName, "Loan");
    EXPECT_EQ(data.GetAccountItem(7)->ItemName, "Name");
    EXPECT_EQ(data.GetSlideSeqeunceData(1)->Entries.size(), 1u);
    EXPECT_EQ(data.GetAbilityData(AbilityType::Smartness)->AbilityMaxLevel, 100);
    // Row goes to the basic combos and Column to the add-on ones, by their IsAddOn cell. Far names
    // slot 9, which the board lacks, so it is left out and the only add-on is number 3.
    ASSERT_EQ(data.BasicCombos.size(), 1u);
    EXPECT_EQ(data.BasicCombos[0].Combination, (std::vector{0, 1, 2}));
    ASSERT_EQ(data.AddOnCombos.size(), 1u);
    EXPECT_EQ(data.AddOnCombos[0].ComboID, 3);

    VersionData tables;
    LoadDownloadedTables(folder, tables);
    // A file from the folder joins as part 1, with its whole text in base64, titles and repeated
    // row included.
    EXPECT_EQ(tables.Expense.Datas->size(), 1u);
    EXPECT_EQ(FromBase64(tables.Expense.Raws.at(1)), files[0].second);
    EXPECT_TRUE(tables.Book.Raws.empty());
    EXPECT_EQ(LoadPlayerNames(folder).Surnames, std::vector<std::string>{"Wong"});

    std::vector<std::string> problems;
    LoadLocalTables(folder, [&](const std::string& file, const DroppedRow& row) {
        if (row.Row != 1) problems.push_back(file + ": " + row.Reason);
    });
    // The second expense with id 1 is not in this list: it shows up as a log line above, not as a
    // dropped row.
    EXPECT_EQ(problems, std::vector<std::string>{"StrikePattern.csv: The board has no slot 9"});
    std::filesystem::remove_all(folder);
}

}  // namespace sorvane
