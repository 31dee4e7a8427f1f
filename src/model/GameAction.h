#pragma once

#include <optional>
#include <string>

#include "foundation/Record.h"
#include "model/ActionType.h"
#include "model/BattleType.h"
#include "model/GameActionType.h"
#include "model/GameDayPhase.h"
#include "model/MidTurnActionType.h"

namespace sorvane {

// One recorded choice of the player. The server replays them; a battle in progress is rebuilt from them.
struct GameAction {
    GameActionType Type = GameActionType::None;
    sorvane::GameDayPhase GameDayPhase{};
    sorvane::ActionType ActionType{};
    sorvane::MidTurnActionType MidTurnActionType{};
    sorvane::BattleType BattleType{};
    int ElapseDay = 0;
    int Value1 = 0, Value2 = 0, Value3 = 0;
    float GameActionTime = 0;  // seconds since the last clock sync
    int ActionResultSeedCount = 0, ActionSelectionSeedCount = 0, EventSelectionSeedCount = 0;
    std::optional<std::string> StringData;

    bool operator==(const GameAction&) const = default;
};
const RecordInfo& RecordOf(const GameAction*);

}  // namespace sorvane
