/*
 * Carries a move through to the next turn and round. Moves of both sides meet in
 * OnMatrixSlotSelect, which marks the slot, works out the move, lets a retreating fighter change
 * places and has StartNextRoundCheck end the round, tell the effects, replace the fallen and pass
 * the turn. In a watched battle the event queue leads to the next turn; otherwise PassTurn calls
 * EnemyTurn directly. Callers set isPlayerTurn to the side that moves next before they hand over a
 * move. Replays run the same steps, so their order is part of the rules.
 */
#include <algorithm>

#include "battle/BattleHost.h"
#include "battle/BattleModule.h"
#include "battle/BattlePresentation.h"
#include "battle/Battlef.h"
#include "battle/EffectWalk.h"
#include "battle/effects/StatusEffectRuntime.h"
#include "model/GameData.h"

// Turns and rounds: who moves when, what effects do meanwhile, and how fighters come and go.

namespace sorvane {

using BattleChatterType = BattleChatterData::BattleChatterType;

// ---- Moves

void BattleModule::PlayerTurnStart() {
    BattlePresentation& show = Presentation();
    show.ToggleCommandBlock(false, 100);
    show.ToggleMatrixSlotAlpha(true);
    ShowComboHints();
    show.PlaySound(BattlePresentation::Sound::PlayerTurnStart);
    show.RunQueue();
    show.OnPlayerActionPhaseStart(RoundNumber);
    ShowBattleLog();
}

void BattleModule::MatrixSlotHit(int slot) {
    // The board stays open while a friend's strike plays, even one that ends the battle.
    if (CurrentGameState != GameState::Ongoing || !isPlayerTurn) return;
    // Refused slots return before RecordInput, so the record holds only moves that were played.
    if (IsTutorialMode && host_.IsTutorialPlayerMoveBlock(slot, RoundNumber)) return;
    if (MatrixStateDict.at(slot) != MatrixState::Neutral) return;

    host_.ResetResumeBattleAttempCount();
    // Recorded before it is worked out, so that outside the lesson a battle broken off in the
    // middle of a move is resumed with that move.
    RecordInput(GameActionType::BattleMatrixMove, slot, 0);
    BattlePresentation& show = Presentation();
    show.ShowComboHints({}, {}, {});
    show.ToggleMatrixSlotAlpha(false);
    show.ToggleCommandBlock(true, 100);
    BattleLog.clear();
    isPlayerTurn = false;
    show.AddMatrixSlotSelectEvent(true, slot);
    OnMatrixSlotSelect(true, slot);
}

int BattleModule::EnemyTurn() {
    if (CurrentGameState != GameState::Ongoing) return -1;
    Slots available;
    for (int slot = 0; slot < 9; ++slot)
        if (MatrixStateDict[slot] == MatrixState::Neutral) available.push_back(slot);
    const int choice = GetEnemyChoice(available);
    Presentation().AddMatrixSlotSelectEvent(false, choice);
    isPlayerTurn = true;
    OnMatrixSlotSelect(false, choice);
    return choice;
}

void BattleModule::OnMatrixSlotSelect(bool isPlayer, int slotID) {
    MatrixStateDict.at(slotID) = isPlayer ? MatrixState::Player : MatrixState::Enemy;
    const CombatantRuntime& opponent = CurrentCombatant(false);
    // Copied before the move, as EndTurnDialogueCheck needs the values from before and after to
    // see a threshold crossed.
    const DialogueStartValues startValues{.OpponentStartHealth = opponent.HealthCurrent, .OpponentStartMana = opponent.ManaCurrent};
    ProcessPlayerMove(isPlayer, slotID, CurrentCombatant(isPlayer), CurrentCombatant(!isPlayer));
    EndTurnDialogueCheck(startValues);
    Presentation().AddForceDelay(1);
    const bool hasRetreated = CombatantRetreatCheck();
    StartNextRoundCheck(isPlayerTurn, hasRetreated);
}

void BattleModule::StartNextRoundCheck(bool isPlayerTurnPreviously, bool forceMatrixReset) {
    // The argument names the side that moves next, so each mark stands for the other side's move.
    (isPlayerTurnPreviously ? hasPlayerMoved : hasOpponentMoved) = true;
    // The first move of a round sets one mark and the reply the other. A full board ends the round
    // too: with nine slots and alternating moves, the ninth has no reply on the same board.
    if ((hasPlayerMoved && hasOpponentMoved) || RemainingSlot() == 0) NextRoundEvents();
    OnStartTurnStatusEvents();
    bool hasNewBoard = false;
    if (IsEndofGame(hasNewBoard)) return;
    // After a fall, IsEndofGame has already called MatrixReset; this covers a full board and a
    // retreat.
    if (RemainingSlot() == 0 || forceMatrixReset) MatrixReset(false, true);
    PassTurn();
}

// Unwatched, EnemyTurn comes back here through OnMatrixSlotSelect, now with isPlayerTurn set, and
// the recursion ends.
void BattleModule::PassTurn() {
    if (IsWatched()) {
        Presentation().AddStartPlayerTurnEvent(isPlayerTurn);
        Presentation().RunQueue();
    } else if (!isPlayerTurn) {
        EnemyTurn();
    }
}

void BattleModule::GoOnWithTurn() {
    bool hasNewBoard = false;
    if (!IsEndofGame(hasNewBoard)) PassTurn();
}

// Call it once for each board, because it also raises one LastMoverCount. Take 10 against 12, with
// both counts 0 and current values equal to the base: the opponent starts and the player's count
// becomes 1. Next time it is 20 against 12, so the player starts and the opponent's count becomes
// 1. Base values move the counts, current values give the answer, and a tie goes to the player.
bool BattleModule::ShallPlayerStartFirst() {
    CombatantRuntime& player = CurrentCombatant(true);
    CombatantRuntime& opponent = CurrentCombatant(false);
    // Who was behind on the boards before weighs more on this one.
    const int a = player.LastMoverCount + 1, b = opponent.LastMoverCount + 1;
    if (player.InitiativeBase * a >= opponent.InitiativeBase * b)
        opponent.LastMoverCount = b;
    else
        player.LastMoverCount = a;
    return player.InitiativeCurrent * a >= opponent.InitiativeCurrent * b;
}

// ---- What effects hear

void BattleModule::NextRoundEvents() {
    // Raised before the effects are told, so OnRoundEnd already runs under the new number.
    ++RoundNumber;
    OnRoundEndStatusEvents();
    hasPlayerMoved = hasOpponentMoved = false;
    for (bool isPlayer : {true, false}) ++CurrentCombatant(isPlayer).RoundFought;
    if (IsSimulationMode)
        Display().UpdateCombatTurn(RoundNumber, false);
    else
        Presentation().AddRoundChangeEvent(RoundNumber);
}

// Runs one hook on the effects of both fighters on stage, the player's first. Health is looked at
// when a side's turn comes, so an opponent felled by the player's effects no longer has its own
// run. InvincibleState is cleared only after both sides, so it lasts through the whole pass.
template <class Hook>
void BattleModule::TellLivingOnStage(BattleFxEntries& fx, Hook hook) {
    for (bool isPlayer : {true, false}) {
        CombatantRuntime& combatant = CurrentCombatant(isPlayer);
        if (combatant.HealthCurrent > 0) TellLatestFirst(combatant.BattleStatus, [&](auto& effect) { (effect.*hook)(fx); });
    }
    for (bool isPlayer : {true, false}) CurrentCombatant(isPlayer).InvincibleState = false;
}

// Runs after each move and not once a round, since StartNextRoundCheck calls it every time.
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

void BattleModule::OnHPMPChangeStatusEvent() {
    BattleFxEntries fx = NewFxEntries();
    for (int ID : {CurrentPlayerCombatantID, CurrentOpponentCombatantID})
        if (CombatantRuntime* combatant = GetCombatant(ID))
            TellOldestFirst(combatant->BattleStatus, [&](auto& effect) { effect.OnHealthManaChange(fx); });
    QueueFx(fx);
}

// ---- Fighters come and go

bool BattleModule::IsEndofGame(bool& onDeathMatrixReset) {
    // The loop replaces fallen fighters until both on stage are alive or a side has nobody left;
    // true means the battle is over. If both fall at once and the player has no one left, the
    // battle is lost before the opponent's fall is looked at.
    onDeathMatrixReset = false;
    BattlePresentation& show = Presentation();
    // The player's side first, and then in turns: who enters may bring down the fighter across.
    for (bool isPlayer = true; CurrentCombatant(true).IsDead() || CurrentCombatant(false).IsDead(); isPlayer = !isPlayer) {
        CombatantRuntime& fallen = CurrentCombatant(isPlayer);
        if (!fallen.IsDead()) continue;
        if (IsTutorialUndeadMode(fallen)) return false;

        if (!isPlayer && fallen.StageEntryMatrixCount == MatrixResetCount) show.AddCombantKOAnimEvent(fallen.CombatantID);
        ChangeTeamOrder(fallen, false);
        BattleFxEntries fx = NewFxEntries();
        // Told while the fallen one is still the current fighter and its ID is still in the list.
        fallen.OnEffectHostDeath(fx);
        QueueFx(fx);
        if (isPlayer) {
            show.AddPlayerSpritePanelOnEvent();
            show.AddPlayerDeathAnimEvent(fallen.CombatantID);
        } else {
            show.AddOpponentDeathAnimEvent(fallen.CombatantID);
            DefeatedOpponents.push_back({.ID = fallen.CharacterID,
                                         .IsFieldGuileNPC = Data->NPCExist(fallen.CharacterID),
                                         .StartMatrixResetCount = fallen.StageEntryMatrixCount,
                                         .EndMatrixResetCount = MatrixResetCount,
                                         .RoundFought = fallen.RoundFought});
        }

        std::vector<int>& left = IDList(isPlayer);
        std::erase(left, fallen.CombatantID);
        if (left.empty()) {
            CurrentGameState = isPlayer ? GameState::LoseGame : GameState::Wingame;
            if (isPlayer)
                show.AddLoseGameEvent();
            else
                show.AddWinGameEvent();
            show.RunQueue();
            return true;
        }

        CurrentID(isPlayer) = left.front();
        CombatantRuntime& next = CurrentCombatant(isPlayer);
        if (isPlayer) show.AddPlayerStageEntryEvent(next);
        CombatantEntrySetup(next);
        if (!isPlayer) {
            show.AddOpponentTeammateDeployEvent(next.CombatantID, true);
            show.AddOpponentStageEntryEvent(next, false);
        }
        // The survivor's weight in ShallPlayerStartFirst starts again, as the pairing is new.
        CurrentCombatant(!isPlayer).LastMoverCount = 0;
        MatrixReset(false, false);
        if (!isPlayer) next.SetEntryMatrixCount(MatrixResetCount);
        onDeathMatrixReset = true;
    }
    return false;
}

// More than a question: in the lesson it queues a chat line and asks for the change that brings
// the fallen fighter to 1 health. From -20 that is 1 - (-20) = 21, from 0 it is 1.
bool BattleModule::IsTutorialUndeadMode(CombatantRuntime& combatant) {
    if (!IsTutorialMode) return false;
    const bool isPlayer = combatant.IsPlayerFaction;
    Presentation().AddBattleTutorialBattleChat(9999, isPlayer ? BattleChatterType::SpecialStrike : BattleChatterType::Defeat);
    BattleFxEntries fx = NewFxEntries();
    fx.Add(
        Battlef::ApplyHealthManaChange(&combatant, combatant, 1 - combatant.HealthCurrent, 0, DamageType::HPRecovery,
                                       {.BattleFxEnum = isPlayer ? BattleFxEnum::PlayerHealthRecovery : BattleFxEnum::EnemyHealthRecovery,
                                        .Placement = isPlayer ? BattleFxPlacement::PlayHUD : BattleFxPlacement::OpponentSprite}));
    QueueFx(fx);
    return true;
}

// The effects of the fighter across are told first. A set IsRetreating means the newcomer has been
// on stage before, so its effects are told of the return; otherwise its inner strength is set up
// now. The exchange clears the mark, which would send the fighter off again at the next
// CombatantRetreatCheck.
void BattleModule::CombatantEntrySetup(CombatantRuntime& combatant) {
    BattleFxEntries fx = NewFxEntries();
    if (CombatantRuntime* facing = GetCombatant(CurrentID(!combatant.IsPlayerFaction)))
        TellOldestFirst(facing->BattleStatus, [&](auto& effect) { effect.NewCombatantStageEntry(combatant, fx); });
    if (std::exchange(combatant.IsRetreating, false))
        TellOldestFirst(combatant.BattleStatus, [&](auto& effect) { effect.OnEffectHostStageReentry(fx); });
    else
        SetupInnerStrengthStatusEffect(combatant);
    QueueFx(fx);
}

// Current is -1 on stage, 0 for the first in line, then 1 and so on. When the first of three
// falls, -1, 0, 1 becomes 1, -1, 0: the fallen goes to the end, 3 - 2 = 1, and the rest move up. A
// later fall moves the dead up as well, which keeps the places distinct.
void BattleModule::ChangeTeamOrder(const CombatantRuntime& combatant, bool isRetreating) {
    std::vector<sorvane::TeamOrder>& orders = combatant.IsPlayerFaction ? PlayerTeamOrders : OpponentTeamOrders;
    for (sorvane::TeamOrder& order : orders) {
        if (isRetreating) {
            // The one on stage and the first in line change places.
            if (order.Current != 0 && order.Current != -1) continue;
            order.Previous = std::exchange(order.Current, order.Current == 0 ? -1 : 0);
        } else {
            order.Previous = order.Current;
            if (order.Current == -1) {
                order.Current = static_cast<int>(orders.size()) - 2;
                order.IsDead = true;
            } else {
                --order.Current;
            }
        }
    }
}

bool BattleModule::CombatantRetreatCheck() {
    BattlePresentation& show = Presentation();
    for (bool isPlayer : {true, false}) {
        CombatantRuntime& retreating = CurrentCombatant(isPlayer);
        std::vector<int>& line = IDList(isPlayer);
        if (!retreating.IsRetreating || line.size() < 2) continue;
        for (bool side : {true, false}) CurrentCombatant(side).LastMoverCount = 0;
        // Keeps the list in step with ChangeTeamOrder, which swaps the places -1 and 0.
        std::swap(line[0], line[1]);
        CombatantRuntime& next = *GetCombatant(line[0]);
        ChangeTeamOrder(retreating, true);
        BattleFxEntries fx = NewFxEntries();
        TellOldestFirst(retreating.BattleStatus, [&](auto& effect) { effect.OnEffectHostRetreat(fx); });
        QueueFx(fx);
        if (isPlayer) {
            show.AddPlayerSpritePanelOnEvent();
            show.AddPlayerRetreatEvent();
            CurrentPlayerCombatantID = next.CombatantID;
            show.AddPlayerStageEntryEvent(next);
            CombatantEntrySetup(next);
        } else {
            show.AddOpponentTeammateDeployEvent(next.CombatantID, false);
            show.AddOpponentRetreatEvent();
            show.AddOpponentTeamSpriteSwap(retreating.CombatantID, next.CombatantID);
            CurrentOpponentCombatantID = next.CombatantID;
            CombatantEntrySetup(next);
            show.AddOpponentStageEntryEvent(next, false);
        }
        // At most one side changes in a call, and the player's is looked at first. The true makes
        // the caller ask for a new board.
        return true;
    }
    return false;
}

void BattleModule::EndTurnDialogueCheck(const DialogueStartValues& startValues) {
    if (!IsWatched()) return;
    CombatantRuntime& opponent = CurrentCombatant(false);
    if (opponent.BattleChatID <= 0) return;
    // A line comes when a threshold is crossed, not while the value stays beyond it: with 200
    // health the limit is 60, so 70 to 50 speaks and 50 to 40 does not. With 100 mana, 65 to 70
    // speaks. One line at most is chosen, in the order of the tests.
    const float low = opponent.HealthMax * 0.3f, high = opponent.ManaMax * 0.7f;
    BattleChatterType line = BattleChatterType::None;
    if (opponent.IsDead())
        line = IsTutorialMode ? BattleChatterType::None : BattleChatterType::Defeat;  // who falls in the lesson gets up again
    else if (startValues.OpponentStartHealth >= low && opponent.HealthCurrent < low)
        line = BattleChatterType::LowHealth;
    else if (startValues.OpponentStartMana < high && opponent.ManaCurrent >= high)
        line = BattleChatterType::HighMana;
    else if (startValues.AttackedBySpecialStrike)
        line = BattleChatterType::AttackedBySStrike;
    if (line != BattleChatterType::None) Presentation().AddBattleChatEvent(opponent, line, false);
}

}  // namespace sorvane
