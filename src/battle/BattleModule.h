#pragma once

#include <array>
#include <functional>
#include <memory>
#include <optional>
#include <span>
#include <string>
#include <vector>

#include "battle/BattleFxEntry.h"
#include "battle/CombatantRuntime.h"
#include "battle/MatrixState.h"
#include "battle/ShortList.h"
#include "battle/TargetType.h"
#include "battle/TeamOrder.h"
#include "foundation/DebugHub.h"
#include "model/BattleResult.h"
#include "model/BattleSession.h"
#include "model/BattlegroundData.h"
#include "model/CombatCharData.h"
#include "model/DialogueStartValues.h"
#include "model/GameRandom.h"
#include "model/MatrixEffect.h"
#include "model/StrikePattern.h"

namespace sorvane {

class BattleHost;
class BattlePresentation;
class GameData;
class UnseededRandom;
struct ItemData;

// What a new battle is about.
struct BattleRequest {
    BattleType Type{};
    int BattleID = -1;
    int EventSelection = -1;  // the event's option, or the stage of a guild battle
    bool HasRestartBattle = false;
    std::vector<int> HelperAvaliable;  // friends who may lend a strike
    int DailyHelperUsed = 0;
};

// A stage of a guild battle.
struct GuildStage {
    std::vector<int> EnemyID;
    int bg = 0;
    std::optional<std::string> STE_RemainHP;  // health that the opponents have left, as a JSON list in their order
};

// One battle: both sides' fighters, the board of nine slots, turns and rounds, and the record of what the player
// did. The rules resolve every move at once; what there is to see goes to the presentation. Without one the
// same rules run headless, and so they do while a stored battle is played again (IsSimulationMode).
//
// A headless battle is set up, started with StartBattle and played with MatrixSlotHit; the opponent answers within
// each call. With a presentation, LoadNewBattleScene starts it and the opponent moves when the queue gets there.
//
// One object serves any number of battles, one after the other.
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
    int RemainingSlot() const;

    GameState CurrentGameState = GameState::Inactive;
    bool IsSimulationMode = false;
    bool IsTutorialMode = false;  // the tutorial's script decides boards and moves, and nobody can die
    bool isPlayerTurn = false;
    int RoundNumber = 1;
    // A round ends when both are set. Each stands for the other side's move.
    bool hasPlayerMoved = false, hasOpponentMoved = false;

    // Every fighter of the battle under its number, the player's first, and the records they were built from.
    std::vector<std::unique_ptr<CombatantRuntime>> CombatantDict;
    std::vector<CombatCharData> CombatCharDict;
    int CurrentPlayerCombatantID = -1, CurrentOpponentCombatantID = -1;
    // Those still in the fight; the first is on stage.
    std::vector<int> PlayerIDList, OpponentIDList;
    int PlayerTeamCount = 0, OpponentTeamCount = 0;
    std::vector<sorvane::TeamOrder> PlayerTeamOrders, OpponentTeamOrders;
    std::vector<EnemyKillRecord> DefeatedOpponents;

    const BattlegroundData* CurrentBattleGround = nullptr;
    std::optional<BattleSession> CurrentSession;

    // Every draw of the rules comes from this stream, in an order that a resumed battle repeats.
    GameRandom BattleRandom{0, 0};
    int RandomUseStart = 0;  // draws of the stream before the battle
    // Chooses which statuses are cured. A resumed battle repeats it too, but its draws don't count for the result.
    GameRandom CureRandom{0, 0};
    // For what is only seen and heard.
    UnseededRandom& Unseeded;
    const std::shared_ptr<const GameData> Data;

    // ---- Set-up and end: BattleModuleSetup.cpp
    // Each answers whether there is a battle to start. Otherwise the player reads why, and then leaves it.
    bool SinglePlayBattleSetup(const GameRandom& battleRandom, std::vector<CombatCharData> playerList, const BattleRequest& request);
    bool GuildModeBattleSetup_NPC(const GameRandom& battleRandom, std::vector<CombatCharData> playerList, const BattleRequest& request,
                                  const GuildStage& stage);
    bool GuildModeBattleSetup_PVP(const GameRandom& battleRandom, std::vector<CombatCharData> playerList,
                                  std::vector<CombatCharData> opponentList, const BattleRequest& request);
    bool TestBattleSetup(const GameRandom& battleRandom, int battlegroundID, std::vector<CombatCharData> playerList,
                         std::vector<CombatCharData> opponentList);
    // Uncovers the scene of a battle that was set up, and then starts it. The action runs at once.
    void LoadNewBattleScene(const std::function<void()>& onNewBattleSceneLoaded = {});
    void StartBattle();
    void RestartBattle();
    bool HasRestartedBattle() const;
    void ExitBattle();
    // Reports the result, after the end was shown. Once for each battle.
    void OnBattleConcluded();
    BattleResult GetBattleResult(int randomUseCount) const;

