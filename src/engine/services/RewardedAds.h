#pragma once

#include <functional>
#include <memory>
#include <string>

namespace sorvane {

// One advert that is watched to the end for a reward. Set the events before loading.
class RewardedAd {
public:
    virtual ~RewardedAd() = default;

    std::function<void()> OnLoaded, OnFailedToLoad, OnOpening, OnClosed, OnRewardEarned;

    // What was earned, as the network calls it; there when its event comes.
    std::string RewardType;
    int RewardAmount = 0;

    // What the network tells the game's server when the reward is earned.
    virtual void SetServerSideVerification(const std::string& /*userId*/, const std::string& /*customData*/) {}
    virtual void Load() = 0;
    virtual bool IsLoaded() const = 0;
    virtual void Show() = 0;
};

// The advert network. On a desktop every load fails.
class RewardedAds {
public:
    virtual ~RewardedAds() = default;

    virtual std::shared_ptr<RewardedAd> Create(const std::string& unitId);
};

}  // namespace sorvane
