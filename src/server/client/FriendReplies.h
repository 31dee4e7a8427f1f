#pragma once

#include "server/client/BaseReplyObj.h"
#include "server/records/FriendshipRecords.h"
#include "server/records/PlayerRecords.h"
#include "server/records/ServerData.h"

// Replies to the requests that concern friends.

namespace sorvane {

struct FriendList {
    std::vector<dbFriendshipInfo> FriendshipInfos;
    std::vector<dbPlayerInfo> playerInfos;

    void UpdateToServerData(ServerData& data) const { data.SetPlayerFriendshipInfos(FriendshipInfos, playerInfos); }
};
struct FriendshipInfoListReplyobj : ReplyOf<FriendList> {};

struct GetFriendshipInfoList_RandomReplyobj : BaseReplyObj {
    std::vector<dbPlayerInfo> randomPlayerInfos;

    void ParseStringArray(ReplyFields& fields) override { fields.Read(randomPlayerInfos); }
};

struct InvitedFriend {
    dbFriendshipInfo friendshipInfo;
    dbPlayerInfo playerInfo;

    void UpdateToServerData(ServerData& data) const { data.AddFriendship(friendshipInfo, playerInfo); }
};
struct InviteFriendshipReplyobj : ReplyOf<InvitedFriend> {};

struct FriendshipUpdateReplyobj : IntsReplyObj {
    int frdply_id = 0;
    FriendshipInfoStatusEnum status{};

    void ApplyField() override;
};

struct OtherPlayerInfoReplyobj : BaseReplyObj {
    dbPlayerInfo targetPlayerInfo;

    void ParseStringArray(ReplyFields& fields) override { fields.Read(targetPlayerInfo); }
};

// ---- gifts ----

// The stamina after gifts were taken.
struct RedeemedStamina {
    int dailyRedeemStamina_new = 0;  // taken from friends today
    int additiveStamina = 0;
    DateTime staminaTime;  // when it is full
    int staminaAddon = 0;

    void Read(ReplyFields& fields);
    void UpdateToServerData(ServerData& serverData) const;
};

struct RedeemFriendshipReplyobj : BaseReplyObj, RedeemedStamina {
    int frdply_id = 0;

    void ParseStringArray(ReplyFields& fields) override;
};

struct RedeemFriendshipAllReplyobj : BaseReplyObj, RedeemedStamina {
    std::vector<int> frdply_ids_reward, frdply_ids_battle;

    void ParseStringArray(ReplyFields& fields) override;
};

struct SentGift {
    int frdid = 0;
    int sendcount = 0;

    void UpdateToServerData(ServerData& data) const {
        if (dbFriendshipInfo* friendship = data.GetFriendshipInfo(frdid)) friendship->FSI_DailyRewardSendCount = sendcount;
    }
};
struct SendFriendshipRewardReplyobj : ReplyOf<SentGift> {};

struct SentGifts {
    std::vector<int> successids, sendcounts;  // paired by position

    void UpdateToServerData(ServerData& data) const {
        for (size_t i = 0; i < successids.size(); ++i) {
            const int count = sendcounts.at(i);
            if (dbFriendshipInfo* friendship = data.GetFriendshipInfo(successids[i])) friendship->FSI_DailyRewardSendCount = count;
        }
    }
};
struct SendFriendshipReward_AllReplyobj : ReplyOf<SentGifts> {};

}  // namespace sorvane
