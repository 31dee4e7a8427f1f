/*
 * Checks how one day ends and the next begins: salary, bills, debts, indices, job changes,
 * calendar events and endings. Most tests set up a character on a chosen day and call PassDay,
 * which runs the conclusion, the check for an ending and the setup of the new day in that order.
 * Others call a single rule directly to pin down its numbers. Days count from 0, the first of
 * January, so day 31 is the first of February and a month's bill comes with the step from 30 to
 * 31.
 */
#include "simulation/NewDay.h"

#include "DayTables.h"
#include "model/BookData.h"
#include "model/EndingData.h"
#include "model/GameDays.h"
#include "model/GameEventData.h"
#include "model/WorkHardAction.h"
#include "simulation/Economy.h"
#include "simulation/Endings.h"

namespace sorvane {

using namespace GameSystem;

class NewDay : public DayRules {
protected:
    // The common ground of the tests: five kinds of work and five books to draw from, a daily
    // salary of 100 at rank 1, 5000 in cash and the five indices at 50. The tests change single
    // values of it and rely on the rest.
    NewDay() {
        for (int id = 1; id <= 5; ++id) {
            WorkHardAction work;
            work.ActionID = id;
            work.ActionType = WorkActionType::Clerical;
            work.EncounterRate = 10;
            Add(Tables.WorkHard, &WorkHardAction::ActionID, {work});
            BookData book;
            book.BookID = id;
            book.EncounterRate = 10;
            Add(Tables.Book, &BookData::BookID, {book});
        }
        JobRankData first;
        first.JobRank = 1;
        first.DailySalary = 100;
        Add(Tables.JobRank, &JobRankData::JobRank, {first});
        charData.HomeItems = {{11, 1}, {12, 2}};
        charData.MoodIndex = charData.SpiritIndex = charData.HealthIndex = charData.EvaluationIndex = charData.EncounterIndex = 50;
        charData.SetCash(5000);
    }

    // Ends the current day and begins the next, unless the life of the character ends.
    PCRStatusEnum PassDay() {
        // Built anew on each call, so rows that a test adds between two days are seen.
        const GameData gameData = Build();
        // Emptied so that a test can count the actions of one day alone.
        clientActions.clear();
        DayConclusion(gameData, charData, autoID, selections, {}, {}, &clientActions);
        const PCRStatusEnum status = EndingCheck(gameData, charData, fieldGuide, endings);
        // Without this condition a finished or failed life would still move on to another day.
        if (status == PCRStatusEnum::None)
            SetupNewDay(gameData, charData, autoID, selections, events, parts, newDayEvent, {}, {}, &clientActions);
        return status;
    }
    std::vector<int> UnpaidExpenses() const {
        std::vector<int> ids;
        for (const ValuePair& expense : charData.Expenses) ids.push_back(expense.SubjectID);
        return ids;
    }

