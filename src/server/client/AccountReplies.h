#pragma once

#include "model/ItemData.h"
#include "model/TutorialStepManager.h"
#include "server/client/BaseReplyObj.h"
#include "server/records/AdvertRecords.h"
#include "server/records/MailRecords.h"
#include "server/records/PlayerRecords.h"
#include "server/records/ServerData.h"
#include "server/records/ShopRecords.h"

// Replies to the requests that concern the account.

namespace sorvane {

// The new identity is stored at once.
struct RegisterReplyObj : BaseReplyObj {
    dbPlayerInfo dbplayerInfo;
    sorvane::dbLoginInfo dbLoginInfo;

    void ParseStringArray(ReplyFields& fields) override;
};

using LoginGifts = OrderedMap<int, OrderedMap<int, dbLoginGift>>;  // by schedule and day
using PlayerLoginGifts = OrderedMap<int, dbLoginGift_Player>;      // by schedule

struct LoginActionReplyObj : BaseReplyObj {
    dbPlayerInfo playerInfo;
    dbLoginInfo logininfo;
    std::vector<dbLoginPlatformInfo> platforms;
    LoginGifts LoginGiftSchedule;
    PlayerLoginGifts player_currentlogingift;
    std::optional<dbShopRandomItem_Player> ShopRandomItem;

    void ParseStringArray(ReplyFields& fields) override;
};

struct GetLoginInfoReplyObj : BaseReplyObj {
    dbLoginInfo logininfo;

    void ParseStringArray(ReplyFields& fields) override { fields.Read(logininfo); }
};

struct BoundPlatform {
    dbLoginPlatformInfo loginPlatformInfo;

    void UpdateToServerData(ServerData& data) const { data.AddloginPlatformInfo(loginPlatformInfo); }
};
struct BindSocialReplyObj : ReplyOf<BoundPlatform> {};

struct CurrentTransferCode {
    dbTransferCode transfercode;

    void UpdateToServerData(ServerData& data) const { data.SettransferCode(transfercode); }
};
struct GetTransferCodeReplyObj : ReplyOf<CurrentTransferCode> {};

struct ChangeNameReplyObj : BaseReplyObj {
    std::string name;

    void ParseJson(std::string_view payload) override;
};

struct DailyData {
    std::vector<ItemData> itemDatas;
    std::vector<dbAdsSetting> AdsSetting;
    std::vector<dbPlayerAdsDaily> PlayerAdsDaily;
    std::vector<dbMonthCard> MonthCard;
    std::optional<dbPlayerMonthCard> LastActivePlayerMonthCard;

    void UpdateToServerData(ServerData& data) const {
        data.SetMonthCard(MonthCard);
        data.SetPlayerMonthCard(LastActivePlayerMonthCard);
        data.SetAdssetting(AdsSetting);
        data.SetPlayerAds(PlayerAdsDaily);
        data.SetItemData(itemDatas);
    }
};
struct GetOtherData_DailyReplyObj : ReplyOf<DailyData> {};

// One field is the new password of this device; more are the daily data.
struct LogoutOtherDevicesReplyObj : GetOtherData_DailyReplyObj {
    void ParseStringArray(ReplyFields& fields) override;
};

struct Complete_Tutorial_Step_ReplyObj : BaseReplyObj {
    int CurrentTuto_Step = 0;
    TutorialAction Action{};
    std::optional<NetworkItem> ExtraObj;  // what the step granted

    void ParseStringArray(ReplyFields& fields) override;
};

struct GetLoginGiftDictionary_ReplyObj : BaseReplyObj {
    LoginGifts LoginGiftSchedule;
    PlayerLoginGifts player_currentlogingift;

    void ParseStringArray(ReplyFields& fields) override { fields.Read(LoginGiftSchedule, player_currentlogingift); }
};

// The reward comes as a mail.
struct RedeemPromoCodeReplyObj : BaseReplyObj {
    void ParseStringArray(ReplyFields& fields) override;
};

}  // namespace sorvane
