#pragma once

#include <memory>
#include <string>

#include "model/BattleResult.h"
#include "model/CharDataRaw.h"

namespace sorvane {

struct CharData;
class GameData;
struct dbPlayerCharacter;

struct Fight {
    BattleResult Result;
    std::string Note;  // what a diary would say of it
};

// Fights the battle that a character is in, without a display and without much thought. Throws std::runtime_error when it
// cannot begin or has no end. A practised player knows the patterns on the board.
Fight FightBattle(const std::shared_ptr<const GameData>& data, const dbPlayerCharacter& character, const CharDataRaw& c);
Fight FightBattle(const std::shared_ptr<const GameData>& data, const CharData& fighter, const CharDataRaw& c, bool isPractised = false);

}  // namespace sorvane
