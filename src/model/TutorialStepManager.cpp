#include "model/TutorialStepManager.h"

#include "foundation/Log.h"

namespace sorvane::TutorialStepManager {

int UpdateSingePlayStep(int CurrentStepValue, int UpdateStepValue, TutorialAction& ActionRequired) {
    ActionRequired = TutorialAction::None;
    if (CurrentStepValue >= UpdateStepValue) return CurrentStepValue;
    LogInfo("Current tutorial step: " + Name(static_cast<SinglePlayerSteps>(CurrentStepValue)));
    switch (static_cast<SinglePlayerSteps>(UpdateStepValue)) {
        case SinglePlayerSteps::TutorialItemGet: ActionRequired = TutorialAction::AddTutorialItem; break;
        case SinglePlayerSteps::TutorialItemUse: ActionRequired = TutorialAction::UseTutorialItem; break;
        case SinglePlayerSteps::TutorialGacha: ActionRequired = TutorialAction::TutorialGacha; break;
        default: break;
    }
    return UpdateStepValue;
}

int UpdateGuildModeStep(int CurrentStepValue, int /*UpdateStepValue*/, TutorialAction& ActionRequired) {
    ActionRequired = TutorialAction::None;
    return CurrentStepValue;
}

int UpdateTutorialAction(int CurrentStepValue, int UpdateStepValue, TutorialAction& ActionRequired) {
    if (UpdateStepValue >= SinglePlayStepMask) return UpdateGuildModeStep(CurrentStepValue, UpdateStepValue, ActionRequired);
    const int singlePlay = GetSinglePlayerStepValue(CurrentStepValue);
    return CurrentStepValue - singlePlay + UpdateSingePlayStep(singlePlay, UpdateStepValue, ActionRequired);
}

}  // namespace sorvane::TutorialStepManager
