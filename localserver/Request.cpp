#include "localserver/Request.h"

#include "foundation/StringExtension.h"

namespace sorvane::localserver {

namespace {

// Daily counters start again with each new day.
void BeginDay(Player& player, DateTime now) {
    if (player.Today.Date() == now.Date()) return;
    player.Today = now;
    player.Info.PLY_DailyFSIRedeemStamina = player.Info.PLY_DailyBattleHelperCount = 0;
    for (dbPlayerAdsDaily& uses : player.Adverts) uses.ADS_DailyCount = uses.ADS_DailyMonthCardSkipCount = uses.ADS_DailyUseGoldCount = 0;
    for (dbFriendshipInfo& link : player.Friendships) {
        link.FSI_DailyRewardCount = link.FSI_DailyRewardSendCount = link.FSI_DailyRewardReceiveCount = 0;
        link.FSI_DailyBattleHelperCount = link.FSI_DailyBattleHelperReceiveCount = link.FSI_DailyBattleHelperRedeemCount = 0;
    }
    for (dbSectPlayerCharacterChallenge& challenge : player.SectChallenges) challenge.PCC_ChallengeCount = 0;
    player.SectRequest.PSR_Count = 0;
}

}  // namespace

Player& Request::Other(int id, APIError error) {
    if (auto copy = copies_.find(id); copy != copies_.end()) return copy->second;
    const auto seat = seats_.find(id);
    Require(seat != seats_.end(), error);
    Player& player = copies_.emplace(id, seat->second.Player).first->second;
    BeginDay(player, Now);
    return player;
}

Player& Request::NewPlayer() {
    constexpr int firstID = 100'001;
    own_ = seats_.empty() ? firstID : seats_.rbegin()->first + 1;
    Player& player = copies_[own_];
    player.Info = Content.Rules.NewPlayer;
    player.Info.PLY_ID = player.Login.PLY_ID = own_;
    return player;
}

Player& Request::BecomeOwn(int id) {
    Player& player = Other(id);
    own_ = id;
    return player;
}

int Request::Int(size_t index) const {
    const std::optional<int> value = ParseInt(Text(index));
    Require(value.has_value(), APIError::IncorrectData);
    return *value;
}

std::string Request::Name(size_t index) const { return StringExtension::TryUTF8Decode(Text(index), Text(index)); }

}  // namespace sorvane::localserver
