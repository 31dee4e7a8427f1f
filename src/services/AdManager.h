#pragma once

#include <memory>
#include <string>

#include "engine/Behaviour.h"
#include "foundation/Callback.h"
#include "foundation/Enumeration.h"
#include "foundation/OrderedMap.h"

namespace sorvane {

class RewardedAd;

// Loads and shows adverts that are watched for a reward, one for each place in the game that offers them, and says
// whether the reward was earned. What the reward is, and whether one is left today, is the caller's business.
class AdManager : public Behaviour {
public:
    static inline Ref<AdManager> Instance;
    SORVANE_NESTED_ENUM(RewardAdType, Gacha = 0, RestartBattle = 1, RandomReward = 2, StaminaRestore = 3)

    // While an advert covers the game, leaving it orders no reminders.
    static inline bool AllowLocalNotification = true;

    // So that one is ready when the player asks. Without an answer from the network nothing happens.
    void PreloadAd(RewardAdType type);
    // One of the two runs, once: the reward was earned, or it was not.
    void ShowRewardAd2(Done onSuccess, Done onFail, RewardAdType type);
    // Tells what is loaded, for whoever tries the adverts out.
    void GetLoadStatus();

private:
    struct RewardAdGroup {
        std::shared_ptr<RewardedAd> Ad;     // loaded or loading
        std::shared_ptr<RewardedAd> Shown;  // until it has told that it closed; the next one loads meanwhile
        int AdLoadFailCounts = 0;           // since the last load was asked for
        int Show = 0;                       // counts them, so that the end of one doesn't touch the next
        // Of the show that goes on; none otherwise.
        Done OnAdRewardClaimAction, OnAdWatchFailAction;
        TaskHandle Silence;  // of the network, until it counts as a failure
    };

    static std::string GetAdUnitID(RewardAdType type);
    void LoadRewardAd2(RewardAdType type);
    void EndSilenceAfter(float patience, RewardAdType type);
    void Play(RewardAdType type);
    void OnLoadFailed(RewardAdType type);
    void OnRewardEarned(RewardAdType type);
    Task OnClosed(RewardAdType type, int show);

    OrderedMap<RewardAdType, RewardAdGroup> rewardedAds_;
};

}  // namespace sorvane
