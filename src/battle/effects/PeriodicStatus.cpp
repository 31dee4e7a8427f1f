/*
 * Holds the statuses that drain or restore health and mana at regular moments, and those that
 * strip other effects off their host. For the first kind a table row names the moment and a
 * function that turns X into a pair of deltas. The turn and round hooks let the matching moment
 * through to CountDown, and EachRound applies what the row's function returns. MakePeriodicStatus
 * picks the class by archetype number, trying the three special classes before the two tables.
 * Effects keep a reference to their row, so a row has to outlive them.
 */
#include <cmath>
#include <vector>

#include "battle/BattleModule.h"
#include "battle/effects/EffectFamilies.h"
#include "battle/effects/TimedStatus.h"
#include "foundation/Rounding.h"

// Statuses that act again and again, for the first time when they are given.

namespace sorvane {

namespace {

// ---- Health and mana

struct HealthMana {
    // Signed changes in points: a loss is negative, and 0 leaves that side alone.
    float Health, Mana;
};

// X counts as plain points here and in LoseMana, so X = 30 takes 30 points whatever the maximum
// is.
HealthMana LoseHealth(const CombatantRuntime&, float x) { return {-x, 0}; }
HealthMana LoseMana(const CombatantRuntime&, float x) { return {0, -x}; }
// Here X is a share of the maximum: 0.05 for five percent.
HealthMana LoseShareOfHealth(const CombatantRuntime& host, float x) { return {-x * host.HealthMax, 0}; }
// With X = 0.05, HealthMax 2000 and ManaMax 400 this gives -100 and -20.
HealthMana LoseShareOfBoth(const CombatantRuntime& host, float x) { return {-x * host.HealthMax, -x * host.ManaMax}; }
HealthMana GainShareOfHealth(const CombatantRuntime& host, float x) { return {x * host.HealthMax, 0}; }
HealthMana GainShareOfBoth(const CombatantRuntime& host, float x) { return {x * host.HealthMax, x * host.ManaMax}; }

enum class Every { Round, Turn };

struct PeriodicRow {
    const char* Name;
    int ArchTypeID;
    Every Acts;  // Y times, counting the one that ends it
    HealthMana (*Change)(const CombatantRuntime& host, float x);
};

// LoseMana reads X as points while the other three rows read it as a share, so giving a row
// another function changes what its X in the data has to look like.
constexpr PeriodicRow kPeriodic[] = {
    {"SS0010", 10, Every::Round, LoseMana},
    {"SS0011", 11, Every::Round, LoseShareOfBoth},
    {"SS0012", 12, Every::Turn, GainShareOfHealth},
    {"SS0013", 13, Every::Turn, GainShareOfBoth},
};

class PeriodicStatus : public TimedStatus {
public:
    explicit PeriodicStatus(const PeriodicRow& row) : row_(row) { actsAtOnce_ = true; }

    // Both hooks exist for both kinds of row, and the one that does not match does nothing;
    // otherwise one count would be used up by turns and rounds together.
    void StartOfTurn(BattleFxEntries& fx) override {
        if (row_.Acts == Every::Turn) CountDown(fx);
    }
    void OnRoundEnd(BattleFxEntries& fx) override {
        if (row_.Acts == Every::Round) CountDown(fx);
    }

protected:
    // The count comes from Y, rounded half to even: 2.5 gives 2 and 3.5 gives 4. Rows that act by
    // turn keep their number of turns in the same counter.
    void Begin(BattleFxEntries&) override { SetRoundRemaining(RoundHalfToEven(SEValues.Y)); }

private:
    // The amount is worked out afresh at each act, so a maximum that has changed since the last
    // one changes the loss or gain too.
    void EachRound(BattleFxEntries& fx) override {
        const HealthMana change = row_.Change(*EffectHost, SEValues.X);
        ChangeHealthMana(*EffectHost, change.Health, change.Mana, fx);
    }

    const PeriodicRow& row_;
};

class SS0009 : public PeriodicStatus {
public:
    SS0009() : PeriodicStatus(kRow) {}

private:
    // Being static and constexpr, the row exists before any object does, so the constructor can
    // hand it to the base class by reference.
    static constexpr PeriodicRow kRow = {"SS0009", 9, Every::Round, LoseHealth};

