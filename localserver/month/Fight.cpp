/*
 * Plays a whole battle with nobody at the screen and sums it up in one sentence. The overload that
 * takes a record assembles the fighter's data and passes it to the other, which sets the battle
 * up, starts it and takes one of the nine slots per move while the state is Ongoing. Both slot
 * choosers only read the battle; MatrixSlotHit alone moves it on. Setup must succeed before
 * StartBattle, and the result is read after the last move.
 */
#include "localserver/month/Fight.h"

#include <stdexcept>

#include "battle/BattleModule.h"
#include "battle/Matrixf.h"
#include "battle/strikes/SpecialStrikeRuntime.h"
#include "foundation/NumberText.h"
#include "foundation/UnseededRandom.h"
#include "model/CharacterSave.h"
#include "model/CombatStats.h"
#include "model/GameData.h"
#include "server/records/CharacterRecords.h"

namespace sorvane {

namespace {

// The free slot whose gift the player likes best. Without health it dodges.
int ChooseSlot(const BattleModule& battle) {
    // Below 35 percent health a dodge rises from 1 to 6 and so beats even a heavy attack at 5.
    const bool isHurt = battle.CurrentCombatant(true).GetHealthPercentage() < 35;
    auto worth = [&](int slot) {
        // A taken slot ranks below every gift, so it can win only when no slot is free.
        if (battle.MatrixStateDict[slot] != MatrixState::Neutral) return -1;
        switch (battle.MatrixEffectDict[slot]) {
            case MatrixEffect::HeavyAttack: return 5;
            case MatrixEffect::Attack: return 4;
            case MatrixEffect::Dodge: return isHurt ? 6 : 1;
            case MatrixEffect::Mana: return 3;
            default: return 2;
        }
    };
    int best = 0;
    // Only a strictly better slot replaces the best one, so equal gifts go to the lowest number.
    for (int slot = 1; slot < 9; ++slot)
        if (worth(slot) > worth(best)) best = slot;
    return best;
}

// As one who has fought before: finishes patterns of their own, spoils the opponent's, and otherwise takes the better gift.
int ChooseSlotWisely(const BattleModule& battle) {
    Matrixf::Scores scores{};
    auto look = [&](bool isPlayer, float weight) {
        const CombatantRuntime& fighter = battle.CurrentCombatant(isPlayer);
        const MatrixState side = isPlayer ? MatrixState::Player : MatrixState::Enemy;
        // A pattern counts only when its owner can pay the mana for the strike behind it. The
        // ultimate strike is scored on the basic combos, a special strike on its one current
        // pattern, passed as a list of one.
        if (fighter.UltimateStrike && fighter.ManaCurrent >= fighter.UltimateStrike->ManaCost)
            Matrixf::SpecialStrikeMatrixScore(battle.MatrixStateDict, side, scores, battle.Data->BasicCombos, weight);
        for (const auto& strike : fighter.SpecialStrikes)
            if (strike->CurrentStrikePattern && fighter.ManaCurrent >= strike->ManaCost)
                Matrixf::SpecialStrikeMatrixScore(battle.MatrixStateDict, side, scores, {strike->CurrentStrikePattern, 1}, weight);
    };
    // Own patterns go in with weight 2, the opponent's with 1.5.
    look(true, 2);
    look(false, 1.5f);
    const CombatantRuntime& self = battle.CurrentCombatant(true);
    Matrixf::MatrixSlotEffectScore(scores, battle.MatrixEffectDict, MatrixEffect::Attack, 2);
    Matrixf::MatrixSlotEffectScore(scores, battle.MatrixEffectDict, MatrixEffect::HeavyAttack, 3);
    // With ManaMax 100, a mana slot gets 3 at 49 mana and 0.5 at 50; rest follows health in the
    // same way.
    Matrixf::MatrixSlotEffectScore(scores, battle.MatrixEffectDict, MatrixEffect::Mana, self.ManaCurrent < self.ManaMax / 2 ? 3.f : 0.5f);
    Matrixf::MatrixSlotEffectScore(scores, battle.MatrixEffectDict, MatrixEffect::Rest,
                                   self.HealthCurrent < self.HealthMax / 2 ? 3.f : 0.5f);
    // Taken slots are skipped here instead of scored low, so -1 comes back when none is free.
    int best = -1;
    for (int slot = 0; slot < 9; ++slot)
        if (battle.MatrixStateDict[slot] == MatrixState::Neutral && (best < 0 || scores[slot] > scores[best])) best = slot;
    return best;
}

}  // namespace

Fight FightBattle(const std::shared_ptr<const GameData>& data, const dbPlayerCharacter& character, const CharDataRaw& c) {
    return FightBattle(data,
                       *GameSystem::AssembleCharDataFromRecord(character.PCR_CharacterData, character.PCR_CurrentGrade, character.PCR_ID,
                                                               character.PCR_CharacterName, character.PCR_LastUpdate, *data),
                       c);
}

Fight FightBattle(const std::shared_ptr<const GameData>& data, const CharData& fighter, const CharDataRaw& c, bool isPractised) {
    constexpr int mostMoves = 2000;
    UnseededRandom unseeded;
    BattleModule battle(data, unseeded);
    const BattleRequest request{.Type = c.OngoingBattle, .BattleID = c.OngoingBattleID, .EventSelection = c.EventCombatSelection};
    // The saved seed and its use count set up the battle's random numbers, so they come from the
    // character's record and not from the unseeded source.
    if (!battle.SinglePlayBattleSetup(GameRandom(c.BattleSeed, c.BattleSeedUse),
                                      {GameSystem::GenerateCombatCharData(fighter, *data, false)}, request))
        throw std::runtime_error("a battle cannot begin: " + Name(c.OngoingBattle) + " " + ToText(c.OngoingBattleID));
    battle.StartBattle();
    for (int moves = 0; battle.CurrentGameState == BattleModule::GameState::Ongoing; ++moves) {
        // Reached when 2000 moves are made and the battle is still ongoing; it keeps the loop
        // finite.
        if (moves == mostMoves) throw std::runtime_error("a battle has no end");
        battle.MatrixSlotHit(isPractised ? ChooseSlotWisely(battle) : ChooseSlot(battle));
    }
    // The difference is the number of random draws since RandomUseStart. The note stays empty
    // until the result is known.
    Fight fight{battle.GetBattleResult(battle.BattleRandom.UsedCount() - battle.RandomUseStart), ""};
    std::string opponents;
    for (const auto& combatant : battle.CombatantDict)
        if (!combatant->IsPlayerFaction) opponents += (opponents.empty() ? "" : " and ") + combatant->DisplayName;
    const bool isWon = fight.Result.Resolution == BattleResolution::Win;
    // Every resolution other than Win is told as a loss.
    fight.Note = (isWon ? "You beat " : "You lose to ") + opponents + " in " + ToText(fight.Result.RoundElapsed) + " rounds.";
    return fight;
}

}  // namespace sorvane
