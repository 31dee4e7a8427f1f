#pragma once

#include <optional>
#include <string>

#include "model/CombatStat.h"
#include "model/DamageType.h"
#include "model/StatusEffectNature.h"

namespace sorvane {

class CombatantRuntime;

// The values of one status effect. What each of them means is up to the effect that reads it.
struct BattleParam {
    // The slots of the record, as effect texts name them.
    SORVANE_NESTED_ENUM(Type, None = 0, X = 1, Y = 2, Z = 3, W = 4, S1 = 5, S2 = 6, S3 = 7, S4 = 8)

    CombatantRuntime* Giver = nullptr;  // whom the effect's damage is credited to; none in descriptions
    int SpriteID = 0;
    std::string StatusEffectName;
    int BattleStatusID = 0;  // for an inner strength its library id
    int ArchTypeID = 0;      // how the effect behaves
    float X = 0, Y = 0, Z = 0, W = 0;
    CombatStat S1{}, S2{}, S3{}, S4{};
    int T1 = 0, T2 = 0;  // whom a change goes to: 1 for the fighter across, anything else for one's own side
    DamageType DMG{};
    int SE1 = 0, SE2 = 0;  // battle statuses that the effect can inflict
    StatusEffectNature SENature{};

    // S1 to S4 by number.
    CombatStat S(int number) const { return number == 1 ? S1 : number == 2 ? S2 : number == 3 ? S3 : number == 4 ? S4 : CombatStat::None; }
};

// What a caller lays over the values of a battle status that it puts on a fighter.
struct BattleParamOverride {
    std::string StatusEffectName;  // empty keeps the status's own
    std::optional<float> X, Y, Z, W;
    std::optional<CombatStat> S1, S2, S3, S4;
    std::optional<StatusEffectNature> SENature;
};

}  // namespace sorvane
