#include <algorithm>
#include <cmath>
#include <utility>

#include "battle/BattleModule.h"
#include "battle/effects/EffectFamilies.h"
#include "battle/effects/HoldingInnerStrength.h"
#include "foundation/Rounding.h"

// Inner strengths that grow over the rounds, start with a burst that fades, or act in cycles.

namespace sorvane {

namespace {

using namespace effect_values;

// How far a growth has come, in percent of base.
class RunningTotal {
public:
    // The size of the next step: it stops exactly at the limit. 0 once it is reached.
    float Step(float size, float limit) {
        if (!(total_ < limit)) return 0;
        const float step = total_ + size > limit ? limit - total_ : size;
        total_ += step;
        return step;
    }

private:
    float total_ = 0;
};

// ---- Growth

// S1 to S3 grow by Z percent a round up to X percent; S4 is held down by Y percent.
class IS1008 : public HoldingInnerStrength {
public:
    void OnRoundEnd(BattleFxEntries&) override {
        if (IsActive) ChangeHostStats(growth_.Step(SEValues.Z, SEValues.X), StatsOf(SEValues, S1 | S2 | S3));
    }

private:
    void Begin(BattleFxEntries& fx) override {
        OnRoundEnd(fx);
        Apply();
    }
    void Apply() override { Hold(*EffectHost, -SEValues.Y, StatsOf(SEValues, S4)); }

    RunningTotal growth_;
};

// S1 and S2 grow by Z percent a round up to X percent, for Y percent of mana a round.
class IS1009 : public InnerStrengthEffect {
public:
    void OnRoundEnd(BattleFxEntries& fx) override {
        if (!IsActive) return;
        ChangeHostStats(growth_.Step(SEValues.Z, SEValues.X), StatsOf(SEValues, S1 | S2));
        ChangeHealthMana(*EffectHost, 0, -(EffectHost->ManaMax * SEValues.Y * 0.01f), fx);
    }

private:
    void Begin(BattleFxEntries& fx) override { OnRoundEnd(fx); }

    RunningTotal growth_;
};

// S1 grows by X percent a turn up to Y percent; the host heals Z percent a turn.
class IS1010 : public InnerStrengthEffect {
public:
    void StartOfTurn(BattleFxEntries& fx) override {
        if (!IsActive) return;
        ChangeHostStats(growth_.Step(SEValues.X, SEValues.Y), StatsOf(SEValues, S1));
        ChangeHealthMana(*EffectHost, EffectHost->HealthMax * SEValues.Z * 0.01f, 0, fx);
    }

private:
    void Begin(BattleFxEntries& fx) override { StartOfTurn(fx); }

    RunningTotal growth_;
};

// ---- Bursts that fade

// S1 up by X percent, less by Z percent each round; S2 and S3 of the fighter across held down by Y percent.
class IS1011 : public HoldingInnerStrength {
public:
    void OnRoundEnd(BattleFxEntries&) override {
        if (IsActive) ChangeHostStats(-decay_.Step(SEValues.Z, SEValues.X), StatsOf(SEValues, S1));
    }
    void OnEffectHostDeath(BattleFxEntries&) override { SwitchOff(); }
    void NewCombatantStageEntry(CombatantRuntime& newCombatant, BattleFxEntries&) override {
        if (&newCombatant == CurrentTarget) return;
        TakeBack();
        Apply();
    }

private:
    void Begin(BattleFxEntries&) override {
        ChangeHostStats(SEValues.X, StatsOf(SEValues, S1));
        Apply();
    }
    void Apply() override { Hold(FacingFighter(), -SEValues.Y, StatsOf(SEValues, S2 | S3)); }

    RunningTotal decay_;
};

struct BurstRow {
    const char* Name;
    int ArchTypeID;
    unsigned Stats;
};

constexpr BurstRow kBursts[] = {
    {"IS1012", 1012, S1 | S2},
    {"IS1013", 1013, S1 | S2 | S3},
};

// Up by X percent, less by Y percent each round.
class BurstInnerStrength : public InnerStrengthEffect {
public:
    explicit BurstInnerStrength(const BurstRow& row) : row_(row) {}

    void OnRoundEnd(BattleFxEntries&) override {
        if (IsActive) ChangeHostStats(-decay_.Step(SEValues.Y, SEValues.X), StatsOf(SEValues, row_.Stats));
    }

private:
    void Begin(BattleFxEntries&) override { ChangeHostStats(SEValues.X, StatsOf(SEValues, row_.Stats)); }

