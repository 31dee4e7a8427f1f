/*
 * Works out salaries, monthly bills and their payment. On the first of a month CheckNewDayExpense
 * joins household costs, due instalments and, in July, the annual tax into one bill, keeps it
 * among the character's records and returns it as an action. GetPayBillActions turns the open
 * expenses into a cash change and a clearing action. Functions that take a non-const CharData
 * change it at once; the others only calculate, and their actions take effect when the caller
 * executes them.
 */
#include "simulation/Economy.h"

#include <algorithm>
#include <numeric>

#include "foundation/NumberText.h"
#include "foundation/Rounding.h"
#include "foundation/RuleError.h"
#include "model/Capacities.h"
#include "model/CharacterValues.h"
#include "model/CompanyData.h"
#include "model/ExpenseData.h"
#include "model/GameData.h"
#include "model/GameDays.h"
#include "model/GameValues.h"
#include "simulation/SystemActions.h"

namespace sorvane::GameSystem {

using namespace GameValues;

namespace {

ValuePair Entry(ExpenseType type, int amount) { return {static_cast<int>(type), amount}; }

int64_t SumOf(const std::vector<ValuePair>& entries) {
    // The type of the start value is the type of the running sum. With a plain 0 it would be kept
    // in an int and could overflow.
    return std::accumulate(entries.begin(), entries.end(), int64_t{0},
                           [](int64_t sum, const ValuePair& entry) { return sum + entry.Value; });
}

// Only food and transport depend on billDay. The other entries follow the character's present
// state, also when a later month is asked for.
std::vector<ValuePair> HouseholdExpenses(const CharData& charData, int billDay) {
    return {UpdateFamilyExpense(charData), UpdateFoodTransportExpense(charData, billDay), UpdateLivingExpense(charData),
            UpdateRentExpense(charData)};
}

// The row of a payable that is due this month, or none. One with a negative count never runs out.
const ExpenseData* FindDueExpense(const GameData& gameData, const ValuePair& payable) {
    return payable.Value == 0 ? nullptr : gameData.GetExpenseData(payable.SubjectID);
}

}  // namespace

const CompanyData& GetCurrentCompany(const GameData& gameData, const CharData& charData) {
    const CompanyData* company = gameData.GetCompanyData(charData.CompanyID);
    if (!company) throw RuleError("Invalid Company ID: " + ToText(charData.CompanyID));
    return *company;
}

// Up to a DayElapsed of 1 there is no pay day, even when the date is the first of a month.
bool IsPayDay(const CharData& charData, int daysElapsed) { return charData.DayElapsed > 1 && FindGameDate(daysElapsed).Day() == 1; }

bool CanGetDaySalary(const CharData& charData) {
    switch (charData.LabourLock) {
        case LabourStatus::Default:
        case LabourStatus::ForceWork:
        case LabourStatus::PayLeave: return true;
        // A status that is not listed above earns nothing, so a new one that is paid has to be
        // added there.
        default: return false;
    }
}

int FindDaySalaryAmount(const CharData& charData, const CompanyData& companyData, int daySalaryBase) {
    // Both modifiers are percentages, and each step is rounded down. A base of 1050 with a
    // SalaryMod of 15 gives 1050 + 157 = 1207, and an evaluation mod of 5 then adds 60, which
    // makes 1267.
    const int salary = daySalaryBase + FloorToInt(static_cast<float>(daySalaryBase * companyData.SalaryMod) * 0.01f);
    const float evaluationMod = DaySalaryEvaluationMod(charData.CurrentEvaluation(), charData.EvaluationIndexCap);
    return salary + FloorToInt(evaluationMod * static_cast<float>(salary) * 0.01f);
}

SystemAction GetSalaryPayoutAction(const CharData& charData) {
    // The three updates belong together: SalaryToDate falls to zero, and the same amount goes to
    // SalaryCash and Cash.
    return {SystemActionType::ValueUpdate, std::vector<ValueUpdate>{{CharValues::SalaryToDate, -charData.SalaryToDate, {}},
                                                                    {CharValues::SalaryCash, charData.SalaryToDate, {}},
                                                                    {CharValues::Cash, charData.SalaryToDate, {}}}};
}

// Counts calendar years, so the second year begins on the first 1 January after the start, not
// after 365 days.
int FindElapsedYear(int daysElapsed) { return FindGameDate(daysElapsed).Year() - GetGameDateStart().Year() + 1; }

ValuePair UpdateFamilyExpense(const CharData& charData) {
    const int base = charData.JobRank * FamilyExpenseMultiplier + FamilyExpenseBase;
    return Entry(ExpenseType::Family, FloorToInt((charData.TalentMods.FamilyExpenseMod + 1.f) * static_cast<float>(base)));
}

ValuePair UpdateFoodTransportExpense(const CharData& charData, int billDay) {
    const int rankShare = charData.JobRank * FoodExpenseJobRankMultiplier;
    const int base = FindElapsedYear(billDay) * FoodExpenseYearMultiplier + FoodExpenseBase;
    // Frugality acts only on the share that comes from the job rank, not on the base that grows
    // with the years.
    const float frugality = static_cast<float>(charData.FrugalityCurrent()) * -ExpenseFoodTransport_FrugalityMod + 1.f;
    const float amount = frugality * static_cast<float>(rankShare) + static_cast<float>(base);
    return Entry(ExpenseType::FoodTransport, FloorToInt(std::min<float>(FoodExpenseMax, amount)));
}

ValuePair UpdateLivingExpense(const CharData& charData) {
    const int base = GetCharHomeItemUsage(charData) * LivingExpenseHomeUsageMultiplier + LivingExpenseBase;
    const int amount = FloorToInt((charData.TalentMods.LivingExpenseMod + 1.f) * static_cast<float>(base));
    // The cap is applied after the talent, so no talent can lift the cost above LivingExpenseMax.
    return Entry(ExpenseType::LivingExpense, std::min(LivingExpenseMax, amount));
}

ValuePair UpdateRentExpense(const CharData& charData) {
    const int* level = Find(charData.HomeItems, HomeItem_HouseID);
    // No house means no rent, level 1 costs a flat 1000, and level 2 costs three times RentFactor.
    const int amount = !level ? 0 : *level == 1 ? 1000 : (*level + 1) * RentFactor;
    return Entry(ExpenseType::Rent, amount);
}

ValuePair UpdateAnnualTax(const GameData& gameData, const CharData& charData) {
    const float taxable = static_cast<float>(FindDaySalaryAmount(gameData, charData) - TaxExempt);
    // The lower bound keeps a negative amount out of the bill.
    return Entry(ExpenseType::AnnualTax, std::max(0, FloorToInt(taxable * TaxMultiplier)));
}

// A payable with a count of 2 is billed in two months, going to 1 and then to 0, and is skipped
// from then on. A negative count is not reduced. The list is walked from the back, which sets the
// order of the instalments in the bill.
std::vector<ValuePair> UpdateMonthlyPayment(const GameData& gameData, CharData& charData, bool queryOnly) {
    std::vector<ValuePair> payments;
    for (auto payable = charData.Payables.rbegin(); payable != charData.Payables.rend(); ++payable) {
        const ExpenseData* expense = FindDueExpense(gameData, *payable);
        if (!expense) continue;
        // One that is paid off stays, so that loading does not start it again.
        if (payable->Value >= 1 && !queryOnly) --payable->Value;
        payments.push_back({payable->SubjectID, expense->PaymentAmount});
    }
    return payments;
}

int GetMonthlyPaymentTotal(const GameData& gameData, const CharData& charData) {
    int total = 0;
    for (const ValuePair& payable : charData.Payables)
        if (const ExpenseData* expense = FindDueExpense(gameData, payable)) total += expense->PaymentAmount;
    return total;
}

std::vector<SystemAction> CheckNewDayExpense(const GameData& gameData, CharData& charData, DateTime gameDate) {
    if (gameDate.Day() != 1) return {};
    std::vector<ValuePair> bill = HouseholdExpenses(charData, charData.DayElapsed);
    // Takes one off the instalment counts, so a second call on the same day would use up another
    // month of them.
    const std::vector<ValuePair> payments = UpdateMonthlyPayment(gameData, charData, false);
    bill.insert(bill.end(), payments.begin(), payments.end());
    // GetNextMonthExpense looks one month ahead and tests for June instead, so the two months have
    // to be changed together.
    if (gameDate.Month() == 7) bill.push_back(UpdateAnnualTax(gameData, charData));
    // The record gets a copy of the bill. This has to come before the next statement, which moves
    // the bill away.
    AddNewMonthExpenseRecord(charData, bill);
    return {{SystemActionType::ValueUpdate, std::vector<ValueUpdate>{{CharValues::ExpenseEntries, 0, std::move(bill)}}}};
}

void AddNewMonthExpenseRecord(CharData& charData, std::vector<ValuePair> newExpeneses) {
    charData.ExpenseRecords.insert(charData.ExpenseRecords.begin(), std::move(newExpeneses));
    // The newest month was put in front, so cutting the end drops the oldest.
    if (charData.ExpenseRecords.size() > MaxExpenseRecordCount) charData.ExpenseRecords.resize(MaxExpenseRecordCount);
}

int GetNextMonthExpense(const GameData& gameData, const CharData& charData) {
    const CivilDate today = FindGameDate(charData.DayElapsed).Date();
    // The first day of the next month: on the 20th of a month with 30 days, a DayElapsed of 50
    // gives 50 + 30 - 20 + 1 = 61. In December this falls in the next year, which raises the
    // year's share of the food cost.
    const int billDay = charData.DayElapsed + DaysInMonth(today.Year, today.Month) - today.Day + 1;
    const int household = static_cast<int>(SumOf(HouseholdExpenses(charData, billDay)));
    return household + (today.Month == 6 ? UpdateAnnualTax(gameData, charData).Value : 0);
}

std::vector<SystemAction> GetPayBillActions(const CharData& charData) {
    const int64_t total = SumOf(charData.Expenses);
    // Cash equal to the total is enough. Without expenses the total is 0, and a cash of 0 or more
    // still gives both actions.
    if (charData.Cash() < total) return {};
    return {UpdateCashAction(static_cast<int>(-total)), {SystemActionType::ClearAllExpenses, {}}};
}

void DebtBailOut(CharData& charData) { ClearCharExpenses(charData); }

}  // namespace sorvane::GameSystem
