#include "battle/BattleModule.h"
#include "battle/BattlePresentation.h"
#include "battle/EffectWalk.h"
#include "battle/effects/StatusEffectRuntime.h"

// Turns and rounds: who moves when, what effects do meanwhile, and how fighters come and go.

namespace sorvane {

void BattleModule::NextRoundEvents() {
    ++RoundNumber;
    OnRoundEndStatusEvents();
    hasPlayerMoved = hasOpponentMoved = false;
    for (bool isPlayer : {true, false}) ++CurrentCombatant(isPlayer).RoundFought;
    Presentation().AddRoundChangeEvent(RoundNumber);
}

template <class Hook>
void BattleModule::TellLivingOnStage(BattleFxEntries& fx, Hook hook) {
    for (bool isPlayer : {true, false}) {
        CombatantRuntime& combatant = CurrentCombatant(isPlayer);
        if (combatant.HealthCurrent > 0) TellLatestFirst(combatant.BattleStatus, [&](auto& effect) { (effect.*hook)(fx); });
    }
    for (bool isPlayer : {true, false}) CurrentCombatant(isPlayer).InvincibleState = false;
}

void BattleModule::OnStartTurnStatusEvents() {
    BattleFxEntries fx = NewFxEntries();
    TellLivingOnStage(fx, &StatusEffectRuntime::StartOfTurn);
    QueueFx(fx);
}

void BattleModule::OnRoundEndStatusEvents() {
    BattleFxEntries fx = NewFxEntries();
    TellLivingOnStage(fx, &StatusEffectRuntime::OnRoundEnd);
    if (fx.IsEmpty()) return;
    QueueFx(fx);
    Presentation().AddForceDelay(0.5f);
}

}  // namespace sorvane
