#pragma once

#include <functional>
#include <utility>
#include <vector>

#include "ui/UIObjectPool.h"

namespace sorvane {

class SceneObject;

// Rows that the action adds by their numbers: those that the player sees first at once, the others a few in each frame, until
// the list is filled anew.
void AddRows(SceneObject& list, int count, std::function<void(int index)> add);

// The same with rows from the pool. What stood in the list goes back there. Without rows, the "Empty" of Common/List shows.
void FillList(SceneObject& list, UIPrefabType type, int count, std::function<void(UIElement& row, int index)> fill);

//     FillList(Panel[MailBox::Letters], UIPrefabType::MailEntry, mails, [](UIElement& row, const Mail& mail) { ... });
template <class Row, class Fill>
void FillList(SceneObject& list, UIPrefabType type, std::vector<Row> rows, Fill fill) {
    const int count = static_cast<int>(rows.size());
    FillList(list, type, count,
             [rows = std::move(rows), fill = std::move(fill)](UIElement& row, int index) { fill(row, rows[static_cast<size_t>(index)]); });
}

}  // namespace sorvane
