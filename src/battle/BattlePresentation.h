#pragma once

#include <span>
#include <string_view>
#include <vector>

#include "battle/BattleFxEntry.h"
#include "model/BattleChatterData.h"
#include "model/StatusEffectNature.h"

namespace sorvane {

class CombatantRuntime;
class StatusEffectRuntime;

// Everything that a battle shows. The rules resolve a move at once and queue what there is to see; the battle
// screens override these operations and play the queue afterwards. This class itself is the display of a
// battle that nobody watches: it takes everything and shows nothing.
class BattlePresentation {
public:
    virtual ~BattlePresentation() = default;

    // The queue. Nothing is played before ExecuteNextBattleEvent, and a played event leads to the next one.
    virtual void AddMatrixSlotSelectEvent(bool /*isPlayerAction*/, int /*slot*/) {}
    virtual void AddMatrixFx(int /*slot*/, BattleFxEnum) {}
    virtual void AddMatrixComboFx(bool /*isPlayerAttacker*/, std::string_view /*skillName*/, std::span<const int> /*combination*/,
                                  std::span<const int> /*spriteAndSkillIDs*/) {}
    virtual void AddMatrixResetAnimationEvent(bool /*startGameMode*/) {}
    // Calls PlayerTurnStart or EnemyTurn when it is played.
    virtual void AddStartPlayerTurnEvent(bool /*isPlayer*/) {}
    virtual void AddRoundChangeEvent(int /*round*/) {}
    virtual void AddForceDelay(float /*seconds*/) {}
    virtual void AddBattleFxEvent(std::vector<BattleFxEntry>) {}
    virtual void AddSStrikeDimScreenFadeIn() {}
    virtual void AddSStrikeAnim(bool /*isPlayer*/, int /*skillID*/, int /*spriteID*/) {}
    virtual void AddStartBattleEvent() {}
    virtual void AddWinGameEvent() {}
    virtual void AddLoseGameEvent() {}
    virtual void AddOpponentStageEntryEvent(const CombatantRuntime&, bool /*isBattleStart*/) {}
    virtual void AddPlayerStageEntryEvent(const CombatantRuntime&) {}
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
    virtual void ExecuteNextBattleEvent() {}
    virtual void ClearEvents() {}

    // Status icons are known by a number; 0 is none, and no operation minds it. With queueEvent and a name the
    // player is also told of the new status.
    virtual int AddStatusEffectIcon(bool /*isPlayerFaction*/, std::string_view /*statusName*/, StatusEffectNature, int /*spriteID*/,
                                    int /*turnRemain*/, bool /*queueEvent*/) {
        return 0;
    }
    // At once; hidden at 0 and below.
    virtual void SetStatusIconCount(int /*icon*/, int /*count*/) {}
    // Queued. With the effect a notice of the loss follows if it lasted for two rounds or more.
    virtual void AddStatusIconRemoveEvent(int /*icon*/, const StatusEffectRuntime* /*lostEffect*/) {}
};

}  // namespace sorvane
