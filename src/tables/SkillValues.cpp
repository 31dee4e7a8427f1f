#include "tables/SkillValues.h"

#include <algorithm>

#include "foundation/Rounding.h"
#include "model/CombatFormulas.h"

namespace sorvane {

SStrikeValues GetSSValues(const SpecialStrikeData& SSData, int level) {
    level = Clamp(level, 1, SSData.MaxLevel);
    float levels = static_cast<float>(level - 1);
    SStrikeValues values;
    values.SStrikeID = SSData.SpecialStrikeID;
    values.SStrikeName = SSData.SpecialStrikeName;
    values.Style = SSData.CombatStyle;
    values.DMG = SSData.DamageType;
    values.W = SSData.W + SSData.IncrementW * levels;
    values.X = SSData.X + SSData.IncrementX * levels;
    values.Y = SSData.Y + SSData.IncrementY * levels;
    values.Z = SSData.Z + SSData.IncrementZ * levels;
    values.ManaCost = CombatFormulas::GetManaCost(SSData.ManaCost, SSData.ManaCostIncrement, level);
    values.S1 = SSData.Stat1;
    values.S2 = SSData.Stat2;
    values.S3 = SSData.Stat3;
    values.S4 = SSData.Stat4;
    values.SE1 = SSData.SE1;
    values.SE2 = SSData.SE2;
    values.T1 = SSData.T1;
    values.T2 = SSData.T2;
    values.AnimID = static_cast<AvatarAnimationID>(SSData.AnimationID);
    return values;
}

BattleParam GetISValues(const InnerStrengthData& ISData, int level, CombatantRuntime* Giver) {
    float levels = static_cast<float>(std::max(Clamp(level, 1, ISData.MaxLevel) - 1, 0));
    BattleParam values;
    values.Giver = Giver;
    values.StatusEffectName = ISData.InnerStrengthName;
    values.BattleStatusID = ISData.LibraryID;
    values.ArchTypeID = ISData.LibraryID;
    values.SENature = StatusEffectNature::Irremovable;
    values.X = ISData.X + ISData.IncrementX * levels;
    values.Y = ISData.Y + ISData.IncrementY * levels;
    values.Z = ISData.Z + ISData.IncrementZ * levels;
    values.W = ISData.W + ISData.IncrementW * levels;
    values.S1 = ISData.S1;
    values.S2 = ISData.S2;
    values.S3 = ISData.S3;
    values.S4 = ISData.S4;
    values.T1 = ISData.T1;
    values.T2 = ISData.T2;
    values.SE1 = ISData.SE1;
    values.SE2 = ISData.SE2;
    return values;
}

}  // namespace sorvane
