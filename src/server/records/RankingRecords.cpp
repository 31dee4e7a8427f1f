/*
 * Gives ranking schedules and ranking lines their keys in JSON, and reads the reward text of a
 * schedule into a table that can be asked by rank. RankingReward splits the text once when it is
 * made; GetReward then finds its entry through GetRankIndex.
 */
#include "server/records/RankingRecords.h"

#include <algorithm>
#include <stdexcept>

#include "foundation/Log.h"
#include "foundation/StringExtension.h"

namespace sorvane {

const RecordInfo& RecordOf(const dbRankingSchedule*) {
    using R = dbRankingSchedule;
    static const RecordInfo info = Record<R>(  //
        "dbRankingSchedule",                   //
        {{"AutoId", &R::AutoId},
         {"RKS_ID", &R::RKS_ID},
         {"RKS_Name", &R::RKS_Name},
         {"RKS_Descrpition", &R::RKS_Descrpition},
         {"RKS_Type", &R::RKS_Type},
         {"RKS_TypeDetail", &R::RKS_TypeDetail},
         {"RKS_Reward", &R::RKS_Reward},
         {"RKS_StartDate", &R::RKS_StartDate},
         {"RKS_EndDate", &R::RKS_EndDate},
         {"RKS_Ranking_LastUpdate", &R::RKS_Ranking_LastUpdate}});
    return info;
}

// Rewarded stays out of the JSON, so a line read from there does not bring a value for it.
const RecordInfo& RecordOf(const dbRanking*) {
    using R = dbRanking;
    static const RecordInfo info = Record<R>(  //
        "dbRanking",                           //
        {{"RKS_ID", &R::RKS_ID},
         {"Rank", &R::Rank},
         {"PLY_ID", &R::PLY_ID},
         {"PLY_Sub_ID", &R::PLY_Sub_ID},
         {"PLY_Name", &R::PLY_Name},
         {"Point", &R::Point},
         {"LastTime", &R::LastTime},
         Member("Rewarded", &R::Rewarded).NotInJson()});
    return info;
}

// Takes the pieces in pairs, a rank and then its items. A last piece without a partner is ignored,
// and a text with fewer than two pieces leaves the table empty after a warning.
RankingReward::RankingReward(std::string_view text) {
    const std::vector<std::string_view> pieces = StringExtension::SplitAt(text, ';');
    if (pieces.size() < 2) LogWarning("[RankingReward] input string cant read " + std::string(text));
    for (size_t i = 1; i < pieces.size(); i += 2) {
        const std::optional<int> rank = ParseInt(pieces[i - 1]);
        if (!rank) throw std::invalid_argument("a table of ranking rewards names a rank that is no number");
        rewards_.emplace_back(*rank, NetworkItemFactory::ParseNetworkStringToArray(pieces[i]));
    }
}

// Takes the first entry whose rank is not below the one asked for, so the text has to list its
// ranks in ascending order. With entries for 1 and 3, rank 2 gives index 1 and rank 4 gives -1.
int RankingReward::GetRankIndex(int rank) const {
    auto it = std::ranges::find_if(rewards_, [&](const auto& reward) { return reward.first >= rank; });
    return it == rewards_.end() ? -1 : static_cast<int>(it - rewards_.begin());
}

std::vector<NetworkItem> RankingReward::GetReward(int rank) const {
    const int index = GetRankIndex(rank);
    return index < 0 ? std::vector<NetworkItem>{} : rewards_[index].second;
}

}  // namespace sorvane
