#include "app/GameShell.h"

#include "app/GameFlow.h"
#include "foundation/Log.h"
#include "screens/menu/UILoginScreen.h"

namespace sorvane {

void GameShell::OnStartInit() { GameFlow::Get().OnApplicationStart(); }

bool GameShell::IsGameUIBusy() const {
    if (!GameManager::IsBlockPanelActive()) return ApplicationManager::IsGameUIBusy();
    LogWarning("[Back Button Block] Universal Block Panel");
    return true;
}

void GameShell::CloseTitleScreen() {
    if (UILoginScreen::Instance) UILoginScreen::Instance->ForceQuit();
}

}  // namespace sorvane
