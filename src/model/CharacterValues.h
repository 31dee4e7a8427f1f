#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "model/CharData.h"
#include "model/SystemAction.h"
#include "model/ValueUpdate.h"
#include "model/ValueUpdateRT.h"

namespace sorvane {

struct CompanyData;
class GameData;

namespace GameSystem {

// Applies permanent changes in their order, then brings every changed value back into its range. Returns
// the field-guide entries that the changes earned. Throws RuleError for an update with malformed extra data.
std::vector<ValuePair> UpdateCharPermaValues(const GameData& data, CharData& charData, const std::vector<ValueUpdate>& statChanges);
// Brings the values that these updates name back into their ranges.
void ClampPermaValues(CharData& charData, const std::vector<ValueUpdate>& statChanges);

// Applies temporary changes in their order.
void UpdateTemporaryCharStat(CharData& charData, const std::vector<ValueUpdateRT>& statChanges);
// Adds to the character's lasting additions instead, as the levels of its skills do. Only attributes, pools
// and combat values have one.
void UpdateSkillRewardAddOnStats(CharData& charData, const std::vector<ValueUpdateRT>& statChanges);

void ClearCharExpenses(CharData& charData);
// The caps, indices and performance with which a character begins in a company. Its company and rank are left
// to the value updates that change them.
void SetNewCompanyValues(const GameData& gameData, CharData& charData, const CompanyData& newCompany, int newJobRank);

// Changes as text, for a log.
std::string LogValueUpdates(const std::vector<ValueUpdate>& valueUpdates, std::string_view header);
std::string LogValueUpdateSysAction(const std::vector<SystemAction>& systemActions, std::string_view source);

}  // namespace GameSystem

}  // namespace sorvane
