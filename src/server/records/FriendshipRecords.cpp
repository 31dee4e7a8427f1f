#include "server/records/FriendshipRecords.h"

namespace sorvane {

const RecordInfo& RecordOf(const dbFriendshipInfo*) {
    using R = dbFriendshipInfo;
    static const RecordInfo info = Record<R>(  //
        "dbFriendshipInfo",                    //
        {Member("AutoID", &R::AutoID).NotInJson(),
         {"PLY_ID", &R::PLY_ID},
         {"FSI_FRDPLY_ID", &R::FSI_FRDPLY_ID},
         {"FSI_STATUS", &R::FSI_STATUS},
         {"FSI_DailyRewardCount", &R::FSI_DailyRewardCount},
         {"FSI_DailyRewardSendCount", &R::FSI_DailyRewardSendCount},
         {"FSI_DailyRewardReceiveCount", &R::FSI_DailyRewardReceiveCount},
         {"FSI_LastSendDateTime", &R::FSI_LastSendDateTime},
         {"FSI_DailyBattleHelperCount", &R::FSI_DailyBattleHelperCount},
         {"FSI_DailyBattleHelperReceiveCount", &R::FSI_DailyBattleHelperReceiveCount},
         {"FSI_DailyBattleHelperRedeemCount", &R::FSI_DailyBattleHelperRedeemCount}});
    return info;
}

const dbPlayerInfo& FriendshipInfoCollection::Player() const {
    static const dbPlayerInfo nobody;
    return playerInfo ? *playerInfo : nobody;
}

}  // namespace sorvane
