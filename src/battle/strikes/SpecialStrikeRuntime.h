#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "battle/CombatantRuntime.h"
#include "model/SpecialStrikeData.h"
#include "model/StrikePattern.h"

namespace sorvane {

// A special strike, ultimate strike or friend's helper strike that a fighter can launch. How it acts is up to
// the class that its table row names.
class SpecialStrikeRuntime {
public:
    virtual ~SpecialStrikeRuntime() = default;

    int SpecialStrikeID = 0;
    float ManaCost = 0;  // after the fighter's techniques
    std::string SStrikeName;
    const StrikePattern* CurrentStrikePattern = nullptr;  // launches it; an ultimate strike has none of its own
    sorvane::SStrikeValues SStrikeValues;
    CombatantRuntime* Attacker = nullptr;
    InstanceAttackModifiers InstanceAttackMod;  // new at every launch

    BattleModule& Battle() const { return *Attacker->Battle; }

    // Once, when the fighter is built.
    virtual void InitSpecialStrike(CombatantRuntime& attacker, const sorvane::SStrikeValues& values);
    // Launches it at the opponent on stage. A helper strike costs no mana.
    virtual void PerformSStrike(CombatantRuntime& currentOpponent, BattleFxEntries& fx, bool isHelperStrike) = 0;

protected:
    // The steps of every launch before its first hit. The action runs just before the mana is paid.
    void PreHitSetup(CombatantRuntime& currentOpponent, bool isHelperStrike, const std::function<void()>& preManaExpendAction = {});
    // One hit with the strike's own style, picture and sound. None when evaded.
    std::optional<DamageData> PerformHit(CombatantRuntime& target, float damageBase, float startDelay = 0);
    // Applies a landed hit.
    void OnHitSuccess(DamageData& damage, CombatantRuntime& currentOpponent);
    // 2 is the attacker's own side, anything else the opponent on stage.
    CombatantRuntime& GetTarget(int t) const;
    void ApplyStatusEffect(int targetType, int battleStatusID, const BattleParamOverride& bpOverride, BattleFxEntries& fx);
    // 0 stands for "keep the status's own value".
    static std::optional<float> OverrideValue(float input) { return input == 0 ? std::nullopt : std::optional(input); }
};

namespace SpecialStrikeLibrary {

// The strike class SStrike<id> for the library id of a table row; none for an id without a class.
std::unique_ptr<SpecialStrikeRuntime> GetSpecialStrikeRuntime(int libraryID);

}  // namespace SpecialStrikeLibrary

namespace SStrikeEffect {

// Effects of single hits by id. None is defined yet: each id only writes a line to the log.
void Apply(int sStrikeEffectID, const BattleParam& battleParam, DamageData& damage, BattleFxEntries& fx);

}  // namespace SStrikeEffect

namespace SpecialStrikeDB {

// For authors of the tables that ship with the application: writes to the log which ids are invalid or taken twice.
void CheckInvalidEntries(const std::vector<SpecialStrikeData>& specialStrikeDatas);

}  // namespace SpecialStrikeDB

}  // namespace sorvane
