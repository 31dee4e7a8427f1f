/*
 * Keeps rows by id as untyped shared pointers, which the typed table casts back.
 */
#include "model/GameTable.h"

namespace sorvane {

void GameTable_Base::reserve(size_t count) { rows_.reserve(count); }

const void* GameTable_Base::FindRow(int id) const {
    const auto* row = Find(rows_, id);
    return row ? row->get() : nullptr;
}

void GameTable_Base::SetRow(int id, std::shared_ptr<const void> row) {
    std::shared_ptr<const void>& place = rows_[id];
    // Plain pointers to the old row may still be in use, so it is kept; setting the same row again
    // stores nothing.
    if (place && place != row) replaced_.push_back(std::move(place));
    place = std::move(row);
}

void GameTable_Base::SetRows(const GameTable_Base& table) {
    for (const auto& [id, row] : table.rows_) SetRow(id, row);
}

}  // namespace sorvane
