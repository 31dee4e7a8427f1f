/*
 * Carries the fields of store, gacha, stamina and purchase messages and applies the replies to
 * ServerData. A reply is mostly a ReplyOf over one or two structs, which lets several replies
 * share a part such as StaminaLeft or AdvertUse. Structs that change the player's state do so in
 * UpdateToServerData, with amounts that the server has already worked out. The structs for
 * real-money purchases have no such method here and only carry data.
 */
#pragma once

#include "server/client/AdvertUse.h"
#include "server/records/AdvertRecords.h"
#include "server/records/RedeemRewardResult.h"
#include "server/records/ServerData.h"
#include "server/records/ShopRecords.h"

// What the requests of the store, the gacha, purchases for real money, adverts and stamina ask and answer. The members of
// these structs travel in their order.

namespace sorvane {

// A balance that cannot be read makes the whole reply unreadable.
inline void CheckBalances(const std::vector<NetworkItem>& balances) {
    // Callers run this before their first change, so a malformed balance leaves ServerData as it
    // was.
    for (const NetworkItem& balance : balances)
        if (balance.HaveError()) throw JsonError("a balance is malformed");
}

// ---- the store ----

struct ShopList {
    std::vector<dbShopData> ShopDatas;
    std::vector<dbShopPlayerPurchasedCount> Counts;
    std::vector<dbShopEvent> ShopEvents;
    std::vector<dbShopEvent_Player> ShopEvents_player;

    // By SHP_ID. Throws when an entry has two counts.
    OrderedMap<int, dbShopPlayerPurchasedCount> PurchasedCounts() const {
        OrderedMap<int, dbShopPlayerPurchasedCount> counts;
        // emplace keeps the first count and reports false for a second one, so SHP_ID 7 listed
        // twice throws instead of one count silently winning.
        for (const dbShopPlayerPurchasedCount& count : Counts)
            if (!counts.emplace(count.SHP_ID, count).second) throw JsonError("two counts of one entry of the store");
        return counts;
    }
    void UpdateToServerData(ServerData& data) const {
        // PurchasedCounts runs before SetShopData is entered, so a duplicate throws before any of
        // the three lists is changed.
        data.SetShopData(ShopDatas, PurchasedCounts());
        data.SetShopEvent(ShopEvents);
        data.SetShopEvent_Player(ShopEvents_player);
    }
};
struct GetShopItemListReplyObj : ReplyOf<ShopList> {};

struct BoughtItem {
    int SHP_ID = 0;
    RedeemRewardResult ATTACHMENT;
    int PurchasedCount = 0;
    std::vector<NetworkItem> AfterCost;  // balances

    // The balances are written before the reward here, but after it in PaidDraw. Where both touch
    // the same item the order decides the result, so keep each as it is.
    void UpdateToServerData(ServerData& data) const {
        CheckBalances(AfterCost);
        data.SyncNetworkItemAmount(AfterCost);
        data.ProcessNetworkItem(ATTACHMENT.GetProcessedItem(false));
        data.UpdateShopDataPurchasedCount(SHP_ID, PurchasedCount);
        // The reply does not carry the event points; they come from the entry in the client's own
        // list. An SHP_ID that is not in that list adds none.
        for (const dbShopData& entry : data.ShopDatas)
            if (entry.SHP_ID == SHP_ID) data.AddShopEvent_Player_EventPoint(entry.SHP_EventPoint);
    }
};
struct BuyShopItemReplyObj : ReplyOf<BoughtItem> {};

struct ShopEventReward {
    dbShopEvent_Player Current;
    RedeemRewardResult ATTACHMENT;

    void UpdateToServerData(ServerData& data) const {
        data.ProcessNetworkItem(ATTACHMENT.GetProcessedItem(false));
        data.UpdateShopEvent_Player(Current);
    }
};
struct NextShopEvent {
    // The reply may end without this field; then no event is added.
    LastIfAny<dbShopEvent> NewShopEvent;

