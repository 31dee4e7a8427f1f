#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <utility>

#include "foundation/Record.h"
#include "server/records/PlayerRecords.h"

namespace sorvane {

SORVANE_ENUM(FriendshipInfoStatusEnum, None = 0, WaitAgree = 1, Invited = 2, Agree = 3, Refuse = 99, Delete = 100)

// The player's link to one other player.
struct dbFriendshipInfo {
    int AutoID = 0;
    int PLY_ID = 0;
    int FSI_FRDPLY_ID = 0;
    FriendshipInfoStatusEnum FSI_STATUS{};
    // Today's gifts: of this friend that were redeemed, sent to the friend, received.
    int FSI_DailyRewardCount = 0, FSI_DailyRewardSendCount = 0, FSI_DailyRewardReceiveCount = 0;
    DateTime FSI_LastSendDateTime;
    // Today's help in battles, and the rewards for it that were received and redeemed.
    int FSI_DailyBattleHelperCount = 0, FSI_DailyBattleHelperReceiveCount = 0, FSI_DailyBattleHelperRedeemCount = 0;
};
const RecordInfo& RecordOf(const dbFriendshipInfo*);

// The strike that a representative character lends, "id~level", in its two parts; -1 and -1 for any other text.
std::pair<int, int> GetRepresentiveSkillString(std::string_view representativeSkill);

// A friend as the client lists it; never sent. Without a player record all of it is 0 or empty.
struct FriendshipInfoCollection {
    dbFriendshipInfo friendshipInfo;
    std::optional<dbPlayerInfo> playerInfo;

    int FRD_PLY_ID() const { return Player().PLY_ID; }
    int RepresentativePCR_ID() const { return Player().PLY_RepresentativeID; }
    const std::string& RepresentativeSkill() const { return Player().PLY_RepresentativeSkill; }
    int RepresentativeCharacterID() const { return Player().PLY_RepresentativeCharacterID; }
    const std::string& RepresentativeCharacterName() const { return Player().PLY_RepresentativeCharacterName; }
    int RepresentativeCharacterCurrentGrade() const { return Player().PLY_RepresentativeCharacterCurrentGrade; }
    DateTime LastConnectionDateTime() const { return Player().PLY_LastConnectionDateTime; }

private:
    const dbPlayerInfo& Player() const;
};

}  // namespace sorvane
