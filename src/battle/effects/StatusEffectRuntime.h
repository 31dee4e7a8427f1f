#pragma once

#include <optional>
#include <string>
#include <utility>

#include "battle/CombatantRuntime.h"
#include "battle/ShortList.h"
#include "battle/TargetType.h"

namespace sorvane {

// A few stats in the order in which an effect names them. None is a legal entry and passed over.
using CombatStats = ShortList<CombatStat, 8>;

// An effect that sits on a fighter during a battle: a buff or debuff, an item's effect, or the fighter's one
// inner strength. It takes part through the hooks below, which its family overrides. The hub creates it and
// its host owns it to the end of the battle, also after it has left the host's list.
class StatusEffectRuntime {
public:
    virtual ~StatusEffectRuntime() = default;

    int AutoID = 0;
    bool IsInnerStrength = false;  // set after InitStatusEffect
    std::string StatusEffectName;
    int BattleStatusID = 0;
    CombatantRuntime* EffectHost = nullptr;
    BattleParam SEValues;
    int StatusIcon = 0;  // its icon on the display; 0 for none, as always in headless battles
    sorvane::StatusEffectNature StatusEffectNature{};
    std::optional<int> LastUpdateRound;  // the round for which it last counted
    int StackLevel = 1;
    bool IsActive = true;                       // not while the host is off stage or dead, or its inner strength banned
    bool EffectActive = false;                  // its toggled or held changes are applied
    CombatantRuntime* CurrentTarget = nullptr;  // on whom they are applied

    int RoundRemaining() const { return roundRemaining_; }
    void SetRoundRemaining(int rounds);
    int RoundMax() const { return roundMax_; }  // the most it ever had left
    bool IsHostPlayer() const { return EffectHost->IsPlayerFaction; }
    BattleModule& Battle() const { return *EffectHost->Battle; }

    // Once, right after construction. The families call this first and then join the host's list.
    virtual void InitStatusEffect(CombatantRuntime& effectHost, const BattleParam& values, BattleFxEntries& fx);

    // Texts for diagnosis and screens.
    virtual std::string LogStatus() const;
    virtual std::string SEDescription() const;
    virtual std::string CurrentValues() const { return SEValuesLog(); }

    // After every move of either side, and at the end of each round; for living fighters on stage.
    virtual void StartOfTurn(BattleFxEntries&) {}
    virtual void OnRoundEnd(BattleFxEntries&) {}

    // A fighter took a slot without launching a strike.
    virtual void OnSelfMatrixMove(MatrixEffect, CombatantRuntime& /*opponent*/, BattleFxEntries&) {}
    virtual void OnOpponentMatrixMove(MatrixEffect, CombatantRuntime& /*opponent*/, BattleFxEntries&) {}

    // True refuses a new status of this nature.
    virtual bool IsNewStatusBlocked(sorvane::StatusEffectNature, BattleFxEntries&) { return false; }

    // One attack, in this order. The host attacks in those that name a target.
    virtual void OnAttackPreHit(InstanceAttackModifiers&, BattleFxEntries&) {}
    virtual void OnAttackEvadeByTarget(BattleFxEntries&) {}
    virtual void OnEvasionSuccess(BattleFxEntries&) {}
    virtual void OnAttackHit(CombatantRuntime& /*target*/, DamageData&, BattleFxEntries&) {}
    virtual void OnCritHitAgainstTarget(CombatantRuntime& /*target*/, DamageData&, BattleFxEntries&) {}
    virtual void OnCritHitAgainstHost(CombatantRuntime& /*attacker*/, DamageData&, BattleFxEntries&) {}
    virtual void OnAttackHitReceived(DamageData&, BattleFxEntries&) {}
    virtual void OnDamageApplication(DamageData&, BattleFxEntries&) {}
    virtual void OnDamageReceivedApplied(DamageData&, BattleFxEntries&) {}  // only while the host lives
    virtual void OnTargetDamageApplied(CombatantRuntime& /*target*/, DamageData&, BattleFxEntries&) {}

    // Before any loss of health; incomingDamage is negative.
    virtual void OnLethalDamage(float /*startHealth*/, float /*incomingDamage*/) {}
    // After any change of health or mana of any fighter, for the two on stage.
    virtual void OnHealthManaChange(BattleFxEntries&) {}

    // Called by nothing yet.
    virtual void OnSelfPerformSpecialStrike(BattleFxEntries&) {}
    virtual void OnOpponentPerformSpecialStrike(BattleFxEntries&) {}
    virtual void OnAnyonePerformSpecialStrike(BattleFxEntries&) {}

