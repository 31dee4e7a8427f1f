#include <cmath>

#include "battle/BattleModule.h"
#include "battle/Battlef.h"
#include "battle/strikes/SpecialStrikeRuntime.h"
#include "foundation/Rounding.h"

// All special strikes. Each is named after the library id that table rows choose it by.

namespace sorvane {

namespace {

// ---- Strikes 1 to 10: each its own way

class DirectStrike : public SpecialStrikeRuntime {
protected:
    // Applies a hit, if it landed; what the strike adds to it comes before the effects hear of the damage.
    template <class Extra>
    bool Apply(std::optional<DamageData> hit, CombatantRuntime& opponent, float delay, BattleFxEntries& fx, Extra extra) {
        if (!HasHit(hit)) return false;
        fx.Add(Battlef::ApplyHealthManaChange(Attacker, opponent, -hit->HealthDamage, -hit->ManaDamage, hit->TextType(), {}, delay));
        extra();
        Battlef::PostHitEvents(SStrikeValues.Style, *Attacker, opponent, *hit, fx);
        return true;
    }
    bool Apply(const std::optional<DamageData>& hit, CombatantRuntime& opponent, float delay, BattleFxEntries& fx) {
        return Apply(hit, opponent, delay, fx, [] {});
    }

    BattleFxEntry ChangeStat(CombatantRuntime& target, CombatStat stat, float percentage, BattleFxEntry entry = {}) {
        return Battlef::StatChangePercentage(*Attacker, target, stat, percentage, SStrikeValues.DMG, std::move(entry));
    }
};

// X hits of Y damage.
class SStrike0001 : public DirectStrike {
    void PerformSStrike(CombatantRuntime& opponent, BattleFxEntries& fx, bool isHelperStrike) override {
        PreHitSetup(opponent, isHelperStrike);
        const int hits = RoundHalfToEven(SStrikeValues.X);
        for (int i = 0; i < hits; ++i) {
            const float delay = static_cast<float>(i) * 0.8f;
            Apply(PerformHit(opponent, SStrikeValues.Y, delay), opponent, delay + 0.1f, fx);
        }
    }
};

// Restores X percent of one's own S1.
class SStrike0002 : public DirectStrike {
    void PerformSStrike(CombatantRuntime& opponent, BattleFxEntries& fx, bool isHelperStrike) override {
        PreHitSetup(opponent, isHelperStrike);
        const bool isPlayer = Attacker->IsPlayerFaction;
        BattleFxEntry entry;
        if (SStrikeValues.S1 == CombatStat::HealthCurrent)
            entry.BattleFxEnum = isPlayer ? BattleFxEnum::PlayerHealthRecovery : BattleFxEnum::EnemyHealthRecovery;
        if (SStrikeValues.S1 == CombatStat::ManaCurrent)
            entry.BattleFxEnum = isPlayer ? BattleFxEnum::PlayerManaRecovery : BattleFxEnum::EnemyManaRecovery;
        fx.AddUnlessEmpty(ChangeStat(*Attacker, SStrikeValues.S1, SStrikeValues.X, std::move(entry)));
    }
};

// A hit of X damage that puts SE1 on the opponent.
class SStrike0003 : public DirectStrike {
    void PerformSStrike(CombatantRuntime& opponent, BattleFxEntries& fx, bool isHelperStrike) override {
        PreHitSetup(opponent, isHelperStrike);
        const sorvane::SStrikeValues& v = SStrikeValues;
        Apply(PerformHit(opponent, v.X, 0.1f), opponent, 0.1f, fx,
              [&] { ApplyStatusEffect(1, v.SE1, {.X = std::floor(v.Z), .Y = v.Y, .S1 = v.S1}, fx); });
    }
};

// Z hits of X damage, each of which may change the opponent's S1 by Y percent.
class SStrike0004 : public DirectStrike {
    void PerformSStrike(CombatantRuntime& opponent, BattleFxEntries& fx, bool isHelperStrike) override {
        PreHitSetup(opponent, isHelperStrike);
        const sorvane::SStrikeValues& v = SStrikeValues;
        const int hits = RoundHalfToEven(v.Z);
        for (int i = 0; i < hits; ++i)
            Apply(PerformHit(opponent, v.X), opponent, static_cast<float>(i) * 0.8f + 0.1f, fx, [&] {
                if (v.W >= Battle().BattleRandom.Next(0, 100)) fx.AddUnlessEmpty(ChangeStat(opponent, v.S1, v.Y));
            });
    }
};

// A hit with X percent of one's own S1, as it stands after the mana was paid.
class SStrike0005 : public DirectStrike {
    void PerformSStrike(CombatantRuntime& opponent, BattleFxEntries& fx, bool isHelperStrike) override {
        PreHitSetup(opponent, isHelperStrike);
        Apply(PerformHit(opponent, Attacker->GetStat(SStrikeValues.S1) * SStrikeValues.X * 0.01f), opponent, 0.4f, fx);
    }
};

// A hit with X percent of the opponent's S1.
class SStrike0006 : public DirectStrike {
    void PerformSStrike(CombatantRuntime& opponent, BattleFxEntries& fx, bool isHelperStrike) override {
        PreHitSetup(opponent, isHelperStrike);
        Apply(PerformHit(opponent, opponent.GetStat(SStrikeValues.S1) * SStrikeValues.X * 0.01f, 0.1f), opponent, 0.1f, fx);
    }
};

// Puts SE1 on oneself, then a hit of X damage.
class SStrike0007 : public DirectStrike {
    void PerformSStrike(CombatantRuntime& opponent, BattleFxEntries& fx, bool isHelperStrike) override {
        const sorvane::SStrikeValues& v = SStrikeValues;
        ApplyStatusEffect(2, v.SE1, {.X = std::floor(v.Z), .Y = v.Y, .S1 = v.S1}, fx);
        PreHitSetup(opponent, isHelperStrike);
        if (!Apply(PerformHit(opponent, v.X, 0.1f), opponent, 0.1f, fx)) Attacker->Note(LogLevel::Info, SStrikeName, " did not hit");
    }
};

// A hit with the share X of the opponent's whole health. Costs Y percent of one's own S1, hit or not.
class SStrike0008 : public DirectStrike {
    void PerformSStrike(CombatantRuntime& opponent, BattleFxEntries& fx, bool isHelperStrike) override {
        PreHitSetup(opponent, isHelperStrike);
        Apply(PerformHit(opponent, opponent.GetStatBase(CombatStat::HealthCurrent) * SStrikeValues.X, 0.1f), opponent, 0.1f, fx);
        fx.AddUnlessEmpty(ChangeStat(*Attacker, SStrikeValues.S1, -SStrikeValues.Y));
    }
};

// Raises one's own S1 and S2 by X percent.
class SStrike0009 : public DirectStrike {
    void PerformSStrike(CombatantRuntime& opponent, BattleFxEntries& fx, bool isHelperStrike) override {
        PreHitSetup(opponent, isHelperStrike);
        BattleFxEntry entry = ChangeStat(*Attacker, SStrikeValues.S1, SStrikeValues.X);
        fx.AddUnlessEmpty(ChangeStat(*Attacker, SStrikeValues.S2, SStrikeValues.X, std::move(entry)));
    }
};

// Puts SE1 on the opponent.
class SStrike0010 : public DirectStrike {
    void PerformSStrike(CombatantRuntime& opponent, BattleFxEntries& fx, bool isHelperStrike) override {
        PreHitSetup(opponent, isHelperStrike);
        const sorvane::SStrikeValues& v = SStrikeValues;
        ApplyStatusEffect(1, v.SE1, {.X = v.X, .Y = std::floor(v.Y), .S1 = v.S1}, fx);
    }
};

// ---- Strikes 100 to 203: Z hits, and SE1 and SE2 for the side T2

enum class Damage {
    X,           // X points to the fighter T1
    PartOfStat,  // to the opponent, X percent of the S1 that the fighter T1 had before the mana was paid
};
enum class Statuses {
    Before,    // the launch
    After,     // a hit landed
    ByChance,  // of W percent, after a hit landed
};

struct VolleyRow {
    const char* Name;
    int LibraryID;
    Damage DamageBase;
    Statuses Inflicts;
};

constexpr VolleyRow kVolleys[] = {
    {"SStrike0101", 101, Damage::X, Statuses::After},
    {"SStrike0102", 102, Damage::X, Statuses::ByChance},
    {"SStrike0103", 103, Damage::X, Statuses::Before},
    {"SStrike0201", 201, Damage::PartOfStat, Statuses::After},
    {"SStrike0202", 202, Damage::PartOfStat, Statuses::ByChance},
    {"SStrike0203", 203, Damage::PartOfStat, Statuses::Before},
};

class VolleyStrike : public SpecialStrikeRuntime {
public:
    explicit VolleyStrike(const VolleyRow& row) : row_(row) {}

private:
    void PerformSStrike(CombatantRuntime& opponent, BattleFxEntries& fx, bool isHelperStrike) override {
        const sorvane::SStrikeValues& v = SStrikeValues;
        if (row_.Inflicts == Statuses::Before) Inflict(OverrideValue(v.W), fx);

        CombatantRuntime& aim = row_.DamageBase == Damage::X ? GetTarget(v.T1) : opponent;
        float damage = v.X;
        PreHitSetup(opponent, isHelperStrike, [this, &damage] {
            if (row_.DamageBase == Damage::PartOfStat) damage = GetPartOfStat();
        });

        const int hits = RoundHalfToEven(v.Z);
        if (row_.DamageBase == Damage::PartOfStat)
            Attacker->Note(LogLevel::Info, "[", row_.LibraryID, "  ", Attacker->DisplayName, "]Damage base ", damage, "  x HitCount ",
                           hits);
        bool hasLanded = false;
        for (int i = 0; i < hits; ++i) {
            std::optional<DamageData> hit = PerformHit(aim, damage);
            if (!HasHit(hit)) continue;
            OnHitSuccess(*hit, aim);
            hasLanded = true;
        }
        if (!hasLanded) return;
        if (row_.Inflicts == Statuses::After) Inflict(OverrideValue(v.W), fx);
        if (row_.Inflicts == Statuses::ByChance && v.W >= Battle().BattleRandom.Next(0, 100)) Inflict({}, fx);
    }

