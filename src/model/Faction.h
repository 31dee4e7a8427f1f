#pragma once

#include "foundation/Enumeration.h"

namespace sorvane {

// The guild or circle to which a fighter belongs: first those of the regions, then the others.
SORVANE_ENUM(Faction, None = 0, KowloonCity = 1, Central = 2, KwaiChung = 3, MongKok = 4, Shatin = 5, ShumShuiPo = 6, KwunTong = 7,
             YuenLong = 8, SaiYingPun = 9, LantauIsland = 10, Stanley = 11, YauMaTei = 12, DeepWaterBay = 13, TuenMun = 14,
             CausewayBay = 15, Fanling = 16, Ranger = 101, Neutral = 102, EventCharacter = 103, HK14K = 104, TenAngrymen = 105,
             DangerousMan = 106, Thug = 107, GreaterThug = 108, ThugLord = 109, EastFraternity = 110, CopImposters = 111, RoyalPolice = 112,
             YYWYGroup = 113, Adventurer = 114, LegendAventurer = 115, CityLegend = 116)

}  // namespace sorvane
