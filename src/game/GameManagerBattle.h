#pragma once

#include <optional>
#include <vector>

#include "game/GameManagerChapter.h"

namespace sorvane {

class UIElement;
enum class BattleType : int32_t;
enum class MidTurnActionType : int32_t;
struct BattleResult;
struct BattleSession;
struct CharData;
struct FriendshipInfoCollection;
struct UpdateCharacterBattleEnd_BreedActionReply;

// Battles as the server and the device know them, and the friends who may help in them.
class GameManagerBattle {
public:
    static inline Ref<GameManagerBattle> Instance;

    void StartTournamentBattle(int tournamentID);
    void AdRewardBattleRestart(bool payGold, Done onSuccess, Fail onFail);
    // Battles that were resumed by themselves since the player's last move.
    int ResumeBattleAttemptCount() const;
    void SetResumeBattleAttemptCount(int count);
    void ResetResumeBattleAttempCount();
    void SaveBattleSession(const BattleSession& battlesession);
    std::optional<BattleSession> LoadBattleSession();
    void DeleteBattleSession();
    // Of an account that comes from another device: its moves on this one are old.
    void DeleteBattleSessionOf(int plyID);
    // The character's battle from its beginning.
    void ResetBattleSession(const CharData& charData);
    int GetHelperCount(int perBattleHelpUsed) const;
    std::vector<const FriendshipInfoCollection*> GetHelperStrikeFriendList(int& helperStrikesUsed) const;
    std::vector<int> GetHelperStrikeFriendIDList(int& helperStrikesUsed) const;
    std::vector<int> PCR_List, NPC_List, OpponentIDList;  // the teams of the test group battle
    static constexpr int kOwnTeam = 4, kOtherTeam = 6;    // the most that may fight on either side
    void SetRandomTeams(UIElement& entry);
    void SetDefaultTeams(UIElement& entry);
    void ClearTeams(UIElement& entry);
    void RefreshTeamBattlePanel(UIElement& entry);

    // --- nothing in the game calls this ---
    void UpdateEventBattleStart(int eventID, BattleType battleType, int eventSelection, Done nextAction);

protected:
    void BattleReport_SinglePlayer(int charID, const BattleResult& battleResult, int actionComplete, Done onSuccess, Fail onFail,
                                   bool isForfietBattle);

private:
    void SendBattleStart(MidTurnActionType start, BattleType battleType, int value1, int value2, Done nextAction);
    void OnBattleReportSPSuccess(const UpdateCharacterBattleEnd_BreedActionReply& reply, Done onSuccess, bool isForfietBattle);
};

}  // namespace sorvane
