#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "foundation/Record.h"
#include "model/GuildDepartmentData.h"
#include "model/NetworkItem.h"
#include "model/ShopLimitPeriod.h"

namespace sorvane {

// The server's records of the guild mode. They call a guild a sect.

// ---- the guild ----

struct dbSectPlayer {
    int AutoId = 0;
    int PLY_ID = 0;
    std::string SEC_Name;
    int SEC_Coin = 0, SEC_CoinLimit = 0;
    int SEC_Soul = 0;
    int SEC_PowerPoint = 0;
    int SEC_RankingPowerPoint = 0;
    DateTime SEC_LastRankingPointUpdateTime;
    std::string SEC_Status;
    int SEC_BuildSlotCount = 0;
    int SEC_TotalCoin = 0, SEC_TotalSoul = 0, SEC_TotalPowerPoint = 0;  // ever earned

    bool IsCoinOver(int addition) const { return int64_t{SEC_Coin} + addition > SEC_CoinLimit; }
    void AddCoin(int n);
    void AddSoul(int n);
    void AddPowerPoint(int n);
    // False, and nothing changes, when less than that is held.
    bool ConsumeCoin(int n);
    bool ConsumeSoul(int n);
    bool ConsumePowerPoint(int n);
    bool CanConsumePowerPoint(int n) const { return SEC_PowerPoint >= n; }
};
const RecordInfo& RecordOf(const dbSectPlayer*);

struct dbSectPlayerDepartment {
    int AutoId = 0;
    int PLY_ID = 0;
    GuildDepartmentID SPD_ID{};
    DepartmentType SPD_Type{};
    int SPD_Level = 0;
    DateTime SPD_BuildingFreeTime;  // when the building work ends; 2000-01-01 for none
    DateTime SPD_LastActionTime;
    std::string SPD_ActionCustomData;

    // The characters at work in a department, each with the time of its last action: "12x3600/15x7200".
    struct GuildStarActionData {
        struct Star {
            int ID = 0;
            DateTime LastActionDateTime;
        };
        std::vector<Star> Stars;

        explicit GuildStarActionData(std::string_view text);
        // The time stamp counts seconds since 2020.
        static std::string AppendData(std::string original, int pcrID, int timestamp);
    };

