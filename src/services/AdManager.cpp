#include "services/AdManager.h"

#include "assets/AudioManager.h"
#include "engine/Engine.h"
#include "engine/services/Services.h"
#include "foundation/NumberText.h"
#include "tables/Localization.h"
#include "ui/Confirmation.h"
#include "ui/LoadPanel.h"
#include "ui/Popup.h"

namespace sorvane {

namespace {

// Seconds that a network may be silent: until its advert is on the screen, and while it is watched. They stand still while
// the advert keeps the game in the background.
constexpr float kPatience = 60, kWatchPatience = 300;

}  // namespace

std::string AdManager::GetAdUnitID(RewardAdType type) {
    // Of the application's account with the advert network.
    const char* key = "ads.unit.default";
    switch (type) {
        case RewardAdType::RestartBattle: key = "ads.unit.1"; break;
        case RewardAdType::RandomReward: key = "ads.unit.2"; break;
        case RewardAdType::StaminaRestore: key = "ads.unit.3"; break;
        default: break;
    }
    return TheEngine().Settings.GetString(key);
}

void AdManager::PreloadAd(RewardAdType type) {
    if (!rewardedAds_[type].Ad) LoadRewardAd2(type);
}

void AdManager::LoadRewardAd2(RewardAdType type) {
    const std::shared_ptr<RewardedAd> ad = TheEngine().Services.Ads->Create(GetAdUnitID(type));  // it may fail at once
    rewardedAds_[type].Ad = ad;
    const auto isAwaited = [this, type, ad = ad.get()] { return rewardedAds_[type].Ad.get() == ad; };
    ad->OnLoaded = WhileHere([=, this] {
        if (!isAwaited()) return;
        rewardedAds_[type].AdLoadFailCounts = 0;
        if (rewardedAds_[type].OnAdRewardClaimAction) Play(type);
    });
    ad->OnFailedToLoad = WhileHere([=, this] {
        if (isAwaited()) OnLoadFailed(type);
    });
    ad->Load();
}

void AdManager::ShowRewardAd2(Done onSuccess, Done onFail, RewardAdType type) {
    AllowLocalNotification = false;
    LoadPanel::StartLoadingPanel("Loading Ad", "資料傳送中");
    AudioManager::PauseGameAudio();
    RewardAdGroup& group = rewardedAds_[type];
    ++group.Show;
    group.AdLoadFailCounts = 0;
    group.OnAdRewardClaimAction = onSuccess ? std::move(onSuccess) : [] {};
    group.OnAdWatchFailAction = std::move(onFail);
    if (group.Ad && group.Ad->IsLoaded()) return Play(type);
    EndSilenceAfter(kPatience, type);
    if (!group.Ad) LoadRewardAd2(type);
}

// Nobody can tap meanwhile. A reward that is told after all still counts, until the player gives up.
void AdManager::EndSilenceAfter(float patience, RewardAdType type) {
    rewardedAds_[type].Silence.Stop();
    rewardedAds_[type].Silence = RunLater(patience, [this, type] { OnLoadFailed(type); });
}

void AdManager::Play(RewardAdType type) {
    RewardAdGroup& group = rewardedAds_[type];
    group.Ad->OnClosed = WhileHere([this, type, show = group.Show] { StartTask(OnClosed(type, show)); });
    group.Ad->OnRewardEarned = WhileHere([this, type] { OnRewardEarned(type); });
    group.Ad->OnOpening = WhileHere([this, type] { EndSilenceAfter(kWatchPatience, type); });
    const std::shared_ptr<RewardedAd> ad = group.Shown = group.Ad;
    EndSilenceAfter(kPatience, type);
    ad->Show();
}

void AdManager::OnLoadFailed(RewardAdType type) {
    RewardAdGroup& group = rewardedAds_[type];
    group.Silence.Stop();
    group.Ad = nullptr;
    const std::string count = ToText(++group.AdLoadFailCounts);
    if (!group.OnAdRewardClaimAction) return;
    LoadPanel::OnLoadingEnd();
    Confirmation::StartConfirmationWindow(
        "", Localization::Format("廣告商未能派予廣告[{0}次]", {count}) + "\n" + Localization::Get("繼續嘗試?"),
        WhileHere([this, type, count] {
            if (!rewardedAds_[type].OnAdRewardClaimAction) return;  // the reward has come meanwhile
            LoadPanel::StartLoadingPanel("Loading Ad Retry[" + count + "]", "資料傳送中");
            ++rewardedAds_[type].Show;
            EndSilenceAfter(kPatience, type);
            LoadRewardAd2(type);
        }),
        WhileHere([this, type] {
            AllowLocalNotification = true;
            AudioManager::ResumeGameAudio();
            RewardAdGroup& group = rewardedAds_[type];
            group.OnAdRewardClaimAction = nullptr;
            group.AdLoadFailCounts = 0;
            RunOnce(group.OnAdWatchFailAction);
        }));
}

void AdManager::OnRewardEarned(RewardAdType type) {
    if (!rewardedAds_[type].OnAdRewardClaimAction) return;  // what it sends may be under way
    rewardedAds_[type].Silence.Stop();
    LoadPanel::OnLoadingEnd();
    AudioManager::ResumeGameAudio();
    rewardedAds_[type].OnAdWatchFailAction = nullptr;
    RunOnce(rewardedAds_[type].OnAdRewardClaimAction);
    LoadRewardAd2(type);
}

Task AdManager::OnClosed(RewardAdType type, int show) {
    // The network may tell of the reward after the advert has closed.
    co_await NextFrame();
    co_await Seconds(1);
    if (rewardedAds_[type].Show != show) co_return;
    rewardedAds_[type].Silence.Stop();
    rewardedAds_[type].Shown = nullptr;
    if (rewardedAds_[type].OnAdRewardClaimAction) {  // else what the reward sends may be under way, and covers the page
        LoadPanel::OnLoadingEnd();
        rewardedAds_[type].OnAdRewardClaimAction = nullptr;
        AudioManager::ResumeGameAudio();
        RunOnce(rewardedAds_[type].OnAdWatchFailAction);
        co_await NextFrame();
        LoadRewardAd2(type);
    }
    AllowLocalNotification = true;
}

void AdManager::GetLoadStatus() {
    std::string lines;
    for (const RewardAdType type : {RewardAdType::Gacha, RewardAdType::RandomReward, RewardAdType::RestartBattle}) {
        const auto& ad = rewardedAds_[type].Ad;
        lines += Name(type) + (!ad ? " Status  [Null Ad]" : ad->IsLoaded() ? " Status [Is Loaded]" : " Status [Loading]") + "\n";
    }
    Popup::PopupMessage("Load Ad Status", lines);
}

}  // namespace sorvane
