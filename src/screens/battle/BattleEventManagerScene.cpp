/*
 * Carries out the requests of the battle rules that take effect immediately instead of waiting for
 * a turn in the queue. Most methods pass the call straight to the view in charge: the battle
 * screen, the board, the sprites, the top panel or a sound player. Nothing here touches the queued
 * events or gives a view the queue's callback, so a change can be seen before steps added earlier
 * have played. The views are reached through their Instance and mostly used without a check, so
 * the battle scene has to exist first.
 */
#include "assets/BGMPlayer.h"
#include "assets/UISoundPlayer.h"
#include "battle/BattleModule.h"
#include "engine/AudioSource.h"
#include "engine/Engine.h"
#include "engine/Resources.h"
#include "engine/SceneObject.h"
#include "model/BGMTrack.h"
#include "screens/battle/BattleEventManager.h"
#include "screens/battle/BattleFxModule.h"
#include "screens/battle/BattleMatrixSlot.h"
#include "screens/battle/BattleSceneUI.h"
#include "screens/battle/MatrixFxModule.h"
#include "screens/battle/ObjectPool.h"
#include "screens/battle/OpponentSpriteController.h"
#include "screens/battle/PlayerSpriteController.h"
#include "screens/common/UITopPanel.h"
#include "screens/store/UIItemInventory.h"
#include "tables/Localization.h"
#include "ui/Popup.h"
#include "ui/TouchParticle.h"
#include "ui/Transition.h"
#include "ui/UINotification.h"

// What a battle shows at once, beside its queue.

