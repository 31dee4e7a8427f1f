#pragma once

#include <string>
#include <vector>

#include "model/ActionType.h"
#include "model/CharReward.h"
#include "model/EventRequirement.h"

namespace sorvane {

// A way to spend the day without working: slacking off, socialising, meditation, leave or leisure.
struct GeneralActionData {
    std::string ActionName;
    int ActionID = 0;  // key
    int SpriteID = 0;
    int StarGrade = 0;
    sorvane::ActionType ActionType{};
    std::string RequriementText;
    EventRequirement Requirement;
    std::string Description;
    std::vector<CharReward> Reward;
    std::string RewardText;
    int GreatSuccessRate = 0;             // before the character's own modifiers
    std::vector<CharReward> GreatReward;  // on top of Reward
    std::string GreatSuccessText;
};

}  // namespace sorvane
