#pragma once

#include <functional>
#include <memory>
#include <vector>

#include "foundation/OrderedMap.h"

namespace sorvane {

// The rows of the downloaded tables.
struct AIPreset;
struct BattleChatterData;
struct BattleStatusData;
struct BattlegroundData;
struct BookData;
struct CharStatus;
struct CharTemplate;
struct CombatCharData;
struct CompanyData;
struct EndingData;
struct ExpenseData;
struct FoundationTechData;
struct GameDateEvent;
struct GameEventData;
struct GeneralActionData;
struct HomeItemData;
struct InnerStrengthData;
struct JobRankData;
struct QuestData;
struct RegionData;
struct RomanceTargetData;
struct SpecialStrikeData;
struct Talent;
struct TournamentData;
struct WorkHardAction;

// The rows of one game table by id, in the order in which their ids first came. Rows never change:
// a newly downloaded part puts new rows in the place of old ones, and whoever holds an old row keeps it.
template <class Row>
using GameTable = OrderedMap<int, std::shared_ptr<const Row>>;

// A table of the rows in a list. The first row with an id stays; `repeated` hears the id of each later one.
template <class Row>
GameTable<Row> ListToDict(std::vector<Row> rows, int Row::*id, const std::function<void(int)>& repeated = {}) {
    GameTable<Row> table;
    table.reserve(rows.size());
    const auto list = std::make_shared<const std::vector<Row>>(std::move(rows));  // lives as long as any of its rows
    for (const Row& row : *list) {
        const int key = row.*id;
        if (!table.contains(key)) {
            table.emplace(key, std::shared_ptr<const Row>(list, &row));
        } else if (repeated) {
            repeated(key);
        }
    }
    return table;
}

}  // namespace sorvane
