/*
 * Keeps the steps of a battle in a queue and plays them one by one on the stage's views. The Add
 * methods only append events; RunQueue starts playing, and ExecuteNextBattleEvent takes the front
 * event and hands it to Play with a callback that continues the queue. isPlaying_ keeps a second
 * start from cutting in, and step_ makes callbacks of earlier steps worthless. What an event
 * carries is packed by an Add method and unpacked by the matching case in Play, so the two must
 * agree on fields and their order. InitBattleEventManager has to come before Battle, and Battle
 * before steps that read the battle are played.
 */
#include "screens/battle/BattleEventManager.h"

#include <algorithm>

#include "assets/UISoundPlayer.h"
#include "battle/BattleHost.h"
#include "battle/BattleModule.h"
#include "battle/effects/StatusEffectRuntime.h"
#include "engine/Engine.h"
#include "foundation/Rounding.h"
#include "model/GameData.h"
#include "screens/battle/BattleFxModule.h"
#include "screens/battle/BattleMatrixSlot.h"
#include "screens/battle/BattleSceneUI.h"
#include "screens/battle/CombatSpeechModule.h"
#include "screens/battle/MatrixFxModule.h"
#include "screens/battle/OpponentSpriteController.h"
#include "screens/battle/PlayerSpriteController.h"
#include "screens/common/UITopPanel.h"
#include "server/client/ClientData.h"

