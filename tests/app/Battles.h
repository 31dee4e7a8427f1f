#pragma once

#include <algorithm>

#include "Play.h"
#include "battle/BattleModule.h"
#include "layouts/Battle/Battle.h"
#include "screens/battle/BattleEventManager.h"
#include "screens/battle/BattleMatrixSlot.h"
#include "screens/battle/BattleSceneUI.h"
#include "screens/battle/MatrixFxModule.h"
#include "screens/battle/UILoseBattle.h"

namespace sorvane {

// A battle of the whole game, by taps on the board.
inline BattleModule& Battle() { return BattleEventManager::Instance->Battle(); }

inline bool IsPlayersMove() {
    return BattleEventManager::Instance && BattleSceneUI::IsBattleUIActive() && !BattleEventManager::Instance->IsPlaying() &&
           Battle().isPlayerTurn && !BattleSceneUI::Instance->Panel[layouts::Battle::Battle::CommandBlock].Shown();
}

// Whichever comes first: the player's next move, or the end.
inline bool ReachMoveOrEnd(Driver& driver) {
    return driver.WaitUntil([] { return UILoseBattle::IsShown() || IsPlayersMove(); }, 90);
}

inline void TakeFreeSlot(Driver& driver) {
    driver.Wait(0.5f);  // the slots come to rest
    const auto& slots = Battle().MatrixStateDict;
    const auto free = std::ranges::find(slots, MatrixState::Neutral);
    if (free != slots.end()) driver.Tap(MatrixFxModule::Instance->Slots[static_cast<size_t>(free - slots.begin())]->Object());
}

inline void FightToTheEnd(Driver& driver) {
    while (!UILoseBattle::IsShown()) {
        ASSERT_TRUE(ReachMoveOrEnd(driver)) << testing::PrintToString(driver.Texts());
        if (!UILoseBattle::IsShown()) TakeFreeSlot(driver);
    }
}

}  // namespace sorvane
