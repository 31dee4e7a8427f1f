#pragma once

#include <string>
#include <vector>

#include "model/GameAction.h"
#include "model/ValuePair.h"

namespace sorvane {

// A battle in progress as it is stored on the device: what was set up, and every input since. The battle
// is rebuilt from it after the game was closed.
struct BattleSession {
    int DataVersion = 0;
    int PlayerAccountID = 0;
    int PlayerCharID = 0;
    int ServerActions = 0;
    BattleType Type = BattleType::None;
    int BattleID = -1;
    int CombatEventSelection = -1;
    std::vector<GameAction> GameActions;
    bool AbortBattle = false;
    int HelperUsed = 0;
    int HelperPlayerID = -1, HelperCharID = -1;
    bool HasRestartBattle = false;
    OrderedMap<int, std::string> CustomData;
    std::vector<ValuePair> OpponentKO;
    std::vector<int> HelperIDs;  // friends that may still help
    int DailyHelperUsed = 0;
    int GuildSeed = 0;
};
const RecordInfo& RecordOf(const BattleSession*);

}  // namespace sorvane
