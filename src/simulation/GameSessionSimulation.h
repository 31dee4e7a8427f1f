#pragma once

#include <functional>
#include <string>
#include <string_view>

#include "model/CharGameSession.h"
#include "model/ItemData.h"
#include "simulation/SimulateSession.h"

namespace sorvane {

class ActionReplay;
class GameData;
class UnseededRandom;

SORVANE_ENUM(StandAloneActionType, UseItem = 0, BattleResolution = 1, DebtBailOut = 2)

// Replays what a player chose onto a saved character. The game server runs it for every upload; the same seeds give
// the same character on every machine. It keeps no state between replays and is cheap to make.
//
// A call that can't be answered at all throws RuleError: a session that doesn't fit the character, a character that
// can't be loaded, a failed stand-alone action. Ready random streams, when given, take the place of the saved ones and
// are left where the replay left them, unless it throws.
class GameSessionSimulation {
public:
    static constexpr int Part2Veterancy = 120;  // from here on the second part of the event table is needed
    static constexpr char EndingDelimiter = '~';

    // The registry must outlive the engine. Some events shuffle their options by a chance that is never replayed; tests
    // hand in theirs.
    explicit GameSessionSimulation(const GameData& data, UnseededRandom* shuffler = nullptr) : data_(data), shuffler_(shuffler) {}

    // ---- an uploaded session: its actions up to the first one that fails ----

    SimulateSession GetSimulationResult(std::string_view gameSessionJson, std::string_view charDataRawJson, int charStarGrade,
                                        int pcrActionCount, const SimStamina& simStamina, DayRandomers* gameRandoms = nullptr) const;
    // pcrActionCount is the number of actions that the server has accepted for the character so far.
    SimulateSession ExecuteGameSession(int charStarGrade, const CharDataRaw& charDataRaw, const CharGameSession& inputSession,
                                       int pcrActionCount, const SimStamina& simStamina, DayRandomers* gameRandoms = nullptr) const;

    // ---- stand-alone actions: each hands out the session that records it, even when it fails ----

    SimulateSession UseItem(const CharDataRaw& charDataRaw, int charStarGrade, const ItemData* itemData, int amount, int pcrActionCount,
                            std::string& gameSessionJson, DayRandomers* gameRandoms = nullptr) const;
    SimulateSession BattleResolution(const CharDataRaw& charDataRaw, int charStarGrade, const std::string& battleResultJson,
                                     int pcrActionCount, std::string& gameSessionJson, DayRandomers* gameRandoms = nullptr) const;
    SimulateSession PaymentOverdueBailOut(const CharDataRaw& charDataRaw, int charStarGrade, int pcrActionCount,
                                          std::string& gameSessionJson, DayRandomers* gameRandoms = nullptr) const;

    // The saved character that these take, from its stored text.
    static CharDataRaw GetCharDataRaw(std::string_view charDataRawJson);

    // The records of such actions without the place in the character's life.
    static GameAction CreateUseItemAction(ItemUsagePoint itemUsagePoint, int itemID, int itemAmount);
    static GameAction CreatePaymentBailoutGameAction();

private:
    SimulateSession ExecuteStandAloneAction(StandAloneActionType type, GameAction gameAction, const CharDataRaw& charDataRaw,
                                            int charStarGrade, int pcrActionCount, std::string& gameSessionJson, DayRandomers* gameRandoms,
                                            const std::function<void(ActionReplay&)>& apply) const;

    const GameData& data_;
    UnseededRandom* shuffler_;
};

}  // namespace sorvane