    void UpdateToServerData(ServerData& data) const {
        if (NewShopEvent) data.AddShopEvent(*NewShopEvent);
    }
};
// NextShopEvent has to be the second part, since its only field may be absent and nothing could be
// read reliably after it.
struct RedeemShopEventPointRewardReplyObj : ReplyOf<ShopEventReward, NextShopEvent> {};

struct BuyShopRandomItemRequest {
    NetworkItemEnum Kind{};
    int SRP_ID = 0, SRS_ID = 0;
    int Index = 0;
};
struct BoughtRandomOffer {
    RedeemRewardResult ATTACHMENT;
    int AfterCost_Gold = 0, AfterCost_FreeGold = 0;
    int PurchasedIndex = 0;

    // The two balances of gold are set last, so the server's figures stand after the reward has
    // been processed.
    void UpdateToServerData(ServerData& data) const {
        data.ProcessNetworkItem(ATTACHMENT.GetProcessedItem(false));
        data.ShopRandomItem_Player.SetPurchased(PurchasedIndex);
        data.SetGold(AfterCost_Gold);
        data.SetFreeGold(AfterCost_FreeGold);
    }
};
struct BuyShopRandomItemReplyObj : ReplyOf<BoughtRandomOffer> {};

// ---- gacha ----

struct OpenDraws {
    std::vector<dbDrawSchedule> Schedule;

    void UpdateToServerData(ServerData& data) const { data.SetGachaSchedule(Schedule); }
};
struct GetGaChaScheduleReplyObj : ReplyOf<OpenDraws> {};

struct PaidDraw {
    std::vector<NetworkItem> AfterCost;
    RedeemRewardResult GachaResult;

    // The balances are checked first, then the reward is processed, and the balances after the
    // cost are written last.
    void UpdateToServerData(ServerData& data) const {
        CheckBalances(AfterCost);
        data.ProcessNetworkItem(GachaResult.GetProcessedItem(false));
        data.SyncNetworkItemAmount(AfterCost);
    }
};
struct GaChaReplyObj : ReplyOf<PaidDraw> {};

struct GaChaAdsRequest {
    int GaChaID = 0;
    bool Multi = false, UseGold = false;
};
// Unlike PaidDraw, this part brings no balances; what the draw used up belongs to the AdvertUse
// part.
struct FreeDraw {
    RedeemRewardResult GachaResult;

    void UpdateToServerData(ServerData& data) const { data.ProcessNetworkItem(GachaResult.GetProcessedItem(false)); }
};
struct GaChaAdsReplyObj : ReplyOf<FreeDraw, AdvertUse> {};

struct RandomReward {
    RedeemRewardResult redeemReward;

    void UpdateToServerData(ServerData& data) const { data.ProcessNetworkItem(redeemReward.GetProcessedItem(false)); }
};
struct RandomAds_RadnomItemReplyObj : ReplyOf<RandomReward, AdvertUse> {};

// ---- stamina ----

struct ItemLeft {
    // The amount is what is left, not what was spent: using 2 of 5 items answers with 3.
    int Item_ID = 0, Item_RemainAmount = 0;

    void UpdateToServerData(ServerData& data) const { data.SyncPlayerItemAmount(Item_ID, Item_RemainAmount); }
};
struct StaminaLeft {
    int64_t NextFullStaminaTime = 0;  // in ticks
    int overamount = 0;

    // The braces make a time of the raw ticks, which is what SetStamina takes.
    void UpdateToServerData(ServerData& data) const { data.SetStamina({NextFullStaminaTime}, overamount); }
};
struct RecoverStamina_byItemReplyObj : ReplyOf<ItemLeft, StaminaLeft> {};

struct GoldLeft {
    int RemainGold = 0, RemainFreeGold = 0;

