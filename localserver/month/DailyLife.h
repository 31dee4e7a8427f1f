#pragma once

#include <memory>
#include <string>
#include <vector>

#include "foundation/UnseededRandom.h"
#include "model/BattleResult.h"
#include "model/CharDataRaw.h"
#include "model/GameAction.h"
#include "model/GameRandom.h"

namespace sorvane {

class GameData;
struct dbPlayerCharacter;

// A player without eyes and hands: takes one of the choices that the rules offer a character, by a chance of its own,
// and fights the battles that come. The same seed lives the same days.
class DailyLife {
public:
    DailyLife(std::shared_ptr<const GameData> data, int seed) : data_(std::move(data)), chance_(seed, 0), unseeded_(seed) {}

    // A choice, and what a diary would say of it.
    struct Choice {
        GameAction Action;
        std::string Note;
    };
    // What a character that is not in a battle does next.
    Choice Next(const CharDataRaw& c);

    struct Fight {
        BattleResult Result;
        std::string Note;
    };
    // Fights the battle that the character is in. Throws std::runtime_error when it cannot begin or never ends.
    Fight FightBattle(const dbPlayerCharacter& character, const CharDataRaw& c);

private:
    Choice Answer(const CharDataRaw& c, ActionType type);
    Choice AtOffice(const CharDataRaw& c);
    Choice AtHome(const CharDataRaw& c);
    Choice Rest(const CharDataRaw& c, ActionType type);
    Choice Visit(const CharDataRaw& c, const OrderedMap<int, int>& events, ActionType type);

    template <class T>
    const T& OneOf(const std::vector<T>& list) {
        return list.at(chance_.Next(0, static_cast<int>(list.size())));
    }

    std::shared_ptr<const GameData> data_;
    GameRandom chance_;
    UnseededRandom unseeded_;
};

}  // namespace sorvane