namespace sorvane {

using BattleChatterType = BattleChatterData::BattleChatterType;

namespace {

// Each maximum comes before its current value, the order BattleEvent::StatUpdate promises.
std::array<float, 4> StatsOf(const CombatantRuntime& fighter) {
    return {fighter.HealthMax, fighter.HealthCurrent, fighter.ManaMax, fighter.ManaCurrent};
}

}  // namespace

BattleEventManager::BattleEventManager() = default;
BattleEventManager::~BattleEventManager() = default;

// Must run before the first call of Battle(), which passes the host's raw pointer on to the new
// battle. The host stays owned here.
void BattleEventManager::InitBattleEventManager(std::unique_ptr<BattleHost> host) {
    Instance = *this;
    host_ = std::move(host);
}

// Later calls return the same battle. StartTurn and Play use battle_ directly and don't make one,
// so this has to have been called before they run.
BattleModule& BattleEventManager::Battle() {
    if (!battle_) battle_ = std::make_unique<BattleModule>(GameData::Instance(), TheEngine().Random, this, host_.get());
    return *battle_;
}

// ---- Playing

void BattleEventManager::RunQueue() {
    // Does nothing while a step plays, since that step's callback will reach the newly added
    // events anyway. The rules can therefore call it after any addition.
    if (!isPlaying_) ExecuteNextBattleEvent();
}

// Raising step_ first makes the callback of the step just finished stale. The playing flag is
// dropped before the end action runs, so that action can add events and start the queue again.
void BattleEventManager::ExecuteNextBattleEvent() {
    isPlaying_ = false;
    ++step_;
    if (BattleEvents.empty()) return RunOnce(OnBattleEventsEnd);
    // The event is taken out of the queue before it plays, because playing it may add to the queue
    // or clear it.
    const BattleEvent event = std::move(BattleEvents.front());
    BattleEvents.pop_front();
    // Set before Play, not after: a step without a view calls its callback inside Play, and the
    // nested call may already have emptied the queue and cleared the flag. Setting it afterwards
    // would leave the queue blocked.
    isPlaying_ = true;
    Play(event, OnStepEnd());
}

// Remembers the number of the current step. If step 7 gets the callback, its first call raises
// step_ to 8, and a second call finds 7 against 8 and does nothing. The Ref is checked too, as a
// view may finish after this object is gone.
Done BattleEventManager::OnStepEnd() {
    return [self = Ref(*this), step = step_] {
        if (self && self->step_ == step) self->ExecuteNextBattleEvent();
    };
}

// Drops the end action without running it. Raising step_ cuts off callbacks that views still hold,
// so an animation finishing later can't start the next battle's queue. The battle itself is kept.
void BattleEventManager::ClearEvents() {
    BattleEvents.clear();
    OnBattleEventsEnd = nullptr;
    isPlaying_ = false;
    ++step_;
    if (BattleFxModule::Instance) BattleFxModule::Instance->Clear();
}

// Gets no callback, unlike the other steps. Whose turn it is comes from the battle at the time of
// playing, not from the event's IsPlayer.
void BattleEventManager::StartTurn() {
    // Both open or resolve a turn, which runs the queue.
    isPlaying_ = false;
    if (battle_->isPlayerTurn)
        battle_->PlayerTurnStart();
    else
        battle_->EnemyTurn();
    // Both sides are refreshed, opponent first, after the turn call has returned.
    for (bool isPlayer : {false, true}) BattleSceneUI::Instance->UpdateSkillPatternState(battle_->CurrentCombatant(isPlayer));
}

// Each case that should let the queue go on has to call next or hand it to a view. If it does
// neither and leaves isPlaying_ set, RunQueue does nothing from then on. The event is a local of
// the caller, so a reference to it is good only until this returns; work that goes on later needs
// its own copy.
void BattleEventManager::Play(const BattleEvent& event, Done next) {
    BattleSceneUI& ui = *BattleSceneUI::Instance;
    MatrixFxModule& board = *MatrixFxModule::Instance;
    switch (event.BattleEventType) {
        case BattleEventType::MatrixSlotSelect:
            UISoundPlayer::Play(UISound::MatrixSelect);
            // The slot isn't checked when the event is added; at() throws for one outside the
            // board.
            board.Slots.at(event.IntValue)->SetMatrixState(event.IsPlayer ? MatrixState::Player : MatrixState::Enemy, true);
            return next();
        case BattleEventType::MatrixSlotEffect: return board.PlayerMatrixSlotFx(event.IntValue, BattleFxEnum::None, next);
        case BattleEventType::MatrixComboEffect: return board.PlayMatrixComboFx(event.IsPlayer, event.IntArray, next);
        case BattleEventType::PlayBattleFx:
            return BattleFxModule::Instance->AddBattleFxEntries(event.BattleFxEntries, CombatantAnimTarget::None, next);
        case BattleEventType::StatusIconAdd: ui.ActivateIcon(event.StatusIcon); return next();
        case BattleEventType::StatusIconRemove: ui.TerminateStatusIconEnd(event.StatusIcon); return next();
        case BattleEventType::StatusGainNotice:
            // Turns the number that AddStatusGainNoticeEvent stored back into the enumeration.
            return ui.ShowStatusGainNotice(event.IsPlayer, event.StringValue, StatusEffectNature{event.IntValue}, next);
        case BattleEventType::StatusLossNotice:
            return ui.ShowStatusLossNotice(event.IsPlayer, event.StringValue, StatusEffectNature{event.IntValue}, next);
        case BattleEventType::MatrixReset: return board.MatrixReset(event.BoolValue, battle_->MatrixEffectDict, next);
        case BattleEventType::StartPlayerTurn: return StartTurn();
        case BattleEventType::SStrikeDimScreen: return ui.StartFadeIn(next);
        // Skill first, then picture, as AddSStrikeAnim packs them. at() throws if either is
        // absent.
        case BattleEventType::SStrikeAnim: return ui.StartCombatSkillAnim(event.IsPlayer, event.IntList.at(0), event.IntList.at(1), next);
        case BattleEventType::OpponentRetreat: return OpponentSpriteController::Instance->OpponentDeathVanishAnim(next);
        case BattleEventType::OpponentTeamSpriteInit:
        // These two have no view of their own, so the queue moves on at once.
        case BattleEventType::OpponentTeammateDeploy: return next();
        case BattleEventType::OpponentTeamSpriteSwap:
            // The order is read while the fighter who leaves still has its retreating flag, which
            // is cleared only afterwards. A fighter no longer found is skipped.
            ui.UpdateTeamOrder(battle_->TeamOrder(false), false, true);
            if (CombatantRuntime* retreating = battle_->GetCombatant(event.IntArray.at(0))) retreating->IsRetreating = false;
            return next();
        case BattleEventType::OpponentStageEntryAnim: {
            // The ID must belong to a fighter of this battle, since the result is used without a
            // check.
            CombatantRuntime& fighter = *battle_->GetCombatant(event.IntValue);
            ui.UpdateTeamOrder(battle_->TeamOrder(false), false, true);
            UISoundPlayer::PlayBattleSFX(BattleSFX::StageEntry);
            // Shows the values stored with the event rather than the fighter's present ones. The
            // rules may already have resolved later hits, which their own steps are still to show.
            ui.InitOpponentInfo(fighter, event.StatUpdate);
            ui.LoadExistingSStrikePatterns(fighter);
            OpponentSpriteController::Instance->LoadOpponentCharacterSprite(fighter.CharacterSpriteID);
            return OpponentSpriteController::Instance->OpponentStageEntry(next);
        }
        case BattleEventType::OpponentDeathAnim: return BattleFxModule::Instance->AddOpponentDeathAnimEvent(next);
        case BattleEventType::CombatantKOAnim: return ui.StartCombatantKOAnim(next);
        case BattleEventType::PlaySpeechDialogue:
            return CombatSpeechModule::Instance->PlayOpponentDialogue(event.IntArray.at(0), event.IntArray.at(1), event.BoolValue, next);
        case BattleEventType::PlayerSpritePanelOn: return PlayerSpriteController::Instance->ToggleDimPanel(true, next);
        case BattleEventType::PlayerDeathAnim: return BattleFxModule::Instance->AddPlayerDeathAnimEvent(next);
        case BattleEventType::PlayerStageEntryAnim: {
            CombatantRuntime& fighter = *battle_->GetCombatant(event.IntValue);
            ui.UpdateTeamOrder(battle_->TeamOrder(true), true, true);
            ui.InitPlayerInfo(fighter, event.StatUpdate);
            ui.LoadExistingSStrikePatterns(fighter);
            UISoundPlayer::PlayBattleSFX(BattleSFX::StageEntry);
            // This one call takes both the sprite and the callback, where the opponent's entry
            // loads the sprite in a separate call first.
            return PlayerSpriteController::Instance->PlayerStageEntryAnim(fighter.CharacterSpriteID, next);
        }
        case BattleEventType::PlayerRetreatAnim: return PlayerSpriteController::Instance->PlayerVanishAnim(next);
        case BattleEventType::RoundChange: return UITopPanel::Instance->UpdateCombatTurn(event.IntValue, true, next);
        case BattleEventType::StartGame: return ui.StartBattlePanel(next);
        case BattleEventType::WinGame:
        case BattleEventType::LoseGame:
            // The panel takes over; a revival starts the queue anew.
            isPlaying_ = false;
            return ui.StartEndGamePanel(event.BattleEventType == BattleEventType::WinGame);
        // Back from hundredths to seconds: 150 waits 1.5 s.
        case BattleEventType::ForceDelay: RunLater(static_cast<float>(event.IntValue) * 0.01f, next); return;
        default: return;  // nobody adds these; they would stop the queue
    }
}

// Lists waiting events from front to back. The step that is playing has already left the queue and
// isn't among them.
void BattleEventManager::LogCurrentBattlEvents(const std::string& extraInfo) const {
    std::string text = extraInfo + LogText("[", static_cast<int>(BattleEvents.size()), " BattleEvents:]");
    for (const BattleEvent& event : BattleEvents) text += LogText("\n", event.BattleEventType);
    LogInfo(text);
}

void BattleEventManager::LogEventQueue() const {
    std::string text = LogText("Battle Events Queue (", static_cast<int>(BattleEvents.size()), ")");
    for (const BattleEvent& event : BattleEvents) text += LogText("\n[", event.BattleEventType, "]");
    LogInfo(text);
}

// ---- Adding

void BattleEventManager::AddMatrixSlotSelectEvent(bool isPlayerAction, int matrixSlotID) {
    Add({.BattleEventType = BattleEventType::MatrixSlotSelect, .IsPlayer = isPlayerAction, .IntValue = matrixSlotID});
}

void BattleEventManager::AddMatrixFx(int slotID, BattleFxEnum) {
    // The board has nine slots, 0 to 8. Anything else is logged and adds no step.
    if (slotID < 0 || slotID > 8) return LogInfo(LogText("Matrix FX: Invalid slot id for:", slotID));
    Add({.BattleEventType = BattleEventType::MatrixSlotEffect, .IntValue = slotID});
}

// The name and both spans are copied into the event, because it outlives the caller's data. An
// empty combination adds nothing.
void BattleEventManager::AddMatrixComboFx(bool isPlayerAttacker, std::string_view skillName, std::span<const int> combination,
                                          std::span<const int> seedExpParam) {
    if (combination.empty()) return;
    Add({.BattleEventType = BattleEventType::MatrixComboEffect,
         .IsPlayer = isPlayerAttacker,
         .StringValue = std::string(skillName),
         .IntArray = {combination.begin(), combination.end()},
         .IntList = {seedExpParam.begin(), seedExpParam.end()}});
}

void BattleEventManager::AddMatrixResetAnimationEvent(bool startGameMode) {
    Add({.BattleEventType = BattleEventType::MatrixReset, .BoolValue = startGameMode});
}

void BattleEventManager::AddStartPlayerTurnEvent(bool isPlayer) {
    Add({.BattleEventType = BattleEventType::StartPlayerTurn, .IsPlayer = isPlayer});
}

void BattleEventManager::AddRoundChangeEvent(int round) { Add({.BattleEventType = BattleEventType::RoundChange, .IntValue = round}); }

// Stored as whole hundredths, rounded down: 1.25 s becomes 125, while 0.257 s becomes 25 and waits
// 0.25 s. A delay under 0.01 s becomes 0.
void BattleEventManager::AddForceDelay(float delayTime) {
    Add({.BattleEventType = BattleEventType::ForceDelay, .IntValue = FloorToInt(delayTime * 100)});
}

void BattleEventManager::AddBattleFxEvent(std::vector<BattleFxEntry> entries) {
    // An empty list is left out, so it doesn't take up a step.
    if (!entries.empty()) Add({.BattleEventType = BattleEventType::PlayBattleFx, .BattleFxEntries = std::move(entries)});
}

void BattleEventManager::AddSStrikeDimScreenFadeIn() { Add({.BattleEventType = BattleEventType::SStrikeDimScreen}); }

void BattleEventManager::AddSStrikeAnim(bool isPlayer, int skillID, int spriteID) {
    Add({.BattleEventType = BattleEventType::SStrikeAnim, .IsPlayer = isPlayer, .IntList = {skillID, spriteID}});
}

void BattleEventManager::AddStartBattleEvent() { Add({.BattleEventType = BattleEventType::StartGame}); }
// Winning and losing don't pass the callback on. Events added behind them wait until RunQueue is
// called again.
void BattleEventManager::AddWinGameEvent() { Add({.BattleEventType = BattleEventType::WinGame}); }
void BattleEventManager::AddLoseGameEvent() { Add({.BattleEventType = BattleEventType::LoseGame}); }

// Stores health and mana as they are now, for the view to show when the step's turn comes. The
// speech is added after the entry, so it plays once the entry is done.
void BattleEventManager::AddOpponentStageEntryEvent(CombatantRuntime& combatant, bool isBattleStart) {
    Add({.BattleEventType = BattleEventType::OpponentStageEntryAnim, .IntValue = combatant.CombatantID, .StatUpdate = StatsOf(combatant)});
    AddBattleChatEvent(combatant, BattleChatterType::StageEntry, isBattleStart);
}

void BattleEventManager::AddPlayerStageEntryEvent(CombatantRuntime& combatant) {
    Add({.BattleEventType = BattleEventType::PlayerStageEntryAnim, .IntValue = combatant.CombatantID, .StatUpdate = StatsOf(combatant)});
}

void BattleEventManager::AddPlayerSpritePanelOnEvent() { Add({.BattleEventType = BattleEventType::PlayerSpritePanelOn}); }

void BattleEventManager::AddPlayerDeathAnimEvent(int deadCombatantID) {
    Add({.BattleEventType = BattleEventType::PlayerDeathAnim, .IntValue = deadCombatantID});
}

void BattleEventManager::AddOpponentDeathAnimEvent(int deadCombatantID) {
    Add({.BattleEventType = BattleEventType::OpponentDeathAnim, .IntValue = deadCombatantID});
}

void BattleEventManager::AddCombantKOAnimEvent(int combatantID) {
    Add({.BattleEventType = BattleEventType::CombatantKOAnim, .IntValue = combatantID});
}

void BattleEventManager::AddPlayerRetreatEvent() { Add({.BattleEventType = BattleEventType::PlayerRetreatAnim}); }
void BattleEventManager::AddOpponentRetreatEvent() { Add({.BattleEventType = BattleEventType::OpponentRetreat}); }
void BattleEventManager::AddOpponentTeamSpriteEvent() { Add({.BattleEventType = BattleEventType::OpponentTeamSpriteInit}); }

// The fighter who leaves must come first, as Play reads index 0 to clear its retreating flag.
void BattleEventManager::AddOpponentTeamSpriteSwap(int retreatingCombatant, int replacementCombatant) {
    Add({.BattleEventType = BattleEventType::OpponentTeamSpriteSwap, .IntArray = {retreatingCombatant, replacementCombatant}});
}

void BattleEventManager::AddOpponentTeammateDeployEvent(int combatantID, bool isRemoving) {
    Add({.BattleEventType = BattleEventType::OpponentTeammateDeploy, .IntValue = combatantID, .BoolValue = isRemoving});
}

void BattleEventManager::AddBattleAvatarAnimation(int animationID, bool isPlayer) {
    Add({.BattleEventType = BattleEventType::AvatarAnimation, .IsPlayer = isPlayer, .IntValue = animationID});
}

// Speaks each type at most once per fighter by way of UsedBattleChat, and only by chance. With a
// PlayRate of 30, a draw of 29 lets the speech through and a draw of 30 doesn't.
void BattleEventManager::AddBattleChatEvent(CombatantRuntime& combatant, BattleChatterType speechType, bool isBattleStart) {
    std::vector<int>& used = combatant.UsedBattleChat;
    if (std::ranges::find(used, static_cast<int>(speechType)) != used.end()) return;
    const BattleChatterData* chatter = Tables().GetCombatDialogue(combatant.BattleChatID);
    const auto* speech = chatter ? Find(chatter->BattleChatters, speechType) : nullptr;
    // One that misses its chance may come at a later occasion.
    if (!speech || TheEngine().Random.Next(0, 100) >= speech->PlayRate) return;
    // Noted only after the draw has succeeded, so a failed draw doesn't use the speech up.
    used.push_back(static_cast<int>(speechType));
    AddCombatantDialogue(combatant.BattleChatID, speechType, isBattleStart);
}

// Skips both the draw and the list of used speeches, so it can be repeated. It adds nothing if the
// table has no such chatter.
void BattleEventManager::AddBattleTutorialBattleChat(int battleChatterID, BattleChatterType speechType) {
    if (Tables().GetCombatDialogue(battleChatterID)) AddCombatantDialogue(battleChatterID, speechType, false);
}

// An ID of -1 stands for no chatter. Play reads the array as chatter first, speech type second,
// and passes the flag on to the speech view.
void BattleEventManager::AddCombatantDialogue(int battleChatID, BattleChatterType speechType, bool isBattleStart) {
    if (battleChatID == -1) return;
    Add({.BattleEventType = BattleEventType::PlaySpeechDialogue,
         .BoolValue = isBattleStart,
         .IntArray = {battleChatID, static_cast<int>(speechType)}});
}

// ---- Status icons

int BattleEventManager::AddStatusEffectIcon(bool isPlayerFaction, std::string_view statusName, StatusEffectNature statusNature,
                                            int spriteID, int turnRemain, bool queueEvent) {
    // The icon is made at once, because the caller needs its number now; it is activated only when
    // its step plays.
    const int icon = BattleSceneUI::Instance->AddStatusEffectIcon(isPlayerFaction, statusNature, spriteID, turnRemain);
    AddStatusIconAddEvent(icon);
    // queueEvent governs just the notice. The step that activates the icon is added either way.
    if (queueEvent && !statusName.empty()) AddStatusGainNoticeEvent(isPlayerFaction, statusName, statusNature);
    return icon;
}

// Takes effect at once, ahead of any steps still waiting.
void BattleEventManager::SetStatusIconCount(int icon, int count) { BattleSceneUI::Instance->SetStatusIconCount(icon, count); }

void BattleEventManager::AddStatusIconAddEvent(int statusIcon) {
    Add({.BattleEventType = BattleEventType::StatusIconAdd, .StatusIcon = statusIcon});
}

void BattleEventManager::AddStatusIconRemoveEvent(int statusIcon, const StatusEffectRuntime* sert) {
    Add({.BattleEventType = BattleEventType::StatusIconRemove, .StatusIcon = statusIcon});
    // An effect with a maximum of one round disappears without a notice; from two rounds on its
    // loss is told. What the notice needs is read here, so the event keeps no pointer to the
    // effect. Null means just the icon goes.
    if (sert && sert->RoundMax() >= 2) AddStatusLossNoticeEvent(sert->IsHostPlayer(), sert->StatusEffectName, sert->StatusEffectNature);
}

// The name is copied, as the view may refer to text that is gone when the step plays. The nature
// travels as a number in IntValue.
void BattleEventManager::AddStatusGainNoticeEvent(bool isPlayerFaction, std::string_view statusName, StatusEffectNature nature) {
    Add({.BattleEventType = BattleEventType::StatusGainNotice,
         .IsPlayer = isPlayerFaction,
         .IntValue = static_cast<int>(nature),
         .StringValue = std::string(statusName)});
}

void BattleEventManager::AddStatusLossNoticeEvent(bool isPlayerFaction, std::string_view statusName, StatusEffectNature nature) {
    Add({.BattleEventType = BattleEventType::StatusLossNotice,
         .IsPlayer = isPlayerFaction,
         .IntValue = static_cast<int>(nature),
         .StringValue = std::string(statusName)});
}

}  // namespace sorvane
