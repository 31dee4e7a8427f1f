/*
 * Moves the tutorial's progress forward and tells the caller, through actionRequired, what the new
 * step calls for. UpdateTutorialAction takes the whole stored value, picks the mode by the size of
 * the requested step and puts the result back together.
 */
#include "model/TutorialStepManager.h"

#include "foundation/Log.h"

namespace sorvane::TutorialStepManager {

int UpdateSingePlayStep(int currentStepValue, int updateStepValue, TutorialAction& actionRequired) {
    actionRequired = TutorialAction::None;
    // A repeated or older step asks for no action, so a gift isn't requested twice. Steps may be
    // skipped, and then only the action of the step reached is asked for.
    if (currentStepValue >= updateStepValue) return currentStepValue;
    LogInfo("Current tutorial step: " + Name(static_cast<SinglePlayerSteps>(currentStepValue)));
    switch (static_cast<SinglePlayerSteps>(updateStepValue)) {
        case SinglePlayerSteps::TutorialItemGet: actionRequired = TutorialAction::AddTutorialItem; break;
        case SinglePlayerSteps::TutorialItemUse: actionRequired = TutorialAction::UseTutorialItem; break;
        case SinglePlayerSteps::TutorialGacha: actionRequired = TutorialAction::TutorialGacha; break;
        default: break;
    }
    return updateStepValue;
}

int UpdateGuildModeStep(int currentStepValue, int /*UpdateStepValue*/, TutorialAction& actionRequired) {
    actionRequired = TutorialAction::None;
    return currentStepValue;
}

int UpdateTutorialAction(int currentStepValue, int updateStepValue, TutorialAction& actionRequired) {
    if (updateStepValue >= SinglePlayStepMask) return UpdateGuildModeStep(currentStepValue, updateStepValue, actionRequired);
    const int singlePlay = GetSinglePlayerStepValue(currentStepValue);
    // Replaces only the last three digits: from 2003 with step 4, 2003 - 3 + 4 gives 2004.
    return currentStepValue - singlePlay + UpdateSingePlayStep(singlePlay, updateStepValue, actionRequired);
}

}  // namespace sorvane::TutorialStepManager
