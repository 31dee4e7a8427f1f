#pragma once

#include <algorithm>
#include <functional>
#include <string>
#include <vector>

#include "foundation/Json.h"
#include "foundation/ListExtension.h"
#include "foundation/Log.h"
#include "foundation/Record.h"

namespace sorvane {

// Pairs in ascending order of their keys, kept and stored as two lists.
template <class TKey, class TValue>
struct SerializlableSortedList {
    std::vector<TKey> key;
    std::vector<TValue> value;

    int Count() const { return static_cast<int>(key.size()); }
    // A key that is present keeps its value.
    void Add(const TKey& newKey, TValue newValue) {
        auto at = std::lower_bound(key.begin(), key.end(), newKey);
        if (at != key.end() && *at == newKey) return LogError("Exists:: " + ListExtension::ElementText(newKey));
        value.insert(value.begin() + (at - key.begin()), std::move(newValue));
        key.insert(at, newKey);
    }
    bool Remove(const TKey& oldKey) {
        auto at = std::lower_bound(key.begin(), key.end(), oldKey);
        if (at == key.end() || *at != oldKey) return false;
        value.erase(value.begin() + (at - key.begin()));
        key.erase(at);
        return true;
    }
    void Clear() { *this = {}; }
};

template <class TKey, class TValue>
const RecordInfo& RecordOf(const SerializlableSortedList<TKey, TValue>*) {
    using R = SerializlableSortedList<TKey, TValue>;
    static const RecordInfo info = Record<R>(
        "SerializlableSortedList", {{"key", &R::key}, {"value", &R::value}}, +[](R& list) {
            bool ascends = std::adjacent_find(list.key.begin(), list.key.end(), std::greater_equal<TKey>()) == list.key.end();
            if (!ascends || list.key.size() != list.value.size()) throw JsonError("a sorted list is out of order");
        });
    return info;
}

}  // namespace sorvane
