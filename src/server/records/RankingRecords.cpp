#include "server/records/RankingRecords.h"

#include <algorithm>
#include <stdexcept>

#include "foundation/Log.h"
#include "foundation/NumberText.h"

namespace sorvane {

const RecordInfo& RecordOf(const dbRankingSchedule*) {
    using R = dbRankingSchedule;
    static const RecordInfo info = Record<R>("dbRankingSchedule", {{"AutoId", &R::AutoId},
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

const RecordInfo& RecordOf(const dbRanking*) {
    using R = dbRanking;
    static const RecordInfo info = Record<R>("dbRanking", {{"RKS_ID", &R::RKS_ID},
                                                           {"Rank", &R::Rank},
                                                           {"PLY_ID", &R::PLY_ID},
                                                           {"PLY_Sub_ID", &R::PLY_Sub_ID},
                                                           {"PLY_Name", &R::PLY_Name},
                                                           {"Point", &R::Point},
                                                           {"LastTime", &R::LastTime},
                                                           Member("Rewarded", &R::Rewarded).NotInJson()});
    return info;
}

RankingReward::RankingReward(std::string_view text) {
    if (text.find(';') == std::string_view::npos) {
        LogWarning("[RankingReward] input string cant read " + std::string(text));
        return;
    }
    for (size_t mark = text.find(';'); mark != std::string_view::npos; mark = text.find(';')) {
        std::optional<int> rank = ParseInt(text.substr(0, mark));
        if (!rank) throw std::invalid_argument("a table of ranking rewards names a rank that is no number");
        text.remove_prefix(mark + 1);
        const size_t end = text.find(';');
        rewards_.emplace_back(*rank, NetworkItemFactory::ParseNetworkStringToArray(text.substr(0, end)));
        text.remove_prefix(end == std::string_view::npos ? text.size() : end + 1);
    }
}

int RankingReward::GetRankIndex(int Rank) const {
    auto it = std::ranges::find_if(rewards_, [&](const auto& reward) { return reward.first >= Rank; });
    return it == rewards_.end() ? -1 : static_cast<int>(it - rewards_.begin());
}

std::vector<NetworkItem> RankingReward::GetReward(int Rank) const {
    const int index = GetRankIndex(Rank);
    return index < 0 ? std::vector<NetworkItem>{} : rewards_[index].second;
}

}  // namespace sorvane
