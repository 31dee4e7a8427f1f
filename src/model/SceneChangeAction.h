#pragma once

#include "foundation/Enumeration.h"

namespace sorvane {

// The scene that a played-back step moves to.
SORVANE_ENUM(SceneChangeAction, None = 0, Home = 1, Office = 2, BattleScene = 3)

}  // namespace sorvane
