/*
 * Writes a battle out as one text, so that two battles can be compared by a single equality check
 * and a difference can be read in the failure message. It goes from the counters through the board
 * and both lists of IDs to the fighters with their stats and status effects.
 */
#pragma once

#include <string>

#include "battle/BattleModule.h"
#include "battle/CombatantRuntime.h"
#include "battle/LogText.h"
#include "battle/effects/StatusEffectRuntime.h"

namespace sorvane {

// All that a battle consists of, as a text to compare.
inline std::string Snapshot(const BattleModule& battle) {
    // The number of draws tells apart battles that look alike but stand at different places in
    // their random stream and would part later.
    std::string text = LogText("state ", battle.CurrentGameState, battle.isPlayerTurn ? " player" : " opponent", " round ",
                               battle.RoundNumber, " boards ", battle.MatrixResetCount, " draws ", battle.BattleRandom.UsedCount(),
                               " marks ", battle.hasPlayerMoved, battle.hasOpponentMoved, " tutorial ", battle.IsTutorialMode, "\nboard ");
    for (int slot = 0; slot < 9; ++slot)
        text += LogText(static_cast<int>(battle.MatrixEffectDict[slot]), Name(battle.MatrixStateDict[slot]).substr(0, 1), " ");
    for (const auto* list : {&battle.PlayerIDList, &battle.OpponentIDList}) {
        text += "\nleft";
        for (int ID : *list) text += LogText(" ", ID);
    }
    for (const auto& f : battle.CombatantDict) {
        text += LogText("\n", f->DisplayName, " HP ", f->HealthCurrent, "/", f->HealthMax, " MP ", f->ManaCurrent, "/", f->ManaMax,
                        " moved ", f->LastMoverCount, " fought ", f->RoundFought, " sums ", f->DamageInflicted, " ", f->DamageReceived, " ",
                        f->DamageHealed);
        // The bounds rest on the order in which CombatStat declares its values, so a stat declared
        // outside them isn't compared.
        for (CombatStat stat : ValuesOf<CombatStat>())
            if (stat >= CombatStat::DamageReductionBase && stat <= CombatStat::Fortune) text += LogText(" ", f->GetStat(stat, true));
        text += LogText(" ", f->InitiativeCurrent);
        for (const StatusEffectRuntime* effect : f->BattleStatus)
            text += LogText("\n  ", effect->SEValues.ArchTypeID, " rounds ", effect->RoundRemaining(), " active ", effect->IsActive);
    }
    return text;
}

}  // namespace sorvane
