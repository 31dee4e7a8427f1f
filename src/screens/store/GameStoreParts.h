#pragma once

namespace sorvane {

// Numbered parts of Store/GameStore.xml.
namespace GameStoreParts {

enum { MileStone = 0, BottomTabs = 1, RandomItemDetail = 2, PackageInfo = 3 };  // sub-list 0; the pages are sub-list 1
enum { FreeGachaDot = 0, ItemsDot = 1, TalentsDot = 2 };                        // objects

}  // namespace GameStoreParts

}  // namespace sorvane