    // Two streams from the same seed, kept apart so that Transitions can count the draws for
    // selections on their own.
    GameRandom selections{1234, 0}, events{1234, 0};
    std::vector<ClientAction> clientActions;
    std::vector<ValuePair> fieldGuide;
    std::vector<int> endings;
    std::set<int> parts;
    int newDayEvent = 0;
};

// Passes one day from many starting points. Debts matter on the last day of a month, such as 58,
// and on the last day of the life; in the middle of a month, as on day 7, they are simply carried
// on.
TEST_F(NewDay, Transitions) {
    AddExpense(301, 12);
    EndingData ending;
    // Has no requirements, so reaching the last day free of debt is enough to earn it.
    ending.EndingID = 7;
    Add(Tables.Ending, &EndingData::EndingID, {ending});
    using Phase = GameDayPhase;
    using Status = PCRStatusEnum;
    const struct {
        const char* name;
        int day;
        std::vector<ValuePair> unpaid;
        Status status;
        Phase phase;
        std::vector<int> expenses;
        // The first of a month takes 8 draws where other days take 4. A life that stops takes
        // none, because the new day is never set up.
        int encounter, draws;
    } cases[] = {
        {"an ordinary day", 5, {}, Status::None, Phase::OfficeStart, {}, 50, 4},
        {"a week is over", 7, {}, Status::None, Phase::OfficeStart, {}, 40, 4},
        {"debts within a month", 7, {{1, 900}}, Status::None, Phase::OfficeStart, {1}, 40, 4},
        {"the first bill", 30, {}, Status::None, Phase::HomeStart, {1, 2, 4, 3, 301}, 50, 8},
        {"the bill is paid", 58, {}, Status::None, Phase::HomeStart, {1, 2, 4, 3, 301}, 50, 8},
        {"the bill is not paid", 58, {{1, 900}}, Status::Fail, Phase::DebtCrisis, {1}, 50, 0},
        {"tax month", 180, {}, Status::None, Phase::OfficeStart, {1, 2, 4, 3, 301, 100}, 50, 8},
        {"the last day but one", 1824, {}, Status::None, Phase::OfficeStart, {}, 50, 4},
        {"the last day", 1825, {}, Status::FinishEnding, Phase::OfficeStart, {}, 50, 0},
        {"the last day, in debt", 1825, {{1, 900}}, Status::Fail, Phase::DebtCrisis, {1}, 50, 0},
    };
    // PassDay changes the character, so each case starts from this copy. It holds 5000 in cash,
    // yet 900 still owed at the month's end fails: the open entry counts, not the money at hand.
    const CharData before = charData;
    for (const auto& c : cases) {
        SCOPED_TRACE(c.name);
        charData = before;
        charData.DayElapsed = c.day;
        charData.CurrentDayPhase = Phase::OfficeStart;
        charData.Expenses = c.unpaid;
        charData.Payables = {{301, 5}};
        // Starts the stream again, which lets UsedCount give the draws of this case alone.
        selections = GameRandom(1234, 0);
        EXPECT_EQ(PassDay(), c.status);
        EXPECT_EQ(charData.CurrentDayPhase, c.phase);
        // Adds 1 if the day was passed, and nothing if the life stopped on it.
        EXPECT_EQ(charData.DayElapsed, c.day + (c.status == Status::None));
        EXPECT_EQ(UnpaidExpenses(), c.expenses);
        // More than one expense means that a new bill was made, and that takes one of the 5
        // instalments. The debts set up in the cases are one entry and leave the 5 alone.
        EXPECT_EQ(charData.Payables[0].Value, c.expenses.size() > 1 ? 4 : 5) << "instalments left";
        EXPECT_EQ(charData.EncounterIndex, c.encounter);
        EXPECT_EQ(selections.UsedCount(), c.draws);
        // The case after the finished life expects an empty list again, so EndingCheck must
        // replace the old endings rather than add to them.
        EXPECT_EQ(endings, c.status == Status::FinishEnding ? std::vector{7} : std::vector<int>{});
        EXPECT_EQ(fieldGuide.size(), endings.size());
    }
}

// Compares the exact list of changes, including their order. An index that doesn't change has no
// entry, rather than one with 0: at 50 there is none for performance or encounter. Mood and spirit
// follow a fifth of the distance from 50, plus 2: 90 gives 8 + 2 = 10, and 10 gives -8 + 2 = -6.
TEST_F(NewDay, LeavesItsMarkOnTheCharacter) {
    using enum CharValues;
    const struct {
        const char* name;
        int indices, day;
        bool isSpared;
        std::vector<ValueUpdate> changes;
    } cases[] = {
        {"in high spirits", 90, 5, false, {{Performance, 8}, {Evaluation, 1}, {Encounter, 4}, {Mood, 10}, {Spirit, 10}, {Health, 8}}},
        {"as ever", 50, 5, false, {{Evaluation, -1}, {Mood, 2}, {Spirit, 2}, {Health, 8}}},
        {"worn out after a week",
         10,
         14,
         false,
         {{Performance, -9}, {Evaluation, -3}, {Encounter, -14}, {Mood, -6}, {Spirit, -6}, {Health, 8}}},
        {"with a talent for it",
         10,
         14,
         true,
         {{Performance, -9}, {Evaluation, -3}, {Encounter, -4}, {Mood, -6}, {Spirit, -6}, {Health, 8}}},
        {"the first day ends no week", 50, 0, false, {{Evaluation, -1}, {Mood, 2}, {Spirit, 2}, {Health, 8}}},
    };
    charData.SetPerformance(1100);
    charData.Hardiness = 40;
    charData.HealthCare = 70;
    for (const auto& c : cases) {
        charData.DayElapsed = c.day;
        // The waiver removes the week's loss of 10 and nothing else: on day 14 the encounter index
        // loses 4 instead of 14. Day 0 also divides by 7 but must not count as the end of a week.
        charData.TalentMods.WeeklyEncounterPenaltyWaive = c.isSpared;
        charData.MoodIndex = charData.SpiritIndex = charData.HealthIndex = charData.EvaluationIndex = charData.EncounterIndex = c.indices;
        EXPECT_EQ(UpdatesIn(GetDayConclusionActions(charData, 0)), c.changes) << c.name;
    }
}

TEST_F(NewDay, SalaryIsSavedUpAndPaidOnTheFirst) {
    CompanyData generous;
    generous.SalaryMod = 20;
    // 100 and 20 percent of it make 120, and 10 percent of that on top make 132.
    EXPECT_EQ(FindDaySalaryAmount(charData, generous, 100), 132) << "and as much more for the evaluation as below";
    charData.DayElapsed = 30;
    charData.SalaryToDate = 1000;
    EXPECT_EQ(PassDay(), PCRStatusEnum::None);
    // 100 and 10 percent of it for an evaluation of 50.
    EXPECT_EQ(charData.Cash(), 6110);
    EXPECT_EQ(charData.SalaryToDate, 0);
    ASSERT_EQ(clientActions.size(), 2u);
    // The order is part of the check: the old day's conclusion comes before the setup of the new
    // one.
    EXPECT_EQ(clientActions[0].Type, ClientActionType::DayConclusion);
    EXPECT_EQ(clientActions[0].ValueUpdates[0], (ValueUpdate{CharValues::SalaryToDate, 110, {}}));
    EXPECT_EQ(clientActions[1].Type, ClientActionType::SetupNewGameDay);
    EXPECT_EQ(clientActions[1].IntValues, (std::vector{31, 10, 1}));
    EXPECT_EQ(clientActions[1].SceneChange, SceneChangeAction::Home);
    EXPECT_EQ(clientActions[1].ValueUpdates.size(), 4u);  // the bill, and the three of the salary

    // Day 31 ends here, with no payment due, so a salary earned on it would still stand in
    // SalaryToDate.
    charData.LabourLock = LabourStatus::NoPayLeave;
    charData.SalaryToDate = 0;
    PassDay();
    EXPECT_EQ(charData.SalaryToDate, 0);
}

// The change is stored in JobChange and takes effect when the day passes. The status of the old
// company's culture must go as that of the new one comes.
TEST_F(NewDay, ANewJobBeginsTheNextDay) {
    CompanyData oldCompany, newCompany;
    oldCompany.CompanyID = 10;
    oldCompany.CompanyCulture = 71;
    newCompany.CompanyID = 12;
    newCompany.CompanyCulture = 72;
    newCompany.Industry = IndustryType::Audit;
    newCompany.CompanyScale = CompanyScaleType::Large;
    Add(Tables.Company, &CompanyData::CompanyID, {oldCompany, newCompany});
    AddStatus(71, CharStatus::Operation::None, {});
    AddStatus(72, CharStatus::Operation::None, {});
    charData.CharStatus = {{.AutoID = 5, .StatusID = 71, .TurnRemain = -1}};
    // Above the 5 already in use, so the status of the new company gets a number of its own.
    autoID = 6;
    charData.DayElapsed = 8;
    charData.JobChangeCoolDown = 1;
    PassDay();
    EXPECT_EQ(charData.JobChangeCoolDown, 0);

    charData.JobChange = {12, 4};
    PassDay();
    EXPECT_EQ(charData.CompanyID, 12);
    EXPECT_EQ(charData.JobRank, 4);
    EXPECT_EQ(charData.EncounterIndexCap, 144);
    EXPECT_EQ(charData.JobChange, ValuePair{});
    // The full 90: the night of the change must not already count one day off.
    EXPECT_EQ(charData.JobChangeCoolDown, 90);
    ASSERT_EQ(charData.CharStatus.size(), 1u);
    EXPECT_EQ(charData.CharStatus[0].StatusID, 72);
}

// Three days in a row: an ordinary one with a drawn event, a holiday with an event of its own, and
// a date whose event is missing from the tables.
TEST_F(NewDay, TheCalendarOpensTheDay) {
    GameEventData event;
    event.EventID = 701;
    event.DataPart = 3;
    event.Type = GameEventType::Fixed;
    event.EncounterRate = 10;
    event.MaxEncounter = -1;
    GameEventData party = event;
    party.EventID = 705;
    // A day event must not be drawn by chance, so 701 is the one event open to day 8.
    party.Type = GameEventType::DayEvent;
    Add(Tables.Event, &GameEventData::EventID, {event, party});
    GameDateEvent feast, oldFeast;
    feast.ElapsedDay = 9;
    feast.IsHoliday = true;
    feast.EventID = 705;
    oldFeast.ElapsedDay = 10;
    oldFeast.EventID = 706;  // no longer in the tables
    Add(Tables.GameDateEvent, &GameDateEvent::ElapsedDay, {feast, oldFeast});

    charData.DayElapsed = 7;
    // Leftovers of the old day, which the new day has to clear.
    charData.ActionTaken[1] = 3;
    charData.AttemptedTakeLeave = true;
    charData.OngoingEvent = GameEventType::Office;
    charData.OngoingEventID = 5;
    PassDay();
    EXPECT_EQ(newDayEvent, 701);
    EXPECT_EQ(parts, std::set{3});
    EXPECT_TRUE(charData.ActionTaken.empty());
    EXPECT_FALSE(charData.AttemptedTakeLeave);
    EXPECT_EQ(charData.OngoingEventID, -1);
    EXPECT_EQ(charData.CurrentDayPhase, GameDayPhase::OfficeStart);

    PassDay();
    EXPECT_EQ(newDayEvent, 705);
    // A holiday starts at home, although day 9 is neither the first of a month nor followed by a
    // bill.
    EXPECT_EQ(charData.CurrentDayPhase, GameDayPhase::HomeStart);
    EXPECT_EQ(clientActions.back().Type, ClientActionType::GameDateEvent);
    EXPECT_EQ(clientActions.back().IntValues, std::vector{9});

    PassDay();
    // Event 701 could still be drawn, but it doesn't step in for the missing one.
    EXPECT_EQ(newDayEvent, -1) << "an event that cannot begin must not keep the day from beginning";
}

// The family costs of the rows fit 800 and 100 for each rank, changed by familyMod: rank 10 gives
// 1800, less a tenth 1620; rank 24 gives 3200, plus a quarter 4000. Living costs rise from 500 to
// 700 with four other items, 50 each. At that pace 60 items would cost 3500, but the third row
// expects 3000.
TEST_F(NewDay, BillOfAMonth) {
    const struct {
        int jobRank, day, frugality, house, otherItems;
        float familyMod;
        int family, food, living, rent;
    } cases[] = {
        {1, 31, 0, 0, 0, 0, 900, 1050, 500, 400},
        {1, 31, 0, 1, 4, 0, 900, 1050, 700, 1000},
        {10, 400, 50, 2, 60, -0.1f, 1620, 1575, 3000, 1200},
        {24, 1800, 0, 3, 0, 0.25f, 4000, 3000, 500, 1600},
    };
    for (const auto& c : cases) {
        charData.JobRank = c.jobRank;
        charData.DayElapsed = c.day;
        charData.Frugality = c.frugality;
        charData.HomeItems = {{11, c.house}, {12, c.otherItems}};
        charData.TalentMods.FamilyExpenseMod = c.familyMod;
        EXPECT_EQ(UpdateFamilyExpense(charData).Value, c.family);
        EXPECT_EQ(UpdateFoodTransportExpense(charData, c.day).Value, c.food);
        EXPECT_EQ(UpdateLivingExpense(charData).Value, c.living);
        EXPECT_EQ(UpdateRentExpense(charData).Value, c.rent);
        EXPECT_EQ(GetNextMonthExpense(Build(), charData), c.family + c.food + c.living + c.rent);
    }
    // Without the entry for a house there is no rent at all, unlike an entry of 0, which costs 400
    // in the first row.
    charData.HomeItems.clear();
    EXPECT_EQ(UpdateRentExpense(charData).Value, 0);

    // What December expects is the bill of the new year; November doesn't yet.
    charData.JobRank = 1;
    const GameData gameData = Build();
    // 334 is the first of December and 365 the first of January.
    for (auto [today, billDay] : {std::pair{330, 334}, {350, 365}}) {
        charData.DayElapsed = today;
        const int expected = GetNextMonthExpense(gameData, charData);
        charData.DayElapsed = billDay;
        CheckNewDayExpense(gameData, charData, FindGameDate(billDay));
        int billed = 0;
        // The newest record stands first, so index 0 is the bill made just now.
        for (const ValuePair& entry : charData.ExpenseRecords.at(0)) billed += entry.Value;
        EXPECT_EQ(expected, billed) << today;
    }
}

// Covers the ways an instalment can stand: 1 is the last one, -1 never runs out, 0 is already paid
// off, and 999 isn't in the tables. The last two are left out of the bill but stay in the list
// unchanged.
TEST_F(NewDay, InstalmentsRunOutAndBillsArePaidWhole) {
    for (int id : {301, 302, 303}) AddExpense(id, 12);
    const GameData gameData = Build();
    charData.Payables = {{301, 1}, {302, -1}, {303, 0}, {999, 5}};
    // With true it is a mere look ahead. The count of 301 must still be 1 afterwards, or the next
    // call wouldn't bill it.
    EXPECT_EQ(UpdateMonthlyPayment(gameData, charData, true).size(), 2u);
    EXPECT_EQ(UpdateMonthlyPayment(gameData, charData, false), (std::vector<ValuePair>{{302, 0}, {301, 0}}));
    EXPECT_EQ(charData.Payables, (std::vector<ValuePair>{{301, 0}, {302, -1}, {303, 0}, {999, 5}}));

    for (int month = 1; month <= 5; ++month) AddNewMonthExpenseRecord(charData, {{1, month}});
    // Three months are kept, the newest first; the fourth and fifth push out the first two.
    EXPECT_EQ(charData.ExpenseRecords, (std::vector<std::vector<ValuePair>>{{{1, 5}}, {{1, 4}}, {{1, 3}}}));

    charData.Expenses = {{1, 100}, {2, 50}};
    // One short of the 150 owed, so nothing is paid, not even the 100 that the cash would cover.
    charData.SetCash(149);
    EXPECT_TRUE(GetPayBillActions(charData).empty());
    charData.SetCash(150);
    EXPECT_EQ(KindsOf(GetPayBillActions(charData)), (std::vector{SystemActionType::ValueUpdate, SystemActionType::ClearAllExpenses}));
}

// Sorted by their order, with 10 and 11 sharing 5 and standing by ID. Of 801, 802, 805 and 806,
// all of them earned, only 806 is expected, although 801 and 805 come earlier in the order.
TEST_F(NewDay, EndingsStandInTheirOrder) {
    const struct {
        int id, order;
        bool isEarned;
    } rows[] = {{10, 5, true},  {801, 2, true}, {802, 9, true}, {805, 3, true},
                {806, 9, true}, {11, 5, true},  {12, 4, true},  {13, 1, false}};
    for (const auto& row : rows) {
        EndingData ending;
        ending.EndingID = row.id;
        ending.SortOrder = row.order;
        // A condition that can't be met, which keeps 13 out although its order would put it first.
        if (!row.isEarned) ending.Requirements = {{RequirementType::Cash, BoolOperator::AlwaysFalse, 0, 0}};
        Add(Tables.Ending, &EndingData::EndingID, {ending});
    }
    EXPECT_EQ(GetGameEndingList(Build(), charData), (std::vector{12, 10, 11, 806}));
}

}  // namespace sorvane
