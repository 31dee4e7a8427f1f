/*
 * Gives a request its copies of players, its stream of chance and its checked arguments. Find
 * copies a player from the seats on first use, begins a new day on that copy if one is due, and
 * returns the same copy from then on. The seats are only read here.
 */
#include "localserver/Request.h"

#include <algorithm>
#include <cstring>
#include <utility>

#include "foundation/Crypto.h"
#include "foundation/DateTimeExtension.h"
#include "foundation/StringExtension.h"
#include "localserver/Residents.h"
#include "model/NameLetters.h"

namespace sorvane::localserver {

namespace {

// Daily counters start again with each new day, and so do the guild's events.
void BeginDay(Player& player, DateTime now) {
    player.Today = now;
    player.Info.PLY_DailyFSIRedeemStamina = player.Info.PLY_DailyBattleHelperCount = 0;
    for (dbPlayerAdsDaily& uses : player.Adverts) {
        uses.BeginDay();
        uses.ADS_LastTime = std::min(uses.ADS_LastTime, now);  // the clock may have been ahead
    }
    for (dbFriendshipInfo& link : player.Friendships) {
        link.FSI_DailyRewardCount = link.FSI_DailyRewardSendCount = link.FSI_DailyRewardReceiveCount = 0;
        link.FSI_DailyBattleHelperCount = link.FSI_DailyBattleHelperReceiveCount = link.FSI_DailyBattleHelperRedeemCount = 0;
    }
    for (dbSectPlayerCharacterChallenge& challenge : player.SectChallenges) challenge.PCC_ChallengeCount = 0;
    player.SectRequest.PSR_Count = 0;
    // Today's stages move to yesterday's before they are emptied; clearing them first would lose
    // them.
    player.SectStagesOfYesterday = std::exchange(player.SectStages, {});
    if (player.SectBattle) player.SectBattle->IsOfToday = false;
    for (dbSectPlayerEvent& event : player.SectEvents) event.STE_StageIndex = 0;
    player.SectRequestsSent.clear();
    player.SectRequestsReceived.clear();
}

}  // namespace

UnseededRandom Chance::NewStream() {
    uint64_t seed = 0;
    if (source_) {
        // The source is shared by all requests, so a draw from it needs the lock.
        std::lock_guard lock(mutex_);
        // Next can be negative. The cast keeps the seed within 32 bits: -1 becomes 4294967295
        // instead of filling all 64 bits.
        seed = static_cast<uint32_t>(source_->Next(INT32_MIN, INT32_MAX));
    } else {
        std::memcpy(&seed, RandomBytes(sizeof seed).data(), sizeof seed);
    }
    return UnseededRandom(seed);
}

Player* Request::Find(int id) {
    // Copies come before RequireAll, so a player already copied can be found even after KeepToOwn,
    // with the changes made so far.
    if (auto copy = copies_.find(id); copy != copies_.end()) return &copy->second;
    RequireAll();
    const auto seat = seats_.ByID.find(id);
    if (seat == seats_.ByID.end()) return nullptr;
    Player& player = copies_.emplace(id, seat->second.Player).first->second;
    if (ServerDay(player.Today).Date() != ServerDay(Now).Date()) {
        BeginDay(player, Now);
        // Must follow BeginDay, which would clear the gifts and requests for help that this adds.
        BeFriendly(*this, player);
    }
    return &player;
}

Player& Request::Other(int id, APIError error) {
    Player* player = Find(id);
    Require(player, error);
    return *player;
}

Player& Request::NewPlayer() {
    // LastID isn't raised here, so a second call in the same request would get the same number and
    // overwrite the first player's Info.
    own_ = seats_.LastID + 1;
    Player& player = copies_[own_];
    player.Info = Content.Rules.NewPlayer;
    player.Info.PLY_ID = player.Login.PLY_ID = own_;
    return player;
}

Player& Request::BecomeOwn(int id) {
    // The lookup also puts the player among the copies, where Own() expects to find him.
    Player& player = Other(id);
    own_ = id;
    return player;
}

int Request::Int(size_t index) const {
    const std::optional<int> value = ParseInt(Text(index));
    Require(value.has_value(), APIError::IncorrectData);
    return *value;
}

std::string Request::Name(size_t index) const { return CheckName(StringExtension::TryUTF8Decode(Text(index), Text(index))); }

std::string CheckName(std::string name) {
    constexpr auto longest = 32;
    // Counts letters, not bytes: in UTF-8 a byte of the form 10xxxxxx continues a letter, so "é"
    // has two bytes and counts once.
    const auto letters = std::ranges::count_if(name, [](char byte) { return (byte & 0xC0) != 0x80; });
    Require(letters <= longest && HasVisibleLetters(name) && IsWritable(name), APIError::InvalidUserName);
    return name;
}

std::string CheckLength(std::string text) {
    // Bytes this time, so 400 letters of three bytes each are too long.
    constexpr size_t longest = 1000;
    Require(text.size() <= longest, APIError::IncorrectData);
    return text;
}

}  // namespace sorvane::localserver