    void UpdateToServerData(ServerData& data) const { data.SetGold(RemainGold), data.SetFreeGold(RemainFreeGold); }
};
struct RecoverStamina_byGoldReplyObj : ReplyOf<GoldLeft, StaminaLeft> {};
struct RecoverStamina_AdsReplyObj : ReplyOf<StaminaLeft, AdvertUse> {};

// The same two the other way round.
struct FreeGoldLeft {
    // Fields are read by position, so this order matters. The values 30 and 500 mean 30 free gold
    // and 500 gold here; GoldLeft would read them as 30 gold and 500 free gold.
    int RemainFreeGold = 0, RemainGold = 0;

    void UpdateToServerData(ServerData& data) const { data.SetGold(RemainGold), data.SetFreeGold(RemainFreeGold); }
};
struct BuyItem_ItemBoxReplyObj : ReplyOf<ItemLeft, FreeGoldLeft> {};

// ---- purchases for real money ----

struct IAPListReplyObj : BaseReplyObj {
    std::vector<dbIAPList> IAPList;

    void ParseJson(std::string_view payload) override;
};

struct IAPRecordsReplyObj : BaseReplyObj {
    std::vector<dbInappBuy> Inappbuy;

    void ParseJson(std::string_view payload) override;
};

struct OpenedPurchase {
    std::string Session;  // names the purchase in the requests that follow
};
struct RequestInAppProductPurchaseReplyObj : ReplyOf<OpenedPurchase> {};

struct RedeemInAppProductRequest {
    int SHP_ID = 0;
    // Data stands before OrderID here, while PurchaseProductReceipt has orderID before dataBase64.
    // All are strings, so filling them by position from the receipt would compile and swap the
    // two.
    std::string ProductID, Data, OrderID, Signature;  // the receipt
    std::string CustomData, Session;
};
// The same without a session, in the order of its older form.
struct RedeemInAppProductOldRequest {
    int SHP_ID = 0;
    // CustomData stands before the receipt in this form and after it in the newer one, so the two
    // cannot share an initializer.
    std::string CustomData;
    std::string ProductID, Data, OrderID, Signature;  // the receipt
};
struct TakenReceipt {
    int buy_id = 0;
};
struct RedeemInAppProductReplyObj : ReplyOf<TakenReceipt> {};

struct PurchaseStatus {
    IAPSTATUS status{};
};
struct PurchasedEntry {
    int SHP_ID = 0;
    std::string CustomParameter;
};
// The second part counts once the goods are there.
struct IAPProductReplyObj : ReplyOf<PurchaseStatus, PurchasedEntry> {
    // This member and the next belong to neither part of ReplyOf, so the override of
    // ParseStringArray has to deal with them.
    bool AttachementSentToMail = false;
    // The type is qualified because the member has the same name and hides it inside this struct.
    sorvane::dbShopData dbShopData;

    void ParseStringArray(MessageFields& fields) override;
};

// The numbers are spelled out because the status travels in ReclaimedPurchase; renumbering would
// change what a reply means.
SORVANE_ENUM(IAPRECLAIMSTATUS, NotVerify = 0, VerifySuccess = 1, VerifySuccess_SendToMail = 2, VerifyFailed = 3, UnknownOrderId = 4,
             NoRecordFound = 5, NoBuyRecordFoundButFoundBuyStart = 6, Redeemed = 7, Redeemed_SendToMail = 8, UserIdNotMatch = 9,
             ServerProblem = 10, Processing = 11)

struct ReclaimInAppProductRequest {
    int SHP_ID = 0;
    std::string ProductID, OrderID;
};
struct ReclaimedPurchase {
    // Starts as 0, which is NotVerify, until a reply is read.
    IAPRECLAIMSTATUS value{};
    int buy_auto_id = 0;
    std::string SeverSession;
};
struct IAPRECLAIMSTATUSReplyObj : ReplyOf<ReclaimedPurchase> {};

}  // namespace sorvane
