/*
 * Runs statuses that act on hits and end once their uses or their rounds are gone. Each battle
 * hook packs its arguments into a Hit and hands it with its moment to Use, which compares the
 * moment with the one in the status's row, spends a use, calls the row's member function and
 * removes the status when no uses are left. Plain effects are lines of kCounted, while one that
 * needs its own Begin or Undo is a subclass with a private row.
 */
#include <algorithm>
#include <cmath>

#include "battle/BattleModule.h"
#include "battle/Battlef.h"
#include "battle/effects/EffectFamilies.h"
#include "battle/effects/TimedStatus.h"
#include "foundation/Rounding.h"

// Statuses that act on a number of hits, their host's own or those that it takes.

namespace sorvane {

namespace {

// The moments of a hit in their order, and what can be changed at each.
enum class At {
    OwnAttack,     // modifiers
    OwnHit,        // damage
    HitTaken,      // damage
    DamageComing,  // damage
    DamageTaken,
    OwnDamageDone,
};
// Modifiers is set at OwnAttack only, and Damage at the other moments only. The pointer that does
// not belong to the moment stays null.
struct Hit {
    BattleFxEntries& fx;
    InstanceAttackModifiers* Modifiers = nullptr;
    DamageData* Damage = nullptr;
};

enum class Rounds { W, LessOne };  // most count the round in which they come twice

class CountedStatus;
struct CountedRow {
    const char* Name;
    int ArchTypeID;
    At Moment;
    void (CountedStatus::*Act)(const Hit&);
    Rounds Lasts = Rounds::LessOne;
};

// Lasts for W rounds and Z hits, whichever end first.
class CountedStatus : public TimedStatus {
public:
    // The row is kept by reference, so it must outlive the status; kCounted and the private rows
    // are static for that reason.
    explicit CountedStatus(const CountedRow& row) : row_(row) { actsAtOnce_ = row.Lasts == Rounds::LessOne; }

    std::string LogStatus() const override { return TimedStatus::LogStatus() + LogText("<Use Count", useCount_, ">"); }

    void OnAttackPreHit(InstanceAttackModifiers& modifiers, BattleFxEntries& fx) override {
        Use(At::OwnAttack, {.fx = fx, .Modifiers = &modifiers});
    }
    void OnAttackHit(CombatantRuntime&, DamageData& damage, BattleFxEntries& fx) override {
        Use(At::OwnHit, {.fx = fx, .Damage = &damage});
    }
    void OnAttackHitReceived(DamageData& damage, BattleFxEntries& fx) override { Use(At::HitTaken, {.fx = fx, .Damage = &damage}); }
    void OnDamageApplication(DamageData& damage, BattleFxEntries& fx) override { Use(At::DamageComing, {.fx = fx, .Damage = &damage}); }
    void OnDamageReceivedApplied(DamageData& damage, BattleFxEntries& fx) override { Use(At::DamageTaken, {.fx = fx, .Damage = &damage}); }
    void OnTargetDamageApplied(CombatantRuntime&, DamageData& damage, BattleFxEntries& fx) override {
        Use(At::OwnDamageDone, {.fx = fx, .Damage = &damage});
    }

    // The hits add up; the rounds start anew.
    void AddStackLevel(const BattleParamOverride& more, BattleFxEntries&) override {
        // A missing Z counts as 0 here. A missing W below sets the rounds to 0 and does not keep
        // the old value.
        useCount_ += AddStackLevelCount(SEValues.Z, more.Z.value_or(0));
        SEValues.W = more.W.value_or(0);
        SetRoundRemaining(RoundHalfToEven(SEValues.W));
        UpdateStatusIcon(RoundRemaining());
    }

