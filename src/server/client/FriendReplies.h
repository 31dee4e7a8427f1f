#pragma once

#include "server/client/BaseReplyObj.h"
#include "server/records/FriendshipRecords.h"
#include "server/records/PlayerRecords.h"

// Replies to the requests that concern friends.

namespace sorvane {

struct FriendshipInfoListReplyobj : BaseReplyObj {
    std::vector<dbFriendshipInfo> FriendshipInfos;
    std::vector<dbPlayerInfo> playerInfos;

    void ParseStringArray(ReplyFields& fields) override;
};

struct GetFriendshipInfoList_RandomReplyobj : BaseReplyObj {
    std::vector<dbPlayerInfo> randomPlayerInfos;

    void ParseStringArray(ReplyFields& fields) override { fields.Read(randomPlayerInfos); }
};

struct InviteFriendshipReplyobj : BaseReplyObj {
    dbFriendshipInfo friendshipInfo;
    dbPlayerInfo playerInfo;

    void ParseStringArray(ReplyFields& fields) override;
};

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

struct SendFriendshipRewardReplyobj : BaseReplyObj {
    int frdid = 0;
    int sendcount = 0;

    void ParseStringArray(ReplyFields& fields) override;
};

struct SendFriendshipReward_AllReplyobj : BaseReplyObj {
    std::vector<int> successids, sendcounts;  // paired by position

    void ParseStringArray(ReplyFields& fields) override;
};

}  // namespace sorvane
