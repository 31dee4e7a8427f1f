#include "game/GameManager.h"
#include "model/GeneralActionData.h"
#include "model/WorkHardAction.h"
#include "tables/Localization.h"
#include "ui/UINotification.h"

namespace sorvane {

void GameManager::ConfirmWorkHardActionChoice(const WorkHardAction& ActionTaken) {
    UINotification::AddNoficationRequest(ActionTaken.ActionName);
    UpdateGameTurnAction([this] { ClientActionExecuteSwitch(); }, ActionType::WorkHard, ActionTaken.ActionID, -1, -1);
}

void GameManager::ConfirmGeneralActionChoice(ActionType ActionType, const GeneralActionData& ActionTaken) {
    UINotification::AddNoficationRequest(ActionTaken.ActionName);
    UpdateGameTurnAction([this] { ClientActionExecuteSwitch(); }, ActionType, ActionTaken.ActionID, -1, -1);
}

bool GameManager::HasStamina(int valueNeeded) {
    if (GetCurrentStamina() >= valueNeeded) return true;
    UINotification::AddNoficationRequest(Localization::Get(SystemText::System_NotEnoughStamina));
    return false;
}

}  // namespace sorvane
