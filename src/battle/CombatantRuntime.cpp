/*
 * Holds one fighter's numbers and passes the events of a battle on to the effects it carries.
 * Changes arrive through StatDelta, which moves current values and never a base or a maximum;
 * GetStat reads them back with the caps applied, and GetStatBase gives the value to compare them
 * with. The event methods walk BattleStatus and hand on the caller's own damage or modifier
 * object, so what one effect changes is what the next one finds. Ban lists are only read here:
 * whoever fills or empties InnerStrengthBan has to call RefreshInnerStrengthBan afterwards.
 */
#include "battle/CombatantRuntime.h"

#include "battle/BattleModule.h"
#include "battle/EffectWalk.h"
#include "battle/effects/StatusEffectRuntime.h"
#include "battle/strikes/SpecialStrikeRuntime.h"
#include "battle/techniques/FTRuntime.h"
#include "foundation/Rounding.h"
#include "model/GameValues.h"

namespace sorvane {

// Both are defined here because the header only declares the strike, technique and effect classes,
// and a unique_ptr needs the complete type to delete what it owns.
CombatantRuntime::CombatantRuntime() = default;
CombatantRuntime::~CombatantRuntime() = default;

// Rounds down first: 0.9 becomes 0 and counts as dead, 1.0 is alive, although GetStat still
// reports the 0.9.
bool CombatantRuntime::IsDead() const { return FloorToInt(HealthCurrent) <= 0; }

// A fighter without a battle always writes its notes; the test for null also has to come first,
// before Battle is used.
bool CombatantRuntime::IsNoted() const { return !Battle || Battle->IsNoted(); }

void CombatantRuntime::SetEntryMatrixCount(int value) {
    // The flag decides and not the number, so a first value of 0 is kept as well and later calls
    // change nothing.
    if (HasEnteredStage) return;
    StageEntryMatrixCount = value;
    HasEnteredStage = true;
}

// trueValue lifts only the limits applied through capped and those of current accuracy and
// evasion. Current health and mana never read below 0, the two base defences stay limited, and a
// ban on evasion still sets LuckyEvasion to 0.
float CombatantRuntime::GetStat(CombatStat statType, bool trueValue) const {
    auto limited = [](float value, int low, int high) { return Clamp(value, static_cast<float>(low), static_cast<float>(high)); };
    auto capped = [=](float value, int low, int high) { return trueValue ? value : limited(value, low, high); };
    auto atLeast0 = [](float value) { return value < 0 ? 0 : value; };
    switch (statType) {
        case CombatStat::Health: return HealthMax;
        case CombatStat::HealthCurrent: return atLeast0(HealthCurrent);
        case CombatStat::Mana: return ManaMax;
        case CombatStat::ManaCurrent: return atLeast0(ManaCurrent);
        case CombatStat::DamageReductionBase: return DamageReductionBase;
        case CombatStat::DamageReductionCurrent:
            return capped(DamageReductionCurrent, GameValues::DamageReductionMin, GameValues::DamageReductionMax);
        case CombatStat::AttackBase: return AttackBase;
        case CombatStat::AttackCurrent: return capped(AttackCurrent, GameValues::AttackCurrentMin, GameValues::AttackCurrentMax);
        case CombatStat::AccuracyBase: return AccuracyBase;
        case CombatStat::AccuracyCurrent: return trueValue ? AccuracyCurrent : atLeast0(AccuracyCurrent);
        case CombatStat::EvasionBase: return EvasionBase;
        // The bare value is chosen before the ban is looked at. An EvasionCurrent of 30 under a
        // ban gives 30 with trueValue and 0 without; one of -5 without a ban gives -5 and 0.
        case CombatStat::EvasionCurrent: return trueValue ? EvasionCurrent : IsEvasionDisabled() ? 0 : atLeast0(EvasionCurrent);
        case CombatStat::CritDamageModBase: return CritDamageModBase;
        case CombatStat::CritDamageModCurrent:
            return capped(CritDamageModCurrent, GameValues::CritDamageModCurrentMin, GameValues::CritDamageModCurrentMax);
        // Both give the base: the current initiative only decides who moves first.
        case CombatStat::Initiative:
        case CombatStat::InitiativeCurrent: return InitiativeBase;
        case CombatStat::MeleeDefenceBase: return limited(MeleeDefenceBase, GameValues::MeleeDefenceMin, GameValues::MeleeDefenceMax);
        case CombatStat::MeleeDefenceCurrent: return capped(MeleeDefenceCurrent, GameValues::MeleeDefenceMin, GameValues::MeleeDefenceMax);
        case CombatStat::WeaponDefenceBase: return limited(WeaponDefenceBase, GameValues::WeaponDefenceMin, GameValues::WeaponDefenceMax);
        case CombatStat::WeaponDefenceCurrent:
            return capped(WeaponDefenceCurrent, GameValues::WeaponDefenceMin, GameValues::WeaponDefenceMax);
        case CombatStat::LuckyAccuracy: return LuckyAccuracy;
        case CombatStat::LuckyEvasion: return IsEvasionDisabled() ? 0 : LuckyEvasion;
        case CombatStat::LuckyCritRate: return LuckyCritRate;
        case CombatStat::Strength: return StrengthCurrent;
        case CombatStat::Constitution: return ConstitutionCurrent;
        case CombatStat::Dexerity: return DexerityCurrent;
        case CombatStat::Insight: return InsightCurrent;
        case CombatStat::Fortune: return FortuneCurrent;
        // Computed on each call, so it can't drift from the health itself: 350 of 500 gives a loss
        // of 150.
        case CombatStat::HealthLossCurrent: return HealthMax - HealthCurrent;
        case CombatStat::ManaLossCurrent: return ManaMax - ManaCurrent;
        default: Note(LogLevel::Info, "Undefined Stat request: ", statType); return 0;
    }
}

// The name of a base and that of its current value lead to the same field, and health and mana
// give their maximum. Nothing is capped, so a base defence can differ from what GetStat returns
// for it. The five attributes come from the unchanged fields, while GetStat reads their current
// ones.
float CombatantRuntime::GetStatBase(CombatStat inputStat) const {
    switch (inputStat) {
        case CombatStat::Health:
        case CombatStat::HealthCurrent: return HealthMax;
        case CombatStat::Mana:
        case CombatStat::ManaCurrent: return ManaMax;
        case CombatStat::DamageReductionBase:
        case CombatStat::DamageReductionCurrent: return DamageReductionBase;
        case CombatStat::AttackBase:
        case CombatStat::AttackCurrent: return AttackBase;
        case CombatStat::AccuracyBase:
        case CombatStat::AccuracyCurrent: return AccuracyBase;
        case CombatStat::EvasionBase:
        case CombatStat::EvasionCurrent: return EvasionBase;
        case CombatStat::CritDamageModBase:
        case CombatStat::CritDamageModCurrent: return CritDamageModBase;
        case CombatStat::Initiative:
        case CombatStat::InitiativeCurrent: return InitiativeBase;
        case CombatStat::MeleeDefenceBase:
        case CombatStat::MeleeDefenceCurrent: return MeleeDefenceBase;
        case CombatStat::WeaponDefenceBase:
        case CombatStat::WeaponDefenceCurrent: return WeaponDefenceBase;
        case CombatStat::Strength: return Strength;
        case CombatStat::Constitution: return Constitution;
        case CombatStat::Dexerity: return Dexerity;
        case CombatStat::Insight: return Insight;
        case CombatStat::Fortune: return Fortune;
        // A loss has no base of its own, so this equals the answer of GetStat.
        case CombatStat::HealthLossCurrent: return HealthMax - HealthCurrent;
        case CombatStat::ManaLossCurrent: return ManaMax - ManaCurrent;
        // The lucky values end here as they have no separate base. GetStat supplies them, with its
        // rule that banned evasion makes LuckyEvasion 0.
        default: Note(LogLevel::Info, "Invalid stat base type ", inputStat); return GetStat(inputStat);
    }
}

// The name of a base value changes the current one too, so the base remains as a reference. Apart
// from health and mana, the result is the bare sum and may lie beyond the caps that GetStat would
// apply.
float CombatantRuntime::StatDelta(CombatStat statType, float value) {
    switch (statType) {
        case CombatStat::None: return 0;
        case CombatStat::Health:
        case CombatStat::HealthCurrent:
            // The whole change counts, also the part beyond the limits.
            if (value < 0) DamageReceived += value;
            if (value > 0) DamageHealed += value;
            // With 30 health, a value of -50 leaves 0 health but lowers DamageReceived by 50; with
            // 90 of 100, a value of 20 leaves 100 and adds 20 to DamageHealed.
            HealthCurrent = Clamp(HealthCurrent + value, 0.0f, HealthMax);
            // Comes after the new value is stored, so that effects which look at the health see
            // it. The return below reads the field again and therefore includes whatever they
            // changed in reply.
            if (Battle) Battle->OnHPMPChangeStatusEvent();
            return HealthCurrent;
        case CombatStat::Mana:
        case CombatStat::ManaCurrent:
            ManaCurrent = Clamp(ManaCurrent + value, 0.0f, ManaMax);
            if (Battle) Battle->OnHPMPChangeStatusEvent();
            return ManaCurrent;
        case CombatStat::DamageReductionBase:
        // Left unclamped so that an effect can take back what it gave. With a cap of, say, 75,
        // going from 60 up by 30 is stored as 90 and read as 75, and taking 30 away gives 60
        // again; a clamped store would end at 45.
        case CombatStat::DamageReductionCurrent: return DamageReductionCurrent += value;
        case CombatStat::AttackBase:
        case CombatStat::AttackCurrent: return AttackCurrent += value;
        case CombatStat::AccuracyBase:
        case CombatStat::AccuracyCurrent: return AccuracyCurrent += value;
        case CombatStat::EvasionBase:
        case CombatStat::EvasionCurrent: return EvasionCurrent += value;
        case CombatStat::CritDamageModBase:
        case CombatStat::CritDamageModCurrent: return CritDamageModCurrent += value;
        case CombatStat::Initiative:
        // GetStat won't show this change, as it answers with InitiativeBase; read the field for
        // the order of moves.
        case CombatStat::InitiativeCurrent: return InitiativeCurrent += value;
        case CombatStat::MeleeDefenceBase:
        case CombatStat::MeleeDefenceCurrent: return MeleeDefenceCurrent += value;
        case CombatStat::WeaponDefenceBase:
        case CombatStat::WeaponDefenceCurrent: return WeaponDefenceCurrent += value;
        case CombatStat::LuckyCritRate: return LuckyCritRate += value;
        case CombatStat::Strength: return StrengthCurrent += value;
        case CombatStat::Constitution: return ConstitutionCurrent += value;
        case CombatStat::Dexerity: return DexerityCurrent += value;
        case CombatStat::Insight: return InsightCurrent += value;
        case CombatStat::Fortune: return FortuneCurrent += value;
        // A stat without a case keeps its value and the caller gets 0. A change of 0 does no harm
        // and isn't noted.
        default:
            if (value != 0) Note(LogLevel::Info, "Undefined Stat Change: ", statType, " (ValueDelta: ", value, ")");
            return 0;
    }
}

// All effects share this one object, so their modifiers add up or replace each other in the order
// of the walk.
void CombatantRuntime::OnAttackPreHit(InstanceAttackModifiers& modifiers, BattleFxEntries& fx) {
    TellLatestFirst(BattleStatus, [&](auto& effect) { effect.OnAttackPreHit(modifiers, fx); });
}
void CombatantRuntime::OnAttackEvadeByTarget(BattleFxEntries& fx) {
    TellLatestFirst(BattleStatus, [&](auto& effect) { effect.OnAttackEvadeByTarget(fx); });
}
void CombatantRuntime::OnEvasionSuccess(BattleFxEntries& fx) {
    TellLatestFirst(BattleStatus, [&](auto& effect) { effect.OnEvasionSuccess(fx); });
}
// An effect that sets IsForceEvaded doesn't stop the walk: those after it still hear of the hit
// and can read the flag.
void CombatantRuntime::OnAttackHit(CombatantRuntime& target, DamageData& damage, BattleFxEntries& fx) {
    TellLatestFirst(BattleStatus, [&](auto& effect) { effect.OnAttackHit(target, damage, fx); });
}
void CombatantRuntime::OnCritHitAgainstTarget(CombatantRuntime& target, DamageData& damage, BattleFxEntries& fx) {
    TellLatestFirst(BattleStatus, [&](auto& effect) { effect.OnCritHitAgainstTarget(target, damage, fx); });
}
// Called on the fighter who was hit, with the attacker as the other side; OnCritHitAgainstTarget
// is the counterpart called on the one who struck.
void CombatantRuntime::OnCritHitAgainstHost(CombatantRuntime& attacker, DamageData& damage, BattleFxEntries& fx) {
    TellLatestFirst(BattleStatus, [&](auto& effect) { effect.OnCritHitAgainstHost(attacker, damage, fx); });
}
void CombatantRuntime::OnAttackHitReceived(DamageData& damage, BattleFxEntries& fx) {
    TellLatestFirst(BattleStatus, [&](auto& effect) { effect.OnAttackHitReceived(damage, fx); });
}
void CombatantRuntime::OnDamageApplication(DamageData& damage, BattleFxEntries& fx) {
    TellLatestFirst(BattleStatus, [&](auto& effect) { effect.OnDamageApplication(damage, fx); });
}
// HealthCurrent is read anew for each effect, so if one of them changes the health, the next is
// given the changed value.
void CombatantRuntime::OnLethalDamage(float healthDelta) {
    TellLatestFirst(BattleStatus, [&](auto& effect) { effect.OnLethalDamage(HealthCurrent, healthDelta); });
}
void CombatantRuntime::OnDamageReceivedApplied(DamageData& damage, BattleFxEntries& fx) {
    TellLatestFirst(BattleStatus, [&](auto& effect) { effect.OnDamageReceivedApplied(damage, fx); });
}
void CombatantRuntime::OnTargetDamageApplied(CombatantRuntime& target, DamageData& damage, BattleFxEntries& fx) {
    TellLatestFirst(BattleStatus, [&](auto& effect) { effect.OnTargetDamageApplied(target, damage, fx); });
}
void CombatantRuntime::OnSelfMatrixMove(MatrixEffect matrixEffect, CombatantRuntime& opponent, BattleFxEntries& fx) {
    TellLatestFirst(BattleStatus, [&](auto& effect) { effect.OnSelfMatrixMove(matrixEffect, opponent, fx); });
}
void CombatantRuntime::OnOpponentMatrixMove(MatrixEffect matrixEffect, CombatantRuntime& opponent, BattleFxEntries& fx) {
    TellLatestFirst(BattleStatus, [&](auto& effect) { effect.OnOpponentMatrixMove(matrixEffect, opponent, fx); });
}

void CombatantRuntime::OnEffectHostDeath(BattleFxEntries& fx) {
    // The inner strength comes last: a ban that ends with its host would otherwise switch it on again.
    TellLatestFirst(BattleStatus, [&](auto& effect) {
        // An effect may drop out of BattleStatus here while the walk goes on. Its object lives on
        // in OwnedEffects, so the pointers copied for the walk stay valid.
        if (!effect.IsInnerStrength) effect.ForceEffectRemoval(fx);
    });
    // A second walk with a new copy of the list. The inner strength is told of the death instead
    // of being removed by force.
    TellLatestFirst(BattleStatus, [&](auto& effect) {
        if (effect.IsInnerStrength) effect.OnEffectHostDeath(fx);
    });
}

void CombatantRuntime::RefreshInnerStrengthBan(BattleFxEntries& fx) {
    if (!InnerStrength) return;
    // Only whether the list is empty counts. When one of two bans ends, the inner strength is told
    // again that it is nullified; it resumes once the last has gone.
    if (HasInnerStrengthBan())
        InnerStrength->OnInnerStrengthNullified(fx);
    else
        InnerStrength->OnInnerStrengthResume(fx);
}

}  // namespace sorvane
