#include "game/GameManager.h"
#include "server/client/NetworkManager.h"

namespace sorvane {

double GameManager::MonthCardRemainTime() {
    NetworkManager& network = *NetworkManager::Instance;
    const auto& card = network.serverData.PlayerMonthCardLastActive;
    return card ? (card->MHC_EndDate - network.GetServerTimeAction()).TotalSeconds() : -1;
}

bool GameManager::HasActiveMonthCard() { return NetworkManager::Instance->serverData.GetActivingMonthCard(); }

bool GameManager::HasMonthCard90Day() {
    const dbMonthCard* card = NetworkManager::Instance->serverData.GetActivingMonthCard();
    return card && card->MHC_ID == 2000;
}

}  // namespace sorvane
