#pragma once

#include <string>
#include <vector>

#include "model/GameAction.h"

namespace sorvane {

// What the player has chosen for one character since the server last confirmed, oldest first.
struct CharGameSession {
    int CharID = 0;
    std::string VersionID;                     // data version, "-", application version
    std::vector<GameAction> GameActions;       // not yet sent
    std::vector<GameAction> AwaitSyncActions;  // sent and not yet confirmed; the server replays these
    int ActionCompleted = 0;                   // how many actions the server had accepted before
};
const RecordInfo& RecordOf(const CharGameSession*);

}  // namespace sorvane
