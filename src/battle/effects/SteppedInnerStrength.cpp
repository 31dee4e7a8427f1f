#include <algorithm>
#include <cmath>

#include "battle/effects/EffectFamilies.h"
#include "battle/effects/InnerStrengthEffect.h"
#include "battle/effects/StatusEffectHub.h"
#include "foundation/Rounding.h"

// Inner strengths that take a step every few rounds. What they changed stays when they are switched off.

namespace sorvane {

namespace {

using namespace effect_values;

struct Step {
    enum Kind { None, Boost, GiveBack, Climb, Change, Toggle, Inflict, InflictWithY } Does = None;
    unsigned Stats = 0;
    Value Percent = nullptr;
    Value Limit = nullptr;
    Selector Target = nullptr;
    Value Cycle = &BattleParam::W;  // in rounds, rounded down; none for every round
};
constexpr Value kEveryRound = nullptr;

// The host's stats: once, back again Y percent a step, or up a step at a time to a limit.
constexpr Step Boost(unsigned stats, Value percent) { return {Step::Boost, stats, percent}; }
constexpr Step GiveBack(unsigned stats, Value boost) { return {Step::GiveBack, stats, Y, boost}; }
constexpr Step Climb(unsigned stats, Value percent, Value limit, Value cycle = W) {
    return {Step::Climb, stats, percent, limit, nullptr, cycle};
}
// Stats of the fighter that T1 or T2 names: for good, or for one round.
constexpr Step Change(Selector target, Value percent, unsigned stats) { return {Step::Change, stats, percent, nullptr, target}; }
constexpr Step Toggle(Selector target, Value percent, unsigned stats, Value cycle = W) {
    return {Step::Toggle, stats, percent, nullptr, target, cycle};
}
// The statuses SE1 and SE2, with the inner strength's own values or only its Y laid over theirs.
constexpr Step Inflict(Selector target, Value cycle) { return {Step::Inflict, 0, nullptr, nullptr, target, cycle}; }
constexpr Step InflictWithY(Selector target, Value cycle) { return {Step::InflictWithY, 0, nullptr, nullptr, target, cycle}; }

enum Counting : unsigned {
    Usual = 0,              // the creation and every round end while active
    NotTheCreation = 1,     // but not the creation
    AlsoWhileInactive = 2,  // the steps themselves wait until it is active
};

struct SteppedRow {
    const char* Name;
    int ArchTypeID;
    Step AtCreation[2];
    Step OnCycle[2];
    unsigned Counts = Usual;
};

constexpr SteppedRow kStepped[] = {
    // class, archetype, at creation, on cycle
    {"IS1107", 1107, {}, {Climb(S1 | S2 | S3 | S4, Y, Z)}},
    {"IS1108", 1108, {}, {Climb(S1 | S2 | S3, Y, Z), Climb(S4, X, Z)}},
    {"IS1109", 1109, {}, {Climb(S1 | S2, Y, Z), Climb(S3 | S4, X, Z)}},
    {"IS1110", 1110, {}, {Climb(S1 | S2 | S3, Y, Z), Toggle(T1, X, S4)}},
    {"IS1111", 1111, {}, {Climb(S1 | S2, Y, Z), Toggle(T1, X, S3 | S4)}},
    {"IS1113", 1113, {}, {Climb(S1 | S2 | S3, Y, Z), Climb(S2, X, Z, kEveryRound)}},
    {"IS1114", 1114, {Boost(S1 | S2, Z)}, {GiveBack(S1 | S2, Z), Climb(S3 | S4, Y, X)}},
    {"IS2001", 2001, {Boost(S1 | S2 | S3 | S4, Z)}, {GiveBack(S1 | S2 | S3 | S4, Z)}},
    {"IS2002", 2002, {Boost(S1 | S2, Z), Boost(S3 | S4, X)}, {GiveBack(S1 | S2, Z), GiveBack(S3 | S4, X)}},
    {"IS2003", 2003, {Boost(S1 | S2 | S3, Z), Boost(S4, X)}, {GiveBack(S1 | S2 | S3, Z), GiveBack(S4, X)}},
    {"IS2004", 2004, {Boost(S1 | S2 | S3, Z)}, {GiveBack(S1 | S2 | S3, Z), Toggle(T1, X, S4)}},
    {"IS2005", 2005, {Boost(S1 | S2, Z)}, {GiveBack(S1 | S2, Z), Toggle(T1, X, S3 | S4)}},
    {"IS4002",
     4002,
     {Toggle(T1, X, S1 | S2), Toggle(T2, Y, S3 | S4)},
     {Toggle(T1, X, S1 | S2), Toggle(T2, Y, S3 | S4, Z)},
     NotTheCreation | AlsoWhileInactive},
    {"IS4003", 4003, {}, {Toggle(T1, X, S1 | S2 | S3), Toggle(T2, Y, S4, Z)}, AlsoWhileInactive},
    {"IS5001", 5001, {}, {Inflict(T1, kEveryRound)}},
    {"IS5002", 5002, {Toggle(T1, X, S1 | S2 | S3 | S4)}, {Toggle(T1, X, S1 | S2 | S3 | S4), InflictWithY(T2, Z)}, NotTheCreation},
};

class SteppedInnerStrength : public InnerStrengthEffect {
public:
    explicit SteppedInnerStrength(const SteppedRow& row) : row_(row) {}

