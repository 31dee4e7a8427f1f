#include "game/GameManager.h"

#include "engine/Engine.h"
#include "server/client/NetworkManager.h"
#include "tables/GameText.h"
#include "tables/Localization.h"
#include "ui/LoadPanel.h"
#include "ui/Popup.h"

namespace sorvane {

void GameManager::OnStep(float) {
    if (NetworkManager::Instance) NetworkManager::Instance->Step();
}

void GameManager::DropRequests() {
    if (NetworkManager::Instance) NetworkManager::Instance->Dispose();
    answers_.clear();
    OnSendSessionNextAction = nullptr;
    CurrentSessionSendStatus = SessionSendStatus::Idle;
    FailSyncCount = 0;
    LoadPanel::OnLoadingEnd(true);
}

Fail GameManager::FailMessage(std::string key, Done ExitAction) {
    return [=](APIRequestFunc func, APIError error) {
        const std::string what = key.empty() ? "" : Localization::Get(key) + "\n";
        Popup::PopupMessage(Localization::Get(LocalizationKeys::AlertTitle_GeneralError), what + GameText::APIFuncError(func, error),
                            ExitAction);
    };
}

int GameManager::GetCurrentStamina() { return NetworkManager::Instance->serverData.GetCurrentStamina(); }
int GameManager::GetCurrentStaminaMax() { return NetworkManager::Instance->serverData.GetMaxStamina(); }
bool GameManager::IsBlockPanelActive() { return !Instance; }

}  // namespace sorvane
