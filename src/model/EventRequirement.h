#pragma once

#include "model/BoolOperator.h"
#include "model/RequirementType.h"

namespace sorvane {

// What a table row asks of a character before it can be chosen. All zero asks for nothing.
struct EventRequirement {
    sorvane::RequirementType RequirementType{};
    sorvane::BoolOperator BoolOperator{};
    int RequirementValue = 0;
    int RequirementValue2 = 0;

    bool operator==(const EventRequirement&) const = default;
};

}  // namespace sorvane
