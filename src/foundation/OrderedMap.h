#pragma once

#include <tsl/ordered_map.h>

#include <utility>
#include <vector>

namespace sorvane {

// A hash map that is walked in the order in which its keys first came. Replacing the value of a
// present key keeps its place. Every map whose order can be seen (tables, characters, JSON, seeded
// draws) is of this type. Through an iterator, values are changed with it.value().
template <class Key, class Value>
using OrderedMap = tsl::ordered_map<Key, Value, std::hash<Key>, std::equal_to<Key>, std::allocator<std::pair<Key, Value>>,
                                    std::vector<std::pair<Key, Value>>>;

// The value under a key, or none.
template <class Key, class Value>
const Value* Find(const OrderedMap<Key, Value>& map, const Key& key) {
    auto it = map.find(key);
    return it == map.end() ? nullptr : &it->second;
}

template <class Key, class Value>
Value* Find(OrderedMap<Key, Value>& map, const Key& key) {
    auto it = map.find(key);
    return it == map.end() ? nullptr : &it.value();
}

}  // namespace sorvane
