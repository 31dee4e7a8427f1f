#pragma once

#include <string>

#include "model/BattleFxEnum.h"
#include "model/CombatStat.h"
#include "model/StatusEffectNature.h"

namespace sorvane {

SORVANE_ENUM(BattleStatusType, Undefined = 0, Buff = 1, Debuff = 2, Fortify = 3, Recovery = 4, Damage = 5, Special = 6)

// A buff, debuff or board effect that a battle can put on a fighter.
struct BattleStatusData {
    SORVANE_NESTED_ENUM(SourceType, None = 0, SStrike = 1, Specialty = 2, InnerStrength = 3, Item = 4, Matrix = 5, General = 6)

    std::string StatusName;
    int StatusID = 0;  // key
    int SpriteID = 0;
    int ArchTypeID = 0;  // how the status behaves
    BattleFxEnum BattleFx{};
    BattleStatusType StatusType{};
    StatusEffectNature Nature{};
    SourceType Source{};
    std::string Description;
    float X = 0;
    float Y = 0;
    float Z = 0;
    float W = 0;
    CombatStat S1{};
    CombatStat S2{};
    CombatStat S3{};
    CombatStat S4{};
    int StackType = 0;
};

}  // namespace sorvane
