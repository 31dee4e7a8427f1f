#include "game/GameManager.h"

#include "game/Requests.h"

namespace sorvane {

void GameManager::OnStep(float) {
    if (NetworkManager::Instance) Network().Step();
}

void GameManager::DropRequests() {
    if (NetworkManager::Instance) Network().Dispose();
    WaitingAnswers.clear();
    EndLoopProccess();
    DropSession();
    ClearClientActoinQueue();
    FieldGuildMessageCache.clear();
    LoadPanel::OnLoadingEnd(true);
}

}  // namespace sorvane
