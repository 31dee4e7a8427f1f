#pragma once

#include "foundation/Enumeration.h"

namespace sorvane {

// The music of the game; each member is also the name of its clip.
SORVANE_ENUM(BGMTrack, StartMenu = 0, Adventure = 101, Battle_1 = 201, Battle_2, Battle_3, HomeOffice_1 = 301, HomeOffice_2, HomeOffice_3,
             HomeOffice_4, battle_fail = 401, battle_victory = 402, EndingBGM = 501)

}  // namespace sorvane
