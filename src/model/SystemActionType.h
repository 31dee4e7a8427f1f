#pragma once

#include "foundation/Enumeration.h"

namespace sorvane {

// The kind of a result that the rules hand to their applier.
SORVANE_ENUM(SystemActionType, ValueUpdate = 1, TempValueUpdate = 2, QuestUpdate = 3, AddNewExpenses = 4, ClearAllExpenses = 5,
             UpdateStatusEffectRemainTurn = 6, UpdateStatusEffectRemainTriggerCount = 7, AddStatusEffect = 8, RemoveStatusEffect = 9,
             BattleAchievements = 1001, CombatSkillAchievements = 1002, EventAchievements = 1003, EndingAchievements = 1004,
             AddStamina = 2001, AddDiamonds = 2002, AddInventoryItem = 2005, RemoveInventoryItem = 2006, AddNewCharacter = 3001,
             ChangeCharacterName = 3002, DeleteCharacter = 3003, UpgradeCharacter = 3004, AddFriend = 4001, RemoveFriend = 4002,
             SendGiftFriend = 4003, DeleteMail = 5001, ReadMail = 5002, MarkMail = 5003, ErrorLog = 9999)

}  // namespace sorvane
