#pragma once

#include <string>
#include <string_view>

#include "foundation/Record.h"
#include "model/MultiLanguageString.h"

namespace sorvane {

enum class APIRequestFunc : int32_t;

// The tuning of the client that the server sends at start-up.
struct dbConfigGame {
    int AutoID = 0;
    std::string MinIOSVersion, MinAndroidVersion;
    int DataVersion = 0;   // of the game tables
    int LogicVersion = 0;  // above 10000 the server runs the old logic
    int MaxPlayerLevel = 0, MaxCardLevel = 0;
    int MaxGoldValue = 0, MaxCoinValue = 0;
    int AccTransferOnOff = 0;  // version gates with four decimals: 10203 is 1.0203
    int AndroidPromoCodeEnable = 0;
    int IosPromoCodeEnable = 0;
    int ServerBusyFlag = 0;
    int PlayerCharacterSlotLimit_Init = 0, PlayerCharacterSlotLimit_Max = 0;
    int PlayerCharacterSaveSlotLimit_Init = 0, PlayerCharacterSaveSlotLimit_Max = 0;
    int ConnectionTimeOut = 0;
    int MaxDailyAdsCount = 0;
    int MaxReceiveFSI_DailyRewardStamina = 0;  // most stamina from friends in a day
    int FSI_DailyRewardStamina = 0, FSI_DailyRewardStamina_Battle = 0;
    int PlayerMaxDailyBattleHelperCount = 0;   // helpers a day,
    int FriendShipDailyBattleHelperCount = 0;  // times a day that one friend may help,
    int MaxBattleHelperCountInSameGame = 0;    // and helpers a battle
    int MaxNaturalStaminaValue = 0;            // without a month card
    int MaxNaturalStaminaValueLimit = 0;       // with every addition
    int MaxStaminaValue = 0;                   // with what lies above the natural maximum
    int StaminaRecoverPeriod = 0;              // seconds a point
    int StaminaPerUnlockCharacterGrade = 0;
    int GoldPerCharacterChip = 0;
    int ExpandPlayerCharacterSlotItemId = 0;
    std::string HomePageDisplayRandomList;
    int ActionEventRefershStamina = 0;
    int GoldPerStamina = 0;
    int DailyAdsTotalCountLimit = 0;
    int VideoReward_Gold = 0;  // price of not watching an advert
    int ExpandPlayerCharacterSlotCount = 0;
    int GameValues_ElapseDayBlocker = 0;
    int FriendShipList_InitCount = 0;  // most friends

    // Versions of the application compare as texts: 1.10 comes before 1.9.
    static std::string GateText(int gate);
    bool IsUpdateNeeded(std::string_view applicationVersion) const { return applicationVersion < MinAndroidVersion; }
    bool IsTransferCodeOn(std::string_view applicationVersion) const { return applicationVersion < GateText(AccTransferOnOff); }
    // Always in an internal test build.
    bool IsPromoCodeEnable(std::string_view applicationVersion, bool isInternalTest) const;
};
const RecordInfo& RecordOf(const dbConfigGame*);

// Switches of services outside the game; nothing reads them so far.
struct dbConfigFunctionOnOff {
    int Analytics = 1, Adverts = 1, SocialNetwork = 1;
};

// Where the game server listens. Each class of requests has a range of ports of its own and moves on in it
// with every request that finally failed.
struct dbConfigServer {
    struct Range {
        int low = 0, high = 0;  // high itself is never used
    };
    struct PortRange {
        Range NomalPort, IAPPort, CSVPort, BreedPort, OldVersionPort;
        int ServerSort = 0;  // this client's place in every range
    };

    int AutoID = 0;
    std::string ServerRedirect;  // the host of all further requests
    std::string PortString;      // "5100-5105;5200-5202": normal, purchases, tables, raising, raising by old logic
    PortRange Port;
    OrderedMap<int, int> PortFailCount;  // by class

    // Reads the ranges. Those that the text lacks are the first one. False when an entry is no range.
    bool Init(int sort);
    int GetPortByFunc(APIRequestFunc func) const;
    void PortFail(APIRequestFunc func);
};
const RecordInfo& RecordOf(const dbConfigServer*);

// Shown while the server takes no players.
struct dbServerBusyNotice {
    int AutoId = 0;
    MultiLanguageString Title, Body;
    sorvane::DateTime DateTime;  // never travels
};
const RecordInfo& RecordOf(const dbServerBusyNotice*);

}  // namespace sorvane
