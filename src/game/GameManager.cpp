/*
 * Sets the frame rate at the start, drives the network each step, and clears requests, waiting
 * answers and session together.
 */
#include "game/GameManager.h"

#include "engine/Engine.h"
#include "engine/Screen.h"
#include "game/Requests.h"
#include "tables/GameText.h"

namespace sorvane {

void GameManager::OnCreated() {
    SetFrameRate(TheEngine().Settings.GetInt("DefaultAnimFrameRate", 1) == 0);
    // Looked up at every question, so a later change of the account's flag counts; while there is
    // no account object the answer is false.
    GameText::IsInternalTest = [] { return GameManagerAccount::Instance && GameManagerAccount::Instance->IsInternalTest; };
}

void GameManager::SetFrameRate(bool isDefault) { TheEngine().Screen.FrameRate = isDefault ? 30 : 60; }

void GameManager::OnStep(float) {
    if (NetworkManager::Instance) Network().Step();
}

void GameManager::DropRequests() {
    if (NetworkManager::Instance) Network().Dispose();
    WaitingAnswers.clear();
    download_.Stop();
    fightersToCome_.Stop();
    EndLoopProccess();
    DropSession();
    ClearClientActoinQueue();
    FieldGuildMessageCache.clear();
    LoadPanel::OnLoadingEnd(true);
}

}  // namespace sorvane
