#pragma once

#include <array>
#include <memory>
#include <vector>

#include "battle/BattleFxEntry.h"
#include "battle/CombatantRuntime.h"
#include "battle/MatrixState.h"
#include "battle/TargetType.h"
#include "battle/TeamOrder.h"
#include "model/BattleResult.h"
#include "model/BattleSession.h"
#include "model/BattlegroundData.h"
#include "model/CombatCharData.h"
#include "model/GameRandom.h"
#include "model/MatrixEffect.h"

namespace sorvane {

class BattleHost;
class BattlePresentation;
class GameData;
class UnseededRandom;

// One battle: both sides' fighters, the board of nine slots, turns and rounds, and the record of what the player
// did. The rules resolve every move at once; what there is to see goes to the presentation. Without one the
// same rules run headless, and so they do while a stored battle is played again (IsSimulationMode).
class BattleModule {
public:
    SORVANE_NESTED_ENUM(GameState, Inactive = 0, Ongoing = 1, Wingame = 2, LoseGame = 3)

    explicit BattleModule(std::shared_ptr<const GameData> data, UnseededRandom& unseeded, BattlePresentation* presentation = nullptr,
                          BattleHost* host = nullptr);
    ~BattleModule();
    BattleModule(const BattleModule&) = delete;

    // The board. Slots run from left to right and from bottom to top: 4 is the centre; 0, 2, 6, 8 are the corners.
    std::array<MatrixEffect, 9> MatrixEffectDict{};
    std::array<MatrixState, 9> MatrixStateDict{};
    int MatrixResetCount = 0;  // boards dealt so far

    GameState CurrentGameState = GameState::Inactive;
    bool IsSimulationMode = false;
    bool IsTutorialMode = false;  // the tutorial's script decides boards and moves, and nobody can die
    bool isPlayerTurn = false;
    int RoundNumber = 1;
    bool hasPlayerMoved = false, hasOpponentMoved = false;

    // Every fighter of the battle under its number, the player's first.
    std::vector<std::unique_ptr<CombatantRuntime>> CombatantDict;
    int CurrentPlayerCombatantID = -1, CurrentOpponentCombatantID = -1;
    // Those still in the fight; the first is on stage.
    std::vector<int> PlayerIDList, OpponentIDList;

    const BattlegroundData* CurrentBattleGround = nullptr;

    // Every draw of the rules comes from this stream, in an order that a resumed battle repeats.
    GameRandom BattleRandom{0, 0};
    // Chance that no replay repeats.
    UnseededRandom& Unseeded;
    const std::shared_ptr<const GameData> Data;

    // ---- Fighters
    CombatantRuntime& CurrentCombatant(bool isPlayer) const;
    // The fighter across from a side.
    CombatantRuntime& GetCurrentOpponent(bool IsPlayer) const { return CurrentCombatant(!IsPlayer); }
    CombatantRuntime* GetCombatant(int ID) const;
    // The groups leave the dead out unless asked for them; the single answers may be dead.
    std::vector<CombatantRuntime*> GetCombatantRuntime(bool isPlayer, TargetType targetType, bool IncludeDeadPeople = false) const;
    bool IsOnStage(const CombatantRuntime& combatant) const;

    // ---- Moves
    // A plain attack as slots of the board give it, also made by some techniques and effects.
    void PerformMatrixAttack(CombatantRuntime& attacker, BattleFxEntries& fx, bool IsHeavyAttack);
    // The battleground's part in a special strike.
    void OnSStrikeBGEffect(CombatStyle strikeStyle, InstanceAttackModifiers& modifiers) const;

    // ---- Turns and rounds
    // The end of a round: raises the round number, then tells the effects.
    void NextRoundEvents();
    void OnRoundEndStatusEvents();
    // After every move.
    void OnStartTurnStatusEvents();
    // Health or mana of any fighter changed.
    void OnHPMPChangeStatusEvent();

    // ---- What there is to see
    // Shows nothing while the battle is headless or played again.
    BattlePresentation& Presentation() const;
    bool IsWatched() const { return presentation_ && !IsSimulationMode; }
    // Lines of the engine log on ordinary steps are written only for a battle that has a presentation.
    bool IsNoted() const { return presentation_ != nullptr; }
    BattleFxEntries NewFxEntries() const { return BattleFxEntries(IsWatched()); }
    void QueueFx(BattleFxEntries& fx);

    // The log of internal tests.
    std::vector<std::string> BattleLog;
    template <class... Parts>
    void LogBattle(const Parts&... parts) {
        if (isBattleLogOn_) BattleLog.push_back(LogText(parts...));
    }

    // The next number for an effect.
    int NextEffectID() { return effectIDs_++; }

private:
    template <class Hook>
    void TellLivingOnStage(BattleFxEntries& fx, Hook hook);

    BattlePresentation* presentation_;
    BattleHost* host_;
    bool isBattleLogOn_ = false;
    int effectIDs_ = 0;
};

}  // namespace sorvane
