#pragma once

#include <array>

#include "game/GameManagerChapter.h"

namespace sorvane {

// The player's stamina, and whether it is enough.
class GameManagerStamina {
public:
    static inline Ref<GameManagerStamina> Instance;

    static int GetCurrentStamina();
    static int GetCurrentStaminaMax();
    // Now, at most, and the seconds in which a point comes back.
    static std::array<int, 3> RefreshStaminValues();
    // Each tells the player when the answer is no.
    static bool HasStamina(int valueNeeded);
    static bool HasStaminaForGeneralAction() { return HasStamina(1); }
    static bool HasStaminaForRefreshAction(int cost) { return HasStamina(cost); }
    void DiamondStaminaRecovery(int staminaRestore, Done onSuccess, Fail onFail);
    void GetAdRewardStamina(bool useGold, Done onSuccess, Fail onFail);
};

}  // namespace sorvane
