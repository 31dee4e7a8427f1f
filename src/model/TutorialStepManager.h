#pragma once

#include "foundation/Enumeration.h"

namespace sorvane {

// What a step of the tutorial asks of the game server.
SORVANE_ENUM(TutorialAction, None = 0, AddTutorialItem = 1, UseTutorialItem = 2, TutorialGacha = 3)

// The account's progress in the tutorial, PLY_TUTO_STEP: its last three digits count single play, the three before them the
// guild mode. Client and game server move it by the same rules.
namespace TutorialStepManager {

SORVANE_ENUM(SinglePlayerSteps, Undefined = 0, CharacterCreate = 1, TutorialItemGet = 2, TutorialItemUse = 3, TutorialGacha = 4,
             TutorialCompleted = 5)

inline constexpr int SinglePlayStepMask = 1000, GuildModeStepMask = 1'000'000;
// The gift, the ticket, and the draw that it pays for.
inline constexpr int TutorialFreeItemID = 19997, TutorialGachaItemID = 19998, TutorialGachaID = 2000001;

constexpr int GetSinglePlayerStepValue(int stepValue) { return stepValue % SinglePlayStepMask; }
constexpr int GetGuildModeStepValue(int stepValue) { return stepValue % GuildModeStepMask / SinglePlayStepMask * SinglePlayStepMask; }

// The new step of its mode. It never moves back, and the guild mode's doesn't move yet.
int UpdateSingePlayStep(int currentStepValue, int updateStepValue, TutorialAction& actionRequired);
int UpdateGuildModeStep(int currentStepValue, int updateStepValue, TutorialAction& actionRequired);
// The new whole value.
int UpdateTutorialAction(int currentStepValue, int updateStepValue, TutorialAction& actionRequired);

}  // namespace TutorialStepManager

}  // namespace sorvane
