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

    void GetGuildData(Done onSuccess, Fail onFail);
    void SetPlayerGuildName(const std::string& guildName, Done onSuccess, Fail onFail);
    void GuildDept_Upgrade(int id, Done onSuccess, Fail onFail);
    void GuildDept_UpgradeComplete(Done onSuccess, Fail onFail);
    void GuildMode_Event_StartBattle(int guildEventID, int guildEventStage, const std::vector<int>& guildCharIDs,
                                     Then<const dbSectPlayerStage&> onSuccess, Fail onFail);
    void GuildMode_Event_BattleReport(const BattleResult& battleResult, int steID, int stageIndex, const std::vector<int>& guildCharIDs,
                                      Then<const RedeemRewardResult&, const dbSectPlayerStage&, const dbSectPlayerEvent&> onSuccess,
                                      Fail onFail);
    void GuildMode_Event_GetHelpRequestList(Done onSuccess, Fail onFail);
    void GuildMode_Event_SendHelpRequest(int steID, int stageIndex, int frdPlyID, Done onSuccess, Fail onFail);
    void GuildMode_Event_StartBattleAssist(int assistTargetID, const std::vector<int>& guildCharIDs, Done onSuccess, Fail onFail);
    void GuildMode_Event_BattleAssistReport(
        int assistPlyID, const std::vector<int>& battleRoster, const BattleResult& battleResult,
        Then<const RedeemRewardResult&, const dbSectPlayerFriendRequestRecord&, const dbSectPlayerEvent&> onSuccess, Fail onFail);
    void GetGuildPointExchangeList(Done onSuccess, Fail onFail);
    void Guild_OnPointExchangePurchase(int sedID, int amount, Then<const RedeemRewardResult&> onSuccess, Fail onFail);
    void GetRanking_CurrentSchedule(Done onSuccess, Fail onFail);
    void GetRanking_PastSchedule(Done onSuccess, Fail onFail);
    void GetRankingDetails(int rankingID, int pageIndex, Done onSuccess, Fail onFail);
    // Pays what one department has yielded, whichever is asked for.
    void GuildDept_ClaimResource(int id, Then<const RedeemRewardResult&> onSuccess, Fail onFail);
    void GuildDept_CapitalProcurement(const std::vector<int>& pcrIDs, Done onSuccess, Fail onFail);
    void GuildDept_SetCombatSkillTrainee(int deptID, int pcrID, int skillID, Done onSuccess, Fail onFail);
    // What there is to know of the departments.
    static const std::vector<GuildDepartmentData>& TempGuildDeptData();
    const GuildDepartmentData* GetGuildDeptData(int id) const;
    int GetGuildHQLevel() const;
    // The levels of all departments, and how many there can be.
    int GetGuildLevels() const;
    int GetGuildLevelLimit() const;
    int GetGuildCapitalCurrent() const;
    int GetDeptUpgradeCost(int deptID) const;
    bool IsGuildBuildSlotAvaliable() const;
    // Until a department has something to claim; none when it never has.
    std::optional<int> MinutesToYield(int deptID) const;
    // The player's characters as the guild sees them; none for one that can't be loaded.
    static std::optional<GuildCharData> GetGuildCharData(int pcrID);
    static std::vector<GuildCharData> GetGuildCharDataFullList();
    bool IsGuildCharAvaliable(int pcrID, int subjectType = 0) const;
    std::vector<int> GetGuildCharActionSelectionPool(int purposeType = 0) const;
    static bool IsNewObtainNPC(int id);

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
    int GetTrainCourseSlotAvaliability(int id, int& maxCount) const;
    // An empty record for a department that isn't built.
    static dbSectPlayerDepartment GetSectPlayerDepartment(int id);
    bool CanAffordGuildPointExchange(int cost, bool playNotification) const;

private:
    int MinutesToFirst(const std::vector<GuildDepartmentID>& departments) const;
};

}  // namespace sorvane
