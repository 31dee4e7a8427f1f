#pragma once

#include <string>

#include "model/CharReward.h"
#include "model/CombatStyle.h"

namespace sorvane {

// A passive technique that strengthens the special strikes of its combat style, or, as a specialty, the
// character. X to Z hold at level 1 and grow by their increments.
struct FoundationTechData {
    std::string TechniqueName;
    int FoundationTechID = 0;  // key
    int SpriteID = 0;
    int LibraryID = 0;  // how the technique behaves
    sorvane::CombatStyle CombatStyle{};
    int StarGrade = 0;
    int IsSpeciality = 0;  // above 0 for a specialty
    int SortOrder = 0;
    CharReward SkillUpReward;
    int MaxLevel = 0;
    float X = 0;
    float Y = 0;
    float Z = 0;
    int ExpBase = 0;
    int ExpIncrement = 0;
    float IncrementX = 0;
    float IncrementY = 0;
    float IncrementZ = 0;
    std::string EffectInfo;  // a template that is filled with the values of a level
    std::string Description;
};

// A foundation technique at one level.
struct FTValues {
    std::string FTName;
    float X = 0;
    float Y = 0;
    float Z = 0;
};

}  // namespace sorvane
