/*
 * Changes the stats of a host for a while and gives the change back, in two table-driven families.
 * DurationStatus finds a percentage for up to two groups of stats, hands it to the toggles of the
 * base class, and at round ends turns the health and mana part into real gains or losses.
 * StoredChangeStatus finds amounts once, applies them itself and later subtracts the same amounts.
 * In both, the stored size is what gets undone, so stats that move in between do not distort the
 * return.
 */
#include <cmath>

#include "battle/effects/EffectFamilies.h"
#include "battle/effects/TimedStatus.h"
#include "foundation/Rounding.h"

// Statuses that change stats of their host.

namespace sorvane {

namespace {

using namespace effect_values;

// How many whole times X goes into a value. X = 0 is a mistake in the table and counts as never.
float Times(float value, float x) { return x == 0 ? 0 : static_cast<float>(RoundHalfToEven(value / x)); }

// ---- Changes in percent of base; those of health and mana happen at every round end

using Percentage = float (*)(const CombatantRuntime& host, const BattleParam& values);

// These functions return a percentage, not an amount: 15 stands for 15 percent of the base of
// whichever stat the row changes.
float ByX(const CombatantRuntime&, const BattleParam& v) { return v.X; }
float ByY(const CombatantRuntime&, const BattleParam& v) { return v.Y; }
// The base value itself serves as the percentage: a base of 20 in S1 changes the row's stats by 20
// percent.
float ByBaseOfS1(const CombatantRuntime& host, const BattleParam& v) { return host.GetStatBase(v.S1); }
// Y counts in hundredths of a percent for each time X fits. With Y = 200, X = 10 and a stat of 34,
// 3.4 rounds to 3 and the result is 6 percent; a stat of 36 would count as 4 times and give 8. A
// negative X counts like a positive one. The note is written whenever the size is found.
float ByYForEachXOfS1(const CombatantRuntime& host, const BattleParam& v) {
    host.Note(LogLevel::Info, host.DisplayName, "[", v.StatusEffectName, "]狀態觸發");
    return v.Y * Times(host.GetStat(v.S1), std::abs(v.X)) * 0.01f;
}

enum class Lasts { RoundsW, UntilRemoved, AllBattle };
enum class Unit { Percent, Points };  // of health and mana; ordinary stats always change by percent

// A row that fills one group leaves the other with no stats and a null Change, which Apply takes
// as the sign to skip it.
struct DurationRow {
    const char* Name;
    int ArchTypeID;
    Lasts Ends;
    struct {
        unsigned Stats;
        Percentage Change;
    } Groups[2];
    Unit EachRoundBy = Unit::Percent;
};

// The unit matters for health and mana alone: with Y = 5, SS0004 moves 5 percent of the base at a
// round end, while SS0005 moves 5 points.
constexpr DurationRow kDurations[] = {
    {"SS0004", 4, Lasts::RoundsW, {{S1, ByY}}},
    {"SS0005", 5, Lasts::RoundsW, {{S1, ByY}}, Unit::Points},
    {"SS0006", 6, Lasts::RoundsW, {{S1 | S2, ByY}, {S3 | S4, ByX}}},
    {"SS0007", 7, Lasts::RoundsW, {{S1 | S2, ByY}, {S3 | S4, ByX}}, Unit::Points},
    {"SS0104", 104, Lasts::RoundsW, {{S2, ByYForEachXOfS1}}},
    {"SS0108", 108, Lasts::RoundsW, {{S2, ByBaseOfS1}}},
    {"SS9001", 9001, Lasts::RoundsW, {{S1 | S2 | S3 | S4, ByY}}},
    {"SS9002", 9002, Lasts::UntilRemoved, {{S1 | S2 | S3 | S4, ByY}}},
    {"SS9003", 9003, Lasts::AllBattle, {{S1 | S2 | S3 | S4, ByY}}},
};

class DurationStatus : public TimedStatus {
public:
    explicit DurationStatus(const DurationRow& row) : row_(row) {}

