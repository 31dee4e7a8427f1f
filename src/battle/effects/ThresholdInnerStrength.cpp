#include "battle/effects/EffectFamilies.h"
#include "battle/effects/InnerStrengthEffect.h"
#include "foundation/Rounding.h"

// Inner strengths that watch the health or mana of a fighter and change stats of one while a threshold is met.

namespace sorvane {

namespace {

using namespace effect_values;

enum class Measure { Health, Mana };  // in percent; W is the threshold

struct ThresholdRow {
    const char* Name;
    int ArchTypeID;
    Selector Watched;
    Measure Of;
    // On the fighter T2 while the threshold is met.
    unsigned ByX, ByY;
    // By Y percent for one round, every Z rounds.
    unsigned Periodic = 0;
    Selector PeriodicTarget = nullptr;
};

constexpr ThresholdRow kThresholds[] = {
    // class, archetype, watched, by X, by Y, every Z rounds
    {"IS3001", 3001, T1, Measure::Health, S1 | S2 | S3 | S4, 0},    {"IS3002", 3002, T1, Measure::Mana, S1 | S2 | S3 | S4, 0},
    {"IS3003", 3003, T1, Measure::Health, S1 | S2 | S3, S4},        {"IS3004", 3004, T1, Measure::Mana, S1 | S2 | S3, S4},
    {"IS3005", 3005, T1, Measure::Health, S1 | S2, S3 | S4},        {"IS3006", 3006, T1, Measure::Mana, S1 | S2, S3 | S4},
    {"IS3007", 3007, T2, Measure::Health, S2 | S3 | S4, 0, S1, T1}, {"IS3008", 3008, T2, Measure::Mana, S2 | S3 | S4, 0, S1, T1},
    {"IS3010", 3010, T1, Measure::Mana, S3 | S4, 0, S1 | S2, T2},
};

class ThresholdInnerStrength : public InnerStrengthEffect {
public:
    explicit ThresholdInnerStrength(const ThresholdRow& row) : row_(row) {}

    void OnRoundEnd(BattleFxEntries& fx) override {
        if (row_.Periodic) {
            if (!IsNewRound()) return;
            ++roundCurrent_;
            if (IsActive && IsOnCycle(roundCurrent_, FloorToInt(SEValues.Z)))
                PermaToggleSwitch(SEValues.*row_.PeriodicTarget, SEValues.Y, fx, StatsOf(SEValues, row_.Periodic));
        }
        if (!IsActive) return;
        // With two groups the drains and heals follow whoever stands there now.
        if (row_.ByY)
            ToggleStatRoundEndUpdate(GetCombatantTarget(SEValues.T2), fx);
        else
            ToggleStatRoundEndUpdate(fx);
    }
    void OnHealthManaChange(BattleFxEntries&) override { ToggleStatOnCheck(); }
    void NewCombatantStageEntry(CombatantRuntime&, BattleFxEntries&) override { ToggleStatOnCheck(); }

    void OnEffectHostRetreat(BattleFxEntries&) override { SwitchOff(); }
    void OnEffectHostDeath(BattleFxEntries&) override { SwitchOff(); }
    void OnInnerStrengthNullified(BattleFxEntries&) override { SwitchOff(); }
    void OnEffectHostStageReentry(BattleFxEntries&) override { SwitchOn(!EffectHost->HasInnerStrengthBan()); }
    void OnInnerStrengthResume(BattleFxEntries&) override { SwitchOn(true); }

private:
    virtual void NoteCheck(float /*percentage*/, bool /*isMet*/) const {}

    void Begin(BattleFxEntries& fx) override {
        if (row_.Periodic) OnRoundEnd(fx);
    }
    void SwitchOff() {
        IsActive = false;
        ToggleStatOff();
    }
    void SwitchOn(bool isActive) {
        IsActive = isActive;
        ToggleStatOnCheck();
    }

    void ToggleStatOnCheck() {
        if (!IsActive) return;
        const CombatantRuntime& watched = GetCombatantTarget(SEValues.*row_.Watched);
        const float percentage = row_.Of == Measure::Health ? watched.GetHealthPercentage() : watched.GetManaPercentage();
        const bool isMet = ComparisonCheck(percentage, SEValues.W);
        NoteCheck(percentage, isMet);
        if (!isMet) return ToggleStatOff();

        // Whoever has the changes keeps them, also when a new fighter came.
        CombatantRuntime& target = EffectActive ? *CurrentTarget : GetCombatantTarget(SEValues.T2);
        ToggleStatOn(target, SEValues.X, StatsOf(SEValues, row_.ByX));
        if (!row_.ByY) return;
        EffectActive = false;  // so that the toggle takes in the second group too
        ToggleStatOn(target, SEValues.Y, StatsOf(SEValues, row_.ByY));
    }

    const ThresholdRow& row_;
    int roundCurrent_ = 0;
};

// Notes every check.
class IS3009 : public ThresholdInnerStrength {
public:
    IS3009() : ThresholdInnerStrength(kRow) {}

private:
    static constexpr ThresholdRow kRow = {"IS3009", 3009, T1, Measure::Health, S3 | S4, 0, S1 | S2, T2};

    void NoteCheck(float percentage, bool isMet) const override {
        if (isMet)
            EffectHost->Note(LogLevel::Info, "[IS3009] Health% ", percentage, " ", SEValues.W, " true. ", SEValues.S3, " ", SEValues.S4);
        else
            EffectHost->Note(LogLevel::Info, "[IS3009] Health% ", percentage, " ", SEValues.W, " false");
    }
};

}  // namespace

std::unique_ptr<StatusEffectRuntime> MakeThresholdInnerStrength(int archTypeID) {
    if (archTypeID == 3009) return std::make_unique<IS3009>();
    return MakeFromRow<ThresholdInnerStrength>(kThresholds, archTypeID);
}

}  // namespace sorvane
