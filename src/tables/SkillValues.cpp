/*
 * Works out what a skill does at a given level from its table record. Both functions limit the
 * level first, then add the increments of W, X, Y and Z once for every level above the first. The
 * S, T and SE values are copied as they stand and do not grow.
 */
#include "tables/SkillValues.h"

#include <algorithm>

#include "foundation/Rounding.h"
#include "model/CombatFormulas.h"

namespace sorvane {

SStrikeValues GetSSValues(const SpecialStrikeData& ssData, int level) {
    level = Clamp(level, 1, ssData.MaxLevel);
    // Level 1 gives the base values alone. With W 10 and IncrementW 2, level 4 gives 10 + 2 * 3 =
    // 16.
    float levels = static_cast<float>(level - 1);
    SStrikeValues values;
    values.SStrikeID = ssData.SpecialStrikeID;
    values.SStrikeName = ssData.SpecialStrikeName;
    values.Style = ssData.CombatStyle;
    values.DMG = ssData.DamageType;
    values.W = ssData.W + ssData.IncrementW * levels;
    values.X = ssData.X + ssData.IncrementX * levels;
    values.Y = ssData.Y + ssData.IncrementY * levels;
    values.Z = ssData.Z + ssData.IncrementZ * levels;
    // Takes the limited level itself, not the number of steps above the first.
    values.ManaCost = CombatFormulas::GetManaCost(ssData.ManaCost, ssData.ManaCostIncrement, level);
    values.S1 = ssData.Stat1;
    values.S2 = ssData.Stat2;
    values.S3 = ssData.Stat3;
    values.S4 = ssData.Stat4;
    values.SE1 = ssData.SE1;
    values.SE2 = ssData.SE2;
    values.T1 = ssData.T1;
    values.T2 = ssData.T2;
    values.AnimID = static_cast<AvatarAnimationID>(ssData.AnimationID);
    return values;
}

BattleParam GetISValues(const InnerStrengthData& isData, int level, CombatantRuntime* giver) {
    // A limited level of 0 would make -1 steps and take an increment away; the max holds the count
    // at 0, which leaves the base values.
    float levels = static_cast<float>(std::max(Clamp(level, 1, isData.MaxLevel) - 1, 0));
    BattleParam values;
    values.Giver = giver;
    values.StatusEffectName = isData.InnerStrengthName;
    values.BattleStatusID = isData.LibraryID;
    values.ArchTypeID = isData.LibraryID;
    values.SENature = StatusEffectNature::Irremovable;
    values.X = isData.X + isData.IncrementX * levels;
    values.Y = isData.Y + isData.IncrementY * levels;
    values.Z = isData.Z + isData.IncrementZ * levels;
    values.W = isData.W + isData.IncrementW * levels;
    values.S1 = isData.S1;
    values.S2 = isData.S2;
    values.S3 = isData.S3;
    values.S4 = isData.S4;
    values.T1 = isData.T1;
    values.T2 = isData.T2;
    values.SE1 = isData.SE1;
    values.SE2 = isData.SE2;
    return values;
}

}  // namespace sorvane
