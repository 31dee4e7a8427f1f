/*
 * Deals the nine slots of the board and turns a mark set on it into a strike, an attack or a
 * recovery. ProcessPlayerMove needs the new mark to stand in MatrixStateDict already: it looks for
 * a completed pattern that the mover can pay for, and falls back on the effect MatrixEffectDict
 * holds for the slot. On both paths the results gather in one BattleFxEntries list, which is
 * queued at the end. The hint methods read the same marks and change none of them.
 */
#include <algorithm>

#include "battle/AttackLooks.h"
#include "battle/BattleHost.h"
#include "battle/BattleModule.h"
#include "battle/BattlePresentation.h"
#include "battle/Battlef.h"
#include "battle/Matrixf.h"
#include "battle/strikes/SpecialStrikeRuntime.h"
#include "model/GameData.h"
#include "model/GameValues.h"
#include "tables/Localization.h"

// The board: dealing it, and what a move on it does.

namespace sorvane {

// ---- Dealing

void BattleModule::MatrixReset(bool isStartGame, bool isTutorialBoard) {
    ++MatrixResetCount;
    hasPlayerMoved = hasOpponentMoved = false;
    MatrixStateDict.fill(MatrixState::Neutral);

    // The minimums add up to nine, so every slot gets a new effect and none keeps the one of the
    // last board. Earlier groups take from later ones: with 6 attacks only 3 slots are left, mana
    // takes them all, and the board has neither rest nor heavy attack. Changing a minimum or the
    // order of the groups changes these odds.
    const struct {
        MatrixEffect effect;
        int min, max;
    } groups[] = {{MatrixEffect::Attack, 4, 7}, {MatrixEffect::Mana, 3, 4}, {MatrixEffect::Rest, 1, 1}, {MatrixEffect::HeavyAttack, 1, 1}};
    Slots available{0, 1, 2, 3, 4, 5, 6, 7, 8};
    for (const auto& group : groups)
        for (int slot : RandomMatrixSlot(available, group.min, group.max)) MatrixEffectDict[slot] = group.effect;

    isPlayerTurn = ShallPlayerStartFirst();
    // The random board is dealt first even if a fixed one replaces it, so the draws from
    // BattleRandom are spent either way. GetTutorialMatrix counts its calls, so it must be reached
    // only when a tutorial board is really wanted.
    if (isTutorialBoard && host_.IsTutorialBattle())
        if (const auto* board = GetTutorialMatrix()) MatrixEffectDict = *board;
    if (IsTutorialMode && RoundNumber == 6) isPlayerTurn = false;
    Presentation().AddMatrixResetAnimationEvent(isStartGame);
}

// Removes the picked slots from the caller's list, which is how the groups of one deal stay apart.
// The minimum is taken first, or whatever is left if that is less; each further slot up to slotMax
// then has an even chance. For 4 to 7 that means four sure picks and three tosses.
BattleModule::Slots BattleModule::RandomMatrixSlot(Slots& avaliableSlots, int slotMin, int slotMax) {
    Slots picked;
    auto pick = [&] { picked.push_back(avaliableSlots.TakeAt(BattleRandom.Next(0, static_cast<int>(avaliableSlots.size())))); };
    if (avaliableSlots.empty()) return picked;
    for (int i = std::min(static_cast<int>(avaliableSlots.size()), slotMin); i > 0; --i) pick();
    for (int i = 0; i < slotMax - slotMin && i < static_cast<int>(avaliableSlots.size()); ++i)
        if (BattleRandom.Next(0, 100) >= 50) pick();
    return picked;
}

const std::array<MatrixEffect, 9>* BattleModule::GetTutorialMatrix() {
    using enum MatrixEffect;
    static constexpr std::array<MatrixEffect, 9> boards[] = {{Attack, Attack, Attack, Attack, Mana, Mana, Mana, Attack, Attack},
                                                             {Mana, Attack, Mana, Attack, Attack, HeavyAttack, Mana, Attack, Rest}};
    // Moves on with each call. The first two calls after a reset give the two boards in order;
    // later ones give null, and the caller keeps its random board.
    const size_t number = MatrixResetCounter++;
    return number < std::size(boards) ? &boards[number] : nullptr;
}

// ---- A move

void BattleModule::ProcessPlayerMove(bool isPlayersMove, int latestMove, CombatantRuntime& attacker, CombatantRuntime& target) {
    SpecialStrikeRuntime* chosen = nullptr;
    const StrikePattern* pattern = nullptr;
    // The first strike that procs is kept and later ones cannot replace it. The ultimate is asked
    // first and so wins over a special strike completed by the same move.
    auto choose = [&](SpecialStrikeRuntime& strike, const StrikePattern& completed) {
        if (!DoesSpecialStrikeProc(attacker, strike, completed, latestMove)) return false;
        if (!chosen) chosen = &strike, pattern = &completed;
        return true;
    };
    if (!attacker.HasStrikeBan()) {
        if (attacker.UltimateStrike)
            for (const StrikePattern& basic : Data->BasicCombos)
                if (choose(*attacker.UltimateStrike, basic)) break;
        // Every strike is tried, also after the choice: the player hears which ones lack mana.
        for (const auto& strike : attacker.SpecialStrikes)
            if (strike->CurrentStrikePattern) choose(*strike, *strike->CurrentStrikePattern);
    }
    // A strike takes the place of the slot's own effect; the two do not happen in the same move.
    if (!chosen) {
        ProcessSlotEffect(attacker, latestMove, MatrixEffectDict[latestMove]);
        return;
    }
    const int IDs[] = {attacker.CharacterSpriteID, chosen->SpecialStrikeID, chosen->SpecialStrikeID};
    Presentation().AddMatrixComboFx(isPlayersMove, chosen->SStrikeName, pattern->Combination, IDs);
    BattleFxEntries fx = NewFxEntries();
    chosen->PerformSStrike(target, fx, false);
    QueueFx(fx);
}

bool BattleModule::DoesSpecialStrikeProc(const CombatantRuntime& attacker, const SpecialStrikeRuntime& strike, const StrikePattern& pattern,
                                         int latestMoveSlot) {
    const std::vector<int>& slots = pattern.Combination;
    const MatrixState mover = attacker.IsPlayerFaction ? MatrixState::Player : MatrixState::Enemy;
    // The latest move must be part of the pattern. Without this a pattern completed earlier would
    // fire again on each later move, as its marks stay on the board. An empty pattern fails here
    // too, before all_of could call it complete.
    if (std::find(slots.begin(), slots.end(), latestMoveSlot) == slots.end()) return false;
    if (!std::all_of(slots.begin(), slots.end(), [&](int slot) { return MatrixStateDict.at(slot) == mover; })) return false;
    // Mana is compared only once the pattern is known to be complete, so the message below does
    // not appear for patterns still unfinished.
    if (attacker.ManaCurrent >= strike.ManaCost) return true;
    if (attacker.IsPlayerFaction && IsWatched())
        Presentation().Notify(Localization::Get(LocalizationKeys::BattleScene_NotEnoughMana) + strike.SStrikeName);
    return false;
}

void BattleModule::ProcessSlotEffect(CombatantRuntime& combatant, int slotID, MatrixEffect slotEffect) {
    BattlePresentation& show = Presentation();
    BattleFxEntries fx = NewFxEntries();
    switch (slotEffect) {
        case MatrixEffect::Mana: {
            show.AddMatrixFx(slotID, BattleFxEnum::MatrixMana);
            // One slot gives at most a full bar: with a ManaMax of 80 and a computed recovery of
            // 100, the gain passed on is 80. Rest treats health the same way.
            const float gain = std::min(combatant.ManaMax, Matrixf::MatrixManaRecovery(combatant.ManaMax));
            fx.Add(Battlef::ApplyHealthManaChange(&combatant, combatant, 0, gain, DamageType::None));
            break;
        }
        case MatrixEffect::Rest: {
            show.AddMatrixFx(slotID, BattleFxEnum::MatrixRest);
            const float gain = std::min(combatant.HealthMax, Matrixf::MatrixRestHealthRecovery(combatant.HealthMax));
            fx.Add(Battlef::ApplyHealthManaChange(&combatant, combatant, gain, 0, DamageType::None));
            break;
        }
        case MatrixEffect::Dodge: show.AddMatrixFx(slotID, BattleFxEnum::MatrixDodge); break;
        case MatrixEffect::Attack:
        case MatrixEffect::HeavyAttack:
            show.AddMatrixFx(slotID, BattleFxEnum::MatrixAttack);
            PerformMatrixAttack(combatant, fx, slotEffect == MatrixEffect::HeavyAttack);
            break;
        default: break;
    }
    // Both fighters are told after the slot has done its work, the mover first, and they add to
    // the same list, so their reactions are queued behind the effect that caused them.
    CombatantRuntime& other = GetCurrentOpponent(combatant.IsPlayerFaction);
    combatant.OnSelfMatrixMove(slotEffect, other, fx);
    other.OnOpponentMatrixMove(slotEffect, combatant, fx);
    QueueFx(fx);
}

void BattleModule::PerformMatrixAttack(CombatantRuntime& attacker, BattleFxEntries& fx, bool isHeavyAttack) {
    // Effects answer attacks with attacks. A chain this long can only come from a mistake in the tables.
    constexpr int longestChain = 50;
    if (attacksInChain_ == longestChain) return;
    // Counts the attacks that are nested in each other, not those of the whole battle. The
    // destructor lowers the count on every way out, early returns included; otherwise evaded
    // attacks would add up until the limit blocked all further ones.
    struct Link {
        int& count;
        explicit Link(int& count) : count(count) { ++count; }
        ~Link() { --count; }
    } link(attacksInChain_);

    CombatantRuntime& target = GetCurrentOpponent(attacker.IsPlayerFaction);
    InstanceAttackModifiers modifiers;
    attacker.OnAttackPreHit(modifiers, fx);

    DamageData damage{.target = &target, .attacker = &attacker, .DamageType = DamageType::MatrixAttack};
    // This also settles damage.IsCritHit, which the crit part below reads, so it has to run before
    // the damage is worked out.
    const HitEvadeType outcome = Battlef::IsAttackEvaded(DamageType::MatrixAttack, attacker, target, damage.IsCritHit, modifiers);
    if (outcome == HitEvadeType::RegularEvade || outcome == HitEvadeType::LuckyEvade) {
        Battlef::AttackEvadedEvents(attacker, target, fx);
        LogBattle(target.DisplayName, " ", outcome, " ", attacker.DisplayName, " matrix attack");
        if (!target.IsPlayerFaction) Presentation().AddBattleChatEvent(target, BattleChatterData::BattleChatterType::EvadeAttack, false);
        return;
    }

    // With an attack of 100, a crit modifier of 150 and a reduction of 20, base is 100, crit adds
    // 50, and 30 of the 150 is taken off, leaving 120. The heavy rate raises base and therefore
    // the crit part too. Reduction counts up to 100 percent; a negative one adds damage.
    const float base = attacker.GetStat(CombatStat::AttackCurrent) * (isHeavyAttack ? GameValues::MatrixHeavyAttackRate : 1.0f);
    const float crit = damage.IsCritHit ? base * (attacker.GetStat(CombatStat::CritDamageModCurrent) / 100 - 1) : 0;
    damage.HealthDamage = base + crit;
    const float reduction = damage.HealthDamage * std::min(1.0f, target.GetStat(CombatStat::DamageReductionCurrent) / 100);
    damage.HealthDamage -= reduction;

    Battlef::OnHitEvents(CombatStyle::None, attacker, target, damage, fx);
    // Whatever the hit events did to the numbers, they are kept from falling below zero. They are
    // negated when applied, so a negative damage would heal the target.
    damage.HealthDamage = std::max(0.0f, damage.HealthDamage);
    damage.ManaDamage = std::max(0.0f, damage.ManaDamage);
    LogBattle(attacker.DisplayName, "普攻 ", damage.HealthDamage, " = [", base, "] + [暴擊 ", crit, "] - [減傷 ", reduction, " (",
              target.DamageReductionCurrent, "/", target.DamageReductionBase, ")]");
    // A forced evade leaves health and mana alone and skips the post-hit events.
    if (damage.IsForceEvaded) return;

    fx.Add(Battlef::ApplyHealthManaChange(
        &attacker, target, -damage.HealthDamage, -damage.ManaDamage, damage.TextType(),
        {.BattleFxEnum = GetPlainHitFx(Unseeded),
         .Placement = attacker.IsPlayerFaction ? BattleFxPlacement::OpponentSprite : BattleFxPlacement::PlayHUD}));
    Battlef::PostHitEvents(CombatStyle::None, attacker, target, damage, fx);
}

// ---- Hints

void BattleModule::ShowComboHints() {
    if (!IsWatched()) return;
    const CombatantRuntime& player = CurrentCombatant(true);
    Slots finishing, others;
    std::vector<int> strikes;
    if (!player.HasStrikeBan()) {
        // The mana test is the one that decides at the move itself, so a strike that could not be
        // paid for gives no hint. The ultimate marks slots only; the strikes list holds indexes
        // into SpecialStrikes.
        if (player.UltimateStrike && player.UltimateStrike->ManaCost <= player.ManaCurrent)
            for (const StrikePattern& pattern : Data->BasicCombos) SStrikeImminenceCheck(MatrixState::Player, pattern, finishing, others);
        for (size_t i = 0; i < player.SpecialStrikes.size(); ++i) {
            const SpecialStrikeRuntime& strike = *player.SpecialStrikes[i];
            if (strike.ManaCost <= player.ManaCurrent && strike.CurrentStrikePattern &&
                SStrikeImminenceCheck(MatrixState::Player, *strike.CurrentStrikePattern, finishing, others))
                strikes.push_back(static_cast<int>(i));
        }
    }
    Presentation().ShowComboHints({finishing.begin(), finishing.size()}, {others.begin(), others.size()}, strikes);
}

bool BattleModule::SStrikeImminenceCheck(MatrixState callerState, const StrikePattern& pattern, Slots& finishing, Slots& others) const {
    int own = 0, missing = -1;
    for (int slot : pattern.Combination) {
        const MatrixState state = MatrixStateDict.at(slot);
        if (state == callerState)
            ++own;
        else if (state == MatrixState::Neutral)
            missing = slot;
        else
            break;
    }
    // With three slots in a pattern, two own marks and a neutral slot leave no room for an
    // opposing mark. For 0, 4, 8 with own marks on 0 and 8, slot 4 goes to finishing and the other
    // two to others.
    if (own != 2 || missing < 0) return false;
    for (int slot : pattern.Combination) {
        Slots& marked = slot == missing ? finishing : others;
        // Patterns cross, and the lists are shared by all checks of one call, so a slot may
        // already be there.
        if (!marked.contains(slot)) marked.push_back(slot);
    }
    return true;
}

// Tells whether the combo can still be completed: no opposing mark in it and at least one slot
// open. One own mark and two neutral slots give 1 < 3, hence true; a finished or an empty combo
// gives false.
bool BattleModule::IsSStrikeAvaliable(std::span<const int> combo, MatrixState matrixState) const {
    size_t own = 0;
    for (int slot : combo) {
        const MatrixState state = MatrixStateDict.at(slot);
        if (state == matrixState)
            ++own;
        else if (state != MatrixState::Neutral)
            return false;
    }
    return own < combo.size();
}

}  // namespace sorvane
