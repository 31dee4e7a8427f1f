#pragma once

#include <vector>

#include "model/ActionType.h"
#include "model/CharData.h"
#include "model/CharStatus.h"
#include "model/SystemAction.h"

// The rules of the statuses that a raised character carries through its days.

namespace sorvane {

class GameData;
class GameRandom;

namespace GameSystem {

// Gives a character a status with its locks and temporary changes; ApplyNewStatusEffect also makes its first
// permanent ones. The counter numbers the new entry. None when the status merged into one the character had.
CharStatusEntry* AddStatusEntry(CharData& charData, const CharStatus& charStatus, int& autoID, GameRandom& actionSelectionRandomer);
// Gives a loaded character back a status that was saved, with its temporary changes.
void RestoreSaveGameStatusEffect(CharData& charData, const CharStatus& charStatus, int daysRemain, int statusValue, int& autoID);
// Takes a status from the character and undoes what it did for as long as it lasted.
void RemoveStatusEffect(const GameData& data, CharData& charData, int autoID);

// Works out the locks of the character's indices and labour from all its statuses.
void RecalculateStatLock(CharData& charData);
// Leaves the indices that a status locked where the lock showed them.
void IndexLockExpirationValueAdjustment(CharData& charData, const CharStatus& charStatus);
// The labour lock on the current or a later day, as far as the present statuses tell.
LabourStatus ProbeLabourLockStatus(const CharData& charData, int elapseDay);

bool IsCharStatusTriggerDay(const CharData& charData, const CharStatus& charStatus, const GameData& gameData);
// The permanent changes that statuses make at the start of the character's current day.
std::vector<SystemAction> StatusEffectNewDayActions(const CharData& charData, const GameData& gameData);
// Counts down the days of statuses at the end of a day, and ends those that run out.
std::vector<SystemAction> GetStatusEffectDayConclusionUpdateActions(const std::vector<CharStatusEntry>& charStatusList);
SystemAction GetStatusEffectTurnRemainUpdateAction(const CharStatusEntry& entry);
// Counts down the triggers of a status that was used, and ends it with the last.
SystemAction GetStatusEffectTriggerCountRemainUpdateAction(const CharStatusEntry& entry);

// Changes gains and losses as the character's statuses demand. Returns the countdown of the statuses used.
std::vector<SystemAction> ApplyCharStatusStatRewardMod(const GameData& gameData, const CharData& charData,
                                                       std::vector<ValueUpdate>& valueUpdate);
// What the character's statuses add to the success rate of an action, in percentage points. Adds the countdown
// of the statuses used to the list.
int GetCharStatusActionRateMod(const GameData& gameData, const CharData& charData, ActionType actionType,
                               std::vector<SystemAction>& systemActions);
// The same question to one status, and the changes one makes to indices, cash and experience.
int GetStatusEffectActionSuccessRateModAction(ActionType actionType, const CharStatus& charStatus);
SystemAction GetStatusEffectPermaStatChangeActions(const CharStatus& charStatus);

// The effects of a row as changes. A random attribute takes the one that the entry holds.
std::vector<ValueUpdate> CharStatusEffectToPermaUpdates(const std::vector<ValuePair>& data);
std::vector<ValueUpdateRT> CharStatusValueDataToCharValueRTs(const std::vector<ValuePair>& data, int statusValue);
// One of the attributes by a draw.
CharValueRT RandomTheFive(GameRandom& randomer);

// Whether a status is the culture of a company.
constexpr bool IsCompanyCultureID(int charStatusID) { return charStatusID >= 8000 && charStatusID <= 8999; }

}  // namespace GameSystem

}  // namespace sorvane