    // ---- Fighters: BattleModule.cpp finds them, BattleModuleCombatants.cpp builds them
    CombatantRuntime& CurrentCombatant(bool isPlayer) const;
    // The fighter across from a side.
    CombatantRuntime& GetCurrentOpponent(bool isPlayer) const { return CurrentCombatant(!isPlayer); }
    CombatantRuntime* GetCombatant(int id) const;
    const CombatCharData* GetCombatCharData(int id) const;
    const std::vector<sorvane::TeamOrder>& TeamOrder(bool isPlayer) const { return isPlayer ? PlayerTeamOrders : OpponentTeamOrders; }
    // The groups leave the dead out unless asked for them; the single answers may be dead.
    std::vector<CombatantRuntime*> GetCombatantRuntime(bool isPlayer, TargetType targetType, bool includeDeadPeople = false) const;
    bool IsOnStage(const CombatantRuntime& combatant) const;
    // A fighter that stands by itself, also used to show a character's battle values.
    std::unique_ptr<CombatantRuntime> CreateCombatantRuntime(const CombatCharData& inputData, bool isPlayerFaction, bool hasHPOverride);
    // The battleground's part in a special strike.
    void OnSStrikeBGEffect(CombatStyle strikeStyle, InstanceAttackModifiers& modifiers) const;

    // ---- Turns and rounds: BattleModuleTurns.cpp
    // Opens the player's input.
    void PlayerTurnStart();
    // The player takes a slot. Taps that are not allowed are ignored.
    void MatrixSlotHit(int slot);
    // The opponent chooses and takes a slot; -1 once the battle is over.
    int EnemyTurn();
    // The end of a round: raises the round number, then tells the effects.
    void NextRoundEvents();
    void OnRoundEndStatusEvents();
    // After every move.
    void OnStartTurnStatusEvents();
    // Health or mana of any fighter changed.
    void OnHPMPChangeStatusEvent();

    // ---- The board: BattleModuleBoard.cpp
    // A plain attack as slots of the board give it, also made by some techniques and effects.
    void PerformMatrixAttack(CombatantRuntime& attacker, BattleFxEntries& fx, bool isHeavyAttack);
    // Whether a side can still complete a pattern.
    bool IsSStrikeAvaliable(std::span<const int> combo, MatrixState matrixState) const;

    // ---- The record of the battle, and playing it again: BattleModuleSession.cpp
    void BattleSession_SetHelperList(std::vector<int> helperIDs, int dailyHelperUsed);
    // Brings a battle back from its record: the stream must stand where it stood when the battle began.
    void ResumeSinglePlayerBattleSession(BattleSession battleSession, std::vector<CombatCharData> playerList,
                                         const GameRandom& battleRandom, bool loadBattleScene);

    // ---- Items and friends' strikes: BattleModuleItems.cpp
    void UseItem(const ItemData& itemData, int useCount, const std::function<void()>& onSuccuess = {});
    bool CanUseHelper() const;
    bool IsHelperStrikeUsed() const;
    std::vector<int> CurrentHelpers() const;
    int CurrentDailyHelpUsed() const;
    void CommenceReinforcementStrike(int skillID, int skillLevel, int helperPLayerID, int helperCharID);

    // ---- For developers' commands
    // After something that takes no turn. Only a fall can change whose turn it is.
    void GoOnWithTurn();
    void ResetTutorialCounters();

    // ---- What there is to see
    // Shows nothing while the battle is headless or played again.
    BattlePresentation& Presentation() const;
    bool IsWatched() const { return presentation_ && !IsSimulationMode; }
    // Lines of the engine log on ordinary steps are written only for a battle that has a presentation.
    bool IsNoted() const { return presentation_ != nullptr; }
    BattleFxEntries NewFxEntries() const { return BattleFxEntries(IsWatched()); }
    void QueueFx(BattleFxEntries& fx);

    // The log of internal tests: the lines since the player's last move, as they come from the hub.
    std::vector<std::string> BattleLog;
    static constexpr int kLogChannel = 123;
    template <class... Parts>
    void LogBattle(const Parts&... parts) {
        if (isBattleLogOn_) DebugHub::Log(kLogChannel, LogText(parts...));
    }

    // The next number for an effect.
    int NextEffectID() { return effectIDs_++; }

private:
    using Slots = ShortList<int, 9>;
    using Scores = std::array<float, 9>;

    struct BattleOpponents {
        std::vector<CombatCharData> OpponentList;
        int BattlegroundID = -1;
    };

    // Set-up.
    std::optional<BattleOpponents> GetSinglePlayBattleSetupData(BattleType battleType, int battleID, int eventSelection) const;
    std::vector<CombatCharData> GetOpponents(std::span<const int> ids) const;
    bool BattleDataSetup(const GameRandom& battleRandom, int battlegroundID, std::vector<CombatCharData> playerList,
                         std::vector<CombatCharData> opponentList, bool hasHPOverride);
    void ShowMissingData(const std::string& title);
    bool BattleRestartDataReset();
    void EnterFirstBoard();
    void SetBattleBGM();
    void InitBattleLog();
    void ShowBattleLog();