    // Without a number of rounds there is nothing to count down, so the other two kinds go
    // straight to their round's change, and just while active.
    void OnRoundEnd(BattleFxEntries& fx) override {
        if (row_.Ends == Lasts::RoundsW)
            CountDown(fx);
        else if (IsActive)
            EachRound(fx);
    }
    // An AllBattle status ignores the request, so a cleanse that picks it has no effect on it.
    void ForceEffectRemoval(BattleFxEntries& fx) override {
        if (row_.Ends != Lasts::AllBattle) RemoveEffect(fx);
    }
    // The old change has to go before the values grow, for two reasons: the record holds the old
    // amounts, and ToggleStatOn does nothing while EffectActive is still set. With Y going from 10
    // to 15, a ByY group gives back its 10 percent and then takes 15 percent of the base, not 10
    // and 15 on top of each other.
    void AddStackLevel(const BattleParamOverride& more, BattleFxEntries& fx) override {
        if (!EffectActive) return;
        Undo(fx);
        SEValues.X += more.X.value_or(0);
        SEValues.Y += more.Y.value_or(0);
        SEValues.Z += more.Z.value_or(0);
        SEValues.W += more.W.value_or(0);
        Apply();
    }

protected:
    // Ordinary stats are passed over because the toggle has already changed them. The delay starts
    // at 0 again for each group.
    void EachRound(BattleFxEntries& fx) override {
        for (int i = 0; i < 2; ++i) {
            float delay = 0;
            for (CombatStat stat : StatsOf(SEValues, row_.Groups[i].Stats)) {
                if (!IsHPMPStat(stat)) continue;
                if (row_.EachRoundBy == Unit::Percent)
                    PermaStatChangePercentage(*EffectHost, stat, changes_[i], fx, delay);
                else
                    PermaStatChange(*EffectHost, stat, changes_[i], fx, delay);
                // Mana is shown after health.
                if (stat == CombatStat::Health || stat == CombatStat::HealthCurrent) delay = 0.6f;
            }
        }
    }

private:
    void Begin(BattleFxEntries& fx) override {
        if (row_.Ends == Lasts::RoundsW) TimedStatus::Begin(fx);
        Apply();
    }
    // The size of the change is found once and holds for every round.
    void Apply() {
        // changes_ is kept beyond this call because EachRound reads it for health and mana. An
        // ordinary stat named in both groups keeps the first group's change, as the toggle refuses
        // a second record for it.
        for (int i = 0; i < 2; ++i) {
            const auto& group = row_.Groups[i];
            if (!group.Change) continue;
            changes_[i] = group.Change(*EffectHost, SEValues);
            if (i > 0) EffectActive = false;  // so that the toggle takes in the second group too
            ToggleStatOn(*EffectHost, changes_[i], StatsOf(SEValues, group.Stats));
        }
    }
    // The toggle record holds both groups, so no stats have to be named.
    void Undo(BattleFxEntries&) override { ToggleStatOff(); }

    // A reference into a static table, not a copy.
    const DurationRow& row_;
    float changes_[2] = {};
};

// Also heals or hurts by X percent each round.
class SS0001 : public DurationStatus {
public:
    SS0001() : DurationStatus(kRow) {}

private:
    static constexpr DurationRow kRow = {"SS0001", 1, Lasts::RoundsW, {{S1 | S2, ByY}}};

