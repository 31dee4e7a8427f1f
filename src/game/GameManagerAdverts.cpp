/*
 * Tells how many adverts a player may still watch today, whether a month card is running, and when
 * a random reward is on offer. The daily counts come from serverData and the server's clock,
 * whereas the offer follows a timetable in this process, measured in the engine's real time. No
 * timer drives that timetable: RewardTimeNow brings it up to date whenever it is read or set.
 * HasRandomReward needs both sides, an open offer and a remaining count.
 */
#include "engine/Engine.h"
#include "foundation/Log.h"
#include "foundation/NumberText.h"
#include "game/Requests.h"
#include "model/GameValues.h"
#include "server/client/ClientData.h"
#include "server/client/StoreReplies.h"

namespace sorvane {

namespace {

// The reward on offer: it waits, is there for a while, and waits again. Begins anew with the game.
enum class RandomRewardState { Default, RewardReady, RewardDeclined, RewardAccepted };

// All in seconds: first wait, wait after accepting, length of an offer, and wait after an offer
// ran out.
constexpr double kRewardDefaultWaitTime = 600, kRewardAgaintWaitTime = 900, kRewardReadyWindow = 1800, kRewardDeclineWaitTime = 7200;

struct RandomRewardTime {
    RandomRewardState State = RandomRewardState::Default;
    double End = kRewardDefaultWaitTime, Now = 0;  // seconds of the engine's real time
};

// Catches up with all the changes since the last call. If the first call comes at 2500, the offer
// that opened at 600 ended at 2400, so the state is RewardDeclined until 9600. Callers share this
// one object and may change it through the reference.
RandomRewardTime& RewardTimeNow() {
    static RandomRewardTime time;
    const double now = TheEngine().RealTime();
    // A clock that has gone back means the engine has begun anew, so the timetable does too.
    if (now < time.Now) time = {};
    time.Now = now;
    while (time.End <= now) {
        const bool wasReady = time.State == RandomRewardState::RewardReady;
        time.State = wasReady ? RandomRewardState::RewardDeclined : RandomRewardState::RewardReady;
        // Added to the old end, not to the present time, so the timetable doesn't depend on how
        // often it is asked for.
        time.End += wasReady ? kRewardDeclineWaitTime : kRewardReadyWindow;
    }
    return time;
}

void SetRewardTime(RandomRewardState state, double seconds) {
    // Called for its update of Now as well: the new end is counted from this moment. Accepting at
    // 1000 sets the end to 1900, when the next offer opens.
    RandomRewardTime& time = RewardTimeNow();
    time.State = state;
    time.End = time.Now + seconds;
}

}  // namespace

// ---- how many are left today ----

int GameManagerAdverts::GetDailyAdsRemainCount(AdsUsage adsUsage, int usageID, int& secondRemain) const {
    secondRemain = -1;
    NetworkManager& network = Network();
    ServerData& data = network.serverData;
    // An id of zero or less leaves the bare name as the key; 3 puts "3" after the name.
    const std::string key = Name(adsUsage) + (usageID > 0 ? ToText(usageID) : "");
    const dbAdsSetting* setting = Find(data.adssetting, key);
    if (!setting) {
        LogInfo("Ad Usage " + Name(adsUsage) + " ID " + ToText(usageID) + " not found");
        return 0;
    }
    const dbPlayerAdsDaily& today = data.GetPlayerAdsDaily(setting->ADS_ID);
    const int remains = setting->GetRemainCount(today, data.GetActivingMonthCard(), network.GetServerTimeAction(), secondRemain);
    // A limit of -1 means none. Otherwise a count that has reached the limit gives 0, whatever
    // GetRemainCount found; secondRemain keeps what that call left in it.
    const bool isUsedUp = setting->ADS_dailyLimit != -1 && today.GetDailyCount_AdsType() >= setting->ADS_dailyLimit;
    return isUsedUp ? 0 : remains;
}

void GameManagerAdverts::UpdateGachaMarker() {
    int seconds = 0;
    // Seconds above zero mean that the player still has to wait, so a remaining count alone isn't
    // enough; -1 passes as no wait.
    const bool isReady = GetDailyAdsRemainCount(AdsUsage::GachaCost_Once, FreeGachaAdsUsageID, seconds) > 0 && seconds <= 0;
    Game().Show(GameChange::FreeGacha, isReady);
}

// ---- month cards ----

double GameManagerAdverts::MonthCardRemainTime() {
    NetworkManager& network = Network();
    const auto& card = network.serverData.PlayerMonthCardLastActive;
    // A card that has run out also gives a negative number, so only a result above zero means time
    // left.
    return card ? (card->MHC_EndDate - network.GetServerTimeAction()).TotalSeconds() : -1;
}

bool GameManagerAdverts::HasActiveMonthCard() { return Server().GetActivingMonthCard(); }

bool GameManagerAdverts::HasMonthCard90Day() {
    const dbMonthCard* card = Server().GetActivingMonthCard();
    // The pointer is null without an active card, so it is tested before the id is read.
    return card && card->MHC_ID == GameValues::MonthCard90DayID;
}

// ---- the random reward ----

void GameManagerAdverts::GetAdRewardRandomItem(bool useGold, Then<const RedeemRewardResult&> onSuccess, Fail onFail) {
    Network().RandomAds_RandomItem(Ask<RandomAds_RadnomItemReplyObj>(
                                       F::RandomAds_RandomItem, "隨機獎勵",
                                       [=](const auto& reply) {
                                           Game().Show(GameChange::Stamina);
                                           Game().Show(GameChange::Diamonds);
                                           Run(onSuccess, reply.redeemReward);
                                       },
                                       onFail),
                                   0, useGold);
}

AdRewardType GameManagerAdverts::HasRandomReward(int& secondsRemain) const {
    // Stays at -1 unless a reward is returned, so callers should look at the result first.
    secondsRemain = -1;
    const RandomRewardTime& time = RewardTimeNow();
    if (time.State != RandomRewardState::RewardReady) return AdRewardType::None;
    int wait = 0;
    if (GetDailyAdsRemainCount(AdsUsage::RecoverStamina_Random_Item, -1, wait) <= 0) return AdRewardType::None;
    // Rounded down: the last second of an offer shows 0 while the reward can still be had.
    secondsRemain = static_cast<int>(time.End - time.Now);
    return AdRewardType::RandomItem;
}

// Replaces whatever was left of the offer; the next opens 900 seconds from now, against 600 after
// a reset.
void GameManagerAdverts::OnAcceptRandomReward() { SetRewardTime(RandomRewardState::RewardAccepted, kRewardAgaintWaitTime); }
void GameManagerAdverts::ResetRandomRewardTime() { SetRewardTime(RandomRewardState::Default, kRewardDefaultWaitTime); }

}  // namespace sorvane
