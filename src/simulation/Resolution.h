#pragma once

#include <vector>

#include "model/AbilityType.h"
#include "model/ActionType.h"
#include "model/CharData.h"
#include "model/CharReward.h"
#include "model/SystemAction.h"

// How main actions turn out: success rates, the roll for a great success, and what an action yields.
// Where statuses of the character took part, their countdown is added to the list of system actions.

namespace sorvane {

struct CompanyData;
class GameData;
class GameRandom;
struct GeneralActionData;
struct WorkHardAction;
enum class WorkActionType : int32_t;

namespace GameSystem {

// What talents add to the rate of a great success, in percentage points.
float GetWorkHardTalentSuccessMod(WorkActionType workActionType, const CharData& charData);
float GetGeneraActionTalentSuccuessMod(ActionType type, const CharData& charData);

// The roll for a great success, of work and of general actions. A great success of taking leave is counted.
bool IsGeneralActionGreatSuccess(ActionType actionType, int greatSuccessRate, const GameData& gameData, CharData& charData,
                                 GameRandom& actionResultRandomer, std::vector<SystemAction>& systemActions, float talentMod);
// The rate of a general action as the screens show it, and what work adds to the rates of its rows.
int GetGeneralActionSuccessRate(ActionType actionType, int greatSuccessRate, const GameData& gameData, const CharData& charData);
int GetWorkHardGreatSuccessRateMod(const GameData& gameData, const CharData& charData, float talentMod);

// The level of an ability as it is now; 0 for none.
int CurrentAbility(const CharData& charData, AbilityType type);
// The factor on the performance that work yields.
float GetWorkHardPerformanceBonus(const CharData& charData, AbilityType requiredAbility, bool isGreatSuccess);
std::vector<SystemAction> GetWorkHardActionResolution(const GameData& gameData, const WorkHardAction& actionTaken, const CharData& charData,
                                                      bool isGreatSuccess);
std::vector<SystemAction> GetGeneralActionResolution(const GameData& gameData, const GeneralActionData& actionTaken,
                                                     const CharData& charData, bool isGreatSuccess);
// The rewards of a general action; a note of how many came with the great success stands before those.
std::vector<CharReward> FindActionRewards(const GeneralActionData& action, bool isGreatSuccess);

// The chance in percent that a company takes the character on at a rank.
float GetJobChangeSuccessRate(const GameData& gameData, const CharData& charData, const CompanyData& targetCompanyData, int targetJobRank,
                              std::vector<SystemAction>& seUpdateActions);
// Applies for the job: its offer is used up, whatever the answer.
bool IsJobChangeSuccess(const GameData& gameData, CharData& charData, const CompanyData& targetCompanyData, int targetJobRank,
                        GameRandom& randomer, std::vector<SystemAction>& seUpdateActions);

}  // namespace GameSystem

}  // namespace sorvane
