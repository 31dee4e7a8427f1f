/*
 * Answers a close request with false while a confirmation is open, and with true once the player
 * has agreed.
 */
#include "screens/daily/DayScene.h"

#include "game/GameManagerFlow.h"
#include "tables/Localization.h"
#include "ui/Confirmation.h"

namespace sorvane {

bool DayScene::CanBeClosePage() {
    if (exitConfirmed_) return true;
    Confirmation::StartConfirmationWindow(Localization::Get("General_ExitRaising"), Localization::Get("General_ReturnStartMenu"),
                                          WhileHere([this] {
                                              // Set before the return starts, so a close request
                                              // made during it passes without a second question.
                                              exitConfirmed_ = true;
                                              GameManagerFlow::Instance->ForceReturnStartMenu();
                                          }));
    return false;
}

}  // namespace sorvane
