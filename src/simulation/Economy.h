#pragma once

#include <vector>

#include "foundation/DateTime.h"
#include "model/CharData.h"
#include "model/SystemAction.h"

// What a character earns and owes. The calendar of working days is in GameDays.h.

namespace sorvane {

struct CompanyData;
class GameData;

namespace GameSystem {

// How many months of bills a character keeps.
constexpr int MaxExpenseRecordCount = 3;

// The character's employer. Throws RuleError when the tables have none such.
const CompanyData& GetCurrentCompany(const GameData& gameData, const CharData& charData);

// The salary is paid on the first of a month.
bool IsPayDay(const CharData& charData, int daysElapsed);
// A labour lock can take a day's salary.
bool CanGetDaySalary(const CharData& charData);
int FindDaySalaryAmount(const CharData& charData, const CompanyData& companyData, int daySalaryBase);
// The salary that the annual tax counts: none so far.
constexpr int FindDaySalaryAmount(const GameData& /*gameData*/, const CharData& /*charData*/) { return 0; }
SystemAction GetSalaryPayoutAction(const CharData& charData);
// The year of the game that a day falls in, from 1.
int FindElapsedYear(int daysElapsed);

// The entries of a monthly bill.
ValuePair UpdateFamilyExpense(const CharData& charData);
ValuePair UpdateFoodTransportExpense(const CharData& charData, int billDay);  // dearer every year
ValuePair UpdateLivingExpense(const CharData& charData);
ValuePair UpdateRentExpense(const CharData& charData);
ValuePair UpdateAnnualTax(const GameData& gameData, const CharData& charData);
// The instalments due, and unless it only asks, one less of each to come.
std::vector<ValuePair> UpdateMonthlyPayment(const GameData& gameData, CharData& charData, bool queryOnly);
int GetMonthlyPaymentTotal(const GameData& gameData, const CharData& charData);

// On the first of a month, the month's bill.
std::vector<SystemAction> CheckNewDayExpense(const GameData& gameData, CharData& charData, DateTime gameDate);
// The newest month stands first.
void AddNewMonthExpenseRecord(CharData& charData, std::vector<ValuePair> newExpeneses);
// What the next bill will be without its instalments.
int GetNextMonthExpense(const GameData& gameData, const CharData& charData);
// What the running month adds to the bill already made: nothing.
constexpr int CheckCurrentExpense(const GameData& /*gameData*/, const CharData& /*charData*/) { return 0; }

// Pays all expenses. Empty when the character's cash does not cover them.
std::vector<SystemAction> GetPayBillActions(const CharData& charData);
void DebtBailOut(CharData& charData);

}  // namespace GameSystem

}  // namespace sorvane