    // ---- What they do
    void ChangeDamage(const Hit& hit) { hit.Damage->HealthDamage += hit.Damage->HealthDamage * SEValues.Y * 0.01f; }
    // Takes Y as a positive cut, where ChangeDamage takes it with its sign: Y = 30 turns 200
    // damage into 140 here, but into 260 there.
    void ReduceDamage(const Hit& hit) { hit.Damage->HealthDamage += hit.Damage->HealthDamage * SEValues.Y * -0.01f; }
    void ChangeDamageNoted(const Hit& hit) {
        NoteTriggered();
        ChangeDamage(hit);
    }
    void ChangeDamageAndMana(const Hit& hit) {
        ChangeDamageNoted(hit);
        PermaStatChangePercentage(*EffectHost, CombatStat::Mana, SEValues.Y, hit.fx);
    }
    void GainHealth(const Hit& hit) { PermaStatChange(*EffectHost, CombatStat::HealthCurrent, PartOf(hit), hit.fx); }
    // Drops the fraction of Y before use: with Y = 12.7 and 200 damage the host gains 24, not
    // 25.4.
    void GainHealthByWholePercent(const Hit& hit) {
        ChangeHealthMana(*EffectHost, hit.Damage->HealthDamage * std::floor(SEValues.Y) * 0.01f, 0, hit.fx);
    }
    void GainMana(const Hit& hit) { PermaStatChange(*EffectHost, CombatStat::ManaCurrent, PartOf(hit), hit.fx); }
    void BeSureToHit(const Hit& hit) { hit.Modifiers->LuckyAccMod += 100; }
    void BeSureToCrit(const Hit& hit) { hit.Modifiers->LuckyCritMod += 100; }
    void AttackMoreOften(const Hit& hit) {
        // Y is the chance in percent, and a Y equal to the draw still attacks. The draw is made
        // even when X rounds to 0 attacks, so it moves BattleRandom on either way.
        if (SEValues.Y < Battle().BattleRandom.Next(0, 100)) return;
        for (int left = RoundHalfToEven(SEValues.X); left > 0; --left) Battle().PerformMatrixAttack(*EffectHost, hit.fx, false);
    }
    void AttackBack(const Hit& hit) {
        NoteTriggered();
        Battle().PerformMatrixAttack(*EffectHost, hit.fx, false);
    }
    void Rebound(const Hit& hit) { Battlef::ApplyReboundDamage(PartOf(hit), *EffectHost, *hit.Damage, hit.fx); }
    // Works on the attacker's Health, not on HealthCurrent as GainHealth does, and needs a damage
    // record whose attacker is set.
    void ChangeAttackersHealth(const Hit& hit) { PermaStatChangePercentage(*hit.Damage->attacker, CombatStat::Health, SEValues.Y, hit.fx); }
    void PayWithMana(const Hit& hit) {
        // Mana covers the damage one for one as far as it goes: 30 mana against 50 damage leaves
        // 20 damage and takes all 30. The amount is fixed before either side changes, so both lose
        // the same.
        const float paid = std::min(EffectHost->ManaCurrent, hit.Damage->HealthDamage);
        hit.Damage->HealthDamage -= paid;
        PermaStatChange(*EffectHost, CombatStat::ManaCurrent, -paid, hit.fx);
    }
    void Dodge(const Hit& hit) {
        NoteTriggered();
        hit.Damage->HealthDamage = 0;
        hit.Damage->IsForceEvaded = true;
        hit.fx.Add({.BattleFxEnum = BattleFxEnum::PlayerDodge,
                    .Placement = IsHostPlayer() ? BattleFxPlacement::PlayHUD : BattleFxPlacement::OpponentSprite,
                    .StartDelay = 0.1f,
                    .EnemyDodge = !IsHostPlayer(),
                    .PlayerDodge = IsHostPlayer()});
    }

protected:
    void Begin(BattleFxEntries& fx) override {
        TimedStatus::Begin(fx);
        // Halves go to the even number, so a Z of 2.5 gives 2 uses and 3.5 gives 4.
        useCount_ = RoundHalfToEven(SEValues.Z);
    }

