/*
 * Keeps the player's inputs of a battle as a saved session and rebuilds an interrupted battle by
 * running them again. SetupBattleSession has to come first, as RecordInput and the helper list
 * write into CurrentSession. Resuming sets the battle up from the given random stream, plays the
 * inputs in order with IsSimulationMode on, and then draws the state reached instead of the way
 * there. The opponent's moves are not in the record: the normal turn code computes them again, so
 * a change to the rules or to the order of random draws can change where an old record leads.
 */
#include "battle/BattleHost.h"
#include "battle/BattleModule.h"
#include "battle/BattlePresentation.h"
#include "battle/EffectWalk.h"
#include "battle/effects/StatusEffectRuntime.h"
#include "model/GameData.h"
#include "model/ItemData.h"

// The record of a battle, input by input, and bringing the battle back from it.

namespace sorvane {

// ---- Recording

void BattleModule::SetupBattleSession(int pcrID, const BattleRequest& request) {
    const BattleHost::PlayerInfo player = host_.Player();
    CurrentSession = BattleSession{.DataVersion = player.DataVersion,
                                   .PlayerAccountID = player.PLY_ID,
                                   .PlayerCharID = pcrID,
                                   .Type = request.Type,
                                   .BattleID = request.BattleID,
                                   .CombatEventSelection = request.EventSelection,
                                   .HasRestartBattle = request.HasRestartBattle,
                                   .HelperIDs = request.HelperAvaliable,
                                   .DailyHelperUsed = request.DailyHelperUsed};
    host_.SaveBattleSession(*CurrentSession);
}

void BattleModule::RecordInput(GameActionType type, int value1, int value2) {
    // Replayed inputs must not be recorded again: ResumeBattleSession is looping over GameActions
    // then, and a push_back would break the loop and double the record.
    if (IsSimulationMode || !CurrentSession) return;
    CurrentSession->GameActions.push_back({.Type = type, .Value1 = value1, .Value2 = value2});
    // The tutorial's battle starts over when it is left; only a spent item must not be lost.
    if (!IsTutorialMode || type == GameActionType::BattleItemUse) host_.SaveBattleSession(*CurrentSession);
}

void BattleModule::BattleSession_SetHelperList(std::vector<int> helperIDs, int dailyHelperUsed) {
    if (IsSimulationMode || !CurrentSession) return;
    CurrentSession->HelperIDs = std::move(helperIDs);
    CurrentSession->DailyHelperUsed = dailyHelperUsed;
    host_.SaveBattleSession(*CurrentSession);
}

// ---- Playing it again

void BattleModule::ResumeSinglePlayerBattleSession(BattleSession battleSession, std::vector<CombatCharData> playerList,
                                                   const GameRandom& battleRandom, bool loadBattleScene) {
    // OnBattleConcluded subtracts this count, so the result reports the draws of the whole battle,
    // replayed ones included.
    RandomUseStart = battleRandom.UsedCount();
    CurrentSession = std::move(battleSession);
    BattlePresentation& show = Display();
    if (loadBattleScene) {
        show.ToggleBattleScene(true);
        show.StartBattleUI();
        show.HideAllSlots();
        show.ToggleCommandBlock(true, 130);
    }
    std::optional<BattleOpponents> opponents =
        GetSinglePlayBattleSetupData(CurrentSession->Type, CurrentSession->BattleID, CurrentSession->CombatEventSelection);
    // Stops before the replay when the recorded battle no longer yields opponents, for example
    // when none of its NPC IDs is known and GetOpponents returns an empty list.
    if (!opponents || opponents->OpponentList.empty() || playerList.empty()) {
        show.ToggleCommandBlock(false, 130);
        ShowMissingData("未能重載戰鬥");
        return;
    }
    ResumeBattleSession(battleRandom, std::move(playerList), std::move(*opponents));
}

void BattleModule::ResumeBattleSession(const GameRandom& battleRandom, std::vector<CombatCharData> playerList, BattleOpponents opponents) {
    IsSimulationMode = true;
    try {
        BattleDataSetup(battleRandom, opponents.BattlegroundID, std::move(playerList), std::move(opponents.OpponentList), false);
        EnterFirstBoard();
        // If the opponent begins, its first move belongs here, before the first recorded input.
        GoOnWithTurn();
        // With nobody watching, PassTurn makes the opponent's reply at once, so each input finds
        // the board it was made on.
        for (const GameAction& input : CurrentSession->GameActions) {
            switch (input.Type) {
                case GameActionType::BattleMatrixMove: SimBattleMatrixMoveAction(input.Value1); break;
                case GameActionType::BattleReinForcement:
                    SimApplyHelperStrike(input.Value1, input.Value2, CurrentSession->HelperPlayerID, CurrentSession->HelperCharID);
                    break;
                case GameActionType::BattleItemUse: SimUseItem(input.Value1); break;
                default: break;
            }
        }
    } catch (const std::exception& error) {
        Display().ToggleCommandBlock(false, 130);
        const std::string reason = host_.IsInternalTest() ? error.what() + std::string("\n") : "";
        // IsSimulationMode stays on until the message is answered, which keeps the half replayed
        // battle from adding to the record. It has to be off before the restart, or the new battle
        // would not be recorded.
        Display().PopupMessage("未能重載戰鬥", reason + "重啟戰鬥", WhileAlive([this] {
                                   IsSimulationMode = false;
                                   RestartBattle();
                               }));
        return;
    }
    // Off before anything is shown or queued: while it is on, RecordInput drops what the player
    // does.
    IsSimulationMode = false;
    LoadResumeBattleScene();

    BattlePresentation& show = Presentation();
    if (CurrentGameState == GameState::Wingame) {
        show.AddWinGameEvent();
    } else if (CurrentGameState == GameState::LoseGame || CurrentSession->AbortBattle) {
        show.AddLoseGameEvent();
    } else {
        // MatrixSlotHit takes a move only while this is set.
        isPlayerTurn = true;
        show.AddStartPlayerTurnEvent(true);
    }
    show.SetPlayerSprite(CombatCharDict.at(CurrentPlayerCombatantID).SpriteID);
    show.LogCurrentBattlEvents("Resume Battle");
    show.RunQueue();
}

void BattleModule::SimBattleMatrixMoveAction(int slot) {
    // With the rules of a newer version the battle can end earlier than it did.
    if (CurrentGameState != GameState::Ongoing) return;
    // Live, the tutorial ends its script when it allows the move of round 8.
    if (RoundNumber >= 8) IsTutorialMode = false;
    // Names the side that moves next, as StartNextRoundCheck expects, so it changes before the
    // move is worked out.
    isPlayerTurn = false;
    OnMatrixSlotSelect(true, slot);
}

void BattleModule::SimApplyHelperStrike(int skillID, int skillLevel, int helpPlayerID, int helpCharID) {
    CommenceReinforcementStrike(skillID, skillLevel, helpPlayerID, helpCharID);
}

// Carries out only the two operations below. Rewards of other kinds are passed over, and so is an
// item that Data does not find.
void BattleModule::SimUseItem(int itemID) {
    const ItemData* item = Data->GetAccountItem(itemID);
    if (!item) return;
    for (const BattleItemReward& reward : item->BattleRewards) {
        if (reward.Operation == BattleItemType::Revival) ApplyRevivalEvents(reward.Value);
        if (reward.Operation == BattleItemType::MultiStatBoost) ApplyMultiStatBoost(reward.Value);
    }
}

// Builds the screen straight from the state after the replay: board, round, music and both
// fighters with their icons, without the events that led there.
void BattleModule::LoadResumeBattleScene() {
    if (!IsWatched()) return;
    BattlePresentation& show = Presentation();
    show.ToggleBattleScene(true);
    show.ShowBoard(MatrixEffectDict, MatrixStateDict);
    show.UpdateCombatTurn(RoundNumber, false);
    show.PlaySound(BattlePresentation::Sound::BattleStart);
    if (CurrentBattleGround) show.SetupBattleGround(CurrentBattleGround);
    const bool hasMusic = CurrentBattleGround && !CurrentBattleGround->BGMList.empty();
    // Takes the first listed track, where a new battle draws one at random.
    show.PlayBGMTrack(hasMusic ? BGMTrack{CurrentBattleGround->BGMList.front()} : BGMTrack::Battle_1, false);
    for (bool isPlayer : {true, false}) {
        CombatantRuntime& combatant = CurrentCombatant(isPlayer);
        show.UpdateTeamOrder(isPlayer, false);
        show.ShowCombatant(combatant);
        TellOldestFirst(combatant.BattleStatus, [](auto& effect) { effect.LoadStatusIconInstant(); });
    }
    show.LoadOpponentSprite(CurrentCombatant(false).CharacterSpriteID);
    // No callback here: the one in LoadNewBattleScene would start the battle from its first board.
    show.UncoverScreen({});
    show.ToggleCommandBlock(false, 130);
    show.RefreshReinforcementButton();
}

}  // namespace sorvane