    float GetPartOfStat() const {
        const CombatantRuntime& fighter = GetTarget(SStrikeValues.T1);
        const float stat = fighter.GetStat(SStrikeValues.S1);
        const float damage = stat * SStrikeValues.X * 0.01f;
        Attacker->Note(LogLevel::Info, "[", row_.LibraryID, " ", Attacker->DisplayName, "]Damage base.[", fighter.DisplayName, " ",
                       SStrikeValues.S1, "  ", stat, "] * [X ", SStrikeValues.X, "%]  = Damage ", damage);
        return damage;
    }

    void Inflict(std::optional<float> w, BattleFxEntries& fx) {
        const BattleParamOverride values{.Y = OverrideValue(SStrikeValues.Y), .W = w};
        Attacker->Note(LogLevel::Info, "[", row_.Name, "] BPOverride null W ", !values.W, " Y ", !values.Y);
        ApplyStatusEffect(SStrikeValues.T2, SStrikeValues.SE1, values, fx);
        ApplyStatusEffect(SStrikeValues.T2, SStrikeValues.SE2, values, fx);
    }

    const VolleyRow& row_;
};

// Z hits of X damage that are made at the opponent and hurt the fighter T1. No library id gives it.
class SStrike0100 : public SpecialStrikeRuntime {
    void PerformSStrike(CombatantRuntime& opponent, BattleFxEntries&, bool isHelperStrike) override {
        CombatantRuntime& target = GetTarget(SStrikeValues.T1);
        PreHitSetup(target, isHelperStrike);
        const int hits = RoundHalfToEven(SStrikeValues.Z);
        for (int i = 0; i < hits; ++i)
            if (std::optional<DamageData> hit = PerformHit(opponent, SStrikeValues.X); HasHit(hit)) OnHitSuccess(*hit, target);
    }
};

// ---- Strikes 301 to 312: SE1 and SE2, and no hit

class SStrike0301 : public SpecialStrikeRuntime {
    void PerformSStrike(CombatantRuntime& opponent, BattleFxEntries& fx, bool isHelperStrike) override {
        PreHitSetup(opponent, isHelperStrike);
        const sorvane::SStrikeValues& v = SStrikeValues;
        ApplyStatusEffect(v.T1, v.SE1, {.Y = OverrideValue(v.Y), .W = OverrideValue(v.W)}, fx);
        ApplyStatusEffect(v.T1, v.SE2, {}, fx);
    }
};

struct CurseRow {
    const char* Name;
    int LibraryID;
    int sorvane::SStrikeValues::*SecondTarget;  // of SE2; SE1 always goes to T1
};

constexpr CurseRow kCurses[] = {
    {"SStrike0302", 302, &SStrikeValues::T1},
    {"SStrike0311", 311, &SStrikeValues::T2},
    {"SStrike0312", 312, &SStrikeValues::T2},
};

// Both or none, by a chance of W percent.
class CurseStrike : public SpecialStrikeRuntime {
public:
    explicit CurseStrike(const CurseRow& row) : row_(row) {}

private:
    void PerformSStrike(CombatantRuntime& opponent, BattleFxEntries& fx, bool isHelperStrike) override {
        PreHitSetup(opponent, isHelperStrike);
        const sorvane::SStrikeValues& v = SStrikeValues;
        if (v.W < Battle().BattleRandom.Next(0, 100)) return;
        ApplyStatusEffect(v.T1, v.SE1, {.Y = OverrideValue(v.Y)}, fx);
        ApplyStatusEffect(v.*row_.SecondTarget, v.SE2, {.Y = OverrideValue(v.X)}, fx);
    }

    const CurseRow& row_;
};

}  // namespace

std::unique_ptr<SpecialStrikeRuntime> SpecialStrikeLibrary::GetSpecialStrikeRuntime(int libraryID) {
    for (const VolleyRow& row : kVolleys)
        if (row.LibraryID == libraryID) return std::make_unique<VolleyStrike>(row);
    for (const CurseRow& row : kCurses)
        if (row.LibraryID == libraryID) return std::make_unique<CurseStrike>(row);
    switch (libraryID) {
        case 1: return std::make_unique<SStrike0001>();
        case 2: return std::make_unique<SStrike0002>();
        case 3: return std::make_unique<SStrike0003>();
        case 4: return std::make_unique<SStrike0004>();
        case 5: return std::make_unique<SStrike0005>();
        case 6: return std::make_unique<SStrike0006>();
        case 7: return std::make_unique<SStrike0007>();
        case 8: return std::make_unique<SStrike0008>();
        case 9: return std::make_unique<SStrike0009>();
        case 10: return std::make_unique<SStrike0010>();
        case 301: return std::make_unique<SStrike0301>();
        default: return nullptr;
    }
}

}  // namespace sorvane
