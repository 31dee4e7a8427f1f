#include <algorithm>

#include "battle/AttackLooks.h"
#include "battle/BattleModule.h"
#include "battle/BattlePresentation.h"
#include "battle/Battlef.h"

// The board: dealing it, and what a move on it does.

namespace sorvane {

void BattleModule::PerformMatrixAttack(CombatantRuntime& attacker, BattleFxEntries& fx, bool IsHeavyAttack) {
    CombatantRuntime& target = GetCurrentOpponent(attacker.IsPlayerFaction);
    InstanceAttackModifiers modifiers;
    attacker.OnAttackPreHit(modifiers, fx);

    DamageData damage{.target = &target, .attacker = &attacker, .DamageType = DamageType::MatrixAttack};
    const HitEvadeType outcome = Battlef::IsAttackEvaded(DamageType::MatrixAttack, attacker, target, damage.IsCritHit, modifiers);
    if (outcome == HitEvadeType::RegularEvade || outcome == HitEvadeType::LuckyEvade) {
        Battlef::AttackEvadedEvents(attacker, target, fx);
        LogBattle(target.DisplayName, " ", outcome, " ", attacker.DisplayName, " matrix attack");
        if (!target.IsPlayerFaction) Presentation().AddBattleChatEvent(target, BattleChatterData::BattleChatterType::EvadeAttack, false);
        return;
    }

    const float base = attacker.GetStat(CombatStat::AttackCurrent) * (IsHeavyAttack ? 1.5f : 1.0f);
    const float crit = damage.IsCritHit ? base * (attacker.CritDamageModCurrent / 100 - 1) : 0;
    damage.HealthDamage = base + crit;
    const float reduction = damage.HealthDamage * std::min(1.0f, target.GetStat(CombatStat::DamageReductionCurrent) / 100);
    damage.HealthDamage -= reduction;

    Battlef::OnHitEvents(CombatStyle::None, attacker, target, damage, fx);
    damage.HealthDamage = std::max(0.0f, damage.HealthDamage);
    damage.ManaDamage = std::max(0.0f, damage.ManaDamage);
    LogBattle(attacker.DisplayName, "普攻 ", damage.HealthDamage, " = [", base, "] + [暴擊 ", crit, "] - [減傷 ", reduction, " (",
              target.DamageReductionCurrent, "/", target.DamageReductionBase, ")]");
    if (damage.IsForceEvaded) return;

    BattleFxEntry entry{.BattleFxEnum = GetPlainHitFx(Unseeded),
                        .Placement = attacker.IsPlayerFaction ? BattleFxPlacement::OpponentSprite : BattleFxPlacement::PlayHUD};
    fx.Add(
        Battlef::ApplyHealthManaChange(&attacker, target, -damage.HealthDamage, -damage.ManaDamage, damage.TextType(), std::move(entry)));
    Battlef::PostHitEvents(CombatStyle::None, attacker, target, damage, fx);
}

}  // namespace sorvane
