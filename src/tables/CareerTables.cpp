/*
 * Turns the CSV text of companies, job ranks and expenses into vectors of records. Each parser
 * keeps a static table that pairs a cell number with a label and a function that stores the cell,
 * and hands text, table, message patterns and sink to ReadRows. Where a cell needs a check, a
 * default or a neighbour's value, the function is written here. Nothing is kept between calls.
 */
#include "foundation/NumberText.h"
#include "model/CompanyData.h"
#include "model/ExpenseData.h"
#include "model/JobRankData.h"
#include "tables/TableReader.h"

namespace sorvane {

using namespace cell;

std::vector<CompanyData> CSVReader::ParseCompanyCSV(std::string input, const DroppedRowSink& dropped) {
    using R = CompanyData;
    // CompanyID comes first because the check of RequirementMinMax puts it into its message. Other
    // entries may stand out of cell order, as each carries its own number.
    static constexpr Column<R> CompanyColumn[] = {
        {0, "CompanyID", Int<&R::CompanyID>},
        {2, "CompanyName", Text<&R::CompanyName>},
        {3, "CompanyInfo", Text<&R::CompanyInfo>},
        {17, "StarGrade", Int<&R::StarGrade>},
        {1, "BGImageID", Int<&R::BGImageID>},
        {4, "IndustryType", Int<&R::Industry>},
        // Fills nothing, and still has to be a number.
        {5, "RequirementType", [](TableReader& in, int column, R&) { in.Int(column); }},
        {6, "RequirementMinMax",
         [](TableReader& in, int column, R& company) {
             // Two numbers are needed, minimum first: 2 and 6 fill EntryJobRankMin with 2 and
             // EntryJobRankMax with 6. Any other count, none included, leaves both fields
             // untouched.
             std::vector<int> ranks = in.IntList(column);
             if (ranks.size() != 2) return in.Fail("[Company ID {0}] Invalid Job Requirement MinMax", {ToText(company.CompanyID)});
             company.EntryJobRankMin = ranks[0];
             company.EntryJobRankMax = ranks[1];
         }},
        {7, "StartJobRank", Int<&R::StartJobRank>},
        {8, "MaxJobRank", Int<&R::MaxJobRank>},
        {9, "AbilityRequirement", Int<&R::RequirementType>},
        {10, "AbilityReqValue", FilteredInt<&R::RequirementValue>},
        {11, "ApplicationSuccessRate", Int<&R::ApplicationSuccessRate>},
        {12, "CompanyScale", Int<&R::CompanyScale>},
        {13, "Competition", Int<&R::Competition>},
        {14, "CompanyCulture", Int<&R::CompanyCulture>},
        {15, "Holidays", IntList<&R::Holidays>},
        {16, "SalaryMod", FilteredInt<&R::SalaryMod>},
    };
    return ReadRows(std::move(input), CompanyColumn, {"Error [{0}:{1}] {2} :  ", "[{0}]: "}, dropped);
}

namespace {

template <int index>
void JobTitle(TableReader& in, int column, JobRankData& rank) {
    // An empty cell is stored as the word "null", not as an empty string, so code that tests a
    // title must compare with that word.
    std::string_view title = in.Text(column);
    rank.JobTitles[index] = title.empty() ? "null" : title;
}

}  // namespace

std::vector<JobRankData> CSVReader::ParseJobRanksCSV(std::string input, const DroppedRowSink& dropped) {
    using R = JobRankData;
    // DailySalary has to stay above MonthlySalary: without a monthly figure the latter becomes 30
    // times the former, so a daily 200 gives 6000.
    static constexpr Column<R> JobRankColumn[] = {
        {0, "JobRank", Int<&R::JobRank>},
        {1, "JobTitle1", JobTitle<0>},
        {2, "JobTitle2", JobTitle<1>},
        {3, "JobTitle3", JobTitle<2>},
        {4, "JobTitls4", JobTitle<3>},
        {5, "JobTitle5", JobTitle<4>},
        {6, "JobTitle6", JobTitle<5>},
        {7, "PerformanceRequirement", Int<&R::PerformanceRequirement>},
        {8, "DailySalary", Int<&R::DailySalary>},
        {9, "MonthlySalary",
         [](TableReader& in, int column, R& rank) { rank.MonthlySalary = in.TryInt(column).value_or(rank.DailySalary * 30); }},
        {10, "IncomeTax", Int<&R::IncomeTax>},
    };
    return ReadRows(std::move(input), JobRankColumn, {"Error [{0}:{1}]: ", "[{0}]: "}, dropped);
}

std::vector<ExpenseData> CSVReader::ParseExpenseCSV(std::string input, const DroppedRowSink& dropped) {
    using R = ExpenseData;
    static constexpr Column<R> ExpenseColumn[] = {
        {0, "ExpenseID", Int<&R::ExpenseID>},
        {1, "Name", Text<&R::ExpenseName>},
        {2, "PayCount", Int<&R::PayCount>},
        {3, "PayAmount", Int<&R::PaymentAmount>},
    };
    return ReadRows(std::move(input), ExpenseColumn, {}, dropped);
}

}  // namespace sorvane
