/*
 * Ties the application's shell to the game: the start is handed to GameFlow, and a block panel or
 * an open comic counts as busy before the base class is asked.
 */
#include "app/GameShell.h"

#include "app/GameFlow.h"
#include "foundation/Log.h"
#include "game/GameManagerRequests.h"
#include "screens/menu/UIComicSlideShow.h"
#include "screens/menu/UILoginScreen.h"

namespace sorvane {

void GameShell::OnStartInit() { GameFlow::Get().OnApplicationStart(); }

bool GameShell::IsGameUIBusy() const {
    const bool isBlocked = GameManagerRequests::IsBlockPanelActive();
    const bool isComic = UIComicSlideShow::Instance && UIComicSlideShow::Instance->IsPanelShown();
    if (!isBlocked && !isComic) return ApplicationManager::IsGameUIBusy();
    // When both hold, the log names only the block panel.
    LogInfo(isBlocked ? "[Back Button Block] Universal Block Panel" : "[Back Button Block] Comic");
    return true;
}

void GameShell::CloseTitleScreen() {
    if (UILoginScreen::Instance) UILoginScreen::Instance->ForceQuit();
}

}  // namespace sorvane
