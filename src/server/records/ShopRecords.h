#pragma once

#include <optional>
#include <string>
#include <vector>

#include "foundation/Record.h"
#include "model/MultiLanguageString.h"
#include "model/NetworkItem.h"
#include "model/ShopLimitPeriod.h"

namespace sorvane {

// ---- the store ----

SORVANE_ENUM(ShopType, NONE = 0, GOLD_STORE = 1, PACKAGE_STORE = 2, MONTHCARD_STORE = 3, ITEM_STORE = 4, OTHERS_STORE = 5,
             CHARACTERUNLOCK_STORE = 6, STORE_End = 2000, GOLD = 2001, PACKAGE = 2002, MONTHCARD = 2003, ITEM = 2004,
             CHARACTERUNLOCK = 2005, OTHERS = 2006)

// An entry of the store.
struct dbShopData {
    int AutoID = 0;
    int SHP_ID = 0;
    ShopType SHP_TYPE{};
    MultiLanguageString SHP_NAME, SHP_DESC, SHP_DISCOUNT, SHP_TAG;
    NetworkItem PRICE_OTHER, PRICE_OTHER_2;  // in the game's currencies; the second one may be nothing
    std::string GOOGLE_PID_Original, APPLE_PID_Original;
    std::string GOOGLE_PID, APPLE_PID;  // products of the platform's store
    std::vector<NetworkItem> ATTACHMENT;
    ShopLimitPeriod LIMIT_PERIOD{};
    int LIMIT_VAL = 0;  // purchases a period
    std::string BANNER_FILE;
    DateTime START_DATE, END_DATE;
    int SHP_ID_REPLACE = 0;
    int SHP_EventPoint = 0;  // what one purchase earns in shop events

    // Sold for real money.
    bool IS_IAPITEM() const { return !GOOGLE_PID.empty(); }
    bool HaveLimit() const { return LIMIT_VAL > 0; }
    const std::string& APPStore_PID() const { return GOOGLE_PID; }
    const std::string& APPStore_PID_Original() const { return GOOGLE_PID_Original; }
};
const RecordInfo& RecordOf(const dbShopData*);

// How often the player bought an entry in the period under way.
struct dbShopPlayerPurchasedCount {
    int AutoID = 0;
    int SHP_ID = 0;
    int PLY_ID = 0;
    int SHC_Count = 0;
};
const RecordInfo& RecordOf(const dbShopPlayerPurchasedCount*);

struct dbShopRecord {
    int AutoID = 0;
    int SHP_ID = 0;
    int PLY_ID = 0;
    int SHP_EventPoint = 0;
    DateTime SHR_DateTime;
};
const RecordInfo& RecordOf(const dbShopRecord*);

// ---- shop events: rewards for the points that purchases earn ----

// One step of an event.
struct dbShopEvent {
    int SPE_GROUPID = 0;
    int SPE_SubIndex = 0;
    MultiLanguageString SPE_NAME, SPE_DESC;
    int SPE_EVENTPOINTREQUIREMENT = 0;
    std::vector<NetworkItem> ATTACHMENT;
    DateTime START_DATE, END_DATE;

    int64_t UnqiueID() const { return int64_t{SPE_GROUPID} * 100000 + SPE_SubIndex; }
};
const RecordInfo& RecordOf(const dbShopEvent*);

struct dbShopEvent_Player {
    int SPE_GROUPID = 0;
    int PLY_ID = 0;
    int SPE_TotalEventPoint = 0;
    int SPE_Last_Redeem_SubIndex = 0;
    DateTime LastUpdateDate;
};
const RecordInfo& RecordOf(const dbShopEvent_Player*);

struct dbShopEvent_Player_RedeemRecord {
    int PLY_ID = 0;
    int SPE_GROUPID = 0;
    int SPE_SubIndex = 0;
    DateTime RedeemDate;
};
const RecordInfo& RecordOf(const dbShopEvent_Player_RedeemRecord*);

// ---- the random shop ----

struct dbShopRandomItemProportion {
    int SRP_GroupID = 0;
    int SRP_ID = 0;
    NetworkItem Item;
    int Price = 0;
    std::optional<MultiLanguageString> Tag;
};
const RecordInfo& RecordOf(const dbShopRandomItemProportion*);

struct dbShopRandomItem_Player {
    int PLY_SRY_ID = 0;
    int PLY_ID = 0;
    std::vector<int> SRS_ID_Array;  // the schedules of the talents and of the items
    std::vector<dbShopRandomItemProportion> ShopItemList;
    int SRY_Purchased = 0;  // one bit for each offer
    DateTime SRY_DateTime;