    void OnRoundEnd(BattleFxEntries& fx) override {
        if (!IsNewRound() || !(IsActive || row_.Counts & AlsoWhileInactive)) return;
        ++roundCurrent_;
        for (int i = 0; i < 2; ++i) {
            const Value cycle = row_.OnCycle[i].Cycle;
            if (cycle == kEveryRound || IsOnCycle(roundCurrent_, FloorToInt(SEValues.*cycle))) Take(row_.OnCycle[i], totals_[i], fx);
        }
    }

private:
    void Begin(BattleFxEntries& fx) override {
        for (const Step& step : row_.AtCreation) Take(step, totals_[0], fx);
        if (!(row_.Counts & NotTheCreation)) OnRoundEnd(fx);
    }

    // The total is what a climb or a return has changed so far, in percent.
    void Take(const Step& step, float& total, BattleFxEntries& fx) {
        if (!IsActive) return;
        const BattleParam& v = SEValues;
        const CombatStats stats = StatsOf(v, step.Stats);
        switch (step.Does) {
            case Step::Boost:
                for (CombatStat stat : stats) PermaStatChangePercentage(*EffectHost, stat, v.*step.Percent, fx);
                break;
            case Step::GiveBack: {
                const float boost = v.*step.Limit;
                total = IncrementToCap(*EffectHost, total, -std::copysign(v.*step.Percent, boost), boost, stats);
                break;
            }
            case Step::Climb: total = IncrementToCap(*EffectHost, total, v.*step.Percent, v.*step.Limit, stats); break;
            case Step::Change: {
                CombatantRuntime& target = GetCombatantTarget(v.*step.Target);
                for (CombatStat stat : stats) PermaStatChangePercentage(target, stat, v.*step.Percent, fx);
                break;
            }
            case Step::Toggle: PermaToggleSwitch(v.*step.Target, v.*step.Percent, fx, stats); break;
            case Step::Inflict:
                InflictStatusEffect(v.*step.Target,
                                    {.X = OverrideValue(v.X), .Y = OverrideValue(v.Y), .Z = OverrideValue(v.Z), .W = OverrideValue(v.W)},
                                    fx);
                break;
            case Step::InflictWithY: InflictStatusEffect(v.*step.Target, {.Y = OverrideValue(v.Y)}, fx); break;
            default: break;
        }
    }

    void InflictStatusEffect(int target, const BattleParamOverride& values, BattleFxEntries& fx) {
        for (int status : {SEValues.SE1, SEValues.SE2})
            StatusEffectHub::AddBattleStatus(*EffectHost, GetCombatantTarget(target), status, &values, fx);
    }

    const SteppedRow& row_;
    int roundCurrent_ = 0;
    float totals_[2] = {};
};

// Active again on stage even under a ban.
class IS1112 : public SteppedInnerStrength {
public:
    IS1112() : SteppedInnerStrength(kRow) {}
    void OnEffectHostStageReentry(BattleFxEntries&) override { IsActive = true; }

private:
    static constexpr SteppedRow kRow = {"IS1112", 1112, {}, {Climb(S1, Y, Z), Change(T1, X, S2 | S3)}};
};

// Toggles S1 to S4 of a fighter by X percent for a round. The cycle is never longer than 1, whatever W says, and the
// rounds count also while inactive.
class IS4001 : public InnerStrengthEffect {
public:
    void OnRoundEnd(BattleFxEntries& fx) override {
        ++roundCurrent_;
        if (IsActive && IsOnCycle(roundCurrent_, std::min(1, FloorToInt(SEValues.W))))
            PermaToggleSwitch(SEValues.T1, SEValues.X, fx, StatsOf(SEValues, S1 | S2 | S3 | S4));
    }

private:
    void Begin(BattleFxEntries&) override {}

    int roundCurrent_ = 0;
};

}  // namespace

std::unique_ptr<StatusEffectRuntime> MakeSteppedInnerStrength(int archTypeID) {
    if (archTypeID == 1112) return std::make_unique<IS1112>();
    if (archTypeID == 4001) return std::make_unique<IS4001>();
    return MakeFromRow<SteppedInnerStrength>(kStepped, archTypeID);
}

}  // namespace sorvane
