#pragma once

#include <vector>

#include "model/CharData.h"
#include "model/ValueUpdate.h"
#include "model/ValueUpdateRT.h"

namespace sorvane {

class GameData;

namespace GameSystem {

// Applies permanent changes in their order, then brings every changed value back into its range. Returns
// the field-guide entries that the changes earned. Throws RuleError for an update with malformed extra data.
std::vector<ValuePair> UpdateCharPermaValues(const GameData& Data, CharData& charData, const std::vector<ValueUpdate>& StatChanges);

// Applies temporary changes in their order.
void UpdateTemporaryCharStat(CharData& charData, const std::vector<ValueUpdateRT>& StatChanges);

}  // namespace GameSystem

}  // namespace sorvane
