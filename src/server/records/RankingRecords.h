#pragma once

#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "foundation/Record.h"
#include "model/MultiLanguageString.h"
#include "model/NetworkItem.h"

namespace sorvane {

SORVANE_ENUM(RankingType, CharacterBattlePower = 0, CharacterEndingPoint = 1, SectEventPoint = 2)

struct dbRankingSchedule {
    int AutoId = 0;
    int RKS_ID = 0;
    MultiLanguageString RKS_Name, RKS_Descrpition;
    RankingType RKS_Type{};
    std::string RKS_TypeDetail;
    std::string RKS_Reward;  // the text of a RankingReward
    DateTime RKS_StartDate, RKS_EndDate, RKS_Ranking_LastUpdate;
};
const RecordInfo& RecordOf(const dbRankingSchedule*);

// One line of a ranking.
struct dbRanking {
    int RKS_ID = 0;
    int Rank = 0;
    int PLY_ID = 0;
    int PLY_Sub_ID = 0;
    std::string PLY_Name;
    int64_t Point = 0;
    DateTime LastTime;
    bool Rewarded = false;
};
const RecordInfo& RecordOf(const dbRanking*);

// What the ranks of a ranking win: "1;itm104~5;3;itm2~5" has a reward for the first and one down to the third.
class RankingReward {
public:
    RankingReward() = default;
    // Throws std::invalid_argument when a rank is no number.
    explicit RankingReward(std::string_view text);

    size_t Count() const { return rewards_.size(); }
    // -1 for a rank that wins nothing.
    int GetRankIndex(int rank) const;
    std::vector<NetworkItem> GetReward(int rank) const;

private:
    std::vector<std::pair<int, std::vector<NetworkItem>>> rewards_;  // by the last rank that wins it
};

}  // namespace sorvane
