#include "app/GameFlow.h"
#include "model/CombatCharData.h"
#include "tables/Localization.h"
#include "ui/Popup.h"

namespace sorvane {

// The stage of battles is not there yet: the character waits in the battle, and the player in the start menu.
void GameFlow::StartNewBattle(BattleType, int, int, std::vector<CombatCharData>, Done) {
    Popup::PopupMessage("", Localization::Get(LocalizationKeys::MissingData), [this] { ForceReturnStartMenu({}); });
}
void GameFlow::SetupEventBattle(BattleType battleType, int BattleID, int EventSelection, Done OnSceneLoad) {
    StartNewBattle(battleType, BattleID, EventSelection, {}, std::move(OnSceneLoad));
}
void GameFlow::ResumeExistingBattle(const BattleSession&, std::vector<CombatCharData> playerTeam, Done OnSceneLoad) {
    StartNewBattle({}, -1, -1, std::move(playerTeam), std::move(OnSceneLoad));
}

}  // namespace sorvane
