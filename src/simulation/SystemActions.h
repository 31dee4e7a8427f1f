#pragma once

#include <functional>
#include <vector>

#include "model/CharData.h"
#include "model/CharStatus.h"
#include "model/ClientAction.h"
#include "model/GameRandom.h"
#include "model/SystemAction.h"

namespace sorvane {

class GameData;

namespace GameSystem {

// The version of the rules: client and server must agree on it.
constexpr int LogicVersion = 10000;
// How much veterancy a character may lack for a guild's event.
constexpr int GuildEventVeterancyCheckBuffer = 30;

// Told of permanent changes just before they are applied; the flag asks to show them at once.
using ValueNotification = std::function<void(const std::vector<ValueUpdate>&, bool playNow)>;
// Told of status entries: 0 changed, 1 added, 2 removed, and the entry's id.
using StatusNotification = std::function<void(int change, int autoID)>;

// Applies the results of rules to a character: the one place where they take effect. Statuses act at once
// in the order of the list, value changes together after it, and quests answer last. Every change that is
// reported is also added to the client action, when one is given. Returns the field-guide entries earned.
std::vector<ValuePair> ExecuteSystemActions(const GameData& data, CharData& charData, const std::vector<SystemAction>& systemActions,
                                            int& charStatusAutoID, GameRandom& actionSelectionRandom,
                                            const ValueNotification& notification = {}, const StatusNotification& charStatusUpdate = {},
                                            ClientAction* clientAction = nullptr);

// Gives a character a status and applies its immediate part. Returns the new entry, or none when the
// status merged into one the character already had.
CharStatusEntry* ApplyNewStatusEffect(CharData& charData, const CharStatus& charStatus, int& autoID, const GameData& data,
                                      GameRandom& actionSelectionRandomer);

SystemAction UpdateCashAction(int amountChange);

}  // namespace GameSystem

}  // namespace sorvane
