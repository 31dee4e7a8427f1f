#pragma once

#include <vector>

#include "foundation/Record.h"
#include "model/BattleType.h"

namespace sorvane {

// What one opponent did in a battle. Damage inflicted and received are 0 or negative.
struct NPCStatistics {
    int ID = -1;
    int _HasEntryStage = 0;  // 1 when it entered the stage
    int RoundFought = 0;
    int EndHP = 0;
    int DamageInflicted = 0, DamageReceived = 0, DamageHealed = 0;

    bool HasEntryStage() const { return _HasEntryStage == 1; }

    bool operator==(const NPCStatistics&) const = default;
};
const RecordInfo& RecordOf(const NPCStatistics*);

// An opponent that fell.
struct EnemyKillRecord {
    int ID = 0;
    bool IsFieldGuileNPC = false;  // it is in the table of opponents, and so counts for the field guide
    int StartMatrixResetCount = 0;
    int EndMatrixResetCount = 0;
    int RoundFought = 0;
    bool IsDefeated = false;

    // It fell on the board on which it had entered.
    bool IsKOKill() const { return StartMatrixResetCount == EndMatrixResetCount; }

    bool operator==(const EnemyKillRecord&) const = default;
};
const RecordInfo& RecordOf(const EnemyKillRecord*);

SORVANE_ENUM(BattleResolution, None = 0, Win = 1, Lose = 2)

// The outcome of one battle as the client reports it and the replay takes it.
struct BattleResult {
    int BattleID = 0;
    BattleResolution Resolution = BattleResolution::None;
    int RandomUsed = 0;  // draws taken from the battle stream
    int HelperID = -1;   // the friend whose strike helped
    std::vector<EnemyKillRecord> KillRecords;
    std::vector<sorvane::NPCStatistics> NPCStatistics;
    int RoundElapsed = 0;
    int HPRemain = 0, HPMax = 0;

    bool operator==(const BattleResult&) const = default;
};
const RecordInfo& RecordOf(const BattleResult*);

// The replay's summary of the last battle.
struct BattleRecord {
    int BattleID = 0;
    sorvane::BattleType BattleType{};
    int EventSelection = 0;
    int PlayerVeterancy = 0;
    int PlayerTheFive[5] = {};  // strength, dexterity, constitution, insight, fortune
    int Round = 0;
    std::vector<NPCStatistics> NPCStats;
    bool WinBattle = false;

    std::vector<int> NPCList() const;
};

}  // namespace sorvane
