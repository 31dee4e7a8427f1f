#include "localserver/month/Fight.h"

#include <stdexcept>

#include "battle/BattleModule.h"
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
    const bool isHurt = battle.CurrentCombatant(true).GetHealthPercentage() < 35;
    auto worth = [&](int slot) {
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
    for (int slot = 1; slot < 9; ++slot)
        if (worth(slot) > worth(best)) best = slot;
    return best;
}

}  // namespace

Fight FightBattle(const std::shared_ptr<const GameData>& data, const dbPlayerCharacter& character, const CharDataRaw& c) {
    constexpr int mostMoves = 2000;
    const std::optional<CharData> fighter =
        GameSystem::AssembleCharDataFromRecord(character.PCR_CharacterData, character.PCR_CurrentGrade, character.PCR_ID,
                                               character.PCR_CharacterName, character.PCR_LastUpdate, *data);
    UnseededRandom unseeded;
    BattleModule battle(data, unseeded);
    const BattleRequest request{.Type = c.OngoingBattle, .BattleID = c.OngoingBattleID, .EventSelection = c.EventCombatSelection};
    if (!battle.SinglePlayBattleSetup(GameRandom(c.BattleSeed, c.BattleSeedUse),
                                      {GameSystem::GenerateCombatCharData(*fighter, *data, false)}, request))
        throw std::runtime_error("a battle cannot begin: " + Name(c.OngoingBattle) + " " + ToText(c.OngoingBattleID));
    battle.StartBattle();
    for (int moves = 0; battle.CurrentGameState == BattleModule::GameState::Ongoing; ++moves) {
        if (moves == mostMoves) throw std::runtime_error("a battle has no end");
        battle.MatrixSlotHit(ChooseSlot(battle));
    }
    Fight fight{battle.GetBattleResult(battle.BattleRandom.UsedCount() - battle.RandomUseStart), ""};
    std::string opponents;
    for (const auto& combatant : battle.CombatantDict)
        if (!combatant->IsPlayerFaction) opponents += (opponents.empty() ? "" : ", ") + combatant->DisplayName;
    const bool isWon = fight.Result.Resolution == BattleResolution::Win;
    fight.Note = (isWon ? "beat " : "lost to ") + opponents + " in " + ToText(fight.Result.RoundElapsed) + " rounds";
    return fight;
}

}  // namespace sorvane
