/*
 * Gives the records of accounts, log-ins, transfer codes and log-in gifts their keys in JSON, and
 * works out a player's stamina. The natural part of stamina is not stored as a number:
 * GetCurrentStaminaPoint derives it from PLY_FullStaminaTime, the current time and the
 * StaminaRules. UpdatePlayerStamina goes the other way and turns points back into a moment, so
 * both have to agree on the maximum and the period. What lies above the natural maximum stands
 * apart in PLY_StaminaValueAddon, which is filled last and spent first.
 */
#include "server/records/PlayerRecords.h"

#include <algorithm>

#include "foundation/Rounding.h"
#include "server/records/AdvertRecords.h"
#include "server/records/ConfigRecords.h"
#include "server/records/TextForms.h"

namespace sorvane {

// The short keys are the format itself, so a changed key no longer matches data written with the
// old one. Both names go through NameForm, and AutoID has no place in the JSON.
const RecordInfo& RecordOf(const dbPlayerInfo*) {
    using R = dbPlayerInfo;
    // Built once, at the first call, and shared by later ones; the pointer parameter just selects
    // the overload and is not read.
    static const RecordInfo info = Record<R>(  //
        "dbPlayerInfo",                        //
        {Member("AutoID", &R::AutoID).NotInJson(),
         {"I", &R::PLY_ID},
         Member("N", &R::PLY_Name).As<NameForm>(),
         {"S", &R::PLY_Sex},
         {"LFMMI", &R::PLY_LastFetchMasterMailId},
         {"C", &R::PLY_Coin},
         {"TG", &R::PLY_TotalGold},
         {"G", &R::PLY_Gold},
         {"FG", &R::PLY_FreeGold},
         {"FST", &R::PLY_FullStaminaTime},
         {"SVAO", &R::PLY_StaminaValueAddon},
         {"TTSP", &R::PLY_TUTO_STEP},
         {"NPET", &R::PLY_NewPlayerPackEndTime},
         {"NPPS", &R::PLY_NewPlayerPackStatus},
         {"TPD", &R::PLY_TotalPayDollars},
         {"SP", &R::PLY_SectPoint},
         {"RID", &R::PLY_RepresentativeID},
         {"RS", &R::PLY_RepresentativeSkill},
         {"In", &R::PLY_Icon},
         {"CSL", &R::PLY_CharacterSlotLimit},
         {"CSSL", &R::PLY_CharacterSaveSlotLimit},
         {"DFSIRC", &R::PLY_DailyFSIRedeemStamina},
         {"RCID", &R::PLY_RepresentativeCharacterID},
         Member("RCN", &R::PLY_RepresentativeCharacterName).As<NameForm>(),
         {"RCCG", &R::PLY_RepresentativeCharacterCurrentGrade},
         {"LCDT", &R::PLY_LastConnectionDateTime},
         {"DBHC", &R::PLY_DailyBattleHelperCount},
         {"BF", &R::PLY_BattleFlag},
         {"BPCR", &R::PLY_BattlePCR_ID},
         {"UCTG", &R::PLY_UnlockCharacterTotalGrade},
         {"TEP", &R::PLY_TalentExchangePoint}});
    return info;
}

// Here the keys are the full member names, unlike the short ones of dbPlayerInfo.
const RecordInfo& RecordOf(const dbLoginInfo*) {
    using R = dbLoginInfo;
    static const RecordInfo info = Record<R>(  //
        "dbLoginInfo",                         //
        {Member("AutoID", &R::AutoID).NotInJson(),
         {"PLY_ID", &R::PLY_ID},
         Member("PLY_Name", &R::PLY_Name).As<NameForm>(),
         {"PLY_RegisterDate", &R::PLY_RegisterDate},
         {"PLY_LastLoginDate", &R::PLY_LastLoginDate},
         {"PLY_TotalLoginDay", &R::PLY_TotalLoginDay},
         {"PLY_TodayLoginCount", &R::PLY_TodayLoginCount},
         {"PLY_ConsecutiveLogin", &R::PLY_ConsecutiveLogin},
         {"PLY_Region", &R::PLY_Region},
         {"PLY_DeviceModel", &R::PLY_DeviceModel},
         {"PLY_DeviceID", &R::PLY_DeviceID},
         {"PLY_OS", &R::PLY_OS},
         {"PLY_OS_Detail", &R::PLY_OS_Detail},
         {"PLY_Sex", &R::PLY_Sex},
         {"PLY_Password", &R::PLY_Password},
         {"PLY_UserPassword", &R::PLY_UserPassword},
         {"PLY_Session", &R::PLY_Session},
         {"PLY_LastHashCode", &R::PLY_LastHashCode}});
    return info;
}

const RecordInfo& RecordOf(const dbLoginPlatformInfo*) {
    using R = dbLoginPlatformInfo;
    static const RecordInfo info =
        Record<R>("dbLoginPlatformInfo",
                  {Member("AutoID", &R::AutoID).NotInJson(), {"PLY_ID", &R::PLY_ID}, {"PLY_SocialPlatform", &R::PLY_SocialPlatform}});
    return info;
}

const RecordInfo& RecordOf(const dbTransferCode*) {
    using R = dbTransferCode;
    static const RecordInfo info = Record<R>(  //
        "dbTransferCode",                      //
        {Member("AutoID", &R::AutoID).NotInJson(),
         {"TransferCode", &R::TransferCode},
         {"PLY_ID", &R::PLY_ID},
         {"ExpireDate", &R::ExpireDate},
         {"Used", &R::Used},
         {"UseTime", &R::UseTime}});
    return info;
}

// The keys repeat the spelling of the members, LGF_Attactment included; a corrected spelling would
// be a different key.
const RecordInfo& RecordOf(const dbLoginGift*) {
    using R = dbLoginGift;
    static const RecordInfo info = Record<R>(  //
        "dbLoginGift",                         //
        {Member("AutoID", &R::AutoID).NotInJson(),
         {"LGF_Group", &R::LGF_Group},
         {"LGF_Title", &R::LGF_Title},
         {"LGF_StartTime", &R::LGF_StartTime},
         {"LGF_EndTime", &R::LGF_EndTime},
         {"LGF_Loop", &R::LGF_Loop},
         {"LGF_Day", &R::LGF_Day},
         {"LGF_Attactment", &R::LGF_Attactment},
         {"LGF_MonthCardScale", &R::LGF_MonthCardScale}});
    return info;
}

// LGF_Group has the same key as in dbLoginGift and ties the progress to its schedule.
const RecordInfo& RecordOf(const dbLoginGift_Player*) {
    using R = dbLoginGift_Player;
    static const RecordInfo info = Record<R>(  //
        "dbLoginGift_Player",                  //
        {Member("AutoID", &R::AutoID).NotInJson(),
         {"PLY_ID", &R::PLY_ID},
         {"LGF_Group", &R::LGF_Group},
         {"LGP_Day", &R::LGP_Day},
         {"LGP_LastUpdate", &R::LGP_LastUpdate}});
    return info;
}

namespace {

// A player who never had a month card counts as one whose card ended long ago.
DateTime CardEnd(const StaminaRules& rules) {
    return rules.playerMonthCard ? rules.playerMonthCard->MHC_EndDate : DateTime::FromCivil(1997, 1, 1);
}

// The points come in as 64 bits so that the whole product is worked out in 64 bits; in int, a long
// refill counted in ticks would overflow.
TimeSpan Recovery(int64_t points, int secondperstamina) { return {points * secondperstamina * TimeSpan::kTicksPerSecond}; }

}  // namespace

// The card's period needs a card that has not ended, its entry in the rules and a period above 0.
// Without one of these the configured period holds. A card still counts at the very moment of its
// end.
int dbPlayerInfo::GetRecoverStaminaPeriod(DateTime currentTime, const StaminaRules& rules) {
    const bool isFaster = CardEnd(rules) >= currentTime && rules.monthCard && rules.monthCard->MHC_StamainaPeriod > 0;
    return isFaster ? rules.monthCard->MHC_StamainaPeriod : rules.configGame.StaminaRecoverPeriod;
}

// The limit caps the sum, not its parts: with a maximum of 100, 20 from the card and a limit of
// 110, the result is 110. A negative diff is taken off before the cap.
int dbPlayerInfo::GetNaturalMaxStamina(const dbConfigGame& configGame, const dbMonthCard* card, int diff) {
    return std::min(diff + configGame.MaxNaturalStaminaValue + (card ? card->MHC_StaminaAddon : 0), configGame.MaxNaturalStaminaValueLimit);
}

int dbPlayerInfo::GetNaturalMaxStamina(DateTime currentTime, const StaminaRules& rules) {
    return GetNaturalMaxStamina(rules.configGame, CardEnd(rules) >= currentTime ? rules.monthCard : nullptr);
}

// Counts back from the moment of full stamina. A point that has begun to refill but is not
// complete is still missing, hence the rounding up: with a maximum of 100 and 300 seconds a point,
// 301 seconds left mean 2 missing points and a result of 98. A moment too far ahead gives 0, not a
// negative number.
int dbPlayerInfo::GetCurrentStaminaPoint_Time(DateTime fulltime, DateTime now, int maxstamina, int secondperstamina) {
    if (fulltime <= now) return maxstamina;
    return std::max(maxstamina - CeilToInt((fulltime - now).TotalSeconds() / secondperstamina), 0);
}

// While the card is active, one calculation with its maximum and period is enough. Once it has
// ended, the stamina at its end is worked out first, because a different maximum and period apply
// from then on.
int dbPlayerInfo::GetCurrentStaminaPoint(DateTime now, const StaminaRules& rules) const {
    const dbConfigGame& config = rules.configGame;
    const DateTime cardEnd = CardEnd(rules);
    const int period = GetRecoverStaminaPeriod(now, rules);
    const int maxWithCard = GetNaturalMaxStamina(config, rules.monthCard);
    if (cardEnd >= now) return GetCurrentStaminaPoint_Time(PLY_FullStaminaTime, now, maxWithCard, period);

    const int whenCardEnded = GetCurrentStaminaPoint_Time(PLY_FullStaminaTime, cardEnd, maxWithCard, period);
    // Nothing had refilled by the end of the card, so the full time can be read with the plain
    // maximum and period alone. A player without a card normally comes through here, as the end
    // assumed for him lies long before the full time.
    if (whenCardEnded == 0)
        return GetCurrentStaminaPoint_Time(PLY_FullStaminaTime, now, config.MaxNaturalStaminaValue, config.StaminaRecoverPeriod);
    const int maxWithoutCard = GetNaturalMaxStamina(config, nullptr);
    // Points above the plain maximum stay but do not grow: with a maximum of 100, a player who had
    // 115 when the card ended still has 115.
    if (whenCardEnded > config.MaxNaturalStaminaValue) return std::max(whenCardEnded, maxWithoutCard);
    // All that refilled since then comes on top, even beyond the maximum: the server counts it so too.
    return std::max(whenCardEnded + GetCurrentStaminaPoint_Time(cardEnd, now, maxWithoutCard, period), config.MaxNaturalStaminaValue);
}

// Natural stamina and the surplus count together, and a total exactly at MaxStaminaValue leaves no
// room.
bool dbPlayerInfo::CanAddStamina(DateTime now, const StaminaRules& rules) const {
    return PLY_StaminaValueAddon + GetCurrentStaminaPoint(now, rules) < rules.configGame.MaxStaminaValue;
}

// The four branches tell adding from taking, and whether the surplus is involved. An amount of 0
// matches none of them, changes nothing and returns true.
bool dbPlayerInfo::UpdatePlayerStamina(int additivestamina, DateTime now, const StaminaRules& rules) {
    const int current = GetCurrentStaminaPoint(now, rules);
    const int naturalMax = GetNaturalMaxStamina(now, rules);
    // The surplus may fill just what the natural maximum leaves of MaxStaminaValue, so that both
    // together stay within it.
    const int mostAbove = rules.configGame.MaxStaminaValue - naturalMax;
    const int period = GetRecoverStaminaPeriod(now, rules);
    const int sum = PLY_StaminaValueAddon + additivestamina;
    // With a surplus the natural part counts as full, so the surplus alone grows. If 400 may lie
    // above and 390 do, adding 20 gives 400 and the rest is lost.
    if (additivestamina > 0 && PLY_StaminaValueAddon > 0) {
        PLY_StaminaValueAddon = std::min(sum, mostAbove);
    } else if (additivestamina > 0) {
        // What is still missing after the addition. With a maximum of 100, going from 40 by 20
        // leaves 40 missing and sets the full time 40 periods from now. Going from 95 by 20 gives
        // -15: stamina is full now and 15 become surplus.
        const int missing = naturalMax - additivestamina - current;
        PLY_FullStaminaTime = missing > 0 ? now + Recovery(missing, period) : now;
        if (missing <= 0) PLY_StaminaValueAddon = std::min(-missing, mostAbove);
    } else if (additivestamina < 0 && sum >= 0) {
        PLY_StaminaValueAddon = sum;
    } else if (additivestamina < 0) {
        // Here sum is what the surplus could not pay, as a negative number. The check comes before
        // any assignment so that a refusal leaves the player unchanged.
        if (current + sum < 0) return false;
        PLY_StaminaValueAddon = 0;
        // Each point taken moves the full time one period later: with a surplus of 5, taking 20
        // moves it by 15 periods. A full time in the past is first raised to now, or part of the
        // cost would count as already refilled.
        PLY_FullStaminaTime = std::max(PLY_FullStaminaTime, now) + Recovery(-int64_t{sum}, period);
    }
    return true;
}

// Expects rules that already contain the raise. A player with a surplus gets nothing and the
// result is false.
bool dbPlayerInfo::UpdatePlayerMaxNaturalStamina(int additiveMaxNaturalStamina, DateTime now, const StaminaRules& rules) {
    if (PLY_StaminaValueAddon > 0) return false;
    const dbMonthCard* card = CardEnd(rules) >= now ? rules.monthCard : nullptr;
    // Takes the raise off again to find the earlier maximum, and grants no more than the limit
    // left room for. With a limit of 150, a maximum that is now 155 and a raise of 20, the earlier
    // one was 135, so 15 points are added.
    const int before = GetNaturalMaxStamina(rules.configGame, card, -additiveMaxNaturalStamina);
    const int room = rules.configGame.MaxNaturalStaminaValueLimit - before;
    return room > 0 && UpdatePlayerStamina(std::min(room, additiveMaxNaturalStamina), now, rules);
}

}  // namespace sorvane
