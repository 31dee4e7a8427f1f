#pragma once

#include "foundation/Enumeration.h"

namespace sorvane {

// The kind of an item that the server grants, charges or offers.
SORVANE_ENUM(NetworkItemEnum, Error = -1, None = 0, Coin = 1, Gold = 2, FreeGold = 3, CharacterUnlock = 4, Gacha_NPC = 5, CharacterSlot = 6,
             CharacterSaveSlot = 7, TalentExchangePoint = 8, Item = 120, MonthCard = 121, Talent = 10121, Stamina = 20000,
             SectPoint = 20100, Soul = 20101, SectCoin = 20102, Dollar = 9999999)

}  // namespace sorvane
