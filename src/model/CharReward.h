#pragma once

#include "foundation/Record.h"
#include "model/GameRewardType.h"

namespace sorvane {

// A reward as table rows grant it. The rules turn rewards into value updates before they apply them.
struct CharReward {
    GameRewardType Type = GameRewardType::None;
    int Value = 0;
    int Value2 = 0;

    bool operator==(const CharReward&) const = default;
};
const RecordInfo& RecordOf(const CharReward*);

}  // namespace sorvane
