/*
 * Describes the friendship record for the record layer, takes apart the text of a representative
 * skill, and supplies the player record behind FriendshipInfoCollection's accessors, with an empty
 * one standing in where none is set.
 */
#include "server/records/FriendshipRecords.h"

#include "foundation/NumberText.h"
#include "foundation/StringExtension.h"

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

std::pair<int, int> GetRepresentiveSkillString(std::string_view representativeSkill) {
    const std::vector<std::string_view> parts = StringExtension::SplitAt(representativeSkill, '~');
    // "7~3" gives 7 and 3, while "7" or "7~3~1" gives -1 and -1. A part that does not parse as a
    // number counts as 0 and leaves the other part intact.
    if (parts.size() != 2) return {-1, -1};
    return {ParseInt(parts[0]).value_or(0), ParseInt(parts[1]).value_or(0)};
}

const dbPlayerInfo& FriendshipInfoCollection::Player() const {
    // Static, because the string accessors return references into it, which must stay valid after
    // the call.
    static const dbPlayerInfo nobody;
    return playerInfo ? *playerInfo : nobody;
}

}  // namespace sorvane
