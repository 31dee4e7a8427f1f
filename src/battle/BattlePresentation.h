#pragma once

#include <functional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "battle/BattleFxEntry.h"
#include "battle/MatrixState.h"
#include "model/BGMTrack.h"
#include "model/BattleChatterData.h"
#include "model/MatrixEffect.h"
#include "model/StatusEffectNature.h"

namespace sorvane {

class CombatantRuntime;
class StatusEffectRuntime;
struct BattlegroundData;

// Everything that a battle shows. The rules resolve a move at once and queue what there is to see; the battle
// screens override these operations and play the queue afterwards. This class itself is the display of a
// battle that nobody watches: it takes everything and shows nothing.
class BattlePresentation {
public:
    virtual ~BattlePresentation() = default;

    // ---- The queue. RunQueue starts to play it and does nothing while it plays; every played event
    // leads to the next one. The last event of a move is StartPlayerTurn, WinGame or LoseGame.
    virtual void AddMatrixSlotSelectEvent(bool /*isPlayerAction*/, int /*slot*/) {}
    virtual void AddMatrixFx(int /*slot*/, BattleFxEnum) {}
    virtual void AddMatrixComboFx(bool /*isPlayerAttacker*/, std::string_view /*skillName*/, std::span<const int> /*combination*/,
                                  std::span<const int> /*spriteAndSkillIDs*/) {}
    virtual void AddMatrixResetAnimationEvent(bool /*startGameMode*/) {}
    // When it is played, it calls PlayerTurnStart or EnemyTurn, by whose turn it is then.
    virtual void AddStartPlayerTurnEvent(bool /*isPlayer*/) {}
    virtual void AddRoundChangeEvent(int /*round*/) {}
    virtual void AddForceDelay(float /*seconds*/) {}
    virtual void AddBattleFxEvent(std::vector<BattleFxEntry>) {}
    virtual void AddSStrikeDimScreenFadeIn() {}
    virtual void AddSStrikeAnim(bool /*isPlayer*/, int /*skillID*/, int /*spriteID*/) {}
    virtual void AddStartBattleEvent() {}
    virtual void AddWinGameEvent() {}
    virtual void AddLoseGameEvent() {}
    virtual void AddOpponentStageEntryEvent(CombatantRuntime&, bool /*isBattleStart*/) {}
    virtual void AddPlayerStageEntryEvent(CombatantRuntime&) {}
    virtual void AddPlayerSpritePanelOnEvent() {}
    virtual void AddPlayerDeathAnimEvent(int /*combatantID*/) {}
    virtual void AddOpponentDeathAnimEvent(int /*combatantID*/) {}
    virtual void AddCombantKOAnimEvent(int /*combatantID*/) {}
    virtual void AddPlayerRetreatEvent() {}
    virtual void AddOpponentRetreatEvent() {}
    virtual void AddOpponentTeamSpriteSwap(int /*retreatingID*/, int /*replacementID*/) {}
    virtual void AddOpponentTeammateDeployEvent(int /*combatantID*/, bool /*isRemoving*/) {}
    // The fighter may say a line; each fighter says a line of one type at most once.
    virtual void AddBattleChatEvent(CombatantRuntime&, BattleChatterData::BattleChatterType, bool /*isBattleStart*/) {}
    virtual void AddBattleTutorialBattleChat(int /*battleChatID*/, BattleChatterData::BattleChatterType) {}
    virtual void RunQueue() {}
    virtual void ClearEvents() {}
    virtual void LogCurrentBattlEvents(const std::string& /*extraInfo*/) const {}

    // ---- Status icons are known by a number; 0 is none, and no operation minds it. With queueEvent and a name the
    // player is also told of the new status.
    virtual int AddStatusEffectIcon(bool /*isPlayerFaction*/, std::string_view /*statusName*/, StatusEffectNature, int /*spriteID*/,
                                    int /*turnRemain*/, bool /*queueEvent*/) {
        return 0;
    }
    // At once; hidden at 0 and below.
    virtual void SetStatusIconCount(int /*icon*/, int /*count*/) {}
    // Queued. With the effect a notice of the loss follows if it lasted for two rounds or more.
    virtual void AddStatusIconRemoveEvent(int /*icon*/, const StatusEffectRuntime* /*lostEffect*/) {}

    // ---- The scene, all at once
    // The objects of the battle, with the top bar in its battle layout; hidden, the pooled effects go too.
    virtual void ToggleBattleScene(bool /*isShown*/) {}
    // A layer over the whole screen that swallows touches.
    virtual void ToggleCommandBlock(bool /*isShown*/, int /*drawingOrder*/) {}
    // The two halves of the screen transition. What comes after runs later, never within the call.
    virtual void CoverScreen(std::function<void()> /*then*/) {}
    virtual void UncoverScreen(std::function<void()> /*then*/) {}
    // None for a battle without a battleground of its own.
    virtual void SetupBattleGround(const BattlegroundData*) {}
    virtual void PlayBGMTrack(BGMTrack, bool /*fadeIn*/) {}

    // The board: hidden until it is dealt, or shown at once with the slots as they are.
    virtual void HideAllSlots() {}
    virtual void ShowBoard(std::span<const MatrixEffect> /*effects*/, std::span<const MatrixState> /*states*/) {}
    virtual void ToggleMatrixSlotAlpha(bool /*interactable*/) {}
    // Marks the slots that would finish a strike and the others of their patterns, lights the icons of those
    // special strikes, and sounds as long as there is any. Empty lists put all of it out.
    virtual void ShowComboHints(std::span<const int> /*finishingSlots*/, std::span<const int> /*otherSlots*/,
                                std::span<const int> /*strikes*/) {}

    // The fighters' pictures.
    virtual void SetPlayerSprite(int /*spriteID*/) {}
    // Not a step of the queue: the end of its fade must not continue it.
    virtual void TogglePlayerDimPanel(bool /*isOn*/) {}
    virtual void LoadOpponentSprite(int /*spriteID*/) {}
    virtual void ClearOpponentSprite() {}

    // The heads-up display.
    virtual void StartBattleUI() {}
    virtual void CloseBattleUI() {}
    virtual void CloseEndgamePanel() {}
    // Name, health, mana, picture and strike patterns of a fighter on stage.
    virtual void ShowCombatant(CombatantRuntime&) {}
    virtual void UpdateTeamOrder(bool /*isPlayer*/, bool /*animate*/) {}
    virtual void UpdateCombatTurn(int /*round*/, bool /*animate*/) {}
    virtual void OnPlayerActionPhaseStart(int /*round*/) {}
    virtual void UpdateSkillPatternState(CombatantRuntime&) {}
    virtual void SetPlayerHPCap(float /*healthMax*/, float /*health*/) {}
    // The bars move to these values, with the feedback of this kind of change.
    virtual void UpdatePlayerHPMPDelta(float /*health*/, float /*mana*/, DamageType) {}
    virtual void RefreshReinforcementButton() {}

    // ---- Messages
    enum class Sound { GeneralFailure = 3, BattleStart = 51, PlayerTurnStart = 54 };
    virtual void PlaySound(Sound) {}
    virtual void Notify(const std::string& /*text*/) {}
    virtual void PopupMessage(const std::string& /*title*/, const std::string& /*content*/, std::function<void()> /*onClose*/) {}
    virtual void OnItemUsed(int /*itemID*/) {}  // the sparks of a used item, and its new number in the inventory
    virtual void CloseItemInventory() {}
    virtual void ShowBattleLog(const std::string& /*text*/) {}
};

}  // namespace sorvane
