/*
 * Describes what account requests send and what their replies hold, from log-in and platform
 * binding to daily data, tutorial steps and promo codes. A reply is put together from parts named
 * as arguments of ReplyOf or WholeReplyOf, so a part such as GiftCalendars can serve two replies.
 * Parts with something to store bring their own update: UpdateToServerData writes to the cached
 * data, UpdateToServer is given the whole NetworkManager. Two replies override a parsing step
 * instead.
 */
#pragma once

#include "model/ItemData.h"
#include "model/TutorialStepManager.h"
#include "server/client/BaseReplyObj.h"
#include "server/records/AdvertRecords.h"
#include "server/records/MailRecords.h"
#include "server/records/PlayerRecords.h"
#include "server/records/ServerData.h"
#include "server/records/ShopRecords.h"

// What the requests that concern the account ask and answer. The members of these structs travel in their order.

namespace sorvane {

// The device as log-ins name it.
struct DeviceDetails {
    std::string OS_Detail, Model, ID;
};

struct CreatePlayerRequest {
    EncodedText Name;
    DeviceDetails Device;
    LanguageE Language{};
};
// The new identity is stored at once.
struct NewLogin {
    // The type is qualified because the member has the same name and would otherwise change what
    // that name means within the struct.
    sorvane::dbLoginInfo dbLoginInfo;

    void UpdateToServer(NetworkManager& server) const;
};
struct NewPlayer {
    dbPlayerInfo dbplayerInfo;
};
struct RegisterReplyObj : ReplyOf<NewLogin, NewPlayer> {};

struct OwnAccount {
    dbLoginInfo logininfo;
    std::vector<dbLoginPlatformInfo> platforms;
    dbPlayerInfo playerInfo;

    void UpdateToServer(NetworkManager& server) const;
};
using LoginGifts = OrderedMap<int, OrderedMap<int, dbLoginGift>>;  // by schedule and day
using PlayerLoginGifts = OrderedMap<int, dbLoginGift_Player>;      // by schedule
struct GiftCalendars {
    // The gift for day 3 of schedule 7 is under [7][3], while the player's own state for that
    // schedule is under [7] alone.
    LoginGifts LoginGiftSchedule;
    PlayerLoginGifts player_currentlogingift;
};
struct OffersOfTheDay {
    std::vector<NetworkItem> NotApplied;
    std::optional<dbShopRandomItem_Player> ShopRandomItem;

    // A missing offer is stored as an empty record, so one from an earlier log-in does not linger.
    // NotApplied is not written here and stays in the reply.
    void UpdateToServerData(ServerData& data) const { data.SetShopRandomItemData(ShopRandomItem.value_or(dbShopRandomItem_Player())); }
};
struct LoginActionReplyObj : WholeReplyOf<OwnAccount, GiftCalendars, OffersOfTheDay> {};
struct GetLoginGiftDictionary_ReplyObj : ReplyOf<GiftCalendars> {};

struct GetLoginFromPlatformRequest {
    SocialPlatformEnum Platform{};
    std::string SocialID;
    DeviceDetails Device;
    bool LogsIn = false;  // or only looks the account up
    std::vector<std::string> OtherData;
};
struct UseTransferCodeRequest {
    std::string Code;
    DeviceDetails Device;
};
// Has no update of its own, unlike NewLogin, so storing the identity found is left to whoever uses
// the reply.
struct FoundLogin {
    dbLoginInfo logininfo;
};
struct GetLoginInfoReplyObj : ReplyOf<FoundLogin> {};

struct BindPlatformRequest {
    SocialPlatformEnum Platform{};
    std::string SocialID;
    std::vector<std::string> OtherData;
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

    // Replaces the step that would split the payload into fields, so the payload arrives here
    // whole.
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
        // Passed on even when empty, so the setter also learns that there is no active card.
        data.SetPlayerMonthCard(LastActivePlayerMonthCard);
        data.SetAdssetting(AdsSetting);
        data.SetPlayerAds(PlayerAdsDaily);
        data.SetItemData(itemDatas);
    }
};
struct GetOtherData_DailyReplyObj : ReplyOf<DailyData> {};

// One field is the new password of this device; more are the daily data.
struct LogoutOtherDevicesReplyObj : GetOtherData_DailyReplyObj {
    // Overridden after the splitting into fields, since their number tells the two forms apart;
    // the base class brings the members for the longer one.
    void ParseStringArray(MessageFields& fields) override;
};

struct CompletedStep {
    int CurrentTuto_Step = 0;
    TutorialAction Action{};
    std::optional<NetworkItem> ExtraObj;  // what the step granted

    // Not const, because it drops ExtraObj for actions other than these two. An item that comes
    // with AddTutorialItem is processed into the cache; the same item with another action is not,
    // and later readers of the reply no longer find it.
    void UpdateToServerData(ServerData& data) {
        if (Action != TutorialAction::AddTutorialItem && Action != TutorialAction::TutorialGacha) ExtraObj.reset();
        if (ExtraObj) data.ProcessNetworkItem({*ExtraObj});
    }
};
struct Complete_Tutorial_Step_ReplyObj : ReplyOf<CompletedStep> {};

// The reward comes as a mail.
struct PromoReward {
    dbplayermail Mail;

    void UpdateToServerData(ServerData& data) const { data.AddPlayerMail(Mail); }
};
struct RedeemPromoCodeReplyObj : ReplyOf<PromoReward> {};

}  // namespace sorvane
