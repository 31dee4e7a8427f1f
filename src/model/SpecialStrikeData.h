#pragma once

#include <string>

#include "model/AvatarAnimationID.h"
#include "model/CharReward.h"
#include "model/CombatStat.h"
#include "model/CombatStyle.h"
#include "model/DamageType.h"

namespace sorvane {

SORVANE_ENUM(SpecialStrikeType, None = 0, Recovery = 1, Damage = 2, Buff = 3, Debuff = 4, Special = 5)

// An active skill of battles, the ultimate strikes among them. W to Z and the mana cost hold at level 1 and
// grow by their increments.
struct SpecialStrikeData {
    std::string SpecialStrikeName;
    int SpecialStrikeID = 0;  // key
    int LibraryID = 0;        // how the strike behaves
    int SpriteID = 0;
    int StarGrade = 0;
    int AnimationID = 0;  // an AvatarAnimationID
    int SortOrder = 0;
    int SE1 = 0;  // battle statuses that the strike can inflict
    int SE2 = 0;
    sorvane::CombatStyle CombatStyle{};
    sorvane::SpecialStrikeType SpecialStrikeType{};
    float W = 0;
    float X = 0;
    float Y = 0;
    float Z = 0;
    int ManaCost = 0;
    int MaxLevel = 10;
    int ExpBase = 0;
    int ExpIncrement = 0;
    float ManaCostIncrement = 0;
    float IncrementW = 0;
    float IncrementX = 0;
    float IncrementY = 0;
    float IncrementZ = 0;
    CombatStat Stat1{};
    CombatStat Stat2{};
    CombatStat Stat3{};
    CombatStat Stat4{};
    sorvane::DamageType DamageType{};
    int T1 = 0;  // whom the strike turns to: 2 for its own side
    int T2 = 0;
    CharReward SkillUpReward;
    std::string EffectInfo;  // a template that is filled with the values of a level
    std::string Description;
    int BattleFx = 0;
};

// A special strike at one level.
struct SStrikeValues {
    int SStrikeID = 0;
    std::string SStrikeName;
    CombatStyle Style{};
    DamageType DMG{};
    float W = 0;
    float X = 0;
    float Y = 0;
    float Z = 0;
    float ManaCost = 0;
    CombatStat S1{};
    CombatStat S2{};
    CombatStat S3{};
    CombatStat S4{};
    int SE1 = -1;  // 0 or below for none
    int SE2 = -1;
    int T1 = 0;
    int T2 = 0;
    AvatarAnimationID AnimID{};
};

}  // namespace sorvane