    const BurstRow& row_;
    RunningTotal decay_;
};

// ---- Cycles of Y rounds, which count also while inactive

// S1 of the fighter T1 by X percent in the rounds of the cycle, twice over: as a held change and as a toggle.
class IS1015 : public InnerStrengthEffect {
public:
    void OnRoundEnd(BattleFxEntries& fx) override {
        ++roundCurrent_;
        IsDue() ? ApplyBoost(fx) : RevertBoost(fx);
    }
    void OnEffectHostRetreat(BattleFxEntries& fx) override { SwitchOff(fx); }
    void OnEffectHostDeath(BattleFxEntries& fx) override { SwitchOff(fx); }
    void OnInnerStrengthNullified(BattleFxEntries& fx) override { SwitchOff(fx); }
    void OnEffectHostStageReentry(BattleFxEntries& fx) override { SwitchOn(fx); }
    void OnInnerStrengthResume(BattleFxEntries& fx) override { SwitchOn(fx); }
    void NewCombatantStageEntry(CombatantRuntime& newCombatant, BattleFxEntries& fx) override {
        if (&newCombatant == &GetCombatantTarget(SEValues.T1) && &newCombatant != CurrentTarget) {
            RevertBoost(fx);
            CurrentTarget = &newCombatant;
        }
        if (IsDue()) ApplyBoost(fx);
    }

private:
    void Begin(BattleFxEntries& fx) override {
        CurrentTarget = &GetCombatantTarget(SEValues.T1);
        ApplyBoost(fx);
    }
    bool IsDue() const { return IsOnCycle(roundCurrent_, FloorToInt(SEValues.Y)); }
    void SwitchOff(BattleFxEntries& fx) {
        RevertBoost(fx);
        IsActive = false;
    }
    void SwitchOn(BattleFxEntries& fx) {
        IsActive = true;
        if (IsDue()) ApplyBoost(fx);
    }
    void ApplyBoost(BattleFxEntries& fx) {
        // A host that dies under a ban loses the ban too, which would let it act once more.
        if (!IsActive || EffectHost->IsDead()) return;
        PermaToggleSwitch(SEValues.T1, SEValues.X, fx, {SEValues.S1});
        if (std::exchange(EffectActive, true)) return;
        held_ = PermaStatChangePercentage(*CurrentTarget, SEValues.S1, SEValues.X, fx);
    }
    void RevertBoost(BattleFxEntries& fx) {
        if (std::exchange(EffectActive, false)) PermaStatChange(*CurrentTarget, SEValues.S1, -held_, fx);
    }

    int roundCurrent_ = 0;
    float held_ = 0;
};

// S1 of the fighter T1 by X percent every cycle, for good.
class IS1016 : public InnerStrengthEffect {
public:
    void OnRoundEnd(BattleFxEntries& fx) override {
        ++roundCurrent_;
        ApplyIfDue(fx);
    }
    // Coming back on stage switches it on even under a ban.
    void OnEffectHostStageReentry(BattleFxEntries& fx) override {
        IsActive = true;
        ApplyIfDue(fx);
    }

private:
    void Begin(BattleFxEntries& fx) override { ApplyIfDue(fx); }
    void ApplyIfDue(BattleFxEntries& fx) {
        if (IsActive && IsOnCycle(roundCurrent_, FloorToInt(SEValues.Y)))
            PermaStatChangePercentage(GetCombatantTarget(SEValues.T1), SEValues.S1, SEValues.X, fx);
    }

    int roundCurrent_ = 0;
};

// S1 by X percent at once and every cycle, up to Z percent.
class IS1018 : public InnerStrengthEffect {
public:
    void OnRoundEnd(BattleFxEntries& fx) override {
        ++roundCurrent_;
        StatChangeTurnUpdate(fx);
    }
    void OnEffectHostStageReentry(BattleFxEntries& fx) override {
        InnerStrengthEffect::OnEffectHostStageReentry(fx);
        StatChangeTurnUpdate(fx);
    }

private:
    void Begin(BattleFxEntries& fx) override {
        total_ = SEValues.X;
        PermaStatChangePercentage(*EffectHost, SEValues.S1, SEValues.X, fx);
    }
    void StatChangeTurnUpdate(BattleFxEntries& fx) {
        if (!IsActive || total_ >= SEValues.Z || !IsOnCycle(roundCurrent_, FloorToInt(SEValues.Y))) return;
        const float step = std::copysign(std::min(std::abs(SEValues.X), std::abs(SEValues.Z - total_)), SEValues.X);
        total_ += step;
        PermaStatChangePercentage(*EffectHost, SEValues.S1, step, fx);
    }

    int roundCurrent_ = 0;
    float total_ = 0;
};

}  // namespace

std::unique_ptr<StatusEffectRuntime> MakeGrowingInnerStrength(int archTypeID) {
    switch (archTypeID) {
        case 1008: return std::make_unique<IS1008>();
        case 1009: return std::make_unique<IS1009>();
        case 1010: return std::make_unique<IS1010>();
        case 1011: return std::make_unique<IS1011>();
        case 1015: return std::make_unique<IS1015>();
        case 1016: return std::make_unique<IS1016>();
        case 1018: return std::make_unique<IS1018>();
        default: return MakeFromRow<BurstInnerStrength>(kBursts, archTypeID);
    }
}

}  // namespace sorvane
