#pragma once

#include <string>

#include "foundation/Enumeration.h"

namespace sorvane {

// Expenses that have no row of their own stand in bills under these numbers.
SORVANE_ENUM(ExpenseType, Miscellaneous = 0, Family = 1, FoodTransport = 2, Rent = 3, LivingExpense = 4, AnnualTax = 100,
             HomeImprovement = 101)

// A payment by instalments.
struct ExpenseData {
    int ExpenseID = 0;   // key
    ExpenseType Type{};  // the table doesn't fill it
    std::string ExpenseName;
    int PaymentAmount = 0;  // of one payment
    int PayCount = 0;
};

}  // namespace sorvane
