#pragma once

#include <vector>

#include "model/CharDataRaw.h"
#include "model/GameAction.h"
#include "model/GameRandom.h"

namespace sorvane {

class GameData;

// A player without eyes and hands: takes one of the choices that the rules offer a character, by a chance of its own.
// The same seed makes the same choices.
class DailyLife {
public:
    DailyLife(const GameData& data, int seed) : data_(data), chance_(seed, 0) {}

    bool PaysBills = true;

    // What a character that is not in a battle does next.
    GameAction Next(const CharDataRaw& c);

    // What waits to be paid.
    static int BillOf(const CharDataRaw& c);
    // Whether an event waits for an answer.
    static bool IsInEvent(const CharDataRaw& c);
    // The choice that ends a day, or answers an event.
    static GameAction Main(const CharDataRaw& c, ActionType type, int value1, int value2 = -1, int value3 = -1);
    // A choice that leaves the day as it is.
    static GameAction MidTurn(const CharDataRaw& c, MidTurnActionType type, int value1, int value2 = 0, ActionType actionType = {});

private:
    GameAction Answer(const CharDataRaw& c, ActionType type);
    GameAction AtOffice(const CharDataRaw& c);
    GameAction AtHome(const CharDataRaw& c);
    GameAction Train(const CharDataRaw& c);
    GameAction Rest(const CharDataRaw& c, ActionType type);
    GameAction Visit(const CharDataRaw& c, const OrderedMap<int, int>& events, ActionType type);

    template <class T>
    const T& OneOf(const std::vector<T>& list) {
        return list.at(chance_.Next(0, static_cast<int>(list.size())));
    }
    const std::pair<int, int>& OneOf(const OrderedMap<int, int>& map) { return map.data()[chance_.Next(0, static_cast<int>(map.size()))]; }

    const GameData& data_;
    GameRandom chance_;
};

}  // namespace sorvane
