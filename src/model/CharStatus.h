#pragma once

#include <string>
#include <vector>

#include "model/StatusEffectNature.h"
#include "model/ValuePair.h"

namespace sorvane {

// A condition that a raised character carries through the days: a cold, a good mood, a lock on a value.
struct CharStatus {
    // What a new copy does to the one a character already has.
    SORVANE_NESTED_ENUM(StackType, Default = 0, OverrideExisting = 1, ExtendDuration = 2, StackWithExisting = 3)

    SORVANE_NESTED_ENUM(Operation, None = 0, PermaValueChange = 1, TempValueChange = 2, StatLock = 3, EventEncounterRate = 4,
                        LabourLock = 5, EventNatureWeightMod = 6, StatNextGainMod = 11, StatNextLossMod = 12, ActionAutoSuccess = 21,
                        ActionSuccessRate = 22, BattleWinRewardMod = 31, EveryoneAffection = 101)

    SORVANE_NESTED_ENUM(TriggerDays, Sunday = 0, Monday = 1, Tuesday = 2, Wednesday = 3, Thursday = 4, Friday = 5, Saturday = 6,
                        Workingdays = 98, Everyday = 99)

    // When a status acts and when it ends, as the rules see it; the table holds neither.
    SORVANE_NESTED_ENUM(ExecutionPoint, Never = 0, OnAcquisition = 1, StartOfDay = 2, EventTriggerCheck = 3, ActionSuccessCheck = 4,
                        ActionRewardMod = 5)
    SORVANE_NESTED_ENUM(TerminationPoint, Everlasting = 0, GameTurnCount = 1, TriggerCount = 2, OnJobChange = 3, RaisingMode = 10)

    std::string StatusName;
    int StatusID = 0;  // key
    int SpriteID = 0;
    StackType Stack{};
    bool ShowStatusIcon = true;  // the table doesn't set it
    StatusEffectNature Nature{};
    std::string Description;
    int Duration = 0;  // in days; below 0 it never runs out
    TriggerDays TriggerDay{};
    int TriggerCount = 0;  // triggers that a new copy starts with
    Operation OperationType{};
    std::vector<ValuePair> EffectValues;  // up to three pairs of type and value
};

}  // namespace sorvane
