#pragma once

#include <vector>

#include "model/BattleResult.h"
#include "model/CharData.h"
#include "model/SystemAction.h"

// What battles and tournaments of a raised character cost and bring.

namespace sorvane {

class GameData;
struct TournamentData;

namespace GameSystem {

// Defeated opponents give experience when the battle was won.
std::vector<SystemAction> GetSinglePlayerBattleRewards(const GameData& gameData, const CharData& charData,
                                                       const std::vector<EnemyKillRecord>& enemyKillRecords, bool hasWinGame,
                                                       const BattleResult& battleResult);

// Both throw RuleError for a tournament that does not exist.
std::vector<SystemAction> GetTournamentStartActions(const GameData& gameData, int tournamentID);
std::vector<SystemAction> GetTournamentWinningResolution(const GameData& gameData, int tournamentID, bool isWin);

// Whether a tournament is open to the character already, and whether it is closed to it for good.
bool HasTournamentBegin(const CharData& charData, const TournamentData& tournament);
bool HasTournamentExpired(const CharData& charData, const TournamentData& tournament);

}  // namespace GameSystem

}  // namespace sorvane
