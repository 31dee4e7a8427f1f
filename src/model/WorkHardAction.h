#pragma once

#include <string>
#include <vector>

#include "model/AbilityType.h"
#include "model/CharReward.h"
#include "model/EventRequirement.h"

namespace sorvane {

SORVANE_ENUM(WorkActionType, None = 0, HardLabour = 1, Clerical = 2, Creative = 3, Planning = 4, MeetClient = 5, Management = 6)

// A kind of office work that a day can be spent on.
struct WorkHardAction {
    std::string ActionName;
    int ActionID = 0;  // key
    int SpriteID = 0;
    WorkActionType ActionType{};
    std::string Description;
    std::string RewardText;
    std::string GreatSuccessText;
    std::string RequriementText;
    EventRequirement Requirement;
    int EncounterRate = 0;
    AbilityType AbilityBonusType{};  // the ability whose level adds to the performance gained
    int PerformanceReward = 0;       // unused: the table doesn't fill it
    std::vector<CharReward> Rewards;
    int GreatSuccessRate = 0;              // before the character's own modifiers
    std::vector<CharReward> GreatRewards;  // on top of Rewards
};

}  // namespace sorvane
