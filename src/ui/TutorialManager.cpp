#include "ui/TutorialManager.h"

#include "model/SinglePlayerData.h"
#include "server/client/ClientData.h"
#include "server/records/ServerData.h"

namespace sorvane {

namespace {

// The character being raised, while it follows the tutorial.
const CharData* Pupil() {
    const SinglePlayerData* player = SinglePlayerData::Instance;
    return player && player->CharData && player->CharData->TutorialStep > 0 ? &*player->CharData : nullptr;
}

}  // namespace

int TutorialManager::CurrentTutorialStep() { return Server().playerInfo.PLY_TUTO_STEP; }
// The guild's step stands in the thousands.
int TutorialManager::CurrentSinglePlayerStep() { return CurrentTutorialStep() % 1000; }

bool TutorialManager::IsCharRaisingTutorialOngoing() {
    constexpr int daysOfTutorial = 12;
    return Pupil() && Pupil()->DayElapsed < daysOfTutorial;
}

bool TutorialManager::IsTutorialBattle() {
    constexpr int dayOfBattle = 3;
    return Pupil() && Pupil()->DayElapsed == dayOfBattle;
}

}  // namespace sorvane
