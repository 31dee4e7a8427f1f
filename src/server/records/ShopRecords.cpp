/*
 * Describes the store's records member by member, so that generic record code can handle them
 * without knowing their types. Each RecordOf overload pairs the names used outside the program
 * with pointers to the members of one struct, and is chosen by the type of its pointer argument
 * alone. A member that is not listed is unknown to that description, so a new field in the header
 * needs an entry here as well. The one piece of ordinary logic is the choice of a random shop
 * schedule at the end.
 */
#include "server/records/ShopRecords.h"

namespace sorvane {

// The argument is unnamed and never read, so a null pointer of the right type is enough to ask for
// the description. IS_IAPITEM and HaveLimit are methods and not fields: their values follow from
// GOOGLE_PID and LIMIT_VAL, so a LIMIT_VAL of 3 gives a HaveLimit of true and 0 gives false.
const RecordInfo& RecordOf(const dbShopData*) {
    using R = dbShopData;
    // A local static is built on the first call and shared by all later ones, so the returned
    // reference stays good while the program runs. The language also makes that first build happen
    // once when several threads arrive together.
    static const RecordInfo info = Record<R>(  //
        "dbShopData",                          //
        {Member("AutoID", &R::AutoID).NotInJson(),
         {"SHP_ID", &R::SHP_ID},
         {"SHP_TYPE", &R::SHP_TYPE},
         {"SHP_NAME", &R::SHP_NAME},
         {"SHP_DESC", &R::SHP_DESC},
         {"SHP_DISCOUNT", &R::SHP_DISCOUNT},
         {"SHP_TAG", &R::SHP_TAG},
         {"IS_IAPITEM", &R::IS_IAPITEM},
         {"PRICE_OTHER", &R::PRICE_OTHER},
         {"PRICE_OTHER_2", &R::PRICE_OTHER_2},
         {"GOOGLE_PID_Original", &R::GOOGLE_PID_Original},
         {"APPLE_PID_Original", &R::APPLE_PID_Original},
         {"GOOGLE_PID", &R::GOOGLE_PID},
         {"APPLE_PID", &R::APPLE_PID},
         {"ATTACHMENT", &R::ATTACHMENT},
         {"LIMIT_PERIOD", &R::LIMIT_PERIOD},
         {"HaveLimit", &R::HaveLimit},
         {"LIMIT_VAL", &R::LIMIT_VAL},
         {"BANNER_FILE", &R::BANNER_FILE},
         {"START_DATE", &R::START_DATE},
         {"END_DATE", &R::END_DATE},
         {"SHP_ID_REPLACE", &R::SHP_ID_REPLACE},
         {"APPStore_PID", &R::APPStore_PID},
         {"APPStore_PID_Original", &R::APPStore_PID_Original},
         {"SHP_EventPoint", &R::SHP_EventPoint}});
    return info;
}

// ServerData keeps these by SHP_ID, and UpdateShopDataPurchasedCount fills in both ids when it has
// to start a record itself.
const RecordInfo& RecordOf(const dbShopPlayerPurchasedCount*) {
    using R = dbShopPlayerPurchasedCount;
    static const RecordInfo info =
        Record<R>("dbShopPlayerPurchasedCount",
                  {Member("AutoID", &R::AutoID).NotInJson(), {"SHP_ID", &R::SHP_ID}, {"PLY_ID", &R::PLY_ID}, {"SHC_Count", &R::SHC_Count}});
    return info;
}

// SHP_EventPoint is held in the record itself as well as in dbShopData, so a purchase carries its
// own number of points.
const RecordInfo& RecordOf(const dbShopRecord*) {
    using R = dbShopRecord;
    static const RecordInfo info = Record<R>(  //
        "dbShopRecord",                        //
        {Member("AutoID", &R::AutoID).NotInJson(),
         {"SHP_ID", &R::SHP_ID},
         {"PLY_ID", &R::PLY_ID},
         {"SHP_EventPoint", &R::SHP_EventPoint},
         {"SHR_DateTime", &R::SHR_DateTime}});
    return info;
}

// The fields travel under the digits 0 to 7 in place of their names, so a digit must stay with its
// member: exchanging two of them would put values into the wrong fields. UnqiueID is computed from
// the group and the step, 12 and 3 giving 1200003. It is 64 bits wide because group 30000 would
// already give 3000000000, more than a 32-bit int holds.
const RecordInfo& RecordOf(const dbShopEvent*) {
    using R = dbShopEvent;
    static const RecordInfo info = Record<R>(  //
        "dbShopEvent",                         //
        {{"0", &R::SPE_GROUPID},
         {"1", &R::SPE_SubIndex},
         {"2", &R::SPE_NAME},
         {"3", &R::SPE_DESC},
         {"4", &R::SPE_EVENTPOINTREQUIREMENT},
         {"5", &R::ATTACHMENT},
         {"6", &R::START_DATE},
         {"7", &R::END_DATE},
         {"UnqiueID", &R::UnqiueID}});
    return info;
}

// SPE_TotalEventPoint is the sum that AddShopEvent_Player_EventPoint raises. There is one record
// for a group, not one for each of its steps; the last step redeemed is noted in
// SPE_Last_Redeem_SubIndex.
const RecordInfo& RecordOf(const dbShopEvent_Player*) {
    using R = dbShopEvent_Player;
    static const RecordInfo info = Record<R>(  //
        "dbShopEvent_Player",                  //
        {{"SPE_GROUPID", &R::SPE_GROUPID},
         {"PLY_ID", &R::PLY_ID},
         {"SPE_TotalEventPoint", &R::SPE_TotalEventPoint},
         {"SPE_Last_Redeem_SubIndex", &R::SPE_Last_Redeem_SubIndex},
         {"LastUpdateDate", &R::LastUpdateDate}});
    return info;
}

// SPE_GROUPID and SPE_SubIndex together name the redeemed step, the same pair by which
// AddShopEvent identifies it.
const RecordInfo& RecordOf(const dbShopEvent_Player_RedeemRecord*) {
    using R = dbShopEvent_Player_RedeemRecord;
    static const RecordInfo info = Record<R>(
        "dbShopEvent_Player_RedeemRecord",
        {{"PLY_ID", &R::PLY_ID}, {"SPE_GROUPID", &R::SPE_GROUPID}, {"SPE_SubIndex", &R::SPE_SubIndex}, {"RedeemDate", &R::RedeemDate}});
    return info;
}

// Tag is the one optional member and is marked for the case that it is absent; the others are
// plain values.
const RecordInfo& RecordOf(const dbShopRandomItemProportion*) {
    using R = dbShopRandomItemProportion;
    static const RecordInfo info = Record<R>(  //
        "dbShopRandomItemProportion",          //
        {{"SRP_GroupID", &R::SRP_GroupID},
         {"SRP_ID", &R::SRP_ID},
         {"Item", &R::Item},
         {"Price", &R::Price},
         Member("Tag", &R::Tag).SkipAbsent()});
    return info;
}

// Each member has a short name first and its full name as the second. Short names hold within one
// record only: IA is SRS_ID_Array here but ITM_ItemAmount in dbPlayerItem. SRY_Purchased travels
// as one number with a bit for each offer, so 5 means that offers 0 and 2 are bought.
const RecordInfo& RecordOf(const dbShopRandomItem_Player*) {
    using R = dbShopRandomItem_Player;
    static const RecordInfo info =
        Record<R>("dbShopRandomItem_Player",
                  {Member("SI", &R::PLY_SRY_ID).Or("PLY_SRY_ID"), Member("PI", &R::PLY_ID).Or("PLY_ID"),
                   Member("IA", &R::SRS_ID_Array).Or("SRS_ID_Array"), Member("SIL", &R::ShopItemList).Or("ShopItemList"),
                   Member("PD", &R::SRY_Purchased).Or("SRY_Purchased"), Member("DT", &R::SRY_DateTime).Or("SRY_DateTime")});
    return info;
}

const RecordInfo& RecordOf(const dbDrawSchedule*) {
    using R = dbDrawSchedule;
    static const RecordInfo info = Record<R>(  //
        "dbDrawSchedule",                      //
        {Member("AutoID", &R::AutoID).NotInJson(),
         {"DDS_ID", &R::DDS_ID},
         {"NUMofDRAW", &R::NUMofDRAW},
         {"PRICE", &R::PRICE},
         {"NUMofDRAWBonus", &R::NUMofDRAWBonus},
         {"START_TIME", &R::START_TIME},
         {"END_TIME", &R::END_TIME},
         {"TITLE", &R::TITLE},
         {"DESCRIPTION", &R::DESCRIPTION},
         {"DDS_Banner", &R::DDS_Banner}});
    return info;
}

// The three counters are separate values, and nothing here derives one from another.
const RecordInfo& RecordOf(const dbDrawCountPlayer*) {
    using R = dbDrawCountPlayer;
    static const RecordInfo info = Record<R>(  //
        "dbDrawCountPlayer",                   //
        {Member("AutoID", &R::AutoID).NotInJson(),
         {"PLY_ID", &R::PLY_ID},
         {"DDS_ScheduleID", &R::DDS_ScheduleID},
         {"PDC_TotalDraw", &R::PDC_TotalDraw},
         {"PDC_GuaranteedPeriodCount", &R::PDC_GuaranteedPeriodCount},
         {"PDC_GuaranteedCount", &R::PDC_GuaranteedCount}});
    return info;
}

// DRD_Attachement is spelled this way in the name and in the member alike; the text in quotes is
// what the other side has to match.
const RecordInfo& RecordOf(const dbDrawRecord*) {
    using R = dbDrawRecord;
    static const RecordInfo info = Record<R>(  //
        "dbDrawRecord",                        //
        {Member("AutoID", &R::AutoID).NotInJson(),
         {"PLY_ID", &R::PLY_ID},
         {"DRD_DDP_ID", &R::DRD_DDP_ID},
         {"DRD_Attachement", &R::DRD_Attachement},
         {"DRD_DateTime", &R::DRD_DateTime},
         {"DRD_Guaranteed", &R::DRD_Guaranteed}});
    return info;
}

// Unlike in most records here, AutoID is listed without NotInJson. The shop entry is called
// Shop_ID and not SHP_ID, so the two names can't be exchanged. Status and Platform are enums, not
// plain numbers.
const RecordInfo& RecordOf(const dbInappBuy*) {
    using R = dbInappBuy;
    static const RecordInfo info = Record<R>(  //
        "dbInappBuy",                          //
        {{"AutoID", &R::AutoID},
         {"PLY_ID", &R::PLY_ID},
         {"Shop_ID", &R::Shop_ID},
         {"Order_id", &R::Order_id},
         {"Product_id", &R::Product_id},
         {"CreateTime", &R::CreateTime},
         {"Status", &R::Status},
         {"Platform", &R::Platform},
         {"CustomParameter", &R::CustomParameter},
         {"Gold", &R::Gold},
         {"FreeGold", &R::FreeGold},
         {"Dollar", &R::Dollar}});
    return info;
}

const RecordInfo& RecordOf(const dbIAPList*) {
    using R = dbIAPList;
    static const RecordInfo info =
        Record<R>("dbIAPList", {Member("AutoID", &R::AutoID).NotInJson(), {"PackageID", &R::PackageID}, {"Enabled", &R::Enabled}});
    return info;
}

// The first name ends in a small d, AutoId, unlike the AutoID of the other records.
const RecordInfo& RecordOf(const dbConsumeRecord*) {
    using R = dbConsumeRecord;
    static const RecordInfo info = Record<R>(  //
        "dbConsumeRecord",                     //
        {{"AutoId", &R::AutoId},
         {"PLY_ID", &R::PLY_ID},
         {"CSR_Type", &R::CSR_Type},
         {"CSR_TargetID", &R::CSR_TargetID},
         {"CSR_Currency", &R::CSR_Currency},
         {"CSR_DateTime", &R::CSR_DateTime}});
    return info;
}

// Short names come first and full names second, as in dbShopRandomItem_Player. The amount owned
// and the amount used are separate members.
const RecordInfo& RecordOf(const dbPlayerItem*) {
    using R = dbPlayerItem;
    static const RecordInfo info = Record<R>(
        "dbPlayerItem",
        {Member("AutoID", &R::AutoID).NotInJson(), Member("PI", &R::PLY_ID).Or("PLY_ID"), Member("II", &R::ITM_ItemID).Or("ITM_ItemID"),
         Member("IA", &R::ITM_ItemAmount).Or("ITM_ItemAmount"), Member("UA", &R::ITM_ItemUsedAmount).Or("ITM_ItemUsedAmount"),
         Member("CD", &R::ITM_CreateDate).Or("ITM_CreateDate"), Member("UD", &R::ITM_UpdateDate).Or("ITM_UpdateDate")});
    return info;
}

// SRS_ID_Array holds the talents' schedule first and the items' second. With 31 and 42 in it,
// Talent gives 31 and Item gives 42.
int dbShopRandomItem_Player::GetSRS_ID(NetworkItemEnum networkItemEnum) const {
    const size_t position = networkItemEnum == NetworkItemEnum::Talent ? 0 : 1;
    // Position 1 is also where every kind other than Talent lands, so those that are not Item are
    // turned away here.
    if (position == 1 && networkItemEnum != NetworkItemEnum::Item) return 0;
    // The array may be shorter than two, or empty; a missing place gives 0, the same as no
    // schedule.
    return position < SRS_ID_Array.size() ? SRS_ID_Array[position] : 0;
}

}  // namespace sorvane
