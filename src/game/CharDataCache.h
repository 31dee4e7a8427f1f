#pragma once

#include "game/GameManagerCharData.h"
#include "model/CharData.h"

namespace sorvane {

// A character as the server has it, with its random streams and the number of choices that the server has accepted.
struct GameManagerCharData::CharDataCache {
    int ActionCount;
    CharData Character;
    GameRandom ActionResult, ActionSelection, EventSelection, Battle;
};

}  // namespace sorvane
