/*
 * Maps the month card and advert records to their JSON names and works out how many advert uses a
 * player has left. Each RecordOf builds one table of names and members. GetRemainCount is the
 * centre of the rest: it takes the uses so far, the moment that GetLastActiveTime gives and the
 * month card's extra uses, and turns the time passed into uses. GemeralAds_Replyobj reads the
 * advert part of a reply in either of its forms.
 */
#include "server/records/AdvertRecords.h"

#include <algorithm>

#include "foundation/DateTimeExtension.h"
#include "foundation/Json.h"
#include "foundation/NumberText.h"
#include "foundation/Rounding.h"

namespace sorvane {

// The unnamed pointer only picks the overload by record type and is not read. The table is a local
// static, built once on the first call, which the language makes safe across threads.
const RecordInfo& RecordOf(const dbMonthCard*) {
    using R = dbMonthCard;
    static const RecordInfo info = Record<R>(  //
        "dbMonthCard",                         //
        {{"MHC_ID", &R::MHC_ID},
         {"MHC_Days", &R::MHC_Days},
         {"MHC_StaminaAddon", &R::MHC_StaminaAddon},
         {"MHC_DailyGifts", &R::MHC_DailyGifts},
         {"MHC_FreeGaChaPeriodCount", &R::MHC_FreeGaChaPeriodCount},
         {"MHC_LoginBonusScale", &R::MHC_LoginBonusScale},
         {"MHC_StamainaPeriod", &R::MHC_StamainaPeriod},
         {"MHC_TempPlayingSaveCharacterSlotExpand", &R::MHC_TempPlayingSaveCharacterSlotExpand},
         {"MHC_ResetEventSelectionTimes", &R::MHC_ResetEventSelectionTimes},
         {"MHC_Title", &R::MHC_Title},
         {"MHC_Description", &R::MHC_Description},
         {"MHC_SkipAds_ResetEvent", &R::MHC_SkipAds_ResetEvent},
         {"MHC_SkipAds_ResetEventSelection", &R::MHC_SkipAds_ResetEventSelection},
         {"MHC_SkipAds_FreeGacha", &R::MHC_SkipAds_FreeGacha},
         {"MHC_SkipAds_RecoverStamina_Random_Item", &R::MHC_SkipAds_RecoverStamina_Random_Item},
         {"MHC_SkipAds_RestartBattle", &R::MHC_SkipAds_RestartBattle}});
    return info;
}

dbPlayerMonthCard dbPlayerMonthCard::Purchase(const std::optional<dbPlayerMonthCard>& last, int plyID, const dbMonthCard& card,
                                              DateTime now) {
    // A new card starts on the whole minute: bought at 10:15:42, it runs from 10:15:00.
    const DateTime start = DateTimeExtension::Truncate(now, {60 * TimeSpan::kTicksPerSecond});
    const bool goesOn = last && last->MHC_EndDate > now;
    // A card that goes on keeps its active date and adds the days to its old end: 30 days on a
    // card ending 10 June end on 10 July. Otherwise both dates count from start. MHC_ID is that of
    // the card just bought in either case.
    return {.PLY_ID = plyID,
            .MHC_ID = card.MHC_ID,
            .MHC_ActiveDate = goesOn ? last->MHC_ActiveDate : start,
            .MHC_EndDate = (goesOn ? last->MHC_EndDate : start) + TimeSpan::FromDays(card.MHC_Days)};
}

const RecordInfo& RecordOf(const dbPlayerMonthCard*) {
    using R = dbPlayerMonthCard;
    static const RecordInfo info = Record<R>(  //
        "dbPlayerMonthCard",                   //
        {Member("AutoID", &R::AutoID).NotInJson(),
         {"PLY_ID", &R::PLY_ID},
         {"MHC_ID", &R::MHC_ID},
         {"MHC_ActiveDate", &R::MHC_ActiveDate},
         {"MHC_EndDate", &R::MHC_EndDate}});
    return info;
}

const RecordInfo& RecordOf(const dbPlayerAdsDaily*) {
    using R = dbPlayerAdsDaily;
    // JSON uses the short names, and the members marked NotInJson do not travel. A record read
    // from JSON therefore has AutoID, PLY_ID and the three split totals at 0; only ADS_TotalCount
    // tells the total.
    static const RecordInfo info = Record<R>(  //
        "dbPlayerAdsDaily",                    //
        {Member("AutoID", &R::AutoID).NotInJson(),
         Member("PLY_ID", &R::PLY_ID).NotInJson(),
         {"A", &R::ADS_ID},
         {"LT", &R::ADS_LastTime},
         {"DC", &R::ADS_DailyCount},
         {"DMC", &R::ADS_DailyMonthCardSkipCount},
         {"DGC", &R::ADS_DailyUseGoldCount},
         Member("ADS_TotalAdsCount", &R::ADS_TotalAdsCount).NotInJson(),
         Member("ADS_TotalMonthCardSkipCount", &R::ADS_TotalMonthCardSkipCount).NotInJson(),
         Member("ADS_TotalUseGoldCount", &R::ADS_TotalUseGoldCount).NotInJson(),
         {"TC", &R::ADS_TotalCount}});
    return info;
}

const RecordInfo& RecordOf(const dbPlayerAdsRecord*) {
    using R = dbPlayerAdsRecord;
    static const RecordInfo info =
        Record<R>("dbPlayerAdsRecord",
                  {Member("AutoID", &R::AutoID).NotInJson(), {"PLY_ID", &R::PLY_ID}, {"ADS_ID", &R::ADS_ID}, {"DateTime", &R::DateTime}});
    return info;
}

const RecordInfo& RecordOf(const dbAdsSetting*) {
    using R = dbAdsSetting;
    // Every member goes by a short name and a long one, such as "DL" and "ADS_dailyLimit".
    static const RecordInfo info = Record<R>(  //
        "dbAdsSetting",                        //
        {Member("ID", &R::ADS_ID).Or("ADS_ID"), Member("DL", &R::ADS_dailyLimit).Or("ADS_dailyLimit"),
         Member("PL", &R::ADS_PeroidLimit).Or("ADS_PeroidLimit"), Member("PD", &R::ADS_Period).Or("ADS_Period"),
         Member("UG", &R::ADS_Usage).Or("ADS_Usage"), Member("PT", &R::ADS_Property).Or("ADS_Property"),
         Member("ST", &R::START_TIME).Or("START_TIME"), Member("ET", &R::END_TIME).Or("END_TIME"),
         Member("DRT", &R::ADS_DailyResetTime).Or("ADS_DailyResetTime")});
    return info;
}

const RecordInfo& RecordOf(const GemeralAds_Replyobj*) {
    using R = GemeralAds_Replyobj;
    // The amounts of gold are left out when they are empty, and UsedGold tells by ConsumeGold
    // whether gold was paid.
    static const RecordInfo info = Record<R>(  //
        "GemeralAds_Replyobj",                 //
        {{"playerAdsDaily", &R::playerAdsDaily},
         Member("ConsumeGold", &R::ConsumeGold).SkipAbsent(),
         Member("AfterCostGold", &R::AfterCostGold).SkipAbsent(),
         Member("AfterCostFreeGold", &R::AfterCostFreeGold).SkipAbsent()});
    return info;
}

int dbAdsSetting::GetRemainCount(const dbPlayerAdsDaily& dbPlayerAds, const dbMonthCard* monthCard, DateTime now, int& remainsecond) const {
    const int extra = GetExtraInitialPeriodCount(monthCard);
    // Extra uses from a month card raise the cap as well, or they would be cut off again below.
    const int cap = extra + ADS_PeroidLimit;
    const int used = GetDailyCount_ExculdeUseGoldAndMonthCard() ? dbPlayerAds.GetDailyCount_AdsType() : dbPlayerAds.GetDailyCount_AllType();
    remainsecond = 0;
    // Once the day's limit is reached no period helps, so remainsecond stays 0 too.
    if (ADS_dailyLimit >= 1 && used >= ADS_dailyLimit) return 0;

    const double elapsed = (now - GetLastActiveTime(dbPlayerAds, now)).TotalSeconds();
    // Without a period this starts at INT32_MAX, which is not below the cap, so remainsecond stays
    // 0.
    double periods = ADS_Period >= 1 ? elapsed / ADS_Period : INT32_MAX;
    periods += std::max(GetInitialPeriodCount() + extra - used, 0);  // those that the day starts with
    const int count = std::min(FloorToInt(periods), cap);
    // With a period of 600 seconds, a cap of 3, no card and 700 seconds passed: after one use,
    // periods is 1.17, count 1 and remainsecond 100. Before any use the initial one is added, so
    // periods is 2.17, count 2 and remainsecond 700 - 1200 = -500.
    if (periods < cap) remainsecond = TruncateToInt(elapsed) - ADS_Period * count;
    // The count can fall below 0 when START_TIME is still to come today, as the time passed is
    // then negative.
    return std::max(count, 0);
}

DateTime dbAdsSetting::GetLastActiveTime(const dbPlayerAdsDaily& dbPlayerAds, DateTime now) const {
    const DateTime last = dbPlayerAds.ADS_LastTime;
    // On the day the allowance starts, the daily reset plays no part; periods count from
    // START_TIME or the last use, whichever is later.
    if (now.Date() == START_TIME.Date()) return std::max(START_TIME, last);
    return ADS_DailyResetTime ? std::max(GetResetTime(now), last) : last;
}

DateTime dbAdsSetting::GetResetTime(DateTime now) const {
    // With a reset at 05:00, a call at 06:00 gives 05:00 today, and a call at 03:00 gives 05:00
    // yesterday. value() throws when there is no reset time, so callers check first, as
    // GetLastActiveTime does.
    const DateTime today = now - now.TimeOfDay() + ADS_DailyResetTime.value().TimeOfDay();
    return today > now ? today - TimeSpan::FromDays(1) : today;
}

int dbAdsSetting::GetExtraInitialPeriodCount(const dbMonthCard* monthCard) const {
    const bool isGacha = ADS_Usage == AdsUsage::GachaCost_Once || ADS_Usage == AdsUsage::GachaCost_Multi;
    // Only the two gacha usages gain from a card; no card or a negative count gives 0.
    return isGacha && monthCard ? std::max(monthCard->MHC_FreeGaChaPeriodCount, 0) : 0;
}

bool dbAdsSetting::GetDailyCount_ExculdeUseGoldAndMonthCard() const {
    // For these two, uses paid with gold or waived by a card count neither towards the daily limit
    // nor against the initial use in GetRemainCount.
    return ADS_Usage == AdsUsage::RefreshEvent || ADS_Usage == AdsUsage::RefreshEventSelection;
}

dbPlayerAdsDaily dbAdsSetting::GetNewPlayerAdsDaily(int plyID, DateTime now) const {
    // The periods begin now and the counts at 0, so the initial use is there at once if the cap
    // allows one.
    return {.PLY_ID = plyID, .ADS_ID = ADS_ID, .ADS_LastTime = now};
}

GemeralAds_Replyobj GemeralAds_Replyobj::ParseStringArray(std::span<const std::string_view> fields) {
    // Checks the index on each access, so a reply that is too short throws JsonError instead of
    // reading past the end.
    auto field = [&](size_t index) {
        if (index >= fields.size()) throw JsonError("the advert part of a reply is incomplete");
        return fields[index];
    };
    auto number = [&](size_t index) {
        std::optional<int> value = ParseInt(field(index));
        if (!value) throw JsonError("the advert part of a reply lacks a number");
        return *value;
    };
    size_t start = 0;
    try {
        // A whole object in the first field is the entire part. An empty value there means that
        // the allowance is in the next field, so start becomes 1. JSON that does not fit throws,
        // and start stays 0 to read the same field as the allowance. With no fields at all, the
        // error is caught here and thrown again by the read below.
        if (auto whole = FromJson<std::optional<GemeralAds_Replyobj>>(field(0)).value_or(std::nullopt)) return *whole;
        start = 1;
    } catch (const JsonError&) {
        // Then the allowance stands in its place.
    }
    GemeralAds_Replyobj reply{.playerAdsDaily = FromJson<std::optional<dbPlayerAdsDaily>>(field(start)).value_or(std::nullopt)};
    // The number after the allowance is 1 when gold was paid, and three amounts follow: 1, 50,
    // 400, 30 means 50 gold spent, with 400 gold and 30 free gold left. For another number the
    // amounts stay empty and later fields are not read.
    if (number(start + 1) == 1) {
        reply.ConsumeGold = number(start + 2);
        reply.AfterCostGold = number(start + 3);
        reply.AfterCostFreeGold = number(start + 4);
    }
    return reply;
}

}  // namespace sorvane
