#pragma once

#include <optional>
#include <string>
#include <vector>

#include "model/CharReward.h"
#include "model/EventRequirement.h"
#include "model/GameEventType.h"

namespace sorvane {

SORVANE_ENUM(EventNature, Neutral = 0, Positive = 1, Negative = 2)

// The outcome that an event's battle must have.
SORVANE_ENUM(EventBattleRequirement, None = 0, Win = 1, Lose = 2, Draw = 3)

// One choice of an event.
struct EventOption {
    int OptionID = 0;  // unique within the event
    std::string OptionText;
    std::vector<EventRequirement> OptionRequirements;  // at most one
    std::string ResolutionTexts;                       // shown after the choice
    std::optional<std::vector<int>> OpponentList;      // none: the option starts no battle
    int BattlegroundID = 0;
    EventBattleRequirement BattleRequirement{};
    std::vector<CharReward> Rewards;
};

// An event of the calendar: what is told, when it may come, and the choices it offers.
struct GameEventData {
    std::string EventName;
    int EventID = 0;   // key
    int DataPart = 0;  // the part of the downloaded table that the event came with
    EventNature Nature{};
    GameEventType Type{};
    int PoolID = 0;
    int EncounterRate = 0;  // weight in random picks
    int MaxEncounter = 0;   // most times it may occur; -1 for no limit
    int EventImage = 0;
    int EventBGM = 0;
    std::string RequirementInfo;  // for display
    std::string EventSummary;
    std::string EventContents;
    bool RandomOptionOrder = false;
    std::vector<EventRequirement> Requirements;  // all must hold
    std::vector<EventOption> Options;
    bool IsRareEvent = false;
    int CampaignOrder = 0;  // position in the main campaign
};

}  // namespace sorvane
