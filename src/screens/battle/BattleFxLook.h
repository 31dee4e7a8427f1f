#pragma once

#include <string>

#include "foundation/Color.h"
#include "model/BattleFxEnum.h"

namespace sorvane {

// How an effect looks: one of a few layouts below BattleFx/, in a colour and a size of its own.
struct BattleFxLook {
    BattleFxEnum First, Last;  // all kinds between these
    const char* Layout;
    Color Tint{1, 1, 1, 1};
    float BaseScale = 1;
    float Lifetime = 1;
    float Random = 30;      // how far from its place, each way
    float ScaleRandom = 0;  // by what part larger or smaller
    float Speed = 0;        // of a projectile, in units a second
    BattleFxEnum Hit = {};  // where it lands
};

// None for a kind that shows nothing.
const BattleFxLook* FindBattleFxLook(BattleFxEnum kind);

}  // namespace sorvane
