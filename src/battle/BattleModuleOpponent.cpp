/*
 * Picks the slot the opponent takes by adding up weights into one score per slot. Preferences for
 * corners and centre come first, then the strikes of both sides, then the effects lying on the
 * slots, and Battlef::AIFinalChoice turns the totals into a choice. The opponent's moves are not
 * recorded and a replay works them out again here, so the result may depend on nothing but the
 * battle's state, the AI preset and BattleRandom.
 */
#include <algorithm>

#include "battle/BattleModule.h"
#include "battle/Matrixf.h"
#include "battle/strikes/SpecialStrikeRuntime.h"
#include "model/GameData.h"

// How the opponent chooses its slot.

namespace sorvane {

int BattleModule::GetEnemyChoice(const Slots& avaliableSlots) {
    if (IsTutorialMode) return GetTutorialEnemyChoice();
    const CombatantRuntime& opponent = CurrentCombatant(false);
    const CombatantRuntime& player = CurrentCombatant(true);
    const AIPreset& ai = *opponent.EnemyAISetting;

    Scores scores{};
    Matrixf::MatrixSlotScore(scores, ai.CornerMod, std::array{0, 2, 6, 8});
    Matrixf::MatrixSlotScore(scores, ai.CenterMod, std::array{4});

    // Its own strikes, and then those of the player that it may block.
    auto scoreStrikes = [&](const CombatantRuntime& combatant, float ultimateWeight, const std::array<float, 3>& weights) {
        if (combatant.UltimateStrike) GetSStrikeScore(combatant, *combatant.UltimateStrike, Data->BasicCombos, ultimateWeight, scores);
        // Only as many strikes count as there are weights, so a fourth special strike would add
        // nothing.
        for (size_t i = 0; i < std::min(combatant.SpecialStrikes.size(), weights.size()); ++i) {
            const SpecialStrikeRuntime& strike = *combatant.SpecialStrikes[i];
            if (!strike.CurrentStrikePattern) continue;
            ApplyPatterMod(combatant, *strike.CurrentStrikePattern, ai.PatternMod, scores);
            GetSStrikeScore(combatant, strike, {strike.CurrentStrikePattern, 1}, weights[i], scores);
        }
    };
    scoreStrikes(opponent, ai.UltimateStrike, {ai.SStrike1, ai.SStrike2, ai.SStrike3});
    scoreStrikes(player, ai.BlockUltimateStrike, {ai.BlockSStrike1, ai.BlockSStrike2, ai.BlockSStrike3});

    Matrixf::MatrixSlotEffectScore(scores, MatrixEffectDict, MatrixEffect::Attack, ai.MatrixAttack);
    Matrixf::MatrixSlotEffectScore(scores, MatrixEffectDict, MatrixEffect::HeavyAttack, ai.MatrixHeavyAttack);
    const float mana = opponent.ManaCurrent / opponent.ManaMax;
    // Below 35% of mana the weight doubles and above 85% it drops out: 30 of 100 gives 2 *
    // MatrixMana, 50 gives MatrixMana, 90 gives nothing. The negated test also lets a NaN from 0 /
    // 0 through, with the single weight.
    if (!(mana > 0.85f))
        Matrixf::MatrixSlotEffectScore(scores, MatrixEffectDict, MatrixEffect::Mana, mana < 0.35f ? 2 * ai.MatrixMana : ai.MatrixMana);
    const float health = opponent.HealthCurrent / opponent.HealthMax;
    if (!(health > 0.95f)) Matrixf::MatrixSlotEffectScore(scores, MatrixEffectDict, MatrixEffect::Rest, ai.MatrixRest);

    // As the board lies, the top row first.
    for (int row : {6, 3, 0}) LogBattle(scores[row], " ", scores[row + 1], " ", scores[row + 2]);
    return Battlef::AIFinalChoice(scores, avaliableSlots, ai, BattleRandom, MatrixTrace());
}

void BattleModule::GetSStrikeScore(const CombatantRuntime& combatant, const SpecialStrikeRuntime& strike,
                                   std::span<const StrikePattern> patterns, float scoreMultiplier, Scores& finalScore) {
    // A strike its owner cannot pay for now adds nothing, on either side. ApplyPatterMod has no
    // such test and counts whatever the mana is.
    if (combatant.ManaCurrent < strike.ManaCost) return;
    // Summed by itself first: a different order of sums could break a tie.
    Scores progress{};
    Matrixf::SpecialStrikeMatrixScore(MatrixStateDict, combatant.IsPlayerFaction ? MatrixState::Player : MatrixState::Enemy, progress,
                                      patterns, scoreMultiplier, MatrixTrace(), strike.SStrikeName.c_str());
    for (size_t slot = 0; slot < progress.size(); ++slot) finalScore[slot] += progress[slot];
}

void BattleModule::ApplyPatterMod(const CombatantRuntime& combatant, const StrikePattern& pattern, float patternMod,
                                  Scores& finalScore) const {
    // The modifier goes to a pattern's slots only while the other side holds none of them: with
    // the pattern 0, 1, 2 and slot 1 taken by the other side, nothing is added.
    const MatrixState otherSide = combatant.IsPlayerFaction ? MatrixState::Enemy : MatrixState::Player;
    const std::vector<int>& slots = pattern.Combination;
    if (std::none_of(slots.begin(), slots.end(), [&](int slot) { return MatrixStateDict.at(slot) == otherSide; }))
        Matrixf::MatrixSlotScore(finalScore, patternMod, slots);
}

std::function<void(const std::string&)> BattleModule::MatrixTrace() {
    if (!isBattleLogOn_) return {};
    return [](const std::string& line) { DebugHub::Log(kLogChannel, line); };
}

// Each call moves EnemyMoveCounter on, so the first gives slot 0, the second 4, the third 7. After
// the eight listed moves the answer stays 0.
int BattleModule::GetTutorialEnemyChoice() {
    constexpr int moves[] = {0, 4, 7, 3, 4, 1, 2, 3};
    const size_t number = EnemyMoveCounter++;
    return number < std::size(moves) ? moves[number] : 0;
}

}  // namespace sorvane
