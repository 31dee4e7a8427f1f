#pragma once

#include <optional>
#include <vector>

#include "model/ActionType.h"
#include "model/BattleResult.h"
#include "model/CharData.h"
#include "model/QuestData.h"
#include "model/SystemAction.h"

// Quests from acceptance to reward. Progress is counted on the character's own quest records; completion and
// failure are value updates like all other results.

namespace sorvane {

class GameData;

namespace GameSystem {

// Accepts a quest and charges its price.
std::vector<SystemAction> GetPartakeQuestActions(CharData& charData, const QuestData& quest);
// The error of a character that already has its three quests, or none.
std::optional<SystemAction> ErrorCheckPartakeQuest(const CharData& charData);

// Count what happened; each throws RuleError for a quest that no longer exists. The results are failed quests.
std::vector<SystemAction> ActionTakenQuestUpdate(const GameData& gameData, CharData& charData, ActionType actionType);
void TakeLeaveSuccessQuestUpdate(const GameData& gameData, CharData& charData);
void BattleResolutionQuestUpdate(const GameData& gameData, CharData& charData, const std::vector<EnemyKillRecord>& opponentsDefeated);
std::vector<SystemAction> OnEndOfValueChangeQuestUpdates(const GameData& gameData, CharData& charData,
                                                         const std::vector<ValueUpdate>& valueUpdates);
// Rewards the quests that are fulfilled at the end of a day, and fails those whose time is up.
std::vector<SystemAction> DayConclusionQuestUpdate(const GameData& gameData, const CharData& charData);

bool HasFulfilQuestObjective(const CharData& charData, QuestObjectiveType objectiveType, int objectiveValue,
                             const QuestRecord& questRecord);
// Whether a quest is fulfilled by lasting to its time limit.
bool IsFullDurationQuest(const QuestData& quest);

SystemAction GetFailQuestAction(int questID);
std::vector<SystemAction> GetQuestRewardActions(int questID, const std::vector<CharReward>& rewards);
// Moves the quest failures out of a list of changes, the last one first.
std::vector<ValueUpdate> ExtractFailQuestActions(std::vector<ValueUpdate>& input);

enum class ValueFilterType { Any, PositiveOnly, NegativeOnly };
// The sum of the changes of one value. Negative ones alone are summed by their size.
int FilterValueUpdates(const std::vector<ValueUpdate>& valueUpdates, CharValues targetValueType, ValueFilterType filterType);

}  // namespace GameSystem

}  // namespace sorvane
