#pragma once

#include "foundation/Enumeration.h"

namespace sorvane {

// A region of the map, by its icon.
SORVANE_ENUM(RegionType, None = 0, KowloonCity = 1, Central = 2, KwaiChung = 3, MongKok = 4, Shatin = 5, ShumShuiPo = 6, KwunTong = 7,
             YuenLong = 8, SaiYingPun = 9, LantauIsland = 10, Stanley = 11, YauMaTei = 12, DeepWaterBay = 13, TuenMun = 14,
             CausewayBay = 15, Fanling = 16, AllRegions = 99)

}  // namespace sorvane
