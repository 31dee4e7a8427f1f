#pragma once

#include <optional>
#include <string>
#include <vector>

#include "game/GameManagerChapter.h"

namespace sorvane {

struct BattleResult;
struct GuildCharData;
struct GuildDepartmentData;
enum class CombatStat : int32_t;
enum class GuildDepartmentID : int32_t;
struct RedeemRewardResult;
struct dbSectPlayerDepartment;
struct dbSectPlayerEvent;
struct dbSectPlayerFriendRequestRecord;
struct dbSectPlayerStage;

// The guild, which the server calls a sect: what is asked of it, and what the player's records say.
class GameManagerGuild {
public:
    static inline Ref<GameManagerGuild> Instance;

    void GetGuildData(Done OnSuccess, Fail OnFail);
    void SetPlayerGuildName(const std::string& GuildName, Done OnSuccess, Fail OnFail);
    void GuildDept_Upgrade(int ID, Done OnSuccess, Fail OnFail);
    void GuildDept_UpgradeComplete(Done OnSuccess, Fail OnFail);
    void GuildMode_Event_StartBattle(int GuildEventID, int GuildEventStage, const std::vector<int>& GuildCharIDs,
                                     Then<const dbSectPlayerStage&> OnSuccess, Fail OnFail);
    void GuildMode_Event_BattleReport(const BattleResult& battleResult, int STE_ID, int StageIndex, const std::vector<int>& GuildCharIDs,
                                      Then<const RedeemRewardResult&, const dbSectPlayerStage&, const dbSectPlayerEvent&> OnSuccess,
                                      Fail OnFail);
    void GuildMode_Event_GetHelpRequestList(Done OnSuccess, Fail OnFail);
    void GuildMode_Event_SendHelpRequest(int STE_ID, int stageIndex, int FRD_PLY_ID, Done OnSuccess, Fail OnFail);
    void GuildMode_Event_StartBattleAssist(int AssistTargetPLY_ID, const std::vector<int>& GuildCharIDs, Done OnSuccess, Fail OnFail);
    void GuildMode_Event_BattleAssistReport(
        int Assist_PLY_ID, const std::vector<int>& BattleRoster, const BattleResult& battleResult,
        Then<const RedeemRewardResult&, const dbSectPlayerFriendRequestRecord&, const dbSectPlayerEvent&> OnSuccess, Fail OnFail);
    void GetGuildPointExchangeList(Done OnSuccess, Fail OnFail);
    void Guild_OnPointExchangePurchase(int SED_ID, int Amount, Then<const RedeemRewardResult&> OnSuccess, Fail OnFail);
    void GetRanking_CurrentSchedule(Done OnSuccess, Fail OnFail);
    void GetRanking_PastSchedule(Done OnSuccess, Fail OnFail);
    void GetRankingDetails(int RankingID, int PageIndex, Done OnSuccess, Fail OnFail);
    // What the departments yield comes one after the other, whichever is asked.
    void GuildDept_ClaimResource(int ID, Then<const RedeemRewardResult&> OnSuccess, Fail OnFail);
    void GuildDept_CapitalProcurement(const std::vector<int>& PCR_IDs, Done OnSuccess, Fail OnFail);
    void GuildDept_SetCombatSkillTrainee(int DeptID, int PCR_ID, int SkillID, Done OnSuccess, Fail OnFail);
    // What there is to know of the departments.
    static const std::vector<GuildDepartmentData>& TempGuildDeptData();
    const GuildDepartmentData* GetGuildDeptData(int ID) const;
    int GetGuildHQLevel() const;
    int GetGuildCapitalCurrent() const;
    int GetDeptUpgradeCost(int DeptID) const;
    bool IsGuildBuildSlotAvaliable() const;
    // Until a department has something to claim; none when it never has.
    std::optional<int> MinutesToYield(int DeptID) const;
    // The player's characters as the guild sees them; none for one that can't be loaded.
    static std::optional<GuildCharData> GetGuildCharData(int PCR_ID);
    static std::vector<GuildCharData> GetGuildCharDataFullList();
    bool IsGuildCharAvaliable(int PCR_ID, int SubjectType = 0) const;
    std::vector<int> GetGuildCharActionSelectionPool(int PurposeType = 0) const;
    static bool IsNewObtainNPC(int ID);

    // ---- nothing in the game asks these ----

    static int GetCharacterUpgradeCost(int /*PCR_ID*/, CombatStat /*StatType*/) { return 10; }
    // Minutes until the guild's next yield of the kind; 0 when there is none to wait for.
    int GetGuildTime_DailyRewardCapital() const { return 0; }
    int GetGuildTime_DailyRewardGold() const;
    int GetGuildTime_DailyRewardSoul() const;
    int GetGuildTime_TimerRewardGold() const;
    int GetGuildTime_TimerRewardSoul() const;
    int GetGuildTime_TimerRewardTrainProgress() const { return 0; }
    // Places for training that are left in a department.
    int GetTrainCourseSlotAvaliability(int ID, int& MaxCount) const;
    // An empty record for a department that isn't built.
    static dbSectPlayerDepartment GetSectPlayerDepartment(int ID);
    bool CanAffordGuildPointExchange(int Cost, bool PlayNotification) const;

private:
    int MinutesToFirst(const std::vector<GuildDepartmentID>& departments) const;
};

}  // namespace sorvane
