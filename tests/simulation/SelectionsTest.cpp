/*
 * Checks which options a character is offered: work, general actions, books, quests and jobs.
 * Fixed seeds make the draws repeatable, so the tests compare the picked ids in their order. They
 * also compare the number of rolls taken, because one roll more or less would shift whatever is
 * drawn from the same stream afterwards. Work, books and quests are drawn by weight from the
 * tables, RandomSelection draws evenly from a list, and job offers also draw a rank.
 */
#include "simulation/Selections.h"

#include "DayTables.h"
#include "foundation/RuleError.h"
#include "model/BookData.h"
#include "model/QuestData.h"
#include "model/WorkHardAction.h"

namespace sorvane {

using namespace GameSystem;

// The expected draws were worked out apart from this code, from the definition of the generator.
class Selections : public DayRules {
protected:
    // The office is the character's own company, and its industry and the character's rank change
    // what the kinds of work weigh. Ids and work types both run from 1 to 6.
    void AddWorkOfADesignOffice() {
        CompanyData office;
        office.CompanyID = 10;
        office.Industry = IndustryType::Design;
        Add(Tables.Company, &CompanyData::CompanyID, {office});
        // The third kind has a base rate of only 3, so it is rarely drawn unless the office and
        // rank raise its weight.
        const int rates[] = {30, 30, 3, 30, 10, 10};
        for (int i = 0; i < 6; ++i) {
            WorkHardAction work;
            work.ActionID = i + 1;
            work.ActionType = static_cast<WorkActionType>(i + 1);
            work.EncounterRate = rates[i];
            Add(Tables.WorkHard, &WorkHardAction::ActionID, {work});
        }
    }
};

TEST_F(Selections, WorkIsWeighedInSinglePrecision) {
    AddWorkOfADesignOffice();
    const GameData gameData = Build();
    const std::vector<int> options = GetActionOption(gameData, charData, ActionType::WorkHard);
    // The draws depend on the order of the options, so going on with another order would make the
    // later failures misleading.
    ASSERT_EQ(options, (std::vector{1, 2, 3, 4, 5, 6}));

    // The third kind weighs 166 from rank 3 on. With the 165 of double precision the draw would be 4, 2, 1, 5.
    charData.JobRank = 3;
    GameRandom random(19, 0);
    EXPECT_EQ(GetWorkHardSelection(gameData, options, charData, random), (std::vector{4, 3, 1, 5}));
    EXPECT_EQ(random.UsedCount(), 4);

    // One rank lower the third kind is light again: with the same rolls 2 is drawn in its place,
    // and the last pick changes too.
    charData.JobRank = 2;
    random = GameRandom(19, 0);
    EXPECT_EQ(GetWorkHardSelection(gameData, options, charData, random), (std::vector{4, 2, 1, 6}));
}

TEST_F(Selections, ARefreshLeavesOneOfThePreviousOut) {
    AddWorkOfADesignOffice();
    const GameData gameData = Build();
    charData.JobRank = 3;
    // One of these three is kept out of the new draw, chosen by a roll of its own. Here it is 5,
    // which is also taken out of this list.
    std::vector<int> previous = {2, 5, 6};
    GameRandom random(19, 0);
    EXPECT_EQ(GetWorkHardSelection(gameData, {1, 2, 3, 4, 5, 6}, charData, random, &previous), (std::vector{3, 1, 4, 6}));
    EXPECT_EQ(previous, (std::vector{2, 6}));
    // One roll for the option left out and four for the picks.
    EXPECT_EQ(random.UsedCount(), 5);

    // Four options leave no choice, and fewer make the draw fail.
    previous = {2, 5, 6};
    random = GameRandom(19, 0);
    EXPECT_EQ(GetWorkHardSelection(gameData, {1, 2, 3, 4}, charData, random, &previous).size(), 4u);
    // Nothing was left out, so the previous list keeps its three entries.
    EXPECT_EQ(previous.size(), 3u);
    EXPECT_THROW(GetWorkHardSelection(gameData, {1, 2, 3}, charData, random), RuleError);
}

TEST_F(Selections, PlainDraws) {
    const struct {
        // With two previous options one roll decides which to leave out, hence 3 rolls for 2
        // picks. A single previous one needs no such roll. If there are no more options than
        // places, all are returned in order without a roll, the previous one included.
        const char* name;
        std::vector<int> source, previous, selection;
        int draws;
    } cases[] = {
        {"two of six", {11, 12, 13, 14, 15, 16}, {}, {13, 16}, 2},
        {"a refresh", {11, 12, 13, 14, 15, 16}, {12, 14}, {16, 13}, 3},
        {"one previous takes no draw", {11, 12, 13}, {12}, {11, 13}, 2},
        {"all there are", {11, 12}, {12}, {11, 12}, 0},
    };
    for (const auto& c : cases) {
        GameRandom random(1234, 0);
        EXPECT_EQ(RandomSelection(c.source, 2, random, c.previous), c.selection) << c.name;
        EXPECT_EQ(random.UsedCount(), c.draws) << c.name;
    }
}

TEST_F(Selections, NothingIsDrawnTwice) {
    // After 11 is taken it leaves the list, so the first place then holds 12.
    GameRandom random(1, 0);  // draws the first place both times
    EXPECT_EQ(RandomSelection({11, 12, 13}, 2, random, {}), (std::vector{11, 12}));
}

TEST_F(Selections, BooksAndQuestsOfAMonth) {
    const int bookRates[] = {10, 20, 30, 40, 5, 15};
    for (int i = 0; i < 6; ++i) {
        BookData book;
        book.BookID = i + 1;
        book.EncounterRate = bookRates[i];
        // Only book 2 is unique, and the character gets it below, so it drops out of the draw.
        book.IsUnique = i == 1;
        Add(Tables.Book, &BookData::BookID, {book});
    }
    const int questRates[] = {10, 20, 30, 40, 5};
    for (int i = 0; i < 5; ++i) {
        QuestData quest;
        quest.QuestID = i + 1;
        quest.EncounterRate = questRates[i];
        Add(Tables.Quest, &QuestData::QuestID, {quest});
    }
    const GameData gameData = Build();
    charData.UniqueBooks[2] = 1;
    GameRandom random(1234, 0);
    EXPECT_EQ(GetBookOptions(*gameData.BookDict, charData, random), (std::vector{3, 6, 4, 5}));
    EXPECT_EQ(random.UsedCount(), 4);

    // A quest under way is not offered again, which leaves 1, 2, 4 and 5 for three places.
    charData.OngoingQuest = {{3, 0, {0}}};
    random = GameRandom(1234, 0);
    EXPECT_EQ(GetQuestSelections(charData, random, gameData), (std::vector{2, 4, 1}));
    EXPECT_EQ(random.UsedCount(), 3);

    // Now just 1, 2 and 5 remain. They fill the three places in table order, and the count stays
    // at 3 because no roll is needed.
    charData.OngoingQuest.push_back({4, 0, {0}});
    EXPECT_EQ(GetQuestSelections(charData, random, gameData), (std::vector{1, 2, 5}));
    EXPECT_EQ(random.UsedCount(), 3);
}

TEST_F(Selections, JobOffersFollowTheJobHoppersSkill) {
    // The own company makes no offer, nor do the two that look for other ranks.
    const struct {
        // A company qualifies if rank 3 lies between its entry limits, which rules out 24 and 26.
        // The offered rank stays within start and highest rank: company 22 can only offer 3, while
        // 25 offers 2 in one case and 5 in another.
        int id, entryMin, entryMax, startRank, maxRank;
    } companies[] = {{10, 1, 9, 1, 9}, {21, 1, 3, 1, 8}, {22, 1, 3, 3, 3}, {23, 1, 3, 3, 4}, {24, 4, 9, 1, 9},
                     {25, 1, 3, 2, 5}, {26, 1, 2, 1, 9}, {27, 1, 3, 1, 3}, {28, 1, 9, 2, 8}};
    for (const auto& c : companies) {
        CompanyData company;
        company.CompanyID = c.id;
        company.EntryJobRankMin = c.entryMin;
        company.EntryJobRankMax = c.entryMax;
        company.StartJobRank = c.startRank;
        company.MaxJobRank = c.maxRank;
        Add(Tables.Company, &CompanyData::CompanyID, {company});
    }
    const GameData gameData = Build();
    charData.JobRank = 3;
    // With one seed the greater skill keeps the first two offers and adds two behind them, at the
    // cost of two more rolls. An offer is a pair of company and rank.
    const struct {
        int seed, jobHopper;
        std::vector<ValuePair> offers;
        int draws;
    } cases[] = {
        {2318, 59, {{22, 3}, {25, 2}}, 7},
        {2318, 90, {{22, 3}, {25, 2}, {23, 4}, {27, 2}}, 9},
        {6, 90, {{27, 3}, {23, 3}, {22, 3}, {25, 5}}, 9},
    };
    for (const auto& c : cases) {
        charData.JobHopper = c.jobHopper;
        GameRandom random(c.seed, 0);
        EXPECT_EQ(GetJobChangeOptions(gameData.GetCompanyFullList(), charData, random), c.offers);
        EXPECT_EQ(random.UsedCount(), c.draws);
    }
    // The number of choices rises at 30, 60 and 90 points of the ability that belongs to the
    // action: 29 gives 1, 59 gives 2, 60 gives 3 and 90 gives 4.
    charData.Creativity = 59;
    charData.Communications = 60;
    charData.Logic = 90;
    charData.Smartness = 29;
    charData.Solving = 0;
    for (auto [type, count] : {std::pair{ActionType::Slackoff, 2},
                               {ActionType::Socialize, 3},
                               {ActionType::Mediation, 4},
                               {ActionType::TakeLeave, 1},
                               {ActionType::Leisure, 1}})
        EXPECT_EQ(GetSelectableActionCount(type, charData), count) << Name(type);
    // Leisure goes by Solving, and 30 is the first value that brings a second choice.
    charData.Solving = 30;
    EXPECT_EQ(GetSelectableActionCount(ActionType::Leisure, charData), 2);
}

}  // namespace sorvane