    int useCount_ = 0;

private:
    // With 2 uses, the first matching hit acts and leaves 1, the second acts, leaves 0 and removes
    // the status. A status that starts with 0 uses is removed by its first matching hit without
    // acting. If an attack made by the last use comes back at the same moment, the inner call
    // removes the status and the outer one calls RemoveEffect again, so the object must still
    // exist by then.
    void Use(At moment, const Hit& hit) {
        if (row_.Moment != moment) return;
        // Spent first: an attack that the status makes comes back here.
        if (useCount_-- > 0) (this->*row_.Act)(hit);
        if (useCount_ <= 0) RemoveEffect(hit.fx);
    }
    float PartOf(const Hit& hit) const { return hit.Damage->HealthDamage * SEValues.Y * 0.01f; }

    const CountedRow& row_;
};

// An Act must fit its Moment: those that change Modifiers belong to OwnAttack, and those that read
// Damage to any other moment. A wrong pair would follow a null pointer.
constexpr CountedRow kCounted[] = {
    {"SS0002", 2, At::HitTaken, &CountedStatus::ChangeDamage, Rounds::W},
    {"SS0201", 201, At::OwnDamageDone, &CountedStatus::GainHealth},
    {"SS0202", 202, At::OwnDamageDone, &CountedStatus::GainMana},
    {"SS0203", 203, At::OwnAttack, &CountedStatus::BeSureToHit},
    {"SS0204", 204, At::OwnAttack, &CountedStatus::BeSureToCrit},
    {"SS0205", 205, At::OwnHit, &CountedStatus::ChangeDamage},
    {"SS0206", 206, At::OwnAttack, &CountedStatus::AttackMoreOften},
    {"SS0208", 208, At::DamageTaken, &CountedStatus::GainMana},
    {"SS0209", 209, At::DamageComing, &CountedStatus::PayWithMana},
    {"SS0210", 210, At::HitTaken, &CountedStatus::ChangeDamageAndMana},
    {"SS0211", 211, At::DamageTaken, &CountedStatus::Rebound},
    {"SS0212", 212, At::DamageTaken, &CountedStatus::AttackBack},
    {"SS0213", 213, At::DamageTaken, &CountedStatus::ChangeAttackersHealth},
    {"SS0215", 215, At::HitTaken, &CountedStatus::ChangeDamageNoted},
    {"SS0218", 218, At::HitTaken, &CountedStatus::Dodge},
};

// Heals its host by the damage it does. Fractions of Y and Z do not count.
class SS0003 : public CountedStatus {
public:
    SS0003() : CountedStatus(kRow) {}

private:
    static constexpr CountedRow kRow = {"SS0003", 3, At::OwnDamageDone, &CountedStatus::GainHealthByWholePercent, Rounds::W};

    void Begin(BattleFxEntries& fx) override {
        CountedStatus::Begin(fx);
        // Replaces the rounded count that the base has just set, so it must come after the base
        // call: a Z of 2.7 gives 3 there and 2 here.
        useCount_ = FloorToInt(SEValues.Z);
    }
};

// Its host is hurt less and cannot evade.
class SS0214 : public CountedStatus {
public:
    SS0214() : CountedStatus(kRow) {}

private:
    static constexpr CountedRow kRow = {"SS0214", 214, At::HitTaken, &CountedStatus::ReduceDamage};

    void Begin(BattleFxEntries& fx) override {
        CountedStatus::Begin(fx);
        // The status enters itself as the key, so Undo lifts its own ban and leaves those of other
        // statuses in place.
        EffectHost->DisableEvasion.push_back(this);
    }
    void Undo(BattleFxEntries&) override { std::erase(EffectHost->DisableEvasion, this); }
};

}  // namespace

std::unique_ptr<StatusEffectRuntime> MakeCountedStatus(int archTypeID) {
    // Archetypes 3 and 214 have no line in kCounted, so without these two checks they would yield
    // null.
    if (archTypeID == 3) return std::make_unique<SS0003>();
    if (archTypeID == 214) return std::make_unique<SS0214>();
    return MakeFromRow<CountedStatus>(kCounted, archTypeID);
}

}  // namespace sorvane
