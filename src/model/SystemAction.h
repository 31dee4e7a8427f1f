#pragma once

#include <utility>
#include <variant>
#include <vector>

#include "model/SystemActionType.h"
#include "model/ValueUpdate.h"
#include "model/ValueUpdateRT.h"

namespace sorvane {

// One result of a rule. Rules return lists of them, and ExecuteSystemActions is the one place that
// applies them to a character.
struct SystemAction {
    // Updates for the two value kinds, one id for the status kinds, item id and count for inventory kinds.
    using Object = std::variant<std::monostate, std::vector<ValueUpdate>, std::vector<ValueUpdateRT>, int, std::vector<int>>;

    SystemActionType Type = SystemActionType::ValueUpdate;
    Object ObjectValue;
};

}  // namespace sorvane
