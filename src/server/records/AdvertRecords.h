#pragma once

#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "foundation/Record.h"
#include "model/MultiLanguageString.h"
#include "model/NetworkItem.h"

namespace sorvane {

// What a rewarded advert pays for.
SORVANE_ENUM(AdsUsage, None = 0, GachaCost_Once = 1, GachaCost_Multi = 2, RecoverStamina_Random_Item = 3, Random_CharacterCoin = 4,
             RestartBattle = 5, RefreshEvent = 6, RefreshEventSelection = 7, RecoverStamina_UserActive = 8)

// One kind of month card.
struct dbMonthCard {
    int MHC_ID = 0;
    int MHC_Days = 0;
    int MHC_StaminaAddon = 0;  // raises the natural maximum of stamina
    std::vector<NetworkItem> MHC_DailyGifts;
    int MHC_FreeGaChaPeriodCount = 0;  // more draws for adverts
    int MHC_LoginBonusScale = 0;
    int MHC_StamainaPeriod = 0;  // seconds a point of stamina; 0 or less for no change
    int MHC_TempPlayingSaveCharacterSlotExpand = 0;
    int MHC_ResetEventSelectionTimes = 0;
    MultiLanguageString MHC_Title, MHC_Description;
    bool MHC_SkipAds_ResetEvent = false, MHC_SkipAds_ResetEventSelection = false, MHC_SkipAds_FreeGacha = false,
         MHC_SkipAds_RecoverStamina_Random_Item = false, MHC_SkipAds_RestartBattle = false;
};
const RecordInfo& RecordOf(const dbMonthCard*);

// The month card that a player holds, or held last.
struct dbPlayerMonthCard {
    int AutoID = 0;
    int PLY_ID = 0;
    int MHC_ID = 0;
    DateTime MHC_ActiveDate, MHC_EndDate;  // still active at its end

    bool IsActive(DateTime now) const { return MHC_EndDate >= now; }
    // What a purchase makes of the card held last. It extends one that is still active.
    static dbPlayerMonthCard Purchase(const std::optional<dbPlayerMonthCard>& last, int plyID, const dbMonthCard& card, DateTime now);
};
const RecordInfo& RecordOf(const dbPlayerMonthCard*);

// The player's uses of one allowance.
struct dbPlayerAdsDaily {
    int AutoID = 0;
    int PLY_ID = 0;
    int ADS_ID = 0;
    DateTime ADS_LastTime;
    // Today's uses: adverts watched, waived by a month card, paid with gold.
    int ADS_DailyCount = 0, ADS_DailyMonthCardSkipCount = 0, ADS_DailyUseGoldCount = 0;
    int ADS_TotalAdsCount = 0, ADS_TotalMonthCardSkipCount = 0, ADS_TotalUseGoldCount = 0;
    int ADS_TotalCount = 0;

    void BeginDay() { ADS_DailyCount = ADS_DailyMonthCardSkipCount = ADS_DailyUseGoldCount = 0; }
    int GetDailyCount_AllType() const { return ADS_DailyCount + ADS_DailyMonthCardSkipCount + ADS_DailyUseGoldCount; }
    int GetDailyCount_AdsType() const { return ADS_DailyCount; }
};
const RecordInfo& RecordOf(const dbPlayerAdsDaily*);

struct dbPlayerAdsRecord {
    int AutoID = 0;
    int PLY_ID = 0;
    int ADS_ID = 0;
    sorvane::DateTime DateTime;
};
const RecordInfo& RecordOf(const dbPlayerAdsRecord*);

// An allowance of adverts: so many uses a day, of which one comes back every period up to a limit.
struct dbAdsSetting {
    int ADS_ID = 0;
    int ADS_dailyLimit = 0;   // 0 or less for none
    int ADS_PeroidLimit = 0;  // most uses that periods save up
    int ADS_Period = 0;       // seconds; 0 or less for no waiting
    AdsUsage ADS_Usage{};
    std::string ADS_Property;  // tells allowances of one usage apart
    DateTime START_TIME, END_TIME;
    std::optional<DateTime> ADS_DailyResetTime;  // the time of day at which the periods start afresh

    // The uses left, and the seconds that the period under way has run. Those are negative while uses are left
    // that no period gave. The month card is the one that is active now, if any.
    int GetRemainCount(const dbPlayerAdsDaily& dbPlayerAds, const dbMonthCard* monthCard, DateTime now, int& remainsecond) const;
    // The moment from which periods are counted.
    DateTime GetLastActiveTime(const dbPlayerAdsDaily& dbPlayerAds, DateTime now) const;
    DateTime GetResetTime(DateTime now) const;  // the last one
    int GetInitialPeriodCount() const { return 1; }
    int GetExtraInitialPeriodCount(const dbMonthCard* monthCard) const;
    // For these usages only adverts that were watched count.
    bool GetDailyCount_ExculdeUseGoldAndMonthCard() const;
    bool WillNotRearchDailyTotalLimit_UseGoldAndMonthCard() const { return GetDailyCount_ExculdeUseGoldAndMonthCard(); }

    dbPlayerAdsDaily GetNewPlayerAdsDaily(int plyID, DateTime now) const;
    // The name of the usage followed by the property: "GachaCost_Once100000".
    std::string GetDictionaryKey() const { return Name(ADS_Usage) + ADS_Property; }
};
const RecordInfo& RecordOf(const dbAdsSetting*);

// The advert part of the replies to everything that an advert can pay for. The three amounts of gold are there
// when gold was paid instead.
struct GemeralAds_Replyobj {
    std::optional<dbPlayerAdsDaily> playerAdsDaily;
    std::optional<int> ConsumeGold;
    std::optional<int> AfterCostGold, AfterCostFreeGold;

    bool UsedGold() const { return ConsumeGold.has_value(); }

    // Reads the part from the fields of a reply that begin with it: one JSON object, or the allowance followed by
    // numbers. Throws JsonError when it is neither.
    static GemeralAds_Replyobj ParseStringArray(std::span<const std::string_view> fields);
};
const RecordInfo& RecordOf(const GemeralAds_Replyobj*);

}  // namespace sorvane
