#pragma once

#include <string>

#include "model/CharReward.h"
#include "model/CombatStat.h"

namespace sorvane {

// The two groups under which inner strengths are listed.
SORVANE_ENUM(ISType1, Undefined = 0, CompoundGrowth = 1, BurstDeclay = 2, HiddenPotential = 3, ContinuousEffect = 4, Hybrid = 5)
SORVANE_ENUM(ISType2, Undefined = 0, Offence = 1, Defence = 2, Balance = 3, Recovery = 4, Aura = 5, Weakening = 6, Special = 7)

// A passive skill of battles; a fighter has one. X to W hold at level 1 and grow by their increments.
struct InnerStrengthData {
    std::string InnerStrengthName;
    int InnerStrengthID = 0;  // key
    int LibraryID = 0;        // which passive effect it is
    int SpriteID = 0;
    int StarGrade = 0;
    ISType1 InnerStrengthType1{};
    ISType2 InnerStrengthType2{};
    float X = 0;
    float Y = 0;
    float Z = 0;
    float W = 0;
    CombatStat S1{};
    CombatStat S2{};
    CombatStat S3{};
    CombatStat S4{};
    int T1 = 0;
    int T2 = 0;
    int SE1 = 0;  // battle statuses that the effect can inflict
    int SE2 = 0;
    std::string EffectInfo;  // a template that is filled with the values of a level
    std::string Description;
    int MaxLevel = 10;
    int ExpBase = 0;
    int ExpIncrement = 0;
    float IncrementX = 0;
    float IncrementY = 0;
    float IncrementZ = 0;
    float IncrementW = 0;
    CharReward SkillUpReward;
    int SortOrder = 0;
};

}  // namespace sorvane
