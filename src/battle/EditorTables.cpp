/*
 * Replaces each opponent's inner strength and strike ids that match no row of their table with the
 * id of a randomly drawn row, and leaves known ids alone.
 */
#include "battle/EditorTables.h"

#include <algorithm>

#include "foundation/UnseededRandom.h"
#include "model/CombatCharData.h"
#include "model/InnerStrengthData.h"
#include "model/SpecialStrikeData.h"

namespace sorvane {

namespace {

// The pointer to member names the id field, so one function serves both tables.
template <class Row>
void ReplaceUnknown(int& id, const std::vector<Row>& rows, int Row::*key, UnseededRandom& unseeded) {
    // With an empty table there is nothing to draw from, so the id stays.
    if (rows.empty() || std::any_of(rows.begin(), rows.end(), [&](const Row& row) { return row.*key == id; })) return;
    id = rows[unseeded.Next(0, static_cast<int>(rows.size()))].*key;
}

}  // namespace

void AutoSetup(std::vector<CombatCharData>& opponents, const std::vector<InnerStrengthData>& innerStrengths,
               const std::vector<SpecialStrikeData>& strikes, UnseededRandom& unseeded) {
    for (CombatCharData& npc : opponents) {
        ReplaceUnknown(npc.InnerStrengthID, innerStrengths, &InnerStrengthData::InnerStrengthID, unseeded);
        // Pointers let the new id land in the opponent itself. Each strike is drawn separately, so
        // two may turn out the same.
        for (int* strike : {&npc.UltimateStrikeID, &npc.SpecialStrike1_ID, &npc.SpecialStrike2_ID, &npc.SpecialStrike3_ID})
            ReplaceUnknown(*strike, strikes, &SpecialStrikeData::SpecialStrikeID, unseeded);
    }
}

}  // namespace sorvane