    // The X part goes to health before the row's own groups are handled; a negative X hurts.
    void EachRound(BattleFxEntries& fx) override {
        PermaStatChangePercentage(*EffectHost, CombatStat::HealthCurrent, SEValues.X, fx);
        DurationStatus::EachRound(fx);
    }
};

// ---- Changes by an amount that is found once and given back at the end

using Amount = float (*)(const CombatantRuntime& host, const BattleParam& values, CombatStat stat);

// With a base of 200 and Y = 15 the change is -30; a negative Y would raise the stat.
float LessY(const CombatantRuntime& host, const BattleParam& v, CombatStat stat) { return -(host.GetStatBase(stat) * v.Y * 0.01f); }
// Gives an amount that does not depend on the stat's base: Fortune 47, X = 10 and Y = 2 make 5
// times 2 hundredths, which is 0.1.
float YForEachXFortune(const CombatantRuntime& host, const BattleParam& v, CombatStat) { return v.Y * Times(host.Fortune, v.X) * 0.01f; }
// With a base of 300, Strength 25, X = 10 and Y = 4, 2.5 rounds half to even to 2, and the change
// is 300 * 2 * 4 percent = 24.
float YForEachXStrength(const CombatantRuntime& host, const BattleParam& v, CombatStat stat) {
    return host.GetStatBase(stat) * Times(host.Strength, v.X) * v.Y * 0.01f;
}
float YForEachXConstitution(const CombatantRuntime& host, const BattleParam& v, CombatStat stat) {
    return host.GetStatBase(stat) * Times(host.Constitution, v.X) * v.Y * 0.01f;
}

struct StoredChangeRow {
    const char* Name;
    int ArchTypeID;
    // Picks the member of the values that holds the number of rounds, read through a member
    // pointer in Begin.
    Value Rounds;
    unsigned Stats;        // those that the status names
    CombatStat FixedStat;  // or the one that it always changes
    Amount Change;
};

constexpr StoredChangeRow kStoredChanges[] = {
    {"SS0008", 8, X, S1, CombatStat::None, LessY},
    {"SS0017", 17, X, S1 | S2, CombatStat::None, LessY},
    {"SS0106", 106, Z, 0, CombatStat::AttackCurrent, YForEachXStrength},
    {"SS0107", 107, Z, 0, CombatStat::DamageReductionCurrent, YForEachXConstitution},
};

class StoredChangeStatus : public TimedStatus {
public:
    explicit StoredChangeStatus(const StoredChangeRow& row) : row_(row) {}

private:
    // Each amount is stored next to its stat as it is applied, so Undo needs no formula. The rows
    // name at most two stats, which is what changes_ is sized for; a row with more needs a larger
    // list.
    void Begin(BattleFxEntries&) override {
        SetRoundRemaining(RoundHalfToEven(SEValues.*row_.Rounds));
        CombatStats stats = StatsOf(SEValues, row_.Stats);
        if (row_.FixedStat != CombatStat::None) stats.push_back(row_.FixedStat);
        for (CombatStat stat : stats) {
            const float change = row_.Change(*EffectHost, SEValues, stat);
            changes_.push_back({stat, change});
            EffectHost->StatDelta(stat, change);
        }
    }
    // Nothing here marks the change as returned, so this must run once for one Begin.
    void Undo(BattleFxEntries&) override {
        for (const auto& [stat, change] : changes_) EffectHost->StatDelta(stat, -change);
    }

    const StoredChangeRow& row_;
    ShortList<std::pair<CombatStat, float>, 2> changes_;
};

// Has no icon after its battle was resumed.
class SS0105 : public StoredChangeStatus {
public:
    SS0105() : StoredChangeStatus(kRow) {}

    void LoadStatusIconInstant() override {}

private:
    static constexpr StoredChangeRow kRow = {"SS0105", 105, Z, 0, CombatStat::LuckyCritRate, YForEachXFortune};
};

}  // namespace

// Archetypes 1 and 105 keep their rows in their own classes, so the table lookups below do not
// cover them.
std::unique_ptr<StatusEffectRuntime> MakeStatStatus(int archTypeID) {
    if (archTypeID == 1) return std::make_unique<SS0001>();
    if (archTypeID == 105) return std::make_unique<SS0105>();
    if (auto effect = MakeFromRow<DurationStatus>(kDurations, archTypeID)) return effect;
    return MakeFromRow<StoredChangeStatus>(kStoredChanges, archTypeID);
}

}  // namespace sorvane
