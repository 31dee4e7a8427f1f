#pragma once

#include <string>
#include <vector>

#include "model/EventRequirement.h"

namespace sorvane {

SORVANE_ENUM(EndingType, None = 0, GeneralRaising = 1, IncidentUnlock = 2, Romance = 3, CharacterCampaign = 4, Achievement = 5)

// One way in which a character's story can end.
struct EndingData {
    std::string EndingTitle;
    int EndingID = 0;  // key
    int EndingImageID = 0;
    EndingType Type{};
    int SortOrder = 0;
    std::string StoryInfo;
    std::vector<std::string> EndingContent;      // unused: the table doesn't fill it
    std::vector<EventRequirement> Requirements;  // all must hold
};

}  // namespace sorvane
