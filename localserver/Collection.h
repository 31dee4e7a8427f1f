#pragma once

#include <vector>

#include "localserver/Player.h"
#include "model/BattleResult.h"
#include "model/ValuePair.h"

// What a player's field guide has seen.
namespace sorvane::localserver {

// Pairs of a GuideTypeEnum and an id.
void Collect(Player& player, const std::vector<ValuePair>& entries);
void CollectMartialArts(Player& player, const std::vector<int>& ids);
void CollectOpponents(Player& player, const std::vector<EnemyKillRecord>& records, bool isWon);

}  // namespace sorvane::localserver
