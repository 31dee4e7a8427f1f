#pragma once

#include <memory>
#include <string>
#include <vector>

#include "battle/CombatantRuntime.h"
#include "model/FoundationTechData.h"

namespace sorvane {

// A foundation technique: a passive skill that changes the special strikes of one combat style.
class FTRuntime {
public:
    virtual ~FTRuntime() = default;

    sorvane::CombatStyle CombatStyle{};
    std::string FTName;
    CombatantRuntime* Host = nullptr;
    sorvane::FTValues FTValues;
    float ManaCostMod = 0;  // its share of the mana cost of strikes of its style

    BattleModule& Battle() const { return *Host->Battle; }

    // Once, when the fighter is built.
    virtual void InitFoundationTech(CombatantRuntime& combatant, const sorvane::FTValues& values);
    // Before a strike of its style hits; the first argument is the attacker itself.
    virtual void PreHitEvent(CombatantRuntime& /*attacker*/, InstanceAttackModifiers&, BattleFxEntries&) {}
    // When a strike of any style has landed and before its damage is applied.
    virtual void OnHitEvent(sorvane::CombatStyle, DamageData&, BattleFxEntries&) {}
    // After the damage of a strike of its style was applied.
    virtual void PostHitEvent(CombatantRuntime& /*attacker*/, CombatantRuntime& /*target*/, BattleFxEntries&) {}
    // The texts for the placeholders of the row's EffectInfo; a DisplayLevel of -1 shows one level only.
    virtual std::vector<std::string> GetDescriptionValues(const FoundationTechData&, int /*OriginalLevel*/, int /*DisplayLevel*/) const {
        return {};
    }
};

namespace FoundationTechLibrary {

// Gives a fighter the technique of a table row; false when the row names no technique.
bool SetupFoundationTechnique(CombatantRuntime& host, const FoundationTechData& ftData, int ftLevel);
FTValues GetFTValue(const FoundationTechData& ftData, int ftLevel);
// The technique class FT<id> for a library id, for descriptions; none for an id without a class.
std::unique_ptr<FTRuntime> GetFoundationTechRuntime(int skillID);

}  // namespace FoundationTechLibrary

}  // namespace sorvane
