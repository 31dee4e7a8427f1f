#pragma once

#include <string>
#include <vector>

#include "model/CharReward.h"
#include "model/EventRequirement.h"

namespace sorvane {

SORVANE_ENUM(QuestGenre, None = 0, Combat = 1, Action = 2, MaintainIndex = 3, Resource = 4, Index = 5)

// What a quest counts.
SORVANE_ENUM(QuestObjectiveType, None = 0, BattleParticipationCount = 1, DefeatOpponent_TargetStarGrade = 2, DefeatOpponentID = 4,
             ExploreSpecificRegionCount = 101, PerformActionTypeCount = 201, AvoidActionTypeForDuration = 202,
             SuccessfulTakeLeaveCount = 203, MaintainMood = 301, MaintainHealth = 302, MaintainSpirit = 303, MaintainEncounter = 304,
             GainPerformance = 401, GainCash = 402, GainVeterancy = 403, GainExp = 404, SpendCash = 405, SpendExp = 406, GainMood = 501,
             GainSpirit = 502, GainEncounter = 503, GainEvaluation = 504, GainHealth = 505, GainMoodHealth = 601, GainMoodSpirit = 602,
             GainSpiritHealth = 603, AbilityCapacityUsage = 1001, CombatSkillCapacityUsage = 1002)

// A task with a time limit that a character can take on.
struct QuestData {
    std::string QuestName;
    int QuestID = 0;  // key
    int StarGrade = 0;
    int Genre = 0;  // a QuestGenre
    std::string Description;
    int ExpCost = 0;
    bool IsRepeatable = false;
    std::vector<EventRequirement> Requirements;  // all must hold for the quest to be offered
    int EncounterRate = 0;
    QuestObjectiveType QuestType{};
    int QuestTargetID = 0;
    int ObjectiveValue = 0;
    int QuestTimeLimit = 0;  // days
    std::string CompletionMessage;
    std::vector<CharReward> Rewards;
};

}  // namespace sorvane
