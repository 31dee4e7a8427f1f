/*
 * Resolves single attacks between two combatants: rolls for hit and critical, adds up the damage,
 * and applies changes of health and mana. For a special strike, ProcessSStrikeFTMod lets the
 * techniques work on the modifiers, PerformAttack rolls and computes, and ApplyHealthManaChange
 * with PostHitEvents must follow in that order, because the latter reads the health left. The
 * functions keep no state of their own; they work on the combatants, the battle's random stream
 * and a list of effects that is passed along and filled on the way.
 */
#include "battle/Battlef.h"

#include <algorithm>
#include <cmath>

#include "battle/AttackLooks.h"
#include "battle/BattleModule.h"
#include "battle/BattlePresentation.h"
#include "battle/techniques/FTRuntime.h"
#include "foundation/Rounding.h"
#include "model/GameValues.h"

namespace sorvane::Battlef {

// Runs the basic check first, then lets luck overrule it in both directions. On NonCrit attacks
// critHit can still come back true from the basic check; PerformAttack disregards it there.
HitEvadeType IsAttackEvaded(DamageType damageType, CombatantRuntime& attacker, CombatantRuntime& hitTarget, bool& critHit,
                            const InstanceAttackModifiers& instanceAttackMod) {
    BattleModule& battle = *attacker.Battle;
    critHit = false;
    if (damageType == DamageType::Fixed) return HitEvadeType::RegularHit;

    const bool isRegularHit = CanHitRegularCheck(attacker, hitTarget, attacker.GetStat(CombatStat::AccuracyCurrent),
                                                 hitTarget.GetStat(CombatStat::EvasionCurrent), critHit);
    // The lucky critical is a second chance, rolled only when the basic check gave none, so the
    // number of draws depends on the earlier result.
    if (damageType != DamageType::NonCrit && !critHit) {
        const int roll = battle.BattleRandom.Next(0, 100);
        const float chance = attacker.LuckyCritRate + instanceAttackMod.LuckyCritMod;
        critHit = chance > roll;
        battle.LogBattle("[ATK", attacker.DisplayName, ">>TGT", hitTarget.DisplayName, "] 幸暴 ", critHit, " [", chance, " vs roll ", roll,
                         "]");
    }

    auto log = [&](HitEvadeType result, float chance, int roll) {
        battle.LogBattle("[ATK", attacker.DisplayName, ">>TGT", hitTarget.DisplayName, "] ", result, " [", chance, " vs roll ", roll, "]");
        return result;
    };
    const float accuracy = attacker.LuckyAccuracy + instanceAttackMod.LuckyAccMod;
    const int hitRoll = battle.BattleRandom.Next(0, 100);
    // The lucky hit and lucky evasion chances are the same difference with opposite signs, so at
    // most one is above 0. Accuracy 10 against evasion 25 gives -15 here, which no roll can lose
    // to, and 15 below.
    const float hitChance = accuracy - hitTarget.GetStat(CombatStat::LuckyEvasion);
    if (hitChance > hitRoll) return log(HitEvadeType::LuckyHit, hitChance, hitRoll);
    if (isRegularHit) return HitEvadeType::RegularHit;

    // Reached only after both ways to hit have failed. The roll merely decides which kind of miss
    // is reported, but it still moves the stream on for later draws.
    const int evadeRoll = battle.BattleRandom.Next(0, 100);
    const float evadeChance = hitTarget.GetStat(CombatStat::LuckyEvasion) - accuracy;
    if (evadeChance > evadeRoll) return log(HitEvadeType::LuckyEvade, evadeChance, evadeRoll);
    return HitEvadeType::RegularEvade;
}

bool CanHitRegularCheck(CombatantRuntime& attacker, CombatantRuntime& hitTarget, float attackerAccuracy, float targetEvasion,
                        bool& canCrit) {
    BattleModule& battle = *attacker.Battle;
    using GameValues::EvaAccBaseValue;
    // Accuracy as a percentage of evasion, both raised by the base value. With a base of 50,
    // accuracy 70 against evasion 30 gives 120 / 80 * 100 = 150: the hit chance is capped at 100
    // and the surplus of 50 becomes the critical chance. A divisor of 0 or below counts as 200,
    // the full chance of both.
    const float ratio =
        targetEvasion + EvaAccBaseValue <= 0 ? 200 : (attackerAccuracy + EvaAccBaseValue) / (targetEvasion + EvaAccBaseValue) * 100;
    const float hitChance = Clamp(ratio, 0.0f, 100.0f);
    const float critChance = Clamp(ratio - 100, 0.0f, 100.0f);
    const int hitRoll = battle.BattleRandom.Next(0, 100);
    // Drawn even when the critical chance is 0, so that this check takes the same two draws
    // whatever the stats are.
    const int critRoll = battle.BattleRandom.Next(0, 100);
    canCrit = critChance > critRoll;
    battle.LogBattle("[", attacker.DisplayName, "]命中", attackerAccuracy, "[+50] vs [", hitTarget.DisplayName, "]閃避", targetEvasion,
                     "[+50] 比率", OneDecimal{ratio}, " >> 修正", hitChance, " Roll: ", hitRoll, " [基本命中 ", hitChance >= hitRoll, "]");
    if (canCrit) battle.LogBattle("[", attacker.DisplayName, "]基本暴擊率", OneDecimal{critChance}, " vs roll ", critRoll, " ", canCrit);
    return hitChance > hitRoll;
}

// The strike's own effect goes into the list before the roll, so it is queued for a miss as well.
// Both exits queue the list themselves; the caller must not queue it again.
std::optional<DamageData> PerformAttack(CombatantRuntime& attacker, CombatantRuntime& target, const StrikeHit& hit,
                                        const InstanceAttackModifiers& instanceAttackMod) {
    BattleModule& battle = *attacker.Battle;
    BattleFxEntries fx = battle.NewFxEntries();
    fx.Add({.BattleFxEnum = hit.Fx,
            .BattleSFX = GetCombatStyleSFX(hit.Animation),
            .Placement = target.IsPlayerFaction ? BattleFxPlacement::PlayHUD : BattleFxPlacement::OpponentSprite,
            .StartDelay = hit.StartDelay});

    bool isCrit = false;
    const HitEvadeType outcome = IsAttackEvaded(hit.Type, attacker, target, isCrit, instanceAttackMod);
    if (outcome == HitEvadeType::RegularEvade || outcome == HitEvadeType::LuckyEvade) {
        battle.LogBattle(target.DisplayName, " ", outcome, " ", attacker.DisplayName, " 的 ", hit.Source.empty() ? "不明攻擊" : hit.Source);
        if (!target.IsPlayerFaction)
            battle.Presentation().AddBattleChatEvent(target, BattleChatterData::BattleChatterType::EvadeAttack, false);
        AttackEvadedEvents(attacker, target, fx);
        battle.QueueFx(fx);
        return std::nullopt;
    }

    DamageData data{.target = &target, .attacker = &attacker, .DamageType = hit.Type};
    const bool isStrike = hit.Type == DamageType::SStrike || hit.Type == DamageType::IgnoreDefence || hit.Type == DamageType::NonCrit;
    const float base = hit.DamageBase;
    const float universal = instanceAttackMod.UniversalDamageMod * base;
    // The technique bonus builds on the universal one. Base 100 with modifiers 0.2 and 0.5 gives
    // 20, then 120 * 0.5 = 60, 180 in all.
    const float technique = isStrike ? (base + universal) * instanceAttackMod.FTDamageMod : 0;
    float damage = base + universal + technique;

    float crit = 0;
    if (isCrit && hit.Type != DamageType::Fixed && hit.Type != DamageType::NonCrit) {
        // The stat is the whole critical damage in percent, and only the part above 100 is added:
        // 150 gives a factor of 0.5, so 180 damage gains 90.
        const float factor = attacker.GetStat(CombatStat::CritDamageModCurrent) * 0.01f - 1;
        crit = damage * factor;
        // Set only here, so OnHitEvents runs the critical callbacks just for hits whose damage was
        // really raised.
        data.IsCritHit = true;
        attacker.Note(LogLevel::Info, "[", attacker.DisplayName, " SS.Crit 1 - ", factor, " *  ", damage, " = ", crit);
    }
    float defence = 0;
    // Defence is a flat amount taken off after the critical, which therefore does not multiply it.
    // IgnoreDefence strikes skip it, and so does a style that is neither melee nor weapon.
    if (hit.Type == DamageType::SStrike || hit.Type == DamageType::NonCrit) {
        if (IsMelee(hit.Style)) defence = -target.GetStat(CombatStat::MeleeDefenceCurrent);
        if (IsWeapon(hit.Style)) defence = -target.GetStat(CombatStat::WeaponDefenceCurrent);
    }
    // A style without an entry yields null and no bonus. The talent percentage applies to what
    // defence has left: (180 + 90 - 30) * 10% = 24.
    const int* talentBonus = Find(attacker.TalentBonus, hit.Style);
    const float talent = talentBonus ? (damage + crit + defence) * *talentBonus * 0.01f : 0;
    damage = damage + crit + defence + talent;
    // Reduction comes last and works on the full sum: 264 at 20% loses 52.8 and leaves 211.2.
    // Fixed damage is spared.
    const float reduction =
        isStrike || hit.Type == DamageType::MatrixAttack ? GetDamageReductionMod(damage, target, instanceAttackMod.Penetration) : 0;
    // Defence can exceed the damage; the floor of 0 keeps such a hit from turning into healing.
    data.HealthDamage = std::max(0.0f, damage + reduction);
    battle.LogBattle(hit.Source, "最終傷害: ", data.HealthDamage, " = [基礎 ", base, "] + [綜合 ", universal,
                     "] + [專精 (Mod:", instanceAttackMod.FTDamageMod, ") ", technique, "] + [暴擊 ", crit, "] +[天賦 ", talent,
                     "] + [防禦 ", defence, "] + [減傷 ", reduction, "]");

    // The listeners run before the return, so the caller gets the data as they leave it.
    OnHitEvents(hit.Style, attacker, target, data, fx);
    battle.QueueFx(fx);
    return data;
}

// Each technique is called whatever its own style and is given the style of the hit, whereas
// PostHitEvents picks the matching ones itself. The target hears last, after the attacker's side
// has had its turn with the damage.
void OnHitEvents(CombatStyle combatStyle, CombatantRuntime& attacker, CombatantRuntime& target, DamageData& damage, BattleFxEntries& fx) {
    if (combatStyle != CombatStyle::None)
        for (const auto& technique : attacker.FoundationTechs) technique->OnHitEvent(combatStyle, damage, fx);
    attacker.OnAttackHit(target, damage, fx);
    if (damage.IsCritHit) {
        attacker.OnCritHitAgainstTarget(target, damage, fx);
        target.OnCritHitAgainstHost(attacker, damage, fx);
    }
    target.OnAttackHitReceived(damage, fx);
    target.OnDamageApplication(damage, fx);
}

void PostHitEvents(CombatStyle combatStyle, CombatantRuntime& attacker, CombatantRuntime& target, DamageData& damage, BattleFxEntries& fx) {
    for (const auto& technique : attacker.FoundationTechs)
        if (technique->CombatStyle == combatStyle) technique->PostHitEvent(attacker, target, fx);
    // Needs the health after the damage: a target brought to 0 no longer reacts, while the
    // attacker is told either way.
    if (target.HealthCurrent > 0) target.OnDamageReceivedApplied(damage, fx);
    attacker.OnTargetDamageApplied(target, damage, fx);
}

// The dodge is shown on the side of the target, which is worked out from the attacker's side.
void AttackEvadedEvents(CombatantRuntime& attacker, CombatantRuntime& target, BattleFxEntries& fx) {
    fx.Add({.BattleFxEnum = BattleFxEnum::PlayerDodge,
            .Placement = attacker.IsPlayerFaction ? BattleFxPlacement::OpponentSprite : BattleFxPlacement::PlayHUD,
            .StartDelay = 0.3f,
            .EnemyDodge = attacker.IsPlayerFaction,
            .PlayerDodge = !attacker.IsPlayerFaction});
    attacker.OnAttackEvadeByTarget(fx);
    target.OnEvasionSuccess(fx);
}

BattleFxEntry ApplyHealthManaChange(CombatantRuntime* actor, CombatantRuntime& target, float healthDelta, float manaDelta,
                                    DamageType damageType, BattleFxEntry entry, float delay) {
    float change = healthDelta;
    if (healthDelta < 0) {
        // Called for every loss, not just a deadly one, and before InvincibleState is read, so a
        // state set during the call already counts.
        target.OnLethalDamage(healthDelta);
        if (target.InvincibleState) {
            // Leaves at least 1 health: with 30 health, a loss of 50 becomes 29.
            change = -std::min(target.HealthCurrent - 1, std::abs(healthDelta));
            target.Note(LogLevel::Info, target.DisplayName, " Invincible status damage reduction!");
        }
    }
    target.StatDelta(CombatStat::HealthCurrent, change);
    target.StatDelta(CombatStat::ManaCurrent, manaDelta);
    // The total runs downwards, as losses are added with their negative sign. Except for
    // invincible targets, the loss is not cut to the health that was left: 50 damage against 20
    // health adds -50.
    if (actor && change < 0) actor->DamageInflicted += change;

    // Replaces any delay the given entry had; a caller who wants to keep it must pass it as delay.
    entry.StartDelay = delay;
    // The first match wins: healing goes before mana, and a health loss keeps the given type only
    // if mana does not change.
    entry.DamageType = healthDelta > 0 ? DamageType::HPRecovery
                       : manaDelta > 0 ? DamageType::ManaRecovery
                       : manaDelta < 0 ? DamageType::ManaChange
                                       : damageType;
    // The change itself has been made by now; only the values for the bars depend on being on
    // stage. They are read after the change, so the entry holds the state as of this step.
    if (!target.Battle || !target.Battle->IsOnStage(target))
        target.Note(LogLevel::Error, "Unknown target ", true);
    else if (target.IsPlayerFaction)
        entry.PlayerHPMP = target.CurrentHPMP();
    else
        entry.OpponentHPMP = target.CurrentHPMP();
    return entry;
}

BattleFxEntry StatChangePercentage(CombatantRuntime& actor, CombatantRuntime& target, CombatStat targetStat, float changePercentage,
                                   DamageType damageType, BattleFxEntry entry) {
    // The sign of the percentage gives the direction: -25 on a base of 400 is a change of -100.
    const float value = target.GetStatBase(targetStat) * changePercentage * 0.01f;
    switch (targetStat) {
        case CombatStat::Health:
        case CombatStat::HealthCurrent: return ApplyHealthManaChange(&actor, target, value, 0, damageType, std::move(entry));
        case CombatStat::Mana:
        case CombatStat::ManaCurrent: return ApplyHealthManaChange(&actor, target, 0, value, damageType, std::move(entry));
        default: target.StatDelta(targetStat, value); return entry;
    }
}

void ApplyManaExpenditure(CombatantRuntime& attacker, float manaCostBase, const InstanceAttackModifiers& instanceAttackMod,
                          BattleFxEntries& fx) {
    // The modifier is a fraction of the base cost: 40 with -0.25 takes 30. The mana left is not
    // looked at here.
    attacker.StatDelta(CombatStat::ManaCurrent, -(manaCostBase + instanceAttackMod.ManaCostMod * manaCostBase));
    BattleFxEntry entry{.DamageType = DamageType::HideNumberPopup};
    (attacker.IsPlayerFaction ? entry.PlayerHPMP : entry.OpponentHPMP) = attacker.CurrentHPMP();
    fx.Add(std::move(entry));
}

// The roles are swapped: the rebounder is credited, and the first attacker's own damage reduction
// applies, without penetration. The damage must therefore carry an attacker. A rebound of 20 with
// critical damage 150 becomes 30, and 10% reduction leaves 27.
void ApplyReboundDamage(float damageRebound, CombatantRuntime& rebounder, const DamageData& damage, BattleFxEntries& fx) {
    const int roll = rebounder.Battle->BattleRandom.Next(0, 100);
    // Here the crit rate wins a tie, and the crit damage has no caps.
    if (rebounder.LuckyCritRate >= roll) damageRebound = rebounder.CritDamageModCurrent * damageRebound * 0.01f;
    const float reduction = GetDamageReductionMod(damageRebound, *damage.attacker, 0);
    fx.Add(ApplyHealthManaChange(&rebounder, *damage.attacker, -(damageRebound + reduction), 0, damage.TextType()));
}

float GetDamageReductionMod(float healthDamage, const CombatantRuntime& target, float penetration) {
    // Penetration takes percentage points off the reduction: 25 against 5 leaves 0.2, so 200
    // damage yields -40. Surplus penetration stops at 0 and adds no damage.
    const float factor = std::max(0.0f, target.GetStat(CombatStat::DamageReductionCurrent) - penetration) * 0.01f;
    const float result = -(factor * healthDamage);
    target.Note(LogLevel::Info, "[", target.DisplayName, " 減傷 ", factor, "] ", result);
    return result;
}

float SStrikeManaCostMod(const CombatantRuntime& attacker, CombatStyle combatStyle) {
    float sum = 0;
    for (const auto& technique : attacker.FoundationTechs) {
        if (technique->CombatStyle != combatStyle) continue;
        // Modifiers add up rather than multiply: -0.1 and -0.15 give -0.25. Without a matching
        // technique the result is 0. The log shows the running sum.
        sum += technique->ManaCostMod;
        attacker.Note(LogLevel::Info, "[", attacker.DisplayName, "] FT<", technique->FTName, "> ManaMod ", sum);
    }
    return sum;
}

void ProcessSStrikeFTMod(CombatantRuntime& attacker, CombatStyle combatStyle, InstanceAttackModifiers& modifiers, BattleFxEntries& fx) {
    attacker.Note(LogLevel::Info, "[", attacker.DisplayName, "] FT ", static_cast<int>(attacker.FoundationTechs.size()), " match <",
                  combatStyle, ">");
    for (const auto& technique : attacker.FoundationTechs) {
        attacker.Note(LogLevel::Info, "[", attacker.DisplayName, "]  ", technique->FTName, "  <", technique->CombatStyle, ">");
        // Matching techniques share one set of modifiers, so each finds what those before it in
        // the list have left.
        if (technique->CombatStyle == combatStyle) technique->PreHitEvent(attacker, modifiers, fx);
    }
}

bool ThresholdCheckDropBelow(float valueMax, float valueStart, float valueDelta, float valueThreshold) {
    if (valueMax <= 0) {
        LogInfo("Low Health Check erro: Invalid value max 0.");
        return false;
    }
    // The start value is the one before the change. Both ends are inclusive: with maximum 200 and
    // threshold 0.3, going from 80 to 50 (0.4 to 0.25) counts, and so does landing on or starting
    // from exactly 60.
    return valueThreshold <= valueStart / valueMax && valueThreshold >= (valueStart + valueDelta) / valueMax;
}

bool ThresholdCheckRaiseAbove(float valueMax, float valueStart, float valueDelta, float valueThreshold) {
    if (valueMax <= 0) {
        LogInfo("Low High value Check erro: Invalid value max 0.");
        return false;
    }
    // Here the end must lie strictly above the threshold: with maximum 200 and threshold 0.3, 50
    // to 60 does not count, but 60 to 61 does.
    return valueThreshold >= valueStart / valueMax && valueThreshold < (valueStart + valueDelta) / valueMax;
}

}  // namespace sorvane::Battlef
