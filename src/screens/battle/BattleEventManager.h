#pragma once

#include <deque>
#include <memory>

#include "battle/BattlePresentation.h"
#include "engine/Behaviour.h"
#include "foundation/Callback.h"
#include "screens/battle/BattleEvent.h"

namespace sorvane {

class AudioSource;
class BattleHost;
class BattleModule;

// The battle of the scene and what the player sees of it. The rules resolve a move at once and add its steps here; they
// are then played one after the other, each on one of the stage's views.
//
// A view gets what runs when it is done. Whatever else ends later, as after a restart, can't continue the queue.
class BattleEventManager : public Behaviour, public BattlePresentation {
public:
    static inline Ref<BattleEventManager> Instance;

    BattleEventManager();
    ~BattleEventManager() override;
    // What the battle asks of the game around it.
    void InitBattleEventManager(std::unique_ptr<BattleHost> host);
    // Made when it is first asked for, with the tables as they are then.
    BattleModule& Battle();

    // Plays the next step, or what was set for the end of the queue.
    void ExecuteNextBattleEvent();
    void SetOnBattleEventEndAction(Done action) { OnBattleEventsEnd = std::move(action); }
    bool IsPlaying() const { return isPlaying_; }
    void LogCurrentBattlEvents(const std::string& extraInfo) const override;
    void LogEventQueue() const;

    // --- the queue ---
    void RunQueue() override;
    void ClearEvents() override;
    void AddMatrixSlotSelectEvent(bool isPlayerAction, int matrixSlotID) override;
    void AddMatrixFx(int slotID, BattleFxEnum matrixFxType) override;
    void AddMatrixComboFx(bool isPlayerAttacker, std::string_view skillName, std::span<const int> combination,
                          std::span<const int> seedExpParam) override;
    void AddMatrixResetAnimationEvent(bool startGameMode) override;
    void AddStartPlayerTurnEvent(bool isPlayer) override;
    void AddRoundChangeEvent(int round) override;
    void AddForceDelay(float delayTime) override;
    void AddBattleFxEvent(std::vector<BattleFxEntry> entries) override;
    void AddSStrikeDimScreenFadeIn() override;
    void AddSStrikeAnim(bool isPlayer, int skillID, int spriteID) override;
    void AddStartBattleEvent() override;
    void AddWinGameEvent() override;
    void AddLoseGameEvent() override;
    void AddOpponentStageEntryEvent(CombatantRuntime& combatant, bool isBattleStart) override;
    void AddPlayerStageEntryEvent(CombatantRuntime& combatant) override;
    void AddPlayerSpritePanelOnEvent() override;
    void AddPlayerDeathAnimEvent(int deadCombatantID) override;
    void AddOpponentDeathAnimEvent(int deadCombatantID) override;
    void AddCombantKOAnimEvent(int combatantID) override;
    void AddPlayerRetreatEvent() override;
    void AddOpponentRetreatEvent() override;
    void AddOpponentTeamSpriteEvent();
    void AddOpponentTeamSpriteSwap(int retreatingCombatant, int replacementCombatant) override;
    void AddOpponentTeammateDeployEvent(int combatantID, bool isRemoving) override;
    void AddBattleChatEvent(CombatantRuntime& combatant, BattleChatterData::BattleChatterType speechType, bool isBattleStart) override;
    void AddBattleTutorialBattleChat(int battleChatterID, BattleChatterData::BattleChatterType speechType) override;
    void AddBattleAvatarAnimation(int animationID, bool isPlayer);
    int AddStatusEffectIcon(bool isPlayerFaction, std::string_view statusName, StatusEffectNature statusNature, int spriteID,
                            int turnRemain, bool queueEvent) override;
    void SetStatusIconCount(int icon, int count) override;
    void AddStatusIconAddEvent(int statusIcon);
    void AddStatusIconRemoveEvent(int statusIcon, const StatusEffectRuntime* sert) override;
    void AddStatusGainNoticeEvent(bool isPlayerFaction, std::string_view statusName, StatusEffectNature nature);
    void AddStatusLossNoticeEvent(bool isPlayerFaction, std::string_view statusName, StatusEffectNature nature);

    // --- the scene, all at once: BattleEventManagerScene.cpp ---
    void ToggleBattleScene(bool isShown) override;
    void ToggleCommandBlock(bool isShown, int drawingOrder) override;
    void CoverScreen(std::function<void()> then) override;
    void UncoverScreen(std::function<void()> then) override;
    void SetupBattleGround(const BattlegroundData* ground) override;
    void PlayBGMTrack(BGMTrack track, bool fadeIn) override;
    void HideAllSlots() override;
    void ShowBoard(std::span<const MatrixEffect> effects, std::span<const MatrixState> states) override;
    void ToggleMatrixSlotAlpha(bool interactable) override;
    void ShowComboHints(std::span<const int> finishingSlots, std::span<const int> otherSlots, std::span<const int> strikes) override;
    void SetPlayerSprite(int spriteID) override;
    void TogglePlayerDimPanel(bool isOn) override;
    void LoadOpponentSprite(int spriteID) override;
    void ClearOpponentSprite() override;
    void StartBattleUI() override;
    void CloseBattleUI() override;
    void CloseEndgamePanel() override;
    void ShowCombatant(CombatantRuntime& combatant) override;
    void UpdateTeamOrder(bool isPlayer, bool animate) override;
    void UpdateCombatTurn(int round, bool animate) override;
    void OnPlayerActionPhaseStart(int round) override;
    void UpdateSkillPatternState(CombatantRuntime& combatant) override;
    void SetPlayerHPCap(float healthMax, float health) override;
    void UpdatePlayerHPMPDelta(float health, float mana, DamageType damageType) override;
    void RefreshReinforcementButton() override;
    void PlaySound(Sound sound) override;
    void Notify(const std::string& text) override;
    void PopupMessage(const std::string& title, const std::string& content, std::function<void()> onClose) override;
    void OnItemUsed(int itemID) override;
    void CloseItemInventory() override;
    void ShowBattleLog(const std::string& text) override;

private:
    void Add(BattleEvent event) { BattleEvents.push_back(std::move(event)); }
    void AddCombatantDialogue(int battleChatID, BattleChatterData::BattleChatterType speechType, bool isBattleStart);
    // Continues the queue, if the step that gets it is still the one that plays.
    Done OnStepEnd();
    void Play(const BattleEvent& event, Done next);
    void StartTurn();

    std::unique_ptr<BattleHost> host_;
    std::unique_ptr<BattleModule> battle_;
    std::deque<BattleEvent> BattleEvents;
    Done OnBattleEventsEnd;
    bool isPlaying_ = false;
    int step_ = 0;
    AudioSource* hintSound_ = nullptr;  // beside this, once there was a hint
};

}  // namespace sorvane
