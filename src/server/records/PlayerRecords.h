#pragma once

#include <string>
#include <vector>

#include "foundation/Record.h"
#include "model/MultiLanguageString.h"
#include "model/NetworkItem.h"

namespace sorvane {

struct dbConfigGame;
struct dbMonthCard;
struct dbPlayerMonthCard;

// What governs a player's stamina. Without a month card both pointers are none.
struct StaminaRules {
    const dbConfigGame& configGame;
    const dbPlayerMonthCard* playerMonthCard = nullptr;
    const dbMonthCard* monthCard = nullptr;
};

// A player's account. Names of players are read and written here as they are shown; on their way they are in
// hexadecimal form.
//
// Natural stamina refills by one point a period up to a maximum, and PLY_FullStaminaTime is the moment at which it
// is full. What lies above the maximum is kept in PLY_StaminaValueAddon and does not refill. Client and server
// work it out alike.
struct dbPlayerInfo {
    // The kind of battle left unfinished.
    SORVANE_NESTED_ENUM(BattleFlag, Empty = 0, Breed = 1, Sect = 2, World = 3)

    int AutoID = 0;
    int PLY_ID = 0;
    std::string PLY_Name;
    int PLY_Sex = 0;
    int PLY_LastFetchMasterMailId = 0;
    int PLY_Coin = 0;
    int PLY_TotalGold = 0;
    int PLY_Gold = 0;      // paid for
    int PLY_FreeGold = 0;  // given
    DateTime PLY_FullStaminaTime;
    int PLY_StaminaValueAddon = 0;
    int PLY_TUTO_STEP = 0;
    DateTime PLY_NewPlayerPackEndTime;
    int PLY_NewPlayerPackStatus = 0;
    int PLY_TotalPayDollars = 0;
    int PLY_SectPoint = 0;
    int PLY_RepresentativeID = 0;  // PCR_ID of the representative character, 0 for none
    std::string PLY_RepresentativeSkill;
    int PLY_Icon = 0;
    int PLY_CharacterSlotLimit = 0;      // all characters
    int PLY_CharacterSaveSlotLimit = 0;  // characters still in play
    int PLY_DailyFSIRedeemStamina = 0;   // taken from friends today
    int PLY_RepresentativeCharacterID = 0;
    std::string PLY_RepresentativeCharacterName;
    int PLY_RepresentativeCharacterCurrentGrade = 0;
    DateTime PLY_LastConnectionDateTime;
    int PLY_DailyBattleHelperCount = 0;
    BattleFlag PLY_BattleFlag{};
    int PLY_BattlePCR_ID = 0;
    int PLY_UnlockCharacterTotalGrade = 0;
    int PLY_TalentExchangePoint = 0;

    bool CheckGold_WithFree(int value) const { return int64_t{PLY_Gold} + PLY_FreeGold >= value; }
    bool CheckGold(int value) const { return PLY_Gold >= value; }

    // The natural stamina at a moment.
    int GetCurrentStaminaPoint(DateTime now, const StaminaRules& rules) const;
    static int GetCurrentStaminaPoint_Time(DateTime fulltime, DateTime now, int maxstamina, int secondperstamina);
    // Seconds a point.
    static int GetRecoverStaminaPeriod(DateTime currentTime, const StaminaRules& rules);
    // With what the month card adds while it is active.
    static int GetNaturalMaxStamina(DateTime currentTime, const StaminaRules& rules);
    // With what this month card adds, if any, and a difference.
    static int GetNaturalMaxStamina(const dbConfigGame& configGame, const dbMonthCard* card, int diff = 0);
    bool CanAddStamina(DateTime now, const StaminaRules& rules) const;
    // Adds stamina, or takes it when negative. False, and nothing changes, when there is too little.
    bool UpdatePlayerStamina(int additivestamina, DateTime now, const StaminaRules& rules);
    // Adds the stamina that comes with a higher natural maximum.
    bool UpdatePlayerMaxNaturalStamina(int additiveMaxNaturalStamina, DateTime now, const StaminaRules& rules);
};
const RecordInfo& RecordOf(const dbPlayerInfo*);

// A log-in. The passwords and the session never reach the log.
struct dbLoginInfo {
    int AutoID = 0;
    int PLY_ID = 0;
    std::string PLY_Name;
    DateTime PLY_RegisterDate, PLY_LastLoginDate;
    int PLY_TotalLoginDay = 0, PLY_TodayLoginCount = 0, PLY_ConsecutiveLogin = 0;
    std::string PLY_Region, PLY_DeviceModel, PLY_DeviceID;
    int PLY_OS = 0;
    std::string PLY_OS_Detail;
    int PLY_Sex = 0;
    std::string PLY_Password;      // made by the server; proves who the player is
    std::string PLY_UserPassword;  // chosen by the player
    std::string PLY_Session;
    std::string PLY_LastHashCode;
};
const RecordInfo& RecordOf(const dbLoginInfo*);

SORVANE_ENUM(SocialPlatformEnum, NONE = 0, FACEBOOK = 1, GOOGLEPLAY = 2, APPLEID = 3)

// A sign-in platform that is bound to the account.
struct dbLoginPlatformInfo {
    int AutoID = 0;
    int PLY_ID = 0;
    SocialPlatformEnum PLY_SocialPlatform{};
};
const RecordInfo& RecordOf(const dbLoginPlatformInfo*);

// The code that moves an account to another device.
struct dbTransferCode {
    int AutoID = 0;
    std::string TransferCode;
    int PLY_ID = 0;
    DateTime ExpireDate;
    int Used = 0;  // 1 once used
    DateTime UseTime;
};
const RecordInfo& RecordOf(const dbTransferCode*);

// One day of a schedule of log-in gifts.
struct dbLoginGift {
    int AutoID = 0;
    int LGF_Group = 0;  // the schedule
    MultiLanguageString LGF_Title;
    DateTime LGF_StartTime, LGF_EndTime;
    int LGF_Loop = 0;
    int LGF_Day = 0;
    std::vector<NetworkItem> LGF_Attactment;
    int LGF_MonthCardScale = 0;

    bool Loop() const { return LGF_Loop == 1; }
    bool MonthCardScale() const { return LGF_MonthCardScale == 1; }
};
const RecordInfo& RecordOf(const dbLoginGift*);

// How far the player is in one schedule.
struct dbLoginGift_Player {
    int AutoID = 0;
    int PLY_ID = 0;
    int LGF_Group = 0;
    int LGP_Day = 0;          // last day taken
    DateTime LGP_LastUpdate;  // and when

    bool ISToday(DateTime now) const { return ISToday(LGP_LastUpdate, now); }
    static bool ISToday(DateTime check, DateTime now) { return check.Date() == now.Date(); }
};
const RecordInfo& RecordOf(const dbLoginGift_Player*);

}  // namespace sorvane
