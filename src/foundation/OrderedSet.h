#pragma once

#include <tsl/ordered_set.h>

#include <vector>

namespace sorvane {

// A hash set that is walked in the order in which its elements came.
template <class T>
using OrderedSet = tsl::ordered_set<T, std::hash<T>, std::equal_to<T>, std::allocator<T>, std::vector<T>>;

}  // namespace sorvane
