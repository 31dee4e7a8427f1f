#pragma once

#include <memory>

#include "foundation/OrderedMap.h"

namespace sorvane {

// The rows of one game table by id, in the order in which their ids first came. Rows never change:
// a newly downloaded part puts new rows in the place of old ones, and whoever holds an old row keeps it.
template <class Row>
using GameTable = OrderedMap<int, std::shared_ptr<const Row>>;

}  // namespace sorvane