    // The base version has to be called by name, since it is what sets the count from Y.
    void Begin(BattleFxEntries& fx) override {
        PeriodicStatus::Begin(fx);
        EffectHost->Note(LogLevel::Info, "SS0009 [", StatusEffectName, "] Sprite: ", SEValues.SpriteID);
    }
};

// Tells of its loss when its host retreats and not when it ends.
class SS0016 : public PeriodicStatus {
public:
    // The flags belong to a base class, so they are set in the body and not in the initializer
    // list.
    SS0016() : PeriodicStatus(kRow) {
        tellsOfRemoval_ = false;
        tellsOfRetreat_ = true;
    }

    // X is a share here, and _percent multiplies it by 100, so 0.05 is shown as 5.0%.
    std::string SEDescription() const override {
        return "[" + StatusEffectName + "] 每回合流失" + _percent(SEValues.X) + "點血氣，持續" + _int(SEValues.Y) + "回合";
    }
    std::string CurrentValues() const override { return SEValuesLog() + "Turn remain: " + ToText(RoundRemaining()); }

private:
    static constexpr PeriodicRow kRow = {"SS0016", 16, Every::Round, LoseShareOfHealth};
};

// ---- Cleansing

struct CleanseRow {
    const char* Name;
    int ArchTypeID;
    StatusEffectNature Removes;
};

// A marker for the table: EachRound tests for it first and then takes effects of whatever nature.
constexpr StatusEffectNature kAnyNature{-1};

constexpr CleanseRow kCleanses[] = {
    {"SS0102", 102, StatusEffectNature::Detrimental}, {"SS0103", 103, kAnyNature},  // itself not excepted
};

// Removes up to Y effects of its host each round, chosen by chance.
class CleanseStatus : public TimedStatus {
public:
    explicit CleanseStatus(const CleanseRow& row) : row_(row) { actsAtOnce_ = true; }

private:
    // The candidates are copied out first, because a removal can erase from BattleStatus and would
    // break a loop that is still walking it. Picks are made without putting back: Y = 2 with three
    // candidates tries two of them, and Y = 5 stops after the third.
    void EachRound(BattleFxEntries& fx) override {
        std::vector<StatusEffectRuntime*> candidates;
        for (StatusEffectRuntime* effect : EffectHost->BattleStatus)
            if (row_.Removes == kAnyNature || effect->StatusEffectNature == row_.Removes) candidates.push_back(effect);
        for (int left = RoundHalfToEven(SEValues.Y); left > 0 && !candidates.empty(); --left) {
            const auto pick = candidates.begin() + Battle().CureRandom.Next(0, static_cast<int>(candidates.size()));
            // An effect that cannot be removed uses up the pick.
            (*pick)->ForceEffectRemoval(fx);
            candidates.erase(pick);
        }
    }

    const CleanseRow& row_;
};

// Has its own line for diagnosis.
class SS0101 : public CleanseStatus {
public:
    SS0101() : CleanseStatus(kRow) {}

    std::string LogStatus() const override {
        return LogText("<", StatusEffectName, " (", AutoID, ")>[Arch ", SEValues.ArchTypeID, "][ID ", BattleStatusID,
                       "][R:", LastUpdateRound ? ToText(*LastUpdateRound) : "", "] 每回合清除[", RoundHalfToEven(SEValues.Y),
                       "]個增益狀態效果，持續[", ToFixedText(SEValues.W, 0), "]回合 Remain: ", RoundRemaining(), "[Active ", IsActive,
                       "][IS ", IsInnerStrength, " Ban ", EffectHost->HasInnerStrengthBan(), "]");
    }

private:
    static constexpr CleanseRow kRow = {"SS0101", 101, StatusEffectNature::Benefitial};
};

}  // namespace

// Numbers 9, 16 and 101 have their rows inside their classes and not in the tables, so they have
// to be caught here. A null from the first table leads on to the second.
std::unique_ptr<StatusEffectRuntime> MakePeriodicStatus(int archTypeID) {
    if (archTypeID == 9) return std::make_unique<SS0009>();
    if (archTypeID == 16) return std::make_unique<SS0016>();
    if (archTypeID == 101) return std::make_unique<SS0101>();
    if (auto effect = MakeFromRow<PeriodicStatus>(kPeriodic, archTypeID)) return effect;
    return MakeFromRow<CleanseStatus>(kCleanses, archTypeID);
}

}  // namespace sorvane
