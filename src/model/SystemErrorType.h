#pragma once

#include "foundation/Enumeration.h"

namespace sorvane {

// Why a rule refused; what an ErrorLog action carries.
SORVANE_ENUM(SystemErrorType, Unknown = 0, Insufficient_Cash = 1, Insufficient_Exp = 2, Insufficient_AP = 3, Insufficient_Diamonds = 4,
             Exceed_HomeCapacity = 5, Exceed_AbilityCapacity = 6, Exceed_FoundationCapacity = 7, Exceed_SpecialtyCapacity = 8,
             Exceed_InnerStrengthCapacity = 9, Exceed_SpecialStrikeCapacity = 10, Exceed_QuestCount = 11, UndefineEnum_Stat = 12,
             UndefineEnum_CharValues = 13, UndefineEnum_CharValuesRT = 14, FTData_NotFound = 15, ISData_NotFound = 16, SSData_NotFound = 17)

}  // namespace sorvane
