/*
 * Keeps the player's state for the store, shop events, adverts and month cards in ServerData.
 * Setters take over what a reply brings, and the add and update methods then carry single changes
 * forward without loading everything again. Checks against a period compare with Now() at the
 * moment of the call, so an entry that has run out stays stored but is no longer handed out or
 * credited.
 */
#include <algorithm>

#include "foundation/OrderedSet.h"
#include "server/records/RecordLists.h"
#include "server/records/ServerData.h"

namespace sorvane {

// ---- the store ----

void ServerData::SetShopData(std::vector<dbShopData> shopDatas, OrderedMap<int, dbShopPlayerPurchasedCount> purchasedCounts) {
    ShopDatas = std::move(shopDatas);
    ShopDataPurchasedCount = std::move(purchasedCounts);
}

// Sets the count outright; AddShopDataPurchasedCount is the one that adds to it.
void ServerData::UpdateShopDataPurchasedCount(int shpID, int count) {
    // Does nothing if the entry has a record already. Without this step, the operator[] below
    // would create one whose SHP_ID and PLY_ID are 0.
    ShopDataPurchasedCount.try_emplace(shpID, dbShopPlayerPurchasedCount{.SHP_ID = shpID, .PLY_ID = PLY_ID()});
    ShopDataPurchasedCount[shpID].SHC_Count = count;
}

// An entry without a record counts as 0 so far: a stored 2 and a count of 3 give 5, and no record
// and 3 give 3.
void ServerData::AddShopDataPurchasedCount(int shpID, int count) {
    const dbShopPlayerPurchasedCount* record = Find(ShopDataPurchasedCount, shpID);
    UpdateShopDataPurchasedCount(shpID, (record ? record->SHC_Count : 0) + count);
}

void ServerData::AddShopEvent(const dbShopEvent& event) { Put(ShopEvent, event, &dbShopEvent::SPE_GROUPID, &dbShopEvent::SPE_SubIndex); }

void ServerData::SetGachaSchedule(std::vector<dbDrawSchedule> list) { GachaSchedule = std::move(list); }
void ServerData::SetShopRandomItemData(dbShopRandomItem_Player record) { ShopRandomItem_Player = std::move(record); }
void ServerData::SetShopEvent(std::vector<dbShopEvent> list) { ShopEvent = std::move(list); }
void ServerData::UpdateShopEvent_Player(const dbShopEvent_Player& record) { ShopEvent_Player[record.SPE_GROUPID] = record; }
const dbShopEvent_Player* ServerData::GetShopEvent_Player(int speGroupID) const { return Find(ShopEvent_Player, speGroupID); }

void ServerData::SetShopEvent_Player(const std::vector<dbShopEvent_Player>& list) {
    ShopEvent_Player = MapBy(list, &dbShopEvent_Player::SPE_GROUPID);
}

// Credits the points to each group that has a step running now, both ends of the period included.
void ServerData::AddShopEvent_Player_EventPoint(int point) {
    const DateTime now = Now();
    // Each step of an event is a record of its own, so the groups are gathered in a set first.
    // With three running steps in group 4, 10 points add 10 to it and not 30.
    OrderedSet<int> groups;
    for (const dbShopEvent& event : ShopEvent)
        if (event.START_DATE <= now && now <= event.END_DATE) groups.insert(event.SPE_GROUPID);
    for (int group : groups) {
        // The first points in a group start a record for this player; a record that exists is left
        // as it is and only gains the points.
        dbShopEvent_Player& record = ShopEvent_Player.try_emplace(group, dbShopEvent_Player{group, PLY_ID()}).first.value();
        record.SPE_TotalEventPoint += point;
    }
}

// ---- adverts ----

void ServerData::UpdatePlayerAds(const dbPlayerAdsDaily& record) { AdsPlayer[record.ADS_ID] = record; }

// When two settings share a key, the later one in the list wins.
void ServerData::SetAdssetting(const std::vector<dbAdsSetting>& list) {
    adssetting.clear();
    for (const dbAdsSetting& setting : list) adssetting[setting.GetDictionaryKey()] = setting;
}

// Finds a setting only if its GetDictionaryKey() equals the usage's name followed directly by
// customproperty. The start counts as inside the period and the end does not; outside it the
// result is null, as for an unknown key. The pointer leads into adssetting, which SetAdssetting
// clears.
const dbAdsSetting* ServerData::GetAdssetting(AdsUsage adsUsage, const std::string& customproperty) const {
    const dbAdsSetting* setting = Find(adssetting, Name(adsUsage) + customproperty);
    const DateTime now = Now();
    return setting && setting->START_TIME <= now && now < setting->END_TIME ? setting : nullptr;
}

void ServerData::SetPlayerAds(const std::vector<dbPlayerAdsDaily>& list) { AdsPlayer = MapBy(list, &dbPlayerAdsDaily::ADS_ID); }

dbPlayerAdsDaily& ServerData::GetPlayerAdsDaily(int adsID) {
    // A new day's counts come from the server, at the log-in that each day asks for.
    if (dbPlayerAdsDaily* record = Find(AdsPlayer, adsID)) return *record;
    // The new record is stored before it is returned, so what a caller changes through the
    // reference lasts.
    return AdsPlayer[adsID] = dbAdsSetting{.ADS_ID = adsID}.GetNewPlayerAdsDaily(PLY_ID(), Now());
}

void ServerData::AddPlayerAdsCount(int adsID, int count) {
    dbPlayerAdsDaily& record = GetPlayerAdsDaily(adsID);
    record.ADS_DailyCount += count;
    record.ADS_TotalCount += count;
    record.ADS_LastTime = Now();
}

// A balance that the reply leaves out keeps its present value. Advert counts are taken over
// whether or not gold was spent.
void ServerData::UpdateAds(const GemeralAds_Replyobj& reply) {
    if (reply.UsedGold()) {
        SetGold(reply.AfterCostGold.value_or(playerInfo.PLY_Gold));
        SetFreeGold(reply.AfterCostFreeGold.value_or(playerInfo.PLY_FreeGold));
    }
    if (reply.playerAdsDaily) UpdatePlayerAds(*reply.playerAdsDaily);
}

// ---- month cards ----

void ServerData::SetMonthCard(const std::vector<dbMonthCard>& list) { Monthcards = MapBy(list, &dbMonthCard::MHC_ID); }

// Looks the card up in Monthcards, so SetMonthCard has to run first. With an unknown id the
// player's record is kept but MonthCardLastActive is empty, and GetActivingMonthCard then returns
// null. The card is copied, so a later SetMonthCard does not alter it.
void ServerData::SetPlayerMonthCard(const std::optional<dbPlayerMonthCard>& record) {
    PlayerMonthCardLastActive = record;
    const dbMonthCard* card = record ? Find(Monthcards, record->MHC_ID) : nullptr;
    MonthCardLastActive = card ? std::optional(*card) : std::nullopt;
}

const dbMonthCard* ServerData::GetActivingMonthCard() const {
    const bool isActive = PlayerMonthCardLastActive && PlayerMonthCardLastActive->IsActive(Now());
    return isActive && MonthCardLastActive ? &*MonthCardLastActive : nullptr;
}

void ServerData::EnableNewPlayerMonthCard(const dbMonthCard& card) {
    // Has to be read before SetPlayerMonthCard overwrites the card.
    const int addonBefore = MonthCardLastActive ? MonthCardLastActive->MHC_StaminaAddon : 0;
    SetPlayerMonthCard(dbPlayerMonthCard::Purchase(PlayerMonthCardLastActive, PLY_ID(), card, Now()));
    // Only a gain is passed on: going from an addon of 20 to one of 50 raises the maximum by 30,
    // and going from 50 to 20 changes nothing here.
    if (MonthCardLastActive && MonthCardLastActive->MHC_StaminaAddon > addonBefore)
        UpdateNaturalMaxStamina(MonthCardLastActive->MHC_StaminaAddon - addonBefore);
}

}  // namespace sorvane
