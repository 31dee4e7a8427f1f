#pragma once

#include "model/CharValueRT.h"

namespace sorvane {

// A change of a character that lasts only as long as its cause: a status, a skill level, a home item.
struct ValueUpdateRT {
    CharValueRT ValueType = CharValueRT::None;
    int Value = 0;

    bool operator==(const ValueUpdateRT&) const = default;
};

}  // namespace sorvane