    // The host's way through the battle. At death only an inner strength hears OnEffectHostDeath; every other
    // effect is removed by force.
    virtual void OnEffectHostRetreat(BattleFxEntries&) { IsActive = false; }
    virtual void OnEffectHostStageReentry(BattleFxEntries&);
    virtual void OnEffectHostRevived(BattleFxEntries&);
    virtual void OnEffectHostDeath(BattleFxEntries&);
    // A fighter enters the stage across from the host.
    virtual void NewCombatantStageEntry(CombatantRuntime& /*newCombatant*/, BattleFxEntries&) {}

    virtual void OnInnerStrengthNullified(BattleFxEntries&);
    virtual void OnInnerStrengthResume(BattleFxEntries&);

    virtual void ForceEffectRemoval(BattleFxEntries&) {}
    // The display rebuilds the host's icons.
    virtual void LoadStatusIconInstant() {}
    // A further status of the same kind is taken into this one.
    virtual void AddStackLevel(const BattleParamOverride&, BattleFxEntries&) {}

protected:
    // The battle status that holds one-round changes made by inner strengths.
    static constexpr int ToggleStatBattleStatusID = 8001;

    // Enter and leave the host's list. Leaving answers whether the effect was still in it.
    void JoinHost() { EffectHost->BattleStatus.push_back(this); }
    bool LeaveHost();

    // Values and texts.
    std::string SEValuesLog() const;
    // 0 stands for "keep the status's own value".
    static std::optional<float> OverrideValue(float input) { return input == 0 ? std::nullopt : std::optional(input); }
    static std::string _int(float value);
    static std::string _percent(float value);
    static std::string _stat(CombatStat value);

    // 1 is the fighter across from the host, anything else the fighter on stage of its own side.
    static TargetType GetTargetType(int targetValue);
    CombatantRuntime& GetCombatantTarget(int targetValue) const;
    static bool IsHPMPStat(CombatStat stat) { return stat >= CombatStat::Health && stat <= CombatStat::ManaCurrent; }
    // Adds base * value * percentage to a stat of the host and returns the amount.
    float EffectHostStatDelta(CombatStat statType, float value, float percentage);
    // One step of a growth in percent of base that stops at a cap; returns the new total. The cap takes the
    // sign of the step.
    static float IncrementToCap(CombatantRuntime& target, float currentValue, float increment, float incrementCap,
                                const CombatStats& combatStats);
    // "At least" for a positive bound, "at most" its magnitude otherwise.
    static bool ComparisonCheck(float currentValue, float requiredValue);
    // Adds to a value and returns by how many whole steps it grew.
    static int AddStackLevelCount(float& originSEValue, float stackSEValue);

    // Changes for good. Those of health and mana are credited to the giver and shown.
    void ChangeHealthMana(CombatantRuntime& target, float healthDelta, float manaDelta, BattleFxEntries& fx, float delay = 0);
    void PermaStatChange(CombatantRuntime& target, CombatStat stat, float changeValue, BattleFxEntries& fx, float delay = 0);
    float PermaStatChangePercentage(CombatantRuntime& target, CombatStat stat, float percentageValue, BattleFxEntries& fx, float delay = 0);

    // Changes that are applied once and taken back once, by percent of base or by a fixed amount. Health and
    // mana are not changed but noted, and ToggleStatRoundEndUpdate changes them at every round end.
    void ToggleStatOn(CombatantRuntime& target, float increment, const CombatStats& combatStats);
    void ToggleStatOnFixed(CombatantRuntime& target, float fixedValue, const CombatStats& combatStats);
    // Of the fighter on whom they were applied unless another is named; only the stats named, or all.
    void ToggleStatOff(CombatantRuntime* target = nullptr, const CombatStats& combatStats = {});
    // On the fighter of the toggle unless another is named.
    void ToggleStatRoundEndUpdate(BattleFxEntries& fx) {
        if (CurrentTarget) ToggleStatRoundEndUpdate(*CurrentTarget, fx);
    }
    void ToggleStatRoundEndUpdate(CombatantRuntime& target, BattleFxEntries& fx);
    // Puts a one-round toggle, an effect of its own, on a fighter.
    void PermaToggleSwitch(int targetType, float increment, BattleFxEntries& fx, const CombatStats& combatStats);

    // The icon. Removing it shows a notice of the loss when asked to and the effect lasted for some rounds.
    void ShowStatusIcon(bool queueEvent = true);
    void RemoveStatusIcon(bool withNotice = true);
    void UpdateStatusIcon(int displayValue);
    void InstaIcon();

    // Whether the effect has not yet counted for this round; counts for it.
    bool IsNewRound();

private:
    using ToggleChange = std::pair<CombatStat, float>;

    void Update_HPMPChange(CombatantRuntime& target, CombatStat stat, float valueChange, BattleFxEntries& fx, float delay);
    bool HasToggleChange(CombatStat stat, LogLevel level);

    int roundRemaining_ = -1, roundMax_ = -1;
    ShortList<ToggleChange, 8> toggleChanges_;
};

}  // namespace sorvane
