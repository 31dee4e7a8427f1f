#pragma once

#include <memory>
#include <string>

#include "model/BattleResult.h"
#include "model/CharDataRaw.h"

namespace sorvane {

class GameData;
struct dbPlayerCharacter;

struct Fight {
    BattleResult Result;
    std::string Note;  // what a diary would say of it
};

// Fights the battle that a character is in, without a display and without much thought. Throws std::runtime_error when it
// cannot begin or has no end.
Fight FightBattle(const std::shared_ptr<const GameData>& data, const dbPlayerCharacter& character, const CharDataRaw& c);

}  // namespace sorvane
