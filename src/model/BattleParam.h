#pragma once

#include <string>

#include "model/CombatStat.h"
#include "model/DamageType.h"
#include "model/StatusEffectNature.h"

namespace sorvane {

class CombatantRuntime;

// The numbers of one status effect or inner strength. What each of them means is up to the effect that
// reads it.
struct BattleParam {
    CombatantRuntime* Giver = nullptr;  // who gave the effect; none for descriptions
    int SpriteID = 0;
    std::string StatusEffectName;
    int BattleStatusID = 0;
    int ArchTypeID = 0;  // how the effect behaves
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
    DamageType DMG{};
    int SE1 = 0;  // battle statuses that the effect can inflict
    int SE2 = 0;
    StatusEffectNature SENature{};
};

}  // namespace sorvane