namespace sorvane {

// Showing returns early, so the cleanup of damage displays and pooled objects belongs to hiding
// alone.
void BattleEventManager::ToggleBattleScene(bool isShown) {
    BattleSceneUI::Instance->ShowStage(isShown);
    // What was told on the way here would lie over the opponent's name and health.
    if (isShown) return UINotification::ClearDisplayNotificationQueue();
    BattleFxModule::Instance->ClearDamageDisplays();
    battle::ObjectPool::Unload();
}

void BattleEventManager::ToggleCommandBlock(bool isShown, int) { BattleSceneUI::Instance->ToggleCommandBlock(isShown); }

void BattleEventManager::CoverScreen(std::function<void()> then) { Transition::SetTransitionScreen(true, std::move(then)); }
void BattleEventManager::UncoverScreen(std::function<void()> then) { Transition::SetTransitionScreen(false, std::move(then)); }

void BattleEventManager::SetupBattleGround(const BattlegroundData* ground) { BattleSceneUI::Instance->SetupBattleGround(ground); }
void BattleEventManager::PlayBGMTrack(BGMTrack track, bool fadeIn) { BGMPlayer::PlayBGMTrack(track, true, fadeIn); }

void BattleEventManager::HideAllSlots() { MatrixFxModule::Instance->HideAllSlots(); }

// Expects at least nine states, one per slot in slot order, because the span isn't checked. The
// effects are put in place first and the states set over them. The false given to each slot
// differs from the true a queued slot selection passes.
void BattleEventManager::ShowBoard(std::span<const MatrixEffect> effects, std::span<const MatrixState> states) {
    MatrixFxModule& board = *MatrixFxModule::Instance;
    board.InstantStart(false, effects);
    for (int i = 0; i < 9; ++i) board.Slots[i]->SetMatrixState(states[i], false);
}

// Changes only the board's opacity, to half when it can't be used.
void BattleEventManager::ToggleMatrixSlotAlpha(bool interactable) { MatrixFxModule::Instance->SetAlpha(interactable ? 1 : 0.5f); }

// Replaces the earlier hints completely. The sound depends on finishingSlots alone: other slots or
// strikes without a finishing slot stay silent.
void BattleEventManager::ShowComboHints(std::span<const int> finishingSlots, std::span<const int> otherSlots,
                                        std::span<const int> strikes) {
    MatrixFxModule::Instance->ShowHints(finishingSlots, otherSlots);
    // All three patterns are switched off first, so one that flashed for the last hint doesn't go
    // on when it is missing from strikes.
    for (int i = 0; i < 3; ++i) BattleSceneUI::Instance->ToggleSkillPatternFlash(i, false);
    for (int strike : strikes) BattleSceneUI::Instance->ToggleSkillPatternFlash(strike, true);
    if (finishingSlots.empty()) {
        if (hintSound_) hintSound_->Stop();
        return;
    }
    // Made once, on the first hint that needs it, and then kept. The scene object owns the source;
    // hintSound_ only points to it.
    if (!hintSound_) {
        hintSound_ = &Object().Add<AudioSource>();
        hintSound_->SetGroup(UISoundPlayer::UISoundMixerGroup);
        hintSound_->SetClip(TheEngine().Resources.LoadSound("Audio/UISound/" + Name(UISound::MatrixHintLoop)));
        hintSound_->SetLoop(true);
    }
    // Hints may be updated while the loop is already running, and starting it again would make it
    // jump back to its beginning.
    if (!hintSound_->IsPlaying()) hintSound_->Play();
}

void BattleEventManager::SetPlayerSprite(int spriteID) { PlayerSpriteController::Instance->SetPlayerSprite(spriteID); }
void BattleEventManager::TogglePlayerDimPanel(bool isOn) { PlayerSpriteController::Instance->ToggleDimPanel(isOn); }
void BattleEventManager::LoadOpponentSprite(int spriteID) { OpponentSpriteController::Instance->LoadOpponentCharacterSprite(spriteID); }
void BattleEventManager::ClearOpponentSprite() { OpponentSpriteController::Instance->ClearSprite(); }

void BattleEventManager::StartBattleUI() {
    BattleSceneUI::Instance->StartBattleUI();
    UITopPanel::Instance->SetTopPanelMode(TopPanelMode::CharCombat);  // over the page
}
void BattleEventManager::CloseBattleUI() { BattleSceneUI::Instance->CloseBattleUI(); }
void BattleEventManager::CloseEndgamePanel() { BattleSceneUI::Instance->CloseEndgamePanel(); }

// Shows the fighter's present values, where the queued entry steps show those stored when they
// were added. The stats go in as maximum before current, for health and then mana.
void BattleEventManager::ShowCombatant(CombatantRuntime& combatant) {
    BattleSceneUI& ui = *BattleSceneUI::Instance;
    const BattleSceneUI::Stats stats{combatant.HealthMax, combatant.HealthCurrent, combatant.ManaMax, combatant.ManaCurrent};
    if (combatant.IsPlayerFaction)
        ui.InitPlayerInfo(combatant, stats);
    else
        ui.InitOpponentInfo(combatant, stats);
    ui.LoadExistingSStrikePatterns(combatant);
}

// Needs the battle to have been made through Battle() already, as the order comes from it.
void BattleEventManager::UpdateTeamOrder(bool isPlayer, bool animate) {
    BattleSceneUI::Instance->UpdateTeamOrder(battle_->TeamOrder(isPlayer), isPlayer, animate);
}
// Passes no callback, so nothing waits for the turn display, unlike the queued round change.
void BattleEventManager::UpdateCombatTurn(int round, bool animate) { UITopPanel::Instance->UpdateCombatTurn(round, animate); }
void BattleEventManager::OnPlayerActionPhaseStart(int round) { BattleSceneUI::Instance->OnPlayerActionPhaseStart(round); }
void BattleEventManager::UpdateSkillPatternState(CombatantRuntime& combatant) {
    BattleSceneUI::Instance->UpdateSkillPatternState(combatant);
}
void BattleEventManager::SetPlayerHPCap(float healthMax, float health) { BattleSceneUI::Instance->SetPlayerHPCap(healthMax, health); }
void BattleEventManager::UpdatePlayerHPMPDelta(float health, float mana, DamageType damageType) {
    BattleSceneUI::Instance->UpdatePlayerHPMPDelta(health, mana, damageType);
}
void BattleEventManager::RefreshReinforcementButton() { BattleSceneUI::Instance->RefreshReinforcementButton(); }

// Converts by number, so each value of the rules' Sound must equal that of the UISound it is meant
// to play.
void BattleEventManager::PlaySound(Sound sound) { UISoundPlayer::Play(UISound{static_cast<int>(sound)}); }
void BattleEventManager::Notify(const std::string& text) { UINotification::AddNoficationRequest(text); }
void BattleEventManager::PopupMessage(const std::string& title, const std::string& content, std::function<void()> onClose) {
    // The rules know no language: their own texts are keys, others stay as they are.
    Popup::PopupMessage(Localization::Get(title), Localization::Get(content), std::move(onClose));
}
// The item's ID plays no part: each item gets the same particles.
void BattleEventManager::OnItemUsed(int) { TouchParticle::PlayUseItemPS(); }
void BattleEventManager::CloseItemInventory() {
    // The inventory may not be there, in which case there is nothing to close.
    if (UIItemInventory::Instance) UIItemInventory::Instance->ExitItemInventory();
}
// Goes to the program's log; no view shows it.
void BattleEventManager::ShowBattleLog(const std::string& text) { LogInfo(text); }

}  // namespace sorvane