    bool isPurchased(int index) const { return (SRY_Purchased & Bit(index)) > 0; }
    void SetPurchased(int index) { SRY_Purchased |= Bit(index); }
    // The schedule that a purchase of this kind names; 0 for none.
    int GetSRS_ID(NetworkItemEnum networkItemEnum) const;

private:
    static int Bit(int index) { return static_cast<int>(1u << (index & 31)); }
};
const RecordInfo& RecordOf(const dbShopRandomItem_Player*);

// ---- gacha ----

struct dbDrawSchedule {
    int AutoID = 0;
    int DDS_ID = 0;
    int NUMofDRAW = 0;
    NetworkItem PRICE;
    int NUMofDRAWBonus = 0;
    DateTime START_TIME, END_TIME;
    MultiLanguageString TITLE, DESCRIPTION;
    std::string DDS_Banner;
};
const RecordInfo& RecordOf(const dbDrawSchedule*);

struct dbDrawCountPlayer {
    int AutoID = 0;
    int PLY_ID = 0;
    int DDS_ScheduleID = 0;
    int PDC_TotalDraw = 0, PDC_GuaranteedPeriodCount = 0, PDC_GuaranteedCount = 0;
};
const RecordInfo& RecordOf(const dbDrawCountPlayer*);

struct dbDrawRecord {
    int AutoID = 0;
    int PLY_ID = 0;
    int DRD_DDP_ID = 0;
    NetworkItem DRD_Attachement;
    DateTime DRD_DateTime;
    bool DRD_Guaranteed = false;
};
const RecordInfo& RecordOf(const dbDrawRecord*);

// ---- purchases for real money ----

SORVANE_ENUM(IAPSTATUS, Processing = -1, NONE = 1, VERIFIED = 2, VERIFIED_SendToMail = 3, REDEEMED = 4, REDEEMED_SendToMail = 5, ERROR = 6,
             UNKNWON = 7)
SORVANE_ENUM(IAPPlatformEnum, NONE = 0, APPLE = 1, GOOGLEPLAY = 2)

struct dbInappBuy {
    int AutoID = 0;
    int PLY_ID = 0;
    int Shop_ID = 0;
    std::string Order_id, Product_id;
    DateTime CreateTime;
    IAPSTATUS Status{};
    IAPPlatformEnum Platform{};
    std::string CustomParameter;
    int Gold = 0, FreeGold = 0, Dollar = 0;
};
const RecordInfo& RecordOf(const dbInappBuy*);

// A product that the platform's store may sell.
struct dbIAPList {
    int AutoID = 0;
    std::string PackageID;
    int Enabled = 0;
};
const RecordInfo& RecordOf(const dbIAPList*);

// ---- belongings ----

struct dbConsumeRecord {
    int AutoId = 0;
    int PLY_ID = 0;
    int CSR_Type = 0;
    int CSR_TargetID = 0;
    std::string CSR_Currency;
    DateTime CSR_DateTime;
};
const RecordInfo& RecordOf(const dbConsumeRecord*);

// How many of one item the player owns.
struct dbPlayerItem {
    int AutoID = 0;
    int PLY_ID = 0;
    int ITM_ItemID = 0;
    int ITM_ItemAmount = 0;
    int ITM_ItemUsedAmount = 0;
    DateTime ITM_CreateDate, ITM_UpdateDate;
};
const RecordInfo& RecordOf(const dbPlayerItem*);

}  // namespace sorvane
