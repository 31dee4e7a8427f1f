#pragma once

#include <vector>

#include "model/ActionType.h"
#include "model/CharData.h"
#include "model/EventRequirement.h"

// What table rows ask of a character before they can be offered, drawn or reached.

namespace sorvane {

class GameData;

namespace GameSystem {

// Whether all requirements hold; none asked for always does. Requirements on campaign progress and on unlocked
// actions fail with the ending flag. Throws RuleError, naming the requirement, when one can't be worked out.
bool PassGeneralEventRequirements(const GameData& gameData, const CharData& charData, const std::vector<EventRequirement>& requirements,
                                  bool isEndingRequirement = false);
bool PassGeneralEventRequirement(const GameData& gameData, const CharData& charData, const EventRequirement& requirement,
                                 bool isEndingRequirement = false);

// How requirements compare. The key operators are false for plain values.
bool IsValueComparisonTrue(int leftValue, int rightValue, BoolOperator boolOperator);
bool KeyExistentCheck(const OrderedMap<int, int>& dict, int key, int requirement, BoolOperator boolOperator);
bool KeyExistentCheck2(const OrderedMap<int, int>& dict, int key, BoolOperator boolOp);
bool PassActionTypeRequirement(ActionType actionType, const CharData& charData, BoolOperator boolOperator);

// How far the character is through the main campaign of its template, in percent, with the number of steps and
// of those completed. -1 when it has no campaign, when another template is asked for (0 or less asks for any),
// or when a requirement of a campaign step itself asks.
int GetCampaignProgressPercentage(const CharData& charData, const GameData& gameData, int& totalCount, int& completeCount,
                                  int specificTemplateID, bool isCampaignEventRequirement);
int GetCampaignProgressPercentage(const CharData& charData, const GameData& gameData, int specificTemplateID,
                                  bool isCampaignEventRequirement);
// How many of all general actions the character may take.
int GetUnlockGeneralActions(const CharData& charData, const GameData& gameData);

}  // namespace GameSystem

}  // namespace sorvane
