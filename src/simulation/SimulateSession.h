#pragma once

#include <functional>
#include <optional>
#include <set>
#include <string>
#include <vector>

#include "model/BattleResult.h"
#include "model/CharDataRaw.h"
#include "model/ClientAction.h"
#include "model/DATAPART_CSV.h"
#include "model/GameAction.h"
#include "model/GameRandom.h"
#include "model/PCRStatusEnum.h"

namespace sorvane {

// Whether a change of the player's stamina, negative for a cost, is possible so many seconds after the client's last
// clock sync. Only the game server knows; a replay without an answer refuses every change.
using SimStamina = std::function<bool(int valueChange, float syncElapsedTime)>;

// The four random streams of a character's days.
struct DayRandomers {
    GameRandom ActionResultRandomer, ActionSelectionRandomer, EventSelectionRandomer, BattleRandomer;

    // At the places where the saved character left them.
    static DayRandomers Of(const CharDataRaw& saved);
};

// What actions bring. That of one that fails is void, like its changes of the character.
struct ActionGains {
    // What the client plays back, and the field-guide entries that were earned (GuideTypeEnum and id).
    std::vector<ClientAction> ClientActions;
    std::vector<ValuePair> FieldGuideEntries;
    // The count of refreshes after each one, for the server's own records.
    std::vector<int> ActionChoiceRefreshUses, EventRefreshUses;

    void Append(ActionGains more);
};

// What a replay did: everything that the game server stores and answers. The streams stand behind its last draw.
struct SimulateSession : DayRandomers, ActionGains {
    explicit SimulateSession(const DayRandomers& randomers) : DayRandomers(randomers) {}

    // The resulting character: as a record, as the text to store, and as a fighter for guild battles.
    CharDataRaw ResultCharDataRaw;
    std::string ResultCharData, ResultBattleData;
    int ResultGameDayElapsed = 0;
    PCRStatusEnum ResultPCRStatus = PCRStatusEnum::None;
    std::optional<std::string> GameEndString;        // the ids of the endings reached, with "~" between them
    std::optional<std::string> RepresentativeSkill;  // id, "~" and level of the ultimate strike, when either changed
    bool InBattle = false;                           // it waits for the result of a battle
    bool IsCharDataAltered = true;

    // The actions that count, and from the first one that failed on, those that don't.
    int ActionProcessed = 0;
    std::vector<GameAction> ProcessedActions, UnfinishedActions;
    std::optional<std::string> ErrorLog;

    // For the server's own records: battles, and the parts of game tables that the client needs to go on.
    std::optional<sorvane::BattleResult> BattleResult;
    std::optional<sorvane::BattleRecord> BattleRecord;
    std::vector<EnemyKillRecord> KillRecords;  // of battles won
    int BattleHelperID = -1;
    OrderedMap<DATAPART_CSV, std::set<int>> DataParts;

    // Of use during the replay only.
    int CharStatusAutoID = 0;
    OrderedMap<ActionType, std::vector<int>> ActionOptionDict;  // all actions that the day could offer
    SimStamina Stamina;

    // As JSON. Each client action is a text of its own in its list.
    std::string GetClienActionJson() const;
    std::string GetProcessedGameActionJson() const;
    std::string GetUnfinishedGameActionJson() const;
    std::optional<std::string> GetBattleResultJson() const;

    // Parts count from 1.
    void AddDataPart(DATAPART_CSV type, int value);
    void AddDataPart(DATAPART_CSV type, const std::set<int>& values);
};

}  // namespace sorvane
