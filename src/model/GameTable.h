#pragma once

#include <functional>
#include <memory>
#include <utility>
#include <vector>

#include "foundation/OrderedMap.h"

namespace sorvane {

// What all game tables have in common, so that it is compiled once and not for every kind of row.
class GameTable_Base {
public:
    size_t size() const { return rows_.size(); }
    bool empty() const { return rows_.empty(); }
    bool contains(int id) const { return FindRow(id) != nullptr; }
    void reserve(size_t count);

protected:
    using Entry = std::pair<int, std::shared_ptr<const void>>;

    const void* FindRow(int id) const;
    void SetRow(int id, std::shared_ptr<const void> row);
    void SetRows(const GameTable_Base& table);
    const Entry* Entries() const { return rows_.data(); }

private:
    OrderedMap<int, std::shared_ptr<const void>> rows_;
    std::vector<std::shared_ptr<const void>> replaced_;
};

// The rows of one game table by id, in the order in which their ids first came. Rows never change: a newly
// downloaded part puts new rows in the place of old ones, and the old ones live on as long as the table.
template <class Row>
class GameTable : public GameTable_Base {
public:
    // Walks pairs of an id and a pointer to its row.
    class Iterator {
    public:
        explicit Iterator(const Entry* at) : at_(at) {}
        std::pair<int, const Row*> operator*() const { return {at_->first, static_cast<const Row*>(at_->second.get())}; }
        Iterator& operator++() { return ++at_, *this; }
        bool operator==(const Iterator&) const = default;

    private:
        const Entry* at_;
    };
    Iterator begin() const { return Iterator(Entries()); }
    Iterator end() const { return Iterator(Entries() + size()); }

    // The row under an id, or none.
    const Row* Find(int id) const { return static_cast<const Row*>(FindRow(id)); }
    void Set(int id, std::shared_ptr<const Row> row) { SetRow(id, std::move(row)); }
    // Shares the rows of another table; they take the place of those with the same id.
    void Union(const GameTable& table) { SetRows(table); }
    // A table that shares the rows for which a condition holds.
    template <class Condition>
    GameTable Where(Condition holds) const {
        GameTable found;
        for (const Entry* entry = Entries(); entry != Entries() + size(); ++entry)
            if (holds(*static_cast<const Row*>(entry->second.get()))) found.SetRow(entry->first, entry->second);
        return found;
    }
};

// A table of the rows in a list. The first row with an id stays; `repeated` hears the id of each later one.
template <class Row>
GameTable<Row> ListToDict(std::vector<Row> rows, int Row::*id, const std::function<void(int)>& repeated = {}) {
    GameTable<Row> table;
    table.reserve(rows.size());
    const auto list = std::make_shared<const std::vector<Row>>(std::move(rows));  // lives as long as any of its rows
    for (const Row& row : *list) {
        if (!table.contains(row.*id))
            table.Set(row.*id, {list, &row});
        else if (repeated)
            repeated(row.*id);
    }
    return table;
}

}  // namespace sorvane
