#pragma once

#include <string>
#include <vector>

#include "model/AbilityType.h"

namespace sorvane {

SORVANE_ENUM(IndustryType, Unemployed = 0, Construction = 1, Audit = 2, Design = 3, Trade = 4, Finance = 5, StartUp = 99)
SORVANE_ENUM(CompanyScaleType, Tiny = 0, Small = 15, Medium = 30, Large = 45, Huge = 60)
SORVANE_ENUM(CompetitionType, Light = 0, Medium = 15, Heavy = 30)

// An employer, and what it takes to be hired there.
struct CompanyData {
    std::string CompanyName;
    int CompanyID = 0;  // key
    int BGImageID = 0;
    int StarGrade = 0;
    IndustryType Industry{};
    CompanyScaleType CompanyScale{};
    CompetitionType Competition{};
    int CompanyCulture = 0;  // the character status that working here gives; 0 for none
    std::string CompanyInfo;
    AbilityType RequirementType{};  // the ability an applicant needs
    int RequirementValue = 0;       // and its level
    int ApplicationSuccessRate = 0;
    int EntryJobRankMin = 0;
    int EntryJobRankMax = 0;
    int StartJobRank = 0;
    int MaxJobRank = 0;
    std::vector<int> Holidays;  // weekly days off: 1 Monday to 7 Sunday
    int SalaryMod = 0;          // percent
};

}  // namespace sorvane