    // Fighters.
    void CombatantsSetup(bool isPlayerFaction, const CombatCharData& data, int teamMemberOrder, bool hasHPOverride);
    std::unique_ptr<SpecialStrikeRuntime> SetupSpecialStrikeRuntime(CombatantRuntime& combatant, int skillID, int level);
    void SetupTalentCombatStyleDMGBonus(const CombatCharData& inputData, CombatantRuntime& combatant) const;
    void SetupFoundationTechPermaBuff(const CombatCharData& inputData, CombatantRuntime& combatant) const;
    void SetupCombatantBGEffect(CombatantRuntime& combatant, const CombatCharData& data) const;
    void SetStrikePatterns(CombatantRuntime& combatant, std::optional<int> tutorialOverride);
    void SetupInnerStrengthStatusEffect(CombatantRuntime& combatant);

    // Turns and rounds.
    void OnMatrixSlotSelect(bool isPlayer, int slotID);
    void StartNextRoundCheck(bool isPlayerTurnPreviously, bool forceMatrixReset);
    void PassTurn();
    bool ShallPlayerStartFirst();
    // Buries who fell and brings the next fighter on, with a new board. True when the battle is over.
    bool IsEndofGame(bool& onDeathMatrixReset);
    bool IsTutorialUndeadMode(CombatantRuntime& combatant);
    void CombatantEntrySetup(CombatantRuntime& combatant);
    void ChangeTeamOrder(const CombatantRuntime& combatant, bool isRetreating);
    bool CombatantRetreatCheck();
    void EndTurnDialogueCheck(const DialogueStartValues& startValues);
    template <class Hook>
    void TellLivingOnStage(BattleFxEntries& fx, Hook hook);

    // The board.
    void MatrixReset(bool isStartGame, bool isTutorialBoard);
    Slots RandomMatrixSlot(Slots& avaliableSlots, int slotMin, int slotMax);
    const std::array<MatrixEffect, 9>* GetTutorialMatrix();
    void ProcessPlayerMove(bool isPlayersMove, int latestMove, CombatantRuntime& attacker, CombatantRuntime& target);
    bool DoesSpecialStrikeProc(const CombatantRuntime& attacker, const SpecialStrikeRuntime& strike, const StrikePattern& pattern,
                               int latestMoveSlot);
    void ProcessSlotEffect(CombatantRuntime& combatant, int slotID, MatrixEffect slotEffect);
    void ShowComboHints();
    bool SStrikeImminenceCheck(MatrixState callerState, const StrikePattern& pattern, Slots& finishing, Slots& others) const;

    // The opponent's choice: BattleModuleOpponent.cpp
    int GetEnemyChoice(const Slots& avaliableSlots);
    int GetTutorialEnemyChoice();
    void GetSStrikeScore(const CombatantRuntime& combatant, const SpecialStrikeRuntime& strike, std::span<const StrikePattern> patterns,
                         float scoreMultiplier, Scores& finalScore);
    void ApplyPatterMod(const CombatantRuntime& combatant, const StrikePattern& pattern, float patternMod, Scores& finalScore) const;
    // Its reasons go to the log of internal tests.
    std::function<void(const std::string&)> MatrixTrace();

    // The record.
    void SetupBattleSession(int pcrID, const BattleRequest& request);
    void RecordInput(GameActionType type, int value1, int value2);
    void ResumeBattleSession(const GameRandom& battleRandom, std::vector<CombatCharData> playerList, BattleOpponents opponents);
    void LoadResumeBattleScene();
    void SimBattleMatrixMoveAction(int slot);
    void SimUseItem(int itemID);
    void SimApplyHelperStrike(int skillID, int skillLevel, int helpPlayerID, int helpCharID);

    // Items and friends' strikes.
    void ApplyRevivalEvents(int restorationValue);
    void ApplyMultiStatBoost(int battleStatusID);

    std::vector<int>& IDList(bool isPlayer) { return isPlayer ? PlayerIDList : OpponentIDList; }
    int& CurrentID(bool isPlayer) { return isPlayer ? CurrentPlayerCombatantID : CurrentOpponentCombatantID; }
    // The display itself, also while a battle is played again.
    BattlePresentation& Display() const;
    // An action for later that does nothing once this object is gone.
    std::function<void()> WhileAlive(std::function<void()> action) const;

    BattlePresentation* presentation_;
    BattleHost& host_;
    bool isSetUp_ = false;
    bool isBattleLogOn_ = false;
    int effectIDs_ = 0;
    int attacksInChain_ = 0;
    // How far the tutorial's lists of boards and moves have come.
    int MatrixResetCounter = 0, EnemyMoveCounter = 0;
    // The fighters of the battle before: the display may still show them.
    std::vector<std::unique_ptr<CombatantRuntime>> formerCombatants_;
    std::shared_ptr<int> alive_ = std::make_shared<int>();
};

}  // namespace sorvane
