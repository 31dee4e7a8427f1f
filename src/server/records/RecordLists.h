#pragma once

#include <algorithm>
#include <type_traits>
#include <vector>

#include "foundation/OrderedMap.h"

// Records of the cache lie in lists and are known by one or more of their members.
namespace sorvane {

// The first record with this value, or none.
template <class R, class Key>
R* FindBy(std::vector<R>& list, Key R::*key, const std::type_identity_t<Key>& value) {
    auto it = std::ranges::find(list, value, key);
    return it == list.end() ? nullptr : &*it;
}

// Puts a record in the place of the first one with the same keys, or at the end.
template <class R, class... Keys>
void Put(std::vector<R>& list, const R& record, Keys R::*... keys) {
    auto it = std::ranges::find_if(list, [&](const R& other) { return ((other.*keys == record.*keys) && ...); });
    if (it == list.end())
        list.push_back(record);
    else
        *it = record;
}

// The records by one of their members; of several with the same value the last one.
template <class R, class Key>
OrderedMap<Key, R> MapBy(const std::vector<R>& list, Key R::*key) {
    OrderedMap<Key, R> map;
    for (const R& record : list) map[record.*key] = record;
    return map;
}

}  // namespace sorvane
