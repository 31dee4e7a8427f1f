#pragma once

#include "server/client/BaseReplyObj.h"
#include "server/records/AdvertRecords.h"
#include "server/records/RedeemRewardResult.h"
#include "server/records/ShopRecords.h"

// Replies to the requests of the store, the gacha, purchases for real money, adverts and stamina.

namespace sorvane {

// ---- the store ----

struct GetShopItemListReplyObj : BaseReplyObj {
    std::vector<dbShopData> ShopDatas;
    OrderedMap<int, dbShopPlayerPurchasedCount> PurchasedCounts;  // by SHP_ID
    std::vector<dbShopEvent> ShopEvents;
    std::vector<dbShopEvent_Player> ShopEvents_player;

    void ParseStringArray(ReplyFields& fields) override;
};

struct BuyShopItemReplyObj : BaseReplyObj {
    int SHP_ID = 0;
    RedeemRewardResult ATTACHMENT;
    std::vector<NetworkItem> Reward_RedeemFail;  // went to the mailbox
    int PurchasedCount = 0;
    std::vector<NetworkItem> AfterCost;  // balances

    void ParseStringArray(ReplyFields& fields) override;
};

struct RedeemShopEventPointRewardReplyObj : BaseReplyObj {
    dbShopEvent_Player Current;
    RedeemRewardResult ATTACHMENT;
    std::vector<NetworkItem> Reward_RedeemFail;
    std::optional<dbShopEvent> NewShopEvent;

    void ParseStringArray(ReplyFields& fields) override;
};

struct BuyShopRandomItemReplyObj : BaseReplyObj {
    int PurchasedIndex = 0;
    int AfterCost_Gold = 0, AfterCost_FreeGold = 0;
    RedeemRewardResult ATTACHMENT;
    std::vector<NetworkItem> Reward_RedeemFail;

    void ParseStringArray(ReplyFields& fields) override;
};

// ---- gacha ----

struct GetGaChaScheduleReplyObj : BaseReplyObj {
    std::vector<dbDrawSchedule> Schedule;

    void ParseStringArray(ReplyFields& fields) override;
};

struct GaChaReplyObj : BaseReplyObj {
    std::vector<NetworkItem> AfterCost;
    RedeemRewardResult GachaResult;
    std::vector<NetworkItem> GachaResult_SendToMail;

    void ParseStringArray(ReplyFields& fields) override;
};

struct GaChaAdsReplyObj : BaseReplyObj {
    RedeemRewardResult GachaResult;
    GemeralAds_Replyobj adsReplyObj;

    std::vector<NetworkItem> GachaResult_SendToMail() const { return GachaResult.ItemSentToMail(); }

    void ParseStringArray(ReplyFields& fields) override;
};

struct RandomAds_RadnomItemReplyObj : BaseReplyObj {
    RedeemRewardResult redeemReward;
    GemeralAds_Replyobj adsReplyobj;

    void ParseStringArray(ReplyFields& fields) override;
};

// ---- stamina ----

struct RecoverStamina_byItemReplyObj : BaseReplyObj {
    int Item_ID = 0, Item_RemainAmount = 0;
    DateTime NextFullStaminaTime;
    int overamount = 0;

    void ParseStringArray(ReplyFields& fields) override;
};

struct RecoverStamina_byGoldReplyObj : BaseReplyObj {
    int RemainGold = 0, RemainFreeGold = 0;
    DateTime NextFullStaminaTime;
    int overamount = 0;

    void ParseStringArray(ReplyFields& fields) override;
};

struct RecoverStamina_AdsReplyObj : BaseReplyObj {
    DateTime NextFullStaminaTime;
    int overamount = 0;
    GemeralAds_Replyobj adsReplyobj;

    void ParseStringArray(ReplyFields& fields) override;
};

struct BuyItem_ItemBoxReplyObj : IntsReplyObj {
    int Item_ID = 0, Item_RemainAmount = 0;
    int RemainFreeGold = 0, RemainGold = 0;

    void ApplyField() override;
};

// ---- purchases for real money ----

struct IAPListReplyObj : BaseReplyObj {
    std::vector<dbIAPList> IAPList;

    void ParseJson(std::string_view payload) override;
};

struct IAPRecordsReplyObj : BaseReplyObj {
    std::vector<dbInappBuy> Inappbuy;

    void ParseJson(std::string_view payload) override;
};

struct RequestInAppProductPurchaseReplyObj : BaseReplyObj {
    std::string Session;  // names the purchase in the requests that follow

    void ParseStringArray(ReplyFields& fields) override { fields.Read(Session); }
};

struct RedeemInAppProductReplyObj : BaseReplyObj {
    int buy_id = 0;

    void ParseStringArray(ReplyFields& fields) override { fields.Read(buy_id); }
};

struct IAPProductReplyObj : BaseReplyObj {
    IAPSTATUS status{};
    bool AttachementSentToMail = false;
    int SHP_ID = 0;
    sorvane::dbShopData dbShopData;
    std::string CustomParameter;

    void ParseStringArray(ReplyFields& fields) override;
};

SORVANE_ENUM(IAPRECLAIMSTATUS, NotVerify = 0, VerifySuccess = 1, VerifySuccess_SendToMail = 2, VerifyFailed = 3, UnknownOrderId = 4,
             NoRecordFound = 5, NoBuyRecordFoundButFoundBuyStart = 6, Redeemed = 7, Redeemed_SendToMail = 8, UserIdNotMatch = 9,
             ServerProblem = 10, Processing = 11)

struct IAPRECLAIMSTATUSReplyObj : BaseReplyObj {
    IAPRECLAIMSTATUS value{};
    int buy_auto_id = 0;
    std::string SeverSession;

    void ParseStringArray(ReplyFields& fields) override;
};

}  // namespace sorvane
