#include "app/GameShell.h"

#include "app/GameFlow.h"
#include "screens/menu/UILoginScreen.h"
#include "ui/TutorialManager.h"

namespace sorvane {

void GameShell::OnStartInit() { GameFlow::Get().OnApplicationStart(); }

bool GameShell::IsGameUIBusy() const {
    return GameManager::IsBlockPanelActive() || (TutorialManager::Instance && TutorialManager::Instance->IsTutorialOngoing()) ||
           ApplicationManager::IsGameUIBusy();
}

void GameShell::CloseTitleScreen() {
    if (UILoginScreen::Instance) UILoginScreen::Instance->ForceQuit();
}

}  // namespace sorvane
