#pragma once

#include <array>
#include <string>

namespace sorvane {

// A job rank, the same in every company: titles, pay and tax.
struct JobRankData {
    int JobRank = 0;  // key
    // By IndustryType from Construction 1 to Finance 5; entry 0 serves all other industries.
    std::array<std::string, 6> JobTitles;
    int PerformanceRequirement = 0;
    int DailySalary = 0;
    int MonthlySalary = 0;
    int IncomeTax = 0;
};

}  // namespace sorvane