    bool IS_BuildingFree() const { return SPD_BuildingFreeTime == DateTime::FromCivil(2000, 1, 1); }
    bool CanBuildingFinish(DateTime now) const { return !IS_BuildingFree() && SPD_BuildingFreeTime <= now; }
    bool IS_ActionFree() const { return true; }
    // Whole units since the last action; 0 while it lies ahead.
    int GetActionDifferentSecond(DateTime now) const;
    int GetActionDifferentMinute(DateTime now) const { return GetActionDifferentSecond(now) / 60; }
    // The department whose level stands for the guild's.
    static constexpr GuildDepartmentID GetDepartmentEnum_TotalLevel() { return GuildDepartmentID::HQ; }
};
const RecordInfo& RecordOf(const dbSectPlayerDepartment*);

// ---- guild events ----

SORVANE_ENUM(SectStageStatus, None = 0, Finish = 1, FinishedByFriend = 2)

struct StageDetail {
    int ID = 0;
    int StageIndex = 0;
    std::vector<int> EnemyID;
    int bg = 0;
    std::vector<NetworkItem> rewards;
    std::string stagesetting;
    int Point = 0;
};
const RecordInfo& RecordOf(const StageDetail*);

struct dbSectEvent {
    int AutoId = 0;
    int STE_ID = 0;
    std::string STE_Type;                         // "Boss" for the event with a boss
    std::vector<StageDetail> STE_StageDetailObj;  // travels as a JSON text of its own, STE_StageDetail
    int STE_isDailyResetCharacterCoolDown = 0;
    TimeSpan STE_CharacterCoolDown, STE_NewBreedCharacterCoolDown;
    int STE_FriendAssistanceDailyCount = 0;
    std::string STE_Title, STE_Descrpition;
    std::vector<NetworkItem> STE_CompleteReward;
    DateTime STE_StartTime, STE_EndTime;
};
const RecordInfo& RecordOf(const dbSectEvent*);

struct dbSectEventStages {
    int ID = 0;
    std::string Title, Description;
    std::vector<StageDetail> StageDetails;
};
const RecordInfo& RecordOf(const dbSectEventStages*);

struct dbSectPlayerEvent {
    int AutoId = 0;
    int PLY_ID = 0;
    int STE_ID = 0;
    int STE_Point = 0;
    int STE_StageIndex = 0;
    std::string STE_CrrentBattle;
};
const RecordInfo& RecordOf(const dbSectPlayerEvent*);

struct dbSectPlayerStage {
    int AutoId = 0;
    int PLY_ID = 0;
    int STE_ID = 0;
    int STE_StageIndex = 0;
    std::string STE_TotalDamage;
    std::string STE_RemainHP;  // of each enemy, as a JSON list
    SectStageStatus STE_Finished{};
    DateTime STE_LastUpdate;
    int STE_PLYChallengeCount = 0, STE_OthersChallengeCount = 0;
};
const RecordInfo& RecordOf(const dbSectPlayerStage*);

// ---- help among friends ----

struct dbSectPlayerAssistance {
    int AutoId = 0;
    int PLY_ID = 0;
    int PLY_ID_BossOwner = 0;
    int STE_ID = 0;
    int STE_StageIndex = 0;
    std::vector<int> PSA_Damage;
    int PSA_Day = 0;
    DateTime PSA_DateTime;
};
const RecordInfo& RecordOf(const dbSectPlayerAssistance*);

struct dbSectPlayerFriendRequest {
    int AutoId = 0;
    int PLY_ID = 0;
    int PSR_Count = 0, PSR_TotalCount = 0;
    DateTime PSR_LastUpdate;
};
const RecordInfo& RecordOf(const dbSectPlayerFriendRequest*);

struct dbSectPlayerFriendRequestRecord {
    int AutoId = 0;
    int PLY_ID = 0;         // who asks
    int PLY_ID_Friend = 0;  // and whom
    int PSR_Day = 0;
    int STE_ID = 0;
    int STE_StageIndex = 0;
    DateTime PSR_DateTime;
    std::optional<DateTime> PSR_ResponeDateTime;
};
const RecordInfo& RecordOf(const dbSectPlayerFriendRequestRecord*);

// ---- characters in the guild ----

struct dbSectPlayerCharacterChallenge {
    int AutoId = 0;
    int PLY_ID = 0;
    int PCR_CharacterID = 0;
    int PCC_ChallengeCount = 0, PCC_TotalChallengeCount = 0;
    DateTime PCC_LastUpdateTime;
};
const RecordInfo& RecordOf(const dbSectPlayerCharacterChallenge*);

struct dbSectPlayerCharacterPlus {
    int AutoId = 0;
    int PLY_ID = 0;
    int SPC_Type = 0;
    int PCR_CharacterID = 0;
    std::string SPC_Detail;  // the character's guild training
    int SPC_TotalPowerPoint = 0, SPC_PowerUpCount = 0;
    DateTime SPC_LastUpdateTime;
};
const RecordInfo& RecordOf(const dbSectPlayerCharacterPlus*);

// ---- the exchange of guild points ----

struct dbSectExchangeData {
    int AutoId = 0;
    int SED_ID = 0;
    std::string SED_NAME, SED_DESC, SED_TAG;
    std::vector<NetworkItem> SED_Attachment;
    NetworkItem SED_Price;
    ShopLimitPeriod LIMIT_PERIOD{};
    int LIMIT_VAL = 0;
    DateTime SED_StartTime, SED_ENDTime;
    std::string SED_Image;
};
const RecordInfo& RecordOf(const dbSectExchangeData*);

struct dbSectExchangePlayerData {
    int AutoId = 0;
    int PLY_ID = 0;
    int SED_ID = 0;
    int SED_Count = 0, SED_TotalCount = 0;
    DateTime SED_LastUpdateTime;
};
const RecordInfo& RecordOf(const dbSectExchangePlayerData*);

}  // namespace sorvane
