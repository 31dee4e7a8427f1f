/*
 * Describes the messages about friends, fights between them and gifts, and what the answers change
 * in the cache. Parts with an UpdateToServerData become steps that run after reading; those
 * without one only carry data for whoever asked. Gift answers are put together from a part for the
 * gifts and a shared part for the stamina.
 */
#pragma once

#include "server/client/BaseReplyObj.h"
#include "server/records/FriendshipRecords.h"
#include "server/records/PlayerRecords.h"
#include "server/records/ServerData.h"

// What the requests that concern friends ask and answer. The members of these structs travel in their order.

namespace sorvane {

struct FriendList {
    std::vector<dbFriendshipInfo> FriendshipInfos;
    std::vector<dbPlayerInfo> playerInfos;
    // May be missing; the cached amount is then left alone.
    LastIfAny<int> dailyRedeemStamina;  // taken from friends today

    void UpdateToServerData(ServerData& data) const {
        data.SetPlayerFriendshipInfos(FriendshipInfos, playerInfos);
        if (dailyRedeemStamina) data.SetDailyFSIRedeemStamina(*dailyRedeemStamina);
    }
};
struct FriendshipInfoListReplyobj : ReplyOf<FriendList> {};

struct Strangers {
    std::vector<dbPlayerInfo> randomPlayerInfos;
};
struct GetFriendshipInfoList_RandomReplyobj : ReplyOf<Strangers> {};

struct InvitedFriend {
    dbFriendshipInfo friendshipInfo;
    dbPlayerInfo playerInfo;

    void UpdateToServerData(ServerData& data) const { data.AddFriendship(friendshipInfo, playerInfo); }
};
struct InviteFriendshipReplyobj : ReplyOf<InvitedFriend> {};

// No step is written down for this: the reply itself does not change the cached friendship.
struct ChangedFriendship {
    int frdply_id = 0;
    FriendshipInfoStatusEnum status{};
};
struct FriendshipUpdateReplyobj : ReplyOf<ChangedFriendship> {};

struct FoundPlayer {
    dbPlayerInfo targetPlayerInfo;
};
struct OtherPlayerInfoReplyobj : ReplyOf<FoundPlayer> {};

struct FriendShipCombatRequest {
    int PLY_ID = 0, PCR_ID = 0;  // the friend and his character
    int OwnPCR_ID = 0;
};
struct FriendShipCombatReportRequest {
    int PLY_ID = 0, PCR_ID = 0;  // the friend and his character
    bool Win = false;
    JsonText Battle;  // BattleResult
};

// ---- gifts ----

struct TakenGift {
    int frdply_id = 0;

    void UpdateToServerData(ServerData& data) const { data.AddFriendshipRewardRedeemCount(frdply_id); }
};
struct TakenGifts {
    std::vector<int> frdply_ids_reward, frdply_ids_battle;

    void UpdateToServerData(ServerData& data) const {
        data.AddFriendshipRewardRedeemCount(frdply_ids_reward);
        data.AddFriendshipBattleRedeemCount(frdply_ids_battle);
    }
};
// Follows the gifts in both replies below. A malformed staminaTime makes reading throw; the gift
// part has written its step by then and still counts, while stamina and daily amount stay as they
// were.
struct RedeemedStamina {
    int dailyRedeemStamina_new = 0;  // taken from friends today
    // Not put into the cache, which gets the time and the addon instead.
    int additiveStamina = 0;
    PlainDate staminaTime;  // when it is full
    int staminaAddon = 0;

    void UpdateToServerData(ServerData& data) const {
        data.SetStamina(staminaTime, staminaAddon);
        data.SetDailyFSIRedeemStamina(dailyRedeemStamina_new);
    }
};
struct RedeemFriendshipReplyobj : ReplyOf<TakenGift, RedeemedStamina> {};
struct RedeemFriendshipAllReplyobj : ReplyOf<TakenGifts, RedeemedStamina> {};

struct SentGift {
    int frdid = 0;
    int sendcount = 0;

    void UpdateToServerData(ServerData& data) const {
        // The count replaces the old one. A friend who is no longer in the cache is skipped.
        if (dbFriendshipInfo* friendship = data.GetFriendshipInfo(frdid)) friendship->FSI_DailyRewardSendCount = sendcount;
    }
};
struct SendFriendshipRewardReplyobj : ReplyOf<SentGift> {};

struct SentGifts {
    std::vector<int> successids, sendcounts;  // paired by position

    void UpdateToServerData(ServerData& data) const {
        for (size_t i = 0; i < successids.size(); ++i) {
            // Taken before the friend is looked up, so a list that is too short throws even for an
            // unknown friend. With successids 4 and 9 but a single count of 1, friend 4 gets 1,
            // then at(1) throws and ApplyTo turns the reply into a failure; friend 4 keeps the new
            // count. Surplus counts are ignored.
            const int count = sendcounts.at(i);
            if (dbFriendshipInfo* friendship = data.GetFriendshipInfo(successids[i])) friendship->FSI_DailyRewardSendCount = count;
        }
    }
};
struct SendFriendshipReward_AllReplyobj : ReplyOf<SentGifts> {};

}  // namespace sorvane
